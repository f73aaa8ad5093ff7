/*
 * Builds the IPI movement of an establishment's products in a period. TkTaxListarMovimentoIPI
 * chooses between the provider that reads product lines and the one for the notes, and keeps
 * pointers to the datasets of the one it ran. The product provider composes its query with
 * Selecionar and copies the rows through Acrescentar into a dataset in memory. That holds the
 * CFOPs of both sides for the IPI register, and the documents of one side otherwise. Its index is
 * set after the rows are in.
 */
#include "reports/books/ipi/ipimovement.h"

#include <span>

#include "reports/shared/cancelledexit.h"

namespace {

// Serves both queries. What only one of them selects, such as VALORDESPESA or ALIQIMPOSTO, may be
// read only after that one.
struct TMapDados {
  MAP_FIELDS(ORIGEM, CODIGOCFOP, DESCRCFOP, ALIQIMPOSTO, APURAIPI, VALORTOTAL, BASECALCULOIPI, VALORIPI, ISENTASIPI, OUTRASIPI, VALORSUBTRIBUT,
             BASECALCULOSUBTRIBUT, VALORDESPESA, VLRFRETE, VLRSEGURO, VALORDESCONTO, ABATNAOTRIB)
};
struct TMapMovimento {
  MAP_FIELDS(ORIGEM, CODIGOESTAB, TIPOIMPOSTO, APURAIPI, CODIGOCFOP, VALORTOTAL, VALORCONTABIL, BASEIMPOSTO, VALORIMPOSTO, ISENTASIMPOSTO,
             OUTRASIMPOSTO, VALORSUBTRIBUT, BASECALCULOSUBTRIBUT, ALIQIMPOSTO)
};

constexpr const char* kSomasDoDocumento[] = {"VALORTOTAL",     "BASECALCULOIPI",      "VALORIPI", "ISENTASIPI", "OUTRASIPI",
                                             "VALORSUBTRIBUT", "BASECALCULOSUBTRIBUT"};
constexpr const char* kSomasDoCFOP[] = {"VALORTOTAL",   "BASECALCULOIPI", "VALORIPI",  "ISENTASIPI",    "OUTRASIPI",  "VALORSUBTRIBUT",
                                        "VALORDESPESA", "VLRFRETE",       "VLRSEGURO", "VALORDESCONTO", "ABATNAOTRIB"};

std::string Tabela(bool saida) { return saida ? "LCTOFISSAI" : "LCTOFISENT"; }

// Sums the product lines of one side's ICMS postings over the grouped columns. A line stored without a rate is one of rate 0,
// and counts once, however many rows its CFOP has at that rate. Those of a cancelled exit have no amounts.
std::string Selecionar(bool saida, const std::string& grupos, std::span<const char* const> valores, const std::string& origem = {}) {
  // Each sum takes its column's name as alias, by which TMapDados finds it, and begins with a
  // comma; so `grupos` must end without one, and `origem` with one.
  std::string somas;
  for (const std::string valor : valores) somas += ", sum(" + (saida ? ValorDaSaida("LP." + valor, "S") : "LP." + valor) + ") " + valor;
  const std::string tabela = Tabela(saida), chave = "CHAVE" + tabela;
  // The distinct rows keep the join from doubling: without them, a row of TIPOIMPOSTO 1 and one of
  // 3 at the same CFOP and rate would make a product line of 100 count as 200.
  return "select " + origem + grupos + somas + " from (select distinct CODIGOEMPRESA, CODIGOESTAB, " + chave +
         ", CODIGOCFOP, coalesce(ALIQIMPOSTO, 0) ALIQIMPOSTO from " + tabela +
         "CFOP where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
         " and DATALCTOFIS between :pDataInicial and :pDataFinal and TIPOIMPOSTO in (1, 3)) L join " +
         tabela + "PRODUTO LP on LP.CODIGOEMPRESA = L.CODIGOEMPRESA and LP.CODIGOESTAB = L.CODIGOESTAB and LP." + chave + " = L." + chave +
         " and LP.CODIGOCFOP = L.CODIGOCFOP and coalesce(LP.ALIQICMS, 0) = L.ALIQIMPOSTO" +
         (saida ? " left join LCTOFISSAI S on S.CODIGOEMPRESA = L.CODIGOEMPRESA and S.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI" : "") +
         " join CFOP C on C.CODIGOEMPRESA = LP.CODIGOEMPRESA and C.CODIGOESTAB = LP.CODIGOESTAB and C.CODIGOCFOP = LP.CODIGOCFOP group by " + grupos;
}

// In the order in which the parameters first appear in the query. The union of both sides names
// them twice and still gets one set.
std::vector<Variant> Valores(const TPedidoMovimentoIPI& pedido) {
  return {pedido.CodigoEmpresa, pedido.CodigoEstab, pedido.DataInicial, pedido.DataFinal};
}

// Starts a movement row. What it shows as IPI follows from the CFOP: without assessment all is "others".
void Acrescentar(TnClientDataSet& tabela, const TMapMovimento& movimento, const TMapDados& dados, int estab, const std::string& cfop,
                 const Variant& outras) {
  // The row stays open, so that the caller can fill its own columns; the caller must post it.
  tabela.Append();
  movimento.CODIGOESTAB.SetValue(estab);
  movimento.TIPOIMPOSTO.SetValue(kIPI);
  movimento.CODIGOCFOP.SetValue(cfop);
  // Without assessment this is the only amount set here, and base and exempt stay unset: a value
  // of 100 shows as 100 in others.
  if (dados.APURAIPI.AsInteger() != 1) return movimento.OUTRASIMPOSTO.SetValue(outras);
  movimento.VALORTOTAL.SetValue(dados.VALORTOTAL.Value());
  movimento.BASEIMPOSTO.SetValue(dados.BASECALCULOIPI.Value());
  movimento.VALORIMPOSTO.SetValue(dados.VALORIPI.Value());
  movimento.ISENTASIMPOSTO.SetValue(dados.ISENTASIPI.Value());
  movimento.OUTRASIMPOSTO.SetValue(dados.OUTRASIPI.Value());
}

}  // namespace

