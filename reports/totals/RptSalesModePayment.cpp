// Monthly revenue of each company by form of payment, alone or beside its purchases.
#include "reports/totals/monthlyrevenue.h"

namespace RptSalesModePayment {

// Prints a line for each month and a closing total for one company: its revenue and, in the second
// model, its purchases, split by form of payment. LerParametros settles the model and the kind of
// revenue, then ImprimirEmpresa places the labels and walks the months. CarregarMes gathers a
// month from two sources, the provider in FDMTotal and a query of other receipts, and both pass
// through Somar into one TValoresMes. PreencherValores writes that array to R1 to R8 by position,
// so its layout and the numbering have to change together.
enum { SoFaturamento = 1, ComCompras = 2 };  // FModelo

// The forms of payment by their codes, as the names of their labels end.
constexpr const char* kFormas[] = {"AVista", "APrazo", "Outros"};
// Also the last index of kFormas and the bound of the loops over forms: a form added behind it
// would be left out of them.
constexpr int kOutros = 2;

// Revenue and purchases: the labels of each, and where those of the first form stand.
constexpr struct {
  // Middle part of a label name: "etiTotal" + "Compras" + "APrazo" gives etiTotalComprasAPrazo.
  const char* etiqueta;
  int posicao;
} kBlocos[] = {{"Faturado", 216}, {"Compras", 544}};
// Indexes of kBlocos and of the first dimension of TValoresMes, so the order must stay that of
// kBlocos.
enum { Faturado, Compras };

// The amounts of a month: in each block all forms together, then one by one.
using TValoresMes = std::array<std::array<Currency, 1 + std::size(kFormas)>, std::size(kBlocos)>;

class TRptSalesModePayment : public TFaturamentoMensal {
 public:
  explicit TRptSalesModePayment(TnrwReport& report) : TFaturamentoMensal(report) {}
  std::string Versao() const override { return "[versao: 1.1.135.0]"; }

 private:
  void LerParametros() override;
  void AjustarColunas() const;
  void ImprimirEmpresa() override;
  TValoresMes CarregarMes(TDateTime mes);
  void CarregarTotalCFOP(TValoresMes& valores, TDateTime mes, int forma);
  void Somar(TValoresMes& valores, int operacao, int forma, Currency valor) const;
  void PreencherValores(const TValoresMes& valores) const;

  // Decides both which columns show and for which forms the provider runs.
  bool FormaEscolhida(int forma) const { return CheckInInclusion(forma, RepParam("pFormaPGTO"), TInclusion::Codes); }
  bool MostraBloco(int bloco) const { return bloco == Faturado || FModelo == ComCompras; }

