// ICMS of RJ and MT: what their tables of totals hold for ranges of operation codes.
#include "reports/closing/RptMapClosingMonthly/lists.h"
#include "reports/closing/RptMapClosingMonthly/states.h"

namespace RptMapClosingMonthly {

namespace {

// An operation has a line for each of its totals that is not zero.
void ImprimirTotaisOperacao(TMapa& mapa, const std::string& tabela, int cod_inicial, int cod_final, const std::string& titulo, TDateTime inicio,
                            TDateTime fim) {
  // The table name is joined into the text because a query parameter can't stand for a table; the
  // values go in as parameters. An operation without totals in the dates drops out through the
  // join.
  auto totais = ExecutarSQL("select O.DESCROPERACAOFIS DESCR, T.VALORTOTAL VALOR from OPERACAOFIS O join " + tabela +
                                " T on T.CODIGOOPERACAOFIS = O.CODIGOOPERACAOFIS where O.CODIGOOPERACAOFIS between :pOperIni and :pOperFim and"
                                " T.DATATOTAL between :pDataIni and :pDataFim and T.CODIGOEMPRESA = :pCodigoEmpresa and T.CODIGOESTAB ="
                                " :pCodigoEstab order by O.CODIGOOPERACAOFIS, T.DATATOTAL",
                            {cod_inicial, cod_final, inicio, fim, mapa.FCodigoEmpresa, mapa.FCodigoEstab});
  ImprimirLista(mapa, totais, {.Titulo = titulo.c_str()});
}

// Names the ten-day part of a month by its days. The first part is tested at both ends, since a
// whole month starts on day 1 too: 1 to 10 gives "1º Decêndio", while 1 to 31 gives an empty text.
std::string NomeDecendio(TDateTime inicio, TDateTime fim) {
  if (DayOf(inicio) == 1 && DayOf(fim) == 10) return "1º Decêndio";
  return DayOf(inicio) == 11 ? "2º Decêndio" : DayOf(inicio) == 21 ? "3º Decêndio" : "";
}

}  // namespace

// Unlike MT, the dates are those of the whole month, whatever periods were closed in it. The lists
// come in the order of the calls, not of the codes.
void ImprimirICMSRJ(TMapa& mapa) {
  const auto imprimir = [&](int cod_inicial, int cod_final, const char* titulo) {
    ImprimirTotaisOperacao(mapa, "TOTALICMSRJ", cod_inicial, cod_final, titulo, mapa.FDataInicial, mapa.FDataFinal);
  };
  imprimir(31750, 31799, "Operações Próprias");
  imprimir(31800, 31849, "Substituição Tributária Interna");
  imprimir(31700, 31749, "Apuração dos Saldos(Exportação)");
}

// Each closed period has its own lists.
void ImprimirICMSMT(TMapa& mapa) {
  auto periodos = mapa.PeriodosApurados(kICMS);
  for (; !periodos.Eof(); periodos.Next()) {
    const TDateTime inicio = periodos["DATAINICIAL"].AsDateTime(), fim = periodos["DATAFINAL"].AsDateTime();
    // Made anew in the loop because it holds this period's dates by reference.
    const auto imprimir = [&](int cod_inicial, int cod_final, const std::string& titulo) {
      ImprimirTotaisOperacao(mapa, "TOTALICMSMT", cod_inicial, cod_final, titulo, inicio, fim);
    };
    imprimir(29700, 29740, "Apuração - " + NomeDecendio(inicio, fim));
    // Both ends of a range count, so codes 29741 to 29744 are in no list.
    imprimir(29745, 29756, "Recolhimento");
    imprimir(29500, 29699, "Detalhamento de Outros Créditos e Benefícios Fiscais");
  }
}

}  // namespace RptMapClosingMonthly
