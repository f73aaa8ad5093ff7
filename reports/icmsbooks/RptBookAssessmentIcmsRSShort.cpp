// Simplified book of Rio Grande do Sul, for establishments under the state's Simples regime: for each period the register
// of entries, the register of exits and, when asked, the assessment of the ICMS, in one book.
#include "reports/icmsbooks/rssimples.h"
#include "reports/shared/legalbook.h"

namespace RptBookAssessmentIcmsRSShort {

// Composes one book from two other reports and an assessment of its own. For each accepted period,
// ImprimirPeriodo runs the entries and exits registers as inner reports, then, if asked, computes
// and prints each assessment within the period. IniciarPeriodo turns away periods under another
// regime with a warning. The title read in LerParametros and the type of book are passed on to the
// registers.
constexpr int kTexto = 9, kFimTexto = 14;

// What the registers take over from this book.
constexpr const char* kParamsDosRegistros[] = {"pTotalizacao", "pTotaisNatureza", "pTotaisEstado", "pAtualizarControleLivro",
                                               "pImprimirComplementar"};

class TRptBookAssessmentIcmsRSShort : public TLivroFiscal {
 public:
  explicit TRptBookAssessmentIcmsRSShort(TnrwReport& report)
      : TLivroFiscal(report, {.TipoLivro = 8,
                              .PaginaRiscada = {.Secao = kTexto, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kFimTexto},
                              .ImpostosApurados = {kICMS, kSimplesNacional},
                              .NumeracaoSemPeriodos = true,
                              .TermoDaAtividade = false,
                              .AssinaturasPorTermo = true}) {}
  std::string Versao() const override { return "[versao: 1.1.40.9]"; }

 private:
  void LerParametros() override;
  void IniciarEstab() override { AtribuirDadosEstab(); }
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override;

  void ImprimirRegistro(const char* modulo, const char* dados_pessoa) const;

  std::string FTitulo;
  TApuracaoRSSimples FApuracaoRS{
      *this, {.Titulo = 10, .Linha = 11, .Fim = 13, .Medida = 15, .Continuacao = 14, .LinhaTabela = kTexto, .FimTabela = kFimTexto}};
};

void TRptBookAssessmentIcmsRSShort::LerParametros() {
  // Taken from the label of the layout, so both registers carry the caption of this book instead
  // of one of their own.
  FTitulo = Relatorio().LabelByName("etiTitulo").Caption();
  FApuracaoRS.IniciarPassagem(RepParam("pEstado"));
}

bool TRptBookAssessmentIcmsRSShort::IniciarPeriodo() {
  // The regime is tested at the earlier of the end of the active period and the end of the book.
  if (FApuracaoRS.EhSimples(FCodigoEmpresa, FCodigoEstab, std::min(FPeriodo.Ativo.Final, FDataFinal))) return true;
  Avisar(TApuracaoRSSimples::kOutroRegime);
  return false;
}

void TRptBookAssessmentIcmsRSShort::ImprimirPeriodo() {
  ImprimirRegistro("RptBookInRR", "pImprimirDadosEmitente");
  ImprimirRegistro("RptBookOutRR", "pImprimirDadosCliente");
  if (!RepParamBoolean("pImprimirApuracaoICMS")) return;
  // The registers above cover the period as a whole, but the assessment may fall into several
  // parts, each printed separately.
  for (const TDatasPeriodo& apuracao : Apuracoes()) {
    // One object serves each part in turn, so each must be printed before the next is computed.
    FApuracaoRS.Apurar(FCodigoEmpresa, FCodigoEstab, apuracao);
    FApuracaoRS.Imprimir();
  }
}

// A register prints as a part of this book, under its title and on its numbered sheets.
void TRptBookAssessmentIcmsRSShort::ImprimirRegistro(const char* modulo, const char* dados_pessoa) const {
  // The mode picks the module: RptBookInRR in text mode, RptBookInRRGraphic in graphic mode. Both
  // variants must exist under these names.
  TnDMReport registro(std::string(modulo) + (ModoGrafico() ? "Graphic" : ""));
  // Values set by this book and not by the user. The dates confine the register to the current
  // period, and pRelatorioComposto tells it that it is part of a larger report. The last entry
  // translates a name: dados_pessoa is the parameter of this book whose value the register
  // receives as pImprimirDadosPessoa.
  const std::pair<const char*, Variant> valores[] = {{"pDataInicial", FPeriodo.Apurado.Inicial},
                                                     {"pDataFinal", FPeriodo.Apurado.Final},
                                                     {"pEmitirLinhaH", 0},
                                                     {"pCodigoEmpresa", FCodigoEmpresa},
                                                     {"pCodigoEstab", FCodigoEstab},
                                                     {"pTipoLivro", FConfig.TipoLivro},
                                                     {"pTitulo", FTitulo},
                                                     {"pRelatorioComposto", 1},
                                                     {"pImprimirTermos", 0},
                                                     {"pAssinCont", 0},
                                                     {"pAssinSocio", 3},
                                                     {"pImprimirDadosPessoa", RepParam(dados_pessoa)}};
  for (const auto& [nome, valor] : valores) registro.Parametros().SetValues(nome, valor.AsString());
  // These go through under the same name and with the value the user gave, so a new shared option
  // needs only its name in the list.
  for (const char* nome : kParamsDosRegistros) registro.Parametros().SetValues(nome, RepParam(nome));
  // The register must have its parameters by now, and as a local object it lives only until this
  // method returns.
  Relatorio().RepInterno(registro);
}

ReportClass<TRptBookAssessmentIcmsRSShort> FClassDll;

}  // namespace RptBookAssessmentIcmsRSShort
