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
  std::string FiltrarLctos(const char* coluna) const;
  std::string DasExportacoes(const std::string& juncoes = {}) const;
  std::string SQLDocumentos() const;
  std::string SQLExportacoes() const;
  std::string DasSaidas() const;
  std::string SQLEntradas() const;
  std::string SQLProdutos() const;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEmpresa() override;
  void ImprimirDocumento();
  void ImprimirExportacao();
  void ImprimirDetalhes();
  // Shows R01, R02 and so on.
  void Preencher(const TStrings& valores) const;

  std::string FNaturezaExportacao, FFiltroLanc;
  TConsulta cdsLctoFis{"", "CHAVELCTOFISSAI"}, cdsLctoExport{"", "CHAVELCTOFISSAI;SEQEXPORT"},
      cdsLctoDetalhe{"", "CHAVELCTOFISSAI;SEQEXPORT;NUMERONF;CODIGOPESSOA;SEQ"};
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
  cdsLctoFis.SetSQL(SQLDocumentos());
  cdsLctoExport.SetSQL(SQLExportacoes());
  cdsLctoDetalhe.SetSQL(SQLEntradas() + " union all " + SQLProdutos());
}

std::string TRptSummaryCheckEntryOutExport::FiltrarLctos(const char* coluna) const { return FilterInterval(coluna, FFiltroLanc, TInclusion::Codes); }

// The export records of the period, each with its document.
std::string TRptSummaryCheckEntryOutExport::DasExportacoes(const std::string& juncoes) const {
  return " from LCTOFISSAIEXPORT LE join LCTOFISSAI L on L.CODIGOEMPRESA = LE.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI" + juncoes +
         " where LE.CODIGOEMPRESA = :pCodigoEmpresa and LE.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal" +
         FilterInterval("LE.NATUREZAEXPORT", FNaturezaExportacao, TInclusion::Texts) + FiltrarLctos("LE.CHAVELCTOFISSAI");
}

std::string TRptSummaryCheckEntryOutExport::SQLDocumentos() const {
  return "select distinct L.CHAVELCTOFISSAI, L.NUMERONF, L.SERIENF, L.CDMODELO, L.DATALCTOFIS, L.CHAVENFESAI" + DasExportacoes();
}

std::string TRptSummaryCheckEntryOutExport::SQLExportacoes() const {
  return "select LE.*, PS.CODIGOPAIS, PS.NOMEPAIS" +
         DasExportacoes(
             " left join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA left join ESTADO E on E.SIGLAESTADO = P.SIGLAESTADO"
             " left join PAIS PS on PS.CODIGOPAIS = E.CODIGOPAIS");
}

// The documents of the period that the fiscal file details.
std::string TRptSummaryCheckEntryOutExport::DasSaidas() const {
  return " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
         " and L.CDMODELO in ('1', '1B', '4', '55')" +
         FiltrarLctos("L.CHAVELCTOFISSAI");
}

std::string TRptSummaryCheckEntryOutExport::SQLEntradas() const {
  return "select LE.CHAVELCTOFISSAI, cast(1110 as integer) ORIGEM, LE.SEQEXPORT, LE.SEQSAI SEQ, E.NUMERONF, E.SERIENF, E.CODIGOPESSOA,"
         " E.DATALCTOFIS, E.CHAVENFEENT, LE.QUANTIDADE, P.UNIDADEMEDIDA, LP.CODIGOPRODUTO, P.DESCRPRODUTO from LCTOFISSAIEXPENT LE"
         " join LCTOFISSAI L on L.CODIGOEMPRESA = LE.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI"
         " join LCTOFISENT E on E.CODIGOEMPRESA = LE.CODIGOEMPRESA and E.CHAVELCTOFISENT = LE.CHAVELCTOFISENT"
         " left join LCTOFISSAIPRODUTO LP on LP.CODIGOEMPRESA = LE.CODIGOEMPRESA and LP.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI and LP.SEQ = LE.SEQSAI"
         " left join PRODUTO P on P.CODIGOEMPRESA = LP.CODIGOEMPRESA and P.CODIGOPRODUTO = LP.CODIGOPRODUTO" +
         DasSaidas();
}

