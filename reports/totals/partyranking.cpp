/*
 * Ranks the parties of a company, or of one establishment, by amount and prints the largest with
 * their total. LerParametros checks the input and hands the provider what stays the same
 * throughout; ImprimirEmpresa then sets the establishments, runs the provider and prints what
 * cdsDados holds. The total sums the printed lines alone, not the whole movement.
 */
#include "reports/totals/partyranking.h"

#include "platform/apphelpers/parties.h"

constexpr int kLinha = 9;

void TMaioresPessoas::DoParamChange(TObject*, TnpqParamItem&) {
  TnpqPowerParam& form = Relatorio().GetParams();
  form.EdEnabledField("pCodigoCont", form.EdFindFieldControl("pAssinCont").GetAsString() == "1");
}

void TMaioresPessoas::LerParametros() {
  TDemonstrativoAssinado::LerParametros();
  LerPeriodo("A data inicial deve ser inferior a data final.");
  FNumMaxPessoas = RepParamInteger("pNumMaxPessoa");
  // Only zero stops here: a negative number becomes 1 in the loop of ImprimirEmpresa.
  if (FNumMaxPessoas == 0) throw Exception("Informe o número máximo de pessoa.");
  AjustarCabecalho();
  RepParam("RTipoPessoa", FConfig.Titulo);
  FDM.SetParam("pDataInicial", FDataInicial);
  FDM.SetParam("pDataFinal", FDataFinal);
  FDM.SetParam(FConfig.Tipo, RepParam(FConfig.Tipo));
}

// The company's name stands beside its logo.
void TMaioresPessoas::AjustarCabecalho() const {
  constexpr int kMargem = 30, kLogotipo = 96, kDireita = 546;
  const bool logotipo = RepParamBoolean("pIncluirLogo");
  Relatorio().LabelByName("etiLogotipo").SetVisible(logotipo);
  // With the logo the name begins at 126 and is 420 wide, without it at 30 and 516.
  const int esquerda = kMargem + (logotipo ? kLogotipo : 0);
  for (const auto nome : {"etiNomeEmpresa", "etiInscrFed"}) {
    Relatorio().LabelByName(nome).SetLeft(esquerda);
    Relatorio().LabelByName(nome).SetWidth(kDireita - esquerda);
  }
}

void TMaioresPessoas::ImprimirEmpresa() {
  FDM.SetEstab(FCodigoEmpresa, FConfig.PorEstab ? IntToStr(FCodigoEstab) : RepParam("pCodigoEstab"));
  FDM.Executar();
  if (cdsDados.IsEmpty() && !FConfig.PorEstab) return;

  // RecNo counts in this order, so it must be set before the loop cuts the ranking off.
  cdsDados.SetIndexFieldNames("ValorFat", "ValorFat");
  TnUtilPessoa pessoas;
  Currency total;
  // The largest one always prints.
  for (cdsDados.First(); !cdsDados.Eof() && cdsDados.RecNo() <= std::max(FNumMaxPessoas, 1); cdsDados.Next()) {
    if (!pessoas.EncontrarPessoaPorCodigo(cdsDados["CodigoPessoa"].AsInteger())) continue;
    const Currency valor = cdsDados["ValorFat"].AsCurrency();
    ImprimirLinha(pessoas.GetValorCampo("NOMEPESSOA").AsString(),
                  FormatarInscrFederal(pessoas.GetValorCampo("TIPOINSCR"), pessoas.GetValorCampo("INSCRFEDERAL")), Dinheiro(valor));
    total += valor;
  }
  if (Relatorio().FimPaginaPendente() || Relatorio().CanPrintSection(kLinha)) ImprimirLinha("", "", "");
  // This must come before the total, the line that has to share a page with the signatures.
  if (TemDados() && AssinaturasSeguem()) ReservarAssinaturas(kLinha);
  ImprimirLinha(FConfig.TextoTotal, "", Dinheiro(total));
}

bool TMaioresPessoas::AssinaturasSeguem() const {
  if (FConfig.PorEstab) return true;
  TnClientDataSet& selecao = DataSetSelecao();
  // The walk goes on from this selection, so its row is restored below. With two successive rows
  // of company 5, the first gives false and the second true.
  const int atual = selecao.GetBookmark();
  selecao.Next();
  const bool seguem = selecao.Eof() || selecao["CODIGOEMPRESA"].AsInteger() != FCodigoEmpresa;
  selecao.GotoBookmark(atual);
  return seguem;
}

void TMaioresPessoas::ImprimirLinha(const std::string& nome, const std::string& inscricao, const std::string& valor) const {
  RepParam("RNome", nome);
  RepParam("RInscrFederal", inscricao);
  RepParam("RValor", valor);
  RepPrintSection(kLinha);
}
