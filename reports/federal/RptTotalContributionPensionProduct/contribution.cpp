#include "reports/federal/RptTotalContributionPensionProduct/contribution.h"

#include "platform/taxrules/cfoplists.h"

namespace RptTotalContributionPensionProduct {

namespace {

enum { Entrada = 1, Saida = 2 };  // Movimento

// Operations computed for each product line; all others are computed for each posting.
constexpr int kPrimeiraPorProduto = 13020, kUltimaPorProduto = 13035;
// Summary lines of TOTALCONTPATRONAL, which are no operations of their own.
constexpr int kReceitaBruta = 13050, kNaoIncidente = 13051, kIncidente = 13052;
constexpr int kLinhasResumo[] = {kReceitaBruta, kNaoIncidente, kIncidente, 13062, 13071, 13072};
constexpr int kReceitaDaAtividade = 1;  // TIPO of revenue that keeps the activity of its operation or product

// Activities outside the list of those that bear the contribution.
constexpr const char *kOutrosServicos = "00009999", *kOutroComercio = "00999999", *kOutraIndustria = "09999999";
constexpr const char* kOutrasAtividades[] = {kOutrosServicos, kOutroComercio, kOutraIndustria, "99999999"};

// Above this share the whole revenue counts as of that kind.
constexpr double kPercentualPredominante = 95;

// The taxes under which CFOPs are configured, by how the questions for them end.
constexpr const char* kImpostos[] = {"TIC", "OUTROS", "Comercio"};

void Copiar(const TnClientDataSet& origem, const TnClientDataSet& destino, std::initializer_list<const char*> colunas) {
  for (const auto coluna : colunas) destino[coluna].SetValue(origem[coluna].Value());
}

TStrings LerLista(std::string_view nome) { return StrToStrArray(TnOpcaoFiscal("Ktaxsconsts").AsString(nome)); }

double Avaliar(const std::string& formula, const TnClientDataSet& linha) {
  return Trim(formula).empty() ? 0 : RoundValor(ExecutarFormula(formula, linha));
}

}  // namespace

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
                {"ValorImposto", ftFloat}}),
      FFiltros(std::move(filtros)),
      FPrestServico(LerLista("Lst_Contr_Patronal_Natureza_PrestServico")),
      FComercio(LerLista("Lst_Contr_Patronal_Natureza_Comercio")) {}

void TContribuicao::Calcular(int empresa, int estab) {
  FCodigoEmpresa = empresa;
  FCodigoEstab = estab;
  CarregarEmpresa();
  CalcularPorNatureza();
  CalcularPorProduto();
}

// --- The company ---

void TContribuicao::CarregarEmpresa() {
  for (TnOpcaoFiscal* leitor : {&UtilControlePatronal, &ContPatronalNCM}) {
    leitor->LimparChave();
    leitor->SetChave("CodigoEmpresa", FCodigoEmpresa);
    leitor->SetChave("DataFinal", FFiltros.DataFinal);
  }
  ContPatronalNCM.SetChave("DataInicial", FFiltros.DataInicial);
  FAtividadePrincipal = UtilControlePatronal.AsInteger("AtividadePrincipal");
  FMeses.clear();
}

const TContribuicao::TMes& TContribuicao::MesDoItem(const TnClientDataSet& linha) {
  const TDateTime mes = StartOfTheMonth(linha["DATALCTOFIS"].AsDateTime());
  const auto [lugar, novo] = FMeses.try_emplace(mes);
  if (novo)
    lugar->second = {PegarPercentualReceita(mes, kIncidente), PegarPercentualReceita(mes, kNaoIncidente),
                     PegarOperacaoMaiorReceita(mes) != FAtividadePrincipal};
  return lugar->second;
}

Variant TContribuicao::PegarTotal(TDateTime mes, std::string_view campo, const std::string& operacao) const {
  return PegarValorCampo("TOTALCONTPATRONAL", campo,
                         "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) + " and DATATOTAL between " + ValorParaSQL(mes) + " and " +
                             ValorParaSQL(EndOfTheMonth(mes)) + " and CODIGOOPERACAOFIS " + operacao);
}

double TContribuicao::PegarPercentualReceita(TDateTime mes, int operacao) const {
  return PegarTotal(mes, "VALORTOTAL1", "= " + ValorParaSQL(operacao)).AsFloat();
}

