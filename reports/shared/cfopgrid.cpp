/*
 * Turns fiscal movement into lines by CFOP and prints them as a grid with totals by origin. The
 * readers take their rows from a provider, the stored totals or a data set, and add them up in
 * TLinhaCFOP; TTabelaCFOP supplies descriptions and accounts. TGradeCFOP then prints the lines in
 * the order given, so that order decides where the totals fall. kValoresCFOP ties the amount
 * fields to their report values, and the readers match their columns to it by position.
 */
#include "reports/shared/cfopgrid.h"

#include <utility>

#include "reports/shared/wrappedtext.h"

namespace {

// The operations under which the closing stores the amounts of a CFOP, in the order of the columns.
constexpr int kPrimeiraOperacao = 560;

// Indexed with the numeric value of TOrigem, so both orders must agree; Nenhuma is sorted out
// before it is used as an index.
constexpr const char* kTotaisPorOrigem[] = {"Total No Estado", "Total Outro Estado", "Total Exterior"};

// Lines by code; those of one origin stay together whatever the length of their codes.
using TPorCodigo = std::map<std::string, TLinhaCFOP>;

// Keeps the map's order, which compares codes as text: "5102", "510201", "5103".
TLinhasCFOP EmLinhas(const TPorCodigo& por_codigo) {
  TLinhasCFOP linhas;
  for (const auto& [codigo, linha] : por_codigo) linhas.push_back(linha);
  return linhas;
}

// Account 0 is none.
std::string TextoConta(const TField& conta) {
  const std::string texto = conta.AsString();
  return texto == "0" ? "" : texto;
}

}  // namespace

TTotalCFOP& TTotalCFOP::operator+=(const TTotalCFOP& outro) {
  for (const auto& [campo, valor] : kValoresCFOP) this->*campo += outro.*campo;
  return *this;
}

// Looks at the sum of the columns, not at each: 100 in one and -100 in another give zero, and such
// a total isn't printed.
bool TTotalCFOP::Positivo() const {
  Currency soma;
  for (const auto& [campo, valor] : kValoresCFOP) soma += this->*campo;
  return soma > Currency();
}

// --- What CFOPs are called ---

void TTabelaCFOP::SetEstab(int empresa, int estab) {
  // Only notes the establishment. The query waits until Localizar first needs a name, and the
  // names of the establishment before must not remain.
  cfops_.clear();
  por_ler_ = {empresa, estab};
}

void TTabelaCFOP::Incluir(TnClientDataSet& cfops) {
  const TField conta = cfops.FindField("CONTACTBLIVRO");  // none in the movement of IPI
  // The first row of a code wins; try_emplace ignores later ones. The key is cleaned as in
  // Localizar, or the two wouldn't meet.
  for (cfops.First(); !cfops.Eof(); cfops.Next())
    cfops_.try_emplace(LimparStrToInteger(cfops["CODIGOCFOP"].AsString()), TCFOP{cfops["DESCRCFOP"].AsString(), TextoConta(conta)});
}

TTabelaCFOP::TCFOP TTabelaCFOP::Localizar(std::string_view codigo) {
  if (!por_ler_.empty()) {
    // The exchange empties por_ler_, so the query runs once for each SetEstab. A table filled
    // through Incluir alone has nothing waiting there.
    curCFOP.Executar(std::exchange(por_ler_, {}));
    Incluir(curCFOP);
  }
  const std::string digitos = LimparStrToInteger(codigo);
  // Finds the code itself or the next one in text order. With "5101" and "510201" stored, "5102"
  // stops at "510201", begins it, and so takes its description but no account. Had it stopped at
  // "5103", both would be empty.
  const auto cfop = cfops_.lower_bound(digitos);  // sub-codes follow their CFOP
  if (cfop == cfops_.end()) return {};
  if (cfop->first == digitos) return cfop->second;
  const bool subcodigo = digitos.size() == 4 && cfop->first.starts_with(digitos);
  return {subcodigo ? cfop->second.Descricao : "", ""};
}

// Overwrites what the lines had: a code that isn't found leaves description and account empty.
void TTabelaCFOP::Descrever(TLinhasCFOP& linhas) {
  for (TLinhaCFOP& linha : linhas) {
    const TCFOP cfop = Localizar(linha.Codigo);
    linha.Descricao = cfop.Descricao;
    linha.ContaCtb = cfop.ContaCtb;
  }
}

// --- Where the lines come from ---

