// LALUR, the book in which a company assesses its taxable profit: Part A with the adjustments and the demonstration of
// each period's profit, Part B with the values that will adjust future periods.
#include "reports/federal/RptBookLalurPartA/accounts.h"
#include "reports/federal/RptBookLalurPartA/adjustments.h"
#include "reports/federal/RptBookLalurPartA/demonstration.h"
#include "reports/federal/RptBookLalurPartA/sections.h"
#include "reports/shared/legalbook.h"
#include "reports/shared/observations.h"

namespace RptBookLalurPartA {

enum TParte { ParteA = 1, ParteB = 2, AsDuas = 3 };
enum TRegime { Anual = 1, Trimestral = 2 };
enum TDeterminacao { ReceitaBruta = 1, Balancete = 2 };  // how a company determines its monthly tax

constexpr int kLivroIRPJ = 19, kLivroCSLL = 20;

struct TTitulos {
  const char *Titulo, *Coluna1, *Coluna2;
};
constexpr TTitulos kRegistro = {"PARTE A - REGISTRO DOS AJUSTES DO LUCRO LÍQUIDO DO PERÍODO", "Adições", "Exclusões"};
constexpr TTitulos kDemonstracao = {"PARTE A - DEMONSTRAÇÃO DO LUCRO REAL", "Ativ. em Geral-R$", "Ativ. Rural-R$"};
constexpr const char* kTituloParteB = "PARTE B - CONTROLE DE VALORES QUE CONSTITUIRÃO AJUSTE DO LUCRO LÍQUIDO DE PERÍODOS FUTUROS";

class TRptBookLalurPartA : public TLivroFiscal {
 public:
  explicit TRptBookLalurPartA(TnrwReport& report)
      : TLivroFiscal(report, {.TipoLivro = kLivroIRPJ,
                              .PaginaRiscada = {.Secao = kTexto, .Rotulo = "etqTexto", .Valor = "pTexto", .Fim = kFimPagina},
                              .PeriodoUnico = true,
                              .PerguntarNaNuvem = false,
                              .CortarFim = true,
                              .NovoLivro = TNovoLivro::Nunca,
                              .CompletarVerso = false,
                              .AssinaturasPorTermo = true,
                              .RotuloPassagens = "etqDuasPassagens"}) {}
  std::string Versao() const override { return "[versao: 1.1.38.0]"; }

 private:
  int TipoLivro() const override { return RepParamBoolean("pTipoLivro") ? kLivroCSLL : kLivroIRPJ; }
  int EstabDoLivro() const override { return 1; }  // one book for the whole company
  std::vector<int> Partes() const override;
  void LerParametros() override;
  TnClientDataSet& CarregarPeriodos() override;
  void DefinirLivro(TNumeracaoLivro::TLivro& livro) const override;
  void IniciarEstab() override;
  bool ImprimeInativo() override { return false; }
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override { FParte == ParteA ? ImprimirParteA() : ImprimirParteB(); }
  void ImprimirTitulos() override { RepPrintSection(FParte == ParteA ? kTitulosParteA : kTitulosParteB); }
  void AvisarNumeracao() override {}
  void GravarNumeracao() override;

  void ImprimirParteA();
  void ImprimirRegistro();
  void ImprimirParteB();

  void MostrarTitulos(const TTitulos& titulos) const;
  void ImprimirSemMovimento();
  int PegarOpcao(std::string_view pergunta, TDateTime data) const;
  void AvisarMes();

  int FTipoImposto = IRPJ;
  TDatasPeriodo FFaixa{};  // the days of the company in progress
  int FRegimeApur = 0;
  TnClientDataSet cdsPeriodo;
  std::set<std::pair<int, TDateTime>> FMesesAvisados;  // of each company, in the pass in progress
  TDemonstracao FDemonstracao{*this};
  TContasParteB FContas{*this};
  TRequerimento FRequerimento{*this};
  TObservacoesLivro FObservacoes{*this,
                                 {.Valor = "pTexto",
                                  .Rotulo = "etqTexto",
                                  .Linha = kTexto,
                                  .Medida = kMedidaGrafico,
                                  .Fim = kFimPagina,
                                  .LinhaTexto = kTexto,
                                  .FimPorTexto = true}};
};

void TRptBookLalurPartA::LerParametros() {
  FTipoImposto = RepParamInteger("pTipoImposto");
  FRequerimento.LerParametros();
  FMesesAvisados.clear();
}

// --- The company's book ---

std::vector<int> TRptBookLalurPartA::Partes() const {
  switch (RepParamInteger("pTipoParte")) {
    case ParteA: return {ParteA};
    case ParteB: return {ParteB};
    case AsDuas: return {ParteA, ParteB};
    default: return {};
  }
}

// Part A has the months or the quarters in which the company was active, Part B the whole range.
TnClientDataSet& TRptBookLalurPartA::CarregarPeriodos() {
  FFaixa = {FDataInicial, FDataFinal};
  if (FParte == ParteB) return TLivroFiscal::CarregarPeriodos();
  FFaixa = CortarNaAtividade(FFaixa);
  cdsPeriodo = TnClientDataSet();
  if (FFaixa.Final < FFaixa.Inicial) {
    Avisar(FConfig.ErroDatas);
    return cdsPeriodo;
  }
  FRegimeApur = PegarOpcao("GetRegimeApuracao", FFaixa.Final);
  if (FRegimeApur == Anual) {
    cdsPeriodo = GerarDataPeriodo(FFaixa.Inicial, FFaixa.Final);
  } else if (FRegimeApur == Trimestral) {
    const auto trimestre = [](TDateTime data) { return DefinirPeriodo(data, TPeriodicidade::Trimestre); };
    FFaixa = CortarNaAtividade({trimestre(FFaixa.Inicial).Inicial, trimestre(FFaixa.Final).Final});
    cdsPeriodo = GerarDataPeriodo(FFaixa.Inicial, FFaixa.Final, TPeriodicidade::Trimestre);
  }
  return cdsPeriodo;
}

void TRptBookLalurPartA::DefinirLivro(TNumeracaoLivro::TLivro& livro) const {
  livro.Inicio = FDataInicial;
  livro.VersoNumerado = true;
}

void TRptBookLalurPartA::IniciarEstab() {
  AtribuirDadosEstab();
  RepParam("pNomeEstab", FEstab.NomeEmpresa.AsString());
  if (FParte == ParteA) FDemonstracao.Calcular(FTipoImposto, FCodigoEmpresa, FFaixa);
}

bool TRptBookLalurPartA::IniciarPeriodo() {
  // The register knows a quarter by its first month.
  if (FParte == ParteA && FRegimeApur == Trimestral) FPeriodo.Registro = EndOfTheMonth(FPeriodo.Apurado.Inicial);
  const int requerimento = FParte == ParteB ? kRequerimentoParteB : Partes().back() == ParteA ? kRequerimentoParteA : 0;
  FRequerimento.DefinirPeriodo(FCodigoEmpresa, FFaixa.Final, FPeriodo.Apurado.Final, requerimento);
  return true;
}

// The book has printed by now: it stands, and the user learns that its numbers don't.
void TRptBookLalurPartA::GravarNumeracao() {
  try {
    TLivroFiscal::GravarNumeracao();
  } catch (const Exception& erro) {
    Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, erro.what());
  }
}

