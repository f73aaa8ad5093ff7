/*
 * Holds the printing steps that the ICMS books share: titles, crossed-out pages and lines of the
 * assessment. Texts and amounts reach the layout as report parameters, so each method fills them
 * before it prints the section that shows them. FImpMovimento decides through Separados() whether
 * a direction gets its own title and page.
 */
#include "reports/icmsbooks/icmsbook.h"

TConfigLivro TLivroICMS::DeICMS(TConfigLivro config) {
  config.TipoLivro = 6;
  config.ImpostosApurados = {kICMS};
  config.PaginaRiscada.Rotulo = "etiTexto";
  config.PaginaRiscada.Valor = "pTexto";
  return config;
}

void TLivroICMS::MostrarTitulos(std::string_view titulo, std::string_view operacao, std::string_view imposto) const {
  RepParam("pTipoMovimento", titulo);
  RepParam("pTipoOp", operacao);
  RepParam("pTipoImposto", imposto);
}

// The new page must begin before the section is printed, and ending FTitulos keeps the titles of
// an earlier grid or list off what follows.
void TLivroICMS::IniciarSemGrade(const TDirecaoGrade& direcao, int secao_titulo) {
  MostrarTitulos(Separados() ? direcao.Titulo : kTituloConjunto, direcao.Operacao, direcao.Imposto);
  if (Separados()) RepEndOfPage(true);
  FTitulos.Encerrar();
  ImprimirComSeguinte(secao_titulo);
}

void TLivroICMS::ImprimirPaginaVazia(std::initializer_list<int> secoes) {
  RepEndOfPage(true);
  FTitulos.Encerrar();
  RepParam("pTexto", "");  // an earlier line may have left one
  RepPrintSections(secoes);
  ImprimirPeriodoSemMovimentacao();
  RepEndOfPage(true);
}

void TLivroICMS::ImprimirLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar, std::string_view detalhe) const {
  PreencherLinhaBloco(texto, valor, auxiliar, detalhe);
  RepPrintSection(SecaoLinhaBloco());
}

void TLivroICMS::ImprimirLinhasBloco(const TStrings& textos, std::string_view valor) const {
  for (std::size_t i = 0; i < textos.size(); ++i) {
    PreencherLinhaBloco(textos[i], i == 0 ? valor : "");
    if (i + 1 < textos.size()) ImprimirComSeguinte(SecaoLinhaBloco());
    else RepPrintSection(SecaoLinhaBloco());
  }
}

// Amounts are rounded before the test, so 0.004 counts as nothing. The search moves the cursor of
// `linhas` and leaves it on the row found.
bool TLivroICMS::TemQuantia(TnClientDataSet& linhas, const std::function<bool()>& conta) {
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    if (RoundValor(linhas["Valor"].AsFloat()) != 0 && (!conta || conta())) return true;
  return false;
}

// Omitted columns are written as empty texts, or they would show what the line before left in
// them.
void TLivroICMS::PreencherLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar, std::string_view detalhe) const {
  RepParam("pTexto", texto);
  RepParam("pValor", valor);
  RepParam("pAuxiliar", auxiliar);
  RepParam("pValor1", detalhe);
}
