// Cancelled, denied and voided documents of a period, entries and exits apart.
#include "platform/apphelpers/establishments.h"
#include "platform/apphelpers/parties.h"
#include "reports/shared/cfopvalue.h"
#include "reports/shared/companywalk.h"

namespace RptDocTaxCancelled {

// Titles and lines come in pairs, with and without the situation column: 10 goes with 12, and 11
// with 13. FExibirSituacaoDoc picks from both pairs, so the columns stay under their titles.
constexpr int kTitulos = 10, kTitulosSituacao = 11, kLinha = 12, kLinhaSituacao = 13, kEstab = 14;

struct TSituacao {
  int Codigo;
  const char *Nome, *Titulo;
};
// Codigo is compared with the choice of the user and with CDSITUACAO. Titulo goes into the heading
// of the report, Nome into a line.
constexpr TSituacao kSituacoes[] = {{2, "Cancelado", "Cancelados"}, {4, "Denegado", "Denegado"}, {5, "Inutilizado", "Inutilizado"}};

struct TDirecao {
  const char *Tipo, *Tabela, *Movimento, *Pessoa;
};
// Tipo is searched for in pTipoMovimento, so a value holding both digits prints entries first,
// then exits. Tabela also yields the name of the key column and of the CFOP table, as in
// CHAVELCTOFISENT and LCTOFISENTCFOP.
constexpr TDirecao kDirecoes[] = {{"1", "LCTOFISENT", "Entradas", "Fornecedor"}, {"2", "LCTOFISSAI", "Saídas", "Cliente"}};

// Prints, for a company, the documents in the chosen situations. LerParametros settles the period
// and whether lines show their situation. ImprimirEmpresa then loads one direction at a time into
// a sorted data set, and ImprimirDocumentos walks it, putting a heading before each establishment.
class TRptDocTaxCancelled : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.3.0]"; }

 private:
  void LerParametros() override;
  void DefinirSituacoes();
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override {
    return {.Secoes = {8, 8}, .SecaoTitulos = FExibirSituacaoDoc ? kTitulosSituacao : kTitulos};
  }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  // One pass covers all chosen establishments: the query filters them by pCodigoEstab, and
  // ImprimirDocumentos separates them.
  bool UmaVezPorEmpresa() const override { return true; }
  void ImprimirEmpresa() override;
  TnClientDataSet CarregarDocumentos(const std::string& tabela) const;
  void ImprimirDocumentos(TnClientDataSet& documentos);
  void ImprimirDocumento(const TnClientDataSet& documento);
  void ImprimirEstab(int estab);
  int SecaoDocumento() const { return FExibirSituacaoDoc ? kLinhaSituacao : kLinha; }

  bool FExibirSituacaoDoc = false;
  // Holds the establishments of the company at hand, from which ImprimirEstab takes the names;
  // ImprimirEmpresa runs it again for each company.
  TConsulta curFilial = EstabsDaEmpresa();
  TnUtilPessoa FPessoas;
};

void TRptDocTaxCancelled::LerParametros() {
  LerPeriodo();
  DefinirSituacoes();
}

// With several situations each line tells its own.
void TRptDocTaxCancelled::DefinirSituacoes() {
  const TStrings escolhidas = StrToStrArray(RepParam("pTipoSituacaoDocumento"));
  FExibirSituacaoDoc = escolhidas.size() > 1;
  TStrings titulos;
  // Titles follow the order of the choice: 2 and 4 give "Cancelados/Denegado". A code that
  // kSituacoes lacks adds no title.
  for (const std::string& escolhida : escolhidas)
    for (const TSituacao& situacao : kSituacoes)
      if (situacao.Codigo == StrToInt(escolhida)) titulos.push_back(situacao.Titulo);
  RepParam("RTipoSituacao", Join(titulos, "/"));
}

void TRptDocTaxCancelled::ImprimirEmpresa() {
  curFilial.Executar({FCodigoEmpresa});
  bool quebrar = false;  // the other direction begins a page
  for (const TDirecao& direcao : kDirecoes) {
    if (!ContainsText(RepParam("pTipoMovimento"), direcao.Tipo)) continue;
    TnClientDataSet documentos = CarregarDocumentos(direcao.Tabela);
    // A direction without documents is skipped before the page break, so it leaves no empty page
    // behind.
    if (documentos.IsEmpty()) continue;
    if (quebrar) RepEndOfPage(true);
    quebrar = true;
    RepParam("RDescrMovimento", direcao.Movimento);
    RepParam("RTipoPessoa", direcao.Pessoa);
    ImprimirDocumentos(documentos);
  }
}

