// Statement of the ICMS substitution tax: each state on pages of its own, with a column for each month.
#include "reports/shared/monthline.h"
#include "reports/shared/statement.h"

namespace RptStatementIcmsSubTrib {

constexpr TLinhaMensal kTitulos = {8, {"C1", "C2", "C3", "C4", "C5"}}, kItem = {9, {"R1", "R2", "R3", "R4", "R5"}};
constexpr int kTitulosDeUmMes = 10, kItemDeUmMes = 11, kSobOsTitulos = 12;
// Rows of this type are neither printed nor numbered, yet ImprimirEstab still opens a page for a
// state that has no others.
constexpr int kForaDoDemonstrativo = 1;  // a TipoRegistro

// ImprimirEstab fixes the month columns in FPeriodos first. Their number then decides the width of
// the text, the titles that IniciarPagina prints and the section that ImprimirItem uses, so these
// must agree on what a single month means.
class TRptStatementIcmsSubTrib : public TDemonstrativo {
 public:
  using TDemonstrativo::TDemonstrativo;
  std::string Versao() const override { return "[versao: 1.1.20.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarSubTribut"; }
  void LerParametros() override;
  void PrepararProvedor() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {}; }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEstab() override;
  void IniciarPagina() override;

  void MostrarPeriodo() const;
  void MostrarEstado(const std::string& sigla);
  void ImprimirItem(const TnClientDataSet& dados, int numero) const;

  std::vector<TField> FPeriodos;  // the month columns of the establishment in print
  TConsulta curEstado{"select SIGLAESTADO, NOMEESTADO from ESTADO where ESTADOBRASIL = '1' order by SIGLAESTADO"};
};

void TRptStatementIcmsSubTrib::LerParametros() {
  // The date as given is tested for being empty, not the one moved to the month's end. An end of
  // 10 March becomes 31 March.
  const TDateTime final = RepParamDate("pDataFinal");
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = EndOfTheMonth(final);
  if (!FDataInicial || !final || FDataInicial > FDataFinal || YearOf(FDataInicial) != YearOf(FDataFinal)) throw Exception("Competência Inválida!");
  curEstado.Executar();
}

void TRptStatementIcmsSubTrib::PrepararProvedor() {
  FDM->SetParam("pDataInicial", FDataInicial);
  FDM->SetParam("pDataFinal", FDataFinal);
}

void TRptStatementIcmsSubTrib::ImprimirEstab() {
  TnClientDataSet& cdsSubstTrib = Dados("cdsDados");
  FPeriodos = MesesDoAno(cdsSubstTrib, FDataInicial);
  // MostrarPeriodo takes the first and last month without checking, so an empty list must stop
  // here.
  if (cdsSubstTrib.IsEmpty() || FPeriodos.empty()) return;
  MostrarPeriodo();
  // The page break below compares neighbouring rows, so the rows of a state must stand together.
  cdsSubstTrib.SetIndexFieldNames("SIGLAESTADO;ORDEM");
  // Without a value it differs from any text, so even a first row with an empty state opens a
  // page.
  std::optional<std::string> estado;
  int numero = 1;
  for (cdsSubstTrib.First(); !cdsSubstTrib.Eof(); cdsSubstTrib.Next()) {
    const std::string sigla = cdsSubstTrib["SiglaEstado"].AsString();
    if (sigla != estado) {
      RepEndOfPage(true);
      MostrarEstado(sigla);
      estado = sigla;
      numero = 1;
    }
    // The number grows only with a printed row: types 0, 1, 0 give items 01 and 02.
    if (cdsSubstTrib["TipoRegistro"].AsInteger() != kForaDoDemonstrativo) ImprimirItem(cdsSubstTrib, numero++);
  }
}

// The text takes the room of the months that a line doesn't have.
void TRptStatementIcmsSubTrib::MostrarPeriodo() const {
  constexpr int kMesesNaLinha = 4, kLarguraTexto = 324, kLarguraMes = 108;
  const int meses = static_cast<int>(FPeriodos.size());
  // Two months give 324 + 108 * 2 = 540. From four months on the width stays 324, as max stops it
  // from shrinking.
  Relatorio().LabelByName("etiDiscriminacao").SetWidth(kLarguraTexto + kLarguraMes * std::max(kMesesNaLinha - meses, 0));
  const std::string primeiro = FPeriodos.front().DisplayLabel();
  RepParam("pPeriodo", "Período de " + primeiro + (meses == 1 ? "" : " a " + FPeriodos.back().DisplayLabel()));
}

void TRptStatementIcmsSubTrib::MostrarEstado(const std::string& sigla) {
  // An unknown state empties the parameter, or the name of the state before would stay.
  RepParam("CEstado", curEstado.FindKey({sigla}) ? "- " + curEstado["NOMEESTADO"].AsString() : "");
}

void TRptStatementIcmsSubTrib::IniciarPagina() {
  if (FPeriodos.size() == 1) {
    RepPrintSection(kTitulosDeUmMes);
  } else {
    ImprimirMeses(*this, kTitulos, "Discriminação", TitulosDosMeses(FPeriodos), TAlignment::Right);
  }
  RepPrintSection(kSobOsTitulos);
}

void TRptStatementIcmsSubTrib::ImprimirItem(const TnClientDataSet& dados, int numero) const {
  const std::string texto = Format("%.2d - ", {numero}) + dados["Descr"].AsString();
  if (FPeriodos.size() > 1) return ImprimirMeses(*this, kItem, texto, ValoresDosMeses(FPeriodos), TAlignment::Right);
  for (const auto valor : kItem.Valores) RepParam(valor, "");
  RepParam("R1", texto);
  // The amount of the single month is taken from the dataset's last field, so this line depends on
  // the order of its columns.
  RepParam("R2", Dinheiro(dados.Fields(dados.FieldCount() - 1).AsFloat()));
  RepPrintSection(kItemDeUmMes);
}

ReportClass<TRptStatementIcmsSubTrib> FClassDll;

}  // namespace RptStatementIcmsSubTrib
