/*
 * Finds the title of a legal book by its type number in a fixed table.
 */
#include "reports/assets/booktitles.h"

namespace {

// The position is the book type, counted from 1, so "Registro de Saídas" answers to 2. A new title
// goes at the end, or the later types shift.
constexpr const char* kTitulos[] = {
    "Registro de Entradas",
    "Registro de Saídas",
    "Registro de Serviços Prestados",
    "Registro de Produção e Estoque",
    "Apuração do IPI",
    "Apuração do ICMS",
    "Resumo de Cupons Fiscais",
    "Registro do ICMS Simplificado da EPP - RS",
    "Registro Serviços Simplificado",
    "Registro Entradas e Saídas",
    "Livro Inventário",
    "Razão",
    "Diário",
    "Apuração do Lalur",
    "Razão Duplicatas a Receber",
    "Razão Duplicatas a Pagar",
    "Registro Duplicatas a Receber",
    "Registro Duplictas a Pagar",
    "Lalur IRPJ",
    "Lalur CSLL",
    "Registro de Serviços ISS Florianopolis",
    "Registro de Serviços Tomados",
};

}  // namespace

const char* TituloDoLivro(int tipo) { return TextoPorNumero(kTitulos, tipo); }
