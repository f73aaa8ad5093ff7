// Amounts of the document registers: their texts, and the total of a tax.
#pragma once

#include "platform/platform.h"

// The registers have columns for ICMS, IPI and substitution tax. This tells for which of them a tax counts; 0 for none: a
// register leaves such a tax out. Rows that name no tax, as those of an operation can, stand in the columns of ICMS.
constexpr int ImpostoDoLivro(int tipo) {
  switch (tipo) {
    case 0:
    case kICMS:
    case kICMSeISSQN: return kICMS;
    case kIPI:
    case kSubTribut: return tipo;
    default: return 0;
  }
}
// The same as a condition.
inline constexpr const char* kImpostosDoLivro = "(TipoImposto is null or TipoImposto in (0, 1, 3, 10, 13))";
inline const char* NomeDoImposto(int do_livro) { return do_livro == kIPI ? "IPI" : do_livro == kSubTribut ? "ST" : "ICMS"; }

// Greater amounts are written without points, for which their column has no room.
inline constexpr int kMaiorComPontos = 99'999'999;
std::string TextoValor(Currency valor, std::string_view zero = "0,00", int maior_com_pontos = kMaiorComPontos);

// The columns that a register has for totals.
struct TColunasTotal {
  int MaiorComPontos = kMaiorComPontos;
  bool Excluidos = true;           // one for what is excluded from the added value
  bool SubTributCompleta = false;  // substitution tax shows 0,00 where it has no amount
};

// Tells whether a line of a summary holds the rows of a state or CFOP.
using TDaLinha = std::function<bool(const std::string& codigo)>;

struct TTotalImposto {
  Currency ValorContabil = {}, BaseCalculo = {}, ValorImposto = {}, Isentas = {}, Outras = {}, ValorExcAdic = {};
  Currency Deduzido = {};  // what the products' taxes have taken out of `Outras`, where a register tells it

  TTotalImposto& operator+=(const TTotalImposto& outro);
  bool TemValor() const;
};
