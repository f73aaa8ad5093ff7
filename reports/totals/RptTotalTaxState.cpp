// Totals of a tax by state of origin or destination and establishment, with the documents if wanted. Without them a state
// can be detailed by fiscal operation, and by whether its customers are contributors.
#include "reports/shared/repeatedst.h"
#include "reports/shared/totalsprovider.h"
#include "reports/totals/naturetotals.h"
#include "reports/totals/substitutiontax.h"

namespace RptTotalTaxState {

constexpr TValorImpresso kValores[] = {
    {TValor::ValorContabil, "RValorContabil"},   {TValor::BaseImposto, "RBaseImposto"},     {TValor::ValorImposto, "RValorImposto"},
    {TValor::IsentasImposto, "RIsentasImposto"}, {TValor::OutrasImposto, "ROutrasImposto"}, {TValor::BaseCalculoSubTribut, "RBaseCalculoSubTribut"},
    {TValor::ValorSubTribut, "RValorSubTribut"}, {TValor::ValorFCPST, "RValorFCPST"},       {TValor::ValorSTDeduzido, "RValorSTDeduzido"}};

class TRptTotalTaxState : public TTotaisImposto {
 public:
  explicit TRptTotalTaxState(TnrwReport& report)
      : TTotaisImposto(report,
                       {.tipo_total = "1",
                        .coluna = "SIGLAESTADOORIGEM",
                        .titulo = "Estado",
                        .documento = "CHAVELCTOFIS;CODIGOCFOP;ALIQIMPOSTO",
                        .operacao_sem_rotulo = true},
                       kValores) {}
  std::string Versao() const override { return "[versao: 1.1.27.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  void AjustarColunas() override;
  void PrepararProvedor() override;

  // --- Data.
  void RemoverSTRepetida() override;
  void AjustarTotais() override;
  void SomarICMSeISS();
  void EscolherOperacoes();
  void DescontarOperacoes();
  std::string Estado() const;
  void CarregarDocumentos() override;
  std::string OrdemDocumentos() const override { return "CODIGOCFOP;CHAVELCTOFIS;ALIQIMPOSTO"; }

  // --- Texts.
  std::string DescricaoChave() override;

  // --- Printing.
  void IniciarMovimento() override;
  void ImprimirLinhas() override;
  bool EhOperacao() const { return FTotal.CODIGOOPERACAOFIS.AsInteger() != 0; }
  void ImprimirDetalheDoEstado();
  void ImprimirDocumento(const TRecTotalImposto& valores) override;
  void ImprimirTotalPeriodo() override;
  // ImprimirLinhas already ends each state with a blank line when operations are detailed, so
  // another one before the period total would leave a double gap.
  bool LinhaAntesDoTotalPeriodo() const override { return TTotaisImposto::LinhaAntesDoTotalPeriodo() && !FDetalharOperacao; }

  // --- Amounts.
  TRecTotalImposto LerValores(const TMapValoresImposto& linha) const override;
  TRecTotalImposto ValoresDaLinha() override;
  void Somar(const TRecTotalImposto& valores) override;

  bool FDetalharOperacao = false, FListarTotalContribuinte = false;
  TnClientDataSet& cdsEstado = ADM.FindComponent("cdsEstado");
  // Bound in AjustarTotais, once cdsTotal has its final table. A value above 0 marks a row that
  // splits a state by contributors.
  TField FTipoRegistro;
  TICMSDaST FICMS;
  TRecTotalImposto FTotalBrasil, FTotalExterior;
};

void TRptTotalTaxState::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo") || !Relatorio().GetParams().IsDeclared("pListarTotalContribuinte")) return;
  TnFraControle contribuintes = Relatorio().GetParams().EdFindFieldControl("pListarTotalContribuinte");
  const bool sintetico = RepParamInteger("pModelo") == Sintetico;
  // Cleared before it is disabled: a choice made under the synthetic model would otherwise stay
  // set where the user can't change it.
  if (!sintetico) contribuintes.SetAsString("0");
  contribuintes.SetEnabled(sintetico);
}

// --- Parameters ---

void TRptTotalTaxState::LerParametros() {
  LerPeriodoCompleto();
  LerModelo();
  if (FModelo == 0) throw Exception("Nenhum modelo foi selecionado.");
  if (FQuebra == 0) throw Exception("Nenhuma quebra foi selecionada.");
  if (FOrdenar == 0) throw Exception("Nenhuma ordem foi definida.");
  LerImposto();
  // The detailed model shows documents in place of both details.
  FDetalharOperacao = LerOperacoes() && FModelo == Sintetico;
  // Contributors are told apart only where the movement types include 2; ImprimirDetalheDoEstado
  // leaves them out for entries.
  FListarTotalContribuinte = FModelo == Sintetico && RepParamBoolean("pListarTotalContribuinte") && ContainsText(RepParam("pTipoMovimento"), "2");
  // A state's own row, with operation 0 and record type 0, has to stand ahead of its details, as
  // ImprimirLinhas relies on it. Both details give CODIGOOPERACAOFIS;TIPOREGISTRO, contributors
  // alone give TIPOREGISTRO, and neither gives an empty text.
  FOrdemDosTotais = std::string(FDetalharOperacao ? "CODIGOOPERACAOFIS;" : "") + (FListarTotalContribuinte ? "TIPOREGISTRO" : "");
  LerFilial();
}

void TRptTotalTaxState::AjustarColunas() {
  TTotaisImposto::AjustarColunas();
  MostrarColunasDoImposto();
}

void TRptTotalTaxState::PrepararProvedor() {
  TTotaisImposto::PrepararProvedor();
  if (FTipoImposto == SubTribut) {
    ADM.SetParam("pListarICMS", 1);                                    // for the ICMS of the same documents
    if (FQuebraInicialPorOperacao) ADM.SetParam("pControleDados", 0);  // what an operation repeats is known by its tax lines
  }
  ADM.SetParam("pSiglaEstado", RepParam("pSiglaEstado"));
  ADM.SetParam("pListarAgropecuario", RepParamInteger("pListarAgropecuario"));
  ADM.SetParam("pDetalharOrigem", FListarTotalContribuinte ? 3 : 0);
  // DescricaoChave finds a state through this index, as FindKey compares its value with the index
  // column.
  cdsEstado.SetIndexFieldNames("SIGLAESTADO");
}

// --- Data ---

void TRptTotalTaxState::RemoverSTRepetida() {
  if (FModelo == Detalhado || FQuebraInicialPorOperacao) RemoverSTDuplicada(ADM, "OpFis", cdsTotal, "SIGLAESTADOORIGEM");
}

void TRptTotalTaxState::AjustarTotais() {
  // From here on a state's own row is known by operation 0, and the filter below would not match a
  // null.
  ZerarNulos(cdsTotal, "CODIGOOPERACAOFIS");
  // Replaces the whole table behind cdsTotal, so the field on the next line is looked up only
  // afterwards.
  SomarICMSeISS();
  FTipoRegistro = cdsTotal.FindField("TIPOREGISTRO");
  if (FTipoImposto == SubTribut) {
    const bool so_estados = FModelo == Detalhado && !FQuebraInicialPorOperacao;
    // The provider was asked for ICMS as well, so only tax type 13 may be totalled. The detailed
    // model keeps just the rows of operation 0, unless operations are a break.
    cdsTotal.SetFilter(std::string("TIPOIMPOSTO = 13") + (so_estados ? " and CODIGOOPERACAOFIS = 0" : ""));
  }
  EscolherOperacoes();
}

// ICMS and ISS together has totals rows of its own, but is one of the two.
void TRptTotalTaxState::SomarICMSeISS() {
  ReunirICMSeISS(ADM, cdsTotal);
  std::string chave = "ORIGEM;CODIGOESTAB;SIGLAESTADOORIGEM";
  // These columns join the key only when the table has them. If they were left out, rows of
  // different operations or record types would be merged into one.
  for (const std::string coluna : {"TIPOIMPOSTO", "CODIGOOPERACAOFIS", "TIPOREGISTRO"})
    if (cdsTotal.FindField(coluna).IsBound()) chave += ";" + coluna;
  // SomarNaTabela finds rows through this index, so the key values must come in the order of its
  // columns. Two rows with equal keys and amounts of 100 and 50 end as one row of 150.
  TnClientDataSet somas(cdsTotal.FieldDefs());
  somas.SetIndexFieldNames(chave);
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next()) SomarNaTabela(somas, ValoresDaOrdem(cdsTotal, chave), cdsTotal);
  cdsTotal = std::move(somas);
}

