// Check list of Z readings, whose values stand apart for ICMS and ISSQN.
#include "reports/conference/readinglist.h"

namespace RptListCheckEntryTaxOutReadingZ {

class TRptListCheckEntryTaxOutReadingZ : public TListaLeituras {
 public:
  explicit TRptListCheckEntryTaxOutReadingZ(TnrwReport& report)
      : TListaLeituras(report,
                       {.Tabela = kReducoesZ,
                        .Somas = {"TOTALBRUTO", "VALORCANCELADOICMS", "VALORCANCELADOISSQN", "VALORDESCONTOICMS", "VALORDESCONTOISSQN",
                                  "VALORISENTOICMS", "VALORISENTOISSQN", "VALORSUBTRIBUTICMS", "VALORSUBTRIBUTISSQN", "VALORNAOINCIDENCIAICMS",
                                  "VALORNAOINCIDENCIAISSQN", "VALORACRESCIMOICMS", "VALORACRESCIMOISSQN", "VENDALIQUIDA"},
                        .Linha = {9, 19, 20, 17},
                        .Totais = {12, 21, 22},
                        .Cabecalho = {16, 14},
                        .FimTotais = 0,
                        .Medida = 18,
                        .MedirLinhas = true}) {}
  std::string Versao() const override { return "[versao: 1.1.23.0]"; }
};

ReportClass<TRptListCheckEntryTaxOutReadingZ> FClassDll;

}  // namespace RptListCheckEntryTaxOutReadingZ
