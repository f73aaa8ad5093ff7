// Correction letter: a form for each document, with a line for each irregularity. The selection holds the irregularities,
// those of one document in a row.
#include "platform/platform.h"

namespace RptEntryTaxAmended {

constexpr int kLinhaEmBranco = 12, kIrregularidade = 14, kFim = 15;
constexpr const char* kMarcado = "[ X ]";
constexpr const char* kVazio = "[     ]";

// The form has one place for the recipient's document, of an entry, and one for the issuer's own.
struct TDocumento {
  const char *Chave, *Numero, *Serie, *Data, *Especie;
};
// These are names of report parameters, except Chave, which is the column of the selection that
// identifies a document.
constexpr TDocumento kEntrada{"CHAVELCTOFISENT", "pNumeroNotaent", "pserienf", "pdataemissao", "pEspecieNF"};
constexpr TDocumento kSaida{"CHAVELCTOFISSAI", "pNumeroNotasai", "pserienfsai", "pdatalctofis", "pEspecieNFsai"};

// Prints one letter after another from the selection. ImprimirInterno marks the kind of document
// and empties both places of the form. ImprimirCarta then fills the one that applies, prints the
// irregularities and moves the selection on, which is what brings the loop to its end.
class TRptEntryTaxAmended : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  void VerificarPessoa() const;
  void ImprimirCarta(const TDocumento& documento) const;
};

void TRptEntryTaxAmended::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  // "A" stands for entries; any other value is handled as exits.
  const bool entrada = RepParam("pOrigem") == "A";
  RepParam("pXNossa", entrada ? kVazio : kMarcado);
  RepParam("pXVossa", entrada ? kMarcado : kVazio);
  // Empties both places, since ImprimirCarta fills just the one of its own kind and the other must
  // stay blank.
  for (const TDocumento& documento : {kEntrada, kSaida}) RepParams({documento.Numero, documento.Serie, documento.Data, documento.Especie});
  selecao.First();
  while (!selecao.Eof()) ImprimirCarta(entrada ? kEntrada : kSaida);
}

// Reads the current row, so it has to run while the selection stands on the document. It only
// warns: the letter is printed all the same. With both fields blank, one message carries both
// sentences.
void TRptEntryTaxAmended::VerificarPessoa() const {
  constexpr std::pair<const char*, const char*> kCampos[] = {{"NomeMunic", "Município"}, {"SiglaEstado", "Sigla do Estado"}};
  const TnClientDataSet& selecao = DataSetSelecao();
  std::string aviso;
  for (const auto& [coluna, nome] : kCampos)
    if (Trim(selecao[coluna].AsString()).empty())
      aviso += "Cadastro da pessoa " + selecao["NomePessoa"].AsString() + " incompleto, " + nome + " em branco, verificar. ";
  if (!aviso.empty()) Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, aviso);
}

// Leaves the selection at the next document.
void TRptEntryTaxAmended::ImprimirCarta(const TDocumento& documento) const {
  TnClientDataSet& selecao = DataSetSelecao();
  VerificarPessoa();
  // Type 2 is labelled CNPJ, any other type CPF.
  RepParam("pInscrFederal", (selecao["TIPOINSCR"].AsInteger() == 2 ? "CNPJ: " : "CPF: ") + selecao["INSCRFEDERALEMP"].AsString());
  RepParam(documento.Numero, selecao["NUMERONF"].AsString());
  RepParam(documento.Serie, selecao["SERIENF"].AsString());
  RepParam(documento.Data, selecao["DATALCTO"].AsString());
  RepParam(documento.Especie, selecao["ESPECIENF"].AsString());
  RepPrintSections({8, 9});
  ImprimirEmBranco(kLinhaEmBranco, {"RTexto"});
  RepPrintSections({10, 11});
  ImprimirComSeguinte(13);

  // Reads the row at hand on every call. The company is part of the key, so equal document keys of
  // two companies don't merge into one letter.
  const auto chave = [&] { return std::pair(selecao["CODIGOEMPRESA"].AsString(), selecao[documento.Chave].AsString()); };
  // The key of the first row is kept as a copy while the selection advances. Rows with keys 7, 7,
  // 9 give a letter with two lines and leave the selection at 9. The first row matches itself, so
  // each call moves on by at least one row. Rows of one document that don't follow each other
  // would give separate letters. The end is tested before the key, so no row is read beyond the
  // last.
  for (const auto atual = chave(); !selecao.Eof() && chave() == atual; selecao.Next()) {
    RepParam("pCodigoIrregularidade", selecao["CODIGOIRREGULARIDADE"].AsString());
    RepParam("pIrregularidade", selecao["IRREGULARIDADE"].AsString());
    QuebrarSeNaoCouber({{kIrregularidade}, {kFim}});  // the end doesn't take a page of its own
    RepPrintSection(kIrregularidade);
  }
  RepPrintSection(kFim);
  // Ends the page after the last letter too, so that no two letters share one.
  RepEndOfPage(true);
}

ReportClass<TRptEntryTaxAmended> FClassDll;

}  // namespace RptEntryTaxAmended