// An exit that sends on entries has these alone.
std::string TRptSummaryCheckEntryOutExport::SQLProdutos() const {
  return "select LE.CHAVELCTOFISSAI, cast(1105 as integer), LSE.SEQEXPORT, LE.SEQ, L.NUMERONF, L.SERIENF, L.CODIGOPESSOA, L.DATALCTOFIS,"
         " cast(null as varchar(60)), LE.QUANTIDADE, P.UNIDADEMEDIDA, LE.CODIGOPRODUTO, P.DESCRPRODUTO from LCTOFISSAIPRODUTO LE"
         " join LCTOFISSAI L on L.CODIGOEMPRESA = LE.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI"
         " join LCTOFISSAIEXPORT LSE on LSE.CODIGOEMPRESA = LE.CODIGOEMPRESA and LSE.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI"
         " left join PRODUTO P on P.CODIGOEMPRESA = LE.CODIGOEMPRESA and P.CODIGOPRODUTO = LE.CODIGOPRODUTO" +
         DasSaidas() +
         " and not exists (select 1 from LCTOFISSAIEXPENT ILE where ILE.CODIGOEMPRESA = LE.CODIGOEMPRESA"
         " and ILE.CHAVELCTOFISSAI = LE.CHAVELCTOFISSAI)";
}

void TRptSummaryCheckEntryOutExport::ImprimirEmpresa() {
  for (TConsulta* consulta : {&cdsLctoFis, &cdsLctoExport, &cdsLctoDetalhe})
    consulta->Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  for (cdsLctoFis.First(); !cdsLctoFis.Eof(); cdsLctoFis.Next()) ImprimirDocumento();
}

void TRptSummaryCheckEntryOutExport::Preencher(const TStrings& valores) const {
  int numero = 0;
  for (const std::string& valor : valores) RepParam("R" + FormatFloat("00", ++numero), valor);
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

// A document stands with its first export record, and a record with its first detail.
void TRptSummaryCheckEntryOutExport::ImprimirDocumento() {
  QuebrarSeNaoCouber({{kTitulosDocumento}, {kTitulosExportacao}, {kTitulosEntradas}});
  ImprimirComSeguinte(kTitulosDocumento);
  Preencher(Colunas(cdsLctoFis, {"CHAVELCTOFISSAI", "NUMERONF", "SERIENF", "CDMODELO", "DATALCTOFIS", "CHAVENFESAI"}));
  ImprimirComSeguinte(kDocumento);
  cdsLctoExport.SetRange({cdsLctoFis["CHAVELCTOFISSAI"].Value()});
  for (cdsLctoExport.First(); !cdsLctoExport.Eof(); cdsLctoExport.Next()) ImprimirExportacao();
  ImprimirSeCouber(kFimDocumento);
  ImprimirSeCouber(kEspaco);
}

void TRptSummaryCheckEntryOutExport::ImprimirExportacao() {
  ImprimirSeCouber(kEspaco);
  ImprimirComSeguinte(kTitulosExportacao);
  const auto campo = [this](const char* coluna) { return cdsLctoExport[coluna].AsString(); };
  Preencher({campo("SEQEXPORT"), campo("NUMERODECLAEXPORT"), campo("DATADECLAEXPORT"), Descrever(kNaturezas, campo("NATUREZAEXPORT")),
             campo("NUMEROMEMORANDO"), campo("DATAREGEXPORT"), campo("NUMEROCONHECEMBARQUE"), campo("DATACONHECEMBARQUE"),
             Descrever(kConhecimentos, campo("TIPOCONHECEMBARQUE")), campo("DATAAVERBACAOEXPORT"), campo("CODIGOPAIS") + "-" + campo("NOMEPAIS")});
  cdsLctoDetalhe.SetRange({cdsLctoExport["CHAVELCTOFISSAI"].Value(), cdsLctoExport["SEQEXPORT"].Value()});
  if (cdsLctoDetalhe.IsEmpty()) return RepPrintSection(kExportacao);
  ImprimirComSeguinte(kExportacao);
  ImprimirDetalhes();
}

void TRptSummaryCheckEntryOutExport::ImprimirDetalhes() {
  cdsLctoDetalhe.First();
  const bool indireta = cdsLctoDetalhe["ORIGEM"].AsInteger() == kExportacaoIndireta;
  ImprimirSeCouber(kEspaco);
  ImprimirComSeguinte(indireta ? kTitulosEntradas : kTitulosProdutos);
  for (; !cdsLctoDetalhe.Eof(); cdsLctoDetalhe.Next()) {
    if (indireta) {
      TStrings valores = Colunas(
          cdsLctoDetalhe, {"NUMERONF", "SERIENF", "DATALCTOFIS", "CODIGOPESSOA", "CHAVENFEENT", "QUANTIDADE", "UNIDADEMEDIDA", "CODIGOPRODUTO"});
      valores[5] = FormatFloat(".00", cdsLctoDetalhe["QUANTIDADE"].AsFloat());
      Preencher(valores);
    } else {
      Preencher(Colunas(cdsLctoDetalhe, {"SEQ", "CODIGOPRODUTO", "DESCRPRODUTO"}));
    }
    RepPrintSection(indireta ? kEntrada : kProduto);
  }
}

ReportClass<TRptSummaryCheckEntryOutExport> FClassDll;

}  // namespace RptSummaryCheckEntryOutExport
