/*
 * Prints the movement with subtotals by origin, and an assessment whose amounts fall into two
 * columns. ImprimirMovimento reads the movement once, then prints either a page for each direction
 * or both in one grid, as Separados tells. Both ways end in ImprimirGrade, which prints the lines
 * of a direction and then its totals. ListarResumo stands apart and is called with the blocks and
 * ranges of a state.
 */
#include "reports/icmsbooks/subtotalsbook.h"

// Numbered above the shared sections, which end with kFim at 21.
constexpr int kSubtotal = 22;

struct TLivroICMSSubtotais::TDirecao {
  const char* Titulo;
  const char* Operacao;
  const char* Imposto;
  int PrimeiroDigito;  // of the operations within the state; other states and abroad follow
  const char* Origens[3];
};
const TLivroICMSSubtotais::TDirecao TLivroICMSSubtotais::kEntradasPorOrigem{
    "E N T R A D A S", "CRÉDITO", "CREDITADO", 1, {"DO ESTADO", "DE OUTROS ESTADOS", "DO EXTERIOR"}};
const TLivroICMSSubtotais::TDirecao TLivroICMSSubtotais::kSaidasPorOrigem{
    "S A Í D A S", "DÉBITO", "DEBITADO", 5, {"PARA O ESTADO", "PARA OUTROS ESTADOS", "PARA O EXTERIOR"}};

// Only the pointer `casas` is kept, so its text must live as long as the book; a literal does.
TLivroICMSSubtotais::TLivroICMSSubtotais(TnrwReport& report, TConfigLivroEstado estado, const char* casas)
    : TLivroICMSEstado(report, DeSubtotais(std::move(estado)), {.PaginaRiscada = {.Fim = kFim, .Linhas = 23}, .AvisarDiasAnteriores = false}),
      FCasas(casas) {}

// Runs before the base is constructed, which keeps the settings as a constant. It replaces what a
// state's book gave in these fields, but adds to Valores, so the titles listed there stay.
TConfigLivroEstado TLivroICMSSubtotais::DeSubtotais(TConfigLivroEstado config) {
  config.Titulos = {{kTituloGrade}};
  config.Colunas.Texto = "";
  config.Colunas.Auxiliar = "COLUNA AUXILIAR";
  config.Colunas.Valor = "SOMAS";
  config.Colunas.Valores.push_back("pAuxiliar");
  config.PaginasRecolher = 1;
  return config;
}

// --- Entries and exits ---

void TLivroICMSSubtotais::ImprimirMovimento() {
  const TMovimentoCFOP movimento = LerMovimento();
  if (!Separados()) return ListarConjunto(movimento);
  ListarSeparado(kEntradasPorOrigem, movimento.Entradas);
  ListarSeparado(kSaidasPorOrigem, movimento.Saidas);
}

void TLivroICMSSubtotais::ListarSeparado(const TDirecao& direcao, const TLinhasCFOP& linhas) {
  if (linhas.empty()) return ImprimirPaginaSemMovimento(direcao.Titulo);
  RepEndOfPage(true);
  ImprimirGrade(direcao, linhas);
  ImprimirSeCouber(kFim);
}

void TLivroICMSSubtotais::ListarConjunto(const TMovimentoCFOP& movimento) {
  const auto& [entradas, saidas] = movimento;
  if (entradas.empty() && saidas.empty()) return ImprimirPaginaSemMovimento(kTituloConjunto);
  if (!entradas.empty()) ImprimirGrade(kEntradasPorOrigem, entradas);
  if (!saidas.empty()) ImprimirGrade(kSaidasPorOrigem, saidas);
  ImprimirSeCouber(kFim);
  // Only a grid with one direction goes on to tell which one is missing; when both are missing,
  // the page without movement has already been printed above.
  if (!entradas.empty() && !saidas.empty()) return;
  RepParam("pTexto", entradas.empty() ? "Entradas Sem Movimento" : "Saídas Sem Movimento");
  RepPrintSection(kTexto);
  ImprimirSeCouber(kFim);
}

// The lines show code and account only; the totals by origin follow them.
void TLivroICMSSubtotais::ImprimirGrade(const TDirecao& direcao, const TLinhasCFOP& linhas) {
  const TGradeCFOP grade = Grade();
  TLinhasCFOP sem_descricao = linhas;
  // Cleared in a copy, while the subtotals below are computed from the lines as they came.
  for (TLinhaCFOP& linha : sem_descricao) linha.Descricao.clear();
  MostrarTitulos(Separados() ? direcao.Titulo : kTituloConjunto, direcao.Operacao, direcao.Imposto);
  IniciarGrade(grade, sem_descricao);
  for (const TLinhaCFOP& linha : sem_descricao) grade.ImprimirLinha(linha);
  ImprimirSeCouber(kFim);

  grade.ImprimirTitulo("SUB TOTAIS", kSubtotal);
  for (int i = 0; i < 3; ++i) {
    // The digit and Origens advance together, and the cast needs TOrigem to count in the same
    // order. For exits, i = 1 gives 5 + 1 and the default ".00": "6.00", "PARA OUTROS ESTADOS".
    const std::string codigo = IntToStr(direcao.PrimeiroDigito + i) + FCasas;
    grade.ImprimirLinha({codigo, direcao.Origens[i], "", Totalizar(linhas, static_cast<TOrigem>(i))}, kSubtotal);
  }
  grade.ImprimirLinha({"", "TOTAIS", "", Totalizar(linhas)}, kSubtotal);
}

// --- Assessment ---

void TLivroICMSSubtotais::ListarResumo(TnClientDataSet& apuracao, std::span<const TBlocoApuracao> blocos, std::span<const TFaixa> auxiliares) {
  // Remembers the blocks already titled. If operations of blocks A, B, A follow each other, A's
  // title prints once, and its later line stands under B. An operation outside the blocks prints
  // without a title of its own.
  std::set<const TBlocoApuracao*> iniciados;
  for (apuracao.First(); !apuracao.Eof(); apuracao.Next()) {
    const int operacao = apuracao["CodigoOperacao"].AsInteger();
    const auto bloco = std::find_if(blocos.begin(), blocos.end(), [=](const TBlocoApuracao& item) { return item.Operacoes.Contem(operacao); });
    if (bloco != blocos.end() && iniciados.insert(&*bloco).second) ImprimirCabecalhoResumo(bloco->Titulo);
    const std::string valor = Dinheiro(apuracao["Valor"].AsFloat());
    const bool auxiliar = std::any_of(auxiliares.begin(), auxiliares.end(), [=](const TFaixa& faixa) { return faixa.Contem(operacao); });
    // The amount goes to one of the two columns and the other gets an empty text, so that each
    // line fills both.
    ImprimirLinhaBloco(apuracao["Descricao"].AsString(), auxiliar ? "" : valor, auxiliar ? valor : "");
    ImprimirNotas(operacao);
  }
  if (!apuracao.IsEmpty()) ImprimirSeCouber(kFimBloco);
}
