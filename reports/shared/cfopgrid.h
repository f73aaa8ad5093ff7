// The grid of entries and exits of an assessment book: a line per CFOP, with totals by where the operations
// come from or go to.
#pragma once

#include "platform/platform.h"

struct TTotalCFOP {
  Currency ValorContabil, BaseCalculo, ValorImposto, Isentas, Outras;

  TTotalCFOP& operator+=(const TTotalCFOP& outro);
  // Whether the five amounts add up to more than zero.
  bool Positivo() const;
};

// The amounts in the order of their columns, each with the report value that shows it.
struct TValorCFOP {
  Currency TTotalCFOP::*Campo;
  const char* Valor;
};
inline constexpr TValorCFOP kValoresCFOP[] = {{&TTotalCFOP::ValorContabil, "pValorContabil"},
                                              {&TTotalCFOP::BaseCalculo, "pBaseCalculo"},
                                              {&TTotalCFOP::ValorImposto, "pValorImposto"},
                                              {&TTotalCFOP::Isentas, "pIsentas"},
                                              {&TTotalCFOP::Outras, "pOutras"}};

struct TLinhaCFOP {
  std::string Codigo, Descricao, ContaCtb;
  TTotalCFOP Total;
};
using TLinhasCFOP = std::vector<TLinhaCFOP>;

struct TMovimentoCFOP {
  TLinhasCFOP Entradas, Saidas;

  bool Vazio() const { return Entradas.empty() && Saidas.empty(); }
};

// The postings provider, asked for the totals of ICMS per CFOP in both directions.
struct TLancamentosICMS : TnDMPowerParam {
  TLancamentosICMS();
};

// What CFOPs are called, and their accounts, by whole code: of an establishment's table, or of a provider's result.
class TTabelaCFOP {
 public:
  struct TCFOP {
    std::string Descricao, ContaCtb;
  };

  // The table is read when the first CFOP is looked for.
  void SetEstab(int empresa, int estab);
  // Adds these rows. A code that is known keeps its own.
  void Incluir(TnClientDataSet& cfops);

  // A CFOP that has sub-codes alone is called like the first of them, and has no account.
  TCFOP Localizar(std::string_view codigo);
  // Gives each line the description and the account of its CFOP.
  void Descrever(TLinhasCFOP& linhas);

 private:
  TConsulta curCFOP{"select CODIGOCFOP, DESCRCFOP, CONTACTBLIVRO from CFOP where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab",
                    "CODIGOCFOP"};
  std::vector<Variant> por_ler_;  // the establishment, until then
  std::map<std::string, TCFOP> cfops_;
};

struct TLeituraCFOP {
  const char* MaisOutras = nullptr;  // a further column of entries that counts among the others
  bool ContaDoCFOP = false;          // a line has the account of its CFOP, not that of its last row
  bool CodigoInteiro = false;        // a line for each code with its sub-code, described by the CFOP
};
// The lines of a period per CFOP of four digits, from totals of both directions and the CFOPs that describe them.
TMovimentoCFOP LerMovimento(TnClientDataSet& totais, TnClientDataSet& cfops, const TLeituraCFOP& leitura = {});
// The same from the last run of the postings provider.
TMovimentoCFOP LerLancamentos(TnDMPowerParam& provedor, const TLeituraCFOP& leitura = {});
// The same without descriptions, from the totals of ICMS, and of ICMS with ISSQN, that the closing has stored: those within
// `dias` that have a day among `livres`.
TMovimentoCFOP LerTotaisCFOP(int empresa, int estab, const TDatasPeriodo& dias, const TDatasPeriodo& livres);

// Where a state's provider has its lines.
struct TColunasCFOP {
  enum TLinha {
    PorRegistro,
    PorCodigo,  // rows that follow each other under one code make one line
    PorCFOP,    // the same by the four digits of the CFOP, which become the code
  };
  const char* Codigo;
  std::array<const char*, std::size(kValoresCFOP)> Valores;
  const char* Descricao = nullptr;
  const char* ContaCtb = nullptr;
  const char* Tipo = nullptr;
  std::vector<int> Omitidos = {};  // rows of these kinds are headings or totals of the provider
  TLinha Linha = PorRegistro;
  bool CodigoObrigatorio = false;  // a row without a CFOP ends the print
};
TLinhasCFOP LerLinhas(TnClientDataSet& movimento, const TColunasCFOP& colunas);

TTotalCFOP Totalizar(const TLinhasCFOP& linhas);
TTotalCFOP Totalizar(const TLinhasCFOP& linhas, TOrigem origem);

// What heads and ends the grid of entries or exits.
struct TDirecaoGrade {
  const char* Titulo;
  const char* Operacao;
  const char* Imposto;
  const char* TotalGeral;
};
inline constexpr TDirecaoGrade kGradeEntradas{"E N T R A D A S ", "Crédito", "Creditado", "Total Geral Entradas"};
inline constexpr TDirecaoGrade kGradeSaidas{"S A Í D A S", "Débito", "Debitado", "Total Geral Saídas"};
// The same for books whose totals don't name the direction.
inline constexpr TDirecaoGrade kGradeEntradasSemNome{"E N T R A D A S", "Crédito", "Creditado", "Total Geral"};
inline constexpr TDirecaoGrade kGradeSaidasSemNome{"S A Í D A S", "Débito", "Debitado", "Total Geral"};
// Over both in one grid.
inline constexpr const char* kTituloConjunto = "E N T R A D A S / S A Í D A S";

class TGradeCFOP {
 public:
  enum class TEmBranco {
    Nenhuma,
    AposOrigem,
    AposTotalDaOrigem,  // only where that total is printed
    AntesDoTotalGeral,
  };
  struct TConfig {
    int Linha;                    // the section of a line
    const char* Rotulo;           // the label of a description
    bool CodigoComPonto = false;  // "1.102"
    int DescricaoLivre = 38;      // longer descriptions wrap to their label; the line break counts
    TVezes Medida;                // what must still fit for a line
    int FimPagina = 0;            // closes the grid where a page is full
    bool RestoEmBranco = false;   // a page that takes only some lines of the next description ends without that
    TEmBranco LinhaEmBranco = TEmBranco::Nenhuma;
    bool TotaisEmNegrito = false;
  };

  TGradeCFOP(const TnrwBaseDll& livro, TConfig config) : livro_(livro), config_(config) {}

  // Whether these titles still fit with a line under them.
  bool CabeSob(const TLinhaCFOP& linha, TVezes titulo, TVezes colunas = {1, 0}) const;
  // Prints the lines, a total behind those of each first digit, and the grand total. Only totals above zero are
  // printed. Where 1 and 5 stand in one grid, the later total covers both.
  void Imprimir(const TLinhasCFOP& linhas, std::string_view total_geral) const;

  // Code and account stand on the first line of a description, the amounts on its last one, all on one page.
  void ImprimirLinha(const TLinhaCFOP& linha) const { ImprimirLinha(linha, config_.Linha); }
  void ImprimirLinha(const TLinhaCFOP& linha, int secao) const;
  // A line without amounts, which stays with the next one.
  void ImprimirTitulo(std::string_view titulo, int secao) const;

 private:
  TStrings QuebrarDescricao(const std::string& descricao) const;
  bool ImprimirTotal(std::string_view descricao, const TTotalCFOP& total) const;
  void ImprimirLinhaEmBranco() const;
  void Preencher(std::string_view codigo, std::string_view descricao, std::string_view conta, const TTotalCFOP* total) const;

  const TnrwBaseDll& livro_;
  TConfig config_;
};
