/*
 * Fits the legal book to a document register. The constructor gives the base its settings and
 * keeps the register's own, which the later steps read. Orientation and layout are looked up when
 * they are needed, and together they choose the page adjustments, the crossed-out page and the
 * shapes to hide.
 */
#include "reports/shared/registers/registerbook.h"

TLivroRegistro::TLivroRegistro(TnrwReport& report, TConfigRegistro config)
    : TLivroFiscal(report, {.TipoLivro = config.TipoLivro,
                            .PaginaRiscada = config.PaginaRiscada,
                            .PerguntarNaNuvem = false,
                            .ErroDatas = "A Data Inicial deve ser menor que a Data Final!",
                            .CortarFim = true,
                            .TermoPaisagem = true}),
      FRegistro(std::move(config)) {}

void TLivroRegistro::DepoisConfigurar(TWinControl& parent) {
  TLivroFiscal::DepoisConfigurar(parent);
  // The adjustment waits for the page setup event, so it follows the orientation and layout in
  // force at that moment.
  FConfigurarPagina.emplace(Relatorio().OnPageSetup, [this] {
    AjustarPagina(Relatorio(), Paisagem(), ModoGrafico() ? FRegistro.AjustesGrafico : FRegistro.AjustesTexto);
  });
}

void TLivroRegistro::ImprimirInterno() {
  nDMConexao().CommitRO();  // sees what others have stored since
  TLivroFiscal::ImprimirInterno();
}

void TLivroRegistro::LerParametros() {
  if (!FRelatorioComposto) {
    RepParam("pTitulo", FRegistro.Titulo);
    RepParam("pTipoLivro", FConfig.TipoLivro);
  }
  // Starts again from the register's values, since the changes below would otherwise last into a
  // later print in portrait or in the graphic layout.
  TPaginaRiscada& riscada = FConfig.PaginaRiscada = FRegistro.PaginaRiscada;
  if (!ModoGrafico()) riscada.Fim = 0;
  if (!Paisagem()) return;
  riscada.Linhas = 15;
  riscada.Passo = 4;
}

void TLivroRegistro::ImprimirPeriodoSemMovimentacao(bool reservado) {
  const auto mostrar_formas = [this](bool mostrar) {
    if (!ModoGrafico()) return;
    for (const char* forma : Paisagem() ? FRegistro.OcultasPaisagem : FRegistro.OcultasRetrato)
      Relatorio().ShapeByName(forma).SetVisible(mostrar);
  };
  mostrar_formas(false);
  TLivroFiscal::ImprimirPeriodoSemMovimentacao(reservado);
  mostrar_formas(true);
}

void TLivroRegistro::ValidarParametros() {
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  if (!FDataFinal) throw Exception("Data final inválida.");
  TLivroFiscal::ValidarParametros();
}
