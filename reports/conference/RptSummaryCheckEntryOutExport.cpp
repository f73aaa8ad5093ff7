// Exit documents with their export records, and under each record the entries of an indirect export, or the exit's products.
#include <span>

#include "reports/shared/companywalk.h"

namespace RptSummaryCheckEntryOutExport {

constexpr int kTitulosDocumento = 9, kTitulosExportacao = 10, kTitulosEntradas = 11, kTitulosProdutos = 12, kDocumento = 13, kExportacao = 14,
              kEntrada = 15, kProduto = 16, kFimDocumento = 17, kEspaco = 18;
constexpr int kExportacaoIndireta = 1110;  // the register of the fiscal file that a detail row belongs to; else 1105

using TDescricao = std::pair<std::string_view, const char*>;
constexpr TDescricao kNaturezas[] = {{"1", "Exportação Direta"},
                                     {"2", "Exportação Indireta"},
                                     {"3", "Exportação Direta Regime Simplificado"},
                                     {"4", "Exportação Indireta Regime Simplificado"}};
constexpr TDescricao kConhecimentos[] = {
    {"1", "AWB"},           {"2", "MAWB"},       {"3", "HAWB"},       {"4", "COMAT"},  {"6", "R. EXPRESSAS"}, {"7", "ETIQ. EXPRESSAS"},
    {"8", "HR. EXPRESSAS"}, {"9", "AV7"},        {"10", "BL"},        {"11", "MBL"},   {"12", "HBL"},         {"13", "CRT"},
    {"14", "DSIC"},         {"16", "COMAT BL"},  {"17", "RWB"},       {"18", "HRWB"},  {"19", "TIF/DTA"},     {"20", "CP2"},
    {"91", "NÂO IATA"},     {"92", "MNAO IATA"}, {"93", "HNAO IATA"}, {"99", "Outros"}};

class TRptSummaryCheckEntryOutExport : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  std::vector<int> CriarListaSectionsParaZebrar() override;
  std::vector<int> CriarListaSectionsTrocaCor() override { return CriarListaSectionsParaZebrar(); }

 private:
  void LerParametros() override;
  void DefinirConsultas();
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void ImprimirEmpresa() override;
  void ImprimirDocumento();
  void ImprimirExportacao();
  void ImprimirDetalhes();
  // Shows R01, R02 and so on, and prints the section.
  void ImprimirLinha(int secao, const TStrings& valores) const;

  std::string FNaturezaExportacao, FFiltroLanc;
  TConsulta cdsLctoFis, cdsLctoExport, cdsLctoDetalhe;
};

std::vector<int> TRptSummaryCheckEntryOutExport::CriarListaSectionsParaZebrar() {
  return ModoGrafico() ? std::vector{9, 10, 11, 12, 13, 14, 15, 16} : std::vector<int>();
}

void TRptSummaryCheckEntryOutExport::LerParametros() {
  FNaturezaExportacao = Trim(RepParam("pNaturezaExportacao"));
  if (FNaturezaExportacao.empty()) FNaturezaExportacao = "1;2;3;4";
  const std::int64_t inicial = RepParamLargeInt("pLancInicial"), final = RepParamLargeInt("pLancFinal");
  LerPeriodo("A data inicial deve ser inferior a data final.");
  if (final < inicial) throw Exception("O número do lançamento inicial deve ser inferior ao número do lançamento final.");
  FFiltroLanc = final > 0 ? IntToStr(inicial) + ".." + IntToStr(final) : "";
  DefinirConsultas();
}

