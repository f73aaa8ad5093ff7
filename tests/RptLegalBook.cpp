// A legal book that takes its settings from its parameters, for the cases that show what each of them does.
#include "reports/shared/legalbook.h"

namespace RptLegalBook {

// Called while the base class is still to be built, so it reads from the report it is given and
// not through the members of the book.
TConfigLivro Configurar(TnrwReport& report) {
  // A missing or non-numeric value counts as 0. With nothing set, PeriodoUnico is false,
  // TermoDaAtividade is true and Termo names its text.
  const auto parametro = [&](const char* nome) { return StrToIntDef(report.GetParams().GetValues(nome), 0); };
  return {.TipoLivro = 8,
          .PaginaRiscada = {.Secao = 12,
                            .Rotulo = "etiTexto",
                            .Valor = "pTexto",
                            .Linhas = 2,
                            .SegundasLinhas = 1,
                            .Deslocamento = -Length(kReservado),
                            .Verso = kReservado},
          .PeriodoUnico = parametro("pPeriodoUnico") == 1,
          .Pergunta = "Numerar?",
          .AvisoCancelado = "Cancelado.",
          .NovoLivro = static_cast<TNovoLivro>(parametro("pNovoLivro")),
          .Termo = parametro("ReportFor") == 1 ? nullptr : "RptTermOpeningClosingRRTextP1",
          .TermoDaAtividade = parametro("pTermoInteiro") != 1,
          .ModoTexto = 0};
}

class TRptLegalBook : public TLivroFiscal {
 public:
  explicit TRptLegalBook(TnrwReport& report) : TLivroFiscal(report, Configurar(report)) {}
  std::string Versao() const override { return ""; }

 private:
  void DefinirLivro(TNumeracaoLivro::TLivro& livro) const override { livro.Anexo = RepParamBoolean("pAnexo"); }
  int EstabDoLivro() const override { return RepParamBoolean("pDaEmpresa") ? 1 : TLivroFiscal::EstabDoLivro(); }
  // Only the month is compared: 3 gives false for a period whose active part ends in March of any
  // year. At 0 no period matches.
  bool IniciarPeriodo() override { return MonthOf(FPeriodo.Ativo.Final) != RepParamInteger("pMesOmitido"); }

  void ImprimirPeriodo() override {
    // The page ends before the section prints, so each section 9 comes after a page end of its
    // own. At 0 none is made; 1 is the default.
    for (int pagina = 0; pagina < RepParamInteger("pPaginas", 1); ++pagina) {
      RepEndOfPage(true);
      RepPrintSection(9);
    }
    if (RepParam("pRegistro").empty()) return;
    TnDMReport registro(RepParam("pRegistro"));
    // The report inside gets the Apurado dates, while IniciarPeriodo tests the Ativo ones, and a
    // fixed pPaginas of 2 in place of this book's own.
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
