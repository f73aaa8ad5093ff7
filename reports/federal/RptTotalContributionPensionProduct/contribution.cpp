/*
 * Computes the contribution for one establishment at a time and collects the items of all of them
 * in cdsDados. A change of company loads its months first: rates, activities, shares of revenue
 * and the operations in force. Items then come by two ways, one for whole postings whose CFOP is
 * configured, the other for single product lines. Both settle the activity and the rate, where no
 * rate means that the item is outside the contribution, and both end in CalcularItem, which
 * evaluates the configured formulas and posts the row. A month outside the chosen period is loaded
 * when a posting first needs it.
 */
#include "reports/federal/RptTotalContributionPensionProduct/contribution.h"

#include "platform/taxrules/cfoplists.h"

namespace RptTotalContributionPensionProduct {

namespace {

enum { Entrada = 1, Saida = 2 };  // Movimento

// Operations computed for each product line; all others are computed for each posting.
constexpr int kPrimeiraPorProduto = 13020, kUltimaPorProduto = 13035;
// Summary lines of TOTALCONTPATRONAL, which are no operations of their own.
constexpr int kReceitaBruta = 13050, kNaoIncidente = 13051, kIncidente = 13052;
// PegarOperacaoMaiorReceita leaves these out, since a line that sums up others could come out as
// the largest operation.
constexpr int kLinhasResumo[] = {kReceitaBruta, kNaoIncidente, kIncidente, 13062, 13071, 13072};
constexpr int kReceitaDaAtividade = 1;  // TIPO of revenue that keeps the activity of its operation or product

// Activities outside the list of those that bear the contribution.
constexpr const char *kOutrosServicos = "00009999", *kOutroComercio = "00999999", *kOutraIndustria = "09999999";
constexpr const char* kOutrasAtividades[] = {kOutrosServicos, kOutroComercio, kOutraIndustria, "99999999"};

// Above this share the whole revenue counts as of that kind.
constexpr double kPercentualPredominante = 95;

// The taxes under which CFOPs are configured, by how the questions for them end.
constexpr const char* kImpostos[] = {"TIC", "OUTROS", "Comercio"};

// The columns have the same names on both sides. The destination has to be on a row that was
// appended and not yet posted.
void Copiar(const TnClientDataSet& origem, const TnClientDataSet& destino, std::initializer_list<const char*> colunas) {
  for (const auto coluna : colunas) destino[coluna].SetValue(origem[coluna].Value());
}

// Whole numbers as the database takes them in a list.
std::string Listar(const auto& numeros) {
  // No numbers give "()", which SQL does not accept as a list, so a caller has to rule that case
  // out first.
  TStrings textos;
  for (const int numero : numeros) textos.push_back(ValorParaSQL(numero));
  return "(" + Join(textos, ", ") + ")";
}

TStrings LerLista(std::string_view nome) { return StrToStrArray(TnOpcaoFiscal("Ktaxsconsts").AsString(nome)); }

// A blank formula counts as zero. The formula is given the row itself, so the column names of the
// queries are what it can refer to.
double Avaliar(const std::string& formula, const TnClientDataSet& linha) {
  return Trim(formula).empty() ? 0 : RoundValor(ExecutarFormula(formula, linha));
}

}  // namespace

// The rows of all calls gather in this one data set, so the object serves for one print. The two
// lists hold operation codes and are read once, for AtividadeDaRegra.
TContribuicao::TContribuicao(TFiltros filtros)
    : cdsDados({{"Movimento", ftSmallint},
                {"CodigoEmpresa", ftInteger},
                {"CodigoEstab", ftInteger},
                {"ChaveLctoFis", ftLargeint},
                {"DataLctoFis", ftDate},
                {"CodigoCFOP", ftInteger},
                {"DescrCFOP", ftString, 100},
                {"CodigoPessoa", ftInteger},
                {"Seq", ftInteger},
                {"NumeroNF", ftString, 10},
                {"CodigoProduto", ftString, 20},
                {"CodigoNCM", ftString, 20},
                {"DescrProduto", ftString, 150},
                {"CodigoAtividade", ftString, 15},
                {"ValorReceita", ftFloat},
                {"BaseCalculo", ftFloat},
                {"Aliquota", ftFloat},
                {"ValorImposto", ftFloat},
                {"Ordem", ftInteger}}),
      FFiltros(std::move(filtros)),
      FPrestServico(LerLista("Lst_Contr_Patronal_Natureza_PrestServico")),
      FComercio(LerLista("Lst_Contr_Patronal_Natureza_Comercio")) {}

// Meant to be called once for each establishment. Those of one company best follow each other, as
// the months are loaded again whenever the company changes.
void TContribuicao::Calcular(int empresa, int estab) {
  FCodigoEstab = estab;
  // The new company is stored before CarregarMeses runs, which reads it from the field. The test
  // for no months covers a first call whose company equals the initial value of the field.
  if (std::exchange(FCodigoEmpresa, empresa) != empresa || FMeses.empty()) CarregarMeses();
  // Handles entries and exits in one pass, as it hands both filters to the provider; the product
  // lines are queried separately for each movement.
  CalcularPorNatureza();
  if (FFiltros.Entradas) CalcularPorProduto(Entrada);
  if (FFiltros.Saidas) CalcularPorProduto(Saida);
}

// --- The months of a company ---

void TContribuicao::CarregarMeses() {
  // Both maps hold options of the previous company, so both are emptied.
  FMeses.clear();
  FOutrosMeses.clear();
  // The key is the first day of the month, while the limits are cut to the period. From 10 January
  // to 15 March, the months run from the 10th to the 31st, through the whole of February, and from
  // the 1st to the 15th.
  for (TDateTime mes = StartOfTheMonth(FFiltros.DataInicial); mes <= FFiltros.DataFinal; mes = IncMonth(mes))
    CarregarMes(FMeses[mes], std::max(mes, FFiltros.DataInicial), std::min(EndOfTheMonth(mes).Date(), FFiltros.DataFinal));
}

// What the range receives can be of a posting outside it.
const TContribuicao::TMes& TContribuicao::MesDoItem(TDateTime data) {
  // Finds the month of a date, loading it if needed. The reference stays valid while more months
  // are added, because a map does not move its elements.
  const TDateTime inicio = StartOfTheMonth(data);
  if (const auto mes = FMeses.find(inicio); mes != FMeses.end()) return mes->second;
  const auto [mes, novo] = FOutrosMeses.try_emplace(inicio);
  // A month outside the period is loaded whole, not cut to the chosen dates, and only once for
  // each company.
  if (novo) CarregarMes(mes->second, inicio, EndOfTheMonth(inicio).Date());
  return mes->second;
}

void TContribuicao::CarregarMes(TMes& mes, TDateTime inicial, TDateTime final) const {
  // The totals are stored by month, so they are looked up from its first day even when the period
  // begins later.
  const TDateTime inicio = StartOfTheMonth(inicial);
  mes.Inicial = inicial;
  mes.Final = final;
  TnOpcaoFiscal controle("UtilControlePatronal");
  // Both readers answer for the company and the last day of the period in this month. The first is
  // needed only here; the second stays with the month, since rates and activities are asked of it
  // for each item.
  for (TnOpcaoFiscal* leitor : {&controle, &mes.ContPatronalNCM}) {
    leitor->SetChave("CodigoEmpresa", FCodigoEmpresa);
    leitor->SetChave("DataFinal", mes.Final);
  }
  mes.ContPatronalNCM.SetChave("DataInicial", mes.Inicial);
  // The names of the questions are put together, such as "GetCodigoImpostoTIC" and
  // "GetVariacaoImpostoTIC". At least one pair is always entered, and CondicaoImpostos counts on
  // that.
  for (const std::string imposto : kImpostos)
    mes.Impostos.emplace(controle.AsInteger("GetCodigoImposto" + imposto), controle.AsInteger("GetVariacaoImposto" + imposto));
  mes.AtividadePrincipal = controle.AsInteger("AtividadePrincipal");
  mes.PercIncidente = PegarPercentualReceita(inicio, kIncidente);
  mes.PercNIncidente = PegarPercentualReceita(inicio, kNaoIncidente);
  // True when the operation with the largest revenue of the month is not the main activity.
  // NaturezaIsenta uses it for postings since 2014.
  mes.DesonerarOperacoes = PegarOperacaoMaiorReceita(inicio) != mes.AtividadePrincipal;
  // Comes last because it asks the month's reader, whose company and dates have to be set by then.
  CarregarOperacoes(mes);
}

void TContribuicao::CarregarOperacoes(TMes& mes) {
  // Takes the operations in force on the last day and leaves out the range that is computed by
  // product line, which would otherwise be counted both ways.
  TnClientDataSet operacoes = ExecutarSQL(
      "select CODIGOOPERACAOFIS from CFGOPERACAOCONTRIBUICAOPREV where DATAINICIAL <= :pDataFinal and DATAFINAL >= :pDataFinal"
      " and CODIGOOPERACAOFIS not between :pOpeFisInicial and :pOpeFisFinal",
      {mes.Final, kPrimeiraPorProduto, kUltimaPorProduto});
  for (; !operacoes.Eof(); operacoes.Next()) {
    const int operacao = operacoes["CODIGOOPERACAOFIS"].AsInteger();
    // Activity and rate are asked once for each operation here, so the postings only need to look
    // them up.
    mes.Operacoes[operacao] = {PerguntarNCM(mes, "GetCodAtividadePrestServico", "CodigoOperacaoFis", operacao).AsString(),
                               PerguntarNCM(mes, "GetAliquotaOperacao", "CodigoOperacaoFis", operacao).AsFloat()};
  }
}

// The last argument ends the condition, so it begins with its own operator and can carry an "order
// by" after it, as PegarOperacaoMaiorReceita does.
Variant TContribuicao::PegarTotal(TDateTime mes, std::string_view campo, const std::string& operacao) const {
  return PegarValorCampo("TOTALCONTPATRONAL", campo,
                         "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) + " and DATATOTAL between " + ValorParaSQL(mes) + " and " +
                             ValorParaSQL(EndOfTheMonth(mes)) + " and CODIGOOPERACAOFIS " + operacao);
}

double TContribuicao::PegarPercentualReceita(TDateTime mes, int operacao) const {
  // On the summary lines VALORTOTAL1 is read as a percentage, which ForaDaIncidencia compares with
  // kPercentualPredominante.
  return PegarTotal(mes, "VALORTOTAL1", "= " + ValorParaSQL(operacao)).AsFloat();
}

int TContribuicao::PegarOperacaoMaiorReceita(TDateTime mes) const {
  // The largest VALORTOTAL3 comes first and, where totals are equal, the lowest operation code.
  return PegarTotal(mes, "CODIGOOPERACAOFIS", "not in " + Listar(kLinhasResumo) + " order by VALORTOTAL3 desc, CODIGOOPERACAOFIS").AsInteger();
}

// --- The configured CFOPs ---

TContribuicao::TRegra TContribuicao::LerRegra(const TnClientDataSet& linha) {
  // Serves the configured CFOPs and the product lines alike, so both queries have to select these
  // four columns under these names.
  return {linha["CODIGOOPERACAOFIS"].AsInteger(), linha["TIPO"].AsInteger(), linha["REGRARECEITA"].AsString(), linha["REGRABASECALCULO"].AsString()};
}

// Begins with "and", to be added to a condition that is already there. The pairs are joined by
// "or" inside one pair of parentheses, without which each "or" would let rows pass the conditions
// before it.
std::string TContribuicao::CondicaoImpostos(const std::string& tabela, const TImpostos& impostos) {
  TStrings condicoes;
  for (const auto& [codigo, variacao] : impostos)
    condicoes.push_back(
        Format("(%0:s.CODIGOIMPOSTO = %1:s and %0:s.VARIACAOIMPOSTO = %2:s)", {tabela, ValorParaSQL(codigo), ValorParaSQL(variacao)}));
  return " and not " + tabela + ".REGRABASECALCULO is null and (" + Join(condicoes, " or ") + ")";
}

// The CFOPs configured for operations that are in force in any of the months.
TnClientDataSet TContribuicao::CarregarConfigNatureza(std::initializer_list<const TMeses*> meses) const {
  // Operations and taxes of all the months are put together, so the result can hold CFOPs that are
  // not in force in a given month. CalcularNatureza checks that again for each posting.
  std::set<int> operacoes;
  TImpostos impostos;
  for (const TMeses* parte : meses) {
    for (const auto& [inicio, mes] : *parte) {
      for (const auto& [operacao, opcoes] : mes.Operacoes) operacoes.insert(operacao);
      impostos.insert(mes.Impostos.begin(), mes.Impostos.end());
    }
  }
  // Without operations the list in the query would be empty and the query invalid; the caller
  // takes the empty data set as nothing to compute.
  if (operacoes.empty()) return {};
  return ExecutarSQL(
      "select C.CODIGOESTAB, C.CODIGOCFOP, CF.DESCRCFOP, C.CODIGOIMPOSTO, C.VARIACAOIMPOSTO, C.CODIGOOPERACAOFIS, C.TIPO, C.REGRABASECALCULO,"
      " C.REGRARECEITA from CFOPIMPOSTOCONTPATRONAL C"
      " join CFOP CF on CF.CODIGOEMPRESA = C.CODIGOEMPRESA and CF.CODIGOESTAB = C.CODIGOESTAB and CF.CODIGOCFOP = C.CODIGOCFOP"
      " where C.CODIGOEMPRESA = :pCodigoEmpresa and C.TIPO = :pTipoReceita and C.CODIGOOPERACAOFIS in " +
          Listar(operacoes) + CondicaoImpostos("C", impostos) + FilterInterval("C.CODIGOCFOP", FFiltros.Cfop, TInclusion::Codes) +
          " order by C.CODIGOESTAB, C.CODIGOCFOP, C.CODIGOOPERACAOFIS, C.CODIGOIMPOSTO, C.VARIACAOIMPOSTO",
      {FCodigoEmpresa, FFiltros.TipoReceita});
}

// --- Operations computed for each posting ---

// A posting as a whole is of no product and no classification.
void TContribuicao::CalcularPorNatureza() {
  if (!Trim(FFiltros.CodigoProduto + FFiltros.ClassifFiscal).empty()) return;
  TnClientDataSet cdsConfigNatureza = CarregarConfigNatureza({&FMeses});
  if (cdsConfigNatureza.IsEmpty()) return;

  TnDMPowerParam provedor("TkTaxDPGerarBaseCalculoContrPrevid");
  // The provider gets the CFOPs through a handle in a parameter, so this object has to exist until
  // it has run.
  const TReferencia configuracao(cdsConfigNatureza);
  provedor.SetParam("pEntrada", FFiltros.Entradas ? 1 : 0);
  provedor.SetParam("pSaida", FFiltros.Saidas ? 1 : 0);
  provedor.SetParam("pCarregarPISCOFINSOutros", 0);
  provedor.SetParam("pFormulaBasica", 0);
  provedor.SetParam("pcdsConfigNatureza", configuracao.Handle());
  provedor.Executar(FCodigoEmpresa, FCodigoEstab, FFiltros.DataInicial, FFiltros.DataFinal);
  TnClientDataSet& lancamentos = provedor.FindComponent("cdsDados");
  if (lancamentos.IsEmpty()) return;

  // Postings of other months go by the CFOPs that were configured then.
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) MesDoItem(lancamentos["DATALCTOFIS"].AsDateTime());
  // The months that the loop has just loaded can have operations and taxes of their own, so the
  // CFOPs are read again with them included.
  if (!FOutrosMeses.empty()) cdsConfigNatureza = CarregarConfigNatureza({&FMeses, &FOutrosMeses});

