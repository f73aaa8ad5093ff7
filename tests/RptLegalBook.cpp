// A legal book that takes its settings from its parameters, for the cases that show what each of them does.
#include "reports/shared/legalbook.h"

namespace RptLegalBook {

class TRptLegalBook : public TLivroFiscal {
 public:
  explicit TRptLegalBook(TnrwReport& report)
      : TLivroFiscal(report, {.TipoLivro = 8,
                              .PaginaRiscada = {.Secao = 12,
                                                .Rotulo = "etiTexto",
                                                .Valor = "pTexto",
                                                .Linhas = 2,
                                                .SegundasLinhas = 1,
                                                .Deslocamento = -Length(kReservado),
                                                .Verso = kReservado},
                              .Pergunta = "Numerar?",
                              .AvisoCancelado = "Cancelado.",
                              .ModoTexto = false}) {}
  std::string Versao() const override { return ""; }

 private:
  void LerParametros() override {
    FConfig.NovoLivro = static_cast<TNovoLivro>(RepParamInteger("pNovoLivro"));
    FConfig.PeriodoUnico = RepParamBoolean("pPeriodoUnico");
    FConfig.Anexo = RepParamBoolean("pAnexo");
    FConfig.Termo = ModoGrafico() ? nullptr : "RptTermOpeningClosingRRTextP1";
    FConfig.TermoDaAtividade = !RepParamBoolean("pTermoInteiro");
  }

  int EstabDoLivro() const override { return RepParamBoolean("pDaEmpresa") ? 1 : TLivroFiscal::EstabDoLivro(); }
  bool IniciarPeriodo() override { return MonthOf(FPeriodo.Ativo.Final) != RepParamInteger("pMesOmitido"); }

  void ImprimirPeriodo() override {
    for (int pagina = 0; pagina < RepParamInteger("pPaginas", 1); ++pagina) {
      RepEndOfPage(true);
      RepPrintSection(9);
    }
    if (RepParam("pRegistro").empty()) return;
    TnDMReport registro(RepParam("pRegistro"));
    const std::pair<const char*, Variant> valores[] = {{"pRelatorioComposto", 1},
                                                       {"pPaginas", 2},
                                                       {"pCodigoEmpresa", FCodigoEmpresa},
                                                       {"pCodigoEstab", FCodigoEstab},
                                                       {"pDataInicial", FPeriodo.Apurado.Inicial},
                                                       {"pDataFinal", FPeriodo.Apurado.Final}};
    for (const auto& [nome, valor] : valores) registro.Parametros().SetValues(nome, valor.AsString());
    RepInterno(registro);
  }
};

ReportClass<TRptLegalBook> FClassDll;

}  // namespace RptLegalBook
