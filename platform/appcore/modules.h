// The application's data modules, taken by class name: data providers and report modules.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "platform/datalayer/dataset.h"
#include "platform/parameters/params.h"

// A dataset passed as an integer parameter: a handle that is known while this object lives.
class TReferencia {
 public:
  explicit TReferencia(TnClientDataSet& dataset);
  TReferencia(const TReferencia&) = delete;
  TReferencia& operator=(const TReferencia&) = delete;
  ~TReferencia();
  int Handle() const { return handle_; }

 private:
  int handle_;
};
// The dataset behind a handle; raises when there is none.
TnClientDataSet& DataSetDaReferencia(int handle);

// A data provider. It takes parameters by name, runs, and shows its results as datasets by component
// name. These stay the same objects over runs, so that fields, maps, order and filter stay valid.
class TnDMPowerParam {
 public:
  explicit TnDMPowerParam(std::string_view class_name) : class_name_(class_name) {}

  const std::string& ClassName() const { return class_name_; }
  TnpqPowerParam& Parametros() { return parameters_; }
  // Dates go without their time: the last moment of a month is its last day.
  void SetParam(std::string_view name, const Variant& value);
  // The establishment under these names, where a provider asks for its days in another way.
  void SetEstab(const Variant& empresa, const Variant& estab);
  void ReiniciarParametros() { parameters_.Clear(); }

  // Runs with the parameters as they stand, and replaces the results.
  void Executar();
  // The same for an establishment and a period, under the names that most providers know them by.
  // Some take a month by its first day alone.
  void Executar(int empresa, int estab, TDateTime inicio, std::optional<TDateTime> fim = {});
  void Executar(int empresa, int estab, const TDatasPeriodo& dias) { Executar(empresa, estab, dias.Inicial, dias.Final); }
  // Shows the form of a file-export module, with its parameters: the user produces the file from there.
  void ExibirFormulario();

  // A result by component name. It has no columns, and its fields read null, until a run fills it.
  TnClientDataSet& FindComponent(std::string_view name);
  // A published list, such as the state codes of "ListaUF".
  const TStrings& GetPropertyValue(std::string_view name) const;

  // What a run leaves, for the host to fill.
  TnClientDataSet& Resultado(std::string_view name) { return results_[std::string(name)].rows; }
  // The handle of a result that the report takes by reference; it is known while this lives.
  int Referencia(std::string_view name);
  void SetPropertyValue(std::string_view name, TStrings list) { lists_[std::string(name)] = std::move(list); }

  // Empties all results, before a run fills those that it has.
  void EsvaziarResultados();

  // The SQLite file in which the provider keeps its larger results, each in a table of the component's
  // name; empty when they are in memory.
  const std::string& DatabaseName() const { return database_; }
  void SetDatabaseName(const std::string& file) { database_ = file; }
  bool UsaSQLite() const { return !database_.empty(); }

 private:
  template <class TValue>
  using TByName = std::unordered_map<std::string, TValue, TNameHash, TNameEqual>;
  struct TResultado {
    TnClientDataSet rows;
    bool found = false;  // by the report
    std::optional<TReferencia> reference;
  };
  std::string class_name_;
  TnpqPowerParam parameters_;
  TByName<TResultado> results_;
  TByName<TStrings> lists_;
  std::string database_;
};

// The application's global values, which providers read beside their parameters.
const TnpqPowerParam& ValoresGlobais();
// Sets some of them for as long as it lives, and empties them then.
class TScopedValoresGlobais {
 public:
  explicit TScopedValoresGlobais(std::vector<std::pair<std::string, std::string>> values);
  TScopedValoresGlobais(const TScopedValoresGlobais&) = delete;
  TScopedValoresGlobais& operator=(const TScopedValoresGlobais&) = delete;
  ~TScopedValoresGlobais();

 private:
  std::vector<std::pair<std::string, std::string>> values_;
};

// A report module: another plug-in's report, printed inside a report with RepInterno.
class TnDMReport {
 public:
  // Raises when there is no plug-in for the class name.
  explicit TnDMReport(std::string_view class_name);

  const std::string& ClassName() const { return class_name_; }
  TnpqPowerParam& Parametros() { return parameters_; }
  const TnpqPowerParam& Parametros() const { return parameters_; }

 private:
  std::string class_name_;
  TnpqPowerParam parameters_;
};

// A provider shared under a class and an instance name, made on first use, until it is released.
TnDMPowerParam& CriarDM(std::string_view class_name, std::string_view instance = {});
void DestruirDM(std::string_view class_name, std::string_view instance = {});
// The main dataset of the application's shared module of that class. Every call gives the same one, with
// the rows and filter that it was left with.
TnClientDataSet& PrepararDM(std::string_view class_name);
// The same dataset for a provider that leaves its results there: the module's own rows are not loaded first.
TnClientDataSet& DataSetPrincipalDM(std::string_view class_name);
// Releases all shared modules, which the host does between prints.
void LiberarModulos();
