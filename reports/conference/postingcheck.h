// The checks of what would be posted to accounting: establishment by establishment the postings that a run of a
// data provider generates without storing them, and a total for each company.
//
// A report derives from one of the two classes that print lines, and overrides ImprimirEmpresa:
//   accountingcheck.h  TConferenciaLctoCtb, a line for each accounting posting
//   costcentercheck.h  TConferenciaLctoGer, a line for each of their postings to cost centres
// Its postings come from fiscal postings (fiscalpostings.h) or from taxes (taxpostings.h).
#pragma once

#include "reports/conference/postinghistory.h"
#include "reports/shared/companywalk.h"

// A generated accounting posting. CHAVEORIGEM tells what it comes from; a side without account is null.
struct TMapLctoFisCtb {
  MAP_FIELDS(CHAVEORIGEM, SEQ, DATALCTOCTB, CONTACTBDEB, CONTACTBCRED, VALORLCTOCTB, CODIGOHISTCTB, COMPLHIST, INFORMAR)
};

// The number at a place of such a key, without its leading zeros, and that of the accounting table, with which keys
// generated for checking end.
std::string NumeroDaChave(const std::string& chave, int inicio, int tamanho);
std::string TabelaDaChave(const std::string& chave);

// What a line tells of a posting beside its accounts, value and history.
struct TTextosLcto {
  std::string Origem;
  std::string ChaveLcto = {};
  std::string Situacao;  // yes or no, or the accounting table
};
inline std::string SimNao(bool sim) { return sim ? "Sim" : "Não"; }

class TConferenciaLctos : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;

 protected:
  // Reads and checks the period, and reads the checking mode.
  void LerParametros() override;

  // Runs a provider of postings for the selected establishment, without storing what it generates.
  void GerarLctos(TnDMPowerParam& provedor, TDateTime inicio, TDateTime fim) const;
  // The postings of the last run, in the order asked for.
  TnClientDataSet& LctosGerados() const;

  // For the classes that print lines: a line from its values in their order, the names of its accounts, and the
  // counting of the side on which it stands.
  void ImprimirLinha(std::initializer_list<std::string> valores);
  std::string DescricaoConta(const TField& conta);
  std::string Historico(const TMapLctoFisCtb& lcto) { return FHistoricos.Texto(lcto.CODIGOHISTCTB, lcto.COMPLHIST.AsString()); }
  struct TLado {
    int Lctos = 0;
    Currency Valor;
    void Somar(Currency valor);
  };
  struct TTotalEmpresa {
    int Lctos = 0, Informar = 0;
    TLado Debito, Credito;
  };
  TTotalEmpresa FTotal;
  // The further values of a company's total.
  virtual void CompletarTotal() const {}

  bool FConferencia = false;

 private:
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;
  void EncerrarEmpresa() override;

  TConsulta curPlanoEspec{"select CONTACTB, DESCRCONTA from PLANOESPEC where CODIGOEMPRESA = :CodigoEmpresa", "CONTACTB"};
  int FEmpresaDoPlano = 0;
  THistoricosCtb FHistoricos;
};
