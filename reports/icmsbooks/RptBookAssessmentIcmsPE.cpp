// ICMS assessment book of Pernambuco. The establishment's option tells whether it is assessed by SEF I or SEF II.
#include "reports/icmsbooks/listsbook.h"
#include "reports/shared/operations.h"

namespace RptBookAssessmentIcmsPE {

// Prints the assessment from whichever provider the establishment's option selects. IniciarEstab
// turns the option into a row of kApuracoes and creates FDM from that row's provider. The later
// steps depend on that choice: LerDetalhes takes its ranges of operations from FApuracao, and
// ImprimirSaldos takes its datasets from FDM. An option outside the table gives a warning and
// leaves FDM empty.
constexpr int kTitulosDebitos = 18, kLinhaDebitos = 19;

// How an establishment is assessed: the provider, and the other operations behind the lines of other credits and debits.
struct TApuracao {
  const char* Provedor;
  TFaixa OutrosCreditos, OutrosDebitos;
};
// The position is the key: option value 1 takes the first row and 2 the second, so a new row must
// stand where its option value says.
constexpr TApuracao kApuracoes[] = {{"TkTaxDPGerarICMSPE", {14040, 14055}, {14000, 14006}},
                                    {"TkTaxDPGerarICMSPESEFII", {35075, 35165}, {35205, 35250}}};

class TRptBookAssessmentIcmsPE : public TLivroListasICMS {
 public:
  explicit TRptBookAssessmentIcmsPE(TnrwReport& report)
      : TLivroListasICMS(report,
                         {.Entradas = {"Entradas", "Crédito", "Creditado", "Total Geral Entradas"},
                          .Saidas = {"Saídas", "Débito", "Debitado", "Total Geral Saídas"}},
                         TColunasCFOP::PorRegistro, "Descr") {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void IniciarEstab() override;
  void DescreverLinhas(TLinhasCFOP& linhas) override {
    for (TLinhaCFOP& linha : linhas) linha.ContaCtb = FCFOPs.Localizar(linha.Codigo).ContaCtb;
  }
  std::vector<TDetalhe> LerDetalhes(const std::string& descricao) override;
  void ImprimirSaldos() override;

  const TApuracao* FApuracao = nullptr;  // of the establishment
  // Both ends of the code range are parameters, so the same query serves credits and debits under
  // either provider. Amounts are summed by code, description and date, so two postings of one code
  // on one day come out as one row.
  TConsulta curOutraOperacaoPE{
      "select O.CODIGOOPERACAOFIS, F.DESCROPERACAOFIS, O.DATALCTOFIS, sum(O.VALOROUTRAOPERACAOFIS) VALOROUTRAOPERACAOFIS"
      " from OUTRAOPERACAOICMSPE O join OPERACAOFIS F on F.CODIGOOPERACAOFIS = O.CODIGOOPERACAOFIS"
      " where O.CODIGOEMPRESA = :pCodigoEmpresa and O.CODIGOESTAB = :pCodigoEstab and O.DATALCTOFIS between :pDataInicio and :pDataFim"
      " and O.CODIGOOPERACAOFIS between :pDe and :pAte group by 1, 2, 3 order by 1, 3"};
};

void TRptBookAssessmentIcmsPE::IniciarEstab() {
  TLivroListasICMS::IniciarEstab();
  const int tipo = TnOpcaoFiscal("ControleICMSPE", FCodigoEmpresa, FCodigoEstab, FDataFinal).AsInteger("GetTipoApuracao");
  // Emptied before the option is checked; otherwise an establishment without a valid option would
  // keep the provider of the one before it.
  FDM.reset();
  // With two rows in the table, 0 and 3 both end here, while 1 and 2 become the indexes 0 and 1
  // below.
  if (tipo < 1 || tipo > static_cast<int>(std::size(kApuracoes)))
    return Avisar("Não há opção de apuração do ICMS pelo SEF I ou SEF II em " + DateToStr(FDataFinal) + ".");
  FApuracao = &kApuracoes[tipo - 1];
  FDM.emplace(FApuracao->Provedor);
}

// The other operations of the month behind a line, one for each code and date.
std::vector<TRptBookAssessmentIcmsPE::TDetalhe> TRptBookAssessmentIcmsPE::LerDetalhes(const std::string& descricao) {
  const bool creditos = descricao == "Outros Créditos";
  // The description is matched by its exact text, accents included; any other line has no details
  // and runs no query.
  if (!creditos && descricao != "Outros Débitos") return {};
  const auto [de, ate] = creditos ? FApuracao->OutrosCreditos : FApuracao->OutrosDebitos;
  std::vector<TDetalhe> operacoes;
  // The dates run to the end of the month in which the period begins, whatever the period's own
  // end is.
  curOutraOperacaoPE.Executar({FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado.Inicial, EndOfTheMonth(FPeriodo.Apurado.Inicial), de, ate});
  for (; !curOutraOperacaoPE.Eof(); curOutraOperacaoPE.Next())
    operacoes.push_back({curOutraOperacaoPE["CODIGOOPERACAOFIS"].AsString() + " - " + curOutraOperacaoPE["DESCROPERACAOFIS"].AsString(),
                         curOutraOperacaoPE["VALOROUTRAOPERACAOFIS"].AsFloat()});
  return operacoes;
}

void TRptBookAssessmentIcmsPE::ImprimirSaldos() {
  ImprimirLista("cdsApuracao", "Apuração dos Saldos");
  ImprimirLista("cdsObrigacoes", "Obrigações");
  TnClientDataSet& debitos = FDM->FindComponent("cdsDebitosEst");
  if (debitos.IsEmpty()) return;
  // In text mode room for the whole block is asked for once, before it starts; graphic mode skips
  // this check.
  if (!ModoGrafico()) QuebrarSeNaoCouber({{kTitulosDebitos, 18}});
  ImprimirDebitosEstaduais(debitos, {{kTitulo, {{"pTipoResumo", "Débitos Estaduais"}}}, {kFim}, {kTitulosDebitos}}, kLinhaDebitos);
}

ReportClass<TRptBookAssessmentIcmsPE> FClassDll;

}  // namespace RptBookAssessmentIcmsPE
