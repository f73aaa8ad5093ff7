// Monthly revenue of each company, beside its purchases, its services, its profit or the same in another currency.
#include "platform/platform.h"
#include "reports/shared/listings/choices.h"

namespace RptSales {

constexpr int kLogotipo = 8, kCabecalho = 9, kTitulos = 10, kLinha = 11, kAssinaturas = 12;

// Kinds of revenue. The codes of operations are kinds too; those behind services are purchases. The last kind is federal
// revenue with its services apart.
constexpr int kServicos = 503, kFederalSeparado = 507;

enum TCampo { Faturado, Compras, FaturadoInx, ComprasInx, Servicos, Mercadorias, Lucro, kCampos };
using TValoresMes = std::array<Currency, kCampos>;

struct TMes {
  TDateTime Data;
  TValoresMes Valores{};
};

enum class TForma { Moeda, Indexado, TotalIndexado, EntreParenteses, Percentual };

struct TColuna {
  int Numero;  // from 1 to 4: the title is R1 to R4, the value R5 to R8
  std::string Titulo;
  TCampo Campo;
  TForma Forma = TForma::Moeda;
};

struct TModelo {
  std::string Titulo;
  std::vector<TColuna> Colunas;
};

// `moeda` names the currency of the indexed columns.
std::optional<TModelo> PegarModelo(int modelo, bool separado, const std::string& moeda) {
  const std::string faturamento = "Demonstrativo Mensal do Faturamento";
  const std::string faturado_inx = "FATURADO (" + moeda + ")", compras_inx = "COMPRAS (" + moeda + ")";
  switch (modelo) {
    case 1:
      if (separado) return TModelo{faturamento, {{2, "MERCAD/PROD (R$)", Mercadorias}, {3, "SERVIÇOS (R$)", Servicos}, {4, "FATURADO (R$)", Faturado}}};
      return TModelo{faturamento, {{3, "FATURADO (R$)", Faturado}}};
    case 2:
      if (separado)
        return TModelo{faturamento + " Indexado",
                       {{1, "MERCAD/PROD (R$)", Mercadorias, TForma::TotalIndexado},
                        {2, "SERVIÇOS (R$)", Servicos, TForma::Indexado},
                        {3, "FATURADO (R$)", Faturado},
                        {4, faturado_inx, FaturadoInx, TForma::Indexado}}};
      return TModelo{faturamento + " Indexado", {{2, "FATURADO (R$)", Faturado}, {3, faturado_inx, FaturadoInx, TForma::Indexado}}};
    case 3:
      if (separado)
        return TModelo{faturamento + "/Compras",
                       {{1, "MERCAD/PROD (R$)", Mercadorias}, {2, "SERVIÇOS (R$)", Servicos}, {3, "FATURADO (R$)", Faturado}, {4, "COMPRAS (R$)", Compras}}};
      return TModelo{faturamento + "/Compras", {{2, "FATURADO (R$)", Faturado}, {3, "COMPRAS (R$)", Compras}}};
    case 4:
      return TModelo{faturamento + "/Compras Indexado",
                     {{1, "FATURADO (R$)", Faturado},
                      {2, "COMPRAS (R$)", Compras},
                      {3, faturado_inx, FaturadoInx, TForma::Indexado},
                      {4, compras_inx, ComprasInx, TForma::Indexado}}};
    case 5:
      return TModelo{faturamento + " / Margem de Lucro",
                     {{1, "FATURADO (R$)", Faturado},
                      {2, "COMPRAS (R$)", Compras},
                      {3, "LUCRO BRUTO", Lucro, TForma::EntreParenteses},
                      {4, "% LUCRO BRUTO", Lucro, TForma::Percentual}}};
    default: return std::nullopt;
  }
}

class TRptSales : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.23.0]"; }
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void IniciarParametros();
  void CriarCurMoeda();
  std::vector<TMes> CarregarDados(int empresa);
  TMes CarregarMes(int empresa, TDateTime mes);
  double Cotacao(TDateTime data) const;
  void ImprimirModelo(const TModelo& modelo, const std::vector<TMes>& meses) const;
  void ImprimirLinha(const TModelo& modelo, const TValoresMes& valores, bool total) const;
  void ImprimirAssinaturas(int empresa, const std::string& nome) const;

  TDateTime FDataInicial, FDataFinal;
  int FModelo = 1, FTipoFaturamento = 0, FCodigoMoeda = 0, FAssinSocio = 0;
  bool FIndexar = false;
  std::map<TDateTime, double> FCotacoes;
};

