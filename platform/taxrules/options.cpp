/*
 * Gathers a reader's keys and sends them to the host with each question; no answer is kept here.
 */
#include "platform/taxrules/options.h"

#include "platform/appcore/host.h"

void TnOpcaoFiscal::SetChave(int company, int establishment, TDateTime date) {
  SetChave("CodigoEmpresa", company);
  SetChave("CodigoEstab", establishment);
  SetChave("Data", date);
}

Variant TnOpcaoFiscal::Perguntar(std::string_view question) const { return HostServices().TaxOption(reader_, question, keys_); }
