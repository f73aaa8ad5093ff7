/*
 * Reads and prints the blocks that stand behind the documents of a register of entries. Each block
 * has a static query, which hands its rows to the caller, and a printing method that walks them
 * once, from the current row to the end. Keeping the two apart lets the caller skip an empty block
 * before it opens a page. A line goes out in two steps: RepParam sets its values by name, then
 * RepPrintSection prints the section that shows them. The section numbers for the blocks come
 * mostly from secoes_, so that books with other layouts can use the same code.
 */
#include "reports/books/entryblocks.h"

#include "reports/books/registeramounts.h"

constexpr int kMedida = 22;  // a line and its closing rule

// --- Annexes of Rio Grande do Sul ---

TnClientDataSet TBlocosEntradas::LerAnexosRS(const std::vector<Variant>& chave) {
  // The order carries the grouping of ImprimirAnexosRS, which closes a total as soon as the annex
  // or the state changes; rows in another order would give several totals for one state. The left
  // join keeps a posting whose person has no record.
  return ExecutarSQL(
      "select LA.DATALCTOCREDDEB, LA.DATALCTOFIS, LA.VALORDEBITOCREDITO, LA.TIPOANEXO, LE.VALORCONTABIL, LE.NUMERONF, LE.SERIENF,"
      " LE.CODIGOPESSOA, LE.ESPECIENF, P.SIGLAESTADO from LCTOFISENTANEXORS LA"
      " join LCTOFISENT LE on LA.CODIGOEMPRESA = LE.CODIGOEMPRESA and LA.CHAVELCTOFISENT = LE.CHAVELCTOFISENT"
      " left join PESSOA P on P.CODIGOPESSOA = LE.CODIGOPESSOA"
      " where LA.CODIGOEMPRESA = :pCodigoEmpresa and LA.CODIGOESTAB = :pCodigoEstab"
      " and LA.DATALCTOCREDDEB between :pDataInicial and :pDataFinal"
      " order by LA.TIPOANEXO, P.SIGLAESTADO, LA.DATALCTOCREDDEB, LE.DATALCTOFIS, LE.NUMERONF",
      chave);
}

namespace {

// The TIPOANEXO that prints as annex XIV; other values print under the title of annex XV.
constexpr int kOutrosCreditos = 14;

struct TMapAnexo {
  MAP_FIELDS(DATALCTOCREDDEB, DATALCTOFIS, VALORDEBITOCREDITO, TIPOANEXO, VALORCONTABIL, NUMERONF, SERIENF, CODIGOPESSOA, ESPECIENF, SIGLAESTADO)
};

void PreencherAnexo(const TnrwBaseDll& livro, const TMapAnexo& lancamento) {
  livro.RepParam("pDataEntrada", FormatDateTime("dd / mm", lancamento.DATALCTOCREDDEB.AsDateTime()));
  livro.RepParam("pDataEmissao", lancamento.DATALCTOFIS.AsString());
  livro.RepParam("pNumeroNF", FmtNumero(lancamento.NUMERONF.AsString(), 9));
  livro.RepParam("pEspecieNF", lancamento.ESPECIENF.AsString());
  livro.RepParam("pSerieNF", lancamento.SERIENF.AsString());
  livro.RepParam("pCodigoPessoa", lancamento.CODIGOPESSOA.AsString());
  livro.RepParam("pSiglaEstado", lancamento.SIGLAESTADO.AsString());
  livro.RepParam("pBaseCalculo", TextoValor(lancamento.VALORCONTABIL.AsCurrency(), ""));
  livro.RepParam("pValorImposto", TextoValor(lancamento.VALORDEBITOCREDITO.AsCurrency(), ""));
}

}  // namespace

// Three nested levels, annex, state and posting, move one cursor, and `lancamento` reads whatever
// row that stands on. The sums of the states make up the annex's total.
void TBlocosEntradas::ImprimirAnexosRS(TnClientDataSet& lancamentos) const {
  const auto lancamento = MapearFields<TMapAnexo>(lancamentos);
  const auto imprimir_total = [this](const std::string& titulo, const TTotalImposto& total) {
    linha_.ImprimirTotal(titulo, TextoValor(total.BaseCalculo, ""), TextoValor(total.ValorImposto, ""));
  };
  const auto imprimir_estado = [&](int anexo) {
    // A copy, because the field already belongs to the next group when the state's total prints.
    const std::string estado = lancamento.SIGLAESTADO.AsString();
    // The annex counts too: if annex XIV ends with RS and the next one begins with RS, the state
    // alone would run both into one total.
    const auto continua = [&] { return lancamento.TIPOANEXO.AsInteger() == anexo && lancamento.SIGLAESTADO.AsString() == estado; };
    TTotalImposto total;
    for (; !lancamentos.Eof() && continua(); lancamentos.Next()) {
      if (secoes_.FimAnexos > 0) livro_.QuebrarSeNaoCouber({{kMedida}}, secoes_.FimAnexos);
      PreencherAnexo(livro_, lancamento);
      livro_.RepPrintSection(TLinhaDocumento::kPrimeira);
      total += {.BaseCalculo = lancamento.VALORCONTABIL.AsCurrency(), .ValorImposto = lancamento.VALORDEBITOCREDITO.AsCurrency()};
    }
    imprimir_total("***Total Estado " + estado, total);
    linha_.ImprimirEmBranco();
    return total;
  };
  int brancos = 1;
  while (!lancamentos.Eof()) {
    const int anexo = lancamento.TIPOANEXO.AsInteger();
    const int linha = secoes_.FimAnexos > 0 ? kMedida : TLinhaDocumento::kPrimeira;
    // Room is asked for the blank lines, the title, the blank under it and the first posting
    // together: with one blank that is 1 + 2 = 3 lines and the posting.
    livro_.QuebrarSeNaoCouber({{TLinhaDocumento::kSeguinte, brancos + 2}, {linha}}, secoes_.FimAnexos);  // never a title alone
    for (int i = 0; i < brancos; ++i) linha_.ImprimirEmBranco();
    linha_.ImprimirTitulo(anexo == kOutrosCreditos ? " Anexo XIV - Outros Créditos" : secoes_.TituloAnexoXV);
    linha_.ImprimirEmBranco();
    TTotalImposto total;
    while (!lancamentos.Eof() && lancamento.TIPOANEXO.AsInteger() == anexo) total += imprimir_estado(anexo);
    if (total.TemValor()) imprimir_total(anexo == kOutrosCreditos ? "***Total Anexo XIV" : "***Total Anexo XV", total);
    // An annex whose total was left out is followed by a single blank, as at the start.
    brancos = total.TemValor() ? secoes_.BrancosEntreAnexos : 1;
  }
  livro_.ImprimirSeCouber(secoes_.FimAnexos);
}

