// The application's provider of fiscal posting totals, TkTaxDPListarLctoFisTotal: its totals rows, documents and
// tax lines serve the totals of a tax as well as the checks of documents.
#pragma once

#include "platform/platform.h"

struct TPedidoTotais {
  TDateTime DataInicial, DataFinal;
  std::string TipoTotal;      // what cdsTotal groups by: "4" the CFOP, "7" the date; "0" gives documents alone
  std::vector<int> Impostos;  // the taxes whose lines are wanted
  bool Entradas = false, Saidas = false;
};

// Asks the provider for these, in place of all that it was asked before. Further parameters, and for each run the
// company and its establishments, are the report's.
void PedirTotais(TnDMPowerParam& provedor, const TPedidoTotais& pedido);

// Changes a column of its rows where `novo` answers a value.
void TrocarValores(TnClientDataSet& linhas, std::string_view coluna, const std::function<std::optional<Variant>(const TField&)>& novo);
// What has no operation, or no rate, is that of operation or rate 0.
void ZerarNulos(TnClientDataSet& linhas, std::string_view coluna);
// Gives the CFOPs of its totals rows that stand without a sub-code seven digits like the others.
void ExpandirCFOP(TnClientDataSet& totais);
// Takes the rows of ICMS and ISS together for ISS where the provider was asked for it and not for ICMS, else for ICMS.
void ReunirICMSeISS(TnDMPowerParam& provedor, TnClientDataSet& linhas);
