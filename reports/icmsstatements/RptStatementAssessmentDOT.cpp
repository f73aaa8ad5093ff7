// Yearly statement of Espírito Santo's DOT return: the values by operation code and, on request, by municipality.
#include "reports/shared/statement.h"

namespace RptStatementAssessmentDOT {

// Prints the yearly values of an establishment by operation code and, if asked for, a breakdown by
// municipality. The parameters are read first, since the provider is told through one of them
// whether the breakdown is wanted. The operations are printed under group titles chosen by code
// range, with a set remembering which titles have appeared. The breakdown then walks a second
// dataset sorted by operation, printing a title, the municipalities and a total for each group.
constexpr int kTitulo = 9, kOperacao = 10, kTituloDetalhe = 11, kDetalhe = 12, kEspaco = 13, kTotalDetalhe = 14;

constexpr int kOutros = 47670;
// Both ends of a range are included. A code outside the ranges, such as 47637, is printed without
// a group title.
constexpr struct {
  int Primeira, Ultima;
  const char* Titulo;
} kTitulos[] = {
    {47600, 47635, "A). Entradas e Saídas de Mercadorias"},
    {47640, 47665, "B). Valores a serem detalhados não inclusos no Quadro A"},
    {kOutros, kOutros, "C). Outros"},
};

constexpr std::pair<int, const char*> kTitulosDetalhe[] = {
    {47605, "Detalhamento Produção Rural Própria"},
    {47610, "Detalhamento Pessoa Física"},
    {47640, "Detalhamento Energia Elétrica"},
    {47645, "Detalhamento Outras"},
    {47650, "Detalhamento Água"},
    {47655, "Detalhamento Extração Petróleo"},
    {47660, "Detalhamento Comunicação"},
    {47665, "Detalhamento Transporte"},
};
// A code that is not in the table gives an empty title, which ImprimirTituloDetalhe takes as no
// title section at all.
std::string TituloDetalhe(int codigo) {
  for (const auto& [da_operacao, titulo] : kTitulosDetalhe)
    if (da_operacao == codigo) return titulo;
  return "";
}

class TRptStatementAssessmentDOT : public TDemonstrativo {
 public:
  using TDemonstrativo::TDemonstrativo;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPListarDadosICMSESDOT"; }
  void LerParametros() override;
  void PrepararProvedor() override;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEstab() override;

  void ImprimirOperacoes();
  void ImprimirTitulo(int codigo);
  void ImprimirDetalhamento();
  void ImprimirTituloDetalhe(const std::string& titulo) const;
  void ImprimirTotalDetalhe(const std::string& titulo, Currency total) const;
  bool Omite(const TnClientDataSet& linha) const { return FOmitirValorZerado && linha["VALORTOTAL"].AsFloat() == 0; }

