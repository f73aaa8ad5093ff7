// A legal book of the municipal service tax (ISSQN): it prints the closed periods of that tax and of the
// Simples Nacional, and its header names the municipal registration.
#pragma once

#include "reports/shared/books/legalbook.h"
#include "reports/shared/books/observations.h"

class TLivroServico : public TLivroFiscal {
 protected:
  TLivroServico(TnrwReport& report, TConfigLivro config) : TLivroFiscal(report, DeServico(std::move(config))) {}

  void IniciarEstab() override;
  bool IniciarPeriodo() override;

  // The ISSQN assessment of the period, on a page of its own: debits, credits and balances.
  void ImprimirApuracaoISSQN();
  // The observations of the period, under a heading in section `secao_titulo` where the book has one.
  void ImprimirObservacoes(int secao_titulo = 0);

 private:
  static TConfigLivro DeServico(TConfigLivro config);

  TConsulta curTotalISSQN{
      "select O.CODIGOOPERACAOFIS, O.DESCROPERACAOFIS, T.VALORTOTAL from OPERACAOFIS O left join TOTALISSQN T"
      " on T.CODIGOOPERACAOFIS = O.CODIGOOPERACAOFIS and T.CODIGOEMPRESA = :CodigoEmpresa and T.CODIGOESTAB = :CodigoEstab"
      " and T.DATATOTAL = :DataPeriodo where O.CODIGOGRUOPERACAOFIS = 8",
      "CODIGOOPERACAOFIS"};
  TObservacoesLivro FObservacoes{*this, {.Valor = "pTexto", .Rotulo = "etiTexto", .Linha = 12, .Medida = 13, .Fim = 17, .LinhaTexto = 11}};
};
