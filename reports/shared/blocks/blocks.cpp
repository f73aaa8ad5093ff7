#include "reports/shared/blocks/blocks.h"

void TBlocos::ImprimirTitulo(std::string_view texto) const {
  report_.RepParam(secoes_.ValorTitulo, texto);
  report_.RepPrintSection(secoes_.Titulo);
}

void TBlocos::AbrirBloco(std::string_view titulo, int secao_titulos, int secao_linha) const {
  VerificarQuebra({{secoes_.Titulo}, {secoes_.Espaco}, {secao_titulos}, {secao_linha}});
  ImprimirTitulo(titulo);
  ImprimirEspaco();
}

void TBlocos::ImprimirEspaco() const {
  if (report_.Relatorio().CanPrintSection(secoes_.Espaco)) report_.RepPrintSection(secoes_.Espaco);
}

void TBlocos::VerificarQuebra(std::initializer_list<TVezes> secoes) const {
  if (!report_.Relatorio().CanPrintSection(secoes)) report_.Relatorio().SetCSLIsPageEnd(true);
}

void TBlocos::ImprimirTitulosColunas(int secao) {
  report_.RepPrintSection(secao);
  RepetirEmCadaPagina(secao);
}

void TBlocos::ImprimirLinhaTitulo(int secao, TValores valores) {
  for (const auto& [nome, texto] : valores) report_.RepParam(nome, texto);
  ImprimirEmNegrito(secao);
  RepetirEmCadaPagina(secao, std::move(valores));
}

void TBlocos::RepetirEmCadaPagina(int secao, TValores valores) {
  repetida_ = secao;
  valores_ = std::move(valores);
}

void TBlocos::ImprimirRepetidos() {
  if (repetida_ <= 0) return;
  if (valores_.empty()) return report_.RepPrintSection(repetida_);
  TValores da_linha;
  for (const auto& [nome, texto] : valores_) {
    da_linha.emplace_back(nome, report_.RepParam(nome));
    report_.RepParam(nome, texto);
  }
  ImprimirEmNegrito(repetida_);
  for (const auto& [nome, texto] : da_linha) report_.RepParam(nome, texto);
}

void TBlocos::ImprimirEmNegrito(int secao) const {
  report_.Relatorio().SetSectionBold(secao, true);
  report_.RepPrintSection(secao);
  report_.Relatorio().SetSectionBold(secao, false);
}
