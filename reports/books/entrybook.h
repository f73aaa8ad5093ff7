// A register of entries: one run of the provider serves all periods of an establishment. Behind the documents come the
// postings that are listed by operation, the annexes of Rio Grande do Sul, the summaries, the observations and the other
// operations of Goiás; behind the last period the issuers.
#pragma once

#include "reports/books/entryblocks.h"
#include "reports/books/operationlisting.h"
#include "reports/books/registerbook.h"

class TLivroEntradas : public TLivroRegistro {
 protected:
  // `linhas_resumo` are the lines that only the titles of the summaries show.
  TLivroEntradas(TnrwReport& report, TConfigLivro config, TConfigRegistro registro, std::initializer_list<const char*> linhas_resumo);

  void LerParametros() override;
  // Leaves the establishment's postings in cdsEntrada as the provider gives them.
  void IniciarEstab() override;
  bool ImprimeInativo() override { return TemMovimento(); }
  void ImprimirPeriodo() override;
  void FinalizarEstab() override;
  void ImprimirTitulos() override;

  // Prints the period whose documents cdsEntrada shows. It can have none, and alone what ImprimirComplementares prints.
  virtual void ImprimirMovimento() = 0;
  virtual TListagemOperacoes& Listagem() = 0;
  virtual TBlocosEntradas Blocos() = 0;

  // The postings to list by operation; empty when the user wants none.
  std::string Complementares() const;
  // Prints those of the period, and the annexes.
  void ImprimirComplementares();

  TnClientDataSet& cdsEntrada = FDMFisco.FindComponent("nClientDataSet");

 private:
  // Whether the period has anything to show.
  bool TemMovimento();

  std::vector<const char*> FLinhasResumo;
  TObservacoesLivro FObservacoes{*this, {.Valor = "pDescricao", .Rotulo = "etiObservacao", .Linha = 24, .Medida = 22, .Fim = 14, .LinhaTexto = 14}};
};
