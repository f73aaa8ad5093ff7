#include "reports/shared/statements/icmsstatement.h"

void TDemonstrativoICMS::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  FDataInicial = StrToDateDef(RepParam("pDataInicial"), TDateTime());
  FDataFinal = EndOfTheMonth(FDataInicial);
  FOmitirVlrZerado = StrToIntDef(RepParam("pOmitirValorZerado"), 0) == 1;
  RepParam("pDataFinal", DateToStr(FDataFinal));

  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {8, 8},
                                               .SecaoTitulos = 9,
                                               .CodigoEstab = Trim(RepParam("pCodigoEstab")),
                                               .ImpressaoIndividual = StrToIntDef(RepParam("pImpressaoIndividual"), 0) == 1});
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&](int secao) {
    if (secao != 1) return;
    cabecalho.ImpressaoCabecalho();
    Blocos.ImprimirRepetidos();
  });
  int feitos = 0;
  for (selecao.First(); !selecao.Eof();) {
    ImprimirEstab(cabecalho);
    Relatorio().CSLShowProgress(++feitos, selecao.RecordCount());
    selecao.Next();
    if (!selecao.Eof()) QuebrarEstab(selecao);
  }
}

void TDemonstrativoICMS::ImprimirEstab(TnCabecalhoRelatorio& cabecalho) {
  const TnClientDataSet& selecao = DataSetSelecao();
  FCodigoEmpresa = selecao["CODIGOEMPRESA"].AsInteger();
  cabecalho.Executar(FCodigoEmpresa);
  RepParam("pInscrEstadual", "Inscrição Estadual: " + FormatarInscricaoEstadual(selecao["INSCRESTAD"].AsString()));
  FDM.SetParam("pDataInicial", FDataInicial);
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.SetParam("pCodigoEstab", selecao["CODIGOESTAB"].Value());
  DefinirParametros(FDM);
  FDM.Executar();
  ImprimirBlocos();
}

void TDemonstrativoICMS::QuebrarEstab(const TnClientDataSet& proximo) const {
  const bool pedida = StrToIntDef(RepParam("pQuebra"), 0) == 1;
  const bool outra_empresa = proximo["CODIGOEMPRESA"].AsInteger() != FCodigoEmpresa;
  if (estado_.Quebra == TQuebraEstab::Nenhuma) return;
  if (pedida || (estado_.Quebra == TQuebraEstab::PorEmpresa && outra_empresa)) Relatorio().SetCSLIsPageEnd(true);
}
