// Tax-option readers: which option of a tax an establishment has in force on a date.
//
//   const TnOpcaoFiscal opcao("ControleICMSPE", FCodigoEmpresa, FCodigoEstab, FDataInicial);
//   if (opcao.AsInteger("GetTipoApuracao") == 1) ...
//
// A reader is named by its accessor in the application, a question by the reader's own operation. What
// has no answer reads as 0, false, empty or date zero: no option is in force.
#pragma once

#include <string>
#include <string_view>

#include "platform/parameters/params.h"

class TnOpcaoFiscal {
 public:
  explicit TnOpcaoFiscal(std::string_view reader) : reader_(reader) {}
  TnOpcaoFiscal(std::string_view reader, int company, int establishment, TDateTime date) : reader_(reader) { SetChave(company, establishment, date); }

  void SetChave(int company, int establishment, TDateTime date);
  // A further key, where a reader takes one: a final date, a tax code.
  void SetChave(std::string_view name, const Variant& value) { keys_.SetValues(name, value.AsString()); }
  void LimparChave() { keys_.Clear(); }

  Variant Perguntar(std::string_view question) const;
  int AsInteger(std::string_view question) const { return Perguntar(question).AsInteger(); }
  bool AsBoolean(std::string_view question) const { return Perguntar(question).AsBoolean(); }
  std::string AsString(std::string_view question) const { return Perguntar(question).AsString(); }
  TDateTime AsDateTime(std::string_view question) const { return Perguntar(question).AsDateTime(); }

 private:
  std::string reader_;
  TnpqPowerParam keys_;
};