TLancamentosICMS::TLancamentosICMS() : TnDMPowerParam("TkTaxDPListarLctoFisFisco") {
  for (const auto pedido : {"pListarICMS", "pEntrada", "pSaida", "pTotalCFOP"}) SetParam(pedido, 1);
  // Switched off explicitly, so that the request doesn't depend on what the provider assumes for a
  // parameter left unset.
  for (const auto nao_pedido : {"pListarIPI", "pListarSubTribut", "pListarPISCOFINS", "pListarCompl", "pTotalEstado", "pListarDadosPessoa",
                                "pEntradaRet", "pSaidaRet", "pListarISS"})
    SetParam(nao_pedido, 0);
}

TMovimentoCFOP LerLancamentos(TnDMPowerParam& provedor, const TLeituraCFOP& leitura) {
  return LerMovimento(provedor.FindComponent("cdsTotalCFOP"), provedor.FindComponent("cdsCFOP"), leitura);
}

TMovimentoCFOP LerMovimento(TnClientDataSet& totais, TnClientDataSet& cfops, const TLeituraCFOP& leitura) {
  // In the order of kValoresCFOP, since the loop below pairs the two by index.
  constexpr const char* kColunas[] = {"ValorContabil", "BaseImposto", "ValorImposto", "IsentasImposto", "OutrasImposto"};
  TTabelaCFOP tabela;
  tabela.Incluir(cfops);
  // Changes the order of the caller's data set and leaves it so.
  totais.SetIndexFieldNames("ORIGEM;CODIGOCFOP");
  const TField conta = totais.FindField("ContaCtbLivro");  // none in the movement of IPI
  TPorCodigo entradas, saidas;
  for (totais.First(); !totais.Eof(); totais.Next()) {
    const std::string inteiro = totais["CODIGOCFOP"].AsString(), quatro = QuatroDigitos(inteiro);
    // The code as it stands or its four digits decides which rows share a line; the description is
    // looked up by four digits in either case.
    const std::string& codigo = leitura.CodigoInteiro ? inteiro : quatro;
    // Any other origin than "A" counts as an exit.
    const bool entrada = totais["ORIGEM"].AsString() == "A";
    TLinhaCFOP& linha = (entrada ? entradas : saidas)[codigo];
    // An empty code marks a line that the map has just made, so the lookup runs once for each
    // line.
    if (linha.Codigo.empty()) {
      const TTabelaCFOP::TCFOP cfop = tabela.Localizar(quatro);
      linha.Codigo = codigo;
      linha.Descricao = cfop.Descricao;
      linha.ContaCtb = cfop.ContaCtb;
    }
    // Set again for each row: where rows of one line have different accounts, the last one stays.
    if (!leitura.ContaDoCFOP) linha.ContaCtb = TextoConta(conta);
    // An extra column that goes into Outras for entries only: 10 there and 5 in the extra column
    // give 15.
    if (entrada && leitura.MaisOutras) linha.Total.Outras += totais[leitura.MaisOutras].AsCurrency();
    for (std::size_t i = 0; i < std::size(kColunas); ++i) linha.Total.*kValoresCFOP[i].Campo += totais[kColunas[i]].AsCurrency();
  }
  return {EmLinhas(entradas), EmLinhas(saidas)};
}

TMovimentoCFOP LerTotaisCFOP(int empresa, int estab, const TDatasPeriodo& dias, const TDatasPeriodo& livres) {
  // A stored period must lie inside `dias` and touch `livres`. With `dias` from the 1st to the
  // 31st and `livres` from the 10th to the 20th, a total stored for the whole month counts, and in
  // full. Sub-codes are cut to four digits before grouping, so they add up under their CFOP.
  auto totais = ExecutarSQL(
      "select CODIGOCFOP, CODIGOOPERACAOFIS, sum(VALORTOTAL) VALORTOTAL from"
      " (select cast(substring(cast(CODIGOCFOP as varchar(10)) from 1 for 4) as integer) CODIGOCFOP, CODIGOOPERACAOFIS, VALORTOTAL from TOTALCFOP"
      " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab and DATAINICIAL >= :pDataInicial and DATAFINAL <= :pDataFinal"
      " and DATAFINAL >= :pLivreInicial and DATAINICIAL <= :pLivreFinal and TIPOIMPOSTO in (1, 3)) group by 1, 2",
      {empresa, estab, dias.Inicial, dias.Final, livres.Inicial, livres.Final});
  TPorCodigo entradas, saidas;
  for (; !totais.Eof(); totais.Next()) {
    const std::string codigo = totais["CODIGOCFOP"].AsString();
    if (OrigemDoCFOP(codigo) == TOrigem::Nenhuma) continue;
    // Compares as text, which for these codes means the first digit: "3102" is an entry, "5102" an
    // exit.
    TLinhaCFOP& linha = (codigo < "5" ? entradas : saidas)[codigo];
    linha.Codigo = codigo;
    // The distance from the first operation is the column: 562 - 560 = 2, the third one.
    const std::int64_t coluna = totais["CODIGOOPERACAOFIS"].AsLargeInt() - kPrimeiraOperacao;
    // The line exists by now, so a CFOP that has only other operations still appears, with zero
    // amounts.
    if (coluna < 0 || coluna >= std::ssize(kValoresCFOP)) continue;
    // Assigning is enough, because the grouping returns one row for each code and operation.
    linha.Total.*kValoresCFOP[coluna].Campo = totais["VALORTOTAL"].AsCurrency();
  }
  return {EmLinhas(entradas), EmLinhas(saidas)};
}

