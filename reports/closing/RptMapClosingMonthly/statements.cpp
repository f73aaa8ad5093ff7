/*
 * Prints the rows of a statement as lines of text and value, and finds the value column that
 * belongs to a period. Both forms of ImprimirDemonstrativo start a list and hand the rows to
 * ImprimirLinhas; one narrows them by a filter beforehand, the other leaves out lines without a
 * positive value during the loop.
 */
#include "reports/closing/RptMapClosingMonthly/statements.h"

namespace RptMapClosingMonthly {

namespace {

struct TRegraLinhas {
  bool omitir_zeros = false;
  bool ocultar_sequencia = false;
};

void ImprimirLinhas(TImpressora& imp, TnClientDataSet& linhas, const TField& valor, TRegraLinhas regra) {
  const TField sequencia = linhas["SEQ"], descricao = linhas[linhas.FindField("DESCRICAO").IsBound() ? "DESCRICAO" : "DESCR"];
  std::optional<std::string> titulo;  // waits for a line to follow it
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (sequencia.IsNull()) {
      // Of several headings in a row only the last is kept, and one at the end of the rows never
      // prints.
      titulo = descricao.AsString();
      continue;
    }
    if (titulo) imp.ImprimirLinhaValor(*titulo);
    titulo.reset();
    const std::string numero = sequencia.AsString();
    // A row whose sequence is empty but not null is no heading, and prints even without a positive
    // value.
    if (regra.omitir_zeros && valor.AsFloat() <= 0 && !numero.empty()) continue;
    const std::string inicio = regra.ocultar_sequencia ? StringOfChar(" ", Length(numero)) : numero;
    imp.ImprimirLinhaValor(inicio + "  " + descricao.AsString(), valor.AsFloat());
  }
}

}  // namespace

void ImprimirDemonstrativo(TMapa& mapa, TnClientDataSet& linhas, const TDemonstrativo& opcoes) {
  if (linhas.IsEmpty()) return;
  const TField valor = linhas.FindField("VALOR").IsBound() ? linhas["VALOR"] : linhas.Fields(linhas.FieldCount() - 1);
  TStrings condicoes;
  // Headings carry no sequence and need no value, so the filter must let them through. The
  // brackets allow column names with blanks, such as "1ª Qui. Mar2015".
  if (opcoes.SomentePositivos) condicoes.push_back("([" + valor.FieldName() + "] > 0 or SEQ is null)");
  if (!opcoes.FiltroAdicional.empty()) condicoes.push_back("(" + opcoes.FiltroAdicional + ")");
  linhas.SetFilter(Join(condicoes, " and "));
  mapa.Impressora.IniciarLista(opcoes.TextoColuna);
  ImprimirLinhas(mapa.Impressora, linhas, valor, {.ocultar_sequencia = opcoes.OcultarSequencia});
  // Leaves the result unfiltered for its next reader, which also drops a filter that the caller
  // had set.
  linhas.SetFilter("");
}

void ImprimirDemonstrativo(TMapa& mapa, TnClientDataSet& linhas, const TField& valor) {
  mapa.Impressora.IniciarLista();
  ImprimirLinhas(mapa.Impressora, linhas, valor, {.omitir_zeros = true});
}

std::string NomeMesAno(TDateTime data) { return Copy(NomeMes(MonthOf(data)), 1, 3) + IntToStr(YearOf(data)); }

std::string NomeColunaPeriodo(TDateTime inicio, TDateTime fim) {
  constexpr struct {
    int inicio, fim;  // days; a last day of 0 is any
    const char* nome;
  } kPartes[] = {{1, 15, "1ª Qui. "}, {16, 0, "2ª Qui. "}, {1, 10, "1º Dec. "}, {11, 0, "2º Dec. "}, {21, 0, "3º Dec. "}};
  // Both days decide where a part begins on the 1st: 1 to 15 is the first fortnight, 1 to 10 the
  // first ten days, and 1 to 31 matches nothing and gives the plain month. From the 11th, 16th or
  // 21st the first day is enough.
  for (const auto& parte : kPartes)
    if (DayOf(inicio) == parte.inicio && (parte.fim == 0 || DayOf(fim) == parte.fim)) return parte.nome + NomeMesAno(inicio);
  return NomeMesAno(inicio);
}

TField ColunaDoPeriodo(const TnClientDataSet& linhas, TDateTime inicio) {
  const int ultima = linhas.FieldCount() - 1, dia = DayOf(inicio);
  const std::string nome = linhas.Fields(ultima).FieldName();
  // Counts back from the last column, whose name tells how the month is divided. With ten-day
  // periods a start on the 11th gives 1, the last column but one; with fortnights the 1st gives 1
  // and the 16th gives 0.
  const int depois = ContainsText(nome, "DEC") ? (dia <= 10 ? 2 : dia <= 20 ? 1 : 0) : ContainsText(nome, "QUI") && dia <= 15 ? 1 : 0;
  return linhas.Fields(ultima - depois);
}

}  // namespace RptMapClosingMonthly