// A line for each CFOP of a document, and one for a document without any, such as a voided number.
TnClientDataSet TRptDocTaxCancelled::CarregarDocumentos(const std::string& tabela) const {
  // The key column differs between the tables. The query renames it CHAVELCTOFIS, so that sorting
  // and printing work alike for both directions.
  const std::string chave = "CHAVE" + tabela;
  // The columns listed here don't include VALORCONTABILIMPOSTO, which ImprimirDocumento reads: it
  // comes from SelecionarCFOPs.
  auto documentos =
      ExecutarSQL(SelecionarCFOPs({"L.CODIGOESTAB", "L." + chave + " CHAVELCTOFIS", "L.CODIGOPESSOA", "L.NUMERONF", "L.ESPECIENF", "L.SERIENF",
                                   "L.SUBSERIENF", "L.DATALCTOFIS", "L.CDSITUACAO", "LC.CODIGOCFOP"},
                                  tabela + " L left join " + tabela +
                                      "CFOP LC on LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CODIGOESTAB = L.CODIGOESTAB and LC." + chave + " = L." +
                                      chave + " where L.CODIGOEMPRESA = :CodigoEmpresa and L.DATALCTOFIS between :pDataInicial and :pDataFinal" +
                                      FilterInterval("L.CDSITUACAO", RepParam("pTipoSituacaoDocumento"), TInclusion::Codes) +
                                      FilterInterval("L.CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes)),
                  {FCodigoEmpresa, FDataInicial, FDataFinal});
  // CODIGOESTAB has to lead in both orders, because ImprimirDocumentos starts a heading whenever
  // it changes. The key before the CFOP keeps the lines of a document together. With pOrdenar 1
  // the date goes before the key.
  documentos.SetIndexFieldNames(RepParamInteger("pOrdenar") == 1 ? "CODIGOESTAB;DATALCTOFIS;CHAVELCTOFIS;CODIGOCFOP"
                                                                 : "CODIGOESTAB;CHAVELCTOFIS;CODIGOCFOP");
  return documentos;
}

void TRptDocTaxCancelled::ImprimirDocumentos(TnClientDataSet& documentos) {
  // Empty at first, which differs from every number, so the first row gets its heading whatever
  // its establishment.
  std::optional<int> anterior;
  for (documentos.First(); !documentos.Eof(); documentos.Next()) {
    const int estab = documentos["CODIGOESTAB"].AsInteger();
    if (anterior != estab) ImprimirEstab(estab);
    anterior = estab;
    ImprimirDocumento(documentos);
  }
}

// Uses the same section three times: blank, with the name, and blank again. RQuebra is emptied
// after the name so that the last one doesn't repeat it.
void TRptDocTaxCancelled::ImprimirEstab(int estab) {
  ImprimirEmBranco(kEstab, {"RQuebra"});
  RepParam("RQuebra", TnNomeEstab(curFilial, estab).Completo());
  ImprimirComSeguinte(kEstab);
  RepParam("RQuebra", "");
  ImprimirComSeguinte(kEstab);
}

void TRptDocTaxCancelled::ImprimirDocumento(const TnClientDataSet& documento) {
  constexpr std::pair<const char*, const char*> kColunas[] = {{"RNrLcto", "CHAVELCTOFIS"}, {"RDataLcto", "DATALCTOFIS"}, {"RNumero", "NUMERONF"},
                                                              {"REspecie", "ESPECIENF"},   {"RSerie", "SERIENF"},        {"RSubSerie", "SUBSERIENF"}};
  for (const auto& [valor, coluna] : kColunas) RepParam(valor, documento[coluna].AsString());
  const TField pessoa = documento["CODIGOPESSOA"];
  const bool conhecida = FPessoas.EncontrarPessoaPorCodigo(pessoa.AsInteger());
  // A code that isn't found still shows, followed by "Desconhecido", so the line can be traced to
  // its document.
  RepParam("RPessoa", pessoa.AsString() + "  " + (conhecida ? FPessoas.GetValorCampo("NOMEPESSOA").AsString() : "Desconhecido"));
  RepParam("RNatureza", FormatarCFOP(documento["CODIGOCFOP"].AsString()));
  RepParam("RValorContabil", Dinheiro(documento["VALORCONTABILIMPOSTO"].AsCurrency()));
  // Emptied first, so that a situation outside kSituacoes doesn't show the text of the line
  // before.
  RepParam("RSituacaoDoc", "");
  for (const TSituacao& situacao : kSituacoes)
    if (situacao.Codigo == documento["CDSITUACAO"].AsInteger()) RepParam("RSituacaoDoc", situacao.Nome);
  RepPrintSection(SecaoDocumento());
}

ReportClass<TRptDocTaxCancelled> FClassDll;

}  // namespace RptDocTaxCancelled
