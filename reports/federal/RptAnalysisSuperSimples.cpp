// Charges of the payroll beside the employer contribution that the Simples Nacional holds, by establishment and month.
// The user picks the columns.
#include "reports/shared/columns.h"
#include "reports/shared/titles.h"

namespace RptAnalysisSuperSimples {

constexpr int kEstab = 8, kMes = 9, kTotais = 10;
enum { SemQuebra = 1, PorEmpresa = 2, PorEstab = 3 };  // pQuebrar

struct TColunaFolha {
  const char* Codigo;  // as pImpostosExibir lists it
  const char* Titulo;
  const char *ValorTitulo, *Valor;
  const char* Coluna;  // of the payroll; null for what the DAS holds
};
// The position in this table is the index into FExibir and TValoresMes as well, so it is the order
// here that counts, not that of the codes.
constexpr TColunaFolha kColunas[] = {{"10", "Salário Contribuição", "pImpR2", "R2", "SalContrib"},
                                     {"20", "INSS", "pImpR3", "R3", "ValorINSS"},
                                     {"30", "FGTS", "pImpR4", "R4", "ValorFGTS"},
                                     {"50", "CPP (DAS)", "pImpR5", "R5", nullptr},
                                     {"40", "FGTS S/Multa Rescisória", "pImpR6", "R6", "ValorFGTSMultaRescisao"}};
// Must be the code of the entry without a Coluna, since ImprimirInterno runs the DAS provider by
// this code and ValoresDoMes reads the DAS by the null.
constexpr const char* kCodigoDAS = "50";
using TValoresMes = std::array<Currency, std::size(kColunas)>;

// The payroll provider gives the rows, one per establishment and month, and ImprimirEstab consumes
// them an establishment at a time. The DAS provider runs just when its column is picked, and then
// gives one amount for each of those rows.
class TRptAnalysisSuperSimples : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  void CarregarFolha();
  void CarregarTotalDAS();
  void ImprimirEstab(TnClientDataSet& folha);
  void ImprimirCabecalhoEstab(int empresa, int estab);
  TValoresMes ValoresDoMes(const TnClientDataSet& folha);
  Currency ValorCPPDAS(const TnClientDataSet& folha);
  void ImprimirValores(int secao, const TValoresMes& valores) const;
  void QuebrarPagina(int empresa, const TnClientDataSet& proximo) const;
  // A dataset that a provider hands over by reference.
  static TnClientDataSet& Referencia(TnDMPowerParam& provedor, std::string_view nome) {
    // The parameter holds the dataset's reference as an integer, which is there to read once the
    // provider has run.
    return DataSetDaReferencia(provedor.Parametros().Param(nome).GetAsInteger());
  }

  std::array<bool, std::size(kColunas)> FExibir{};  // the columns that the user has picked
  TTitulosRepetidos FTitulos{*this};
  TnDMPowerParam FDMFolha{"TkPayDPAnaliseSuperSimples"}, FDMDas{"TkTaxDPCalculaDAS"};
};

void TRptAnalysisSuperSimples::ImprimirInterno() {
  const TStrings exibir = StrToStrArray(RepParam("pImpostosExibir"));
  for (std::size_t i = 0; i < FExibir.size(); ++i) FExibir[i] = InStrArray(kColunas[i].Codigo, exibir);
  // Both providers load before the first establishment prints, because they read the user's
  // pCodigoEmpresa and pCodigoEstab, which ImprimirCabecalhoEstab overwrites.
  CarregarFolha();
  if (InStrArray(kCodigoDAS, exibir)) CarregarTotalDAS();
  // The titles of an establishment take the place of the user's choice, which the next print asks for again.
  const TScopedValores escolha(*this, {"pCodigoEmpresa", "pCodigoEstab"});
  // A column that isn't picked keeps its place but gets a blank title, as its values do in
  // ImprimirValores.
  for (std::size_t i = 0; i < FExibir.size(); ++i) RepParam(kColunas[i].ValorTitulo, FExibir[i] ? kColunas[i].Titulo : "");
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) FTitulos.IniciarPagina();
  });
  // ImprimirEstab moves the cursor past the rows it prints, which is why the loop below has no
  // Next() of its own.
  TnClientDataSet& folha = Referencia(FDMFolha, "pRefer");
  folha.First();
  while (!folha.Eof()) ImprimirEstab(folha);
}

void TRptAnalysisSuperSimples::CarregarFolha() {
  FDMFolha.SetParam("CompetInicial", StrToDate(RepParam("pCompetInicial")));
  FDMFolha.SetParam("CompetFinal", StrToDate(RepParam("pCompetFinal")));
  FDMFolha.SetParam("CodigoGrupoProc", Trim(RepParam("pCodigogrupoProc")));
  FDMFolha.SetParam("CodigoEmpresa", Trim(RepParam("pCodigoEmpresa")));
  FDMFolha.SetParam("CodigoEstab", Trim(RepParam("pCodigoEstab")));
  FDMFolha.SetParam("pRegimeSSimplesExterno", StrToInt(RepParam("pRegimeSSimples")));
  FDMFolha.SetParam("Ordenacao", RepParam("pOrdenar"));
  FDMFolha.Executar();
}

void TRptAnalysisSuperSimples::CarregarTotalDAS() {
  FDMDas.SetEstab(RepParam("pCodigoEmpresa"), RepParam("pCodigoEstab"));
  // The same months and regime as for the payroll, so that ValorCPPDAS can find a DAS row for a
  // payroll month.
  FDMDas.SetParam("pDataInicial", StrToDate(RepParam("pCompetInicial")));
  FDMDas.SetParam("pDataFinal", StrToDate(RepParam("pCompetFinal")));
  FDMDas.SetParam("pRegimesSimples", StrToInt(RepParam("pRegimeSSimples")));
  FDMDas.Executar();
}

