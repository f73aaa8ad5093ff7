#include "platform/appcore/modules.h"

#include <filesystem>

#include "platform/appcore/dialogs.h"
#include "platform/appcore/host.h"
#include "platform/rtl/object.h"

namespace {

THostServices* host_services = nullptr;

using TModules = std::map<std::string, TnDMPowerParam>;
TModules& SharedModules() {
  static TModules modules;
  return modules;
}

std::string ModuleKey(std::string_view class_name, std::string_view instance) {
  return std::string(class_name) + "/" + std::string(instance);
}

std::map<int, TnClientDataSet*>& References() {
  static std::map<int, TnClientDataSet*> references;
  return references;
}

}  // namespace

THostServices::~THostServices() = default;
void SetHostServices(THostServices* services) { host_services = services; }
THostServices& HostServices() {
  if (!host_services) throw Exception("Nenhum programa responde à plataforma");
  return *host_services;
}

int nMessageDlg(const std::string& question, const TStrings& buttons) { return HostServices().Ask(question, buttons); }
void ShowMessage(const std::string& text) { HostServices().Show(text); }
bool EhCloud() { return HostServices().IsCloud(); }

void CopyFile(const std::string& source, const std::string& destination) {
  std::error_code error;
  if (std::filesystem::equivalent(source, destination, error)) throw Exception("A cópia teria o nome do próprio arquivo: " + source);
  std::filesystem::copy_file(source, destination, std::filesystem::copy_options::overwrite_existing, error);
  if (error) throw Exception("Não foi possível copiar " + source + " para " + destination + ": " + error.message());
}

void TnDMPowerParam::Executar() { HostServices().RunProvider(*this); }
void TnDMPowerParam::ExibirFormulario() { HostServices().ShowModule(*this); }

TnClientDataSet& TnDMPowerParam::FindComponent(std::string_view name) {
  const auto found = results_.find(name);
  return found != results_.end() ? found->second : results_[std::string(name)];
}

const TStrings& TnDMPowerParam::GetPropertyValue(std::string_view name) const {
  static const TStrings none;
  const auto found = lists_.find(name);
  return found == lists_.end() ? none : found->second;
}

void TnDMPowerParam::EsvaziarResultados() {
  for (auto& [name, result] : results_) result.EmptyDataSet();
  lists_.clear();
  database_.clear();
}

TnDMReport::TnDMReport(std::string_view class_name) : class_name_(class_name) { HostServices().ReportClass(class_name); }

TnDMPowerParam& CriarDM(std::string_view class_name, std::string_view instance) {
  return SharedModules().try_emplace(ModuleKey(class_name, instance), class_name).first->second;
}

void DestruirDM(std::string_view class_name, std::string_view instance) { SharedModules().erase(ModuleKey(class_name, instance)); }

TnClientDataSet& DataSetPrincipalDM(std::string_view class_name) { return CriarDM(class_name, "PrepararDM").FindComponent("cdsPrincipal"); }

TnClientDataSet& PrepararDM(std::string_view class_name) {
  TnClientDataSet& main = DataSetPrincipalDM(class_name);
  if (!main.Active()) CriarDM(class_name, "PrepararDM").Executar();
  return main;
}

void LiberarModulos() { SharedModules().clear(); }

TReferencia::TReferencia(TnClientDataSet& dataset) {
  static int last = 0;
  handle_ = ++last;
  References()[handle_] = &dataset;
}

TReferencia::~TReferencia() { References().erase(handle_); }

TnClientDataSet& DataSetDaReferencia(int handle) {
  const auto found = References().find(handle);
  if (found == References().end()) throw Exception("Não há conjunto de dados com a referência " + std::to_string(handle));
  return *found->second;
}
