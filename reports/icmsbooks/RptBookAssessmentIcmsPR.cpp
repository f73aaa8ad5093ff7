// ICMS assessment book of Paraná.
#include "reports/shared/blocks/columns.h"
#include "reports/shared/books/cfopgrid.h"
#include "reports/shared/books/fitting.h"
#include "reports/shared/books/legalbook.h"
#include "reports/shared/books/observations.h"
#include "reports/shared/books/statetaxes.h"

namespace RptBookAssessmentIcmsPR {

constexpr int kTipoLivro = 6;

// In the text layout kFimBloco closes the grid too, and kFimGrade is a line of an observation.
constexpr int kTitulosGrade = 9, kLinhaGrade = 10, kFimGrade = 11, kTexto = 12, kTituloBloco = 13, kLinhaBloco = 14, kFimBloco = 15,
              kFimPagina = 17, kMedida = 18,  // never printed: what one more line needs
    kContinuacao = 19, kTituloDebitos = 20, kLinhaDebitos = 21, kFimDebitos = 22, kSemMovimento = 23;

// pImprimirMovimento; any other value gives neither a page for each direction nor a grid for both.
enum { EmPaginas = 1, EmUmaGrade = 2 };

struct TDirecao {
  const char* Titulo;
  const char* Operacao;
  const char* Imposto;
  const char* TotalGeral;
};
constexpr TDirecao kEntradas{"E N T R A D A S ", "Crédito", "Creditado", "Total Geral Entradas"};
constexpr TDirecao kSaidas{"S A Í D A S", "Débito", "Debitado", "Total Geral Saídas"};

// The operations at which a block of the assessment begins.
constexpr std::pair<int, const char*> kBlocos[] = {
    {1750, "D É B I T O   D O   I M P O S T O"}, {1754, "C R É D I T O   D O  I M P O S T O"}, {1760, "A P U R A Ç Ã O   D O S   S A L D O S"}};

constexpr TColuna kColunasDebitos[] = {
    {"CODIGOIMPOSTO", "pNumero", TForma::Texto}, {"DATAVENCIMENTO", "pData", TForma::Texto}, {"VALORDEBITO", "pValor"}};

class TRptBookAssessmentIcmsPR : public TLivroFiscal {
 public:
  explicit TRptBookAssessmentIcmsPR(TnrwReport& report);
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  void IniciarEstab() override { AtribuirDadosEstab(); }
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado = false) override;

  void ListarEmPaginas(const TDirecao& direcao, const TLinhasCFOP& linhas);
  void ListarEmUmaGrade(const TMovimentoCFOP& movimento);
  void DefinirTitulos(const TDirecao& direcao, const char* titulo) const;
  void ImprimirGrade(const TDirecao& direcao, const TLinhasCFOP& linhas) const;
  void ImprimirSemMovimento(const char* aviso) const;

  void ListarResumo();
  void ImprimirTituloResumo(int operacao, bool primeiro) const;
  void ListarComplementares();
  void ImprimirObservacao();
  void ImprimirLinhaTributo(const std::string& texto, const std::string& valor) const;
  void ImprimirLinhaBloco(const std::string& texto, const std::string& valor, const std::string& auxiliar = {}) const;

  enum { Nenhum, DaGrade, DasObservacoes } FCabecalho = Nenhum;  // what new pages repeat
  std::string FEstado;
  int FImpMovimento = 0;
  TnDMPowerParam FDMFisco{"TkTaxDPListarLctoFisFisco"};
  std::optional<TnDMPowerParam> FDMTotalICMS;
  TObservacoesLivro FObservacoes;
  TTributosPorEstado FTributos;
  TConsulta curInfoCompl{
      "select CODIGOIMPOSTO, DATAVENCIMENTO, VALORDEBITO from DEBITOESTADUAL where CODIGOEMPRESA = :pCodigoEmpresa"
      " and CODIGOESTAB = :pCodigoEstab and DATALCTOCTR between :pDataInicial and :pDataFinal and CHAVEORIGEM = :pChaveOrigem",
      "DATAVENCIMENTO;CODIGOIMPOSTO;VALORDEBITO"};
};

TRptBookAssessmentIcmsPR::TRptBookAssessmentIcmsPR(TnrwReport& report)
    : TLivroFiscal(report, {.TipoLivro = kTipoLivro,
                            .PaginaRiscada = {.Secao = kTexto, .Rotulo = "etiTexto", .Valor = "pTexto"},
                            .ImpostosApurados = {kICMS},
                            .AssinaturasPorTermo = true}),
      FObservacoes(*this, {.Valor = "pTexto",
                           .Rotulo = "etiTexto",
                           .Linha = kTexto,
                           .Medida = kTituloBloco,
                           .Fim = kFimPagina,
                           .LinhaTexto = kFimGrade,
                           .TextoLivre = 115}),
      FTributos(*this, {.Titulos = TTributosPorEstado::kEspacados,
                        .SecoesTitulo = {kTituloBloco},
                        .Fim = kFimBloco,
                        .ImprimirLinha = [this](const std::string& texto, const std::string& valor) { ImprimirLinhaTributo(texto, valor); }}) {
  for (const auto parametro : {"pListarICMS", "pEntrada", "pSaida", "pTotalCFOP"}) FDMFisco.SetParam(parametro, 1);
}

