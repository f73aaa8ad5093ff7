// A listing of fiscal-printer readings for checking: each row of the selection with its taxes by rate, and totals by
// date or by printer. The two kinds of readings differ in their tables, columns and sections.
#pragma once

#include "reports/conference/ratelists.h"

struct TConfigLeituras {
  TTabelaLeituras Tabela;
  std::vector<const char*> Somas;             // the columns of the selection that the totals show as T1, T2 and so on
  std::vector<int> Linha, Totais, Cabecalho;  // the sections of a reading, of the totals, and under the page header
  int FimTotais;                              // the rule below the totals; 0 for none
  int Medida;                                 // must fit three times for a block to begin
  bool MedirLinhas;                           // or for a reading
};

class TListaLeituras : public TnrwBaseDll {
 public:
  void ImprimirInterno() override;

 protected:
  TListaLeituras(TnrwReport& report, TConfigLeituras config) : TnrwBaseDll(report), config_(std::move(config)), FConsultaTaxas(config_.Tabela) {}

  // Shows what a reading has besides its row, and gives amounts that follow the sums.
  virtual std::vector<Currency> CompletarLeitura() { return {}; }

 private:
  enum { PorData = 1 };  // oStep_1; any other value groups by printer
  struct TGrupo {
    std::string Empresa, Estab, Chave;
    bool operator==(const TGrupo&) const = default;
  };
  TGrupo Grupo() const;
  std::string DescreverTotal() const;
  void MostrarEmpresa(int empresa) const;
  void ImprimirLeitura();
  void ImprimirTotais(const std::string& descricao);
  void ReservarLugar() const;
  // Prints sections that stay together, and with what follows if there is any.
  void ImprimirJuntas(const std::vector<int>& secoes, bool com_seguinte = false) const;

  TConfigLeituras config_;
  TConsultaTaxas FConsultaTaxas;
  int FOrdem = 0;
  std::vector<Currency> FTotais;
  TTaxasLeitura FTaxas;
};
