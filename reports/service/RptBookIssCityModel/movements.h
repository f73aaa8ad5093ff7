// What the city's ISS book lists for a period: the documents of the establishment as contributor and as substitute, the
// ISS that its customers withheld, and the adjustments.
#pragma once

#include "reports/service/RptBookIssCityModel/entries.h"
#include "reports/service/withheldiss.h"

namespace RptBookIssCityModel {

struct TSaidaRetida {
  std::string Especie, Serie, Numero, CFOP, CST;
  Currency Base, Valor;
};

struct TAjuste {
  std::string Especie, Serie, Numero, CFPS, CST;
  Currency Valor;
};

class TMovimentos {
 public:
  struct TPeriodo {
    int Empresa, Estab;
    TDateTime Inicio, Fim;
    TDateTime InicioRelatorio;
  };

  TMovimentos();
  // With the entries of services taken, or only those from which the establishment withheld ISS.
  void SetListarServico(bool listar);
  void Executar(const TPeriodo& periodo);

  std::vector<TDocumento> Saidas();
  std::vector<TDocumento> Entradas();
  // Those of the period; on a cash basis those paid in it.
  std::vector<TSaidaRetida> SaidasRetidas();
  std::vector<TAjuste> Ajustes();

 private:
  struct TMapLctoISS {
    MAP_FIELDS(Origem, ChaveLcto, DataLctoFis, NumeroNF, NumeroNFFinal, EspecieNF, SerieNF, SubSerieNF, Cancelada, CodigoPessoa, SiglaEstado,
               CodigoMunic, CodigoCFOP, ContaCtbLivro, ValorContabil, ValorContabilCFOP, BaseImposto, AliqImposto, ValorImposto)
  };

  std::optional<std::string> PegarCST(const std::string& origem, std::int64_t chave);
  std::string TextoCST(const std::string& origem, std::int64_t chave, const std::string& sem_coluna = {});
  TDocumento LerLancamento();

  void LancarEntradas(TEntradasPorChave& entradas);
  TDocumento LerEntradaRetida();

  std::vector<Variant> Chave() const { return {FPeriodo.Empresa, FPeriodo.Estab, FPeriodo.Inicio, FPeriodo.Fim}; }

  bool FListarServico = false;
  bool FRegimeCaixa = false;
  TPeriodo FPeriodo{};

  TnDMPowerParam FDMFisco{"TkTaxDPListarLctoFisFisco"}, FDMISS{"TkTaxDPListarLctoFisISS"};
  TnClientDataSet& cdsLancamentos = FDMFisco.FindComponent("nClientDataSet");
  TnClientDataSet& cdsAdic = FDMISS.FindComponent("nClientDataSet");
  TMapLctoISS FLancamento = MapearFields<TMapLctoISS>(cdsLancamentos);
  TConsulta curSaidasRet, curSaidasPagas;
  TConsulta curEntradasRet{
      SelecionarEntradasRetidas("R.DATALCTOFIS, R.NUMERONF, R.ESPECIENF, R.SERIENF, R.CODIGOCFOP, R.CODIGOPESSOA, R.VALORCONTABIL,"
                                " R.BASECALCULOISSQN, R.ALIQISSQN, R.VALORISSQN, R.CHAVELCTOFISENTRETIDO, C.CONTACTBLIVRO",
                                "(R.BASECALCULOISSQN <> 0 or R.ALIQISSQN <> 0 or R.VALORISSQN <> 0)"),
      "DATALCTOFIS;NUMERONF;ESPECIENF;SERIENF;CHAVELCTOFISENTRETIDO"};
  TConsulta curAjustes{
      "select VALOROUTRAOPERACAOFIS, OBSERVOUTRAOPERACAOFIS from OUTRAOPERACAOFIS where CODIGOEMPRESA = :pCodigoEmpresa"
      " and CODIGOESTAB = :pCodigoEstab and DATALCTOFIS between :pDataIni and :pDataFim and CODIGOOPERACAOFIS = 445 order by DATALCTOFIS, SEQ"};
};

}  // namespace RptBookIssCityModel