  // SetRange below gives its values for these two columns, in this order.
  lancamentos.SetIndexFieldNames("CODIGOESTAB;CODIGOCFOP");
  for (cdsConfigNatureza.First(); !cdsConfigNatureza.Eof(); cdsConfigNatureza.Next()) {
    // A CFOP configured for several operations or taxes comes up once for each, and its postings
    // are computed each time.
    lancamentos.SetRange({cdsConfigNatureza["CODIGOESTAB"].Value(), cdsConfigNatureza["CODIGOCFOP"].Value()});
    if (!lancamentos.IsEmpty()) CalcularNatureza(cdsConfigNatureza, lancamentos);
  }
}

void TContribuicao::CalcularNatureza(const TnClientDataSet& natureza, TnClientDataSet& lancamentos) {
  const TRegra regra = LerRegra(natureza);
  // The same order as in the pairs of the month, code and then variation, as it is looked up among
  // them.
  const std::pair imposto(natureza["CODIGOIMPOSTO"].AsInteger(), natureza["VARIACAOIMPOSTO"].AsInteger());
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    const TMes& mes = MesDoItem(lancamentos["DATALCTOFIS"].AsDateTime());
    const auto operacao = mes.Operacoes.find(regra.Operacao);
    // What counts is the month of the posting: an operation or tax that is not in force then gives
    // no item at all, while an exempt one still gives an item with its revenue.
    if (operacao == mes.Operacoes.end() || !mes.Impostos.contains(imposto)) continue;
    const std::string atividade = AtividadeDaRegra(regra, lancamentos, operacao->second.Atividade);
    const bool isenta = NaturezaIsenta(mes, lancamentos, regra, natureza["CODIGOCFOP"].AsString(), atividade);
    // Each posting gets a number of its own here, whereas CalcularPorProduto gives one to all the
    // product lines of a call.
    ++FOrdem;
    cdsDados.Append();
    // Origin "A" is an entry; any other counts as an exit.
    cdsDados["Movimento"].SetValue(lancamentos["ORIGEM"].AsString() == "A" ? Entrada : Saida);
    Copiar(natureza, cdsDados, {"CodigoCFOP", "DescrCFOP"});
    Copiar(lancamentos, cdsDados, {"CodigoPessoa", "ChaveLctoFis", "DataLctoFis", "NumeroNF"});
    CalcularItem(lancamentos, regra, atividade, isenta ? std::nullopt : std::optional(operacao->second.Aliquota));
  }
}

