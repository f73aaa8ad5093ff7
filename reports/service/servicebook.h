// A legal book of the municipal service tax (ISSQN): it prints the closed periods of that tax and of the
// Simples Nacional, and its header names the municipal registration.
#pragma once

#include "reports/shared/legalbook.h"
#include "reports/shared/observations.h"

class TLivroServico : public TLivroFiscal {
 protected:
  // `observacao_texto` is the section of an observation in the text layout.
  TLivroServico(TnrwReport& report, TConfigLivro config, int observacao_texto = 11)
      : TLivroFiscal(report, DeServico(std::move(config))),
        FObservacoes(
            *this, {.Valor = "pTexto", .Rotulo = "etiTexto", .Linha = 12, .Medida = kMedidaObservacao, .Fim = 17, .LinhaTexto = observacao_texto}) {}

  void IniciarEstab() override;
  bool IniciarPeriodo() override;

  // The ISSQN assessment of the period, on pages of its own: debits, credits and balances, where the book wants it
  // with a rule between them.
  enum class TSeparacao { SoTitulos, Reguas };
  void ImprimirApuracaoISSQN(TSeparacao separacao = TSeparacao::SoTitulos);
  // The observations of the period, under a heading in section `secao_titulo` where the book has one.
  void ImprimirObservacoes(int secao_titulo = 0);

 private:
  void ListarTotalISSQN(TDateTime inicio, TSeparacao separacao);

  static constexpr int kMedidaObservacao = 13;  // what must fit for a line of them

  static TConfigLivro DeServico(TConfigLivro config);

  // Every operation of the summary, also without an amount. The totals are read once, not once for each operation.
  TConsulta curTotalISSQN{
      "select O.CODIGOOPERACAOFIS, O.DESCROPERACAOFIS, sum(T.VALORTOTAL) VALORTOTAL from OPERACAOFIS O"
      " join (select CODIGOOPERACAOFIS, VALORTOTAL from TOTALISSQN where CODIGOEMPRESA = :CodigoEmpresa and CODIGOESTAB = :CodigoEstab"
      " and DATATOTAL = :DataPeriodo union all select CODIGOOPERACAOFIS, null from OPERACAOFIS where CODIGOGRUOPERACAOFIS = 8) T"
      " on T.CODIGOOPERACAOFIS = O.CODIGOOPERACAOFIS where O.CODIGOGRUOPERACAOFIS = 8 group by 1, 2",
      "CODIGOOPERACAOFIS"};
  TObservacoesLivro FObservacoes;
};
