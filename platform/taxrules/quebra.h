// The group-break engine: headings and totals of nested groups, while a report walks its rows.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/datalayer/dataset.h"

struct TQuebraTotal {
  std::string Titulo;  // the caption of the group that ends
  int Nivel;           // 0 is the outermost group
  bool QuebraPagina;
  std::vector<Currency> Somas;      // in the order of AddTotalizador
  std::vector<double> Quantidades;  // in the order of AddQuantidade
};

// The dataset must be in the order of its groups. Around each row the report calls IniciarBloco, which
// raises the headings of the groups that start, and FinalizarBloco, which raises the totals of those that
// end, innermost first, while their last row is still current.
class TnQuebra {
 public:
  explicit TnQuebra(TnClientDataSet& rows) : rows_(rows) {}

  // The text of the group that starts, and its level.
  std::function<void(const std::string& text, int level)> OnCabecalho;
  std::function<void(const TQuebraTotal& total)> OnTotal;

  void AddTotalizador(const TField& field) { summed_.push_back(field); }
  // Quantities can have more decimals than money.
  void AddQuantidade(const TField& field) { quantities_.push_back(field); }
  // A group on the field's value, inside those added before. Its heading has the text that the description
  // gives, or the caption without one; with SemTexto the heading is raised with an empty text.
  void AddQuebra(std::string caption, const TField& field, std::function<std::string()> description = {});
  static std::string SemTexto() { return {}; }
  // Groups on this field end their page after their total.
  void SetFieldQuebraPagina(const TField& field) { page_breaks_.push_back(field.Index()); }

  void IniciarBloco();
  void FinalizarBloco();

 private:
  struct TGroup {
    std::string caption;
    TField field;
    std::function<std::string()> description;
    std::vector<Currency> sums;
    std::vector<double> quantities;
    bool open = false;
  };
  // The outermost group whose value the next row changes; the number of groups when none ends.
  std::size_t FirstEnding();

  TnClientDataSet& rows_;
  std::vector<TField> summed_, quantities_;
  std::vector<TGroup> groups_;
  std::vector<int> page_breaks_;
};