void TRptBookAssessmentIcmsPR::LerParametros() {
  FEstado = RepParam("pEstado");
  FImpMovimento = RepParamInteger("pImprimirMovimento");
  FDMTotalICMS.emplace("TkTaxDPListarTotalICMS" + FEstado);
  FConfig.PaginaRiscada.Fim = ModoGrafico() ? kFimPagina : 0;
}

void TRptBookAssessmentIcmsPR::ImprimirPeriodo() {
  for (TnDMPowerParam* provedor : {&FDMFisco, &*FDMTotalICMS})
    provedor->Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal);
  const TMovimentoCFOP movimento = LerLancamentos(FDMFisco);
  FCabecalho = DaGrade;
  if (FImpMovimento == EmUmaGrade) {
    ListarEmUmaGrade(movimento);
  } else {
    ListarEmPaginas(kEntradas, movimento.Entradas);
    ListarEmPaginas(kSaidas, movimento.Saidas);
  }
  ListarResumo();
  ListarComplementares();
  ImprimirObservacao();
  FCabecalho = Nenhum;
  FTributos.Imprimir(FEstado, FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal);
}

void TRptBookAssessmentIcmsPR::ImprimirTitulos() {
  if (FCabecalho == DaGrade) RepPrintSection(kTitulosGrade);
  if (FCabecalho != DasObservacoes || !ModoGrafico()) return;
  Relatorio().ShapeByName("Linha1D11").SetVisible(false);
  RepPrintSection(kContinuacao);
}

void TRptBookAssessmentIcmsPR::ImprimirPeriodoSemMovimentacao(bool reservado) {
  FCabecalho = DaGrade;
  TLivroFiscal::ImprimirPeriodoSemMovimentacao(reservado);
}

// --- Entries and exits ---

void TRptBookAssessmentIcmsPR::DefinirTitulos(const TDirecao& direcao, const char* titulo) const {
  RepParam("pTipoMovimento", titulo);
  RepParam("pTipoOp", direcao.Operacao);
  RepParam("pTipoImposto", direcao.Imposto);
}

void TRptBookAssessmentIcmsPR::ListarEmPaginas(const TDirecao& direcao, const TLinhasCFOP& linhas) {
  DefinirTitulos(direcao, direcao.Titulo);
  if (FImpMovimento == EmPaginas) RepEndOfPage(true);
  if (linhas.empty()) ImprimirPeriodoSemMovimentacao();
  else ImprimirGrade(direcao, linhas);
}

void TRptBookAssessmentIcmsPR::ListarEmUmaGrade(const TMovimentoCFOP& movimento) {
  constexpr const char* kTitulo = "E N T R A D A S / S A Í D A S";
  const auto& [entradas, saidas] = movimento;
  if (!entradas.empty()) {
    DefinirTitulos(kEntradas, kTitulo);
    ImprimirGrade(kEntradas, entradas);
  }
  DefinirTitulos(kSaidas, kTitulo);
  if (saidas.empty()) return entradas.empty() ? ImprimirPeriodoSemMovimentacao() : ImprimirSemMovimento("Saídas Sem Movimento");
  if (!Relatorio().CanPrintSection({{kTitulosGrade}, {kMedida}})) RepEndOfPage(true);
  else if (!Relatorio().FimPaginaPendente()) RepPrintSection(kTitulosGrade);
  ImprimirGrade(kSaidas, saidas);
  if (entradas.empty()) ImprimirSemMovimento("Entradas Sem Movimento");
}

void TRptBookAssessmentIcmsPR::ImprimirGrade(const TDirecao& direcao, const TLinhasCFOP& linhas) const {
  const TGradeCFOP grade(*this, {.Linha = kLinhaGrade,
                                 .Rotulo = "etiDescrCFOP",
                                 .CodigoComPonto = true,
                                 .Medida = {kMedida},
                                 .FimPagina = ModoGrafico() ? kFimGrade : kLinhaGrade,
                                 .FimDescricao = kLinhaGrade,
                                 .LinhaEmBranco = true});
  grade.Imprimir(linhas, direcao.TotalGeral);
  ImprimirSeCouber(Relatorio(), ModoGrafico() ? kFimGrade : kFimBloco);
}

