// ICMS assessment book of Bahia.
#include "reports/icmsbooks/postingsbook.h"

namespace RptBookAssessmentIcmsBA {

// The credit range stands ahead of the debit range although its codes are higher, so the list must
// not be taken as sorted by code.
constexpr TBlocoApuracao kBlocos[] = {
    {{30075, 30100}, "Crédito do Imposto"}, {{30050, 30070}, "Débito do Imposto"}, {{30105, 30120}, "Saldos Apurados"}};

using TPorCodigo = std::map<std::string, TLinhaCFOP>;

// Adds to what earlier calls left in the map; a code met for the first time starts from an empty
// line.
void Somar(TPorCodigo& por_codigo, const TLinhasCFOP& linhas) {
  for (const TLinhaCFOP& linha : linhas) {
    TLinhaCFOP& soma = por_codigo[linha.Codigo];
    soma.Codigo = linha.Codigo;
    // An account that is empty, zero or not a number doesn't replace one found before. Among valid
    // ones the last wins.
    if (StrToIntDef(linha.ContaCtb, 0) > 0) soma.ContaCtb = linha.ContaCtb;
    soma.Total += linha.Total;
  }
}

// A line for each CFOP, under the code and the account of its last sub-code.
TLinhasCFOP Agrupar(const TPorCodigo& por_codigo, TTabelaCFOP& cfops) {
  TLinhasCFOP grupos;
  // Only the last group is compared, which relies on the map's text order to keep the sub-codes of
  // a CFOP next to each other.
  for (const auto& [codigo, linha] : por_codigo) {
    const std::string cfop = QuatroDigitos(codigo);
    if (grupos.empty() || QuatroDigitos(grupos.back().Codigo) != cfop) grupos.push_back({"", cfops.Localizar(cfop).Descricao, "", {}});
    TLinhaCFOP& grupo = grupos.back();
    grupo.Codigo = codigo;
    grupo.ContaCtb = linha.ContaCtb;
    grupo.Total += linha.Total;
  }
  return grupos;
}

class TRptBookAssessmentIcmsBA : public TLivroICMSLancamentos {
 public:
  // The range of the notes runs from the lowest to the highest code in kBlocos, so it spans the
  // three blocks.
  explicit TRptBookAssessmentIcmsBA(TnrwReport& report)
      : TLivroICMSLancamentos(report, {.Estado = "BA",
                                       .Provedor = "TkTaxDPGerarICMSBA",
                                       .DescricaoLivre = 40,
                                       .PaginaSemLinhas = true,
                                       .Notas = {.Linhas = {{{30050, 30120}}}}}) {}
  std::string Versao() const override { return "[versao: 1.1.99.0]"; }

 private:
  TMovimentoCFOP LerMovimento() override;
  void ImprimirApuracao() override {
    ListarBlocosNumerados(FDM.FindComponent("cdsQuadro14"), "Ordem", kBlocos);
    ListarImpostoRecolher("cdsICMSRecolher", "Valor", true);
  }
};

// The postings are read ten days at a time. A line has what its CFOP moved in all of them.
TMovimentoCFOP TRptBookAssessmentIcmsBA::LerMovimento() {
  // The sums and the CFOP table live outside the loop because they gather over all periods;
  // Agrupar needs the descriptions only after the last one.
  TPorCodigo entradas, saidas;
  TTabelaCFOP cfops;
  TnClientDataSet periodos = GerarDataPeriodo(FPeriodo.Apurado.Inicial, FPeriodo.Apurado.Final, TPeriodicidade::Decendio);
  for (; !periodos.Eof(); periodos.Next()) {
    const TMovimentoCFOP movimento = LerDias({periodos["DataInicial"].AsDateTime(), periodos["DataFinal"].AsDateTime()});
    cfops.Incluir(FDMFisco.FindComponent("cdsCFOP"));
    Somar(entradas, movimento.Entradas);
    Somar(saidas, movimento.Saidas);
  }
  return {Agrupar(entradas, cfops), Agrupar(saidas, cfops)};
}

ReportClass<TRptBookAssessmentIcmsBA> FClassDll;

}  // namespace RptBookAssessmentIcmsBA
