/*
 * Adds up the provider's totals by state or CFOP and by tax, and prints them as a boxed monthly
 * summary. SomarPor gathers the rows that the dataset's filter shows, Corrigir lets detalhe_
 * adjust the ICMS sum, and ImprimirLinhas prints a line for each tax that has one. Only after the
 * correction are the sums added to subtotals and totals, so these agree with the printed lines.
 * The sums travel as maps from tax to total, in which a missing tax means no line.
 */
#include "reports/books/summaries.h"

#include <utility>

#include "reports/shared/hiddenshapes.h"

namespace {

// The name that the provider has for a code; a blank without one.
std::string BuscarNome(TnClientDataSet& nomes, const char* chave, const char* coluna, const std::string& codigo) {
  // FindKey searches by the current index, so it is set on each call; the dataset keeps that order
  // afterwards.
  nomes.SetIndexFieldNames(chave);
  return nomes.FindKey({codigo}) ? nomes[coluna].AsString() : " ";
}

void Somar(std::map<int, TTotalImposto>& somas, const std::map<int, TTotalImposto>& parcelas) {
  // A tax that somas lacks starts from zero.
  for (const auto& [imposto, total] : parcelas) somas[imposto] += total;
}

}  // namespace

// Taxes that share a column fall into one sum through ImpostoDoLivro; one without a column would
// land under key 0, which the default condition of FiltrarTotais is there to keep out. The map
// also sorts the codes, on which the subtotals of ImprimirPorCFOP depend.
std::map<std::string, TResumos::TPorImposto> TResumos::SomarPor(const char* coluna, TnClientDataSet& totais) {
  const TField codigo = totais[coluna], imposto = totais["TipoImposto"], contabil = totais["ValorContabil"], base = totais["BaseImposto"],
               valor = totais["ValorImposto"], isentas = totais["IsentasImposto"], outras = totais["OutrasImposto"];
  // The totals by state and those by CFOP name this column differently, and not every run has it.
  const TField exc_adic = totais.FindField(SameText(coluna, "CodigoCFOP") ? "VlrExAdicional" : "ExVlrAdicional");
  std::map<std::string, TPorImposto> somas;
  // The values below follow the field order of TTotalImposto; Deduzido, the last one, stays zero.
  for (totais.First(); !totais.Eof(); totais.Next())
    somas[codigo.AsString()][ImpostoDoLivro(imposto.AsInteger())] +=
        {contabil.AsCurrency(), base.AsCurrency(), valor.AsCurrency(), isentas.AsCurrency(), outras.AsCurrency(), exc_adic.AsCurrency()};
  return somas;
}

void TResumos::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  ImprimirTotal(TituloPeriodo(), ImprimirEstados(totais, estados));
  FecharQuadro();
}

void TResumos::ImprimirPartes(TnClientDataSet& totais, TnClientDataSet& estados, std::span<const TParte> partes) const {
  // Kept because each part replaces the filter with this one plus its own condition. The dataset
  // is left with the filter of the last part.
  const std::string periodo = totais.GetFilter();
  bool primeira = true;
  for (const TParte& parte : partes) {
    totais.SetFilter(periodo + " and " + parte.Condicao);
    if (totais.IsEmpty()) continue;
    // Never a title alone.
    const bool nova_pagina = livro_.QuebrarSeNaoCouber({{SecaoLinha(), 2}, {Medida()}}, SecaoFim());
    // A blank line parts a title from the part before it, but not the first title, nor one that
    // begins a new page. The exchange stands first so that it runs for every printed part.
    if (!std::exchange(primeira, false) && !nova_pagina) ImprimirLinhaEmBranco();
    PreencherTitulo(parte.Titulo);
    ImprimirLinha(false);
    ImprimirEstados(totais, estados, parte.Classe);
  }
  FecharQuadro();
}

TResumos::TPorImposto TResumos::ImprimirEstados(TnClientDataSet& totais, TnClientDataSet& estados, const std::string& classe) const {
  TPorImposto de_todos;
  for (auto& [estado, somas] : SomarPor("SiglaEstado", totais)) {
    // The class goes before the state: with classe "1" and state "SP", only the code "1SP" belongs
    // to this line.
    Corrigir([do_estado = classe + estado](const std::string& codigo) { return codigo == do_estado; }, somas);
    if (somas.contains(kICMS)) SepararEstado();
    ImprimirLinhas(estado, BuscarNome(estados, "SiglaEstado", "NomeEstado", estado), somas);
    Somar(de_todos, somas);
  }
  return de_todos;
}

void TResumos::ImprimirPorCFOP(TnClientDataSet& totais, TnClientDataSet& cfops) const {
  TPorImposto periodo, subtotal;
  std::map<std::string, TPorImposto> por_cfop = SomarPor("CodigoCFOP", totais);
  for (auto linha = por_cfop.begin(); linha != por_cfop.end();) {
    auto& [cfop, somas] = *linha;
    // A line without sub-codes holds those that have no line of their own.
    Corrigir([&](const std::string& codigo) { return codigo == cfop || (QuatroDigitos(codigo) == cfop && !por_cfop.contains(codigo)); }, somas);
    ImprimirLinhas(FormatarCFOP(cfop), BuscarNome(cfops, "CodigoCFOP", "DescrCFOP", cfop), somas);
    Somar(subtotal, somas);
    Somar(periodo, somas);
    // Lines are grouped by first digit: after 1101 and 1102, a following 2101 brings the subtotal
    // of the first two. The iterator moves on here, but cfop still refers to the line just
    // printed.
    if (++linha != por_cfop.end() && Copy(linha->first, 1, 1) == Copy(cfop, 1, 1)) continue;
    // A CFOP that tells no origin has no subtotal.
    if (OrigemDoCFOP(cfop) != TOrigem::Nenhuma && TemTotal(kICMS, subtotal[kICMS])) ImprimirSubtotal(TituloSubtotal(cfop), subtotal);
    // Runs also where no subtotal was printed, else those amounts would enter the next group's.
    subtotal.clear();
  }
  ImprimirTotal(TituloPeriodo(), periodo);
  FecharQuadro();
}

