// ICMS assessment book of Mato Grosso do Sul.
#include "reports/shared/blocks/columns.h"
#include "reports/shared/books/fitting.h"
#include "reports/shared/books/stateicmsbook.h"

namespace RptBookAssessmentIcmsMS {

constexpr int kSubtotal = 22;
constexpr int kSeparados = 1;  // pImprimirMovimento: entries and exits apart

struct TDirecao {
  const char* Titulo;
  const char* Operacao;
  const char* Imposto;
  struct {
    const char* Codigo;
    const char* Descricao;
  } Subtotais[3];  // within the state, other states, abroad
};
constexpr TDirecao kEntradas{
    "E N T R A D A S", "CRÉDITO", "CREDITADO", {{"1.00", "DO ESTADO"}, {"2.00", "DE OUTROS ESTADOS"}, {"3.00", "DO EXTERIOR"}}};
constexpr TDirecao kSaidas{
    "S A Í D A S", "DÉBITO", "DEBITADO", {{"5.00", "PARA O ESTADO"}, {"6.00", "PARA OUTROS ESTADOS"}, {"7.00", "PARA O EXTERIOR"}}};
constexpr const char* kTituloConjunto = "E N T R A D A S / S A Í D A S";

struct TFaixa {
  int De, Ate;
  bool Contem(int codigo) const { return codigo >= De && codigo <= Ate; }
};
struct TBlocoApuracao {
  TFaixa Operacoes;
  const char* Titulo;
};
constexpr TBlocoApuracao kBlocos[] = {
    {{50700, 50720}, "DÉBITO DO IMPOSTO"}, {{50730, 50750}, "CRÉDITO DO IMPOSTO"}, {{50760, 50785}, "APURAÇÃO DO SALDO"}};

// The other operations whose notes explain a line. Like the notes, their own lines show the value in the
// auxiliary column.
struct TDetalhe {
  int Linha;
  TFaixa Operacoes;
};
constexpr TDetalhe kDetalhes[] = {{50705, {50005, 50020}}, {50740, {50060, 50165}}};

constexpr TColuna kColunasRecolher[] = {
    {"CodigoImposto", "pNumero", TForma::Texto}, {"DataVencimento", "pData", TForma::Texto}, {"ValorDebito", "pValorInf"}};

class TRptBookAssessmentIcmsMS : public TLivroICMSEstado {
 public:
  explicit TRptBookAssessmentIcmsMS(TnrwReport& report)
      : TLivroICMSEstado(report, {.Estado = "MS",
                                  .Provedor = "TkTaxDPGerarICMSMS",
                                  .Titulos = {kTituloGrade},
                                  .DescricaoLivre = 10,
                                  .LinhaLivre = 50,
                                  .TituloTexto = "",
                                  .TituloAuxiliar = "COLUNA AUXILIAR",
                                  .TituloValor = "SOMAS",
                                  .Asteriscos = 23,
                                  .PaginasRecolher = 1}) {}
  std::string Versao() const override { return "[versao: 1.1.124.0]"; }

 private:
  void ImprimirMovimento() override;
  void ListarSeparado(const TDirecao& direcao, const TLinhasCFOP& linhas);
  void ListarConjunto(const TMovimentoCFOP& movimento);
  void ImprimirGrade(const TDirecao& direcao, const TLinhasCFOP& linhas);

  void ImprimirApuracao() override;
  void ListarResumo();
  void ImprimirOutrasOperacoes(int linha);

