// The totals of one tax over the fiscal postings, entries first and then exits, per establishment and one
// further key: the date, the party, the municipality, the rate, the nature of operation, the state.
//
// A report derives from TTotaisImposto and says what it groups by and how its lines read. The walk over a
// company's totals rows is the same in all:
//
//   - Entradas                               IniciarMovimento
//   Dia: 02/01/2024                          ImprimirQuebra
//     0001  Matriz                 100,00    ImprimirLinhas
//     0002  Depósito                50,00
//   Total Dia: 02/01/2024          150,00    ImprimirTotalQuebra
//   Total de Entradas do Período   150,00    FinalizarMovimento
//
// In the detailed model a heading, the documents behind the totals row and their total stand for each line.
#pragma once

#include <span>

#include "platform/apphelpers/establishments.h"
#include "reports/shared/amounts.h"
#include "reports/shared/companywalk.h"

// The amounts of a line and of a running total.
enum class TValor {
  ValorContabil,
  BaseImposto,
  ValorImposto,
  IsentasImposto,
  OutrasImposto,
  BaseCalculoSubTribut,
  ValorSubTribut,
  ValorSTDeduzido,
  ValorFCPST,
  ValorIpiNaoCreditado,
  ValorExAdicional
};

using TRecTotalImposto = TAmounts<TValor, TValor::ValorExAdicional>;

// An amount, and the report value that shows it.
struct TValorImpresso {
  TValor valor;
  const char* nome;
};

// What most reports show.
inline constexpr TValorImpresso kValoresImposto[] = {{TValor::ValorContabil, "RValorContabil"},
                                                     {TValor::BaseImposto, "RBaseImposto"},
                                                     {TValor::ValorImposto, "RValorImposto"},
                                                     {TValor::IsentasImposto, "RIsentasImposto"},
                                                     {TValor::OutrasImposto, "ROutrasImposto"}};

// The columns of amounts, and their tax. Totals rows and tax lines share their names; not every result has them all.
struct TMapValoresImposto {
  MAP_FIELDS(TIPOIMPOSTO, VALORCONTABIL, BASEIMPOSTO, VALORIMPOSTO, ISENTASIMPOSTO, OUTRASIMPOSTO, VALORSTDEDUZIDO, VALORFCPST, VALOREXVALORADICIONAL,
             VALORIPINAOCREDITADO)
};

// The same as a list, for sums over rows.
inline constexpr std::string_view kColunasDeValor[] = {"VALORCONTABIL",  "BASEIMPOSTO",           "VALORIMPOSTO",
                                                       "ISENTASIMPOSTO", "OUTRASIMPOSTO",         "VALORSTDEDUZIDO",
                                                       "VALORFCPST",     "VALOREXVALORADICIONAL", "VALORIPINAOCREDITADO"};

class TTotaisImposto : public TPercursoEmpresas {
 public:
  void ImprimirInterno() override;

 protected:
  using enum TValor;
  enum {  // FTipoImposto
    ICMS = kICMS,
    ISS = kISSQN,
    IPI = kIPI,
    FunRural = kFunRural,
    Complementar = kComplementar,
    SubTribut = kSubTribut
  };
  enum { Detalhado = 1, Sintetico = 2 };  // FModelo
  enum { PorChave = 1, PorFilial = 2 };   // FQuebra
  // How far headings and totals stand from the left.
  enum class TNivel { Movimento, Quebra, SubQuebra, Detalhe };
  static constexpr int kTitulo = 8, kDocumento = 9, kTotal = 10;

  // What a report totals by, beside the establishment.
  struct TChave {
    const char* tipo_total;  // the grouping that the provider is asked for
    const char* coluna;
    const char* prefixo = "";  // how headings introduce it: "Dia: "
    const char* titulo = "";   // of its column, where it stands inside an establishment
  };
  TTotaisImposto(TnrwReport& report, TChave chave, std::span<const TValorImpresso> valores = kValoresImposto)
      : TPercursoEmpresas(report), FChave(chave), FValores(valores) {}

  // --- Parameters, read in the report's own order: the first fault is the one that the user sees.
  void LerParametros() override;
  void LerModelo();
  void LerImposto();
  // The breaks by movement and, outermost, by fiscal operation. Answers whether operations are to be detailed instead.
  bool LerOperacoes();
  // With a single establishment the model decides the break.
  void LerFilial();

