// Exits by customer and establishment, with the credit that a rate of the user's gives on each total.
#include "reports/shared/taxtotals.h"

namespace RptTransferOfCredit {

// TTotaisImposto does the totalling. The overrides here fix its choices, adjust the columns and
// supply the texts and values of each line.
class TRptTransferOfCredit : public TTotaisImposto {
 public:
  explicit TRptTransferOfCredit(TnrwReport& report) : TTotaisImposto(report, {.tipo_total = "5", .coluna = "CODIGOPESSOA"}) {}
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }

 private:
  void LerParametros() override;
  void AjustarColunas() override;
  void PrepararProvedor() override;
  std::string OrdemDocumentos() const override { return FOrdenar == 1 ? "DATALCTOFIS" : "CHAVELCTOFIS"; }
  void IniciarMovimento() override;
  TTextosQuebra DescreverQuebra() override;
  void PreencherValores(const TRecTotalImposto& valores) const override;

  // Refers into ADM, which comes from the base class and so exists before this member is
  // initialized.
  TnClientDataSet& cdsPessoa = ADM.FindComponent("cdsPessoa");
};

void TRptTransferOfCredit::LerParametros() {
  const bool diferimento = RepParam("pOpcao") == "1";
  RepParam("RDiferimento1", diferimento ? "X" : " ");
  RepParam("RDiferimento2", diferimento ? " " : "X");
  LerPeriodoCompleto();
  LerModelo();
  // Every other model falls back to Sintetico, and every other break to PorChave, so later code
  // can test for one value and treat the rest as its opposite.
  if (FModelo != Detalhado) FModelo = Sintetico;
  if (FQuebra != PorFilial) FQuebra = PorChave;
  FQuebraPorMovimento = RepParamBoolean("pQuebraPorMovimento");
  LerImposto();
  LerFilial();
}

void TRptTransferOfCredit::AjustarColunas() {
  AjustarNrLcto();
  MostrarObjetos({"etiDataLctoFis", "etiNumeroNF", "etiSerieNF"}, FModelo == Detalhado);
}

void TRptTransferOfCredit::PrepararProvedor() {
  // The base goes first, so that the parameters below stand over what it sets under the same
  // names.
  TTotaisImposto::PrepararProvedor();
  ADM.SetParam("pSaida", 1);
  ADM.SetParam("pEntrada", 0);
  ADM.SetParam("pCodigoPessoa", RepParam("pCodigoPessoa"));
  ADM.SetParam("pListarAgropecuario", RepParamInteger("pListarAgropecuario"));
  ADM.SetParam("pListarDadosPessoa", 1);
  // DescreverQuebra looks customers up with FindKey, which searches by this index.
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
}

// There are exits alone, which need no heading.
void TRptTransferOfCredit::IniciarMovimento() {
  FTipo = FTotal.ORIGEM.AsString();
  FOldValor.reset();
  FTotalPeriodo = {};
}

TTotaisImposto::TTextosQuebra TRptTransferOfCredit::DescreverQuebra() {
  TTextosQuebra textos = TTotaisImposto::DescreverQuebra();
  // A customer that isn't found gets an empty name, but the line still prints with its code.
  const bool achou = cdsPessoa.FindKey({FTotalChave.Value()});
  const std::string nome = achou ? cdsPessoa["NOMEPESSOA"].AsString() : "", codigo = FTotalChave.AsString() + "  ";
  // By establishment, each customer is a line. Otherwise the customer is the break, and the line's
  // own text stays as the base gave it.
  if (FQuebra == PorFilial) {
    textos.linha = codigo + nome;
    textos.total_linha = "Total " + nome;
    return textos;
  }
  textos.total_linha = "Total " + Filial().Apelido;
  textos.quebra = "Cliente: " + codigo + nome;
  // Taken before the registration numbers are added to the break's text, so the total line doesn't
  // repeat them.
  textos.total = "Total " + textos.quebra;
  // Needs achou, as the registration fields are read from the row that FindKey found.
  if (FModelo == Detalhado && achou)
    textos.quebra += " - Inscr. Federal: " + FormatarInscrFederal(cdsPessoa["TIPOINSCR"], cdsPessoa["INSCRFEDERAL"]) +
                     " - Inscr. Estadual: " + FormatarInscricaoEstadual(cdsPessoa["INSCRESTAD"].AsString());
  return textos;
}

void TRptTransferOfCredit::PreencherValores(const TRecTotalImposto& valores) const {
  const double aliquota = StrToFloat(RepParam("pAliquota"));
  RepParam("RValorContabil", Dinheiro(valores[ValorContabil]));
  RepParam("RAliquota", Dinheiro(aliquota));
  // The rate is a percentage: 5000 at 12 gives 600. Totals get their credit from their own amount,
  // not from adding up the lines' credits.
  RepParam("RTotalCalculado", Dinheiro(aliquota * valores[ValorContabil].AsFloat() / 100));
}

ReportClass<TRptTransferOfCredit> FClassDll;

}  // namespace RptTransferOfCredit
