/*
 * Prints titles and keeps them, with their values, for the pages that follow. IniciarPagina
 * borrows the report values for each title and then gives them back to the row that is waiting to
 * print.
 */
#include "reports/shared/blocks/titles.h"

void TTitulosRepetidos::Imprimir(std::vector<TTitulo> titulos) {
  // A page that begins with these titles doesn't repeat those before.
  Encerrar();
  for (const TTitulo& titulo : titulos) {
    MostrarValores(report_, titulo.Valores);
    ImprimirSecao(titulo);
  }
  // Kept only after printing, so a page turned by one of these titles doesn't print them twice.
  Repetir(std::move(titulos));
}

void TTitulosRepetidos::IniciarPagina() const {
  for (const TTitulo& titulo : titulos_) {
    TValores da_linha;
    for (const auto& valor : titulo.Valores) da_linha.emplace_back(valor.first, report_.RepParam(valor.first));
    MostrarValores(report_, titulo.Valores);
    ImprimirSecao(titulo);
    // Put back before the next title saves its own, so titles that share a value name don't
    // disturb each other.
    MostrarValores(report_, da_linha);
  }
}

void TTitulosRepetidos::ImprimirSecao(const TTitulo& titulo) const {
  if (titulo.Negrito) report_.ImprimirEmNegrito(titulo.Secao);
  else report_.RepPrintSection(titulo.Secao);
}