  // --- Column titles.
  virtual void AjustarColunas();
  void AjustarNrLcto() const;
  // The columns of documents that complementary values and substitution tax have.
  void MostrarColunasDoImposto() const;
  void MostrarNrLcto(TNivel nivel, TAlignment alinhamento, std::string_view titulo, int largura = 0) const;

  // --- Data.
  virtual void PrepararProvedor();
  // Runs the provider for the company at work. False when there is nothing to print.
  virtual bool CarregarEmpresa();
  void ExecutarProvedor();
  // Puts right what the provider gives in cdsTotal, and hides the rows that don't count.
  virtual void AjustarTotais() {}
  // Orders the totals rows and binds their fields.
  void PrepararTotais();
  // What puts the keys in order: a name may come before its code.
  virtual std::string OrdemDaChave() const { return FChave.coluna; }
  // The order of totals rows that share their keys.
  virtual std::string OrdemDosTotais() const { return {}; }
  // Whether the tax lines of documents are read, and in which order they print.
  virtual bool UsaDocumentos() const { return FModelo == Detalhado; }
  virtual std::string OrdemDocumentos() const;
  // Whether a totals row stands for the tax lines of its fiscal operation alone.
  virtual bool DocumentosPorOperacao() const { return FQuebraInicialPorOperacao; }
  virtual void CarregarDocumentos();

  // --- The walk.
  void ImprimirEmpresa() override;
  virtual void IniciarMovimento();
  virtual void LegendarPessoa() const;
  // Prints the current totals row within its breaks, and moves behind it.
  virtual void ImprimirBloco();
  void ImprimirQuebraOperacao();
  void ImprimirQuebra();
  // Prints what the current totals row stands for, and moves behind it.
  virtual void ImprimirLinhas();
  void ImprimirTotalQuebra();
  void ImprimirTotalOperacao();
  void FinalizarMovimento();
  virtual void ImprimirTotalPeriodo();
  virtual std::string TextoTotalPeriodo() const { return "Total" + TextoMovimento() + TextoPeriodo(); }
  // " de Entradas", unless the page says it; " do Período de 01/01/2024 a 31/01/2024".
  std::string TextoMovimento() const { return FQuebraPorMovimento ? "" : Entradas() ? " de Entradas" : " de Saídas"; }
  std::string TextoPeriodo() const { return " do Período de " + TextoDatas(FDataInicial, FDataFinal); }

  bool Entradas() const { return FTipo == "A"; }
  bool MudouMovimento() const { return cdsTotal.Eof() || FTotal.ORIGEM.AsString() != FTipo; }
  bool MudouOperacao() const { return FQuebraInicialPorOperacao && FTotal.CODIGOOPERACAOFIS.AsString() != FOldOperacao; }
  bool MudouQuebra() const { return MudouMovimento() || MudouOperacao() || ValorQuebra() != FOldValor; }
  std::string ValorQuebra() const { return (FQuebra == PorFilial ? FTotal.CODIGOESTAB : FTotalChave).AsString(); }
  std::string ValorSubQuebra() const { return (FQuebra == PorFilial ? FTotalChave : FTotal.CODIGOESTAB).AsString(); }
  // Whether breaks and lines have headings and totals of their own; one establishment needs none.
  bool TemQuebra() const { return VariosEstabs() || FQuebra == PorChave; }
  bool TemSubQuebra() const { return VariosEstabs() || FQuebra == PorFilial; }
  // The amounts of the current totals row.
  virtual TRecTotalImposto ValoresDoTotal() { return LerValores(FTotalValores); }
  // The key of the current totals row as headings and lines show it.
  virtual std::string DescricaoChave() { return FTotalChave.AsString(); }
  // The main break's heading and total; the line inside it, and its total where documents stand between.
  struct TTextos {
    std::string quebra, total, linha, total_linha;
  };
  virtual TTextos DescreverQuebra();
  // The establishment of the current totals row.
  TnNomeEstab Filial() const { return {cdsFilial, FTotal.CODIGOESTAB.AsInteger()}; }
  // Empty when the provider doesn't name the operation.
  virtual std::string DescricaoOperacao(const std::string& codigo) const;
  virtual std::string DescricaoTotalOperacao(const std::string& codigo) const { return "Total " + DescricaoOperacao(codigo); }

