// ICMS assessment book of Amapá, from the state's return (DIAP).
#include "reports/icmsbooks/returnbook.h"

namespace RptBookAssessmentIcmsAP {

// Both cdsEntradas and cdsSaidas are read through these names, so the two datasets must share
// them.
const TColunasCFOP kColunas{.Codigo = "CODIGOCFOP",
                            .Valores = {"VALORCONTABILIMPOSTO", "BASECALCULOIMPOSTO", "VALORIMPOSTO", "ISENTASIMPOSTO", "OUTRASIMPOSTO"},
                            .Descricao = "DESCRCFOP",
                            .ContaCtb = "CODCONTABIL",
                            .Linha = TColunasCFOP::PorCodigo};

// Pairs each field of cdsRecolhimento with the report parameter it fills. Only the description is
// marked as text; the others keep the default form of TColuna.
constexpr TColuna kColunasRecolhimento[] = {{"Descr", "pDetalhamento", TForma::Texto}, {"ValNormal", "pNormal"},
                                            {"ValImportacao", "pImportacao"},          {"ValDifAliqImob", "pDifAliqImob"},
                                            {"ValDifAliqMat", "pDifAliqMater"},        {"ValSubsTrib", "pSubsTribut"}};

// The options given to the base class choose the provider and the layout. The class itself adds
// the date checks and prints its blocks from the provider's datasets.
class TRptBookAssessmentIcmsAP : public TLivroDeclaracaoICMS {
 public:
  explicit TRptBookAssessmentIcmsAP(TnrwReport& report)
      : TLivroDeclaracaoICMS(report,
                             {.Estado = "AP",
                              .Provedor = "TkTaxDPGerarDIAP",
                              .PodeFaltar = true,
                              .LayoutTexto = true,
                              .DescricaoLivre = 38,
                              .LinhaEmBranco = TGradeCFOP::TEmBranco::AposTotalDaOrigem,
                              .OrdemDifal = "SIGLAESTADO;CODIGO"},
                             {.DatasAntesDaPergunta = true, .ErroDatas = "A Data Final deve ser maior que a Data Inicial"}) {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void ValidarParametros() override;
  void ImprimirBlocos() override;
  void ImprimirMovimento();
  void ImprimirApuracao();
  void ImprimirInfoCompl();
};

void TRptBookAssessmentIcmsAP::ValidarParametros() {
  // Empty dates stop here with a message of their own, before the base class validates the rest.
  if (!FDataInicial) throw Exception("Data inicial inválida!");
  if (!FDataFinal) throw Exception("Data Final inválida!");
  TLivroDeclaracaoICMS::ValidarParametros();
}

void TRptBookAssessmentIcmsAP::ImprimirBlocos() {
  ImprimirMovimento();
  ImprimirApuracao();
  ImprimirInfoCompl();
}

void TRptBookAssessmentIcmsAP::ImprimirMovimento() {
  const TLinhasCFOP entradas = LerLinhas(FDM->FindComponent("cdsEntradas"), kColunas), saidas = LerLinhas(FDM->FindComponent("cdsSaidas"), kColunas);
  // This return leaves only the movement: ImprimirBlocos still goes on to the assessment and the
  // table after it.
  if (entradas.empty() && saidas.empty()) return ImprimirMesSemMovimento();
  if (!entradas.empty()) {
    ImprimirGrade(FDeclaracao.Entradas, entradas);
    SepararGrades(true);
  }
  if (!saidas.empty()) {
    ImprimirGrade(FDeclaracao.Saidas, saidas);
    // The closing section may be left out for want of room, but the page ends either way.
    ImprimirSeCouber(kFim);
    RepEndOfPage(true);
  }
}

void TRptBookAssessmentIcmsAP::ImprimirApuracao() {
  constexpr const char* kTitulos[] = {"D É B I T O  D O  I M P O S T O", "C R É D I T O  D O  I M P O S T O", "A P U R A Ç Ã O  D O S  S A L D O S"};
  constexpr int kPrimeiroTipo = 2;
  RepParam("pTipoMovimento", "");
  // Taken by reference, so the filter set below stays on the provider's own dataset.
  TnClientDataSet& apuracao = FDM->FindComponent("cdsApuracao");
  // The types of its rows tell their block; those of type 1 are no lines of the book.
  apuracao.SetFilter("Tipo <> 1");
  // 0 means that no block is open yet, so the first row opens one without closing another.
  int bloco = 0;
  for (apuracao.First(); !apuracao.Eof(); apuracao.Next()) {
    const int tipo = apuracao["Tipo"].AsInteger();
    // Rows of a type must stand together, since each change opens a block: types 2, 2, 3 give two
    // titles, but 2, 3, 2 would give three.
    if (tipo != bloco) {
      if (bloco > 0) ImprimirSeCouber(Secoes().FimBloco);
      // Type 2 gives number 1, the debit title, and type 4 gives number 3, the balances.
      ImprimirTituloBloco(TextoPorNumero(kTitulos, tipo - kPrimeiroTipo + 1));
      bloco = tipo;
    }
    ImprimirLinhaBloco(apuracao["Descr"].AsString(), Dinheiro(apuracao["Valor"].AsFloat()), IntToStr(tipo));
  }
  // The loop closes a block only when another begins, so the last one is left for here.
  FecharBlocos();
}

void TRptBookAssessmentIcmsAP::ImprimirInfoCompl() {
  TnClientDataSet& recolhimento = FDM->FindComponent("cdsRecolhimento");
  if (recolhimento.IsEmpty()) return ImprimirSeCouber(Secoes().TituloTabela);
  // Room is asked for the title and one line together, so that the title isn't parted from its
  // first line.
  QuebrarSeNaoCouber({{Secoes().TituloTabela}, {Secoes().LinhaTabela}});
  RepPrintSection(Secoes().TituloTabela);
  for (recolhimento.First(); !recolhimento.Eof(); recolhimento.Next()) {
    PreencherValores(*this, recolhimento, kColunasRecolhimento);
    RepPrintSection(Secoes().LinhaTabela);
  }
}

ReportClass<TRptBookAssessmentIcmsAP> FClassDll;

}  // namespace RptBookAssessmentIcmsAP
