// Rows of a dataset as report values, described by a table of columns.
#pragma once

#include <span>

#include "platform/platform.h"

enum class TForma {
  Texto,         // as the provider gives it; dates as dd/mm/yyyy, empty where there is none
  Data,          // dd/mm/yyyy, without a time; empty where there is none. A text that is no date ("15/04") stands as it is
  CFOP,          // "1.102"
  Escolha,       // what the column's list of choices says for the code; empty when it doesn't know it
  Valor,         // "#,##0.00"
  ValorOuVazio,  // the same, and empty where the column is null
  SemMilhar,     // "0.00"
  Quantidade,    // "#,##0.000"
  Contagem,      // "#,##0"
};

struct TColuna {
  const char* Coluna;
  const char* Valor;  // the report value that shows it
  TForma Forma = TForma::Valor;
  bool Conta = true;  // whether an amount here keeps the row when zeroed rows are left out
};
inline constexpr bool kNaoConta = false;

std::string TextoDaColuna(const TField& field, TForma forma);

// Report values by name, with their texts.
using TValores = std::vector<std::pair<const char*, std::string>>;
void MostrarValores(const TnrwBaseDll& report, const TValores& valores);

// The current row. A column that the dataset lacks raises.
TValores ValoresDaLinha(const TnClientDataSet& row, std::span<const TColuna> colunas);
// Shows it.
void PreencherValores(const TnrwBaseDll& report, const TnClientDataSet& row, std::span<const TColuna> colunas);
// Sets all of them empty.
void LimparValores(const TnrwBaseDll& report, std::span<const TColuna> colunas);

// The amounts of a row, or sums of them for a total line. Columns that hold texts are left out.
//
//   TSomaColunas total(kValores);                    // zeros
//   const TSomaColunas valores(kValores, cdsDados);  // the current row
//   total += valores;                                // total.Somar(cdsDados) does the same
//   MostrarValores(*this, total.Valores());
class TSomaColunas {
 public:
  explicit TSomaColunas(std::span<const TColuna> colunas) : colunas_(colunas), somas_(colunas.size()) {}
  TSomaColunas(std::span<const TColuna> colunas, const TnClientDataSet& row) : TSomaColunas(colunas) { Somar(row); }

  void Somar(const TnClientDataSet& row);
  // Both have the same order of columns, and this one keeps its own: so a total shows in other report values than its lines.
  TSomaColunas& operator+=(const TSomaColunas& outra);
  void Zerar();

  TValores Valores() const;
  // All columns together.
  Currency Total() const;

 private:
  std::span<const TColuna> colunas_;
  std::vector<Currency> somas_;
};

// Whether all amounts of the row are exactly 0; texts and columns with kNaoConta don't count.
bool TudoZerado(const TnClientDataSet& row, std::span<const TColuna> colunas);
// Whether none of them is above 0.
bool SemValorPositivo(const TnClientDataSet& row, std::span<const TColuna> colunas);
