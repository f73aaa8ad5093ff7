#include "reports/shared/postings/postingcheck.h"

namespace {

constexpr int kLcto = 8, kTituloTotal = 10, kRegraTotal = 11, kTotal = 12, kEmpresa = 13, kTitulos = 14;

// The kinds of fiscal postings that the user chooses, and the provider's parameter for each.
constexpr std::pair<const char*, const char*> kContabilizar[] = {
    {"1", "pEntrada"}, {"2", "pEntradaRet"}, {"3", "pSaida"}, {"4", "pDuplicataEnt"}, {"5", "pDuplicataSai"}};

// A number within a key, without its leading zeros.
std::string Numero(const std::string& texto) { return FloatToStr(StrToFloatDef(texto, 0)); }

}  // namespace

TOrigemLcto LerChaveOrigem(const std::string& chave, bool conferencia) {
  TOrigemLcto resultado;
  const int tamanho = Length(chave);
  resultado.Movimento = Copy(chave, 1, 3) == "MOV";
  resultado.Origem = Copy(chave, resultado.Movimento ? 4 : 1, 2);
  resultado.CodTabCtb = Numero(Copy(chave, tamanho - 3, 4));
  if (SameText(resultado.Origem, "DP")) resultado.ChaveLcto = Numero(Copy(chave, 9, 10)) + "-" + Copy(chave, 19, 2);
  else if (SameText(resultado.Origem, "DR")) resultado.ChaveLcto = Numero(Copy(chave, 3, 10)) + "-" + Copy(chave, 13, 2);
  else resultado.ChaveLcto = Numero(Copy(chave, 3, conferencia ? tamanho - 6 : tamanho));
  return resultado;
}

void TConferenciaLctoCtb::LerParametros() {
  FDataInicial = RepParamDate("pDataInicial");
  if (!FDataInicial) throw Exception("Data inicial inválida.");
  FDataFinal = RepParamDate("pDataFinal");
  if (!FDataFinal) throw Exception("Data final inválida.");
  if (FDataFinal < FDataInicial) throw Exception("Data inicial deve ser anteior a data final.");
  FConferencia = RepParamBoolean("pConferencia");
}

void TConferenciaLctoCtb::ConfigurarContabilizacao(TnDMPowerParam& provedor) const {
  provedor.SetParam("pDataInicial", FDataInicial);
  provedor.SetParam("pDataFinal", FDataFinal);
  provedor.SetParam("pIndividual", "0");
  provedor.SetParam("pGravarLctoCtb", "0");
  provedor.SetParam("pConferencia", RepParam("pConferencia"));
  for (const auto& [opcao, parametro] : kContabilizar) provedor.SetParam(parametro, ContainsText(RepParam("pContabilizar"), opcao) ? 1 : 0);
}

void TConferenciaLctoCtb::ImprimirEmpresas() {
  // An open parameter form prints again on this instance, also after a print that failed.
  FTotal = {};
  FHistoricos = {};
  TnCabecalhoRelatorio cabecalho(
      Relatorio(),
      {.Secoes = {kEmpresa, kEmpresa}, .SecaoTitulos = kTitulos, .ImpressaoIndividual = true});
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [&](int secao) {
    if (secao == 1) cabecalho.ImpressaoCabecalho();
  });
  TnClientDataSet& selecao = DataSetSelecao();
  const TField codigo = selecao.FindField("CODIGOEMPRESA"), nome = selecao.FindField("NOMEEMPRESA");
  int empresa_anterior = -1;
  for (selecao.First(); !selecao.Eof();) {
    const int empresa = codigo.AsInteger();
    const std::string nome_da_empresa = nome.AsString();
    if (empresa != empresa_anterior) curPlanoEspec.Executar({empresa});
    empresa_anterior = empresa;
    cabecalho.Executar(empresa);
    ImprimirEstabelecimento();
    Relatorio().CSLShowProgress(selecao);

    selecao.Next();
    if (FTotal.TotalLcto == 0 || (!selecao.Eof() && codigo.AsInteger() == empresa)) continue;
    ImprimirTotalEmpresa(empresa, nome_da_empresa);
    cabecalho.Executar(codigo.AsInteger());
    RepEndOfPage(true);
    Relatorio().SetPageNo(0);
  }
}

TnClientDataSet& TConferenciaLctoCtb::LctosGerados() const {
  TnClientDataSet& lctos = PrepararDM("TkTaxDMLctoFisCtb");
  lctos.SetFilter("");
  const int ordem = RepParamInteger("pOrdenacao", 2);
  if (ordem == 1) lctos.SetIndexFieldNames("CHAVEORIGEM;DATALCTOCTB");
  if (ordem == 2) lctos.SetIndexFieldNames("DATALCTOCTB;CHAVEORIGEM");
  return lctos;
}

std::string TConferenciaLctoCtb::DescricaoConta(const TField& conta) {
  return !conta.IsNull() && curPlanoEspec.FindKey({conta.Value()}) ? curPlanoEspec["DESCRCONTA"].AsString() : "";
}

void TConferenciaLctoCtb::ImprimirLcto(const TMapLctoFisCtb& lcto, const std::string& origem, const std::string& situacao) {
  const double valor = lcto.VALORLCTOCTB.AsFloat();
  RepParam("R1", origem);
  RepParam("R3", lcto.DATALCTOCTB.AsString());
  RepParam("R4", lcto.CONTACTBDEB.AsString());
  RepParam("R5", lcto.CONTACTBCRED.AsString());
  RepParam("R6", Dinheiro(valor));
  RepParam("R7", FHistoricos.Texto(lcto.CODIGOHISTCTB, lcto.COMPLHIST.AsString()));
  RepParam("R8", situacao);
  RepParam("R9", DescricaoConta(lcto.CONTACTBDEB));
  RepParam("R10", DescricaoConta(lcto.CONTACTBCRED));
  RepPrintSection(kLcto);

  ++FTotal.TotalLcto;
  if (lcto.INFORMAR.AsInteger() == 1) ++FTotal.TotalInformar;
  const auto somar = [valor](const TField& conta, int& lctos, double& soma) {
    if (conta.IsNull()) return;
    ++lctos;
    soma = RoundValor(soma + valor);
  };
  somar(lcto.CONTACTBDEB, FTotal.TotalDeb, FTotal.ValorDeb);
  somar(lcto.CONTACTBCRED, FTotal.TotalCred, FTotal.ValorCred);
}

void TConferenciaLctoCtb::ImprimirTotalEmpresa(int empresa, const std::string& nome) {
  RepParam("R1", Format("Total da Empresa: %.4d %s", {empresa, nome}));
  RepPrintSection(kTituloTotal);
  RepPrintSection(kRegraTotal);
  RepParam("R1", FTotal.TotalLcto);
  RepParam("R2", FTotal.TotalDeb);
  RepParam("R3", FTotal.TotalCred);
  RepParam("R4", FTotal.TotalInformar);
  RepParam("R5", Dinheiro(FTotal.ValorDeb));
  RepParam("R6", Dinheiro(FTotal.ValorCred));
  RepParam("R7", Dinheiro(RoundValor(FTotal.ValorDeb - FTotal.ValorCred)));
  RepPrintSection(kTotal);
  FTotal = {};
}
