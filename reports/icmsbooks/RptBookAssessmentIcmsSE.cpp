// ICMS assessment book of Sergipe.
#include "reports/icmsbooks/statedebits.h"
#include "reports/icmsbooks/subtotalsbook.h"

namespace RptBookAssessmentIcmsSE {

// A block of the assessment: its lines, and the details that stand under the line of their operation.
struct TQuadro {
  // The two names are looked up in FDM when the block prints, so they must match the datasets
  // there.
  const char* Linhas;
  const char* Detalhes;
  const char* Titulo;
};
// The blocks print in this order.
constexpr TQuadro kQuadros[] = {{"cdsDebitosImposto", "cdsDebitosImpostoDet", "DÉBITO DO IMPOSTO"},
                                {"cdsCreditosImposto", "cdsCreditosImpostoDet", "CRÉDITO DO IMPOSTO"},
                                {"cdsSaldo", "cdsSaldoDet", "APURAÇÃO DO SALDO"}};

// Movement and summary share the heading parameter pTituloCab, so each part sets it before it
// prints anything.
class TRptBookAssessmentIcmsSE : public TLivroICMSSubtotais {
 public:
  explicit TRptBookAssessmentIcmsSE(TnrwReport& report)
      : TLivroICMSSubtotais(
            report, {.Estado = "SE", .Provedor = "TkTaxDPGerarICMSSE", .DescricaoLivre = 0, .Colunas = {.Valores = {"pTexto", "pValor", "pSeq"}}},
            ".000") {}
  std::string Versao() const override { return "[versao: 1.1.141.0]"; }

 private:
  void ImprimirMovimento() override {
    RepParam("pTituloCab", "R E G I S T R O   D E   A P U R A Ç Ã O   D O   I C M S - S E");
    TLivroICMSSubtotais::ImprimirMovimento();
  }
  void ImprimirApuracao() override;
  void ImprimirQuadro(const TQuadro& quadro);
  void ImprimirLinha(const TnClientDataSet& linha, bool detalhe) const;
  void ListarDebitosEstaduais();
  // Prints nothing at this step: the tax to pay is already listed at the end of ImprimirApuracao.
  void ImprimirTributos() override {}

  // A member because the callback in ListarDebitosEstaduais reads the row through it; it is loaded
  // anew for each summary.
  TDebitosEstaduais cdsDebitosEstaduais;
};

void TRptBookAssessmentIcmsSE::ImprimirApuracao() {
  RepParam("pTituloCab", "R E S U M O   D A   A P U R A Ç Ã O   D O   I C M S - S E");
  for (const TQuadro& quadro : kQuadros) ImprimirQuadro(quadro);
  ListarDebitosEstaduais();
}

void TRptBookAssessmentIcmsSE::ImprimirQuadro(const TQuadro& quadro) {
  TnClientDataSet& linhas = FDM.FindComponent(quadro.Linhas);
  TnClientDataSet& detalhes = FDM.FindComponent(quadro.Detalhes);
  // A block without lines leaves no title and no closing section, even if its details have rows.
  if (linhas.IsEmpty()) return;
  // SetRange below works on the index fields, so the details have to be indexed by operation
  // before the loop. Where they are not open, the lines print alone.
  if (detalhes.Active()) detalhes.SetIndexFieldNames("CODIGOOPERACAOFIS");
  // ImprimirLinha leaves the number of the last line in pSeq; it is cleared so that it is not
  // still set when the next title prints.
  RepParam("pSeq", "");
  ImprimirCabecalhoResumo(quadro.Titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    ImprimirLinha(linhas, false);
    if (!detalhes.Active()) continue;
    detalhes.SetRange({linhas["CODIGOOPERACAOFIS"].AsInteger()});
    for (detalhes.First(); !detalhes.Eof(); detalhes.Next()) ImprimirLinha(detalhes, true);
  }
  ImprimirSeCouber(kFimBloco);
}

// The amounts of details stand in the auxiliary column.
void TRptBookAssessmentIcmsSE::ImprimirLinha(const TnClientDataSet& linha, bool detalhe) const {
  const std::string valor = Dinheiro(linha["VALOR"].AsFloat());
  // Has to be set before ImprimirLinhaBloco prints the section.
  RepParam("pSeq", linha["SEQ"].AsString());
  ImprimirLinhaBloco(linha["DESCROPERACAOFIS"].AsString(), detalhe ? "" : valor, detalhe ? valor : "");
}

// A tax shows the first four of its seven digits.
void TRptBookAssessmentIcmsSE::ListarDebitosEstaduais() {
  cdsDebitosEstaduais.Carregar(FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado, "FI-ICMSSE2016");
  // The callback reads the current row of the dataset, so it fills the parameters for the debit on
  // which the list stands.
  ListarImpostoRecolher(cdsDebitosEstaduais, [this] {
    // Zeros fill the code up to seven digits before it is cut: 14400 becomes 0014400 and shows
    // 0014. Without them it would show 1440.
    RepParam("pNumero", Copy(PreencherEsquerda(cdsDebitosEstaduais["CODIGOIMPOSTO"].AsString(), 7, "0"), 1, 4));
    RepParam("pData", TextoDaColuna(cdsDebitosEstaduais["DATAVENCIMENTO"], TForma::Data));
    RepParam("pValorInf", Dinheiro(cdsDebitosEstaduais["VALORDEBITO"].AsFloat()));
  });
}

ReportClass<TRptBookAssessmentIcmsSE> FClassDll;

}  // namespace RptBookAssessmentIcmsSE
