// Monthly ICMS statement of Paraíba.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsPB {

// Prints the state's monthly assessment from named datasets: entries and exits by CFOP, then the
// numbered lines of the assessment, then the state debits. ImprimirBlocos() sets that order, and
// each step fetches its rows with Dados() and hands them to Blocos, which the steps share and
// which carries the column titles to new pages. Callbacks decide row by row what is bold, spaced
// or left out. ImprimirApuracao() ends its titles before the debits print theirs.
constexpr int kTitulosOperacao = 10, kOperacao = 11, kTitulosLinha = 13, kLinha = 14, kTituloGrupos = 15, kTitulosDebito = 18, kDebito = 19;
// Total marks the bold rows among the operations, Titulo the heading rows of the grouped lists.
enum TTipoReg { Titulo = 1, Total = 2 };

// Entries and exits use the same section for their column titles, so each block brings its own
// text for the two ST labels.
constexpr TTituloColuna kTitulosEntrada[] = {{"pLabelST1", "ST/Fonte"}, {"pLabelST2", "ST/Entradas"}};
constexpr TTituloColuna kTitulosSaida[] = {{"pLabelST1", "ST/Estado"}, {"pLabelST2", "ST/Out. UF"}};

constexpr TBloco kEntradas{"cdsEntradas",       "Registro de Apuração - Entradas",
                           kTitulosOperacao,    kOperacao,
                           kColunasEntradaCFOP, {.OmiteZerados = true, .TitulosProprios = kTitulosEntrada, .Etiquetas = kEtiquetasCFOP}};
constexpr TBloco kSaidas{"cdsSaidas",       "Registro de Apuração - Saídas",
                         kTitulosOperacao,  kOperacao,
                         kColunasSaidaCFOP, {.OmiteZerados = true, .TitulosProprios = kTitulosSaida, .Etiquetas = kEtiquetasCFOP}};
constexpr TBloco kDebitos{"cdsDebitosEst", "Registro de Apuração - Débitos Estaduais", kTitulosDebito, kDebito, kColunasDebitoEstadual};

// The numbered lines of the assessment. Some come in groups, each under a heading row of its own.
struct TRegistro {
  const char* Dados;
  const char* Titulo;
  // Principal and Subtitulo both print through ImprimirRegistro() and differ only in the bold of
  // the title; EmGrupos goes through ImprimirGrupos().
  enum { Principal, Subtitulo, EmGrupos } Tipo = Principal;
};
constexpr TRegistro kRegistros[] = {
    {"cdsCreditos", "Registro de Apuração - Créditos do Imposto"},
    {"cdsCreditosPresum", "CRÉDITOS PRESUMIDOS", TRegistro::Subtitulo},
    {"cdsChequeHabit", "CRÉDITOS PROG. DE GOVERNO - HABITAÇÃO", TRegistro::Subtitulo},
    {"cdsChequeEduc", "CRÉDITOS PROG. DE GOVERNO - EDUCAÇÃO", TRegistro::Subtitulo},
    {"cdsDebitos", "Registro de Apuração - Débitos do Imposto"},
    {"cdsICMS", "Registro de Apuração - ICMS do Período"},
    {"cdsOutrasInf", "Registro de Apuração - Outras Informações"},
    {"cdsDadosAnuais", "Registro de Apuração - Dados Anuais", TRegistro::EmGrupos},
    {"cdsSubstTribut", "Registro de Apuração - Substituição Tributária"},
    {"cdsInfSimples", "Registro de Apuração - Simples Nacional", TRegistro::EmGrupos},
};

class TRptStatementIcmsPB : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsPB(TnrwReport& report) : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSPB", {.Titulo = 16, .Espaco = 17}}) {}
  std::string Versao() const override { return "[versao: 1.1.93.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirOperacoes();
  void ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco);
  void ImprimirApuracao();
  void ImprimirRegistro(TnClientDataSet& linhas, const TRegistro& registro) const;
  void ImprimirTituloRegistro(const TRegistro& registro) const;
  void ImprimirGrupos(TnClientDataSet& linhas, const TRegistro& registro) const;
};

// Numbers a row only when it has a value: Seq 7 with Descr "Total" gives "07.Total", while a row
// with a null Valor gives the bare Descr.
TValores ValoresRegistro(const TnClientDataSet& linha) {
  const bool sem_valor = linha["Valor"].IsNull();
  return {{"pTexto1", (sem_valor ? "" : FormatFloat("00", linha["Seq"].AsFloat()) + ".") + linha["Descr"].AsString()},
          {"pValor1", TextoDaColuna(linha["Valor"], TForma::ValorOuVazio)}};
}

void TRptStatementIcmsPB::ImprimirBlocos() {
  ImprimirOperacoes();
  ImprimirApuracao();
  Blocos.ImprimirSeparado(Dados(kDebitos.Dados), kDebitos);
}

