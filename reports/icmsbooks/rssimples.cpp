/*
 * Computes the Simples assessment of an establishment and prints it into the book that owns the
 * report. The calls build on each other: IniciarPassagem sets the state, EhSimples loads the
 * options of the establishment, Apurar runs the provider, and Imprimir lists its three results in
 * the order of kBlocos. TipoEstabelecimento reads the options that EhSimples loaded, and
 * ListarResumo the year that Apurar kept. The book is held by reference and must outlive this
 * object.
 */
#include "reports/icmsbooks/rssimples.h"

#include "reports/shared/columns.h"
#include "reports/shared/hiddenshapes.h"
#include "reports/shared/operations.h"

void TApuracaoRSSimples::IniciarPassagem(const std::string& estado) {
  FOpcao.SetEstado(estado);
  AjustarDetalhe1(false);
}

// More than a test: the options loaded here stay in FOpcao for the printing, so it must have run
// last for the establishment that is printed.
bool TApuracaoRSSimples::EhSimples(int empresa, int estab, TDateTime fim) {
  FOpcao.Carregar(empresa, estab, fim);
  return FOpcao.Regime() == 1 || FOpcao.Regime() == 3;
}

void TApuracaoRSSimples::Apurar(int empresa, int estab, const TDatasPeriodo& dias) {
  FDMICMSRSSimples.SetEstab(empresa, estab);
  FDMICMSRSSimples.SetParam("pCompetenciaIni", dias.Inicial);
  FDMICMSRSSimples.SetParam("pCompetenciaFim", dias.Final);
  FDMICMSRSSimples.Executar();
  ano_ = YearOf(dias.Final);
}

void TApuracaoRSSimples::Imprimir() {
  constexpr std::pair<const char*, void (TApuracaoRSSimples::*)(TnClientDataSet&) const> kBlocos[] = {
      {"cdsDados", &TApuracaoRSSimples::ListarResumo}, {"cdsICMS", &TApuracaoRSSimples::ListarICMS}, {"cdsFator", &TApuracaoRSSimples::ListarFator}};
  for (const auto& [resultado, listar] : kBlocos)
    if (TnClientDataSet& linhas = FDMICMSRSSimples.FindComponent(resultado); !linhas.IsEmpty()) (this->*listar)(linhas);
}

// --- What the period owes ---

void TApuracaoRSSimples::ListarResumo(TnClientDataSet& resumo) const {
  constexpr int kTipoEstab = 1401, kQuantidade = 1416;
  resumo.SetIndexFieldNames("CLASSIF;CODIGO");
  livro_.RepEndOfPage(true);
  // The amount is taken from the last column by position; its name serves to check the year.
  const TField total = resumo.Fields(resumo.FieldCount() - 1);
  const bool do_ano = ContainsText(total.FieldName(), IntToStr(ano_));  // a column of another year says nothing of the period
  bool com_linhas = false;
  for (resumo.First(); !resumo.Eof(); resumo.Next()) {
    const std::string seq = Trim(resumo["Seq"].AsString()), descricao = resumo["Descricao"].AsString();
    // A row without a number is a heading. It closes the block above if that had lines, so two
    // headings in a row get no closing section between them.
    if (seq.empty()) {
      if (com_linhas) livro_.ImprimirSeCouber(secoes_.Fim);
      livro_.QuebrarSeNaoCouber({{secoes_.Titulo}, {secoes_.Medida}});
      livro_.RepParam("pTipoResumo", descricao);
      livro_.RepPrintSection(secoes_.Titulo);
      com_linhas = false;
      continue;
    }
    const int operacao = resumo["Codigo"].AsInteger();
    // The quantity is printed as a whole number whatever year the column belongs to. Amounts
    // become zero if the year differs from that of the period.
    ImprimirLinha(PreencherDireita(seq + ".", 5) + RetirarSinais(descricao),
                  operacao == kQuantidade ? FormatFloat("#0", total.AsFloat()) : Dinheiro(do_ano ? total.AsFloat() : 0));
    // This line has no row in the dataset. It follows operation 1401 and takes its text from the
    // options.
    if (operacao == kTipoEstab) ImprimirLinha("XX.  Tipo Estabelecimento: " + TipoEstabelecimento(), "");
    com_linhas = true;
  }
  livro_.ImprimirSeCouber(secoes_.Fim);
}

