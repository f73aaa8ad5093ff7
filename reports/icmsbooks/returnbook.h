// The ICMS assessment book of AP, PA, PE and GO. It prints what the provider of the state's return has computed for a
// month - entries and exits by CFOP, the assessment, the tax to pay - and a page for each state with substitution tax or
// DIFAL/FCP. A state's book gives its settings and prints the blocks of a month; that of PE and GO goes on in listsbook.h.
#pragma once

#include "reports/icmsbooks/icmsbook.h"
#include "reports/shared/wrappedtext.h"

struct TConfigDeclaracao {
  const char* Estado = nullptr;    // whose taxes come first; by default the one that the user gives in pEstado
  const char* Provedor = nullptr;  // computes the return; a book without one sets FDM for each establishment
  bool PodeFaltar = false;         // it tells in pExisteApuracao whether the month has been assessed
  bool LayoutTexto = false;        // the text layout has sections of its own
  TDirecaoGrade Entradas = kGradeEntradas;
  TDirecaoGrade Saidas = kGradeSaidas;
  bool RepetirTitulos = true;       // of the grid, on each of its pages in the graphic layout
  int DescricaoLivre = kSemQuebra;  // longer descriptions of the grid wrap to their label
  int Medida = 18;                  // what must fit for a line of the grid in the graphic layout
  bool CodigoComPonto = false;
  TGradeCFOP::TEmBranco LinhaEmBranco = TGradeCFOP::TEmBranco::Nenhuma;
  const char* OrdemDifal = "";  // as in TTributosPorEstado
};

class TLivroDeclaracaoICMS : public TLivroICMS {
 protected:
  TLivroDeclaracaoICMS(TnrwReport& report, TConfigDeclaracao declaracao, TConfigLivro livro = {});

  // Prints the month that FDM has computed.
  virtual void ImprimirBlocos() = 0;

  void LerParametros() override;
  void IniciarEstab() override { AtribuirCabecalho(); }
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override;
  TPaginaRiscada PaginaRiscada(bool /*reservado*/) const override { return Secoes().PaginaRiscada; }

  // The sections by what they are for; 0 where the layout has none.
  struct TSecoes {
    int TituloGrade, ColunasGrade, LinhaGrade;
    int Separador;  // between the grids of both directions
    std::vector<int> TituloBloco;
    int LinhaBloco, FimBloco;
    int TituloTabela, LinhaTabela;
    TPaginaRiscada PaginaRiscada;
  };
  static constexpr int kFim = 12;  // closes a grid, and the last block
  const TSecoes& Secoes() const { return SecoesDeTexto() ? kTexto : kGrafico; }
  int SecaoLinhaBloco() const override { return Secoes().LinhaBloco; }
  int MedidaGrade() const { return SecoesDeTexto() ? Secoes().LinhaGrade : FDeclaracao.Medida; }
  bool SecoesDeTexto() const { return FDeclaracao.LayoutTexto && !ModoGrafico(); }

  void ImprimirGrade(const TDirecaoGrade& direcao, const TLinhasCFOP& linhas);
  // Closes the grid of entries; that of the exits may follow on the page.
  void SepararGrades(bool com_saidas) const;
  // Stands above a grid that fits below it on the page.
  void ImprimirSeparador(int secao) const;
  // The pages of a month without entries and exits, or of a direction without lines.
  void ImprimirMesSemMovimento();
  void ImprimirSemMovimento(const TDirecaoGrade& direcao);

  void ImprimirTituloBloco(std::string_view titulo) const;
  void FecharBlocos() const;

  const TConfigDeclaracao FDeclaracao;
  std::optional<TnDMPowerParam> FDM;

 private:
  static const TSecoes kGrafico, kTexto;

  static TConfigLivro DeDeclaracao(TConfigLivro config);

  std::optional<TTributosPorEstado> FTributos;  // its sections are those of the layout
};
