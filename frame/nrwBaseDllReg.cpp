/*
 * Keeps the pointer to the plug-in's report class and prints through it: Imprimir rejects an
 * object that is no report and an unbound class.
 */
#include "frame/nrwBaseDllReg.h"

#include <cstdint>
#include <cstdio>

namespace nrwBaseDllReg {

// Null by constant initialization, so it can't overwrite what a ReportClass constructor binds.
const TnrwReportClass* FClassDll = nullptr;

}  // namespace nrwBaseDllReg

const TnrwReportClass* ClassDll() { return nrwBaseDllReg::FClassDll; }

void Imprimir(TObject* object) {
  auto* report = dynamic_cast<TnrwReport*>(object);
  if (!report) {
    char address[20];
    std::snprintf(address, sizeof address, "%08jX", static_cast<std::uintmax_t>(reinterpret_cast<std::uintptr_t>(object)));
    throw Exception("Erro: Endereço: " + std::string(address) + " nao é de relatório.");
  }
  if (!ClassDll()) throw Exception("FClassDll está nil.");
  ClassDll()->Create(*report)->ImprimirInterno();
}