// Since 2014 the main activity decides, before it was the shares of revenue.
bool TContribuicao::NaturezaIsenta(const TMes& mes, const TnClientDataSet& lancamento, const TRegra& regra, const std::string& cfop,
                                   const std::string& atividade) {
  // When the largest operation is the main activity, nothing is exempt that month. Otherwise every
  // operation is, except the main activity itself.
  if (lancamento["DATALCTOFIS"].AsDateTime() >= EncodeDate(2014, 1, 1)) return mes.DesonerarOperacoes && regra.Operacao != mes.AtividadePrincipal;
  return ForaDaIncidencia(mes, cfop, atividade);
}

// --- Operations computed for each product line ---

void TContribuicao::CalcularPorProduto(int movimento) {
  ++FOrdem;
  // Each month has its own query, with its own dates, taxes and classifications. The month is not
  // const, because asking its reader changes the keys in it.
  for (auto& [inicio, mes] : FMeses) {
    // The operation range comes first because its parameters stand in a join, before those of the
    // "where".
    TnClientDataSet itens = ExecutarSQL(MontarSQLMovimento(mes, movimento),
                                        {kPrimeiraPorProduto, kUltimaPorProduto, FCodigoEmpresa, FCodigoEstab, mes.Inicial, mes.Final});
    for (; !itens.Eof(); itens.Next()) CalcularProduto(mes, itens);
  }
}

