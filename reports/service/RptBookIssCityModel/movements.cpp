/*
 * Gathers what the book lists for one period from two data modules and three queries, and turns
 * their rows into plain records. SetListarServico belongs before Executar, which runs both
 * modules, stores the period and decides between accrual and cash basis. The listing methods rely
 * on that state: the queries take their key from the stored period, and CST lookups go through the
 * index that Executar sets. Saidas and LancarEntradas share one dataset and each sets its own
 * filter on it. Entradas collects posted and withheld entries under a common key and leaves their
 * matching to JuntarRetidas.
 */
#include "reports/service/RptBookIssCityModel/movements.h"

namespace RptBookIssCityModel {

namespace {

const TDateTime kInicioDaListagem = EncodeDate(2009, 1, 1);  // what is paid in a period can be as old as this

// The exits with withheld ISS whose CFOP is assessed with it.
std::string ConsultaSaidas(const std::string& valores, const std::string& pagamentos = {}, const std::string& data = "R.DATALCTOFIS") {
  // Correlated with R and used twice below, to pick a CFOP and to test that one of the lines is
  // assessed. The left join keeps lines whose CFOP is not registered eligible for the first use;
  // in the second, the condition on C rules them out.
  const std::string linhas =
      " from LCTOFISSAICFOP L left join CFOP C on C.CODIGOEMPRESA = L.CODIGOEMPRESA and C.CODIGOESTAB = L.CODIGOESTAB and C.CODIGOCFOP = L.CODIGOCFOP"
      " where L.CODIGOEMPRESA = R.CODIGOEMPRESA and L.CODIGOESTAB = R.CODIGOESTAB and L.CHAVELCTOFISSAI = R.CHAVELCTOFISSAI";
  // A subquery with max gives one CFOP for each withheld record, where a join with the lines would
  // repeat the record for every line. The comparison is of text: of 5933001 and 6933002 it yields
  // 6933.
  const std::string cfop = "(select max(substring(cast(L.CODIGOCFOP as varchar(10)) from 1 for 4))" + linhas + ") as CODIGOCFOP";
  // "is distinct from" also holds for null, so a document without a model or a cancellation mark
  // stays in the list. A plain <> would drop it. The text ends within its where clause, so a
  // caller can append an order by.
  return "select R.CHAVELCTOFISSAI, S.NUMERONF, S.NUMERONFFINAL, S.ESPECIENF, S.SERIENF, " + valores + ", " + cfop +
         " from LCTOFISSAIRETIDO R left join LCTOFISSAI S on S.CODIGOEMPRESA = R.CODIGOEMPRESA and S.CHAVELCTOFISSAI = R.CHAVELCTOFISSAI" +
         pagamentos + " where S.CDMODELO is distinct from '98' and S.CANCELADA is distinct from '1' and R.CODIGOEMPRESA = :CodigoEmpresa" +
         " and R.CODIGOESTAB = :CodigoEstab and " + data + " between :DataInicial and :DataFinal and exists (select 1" + linhas +
         " and C.APURAISSQNRET = 1)";
}

// 10 and 12 give "10  a  12"; 10 and 10, or 10 and 0, give "10".
std::string TextoNumero(const TField& inicial, const TField& final) {
  const std::string primeiro = inicial.AsString(), ultimo = final.AsString();
  return final.AsLargeInt() == 0 || ultimo == primeiro ? primeiro : primeiro + "  a  " + ultimo;
}

// An adjustment names its document in the observation: species, series, number, CFPS, CST and a further field, between
// blanks or semicolons. What reads otherwise is no document.
std::optional<TStrings> LerObservacao(const std::string& texto) {
  constexpr std::size_t kCampos = 6;
  // Starts with one empty field, so that back() is valid from the first character and the number
  // of fields is that of the separators plus one.
  TStrings campos(1);
  for (const char c : texto) {
    // This mark rejects the text wherever it comes before the end of the sixth field. What follows
    // that field is not read.
    if (c == '#') return std::nullopt;
    if (c != ' ' && c != ';') {
      campos.back() += c;
    } else {
      // The separator that closes the sixth field ends the reading, so free text may follow.
      // Otherwise each separator opens a new field, and two in a row leave an empty one:
      // "NF;;123;9201;0;x" has an empty series.
      if (campos.size() == kCampos) return campos;
      campos.emplace_back();
    }
  }
  // Reached when the text ends before a separator closes the sixth field. "NF 1 123" has three
  // fields and is no document.
  return campos.size() == kCampos ? std::optional(campos) : std::nullopt;
}

}  // namespace

// Both queries yield the same column names, because the amounts of the payment are renamed, so
// SaidasRetidas can read either in one loop. The inner join gives a row for each payment: an exit
// paid in two parts within the period appears twice, with the amount of each part.
TMovimentos::TMovimentos()
    : curSaidasRet(ConsultaSaidas("R.VALORISSQN, R.BASECALCULOISSQN"), "CHAVELCTOFISSAI"),
      curSaidasPagas(ConsultaSaidas("P.VALOR as VALORISSQN, P.BASECALCULO as BASECALCULOISSQN",
                                    " join LCTOFISSAIRETIDOPAGAMENTO P on P.CODIGOEMPRESA = R.CODIGOEMPRESA"
                                    " and P.CHAVELCTOFISSAI = R.CHAVELCTOFISSAI and P.TIPOIMPOSTO = 23",
                                    "P.DATAPAGAMENTO") +
                         " order by P.DATAPAGAMENTO, P.VALOR",
                     "CHAVELCTOFISSAI") {
  for (const auto nome : {"pSaida", "pListarISS", "pListarDadosPessoa", "pGerarChave", "pEntradaRet"}) FDMFisco.SetParam(nome, 1);
  for (const auto nome : {"pListarSaida", "pListarEntradaRet"}) FDMISS.SetParam(nome, 1);
}

// The flag and the two parameters must agree: the modules load the posted entries by the
// parameters, and Entradas reads them by the flag.
void TMovimentos::SetListarServico(bool listar) {
  FListarServico = listar;
  FDMFisco.SetParam("pEntrada", listar);
  FDMISS.SetParam("pListarEntrada", listar);
}

// The regime has to be known before the second module runs, since it decides how far back that
// listing starts.
void TMovimentos::Executar(const TPeriodo& periodo) {
  FPeriodo = periodo;
  FDMFisco.Executar(periodo.Empresa, periodo.Estab, periodo.Inicio, periodo.Fim);
  // The latest option by the end of the period; without one the ISS is due with the service.
  FRegimeCaixa = PegarValorCampo("OPCAOISSQN", "CONTROLARECEBIMENTO",
                                 Format("CODIGOEMPRESA = %d and CODIGOESTAB = %d and DATAISSQN <= %s order by DATAISSQN desc",
                                        {periodo.Empresa, periodo.Estab, ValorParaSQL(periodo.Fim)}))
                     .AsInteger() == 1;
  // SaidasRetidas looks up the CST of exits by payment date on a cash basis. With the start of the
  // report here, an exit issued earlier would have no row and would read "0".
  FDMISS.Executar(periodo.Empresa, periodo.Estab, FRegimeCaixa ? kInicioDaListagem : periodo.InicioRelatorio, periodo.Fim);
  // FindKey in PegarCST passes origin and key in this order.
  cdsAdic.SetIndexFieldNames("ORIGEM;CHAVELCTOFIS");
}

// --- Tax situation ---

std::optional<std::string> TMovimentos::PegarCST(const std::string& origem, std::int64_t chave) {
  // A missing column and a missing row both give no value. TextoCST tells them apart by testing
  // the column itself.
  const TField cst = cdsAdic.FindField("CST");
  if (!cst.IsBound() || !cdsAdic.FindKey({origem, chave})) return std::nullopt;
  // Passing through an integer drops leading zeros, so 01 reads "1".
  return IntToStr(cst.AsInteger());
}

// Three outcomes: the CST found, "0" where the column exists but the document has no row, and the
// caller's substitute where there is no column.
std::string TMovimentos::TextoCST(const std::string& origem, std::int64_t chave, const std::string& sem_coluna) {
  return cdsAdic.FindField("CST").IsBound() ? PegarCST(origem, chave).value_or("0") : sem_coluna;
}

// --- Documents ---

// The accounting value of a line is its own, not that of its document.
TDocumento TMovimentos::LerLancamento() {
  const TField& contabil = FLancamento.ValorContabilCFOP.IsBound() ? FLancamento.ValorContabilCFOP : FLancamento.ValorContabil;
  // Reads the current record of cdsLancamentos, so the caller must have positioned it. The CFOP
  // here is for display; matching uses the whole code in TEntrada.
  return {.Data = FLancamento.DataLctoFis.AsDateTime(),
          .Especie = FLancamento.EspecieNF.AsString(),
          .Serie = FLancamento.SerieNF.AsString(),
          .Numero = TextoNumero(FLancamento.NumeroNF, FLancamento.NumeroNFFinal),
          .Cancelada = FLancamento.Cancelada.AsInteger() == 1,
          .ContaCtbLivro = FLancamento.ContaCtbLivro.AsInteger(),
          .CFOP = QuatroDigitos(FLancamento.CodigoCFOP.AsString()),
          .CST = TextoCST(FLancamento.Origem.AsString(), FLancamento.ChaveLcto.AsLargeInt()),
          .Contabil = contabil.AsCurrency(),
          .Base = FLancamento.BaseImposto.AsCurrency(),
          .Aliquota = FLancamento.AliqImposto.AsCurrency(),
          .Imposto = FLancamento.ValorImposto.AsCurrency()};
}

// By date and number. The lines of a document that differ in their amounts alone are one.
std::vector<TDocumento> TMovimentos::Saidas() {
  std::vector<TDocumento> documentos;
  // Holds positions and not pointers, because the vector can move its elements as it grows.
  std::map<TStrings, std::size_t> posicoes;
  // The test for null is needed, as a comparison of null with 98 would not hold.
  cdsLancamentos.SetFilter("ORIGEM = 'B' and (CDMODELO is null or CDMODELO <> 98)");
  cdsLancamentos.SetIndexFieldNames("DATALCTOFIS;NUMERONF");
  for (cdsLancamentos.First(); !cdsLancamentos.Eof(); cdsLancamentos.Next()) {
    const TDocumento documento = LerLancamento();
    // Without a CST a line is not compared with others and is listed as it stands.
    if (const auto cst = PegarCST("B", FLancamento.ChaveLcto.AsLargeInt())) {
      // The key has whatever must agree for two lines to be one. Accounting value, base and tax
      // are left out, as these are added up. Lines of 100 and 50 at the same rate become one of
      // 150; at rates 2 and 5 they stay two.
      TStrings chave = {*cst, documento.Cancelada ? "cancelada" : "", FloatToStr(documento.Aliquota.AsFloat())};
      for (const TField& campo : {FLancamento.CodigoPessoa, FLancamento.SiglaEstado, FLancamento.CodigoMunic, FLancamento.DataLctoFis,
                                  FLancamento.EspecieNF, FLancamento.SerieNF, FLancamento.SubSerieNF, FLancamento.NumeroNF, FLancamento.CodigoCFOP})
        chave.push_back(campo.AsString());
      // The size is the position that the document gets if it is new, since it is then appended
      // below. If the key exists, emplace leaves the first position in place.
      const auto [posicao, nova] = posicoes.emplace(std::move(chave), documentos.size());
      if (!nova) {
        TDocumento& linha = documentos[posicao->second];
        linha.Contabil += documento.Contabil;
        linha.Base += documento.Base;
        linha.Imposto += documento.Imposto;
        continue;
      }
    }
    documentos.push_back(documento);
  }
  return documentos;
}

// The entries posted, and those with withheld ISS. One that is both shows what was withheld.
std::vector<TDocumento> TMovimentos::Entradas() {
  TEntradasPorChave entradas;
  // Without the posted lines each key has withheld entries alone, and these then stand for
  // themselves.
  if (FListarServico) LancarEntradas(entradas);
  const TConsulta& retida = curEntradasRet;
  // The key must have the same parts as in LancarEntradas, or the two sides would not meet.
  // Lancado is set to zero because its default would copy the accounting value, while the entry
  // does not stand for a posted line yet.
  for (curEntradasRet.Executar(Chave()); !curEntradasRet.Eof(); curEntradasRet.Next())
    entradas[{retida["DATALCTOFIS"].AsDateTime(), retida["CODIGOPESSOA"].AsInteger(), retida["NUMERONF"].AsLargeInt(), retida["ESPECIENF"].AsString(),
              retida["SERIENF"].AsString()}]
        .Retidas.push_back({.CFOP = retida["CODIGOCFOP"].AsLargeInt(), .Documento = LerEntradaRetida(), .Lancado = {}});
  return JuntarRetidas(std::move(entradas));
}

void TMovimentos::LancarEntradas(TEntradasPorChave& entradas) {
  cdsLancamentos.SetFilter("ORIGEM = 'A' and (CDMODELO is null or CDMODELO <> 98)");
  for (cdsLancamentos.First(); !cdsLancamentos.Eof(); cdsLancamentos.Next()) {
    // Documents without a number from one party on one day can share a map key. The posting key
    // then keeps them apart: receipts 501 and 502 remain two, while numbered documents have 0
    // here.
    const std::int64_t numero = FLancamento.NumeroNF.AsLargeInt();
    entradas[{FLancamento.DataLctoFis.AsDateTime(), FLancamento.CodigoPessoa.AsInteger(), numero, FLancamento.EspecieNF.AsString(),
              FLancamento.SerieNF.AsString()}]
        .Lancadas.push_back({.Recibo = numero == 0 ? FLancamento.ChaveLcto.AsLargeInt() : 0,
                             .CFOP = FLancamento.CodigoCFOP.AsLargeInt(),
                             .Documento = LerLancamento()});
  }
}

// Cancelada keeps its default, as JuntarRetidas derives it from the posted lines. The CST is
// looked up under the key of the withheld record, with an origin of its own.
TDocumento TMovimentos::LerEntradaRetida() {
  const TConsulta& retida = curEntradasRet;
  return {.Data = retida["DATALCTOFIS"].AsDateTime(),
          .Especie = retida["ESPECIENF"].AsString(),
          .Serie = retida["SERIENF"].AsString(),
          .Numero = retida["NUMERONF"].AsString(),
          .ContaCtbLivro = retida["CONTACTBLIVRO"].AsInteger(),
          .CFOP = QuatroDigitos(retida["CODIGOCFOP"].AsString()),
          .CST = TextoCST("C", retida["CHAVELCTOFISENTRETIDO"].AsLargeInt()),
          .Contabil = retida["VALORCONTABIL"].AsCurrency(),
          .Base = retida["BASECALCULOISSQN"].AsCurrency(),
          .Aliquota = retida["ALIQISSQN"].AsCurrency(),
          .Imposto = retida["VALORISSQN"].AsCurrency()};
}

// --- Withheld from exits, and adjustments ---

std::vector<TSaidaRetida> TMovimentos::SaidasRetidas() {
  TConsulta& retida = FRegimeCaixa ? curSaidasPagas : curSaidasRet;
  std::vector<TSaidaRetida> saidas;
  for (retida.Executar(Chave()); !retida.Eof(); retida.Next()) {
    const Currency valor = retida["VALORISSQN"].AsCurrency();
    // A record without an ISS amount is not listed, even if it has a base.
    if (valor == Currency()) continue;
    const std::string cfop = retida["CODIGOCFOP"].AsString();
    // Where the module has no CST column, the CFOP is shown in its place.
    saidas.push_back({.Especie = retida["ESPECIENF"].AsString(),
                      .Serie = retida["SERIENF"].AsString(),
                      .Numero = TextoNumero(retida["NUMERONF"], retida["NUMERONFFINAL"]),
                      .CFOP = cfop,
                      .CST = TextoCST("B", retida["CHAVELCTOFISSAI"].AsLargeInt(), cfop),
                      .Base = retida["BASECALCULOISSQN"].AsCurrency(),
                      .Valor = valor});
  }
  return saidas;
}

std::vector<TAjuste> TMovimentos::Ajustes() {
  std::vector<TAjuste> ajustes;
  // An observation that LerObservacao refuses leaves its adjustment out. The sixth field counts
  // for that test but is not kept.
  for (curAjustes.Executar(Chave()); !curAjustes.Eof(); curAjustes.Next())
    if (const auto campos = LerObservacao(curAjustes["OBSERVOUTRAOPERACAOFIS"].AsString()))
      ajustes.push_back({.Especie = campos->at(0),
                         .Serie = campos->at(1),
                         .Numero = campos->at(2),
                         .CFPS = campos->at(3),
                         .CST = campos->at(4),
                         .Valor = curAjustes["VALOROUTRAOPERACAOFIS"].AsCurrency()});
  return ajustes;
}

}  // namespace RptBookIssCityModel