// --- Entries and exits by CFOP ---

void TRptStatementIcmsPB::ImprimirOperacoes() {
  TnClientDataSet &entradas = Dados(kEntradas.Dados), &saidas = Dados(kSaidas.Dados);
  if (!entradas.IsEmpty()) ImprimirOperacoes(entradas, kEntradas);
  if (saidas.IsEmpty()) return;
  Blocos.ImprimirLinhaEmBranco();
  ImprimirOperacoes(saidas, kSaidas);
}

void TRptStatementIcmsPB::ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco) {
  Blocos.Abrir(bloco);
  // Exits alone go on without column titles.
  if (Dados(kEntradas.Dados).IsEmpty()) Blocos.Titulos.Repetir({});
  Blocos.ImprimirLinhas(linhas, bloco, [&](auto& linha) { linha.Negrito = linhas["TipoReg"].AsInteger() == Total; });
  Blocos.Fechar(bloco);
}

// --- Assessment ---

void TRptStatementIcmsPB::ImprimirApuracao() {
  Blocos.ImprimirLinhaEmBranco();
  // Asks for room for the column titles and two lines, so that they do not end a page with nothing
  // but a list's title below them.
  QuebrarSeNaoCouber({{kTitulosLinha}, {kLinha, 2}});
  Blocos.Titulos.Imprimir({{kTitulosLinha}});
  for (const TRegistro& registro : kRegistros) {
    TnClientDataSet& linhas = Dados(registro.Dados);
    if (linhas.IsEmpty()) continue;
    if (registro.Tipo == TRegistro::EmGrupos) {
      ImprimirGrupos(linhas, registro);
    } else {
      ImprimirRegistro(linhas, registro);
    }
    Blocos.ImprimirLinhaEmBranco();
  }
  Blocos.Titulos.Encerrar();
}

// A row without a value is a heading, and prints whatever the others hold.
void TRptStatementIcmsPB::ImprimirRegistro(TnClientDataSet& linhas, const TRegistro& registro) const {
  // No title section and no columns: the title comes from the second callback and the values from
  // the first.
  const TBloco bloco{registro.Dados, registro.Titulo, 0, kLinha, {}};
  Blocos.ImprimirLinhas(
      linhas, bloco,
      [&](auto& linha) {
        const TField valor = linhas["Valor"];
        linha.ComSeguinte = linha.ComEspaco = valor.IsNull();
        // Null is tested before zero so that headings stay. A row of 0.00 goes when
        // FOmitirVlrZerado is set; section 0 means that it does not print.
        if (FOmitirVlrZerado && !valor.IsNull() && valor.AsFloat() == 0) linha.Secao = 0;
        linha.Valores = ValoresRegistro(linhas);
      },
      [&] {
        // The dataset stands on the first row that prints, which need not be record 1: with two
        // zero rows left out, a heading is met at RecNo() 3 and gets a blank line here.
        ImprimirTituloRegistro(registro);
        // Rows that were left out above a heading leave its spacer.
        if (linhas["Valor"].IsNull() && linhas.RecNo() > 1) Blocos.ImprimirLinhaEmBranco();
      });
}

// The title uses the section of the numbered lines, so pValor1 is emptied and the bold is taken
// back afterwards; otherwise the lines that follow would come out in bold.
void TRptStatementIcmsPB::ImprimirTituloRegistro(const TRegistro& registro) const {
  RepParam("pTexto1", registro.Titulo);
  RepParam("pValor1", "");
  EtiquetasEmNegrito({"EtiqpTexto"}, registro.Tipo == TRegistro::Principal);
  ImprimirComSeguinte(kLinha);
  EtiquetasEmNegrito({"EtiqpTexto"}, false);
}

void TRptStatementIcmsPB::ImprimirGrupos(TnClientDataSet& linhas, const TRegistro& registro) const {
  const TBloco bloco{registro.Dados, registro.Titulo, kTituloGrupos, kLinha, {}};
  Blocos.ImprimirLinhas(
      linhas, bloco,
      [&](auto& linha) {
        // Headings are told by TipoReg here, not by a null Valor as in ImprimirRegistro(), and are
        // exempt from the zero test below.
        linha.EsperaProxima = linha.ComEspaco = linhas["TipoReg"].AsInteger() == Titulo;
        if (!linha.EsperaProxima && FOmitirVlrZerado && linhas["Valor"].AsFloat() == 0) linha.Secao = 0;
        linha.Valores = ValoresRegistro(linhas);
      },
      [&] {
        RepParam("pCabecalho", registro.Titulo);
        ImprimirComSeguinte(kTituloGrupos);
      });
}

ReportClass<TRptStatementIcmsPB> FClassDll;

}  // namespace RptStatementIcmsPB
