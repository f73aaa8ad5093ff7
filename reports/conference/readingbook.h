// The legal book of fiscal-printer readings: the readings of an establishment with their taxes by rate, totals, and the
// observations of the book. It comes in a graphic and a text layout. These choose the readings in their own ways: they
// load them in IniciarPeriodo, which is false without any, and print them in ImprimirMovimento.
#pragma once

#include "reports/conference/ratelists.h"
#include "reports/shared/columns.h"
#include "reports/shared/legalbook.h"
#include "reports/shared/observations.h"

class TLivroLeituras : public TLivroFiscal {
 public:
  void ImprimirInterno() override;

 protected:
  enum class TLayout { Grafico, Texto };
  TLivroLeituras(TnrwReport& report, TLayout layout);

  virtual void ImprimirMovimento() = 0;

  // The readings of an establishment in one of their tables.
  struct TLeituras : TConsulta {
    explicit TLeituras(const TTabelaLeituras& tabela);
    TTabelaLeituras Tabela;
    TConsultaTaxas Taxas;
  };
  void Carregar(TLeituras& leituras);
  // Prints the readings with a total at their end. The graphic layout has one for each printer or day, as was chosen.
  void ImprimirLeituras(TLeituras& leituras);

  TLeituras cdsDadosReducaoSped{kReducoesZ}, cdsDadosReducao{kLeiturasECF};

 private:
  void ValidarParametros() override {}
  void IniciarEstab() override { AtribuirDadosEstab(); }
  void ImprimirTitulos() override;
  void ImprimirPeriodo() override;

  bool PorData() const { return RepParamInteger("oStep_1") == 1; }
  void ImprimirLeitura(TLeituras& leituras);
  // Ends a page that no longer takes these sections with the rates below them, or with a line where there are none.
  void ReservarLugar(TVezes secao, TVezes valores, const TTaxasLeitura& taxas) const;
  // The printer or day of the current reading, and the caption of a total from one to another.
  std::string Grupo(const TLeituras& leituras) const;
  std::string DescreverTotal(const std::string& primeiro, const std::string& ultimo) const;
  void ImprimirTotais(const std::string& descricao);
  void ImprimirObservacoes();

  const bool FGrafico;
  TObservacoesLivro FObservacoes;
  TSomaColunas FTotais;  // since the last total
  TTaxasLeitura FTaxas;
};