TLinhasCFOP LerLinhas(TnClientDataSet& movimento, const TColunasCFOP& colunas) {
  const auto texto = [&](const char* coluna) { return coluna ? movimento[coluna].AsString() : std::string(); };
  const auto omitida = [&] {
    // Without a type column no row is left out.
    const int tipo = colunas.Tipo ? movimento[colunas.Tipo].AsInteger() : 0;
    return colunas.Tipo && Contem(colunas.Omitidos, tipo);
  };
  TLinhasCFOP linhas;
  for (movimento.First(); !movimento.Eof(); movimento.Next()) {
    if (omitida()) continue;
    const std::string inteiro = texto(colunas.Codigo);
    const std::string codigo = colunas.Linha == TColunasCFOP::PorCFOP ? QuatroDigitos(LimparStrToInteger(inteiro)) : inteiro;
    // A code that doesn't begin with a digit ends the whole reading, not just its row.
    if (colunas.CodigoObrigatorio && StrToIntDef(Copy(codigo, 1, 1), -1) < 0) throw Exception("Há valores sem CFOP no período");
    // Joins a row only to the line right before it, so the movement must come sorted by code:
    // 5102, 5102, 5403, 5102 gives three lines. PorRegistro makes a line of each row.
    if (colunas.Linha == TColunasCFOP::PorRegistro || linhas.empty() || linhas.back().Codigo != codigo) linhas.emplace_back();
    TLinhaCFOP& linha = linhas.back();
    linha.Codigo = codigo;
    // Joined rows add up their amounts, but description and account are those of the last one.
    linha.Descricao = texto(colunas.Descricao);
    linha.ContaCtb = colunas.ContaCtb ? TextoConta(movimento[colunas.ContaCtb]) : "";
    // Valores may name fewer columns than kValoresCFOP, the rest staying zero, but not more.
    for (std::size_t i = 0; i < colunas.Valores.size(); ++i) linha.Total.*kValoresCFOP[i].Campo += movimento[colunas.Valores[i]].AsCurrency();
  }
  return linhas;
}

// --- Totals ---

TTotalCFOP Totalizar(const TLinhasCFOP& linhas) {
  TTotalCFOP total;
  for (const TLinhaCFOP& linha : linhas) total += linha.Total;
  return total;
}

TTotalCFOP Totalizar(const TLinhasCFOP& linhas, TOrigem origem) {
  TTotalCFOP total;
  for (const TLinhaCFOP& linha : linhas)
    if (OrigemDoCFOP(linha.Codigo) == origem) total += linha.Total;
  return total;
}

// --- Printing ---

// An empty description is one line.
TStrings TGradeCFOP::QuebrarDescricao(const std::string& descricao) const {
  // The blank matters because ImprimirLinha prints code and amounts on the lines of the text; with
  // no line they would be lost.
  return QuebrarTexto(livro_.Relatorio(), descricao.empty() ? " " : descricao, config_.Rotulo, config_.DescricaoLivre);
}

// Tells whether titles can stand above the whole first line of a grid. For a description of three
// lines it asks for room for all three, and for two with config_.Medida below them, the measure by
// which ImprimirLinha turns the page.
bool TGradeCFOP::CabeSob(const TLinhaCFOP& linha, TVezes titulo, TVezes colunas) const {
  const int textos = static_cast<int>(QuebrarDescricao(linha.Descricao).size());
  TnrwReport& relatorio = livro_.Relatorio();
  return relatorio.CanPrintSection({titulo, colunas, {config_.Linha, textos}}) &&
         relatorio.CanPrintSection({titulo, colunas, {config_.Linha, textos - 1}, config_.Medida});
}

