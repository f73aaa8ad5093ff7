// ICMS assessment book of the Distrito Federal.
#include "reports/icmsbooks/postingsbook.h"

namespace RptBookAssessmentIcmsDF {

struct TQuadro {
  const char* Resultado;
  const char* Titulo;
};
constexpr TQuadro kQuadros[] = {{"cdsDebito", "Débitos do Imposto"},
                                {"cdsCredito", "Créditos dos Imposto"},
                                {"cdsApuracao", "Apuração dos Saldos"},
                                {"cdsObrigacao", "Obrigações a Recolher"}};

// The operations whose adjustments make up a line of the assessment.
struct TTotalizadora {
  int Linha;
  TFaixa Operacoes;
};
constexpr TTotalizadora kTotalizadoras[] = {{38405, {38005, 38075}}, {38405, {38520, 38520}}, {38410, {38080, 38150}}, {38430, {38155, 38180}},
                                            {38430, {38185, 38295}}, {38430, {38333, 38340}}, {38435, {38300, 38315}}, {38485, {38320, 38330}}};

// Where the amounts of adjustments are entered.
struct TFonte {
  const char* Tabela;
  const char* Valor;
  const char* Data = "DATALCTOFIS";
  const char* Descricao = "null";  // the user's own, in place of the operation's
  const char* Condicao = "";
  bool Totais = false;  // stored for the whole period, and read only under a regime with totals
};
constexpr TFonte kFontes[] = {{.Tabela = "OUTRAOPERACAOICMSDF",
                               .Valor = "VALOROUTRAOPERACAOFIS",
                               .Descricao = "case when OBSERVOUTRAOPERACAOFIS not in ('', 'vazio') then OBSERVOUTRAOPERACAOFIS end"},
                              {.Tabela = "OUTRAAPURACAOICMSDF", .Valor = "VALOROUTRA"},
                              {.Tabela = "LCTOFISENTCOMPL", .Valor = "VALORCOMPL"},
                              {.Tabela = "TOTALICMSDF", .Valor = "VALORTOTAL", .Data = "DATATOTAL", .Condicao = " and SEQ = 1", .Totais = true}};

// A regime with totals that count among the adjustments, and one that names adjustments after their norms too.
constexpr int kRegimeComTotais = 2, kRegimeComNormas = 3;

// The adjustments of a period. Those of one operation and code stay apart by where they were entered.
std::string SQLAjuste(bool com_totais) {
  TStrings lancamentos;
  for (const TFonte& fonte : kFontes) {
    if (fonte.Totais && !com_totais) continue;
    const char* dias = fonte.Totais ? ":pPeriodoInicial and :pPeriodoFinal" : ":pDataInicial and :pDataFinal";
    lancamentos.push_back(
        Format("select %d FONTE, CODIGOOPERACAOFIS, %s VALOR, %s DATA, %s DESCRICAO from %s where CODIGOEMPRESA = :pCodigoEmpresa"
               " and CODIGOESTAB = :pCodigoEstab and %2:s between %5:s%6:s",
               {static_cast<int>(lancamentos.size()), fonte.Valor, fonte.Data, fonte.Descricao, fonte.Tabela, dias, fonte.Condicao}));
  }
  return "select L.FONTE, O.CODIGOOPERACAOFIS, coalesce(L.DESCRICAO, O.DESCROPERACAOFIS) DESCROPERACAOFIS, O.CLASSIFOPERACAOFIS,"
         " A.CODIGOAJUSTE, sum(L.VALOR) VALOROPERACAOFIS from (" +
         Join(lancamentos, " union all ") +
         ") L"
         " join OPERACAOFIS O on O.CODIGOOPERACAOFIS = L.CODIGOOPERACAOFIS"
         " join OPERACAOFISAJUSTE A on A.CODIGOOPERACAOFIS = L.CODIGOOPERACAOFIS and L.DATA between A.DATAINICIAL and A.DATAFINAL"
         " and A.TIPOAJUSTE = 99 group by 1, 2, 3, 4, 5";
}

class TRptBookAssessmentIcmsDF : public TLivroICMSLancamentos {
 public:
  explicit TRptBookAssessmentIcmsDF(TnrwReport& report)
      : TLivroICMSLancamentos(report, {.Estado = "DF", .Provedor = "TkTaxDPGerarICMSDF", .PaginaSemLinhas = true, .LinhaLivre = 95}) {}
  std::string Versao() const override { return "[versao: 1.1.101.0]"; }

 private:
  void ImprimirApuracao() override;
  void CarregarAjustes();
  void ImprimirAjustes(int linha);
  std::string GetDescricaoAjuste();

  TnOpcaoFiscal FUtilDF{"ControleICMSDF"};
  int FRegime = 0;
  TConsulta curAjuste{"", "CODIGOOPERACAOFIS;FONTE;DESCROPERACAOFIS;CODIGOAJUSTE"};
};

void TRptBookAssessmentIcmsDF::ImprimirApuracao() {
  CarregarAjustes();
  for (const auto& [resultado, titulo] : kQuadros) {
    TnClientDataSet& quadro = FDM.FindComponent(resultado);
    ImprimirCabecalhoResumo(titulo);
    for (quadro.First(); !quadro.Eof(); quadro.Next()) {
      ImprimirLinhaBloco(quadro["Descricao"].AsString(), Dinheiro(quadro["VALOR"].AsFloat()));
      ImprimirAjustes(quadro["CodigoOperacaoFis"].AsInteger());
    }
    if (!quadro.IsEmpty()) ImprimirSeCouber(kFimBloco);
  }
  ListarImpostoRecolher("cdsDebitoEst");
}

// --- Adjustments ---

void TRptBookAssessmentIcmsDF::CarregarAjustes() {
  FUtilDF.SetChave(FCodigoEmpresa, FCodigoEstab, FPeriodo.Ativo.Final);
  FRegime = FUtilDF.AsInteger("GetRegimeApuracao");
  const bool com_totais = FRegime == kRegimeComTotais || FRegime == kRegimeComNormas;
  std::vector<Variant> valores = Chave(FPeriodo.Ativo);
  if (com_totais) valores.insert(valores.end(), {FPeriodo.Apurado.Inicial, FPeriodo.Apurado.Final});
  curAjuste.SetSQL(SQLAjuste(com_totais));
  curAjuste.Executar(valores);
}

void TRptBookAssessmentIcmsDF::ImprimirAjustes(int linha) {
  for (const auto& [da_linha, operacoes] : kTotalizadoras) {
    if (da_linha != linha) continue;
    curAjuste.SetRange({operacoes.De}, {operacoes.Ate});
    for (curAjuste.First(); !curAjuste.Eof(); curAjuste.Next())
      ImprimirLinhaBloco(
          Format("    %s  %s - %s", {curAjuste["CODIGOAJUSTE"].AsString(), curAjuste["CLASSIFOPERACAOFIS"].AsString(), GetDescricaoAjuste()}), "",
          Dinheiro(curAjuste["VALOROPERACAOFIS"].AsFloat()));
  }
}

std::string TRptBookAssessmentIcmsDF::GetDescricaoAjuste() {
  std::string norma;
  if (FRegime == kRegimeComNormas) {
    FUtilDF.SetChave("CodigoOperacaoFis", curAjuste["CODIGOOPERACAOFIS"].AsInteger());
    norma = FUtilDF.AsString("GetDescricaoNormaOpeFis");
  }
  return norma.empty() ? curAjuste["DESCROPERACAOFIS"].AsString() : norma;
}

ReportClass<TRptBookAssessmentIcmsDF> FClassDll;

}  // namespace RptBookAssessmentIcmsDF
