#include "reports/icmsbooks/icmsbook.h"

TConfigLivro TLivroICMS::DeICMS(TConfigLivro config) {
  config.TipoLivro = 6;
  config.ImpostosApurados = {kICMS};
  return config;
}

void TLivroICMS::MostrarTitulos(std::string_view titulo, std::string_view operacao, std::string_view imposto) const {
  RepParam("pTipoMovimento", titulo);
  RepParam("pTipoOp", operacao);
  RepParam("pTipoImposto", imposto);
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
  RepParam("pTexto", texto);
  RepParam("pValor", valor);
  RepParam("pAuxiliar", auxiliar);
  RepParam("pValor1", detalhe);
  RepPrintSection(SecaoLinhaBloco());
}