void SubtrairDaLinha(TnClientDataSet& totais, const std::map<std::string_view, Currency>& valores) {
  totais.Edit();
  for (const auto& [coluna, valor] : valores)
    if (const TField da_linha = totais.FindField(coluna); da_linha.IsBound()) da_linha.SetValue(da_linha.AsCurrency() - valor);
  totais.Post();
}

// A state's row of operation 0 holds those of its operations. Where the operations are a break, it stands beside them
// with what they leave; else they are its detail, if that is wanted at all.
void TRptTotalTaxState::EscolherOperacoes() {
  cdsTotal.SetIndexFieldNames("");
  if (FQuebraInicialPorOperacao) return DescontarOperacoes();
  if (FDetalharOperacao) return;
  const TField operacao = cdsTotal.FindField("CODIGOOPERACAOFIS");
  // Operation rows may go only where their state has a total row, which takes a first pass to find
  // out. With operation 0 at 100 and operations of 60 and 40, the row of 100 remains; without it,
  // the 60 and the 40 both stay.
  std::set<std::string> com_total;
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next())
    if (operacao.AsInteger() == 0) com_total.insert(Estado());
  for (cdsTotal.First(); !cdsTotal.Eof();) {
    // Deleting brings the next row to the cursor, so a Next as well would skip one.
    if (operacao.AsInteger() != 0 && com_total.contains(Estado())) cdsTotal.Delete();
    else cdsTotal.Next();
  }
}