std::string TResumos::TituloSubtotal(const std::string& cfop) const {
  // One title for each of three origins; the caller has to rule out TOrigem::Nenhuma first, as
  // ImprimirPorCFOP does.
  constexpr const char* kSubtotais[] = {"*** Subtotal no Estado", "*** Subtotal nos Outros Estados", "*** Subtotal Exterior"};
  return kSubtotais[static_cast<int>(OrigemDoCFOP(cfop))];
}

void TResumos::Corrigir(const TDaLinha& da_linha, TPorImposto& somas) const {
  // Changes the sums in place. The test for ICMS also keeps operator[] from creating an entry,
  // which could print a line of zeros.
  if (detalhe_ && somas.contains(kICMS)) detalhe_->Descontar(somas[kICMS], da_linha);
}

bool TResumos::TemTotal(int, const TTotalImposto& total) const { return total.TemValor(); }

// A group without ICMS has no total.
void TResumos::ImprimirTotal(const std::string& titulo, const TPorImposto& somas) const {
  // Works on a copy, from which taxes without value are removed. With ICMS at zero and IPI at 50,
  // nothing is printed.
  TPorImposto com_valor = somas;
  std::erase_if(com_valor, [this](const auto& soma) { return !TemTotal(soma.first, soma.second); });
  if (!com_valor.contains(kICMS)) return;
  ImprimirLinhaEmBranco();
  ImprimirLinhas(" ", titulo, com_valor);
}

void TResumos::ImprimirSubtotal(const std::string& titulo, const TPorImposto& somas) const {
  ImprimirTotal(titulo, somas);
  ImprimirLinhaEmBranco();
}

void TResumos::ImprimirLinhas(const std::string& codigo, const std::string& descricao, const TPorImposto& somas) const {
  // Taxes with a line are collected first, because ImprimirLinha has to know which is the last one
  // printed; the last of somas may have no line.
  std::vector<int> impostos;
  for (const auto& soma : somas)
    if (TemLinha(soma.first)) impostos.push_back(soma.first);
  for (const int imposto : impostos) {
    PreencherLinha(imposto, somas, codigo, descricao);
    ImprimirLinha(imposto == impostos.back());
  }
}

void TResumos::PreencherLinha(int imposto, const TPorImposto& somas, const std::string& codigo, const std::string& descricao) const {
  const TTotalImposto& total = somas.at(imposto);
  const bool icms = imposto == kICMS;
  const auto texto = [this](Currency valor) { return TextoValor(valor, "0,00", colunas_.MaiorComPontos); };
  // For substitution tax these columns stay empty whatever the amount, unless SubTributCompleta is
  // set.
  const auto sem_substituicao = [&](Currency valor) { return imposto == kSubTribut && !colunas_.SubTributCompleta ? "" : texto(valor); };
  if (nomear_imposto_) livro_.RepParam("pImposto", NomeDoImposto(imposto));
  // Code, description and accounting value stand on the ICMS line alone. The others get blanks
  // explicitly, since the parameters would otherwise keep the texts of the line before.
  livro_.RepParam("pCod", icms ? codigo : " ");
  livro_.RepParam("pDescricao", icms ? descricao : " ");
  livro_.RepParam("pTotalVlrContabil", icms ? texto(total.ValorContabil) : " ");
  livro_.RepParam("pTotalBsCalculo", texto(total.BaseCalculo));
  livro_.RepParam("pTotalVlrImposto", texto(total.ValorImposto));
  livro_.RepParam("pTotalIsentas", sem_substituicao(total.Isentas));
  livro_.RepParam("pTotalOutras", sem_substituicao(total.Outras));
  if (colunas_.Excluidos) livro_.RepParam("pTotalVlrExc", sem_substituicao(total.ValorExcAdic));
}

void TResumos::ImprimirLinha(bool ultima) const {
  // Earlier lines are tied to the one that follows, so that the taxes of a code are not parted by
  // a page break.
  if (!ultima) {
    livro_.ImprimirComSeguinte(SecaoLinha());
    return;
  }
  livro_.QuebrarSeNaoCouber({{Medida()}}, SecaoFim());
  livro_.RepPrintSection(SecaoLinha());
}

// A blank line inside the box: its rule without the line.
void TResumos::ImprimirLinhaEmBranco() const {
  // The text layout has no blank line, and neither has a page without room for another kMedida.
  if (!livro_.ModoGrafico() || !livro_.Relatorio().CanPrintSection(kMedida)) return;
  const TFormasOcultas ocultas(livro_, {"LinhaHTotal"});
  if (livro_.Relatorio().FimPaginaPendente()) livro_.RepPrintSection(kFim);  // a summary can begin with it
  else livro_.ImprimirSeCouber(kFim);                                        // and under a title it waits with that
}

void TResumos::FecharQuadro() const { livro_.ImprimirSeCouber(SecaoFim()); }
