// Monthly ICMS statement of Paraíba.
#include "reports/shared/statements/icmsstatement.h"

namespace RptStatementIcmsPB {

constexpr int kTitulosOperacao = 10, kOperacao = 11, kTitulosLinha = 13, kLinha = 14, kTituloGrupos = 15, kTitulosDebito = 18, kDebito = 19;
constexpr int kCabecalho = 1, kTotal = 2;  // kinds of rows, in TipoReg

constexpr TColuna kColunasEntrada[] = {{"CFOP", "pCFOP", TForma::Texto},
                                       {"Natureza", "pNatureza", TForma::Texto},
                                       {"ValorContabil", "pVlrContabil"},
                                       {"BaseCalculo", "pVlrBsCalculo"},
                                       {"ICMSCreditado", "pICMSCreditado"},
                                       {"ICMSSubs.Fonte", "pFonte"},
                                       {"ICMSSubs.Entradas", "pEntradas"},
                                       {"Isentas", "pIsentas"},
                                       {"Outras", "pOutras"}};
constexpr TColuna kColunasSaida[] = {{"CFOP", "pCFOP", TForma::Texto},
                                     {"Natureza", "pNatureza", TForma::Texto},
                                     {"ValorContabil", "pVlrContabil"},
                                     {"BaseCalculo", "pVlrBsCalculo"},
                                     {"ICMSDebitado", "pICMSCreditado"},
                                     {"ICMSSubs.Estado", "pFonte"},
                                     {"ICMSSubs.OutrasUF", "pEntradas"},
                                     {"Isentas", "pIsentas"},
                                     {"Outras", "pOutras"}};
constexpr TColuna kColunasDebito[] = {{"DataInicial", "pDataInicialDebEst", TForma::Texto},
                                      {"DataFinal", "pDataFinalDebEst", TForma::Texto},
                                      {"DataVencimento", "pDataVencDebEst", TForma::Texto},
                                      {"CodigoImposto", "pCodImpostoDebEst", TForma::Texto},
                                      {"ValorDebito", "pValorDebitoEst"}};
constexpr TTituloColuna kTitulosEntrada[] = {{"pLabelST1", "ST/Fonte"}, {"pLabelST2", "ST/Entradas"}};
constexpr TTituloColuna kTitulosSaida[] = {{"pLabelST1", "ST/Estado"}, {"pLabelST2", "ST/Out. UF"}};

constexpr TBloco kEntradas{
    "cdsEntradas", "Registro de Apuração - Entradas", kTitulosOperacao, kOperacao, kColunasEntrada, "", true, kTitulosEntrada};
constexpr TBloco kSaidas{
    "cdsSaidas", "Registro de Apuração - Saídas", kTitulosOperacao, kOperacao, kColunasSaida, "", true, kTitulosSaida};
constexpr TBloco kDebitos{"cdsDebitosEst", "Registro de Apuração - Débitos Estaduais", kTitulosDebito, kDebito, kColunasDebito};

constexpr const char* kEtiquetasOperacao[] = {"Etiqueta13", "Etiqueta2",  "Etiqueta15", "Etiqueta16",
                                              "Etiqueta17", "Etiqueta18", "Etiqueta19", "Etiqueta20"};

// The numbered lines of the assessment. Some come in groups, each under a heading row of its own.
struct TRegistro {
  const char* Dados;
  const char* Titulo;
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
  explicit TRptStatementIcmsPB(TnrwReport& report)
      : TDemonstrativoICMS(report, {"TkTaxDPGerarICMSPB", TQuebraEstab::Pedida, {.Titulo = 16, .Espaco = 17}}) {}
  std::string Versao() const override { return "[versao: 1.1.93.0]"; }

 private:
  void ImprimirBlocos() override;
  void ImprimirOperacoes();
  void ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco);
  void ImprimirApuracao();
  void ImprimirRegistro(TnClientDataSet& linhas, const TRegistro& registro) const;
  void ImprimirTituloRegistro(const TRegistro& registro) const;
  void ImprimirGrupos(TnClientDataSet& linhas, std::string_view titulo) const;
  void PreencherLinha(const TnClientDataSet& linha) const;
  void ImprimirDebitos();
};

void TRptStatementIcmsPB::ImprimirBlocos() {
  ImprimirOperacoes();
  ImprimirApuracao();
  ImprimirDebitos();
}

// --- Entries and exits by CFOP ---

void TRptStatementIcmsPB::ImprimirOperacoes() {
  TnClientDataSet &entradas = Dados(kEntradas.Dados), &saidas = Dados(kSaidas.Dados);
  if (!entradas.IsEmpty()) ImprimirOperacoes(entradas, kEntradas);
  if (saidas.IsEmpty()) return;
  Blocos.ImprimirEspaco();
  ImprimirOperacoes(saidas, kSaidas);
  Blocos.RepetirEmCadaPagina(0);
}