void TkTaxListarMovimentoIPI::Executar(const TPedidoMovimentoIPI& pedido) {
  // Generic because the two providers are different types; both must offer Executar,
  // CdsMovimentoIPI and CdsCFOP.
  const auto listar = [&](auto& fonte) {
    fonte.Executar(pedido);
    FCdsMovimentoIPI = &fonte.CdsMovimentoIPI();
    FCdsCFOP = &fonte.CdsCFOP();
  };
  if (pedido.IPIDetalhamento || !pedido.EhLivroIPI) listar(FDPListarMovimentoIPIProdutos);
  else listar(FDPListarMovimentoIPINotas);
}

void TkTaxDPListarFisTotalMovimentoIPI::Executar(const TPedidoMovimentoIPI& pedido) {
  constexpr std::pair<const char*, int> kOpcoes[] = {{"pListarICMS", 0},  {"pListarIPI", 1},   {"pListarSubTribut", 0}, {"pListarPISCOFINS", 0},
                                                     {"pListarCompl", 0}, {"pTotalEstado", 0}, {"pTotalCFOP", 1},       {"pListarDadosPessoa", 0},
                                                     {"pEntrada", 1},     {"pSaida", 1},       {"pEntradaRet", 0},      {"pSaidaRet", 0},
                                                     {"pListarISS", 0}};
  // Comes before the options, which a later reset would undo. Those that are not wanted are set to
  // 0 outright: what remains is IPI, totalled by CFOP, for entries and exits.
  FDMFisco.ReiniciarParametros();
  for (const auto& [opcao, valor] : kOpcoes) FDMFisco.SetParam(opcao, valor);
  FDMFisco.SetParam("pDetalharIPI", pedido.IPIOutras);
  FDMFisco.Executar(pedido.CodigoEmpresa, pedido.CodigoEstab, pedido.DataInicial, pedido.DataFinal);
}

void TkTaxDPListarMovimentoIPIProduto::Executar(const TPedidoMovimentoIPI& pedido) {
  if (pedido.EhLivroIPI) ListarCFOPs(pedido);
  else ListarDocumentos(pedido);
}

void TkTaxDPListarMovimentoIPIProduto::ListarDocumentos(const TPedidoMovimentoIPI& pedido) {
  const std::string chave = "CHAVE" + Tabela(pedido.EhSaida);
  std::vector<TFieldDef> colunas = {{"ORIGEM", ftString, 1},     {"CODIGOESTAB", ftInteger},       {chave, ftLargeint},
                                    {"TIPOIMPOSTO", ftInteger},  {"APURAIPI", ftInteger},          {"CODIGOCFOP", ftInteger},
                                    {"VALORTOTAL", ftFloat},     {"VALORCONTABIL", ftFloat},       {"BASEIMPOSTO", ftFloat},
                                    {"VALORIMPOSTO", ftFloat},   {"ISENTASIMPOSTO", ftFloat},      {"OUTRASIMPOSTO", ftFloat},
                                    {"VALORSUBTRIBUT", ftFloat}, {"BASECALCULOSUBTRIBUT", ftFloat}};
  if (pedido.QuebrarPorAliquota) colunas.push_back({"ALIQIMPOSTO", ftFloat});
  // The last run's index can name the key of the other side, a column that the new structure
  // lacks.
  FCdsMovimentoIPI.SetIndexFieldNames("");
  FCdsMovimentoIPI.CreateDataSet(colunas);

  // For exits the rate splits the groups even when the request does not ask for it, so one exit
  // and CFOP can fill several rows with the same key.
  const std::string aliquota = pedido.QuebrarPorAliquota || pedido.EhSaida ? " L.ALIQIMPOSTO," : "";
  curDados.SetSQL(Selecionar(pedido.EhSaida, "LP." + chave + ", LP.CODIGOCFOP, C.DESCRCFOP," + aliquota + " C.APURAIPI", kSomasDoDocumento));
  curDados.Executar(Valores(pedido));
  const auto dados = MapearFields<TMapDados>(curDados);
  const auto movimento = MapearFields<TMapMovimento>(FCdsMovimentoIPI);
  // The key's name depends on the side, so it is not among the mapped fields.
  const TField de = curDados[chave], para = FCdsMovimentoIPI[chave];
  for (; !curDados.Eof(); curDados.Next()) {
    Acrescentar(FCdsMovimentoIPI, movimento, dados, pedido.CodigoEstab, dados.CODIGOCFOP.AsString(), dados.VALORTOTAL.Value());
    para.SetValue(de.Value());
    movimento.APURAIPI.SetValue(dados.APURAIPI.Value());
    // These are set whatever the CFOP, since Acrescentar returns early where there is no
    // assessment. So VALORIMPOSTO holds the products' IPI even then.
    movimento.VALORCONTABIL.SetValue(dados.VALORTOTAL.Value());
    movimento.VALORIMPOSTO.SetValue(dados.VALORIPI.Value());
    movimento.VALORSUBTRIBUT.SetValue(dados.VALORSUBTRIBUT.Value());
    movimento.BASECALCULOSUBTRIBUT.SetValue(dados.BASECALCULOSUBTRIBUT.Value());
    if (pedido.QuebrarPorAliquota) movimento.ALIQIMPOSTO.SetValue(dados.ALIQIMPOSTO.Value());
    FCdsMovimentoIPI.Post();
  }
  FCdsMovimentoIPI.SetIndexFieldNames(chave + ";CODIGOCFOP" + (pedido.QuebrarPorAliquota ? ";ALIQIMPOSTO" : ""));
}