  int FModelo = SoFaturamento, FTipoFaturamento = 0;
  TnDMPowerParam FDMTotal{"TkTaxDPGerarTotalCFOP"};
};

void TRptSalesModePayment::LerParametros() {
  TFaturamentoMensal::LerParametros();
  FModelo = RepParamInteger("pModelo", SoFaturamento);
  FTipoFaturamento = StrToInt(RepParam("pTipoFaturamento"));
  Relatorio().MsgConfigurar({"Mensagem"});
}

// The chosen forms stand side by side.
void TRptSalesModePayment::AjustarColunas() const {
  constexpr int kLargura = 82;
  MostrarObjetos({"etiTituloCompras", "etiTotalCompras"}, FModelo == ComCompras);
  for (int bloco = Faturado; bloco <= Compras; ++bloco) {
    int posicao = kBlocos[bloco].posicao;
    for (int forma = 0; forma <= kOutros; ++forma) {
      const bool escolhida = FormaEscolhida(forma);
      for (const std::string inicio : {"etiTitulo", "etiTotal"}) {
        TnpqLabel etiqueta = Relatorio().LabelByName(inicio + kBlocos[bloco].etiqueta + kFormas[forma]);
        etiqueta.SetVisible(escolhida && MostraBloco(bloco));
        etiqueta.SetLeft(posicao);
      }
      // A form left out takes no width. With AVista and Outros chosen, the revenue columns stand
      // at 216 and 216 + 82 = 298.
      if (escolhida) posicao += kLargura;
    }
  }
}

void TRptSalesModePayment::ImprimirEmpresa() {
  // Another model number prints nothing for the company.
  if (FModelo != SoFaturamento && FModelo != ComCompras) return;
  RepParam("pTitulo", FModelo == ComCompras ? "Demonstrativo Mensal do Faturamento/Compras" : "Demonstrativo Mensal do Faturamento");
  AjustarColunas();
  TValoresMes total{};
  // CarregarMes takes mes as the first day of its span, up to the end of that month. A start on
  // the 15th would therefore cut the first 14 days off every month, not just the first.
  for (TDateTime mes = FDataInicial; mes <= FDataFinal; mes = IncMonth(mes)) {
    const TValoresMes valores = CarregarMes(mes);
    PreencherValores(valores);
    ImprimirMes(mes);
    for (std::size_t bloco = 0; bloco < total.size(); ++bloco)
      for (std::size_t i = 0; i < total[bloco].size(); ++i) total[bloco][i] += valores[bloco][i];
  }
  // The total reuses R1 to R8, so it may be filled in only after the last month is printed.
  PreencherValores(total);
  ImprimirTotal();
}

// R1 to R4 show the revenue, R5 to R8 the purchases.
void TRptSalesModePayment::PreencherValores(const TValoresMes& valores) const {
  // Counts on across both blocks: R7 is index 2 of the purchases, their APrazo amount. Without
  // purchases in the model, R5 to R8 are blank instead of zero.
  int numero = 0;
  for (int bloco = Faturado; bloco <= Compras; ++bloco)
    for (const Currency valor : valores[bloco]) RepParam("R" + IntToStr(++numero), MostraBloco(bloco) ? Dinheiro(valor) : "");
}

// --- The figures ---

TValoresMes TRptSalesModePayment::CarregarMes(TDateTime mes) {
  TValoresMes valores{};
  for (int forma = 0; forma <= kOutros; ++forma)
    if (FormaEscolhida(forma)) CarregarTotalCFOP(valores, mes, forma);
  // What stands outside the fiscal postings has no form of payment.
  auto outras = ExecutarSQL(ConsultaOutrasReceitas(Format("(%d;%d;%d)", {FTipoFaturamento, kCompras, kOutrasCompras}), RepParam("pCodigoEstab")),
                            {FCodigoEmpresa, mes, EndOfTheMonth(mes)});
  for (; !outras.Eof(); outras.Next()) Somar(valores, outras["CODIGOOPERACAOFIS"].AsInteger(), kOutros, outras["SOMA"].AsCurrency());
  return valores;
}

void TRptSalesModePayment::CarregarTotalCFOP(TValoresMes& valores, TDateTime mes, int forma) {
  // One provider serves all months and forms, so its parameters are set anew before each run.
  FDMTotal.ReiniciarParametros();
  FDMTotal.SetEstab(FCodigoEmpresa, Trim(RepParam("pCodigoEstab")));
  FDMTotal.SetParam("pDataInicial", mes);
  FDMTotal.SetParam("pDataFinal", EndOfTheMonth(mes));
  FDMTotal.SetParam("pGravarTotal", 0);
  FDMTotal.SetParam("pIndPagto", forma);
  FDMTotal.Executar();
  TnClientDataSet& totais = FDMTotal.FindComponent("nClientDataSet");
  for (totais.First(); !totais.Eof(); totais.Next())
    Somar(valores, totais["CodigoOperacaoFis"].AsInteger(), forma, totais["ValorTotal"].AsCurrency());
}

void TRptSalesModePayment::Somar(TValoresMes& valores, int operacao, int forma, Currency valor) const {
  // The two purchase kinds go to the purchases whatever revenue was asked for. Revenue counts only
  // if it is of the chosen kind and within the range of revenue kinds; other rows are dropped.
  const bool compra = operacao == kCompras || operacao == kOutrasCompras;
  const bool receita = operacao == FTipoFaturamento && operacao >= kReceitaFederal && operacao <= kServicosPrestados;
  if (!compra && !receita) return;
  auto& bloco = valores[compra ? Compras : Faturado];
  // Index 0 holds all forms together, so a form sits one place further on: 100 of form 1 adds 100
  // to bloco[0] and to bloco[2].
  bloco[0] += valor;
  bloco[1 + forma] += valor;
}

ReportClass<TRptSalesModePayment> FClassDll;

}  // namespace RptSalesModePayment
