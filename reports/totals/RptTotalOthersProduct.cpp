// The "other" values of product lines (discount, expenses, freight, insurance, non-taxed deductions) per
// movement and product, with summaries by fiscal classification and by CFOP.
#include "reports/shared/cancelledexit.h"
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"
#include "reports/totals/productlines.h"

namespace RptTotalOthersProduct {

// Prints the lesser amounts of product lines, such as discount and freight, by movement, in one of
// three models: by document, by product or by product under its fiscal classification.
// ImprimirEmpresa loads the rows with SQL from Selecionar, and a TnQuebra detects the changes of
// group and calls back for headings and totals. When a movement ends, ImprimirTotal also starts
// the summaries, which query again through Selecionar under the same filters. They borrow the
// labels of the detail, so these are restored afterwards and the titles printed again before the
// next heading.
struct TMapDetalhe {
  MAP_FIELDS(ORIGEM, CODIGOEMPRESA, CODIGOPRODUTO, CODIGONCM, DESCRPRODUTO, CHAVELCTOFIS, CODIGOPESSOA, DATALCTOFIS, NUMERONF, ESPECIENF, SERIENF,
             SUBSERIENF, CODIGOCFOP)
};

// The summed amounts, and the values that show them. The quantity stands beside them.
constexpr TColuna kValores[] = {{"VALORTOTAL", "RVlrTotal"}, {"VALORDESCONTO", "RVlrDesconto"}, {"VALORDESPESA", "RVlrDespesa"},
                                {"VLRFRETE", "RVlrFrete"},   {"VLRSEGURO", "RVlrSeguro"},       {"ABATNAOTRIB", "RVlrNaoTrib"}};

constexpr const char* kColunasDoDocumento[] = {"etiNrLcto", "etiDataLcto", "etiNumero", "etiEspecie", "etiSerie", "etiPessoa", "etiCfop"};

constexpr int kTitulos = 9, kQuebra = 10, kDetalhe = 12, kTotal = 13;
enum { PorDocumento = 1, PorProduto = 2, PorClassificacao = 3 };
enum { Entradas = 1, Saidas = 2 };

class TRptTotalOthersProduct : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = kTitulos}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  // The establishments are a filter within the query, which has no parameter for one. A visit for
  // each of them would repeat the whole company.
  bool UmaVezPorEmpresa() const override { return true; }
  std::string Selecionar(int movimento, const std::string& colunas, const std::string& agrupar) const;
  std::string SQLDetalhe(int movimento) const;
  // Fits SQL from Selecionar, which names company, start and end in this order.
  TnClientDataSet Consultar(const std::string& sql) const { return ExecutarSQL(sql, {FCodigoEmpresa, FDataInicial, FDataFinal}); }
  void ImprimirEmpresa() override;
  void ConfigurarQuebra(TnQuebra& quebra);
  void ImprimirDetalhe();
  void ImprimirTotal(const TQuebraTotal& total);
  void ImprimirResumos();
  void ImprimirResumo(const std::string& titulo, const std::string& coluna, TnClientDataSet& totais, const std::function<std::string()>& descricao);

  void MostrarTitulos(bool por_documento) const;
  void MostrarTitulosDoDetalhe() const;
  void ImprimirTitulos(std::initializer_list<TVezes> seguintes) const;
  void PreencherLinha(const TnClientDataSet& linha) const;
  void PreencherQuantidade(double quantidade) const { RepParam("RQuantidade", FormatFloat(FMaskQtdeCasaDecimal, quantidade)); }
  void ImprimirLinha(const std::string& texto) const;
  std::string Produto() const;

  int FModelo = PorDocumento;
  bool FTitulosDoResumo = false;  // the lines above are those of a summary
  std::string FMaskQtdeCasaDecimal;
  TnClientDataSet cdsDetalhe;
  // Must stay declared after cdsDetalhe, which has to exist before its fields are mapped.
  const TMapDetalhe FDetalhe = MapearFields<TMapDetalhe>(cdsDetalhe);
};

