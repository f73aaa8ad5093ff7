// How the blocks of the closing map print. All of them have one shape: a subtitle, column titles, lines, and
// a solid line that closes them.
//
//   TImpressora& imp = mapa.Impressora;
//   imp.IniciarBloco("IMPOSTOS FEDERAIS - IPI", {24});
//   for (...) imp.ImprimirValores(25, {periodo, imposto, Dinheiro(total)});
//   imp.FinalizarBloco();
//
// Titles print with the first line that follows them, so that a block without lines leaves no trace. They
// are repeated on top of every page that the block goes on to.
#pragma once

#include "reports/shared/columns.h"

namespace RptMapClosingMonthly {

inline constexpr int kLinhaValor = 13;  // the section of lines of text and value

// "01 a 31/03/2015".
inline std::string Dias(TDateTime inicio, TDateTime fim) { return FormatDateTime("dd", inicio) + " a " + DateToStr(fim); }

// "31/03/2015", also where the column holds the last moment of that day. Empty where it is null.
inline std::string Dia(const TField& data) { return TextoDaColuna(data, TForma::Data); }

// What stands above the lines of a table.
struct TTitulos {
  // The section of the column titles; 0 for none. Section 12 titles the lines of text and value that
  // ImprimirLinhaValor prints.
  int Secao = 12;
  // What this section shows, by report value or label: {{"C1", "Tipo"}, {"etqBase", "Receita"}}. It holds for
  // this table alone; what is not given shows as the layout has it.
  TValores Legendas = {};
  // The titles themselves, where the section is that of the lines: they take the places R1, R2 and so on.
  TStrings Valores = {};
  // A line of text above the column titles. Later pages don't repeat it.
  std::string Linha = {};
  // Never printed: where this section doesn't fit, the table starts on a new page.
  int Medida = 11;
};

// Values that a block works out, adds up and prints in one line. That line always shows all five: one that the block never
// set reads "0,00". Where places must stay empty, take a TSomaColunas of the columns that there are (ImprimirSomas).
struct TValoresDemonstrativo {
  Currency Valor1 = {}, Valor2 = {}, Valor3 = {}, Valor4 = {}, Valor5 = {};
  TValoresDemonstrativo& operator+=(const TValoresDemonstrativo& outros);
};

class TImpressora {
 public:
  explicit TImpressora(const TnrwBaseDll& relatorio) : FDll(relatorio) {}
  TImpressora(const TImpressora&) = delete;
  TImpressora& operator=(const TImpressora&) = delete;
  ~TImpressora() { DevolverLegendas(); }

  // A block with its subtitle, which may be empty, and the titles of its first table.
  void IniciarBloco(std::string_view subtitulo, TTitulos titulos = {});
  // A further subtitle of the block. It prints above the next table, and takes the place of the one before.
  void IniciarParte(std::string_view subtitulo);
  // Another subtitle for later pages. On this one it shows only if the block has printed nothing yet.
  void TrocarSubtitulo(std::string_view subtitulo) { FSubtitulo = subtitulo; }
  // A further table of the block, under titles of its own. A blank line separates it from those before.
  void IniciarTabela(TTitulos titulos);
  // The same for lines of text and value.
  void IniciarLista(std::string_view texto = "Descrição");
  // The table prints without its titles, if they haven't printed yet.
  void DispensarTitulos();
  // The present block has printed something.
  bool CabecalhoImpresso() const { return FCabecalhoImpresso; }
  // The solid line below such a block. A further table may follow it, without a blank line between.
  void FinalizarBloco();

  // Sets R1, R2 and so on, empties the places that are left, and prints the section. A heading, or a line that makes one
  // item with the next, stands on the page of the line below it.
  void ImprimirValores(int secao, const TStrings& valores, bool com_seguinte = false);
  void ImprimirComSeguinte(int secao, const TStrings& valores) { ImprimirValores(secao, valores, true); }
  // The same for places given by name; and the lines of a result.
  void ImprimirColunas(int secao, const TValores& valores, bool com_seguinte = false);
  void ImprimirTabela(int secao, TnClientDataSet& linhas, std::span<const TColuna> colunas);
  // An amount shows unless it is zero, any other number when it is positive.
  void ImprimirLinhaValor(std::string_view texto, double valor = 0, bool monetario = true);
  // A text in R1, and behind it five values, or those of a table of columns.
  void ImprimirLinhaValores(std::string_view texto, int secao, const TValoresDemonstrativo& valores);
  void ImprimirSomas(std::string_view texto, int secao, const TSomaColunas& somas);

  // A rule and blank lines, the second one in the section of other lines. They print as far as they fit on the page.
  void ImprimirLinha(bool tracejada);
  void ImprimirLinhaEmBranco();
  void ImprimirLinhaEmBranco(int secao);
  // Prints the titles of the present table, on a page that takes them with so many of these lines below. Only blocks that
  // show their titles also without lines call it.
  void ImprimirTitulos(int secao_da_linha = 0, int linhas = 1);

  // The head of a new page: called after section 1 and the company's lines.
  void RepetirTitulos();

  void RepParam(std::string_view nome, std::string_view valor) const { FDll.RepParam(nome, valor); }
  TnrwReport& Relatorio() const { return FDll.Relatorio(); }

 private:
  void PreencherLinha(const TStrings& valores) const;
  void ImprimirSecao(int secao, bool com_seguinte) const;
  void AbrirEspaco(TVezes linhas) const;
  bool ImprimeSubtitulo() const;
  void ImprimirSubtitulo();
  void ImprimirTitulosColunas();
  int ImprimirLinhaTitulos(int secao, const TStrings& titulos) const;
  void DevolverLegendas();

  const TnrwBaseDll& FDll;
  std::string FSubtitulo;            // of the present block, or part
  TTitulos FTitulos = {.Secao = 0};  // of the present table
  TValores FLegendasDoLayout;        // what its captions stand in for
  bool FCabecalhoImpresso = false;   // titles of the present block stand on this page
  bool FFechado = false;             // nothing stands below its solid line yet
  bool FSubtituloPendente = false;   // the present part has not printed its own yet
  bool FTitulosPendentes = false;    // the present table has not printed its own yet
  // Those that printed last: a page that opens while they still wait for their first line doesn't repeat them.
  int FEsperaSubtitulo = 0, FEsperaColunas = 0;
};

}  // namespace RptMapClosingMonthly