int TContribuicao::PegarOperacaoMaiorReceita(TDateTime mes) const {
  TStrings resumo;
  for (const int operacao : kLinhasResumo) resumo.push_back(ValorParaSQL(operacao));
  return PegarTotal(mes, "CODIGOOPERACAOFIS", "not in (" + Join(resumo, ", ") + ") order by VALORTOTAL3 desc, CODIGOOPERACAOFIS").AsInteger();
}

// --- The configured CFOPs ---

TContribuicao::TRegra TContribuicao::LerRegra(const TnClientDataSet& linha) {
  return {linha["CODIGOOPERACAOFIS"].AsInteger(), linha["TIPO"].AsInteger(), linha["REGRARECEITA"].AsString(), linha["REGRABASECALCULO"].AsString()};
}

std::string TContribuicao::CondicaoImpostos(const std::string& tabela) const {
  TStrings condicoes;
  for (const std::string imposto : kImpostos)
    condicoes.push_back(Format("(%0:s.CODIGOIMPOSTO = %1:s and %0:s.VARIACAOIMPOSTO = %2:s)",
                               {tabela, ValorParaSQL(UtilControlePatronal.AsInteger("GetCodigoImposto" + imposto)),
                                ValorParaSQL(UtilControlePatronal.AsInteger("GetVariacaoImposto" + imposto))}));
  return " and not " + tabela + ".REGRABASECALCULO is null and (" + Join(condicoes, " or ") + ")";
}

TnClientDataSet TContribuicao::CarregarConfigNatureza() const {
  return ExecutarSQL(
      "select C.CODIGOESTAB, C.CODIGOCFOP, CF.DESCRCFOP, C.CODIGOOPERACAOFIS, C.TIPO, C.REGRABASECALCULO, C.REGRARECEITA"
      " from CFOPIMPOSTOCONTPATRONAL C"
      " join CFGOPERACAOCONTRIBUICAOPREV F on F.CODIGOOPERACAOFIS = C.CODIGOOPERACAOFIS"
      " join CFOP CF on CF.CODIGOEMPRESA = C.CODIGOEMPRESA and CF.CODIGOESTAB = C.CODIGOESTAB and CF.CODIGOCFOP = C.CODIGOCFOP"
      " where C.CODIGOEMPRESA = :pCodigoEmpresa and F.DATAINICIAL <= :pDataFinal and F.DATAFINAL >= :pDataFinal and C.TIPO = :pTipoReceita" +
          CondicaoImpostos("C") + FilterInterval("C.CODIGOCFOP", FFiltros.Cfop, TInclusion::Codes) + " order by C.CODIGOESTAB, C.CODIGOCFOP",
      {FCodigoEmpresa, FFiltros.DataFinal, FFiltros.TipoReceita});
}

// --- Operations computed for each posting ---

// A posting as a whole is of no product and no classification.
void TContribuicao::CalcularPorNatureza() {
  if (!Trim(FFiltros.CodigoProduto + FFiltros.ClassifFiscal).empty()) return;
  TnClientDataSet cdsConfigNatureza = CarregarConfigNatureza();
  cdsConfigNatureza.SetFilter(Format("CODIGOOPERACAOFIS < %d or CODIGOOPERACAOFIS > %d", {kPrimeiraPorProduto, kUltimaPorProduto}));
  if (cdsConfigNatureza.IsEmpty()) return;

  TnDMPowerParam provedor("TkTaxDPGerarBaseCalculoContrPrevid");
  const TReferencia configuracao(cdsConfigNatureza);
  provedor.SetParam("pEntrada", FFiltros.Entradas ? 1 : 0);
  provedor.SetParam("pSaida", FFiltros.Saidas ? 1 : 0);
  provedor.SetParam("pCarregarPISCOFINSOutros", 0);
  provedor.SetParam("pFormulaBasica", 0);
  provedor.SetParam("pcdsConfigNatureza", configuracao.Handle());
  provedor.Executar(FCodigoEmpresa, FCodigoEstab, FFiltros.DataInicial, FFiltros.DataFinal);
  TnClientDataSet& lancamentos = provedor.FindComponent("cdsDados");
  if (lancamentos.IsEmpty()) return;

  lancamentos.SetIndexFieldNames("CODIGOESTAB;CODIGOCFOP");
  for (cdsConfigNatureza.First(); !cdsConfigNatureza.Eof(); cdsConfigNatureza.Next()) {
    lancamentos.SetRange({cdsConfigNatureza["CODIGOESTAB"].Value(), cdsConfigNatureza["CODIGOCFOP"].Value()});
    if (!lancamentos.IsEmpty()) CalcularNatureza(cdsConfigNatureza, lancamentos);
  }
}