void TRptTotalOthersProduct::LerParametros() {
  LerDatas();
  FModelo = RepParamInteger("pModelo", PorDocumento);
  MostrarTitulosDoDetalhe();
}

// --- Queries ---

// The product lines of one movement under the user's filters, summed over the grouped columns. Those of a cancelled exit
// have no amounts.
std::string TRptTotalOthersProduct::Selecionar(int movimento, const std::string& colunas, const std::string& agrupar) const {
  // A null amount counts as 0. This matters most in the test for zero lines below, where a single
  // null would make the whole sum null and drop the line.
  const auto valor_da_linha = [&](const std::string& coluna) {
    const std::string valor = "coalesce(LP." + coluna + ", 0)";
    return movimento == Entradas ? valor : ValorDaSaida(valor);
  };
  std::string somas = ", sum(" + valor_da_linha("QUANTIDADE") + ") QUANTIDADE";
  TStrings outros;
  for (const TColuna& coluna : kValores) {
    const std::string nome = coluna.Coluna, valor = valor_da_linha(nome);
    somas += ", sum(" + valor + ") " + nome;
    // The total value and the quantity do not count in the test for zero lines. Unless
    // pImpItemZerado is set, a line of 500 without discount, expenses, freight, insurance or
    // deduction is left out, while a discount of 10 keeps it.
    if (nome != "VALORTOTAL") outros.push_back(valor);
  }
  // Also the stem of other names: LCTOFISENT leads to the table LCTOFISENTPRODUTO and the key
  // CHAVELCTOFISENT.
  const std::string tabela = movimento == Entradas ? "LCTOFISENT" : "LCTOFISSAI";
  // The left joins keep lines whose product or CFOP has no record. Each plain column in colunas
  // must also be in agrupar, as the query is grouped.
  return "select " + colunas + somas + " from " + tabela + " L join " + tabela + "PRODUTO LP on L.CODIGOEMPRESA = LP.CODIGOEMPRESA and L.CHAVE" +
         tabela + " = LP.CHAVE" + tabela +
         " left join PRODUTO P on P.CODIGOEMPRESA = LP.CODIGOEMPRESA and P.CODIGOPRODUTO = LP.CODIGOPRODUTO"
         " left join CFOP C on LP.CODIGOCFOP = C.CODIGOCFOP and LP.CODIGOEMPRESA = C.CODIGOEMPRESA and LP.CODIGOESTAB = C.CODIGOESTAB"
         " where LP.CODIGOEMPRESA = :pCodigoEmpresa and LP.DATALCTOFIS between :pDataInicial and :pDataFinal" +
         FilterInterval("LP.CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes) +
         FilterInterval("LP.CODIGOPRODUTO", RepParam("pCodigoProduto"), TInclusion::Codes) +
         FilterInterval("P.CODIGONCM", RepParam("pClassifFiscal"), TInclusion::Texts) +
         FilterInterval("LP.CODIGOCFOP", RepParam("pCodigoCFOP"), TInclusion::Codes) +
         (RepParamBoolean("pImpItemZerado") ? "" : " and (" + Join(outros, " + ") + ") > 0") + " group by " + agrupar;
}

std::string TRptTotalOthersProduct::SQLDetalhe(int movimento) const {
  const std::string produto = "L.CODIGOEMPRESA, LP.CODIGOPRODUTO, P.CODIGONCM, P.DESCRPRODUTO";
  // The movement goes into each row as a constant, so that rows of both queries can be told apart
  // and sorted after the union.
  const std::string colunas = "cast(" + IntToStr(movimento) + " as integer) ORIGEM, " + produto;
  // The other two models have one row for each product, without the document columns.
  if (FModelo != PorDocumento) return Selecionar(movimento, colunas, produto);
  const std::string chave = movimento == Entradas ? "L.CHAVELCTOFISENT" : "L.CHAVELCTOFISSAI";
  const std::string documento = ", L.CODIGOPESSOA, L.DATALCTOFIS, L.NUMERONF, L.ESPECIENF, L.SERIENF, L.SUBSERIENF, LP.CODIGOCFOP";
  // The key has a different name in each table; the common alias lets FDetalhe read either.
  return Selecionar(movimento, colunas + ", " + chave + " CHAVELCTOFIS" + documento, produto + ", " + chave + documento);
}

// --- Detail ---

void TRptTotalOthersProduct::ImprimirEmpresa() {
  RepParam("pNomeEstab", DataSetSelecao()["NOMEESTAB"].AsString());
  RepParam("pInscrfederal", DataSetSelecao()["INSCRFEDERAL"].AsString());
  FMaskQtdeCasaDecimal = MascaraQuantidade(FCodigoEmpresa);
  const std::string movimento = Trim(RepParam("pTipoMovimento"));
  // "1" asks for entries and "2" for exits; whatever else the parameter holds, blank included,
  // gives both.
  cdsDetalhe = Consultar(movimento == "1"   ? SQLDetalhe(Entradas)
                         : movimento == "2" ? SQLDetalhe(Saidas)
                                            : SQLDetalhe(Entradas) + " union all " + SQLDetalhe(Saidas));
  // Leaves before the groups are set up, so a company without rows prints no headings, totals or
  // summaries.
  if (cdsDetalhe.IsEmpty()) return;
  TnQuebra quebra(cdsDetalhe);
  ConfigurarQuebra(quebra);
  for (cdsDetalhe.First(); !cdsDetalhe.Eof(); cdsDetalhe.Next()) {
    quebra.IniciarBloco();
    ImprimirDetalhe();
    // Comes before Next, while the cursor is still on the row just printed: the totals and
    // summaries read from FDetalhe which movement is ending.
    quebra.FinalizarBloco();
  }
}

void TRptTotalOthersProduct::ConfigurarQuebra(TnQuebra& quebra) {
  quebra.OnCabecalho = [this](const std::string& texto, int) {
    // The company group has no text and so prints no heading.
    if (Trim(texto).empty()) return;
    // The flag is read and cleared in one step, so only the first heading after a summary prints
    // the titles of the detail again.
    if (std::exchange(FTitulosDoResumo, false)) ImprimirTitulos({{kTitulos}, {kQuebra, 2}, {kDetalhe}});
    RepParam("RQuebra", texto);
    QuebrarSeNaoCouber({{kQuebra, 2}});
    ImprimirComSeguinte(kQuebra);
  };
  quebra.OnTotal = [this](const TQuebraTotal& total) { ImprimirTotal(total); };
  quebra.AddQuantidade(cdsDetalhe["QUANTIDADE"]);
  // ImprimirTotal finds each sum by its position, so they are added in the order of kValores.
  for (const TColuna& coluna : kValores) quebra.AddTotalizador(cdsDetalhe[coluna.Coluna]);

  // The index has to follow the groups, or a group would end and begin again. By document and
  // description it becomes CODIGOEMPRESA;ORIGEM;DESCRPRODUTO;CODIGOPRODUTO;CHAVELCTOFIS.
  const bool por_codigo = RepParamInteger("pOrdenar", 1) == 1;
  // Products that share a description stay apart.
  cdsDetalhe.SetIndexFieldNames(std::string("CODIGOEMPRESA;ORIGEM;") + (por_codigo ? "" : "DESCRPRODUTO;") + "CODIGOPRODUTO" +
                                (FModelo == PorDocumento ? ";CHAVELCTOFIS" : ""));
  // Groups go from the outermost to the innermost. ImprimirTotal recognises the first two by these
  // very titles, so a title changed here must change there too.
  quebra.AddQuebra("Empresa", FDetalhe.CODIGOEMPRESA, TnQuebra::SemTexto);
  quebra.AddQuebra("Tipo Movimento", FDetalhe.ORIGEM, [this] { return FDetalhe.ORIGEM.AsInteger() == Entradas ? "- Entradas" : "- Saídas"; });
  // In the other models a row is already the sum of a product, and a total below it would repeat
  // it.
  if (FModelo == PorDocumento) quebra.AddQuebra("Produto", FDetalhe.CODIGOPRODUTO, [this] { return Produto(); });
  if (RepParamBoolean("pQuebraPorMovimento")) quebra.SetFieldQuebraPagina(FDetalhe.ORIGEM);
}

std::string TRptTotalOthersProduct::Produto() const {
  // The classification model changes only the code shown: its rows are still one for each product,
  // not one for each classification.
  return (FModelo == PorClassificacao ? FDetalhe.CODIGONCM : FDetalhe.CODIGOPRODUTO).AsString() + " - " + FDetalhe.DESCRPRODUTO.AsString();
}

void TRptTotalOthersProduct::ImprimirDetalhe() {
  RepParams({"RNrLcto", "RDataLcto", "REspecie", "RSerie", "RNumero", "RPessoa", "RCfop"});
  // Only the query of this model has these columns, so the fields may not be read in the others.
  if (FModelo == PorDocumento) {
    RepParam("RNrLcto", FDetalhe.CHAVELCTOFIS.AsString());
    RepParam("RDataLcto", FDetalhe.DATALCTOFIS.AsString());
    RepParam("REspecie", FDetalhe.ESPECIENF.AsString());
    RepParam("RSerie", TextoSerie(FDetalhe.SERIENF, FDetalhe.SUBSERIENF));
    RepParam("RNumero", FDetalhe.NUMERONF.AsString());
    RepParam("RPessoa", FDetalhe.CODIGOPESSOA.AsString());
    RepParam("RCfop", FormatarCFOP(FDetalhe.CODIGOCFOP.AsString()));
  }
  RepParam("RDescricao", Produto());
  PreencherLinha(cdsDetalhe);
  RepPrintSection(kDetalhe);
}

// Serves the detail and the summaries alike, since Selecionar gives both the same names for the
// sums.
void TRptTotalOthersProduct::PreencherLinha(const TnClientDataSet& linha) const {
  PreencherQuantidade(linha["QUANTIDADE"].AsFloat());
  PreencherValores(*this, linha, kValores);
}

// A line of text, or a blank one.
void TRptTotalOthersProduct::ImprimirLinha(const std::string& texto) const {
  RepParam("RQuebra", texto);
  ImprimirSeCouber(kQuebra);
}

void TRptTotalOthersProduct::ImprimirTotal(const TQuebraTotal& total) {
  // The rows are those of one company, and its movements have totals of their own, so this level
  // prints nothing.
  if (total.Titulo == "Empresa") return;
  const bool do_movimento = total.Titulo == "Tipo Movimento";
  if (do_movimento) {
    ImprimirLinha("");
    RepParam("RTotalizacaoDesc", Format("Total de %s do período de %s a %s", {FDetalhe.ORIGEM.AsInteger() == Entradas ? "Entradas" : "Saídas",
                                                                              DateToStr(FDataInicial), DateToStr(FDataFinal)}));
  } else {
    RepParam("RTotalizacaoDesc", "Total " + total.Titulo);
  }
  // ConfigurarQuebra adds just one quantity, hence index 0.
  PreencherQuantidade(total.Quantidades[0]);
  for (std::size_t i = 0; i < total.Somas.size(); ++i) RepParam(kValores[i].Valor, Dinheiro(total.Somas[i]));
  QuebrarSeNaoCouber({{kTotal, 2}});
  RepPrintSection(kTotal);
  ImprimirLinha("");
  // After the movement's total but before the page break, so the summaries stay with the movement
  // they belong to.
  if (do_movimento) ImprimirResumos();
  if (total.QuebraPagina) RepEndOfPage(true);
}

// --- Summaries of the movement that ends ---

void TRptTotalOthersProduct::ImprimirResumos() {
  const TStrings pedidos = StrToStrArray(Trim(RepParam("pGerarTotalizacao")));
  const int movimento = FDetalhe.ORIGEM.AsInteger();
  // The order is fixed: with both summaries chosen, classification comes before CFOP however the
  // parameter lists them.
  if (InStrArray("2", pedidos)) {
    auto classificacoes = Consultar(Selecionar(movimento, "P.CODIGONCM", "P.CODIGONCM") + " order by 1");
    ImprimirResumo("Totalização por Classificação Fiscal", "Classificação Fiscal", classificacoes,
                   [&] { return classificacoes["CODIGONCM"].AsString(); });
  }
  if (InStrArray("1", pedidos)) {
    auto cfops = Consultar(Selecionar(movimento, "LP.CODIGOCFOP, C.DESCRCFOP", "LP.CODIGOCFOP, C.DESCRCFOP") + " order by 1, 2");
    ImprimirResumo("Totalização por Natureza da Operação (CFOP)", "Natureza da Operação (CFOP)", cfops,
                   [&] { return FormatarCFOP(cfops["CODIGOCFOP"].AsString()) + " - " + cfops["DESCRCFOP"].AsString(); });
  }
  // Undoes the captions and the description that a summary has set, before the next movement
  // prints its titles.
  MostrarTitulosDoDetalhe();
}

void TRptTotalOthersProduct::ImprimirResumo(const std::string& titulo, const std::string& coluna, TnClientDataSet& totais,
                                            const std::function<std::string()>& descricao) {
  const std::string separador = StringOfChar("_", 132);
  if (!totais.IsEmpty()) {
    // The document columns give way to the label etiProduto, which then takes the heading of this
    // summary. Both must be done before the titles are printed.
    MostrarTitulos(false);
    // Asks for room for the rule, the titles and a first line together, so that the rule and
    // titles are not left without figures.
    QuebrarSeNaoCouber({{kQuebra}, {kTitulos}, {kTotal}});
    ImprimirLinha(separador);
    RepParam("pDescrTipo", titulo);
    RepObjCaption("etiProduto", coluna);
    ImprimirTitulos({{kTitulos}, {kTotal}});
    // Tells the next group heading that the titles last printed do not fit the detail.
    FTitulosDoResumo = true;
    for (; !totais.Eof(); totais.Next()) {
      // The function reads the current row of totais, so it has to be called anew for each one.
      RepParam("RTotalizacaoDesc", descricao());
      PreencherLinha(totais);
      RepPrintSection(kTotal);
    }
  }
  ImprimirLinha(separador);
  ImprimirLinha("");
}

// Above what follows them on the page. A new page begins with them.
void TRptTotalOthersProduct::ImprimirTitulos(std::initializer_list<TVezes> seguintes) const {
  QuebrarSeNaoCouber(seguintes);
  // With a page end pending, the new page brings the titles itself, and printing them here would
  // show them twice.
  if (!Relatorio().FimPaginaPendente()) RepPrintSection(kTitulos);
}

// The two sets of labels exclude each other: one is shown exactly when the other is hidden.
void TRptTotalOthersProduct::MostrarTitulos(bool por_documento) const {
  MostrarObjetos({"etiProduto", "etiDescricao"}, !por_documento);
  MostrarObjetos(kColunasDoDocumento, por_documento);
}

void TRptTotalOthersProduct::MostrarTitulosDoDetalhe() const {
  MostrarTitulos(FModelo == PorDocumento);
  // By document the label etiProduto is hidden, so only the other models need a caption for it.
  if (FModelo != PorDocumento) RepObjCaption("etiProduto", PreencherDireita(FModelo == PorProduto ? "Produto" : "Classificação Fiscal", 38));
  RepParam("pDescrTipo", "Totais Outros por Produto");
}

ReportClass<TRptTotalOthersProduct> FClassDll;

}  // namespace RptTotalOthersProduct
