/*
 * Prints a stock book product by product: the previous balance, the movements with their running
 * balance, and totals of entries and exits. ImprimirPeriodo runs the provider first, then walks
 * cdsProduto and narrows cdsMovim to the current product. Page breaks are decided before printing,
 * and a product that is cut goes on under a repeated name. Section numbers come from FSecoes,
 * where 0 marks an optional section that the layout does not have.
 */
#include "reports/assets/stockbook.h"

namespace {

constexpr int kMovimento = 10;

// The diagonals that cross out a page without movement share it with the products of the establishment.
int LinhasRiscadas(int produtos) {
  constexpr int kLinhasPagina = 48;
  // Up to 48 products, half of the free lines are crossed: 10 products leave 38 and give 19, while
  // none gives 24. The integer division rounds down, so 11 products give 18.
  return (produtos <= kLinhasPagina ? kLinhasPagina - produtos : produtos % kLinhasPagina) / 2;
}

}  // namespace

// Works on a copy and overwrites these four settings, whatever the caller put in them.
TConfigLivro TLivroEstoque::DeEstoque(TConfigLivro config) {
  config.PeriodoUnico = true;
  config.AvisoCancelado = "Processo cancelado pelo usuário.";
  config.NovoLivro = TNovoLivro::Nunca;
  config.ModoTexto = 0;
  return config;
}

void TLivroEstoque::LerParametros() {
  FDataInicial = RepParamDate("pCompetInicial");
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  FDataInicial = StartOfTheMonth(FDataInicial);
  // The range is widened to whole months: 10/03/2024 to 05/04/2024 becomes 01/03/2024 to
  // 30/04/2024.
  FDataFinal = EndOfTheMonth(StrToDate(RepParam("pCompetFinal")));
}

// --- Establishment ---

// The book leaves out an establishment whose stock control began later.
TnClientDataSet& TLivroEstoque::CarregarPeriodos() {
  TnClientDataSet& periodos = TLivroFiscal::CarregarPeriodos();
  const TnClientDataSet& estab = DataSetSelecao();
  // Control that begins on the first day of the range still counts. One day later leaves the
  // establishment out for the whole range, even if it runs over several months.
  if (estab["DataInicialControleEstoque"].AsDateTime() <= FDataInicial) return periodos;
  // Without rows there is no period left to print for this establishment.
  periodos.EmptyDataSet();
  if (IsDrawNormal())
    Relatorio().MsgMensagem(TnTipoMensagem::Aviso,
                            CriarTextoItemEmpresa(estab) + " : A data de início do controle da produção e estoque é posterior ao período informado.");
  return periodos;
}