void TRptSummaryCheckEntryOutExport::DefinirConsultas() {
  const auto lancamentos = [this](const char* coluna) { return FilterInterval(coluna, FFiltroLanc, TInclusion::Codes); };
  const std::string exportacoes =
      " from LCTOFISSAIEXPORT LE join LCTOFISSAI L on L.CODIGOEMPRESA = LE.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI";
  const std::string da_exportacao =
      " where LE.CODIGOEMPRESA = :pCodigoEmpresa and LE.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal" +
      FilterInterval("LE.NATUREZAEXPORT", FNaturezaExportacao, TInclusion::Texts) + lancamentos("LE.CHAVELCTOFISSAI");
  cdsLctoFis.SetSQL("select distinct L.CHAVELCTOFISSAI, L.NUMERONF, L.SERIENF, L.CDMODELO, L.DATALCTOFIS, L.CHAVENFESAI" + exportacoes +
                    da_exportacao);
  cdsLctoExport.SetSQL("select LE.*, PS.CODIGOPAIS, PS.NOMEPAIS" + exportacoes +
                       " join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA join ESTADO E on E.SIGLAESTADO = P.SIGLAESTADO"
                       " left join PAIS PS on PS.CODIGOPAIS = E.CODIGOPAIS" +
                       da_exportacao);
  const std::string da_saida =
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
      " and L.CDMODELO in ('1', '1B', '4', '55')" +
      lancamentos("L.CHAVELCTOFISSAI");
  cdsLctoDetalhe.SetSQL(
      "select distinct LE.CHAVELCTOFISSAI, cast(1110 as integer) ORIGEM, LE.SEQEXPORT, 0 SEQ, E.NUMERONF, E.SERIENF, L.CODIGOPESSOA,"
      " E.DATALCTOFIS, E.CHAVENFEENT, LE.QUANTIDADE, P.UNIDADEMEDIDA, LP.CODIGOPRODUTO, P.DESCRPRODUTO from LCTOFISSAIEXPENT LE"
      " join LCTOFISSAI L on L.CODIGOEMPRESA = LE.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI"
      " join LCTOFISENT E on E.CODIGOEMPRESA = LE.CODIGOEMPRESA and E.CHAVELCTOFISENT = LE.CHAVELCTOFISENT"
      " join LCTOFISSAIPRODUTO LP on LP.CODIGOEMPRESA = LE.CODIGOEMPRESA and LP.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI and LP.SEQ = LE.SEQSAI"
      " join PRODUTO P on P.CODIGOEMPRESA = LP.CODIGOEMPRESA and P.CODIGOPRODUTO = LP.CODIGOPRODUTO" +
      da_saida +
      " union all select distinct LE.CHAVELCTOFISSAI, cast(1105 as integer), LSE.SEQEXPORT, LE.SEQ, L.NUMERONF, L.SERIENF, L.CODIGOPESSOA,"
      " L.DATALCTOFIS, cast(null as varchar(60)), LE.QUANTIDADE, P.UNIDADEMEDIDA, P.CODIGOPRODUTO, P.DESCRPRODUTO from LCTOFISSAIPRODUTO LE"
      " join LCTOFISSAI L on L.CODIGOEMPRESA = LE.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI"
      " join LCTOFISSAIEXPORT LSE on LSE.CODIGOEMPRESA = LE.CODIGOEMPRESA and LSE.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI"
      " join PRODUTO P on P.CODIGOEMPRESA = LE.CODIGOEMPRESA and P.CODIGOPRODUTO = LE.CODIGOPRODUTO" +
      da_saida +
      " and not exists (select 1 from LCTOFISSAIEXPENT ILE where ILE.CODIGOEMPRESA = LE.CODIGOEMPRESA and ILE.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI)");
  cdsLctoFis.SetIndexFieldNames("CHAVELCTOFISSAI");
  cdsLctoExport.SetIndexFieldNames("CHAVELCTOFISSAI;SEQEXPORT");
  cdsLctoDetalhe.SetIndexFieldNames("CHAVELCTOFISSAI;SEQEXPORT;SEQ");
}

void TRptSummaryCheckEntryOutExport::ImprimirEmpresa() {
  for (TConsulta* consulta : {&cdsLctoFis, &cdsLctoExport, &cdsLctoDetalhe})
    consulta->Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  for (cdsLctoFis.First(); !cdsLctoFis.Eof(); cdsLctoFis.Next()) ImprimirDocumento();
}

