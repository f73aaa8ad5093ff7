// The taxes of item lines by product, or by fiscal classification (NCM): what the totals of any tax and those of
// PIS/COFINS have in common. Entries print first and then exits, in one of three listings: the item lines of each
// product, a line per product, or products nested in groups (by CST, CFOP, rate and so on). Totalizations sum the
// item lines of a movement by such a key, and print behind it.
//
// A report derives from TTotaisPorProduto and gives its parameters, its column titles and what it prints of a
// company. This class knows their names and texts, and keeps the parameter form.
#pragma once

#include <span>

#include "platform/apphelpers/establishments.h"
#include "reports/shared/amounts.h"
#include "reports/shared/companywalk.h"

enum class TValorProduto {
  ValorContabil,  // the revenue, of PIS/COFINS
  BaseImposto,
  ValorImposto,
  IsentasImposto,
  OutrasImposto,
  ValorPIS,
  ValorCOFINS,
  ValorTotal,
  Frete,
  Despesas,
  Desconto,
  ValorIPI,
  ValorST,
};
struct TRecTotalProduto : TAmounts<TValorProduto, TValorProduto::ValorST> {
  static constexpr int kCasasQuantidade = 6;  // as postings have them: a sum stays exact
  double Quantidade = 0;
  TRecTotalProduto& operator+=(const TRecTotalProduto& outro) {
    TAmounts::operator+=(outro);
    Quantidade = RoundValor(Quantidade + outro.Quantidade, kCasasQuantidade);
    return *this;
  }
  // Rounds the money to cents.
  void ArredondarValores() {
    for (int valor = 0; valor <= static_cast<int>(TValorProduto::ValorST); ++valor) {
      Currency& dinheiro = (*this)[static_cast<TValorProduto>(valor)];
      dinheiro = Currency(RoundValor(dinheiro.AsFloat()));
    }
  }
};

class TTotaisPorProduto : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;
  void DepoisConfigurar(TWinControl& parent) override;

 protected:
  using enum TValorProduto;
  enum { Detalhado = 1, PorProduto = 2, PorNCM = 3 };              // FModelo
  enum { PorCodigo = 1, PorDescricao = 2, PorClassificacao = 3 };  // FOrdenar
  static constexpr int kQuebra = 10, kLinhaGrupo = 22;

  // The columns of a dataset that hold the quantity and the amounts, and those of its current row.
  struct TColunasValor {
    TField Quantidade;
    std::vector<std::pair<TValorProduto, TField>> Valores;
  };
  static TRecTotalProduto LerValores(const TColunasValor& colunas);

  void LerParametros() override;
  virtual void ConfigurarEtiquetas() = 0;
  // The section of column titles on each page.
  virtual int SecaoTitulos() const = 0;
  // Prints the company at work.
  virtual void ImprimirMovimentos() = 0;

  bool ListaMovimento(int codigo) const { return ContainsText(RepParam("pTipoMovimento"), IntToStr(codigo)); }

  // --- Lines.
  // An empty line, if it fits on the page. It never begins one.
  void ImprimirLinhaEmBranco() const { ImprimirEmBranco(kQuebra, {"RQuebra"}); }
  // A line of text, on the page of what follows it.
  void ImprimirTitulo(const std::string& texto) const;
  void ImprimirTipoMovimento(bool entradas) const { ImprimirTitulo(entradas ? "- Entradas" : "- Saídas"); }
  // "Filial: 0002  Acme Norte - Depósito", and an empty line.
  void ImprimirFilial(const TField& estab);
  // Heads nested groups. The parameter pAgrupar, whose name the label of these titles shares, keeps its value.
  void ImprimirTitulosGrupo(const TStrings& titulos) const;
  // What a total line shows beside its amounts, and whether it prints: without a value of the tax, the user can have it left out.
  void PreencherDescricao(const std::string& descricao) const;
  bool ImprimeTotal(const TRecTotalProduto& total) const;

  // --- Codes with their descriptions, as far as these are known.
  std::string TextoCFOP(const Variant& estab, const std::string& codigo);
  std::string TextoTabelaSped(const std::string& codigo);

  // --- Totalizations: by key, the sums and the establishment of the first line, which describes the key.
  struct TTotalizacao {
    int Estab = 0;
    TRecTotalProduto Valores;
  };
  using TTotalizacoes = std::map<std::string, TTotalizacao>;
  // The title lines of a block.
  void ImprimirTituloTotalizacao(const std::string& titulo, const std::string& coluna) const;
  // A line, whose amounts the report has set.
  void ImprimirTotalizacao(const std::string& descricao) const;

  int FModelo = 0, FOrdenar = 0;
  bool FQuebraPorMovimento = false;  // exits begin on a new page
  TStrings FAgrupar, FTotalizar;     // the options chosen in pAgrupar and pGerarTotalizacao

  bool FUsarReferenciaProduto = false;  // the company knows its products by their references
  std::string FMaskQtdeCasaDecimal;

 private:
  // The kinds of debit that the parameter form offers, by how their codes begin.
  virtual std::span<const char* const> TiposDebito() const = 0;
  void Preparar() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = SecaoTitulos()}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  // The figures are those of its establishments in pCodigoEstab, whatever rows are selected.
  bool UmaVezPorEmpresa() const override { return true; }
  void ImprimirEmpresa() override;
  void DoCDTIPOMOVIMENTOClick() const;
  void DoCDMODELOChange() const;
  void DoCDAgruparChange() const;

  TConsulta cdsCFOP;
  TConsulta curFilial = EstabsDaEmpresa();
  TConsulta cdsTabelaSped{"select CODIGOTABSPED, DESCRTABSPED from TABELASPED order by CODIGOTABSPED"};
};