// --- Parameters ---

void TRptSales::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo")) return;
  const int modelo = StrToIntDef(item.GetAsString(), 0);
  TStrings tipos = {"Federal - Junto=501"};
  if (modelo >= 1 && modelo <= 3) tipos.push_back("Federal - Separado=507");
  tipos.insert(tipos.end(), {"Estadual=502", "Serviços=503"});
  OferecerEscolhas(Relatorio().GetParams().EdFindFieldControl("pTipoFaturamento"), tipos);
}

void TRptSales::IniciarParametros() {
  FDataInicial = StartOfTheMonth(RepParamDate("pCompetInicial"));
  if (!RepParamDate("pCompetInicial")) throw Exception("Data inicial inválida.");
  if (!RepParamDate("pCompetFinal")) throw Exception("Data final inválida.");
  FDataFinal = EndOfTheMonth(RepParamDate("pCompetFinal"));
  if (FDataFinal < RepParamDate("pCompetInicial")) throw Exception("Data inicial deve ser inferior a data final.");
  RepParam("pCompetFinal", DateToStr(FDataFinal));
  FCodigoMoeda = RepParamInteger("pCodigoMoeda");
  FModelo = RepParamInteger("pModelo", 1);
  FIndexar = FModelo == 2 || FModelo == 4;
  FAssinSocio = StrToInt(RepParam("pAssinSocio"));
  FTipoFaturamento = StrToInt(RepParam("pTipoFaturamento"));
}

void TRptSales::CriarCurMoeda() {
  FCotacoes.clear();
  if (!FIndexar || FCodigoMoeda == 0) return;
  auto cotacoes = ExecutarSQL("select DATACOTACAO, VALORCOTACAO from COTACAO where CODIGOMOEDA = :CodigoMoeda", {FCodigoMoeda});
  for (; !cotacoes.Eof(); cotacoes.Next()) FCotacoes[cotacoes["DATACOTACAO"].AsDateTime()] = cotacoes["VALORCOTACAO"].AsFloat();
}

// The latest one up to the day; 0 when there is none.
double TRptSales::Cotacao(TDateTime data) const {
  const auto seguinte = FCotacoes.upper_bound(data);
  return seguinte == FCotacoes.begin() ? 0 : std::prev(seguinte)->second;
}

// --- The print ---

