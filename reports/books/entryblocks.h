// Blocks of the registers of entries behind their documents: the annexes of Rio Grande do Sul, the other
// operations of Goiás, and the list of issuers. Each is read first, so that the book can turn the page for it.
#pragma once

#include "reports/books/documentline.h"

class TBlocosEntradas {
 public:
  struct TSecoes {
    int FimAnexos;  // 0 for none
    int TitulosPaginaGO, TituloGO, LinhaGO;
    const char* TituloAnexoXV;
    int BrancosEntreAnexos;  // blank lines between the total of one annex and the title of the next
    // The list of issuers: its headings, those on a further page, a line, and the closing rule.
    std::vector<int> TitulosEmitentes, TitulosNovaPagina;
    int LinhaEmitente, FimEmitentes;
  };

  TBlocosEntradas(const TnrwBaseDll& livro, TLinhaDocumento& linha, TSecoes secoes) : livro_(livro), linha_(linha), secoes_(std::move(secoes)) {}

  // `chave` is company, establishment, first and last day.
  static TnClientDataSet LerAnexosRS(const std::vector<Variant>& chave);
  static TnClientDataSet LerOperacoesGO(std::vector<Variant> chave);
  static TnClientDataSet LerEmitentes(std::vector<Variant> chave);

  void ImprimirAnexosRS(TnClientDataSet& lancamentos) const;
  // The column titles of a page that shows them, and the operations.
  void ImprimirTitulosGO() const { livro_.RepPrintSection(secoes_.TitulosPaginaGO); }
  void ImprimirOperacoesGO(TnClientDataSet& operacoes) const;
  void ImprimirEmitentes(TnClientDataSet& emitentes) const;

 private:
  const TnrwBaseDll& livro_;
  TLinhaDocumento& linha_;
  TSecoes secoes_;
};
