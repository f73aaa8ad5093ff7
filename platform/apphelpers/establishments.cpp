/*
 * Fetches a company's establishments and formats the names of one of them. EstabsDaEmpresa orders
 * its rows by CODIGOESTAB because the searching constructor of TnNomeEstab uses FindKey, which
 * compares the leading field of the dataset's order.
 */
#include "platform/apphelpers/establishments.h"

#include "platform/datalayer/literals.h"

TnNomeEstab::TnNomeEstab(const TnClientDataSet& linha)
    : Codigo(linha["CODIGOESTAB"].AsInteger()), Nome(linha["NOMEESTAB"].AsString()), Apelido(linha["APELIDOESTAB"].AsString()) {}

TnNomeEstab::TnNomeEstab(TnClientDataSet& estabs, int codigo) : Codigo(codigo) {
  // FindKey has moved estabs to the row found, and the set stays there after the constructor ends.
  if (estabs.FindKey({codigo})) *this = TnNomeEstab(estabs);
}

std::string TnNomeEstab::Completo() const { return Format("%.4d  %s - %s", {Codigo, Nome, Apelido}); }

std::string TnNomeEstab::Curto() const { return Format("%.4d  %s", {Codigo, Apelido}); }

TConsulta EstabsDaEmpresa(std::string_view codigos) {
  return TConsulta("select CODIGOESTAB, NOMEESTAB, APELIDOESTAB, SOCIEDADECONTAPARTICIPACAO from ESTAB where CODIGOEMPRESA = :pCodigoEmpresa" +
                       FilterInterval("CODIGOESTAB", codigos, TInclusion::Codes),
                   "CODIGOESTAB");
}
