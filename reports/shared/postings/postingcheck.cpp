/*
 * Prints the postings that a check run generates, with a total for each company. ImprimirEmpresas
 * walks the selection and calls ImprimirEstabelecimento for each row; GerarLctos and LctosGerados
 * serve to run a provider for that row and to read its result. ImprimirLinha counts into FTotal,
 * which ImprimirTotalEmpresa prints and clears. LerParametros has to set the period first.
 */
#include "reports/shared/postings/postingcheck.h"

namespace {

constexpr int kLcto = 8, kTituloTotal = 10, kRegraTotal = 11, kTotal = 12, kEmpresa = 13, kTitulos = 14;

}  // namespace

// Goes through a number to drop leading zeros: "0012" gives "12". A part that isn't a number gives
// "0".
std::string NumeroDaChave(const std::string& chave, int inicio, int tamanho) {
  return FloatToStr(StrToFloatDef(Copy(chave, inicio, tamanho), 0));
}

// The table is the last four characters: in a key of 20 they begin at 17.
std::string TabelaDaChave(const std::string& chave) { return NumeroDaChave(chave, Length(chave) - 3, 4); }

void TConferenciaLctos::LerParametros() {
  FDataInicial = RepParamDate("pDataInicial");
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  FDataFinal = RepParamDate("pDataFinal");
  if (!FDataFinal) throw Exception("Data final inválida.");
  if (FDataFinal < FDataInicial) throw Exception("Data inicial deve ser anteior a data final.");
  FConferencia = RepParamBoolean("pConferencia");
}

void TConferenciaLctos::ImprimirEmpresas() {
  // An open parameter form prints again on this instance, also after a print that failed.
  FTotal = {};
  FHistoricos = {};
  TnCabecalhoRelatorio cabecalho(
      Relatorio(),
      {.Secoes = {kEmpresa, kEmpresa}, .SecaoTitulos = kTitulos, .ImpressaoIndividual = true});
  // The handler refers to the local cabecalho, so it must not outlive this call.
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&](int secao) {
    if (secao == 1) cabecalho.ImpressaoCabecalho();
  });
  TnClientDataSet& selecao = DataSetSelecao();
  const TField codigo = selecao.FindField("CODIGOEMPRESA"), nome = selecao.FindField("NOMEEMPRESA");
  int empresa_anterior = -1;
  // The loop has no step of its own, because the selection moves on in the middle of the body to
  // look at the next company.
  for (selecao.First(); !selecao.Eof();) {
    const int empresa = codigo.AsInteger();
    // Copied, since the total prints after the selection has left this row.
    const std::string nome_da_empresa = nome.AsString();
    // The accounts are read once for a run of rows of the same company. DescricaoConta searches
    // them.
    if (empresa != empresa_anterior) curPlanoEspec.Executar({empresa});
    empresa_anterior = empresa;
    cabecalho.Executar(empresa);
    ImprimirEstabelecimento();
    Relatorio().CSLShowProgress(selecao);

    selecao.Next();
    // Goes on while the company has more establishments, or when it has no postings and so needs
    // no total.
    if (FTotal.Lctos == 0 || (!selecao.Eof() && codigo.AsInteger() == empresa)) continue;
    ImprimirTotalEmpresa(empresa, nome_da_empresa);
    // The selection has already moved, so the header changes to the next company before the page
    // ends.
    cabecalho.Executar(codigo.AsInteger());
    RepEndOfPage(true);
    Relatorio().SetPageNo(0);
  }
}

// Works on the current row of the selection, so it belongs inside ImprimirEstabelecimento.
void TConferenciaLctos::GerarLctos(TnDMPowerParam& provedor, TDateTime inicio, TDateTime fim) const {
  provedor.SetParam("pIndividual", "0");
  provedor.SetParam("pGravarLctoCtb", "0");
  provedor.SetParam("pConferencia", RepParam("pConferencia"));
  provedor.Executar(DataSetSelecao()["CODIGOEMPRESA"].AsInteger(), DataSetSelecao()["CODIGOESTAB"].AsInteger(), inicio, fim);
}

TnClientDataSet& TConferenciaLctos::LctosGerados() const {
  TnClientDataSet& lctos = PrepararDM("TkTaxDMLctoFisCtb");
  lctos.SetFilter("");
  // Without the parameter the order is 2, by date and then key. Numbers other than 1 and 2 leave
  // the index as it is.
  const int ordem = RepParamInteger("pOrdenacao", 2);
  if (ordem == 1) lctos.SetIndexFieldNames("CHAVEORIGEM;DATALCTOCTB");
  if (ordem == 2) lctos.SetIndexFieldNames("DATALCTOCTB;CHAVEORIGEM");
  return lctos;
}

void TConferenciaLctos::ImprimirLinha(std::initializer_list<std::string> valores) {
  int coluna = 0;
  for (const std::string& valor : valores) RepParam("R" + IntToStr(++coluna), valor);
  RepPrintSection(kLcto);
  ++FTotal.Lctos;
}

// Empty for a side without account, and for an account that the company's plan doesn't have.
std::string TConferenciaLctos::DescricaoConta(const TField& conta) {
  return !conta.IsNull() && curPlanoEspec.FindKey({conta.Value()}) ? curPlanoEspec["DESCRCONTA"].AsString() : "";
}

void TConferenciaLctos::TLado::Somar(double valor) {
  ++Lctos;
  // Rounded at each step, so that the small errors of a double don't add up over many postings.
  Valor = RoundValor(Valor + valor);
}

void TConferenciaLctos::ImprimirTotalEmpresa(int empresa, const std::string& nome) {
  RepParam("R1", Format("Total da Empresa: %.4d %s", {empresa, nome}));
  RepPrintSection(kTituloTotal);
  RepPrintSection(kRegraTotal);
  RepParam("R1", FTotal.Lctos);
  RepParam("R2", FTotal.Debito.Lctos);
  RepParam("R3", FTotal.Credito.Lctos);
  RepParam("R5", Dinheiro(FTotal.Debito.Valor));
  RepParam("R6", Dinheiro(FTotal.Credito.Valor));
  // Called before the section prints, so that what it sets still reaches the total line.
  CompletarTotal();
  RepPrintSection(kTotal);
  // The next company counts from zero, and one without postings is recognised by that.
  FTotal = {};
}