void TContribuicao::CalcularProduto(TMes& mes, const TnClientDataSet& item) {
  const TRegra regra = LerRegra(item);
  const std::string ncm = item["CODIGONCM"].AsString();
  const std::string atividade = AtividadeDaRegra(regra, item, PerguntarNCM(mes, "GetCodAtividadeFabrica", "CodigoNCM", ncm).AsString());
  std::optional<double> aliquota;
  // The rate is asked only for what is not left out. An empty value differs from a rate of zero:
  // with zero the base is still computed and shown.
  if (!ForaDaIncidencia(mes, item["CODIGOCFOP"].AsString(), atividade)) aliquota = PerguntarNCM(mes, "GetAliquotaNCM", "CodigoNCM", ncm).AsFloat();
  cdsDados.Append();
  Copiar(item, cdsDados,
         {"Movimento", "CodigoCFOP", "DescrCFOP", "CodigoPessoa", "ChaveLctoFis", "DataLctoFis", "NumeroNF", "Seq", "CodigoProduto", "CodigoNCM",
          "DescrProduto"});
  CalcularItem(item, regra, atividade, aliquota);
}

// A product line has substitution tax under several operations, of which 11407 repeats 11403.
// "+ 0" ties a product to its line: else the database can pair all products of the company with all its postings first.
std::string TContribuicao::MontarSQLMovimento(TMes& mes, int movimento) const {
  // The answer is itself a piece of SQL on P.CODIGONCM. The query serves both movements because
  // their tables differ only in the part "ENT" or "SAI": for entries "LCTOFIS%1:sPRODUTO" becomes
  // LCTOFISENTPRODUTO.
  const std::string filtro = PerguntarNCM(mes, "GetFiltoSQLNCM", "Campo", "P.CODIGONCM").AsString();
  // No option in force names any, and none names a product without a classification.
  const std::string ncm_incide = filtro.empty() ? "1 = 0" : "(P.CODIGONCM is not null and (" + filtro + "))";
  // Entries count only with the CFOPs of LstCFOPDevolucao. Revenue of type 1 takes the lines
  // configured as 1 whose classification is named by the options; any other type takes those
  // configured as 2 and the remaining ones of 1. The test for null makes the condition false, not
  // unknown, for a product without classification, so that "not" lets it into the second group.
  const std::string condicoes = FilterInterval("LP.CODIGOCFOP", FFiltros.Cfop, TInclusion::Codes) +
                                FilterInterval("LP.CODIGOPRODUTO", FFiltros.CodigoProduto, TInclusion::Codes) +
                                FilterInterval("P.CODIGONCM", FFiltros.ClassifFiscal, TInclusion::Texts) +
                                (movimento == Entrada ? " and " + MontarFiltroCFOP(LstCFOPDevolucao, "LP.CODIGOCFOP") : "") +
                                (FFiltros.TipoReceita == kReceitaDaAtividade ? " and CP.TIPO = 1 and " + ncm_incide
                                                                             : " and (CP.TIPO = 2 or CP.TIPO = 1 and not " + ncm_incide + ")");
  // With "+ 0" the database can't begin with the options of the natures of operation, and read all postings for each of them.
  return Format(
      "select distinct %0:d MOVIMENTO, LP.CHAVELCTOFIS%1:s CHAVELCTOFIS, LP.SEQ, L.DATALCTOFIS, L.CODIGOPESSOA, L.NUMERONF, LP.CODIGOPRODUTO,"
      " P.CODIGONCM, P.DESCRPRODUTO, CP.CODIGOOPERACAOFIS, CP.TIPO, CP.REGRABASECALCULO, CP.REGRARECEITA, LP.CODIGOCFOP, CF.DESCRCFOP,"
      " LP.VALORTOTAL VLRPRODUTO, LP.VALORDESCONTO VLRDESCONTOPRODUTO, LP.VALORDESPESA VLRDESPESAACESSORIAPRODUTO, LP.VLRFRETE VLRFRETEPRODUTO,"
      " LP.VLRSEGURO VLRSEGUROPRODUTO, LP.VALORIPI VLRIPIPRODUTO, LP.VALORSUBTRIBUT VLRSUBTRIBUTPRODUTO, LP.ABATNAOTRIB VLRABATIMENTOPRODUTO,"
      " (select sum(STS.VALORSUBTRIBUT) from LCTOFIS%1:sSUBTRIBUT STS where STS.CODIGOEMPRESA = LP.CODIGOEMPRESA"
      " and STS.CHAVELCTOFIS%1:s = LP.CHAVELCTOFIS%1:s and STS.SEQ = LP.SEQ and STS.CODIGOPRODUTO = LP.CODIGOPRODUTO"
      " and (STS.CODIGOOPERACAOFIS is distinct from 11407 or not exists (select 1 from LCTOFIS%1:sSUBTRIBUT R"
      " where R.CODIGOEMPRESA = STS.CODIGOEMPRESA and R.CHAVELCTOFIS%1:s = STS.CHAVELCTOFIS%1:s and R.SEQ = STS.SEQ"
      " and R.CODIGOPRODUTO = STS.CODIGOPRODUTO and R.CODIGOOPERACAOFIS = 11403 and R.VALORSUBTRIBUT = STS.VALORSUBTRIBUT))) VLRSUBTRIBUT"
      " from LCTOFIS%1:sPRODUTO LP"
      " join LCTOFIS%1:s L on L.CODIGOEMPRESA = LP.CODIGOEMPRESA and L.CHAVELCTOFIS%1:s = LP.CHAVELCTOFIS%1:s and L.CODIGOESTAB = LP.CODIGOESTAB"
      " join PRODUTO P on P.CODIGOPRODUTO = LP.CODIGOPRODUTO and P.CODIGOEMPRESA = LP.CODIGOEMPRESA + 0"
      " join CFOPIMPOSTOCONTPATRONAL CP on LP.CODIGOCFOP = CP.CODIGOCFOP and LP.CODIGOEMPRESA + 0 = CP.CODIGOEMPRESA + 0"
      " and LP.CODIGOESTAB + 0 = CP.CODIGOESTAB + 0 and CP.CODIGOOPERACAOFIS between :pOpeFisInicial and :pOpeFisFinal%2:s"
      " join CFGOPERACAOCONTRIBUICAOPREV F on F.CODIGOOPERACAOFIS = CP.CODIGOOPERACAOFIS"
      " join CFOP CF on CF.CODIGOEMPRESA = L.CODIGOEMPRESA + 0 and CF.CODIGOESTAB = L.CODIGOESTAB + 0"
      " and CF.CODIGOCFOP = LP.CODIGOCFOP + 0"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab%3:s and L.DATALCTOFIS between :DataInicial and :DataFinal"
      " and F.DATAINICIAL <= :DataInicial and F.DATAFINAL >= :DataFinal and L.CANCELADA is distinct from '1'",
      {movimento, movimento == Entrada ? "ENT" : "SAI", CondicaoImpostos("CP", mes.Impostos), condicoes});
}

