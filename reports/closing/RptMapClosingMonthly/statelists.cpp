#include "reports/closing/RptMapClosingMonthly/statelists.h"

namespace RptMapClosingMonthly {

// --- State debts ---

const TFormaDebitos kDebitosPorPeriodo = {35, "Data Inicial;Data Final;Vencimento;Código Imposto;  ;Valor Débito", [](const TnClientDataSet& debito) {
                                            return TStrings{debito["DataInicial"].AsString(),
                                                            debito["DataFinal"].AsString(),
                                                            debito["DataVencimento"].AsString(),
                                                            debito["CodigoImposto"].AsString(),
                                                            "",
                                                            Dinheiro(debito["ValorDebito"].AsFloat())};
                                          }};

void ImprimirDebitosEstaduais(TMapa& mapa, TnClientDataSet& debitos, const TFormaDebitos& forma, std::string_view subtitulo) {
  mapa.Impressora.IniciarBloco(
      subtitulo, {.Secao = forma.Secao, .Valores = StrToStrArray(forma.Titulos), .Linha = subtitulo.empty() ? "Débitos Estaduais" : ""});
  for (debitos.First(); !debitos.Eof(); debitos.Next()) mapa.Impressora.ImprimirValores(forma.Secao, forma.Linha(debitos));
  mapa.Impressora.FinalizarBloco();
}

TnClientDataSet& ComValor(TnClientDataSet& linhas, const std::string& coluna) {
  linhas.SetFilter(coluna + " <> 0");
  return linhas;
}

namespace {

constexpr TFormaDebitos kDebitosES = {39, "Descrição;Vencimento;Imposto / Variação;;Valor Débito", [](const TnClientDataSet& debito) {
                                        return TStrings{debito["Descricao"].AsString(), debito["DataVencimento"].AsString(),
                                                        debito["CodigoImposto"].AsString() + " / " + debito["VariacaoImposto"].AsString(), "",
                                                        Dinheiro(debito["Valor"].AsFloat())};
                                      }};

constexpr TFormaDebitos kDebitosBA = {29, "Código Imposto;Descrição;Vencimento;Valor Débito", [](const TnClientDataSet& debito) {
                                        return TStrings{debito["CodigoImposto"].AsString() + "/" + debito["VariacaoImposto"].AsString(),
                                                        debito["Descricao"].AsString(), debito["DataVencimento"].AsString(),
                                                        Dinheiro(debito["Valor"].AsFloat())};
                                      }};

// --- States with lines of their own ---

// Headings are of type 1, and have no value.
void ImprimirApuracaoSP(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr int kLinha = 29, kTitulo = 1;
  TnClientDataSet& linhas = provedor.FindComponent("cdsProp");
  mapa.Impressora.IniciarBloco("APURAÇÃO DO ICMS / SP", {.Secao = kLinha, .Valores = {"Classificação", "Descrição", "", "Valor"}});
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    mapa.Impressora.ImprimirValores(kLinha, {linhas["CodigoOperacao"].AsString(), linhas["Descricao"].AsString(), "",
                                             linhas["TipoRegistro"].AsInteger() == kTitulo ? "" : Dinheiro(linhas["Valor"].AsFloat())});
  mapa.Impressora.FinalizarBloco();
}

// One rule closes both groups. The subtitle of the state stands also above none.
void ImprimirGruposRN(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr TLista kTodasAsLinhas = {.Descricao = "Descr", .Omitir = TOmitir::Nada, .MostrarZero = true};
  mapa.Impressora.IniciarBloco("APURAÇÃO DO ICMS / RN", {.Secao = 0});
  mapa.Impressora.ImprimirTitulos(kLinhaValor);
  mapa.Impressora.IniciarBloco("Apuração dos Saldos");
  ImprimirLista(mapa, provedor.FindComponent("cdsApuracao"), kTodasAsLinhas);
  mapa.Impressora.IniciarBloco("Obrigações a Recolher");
  ImprimirLista(mapa, provedor.FindComponent("cdsICMS"), kTodasAsLinhas);
  mapa.Impressora.FinalizarBloco();
}

// A blank line stands above each list.
void ImprimirListasSE(TMapa& mapa, TnDMPowerParam& provedor) {
  constexpr TLista kListas[] = {{.Dados = "cdsDebitosImposto", .Titulo = "Débitos Impostos", .Descricao = "DESCROPERACAOFIS"},
                                {.Dados = "cdsCreditosImposto", .Titulo = "Créditos Imposto", .Descricao = "DESCROPERACAOFIS"},
                                {.Dados = "cdsSaldo", .Titulo = "Apuração Saldos", .Descricao = "DESCROPERACAOFIS"}};
  for (const TLista& lista : kListas) {
    TnClientDataSet& linhas = provedor.FindComponent(lista.Dados);
    if (!ComValor(linhas).IsEmpty()) mapa.Impressora.ImprimirLinhaEmBranco();
    ImprimirLista(mapa, linhas, lista);
  }
}

// --- The states ---

constexpr TLista kListasAP[] = {{.Dados = "cdsApuracao", .Titulo = "Entrada/Saída e Apuração - Apuração Normal/Estimativa", .Descricao = "Descr"},
                                {.Dados = "cdsOutrosCred", .Titulo = "Entrada/Saída e Apuração - Outros Créditos"},
                                {.Dados = "cdsRecolhimento", .Titulo = "Recolhimento", .Descricao = "Descr", .Valor = "ValNormal"}};
constexpr TLista kListasCE[] = {{.Dados = "cdsImposto", .Titulo = "IMPOSTOS ESTADUAIS - ICMS/CE"}};
constexpr TLista kListasMG[] = {{.Dados = "cdsOutroCredDeb", .Titulo = "Quadro VI - Outros Créditos/Débitos", .Valor = "ValorTotal"},
                                {.Dados = "cdsSubTribut", .Titulo = "Quadro VII – ICMS Substituto Tributário", .Valor = "ValorTotal"},
                                {.Dados = "cdsApuracao", .Titulo = "Quadro VIII – Apuração do ICMS no Período", .Valor = "ValorTotal"},
                                {.Dados = "cdsObrigacoes", .Titulo = "Quadro IX – Obrigações do Período", .Valor = "ValorTotal"},
                                {.Dados = "cdsInfoCompl", .Titulo = "Quadro X – Informações Complementares", .Valor = "ValorTotal"},
                                {.Dados = "cdsInfoEconom", .Titulo = "Quadro XI – Informações Econômicas", .Valor = "ValorTotal"}};
constexpr TLista kListasMA[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração do Imposto"},
                                {.Dados = "cdsRecolhimento", .Titulo = "Recolhimento no Período"}};
constexpr TLista kListasRO[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração do Imposto"}};
constexpr TLista kListasBA[] = {{.Dados = "cdsQuadro14", .Titulo = "Apuração do Imposto"}};
constexpr TLista kListasDF[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração do Imposto"},
                                {.Dados = "cdsObrigacao", .Titulo = "Obrigações a Recolher"}};
constexpr TLista kListasES[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração"},
                                {.Dados = "cdsRecolhimento", .Titulo = "Recolhimento"},
                                {.Dados = "cdsOutrosCreditos", .Titulo = "Outros Créditos"},
                                {.Dados = "cdsCreditosAcumulados", .Titulo = "Créditos Acumulados"},
                                {.Dados = "cdsOutrosDebitos", .Titulo = "Outros Débitos"}};
constexpr TLista kListasMS[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração"}, {.Dados = "cdsSubTributaria", .Titulo = "Apuração ST"}};

struct TDebitos {
  const char* Dados = nullptr;
  const TFormaDebitos* Forma = nullptr;
};

struct TEstado {
  const char* Sigla;
  const char* Provedor;
  std::span<const TLista> Listas;
  TDebitos Debitos = {};
  void (*Complementos)(TMapa& mapa, TnDMPowerParam& provedor) = nullptr;
};

constexpr TEstado kEstados[] = {{"AP", "TkTaxdpGerarDIAP", kListasAP},
                                {"CE", "TkTaxDPGerarICMSCE", kListasCE, {"cdsDebito", &kDebitosPorPeriodo}},
                                {"MG", "TkTaxDPGerarICMSMG", kListasMG, {"cdsICMSRecolher", &kDebitosPorPeriodo}},
                                {"MA", "TkTaxDPGerarICMSMA", kListasMA},
                                {"BA", "TkTaxDPGerarICMSBA", kListasBA, {"cdsICMSRecolher", &kDebitosBA}},
                                {"DF", "TkTaxDPGerarICMSDF", kListasDF},
                                {"ES", "TkTaxDPGerarICMSES", kListasES, {"cdsICMSRecolher", &kDebitosES}},
                                {"RO", "TkTaxDPGerarICMSRO", kListasRO, {}, ImprimirComplementosRO},
                                {"MS", "TkTaxDPGerarICMSMS", kListasMS, {}, ImprimirComplementosMS},
                                {"SP", "TkTaxDPGerarICMSSP", {}, {}, ImprimirApuracaoSP},
                                {"RN", "TkTaxDPGerarICMSRN", {}, {}, ImprimirGruposRN},
                                {"SE", "TkTaxDPGerarICMSSE", {}, {}, ImprimirListasSE},
                                {"PA", "TkTaxDPGerarDIEF", {}, {}, ImprimirQuadrosPA},
                                {"PB", "TkTaxDPGerarICMSPB", {}, {}, ImprimirGruposPB}};

}  // namespace

void ImprimirListasDoEstado(TMapa& mapa) {
  for (const TEstado& estado : kEstados) {
    if (mapa.FSiglaEstado != estado.Sigla) continue;
    TnDMPowerParam& provedor = mapa.ExecutarDoEstado(estado.Provedor);
    ImprimirListas(mapa, provedor, estado.Listas);
    if (estado.Debitos.Dados) ImprimirDebitosEstaduais(mapa, provedor.FindComponent(estado.Debitos.Dados), *estado.Debitos.Forma);
    if (estado.Complementos) estado.Complementos(mapa, provedor);
  }
}

}  // namespace RptMapClosingMonthly
