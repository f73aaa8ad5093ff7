// ICMS assessment book of Rondônia.
#include "reports/icmsbooks/stateicmsbook.h"

namespace RptBookAssessmentIcmsRO {

// Builds the entries and the exits from three datasets each, one for each origin or destination,
// and prints the assessment as numbered blocks of operations followed by the state debits.
// LerMovimento joins the datasets through LerOrigens, and ImprimirApuracao cuts cdsApuracao into
// the ranges of kBlocos.
constexpr const char* kEntradas[] = {"cdsEntEstado", "cdsEntOutEstado", "cdsEntExterior"};
constexpr const char* kSaidas[] = {"cdsSaiEstado", "cdsSaiOutEstado", "cdsSaiExterior"};

// These ranges serve both the blocks and the notes, so changing one moves the lines of a block and
// its notes together.
constexpr TFaixa kDebitos{27030, 27045}, kCreditos{27000, 27025};
constexpr TBlocoApuracao kBlocos[] = {{kDebitos, "Débito do Imposto"}, {kCreditos, "Crédito do Imposto"}, {{27050, 27070}, "Saldos Apurados"}};

// The lines of other credits and other debits have the notes of operations of their own.
const TConfigNotas kNotas{.Linhas = {{{27005, 27005}, {27095, 27105}}, {{27035, 27035}, {27110, 27120}}, {kCreditos}, {kDebitos}}};

class TRptBookAssessmentIcmsRO : public TLivroICMSEstado {
 public:
  explicit TRptBookAssessmentIcmsRO(TnrwReport& report)
      : TLivroICMSEstado(report, {.Estado = "RO", .Provedor = "TkTaxDPGerarICMSRO", .PaginaSemLinhas = true, .Notas = kNotas, .LinhaLivre = 105}) {}
  std::string Versao() const override { return "[versao: 1.1.99.0]"; }

 private:
  TMovimentoCFOP LerMovimento() override { return {LerOrigens(kEntradas), LerOrigens(kSaidas)}; }
  TLinhasCFOP LerOrigens(std::span<const char* const> origens);
  void ImprimirApuracao() override {
    ListarBlocosNumerados(FDM.FindComponent("cdsApuracao"), "SEQ", kBlocos);
    ListarImpostoRecolher("cdsDebitosEst");
  }
};

// Appends the lines in the order of the given names, so those of the state come before those of
// other states and of abroad. Nothing here merges a code that occurs in two of them.
TLinhasCFOP TRptBookAssessmentIcmsRO::LerOrigens(std::span<const char* const> origens) {
  TLinhasCFOP linhas;
  for (const char* origem : origens) {
    const TLinhasCFOP da_origem = LerLinhasDescritas(
        origem, {.Codigo = "CFOP", .Valores = {"VALORCONTABIL", "BASECALCULO", "VALORIMPOSTO", "ISENTAS", "OUTRAS"}, .Linha = TColunasCFOP::PorCFOP});
    linhas.insert(linhas.end(), da_origem.begin(), da_origem.end());
  }
  // Codes are formatted after the three reads, in one pass over the joined list.
  for (TLinhaCFOP& linha : linhas) linha.Codigo = FormatarCFOP(linha.Codigo);
  return linhas;
}

ReportClass<TRptBookAssessmentIcmsRO> FClassDll;

}  // namespace RptBookAssessmentIcmsRO