void TGradeCFOP::Imprimir(const TLinhasCFOP& linhas, std::string_view total_geral) const {
  // The sums by origin aren't reset after their total, so a list must hold one direction: an
  // origin that came back under another first digit would include the earlier amounts.
  TTotalCFOP por_origem[std::size(kTotaisPorOrigem)], total;
  const auto digito = [&](std::size_t i) { return Copy(linhas[i].Codigo, 1, 1); };
  for (std::size_t i = 0; i < linhas.size(); ++i) {
    ImprimirLinha(linhas[i]);
    total += linhas[i].Total;
    const TOrigem origem = OrigemDoCFOP(linhas[i].Codigo);
    const int posicao = static_cast<int>(origem);
    if (origem != TOrigem::Nenhuma) por_origem[posicao] += linhas[i].Total;
    // The group ends where the next code begins with another digit, or with the last line.
    if (i + 1 < linhas.size() && digito(i + 1) == digito(i)) continue;
    const bool com_total = origem != TOrigem::Nenhuma && ImprimirTotal(kTotaisPorOrigem[posicao], por_origem[posicao]);
    if (config_.LinhaEmBranco == TEmBranco::AposOrigem || (config_.LinhaEmBranco == TEmBranco::AposTotalDaOrigem && com_total))
      ImprimirLinhaEmBranco();
  }
  // Asks for a positive total because ImprimirTotal prints nothing without one, and the empty line
  // would stand alone.
  if (config_.LinhaEmBranco == TEmBranco::AntesDoTotalGeral && total.Positivo()) ImprimirLinhaEmBranco();
  ImprimirTotal(total_geral, total);
}

// Tells whether there is one to print.
bool TGradeCFOP::ImprimirTotal(std::string_view descricao, const TTotalCFOP& total) const {
  if (!total.Positivo()) return false;
  const auto destacar = [this](bool negrito) {
    if (!config_.TotaisEmNegrito) return;
    livro_.Relatorio().LabelByName(config_.Rotulo).SetBold(negrito);
    for (const TValorCFOP& coluna : kValoresCFOP) livro_.Relatorio().LabelByName(coluna.Valor).SetBold(negrito);
  };
  destacar(true);
  // Goes through ImprimirLinha, so a total wraps and turns the page as the other lines do. It uses
  // their labels too, hence the bold only around it.
  ImprimirLinha({.Codigo = "***", .Descricao = std::string(descricao), .ContaCtb = "", .Total = total});
  destacar(false);
  return true;
}

// A full page is left to the next line, which closes the grid there.
void TGradeCFOP::ImprimirLinhaEmBranco() const {
  if (!livro_.Relatorio().CanPrintSection({config_.Medida})) return;
  // Without this the section would print the values of the line before again.
  Preencher("", "", "", nullptr);
  livro_.RepPrintSection(config_.Linha);
}

void TGradeCFOP::ImprimirTitulo(std::string_view titulo, int secao) const {
  livro_.QuebrarSeNaoCouber({{secao}, config_.Medida});
  Preencher("", titulo, "", nullptr);
  livro_.RepPrintSection(secao);
}

void TGradeCFOP::ImprimirLinha(const TLinhaCFOP& linha, int secao) const {
  TnrwReport& relatorio = livro_.Relatorio();
  const TStrings textos = QuebrarDescricao(linha.Descricao);
  // With RestoEmBranco a line that doesn't fit whole ends the page at once, without the closing
  // section that the check in the loop passes on.
  if (config_.RestoEmBranco && !relatorio.CanPrintSection({{secao, static_cast<int>(textos.size())}})) livro_.RepEndOfPage(true);
  for (std::size_t i = 0; i < textos.size(); ++i) {
    const bool primeiro = i == 0, ultimo = i + 1 == textos.size();
    Preencher("", "", "", nullptr);  // the closing may be a line of the grid without values
    // The first line asks for room for all that follow, so the description stays together: with
    // three lines it asks for two more and config_.Medida, the later ones for config_.Medida
    // alone.
    const int outros = primeiro ? static_cast<int>(textos.size()) - 1 : 0;
    livro_.QuebrarSeNaoCouber({{secao, outros}, config_.Medida}, config_.FimPagina);
    // Code and account stand on the first line and the amounts on the last; a description of one
    // line carries them all.
    Preencher(primeiro ? linha.Codigo : "", textos[i], primeiro ? linha.ContaCtb : "", ultimo ? &linha.Total : nullptr);
    livro_.RepPrintSection(secao);
  }
}

// Sets every value of the section, so nothing of an earlier line shows through. A null total
// leaves the amounts blank, as on the upper lines of a wrapped description.
void TGradeCFOP::Preencher(std::string_view codigo, std::string_view descricao, std::string_view conta, const TTotalCFOP* total) const {
  livro_.RepParam("pContaCtb", conta);
  livro_.RepParam("pCodigoCFOP", config_.CodigoComPonto ? FormatarCFOP(codigo) : codigo);
  livro_.RepParam("pDescrCFOP", descricao);
  for (const auto& [campo, valor] : kValoresCFOP) livro_.RepParam(valor, total ? Dinheiro(total->*campo) : "");
}