int TRptBookLalurPartA::PegarOpcao(std::string_view pergunta, TDateTime data) const {
  TnOpcaoFiscal opcao("TnUtilLALUR");
  opcao.SetChave("CodigoEmpresa", FCodigoEmpresa);
  opcao.SetChave("Data", data);
  return opcao.AsInteger(pergunta);
}

// --- Part A ---

// The register and the demonstration of the IRPJ are forms of their own, those of the CSLL one; each begins a sheet.
void TRptBookLalurPartA::ImprimirParteA() {
  // By gross revenue, only the year has a profit to show.
  const int determinacao = PegarOpcao("GetFormaDeterminacao", FPeriodo.Apurado.Final);
  const bool com_lucro = FRegimeApur == Trimestral || determinacao == Balancete || MonthOf(FPeriodo.Apurado.Final) == 12;
  ComecarFolha();
  if (com_lucro && RepParamBoolean("pListarAjustes")) ImprimirRegistro();
  if (FTipoImposto == IRPJ) ComecarFolha();
  MostrarTitulos(kDemonstracao);
  const bool com_totais = FDemonstracao.LerPeriodo(FPeriodo.Apurado);
  if (!com_lucro) {
    // A month before the first option isn't one of the LALUR, unless it has totals.
    if (com_totais || determinacao == ReceitaBruta) AvisarMes();
  } else if (com_totais) {
    FDemonstracao.Imprimir(FRequerimento);
  } else if (determinacao == Balancete) {
    ImprimirSemMovimento();
  }
}

void TRptBookLalurPartA::ImprimirRegistro() {
  MostrarTitulos(kRegistro);
  if (!ImprimirRegistroAjustes(*this, FTipoImposto, FCodigoEmpresa, FPeriodo.Apurado)) ImprimirSemMovimento();
  RepEndOfPage(true);
}

// A company whose rows don't follow each other in the selection prints again, but there is nothing more to tell.
void TRptBookLalurPartA::AvisarMes() {
  if (!IsDrawNormal() || !FMesesAvisados.emplace(FCodigoEmpresa, StartOfTheMonth(FPeriodo.Apurado.Inicial)).second) return;
  Relatorio().MsgMensagem(TnTipoMensagem::Advertencia,
                          CriarTextoItemEmpresa(DataSetSelecao()) + Format(" :Mês não gerado, apuração receita bruta. (%s a %s)",
                                                                           {DateToStr(FPeriodo.Apurado.Inicial), DateToStr(FPeriodo.Apurado.Final)}));
}

void TRptBookLalurPartA::MostrarTitulos(const TTitulos& titulos) const {
  RepParam("pDescr", titulos.Titulo);
  RepParam("P1", titulos.Coluna1);
  RepParam("P2", titulos.Coluna2);
}

void TRptBookLalurPartA::ImprimirSemMovimento() {
  ImprimirPeriodoSemMovimentacao();
  RepEndOfPage(true);
}

// --- Part B ---

void TRptBookLalurPartA::ImprimirParteB() {
  RepParam("pDescr", kTituloParteB);
  if (!FContas.Carregar(FTipoImposto, FCodigoEmpresa, FFaixa)) return ImprimirSemMovimento();
  FContas.Imprimir(FRequerimento);
  // Those of both taxes are kept with the book of the IRPJ.
  if (!FObservacoes.Carregar(kLivroIRPJ, FCodigoEmpresa, FCodigoEstab, FFaixa)) return;
  RepParam("pTipoResumo", "O B S E R V A Ç Õ E S");
  ImprimirComSeguinte(kTituloObservacoes);
  FObservacoes.Imprimir();
}

ReportClass<TRptBookLalurPartA> FClassDll;

}  // namespace RptBookLalurPartA