void TRptTotalTaxState::DescontarOperacoes() {
  const TField operacao = cdsTotal.FindField("CODIGOOPERACAOFIS"), contabil = cdsTotal["VALORCONTABIL"];
  std::map<std::string, std::map<std::string_view, Currency>> das_operacoes;  // by state and column
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next()) {
    if (operacao.AsInteger() == 0) continue;
    // The entry is made before the record type is looked at, so a state is known to have
    // operations even if no amount is added here.
    auto& somas = das_operacoes[Estado()];
    // Contributor rows repeat amounts of their state, so adding them would subtract the same
    // amounts twice.
    if (FTipoRegistro.AsInteger() > 0) continue;
    for (const auto coluna : kColunasDeValor) somas[coluna] += cdsTotal.FindField(coluna).AsCurrency();
  }
  // Substitution tax has no lines without an operation. Contributors are known for the whole state alone.
  const auto sobra = [&] { return FTipoImposto != SubTribut && FTipoRegistro.AsInteger() == 0 && contabil.AsCurrency() > Currency(); };
  for (cdsTotal.First(); !cdsTotal.Eof();) {
    const auto somas = das_operacoes.find(Estado());
    // A state without operation rows is not found here and keeps its row untouched, even for
    // substitution tax.
    const bool desconta = operacao.AsInteger() == 0 && somas != das_operacoes.end();
    // Has to come before sobra(), which reads the reduced amount. A state of 100 with operations
    // of 60 and 30 keeps a row of 10; with 60 and 40 nothing is left and the row goes.
    if (desconta) SubtrairDaLinha(cdsTotal, somas->second);
    if (desconta && !sobra()) cdsTotal.Delete();
    else cdsTotal.Next();
  }
}

// What a state's total shares with the rows of its operations.
std::string TRptTotalTaxState::Estado() const {
  TStrings chave;
  for (const auto coluna : {"ORIGEM", "TIPOIMPOSTO", "CODIGOESTAB", "SIGLAESTADOORIGEM"}) chave.push_back(cdsTotal.FindField(coluna).AsString());
  return Join(chave, ";");
}

void TRptTotalTaxState::CarregarDocumentos() {
  TTotaisImposto::CarregarDocumentos();
  if (FTipoImposto != SubTribut) return;
  // The ICMS lines fetched along with substitution tax must not print as documents; ValoresDaLinha
  // adds ICMS through FICMS instead.
  cdsLinhas.SetFilter("TIPOIMPOSTO = 13");
  FICMS.Abrir(ADM, "Imp");
}

// --- Texts ---

std::string TRptTotalTaxState::DescricaoChave() { return cdsEstado.FindKey({FTotalChave.Value()}) ? cdsEstado["NOMEESTADO"].AsString() : ""; }

// --- Printing ---

void TRptTotalTaxState::IniciarMovimento() {
  FTotalBrasil = FTotalExterior = {};
  TTotaisImposto::IniciarMovimento();
}

