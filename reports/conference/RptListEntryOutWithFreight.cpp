// Exit documents that carry freight, each with the documents of its freight record.
#include "reports/shared/companywalk.h"
#include "reports/shared/totalsprovider.h"

namespace RptListEntryOutWithFreight {

constexpr int kLinhaEmBranco = 10, kDocumento = 11, kTotal = 12, kTitulosFrete = 13, kFrete = 14, kMedida = 15;
enum { PorData = 1, PorPessoa = 2 };  // FOrdenar

class TRptListEntryOutWithFreight : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.17.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = 9}; }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEmpresa() override;
  void ImprimirDocumento(const TnClientDataSet& documento);
  void ImprimirFretes();

  int FOrdenar = 0;
  TnDMPowerParam FDM{"TkTaxDPListarLctoFisTotal"};
  TnClientDataSet& cdsPessoa = FDM.FindComponent("cdsPessoa");
  TConsulta curMunicipio{"select SIGLAESTADO, CODIGOMUNIC, NOMEMUNIC from MUNICIPIO", "SIGLAESTADO;CODIGOMUNIC"};
  TConsulta curFrete{
      "select * from LCTOFISSAICONFRETE where CODIGOEMPRESA = :CodigoEmpresa and CODIGOESTAB = :CodigoEstab"
      " and DATALCTOFIS between :DataInicial and :DataFinal",
      "CHAVELCTOFISSAI;NUMERONF;ESPECIENF;SERIENF;SUBSERIENF"};
};

void TRptListEntryOutWithFreight::LerParametros() {
  FOrdenar = RepParamInteger("pOrdenar");
  LerPeriodoCompleto();
  if (FOrdenar == 0) throw Exception("Nenhuma ordem foi definida.");

  curMunicipio.Executar();
  PedirTotais(FDM, {.DataInicial = FDataInicial, .DataFinal = FDataFinal, .TipoTotal = "0", .Impostos = {kICMS}, .Saidas = true});
  FDM.SetParam("pListarDadosPessoa", 1);
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
}

void TRptListEntryOutWithFreight::ImprimirEmpresa() {
  FDM.Executar(FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal);
  TnClientDataSet& documentos = FDM.FindComponent("DataSetDocFiscal");
  if (documentos.IsEmpty()) return;
  const std::string ordem = FOrdenar == PorData ? "DATALCTOFIS;" : FOrdenar == PorPessoa ? "CODIGOPESSOA;" : "";
  documentos.SetIndexFieldNames(ordem + "CHAVELCTOFIS;NUMERONF;ESPECIENF;SERIENF;SUBSERIENF");
  curFrete.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  for (documentos.First(); !documentos.Eof(); documentos.Next()) {
    curFrete.SetRange({documentos["CHAVELCTOFIS"].Value()});
    if (curFrete.IsEmpty()) continue;
    QuebrarSeNaoCouber({{kMedida}});
    ImprimirDocumento(documentos);
    ImprimirFretes();
  }
  curFrete.CancelRange();
}

void TRptListEntryOutWithFreight::ImprimirDocumento(const TnClientDataSet& documento) {
  const std::string estado = documento["SIGLAESTADOORIGEM"].AsString(), pessoa = documento["CODIGOPESSOA"].AsString();
  const bool conhecida = cdsPessoa.FindKey({documento["CODIGOPESSOA"].Value()});
  const bool com_municipio = curMunicipio.FindKey({estado, documento["CODIGOMUNICORIGEM"].Value()});
  const auto da_pessoa = [&](const char* coluna) { return conhecida ? cdsPessoa[coluna].AsString() : std::string(); };
  RepParam("RChaveLctoFis", documento["CHAVELCTOFIS"].AsString());
  RepParam("RDataEmissao", FormatDateTime("dd/mm", documento["DATALCTOFIS"].AsDateTime()));
  RepParam("RMunicipio", com_municipio ? curMunicipio["NOMEMUNIC"].AsString() : "Não identificado");
  RepParam("RPessoa", pessoa + " " + (conhecida ? da_pessoa("NOMEPESSOA") : "Não identificado"));
  RepParam("RUF", estado);
  RepParam("RInscrEstadual", FormatarInscricaoEstadual(da_pessoa("INSCRESTAD")));
  RepParam("RInscrFederal", da_pessoa("INSCRFEDERAL"));
  RepParam("RNumeroNF", FormatFloat("000000", documento["NUMERONF"].AsFloat()) + "-" + FormatFloat("000000", documento["NUMERONFFINAL"].AsFloat()));
  RepParam("REspecie", documento["ESPECIENF"].AsString());
  RepParam("RValor", Dinheiro(documento["VALORCONTABIL"].AsCurrency()));
  RepParam("RSerie", TextoSerie(documento["SERIENF"], documento["SUBSERIENF"]));
  ImprimirComSeguinte(kDocumento);
  RepParams({"RChaveLctoFis", "RDataEmissao", "RMunicipio", "RPessoa"});
}

void TRptListEntryOutWithFreight::ImprimirFretes() {
  ImprimirComSeguinte(kTitulosFrete);
  Currency total;
  for (curFrete.First(); !curFrete.Eof(); curFrete.Next()) {
    RepParam("R1", curFrete["SIGLAESTADO"].AsString());
    RepParam("R2", FormatarInscricaoEstadual(curFrete["INSCRESTAD"].AsString()));
    RepParam("R3", curFrete["INSCRFEDERAL"].AsString());
    RepParam("R4", curFrete["SIGLAESTADODEST"].AsString());
    RepParam("R5", FormatarInscricaoEstadual(curFrete["INSCRESTADDEST"].AsString()));
    RepParam("R6", curFrete["INSCRFEDERALDEST"].AsString());
    RepParam("R7", FormatFloat("000000", curFrete["NUMERONF"].AsFloat()));
    RepParam("R8", curFrete["ESPECIENF"].AsString());
    RepParam("R9", TextoSerie(curFrete["SERIENF"], curFrete["SUBSERIENF"]));
    RepParam("R10", Dinheiro(curFrete["VALORTOTALNF"].AsCurrency()));
    total += curFrete["VALORTOTALNF"].AsCurrency();
    // The total doesn't begin a page without any of them.
    if (curFrete.RecNo() == curFrete.RecordCount()) ImprimirComSeguinte(kFrete);
    else RepPrintSection(kFrete);
  }
  RepParam("RQtdeItens", curFrete.RecordCount());
  RepParam("RValor", Dinheiro(total));
  RepPrintSection(kTotal);
  ImprimirEmBranco(kLinhaEmBranco, {"RTexto"});
}

ReportClass<TRptListEntryOutWithFreight> FClassDll;

}  // namespace RptListEntryOutWithFreight