// --- One item ---

Variant TContribuicao::PerguntarNCM(TMes& mes, std::string_view pergunta, std::string_view chave, const Variant& valor) {
  // The reader keeps its keys from one question to the next, so the key has to be set again right
  // before each question.
  mes.ContPatronalNCM.SetChave(chave, valor);
  return mes.ContPatronalNCM.Perguntar(pergunta);
}

// Since August 2012 other revenue stands under a common activity of its branch.
std::string TContribuicao::AtividadeDaRegra(const TRegra& regra, const TnClientDataSet& linha, const std::string& atividade) const {
  // Revenue of type 1, and any posting before 1 August 2012, keeps the activity that the caller
  // found.
  if (regra.Tipo == kReceitaDaAtividade || linha["DATALCTOFIS"].AsDateTime() < EncodeDate(2012, 8, 1)) return atividade;
  const std::string operacao = IntToStr(regra.Operacao);
  // The service list is asked first, so an operation in both lists counts as service; one in
  // neither counts as industry.
  return InStrArray(operacao, FPrestServico) ? kOutrosServicos : InStrArray(operacao, FComercio) ? kOutroComercio : kOutraIndustria;
}

// Exports, and what the company's shares of revenue leave out.
bool TContribuicao::ForaDaIncidencia(const TMes& mes, const std::string& cfop, const std::string& atividade) {
  const bool outra_atividade = Contem(kOutrasAtividades, atividade);
  // With other activities, a share PercIncidente of exactly 95 still leaves the item out, and 96
  // brings it in. PercNIncidente works the other way: 95 changes nothing, and 96 leaves out every
  // item of the month, whatever its activity.
  return EhCFOPExportacao(cfop) || (outra_atividade && mes.PercIncidente <= kPercentualPredominante) || mes.PercNIncidente > kPercentualPredominante;
}