void TLivroEstoque::IniciarEstab() {
  RepParam("pInscrFed", FormatarInscrEstab(FEstab.TipoInscr, FEstab.InscrFederal));
  RepParam("pInscrEstad", "Inscrição Estadual: " + FormatarInscricaoEstadual(FEstab.InscrEstad.AsString()));
  FPorReferencia = PegarValorCampo("CFGEMPRESAGEM", "USAREFERENCIAPROD", "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa)).AsInteger() == 1;
  FCasasDec = TnOpcaoFiscal("ControleEstab", FCodigoEmpresa, FCodigoEstab, FDataFinal).AsInteger("QtdeCasaDecimal");
}

bool TLivroEstoque::IniciarPeriodo() {
  RepParam("pDataPerIni", DateToStr(FPeriodo.Ativo.Inicial));
  RepParam("pDataPerFim", DateToStr(FPeriodo.Ativo.Final));
  return true;
}

void TLivroEstoque::ImprimirPeriodo() {
  FTitulos.Repetir(FSecoes.Cabecalho);
  FDM.SetParam("pFiltrarIndMov", 1);
  FDM.Executar(FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal);
  // Taken before the loop, because ImprimirProduto sets a range on cdsMovim; afterwards IsEmpty
  // would speak of the last product alone.
  const bool sem_movimento = cdsMovim.IsEmpty();
  // SetRange in ImprimirProduto compares against this index field.
  cdsMovim.SetIndexFieldNames("CodigoProduto");
  for (cdsProduto.First(); !cdsProduto.Eof(); cdsProduto.Next()) ImprimirProduto();
  if (sem_movimento) {
    ImprimirPeriodoSemMovimentacao();
    RepEndOfPage(true);
  } else {
    ImprimirSeCouber(FSecoes.FimProdutos);
  }
  FTitulos.Repetir(FSecoes.CabecalhoObservacoes);
  ImprimirObservacoes();
}

// --- Pages ---

void TLivroEstoque::ImprimirPeriodoSemMovimentacao(bool reservado) {
  FTitulos.Repetir(FSecoes.Cabecalho);
  TLivroFiscal::ImprimirPeriodoSemMovimentacao(reservado);
}

TPaginaRiscada TLivroEstoque::PaginaRiscada(bool reservado) const {
  TPaginaRiscada pagina = TLivroFiscal::PaginaRiscada(reservado);
  // A reserved page carries no products, so it counts as 0 and gets the full 24 lines.
  pagina.Linhas = LinhasRiscadas(reservado ? 0 : cdsProduto.RecordCount());
  return pagina;
}

void TLivroEstoque::ImprimirSecao(int secao) const {
  if (secao > 0) RepPrintSection(secao);
}

// --- Products ---

// A product begins where its first movement fits too.
void TLivroEstoque::ImprimirProduto() {
  cdsMovim.SetRange({FProduto.CodigoProduto.Value()});
  FTotalEnt = FTotalSai = {};
  const std::string codigo = FPorReferencia ? Copy(FProduto.ReferenProduto.AsString(), 1, 15) : FProduto.CodigoProduto.AsString();
  RepParam("pProduto", codigo + " " + FProduto.DescrProduto.AsString());
  RepParam("pUnidadeMedida", FProduto.UnidadeMedida.AsString());
  RepParam("pClassifFiscal", FProduto.CodigoNCM.AsString());
  RepParam("pSaldoAnt", FProduto.SaldoAnt.DisplayText());
  // The name, the titles where the layout has them, and two movement lines must fit together, or
  // the product starts on a new page.
  QuebrarSeNaoCouber({{FSecoes.Espaco}, {FSecoes.Produto}, {FSecoes.Titulos, FSecoes.Titulos > 0}, {kMovimento, 2}});
  if (cdsProduto.RecNo() > 1) ImprimirSeCouber(FSecoes.Espaco);
  RepPrintSection(FSecoes.Produto);
  ImprimirSecao(cdsMovim.IsEmpty() ? FSecoes.SemMovimento : FSecoes.Titulos);
  if (cdsMovim.IsEmpty()) return;
  for (cdsMovim.First(); !cdsMovim.Eof(); cdsMovim.Next()) ImprimirMovimento();
  ImprimirTotais();
}

void TLivroEstoque::ImprimirMovimento() {
  // Room for two lines is asked although one is printed, so a line's height is still free when the
  // columns are closed.
  if (!Relatorio().CanPrintSection({{kMovimento, 2}})) {
    // At the first movement there are no columns to close yet.
    if (cdsMovim.RecNo() > 1) FecharMovimentos();
    ContinuarProduto();
    ImprimirSecao(FSecoes.Titulos);
  }
  RepParam("pNumeroNF", FMovim.NumeroNF.AsString());
  RepParam("pEspecieNF", FMovim.EspecieNF.AsString());
  RepParam("pSerieNF", TextoSerieLivro(FMovim.SerieNF, FMovim.SubSerieNF));
  RepParam("pDataLctoFis", FMovim.DataLctoFis.AsString());
  RepParam("pContaCtb", FMovim.ContaCtb.AsString());
  RepParam("pCodigoCFOP", FormatarCFOP(QuatroDigitos(FMovim.CodigoCFOP.AsString())));
  RepParam("pOrigem", EhEntrada() ? "E" : "S");
  RepParam("pTipoEstoque", FMovim.TipoEstoque.AsString());
  RepParam("pQuantidade", FMovim.Quantidade.DisplayText());
  RepParam("pValor", Dinheiro(FMovim.Valor.AsFloat()));
  RepParam("pValorIPI", Dinheiro(FMovim.ValorIPI.AsFloat()));
  RepParam("pSaldo", FMovim.Saldo.DisplayText());
  RepPrintSection(kMovimento);
  Somar(EhEntrada() ? FTotalEnt : FTotalSai);
}

// The product goes on under its name on the next page.
void TLivroEstoque::ContinuarProduto() {
  // The balance field carries the continuation text here, so its label is hidden while the name is
  // repeated and shown again for the next product.
  TnpqLabel saldo = Relatorio().LabelByName("labelSaldoAnt");
  RepEndOfPage(true);
  saldo.SetVisible(false);
  RepParam("pSaldoAnt", "Continuação...");
  RepPrintSection(FSecoes.Produto);
  saldo.SetVisible(true);
}

// The columns' lines reach up to the last movement.
void TLivroEstoque::FecharMovimentos() const {
  constexpr int kSubida = 2;
  if (FSecoes.FimMovimentos == 0) return;
  TnpqLabel linhas[] = {Relatorio().ShapeByName("Linha Vertical44"), Relatorio().ShapeByName("Linha Vertical45")};
  // The shapes keep their position between calls, so the shift is undone after printing; otherwise
  // the lines would climb further with each page.
  for (TnpqLabel& linha : linhas) linha.SetTop(linha.Top() - kSubida);
  ImprimirSeCouber(FSecoes.FimMovimentos);
  for (TnpqLabel& linha : linhas) linha.SetTop(linha.Top() + kSubida);
}

// --- Totals ---

void TLivroEstoque::Somar(TotalProduto& total) const {
  // Quantities are floating point, so the sum is rounded to the establishment's decimals after
  // each addition to keep errors from piling up. The amounts are Currency and need no rounding.
  total.Quantidade = RoundValor(total.Quantidade + FMovim.Quantidade.AsFloat(), FCasasDec);
  total.Valor += FMovim.Valor.AsCurrency();
  total.ValorIPI += FMovim.ValorIPI.AsCurrency();
}

void TLivroEstoque::ImprimirTotais() {
  FecharMovimentos();
  // Totals that do not fit move to the next page under the product's name and titles of their own.
  if (!Relatorio().CanPrintSection(FSecoes.Totais)) {
    ContinuarProduto();
    ImprimirSecao(FSecoes.TitulosTotais);
  }
  MostrarTotal("Ent", "E", FTotalEnt);
  MostrarTotal("Sai", "S", FTotalSai);
  RepPrintSection(FSecoes.Totais);
}

void TLivroEstoque::MostrarTotal(const std::string& direcao, const std::string& origem, const TotalProduto& total) const {
  RepParam("pOrigemTot" + direcao, origem);
  // The total borrows the display format of the movement's quantity field, so both show the same
  // decimals.
  RepParam("pQuantidadeTot" + direcao, FMovim.Quantidade.DisplayText(total.Quantidade));
  RepParam("pValorTot" + direcao, Dinheiro(total.Valor));
  RepParam("pValorIPITot" + direcao, Dinheiro(total.ValorIPI));
}

// --- Observations ---

void TLivroEstoque::ImprimirObservacoes() {
  if (!FObservacoes.Carregar(FConfig.TipoLivro, FCodigoEmpresa, FCodigoEstab, {FDataInicial, FDataFinal})) return;
  // Keeps the title from standing alone at the foot of a page, without a first line below it.
  QuebrarSeNaoCouber({{FSecoes.TituloObservacoes}, {FSecoes.Observacoes.Linha}});
  RepPrintSection(FSecoes.TituloObservacoes);
  FObservacoes.Imprimir();
}