// Prints one totals row with the details that follow it, and leaves cdsTotal on the first row that
// is not such a detail.
void TRptTotalTaxState::ImprimirLinhas() {
  if (!FDetalharOperacao && !FListarTotalContribuinte) return TTotaisImposto::ImprimirLinhas();
  const std::string estado = ValorSubQuebra();
  // Read before the cursor moves. If the first row is itself an operation, there is no total row
  // above it, so the operations that follow are amounts of their own: each gets its own call and
  // is added to the totals.
  const bool com_detalhe = !EhOperacao();
  const TRecTotalImposto valores = LerValores(FTotalValores);
  PreencherValores(valores);
  FImpressora.ImprimirTotalComSeguinte(TNivel::SubQuebra, FDescrSubQuebra);
  Somar(valores);
  cdsTotal.Next();
  const auto detalha = [&] { return (com_detalhe && EhOperacao()) || FTipoRegistro.AsInteger() > 0; };
  for (; !MudouQuebra() && ValorSubQuebra() == estado && detalha(); cdsTotal.Next()) ImprimirDetalheDoEstado();
  Relatorio().ImprimirPendentes();
  // Entries with contributors alone print no detail lines, so their states need no gap.
  if (FDetalharOperacao || !Entradas()) FImpressora.ImprimirLinhaEmBranco();
}

// Such rows repeat amounts of their state and enter no total. They stand on its page.
void TRptTotalTaxState::ImprimirDetalheDoEstado() {
  if (const int registro = FTipoRegistro.AsInteger(); registro > 0) {
    if (Entradas()) return;
    PreencherValores(TTotaisImposto::LerValores(FTotalValores));
    return FImpressora.ImprimirTotalComSeguinte(TNivel::Detalhe, registro == 1 ? "Contribuintes " : "Não Contribuintes ");
  }
  // An operation's amounts stand in the columns of substitution tax, whatever tax is totalled.
  PreencherValores(LerValoresST(FTotalValores));
  RepParams({"RBaseImposto", "RValorImposto"});
  FImpressora.ImprimirTotalComSeguinte(TNivel::Detalhe, DescricaoOperacao(FTotal.CODIGOOPERACAOFIS.AsString()));
}

void TRptTotalTaxState::ImprimirDocumento(const TRecTotalImposto& valores) {
  PreencherValores(valores);
  RepPrintSection(kDocumento);
}

void TRptTotalTaxState::ImprimirTotalPeriodo() {
  // Deducted substitution tax is taken out of the sum before the test: a foreign sum of 120 of
  // which 120 is deducted prints no split. Without foreign amounts the total for Brazil would only
  // repeat the period total.
  if (FTotalExterior.Soma() - FTotalExterior[ValorSTDeduzido] > Currency()) {
    ImprimirTotal(FTotalBrasil, TNivel::Movimento, "Total no Brasil");
    ImprimirTotal(FTotalExterior, TNivel::Movimento, "Total no Exterior");
  }
  TTotaisImposto::ImprimirTotalPeriodo();
}

// --- Amounts ---

TRecTotalImposto TRptTotalTaxState::LerValores(const TMapValoresImposto& linha) const {
  return FTipoImposto == SubTribut ? LerValoresST(linha) : TTotaisImposto::LerValores(linha);
}

TRecTotalImposto TRptTotalTaxState::ValoresDaLinha() {
  TRecTotalImposto valores = LerValores(FLinhaValores);
  // Relies on CarregarDocumentos having opened FICMS. The ICMS belongs to the current line by
  // origin, CFOP, document and rate.
  if (FTipoImposto == SubTribut)
    valores += FICMS.Contar({FTotal.ORIGEM.Value(), FLinha.CODIGOCFOP.Value(), FLinha.CHAVELCTOFIS.Value(), FLinha.ALIQIMPOSTO.Value()});
  return valores;
}

void TRptTotalTaxState::Somar(const TRecTotalImposto& valores) {
  // The split comes on top of the usual totals. Only the key EX counts as foreign: SP with 100 and
  // EX with 20 make ImprimirTotalPeriodo print both parts.
  TTotaisImposto::Somar(valores);
  (FTotalChave.AsString() == "EX" ? FTotalExterior : FTotalBrasil) += valores;
}

ReportClass<TRptTotalTaxState> FClassDll;

}  // namespace RptTotalTaxState
