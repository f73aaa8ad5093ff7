// Federal taxes withheld from entries and exits, as long as they wait to be assessed or credited, and the federal
// debts that come of withholdings and of the instalment programmes.
#include "reports/closing/RptMapClosingMonthly/blocks.h"
#include "reports/closing/RptMapClosingMonthly/operations.h"

namespace RptMapClosingMonthly {

namespace {

// --- Documents ---

// The codes by which withholdings name their tax; columns of the database carry its name. An exit
// lists them in this order.
struct TImpostoRetido {
  int Codigo;
  // Also spliced into column names, as in VALORCOFINS and SITUACAOCOFINS, so it has to keep the
  // database's spelling.
  const char* Nome;
};
constexpr TImpostoRetido kImpostosRetidos[] = {{25, "COFINS"}, {26, "CSLL"}, {20, "IRRF"}, {24, "PIS"}};

// Serves entries and exits alike. The query for the exits renames its key and its date to
// CHAVELCTOFIS and DATA to fit this map.
struct TMapRetido {
  MAP_FIELDS(CHAVELCTOFIS, DATA, CODIGOPESSOA, NUMERONF, ESPECIENF, SERIENF, VALORCONTABIL)
};

void IniciarRetidos(TMapa& mapa, std::string_view subtitulo, const char* pessoa) {
  mapa.Impressora.IniciarBloco(subtitulo, {26, {{"CTipo", pessoa}, {"pValorCtb", "Valor Contábil"}}});
}

// The tax and its value come apart from `linha`, since an entry has them in TIPOIMPOSTO and VALOR
// while an exit has a column for each tax. The document number is padded to six digits: 123 prints
// as 000123.
void ImprimirRetido(TMapa& mapa, const TMapRetido& linha, const std::string& pessoa, const std::string& imposto, const TField& valor) {
  mapa.Impressora.ImprimirValores(
      27, {linha.CHAVELCTOFIS.AsString(), pessoa, linha.DATA.AsString(), Format("%.6d", {linha.NUMERONF.AsInteger()}), linha.ESPECIENF.AsString(),
           linha.SERIENF.AsString(), Dinheiro(linha.VALORCONTABIL.AsFloat()), imposto, Dinheiro(valor.AsFloat())});
}

// `pessoas` stands on the party.
std::string Pessoa(const TMapRetido& linha, const TnClientDataSet& pessoas) {
  return linha.CODIGOPESSOA.AsString() + "  " + pessoas["NOMEPESSOA"].AsString();
}

void ImprimirEntradasRetidasNaoApuradas(TMapa& mapa) {
  TnDMPowerParam& provedor = mapa.ExecutarProvedor("TkTaxDPListarImpostoRetido", {{"pEntrada", 1},
                                                                                  {"pSaida", 0},
                                                                                  {"pImposto", 0},
                                                                                  {"pLctoFisRetido", 0},
                                                                                  {"pDataInicial", mapa.FDataInicial},
                                                                                  {"pDataFinal", mapa.FDataFinal},
                                                                                  {"pCodigoEmpresa", mapa.FCodigoEmpresa},
                                                                                  {"pCodigoEstab", mapa.FCodigoEstab}});
  TnClientDataSet& retidos = provedor.FindComponent("cdsDados");
  if (retidos.IsEmpty()) return;
  // Keeps the taxes withheld from one posting together, as the provider gives a row for each tax.
  retidos.SetIndexFieldNames("CHAVELCTOFIS;NUMERONF;ESPECIENF;SERIENF;DATA");
  TnClientDataSet& pessoas = provedor.FindComponent("cdsPessoa");
  // The index by which FindKey looks up the supplier in the loop below.
  pessoas.SetIndexFieldNames("CODIGOPESSOA");
  const auto linha = MapearFields<TMapRetido>(retidos);
  // Fetched once before the loop; the fields follow the cursor of retidos.
  const TField tipo = retidos["TIPOIMPOSTO"], valor = retidos["VALOR"];
  IniciarRetidos(mapa, "IMPOSTOS FEDERAIS - ENTRADAS RETIDAS NÃO APURADAS NO PERÍODO", "Fornecedor");
  // The four codes are distinct, so a row prints at most one line, and a tax outside the table
  // prints none. A supplier that isn't found leaves the party blank but keeps the line.
  for (retidos.First(); !retidos.Eof(); retidos.Next())
    for (const auto& [codigo, nome] : kImpostosRetidos)
      if (codigo == tipo.AsInteger())
        ImprimirRetido(mapa, linha, pessoas.FindKey({linha.CODIGOPESSOA.Value()}) ? Pessoa(linha, pessoas) : "", nome, valor);
  mapa.Impressora.FinalizarBloco();
}

// The exits of all time with a tax that isn't credited yet. Each tax has a column: what was withheld less what has been
// credited of it, and null where nothing waits.
TnClientDataSet& AbrirSaidasRetidasNaoCreditadas(TMapa& mapa) {
  // Both lists are built from the same condition: it makes a tax's column null when nothing waits,
  // and joined by "or" it selects the exits where at least one tax waits.
  TStrings valores, esperam;
  for (const auto& [codigo, nome] : kImpostosRetidos) {
    // A null value or situation doesn't satisfy the condition, so such a tax counts as not
    // waiting.
    esperam.push_back(Format("(R.VALOR%s > 0 and R.SITUACAO%s in (1, 2))", {nome, nome}));
    // With 100 withheld and credits of 30 and 20 the column holds 50. Without credits the sum is
    // null, and coalesce turns it into zero; otherwise the whole difference would become null.
    valores.push_back(
        Format(", case when %s then cast(R.VALOR%s - coalesce((select sum(PG.VALOR) from LCTOFISSAIRETIDOPAGAMENTO PG where PG.CODIGOEMPRESA ="
               " L.CODIGOEMPRESA and PG.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI and PG.TIPOIMPOSTO = %d), 0) as numeric(14,2)) end %s",
               {esperam.back(), nome, codigo, nome}));
  }
  // The left join keeps exits whose party isn't registered, and "is distinct from" keeps those
  // with a null CANCELADA. The query reaches to FCompetFinal, so the caller still has to cut the
  // rows at its own final date.
  return mapa.DoEstab.Consultar(
      "select R.CHAVELCTOFISSAI CHAVELCTOFIS, L.DATALCTOFIS, R.DATALCTOFIS DATA, L.CODIGOPESSOA, P.NOMEPESSOA, L.NUMERONF, L.ESPECIENF,"
      " L.SERIENF, L.VALORCONTABIL" +
          Join(valores, "") +
          " from LCTOFISSAI L join LCTOFISSAIRETIDO R on R.CODIGOEMPRESA = L.CODIGOEMPRESA and R.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
          " left join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab"
          " and L.DATALCTOFIS <= :pDataFinal and L.CANCELADA is distinct from '1' and (" +
          Join(esperam, " or ") + ") order by 1",
      {mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FCompetFinal});
}

void ImprimirSaidasRetidasNaoCreditadas(TMapa& mapa) {
  TnClientDataSet& retidos = AbrirSaidasRetidasNaoCreditadas(mapa);
  const auto linha = MapearFields<TMapRetido>(retidos);
  const TField lancamento = retidos["DATALCTOFIS"];
  std::vector<std::pair<const char*, TField>> valores;
  // Pairs each tax with its column once, in the order of kImpostosRetidos, so the loop needs no
  // search by name.
  for (const auto& imposto : kImpostosRetidos) valores.emplace_back(imposto.Nome, retidos[imposto.Nome]);
  IniciarRetidos(mapa, "IMPOSTOS FEDERAIS - SAÍDAS RETIDAS NÃO CREDITADAS NO PERÍODO", "Cliente");
  for (; !retidos.Eof(); retidos.Next()) {
    // Skips rather than stops, because the rows are ordered by key, not by date, and earlier exits
    // may follow. The date tested is that of the exit; the one printed is that of the withholding.
    if (lancamento.AsDateTime() > mapa.FDataFinal) continue;
    // Null, not zero, marks a tax that doesn't wait. One with 100 withheld and 100 credited whose
    // situation is still 1 or 2 prints with zero.
    for (const auto& [imposto, valor] : valores)
      if (!valor.IsNull()) ImprimirRetido(mapa, linha, Pessoa(linha, retidos), imposto, valor);
  }
  mapa.Impressora.FinalizarBloco();
}

// --- Federal debts ---

void ImprimirDebitosFederais(TMapa& mapa, std::string_view subtitulo, const std::string& condicao) {
  // `condicao` is a subquery that refers to the debt by the alias D. Using exists lists a debt
  // once even if several withholdings belong to it, which a join would repeat. A null FORMADEBITO
  // passes the test, and both dates of the period are included.
  auto debitos = ExecutarSQL(
      "select D.CODIGOIMPOSTO, D.VARIACAOIMPOSTO, D.DATALCTOCTR, D.DATAFINAL, D.DATAVENCIMENTO, D.VALORDEBITO"
      " from DEBITOFEDERAL D where D.CODIGOEMPRESA = :pCodigoEmpresa and D.CODIGOESTAB = :pCodigoEstab"
      " and D.FORMADEBITO is distinct from 1 and D.DATAFINAL between :pDataInicial and :pDataFinal and exists (" +
          condicao + ") order by D.DATALCTOCTR, D.CODIGOIMPOSTO, D.VARIACAOIMPOSTO, D.VALORDEBITO",
      {mapa.FCodigoEmpresa, mapa.FCodigoEstab, mapa.FDataInicial, mapa.FDataFinal});
  mapa.Impressora.IniciarBloco(subtitulo);
  ImprimirDebitos(mapa, debitos);
  mapa.Impressora.FinalizarBloco();
}

}  // namespace

// The calls fix the order of the four blocks. The two blocks of debts differ in title and in the
// condition that ties a debt to its source; that condition must use the alias D of
// ImprimirDebitosFederais.
void ImprimirImpostosRetidos(TMapa& mapa) {
  ImprimirEntradasRetidasNaoApuradas(mapa);
  ImprimirDebitosFederais(mapa, "IMPOSTOS FEDERAIS - RETENÇÕES APURADAS PELAS ENTRADAS",
                          "select 1 from LCTOFISENTRETIDODEBITOFED R where R.CODIGOEMPRESA = D.CODIGOEMPRESA"
                          " and R.CODIGOESTAB = D.CODIGOESTAB and R.CHAVEDEBITOFED = D.CHAVEDEBITOFED");
  ImprimirSaidasRetidasNaoCreditadas(mapa);
  ImprimirDebitosFederais(mapa, "IMPOSTOS FEDERAIS - REFIS/PAES",
                          "select 1 from IMPOSTO I where I.CODIGOIMPOSTO = D.CODIGOIMPOSTO and I.VARIACAOIMPOSTO = D.VARIACAOIMPOSTO"
                          " and I.CODIGOGRUPOIMPOSTO = '1.92'");
}

}  // namespace RptMapClosingMonthly
