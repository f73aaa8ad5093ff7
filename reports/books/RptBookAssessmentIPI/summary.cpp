/*
 * Prints the summary of the tax, a line for each operation, in blocks for debits, credits and
 * balances. Carregar reads the operations, gives each a place, sorts them and fills in the two
 * sums; Imprimir then opens a block at each operation found in kBlocos and closes the one before
 * it.
 */
#include "reports/books/RptBookAssessmentIPI/summary.h"

#include "reports/shared/operations.h"

namespace RptBookAssessmentIPI {

namespace {

constexpr std::pair<int, const char*> kBlocos[] = {{420, kDebitoImposto}, {424, kCreditoImposto}, {428, kApuracaoSaldos}};

// Where the two sums stand: each is made of the lines above it.
constexpr int kTotalDebitos = 5, kTotalCreditos = 16;
// The operations that don't follow the one before them: further debits and credits stand above their sum.
constexpr std::pair<int, int> kLugares[] = {{423, kTotalDebitos}, {427, kTotalCreditos}, {8202, 9}, {8302, 3}};

}  // namespace

std::vector<TResumoIPI::TLinha> TResumoIPI::Carregar(int empresa, int estab, TDateTime periodo) {
  curTotalIPI.Executar({empresa, estab, periodo});
  std::vector<TLinha> linhas;
  int ordem = 0;
  for (; !curTotalIPI.Eof(); curTotalIPI.Next()) {
    const int operacao = curTotalIPI["CODIGOOPERACAOFIS"].AsInteger();
    // An operation in the table jumps to its place and those after it count on from there. If 420
    // to 423 come first they get 0, 1, 2 and 5; a later 8302 gets 3 and so stands above the sum at
    // 5.
    for (const auto& [codigo, lugar] : kLugares)
      if (codigo == operacao) ordem = lugar;
    linhas.push_back({ordem++, operacao, curTotalIPI["DESCROPERACAOFIS"].AsString(), curTotalIPI["VALORTOTAL"].AsCurrency()});
  }
  std::stable_sort(linhas.begin(), linhas.end(), [](const TLinha& a, const TLinha& b) { return a.Ordem < b.Ordem; });

  Currency debitos, creditos;
  // Works only on sorted lines: a sum takes what has been added so far and replaces the amount
  // that was read. Lines after kTotalCreditos keep theirs.
  for (TLinha& linha : linhas) {
    if (linha.Ordem < kTotalDebitos) debitos += linha.Valor;
    else if (linha.Ordem == kTotalDebitos) linha.Valor = debitos;
    else if (linha.Ordem < kTotalCreditos) creditos += linha.Valor;
    else if (linha.Ordem == kTotalCreditos) linha.Valor = creditos;
  }
  return linhas;
}

void TResumoIPI::Imprimir(int empresa, int estab, TDateTime periodo) {
  const std::vector<TLinha> linhas = Carregar(empresa, estab, periodo);
  if (linhas.empty()) return;
  bool primeira = true;
  for (const TLinha& linha : linhas) {
    for (const auto& [operacao, titulo] : kBlocos) {
      if (operacao != linha.Operacao) continue;
      if (!primeira) livro_.RepPrintSection(kFimBloco);
      livro_.RepParam("pTipoResumo", titulo);
      livro_.RepPrintSection(kTituloBloco);
    }
    livro_.RepParam("pTexto", RetirarSinais(linha.Descricao));
    // A negative amount prints as zero, but the sums have already counted it as it was.
    livro_.RepParam("pValor", Dinheiro(std::max(linha.Valor, Currency())));
    livro_.RepPrintSection(kLinhaBloco);
    primeira = false;
  }
  livro_.RepPrintSection(kFimBloco);
}

}  // namespace RptBookAssessmentIPI
