/*
 * Walks the selection once and calls the steps that a derived report fills in. Parameters are read
 * and prepared before the header's options and the page mode are asked for, so both may depend on
 * them. Each row sets the company fields before its header is loaded and its content printed.
 */
#include "reports/shared/companywalk.h"

#include <utility>

void TPercursoEmpresas::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  selecao.First();
  FCodigoEmpresa = 0;
  LerParametros();
  Preparar();
  TnCabecalhoRelatorio::TOpcoes opcoes = Cabecalho();
  opcoes.Abaixo = [this] { IniciarPagina(); };
  TnCabecalhoRelatorio cabecalho(Relatorio(), std::move(opcoes));
  FCabecalho = &cabecalho;
  const TPaginas paginas = Paginas();
  while (!selecao.Eof()) {
    // Companies 1, 1, 2 meet previous codes 0, 1, 1, so with UmaVezPorEmpresa the second row
    // prints nothing.
    const int anterior = std::exchange(FCodigoEmpresa, selecao["CODIGOEMPRESA"].AsInteger());
    FCodigoEstab = selecao.FindField("CODIGOESTAB").AsInteger();
    FNomeEmpresa = selecao.FindField("NOMEEMPRESA").AsString();
    if (FCodigoEmpresa != anterior || !UmaVezPorEmpresa()) {
      if (const auto estab = Cabecalho().CodigoEstab) cabecalho.SetCodigoEstab(*estab);
      else if (paginas == TPaginas::PorEstab && FCodigoEstab != 0) cabecalho.SetCodigoEstab(IntToStr(FCodigoEstab));
      cabecalho.Executar(FCodigoEmpresa);
      ImprimirEmpresa();
      Relatorio().ImprimirPendentes();
    }
    Relatorio().CSLShowProgress(selecao);
    selecao.Next();
    // The selection already stands at the following row, while the F fields still describe the one
    // just printed; EncerrarEmpresa should use those.
    const bool continua = !selecao.Eof() && selecao["CODIGOEMPRESA"].AsInteger() == FCodigoEmpresa;
    if (continua && paginas != TPaginas::PorEstab) continue;
    EncerrarEmpresa();
    if (!selecao.Eof() && paginas != TPaginas::Seguidas) RepEndOfPage(true);
  }
}

void TPercursoEmpresas::LerPeriodo(const char* fora_de_ordem) {
  LerDatas();
  VerificarOrdem(fora_de_ordem);
}

void TPercursoEmpresas::LerPeriodoCompleto(const char* fora_de_ordem) {
  LerDatas();
  VerificarPeriodo(FDataInicial, FDataFinal, fora_de_ordem);
}

void TPercursoEmpresas::LerDatas() {
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = RepParamDate("pDataFinal");
}

void TPercursoEmpresas::VerificarOrdem(const char* fora_de_ordem) const {
  if (FDataFinal < FDataInicial) throw Exception(fora_de_ordem);
}
