// Register of services rendered with a summary by CFOP: the invoices of each closed period, the ISS that customers
// and the establishment withheld, and the ISSQN assessment.
#include "reports/service/servicesrendered.h"

namespace RptBookServiceISS {

constexpr int kTitulosNotas = 9, kFimNotas = 11, kTituloObservacoes = 13, kRegua = 15, kFimCaixa = 17, kTitulosRetidos = 26;

class TRptBookServiceISS : public TLivroPrestados {
 public:
  explicit TRptBookServiceISS(TnrwReport& report)
      : TLivroPrestados(report,
                        {.TipoLivro = 3,
                         .PaginaRiscada = {.Secao = 12, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kFimCaixa, .Linhas = 24},
                         .AssinaturasPorTermo = true},
                        {.Grafico = {.Cabecalho = 23, .Linha = 24, .EntreLinhas = kFimCaixa, .AntesDoTotal = 0, .Total = 27, .Fim = kFimCaixa},
                         .Texto = {.Cabecalho = 21, .Linha = 22, .EntreLinhas = 0, .AntesDoTotal = kRegua, .Total = 24, .Fim = kRegua},
                         .ValorTotal = "pTotalVlr"}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  struct TResumoCFOP {
    Currency Contabil, Base, Imposto;
  };

  void LerParametros() override;
  void ImprimirPeriodo() override;
  TTitulosRepetidos::TLista Titulos(const TListaISS& lista) const override;

  void ImprimirSaidas();
  void ImprimirEntradasRetidas();
  void ImprimirTotalGeral();
  void PreencherDocumento() const override;
  void CompletarNota(const TValoresNota& valores) override;
  void SomarResumoCFOP(std::int64_t cfop, Currency contabil, Currency base, Currency imposto);
  void MostrarResumoCFOP();

  // Keyed by the whole code and filled from two sides, invoices through CompletarNota and withheld
  // entries through ImprimirEntradasRetidas. The map's order makes the summary ascend by CFOP.
  std::map<std::int64_t, TResumoCFOP> FResumo;  // of the period
  TnClientDataSet& cdsCFOP = FDMFisco.FindComponent("cdsCFOP");
};

void TRptBookServiceISS::LerParametros() {
  TLivroPrestados::LerParametros();
  FDMFisco.SetParam("pListarDadosPessoa", 1);
}

void TRptBookServiceISS::ImprimirPeriodo() {
  // Has to come before the invoices are printed, since they add to the summary. Otherwise a second
  // period would include the amounts of the first.
  FResumo.clear();
  CarregarNotas("CDMODELO is null or CDMODELO <> 98");
  ImprimirSaidas();
  ImprimirEntradasRetidas();
  RepParam("pTipoMovimento", "");
  FTitulos.Encerrar();
  if (FListarApuracaoISSQN) ImprimirApuracaoISSQN(TSeparacao::Reguas);
  ImprimirObservacoes(kTituloObservacoes);
  // Comes after both invoices and withheld entries have been added; earlier, the summary would be
  // incomplete.
  MostrarResumoCFOP();
}

// In the text layout the withheld lists have no titles to repeat. The list of invoices is
// recognised by its address, so kNotas itself must be passed.
TTitulosRepetidos::TLista TRptBookServiceISS::Titulos(const TListaISS& lista) const {
  if (&lista == &kNotas) return {{kTitulosNotas}};
  if (ModoGrafico()) return {{kTitulosRetidos}};
  return {};
}

void TRptBookServiceISS::ImprimirSaidas() {
  IniciarLista(kNotas);
  // The notice takes the place of everything below, the total and the list of withheld exits
  // included.
  if (cdsSaidas.IsEmpty()) return ImprimirPeriodoSemMovimentacao(false);
  for (; !cdsSaidas.Eof(); cdsSaidas.Next()) ImprimirNota();
  ImprimirTotalGeral();
  if (!FSaidasRetidas.empty()) ImprimirRetidos(kSaidasRetidas, FSaidasRetidas);
}

// The list states the accounting value of an entry as the base of its ISS.
void TRptBookServiceISS::ImprimirEntradasRetidas() {
  // A local list, as the loop changes the base of its records for printing.
  std::vector<TRetidoISS> retidos = FRetencoes.DasEntradas(FPeriodo.Apurado);
  for (TRetidoISS& retido : retidos) {
    // Must precede the change of base. For an entry of 1000 with a base of 800, the summary adds
    // 1000 and 800, while the list shows 1000 as base.
    SomarResumoCFOP(retido.CodigoCFOP, retido.Contabil, retido.Base, retido.Valor);
    retido.Base = retido.Contabil;
  }
  // Entries count in the summary even when their list is not requested.
  if (Listar(TRetencao::Entradas) && !retidos.empty()) ImprimirRetidos(kEntradasRetidas, retidos);
}

// Only the text layout has a line for it.
void TRptBookServiceISS::ImprimirTotalGeral() {
  // The graphical layout just closes the list, if the section fits.
  if (ModoGrafico()) return ImprimirSeCouber(kFimNotas);
  if (!TemTotal()) return;
  PreencherTotal();
  RepParam("pNumeroNF", "Total Geral");
  // Copies what PreencherTotal has put in the ordinary columns, so it must follow that call.
  // LimparValores empties the values after the line is printed.
  RepParam("pTotalBs", RepParam("pBs"));
  RepParam("pTotalRet", RepParam("pValorRet"));
  ImprimirLinha();
  ImprimirSeCouber(kRegua);
  LimparValores();
}

void TRptBookServiceISS::PreencherDocumento() const {
  // The base fills the common fields first; this book adds the CFOP of the current record.
  TLivroPrestados::PreencherDocumento();
  RepParam("pCodigoCFOP", QuatroDigitos(FNota.CodigoCFOP.AsString()));
}

// --- Summary by CFOP ---

void TRptBookServiceISS::CompletarNota(const TValoresNota& valores) {
  // The values come in the order accounting value, base and tax, and go to the CFOP of the record
  // at which the dataset stands.
  SomarResumoCFOP(FNota.CodigoCFOP.AsLargeInt(), valores[0], valores[1], valores[2]);
}

void TRptBookServiceISS::SomarResumoCFOP(std::int64_t cfop, Currency contabil, Currency base, Currency imposto) {
  // A CFOP met for the first time gets a new entry here, so nothing has to be prepared for it.
  TResumoCFOP& resumo = FResumo[cfop];
  resumo.Contabil += contabil;
  resumo.Base += base;
  resumo.Imposto += imposto;
}

// Each CFOP in turn stands in report values of which no section of the book makes a line. So they are empty again for what
// prints next.
void TRptBookServiceISS::MostrarResumoCFOP() {
  // The lookup by code in the loop needs this index.
  cdsCFOP.SetIndexFieldNames("CODIGOCFOP");
  for (const auto& [cfop, resumo] : FResumo) {
    // A CFOP that the dataset does not have is shown with its code and no description.
    RepParam("RTotal", QuatroDigitos(IntToStr(cfop)) + "  " + (cdsCFOP.FindKey({cfop}) ? cdsCFOP["DESCRCFOP"].AsString() : ""));
    RepParam("RValorContabil", Dinheiro(resumo.Contabil));
    RepParam("RBaseImposto", Dinheiro(resumo.Base));
    RepParam("RValorImposto", Dinheiro(resumo.Imposto));
    // No amounts are gathered for these two, so they show zero for each CFOP.
    RepParams({"RIsentasImposto", "ROutrasImposto"}, Dinheiro(0.0));
  }
  // Called without a value, this empties the parameters, which would otherwise keep those of the
  // last CFOP.
  RepParams({"RTotal", "RValorContabil", "RBaseImposto", "RValorImposto", "RIsentasImposto", "ROutrasImposto"});
}

ReportClass<TRptBookServiceISS> FClassDll;

}  // namespace RptBookServiceISS
