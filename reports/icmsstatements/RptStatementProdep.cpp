// PRODEP statement: the postings with and without the incentive, line by line or as one line for each movement.
#include <utility>

#include "reports/icmsstatements/prodep.h"
#include "reports/shared/cancelledexit.h"

namespace RptStatementProdep {

enum { Entradas = 1, Saidas = 2, Ambos = 3 };  // pMovimento
enum { Analitico = 1, Sintetico = 2 };         // pModelo; any other shows the totals alone
// Values of INDESPECIAL. Other codes can occur, and LerLinha decides where they count.
constexpr const char *kNaoIncentivada = "01", *kIncentivada = "02";
constexpr int kNordeste = 2;
constexpr int kTitulo = 12, kTotalEntradas = 13, kFimEntradas = 15, kTotalSaidas = 14;

// Values and ICMS: without the incentive, with it, and those of customers outside the Northeast. Entries have the first
// four.
using TRecTotal = std::array<Currency, 6>;
using TNomes = std::span<const char* const>;
// Names and values pair up by position, in the order of TRecTotal. The spelling differs between
// entries and exits and must stay as the report has it.
constexpr const char* kValoresEntrada[] = {"pNIncentivadas", "pValorICMSNInc", "pIncentivas", "pValorICMSInc"};
constexpr const char* kValoresSaida[] = {"pNIncentivadas", "pValorICMSNInce", "pIncentivadas", "pValorICMSInc", "pIncentForaNE", "pVlrICMS"};
constexpr const char* kTotais[] = {"pTotalNIncent", "pTotalICMSNIncent", "pTotalIncent", "pValorICMSInc", "pTotalIncentForaNE", "pTotalVlrICMS"};

struct TMovimento {
  int Tipo;
  const char* Titulo;
  int Cabecalho, Linha;
  TNomes Valores;
};
// The order of the table is the order of printing: entries before exits.
constexpr TMovimento kMovimentos[] = {{Entradas, "Entradas", 8, 9, kValoresEntrada}, {Saidas, "Saídas", 10, 11, kValoresSaida}};

// Shares the value of each document out over its product lines, in their order.
class TRateio {
 public:
  // What falls on the line by its total. The document's last line takes the rest.
  Currency Parte(const TnClientDataSet& linha) {
    // With a document of 90.00 and product lines of 60.00 and 40.00, the first gets 90 * 60 / 100
    // = 54.00 and the last 90 - 54 = 36.00.
    const Currency documento = linha["VALORCONTABIL"].AsCurrency();
    // Taking the rest makes the parts add up to the document in spite of rounding. The exchange
    // also sets the sum back to zero for the next document, so the last line of each one must pass
    // through here.
    if (linha["SEQ"].AsInteger() == linha["ULTIMASEQ"].AsInteger()) return documento - std::exchange(FDistribuido, {});
    const Currency parte(RoundValor(Dividir(documento.AsFloat() * linha["VALORTOTAL"].AsFloat(), linha["TOTALPRODUTOS"].AsFloat())));
    FDistribuido += parte;
    return parte;
  }

 private:
  Currency FDistribuido;  // on the lines of the document so far
};

// For each period ImprimirPeriodo loads a movement and hands it to ImprimirMovimento, which shares
// out the document values, sorts each line into the six amounts with LerLinha and sums them. The
// model decides whether lines, totals or one summed line are printed.
class TRptStatementProdep : public TDemonstrativoProdep {
 public:
  using TDemonstrativoProdep::TDemonstrativoProdep;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }

 private:
  void LerParametros() override;
  void ImprimirPeriodo(const TDatasPeriodo& periodo) override;
  TnClientDataSet CarregarDados(const TMovimento& movimento, const TDatasPeriodo& periodo) const;
  void ImprimirMovimento(const TMovimento& movimento, TnClientDataSet& curDados) const;
  TRecTotal LerLinha(const TnClientDataSet& linha, Currency valor, const TMovimento& movimento) const;
  void ImprimirTotal(const TMovimento& movimento, const TRecTotal& total) const;
  void Mostrar(TNomes nomes, const TRecTotal& valores) const;
  void Limpar(TNomes nomes) const;