void TRptSummaryCheckEntryOutExport::ImprimirLinha(int secao, const TStrings& valores) const {
  int numero = 0;
  for (const std::string& valor : valores) RepParam("R" + FormatFloat("00", ++numero), valor);
  RepPrintSection(secao);
}

// The texts of a row's columns.
TStrings Colunas(const TnClientDataSet& linha, std::initializer_list<const char*> nomes) {
  TStrings textos;
  for (const auto nome : nomes) textos.push_back(linha[nome].AsString());
  return textos;
}

std::string Descrever(std::span<const TDescricao> descricoes, const std::string& codigo) {
  for (const auto& [conhecido, texto] : descricoes)
    if (conhecido == codigo) return texto;
  return "";
}

void TRptSummaryCheckEntryOutExport::ImprimirDocumento() {
  QuebrarSeNaoCouber({{kTitulosDocumento}, {kTitulosExportacao}, {kTitulosEntradas}});
  RepPrintSection(kTitulosDocumento);
  ImprimirLinha(kDocumento, Colunas(cdsLctoFis, {"CHAVELCTOFISSAI", "NUMERONF", "SERIENF", "CDMODELO", "DATALCTOFIS", "CHAVENFESAI"}));
  cdsLctoExport.SetRange({cdsLctoFis["CHAVELCTOFISSAI"].Value()});
  for (cdsLctoExport.First(); !cdsLctoExport.Eof(); cdsLctoExport.Next()) ImprimirExportacao();
  RepPrintSection(kFimDocumento);
  ImprimirSeCouber(kEspaco);
}

void TRptSummaryCheckEntryOutExport::ImprimirExportacao() {
  ImprimirSeCouber(kEspaco);
  RepPrintSection(kTitulosExportacao);
  const auto campo = [this](const char* coluna) { return cdsLctoExport[coluna].AsString(); };
  ImprimirLinha(kExportacao, {campo("SEQEXPORT"), campo("NUMERODECLAEXPORT"), campo("DATADECLAEXPORT"),
                              Descrever(kNaturezas, campo("NATUREZAEXPORT")), campo("NUMEROMEMORANDO"), campo("DATAREGEXPORT"),
                              campo("NUMEROCONHECEMBARQUE"), campo("DATACONHECEMBARQUE"), Descrever(kConhecimentos, campo("TIPOCONHECEMBARQUE")),
                              campo("DATAAVERBACAOEXPORT"), campo("CODIGOPAIS") + "-" + campo("NOMEPAIS")});
  cdsLctoDetalhe.SetRange({cdsLctoExport["CHAVELCTOFISSAI"].Value(), cdsLctoExport["SEQEXPORT"].Value()});
  if (!cdsLctoDetalhe.IsEmpty()) ImprimirDetalhes();
}

void TRptSummaryCheckEntryOutExport::ImprimirDetalhes() {
  cdsLctoDetalhe.First();
  const bool indireta = cdsLctoDetalhe["ORIGEM"].AsInteger() == kExportacaoIndireta;
  ImprimirSeCouber(kEspaco);
  RepPrintSection(indireta ? kTitulosEntradas : kTitulosProdutos);
  for (; !cdsLctoDetalhe.Eof(); cdsLctoDetalhe.Next()) {
    if (!indireta) {
      ImprimirLinha(kProduto, Colunas(cdsLctoDetalhe, {"SEQ", "CODIGOPRODUTO", "DESCRPRODUTO"}));
      continue;
    }
    TStrings valores = Colunas(cdsLctoDetalhe,
                               {"NUMERONF", "SERIENF", "DATALCTOFIS", "CODIGOPESSOA", "CHAVENFEENT", "QUANTIDADE", "UNIDADEMEDIDA", "CODIGOPRODUTO"});
    valores[5] = FormatFloat(".00", cdsLctoDetalhe["QUANTIDADE"].AsFloat());
    ImprimirLinha(kEntrada, valores);
  }
}

ReportClass<TRptSummaryCheckEntryOutExport> FClassDll;

}  // namespace RptSummaryCheckEntryOutExport
