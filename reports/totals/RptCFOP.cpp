// Register of CFOPs: a line for each, or a block with its taxes, its rule of the value added and its operations.
#include "platform/platform.h"
#include "reports/shared/addedvalue.h"

namespace RptCFOP {

// Section numbers of the layout, so they change together with it.
constexpr int kTituloPagina = 8, kLinha = 9, kNatureza = 10, kRegra = 11, kImpostos = 12, kEstab = 13, kSeparador = 14, kTitulos = 15;
enum { Completo = 1, Resumido = 2 };  // FTipo

// A tax of a CFOP: whether it is assessed, and the rate of one that is withheld.
struct TImposto {
  // A null Titulo marks an empty cell of the grid, a null Aliquota a tax that is shown without a
  // rate.
  const char *Titulo, *Apura, *Aliquota = nullptr;
};
// In lines of four. The last line shows its fourth column alone.
constexpr TImposto kGrade[][4] = {{{"ICMS", "ApuraICMS"},
                                   {"FunRural", "ApuraFunRural"},
                                   {"Ret. IRRF", "ApuraIRRFRet", "AliqIRRFRet"},
                                   {"Ret. ISSQN", "ApuraISSQNRet", "AliqISSQNRet"}},
                                  {{"ISS", "ApuraISS"},
                                   {"Sub. Tribut.", "Apurasubtribut"},
                                   {"Ret. IRPJ", "ApuraIRPJRet", "AliqIRPJRet"},
                                   {"Ret. PIS", "Apurapiscofinscsllret", "AliqPISRet"}},
                                  {{"IPI", "ApuraIPI"},
                                   {"PIS/COFINS/OUTROS", "Apurapiscofinsoutros"},
                                   {"Ret. INSS", "ApuraINSSRet", "AliqINSSRet"},
                                   {"Ret. COFINS", "Apurapiscofinscsllret", "AliqCOFINSRet"}},
                                  {{}, {}, {}, {"Ret. CSLL", "Apurapiscofinscsllret", "AliqCSLLRet"}}};

// ImprimirInterno walks the selected CFOPs once, in the order in which they come, opens an
// establishment when the pair of company and establishment changes, and prints each CFOP as a line
// or as a block. Headings and parts of a block are queued with ImprimirComSeguinte, so that they
// stay with what follows them.
class TRptCFOP : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }
  void ImprimirInterno() override;

 private:
  void IniciarPagina() const;
  void IniciarEstab(bool outra_empresa);
  void ImprimirResumido();
  void ImprimirCompleto();
  std::string TextoImposto(const TImposto& imposto) const;
  void ImprimirExclusao() const;
  void ImprimirRegra(const std::string& texto) const;
  TStrings Complementares();

  int FTipo = Completo;
  int FSeparador = 0;                              // the one that waits for the establishment at work
  std::map<int, TnClientDataSet> FComplementares;  // by company: the rows may come in any order
};

void TRptCFOP::ImprimirInterno() {
  FTipo = StrToInt(RepParam("pCompleto"));
  // A page can begin at any print in the loop below, so its headings hang on the end of section 1
  // and not on the loop.
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) IniciarPagina();
  });
  TnClientDataSet& cfops = DataSetSelecao();
  const std::string descricao = RepParam("pDescrCFOP");
  // A further run must read the operations again.
  FComplementares.clear();
  std::optional<std::pair<int, int>> ultimo;  // the company and establishment at work
  for (cfops.First(); !cfops.Eof(); cfops.Next()) {
    // A filter of blanks counts as none. Rows skipped here don't touch `ultimo`, so an
    // establishment without a matching CFOP gets no heading.
    if (!Trim(descricao).empty() && !ContainsText(cfops["DescrCFOP"].AsString(), descricao)) continue;
    const std::pair estab(cfops["CodigoEmpresa"].AsInteger(), cfops["CodigoEstab"].AsInteger());
    // The first row finds `ultimo` empty: it opens an establishment but forces no new page. From
    // (1, 1) to (1, 2) the argument is false, from (1, 2) to (2, 1) it is true.
    if (ultimo != estab) IniciarEstab(ultimo && ultimo->first != estab.first);
    ultimo = estab;
    if (FTipo == Resumido) ImprimirResumido();
    else ImprimirCompleto();
    Relatorio().CSLShowProgress(cfops);
  }
}

void TRptCFOP::IniciarPagina() const {
  if (FTipo == Resumido) RepPrintSection(kTituloPagina);
  // While the separator queued by IniciarEstab still waits, it will come out on this page with its
  // establishment, and one printed here would double it.
  if ((FTipo == Resumido || FTipo == Completo) && !Relatorio().AindaEspera(FSeparador)) RepPrintSection(kSeparador);
}

