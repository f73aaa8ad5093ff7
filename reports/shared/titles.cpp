#include "reports/shared/titles.h"

void TTitulosRepetidos::Imprimir(TLista titulos, int paginas) {
  // A page that begins with these titles doesn't repeat those before.
  Encerrar();
  for (const TTitulo& titulo : titulos) {
    MostrarValores(report_, titulo.Valores);
    ImprimirSecao(titulo);
  }
  Repetir(std::move(titulos), paginas);
}

void TTitulosRepetidos::Repetir(TLista titulos, int paginas) {
  titulos_ = std::move(titulos);
  paginas_ = paginas;
}

void TTitulosRepetidos::IniciarPagina() {
  if (paginas_ == 0) return;
  --paginas_;
  for (const TTitulo& titulo : titulos_) {
    TValores da_linha;
    for (const auto& valor : titulo.Valores) da_linha.emplace_back(valor.first, report_.RepParam(valor.first));
    MostrarValores(report_, titulo.Valores);
    ImprimirSecao(titulo);
    MostrarValores(report_, da_linha);
  }
}

void TTitulosRepetidos::ImprimirSecao(const TTitulo& titulo) const {
  if (titulo.Negrito) report_.ImprimirEmNegrito(titulo.Secao);
  else report_.RepPrintSection(titulo.Secao);
}
