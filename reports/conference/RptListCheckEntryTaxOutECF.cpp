// Check list of fiscal-printer readings in their older table, with the surcharge and the other IPI of the posting.
#include "reports/conference/readinglist.h"

namespace RptListCheckEntryTaxOutECF {

class TRptListCheckEntryTaxOutECF : public TListaLeituras {
 public:
  explicit TRptListCheckEntryTaxOutECF(TnrwReport& report)
      : TListaLeituras(report, {.Tabela = kLeiturasECF,
                                .Somas = {"TOTALBRUTO", "VALORCANCELADO", "VALORDESCONTO", "VALORISENTO", "VALORSUBTRIBUT", "VALORNAOINCIDENCIA"},
                                .Linha = {9},
                                .Totais = {12},
                                .Cabecalho = {16, 17, 14},
                                .FimTotais = 14,
                                .Medida = 11,
                                .MedirLinhas = false}) {}
  std::string Versao() const override { return "[versao: 1.1.23.0]"; }

 private:
  std::vector<Currency> CompletarLeitura() override;

  TConsulta curLancamento{
      "select ACRESCIMOFINANCEIRO, OUTRASIPI from LCTOFISSAI"
      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and CHAVELCTOFISSAI = :pChaveLcto"};
};

std::vector<Currency> TRptListCheckEntryTaxOutECF::CompletarLeitura() {
  const TnClientDataSet& leitura = DataSetSelecao();
  curLancamento.Executar({leitura["CODIGOEMPRESA"].Value(), leitura["CODIGOESTAB"].Value(), leitura["CHAVELCTOFISSAI"].Value()});
  RepParams({"pAcrescimofinanceiro", "pOutrasIpi"});
  if (curLancamento.IsEmpty()) return {Currency(), Currency()};
  const Currency acrescimo = curLancamento["ACRESCIMOFINANCEIRO"].AsCurrency(), outras = curLancamento["OUTRASIPI"].AsCurrency();
  RepParam("pAcrescimofinanceiro", Dinheiro(acrescimo));
  RepParam("pOutrasIpi", Dinheiro(outras));
  return {acrescimo, outras};
}

ReportClass<TRptListCheckEntryTaxOutECF> FClassDll;

}  // namespace RptListCheckEntryTaxOutECF