  // Where empty lines stand.
  virtual bool LinhaAposTotalQuebra() const { return true; }
  virtual bool LinhaAntesDoTotalPeriodo() const { return FModelo == Sintetico && !VariosEstabs() && !FQuebraInicialPorOperacao; }

  // --- Documents: the tax lines behind the current totals row.
  void FiltrarDocumentos();
  virtual void ImprimirDocumentos();
  // Following lines of one key print as one line; without a key each prints for itself.
  virtual std::string ChaveDocumento() const { return {}; }
  virtual TRecTotalImposto ValoresDaLinha() { return LerValores(FLinhaValores); }
  // What a document shows beside the amounts of its lines. It enters no total.
  virtual TRecTotalImposto ValoresDoDocumento() { return {}; }
  virtual std::string TextoCFOP(const std::string& codigo) { return FormatarCFOP(codigo); }
  virtual void PreencherDocumento();
  virtual void ImprimirDocumento(const TRecTotalImposto& valores);

  // --- Amounts.
  bool TemIsentas() const { return FTipoImposto == ICMS || FTipoImposto == ISS || FTipoImposto == IPI; }
  // The amounts of a totals row or tax line, as far as the tax has them.
  virtual TRecTotalImposto LerValores(const TMapValoresImposto& linha) const;
  // Adds to the running totals.
  virtual void Somar(const TRecTotalImposto& valores);
  virtual void PreencherValores(const TRecTotalImposto& valores) const;

  // --- Printing.
  // Whether something stands outside the main break, which moves everything inside to the right.
  virtual bool TemNivelExterno() const { return FQuebraInicialPorOperacao; }
  int PosicaoNivel(TNivel nivel) const;
  void ImprimirTitulo(TNivel nivel, const std::string& texto);
  void ImprimirTotal(const TRecTotalImposto& valores, TNivel nivel, const std::string& texto);
  void ImprimirTotal(TNivel nivel, const std::string& texto);
  // An empty line, if it fits on the page. It never begins one.
  void ImprimirLinhaEmBranco();

  const TChave FChave;
  std::span<const TValorImpresso> FValores;
  bool FRepeteLinhaEmBranco = true;  // empty lines may follow each other

  int FModelo = 0, FQuebra = 0, FOrdenar = 0, FTipoImposto = 0;
  bool FQuebraPorMovimento = false;
  bool FQuebraInicialPorOperacao = false;  // an outermost break by fiscal operation

  struct TMapTotal {
    MAP_FIELDS(ORIGEM, CODIGOESTAB, CODIGOOPERACAOFIS)
  };
  struct TMapLinha {
    MAP_FIELDS(CHAVELCTOFIS, DATALCTOFIS, NUMERONF, ESPECIENF, SERIENF, CODIGOPESSOA, CODIGOCFOP, ALIQIMPOSTO, CODIGOOPERACAOFIS)
  };
  TnDMPowerParam ADM{"TkTaxDPListarLctoFisTotal"};
  TnClientDataSet& cdsFilial = ADM.FindComponent("cdsFilial");
  TnClientDataSet& cdsOperacao = ADM.FindComponent("cdsOperacaoFis");
  TnClientDataSet cdsTotal;   // the company's totals rows
  TnClientDataSet cdsLinhas;  // its tax lines, each with the columns of its document
  TMapTotal FTotal;
  TField FTotalChave;
  TMapLinha FLinha;
  TMapValoresImposto FTotalValores, FLinhaValores;

  std::string FTipo;                                   // origin of the rows at work
  std::optional<std::string> FOldValor, FOldOperacao;  // the breaks at work
  std::string FDescrTotal, FDescrSubQuebra, FDescrSubTotal;
  TRecTotalImposto FTotalQuebra, FTotalOperacao, FTotalPeriodo;

 private:
  void Preparar() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {11, 11}, .SecaoTitulos = 12}; }

  bool FLinhaEmBranco = false;  // the section printed last was an empty line
};
