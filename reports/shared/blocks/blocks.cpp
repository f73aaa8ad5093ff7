/*
 * Prints the rows of a dataset as a block: report values are set first, then the section that
 * shows them is printed. The column titles printed last stay in repetida_, from which
 * ImprimirRepetidos prints them again when the report calls it on a new page. That call can come
 * in the middle of a row, so it must leave the row's values as it found them.
 */
#include "reports/shared/blocks/blocks.h"

void TBlocos::Imprimir(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar) {
  if (linhas.IsEmpty()) return;
  Abrir(bloco);
  ImprimirLinhas(linhas, bloco, ajustar);
  ImprimirEspaco();
}

// Moves the cursor: it stops on the first row that would print, or at the end. ImprimirLinhas
// starts from the first row again, so asking beforehand loses nothing.
bool TBlocos::TemLinhas(TnClientDataSet& linhas, const TBloco& bloco) const {
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    if (!Omite(linhas, bloco)) return true;
  return false;
}

void TBlocos::Abrir(const TBloco& bloco) {
  ImprimirTitulo(bloco.Titulo);
  ImprimirEspaco();
  if (bloco.SecaoTitulos > 0) ImprimirTitulosColunas(bloco.SecaoTitulos, {bloco.TitulosProprios.begin(), bloco.TitulosProprios.end()});
}

void TBlocos::ImprimirLinhas(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar) const {
  if (*bloco.Ordem) linhas.SetIndexFieldNames(bloco.Ordem);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (Omite(linhas, bloco)) continue;
    PreencherValores(report_, linhas, bloco.Colunas);
    // Runs after the values are filled and before the section prints; earlier, its changes would
    // be overwritten.
    if (ajustar) ajustar();
    report_.RepPrintSection(bloco.SecaoLinha);
  }
}

void TBlocos::ImprimirTitulo(std::string_view texto) const {
  report_.RepParam(secoes_.ValorTitulo, texto);
  report_.RepPrintSection(secoes_.Titulo);
}

void TBlocos::ImprimirEspaco() const {
  if (secoes_.Espaco > 0 && report_.Relatorio().CanPrintSection(secoes_.Espaco)) report_.RepPrintSection(secoes_.Espaco);
}

void TBlocos::ImprimirEmNegrito(int secao) const {
  report_.Relatorio().SetSectionBold(secao, true);
  report_.RepPrintSection(secao);
  report_.Relatorio().SetSectionBold(secao, false);
}

void TBlocos::VerificarQuebra(std::initializer_list<TVezes> secoes) const {
  if (!report_.Relatorio().CanPrintSection(secoes)) report_.RepEndOfPage(true);
}

void TBlocos::VerificarQuebra(const TBloco& bloco) const {
  // An absent section, numbered 0, is asked for zero times, so the same list serves blocks with
  // and without a spacer or column titles.
  const auto se_houver = [](int secao) { return TVezes{secao, secao > 0 ? 1 : 0}; };
  VerificarQuebra({{secoes_.Titulo}, se_houver(secoes_.Espaco), se_houver(bloco.SecaoTitulos), {bloco.SecaoLinha}});
}

void TBlocos::ImprimirTitulosColunas(int secao, TValores valores) {
  const TRepetida titulos{secao, std::move(valores), false};
  for (const auto& [nome, texto] : titulos.Valores) report_.RepParam(nome, texto);
  report_.RepPrintSection(secao);
  repetida_ = titulos;
}

void TBlocos::ImprimirLinhaTitulo(int secao, TValores valores) {
  // A page that begins with this line needs no titles of the block before.
  repetida_ = {};
  for (const auto& [nome, texto] : valores) report_.RepParam(nome, texto);
  ImprimirEmNegrito(secao);
  // Stored only now: if printing this line turns the page, the new page would otherwise show it
  // twice.
  repetida_ = {secao, std::move(valores), true};
}

void TBlocos::ImprimirRepetidos() const {
  if (repetida_.Secao <= 0) return;
  // The page can turn after ImprimirLinhas has set a row's values but before its section is out.
  // Those values are kept here and put back below, or the row would print with the texts of the
  // titles.
  TValores da_linha;
  for (const auto& [nome, texto] : repetida_.Valores) {
    da_linha.emplace_back(nome, report_.RepParam(nome));
    report_.RepParam(nome, texto);
  }
  if (repetida_.Negrito) ImprimirEmNegrito(repetida_.Secao);
  else report_.RepPrintSection(repetida_.Secao);
  for (const auto& [nome, texto] : da_linha) report_.RepParam(nome, texto);
}