void TRptSales::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  IniciarParametros();
  CriarCurMoeda();
  const std::string moeda =
      FIndexar && FCodigoMoeda != 0 ? PegarValorCampo("MOEDA", "NOMEMOEDA", "CODIGOMOEDA = " + ValorParaSQL(FCodigoMoeda)).AsString() : " ";
  const auto modelo = PegarModelo(FModelo, FTipoFaturamento == kFederalSeparado, moeda);

  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {kCabecalho, kCabecalho}, .SecaoTitulos = kTitulos, .ImpressaoIndividual = true});
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&](int secao) {
    if (secao != 1) return;
    if (RepParamBoolean("pIncluirLogo")) RepPrintSection(kLogotipo);
    cabecalho.ImpressaoCabecalho();
  });
  const TField codigo = selecao["CODIGOEMPRESA"], nome = selecao["NOMEEMPRESA"];
  selecao.First();
  for (int anterior = 0; !selecao.Eof(); selecao.Next()) {
    const int empresa = codigo.AsInteger();
    if (empresa == anterior) continue;
    anterior = empresa;
    const std::vector<TMes> meses = CarregarDados(empresa);
    cabecalho.Executar(empresa);
    if (modelo) ImprimirModelo(*modelo, meses);
    ImprimirAssinaturas(empresa, nome.AsString());
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptSales::ImprimirModelo(const TModelo& modelo, const std::vector<TMes>& meses) const {
  TnrwReport& relatorio = Relatorio();
  RepParam("pTitulo", modelo.Titulo);
  const auto existe = [&](int numero) {
    return std::any_of(modelo.Colunas.begin(), modelo.Colunas.end(), [&](const TColuna& coluna) { return coluna.Numero == numero; });
  };
  for (int numero = 1; numero <= 8; ++numero) {
    relatorio.LabelByName("etiValor" + IntToStr(numero)).SetVisible(existe(numero > 4 ? numero - 4 : numero));
    RepParam("R" + IntToStr(numero), "");
  }
  const bool estreito = !existe(4);  // the months stand closer to the values
  for (const auto etiqueta : {"etiTituloMes", "etiTextoMes"}) relatorio.LabelByName(etiqueta).SetLeft(estreito ? 198 : 54);
  for (const auto etiqueta : {"etiTituloAno", "etiTextoAno"}) relatorio.LabelByName(etiqueta).SetLeft(estreito ? 300 : 156);
  for (const TColuna& coluna : modelo.Colunas) RepParam("R" + IntToStr(coluna.Numero), coluna.Titulo);

  TValoresMes total{};
  for (const TMes& mes : meses) {
    RepParam("RMes", UpperCase(FormatDateTime("mmmm", mes.Data)));
    RepParam("RAno", YearOf(mes.Data));
    ImprimirLinha(modelo, mes.Valores, false);
    for (int campo = 0; campo < kCampos; ++campo) total[campo] += mes.Valores[campo];
  }
  RepParam("RMes", "TOTAL");
  RepParam("RAno", "");
  ImprimirLinha(modelo, total, true);
}

double PercentualLucro(const TValoresMes& valores) {
  const double lucro = valores[Lucro].AsFloat(), faturado = valores[Faturado].AsFloat();
  return faturado > 0 ? lucro * 100 / faturado : faturado == 0 && lucro < 0 ? -100 : 0;
}

std::string Formatar(const TColuna& coluna, const TValoresMes& valores, bool total) {
  const double valor = valores[coluna.Campo].AsFloat();
  switch (coluna.Forma) {
    case TForma::Moeda: return Dinheiro(valor);
    case TForma::Indexado: return FormatFloat("#,##0.0000", valor);
    case TForma::TotalIndexado: return FormatFloat(total ? "#,##0.0000" : "#,##0.00", valor);
    case TForma::EntreParenteses: return FormatFloat("#,##0.00;(#,##0.00)", valor);
    case TForma::Percentual: return FormatFloat("#,##0.00 %;(#,##0.00 %)", PercentualLucro(valores));
  }
  return "";
}

void TRptSales::ImprimirLinha(const TModelo& modelo, const TValoresMes& valores, bool total) const {
  for (const TColuna& coluna : modelo.Colunas) RepParam("R" + IntToStr(coluna.Numero + 4), Formatar(coluna, valores, total));
  RepPrintSection(kLinha);
}

// --- The figures ---

std::vector<TMes> TRptSales::CarregarDados(int empresa) {
  std::vector<TMes> meses;
  for (TDateTime mes = FDataInicial; mes <= FDataFinal; mes = IncMonth(mes)) meses.push_back(CarregarMes(empresa, mes));
  return meses;
}

// The totals per CFOP, and the documents of other revenue whose form of billing names the operation.
std::string ConsultaMes(const std::string& operacoes, const std::string& estabs) {
  constexpr struct {
    const char *Tabela, *Data, *Valor;
  } kOutrasReceitas[] = {{"EFDF100DEMAISDOC", "DATALCTOFIS", "VALOROPER"},
                         {"EFDUNIDIMOBVENDIDA", "COMPRECEB", "VLTOTREC"},
                         {"EFDINCORPIMOBRET", "DATALCTOFIS", "RECRECEBRET"}};
  const auto filtro = [&](const std::string& operacao) {
    return FilterInterval(operacao + ".CODIGOOPERACAOFIS", operacoes, TInclusion::Codes) +
           FilterInterval("E.CODIGOESTAB", estabs, TInclusion::Codes);
  };
  std::string sql =
      "select E.CODIGOOPERACAOFIS, cast(sum(E.VALORTOTAL) as numeric(14,2)) SOMA from TOTALCFOP E"
      " where E.CODIGOEMPRESA = :pCodigoEmpresa and E.DATAINICIAL between :pDataInicial and :pDataFinal" + filtro("E") + " group by 1";
  for (const auto& [tabela, data, valor] : kOutrasReceitas)
    sql += Format(
        " union all select O.CODIGOOPERACAOFIS, cast(sum(E.%s) as numeric(14,2)) from OPERACAOFIS O"
        " join %s E on E.FORMAFATURAMENTO like '%%' || cast(O.CODIGOOPERACAOFIS as varchar(10)) || '%%'"
        " where E.CODIGOEMPRESA = :pCodigoEmpresa and E.%s between :pDataInicial and :pDataFinal", {valor, tabela, data}) + filtro("O") + " group by 1";
  return sql;
}

TMes TRptSales::CarregarMes(int empresa, TDateTime mes) {
  const bool separado = FTipoFaturamento == kFederalSeparado;
  const std::string receitas = separado ? "501;503" : IntToStr(FTipoFaturamento);
  auto somas = ExecutarSQL(ConsultaMes("(" + receitas + ";504;505)", RepParam("pCodigoEstab")), {empresa, mes, EndOfTheMonth(mes)});
  TMes resultado{.Data = mes};
  TValoresMes& valores = resultado.Valores;
  for (; !somas.Eof(); somas.Next()) {
    const int operacao = somas["CODIGOOPERACAOFIS"].AsInteger();
    valores[operacao > kServicos ? Compras : separado && operacao == kServicos ? Servicos : Faturado] += somas["SOMA"].AsCurrency();
  }
  valores[Mercadorias] = valores[Faturado] - valores[Servicos];
  valores[Lucro] = valores[Faturado] - valores[Compras];
  if (const double cotacao = Cotacao(EndOfTheMonth(mes)); cotacao > 0) {
    const auto indexar = [&](Currency valor) { return Currency(RoundValor(std::max(valor.AsFloat(), 0.0) / cotacao, 4)); };
    valores[FaturadoInx] = indexar(valores[Faturado]);
    valores[ComprasInx] = indexar(valores[Compras]);
  }
  return resultado;
}

void TRptSales::ImprimirAssinaturas(int empresa, const std::string& nome) const {
  const bool contador = RepParamBoolean("pAssinCont");
  if (!contador && FAssinSocio <= 0) return;
  const std::string falta = ImprimeAssinaturas(Relatorio(), {.SecaoLinha = kAssinaturas,
                                                             .SecaoDados = 0,
                                                             .CodigoEmpresa = empresa,
                                                             .AssinSocio = FAssinSocio,
                                                             .Data = FDataFinal,
                                                             .AssinaContador = contador,
                                                             .CodigoContador = RepParamInteger("pCodigoCont")});
  if (!falta.empty()) Relatorio().MsgMensagem(TnTipoMensagem::Advertencia, Format("Empresa: %.4d %s - %s", {empresa, nome, falta}));
}

ReportClass<TRptSales> FClassDll;

}  // namespace RptSales
