// Preview of the ICMS credits on fixed assets (CIAP), before those of a span are stored: each period with its sales, and
// the credit of each asset in it.
#include "reports/shared/ciapoption.h"
#include "reports/shared/columns.h"
#include "reports/shared/statement.h"
#include "reports/shared/titles.h"

namespace RptEntryAssetCreditPreview {

// Prints the rows of a provider, in which a row without an asset key is a period and the rows
// behind it are its assets. ImprimirEstab puts a title above the rows when several establishments
// are selected, and ImprimirLinhas prints them and adds the periods to FTotalEmpresa.
// EncerrarEmpresa prints that total and clears it for the next company. The order of the rows
// matters, as each period decides whether the components behind it are listed.
constexpr int kBem = 10, kAbaixoPeriodo = 11, kTitulo = 12, kPeriodo = 13;
constexpr const char* kValoresPeriodo[] = {"DataInicial", "DataFinal", "ValorTotalVendas", "ValorTotalIsentas"};
constexpr const char* kValoresLinha[] = {"ChaveLctoBem", "DescrBem", "Fixo", "FatorCalculo", "ValorCredito", "ValorNCredito", "Fator"};
constexpr TColuna kSomas[] = {{"ValorTotalVendas", "RValorTotalVendas"},
                              {"ValorTotalIsentas", "RValorTotalIsentas"},
                              {"ValorCredito", "RValorCredito"},
                              {"ValorNCredito", "RValorNCredito"}};

class TRptEntryAssetCreditPreview : public TDemonstrativo {
 public:
  using TDemonstrativo::TDemonstrativo;
  std::string Versao() const override { return "[versao: 1.1.38.5]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPLctoBemCreditoPrevia"; }
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = 9}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void LerParametros() override;
  void PrepararProvedor() override;
  // Lets the title of the establishment in progress come again on a new page.
  void IniciarPagina() override { FTitulos.IniciarPagina(); }
  void ImprimirEstab() override;
  void EncerrarEmpresa() override;
  void ImprimirLinhas(TnClientDataSet& linhas);
  // Shows columns in the report values of their names, which begin with R.
  void Mostrar(const TnClientDataSet& linha, std::span<const char* const> colunas) const;

  TSomaColunas FTotalEmpresa{kSomas};  // of its periods
  bool FImprimiuEmpresa = false;
  TTitulosRepetidos FTitulos{*this};
};

void TRptEntryAssetCreditPreview::LerParametros() {
  LerPeriodoCompleto();
  // Clears what an earlier run of the same object may have left in the total, the flag and the
  // titles.
  FTotalEmpresa.Zerar();
  FImprimiuEmpresa = false;
  FTitulos.Encerrar();
}

void TRptEntryAssetCreditPreview::PrepararProvedor() {
  FDM->SetParam("pDataInicial", FDataInicial);
  FDM->SetParam("pDataFinal", FDataFinal);
  FDM->SetParam("pPeriodoApuracao", RepParam("pPeriodoApuracao"));
}

void TRptEntryAssetCreditPreview::ImprimirEstab() {
  const TnClientDataSet& selecao = DataSetSelecao();
  TnClientDataSet& cdsDados = Dados("nClientDataSet");
  if (cdsDados.IsEmpty()) return;
  if (selecao.RecordCount() > 1) {
    // Code 7 shows as "Filial: 0007", followed by the name and the short name.
    const std::string filial = Format("Filial: %.4d %s - %s", {FCodigoEstab, selecao["NomeEstab"].AsString(), selecao["ApelidoEstab"].AsString()});
    FTitulos.Imprimir({{kTitulo, {{"RDescrBem", filial}}}});
  }
  ImprimirLinhas(cdsDados);
  // Ends the title, so that a page begun later doesn't repeat that of a finished establishment.
  FTitulos.Encerrar();
}

// A period, and below it its assets, with components where the credit of that month's components is taken.
void TRptEntryAssetCreditPreview::ImprimirLinhas(TnClientDataSet& linhas) {
  // Holds from one period row to the next; the option is read by the month in which the period
  // starts.
  bool lista_componentes = false;
  const TField bem = linhas["ChaveLctoBem"], tipo = linhas["IdentificacaoMercadoria"];
  for (; !linhas.Eof(); linhas.Next()) {
    const bool periodo = bem.IsNull();
    if (periodo)
      lista_componentes = LerOpcaoCIAPDoMes(FCodigoEmpresa, FCodigoEstab, linhas["DataInicial"].AsDateTime(), FDataInicial).ListaComponentes();
    if (!periodo && !lista_componentes && tipo.AsInteger() == kComponente) continue;
    // Set before anything is added to the total, so EncerrarEmpresa can leave early without old
    // sums staying behind.
    FImprimiuEmpresa = true;
    Mostrar(linhas, kValoresLinha);
    if (!periodo) {
      RepPrintSection(kBem);
      continue;
    }
    // Only period rows count. Periods with credits of 100 and 150 give 250, whichever assets or
    // components are listed below them.
    FTotalEmpresa.Somar(linhas);
    Mostrar(linhas, kValoresPeriodo);
    ImprimirComSeguinte(kPeriodo);
    ImprimirComSeguinte(kAbaixoPeriodo);
  }
}

void TRptEntryAssetCreditPreview::Mostrar(const TnClientDataSet& linha, std::span<const char* const> colunas) const {
  // The copy to std::string is needed for the "R" +, since two C strings can't be added.
  // ValorCredito goes to RValorCredito.
  for (const std::string coluna : colunas) RepParam("R" + coluna, linha[coluna].DisplayText());
}

void TRptEntryAssetCreditPreview::EncerrarEmpresa() {
  // Reads the flag and resets it for the next company in one step; a company without printed rows
  // gets no total.
  if (!std::exchange(FImprimiuEmpresa, false)) return;
  // The total uses the section of the assets, so what the last asset left in these values has to
  // go.
  RepParams({"RFator", "RChaveLctoBem", "RFixo", "RFatorCalculo"});
  RepParam("RDescrBem", "*** Total da Empresa");
  RepParam("RDataInicial", DateToStr(FDataInicial));
  RepParam("RDataFinal", DateToStr(FDataFinal));
  MostrarValores(*this, FTotalEmpresa.Valores());
  FTotalEmpresa.Zerar();
  RepPrintSection(kBem);
}

ReportClass<TRptEntryAssetCreditPreview> FClassDll;

}  // namespace RptEntryAssetCreditPreview