// Expects the cursor on a row and leaves it on the first row of the next establishment, or at the
// end. Rows of one establishment must be adjacent, or it gets a second header and separate totals.
void TRptAnalysisSuperSimples::ImprimirEstab(TnClientDataSet& folha) {
  const int empresa = folha["CodigoEmpresa"].AsInteger(), estab = folha["CodigoEstab"].AsInteger();
  ImprimirCabecalhoEstab(empresa, estab);
  // One sum for each column: months with 100.00 and 150.00 of INSS give 250.00 in R3 of the
  // totals.
  TValoresMes totais{};
  do {
    const TValoresMes valores = ValoresDoMes(folha);
    for (std::size_t i = 0; i < valores.size(); ++i) totais[i] += valores[i];
    RepParam("R1", MesAno(folha["Compet"].AsDateTime()));
    ImprimirValores(kMes, valores);
    Relatorio().CSLShowProgress(folha);
    folha.Next();
  } while (!folha.Eof() && folha["CodigoEmpresa"].AsInteger() == empresa && folha["CodigoEstab"].AsInteger() == estab);
  ImprimirValores(kTotais, totais);
  QuebrarPagina(empresa, folha);
}

// One that the payroll doesn't describe is named by its codes.
void TRptAnalysisSuperSimples::ImprimirCabecalhoEstab(int empresa, int estab) {
  TnClientDataSet& estabs = Referencia(FDMFolha, "pRefer2");
  // FindKey below searches by these two columns, in this order.
  estabs.SetIndexFieldNames("CODIGOEMPRESA;CODIGOESTAB");
  RepParam("pCodigoEmpresa", empresa);
  RepParam("pCodigoEstab", estab);
  // Cleared first, so that an establishment that isn't found doesn't show the name and dates of
  // the one before.
  RepParams({"pNomeEmpresa", "pApelidoEstab", "pAtiv"});
  if (estabs.FindKey({empresa, estab})) {
    RepParam("pNomeEmpresa", estabs["NomeEmpresa"].AsString());
    RepParam("pApelidoEstab", estabs["ApelidoEstab"].AsString());
    const TDateTime encerramento = estabs["DataEncerAtiv"].AsDateTime();
    // No closing date and 31/12/2100 both mean that the establishment is still active. One closed
    // on 30/06/2015 gets that date behind its start.
    const bool ativo = !encerramento || encerramento == EncodeDate(2100, 12, 31);
    RepParam("pAtiv",
             "Iníc.Ativ: " + TextoDaColuna(estabs["DataInicioAtiv"], TForma::Data) + (ativo ? "" : " -  Encer.Ativ: " + DateToStr(encerramento)));
  }
  FTitulos.Imprimir({{kEstab}});
}

// Columns that the user hasn't picked count as 0.
TValoresMes TRptAnalysisSuperSimples::ValoresDoMes(const TnClientDataSet& folha) {
  TValoresMes valores{};
  for (std::size_t i = 0; i < valores.size(); ++i) {
    if (!FExibir[i]) continue;
    // The DAS is asked for a picked column alone, so its dataset isn't touched in a print that
    // never ran the provider.
    valores[i] = kColunas[i].Coluna ? folha[kColunas[i].Coluna].AsCurrency() : ValorCPPDAS(folha);
  }
  return valores;
}

// The rows of the DAS stand in the order of company, establishment and month.
Currency TRptAnalysisSuperSimples::ValorCPPDAS(const TnClientDataSet& folha) {
  TnClientDataSet& das = Referencia(FDMDas, "pReferCDS");
  // A month without a DAS row counts as zero.
  return das.FindKey({folha["CodigoEmpresa"].Value(), folha["CodigoEstab"].Value(), folha["Compet"].Value()}) ? das["VALORTOTAL"].AsCurrency()
                                                                                                              : Currency();
}

void TRptAnalysisSuperSimples::ImprimirValores(int secao, const TValoresMes& valores) const {
  // Unpicked columns hold 0 and don't change the sum: INSS of 110.00 and FGTS of 80.00 alone give
  // 190.00 in R99.
  Currency total;
  for (std::size_t i = 0; i < valores.size(); ++i) {
    // A picked column without a value shows a zero amount, an unpicked one stays blank.
    RepParam(kColunas[i].Valor, FExibir[i] ? Dinheiro(valores[i]) : "");
    total += valores[i];
  }
  RepParam("R99", Dinheiro(total));
  RepPrintSection(secao);
}

// Behind the last establishment its own row is still at hand, and no page begins.
void TRptAnalysisSuperSimples::QuebrarPagina(int empresa, const TnClientDataSet& proximo) const {
  const int quebra = RepParamInteger("pQuebrar", SemQuebra);
  RepParam("pControleCustoEmpresa", quebra == SemQuebra ? "" : proximo["CodigoEmpresa"].AsString());
  const bool outra_empresa = proximo["CodigoEmpresa"].AsInteger() != empresa;
  // Called once after each establishment. PorEstab therefore breaks at every call that has a row
  // to follow, while PorEmpresa breaks from company 1 to company 2 but not between two
  // establishments of company 1.
  if (!proximo.Eof() && (quebra == PorEstab || (quebra == PorEmpresa && outra_empresa))) RepEndOfPage(true);
}

ReportClass<TRptAnalysisSuperSimples> FClassDll;

}  // namespace RptAnalysisSuperSimples
