// Monthly ISSQN information return of Rio Grande do Sul: revenue, withheld tax, employees and payroll of a month.
#include "reports/shared/payroll.h"

namespace RptGiaIssqnRS {

constexpr int kInicio = 8, kTipoInscricao = 9, kValores = 10;

// What is read per posting counts once, however many fiscal lines the posting has.
constexpr const char* kSqlISSQN =
    "select sum(LC.VALORCONTABILIMPOSTO) R1, sum(LC.BASECALCULOIMPOSTO) R2, sum(LC.VALORIMPOSTO) R3 from LCTOFISSAI L"
    " join LCTOFISSAICFOP LC on LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CODIGOESTAB = L.CODIGOESTAB and LC.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
    " and LC.TIPOIMPOSTO = 2";
constexpr const char* kSqlRetido =
    "select sum(LR.BASECALCULOISSQN) R4, sum(LR.VALORISSQN) R5 from LCTOFISSAI L"
    " join LCTOFISSAIRETIDO LR on LR.CODIGOEMPRESA = L.CODIGOEMPRESA and LR.CODIGOESTAB = L.CODIGOESTAB and LR.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
    " and exists (select 1 from LCTOFISSAICFOP LC where LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CODIGOESTAB = L.CODIGOESTAB"
    " and LC.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI and LC.TIPOIMPOSTO = 2)";

class TRptGiaIssqnRS : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }
  void ImprimirInterno() override;

 private:
  void LerParametros();
  void ImprimirEstab(int empresa, int estab);
  void MostrarTotais(TConsulta& totais, int empresa, int estab) const;
  std::string DaFolha(std::string_view provedor, std::string_view regra, int empresa, int estab) const;

  TDateTime FData;
  TConsulta curISSQN{kSqlISSQN}, curRetido{kSqlRetido};
};

void TRptGiaIssqnRS::LerParametros() {
  const TDateTime dia = RepParamDate("pMesAno");
  if (!dia) throw Exception("Competência não informada!");
  FData = StartOfTheMonth(dia);
  RepParam("pMesAno", MesAno(FData));
}

// The pages show the month in the place of the date that the user chose, which the next print asks for again.
void TRptGiaIssqnRS::ImprimirInterno() {
  const TScopedValores escolha(*this, {"pMesAno"});
  LerParametros();
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  selecao.SetIndexFieldNames(RepParamInteger("pOrdenacao") == 1 ? "TIPOINSCR" : "NOMEEMPRESA");
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    ImprimirComSeguinte(kInicio);
    RepParam("pTipoContIncrFederal", selecao["TIPOINSCR"].AsInteger() == 2 ? "CNPJ" : "CPF");
    ImprimirComSeguinte(kTipoInscricao);
    ImprimirEstab(selecao["CODIGOEMPRESA"].AsInteger(), selecao["CODIGOESTAB"].AsInteger());
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptGiaIssqnRS::ImprimirEstab(int empresa, int estab) {
  MostrarTotais(curISSQN, empresa, estab);
  MostrarTotais(curRetido, empresa, estab);
  RepParam("R6", DaFolha("TkTaxDPApurarNumeroFuncionario", "GetRegraQtdeFunc", empresa, estab));
  RepParam("R7", DaFolha("TkTaxDPApurarSalarioFuncionario", "GetRegraTotalFolhaFunc", empresa, estab));
  RepPrintSection(kValores);
}

// The columns are named like the report values that show them.
void TRptGiaIssqnRS::MostrarTotais(TConsulta& totais, int empresa, int estab) const {
  totais.Executar({empresa, estab, FData, EndOfTheMonth(FData)});
  for (int i = 0; i < totais.FieldCount(); ++i) RepParam(totais.Fields(i).FieldName(), Dinheiro(totais.Fields(i).AsCurrency()));
}

// By the rule that the establishment has for this figure.
std::string TRptGiaIssqnRS::DaFolha(std::string_view provedor, std::string_view regra, int empresa, int estab) const {
  const TDateTime fim = EndOfTheMonth(FData);
  const TnOpcaoFiscal opcao("ControleISSQN", empresa, estab, fim);
  return Dinheiro(ApurarFolha(provedor, opcao.AsString(regra), empresa, estab, FData, fim));
}

ReportClass<TRptGiaIssqnRS> FClassDll;

}  // namespace RptGiaIssqnRS
