/*
 * Turns the user's filters into SQL conditions and prints the fiscal operations grouped under
 * their CFOPs. LerParametros composes the query from the derived report's table, columns and join,
 * and ImprimirEmpresa runs it for the current company and establishment. PreencherOperacao sets a
 * line's own value just before the line prints.
 */
#include "reports/totals/cfopoperations.h"

std::string FiltrosCFOP(const TnrwBaseDll& report, const std::string& tabela, const std::string& descricao) {
  // The conditions are appended as " and ..." pieces, so the result can only follow a condition
  // that already stands in the query.
  std::string filtros = FilterInterval(tabela + ".CODIGOOPERACAOFIS", report.RepParam("pCodigoOperacaoFis"), TInclusion::Codes) +
                        FilterInterval(tabela + ".CODIGOCFOP", report.RepParam("pCodigoCFOP"), TInclusion::Codes);
  if (const std::string texto = Trim(report.RepParam("pDescricao")); !texto.empty())
    filtros += " and position(upper(" + ValorParaSQL(texto) + ") in upper(" + descricao + ")) > 0";
  return filtros;
}

void TOperacoesPorCFOP::LerParametros() {
  curOperacoes.SetSQL(std::string("select cast(R.CODIGOCFOP as varchar(7)) CODIGOCFOP, R.CODIGOOPERACAOFIS, O.DESCROPERACAOFIS, C.DESCRCFOP, ") +
                      FConfig.Colunas + " from " + FConfig.Tabela +
                      " R join OPERACAOFIS O on O.CODIGOOPERACAOFIS = R.CODIGOOPERACAOFIS"
                      " join CFOP C on C.CODIGOEMPRESA = R.CODIGOEMPRESA and C.CODIGOESTAB = R.CODIGOESTAB and C.CODIGOCFOP = R.CODIGOCFOP" +
                      FConfig.Juncao + " where R.CODIGOEMPRESA = :CodigoEmpresa and R.CODIGOESTAB = :CodigoEstab" + FiltrosCFOP(*this, "R"));
}

void TOperacoesPorCFOP::ImprimirEmpresa() {
  constexpr int kNatureza = 9, kOperacao = 10, kSeparador = 11;
  curOperacoes.Executar({FCodigoEmpresa, FCodigoEstab});
  std::string cfop;
  for (curOperacoes.First(); !curOperacoes.Eof(); curOperacoes.Next()) {
    // Relies on the rows being ordered by CFOP: 5101, 5101, 5102 give two headings. The first has
    // no separator above it, as cfop is still empty.
    if (const std::string codigo = curOperacoes["CODIGOCFOP"].AsString(); codigo != cfop) {
      ImprimirSeCouber(cfop.empty() ? 0 : kSeparador);
      RepParam("RTexto", FormatarCFOP(codigo) + "  " + curOperacoes["DESCRCFOP"].AsString());
      ImprimirComSeguinte(kNatureza);
      cfop = codigo;
    }
    RepParam("RCodigoOperacao", curOperacoes["CODIGOOPERACAOFIS"].AsString());
    RepParam("RDescrOperacao", curOperacoes["DESCROPERACAOFIS"].AsString());
    PreencherOperacao(curOperacoes);
    RepPrintSection(kOperacao);
  }
}