void TContribuicao::CalcularNatureza(const TnClientDataSet& natureza, TnClientDataSet& lancamentos) {
  const TRegra regra = LerRegra(natureza);
  const std::string da_operacao = PerguntarNCM("GetCodAtividadePrestServico", "CodigoOperacaoFis", regra.Operacao).AsString();
  std::optional<double> aliquota;
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    const std::string atividade = AtividadeDaRegra(regra, lancamentos, da_operacao);
    const bool isenta = NaturezaIsenta(lancamentos, regra, natureza["CODIGOCFOP"].AsString(), atividade);
    if (!isenta && !aliquota) aliquota = PerguntarNCM("GetAliquotaOperacao", "CodigoOperacaoFis", regra.Operacao).AsFloat();
    cdsDados.Append();
    cdsDados["Movimento"].SetValue(lancamentos["ORIGEM"].AsString() == "A" ? Entrada : Saida);
    Copiar(natureza, cdsDados, {"CodigoCFOP", "DescrCFOP"});
    Copiar(lancamentos, cdsDados, {"CodigoPessoa", "ChaveLctoFis", "DataLctoFis", "NumeroNF"});
    CalcularItem(lancamentos, regra, atividade, isenta ? std::nullopt : aliquota);
  }
}

// Since 2014 the main activity decides, before it was the shares of revenue.
bool TContribuicao::NaturezaIsenta(const TnClientDataSet& lancamento, const TRegra& regra, const std::string& cfop, const std::string& atividade) {
  const TMes& mes = MesDoItem(lancamento);
  if (lancamento["DATALCTOFIS"].AsDateTime() >= EncodeDate(2014, 1, 1)) return mes.DesonerarOperacoes && regra.Operacao != FAtividadePrincipal;
  return ForaDaIncidencia(mes, cfop, atividade);
}

// --- Operations computed for each product line ---

void TContribuicao::CalcularPorProduto() {
  TStrings movimentos;
  if (FFiltros.Entradas) movimentos.push_back(MontarSQLMovimento(Entrada));
  if (FFiltros.Saidas) movimentos.push_back(MontarSQLMovimento(Saida));
  if (movimentos.empty()) return;
  // By movement, posting and line: where the user's order leaves lines of a posting alike, these numbers part them.
  TnClientDataSet itens =
      ExecutarSQL(Join(movimentos, " union all ") + " order by 1, 2, 3",
                  {kPrimeiraPorProduto, kUltimaPorProduto, FCodigoEmpresa, FCodigoEstab, FFiltros.DataInicial, FFiltros.DataFinal});
  for (; !itens.Eof(); itens.Next()) {
    const TRegra regra = LerRegra(itens);
    const std::string ncm = itens["CODIGONCM"].AsString();
    const std::string atividade = AtividadeDaRegra(regra, itens, PerguntarNCM("GetCodAtividadeFabrica", "CodigoNCM", ncm).AsString());
    std::optional<double> aliquota;
    if (!ForaDaIncidencia(MesDoItem(itens), itens["CODIGOCFOP"].AsString(), atividade))
      aliquota = PerguntarNCM("GetAliquotaNCM", "CodigoNCM", ncm).AsFloat();
    cdsDados.Append();
    Copiar(itens, cdsDados,
           {"Movimento", "CodigoCFOP", "DescrCFOP", "CodigoPessoa", "ChaveLctoFis", "DataLctoFis", "NumeroNF", "Seq", "CodigoProduto", "CodigoNCM",
            "DescrProduto"});
    CalcularItem(itens, regra, atividade, aliquota);
  }
}

