/*
 * Loads the amounts of the trade bills with a single query and hands them out bill by bill. The
 * report's parameters become an SQL condition, and the rows, one for each instalment and day of
 * payment, are folded into instalments and bills as they come, which relies on the order of the
 * query. Payments after the final date are left out and the situation is worked out anew, and then
 * settled instalments are dropped unless zero balances are wanted. Bills are filed and found by
 * the same key, and their sums are computed on request.
 */
#include "reports/conference/RptCheckBills/instalments.h"

#include "reports/shared/bills.h"

namespace RptCheckBills {

namespace {

struct TMapParcela {
  MAP_FIELDS(CODIGOEMPRESA, CODIGOESTAB, CODIGOPESSOA, CHAVEDUPLICATA, DATAVENCIMENTO, NUMEROPARCELA, DATAPGTO, VALORPARCELA, SITUACAO, VALORDESCONTO,
             VALORPAGO)
};

// The conditions use the aliases D and P of SQLParcelas and fit no other query.
std::string MontarFiltro(const TnrwBaseDll& report, const std::string& tipo) {
  const auto data = [&](const std::string& parametro, const std::string& comparacao) {
    // A blank date sets no limit on its side.
    const std::string texto = Trim(report.RepParam(parametro));
    return texto.empty() ? "" : " and D.DATALCTOFIS " + comparacao + " " + ValorParaSQL(StrToDate(texto));
  };
  // The company's condition has to come first: the others are appended straight to it, and those
  // on the dates begin with "and".
  return FilterInterval("P.CODIGOEMPRESA", report.RepParam("pCodigoEmpresa"), TInclusion::Codes, false) +
         FilterInterval("P.CODIGOESTAB", report.RepParam("pCodigoEstab"), TInclusion::Codes) +
         FilterInterval("P.CHAVEDUPLICATA" + tipo, report.RepParam("pChaveDuplicata" + tipo), TInclusion::Codes) +
         FilterInterval("P.NUMERODUPLICATA" + tipo, FiltroNumeroDuplicata(report.RepParam("pNumeroDuplicata" + tipo)), TInclusion::Texts) +
         FilterInterval("D.CODIGOPESSOA", report.RepParam("pCodigoPessoa"), TInclusion::Codes) + data("pDataInicial", ">=") +
         data("pDataFinal", "<=");
}

// A row for each instalment and day of payment. The keys of bills to pay are their supplier's.
std::string SQLParcelas(const std::string& tipo, const std::string& filtro) {
  // The type becomes part of table and column names, so the caller must have checked it, as
  // LerParametros does.
  const std::string tabela = "DUPLICATA" + tipo, chave = "CHAVEDUPLICATA" + tipo;
  const auto juntar = [&](const std::string& a, const std::string& b) {
    return a + ".CODIGOEMPRESA = " + b + ".CODIGOEMPRESA and " + a + ".CODIGOESTAB = " + b + ".CODIGOESTAB and " +
           (tipo == "Ent" ? a + ".CODIGOPESSOA = " + b + ".CODIGOPESSOA and " : "") + a + "." + chave + " = " + b + "." + chave;
  };
  // The left join keeps unpaid instalments, with null payment date and sums. Two payments of 30
  // and 20 on one day come as a single row of 50. PegarParcela needs this order: a bill's rows
  // together, an instalment's within them, and payments by date.
  return "select D.CODIGOEMPRESA, D.CODIGOESTAB, D.CODIGOPESSOA, D." + chave + " CHAVEDUPLICATA, P.DATAVENCIMENTO, P.NUMEROPARCELA, G.DATAPGTO," +
         " P.VALORPARCELA, P.SITUACAO, sum(G.VALORDESCONTO) VALORDESCONTO, sum(G.VALORPAGO) VALORPAGO from " + tabela + " D join " + tabela +
         "PARCELA P on " + juntar("D", "P") + " left join " + tabela + "PGTO G on " + juntar("P", "G") +
         " and P.NUMEROPARCELA = G.NUMEROPARCELA where " + filtro + " group by 1, 2, 3, 4, 5, 6, 7, 8, 9 order by 1, 2, 3, 4, 5, 6, 7";
}

}  // namespace

TSomas& TSomas::operator+=(const TSomas& outras) {
  Valor += outras.Valor;
  Pago += outras.Pago;
  Desconto += outras.Desconto;
  return *this;
}

TSomas TParcela::Somas() const {
  TSomas somas{.Valor = Valor, .Pago = {}, .Desconto = {}};
  // The value is passed as zero, so that the instalment's own is counted once however many
  // payments it has.
  for (const auto& [pago, desconto] : Pagamentos) somas += {{}, pago, desconto};
  return somas;
}

TSomas TDuplicata::Somas() const {
  TSomas somas;
  for (const TParcela& parcela : Parcelas) somas += parcela.Somas();
  return somas;
}

TDuplicatas::TDuplicatas(const TnrwBaseDll& report, const std::string& tipo, bool com_saldo_zero) : FTipo(tipo) {
  TnClientDataSet linhas = ExecutarSQL(SQLParcelas(tipo, MontarFiltro(report, tipo)));
  if (linhas.IsEmpty()) return;
  PegarParcela(linhas, StrToDate(report.RepParam("pDataFinal")));
  if (com_saldo_zero) return;
  // One can be settled though its payments don't cover it.
  for (auto& [chave, duplicata] : FDuplicatas)
    std::erase_if(duplicata.Parcelas, [](const TParcela& parcela) { return parcela.Situacao == Quitado || parcela.Somas().Saldo() <= Currency(); });
  // A bill left without instalments goes too, so Encontrar returns null for it and the report can
  // skip it.
  std::erase_if(FDuplicatas, [](const auto& duplicata) { return duplicata.second.Parcelas.empty(); });
}

TDuplicatas::TChave TDuplicatas::Chave(const TField& empresa, const TField& estab, const TField& pessoa, const TField& chave) const {
  // Bills to receive are joined without the party, so its place in the key is zero. Filing and
  // finding both go through here and can't differ.
  return {empresa.AsLargeInt(), estab.AsLargeInt(), FTipo == "Ent" ? pessoa.AsLargeInt() : 0, chave.AsLargeInt()};
}

// Payments after the final date count as not made: the instalment then stood as what was paid until then leaves it.
void TDuplicatas::PegarParcela(TnClientDataSet& linhas, TDateTime data_final) {
  const auto linha = MapearFields<TMapParcela>(linhas);
  for (; !linhas.Eof(); linhas.Next()) {
    TDuplicata& duplicata = FDuplicatas[Chave(linha.CODIGOEMPRESA, linha.CODIGOESTAB, linha.CODIGOPESSOA, linha.CHAVEDUPLICATA)];
    const int numero = linha.NUMEROPARCELA.AsInteger();
    // Comparing with the last instalment is enough, because the query keeps the rows of an
    // instalment together.
    if (duplicata.Parcelas.empty() || duplicata.Parcelas.back().Numero != numero) {
      duplicata.Parcelas.push_back({.Numero = numero,
                                    .Vencimento = linha.DATAVENCIMENTO.AsString(),
                                    .Valor = linha.VALORPARCELA.AsCurrency(),
                                    .Situacao = linha.SITUACAO.AsInteger(),
                                    .Pagamentos = {}});
    }
    TParcela& parcela = duplicata.Parcelas.back();
    const TPagamento pagamento{linha.VALORPAGO.AsCurrency(), linha.VALORDESCONTO.AsCurrency()};
    // Earlier payments are already in the list, as rows come by date. For an instalment of 100
    // with 60 paid in March and 40 in May, a final date in April gives a partial payment with 40
    // open, whatever SITUACAO says. A row without amounts adds no payment, so the list of an
    // unpaid instalment stays empty.
    if (linha.DATAPGTO.AsDateTime() > data_final)
      parcela.Situacao = parcela.Pagamentos.empty() ? Aberto : parcela.Somas().Saldo() > Currency() ? PagamentoParcial : Quitado;
    else if (pagamento.Pago != Currency() || pagamento.Desconto != Currency()) parcela.Pagamentos.push_back(pagamento);
  }
}

const TDuplicata* TDuplicatas::Encontrar(const TnClientDataSet& selecao) const {
  const auto duplicata =
      FDuplicatas.find(Chave(selecao["CODIGOEMPRESA"], selecao["CODIGOESTAB"], selecao["CODIGOPESSOA"], selecao["CHAVEDUPLICATA"]));
  // The pointer leads into the map and is valid as long as this object lives.
  return duplicata == FDuplicatas.end() ? nullptr : &duplicata->second;
}

}  // namespace RptCheckBills
