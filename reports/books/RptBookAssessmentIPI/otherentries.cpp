/*
 * Reads the postings that adjust the debits and the credits of the tax and prints them as numbered
 * lines with a total for each side. Imprimir goes through four lists of operations, ImprimirLista
 * runs one query for each operation, and ImprimirOperacao prints the rows found and adds them to
 * FTotal. That sum is shared by the two lists of a side, so Imprimir clears it before each side
 * and ImprimirTotal must run before the next clearing. FImprimiuTitulo lets the title print once
 * in a call, while FSeq keeps counting between calls.
 */
#include "reports/books/RptBookAssessmentIPI/otherentries.h"

#include "reports/shared/cancelledexit.h"

namespace RptBookAssessmentIPI {

namespace {

constexpr int kMedidaTotal = 20;  // never printed: what a total needs

// Where an operation has entries besides the other operations: the complementary values of a posting.
enum class TFonte { OutrasOperacoes, ComEntradas, ComSaidas };
struct TOperacao {
  int Codigo;
  TFonte Fonte = TFonte::OutrasOperacoes;
};

// The order here is the order on paper. Of the debits only 421 also takes complementary values,
// those of exits.
constexpr TOperacao kDebitos[] = {{421, TFonte::ComSaidas}, {426}};
constexpr TOperacao kOutrosDebitos[] = {{8302}, {8303}};
constexpr TOperacao kCreditos[] = {{425, TFonte::ComEntradas}, {422}};
constexpr TOperacao kOutrosCreditos[] = {{8202}, {8210}, {8211}, {8212}, {8213}, {8219, TFonte::ComEntradas}, {8298}};

// The five parameters must keep this order, since ImprimirLista gives its values by it. The table
// and the columns are pasted into the text, so they must come from constants of this code.
std::string Selecionar(const std::string& tabela, const std::string& valores) {
  return "select OP.DESCROPERACAOFIS, L.DATALCTOFIS, L.SEQ, " + valores + " from " + tabela +
         " L join OPERACAOFIS OP on OP.CODIGOOPERACAOFIS = L.CODIGOOPERACAOFIS where L.CODIGOEMPRESA = :pCodigoEmpresa"
         " and L.CODIGOESTAB = :pCodigoEstab and L.CODIGOOPERACAOFIS = :pCODIGOOPERACAOFIS"
         " and L.DATALCTOFIS between :pDataInicial and :pDataFinal";
}

// Equal values of two documents are two entries: "union" alone would merge them.
std::string Consulta(TFonte fonte) {
  // A union takes its column names from the first select, so complementary rows too are read as
  // VALOROUTRAOPERACAOFIS and so on. This select must therefore stay first, with the other
  // matching it column by column.
  const std::string outras = Selecionar("OUTRAOPERACAOFIS", "L.OBSERVOUTRAOPERACAOFIS, L.VALOROUTRAOPERACAOFIS, L.TIPODOCUMENTO, L.NUMERODOCUMENTO");
  if (fonte == TFonte::OutrasOperacoes) return outras;
  return outras + " union all " +
         Selecionar(fonte == TFonte::ComEntradas ? "LCTOFISENTCOMPL" : "LCTOFISSAICOMPL",
                    "cast(null as varchar(500)), L.VALORCOMPL, cast(null as varchar(10)), cast(null as varchar(30))") +
         (fonte == TFonte::ComSaidas ? " and not " + DeSaidaCancelada("L") : "");
}

// Joins observation, kind of document and number, leaving out what is empty. "Ajuste" with kind 2
// and number 55 gives "Ajuste - PER/DCOMP  - 55". A kind outside the table adds nothing, and a row
// with none of the three, as complementary ones are, shows the name of its operation.
std::string TextoLancamento(const TnClientDataSet& lancamento) {
  constexpr std::pair<std::string_view, const char*> kDocumentos[] = {
      {"0", " Processo Judicial "}, {"1", " Processo Administrativo "}, {"2", " PER/DCOMP "}, {"9", " Outros "}};
  std::string texto = lancamento["OBSERVOUTRAOPERACAOFIS"].AsString();
  for (const auto& [tipo, nome] : kDocumentos)
    if (lancamento["TIPODOCUMENTO"].AsString() == tipo) texto += (texto.empty() ? "" : " -") + std::string(nome);
  const std::string numero = lancamento["NUMERODOCUMENTO"].AsString();
  if (!numero.empty()) texto += (texto.empty() ? "" : " - ") + numero;
  return texto.empty() ? lancamento["DESCROPERACAOFIS"].AsString() : texto;
}

}  // namespace

void ImprimirTituloObservacoes(const TnrwBaseDll& livro) {
  const bool grafico = livro.ModoGrafico();
  // Asks for room for the title and a first line together, so the title isn't left alone at the
  // foot of a page.
  livro.QuebrarSeNaoCouber({{kTituloBloco}, {kTexto}, {kFimBloco, grafico}, {kLinhaBloco}});
  livro.RepParam("pTipoResumo", "O B S E R V A Ç Õ E S");
  // In the graphic layout a new page begins with the title.
  if (!grafico || !livro.Relatorio().FimPaginaPendente()) livro.RepPrintSection(kTituloBloco);
}

struct TOutrosLancamentos::TLista {
  // Only a view: the operations must live in arrays that outlast the list.
  std::span<const TOperacao> Operacoes;
  bool ComTitulo;  // the first entry stands under the name of its operation
};

// A side's total covers both its lists. It prints where the entries above it have the side's title, or that of the debits.
bool TOutrosLancamentos::Imprimir(int empresa, int estab, const TDatasPeriodo& dias) {
  const std::vector<Variant> chave = {empresa, estab, dias.Inicial, dias.Final};
  FImprimiuTitulo = false;
  FTotal = Currency();
  const bool debitos = ImprimirLista({kDebitos, true}, chave);
  // These count in the total but don't call for it. With 100.00 under 421 and 20.00 under 8302 the
  // total is 120.00; with 8302 alone no total prints.
  ImprimirLista({kOutrosDebitos, false}, chave);
  if (debitos) ImprimirTotal(true);

  FTotal = Currency();
  const bool creditos = ImprimirLista({kCreditos, true}, chave);
  ImprimirLista({kOutrosCreditos, false}, chave);
  if (debitos || creditos) ImprimirTotal(!creditos);
  return FImprimiuTitulo;
}

bool TOutrosLancamentos::ImprimirLista(const TLista& lista, const std::vector<Variant>& chave) {
  bool imprimiu = false;
  for (const TOperacao& operacao : lista.Operacoes) {
    auto lancamentos = ExecutarSQL(Consulta(operacao.Fonte), {chave[0], chave[1], operacao.Codigo, chave[2], chave[3]});
    if (lancamentos.IsEmpty()) continue;
    lancamentos.SetIndexFieldNames("DATALCTOFIS;SEQ");
    // The name goes to the first operation that has rows: if 421 is empty and 426 isn't, 426 gives
    // it.
    ImprimirOperacao(lancamentos, lista.ComTitulo && !imprimiu);
    imprimiu = true;
  }
  return imprimiu;
}

void TOutrosLancamentos::ImprimirOperacao(TnClientDataSet& lancamentos, bool com_titulo) {
  const bool grafico = livro_.ModoGrafico();
  if (!FImprimiuTitulo) {
    ImprimirTituloObservacoes(livro_);
    FImprimiuTitulo = true;
  } else if (!grafico) {
    livro_.ImprimirEmBranco(kTexto, {"pTexto"});
  }
  // The name is read from the first row, so the caller must not pass an empty set.
  lancamentos.First();
  if (com_titulo) {
    TnpqLabel texto = livro_.Relatorio().LabelByName("etiTexto");
    texto.SetAlignment(TAlignment::Centred);
    livro_.RepParam("pTexto", "IPI - " + lancamentos["DESCROPERACAOFIS"].AsString());
    livro_.ImprimirComSeguinte(kTexto);
    // The entries' texts share this label, so the centring must not last beyond the name.
    texto.SetAlignment(TAlignment::Left);
    if (grafico) livro_.ImprimirComSeguinte(kFimBloco);
  }
  for (; !lancamentos.Eof(); lancamentos.Next()) {
    const Currency valor = lancamentos["VALOROUTRAOPERACAOFIS"].AsCurrency();
    livro_.RepParam("pTexto", lancamentos["DATALCTOFIS"].AsString() + " - " + FormatFloat("0000", FSeq++) + " - " + TextoLancamento(lancamentos));
    livro_.RepParam("pValor", Dinheiro(valor));
    livro_.RepPrintSection(kLinhaBloco);
    FTotal += valor;
  }
}

void TOutrosLancamentos::ImprimirTotal(bool fechar) {
  const bool grafico = livro_.ModoGrafico();
  const bool nova_pagina = livro_.QuebrarSeNaoCouber({{kMedidaTotal}}, grafico ? kFimBloco : 0);
  livro_.RepParam("pTexto", "Total");
  livro_.RepParam("pValor", Dinheiro(FTotal));
  livro_.RepPrintSection(kLinhaBloco);
  if (grafico && (fechar || nova_pagina)) livro_.ImprimirSeCouber(kFimBloco);
}

}  // namespace RptBookAssessmentIPI
