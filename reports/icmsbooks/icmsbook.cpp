#include "reports/icmsbooks/icmsbook.h"

#include "reports/shared/columns.h"

bool TemQuantia(TnDMPowerParam& provedor, const TQuantiasICMS& quantias) {
  return std::ranges::any_of(quantias, [&](const TQuantiaICMS& quantia) {
    TnClientDataSet& linhas = provedor.FindComponent(quantia.Resultado);
    const auto no_bloco = [&](const TBlocoApuracao& bloco) { return bloco.Operacoes.Contem(linhas["operacao"].AsInteger()); };
    return TemQuantia(linhas, quantia.Coluna, [&] { return quantia.Blocos.empty() || std::ranges::any_of(quantia.Blocos, no_bloco); });
  });
}

TConfigLivro TLivroICMS::DeICMS(TConfigLivro config) {
  config.TipoLivro = 6;
  config.ImpostosApurados = {kICMS};
  config.PaginaRiscada.Rotulo = "etiTexto";
  config.PaginaRiscada.Valor = "pTexto";
  return config;
}

bool TLivroICMS::ImprimeInativo() {
  const auto tem_apuracao = [this] {
    ApurarPeriodo();
    return LerMovimento().TemQuantia() || TemImposto() || TemTributos();
  };
  // What the book leaves out all the same, as under another regime, would stand in its terms.
  return (TemLancamentos() || tem_apuracao()) && IniciarPeriodo();
}

void TLivroICMS::MostrarTitulos(std::string_view titulo, std::string_view operacao, std::string_view imposto) const {
  RepParam("pTipoMovimento", titulo);
  RepParam("pTipoOp", operacao);
  RepParam("pTipoImposto", imposto);
}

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

void TLivroICMS::PreencherLinhaBloco(std::string_view texto, std::string_view valor, std::string_view auxiliar, std::string_view detalhe) const {
  RepParam("pTexto", texto);
  RepParam("pValor", valor);
  RepParam("pAuxiliar", auxiliar);
  RepParam("pValor1", detalhe);
}
