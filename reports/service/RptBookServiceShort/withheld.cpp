/*
 * Reads the ISS withheld at source in a period from one provider run and gives it by posting, as a
 * total of the entries and as a list of documents. Executar must run first: it fills the datasets
 * and sets the indexes that the range and key searches rely on. The reading methods share these
 * datasets and move their cursors, so a range or filter set by one is taken off again before it
 * returns. Documentos adds up its amounts through DoLancamento, posting by posting.
 */
#include "reports/service/RptBookServiceShort/withheld.h"

namespace RptBookServiceShort {

namespace {

// As the provider names them.
const char* Letra(TRetencoes::TOrigem origem) { return origem == TRetencoes::TOrigem::Saidas ? "D" : "C"; }

std::string NumeroNF(const TField& numero) { return Format("%.9d", {numero.AsLargeInt()}); }

}  // namespace

TRetencoes::TRetencoes() {
  for (const auto nome : {"pListarDadosPessoa", "pEntrada", "pSaida", "pListarISS"}) FDMRetido.SetParam(nome, 1);
  FDMRetido.SetParam("pTipoTotal", 0);
}

void TRetencoes::Executar(int empresa, int estab, const TDatasPeriodo& dias) {
  FDMRetido.Executar(empresa, estab, dias);
  // The values given to SetRange and FindKey follow the order of these index fields: origin before
  // key, state before city.
  cdsImposto.SetIndexFieldNames("ORIGEM;CHAVELCTOFIS");
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
  cdsMunicipio.SetIndexFieldNames("SIGLAESTADO;CODIGOMUNIC");
}

TValorRetido TRetencoes::DoLancamento(TOrigem origem, std::int64_t chave) {
  TValorRetido retido;
  // An inactive dataset gives zero amounts instead of being searched.
  if (!cdsImposto.Active()) return retido;
  cdsImposto.SetRange({Letra(origem), chave});
  for (cdsImposto.First(); !cdsImposto.Eof(); cdsImposto.Next()) {
    retido.Base += cdsImposto["BaseImpostoRet"].AsCurrency();
    retido.Valor += cdsImposto["ValorImpostoRet"].AsCurrency();
  }
  cdsImposto.CancelRange();
  return retido;
}

Currency TRetencoes::TotalDasEntradas() {
  Currency total;
  if (!cdsImposto.Active()) return total;
  // The cancelled mark is read from cdsDocFiscal and not from the tax rows, so the keys are
  // gathered first and each tax row is checked against them.
  const std::set<std::int64_t> canceladas = EntradasCanceladas();
  // With the first index field alone, the range spans the keys of all entries.
  cdsImposto.SetRange({Letra(TOrigem::Entradas)});
  for (cdsImposto.First(); !cdsImposto.Eof(); cdsImposto.Next())
    if (!canceladas.contains(cdsImposto["ChaveLctoFis"].AsLargeInt())) total += cdsImposto["ValorImpostoRet"].AsCurrency();
  cdsImposto.CancelRange();
  return total;
}

std::set<std::int64_t> TRetencoes::EntradasCanceladas() {
  std::set<std::int64_t> canceladas;
  if (cdsDocFiscal.IsEmpty()) return canceladas;
  cdsDocFiscal.SetFilter(Format("ORIGEM = '%s' and CANCELADA = 1", {Letra(TOrigem::Entradas)}));
  for (cdsDocFiscal.First(); !cdsDocFiscal.Eof(); cdsDocFiscal.Next()) canceladas.insert(FDocumento.ChaveLctoFis.AsLargeInt());
  cdsDocFiscal.SetFilter("");
  return canceladas;
}

std::vector<TDocumentoRetido> TRetencoes::Documentos(TOrigem origem) {
  std::vector<TDocumentoRetido> documentos;
  if (cdsDocFiscal.IsEmpty()) return documentos;
  // Puts the postings of one document next to each other, which the comparison with the previous
  // row needs. Postings 10 and 11 of the same note, with 20.00 and 30.00 withheld, become one
  // document of 50.00.
  cdsDocFiscal.SetIndexFieldNames("NUMERONF;ESPECIENF;SERIENF;SUBSERIENF;CODIGOPESSOA");
  cdsDocFiscal.SetFilter(Format("ORIGEM = '%s' and (CANCELADA is null or CANCELADA = 0) and ", {Letra(origem)}) +
                         (origem == TOrigem::Saidas ? "(CDMODELO is null or CDMODELO <> 98)" : "(FINALIDADE is null or FINALIDADE <> 3)"));
  // A document can have several postings.
  std::string anterior;
  for (cdsDocFiscal.First(); !cdsDocFiscal.Eof(); cdsDocFiscal.Next()) {
    const std::string documento = Join({FDocumento.NumeroNF.AsString(), FDocumento.EspecieNF.AsString(), FDocumento.SerieNF.AsString(),
                                        FDocumento.SubserieNF.AsString(), FDocumento.CodigoPessoa.AsString()},
                                       ";");
    // The joined text holds its separators even when the fields are blank, so the first row
    // differs from the empty start and back() has a document to add to.
    if (documento != anterior) documentos.push_back(LerDocumento(origem));
    anterior = documento;
    const TValorRetido retido = DoLancamento(origem, FDocumento.ChaveLctoFis.AsLargeInt());
    documentos.back().Retido.Base += retido.Base;
    documentos.back().Retido.Valor += retido.Valor;
  }
  cdsDocFiscal.SetFilter("");
  return documentos;
}

TDocumentoRetido TRetencoes::LerDocumento(TOrigem origem) {
  const bool saida = origem == TOrigem::Saidas;
  TDocumentoRetido documento{.Numero = NumeroNF(FDocumento.NumeroNF),
                             .Especie = FDocumento.EspecieNF.AsString(),
                             .Serie = saida ? TextoSerie(FDocumento.SerieNF, FDocumento.SubserieNF) : FDocumento.SerieNF.AsString(),
                             .UF = FDocumento.SiglaEstadoOrigem.AsString()};
  const std::int64_t final = FDocumento.NumeroNFFinal.AsLargeInt();
  // An exit posting can cover a run of notes: 12 to 15 shows as "000000012-000000015". A last
  // number of zero, or equal to the first, adds nothing.
  if (saida && final != 0 && final != FDocumento.NumeroNF.AsLargeInt()) documento.Numero += "-" + NumeroNF(FDocumento.NumeroNFFinal);
  if (cdsPessoa.FindKey({FDocumento.CodigoPessoa.Value()})) {
    documento.Pessoa = FDocumento.CodigoPessoa.AsString() + " " + cdsPessoa["NomePessoa"].AsString();
    documento.CNPJ = cdsPessoa["InscrFederal"].AsString();
  }
  if (cdsMunicipio.FindKey({FDocumento.SiglaEstadoOrigem.Value(), FDocumento.CodigoMunicOrigem.Value()}))
    documento.Municipio = cdsMunicipio["NomeMunic"].AsString();
  return documento;
}

}  // namespace RptBookServiceShort
