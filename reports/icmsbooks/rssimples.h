// The assessment of establishments of RS under the state's Simples regime, in three blocks: what the period owes, its
// instalments, and the debits that were due at once and not paid. Two books print it; each gives its sections.
#pragma once

#include "reports/icmsbooks/statetables.h"

class TApuracaoRSSimples {
 public:
  struct TSecoes {
    int Titulo;  // of each block
    // The first block: a line, what closes it, what must fit for a line, and what heads its next pages in the graphic layout.
    int Linha, Fim, Medida, Continuacao;
    // The other two: a line, and what closes them.
    int LinhaTabela, FimTabela;
  };

  TApuracaoRSSimples(const TnrwBaseDll& livro, TSecoes secoes) : livro_(livro), secoes_(secoes) { FDMICMSRSSimples.SetParam("pDetalhar", 0); }

  static constexpr const char* kOutroRegime = "Regime de apuração diferente de SIMPLES.";

  void IniciarPassagem(const std::string& estado);
  // Whether the establishment is under the regime at the end of a period. One under another is left out, with the
  // warning above.
  bool EhSimples(int empresa, int estab, TDateTime fim);
  void Apurar(int empresa, int estab, const TDatasPeriodo& dias);
  // Prints the period that was assessed last, on a page of its own.
  void Imprimir();

 private:
  void ListarResumo(TnClientDataSet& resumo) const;
  void ImprimirLinha(const std::string& texto, const std::string& valor) const;
  std::string TipoEstabelecimento() const;
  void ListarICMS(TnClientDataSet& parcelas) const;
  void ListarFator(TnClientDataSet& debitos) const;
  // `texto` tells the first column of a row, of which one or two amounts follow.
  void ListarTabela(TnClientDataSet& linhas, const char* titulo, const std::string& coluna, const std::function<std::string()>& texto,
                    const TStrings& valores) const;
  void AjustarDetalhe1(bool com_valores) const;

  const TnrwBaseDll& livro_;
  TSecoes secoes_;
  TOpcaoICMS FOpcao;
  TnDMPowerParam FDMICMSRSSimples{"TkTaxDPGerarICMSRSSimples"};
  int ano_ = 0;
};
