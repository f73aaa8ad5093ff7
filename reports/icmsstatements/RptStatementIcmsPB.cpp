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
  void ImprimirEntradas();
  void ImprimirSaidas();
  void AbrirOperacoes(std::string_view titulo, std::string_view titulo_st1, std::string_view titulo_st2) const;
  void ImprimirOperacoes(TnClientDataSet& linhas, std::span<const TColuna> colunas) const;
  void ImprimirApuracao();
  void ImprimirRegistro(TnClientDataSet& linhas, const TRegistro& registro) const;
  void ImprimirTituloRegistro(const TRegistro& registro) const;
  void ImprimirGrupos(TnClientDataSet& linhas, std::string_view titulo) const;
  void PreencherLinha(const TnClientDataSet& linha) const;
  void ImprimirDebitos();
};

void TRptStatementIcmsPB::ImprimirBlocos() {
  ImprimirEntradas();
  ImprimirSaidas();
  ImprimirApuracao();
  ImprimirDebitos();
}

// --- Entries and exits by CFOP ---

void TRptStatementIcmsPB::ImprimirEntradas() {
  TnClientDataSet& entradas = Dados("cdsEntradas");
  if (entradas.IsEmpty()) return;
  AbrirOperacoes("Registro de Apuração - Entradas", "ST/Fonte", "ST/Entradas");
  Blocos.RepetirEmCadaPagina(kTitulosOperacao);
  ImprimirOperacoes(entradas, kColunasEntrada);
}

// The column titles return on new pages only where entries stand before the exits.
void TRptStatementIcmsPB::ImprimirSaidas() {
  TnClientDataSet& saidas = Dados("cdsSaidas");
  if (saidas.IsEmpty()) return;
  Blocos.ImprimirEspaco();
  AbrirOperacoes("Registro de Apuração - Saídas", "ST/Estado", "ST/Out. UF");
  ImprimirOperacoes(saidas, kColunasSaida);
  Blocos.RepetirEmCadaPagina(0);
}

void TRptStatementIcmsPB::AbrirOperacoes(std::string_view titulo, std::string_view titulo_st1, std::string_view titulo_st2) const {
  Blocos.AbrirBloco(titulo, kTitulosOperacao, kOperacao);
  RepParam("pLabelST1", titulo_st1);
  RepParam("pLabelST2", titulo_st2);
  RepPrintSection(kTitulosOperacao);
}

void TRptStatementIcmsPB::ImprimirOperacoes(TnClientDataSet& linhas, std::span<const TColuna> colunas) const {
  for (; !linhas.Eof(); linhas.Next()) {
    if (FOmitirVlrZerado && TudoZerado(linhas, colunas)) continue;
    PreencherValores(*this, linhas, colunas);
    for (const auto etiqueta : kEtiquetasOperacao) Relatorio().LabelByName(etiqueta).SetBold(linhas["TipoReg"].AsInteger() == kTotal);
    RepPrintSection(kOperacao);
  }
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
  RepParam("pValor1", TextoDaColuna(linha["Valor"], TForma::ValorSe));
}

// --- State debits ---

void TRptStatementIcmsPB::ImprimirDebitos() {
  TnClientDataSet& debitos = Dados("cdsDebitosEst");
  if (debitos.IsEmpty()) return;
  Blocos.ImprimirEspaco();
  Blocos.AbrirBloco("Registro de Apuração - Débitos Estaduais", kTitulosDebito, kDebito);
  Blocos.ImprimirTitulosColunas(kTitulosDebito);
  for (; !debitos.Eof(); debitos.Next()) {
    PreencherValores(*this, debitos, kColunasDebito);
    RepPrintSection(kDebito);
  }
  Blocos.RepetirEmCadaPagina(0);
}

ReportClass<TRptStatementIcmsPB> FClassDll;

}  // namespace RptStatementIcmsPB
