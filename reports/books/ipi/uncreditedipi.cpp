/*
 * Reads the details of a period once, then answers for a posting, tax and CFOP with one text per
 * matching row; Ler has to run before Textos, which searches the same query.
 */
#include "reports/books/ipi/uncreditedipi.h"

#include "reports/books/registeramounts.h"

void TIPINaoCreditado::Ler(const std::vector<Variant>& periodo) {
  cdsCFOPICMSSP.Executar(periodo);
  lancamentos_.clear();
  for (const TField chave = cdsCFOPICMSSP["CHAVELCTOFISENT"]; !cdsCFOPICMSSP.Eof(); cdsCFOPICMSSP.Next()) lancamentos_.insert(chave.AsLargeInt());
}

TStrings TIPINaoCreditado::Textos(const TField& chave, int imposto, const std::string& cfop) {
  if (!lancamentos_.contains(chave.AsLargeInt())) return {};
  TStrings textos;
  // The range relies on the query's order, which begins with posting and CFOP.
  for (cdsCFOPICMSSP.SetRange({chave.Value(), cfop}); !cdsCFOPICMSSP.Eof(); cdsCFOPICMSSP.Next())
    if (ImpostoDoLivro(cdsCFOPICMSSP["TIPOIMPOSTO"].AsInteger()) == imposto)
      textos.push_back("IPI não Creditado: " + TextoValor(cdsCFOPICMSSP["OUTRAS"].AsCurrency(), ""));
  return textos;
}