// --- Other operations of Goiás ---

TnClientDataSet TBlocosEntradas::LerOperacoesGO(std::vector<Variant> chave) {
  constexpr int kOperacao = 39801;
  chave.push_back(kOperacao);
  return ExecutarSQL(
      "select OBSERVOUTRAOPERACAOFIS, VALOROUTRAOPERACAOFIS, DATALCTOFIS from OUTRAOPERACAOICMSGO"
      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and DATALCTOFIS between :pDataInicial and :pDataFinal"
      " and CODIGOOPERACAOFIS = :pCodigoOperacao order by DATALCTOFIS, OBSERVOUTRAOPERACAOFIS",
      chave);
}

void TBlocosEntradas::ImprimirOperacoesGO(TnClientDataSet& operacoes) const {
  const auto imprimir = [this](const std::string& data, const std::string& numero, Currency valor) {
    livro_.RepParam("pData", data);
    livro_.RepParam("pNumeroCheque", numero);
    livro_.RepParam("pValor", TextoValor(valor));
    livro_.RepPrintSection(secoes_.LinhaGO);
  };
  livro_.RepParams({"pData", "pNumeroCheque", "pValor"});
  livro_.RepPrintSection(secoes_.TituloGO);
  Currency total;
  for (; !operacoes.Eof(); operacoes.Next()) {
    const Currency valor = operacoes["VALOROUTRAOPERACAOFIS"].AsCurrency();
    imprimir(operacoes["DATALCTOFIS"].AsString(), operacoes["OBSERVOUTRAOPERACAOFIS"].AsString(), valor);
    total += valor;
  }
  // The total uses the section of the lines, with its label in the place of the date.
  imprimir("Total ", "", total);
}

// --- List of issuers ---

TnClientDataSet TBlocosEntradas::LerEmitentes(std::vector<Variant> chave) {
  // The values follow the order in which the parameters first appear in the query, so these two
  // come last. The dates are named twice there but passed once.
  for (const int imposto : {kICMS, kICMSeISSQN}) chave.push_back(imposto);
  return ExecutarSQL(
      "select distinct L.CODIGOPESSOA, P.NOMEPESSOA, P.SIGLAESTADO, P.INSCRFEDERAL, P.INSCRESTAD from LCTOFISENT L, PESSOA P"
      " where L.CODIGOPESSOA = P.CODIGOPESSOA and L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab"
      " and L.DATALCTOFIS between :pDataInicial and :pDataFinal and exists (select 1 from LCTOFISENTCFOP LC"
      " where LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CHAVELCTOFISENT = L.CHAVELCTOFISENT"
      " and LC.DATALCTOFIS between :pDataInicial and :pDataFinal and LC.TIPOIMPOSTO in (:pICMS, :pISSICMS)) order by L.CODIGOPESSOA",
      chave);
}

void TBlocosEntradas::ImprimirEmitentes(TnClientDataSet& emitentes) const {
  constexpr std::pair<const char*, const char*> kValores[] = {
      {"CODIGOPESSOA", "pCodigo"}, {"NOMEPESSOA", "pEmitente"}, {"SIGLAESTADO", "pUF"}, {"INSCRFEDERAL", "pInscrFeder"}, {"INSCRESTAD", "pInscrEst"}};
  livro_.RepParam("pDescricao", "LISTA DE CÓDIGOS DE EMITENTES - LCE");
  livro_.RepPrintSections(secoes_.TitulosEmitentes);
  while (!emitentes.Eof()) {
    for (const auto& [coluna, valor] : kValores) livro_.RepParam(valor, emitentes[coluna].AsString());
    livro_.RepPrintSection(secoes_.LinhaEmitente);
    emitentes.Next();
    // Asked after Next and only if another issuer follows, so that no page opens with headings
    // alone. ImprimirTitulos of TLivroEntradas prints nothing for this block, which is why the
    // headings are printed here.
    if (!emitentes.Eof() && livro_.QuebrarSeNaoCouber({{kMedida}}, secoes_.FimEmitentes)) livro_.RepPrintSections(secoes_.TitulosNovaPagina);
  }
  livro_.ImprimirSeCouber(secoes_.FimEmitentes);
}
