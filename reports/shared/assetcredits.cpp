/*
 * Prints the assets of one establishment with their totals by rule and for the whole. The
 * provider's rows are first reduced to a list of bookmarks, and the printing then returns to each
 * row through its bookmark. That way it is known beforehand whether anything prints, and at each
 * asset whether its rule goes on.
 */
#include "reports/shared/assetcredits.h"

void PrepararCreditosBens(TnDMPowerParam& provedor, TDateTime inicio, TDateTime fim) {
  provedor.SetParam("pDataInicialPer", inicio);
  provedor.SetParam("pDataFinalPer", fim);
  provedor.SetParam("pAtualizaValorMoeda", "1");
}

void TCreditosBens::PrepararProvedor() {
  PrepararCreditosBens(*FDM, FDataInicial, FDataFinal);
  // Without a chosen asset the parameter is not set at all.
  if (!FChaveLctoBem.AsString().empty()) FDM->SetParam("pChaveLctoBem", FChaveLctoBem);
}

void TCreditosBens::SetMes(TDateTime data) {
  FDataInicial = StartOfTheMonth(data);
  FDataFinal = EndOfTheMonth(data);
}

// The key comes last, so that rows of one asset stand together among others of the same date or description.
void TCreditosBens::SetOrdem(int escolha) {
  switch (escolha) {
    // Each order begins with the number of instalments, because ImprimirEstab closes a rule
    // whenever that number changes.
    case 1: FOrdem = "NRPARCELALIMITE;CHAVELCTOBEM"; break;
    case 2: FOrdem = "NRPARCELALIMITE;DATAENTRADA;CHAVELCTOBEM"; break;
    case 3: FOrdem = "NRPARCELALIMITE;DESCRLCTOBEM;CHAVELCTOBEM"; break;
    default: FOrdem.clear();
  }
}

TOpcaoCIAP TCreditosBens::OpcaoCIAP() const { return LerOpcaoCIAP(FCodigoEmpresa, FCodigoEstab, FDataInicial); }

void TCreditosBens::ImprimirEstab() {
  TnClientDataSet& bens = Dados("nClientDataset");
  // Must come before the rows are listed, since both the repeated assets and the rules are told by
  // neighbouring rows.
  bens.SetIndexFieldNames(FOrdem);
  FBem = MapearFields<TMapCreditoBem>(bens);
  PrepararEstab();
  const std::vector<TLinha> linhas = ListarBens(bens);
  if (linhas.empty()) return;

  FTitulos.Encerrar();
  IniciarEstab();
  TQuantias regra, estab;
  const auto somar = [](TQuantias& total, const TQuantias& quantias) {
    // A cleared total grows back to the needed length with zeros. Quantias must return the same
    // number of amounts for each row.
    total.resize(quantias.size());
    std::transform(total.begin(), total.end(), quantias.begin(), total.begin(), std::plus<>());
  };
  for (std::size_t i = 0; i < linhas.size(); ++i) {
    bens.GotoBookmark(linhas[i].Marca);
    const TQuantias quantias = Quantias();
    ImprimirBem(quantias);
    somar(regra, quantias);
    somar(estab, quantias);
    // With rows of 48, 48 and 60 instalments, FecharRegra runs after the second for 48 and after
    // the third for 60.
    if (i + 1 < linhas.size() && linhas[i + 1].Parcelas == linhas[i].Parcelas) continue;
    FecharRegra(linhas[i].Parcelas, regra);
    regra.clear();
  }
  FecharEstab(estab);
}

std::vector<TCreditosBens::TLinha> TCreditosBens::ListarBens(TnClientDataSet& bens) const {
  std::vector<TLinha> linhas;
  for (bens.First(); !bens.Eof(); bens.Next()) {
    if (!Lista()) continue;
    const TLinha linha{bens.GetBookmark(), FBem.ChaveLctoBem.AsLargeInt(), FBem.NrParcelaLimite.AsInteger()};
    const bool repetido = FFormato.Repetidos != TRepetidos::Todos && !linhas.empty() && linhas.back().Bem == linha.Bem;
    if (!repetido) linhas.push_back(linha);
    else if (FFormato.Repetidos == TRepetidos::Ultimo) linhas.back() = linha;
  }
  return linhas;
}

void TCreditosBens::IniciarEstab() {
  if (!VariosEstabs()) return;
  FTitulos.Imprimir({{FFormato.SecaoTexto, {{FFormato.ValorTexto, "Filial: " + DataSetSelecao()["APELIDOESTAB"].AsString()}}}});
  ImprimirLinhaEmBranco();
}

void TCreditosBens::MostrarQuantias(std::span<const char* const> valores, const TQuantias& quantias) const {
  // The names set the count, so there must be at least as many amounts as names.
  for (std::size_t i = 0; i < valores.size(); ++i) RepParam(valores[i], Dinheiro(quantias[i]));
}

void TCreditosBens::MostrarBem() const {
  RepParam("pChaveLctoBem", FBem.ChaveLctoBem.AsString());
  RepParam("pEspecieNF", FBem.EspecieNF.AsString());
  RepParam("pNumeroNF", FormatFloat("000000", FBem.NumeroNF.AsFloat()));
  RepParam("pDataEntrada", FBem.DataEntrada.AsString());
  RepParam("pDescricao", FBem.DescrLctoBem.AsString());
  RepParam("pParcelasCreditadas", FormatFloat("#0", FBem.NrParcelaCred.AsFloat()));
  RepParam("pParcelasCreditar", FormatFloat("#0", FBem.NrParcelaACred.AsFloat()));
}
