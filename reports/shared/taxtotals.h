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
//
// What the totals add up:
//   a line of the synthetic model:       nothing; it shows the totals row as the provider gives it
//   all other totals of this model:      the totals rows of the lines above
//   all totals where documents are read: the documents above, whatever the totals rows say
//
// The figures are those of a company's establishments in pCodigoEstab: they print once, whatever rows are selected.
#pragma once

#include <span>

#include "platform/apphelpers/establishments.h"
#include "reports/shared/amounts.h"
#include "reports/shared/breakprinter.h"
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
  using TNivel = TImpressoraQuebras::TNivel;
  static constexpr int kDocumento = 9;

  // What a report totals by, beside the establishment, and how it shows that.
  struct TChave {
    const char* tipo_total;  // the grouping that the provider is asked for
    const char* coluna;
    const char* prefixo = "";          // how headings introduce it: "Dia: "
    const char* titulo = "";           // of its column, where it stands inside an establishment
    const char* documento = "";        // the columns that tax lines share which follow each other and print as one
    bool operacao_sem_rotulo = false;  // an operation reads "11401  Name", not "Operação 11401 - Name"
    bool recuada = false;              // breaks stand to the right of the movement
  };
  TTotaisImposto(TnrwReport& report, TChave chave, std::span<const TValorImpresso> valores = kValoresImposto)
      : TPercursoEmpresas(report), FChave(chave), FValores(valores), FOrdemDaChave(chave.coluna) {}

  // --- Parameters, read in the report's own order: the first fault is the one that the user sees.
  void LerParametros() override;
  void LerModelo();
  void LerImposto();
  // The breaks by movement and, outermost, by fiscal operation. Answers whether operations are to be detailed instead, as
  // far as the form lets the user choose that.
  bool LerOperacoes(bool oferece_detalhe = true);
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
  // Takes out what the tax lines of substitution tax repeat, wherever documents are read.
  virtual void RemoverSTRepetida();
  // Puts right what the provider gives in cdsTotal, and hides the rows that don't count.
  virtual void AjustarTotais() {}
  // Orders the totals rows and binds their fields.
  void PrepararTotais();
  // Whether the tax lines of documents are read, and in which order they print.
  bool UsaDocumentos() const { return FModelo == Detalhado || FDocumentosNoSintetico; }
  virtual std::string OrdemDocumentos() const;
  virtual void CarregarDocumentos();

  // --- The walk.
  void ImprimirEmpresa() override;
  // Goes through the movements. The block prints the current totals row within its breaks, and moves behind it.
  void Percorrer(const std::function<void()>& imprimir_bloco);
  virtual void IniciarMovimento();
  virtual void LegendarPessoa() const;
  void ImprimirBloco();
  void ImprimirQuebraOperacao();
  void ImprimirQuebra();
  // Prints what the current totals row stands for, and moves behind it.
  virtual void ImprimirLinhas() { ImprimirLinha(LerValores(FTotalValores)); }
  void ImprimirLinha(const TRecTotalImposto& valores);
  void ImprimirDetalhe();
  // Moves behind the totals rows that share the current one's documents: each operation or tax may have one.
  void PassarTotaisDosDocumentos();
  // What the current totals row adds to the totals above documents that don't know it.
  virtual TRecTotalImposto ValoresSemDocumento() const { return {}; }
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
  // The key of the current totals row as headings and lines show it.
  virtual std::string DescricaoChave() { return FTotalChave.AsString(); }
  // The main break's heading and total; the line inside it, and its total where documents stand between.
  struct TTextosQuebra {
    std::string quebra, total, linha, total_linha;
  };
  virtual TTextosQuebra DescreverQuebra();
  // The establishment of the current totals row.
  TnNomeEstab Filial() const { return {cdsFilial, FTotal.CODIGOESTAB.AsInteger()}; }
  std::string NomeOperacao(const std::string& codigo) const;
  std::string DescricaoOperacao(const std::string& codigo) const;

  // Where empty lines stand.
  virtual bool LinhaAposTotalQuebra() const { return true; }
  virtual bool LinhaAntesDoTotalPeriodo() const { return FModelo == Sintetico && !VariosEstabs() && !FQuebraInicialPorOperacao; }

  // --- Documents: the tax lines behind the totals rows of the current one's establishment and key.
  void FiltrarDocumentos();
  virtual void ImprimirDocumentos();
  virtual TRecTotalImposto ValoresDaLinha() { return LerValores(FLinhaValores); }
  // Whether a document of these amounts prints and enters the totals.
  virtual bool ContaDocumento(const TRecTotalImposto& /*valores*/) const { return true; }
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
  void ImprimirTotal(const TRecTotalImposto& valores, TNivel nivel, const std::string& texto);

  const TChave FChave;
  std::span<const TValorImpresso> FValores;
  std::string FOrdemDaChave;    // what puts the keys in order: a name may come before its code
  std::string FOrdemDosTotais;  // the order of totals rows that share their keys
  TImpressoraQuebras FImpressora{*this};

  int FModelo = 0, FQuebra = 0, FOrdenar = 0, FTipoImposto = 0;
  bool FQuebraPorMovimento = false;
  bool FQuebraInicialPorOperacao = false;  // an outermost break by fiscal operation
  bool FDocumentosNoSintetico = false;     // the synthetic model reads the tax lines too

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
  TRecTotalImposto FTotalSubQuebra, FTotalQuebra, FTotalOperacao, FTotalPeriodo;

 private:
  void Preparar() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {11, 11}, .SecaoTitulos = 12}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  bool UmaVezPorEmpresa() const override { return true; }
  // The columns that TChave::documento names, of the current tax line. Without any, each line prints for itself.
  std::string ChaveDocumento() const;

  std::vector<TField> FColunasDocumento;
};