void TRptStatementIcmsPB::ImprimirOperacoes(TnClientDataSet& linhas, const TBloco& bloco) {
  Blocos.VerificarQuebra(bloco);
  Blocos.Abrir(bloco);
  // Exits alone go on without column titles.
  if (Dados(kEntradas.Dados).IsEmpty()) Blocos.RepetirEmCadaPagina(0);
  Blocos.ImprimirLinhas(linhas, bloco, [&] {
    for (const auto etiqueta : kEtiquetasOperacao) Relatorio().LabelByName(etiqueta).SetBold(linhas["TipoReg"].AsInteger() == kTotal);
  });
}

// --- Assessment ---

void TRptStatementIcmsPB::ImprimirApuracao() {
  Blocos.ImprimirEspaco();
  Blocos.VerificarQuebra({{kTitulosLinha}, {kLinha, 2}});
  Blocos.ImprimirTitulosColunas(kTitulosLinha);
  for (const TRegistro& registro : kRegistros) {
    TnClientDataSet& linhas = Dados(registro.Dados);
    if (linhas.IsEmpty()) continue;
    if (registro.Tipo == TRegistro::EmGrupos) {
      ImprimirGrupos(linhas, registro.Titulo);
    } else {
      ImprimirRegistro(linhas, registro);
    }
    Blocos.ImprimirEspaco();
  }
  Blocos.RepetirEmCadaPagina(0);
}

// A row without a value is a heading, and prints whatever the others hold.
void TRptStatementIcmsPB::ImprimirRegistro(TnClientDataSet& linhas, const TRegistro& registro) const {
  bool com_titulo = false;
  for (; !linhas.Eof(); linhas.Next()) {
    const TField valor = linhas["Valor"];
    if (FOmitirVlrZerado && !valor.IsNull() && valor.AsFloat() == 0) continue;
    if (!com_titulo) ImprimirTituloRegistro(registro);
    com_titulo = true;
    if (valor.IsNull() && linhas.RecNo() > 1) Blocos.ImprimirEspaco();
    PreencherLinha(linhas);
    RepPrintSection(kLinha);
  }
}

void TRptStatementIcmsPB::ImprimirTituloRegistro(const TRegistro& registro) const {
  Blocos.VerificarQuebra({{kLinha, 2}});
  RepParam("pTexto1", registro.Titulo);
  RepParam("pValor1", "");
  TnpqLabel texto = Relatorio().LabelByName("EtiqpTexto");
  texto.SetBold(registro.Tipo == TRegistro::Principal);
  RepPrintSection(kLinha);
  texto.SetBold(false);
}

// A heading prints with the first line under it; one whose lines are all left out never does.
void TRptStatementIcmsPB::ImprimirGrupos(TnClientDataSet& linhas, std::string_view titulo) const {
  bool com_titulo = false, cabecalho_pendente = false;
  for (; !linhas.Eof(); linhas.Next()) {
    if (linhas["TipoReg"].AsInteger() == kCabecalho) {
      PreencherLinha(linhas);
      cabecalho_pendente = true;
      continue;
    }
    if (FOmitirVlrZerado && linhas["Valor"].AsFloat() == 0) continue;
    if (!com_titulo) {
      Blocos.VerificarQuebra({{kTituloGrupos}, {kLinha}});
      RepParam("pCabecalho", titulo);
      RepPrintSection(kTituloGrupos);
    } else if (cabecalho_pendente) {
      Blocos.ImprimirEspaco();
    }
    if (cabecalho_pendente) RepPrintSection(kLinha);
    com_titulo = true;
    cabecalho_pendente = false;
    PreencherLinha(linhas);
    RepPrintSection(kLinha);
  }
}

void TRptStatementIcmsPB::PreencherLinha(const TnClientDataSet& linha) const {
  const bool sem_valor = linha["Valor"].IsNull();
  RepParam("pTexto1", (sem_valor ? "" : FormatFloat("00", linha["Seq"].AsFloat()) + ".") + linha["Descr"].AsString());
  RepParam("pValor1", TextoDaColuna(linha["Valor"], TForma::ValorOuVazio));
}

// --- State debits ---

void TRptStatementIcmsPB::ImprimirDebitos() {
  TnClientDataSet& debitos = Dados(kDebitos.Dados);
  if (debitos.IsEmpty()) return;
  Blocos.ImprimirEspaco();
  Blocos.VerificarQuebra(kDebitos);
  Blocos.Abrir(kDebitos);
  Blocos.ImprimirLinhas(debitos, kDebitos);
  Blocos.RepetirEmCadaPagina(0);
}

ReportClass<TRptStatementIcmsPB> FClassDll;

}  // namespace RptStatementIcmsPB
