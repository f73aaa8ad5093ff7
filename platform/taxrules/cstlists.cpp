/*
 * Holds the tables of code texts and finds an entry by its code. The PIS, IPI and ISS lists are
 * written out, whereas ListaICMS builds both ICMS lists at program start from an origin digit, a
 * two-digit taxation and the complete codes of the Simples Nacional. TextoCST takes the first
 * entry that fits, so the order in which ListaICMS appends its parts decides how a code reads when
 * two parts share it.
 */
#include "platform/taxrules/cstlists.h"

#include <algorithm>
#include <span>

#include "platform/rtl/variant.h"

// Each entry needs its code, a blank, a hyphen and a blank at the start, since TextoCST searches
// for exactly that. A further hyphen in the text, as in 04, doesn't matter.
const TStrings LstCSTCxPIS{
    "01 - Operação Tributável com Alíquota Básica",
    "02 - Operação Tributável com Alíquota Diferenciada",
    "03 - Operação Tributável com Alíquota por Unidade de Medida de Produto",
    "04 - Operação Tributável Monofásica - Revenda a Alíquota Zero",
    "05 - Operação Tributável por Substituição Tributária",
    "06 - Operação Tributável a Alíquota Zero",
    "07 - Operação Isenta da Contribuição",
    "08 - Operação sem Incidência da Contribuição",
    "09 - Operação com Suspensão da Contribuição",
    "49 - Outras Operações de Saída",
    "50 - Operação com Direito a Crédito - Vinculada Exclusivamente a Receita Tributada no Mercado Interno",
    "51 - Operação com Direito a Crédito - Vinculada Exclusivamente a Receita Não Tributada no Mercado Interno",
    "52 - Operação com Direito a Crédito - Vinculada Exclusivamente a Receita de Exportação",
    "53 - Operação com Direito a Crédito - Vinculada a Receitas Tributadas e Não-Tributadas no Mercado Interno",
    "54 - Operação com Direito a Crédito - Vinculada a Receitas Tributadas no Mercado Interno e de Exportação",
    "55 - Operação com Direito a Crédito - Vinculada a Receitas Não-Tributadas no Mercado Interno e de Exportação",
    "56 - Operação com Direito a Crédito - Vinculada a Receitas Tributadas e Não-Tributadas no Mercado Interno, e de Exportação",
    "60 - Crédito Presumido - Operação de Aquisição Vinculada Exclusivamente a Receita Tributada no Mercado Interno",
    "61 - Crédito Presumido - Operação de Aquisição Vinculada Exclusivamente a Receita Não-Tributada no Mercado Interno",
    "62 - Crédito Presumido - Operação de Aquisição Vinculada Exclusivamente a Receita de Exportação",
    "63 - Crédito Presumido - Operação de Aquisição Vinculada a Receitas Tributadas e Não-Tributadas no Mercado Interno",
    "64 - Crédito Presumido - Operação de Aquisição Vinculada a Receitas Tributadas no Mercado Interno e de Exportação",
    "65 - Crédito Presumido - Operação de Aquisição Vinculada a Receitas Não-Tributadas no Mercado Interno e de Exportação",
    "66 - Crédito Presumido - Operação de Aquisição Vinculada a Receitas Tributadas e Não-Tributadas no Mercado Interno, e de Exportação",
    "67 - Crédito Presumido - Outras Operações",
    "70 - Operação de Aquisição sem Direito a Crédito",
    "71 - Operação de Aquisição com Isenção",
    "72 - Operação de Aquisição com Suspensão",
    "73 - Operação de Aquisição a Alíquota Zero",
    "74 - Operação de Aquisição sem Incidência da Contribuição",
    "75 - Operação de Aquisição por Substituição Tributária",
    "98 - Outras Operações de Entrada",
    "99 - Outras Operações",
};

// Codes up to 49 are entries and those from 50 on are exits: 02 is the exempt entry, 52 the exempt
// exit. The same digits mean something else in the PIS and ISS lists, so a caller must pick the
// list that belongs to the tax.
const TStrings LstCSTCxIPI{
    "00 - Entrada com Recuperação de Crédito",
    "01 - Entrada Tributada com Alíquota Zero",
    "02 - Entrada Isenta",
    "03 - Entrada Não-Tributada",
    "04 - Entrada Imune",
    "05 - Entrada com Suspensão",
    "49 - Outras Entradas",
    "50 - Saída Tributada",
    "51 - Saída Tributada com Alíquota Zero",
    "52 - Saída Isenta",
    "53 - Saída Não-Tributada",
    "54 - Saída Imune",
    "55 - Saída com Suspensão",
    "99 - Outras Saídas",
};

const TStrings LstCSTCxISS{
    "00 - Tributada Integralmente",
    "01 - Tributada Integralmente com ISSRF",
    "02 - Tributada Integralmente e Sujeita ao Regime da Substituição Tributária",
    "03 - Tributada com Redução da Base de Cálculo",
    "04 - Tributada com Redução da Base de Cálculo com ISSRF",
    "05 - Tributada com Redução da Base de Cálculo e Sujeita ao Regime da Substituição Tributária",
    "06 - Isenta",
    "07 - Imune",
    "08 - Não Tributada - ISS Regime Fixo",
    "09 - Não Tributada - ISS Regime Estimativa",
    "10 - Não Tributada - ISS Construção Civil Recolhido Antecipadamente",
};

