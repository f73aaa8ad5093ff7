// A register of documents: a legal book over calendar periods whose page can lie in landscape, printed on its own
// or inside a composite book, which then gives its title and book type.
//
// The other classes here print what stands in it: TLinhaDocumento the lines of a document, TResumos the monthly
// summaries, TListagemOperacoes the postings that are listed apart, TBlocosEntradas what follows in entries alone.
// TDetalheIPI knows the IPI within the amounts. The register of entries puts them all together.
#pragma once

#include "reports/shared/books/legalbook.h"
#include "reports/shared/registers/pagesetup.h"

class TLivroRegistro : public TLivroFiscal {
 public:
  void ImprimirInterno() override;
  void DepoisConfigurar(TWinControl& parent) override;

 protected:
  struct TConfigRegistro {
    int TipoLivro;
    const char* Titulo;
    // The crossed-out page of the graphic layout, and the shapes that are hidden there because they cross its lines.
    TPaginaRiscada PaginaRiscada;
    std::vector<const char*> OcultasRetrato, OcultasPaisagem;
    // What changes in landscape, in the text and in the graphic layout.
    std::span<const TAjustePagina> AjustesTexto, AjustesGrafico;
  };
  TLivroRegistro(TnrwReport& report, TConfigRegistro config);

  int TipoLivro() const override { return RepParamInteger("pTipoLivro", FConfig.TipoLivro); }
  void LerParametros() override;
  void ValidarParametros() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado = false) override;

  bool Paisagem() const { return RepParamBoolean("pOrientacao"); }

 private:
  TConfigRegistro FRegistro;
  std::optional<TScopedEvent<TnrwReport::TEvent>> FConfigurarPagina;
};
