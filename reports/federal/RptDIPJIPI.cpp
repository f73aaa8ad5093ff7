// The IPI fichas of the income-tax return (DIPJ), as a data provider computes them for one establishment.
#include <span>

#include "reports/shared/columns.h"

namespace RptDIPJIPI {

// Runs the provider once for the period, company and establishment given to the report, then
// prints the results named in kFichas, in that order, skipping those without rows. Each ficha has
// a title section, a line section repeated per row, and the shared closing section. The tables of
// TValor tie provider columns to report values by position, so they must match the provider's
// column order.
constexpr int kFecho = 10;  // closes each ficha, on every page that it takes

// A report value, for the provider's column at the same place.
struct TValor {
  // The entry at index 0 takes column 0, and so on. Inserting or moving an entry shifts all those
  // after it to other columns.
  const char* Nome;
  bool EhNumero = false;
};
constexpr TValor Numero(const char* nome) { return {nome, true}; }

constexpr TValor kFicha19[] = {{"p19CnpjCpf"},   {"p19TipoEstabelecimento"}, {"p19Substituto"}, {"p19Substituido"},
                               {"p19EscrtElet"}, {"p19DtInicial"},           {"p19DtFinal"}};
constexpr TValor kFicha20[] = {{"p20CnpjContrib"},        {"p20Mes"},          {"p20Periodo"},
                               Numero("p20SaldoCred"),    Numero("p20Debito"), Numero("p20Credito"),
                               Numero("p20SaldoApurado"), {"p20CredorDevedor"}};
constexpr TValor kFicha21[] = {{"p21Descri"}, Numero("p21CCredito"), Numero("p21SCredito"), Numero("p21IPICred")};
constexpr TValor kFicha22[] = {{"p22Descri"}, Numero("p22CDebito"), Numero("p22SDebito"), Numero("p22IPIDebi")};
constexpr TValor kFicha23[] = {{"p23Ordem"}, {"p23CnpjCpf"}, Numero("p23Valor"), {"p23SubsTrib"}};
constexpr TValor kFicha24[] = {{"p24Ordem"}, {"p24ClassFisc"}, {"p24Ex"}, {"p24InsMerc"}, Numero("p24Valor"), {"p24SubsTribut"}};
constexpr TValor kFicha25[] = {{"p25Ordem"}, {"p25CnpjCpf"}, Numero("p25Valor"), {"p25SubsTrib"}};
constexpr TValor kFicha26[] = {{"p26Ordem"}, {"p26ClassFisc"}, {"p26Ex"}, {"p26InsMerc"}, Numero("p26Valor"), {"p26SubsTribut"}};

struct TFicha {
  const char* Dados;
  int Titulo, Linha;
  std::span<const TValor> Valores;
};
constexpr TFicha kFichas[] = {{"cdsFicha19", 8, 9, kFicha19},   {"cdsFicha20", 11, 12, kFicha20}, {"cdsFicha21", 14, 15, kFicha21},
                              {"cdsFicha22", 17, 18, kFicha22}, {"cdsFicha23", 20, 21, kFicha23}, {"cdsFicha24", 23, 24, kFicha24},
                              {"cdsFicha25", 26, 27, kFicha25}, {"cdsFicha26", 29, 30, kFicha26}};

class TRptDIPJIPI : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirFicha(const TFicha& ficha, TnClientDataSet& linhas) const;
  void PreencherValores(const TFicha& ficha, const TnClientDataSet& linha) const;
};

void TRptDIPJIPI::ImprimirInterno() {
  TnDMPowerParam provedor("TkTaxDPGerarDIPJIPI");
  // The provider's parameters have the same names as the report's, so one list serves both.
  for (const auto nome : {"pDataInicial", "pDataFinal", "pCodigoEmpresa", "pCodigoEstab"}) provedor.SetParam(nome, RepParam(nome));
  provedor.Executar();
  for (const TFicha& ficha : kFichas) {
    TnClientDataSet& linhas = provedor.FindComponent(ficha.Dados);
    if (!linhas.IsEmpty()) ImprimirFicha(ficha, linhas);
  }
}

void TRptDIPJIPI::ImprimirFicha(const TFicha& ficha, TnClientDataSet& linhas) const {
  // Keeps a title from standing alone: it needs room for itself, one line and the closing.
  QuebrarSeNaoCouber({{ficha.Titulo}, {ficha.Linha}, {kFecho}});
  RepPrintSection(ficha.Titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    // Checked before every line, so that the closing still fits below it; when the page breaks,
    // the closing ends it first.
    QuebrarSeNaoCouber({{ficha.Linha}, {kFecho}}, kFecho);
    PreencherValores(ficha, linhas);
    RepPrintSection(ficha.Linha);
  }
  RepPrintSection(kFecho);
}

void TRptDIPJIPI::PreencherValores(const TFicha& ficha, const TnClientDataSet& linha) const {
  int coluna = 0;
  for (const auto& [nome, eh_numero] : ficha.Valores) {
    const TField campo = linha.Fields(coluna++);
    // Numbers get two decimals, padded on the left to ten characters: 1234.5 becomes three blanks
    // and then 1234.50, with the decimal sign in use.
    RepParam(nome, eh_numero ? Format("%10.2f", {campo.AsFloat()}) : TextoDaColuna(campo, TForma::Texto));
  }
}

ReportClass<TRptDIPJIPI> FClassDll;

}  // namespace RptDIPJIPI
