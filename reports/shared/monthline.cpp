/*
 * Spreads a text and any number of month values over printed lines of five report values: the text
 * in the first, the months in the other four. PreencherLinhas does the layout for both printing
 * functions, which differ only in how they have a filled line printed. The remaining functions
 * pick the month columns of a result and turn them into the strings that such a line takes.
 */
#include "reports/shared/monthline.h"

namespace {

// Fills each line, and has it printed; the argument tells the last one.
template <class TImprimir>
void PreencherLinhas(const TnrwBaseDll& report, const TLinhaMensal& linha, std::string_view texto, const TStrings& meses, TAlignment lado,
                     const TImprimir& imprimir) {
  constexpr std::size_t kPrimeira = 1, kVagas = 4;
  const auto comecar = [&](std::string_view da_linha) {
    // Blanks all five values first, so that places without a month print empty.
    for (const auto valor : linha.Valores) report.RepParam(valor, "");
    report.RepParam(linha.Valores[0], da_linha);
  };
  std::size_t vaga = kPrimeira;
  // On the right, short lists skip the free places: two months start at 1 + (4 - 2) = 3 and fill
  // places 3 and 4. Longer lists start at 1 on either side.
  if (lado == TAlignment::Right && meses.size() < kVagas) vaga += kVagas - meses.size();
  comecar(texto);
  for (const std::string& mes : meses) {
    // A full line goes out only when another month needs room. Four months thus make one line and
    // five make two, and the last line is left to the call after the loop.
    if (vaga == linha.Valores.size()) {
      imprimir(false);
      comecar("");
      vaga = kPrimeira;
    }
    report.RepParam(linha.Valores[vaga++], mes);
  }
  imprimir(true);
}

}  // namespace

void ImprimirMeses(const TnrwBaseDll& report, const TLinhaMensal& linha, std::string_view texto, const TStrings& meses, TAlignment lado) {
  PreencherLinhas(report, linha, texto, meses, lado, [&](bool ultima) {
    if (ultima) report.RepPrintSection(linha.Secao);
    else report.ImprimirComSeguinte(linha.Secao);
  });
}

int ImprimirTitulosMeses(const TnrwBaseDll& report, const TLinhaMensal& linha, std::string_view texto, const TStrings& meses) {
  int primeira = 0;
  PreencherLinhas(report, linha, texto, meses, TAlignment::Left, [&](bool) {
    const int espera = report.ImprimirComSeguinte(linha.Secao);
    // Keeps the first result that isn't 0, so the caller waits on the first line of titles and not
    // on a continuation.
    if (primeira == 0) primeira = espera;
  });
  return primeira;
}

std::vector<TField> MesesDoAno(const TnClientDataSet& dados, TDateTime data) {
  const std::string ano = IntToStr(YearOf(data));
  std::vector<TField> meses;
  // The year may stand anywhere in the name, and the columns keep the order of the result.
  for (int i = 0; i < dados.FieldCount(); ++i)
    if (const TField coluna = dados.Fields(i); coluna.Visible() && Pos(ano, coluna.FieldName()) > 0) meses.push_back(coluna);
  return meses;
}

TStrings TitulosDosMeses(const std::vector<TField>& meses) {
  TStrings titulos;
  for (const TField& mes : meses) titulos.push_back(mes.DisplayLabel());
  return titulos;
}

// Reads the row where the result stands now, so it has to be called again after each move.
TStrings ValoresDosMeses(const std::vector<TField>& meses) {
  TStrings valores;
  for (const TField& mes : meses) valores.push_back(Dinheiro(mes.AsFloat()));
  return valores;
}