namespace {

// One part of a combined entry. The views point at string literals, which last as long as the
// program.
struct TCodigo {
  std::string_view Codigo, Texto;
};

// These origins go into both ICMS lists.
constexpr TCodigo kOrigens[] = {
    {"0", "Nacional"},
    {"1", "Estrangeira, Importação Direta"},
    {"2", "Estrangeira, Adquirida no Mercado Interno"},
};
// Only the list since 2013 has these origins. Their digits make some combined codes equal to codes
// of the Simples Nacional: 3, 4 and 5 with taxation 00 give 300, 400 and 500.
constexpr TCodigo kOrigensDesde2013[] = {
    {"3", "Nacional, Conteúdo de Importação Superior a 40%"},
    {"4", "Nacional, Processos Produtivos Básicos"},
    {"5", "Nacional, Conteúdo de Importação até 40%"},
    {"6", "Estrangeira, Importação Direta, sem Similar Nacional"},
    {"7", "Estrangeira, Adquirida no Mercado Interno, sem Similar Nacional"},
    {"8", "Nacional, Conteúdo de Importação Superior a 70%"},
};
// The last two digits of a CST, to be put behind an origin digit.
constexpr TCodigo kTributacoes[] = {
    {"00", "Tributada Integralmente"},
    {"10", "Tributada e com Cobrança do ICMS por Substituição Tributária"},
    {"20", "Com Redução de Base de Cálculo"},
    {"30", "Isenta ou Não Tributada e com Cobrança do ICMS por Substituição Tributária"},
    {"40", "Isenta"},
    {"41", "Não Tributada"},
    {"50", "Suspensão"},
    {"51", "Diferimento"},
    {"60", "ICMS Cobrado Anteriormente por Substituição Tributária"},
    {"70", "Com Redução de Base de Cálculo e Cobrança do ICMS por Substituição Tributária"},
    {"90", "Outras"},
};
// Kept apart from the other taxations because they go only into the list since 2013, and there
// behind the Simples Nacional.
constexpr TCodigo kCombustiveis[] = {
    {"02", "Tributação Monofásica Própria sobre Combustíveis"},
    {"15", "Tributação Monofásica Própria e com Responsabilidade pela Retenção sobre Combustíveis"},
    {"53", "Tributação Monofásica sobre Combustíveis com Recolhimento Diferido"},
    {"61", "Tributação Monofásica sobre Combustíveis Cobrada Anteriormente"},
};
// These codes have their three digits already and are never combined with an origin.
constexpr std::string_view kSimplesNacional[] = {
    "101 - Tributada pelo Simples Nacional com Permissão de Crédito",
    "102 - Tributada pelo Simples Nacional sem Permissão de Crédito",
    "103 - Isenção do ICMS no Simples Nacional para Faixa de Receita Bruta",
    "201 - Tributada pelo Simples Nacional com Permissão de Crédito e com Cobrança do ICMS por Substituição Tributária",
    "202 - Tributada pelo Simples Nacional sem Permissão de Crédito e com Cobrança do ICMS por Substituição Tributária",
    "203 - Isenção do ICMS no Simples Nacional para Faixa de Receita Bruta e com Cobrança do ICMS por Substituição Tributária",
    "300 - Imune",
    "400 - Não Tributada pelo Simples Nacional",
    "500 - ICMS Cobrado Anteriormente por Substituição Tributária ou por Antecipação",
    "900 - Outros",
};

// Appends one entry for each pair, with the taxations running fastest. Origin 1 and taxation 10
// give a text that starts with "110 - Estrangeira, Importação Direta - Tributada e com".
void Combinar(TStrings& list, std::span<const TCodigo> origins, std::span<const TCodigo> taxations) {
  for (const TCodigo& origin : origins)
    for (const TCodigo& taxation : taxations)
      list.push_back(Format("%s%s - %s - %s", {origin.Codigo, taxation.Codigo, origin.Texto, taxation.Texto}));
}

// Without the additions of 2013 the list has 3 x 11 combined entries and 10 of the Simples
// Nacional, 43 in all. With them it has 9 x 11 + 10 + 9 x 4 = 145.
TStrings ListaICMS(bool desde_2013) {
  TStrings list;
  Combinar(list, kOrigens, kTributacoes);
  // Must come before the Simples Nacional, so that 300, 400 and 500 are found as CSTs first.
  if (desde_2013) Combinar(list, kOrigensDesde2013, kTributacoes);
  list.insert(list.end(), std::begin(kSimplesNacional), std::end(kSimplesNacional));
  // Behind the Simples Nacional, because origins 1 and 2 with taxation 02 give 102 and 202, which
  // are codes there too. A search for these two finds the Simples Nacional entry.
  if (desde_2013) {
    Combinar(list, kOrigens, kCombustiveis);
    Combinar(list, kOrigensDesde2013, kCombustiveis);
  }
  return list;
}

}  // namespace

// Built during static initialization from constexpr tables, which are ready by then. Static
// objects of other source files can't count on these lists being filled yet.
const TStrings LstCSTCxICMS = ListaICMS(false);
const TStrings LstCSTCxICMS_2013 = ListaICMS(true);

std::string TextoCST(const TStrings& list, std::string_view code) {
  // The separator makes the code match as a whole: "10" finds neither "101 - ..." nor "100 - ...".
  // An empty code finds nothing, as no entry begins with the separator.
  const std::string start = std::string(code) + " - ";
  const auto entry = std::ranges::find_if(list, [&](const std::string& text) { return text.starts_with(start); });
  return entry == list.end() ? "" : *entry;
}
