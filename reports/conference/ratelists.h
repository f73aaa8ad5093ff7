// The taxes of fiscal-printer readings by rate: two lists, ICMS and ISS, that print side by side.
#pragma once

#include "platform/platform.h"

// A table of readings. That of the rates has the tax behind its name.
struct TTabelaLeituras {
  const char* Nome;
  const char* Chave;  // the column that names a reading
  bool PorEstab;      // the rates know their establishment
  bool PorImposto;    // amounts have a part for either tax
};
inline constexpr TTabelaLeituras kReducoesZ{.Nome = "LCTOFISSAIREDUCAOZ", .Chave = "CODIGOREDUCAOZ", .PorEstab = false, .PorImposto = true};
inline constexpr TTabelaLeituras kLeiturasECF{.Nome = "LCTOFISSAIECF", .Chave = "CHAVELCTOFISSAI", .PorEstab = true, .PorImposto = false};

struct TTaxaLeitura {
  Currency Aliquota, Base, Valor;
};

struct TTaxasLeitura {
  std::vector<TTaxaLeitura> ICMS, ISS;

  int Linhas() const { return static_cast<int>(std::max(ICMS.size(), ISS.size())); }
  bool Vazias() const { return Linhas() == 0; }
  // Adds rate by rate. The rates stay in order.
  void Somar(const TTaxasLeitura& parcela);
};

// Reads the taxes of one reading after the other.
class TConsultaTaxas {
 public:
  explicit TConsultaTaxas(const TTabelaLeituras& tabela);
  TTaxasLeitura Ler(const Variant& empresa, const Variant& estab, const Variant& chave);

 private:
  const bool FPorEstab;
  TConsulta curICMS, curISS;
};

struct TLinhaTaxas {
  int Secao;
  bool ZerosISS = true, ZerosICMS = true;  // false: amounts of 0 stay empty
  bool Juntas = false;                     // they stay on one page, with what waits above them
  int Medida = 0, Fim = 0;                 // what must fit for a line, and the rule that else ends the page; 0 leaves it to the engine
};
// Prints a line for each pair until both lists end. Where one is shorter its columns stay empty.
void ImprimirTaxas(const TnrwBaseDll& report, const TLinhaTaxas& linha, const TTaxasLeitura& taxas);