// A company begins a page. Where its further establishments do, their separator is that of the page.
void TRptCFOP::IniciarEstab(bool outra_empresa) {
  if (outra_empresa) RepEndOfPage(true);
  if (!Relatorio().FimPaginaPendente()) FSeparador = ImprimirComSeguinte(kSeparador);
  ImprimirComSeguinte(kEstab);
  if (FTipo == Resumido) ImprimirComSeguinte(kTitulos);
}

void TRptCFOP::ImprimirResumido() {
  RepParam("pCompl", Complementares().empty() ? "Não" : "Sim");
  RepPrintSection(kLinha);
}

// The whole block is queued and sent out at its end. Its last section varies, as the rule lines
// may be missing, so none of them can be the one that prints the rest.
void TRptCFOP::ImprimirCompleto() {
  ImprimirComSeguinte(kNatureza);
  for (const auto& linha : kGrade) {
    int coluna = 0;
    // The four lines of the grid share pCol1 to pCol4, so the values are set anew before each
    // kImpostos is queued.
    for (const TImposto& imposto : linha) RepParam("pCol" + IntToStr(++coluna), TextoImposto(imposto));
    ImprimirComSeguinte(kImpostos);
  }
  ImprimirExclusao();
  if (const TStrings operacoes = Complementares(); !operacoes.empty()) ImprimirRegra("Complementar: Sim (" + Join(operacoes, ", ") + ")");
  Relatorio().ImprimirPendentes();
}

std::string TRptCFOP::TextoImposto(const TImposto& imposto) const {
  // The last line of the grid has three empty cells. They must still answer an empty text, or
  // pCol1 to pCol3 would repeat the taxes of the line above.
  if (!imposto.Titulo) return "";
  const TnClientDataSet& cfop = DataSetSelecao();
  const std::string titulo = std::string(imposto.Titulo) + ": ";
  if (!cfop[imposto.Apura].AsBoolean()) return titulo + "Não";
  // A withheld tax adds its rate with two decimals in parentheses; ICMS, which names no rate
  // field, gives just "ICMS: Sim".
  return titulo + "Sim" + (imposto.Aliquota ? " (" + FormatFloat("0.00", cfop[imposto.Aliquota].AsFloat()) + ")" : "");
}

void TRptCFOP::ImprimirExclusao() const {
  const TField exclusao = DataSetSelecao()["ExvalorAdicional"], base = DataSetSelecao()["RegraBaseExvalorAdicional"];
  const int codigo = exclusao.AsInteger();
  // Without an exclusion the base rule isn't printed either, even if it is filled.
  if (codigo == 0) return;
  // A code outside the table, a negative one included, is printed as it stands instead of indexing
  // past the texts.
  const bool conhecida = codigo > 0 && codigo < static_cast<int>(std::size(kExclusoesValorAdicional));
  ImprimirRegra("Exclusão do Valor Adicional: " + (conhecida ? kExclusoesValorAdicional[codigo] : exclusao.AsString()));
  if (!base.IsNull()) ImprimirRegra("Regra Base Exclusão do Valor Adicional: " + base.AsString());
}

void TRptCFOP::ImprimirRegra(const std::string& texto) const {
  RepParam("pRegraBase", texto);
  ImprimirComSeguinte(kRegra);
}

// The complementary operations of the current CFOP.
TStrings TRptCFOP::Complementares() {
  const TnClientDataSet& cfop = DataSetSelecao();
  // `nova` is true when the company is met for the first time, so the query runs once for each
  // company and serves all its establishments and CFOPs.
  const auto [empresa, nova] = FComplementares.try_emplace(cfop["CodigoEmpresa"].AsInteger());
  TnClientDataSet& da_empresa = empresa->second;
  if (nova) {
    da_empresa =
        ExecutarSQL("select CODIGOESTAB, CODIGOCFOP, CODIGOOPERACAOFIS from CFOPCOMPL where CODIGOEMPRESA = :pCodigoEmpresa", {empresa->first});
    // The range below gives values for the first two fields; the third one sorts the operations of
    // a CFOP.
    da_empresa.SetIndexFieldNames("CODIGOESTAB;CODIGOCFOP;CODIGOOPERACAOFIS");
  }
  TStrings operacoes;
  // Each call sets the range of the shared dataset anew. The loop has no First() and counts on
  // SetRange to stand on the first row of the range.
  da_empresa.SetRange({cfop["CodigoEstab"].Value(), cfop["CodigoCFOP"].Value()});
  for (; !da_empresa.Eof(); da_empresa.Next()) operacoes.push_back(da_empresa["CODIGOOPERACAOFIS"].AsString());
  return operacoes;
}

ReportClass<TRptCFOP> FClassDll;

}  // namespace RptCFOP
