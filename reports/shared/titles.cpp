/*
 * Prints titles together with the line that follows, and again on later pages without losing the
 * report values of the row at work.
 */
#include "reports/shared/titles.h"

void TTitulosRepetidos::Imprimir(TLista titulos, int paginas) {
  // A page that begins with these titles doesn't repeat those before.
  titulos_.clear();
  int primeira = 0;
  for (const TTitulo& titulo : titulos) {
    MostrarValores(report_, titulo.Valores);
    const int espera = titulo.Negrito ? report_.ImprimirComSeguinteEmNegrito(titulo.Secao) : report_.ImprimirComSeguinte(titulo.Secao);
    if (primeira == 0) primeira = espera;
  }
  Repetir(std::move(titulos), paginas);
  espera_ = primeira;
}

void TTitulosRepetidos::Repetir(TLista titulos, int paginas) {
  titulos_ = std::move(titulos);
  paginas_ = paginas;
}

void TTitulosRepetidos::Encerrar() {
  if (!titulos_.empty()) report_.Relatorio().ImprimirPendentes();
  titulos_.clear();
}

void TTitulosRepetidos::IniciarPagina() {
  // While the first title still waits, the titles are yet to print by themselves, so repeating
  // them here would show them twice and use up one of paginas_.
  if (paginas_ == 0 || report_.Relatorio().AindaEspera(espera_)) return;
  --paginas_;
  for (const TTitulo& titulo : titulos_) {
    TValores da_linha;
    // What the row at work has set is kept here and put back below, since the titles write to the
    // same report values.
    for (const auto& valor : titulo.Valores) da_linha.emplace_back(valor.first, report_.RepParam(valor.first));
    MostrarValores(report_, titulo.Valores);
    if (titulo.Negrito) report_.ImprimirEmNegrito(titulo.Secao);
    else report_.RepPrintSection(titulo.Secao);
    MostrarValores(report_, da_linha);
  }
}