void TApuracaoRSSimples::ImprimirLinha(const std::string& texto, const std::string& valor) const {
  // The page check must stay the first operand, as it also has to run in text mode. The heading of
  // a continued page is printed only after a break, in graphic mode.
  if (livro_.QuebrarSeNaoCouber({{secoes_.Medida}}, secoes_.Fim) && livro_.ModoGrafico()) livro_.RepPrintSection(secoes_.Continuacao);
  livro_.RepParam("pTexto", texto);
  livro_.RepParam("pValor", valor);
  livro_.RepPrintSection(secoes_.Linha);
}

std::string TApuracaoRSSimples::TipoEstabelecimento() const {
  switch (FOpcao.TipoEstabelecimento()) {
    case 1: return "Único";
    case 2: return "Centralizado";
    case 3: return "Centralizador";
    default: return "";
  }
}

// --- When it is due ---

void TApuracaoRSSimples::ListarICMS(TnClientDataSet& parcelas) const {
  ListarTabela(parcelas, "ICMS A RECOLHER", "Data",
               [&] { return parcelas["Ordem"].AsString() + "º:  " + TextoDaColuna(parcelas["DataVencimento"], TForma::Data); },
               {"ValorProprio", "ValorST"});
}

void TApuracaoRSSimples::ListarFator(TnClientDataSet& debitos) const {
  ListarTabela(debitos, "DÉBITOS PRÓPRIOS VENCIDOS NA OCORRÊNCIA DO FATO GERADOR E NÃO PAGOS", debitos["DiaVencimento"].DisplayLabel(),
               [&] { return FormatFloat("00", debitos["DiaVencimento"].AsFloat()); }, {"ValorProprio"});
}

void TApuracaoRSSimples::ListarTabela(TnClientDataSet& linhas, const char* titulo, const std::string& coluna,
                                      const std::function<std::string()>& texto, const TStrings& valores) const {
  // Asks for two table lines, the column names and the first row, so that the title isn't left
  // without data.
  livro_.QuebrarSeNaoCouber({{secoes_.Titulo}, {secoes_.LinhaTabela, 2}, {secoes_.FimTabela}});
  AjustarDetalhe1(true);
  const TFormasOcultas ocultas(livro_, {"etiLinhaVerticalResumo"});
  livro_.RepParam("pTipoResumo", titulo);
  livro_.RepPrintSection(secoes_.Titulo);

  // Serves the column names and the rows alike; `valor` makes a label or an amount of each field.
  // The parameters are numbered from 1: ValorProprio goes to pValor1 and ValorST to pValor2.
  const auto imprimir = [&](const std::string& primeira, const std::function<std::string(const TField&)>& valor) {
    livro_.QuebrarSeNaoCouber({{secoes_.LinhaTabela}, {secoes_.FimTabela}}, secoes_.FimTabela);
    livro_.RepParam("pTexto", primeira);
    for (std::size_t i = 0; i < valores.size(); ++i) livro_.RepParam("pValor" + std::to_string(i + 1), valor(linhas[valores[i]]));
    livro_.RepPrintSection(secoes_.LinhaTabela);
  };
  imprimir(coluna, [](const TField& campo) { return campo.DisplayLabel(); });
  for (linhas.First(); !linhas.Eof(); linhas.Next()) imprimir(texto(), [](const TField& campo) { return Dinheiro(campo.AsFloat()); });

  livro_.ImprimirSeCouber(secoes_.FimTabela);
  // Gives the free text its full width back, which the first block of the next assessment needs.
  AjustarDetalhe1(false);
}

// The line of free text shows two amounts beside it, or has its whole width.
void TApuracaoRSSimples::AjustarDetalhe1(bool com_valores) const {
  livro_.Relatorio().LabelByName("etiTexto").SetWidth(com_valores ? 144 : 750);
  livro_.MostrarObjetos({"etiValor1", "etiValor2"}, com_valores);
  livro_.RepParams({"pTexto", "pValor1", "pValor2"});
}
