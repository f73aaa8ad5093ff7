// Check list of fiscal-printer readings in their older table, with the surcharge and the other IPI of the posting.
#include "reports/conference/readinglist.h"

namespace RptListCheckEntryTaxOutECF {

class TRptListCheckEntryTaxOutECF : public TListaLeituras {
 public:
  explicit TRptListCheckEntryTaxOutECF(TnrwReport& report)
      : TListaLeituras(report, {.Tabela = kLeiturasECF,
                                .Somas = {"TOTALBRUTO", "VALORCANCELADO", "VALORDESCONTO", "VALORISENTO", "VALORSUBTRIBUT", "VALORNAOINCIDENCIA"},
                                .Linha = {9},
                                .Totais = {14},
                                .Cabecalho = {16, 17, 14},
                                .Medida = 11,
                                .MedirLinhas = false}) {}
  std::string Versao() const override { return "[versao: 1.1.23.0]"; }

 private:
  std::vector<Currency> CompletarLeitura() override;
};

std::vector<Currency> TRptListCheckEntryTaxOutECF::CompletarLeitura() {
  const TnClientDataSet& leitura = DataSetSelecao();
  const auto lancamento = PegarValoresCampos(
      "LCTOFISSAI", "ACRESCIMOFINANCEIRO, OUTRASIPI",
      CondicaoSQL(leitura["CODIGOEMPRESA"]) + " and " + CondicaoSQL(leitura["CODIGOESTAB"]) + " and " + CondicaoSQL(leitura["CHAVELCTOFISSAI"]));
  RepParams({"pAcrescimofinanceiro", "pOutrasIpi"});
  if (lancamento.empty()) return {Currency(), Currency()};
  const Currency acrescimo(lancamento[0].AsFloat()), outras(lancamento[1].AsFloat());
  RepParam("pAcrescimofinanceiro", Dinheiro(acrescimo));
  RepParam("pOutrasIpi", Dinheiro(outras));
  return {acrescimo, outras};
}

ReportClass<TRptListCheckEntryTaxOutECF> FClassDll;

}  // namespace RptListCheckEntryTaxOutECF
