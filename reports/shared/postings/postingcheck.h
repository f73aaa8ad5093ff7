// The checks of what would be posted to accounting: establishment by establishment the postings that a run of
// a data provider generates without storing them, and a total for each company.
#pragma once

#include "platform/platform.h"
#include "reports/shared/postings/postinghistory.h"

// A generated posting. CHAVEORIGEM tells what it comes from; a side without account is null.
struct TMapLctoFisCtb {
  MAP_FIELDS(CHAVEORIGEM, DATALCTOCTB, CONTACTBDEB, CONTACTBCRED, VALORLCTOCTB, CODIGOHISTCTB, COMPLHIST, INFORMAR)
};

// The parts of a CHAVEORIGEM.
struct TOrigemLcto {
  std::string Origem;     // two letters
  std::string ChaveLcto;  // key of the fiscal posting or the trade bill; none for a movement
  std::string CodTabCtb;  // accounting table
  bool Movimento = false;
};
// Only keys generated for checking end with the accounting table behind the fiscal key.
TOrigemLcto LerChaveOrigem(const std::string& chave, bool conferencia);

class TConferenciaLctoCtb : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;

 protected:
  // Reads and checks the period, and reads the checking mode.
  void LerParametros();
  // Gives the provider of fiscal postings what stays the same for all establishments.
  void ConfigurarContabilizacao(TnDMPowerParam& provedor) const;

  // Prints the selected establishments, each through ImprimirEstabelecimento, and the company totals.
  void ImprimirEmpresas();
  virtual void ImprimirEstabelecimento() = 0;

  // The postings of the last run, in the order asked for.
  TnClientDataSet& LctosGerados() const;
  // Prints a posting and counts it for its company. `situacao` is the yes or no, or the accounting table. A report
  // that shows the key too sets R2 before.
  void ImprimirLcto(const TMapLctoFisCtb& lcto, const std::string& origem, const std::string& situacao);

  TDateTime FDataInicial, FDataFinal;
  bool FConferencia = false;

 private:
  struct TTotalEmpresa {
    int TotalLcto = 0, TotalDeb = 0, TotalCred = 0, TotalInformar = 0;
    double ValorDeb = 0, ValorCred = 0;
  };

  std::string DescricaoConta(const TField& conta);
  void ImprimirTotalEmpresa(int empresa, const std::string& nome);

  TConsulta curPlanoEspec{"select CONTACTB, DESCRCONTA from PLANOESPEC where CODIGOEMPRESA = :CodigoEmpresa", "CONTACTB"};
  THistoricosCtb FHistoricos;
  TTotalEmpresa FTotal;
};