// Completes the row that the caller has appended and partly filled, and posts it. It must
// therefore be called once for each Append.
void TContribuicao::CalcularItem(const TnClientDataSet& linha, const TRegra& regra, const std::string& atividade, std::optional<double> aliquota) {
  // Without a rate the base is zero too, but the revenue below is still evaluated, so an exempt
  // item shows what was earned.
  const double base = aliquota ? Avaliar(regra.BaseCalculo, linha) : 0;
  cdsDados["Ordem"].SetValue(FOrdem);
  cdsDados["CodigoEmpresa"].SetValue(FCodigoEmpresa);
  cdsDados["CodigoEstab"].SetValue(FCodigoEstab);
  cdsDados["CodigoAtividade"].SetValue(atividade);
  cdsDados["ValorReceita"].SetValue(Avaliar(regra.Receita, linha));
  cdsDados["BaseCalculo"].SetValue(base);
  cdsDados["Aliquota"].SetValue(aliquota.value_or(0));
  // The rate is a percentage: 2 on a base of 1500.00 gives 2 / 100 * 1500 = 30.00. It is rounded
  // for each item, so the totals add up amounts that are already rounded.
  cdsDados["ValorImposto"].SetValue(RoundValor(aliquota.value_or(0) / 100 * base));
  cdsDados.Post();
}

}  // namespace RptTotalContributionPensionProduct
