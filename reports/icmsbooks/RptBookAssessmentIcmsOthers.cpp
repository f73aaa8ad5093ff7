// ICMS assessment book of the states without a book of their own.
#include "reports/icmsbooks/icmsassessment.h"

namespace RptBookAssessmentIcmsOthers {

constexpr const char* kEstadosComLivro = "SC;RS;PR";

constexpr int kSaldoDevedor = 1608, kSaldoCredor = 1609;

// In the graphic layout and in the text layout: the band of columns under the debits, and a line of complementary
// information.
constexpr int kColunasDebito[] = {20, 22};
constexpr std::pair<int, int> kLinhaComplementar[] = {{21, 22}, {20, 21}};

class TRptBookAssessmentIcmsOthers : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsOthers(TnrwReport& report)
      : TLivroApuracaoICMS(
            report,
            {.Titulos = {{1598, kDebitoImposto}, {1604, kCreditoImposto}, {kSaldoDevedor, kApuracaoSaldos}, {kSaldoCredor, kApuracaoSaldos}},
             .Provedor = "TkTaxDPListarTotalICMSOutros",
             .Entradas = kGradeEntradasSemNome,
             .Saidas = kGradeSaidasSemNome},
            {.NumeracaoSemPeriodos = true, .CortarFim = true, .NovoLivro = TNovoLivro::NoUltimoMes, .AssinaturasPorTermo = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  void ValidarParametros() override;
  void PrepararResumo(TnClientDataSet& resumo) override;
  void ImprimirTituloResumo(const TTituloOperacao& titulo, TVezes linhas) override;
  bool EhDetalhe(int classificacao) const override { return classificacao != 0 && classificacao != kSaldoCredor; }
  std::optional<std::string> TextoDetalhe(const TnClientDataSet& resumo, const std::string& descricao) const override {
    return FImpDetalhe ? TLivroApuracaoICMS::TextoDetalhe(resumo, descricao) : std::nullopt;
  }
  void ListarInfoCompl() override;
  void ImprimirLinhaCompl(const std::string& numero, const std::string& data, const std::string& valor) const;

  bool FImpDetalhe = false;
  TConsulta curInfoCompl{
      "select DATALCTOCTR, CODIGOIMPOSTO, VALORDEBITO from DEBITOESTADUAL where CODIGOEMPRESA = :pCodigoEmpresa"
      " and CODIGOESTAB = :pCodigoEstab and DATALCTOCTR between :pDataIni and :pDataFim",
      "DATALCTOCTR"};
};

void TRptBookAssessmentIcmsOthers::LerParametros() {
  TLivroApuracaoICMS::LerParametros();
  FImpMovimento = EmPaginas;
  FImpDetalhe = RepParamBoolean("pDetalhe");
  RepParam("pContaCtb", "");
}

void TRptBookAssessmentIcmsOthers::ValidarParametros() {
  TLivroApuracaoICMS::ValidarParametros();
  if (!FEstado.empty() && std::string_view(kEstadosComLivro).find(FEstado) != std::string_view::npos)
    throw Exception("Não é possível listar o estado " + FEstado + " neste livro de apuração do ICMS.");
}

// --- Assessment ---

// One of the two balances is enough when there is any.
void TRptBookAssessmentIcmsOthers::PrepararResumo(TnClientDataSet& resumo) {
  const auto positivo = [&](int saldo) {
    resumo.SetFilter("CODIGOOPERACAOFIS = " + IntToStr(saldo) + " and VALORTOTAL > 0");
    return !resumo.IsEmpty();
  };
  const int outro = positivo(kSaldoDevedor) ? kSaldoCredor : positivo(kSaldoCredor) ? kSaldoDevedor : 0;
  resumo.SetFilter("CODIGOOPERACAOFIS <> " + IntToStr(outro));
}

void TRptBookAssessmentIcmsOthers::ImprimirTituloResumo(const TTituloOperacao& titulo, TVezes linhas) {
  const bool debito = titulo.Titulo == kDebitoImposto;
  if (debito) {
    QuebrarSeNaoCouber({{kTituloBloco}, {kColunasDebito[ModoGrafico()]}, linhas});
    RepParam("pValores", "VALORES");
  }
  TLivroApuracaoICMS::ImprimirTituloResumo(titulo, linhas);
  if (debito) RepPrintSection(kColunasDebito[ModoGrafico()]);
  RepParam("pValores", "");  // other blocks have titles too
}

// --- Complementary information ---

// The state debits of the period, or an empty line.
void TRptBookAssessmentIcmsOthers::ListarInfoCompl() {
  curInfoCompl.Executar(Chave(FPeriodo.Apurado));
  for (; !curInfoCompl.Eof(); curInfoCompl.Next())
    ImprimirLinhaCompl(curInfoCompl["CODIGOIMPOSTO"].AsString(), curInfoCompl["DATALCTOCTR"].AsString(),
                       Dinheiro(curInfoCompl["VALORDEBITO"].AsFloat()));
  if (curInfoCompl.IsEmpty()) {
    ImprimirLinhaCompl("", "", "");
    if (!ModoGrafico()) ImprimirSeCouber(kFimBloco);
  }
  RepParams({"pNumero", "pData", "pValor"});
}

void TRptBookAssessmentIcmsOthers::ImprimirLinhaCompl(const std::string& numero, const std::string& data, const std::string& valor) const {
  RepParam("pNumero", numero);
  RepParam("pData", data);
  RepParam("pValor", valor);
  RepParam("pOrigem", "");
  const auto& [primeira, segunda] = kLinhaComplementar[ModoGrafico()];
  RepPrintSection(primeira);
  RepPrintSection(segunda);
}

ReportClass<TRptBookAssessmentIcmsOthers> FClassDll;

}  // namespace RptBookAssessmentIcmsOthers