  int FMovimento = 0, FModelo = 0;
  bool FSaidasEmOutraPagina = false;
};

void TRptStatementProdep::LerParametros() {
  FMovimento = RepParamInteger("pMovimento");
  FModelo = RepParamInteger("pModelo");
  // When set, the page ends after the total of the entries, whatever the parameter's name
  // suggests.
  FSaidasEmOutraPagina = RepParamBoolean("pMesmaPagina");
}

void TRptStatementProdep::ImprimirPeriodo(const TDatasPeriodo& periodo) {
  for (const TMovimento& movimento : kMovimentos) {
    if (FMovimento != movimento.Tipo && FMovimento != Ambos) continue;
    TnClientDataSet curDados = CarregarDados(movimento, periodo);
    // A movement without rows prints nothing, not even its title.
    if (!curDados.IsEmpty()) ImprimirMovimento(movimento, curDados);
  }
}

// All product lines of the documents that have one in the programme: a document's value is shared out over all of them. A
// cancelled exit is one without amounts.
TnClientDataSet TRptStatementProdep::CarregarDados(const TMovimento& movimento, const TDatasPeriodo& periodo) const {
  const bool saidas = movimento.Tipo == Saidas;
  const auto valor = [&](const std::string& coluna) { return saidas ? ValorDaSaida(coluna) : coluna; };
  // The window functions see every product line of a document, because the exists clause chooses
  // documents and not lines. A line outside the programme comes with a null SEQPRODEP. TRateio
  // needs the order by document and SEQ. The region is selected for exits alone.
  return ExecutarSQL(
      Format("select %3:s VALORCONTABIL, L.CHAVELCTOFIS%0:s CHAVELCTOFIS, LP.SEQ, P.SEQ SEQPRODEP, P.INDESPECIAL, %4:s VALORICMS, LP.VALORTOTAL,"
             " sum(LP.VALORTOTAL) over (partition by L.CHAVELCTOFIS%0:s) TOTALPRODUTOS,"
             " max(LP.SEQ) over (partition by L.CHAVELCTOFIS%0:s) ULTIMASEQ%1:s"
             " from LCTOFIS%0:s L"
             " join LCTOFIS%0:sPRODUTO LP on LP.CODIGOEMPRESA = L.CODIGOEMPRESA and LP.CHAVELCTOFIS%0:s = L.CHAVELCTOFIS%0:s"
             " left join LCTOFIS%0:sPRODUTOPRODEP P on P.CODIGOEMPRESA = LP.CODIGOEMPRESA"
             " and P.CHAVELCTOFIS%0:s = LP.CHAVELCTOFIS%0:s and P.SEQ = LP.SEQ%2:s"
             " where L.CODIGOEMPRESA = :PCODIGOEMPRESA and L.CODIGOESTAB = :PCODIGOESTAB"
             " and L.DATALCTOFIS between :PDATAINI and :PDATAFIM"
             " and exists (select 1 from LCTOFIS%0:sPRODUTOPRODEP PD"
             " where PD.CODIGOEMPRESA = L.CODIGOEMPRESA and PD.CHAVELCTOFIS%0:s = L.CHAVELCTOFIS%0:s)"
             " order by L.CHAVELCTOFIS%0:s, LP.SEQ",
             {saidas ? "SAI" : "ENT", saidas ? ", ES.REGIAOGEOGR" : "",
              saidas ? " left join PESSOA PE on PE.CODIGOPESSOA = L.CODIGOPESSOA left join ESTADO ES on ES.SIGLAESTADO = PE.SIGLAESTADO" : "",
              valor("L.VALORCONTABIL"), valor("LP.VALORICMS")}),
      {FCodigoEmpresa, FCodigoEstab, periodo.Inicial, periodo.Final});
}

