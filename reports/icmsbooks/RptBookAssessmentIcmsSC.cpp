// ICMS assessment book of Santa Catarina.
#include "reports/icmsbooks/icmsassessment.h"
#include "reports/icmsbooks/statetables.h"
#include "reports/shared/columns.h"

namespace RptBookAssessmentIcmsSC {

// Adds three things to the common assessment book: complementary information, a statement that
// depends on the regime, and the state's own substitution tax taken from the TkTaxDPGerarDIME
// provider. ListarInfoCompl prints the first two in that order, and the statement checks whether
// the first left a heading it can share. TemSubTributNoEstado runs the provider and
// ImprimirSubTributNoEstado prints its result, so the question must come before the printing.
constexpr int kTituloCompl = 20, kLinhaCompl = 21, kFimCompl = 22;

// What a line of complementary information shows, by operation.
struct TCampoCompl {
  int Operacao;
  const char* Valor;
  const char* Coluna;
  TForma Forma;
};
// Each row sends one column of an operation to one parameter of the line: 693 puts its text into
// pData, 694 its amount into pValor. An operation without a row here, such as 695, is read but
// prints nothing.
constexpr TCampoCompl kCamposCompl[] = {{690, "pOrigem", "VALORTEXTO", TForma::Texto},
                                        {691, "pNumero", "VALORTEXTO", TForma::Texto},
                                        {693, "pData", "VALORTEXTO", TForma::Texto},
                                        {694, "pValor", "VALORTOTAL", TForma::Valor}};

// The statement that a regime asks for, with the operations in it.
struct TDemonstrativoRegime {
  int Regime;
  const char* Titulo;
  int Primeira, Ultima;
};
// The regimes are distinct, so at most one statement is printed for a period; a regime that is not
// listed has none.
constexpr TDemonstrativoRegime kDemonstrativos[] = {{1, "DEMONSTRATIVO DO REGIME SIMPLES", 600, 608},
                                                    {3, "DEMONSTRATIVO DO REGIME DE ESTIMATIVA FISCAL", 620, 626},
                                                    {7, "DEMONSTRATIVO DO REGIME DE BARES E RESTAURANTES", 610, 616}};

class TRptBookAssessmentIcmsSC : public TLivroApuracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsSC(TnrwReport& report)
      : TLivroApuracaoICMS(report, {.ListarPessoas = true, .ObservacaoLivre = 90, .SubTributPropria = true},
                           {.PerguntarNaNuvem = false, .CortarFim = true}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  void PrepararResumo(TnClientDataSet& resumo) override;
  void ListarInfoCompl() override;
  bool TemSubTributNoEstado() override;
  void ImprimirSubTributNoEstado(const std::string& titulo) override;

  void ImprimirInfoCompl();
  void PreencherCompl() const;
  void ImprimirDemonstrativo(const TDemonstrativoRegime& demonstrativo);

  TTotaisICMS curInfoCompl;
  TOpcaoICMS FOpcao;
  TnDMPowerParam FDMSubstTribSC{"TkTaxDPGerarDIME"};
};

void TRptBookAssessmentIcmsSC::LerParametros() {
  TLivroApuracaoICMS::LerParametros();
  FOpcao.SetEstado(FEstado);
  curInfoCompl.SetEstado(FEstado, "SEQ >= 1000 and CODIGOOPERACAOFIS between 690 and 695");
}

// --- Assessment ---

// The first detail under these operations says what they are.
void TRptBookAssessmentIcmsSC::PrepararResumo(TnClientDataSet& resumo) {
  // Limits the pass to the first detail of each of the three classes. The field changed below is
  // not part of the filter, so a row does not drop out while it is being edited.
  resumo.SetFilter("CLASSIF in (571, 572, 573) and SEQUENCIA = 1");
  for (resumo.First(); !resumo.Eof(); resumo.Next()) {
    resumo.Edit();
    // The text is looked up under the class instead of the row's own code: a row with CLASSIF 572
    // gets the description of operation 572.
    resumo["DESCROPERACAOFIS"].SetValue(
        PegarValorCampo("OPERACAOFIS", "DESCROPERACAOFIS", "CODIGOOPERACAOFIS = " + ValorParaSQL(resumo["CLASSIF"].AsInteger())).AsString());
    resumo.Post();
  }
  // Lifted again so that the summary is listed with its other rows too.
  resumo.SetFilter("");
}

// --- Complementary information, and the statement of the regime in force ---

void TRptBookAssessmentIcmsSC::ListarInfoCompl() {
  curInfoCompl.Executar(Chave(FPeriodo.Apurado));
  if (!curInfoCompl.IsEmpty()) ImprimirInfoCompl();
  FOpcao.Carregar(FCodigoEmpresa, FCodigoEstab, std::min(FPeriodo.Ativo.Final, FDataFinal));
  for (const TDemonstrativoRegime& demonstrativo : kDemonstrativos)
    if (demonstrativo.Regime == FOpcao.Regime()) ImprimirDemonstrativo(demonstrativo);
}

void TRptBookAssessmentIcmsSC::ImprimirInfoCompl() {
  QuebrarSeNaoCouber({{kTituloCompl}, {ModoGrafico() ? kMedida : kLinhaCompl}});
  FTitulos.Imprimir({{kTituloCompl}});
  while (!curInfoCompl.Eof()) {
    // Named afresh for each entry, because an entry may lack some of the four operations and must
    // not show the values of the one before.
    RepParams({"pOrigem", "pNumero", "pData", "pValor"});
    // The rows of an entry fill one printed line together. The condition moves the cursor, so the
    // outer loop has no Next of its own.
    do PreencherCompl();
    while (curInfoCompl.NaMesmaEntrada());
    if (ModoGrafico()) QuebrarSeNaoCouber({{kMedida}}, kFimCompl);
    RepPrintSection(kLinhaCompl);
  }
  if (ModoGrafico()) ImprimirSeCouber(kFimCompl);
}

void TRptBookAssessmentIcmsSC::PreencherCompl() const {
  for (const auto& [operacao, valor, coluna, forma] : kCamposCompl)
    if (operacao == curInfoCompl["CODIGOOPERACAOFIS"].AsInteger()) RepParam(valor, TextoDaColuna(curInfoCompl[coluna], forma));
}

void TRptBookAssessmentIcmsSC::ImprimirDemonstrativo(const TDemonstrativoRegime& demonstrativo) {
  TnClientDataSet& totais = FDMTotalICMS->FindComponent("cdsTotalICMS");
  if (!totais.Active()) return;
  // Index and filter stay set on the shared dataset afterwards; the loop below relies on them for
  // the order and the range of the lines.
  totais.SetIndexFieldNames("CODIGOOPERACAOFIS");
  totais.SetFilter(Format("CodigoOperacaoFis >= %d and CodigoOperacaoFis <= %d", {demonstrativo.Primeira, demonstrativo.Ultima}));
  if (totais.IsEmpty()) return;

  RepParam("pTipoResumo", "I N F O R M A Ç Õ E S   C O M P L E M E N T A R E S");
  // Ends the repetition of the earlier headings before a break can happen, so that they do not
  // come back on top of a new page for this block.
  FTitulos.Encerrar();
  // Keeps the heading, the title line and a first line of values together with the end of the
  // block.
  QuebrarSeNaoCouber({{kTituloBloco}, {kLinhaBloco, 2}, {kFimBloco}});
  if (curInfoCompl.IsEmpty() || Relatorio().FimPaginaPendente()) RepPrintSection(kTituloBloco);  // else the block above has its title
  FTitulos.Repetir({{kTituloBloco}});
  TnpqLabel rotulo = Relatorio().LabelByName("etiDescricao");
  // Bold is for the title line alone and is taken back right after it, since the lines of values
  // use the same label.
  if (ModoGrafico()) rotulo.SetBold(true);
  ImprimirLinhaBloco(demonstrativo.Titulo, "Valor", "");
  if (ModoGrafico()) rotulo.SetBold(false);
  ImprimirSeCouber(kFimBloco);
  for (totais.First(); !totais.Eof(); totais.Next()) {
    if (ModoGrafico()) QuebrarSeNaoCouber({{kMedida}}, kFimBloco);
    const std::string classif = totais["ClassifOperacaoFis"].AsString();
    // Takes the last three characters as the number: 1605 gives 605, and a shorter 12 starts at
    // position 1 and prints as 012. The characters must be digits for StrToInt.
    const int numero = StrToInt(Copy(classif, std::max(Length(classif) - 2, 1), 3));
    ImprimirLinhaBloco(Format("%.3d - %s", {numero, totais["DescrOperacaoFis"].AsString()}), Dinheiro(totais["ValorTotal"].AsFloat()), "");
  }
  if (ModoGrafico()) ImprimirSeCouber(kFimBloco);
}

// --- Substitution tax of the state itself, as its return declares it ---

bool TRptBookAssessmentIcmsSC::TemSubTributNoEstado() {
  FDMSubstTribSC.Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado.Inicial);
  TnClientDataSet& quadro = FDMSubstTribSC.FindComponent("cdsQuadro11");
  if (!quadro.Active()) return false;
  // The filter serves the question alone. It is removed before the return, because the printing
  // walks the same dataset and needs the headings and the lines without an amount as well.
  quadro.SetFilter("VALOR > 0");
  const bool tem_imposto = !quadro.IsEmpty();
  quadro.SetFilter("");
  return tem_imposto;
}

void TRptBookAssessmentIcmsSC::ImprimirSubTributNoEstado(const std::string& titulo) {
  TnClientDataSet& quadro = FDMSubstTribSC.FindComponent("cdsQuadro11");
  RepParam("pTipoResumo", titulo);
  RepPrintSection(kTituloBloco);
  int numero = 0;
  for (quadro.First(); !quadro.Eof(); quadro.Next()) {
    const std::string descricao = quadro["DESCR"].AsString();
    if (Trim(quadro["SEQ"].AsString()).empty()) {  // a heading among the lines
      AbrirEspacoTributo(2);
      ImprimirLinhaTributo(descricao, "");
    } else {
      ImprimirLinhaTributo(Format("%.2d - %s", {++numero, descricao}), Dinheiro(quadro["VALOR"].AsFloat()));
    }
  }
  ImprimirSeCouber(kFimBloco);
}

ReportClass<TRptBookAssessmentIcmsSC> FClassDll;

}  // namespace RptBookAssessmentIcmsSC
