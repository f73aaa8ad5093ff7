/*
 * Reworks the provider's rows in place for the registers, and builds the key and the filter by
 * which they tell postings apart. Both reworking functions go through the rows that the dataset
 * shows, write to the current one through mapped fields and leave the cursor elsewhere.
 * AtribuirContabil spreads a sum over several rows, while JuntarSubstituicao reduces several rows
 * to one.
 */
#include "reports/books/fiscalrows.h"

#include "reports/books/registeramounts.h"

TChaveDocumento ChaveDocumento(const TMapLancamento& lancamento) {
  return {lancamento.ChaveLcto.AsLargeInt(), lancamento.DataLctoFis.AsDateTime(), lancamento.CodigoPessoa.AsLargeInt(),
          lancamento.NumeroNF.AsLargeInt(),  lancamento.EspecieNF.AsString(),     lancamento.SerieNF.AsString(),
          lancamento.SubSerieNF.AsString(),  lancamento.CodigoCFOP.AsString()};
}

void AtribuirContabil(TnClientDataSet& lancamentos) {
  const auto lancamento = MapearFields<TMapLancamento>(lancamentos);
  if (!lancamento.ValorContabil.IsBound() || !lancamento.ValorContabilCFOP.IsBound()) return;
  // Hides the rows that must stay as they are. The loops write only ValorContabil, so no row drops
  // out of the filter while they run.
  lancamentos.SetFilter("ValorContabilCFOP is not null");
  std::map<std::tuple<std::int64_t, std::string, int, std::string>, Currency> valores;  // by posting, CFOP, tax and operation
  const auto parte = [&](const std::string& operacao) {
    return std::tuple(lancamento.ChaveLcto.AsLargeInt(), lancamento.CodigoCFOP.AsString(), ImpostoDoLivro(lancamento.TipoImposto.AsInteger()),
                      operacao);
  };
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next())
    valores[parte(lancamento.CodigoOperacaoFis.AsString())] += lancamento.ValorContabilCFOP.AsCurrency();
  // A second pass, because each row needs the finished sum: rates with 100 and 200 under one CFOP
  // both get 300. The key without an operation is tried first, so where plain rows exist an
  // operation's row shows their sum and not its own.
  for (lancamentos.First(); !lancamentos.Eof(); lancamentos.Next()) {
    const auto sem_operacao = valores.find(parte(""));
    lancamentos.Edit();
    lancamento.ValorContabil.SetValue(sem_operacao != valores.end() ? sem_operacao->second : valores[parte(lancamento.CodigoOperacaoFis.AsString())]);
    lancamentos.Post();
  }
  lancamentos.SetFilter("");
}

void JuntarSubstituicao(TnClientDataSet& lancamentos, bool por_operacao) {
  lancamentos.SetIndexFieldNames(por_operacao ? "CHAVELCTO;CODIGOOPERACAOFIS" : "CHAVELCTO");
  const auto lancamento = MapearFields<TMapLancamento>(lancamentos);
  const auto chave = [&] { return std::pair(lancamento.ChaveLcto.AsLargeInt(), por_operacao ? lancamento.CodigoOperacaoFis.AsInteger() : 0); };
  const TField valores[] = {lancamento.BaseImposto, lancamento.ValorImposto, lancamento.IsentasImposto, lancamento.OutrasImposto};
  // Goes backwards and adds each row to the one behind it: 10, 20, 30 becomes 10, 50 and then 60.
  // An empty dataset is at Bof after Last, so the loop does not start.
  for (lancamentos.Last(); !lancamentos.Bof();) {
    const auto posterior = chave();
    lancamentos.Prior();
    if (lancamentos.Bof() || chave() != posterior) continue;
    // Copied before the deletion, since the fields read the current row.
    std::array<Currency, std::size(valores)> somas;
    for (std::size_t i = 0; i < somas.size(); ++i) somas[i] = valores[i].AsCurrency();
    lancamentos.Delete();
    // The row behind the deleted one is current again.
    lancamentos.Edit();
    for (std::size_t i = 0; i < somas.size(); ++i) valores[i].SetValue(valores[i].AsCurrency() + somas[i]);
    lancamentos.Post();
  }
}

std::string FiltroComplementares(const std::string& estado) {
  constexpr std::pair<const char*, const char*> kOperacoesDoEstado[] = {{"SC", "11400, 11401, 11404, 11410, 11411, 11412, 11420, 11414, 11422"},
                                                                        {"RS", "11400, 11401, 11404, 11413"},
                                                                        {"PA", "11400, 11401, 11404, 11415, 11416, 11417, 11418, 11419"},
                                                                        {"AP", "11400, 11401, 11404, 11421"}};
  std::string operacoes = "11400, 11401, 11404, 11402";
  // A state's own list replaces the general one: for RS it has 11413 but not 11402.
  for (const auto& [sigla, do_estado] : kOperacoesDoEstado)
    if (estado == sigla) operacoes = do_estado;
  return "((CodigoOperacaoFis in (" + operacoes + ") and TipoImposto = 13) or CodigoOperacaoFis < 402 or CodigoOperacaoFis > 413)";
}