  TConsulta curOutraOper{
      "select CODIGOOPERACAOFIS, VALOROUTRAOPERACAOFIS, OBSERVOUTRAOPERACAOFIS from OUTRAOPERACAOICMSMS"
      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and DATALCTOFIS between :pDataInicial and :pDataFinal"
      " and OBSERVOUTRAOPERACAOFIS is not null",
      "CODIGOOPERACAOFIS"};
};

// --- Entries and exits ---

void TRptBookAssessmentIcmsMS::ImprimirMovimento() {
  const TMovimentoCFOP movimento = LerTotaisCFOP(FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal);
  if (FImpMovimento != kSeparados) return ListarConjunto(movimento);
  ListarSeparado(kEntradas, movimento.Entradas);
  ListarSeparado(kSaidas, movimento.Saidas);
}

void TRptBookAssessmentIcmsMS::ListarSeparado(const TDirecao& direcao, const TLinhasCFOP& linhas) {
  if (linhas.empty()) return ImprimirPaginaSemMovimento(direcao.Titulo);
  RepParam("pTipoMovimento", direcao.Titulo);
  RepEndOfPage(true);
  ImprimirGrade(direcao, linhas);
  ImprimirSeCouber(Relatorio(), kFim);
}

void TRptBookAssessmentIcmsMS::ListarConjunto(const TMovimentoCFOP& movimento) {
  const auto& [entradas, saidas] = movimento;
  if (entradas.empty() && saidas.empty()) return ImprimirPaginaSemMovimento(kTituloConjunto);
  RepParam("pTipoMovimento", kTituloConjunto);
  if (!entradas.empty()) ImprimirGrade(kEntradas, entradas);
  if (!saidas.empty()) ImprimirGrade(kSaidas, saidas);
  ImprimirSeCouber(Relatorio(), kFim);
  if (!entradas.empty() && !saidas.empty()) return;
  RepParam("pTexto", entradas.empty() ? "Entradas Sem Movimento" : "Saídas Sem Movimento");
  RepPrintSection(kTexto);
  ImprimirSeCouber(Relatorio(), kFim);
}

// The lines show code and account only; the totals by origin follow them.
void TRptBookAssessmentIcmsMS::ImprimirGrade(const TDirecao& direcao, const TLinhasCFOP& linhas) {
  IniciarGrade(direcao.Operacao, direcao.Imposto);
  const TGradeCFOP grade = Grade();
  for (const TLinhaCFOP& linha : linhas) grade.ImprimirLinha({linha.Codigo, "", linha.ContaCtb, linha.Total});
  ImprimirSeCouber(Relatorio(), kFim);

  grade.ImprimirTitulo("SUB TOTAIS", kSubtotal);
  for (int i = 0; i < 3; ++i) {
    const auto& [codigo, descricao] = direcao.Subtotais[i];
    grade.ImprimirLinha({codigo, descricao, "", Totalizar(linhas, static_cast<TOrigem>(i))}, kSubtotal);
  }
  grade.ImprimirLinha({"", "TOTAIS", "", Totalizar(linhas)}, kSubtotal);
}

// --- Assessment ---

void TRptBookAssessmentIcmsMS::ImprimirApuracao() {
  ListarResumo();
  TnClientDataSet& impostos = FDM.FindComponent("cdsImpostoRecolher");
  ListarImpostoRecolher(impostos, [&] { PreencherValores(*this, impostos, kColunasRecolher); });
}

void TRptBookAssessmentIcmsMS::ListarResumo() {
  TnClientDataSet& apuracao = FDM.FindComponent("cdsApuracao");
  apuracao.SetFilter("CodigoOperacao is not null");
  curOutraOper.Executar({FCodigoEmpresa, FCodigoEstab, FPeriodo.Inicio, FPeriodo.Fim});
  RepParam("pTipoMovimento", "");
  std::set<const TBlocoApuracao*> iniciados;
  for (apuracao.First(); !apuracao.Eof(); apuracao.Next()) {
    const int operacao = apuracao["CodigoOperacao"].AsInteger();
    const auto contem = [operacao](const auto& item) { return item.Operacoes.Contem(operacao); };
    const auto bloco = std::find_if(std::begin(kBlocos), std::end(kBlocos), contem);
    if (bloco != std::end(kBlocos) && iniciados.insert(bloco).second) ImprimirCabecalhoResumo(bloco->Titulo);
    const std::string valor = Dinheiro(apuracao["Valor"].AsFloat());
    const bool auxiliar = std::any_of(std::begin(kDetalhes), std::end(kDetalhes), contem);
    ImprimirLinhaBloco(apuracao["Descricao"].AsString(), auxiliar ? "" : valor, auxiliar ? valor : "");
    ImprimirOutrasOperacoes(operacao);
  }
  if (!apuracao.IsEmpty()) ImprimirSeCouber(Relatorio(), kFimBloco);
}

void TRptBookAssessmentIcmsMS::ImprimirOutrasOperacoes(int linha) {
  for (const TDetalhe& detalhe : kDetalhes) {
    if (detalhe.Linha != linha) continue;
    const TField observacao = curOutraOper["OBSERVOUTRAOPERACAOFIS"], valor = curOutraOper["VALOROUTRAOPERACAOFIS"];
    curOutraOper.SetRange({detalhe.Operacoes.De}, {detalhe.Operacoes.Ate});
    for (curOutraOper.First(); !curOutraOper.Eof(); curOutraOper.Next())
      ImprimirLinhaBloco("    " + observacao.AsString(), "", Dinheiro(valor.AsFloat()));
  }
}

ReportClass<TRptBookAssessmentIcmsMS> FClassDll;

}  // namespace RptBookAssessmentIcmsMS
