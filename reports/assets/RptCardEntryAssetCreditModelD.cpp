// CIAP card of model D: one card for each asset, with its sale or loss and a grid of the credits taken for it. A line of
// the grid is a month, with the years beside each other.
#include "platform/platform.h"

namespace RptCardEntryAssetCreditModelD {

constexpr int kMedida = 8,  // never printed: what a line of the grid and the foot need
    kFim = 9, kCabeca = 10, kVenda = 11, kLinha = 12, kEnchimento = 13, kDescricao = 14;
enum { Venda = 1, Perda = 2 };

struct TMapCredito {
  MAP_FIELDS(CodigoEmpresa, CodigoEstab, ChaveLctoBem, DataApuracao, FatorCalculo, ValorCredito, InscrEstad, DescrBem, TipoVenda, NumeroNFVenda,
             SerieNFVenda, SubSerieNFVenda, EspecieNFVenda, ObservVenda, DataVenda)
};

// A cell of the grid: the sum of a month's credits, and their mean factor.
struct TApropriacao {
  std::string Mes;
  int Creditos = 0;
  double SomaFatores = 0;
  Currency Valor = {};
};

class TRptCardEntryAssetCreditModelD : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.25.0]"; }
  void ImprimirInterno() override;

 private:
  // What the head of a card shows, also on the pages that follow.
  struct TCabeca {
    std::string InscrEstad;
    TStrings Descricao;
    TStrings Venda;
  };
  TCabeca LerCabeca() const;
  std::array<int, 3> ChaveDoBem() const {
    return {FCredito.CodigoEmpresa.AsInteger(), FCredito.CodigoEstab.AsInteger(), FCredito.ChaveLctoBem.AsInteger()};
  }
  void AdicionarCredito(int primeiro_mes);
  void ImprimirCabeca(const TCabeca& cabeca);
  void ImprimirGrade(const TCabeca& cabeca);
  void ImprimirFim() const;
  void MostrarR(const TStrings& valores);

  TMapCredito FCredito;
  std::map<int, std::map<int, TApropriacao>> FGrade;  // by line and year; the first line is the month of the first credit
  std::size_t FValoresR = 12;                         // the most of R1, R2, ... that a line has shown
};

void TRptCardEntryAssetCreditModelD::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  FCredito = MapearFields<TMapCredito>(selecao);
  selecao.First();
  while (!selecao.Eof()) {
    const std::array<int, 3> bem = ChaveDoBem();
    const TCabeca cabeca = LerCabeca();
    const int primeiro_mes = MonthOf(FCredito.DataApuracao.AsDateTime());
    FGrade.clear();
    for (; !selecao.Eof() && ChaveDoBem() == bem; selecao.Next()) {
      AdicionarCredito(primeiro_mes);
      Relatorio().CSLShowProgress(selecao);
    }
    ImprimirCabeca(cabeca);
    ImprimirGrade(cabeca);
    ImprimirFim();
  }
}

void TRptCardEntryAssetCreditModelD::AdicionarCredito(int primeiro_mes) {
  const TDateTime data = FCredito.DataApuracao.AsDateTime();
  const int mes = MonthOf(data), ano = YearOf(data);
  TApropriacao& celula = FGrade[(mes - primeiro_mes + 12) % 12][ano];
  celula.Mes = Copy(NomeMes(mes), 1, 3) + "/" + IntToStr(ano);
  ++celula.Creditos;
  celula.SomaFatores += FCredito.FatorCalculo.AsFloat();
  celula.Valor += FCredito.ValorCredito.AsCurrency();
}

TRptCardEntryAssetCreditModelD::TCabeca TRptCardEntryAssetCreditModelD::LerCabeca() const {
  TCabeca cabeca{.InscrEstad = FormatarInscricaoEstadual(FCredito.InscrEstad.AsString()),
                 .Descricao = TnrwReport::WrapText(TextLines(FCredito.DescrBem.AsString()), Relatorio().LabelByName("etiDescrBem")),
                 .Venda = {}};
  const std::string data = FCredito.DataVenda.AsString(), observacao = FCredito.ObservVenda.AsString();
  if (FCredito.TipoVenda.AsInteger() == Venda)
    cabeca.Venda = {FCredito.NumeroNFVenda.AsString(), FCredito.EspecieNFVenda.AsString(),
                    TextoSerie(FCredito.SerieNFVenda, FCredito.SubSerieNFVenda), data, observacao};
  if (FCredito.TipoVenda.AsInteger() == Perda) cabeca.Venda = {"", "", "", "", "", data, observacao};
  return cabeca;
}

void TRptCardEntryAssetCreditModelD::ImprimirCabeca(const TCabeca& cabeca) {
  RepParam("pInscrEstad", cabeca.InscrEstad);
  RepPrintSection(kCabeca);
  for (const std::string& linha : cabeca.Descricao) {
    RepParam("pDescricaoBem", linha);
    RepPrintSection(kDescricao);
  }
  MostrarR(cabeca.Venda);
  RepPrintSection(kVenda);
}

void TRptCardEntryAssetCreditModelD::ImprimirGrade(const TCabeca& cabeca) {
  for (const auto& [linha, anos] : FGrade) {
    if (QuebrarSeNaoCouber({{kMedida}}, kFim)) ImprimirCabeca(cabeca);
    TStrings textos;
    for (const auto& [ano, celula] : anos)
      textos.insert(textos.end(), {celula.Mes, FormatFloat("0.00000000", celula.SomaFatores / celula.Creditos), Dinheiro(celula.Valor)});
    MostrarR(textos);
    RepPrintSection(kLinha);
  }
}

void TRptCardEntryAssetCreditModelD::ImprimirFim() const {
  while (ModoGrafico() && Relatorio().CanPrintSection({{kEnchimento}, {kFim}})) RepPrintSection(kEnchimento);
  ImprimirSeCouber(kFim);
  RepEndOfPage(true);
}

// Shows the texts in R1, R2 and so on, and nothing in those behind them.
void TRptCardEntryAssetCreditModelD::MostrarR(const TStrings& valores) {
  FValoresR = std::max(FValoresR, valores.size());
  for (std::size_t i = 0; i < FValoresR; ++i) RepParam("R" + std::to_string(i + 1), i < valores.size() ? valores[i] : "");
}

ReportClass<TRptCardEntryAssetCreditModelD> FClassDll;

}  // namespace RptCardEntryAssetCreditModelD