void TRptStatementProdep::ImprimirMovimento(const TMovimento& movimento, TnClientDataSet& curDados) const {
  // Some names are shared by entries and exits, so values left from an earlier movement are
  // emptied before the titles print.
  Limpar(movimento.Valores);
  RepParam("pChaveLcto", "");
  RepParam("pMovimento", movimento.Titulo);
  ImprimirComSeguinte(kTitulo);
  ImprimirComSeguinte(movimento.Cabecalho);
  TRecTotal total;
  TRateio rateio;
  for (; !curDados.Eof(); curDados.Next()) {
    const Currency valor = rateio.Parte(curDados);
    if (curDados["SEQPRODEP"].IsNull()) continue;
    const TRecTotal valores = LerLinha(curDados, valor, movimento);
    for (std::size_t i = 0; i < total.size(); ++i) total[i] += valores[i];
    if (FModelo != Analitico) continue;
    Mostrar(movimento.Valores, valores);
    RepParam("pChaveLcto", curDados["CHAVELCTOFIS"].AsString());
    RepPrintSection(movimento.Linha);
  }
  // The summed model ends with one ordinary line, filled with the totals and without a document
  // key. It never reaches ImprimirTotal, so the page break after the entries doesn't apply to it.
  if (FModelo != Sintetico) return ImprimirTotal(movimento, total);
  Mostrar(movimento.Valores, total);
  RepPrintSection(movimento.Linha);
}

TRecTotal TRptStatementProdep::LerLinha(const TnClientDataSet& linha, Currency valor, const TMovimento& movimento) const {
  const Currency icms = linha["VALORICMS"].AsCurrency(), zero;
  const std::string indicador = linha["INDESPECIAL"].AsString();
  // A code such as "03" counts as incentivised on entries and in the other models, but in neither
  // group on exits of the summed model.
  const bool saida = movimento.Tipo == Saidas, nao_incentivada = indicador == kNaoIncentivada;
  // One line for all exits leaves out those with a further code.
  const bool incentivada = saida && FModelo == Sintetico ? indicador == kIncentivada : !nao_incentivada;
  const bool fora = saida && linha["REGIAOGEOGR"].AsInteger() != kNordeste;
  // The last pair overlaps the first two. An exit of 100.00 with code "02" to a customer outside
  // the Northeast puts 100.00 in the third and in the fifth place, so the six amounts must not be
  // added together.
  return {nao_incentivada ? valor : zero, nao_incentivada ? icms : zero, incentivada ? valor : zero,
          incentivada ? icms : zero,      fora ? valor : zero,           fora ? icms : zero};
}

void TRptStatementProdep::ImprimirTotal(const TMovimento& movimento, const TRecTotal& total) const {
  // Entries have four amounts, so only the first four names are filled, and the pair for customers
  // outside the Northeast is left alone.
  const TNomes nomes = TNomes(kTotais).first(movimento.Valores.size());
  Mostrar(nomes, total);
  if (movimento.Tipo == Saidas) {
    RepPrintSection(kTotalSaidas);
  } else {
    RepPrintSection(kTotalEntradas);
    ImprimirSeCouber(kFimEntradas);
    if (FSaidasEmOutraPagina) RepEndOfPage(true);
  }
  // pValorICMSInc is also a name of the lines, so the total must not stay in it.
  Limpar(nomes);
}

void TRptStatementProdep::Mostrar(TNomes nomes, const TRecTotal& valores) const {
  // The number of names sets how many amounts are shown; it must not exceed the six of TRecTotal.
  for (std::size_t i = 0; i < nomes.size(); ++i) RepParam(nomes[i], Dinheiro(valores[i]));
}

void TRptStatementProdep::Limpar(TNomes nomes) const {
  for (const auto nome : nomes) RepParam(nome, "");
}

ReportClass<TRptStatementProdep> FClassDll;

}  // namespace RptStatementProdep