void TRptBookAssessmentIcmsPR::ImprimirSemMovimento(const char* aviso) const {
  RepParam("pSemMov", aviso);
  RepPrintSection(kSemMovimento);
}

// --- Assessment ---

// A description without the mark of its sign.
std::string RetirarSinais(const std::string& texto) {
  const std::string sinal = Copy(texto, 1, 3);
  return sinal == "(=)" || sinal == "(-)" || sinal == "(+)" ? Trim(Copy(texto, 4, Length(texto))) : texto;
}

void TRptBookAssessmentIcmsPR::ListarResumo() {
  FCabecalho = Nenhum;
  TnClientDataSet& resumo = FDMTotalICMS->FindComponent("cdsDados");
  if (resumo.IsEmpty()) return;
  resumo.SetIndexFieldNames("CODIGOOPERACAOFIS;CLASSIF;SEQUENCIA");
  RepParam("pTipoMovimento", "");
  RepEndOfPage(true);
  if (ModoGrafico()) Relatorio().ShapeByName("Linha1D11").SetVisible(true);
  for (resumo.First(); !resumo.Eof(); resumo.Next()) {
    const bool detalhe = resumo["CLASSIF"].AsInteger() != 0;
    if (!detalhe) ImprimirTituloResumo(resumo["CODIGOOPERACAOFIS"].AsInteger(), resumo.RecNo() == 1);
    const std::string descricao = RetirarSinais(resumo["DESCROPERACAOFIS"].AsString()), valor = Dinheiro(resumo["VALORTOTAL"].AsFloat());
    if (QuebrarSeNaoCouber(Relatorio(), {{kLinhaBloco}}, kFimBloco) && ModoGrafico()) RepPrintSection(kContinuacao);
    if (detalhe) ImprimirLinhaBloco("- " + descricao, "", valor);
    else ImprimirLinhaBloco(descricao, valor);
  }
  ImprimirSeCouber(Relatorio(), kFimBloco);
}

void TRptBookAssessmentIcmsPR::ImprimirTituloResumo(int operacao, bool primeiro) const {
  for (const auto& [inicial, titulo] : kBlocos) {
    if (inicial != operacao) continue;
    if (!primeiro) ImprimirSeCouber(Relatorio(), kFimBloco);
    RepParam("pTipoResumo", titulo);
    RepPrintSection(kTituloBloco);
  }
}

void TRptBookAssessmentIcmsPR::ImprimirLinhaBloco(const std::string& texto, const std::string& valor, const std::string& auxiliar) const {
  RepParam("pTexto", texto);
  RepParam("pValor", valor);
  RepParam("pAuxiliar", auxiliar);
  RepPrintSection(kLinhaBloco);
}

void TRptBookAssessmentIcmsPR::ImprimirLinhaTributo(const std::string& texto, const std::string& valor) const {
  if (QuebrarSeNaoCouber(Relatorio(), {{kLinhaBloco}, {kFimBloco}}, kFimBloco)) RepPrintSection(kFimPagina);
  ImprimirLinhaBloco(texto, valor);
}

// --- Complementary information and observations ---

// The state debits that the assessment of the period has recorded.
void TRptBookAssessmentIcmsPR::ListarComplementares() {
  curInfoCompl.Executar({FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal, "FI-ICMS" + FEstado + "2006"});
  if (curInfoCompl.IsEmpty()) return;
  RepPrintSection(kTituloDebitos);
  RepParam("pOrigem", "");
  for (curInfoCompl.First(); !curInfoCompl.Eof(); curInfoCompl.Next()) {
    if (ModoGrafico()) QuebrarSeNaoCouber(Relatorio(), {{kMedida}}, kFimDebitos);
    PreencherValores(*this, curInfoCompl, kColunasDebitos);
    RepPrintSection(kLinhaDebitos);
  }
  if (ModoGrafico()) ImprimirSeCouber(Relatorio(), kFimDebitos);
}

void TRptBookAssessmentIcmsPR::ImprimirObservacao() {
  if (!FObservacoes.Carregar(kTipoLivro, FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal)) return;
  FCabecalho = DasObservacoes;
  TnpqLabel linha_vertical = Relatorio().ShapeByName("etiLinhaVerticalResumo");
  if (ModoGrafico()) {
    Relatorio().LabelByName("etiTexto").SetAlignment(TAlignment::Left);
    linha_vertical.SetVisible(false);
  }
  RepParam("pTipoResumo", "O B S E R V A Ç Õ E S");
  RepPrintSection(kTituloBloco);
  FObservacoes.Imprimir();
  if (ModoGrafico()) linha_vertical.SetVisible(true);
}

ReportClass<TRptBookAssessmentIcmsPR> FClassDll;

}  // namespace RptBookAssessmentIcmsPR
