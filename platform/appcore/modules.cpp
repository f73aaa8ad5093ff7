/*
 * Keeps named data modules and lets the host fill them. A caller sets parameters, Executar hands
 * the module to the host, and the rows are then read through FindComponent. Shared modules, global
 * values and dataset handles live in function-local statics, one of each for the process.
 */
#include "platform/appcore/modules.h"

#include <map>

#include "platform/appcore/host.h"
#include "platform/rtl/object.h"

namespace {

using TModules = std::map<std::string, TnDMPowerParam>;
TModules& SharedModules() {
  static TModules modules;
  return modules;
}

// The instance keeps modules of one class apart: "A" with "B" gives "A/B", and "A" alone gives
// "A/".
std::string ModuleKey(std::string_view class_name, std::string_view instance) { return std::string(class_name) + "/" + std::string(instance); }

TnpqPowerParam& GlobalValues() {
  static TnpqPowerParam values;
  return values;
}

std::map<int, TnClientDataSet*>& References() {
  static std::map<int, TnClientDataSet*> references;
  return references;
}

}  // namespace

void TnDMPowerParam::SetParam(std::string_view name, const Variant& value) {
  parameters_.SetValues(name, value.GetKind() == Variant::Kind::Date ? DateToStr(value.AsDateTime()) : value.AsString());
}

void TnDMPowerParam::SetEstab(const Variant& empresa, const Variant& estab) {
  SetParam("pCodigoEmpresa", empresa);
  SetParam("pCodigoEstab", estab);
}

void TnDMPowerParam::Executar() { HostServices().RunProvider(*this); }
void TnDMPowerParam::Executar(int empresa, int estab, TDateTime inicio, std::optional<TDateTime> fim) {
  SetEstab(empresa, estab);
  SetParam("pDataInicial", inicio);
  // Without fim, a pDataFinal set for an earlier run stays among the parameters.
  if (fim) SetParam("pDataFinal", *fim);
  Executar();
}

void TnDMPowerParam::ExibirFormulario() { HostServices().ShowModule(*this); }

TnClientDataSet& TnDMPowerParam::FindComponent(std::string_view name) {
  const auto known = results_.find(name);
  // The host hears of a name at its first lookup here. A result that only Resultado has made isn't
  // marked found, so it is still reported.
  if (known != results_.end() && known->second.found) return known->second.rows;
  HostServices().LookForResult(class_name_, name);
  TResultado& result = results_[std::string(name)];
  result.found = true;
  return result.rows;
}

int TnDMPowerParam::Referencia(std::string_view name) {
  TResultado& result = results_[std::string(name)];
  // Made once per result, so repeated calls give the same handle. Growth of the map doesn't move
  // its elements, so the registered address stays valid.
  if (!result.reference) result.reference.emplace(result.rows);
  return result.reference->Handle();
}

const TStrings& TnDMPowerParam::GetPropertyValue(std::string_view name) const {
  static const TStrings none;
  HostServices().LookForResult(class_name_, name);
  const auto found = lists_.find(name);
  return found == lists_.end() ? none : found->second;
}

void TnDMPowerParam::EsvaziarResultados() {
  // Rows are emptied in place because callers may hold these datasets or their handles; the lists
  // are erased, which ends references got from GetPropertyValue.
  for (auto& [name, result] : results_) result.rows.EmptyDataSet();
  lists_.clear();
  database_.clear();
}

const TnpqPowerParam& ValoresGlobais() { return GlobalValues(); }

TScopedValoresGlobais::TScopedValoresGlobais(std::vector<std::pair<std::string, std::string>> values) : values_(std::move(values)) {
  for (const auto& [name, value] : values_) GlobalValues().SetValues(name, value);
}

TScopedValoresGlobais::~TScopedValoresGlobais() {
  // An earlier value doesn't come back: if an outer scope sets a name to "1" and an inner one to
  // "2", it is empty once the inner one ends.
  for (const auto& [name, value] : values_) GlobalValues().SetValues(name, "");
}

TnDMReport::TnDMReport(std::string_view class_name) : class_name_(class_name) { HostServices().ReportClass(class_name); }

TnDMPowerParam& CriarDM(std::string_view class_name, std::string_view instance) {
  return SharedModules().try_emplace(ModuleKey(class_name, instance), class_name).first->second;
}

void DestruirDM(std::string_view class_name, std::string_view instance) { SharedModules().erase(ModuleKey(class_name, instance)); }

// Uses PrepararDM's instance name, so both reach the same dataset.
TnClientDataSet& DataSetPrincipalDM(std::string_view class_name) { return CriarDM(class_name, "PrepararDM").Resultado("cdsPrincipal"); }

TnClientDataSet& PrepararDM(std::string_view class_name) {
  TnDMPowerParam& module = CriarDM(class_name, "PrepararDM");
  TnClientDataSet& main = module.FindComponent("cdsPrincipal");
  // Only an inactive dataset causes a run, so later calls keep the loaded rows even if parameters
  // have changed.
  if (!main.Active()) module.Executar();
  return main;
}

void LiberarModulos() { SharedModules().clear(); }

TReferencia::TReferencia(TnClientDataSet& dataset) {
  static int last = 0;
  // Numbers count up from 1 and aren't given back, so the handle of an ended reference raises
  // instead of reaching another dataset.
  handle_ = ++last;
  References()[handle_] = &dataset;
}

TReferencia::~TReferencia() { References().erase(handle_); }

TnClientDataSet& DataSetDaReferencia(int handle) {
  const auto found = References().find(handle);
  if (found == References().end()) throw Exception("Não há conjunto de dados com a referência " + std::to_string(handle));
  return *found->second;
}
