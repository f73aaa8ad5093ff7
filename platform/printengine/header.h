// The standard header of a report: company and establishments, below section 1 of each page that begins while it lives.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/printengine/report.h"

class TnCabecalhoRelatorio {
 public:
  struct TOpcoes {
    // The sections for the company line and the establishment line. Without them nothing is printed, and
    // the header only fills the values that section 1 shows.
    std::vector<int> Secoes = {};
    // The section of column titles printed behind them; -1 for none.
    int SecaoTitulos = -1;
    // The establishments that it names; empty for all. Unless given, those that the user chose in pCodigoEstab.
    std::optional<std::string> CodigoEstab = {};
    // What the report prints above the header on each page, and below it.
    std::function<void()> Acima = {}, Abaixo = {};
  };

  TnCabecalhoRelatorio(TnrwReport& report, TOpcoes options);
  // Leaves none of its lines behind, which the next print would take for a heading of the report.
  ~TnCabecalhoRelatorio();

  // Loads a company: its line goes to pCabecalhoEmpresa, the establishments to pCabecalhoEstab.
  void Executar(int company);
  void SetCodigoEstab(std::string_view establishments) { options_.CodigoEstab = std::string(establishments); }
  // Prints the header once more, inside a page.
  void ImpressaoCabecalho();
  // Prints the declaration that a company's signatures stand under: the layout's text of that kind, with a date.
  void ImprimeReconhecimento(std::string_view kind, int section, std::string_view date);

 private:
  std::string CompanyName(int company) const;
  std::string Establishments() const;

  TnrwReport& report_;
  TOpcoes options_;
  std::string shown_;  // the line printed last
  TScopedEvent<TnrwReport::TSectionEvent> after_section_;
};
