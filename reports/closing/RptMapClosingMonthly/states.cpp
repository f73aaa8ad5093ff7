// ICMS: the block of the establishment's state, then the substitution tax of every state.
#include "reports/closing/RptMapClosingMonthly/states.h"

#include "reports/closing/RptMapClosingMonthly/blocks.h"

namespace RptMapClosingMonthly {

namespace {

// --- Lists and debts ---

constexpr TLista kListasAP[] = {{.Dados = "cdsApuracao", .Titulo = "Entrada/Saída e Apuração - Apuração Normal/Estimativa", .Descricao = "Descr"},
                                {.Dados = "cdsOutrosCred", .Titulo = "Entrada/Saída e Apuração - Outros Créditos"},
                                {.Dados = "cdsRecolhimento", .Titulo = "Recolhimento", .Descricao = "Descr", .Valor = "ValNormal"}};
// These arrays must stand above kEstados, whose rows refer to them. An entry that gives no
// Descricao or Valor takes the default of TLista.
constexpr TLista kListasCE[] = {{.Dados = "cdsImposto", .Titulo = "IMPOSTOS ESTADUAIS - ICMS/CE"}};
// Each of these entries names ValorTotal; without it, an entry would fall back on the default
// value column of TLista. The debts of MG are no list: they come from cdsICMSRecolher, through
// Debitos.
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
// Component names belong to the provider of the state. Here it is cdsObrigacao, while MG has
// cdsObrigacoes, so an entry can't simply be copied from one state to another.
constexpr TLista kListasDF[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração do Imposto"},
                                {.Dados = "cdsObrigacao", .Titulo = "Obrigações a Recolher"}};
// The amounts to pay, with their due dates, are not among these lists; they follow them as debts,
// in the form of kDebitosES.
constexpr TLista kListasES[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração"},
                                {.Dados = "cdsRecolhimento", .Titulo = "Recolhimento"},
                                {.Dados = "cdsOutrosCreditos", .Titulo = "Outros Créditos"},
                                {.Dados = "cdsCreditosAcumulados", .Titulo = "Créditos Acumulados"},
                                {.Dados = "cdsOutrosDebitos", .Titulo = "Outros Débitos"}};
// ImprimirComplementosMS goes on after these two lists, with the same provider.
constexpr TLista kListasMS[] = {{.Dados = "cdsApuracao", .Titulo = "Apuração"}, {.Dados = "cdsSubTributaria", .Titulo = "Apuração ST"}};

// Five titles for five places, matched by position: the empty title between the two semicolons
// belongs to the empty text in the line. Tax 120 with variation 1 shows as "120 / 1". The function
// is kept as a plain pointer, so it can't capture anything and takes all it shows from the row.
constexpr TFormaDebitos kDebitosES = {39, "Descrição;Vencimento;Imposto / Variação;;Valor Débito", [](const TnClientDataSet& debito) {
                                        return TStrings{debito["Descricao"].AsString(), Dia(debito["DataVencimento"]),
                                                        debito["CodigoImposto"].AsString() + " / " + debito["VariacaoImposto"].AsString(), "",
                                                        Dinheiro(debito["Valor"].AsFloat())};
                                      }};

// Here the code comes first and no place is left blank: four titles, four values. Tax 120 with
// variation 1 shows as "120/1", without the blanks that ES has.
constexpr TFormaDebitos kDebitosBA = {29, "Código Imposto;Descrição;Vencimento;Valor Débito", [](const TnClientDataSet& debito) {
                                        return TStrings{debito["CodigoImposto"].AsString() + "/" + debito["VariacaoImposto"].AsString(),
                                                        debito["Descricao"].AsString(), Dia(debito["DataVencimento"]),
                                                        Dinheiro(debito["Valor"].AsFloat())};
                                      }};

// --- The states ---

constexpr TEstado kEstados[] = {
    {.Sigla = "AL",
     .Opcao = {"1=ME (Microempresa);2=EPP (Empresa de Pequeno Porte);3=Normal",
               "1=Normal;2=Produtor Rural ou Extrator;3=Substituto Tributário;4=Especial;5=Simples Nacional"},
     .Bloco = ImprimirICMSAL},
    {.Sigla = "AP", .Provedor = "TkTaxdpGerarDIAP", .Listas = kListasAP},
    {.Sigla = "BA",
     .Opcao = {"", "*=Normal", {{"CODIGOIMPOSTOFUNDOPOB"}, {"VARIACAOIMPOSTOFUNDOPOB"}}},
     .Provedor = "TkTaxDPGerarICMSBA",
     .Listas = kListasBA,
     .Debitos = {"cdsICMSRecolher", &kDebitosBA}},
    {.Sigla = "CE",
     .Opcao = {"",
               "1=Normal;2=EPP;3=Microempresa;4=Microempresa Social;5=Regime Especial;6=Regime Outros;7=Microempresa - Simples Nacional;"
               "8=EPP - Simples Nacional;9=Produtor Rural"},
     .Provedor = "TkTaxDPGerarICMSCE",
     .Listas = kListasCE,
     .Debitos = {"cdsDebito", &kDebitosPorPeriodo}},
    {.Sigla = "DF", .Opcao = {"", "*=Normal"}, .Provedor = "TkTaxDPGerarICMSDF", .Listas = kListasDF},
    {.Sigla = "ES", .Opcao = {"", "*=Normal"}, .Provedor = "TkTaxDPGerarICMSES", .Listas = kListasES, .Debitos = {"cdsICMSRecolher", &kDebitosES}},
    {.Sigla = "GO", .Opcao = kOpcaoICMSGeral, .Bloco = ImprimirICMSGO},
    {.Sigla = "MA", .Opcao = {"", "*=Normal"}, .Provedor = "TkTaxDPGerarICMSMA", .Listas = kListasMA},
    {.Sigla = "MG",
     .Opcao = {"", "*=Normal(Débito/Crédito)", {{"DADOSADICIONAIS", "ESCRITCENTRALIZADA", "1=Escrituração Centralizada"}}},
     .Provedor = "TkTaxDPGerarICMSMG",
     .Listas = kListasMG,
     .Debitos = {"cdsICMSRecolher", &kDebitosPorPeriodo}},
    {.Sigla = "MS",
     .Opcao = {"", "1=Normal;2=Estimativa"},
     .Provedor = "TkTaxDPGerarICMSMS",
     .Listas = kListasMS,
     .Complementos = ImprimirComplementosMS},
    {.Sigla = "MT", .Opcao = kOpcaoICMSGeral, .Bloco = ImprimirICMSMT},
    {.Sigla = "PA", .Provedor = "TkTaxDPGerarDIEF", .Complementos = ImprimirQuadrosPA},
    {.Sigla = "PB", .Provedor = "TkTaxDPGerarICMSPB", .Complementos = ImprimirGruposPB},
    {.Sigla = "PE", .Opcao = {"", "", {{"CODIGOIMPOSTOFECEP"}, {"VARIACAOIMPOSTOFECEP"}}}, .Bloco = ImprimirICMSPE},
    {.Sigla = "PR", .Opcao = kOpcaoICMSGeral, .Bloco = ImprimirICMSPR},
    {.Sigla = "RJ", .Opcao = {"", "*=Normal", {{"CODIGOIMPOSTOFECP"}, {"VARIACAOIMPOSTOFECP"}}}, .Bloco = ImprimirICMSRJ},
    {.Sigla = "RN", .Opcao = {"", ""}, .Provedor = "TkTaxDPGerarICMSRN", .Complementos = ImprimirGruposRN},
    {.Sigla = "RO", .Opcao = {"", "*=Normal"}, .Provedor = "TkTaxDPGerarICMSRO", .Listas = kListasRO, .Complementos = ImprimirComplementosRO},
    {.Sigla = "RS",
     .Opcao = {"1=MicroEmpresa;2=MicroEmpresa Produto Rural;3=Empresa de Pequeno Porte;4=Normal", "1=SIMPLES;2=Normal"},
     .Bloco = ImprimirICMSRS},
    {.Sigla = "SC",
     .Opcao = {"1=ME (Microempresa);2=EPP (Empresa de Pequeno Porte);3=Normal;9=Produtor Primário",
               "1=SIMPLES;2=Normal;3=Estimativa Fiscal;7=Bares e Restaurantes;9=Produtor Primário;10=SIMPLES Nacional",
               {{"CODIGOIMPOSTOPRODEC"}, {"VARIACAOIMPOSTOPRODEC"}}},
     .Bloco = ImprimirICMSSC},
    {.Sigla = "SE", .Opcao = {"", "*=Normal"}, .Provedor = "TkTaxDPGerarICMSSE", .Complementos = ImprimirListasSE},
    {.Sigla = "SP",
     .Opcao = {"1=ME (Microempresa);2=EPP (Empresa de Pequeno Porte);3=Normal;9=Produtor Primário (desativado em 01/07/2007)",
               "1=RPA(Regime Periódico de Apuração);2=RES(Regime por Estimativa);3=RPA-DISPENSADO;4=Simples-ST"},
     .Provedor = "TkTaxDPGerarICMSSP",
     .Complementos = ImprimirApuracaoSP},
};

// A state prints in one of two ways. With a Bloco, as AL has, that function does everything and
// the other fields for printing are not read. Otherwise the provider runs once, and its result
// serves the lists, the debts and the complements, in this order: ES prints lists and then debts,
// MS lists and then its complements.
void ImprimirBloco(TMapa& mapa, const TEstado& estado) {
  if (estado.Bloco) return estado.Bloco(mapa);
  // A row without Bloco must name a Provedor, as all such rows of kEstados do.
  TnDMPowerParam& provedor = mapa.ExecutarDoEstado(estado.Provedor);
  // PA, PB, RN, SE and SP name no lists, and leave their figures to Complementos.
  ImprimirListas(mapa, provedor, estado.Listas);
  // Dados tells whether a state has debts to print, as BA, CE, ES and MG do. Forma is followed
  // without a test of its own, so a row that sets one must set both. No subtitle is given, and the
  // table gets the line "Débitos Estaduais" instead.
  if (estado.Debitos.Dados) ImprimirDebitosEstaduais(mapa, provedor.FindComponent(estado.Debitos.Dados), *estado.Debitos.Forma);
  if (estado.Complementos) estado.Complementos(mapa, provedor);
}

}  // namespace

// A view of the constant table, valid for the whole run; its rows stand in alphabetical order of
// Sigla.
std::span<const TEstado> Estados() { return kEstados; }

// Compares the whole code, capitals included. The result points into kEstados, so nobody has to
// free it; a code without a row, such as "AM", gives null, which callers must test for.
const TEstado* ProcurarEstado(std::string_view sigla) {
  const auto estado = std::ranges::find(kEstados, sigla, &TEstado::Sigla);
  return estado == std::end(kEstados) ? nullptr : estado;
}

void ImprimirImpostosEstaduais(TMapa& mapa) {
  // Without a closed ICMS period nothing prints, neither the state's block nor the substitution
  // tax.
  if (!mapa.ExistePeriodoApurado(kICMS)) return;
  // A state without a row is no error: its block is left out, and the steps below still run.
  if (const TEstado* estado = ProcurarEstado(mapa.FSiglaEstado)) ImprimirBloco(mapa, *estado);
  const auto opcao = mapa.Opcao(kICMS);
  // The option is needed only from here on. Without one the state's block has printed already, but
  // the substitution tax is left out.
  if (!opcao) return;
  // The option decides this, not the search in kEstados above; the two tests are independent of
  // each other.
  if (opcao->SemTabelaPropria()) ImprimirICMSOutrosEstados(mapa);
  // Comes last, and also for states that print through a Bloco of their own.
  ImprimirSubstTributaria(mapa);
}

}  // namespace RptMapClosingMonthly