  bool FOmitirValorZerado = false, FListarDetalhamento = false;
  // The views point at the string literals of kTitulos, which last as long as the program, so no
  // copies are needed.
  std::set<std::string_view> FImpressos;  // titles of the establishment's operations
};

void TRptStatementAssessmentDOT::LerParametros() {
  // Despite the parameter's name, true leaves the zero values out.
  FOmitirValorZerado = RepParamBoolean("pValorZerado");
  FListarDetalhamento = RepParamBoolean("pDetalhamento");
}

void TRptStatementAssessmentDOT::PrepararProvedor() {
  const TDateTime competencia = RepParamDate("pCompetencia");
  FDM->SetParam("pDataInicial", StartOfTheYear(competencia));
  FDM->SetParam("pDataFinal", EndOfTheYear(competencia));
  FDM->SetParam("pDetalhamento", FListarDetalhamento);
}

void TRptStatementAssessmentDOT::ImprimirEstab() {
  ImprimirOperacoes();
  if (FListarDetalhamento) ImprimirDetalhamento();
}

void TRptStatementAssessmentDOT::ImprimirOperacoes() {
  FImpressos.clear();
  TnClientDataSet& cdsOperacoesDot = Dados("cdsOperacoesDot");
  for (; !cdsOperacoesDot.Eof(); cdsOperacoesDot.Next()) {
    // Skipped before the title is handled, so an omitted operation does not use up the title of
    // its group.
    if (Omite(cdsOperacoesDot)) continue;
    ImprimirTitulo(cdsOperacoesDot["CODIGOOPERACAOFIS"].AsInteger());
    RepParam("pDescricao", cdsOperacoesDot["DESCROPERACAOFIS"].AsString());
    RepParam("pValor", Dinheiro(cdsOperacoesDot["VALORTOTAL"].AsFloat()));
    RepPrintSection(kOperacao);
  }
}

// A and B stand once, above their first operation, C above each of its own.
void TRptStatementAssessmentDOT::ImprimirTitulo(int codigo) {
  // Cleared first so that an operation without a new title does not keep the text of an earlier
  // one.
  RepParam("pTitulo", "");
  for (const auto& [primeira, ultima, titulo] : kTitulos) {
    if (codigo < primeira || codigo > ultima) continue;
    // With the codes 47600, 47605 and 47670 twice, A is printed for the first, the second returns
    // here, and C is printed both times.
    if (!FImpressos.insert(titulo).second && codigo != kOutros) return;
    RepParam("pTitulo", titulo);
    ImprimirComSeguinte(kTitulo);
    ImprimirComSeguinte(kEspaco);
  }
}

// The municipalities of an operation, with a total that ends the page.
void TRptStatementAssessmentDOT::ImprimirDetalhamento() {
  TnClientDataSet& cdsDetalheDot = Dados("cdsDetalheDot");
  // The grouping below needs the rows of an operation side by side; unsorted, one code would
  // produce several groups and totals.
  cdsDetalheDot.SetIndexFieldNames("CODIGOOPERACAOFIS;CODIGOMUNIC");
  cdsDetalheDot.First();
  while (!cdsDetalheDot.Eof()) {
    const int codigo = cdsDetalheDot["CODIGOOPERACAOFIS"].AsInteger();
    const std::string titulo = TituloDetalhe(codigo);
    bool primeira = true;
    Currency total;
    // This loop moves the dataset on for the outer one too. It takes at least one row each time,
    // as codigo was read from the current row.
    for (; !cdsDetalheDot.Eof() && cdsDetalheDot["CODIGOOPERACAOFIS"].AsInteger() == codigo; cdsDetalheDot.Next()) {
      if (Omite(cdsDetalheDot)) continue;
      // The first line shown brings the title. Later ones release what is pending before
      // pMunicipio and pValor receive the new row's values.
      if (std::exchange(primeira, false)) ImprimirTituloDetalhe(titulo);
      else Relatorio().ImprimirPendentes();
      RepParam("pMunicipio", cdsDetalheDot["NOMEMUNIC"].AsString());
      RepParam("pValor", Dinheiro(cdsDetalheDot["VALORTOTAL"].AsFloat()));
      ImprimirComSeguinte(kDetalhe);
      total += cdsDetalheDot["VALORTOTAL"].AsCurrency();
    }
    // A sum of zero, from omitted rows or from 50.00 and -50.00, prints no total and does not end
    // the page. The pending line is released so that it does not wait for the next operation.
    if (total != Currency()) ImprimirTotalDetalhe(titulo, total);
    else Relatorio().ImprimirPendentes();
  }
}

void TRptStatementAssessmentDOT::ImprimirTituloDetalhe(const std::string& titulo) const {
  if (titulo.empty()) return;
  RepParam("pDescricaoDetalhe", titulo);
  ImprimirComSeguinte(kTituloDetalhe);
}

void TRptStatementAssessmentDOT::ImprimirTotalDetalhe(const std::string& titulo, Currency total) const {
  RepParam("pDescrTotal", " Total " + titulo);
  RepParam("pValorTotal", Dinheiro(total));
  ImprimirSeCouber(kEspaco);
  RepPrintSection(kTotalDetalhe);
  ImprimirSeCouber(kEspaco);
  RepEndOfPage(true);
}

ReportClass<TRptStatementAssessmentDOT> FClassDll;

}  // namespace RptStatementAssessmentDOT