// "+ 0" ties a product to its line: else the database can pair all products of the company with all its postings first.
std::string TContribuicao::MontarSQLMovimento(int movimento) {
  const std::string filtro = PerguntarNCM("GetFiltoSQLNCM", "Campo", "P.CODIGONCM").AsString();
  const std::string ncm_incide = "(" + (filtro.empty() ? "1 = 0" : filtro) + ")";  // no option in force names any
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
      " STS.VALORSUBTRIBUT VLRSUBTRIBUT from LCTOFIS%1:sPRODUTO LP"
      " join LCTOFIS%1:s L on L.CODIGOEMPRESA = LP.CODIGOEMPRESA and L.CHAVELCTOFIS%1:s = LP.CHAVELCTOFIS%1:s and L.CODIGOESTAB = LP.CODIGOESTAB"
      " join PRODUTO P on P.CODIGOPRODUTO = LP.CODIGOPRODUTO and P.CODIGOEMPRESA = LP.CODIGOEMPRESA + 0"
      " join CFOPIMPOSTOCONTPATRONAL CP on LP.CODIGOCFOP = CP.CODIGOCFOP and LP.CODIGOEMPRESA + 0 = CP.CODIGOEMPRESA + 0"
      " and LP.CODIGOESTAB + 0 = CP.CODIGOESTAB + 0 and CP.CODIGOOPERACAOFIS between :pOpeFisInicial and :pOpeFisFinal%2:s"
      " join CFGOPERACAOCONTRIBUICAOPREV F on F.CODIGOOPERACAOFIS = CP.CODIGOOPERACAOFIS"
      " join CFOP CF on CF.CODIGOEMPRESA = L.CODIGOEMPRESA + 0 and CF.CODIGOESTAB = L.CODIGOESTAB + 0"
      " and CF.CODIGOCFOP = LP.CODIGOCFOP + 0"
      " left join LCTOFIS%1:sSUBTRIBUT STS on STS.CODIGOEMPRESA = LP.CODIGOEMPRESA and STS.CHAVELCTOFIS%1:s = LP.CHAVELCTOFIS%1:s"
      " and STS.SEQ = LP.SEQ and STS.CODIGOPRODUTO = LP.CODIGOPRODUTO"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab%3:s and L.DATALCTOFIS between :DataInicial and :DataFinal"
      " and F.DATAINICIAL <= :DataInicial and F.DATAFINAL >= :DataFinal and L.CANCELADA = '0'",
      {movimento, movimento == Entrada ? "ENT" : "SAI", CondicaoImpostos("CP"), condicoes});
}

// --- One item ---

Variant TContribuicao::PerguntarNCM(std::string_view pergunta, std::string_view chave, const Variant& valor) {
  ContPatronalNCM.SetChave(chave, valor);
  return ContPatronalNCM.Perguntar(pergunta);
}

// Since August 2012 other revenue stands under a common activity of its branch.
std::string TContribuicao::AtividadeDaRegra(const TRegra& regra, const TnClientDataSet& linha, const std::string& atividade) const {
  if (regra.Tipo == kReceitaDaAtividade || linha["DATALCTOFIS"].AsDateTime() < EncodeDate(2012, 8, 1)) return atividade;
  const std::string operacao = IntToStr(regra.Operacao);
  return InStrArray(operacao, FPrestServico) ? kOutrosServicos : InStrArray(operacao, FComercio) ? kOutroComercio : kOutraIndustria;
}

// Exports, and what the company's shares of revenue leave out.
bool TContribuicao::ForaDaIncidencia(const TMes& mes, const std::string& cfop, const std::string& atividade) {
  const bool outra_atividade = Contem(kOutrasAtividades, atividade);
  return EhCFOPExportacao(cfop) || (outra_atividade && mes.PercIncidente <= kPercentualPredominante) || mes.PercNIncidente > kPercentualPredominante;
}

void TContribuicao::CalcularItem(const TnClientDataSet& linha, const TRegra& regra, const std::string& atividade, std::optional<double> aliquota) {
  const double base = aliquota ? Avaliar(regra.BaseCalculo, linha) : 0;
  cdsDados["CodigoEmpresa"].SetValue(FCodigoEmpresa);
  cdsDados["CodigoEstab"].SetValue(FCodigoEstab);
  cdsDados["CodigoAtividade"].SetValue(atividade);
  cdsDados["ValorReceita"].SetValue(Avaliar(regra.Receita, linha));
  cdsDados["BaseCalculo"].SetValue(base);
  cdsDados["Aliquota"].SetValue(aliquota.value_or(0));
  cdsDados["ValorImposto"].SetValue(RoundValor(aliquota.value_or(0) / 100 * base));
  cdsDados.Post();
}

}  // namespace RptTotalContributionPensionProduct
