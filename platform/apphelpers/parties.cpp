/*
 * Finds a party by its code and keeps the row, so that the query runs again only for another code.
 */
#include "platform/apphelpers/parties.h"

bool TnUtilPessoa::EncontrarPessoaPorCodigo(int codigo) {
  // The Active test lets a first search for code 0 run, though atual_ already starts as 0.
  if (!curPessoa.Active() || codigo != atual_) curPessoa.Executar({codigo});
  atual_ = codigo;
  return !curPessoa.IsEmpty();
}