void TkTaxDPListarMovimentoIPIProduto::ListarCFOPs(const TPedidoMovimentoIPI& pedido) {
  FCdsMovimentoIPI.SetIndexFieldNames("");
  FCdsMovimentoIPI.CreateDataSet({{"ORIGEM", ftString, 1},
                                  {"CODIGOESTAB", ftInteger},
                                  {"TIPOIMPOSTO", ftInteger},
                                  {"CODIGOCFOP", ftInteger},
                                  {"VALORTOTAL", ftFloat},
                                  {"VALORCONTABIL", ftFloat},
                                  {"BASEIMPOSTO", ftFloat},
                                  {"VALORIMPOSTO", ftFloat},
                                  {"ISENTASIMPOSTO", ftFloat},
                                  {"OUTRASIMPOSTO", ftFloat}});
  FCdsCFOP.CreateDataSet({{"CODIGOESTAB", ftInteger}, {"CODIGOCFOP", ftFloat}, {"DESCRCFOP", ftString, 50}});
  // Needed by FindKey in the loop, which looks for establishment and CFOP in this order.
  FCdsCFOP.SetIndexFieldNames("CODIGOESTAB;CODIGOCFOP");

  const auto lado = [](bool saida) {
    const std::string origem = std::string("cast( ('") + (saida ? "B" : "A") + "') as varChar(1)) ORIGEM, ";
    return Selecionar(saida, "LP.CODIGOCFOP, C.DESCRCFOP, C.APURAIPI", kSomasDoCFOP, origem);
  };
  // The columns are counted: ORIGEM, then CODIGOCFOP. So entries, marked A, come before exits,
  // marked B, and this order decides which CFOP is the first to give a name.
  curDados.SetSQL(lado(false) + " UNION ALL " + lado(true) + " order by 1, 2");
  curDados.Executar(Valores(pedido));
  const auto dados = MapearFields<TMapDados>(curDados);
  const auto movimento = MapearFields<TMapMovimento>(FCdsMovimentoIPI);
  for (; !curDados.Eof(); curDados.Next()) {
    // The value of the operation before IPI: 1000 of products, 50 of substitution tax, 20 of
    // expenses, 10 of freight and a discount of 30 make 1050. With an IPI of 100, VALORCONTABIL is
    // 1150.
    const Currency sem_ipi = dados.VALORTOTAL.AsCurrency() + dados.VALORSUBTRIBUT.AsCurrency() + dados.VALORDESPESA.AsCurrency() +
                             dados.VLRFRETE.AsCurrency() + dados.VLRSEGURO.AsCurrency() -
                             (dados.VALORDESCONTO.AsCurrency() + dados.ABATNAOTRIB.AsCurrency());
    // CFOPs that share these digits keep separate rows in the movement; only the table of names
    // joins them.
    const std::string cfop = QuatroDigitos(dados.CODIGOCFOP.AsString());
    Acrescentar(FCdsMovimentoIPI, movimento, dados, pedido.CodigoEstab, cfop, sem_ipi);
    movimento.ORIGEM.SetValue(dados.ORIGEM.Value());
    movimento.VALORCONTABIL.SetValue(sem_ipi + dados.VALORIPI.AsCurrency());
    FCdsMovimentoIPI.Post();
    // The first CFOP of those with the same four digits names them all.
    if (!FCdsCFOP.FindKey({pedido.CodigoEstab, cfop})) FCdsCFOP.AppendRecord({pedido.CodigoEstab, cfop, dados.DESCRCFOP.Value()});
  }
  FCdsMovimentoIPI.SetIndexFieldNames("ORIGEM;CODIGOCFOP");
}
