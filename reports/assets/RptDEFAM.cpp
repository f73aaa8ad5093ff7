// The DEFAM, a municipality's annual declaration: revenue, services and expenses of an establishment in the year before
// the fiscal one, in boxes B to M.
#include "platform/taxrules/accountformula.h"
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"
#include "reports/shared/payroll.h"
#include "reports/shared/totalsprovider.h"

namespace RptDEFAM {

// Prints one form for each establishment, with figures taken from four data providers and a query
// of expense rules. LerParametros derives the base year and sets up the two tax providers once;
// ImprimirEmpresa then runs the providers for the current establishment, and the boxes follow in
// order of their letters. The results stay in the data sets of the providers and in CmdRegras,
// where ImprimirServicosDespesas picks them up, so GerarSaldos and the query must have run before
// it. Report values keep their text from one section to the next, hence the many that are blanked.
constexpr int kEspaco = 8, kLinha = 9, kQuadro = 10, kTiposEmpresa = 13, kColunas = 14, kTabela = 15;

// Each pair is a column of cdsTotal and the report value that shows its sum. The table's heading
// line puts its captions in the same report values.
constexpr TColuna kServicos[] = {{"ValorContabil", "pValorContabil"}, {"BaseImposto", "pBaseCalculo"}, {"ValorImposto", "pValorImposto"}};

// Operations whose rules compute the expenses. The last one shows their sum.
constexpr int kPrimeiraDespesa = 1264, kTotalDespesas = 1279;
// The rule of this one reads the balances of FDMSaldoZera; it is not among them now.
constexpr int kOperacaoZera = 1202;

class TRptDEFAM : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.44.0]"; }

 private:
  void LerParametros() override;
  void PrepararProvedores();
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {11, 11}, .SecaoTitulos = 12}; }
  // Each establishment hands in its own form.
  TPaginas Paginas() const override { return TPaginas::PorEstab; }

  void ImprimirEmpresa() override;
  void MostrarProgresso(int passo) const;
  void ExecutarProvedor(TnDMPowerParam& provedor) const;
  void GerarSaldos();
  std::string NumeroEmpregados() const;
  std::string ReceitaBruta();

  // A box that is a line, and the title of one whose contents follow.
  void ImprimirQuadro(const std::string& texto) const;
  void ImprimirTituloQuadro(const std::string& titulo, const std::string& segundo = {}) const;
  void ImprimirServicosDespesas();
  void ImprimirResponsaveis() const;
  void ImprimirRevisor() const;
  // Lines of three columns, which stay on one page.
  using TLinha = std::array<std::string, 3>;
  void ImprimirBloco(const std::vector<TLinha>& linhas) const;

  int FAnoBase = 0;
  bool FSubstitutiva = false;
  TnDMPowerParam FDMFis{"TkTaxDPListarLctoFisTotal"}, FDMFat{"TkTaxDPGerarFaturamento"};
  TnDMPowerParam FDMSaldo{"TkAccDPGerarSaldoCtbIndividual"}, FDMSaldoZera{"TkAccDPGerarSaldoCtbIndividual"};
  TConsulta CmdRegras{
      "select O.CODIGOOPERACAOFIS, O.DESCROPERACAOFIS, D.REGRAOPERACAOFIS from OPERACAOFIS O"
      " left join DIMESCREGRA D on O.CODIGOOPERACAOFIS = D.CODIGOOPERACAOFIS and D.CODIGOEMPRESA = :pCodigoEmpresa and D.CODIGOESTAB = :pCodigoEstab"
      " where O.CODIGOOPERACAOFIS between :pPrimeira and :pUltima order by O.CODIGOOPERACAOFIS"};
};

// --- Parameters ---

void TRptDEFAM::LerParametros() {
  // The form is for the year before the one asked for: an exercise in 2024 gives a base year of
  // 2023 and the dates 01/01/2023 to 31/12/2023.
  FAnoBase = YearOf(RepParamDate("pExercicio")) - 1;
  FDataInicial = EncodeDate(FAnoBase, 1, 1);
  FDataFinal = EncodeDate(FAnoBase, 12, 31);
  RepParam("pDataInicial", DateToStr(FDataInicial));
  RepParam("pDataFinal", DateToStr(FDataFinal));
  FSubstitutiva = RepParamBoolean("pSubstitutiva");
  TStrings tipos = StrToStrArray(RepParam("pTipoEmpresa"));
  // Without the trim an entry such as " 3" would not equal "3", and pT3 would stay blank.
  for (std::string& tipo : tipos) tipo = Trim(tipo);
  for (int tipo = 1; tipo <= 6; ++tipo) RepParam("pT" + IntToStr(tipo), InStrArray(IntToStr(tipo), tipos) ? "X" : "");
  // Comes last, as it hands on the dates and FSubstitutiva set above.
  PrepararProvedores();
}

void TRptDEFAM::PrepararProvedores() {
  // What is set here holds for the whole report; ExecutarProvedor changes only the establishment
  // before each run.
  PedirTotais(FDMFis, {.DataInicial = FDataInicial, .DataFinal = FDataFinal, .TipoTotal = "7", .Impostos = {kISSQN}, .Saidas = true});
  FDMFis.SetParam("pListarSubTribut", FSubstitutiva);
  FDMFis.SetParam("pCampoAdicional", 0);

  FDMFat.SetParam("pDataInicial", FDataInicial);
  FDMFat.SetParam("pDataFinal", FDataFinal);
  FDMFat.SetParam("pCodigoMoeda", 0);
  FDMFat.SetParam("pIndexarMoeda", 0);
  FDMFat.SetParam("pTipoFaturamento", "501");
}

// --- An establishment ---

void TRptDEFAM::ImprimirEmpresa() {
  const std::string exercicio = IntToStr(FAnoBase + 1), inscricao = DataSetSelecao()["INSCRMUNIC"].AsString();
  MostrarProgresso(1);
  ExecutarProvedor(FDMFis);
  GerarSaldos();
  // Leaves the cursor on the first expense; ImprimirServicosDespesas reads on from there to the
  // end, so the query has to run again for each establishment.
  CmdRegras.Executar({FCodigoEmpresa, FCodigoEstab, kPrimeiraDespesa, kTotalDespesas});
  MostrarProgresso(2);
  // Both figures are worked out before the first section is printed, so the third step of the
  // progress covers them.
  const std::string empregados = NumeroEmpregados(), receita = ReceitaBruta();
  MostrarProgresso(3);

  // Box B opens the form, so it goes without the kLinha section that ImprimirQuadro and
  // ImprimirTituloQuadro put above the other boxes.
  RepParam("RQuadros", "QUADRO B");
  RepParam("RQuadroCol2", "");
  ImprimirComSeguinte(kQuadro);
  RepPrintSection(kTiposEmpresa);
  ImprimirQuadro("QUADRO C - Inscrição Municipal nr.: " + inscricao);
  ImprimirQuadro(std::string("QUADRO D - Substitutiva: ") + (FSubstitutiva ? "Sim" : "Não"));
  ImprimirQuadro("QUADRO E - Nr. Empregados: " + empregados);
  ImprimirQuadro("QUADRO F - Exercicio: " + exercicio);
  ImprimirQuadro("QUADRO G - Ano-Base: " + IntToStr(FAnoBase));
  ImprimirQuadro("QUADRO H - Receita Bruta Total: " + receita);
  ImprimirTituloQuadro("QUADRO I - Prestação de Serviços", "QUADRO J - Detalhamento das Despesas");
  ImprimirServicosDespesas();
  ImprimirTituloQuadro("QUADRO K - Declaramos, sob as penas da lei, que as informações são verdadeiras");
  ImprimirResponsaveis();
  ImprimirQuadro("QUADRO L - Observações:");
  ImprimirTituloQuadro("QUADRO M - Para uso do Orgão Receptor");
  ImprimirRevisor();
}

// The providers take their time: an establishment counts for four steps.
void TRptDEFAM::MostrarProgresso(int passo) const {
  const TnClientDataSet& selecao = DataSetSelecao();
  // RecNo counts from 1, so the steps of earlier establishments come to 4 * (RecNo - 1). Step 2 of
  // the second of three establishments shows as 4 * 1 + 2 = 6 of 12.
  Relatorio().CSLShowProgress(4 * (selecao.RecNo() - 1) + passo, 4 * selecao.RecordCount());
}

void TRptDEFAM::ExecutarProvedor(TnDMPowerParam& provedor) const {
  provedor.SetEstab(FCodigoEmpresa, FCodigoEstab);
  provedor.Executar();
}

// The year's balances, and those of the postings of origin "ZZ" alone. The application's own filter names it too.
void TRptDEFAM::GerarSaldos() {
  // A local object, so that the global values are in force for both runs below and no longer than
  // this method.
  const TScopedValoresGlobais filtro(
      {{"gFiltroLctoCtbDataInicial", DateToStr(FDataInicial)}, {"gFiltroLctoCtbDataFinal", DateToStr(FDataFinal)}, {"gFiltroLctoCtb", "ZZ"}});
  for (TnDMPowerParam* provedor : {&FDMSaldo, &FDMSaldoZera}) {
    // Drops what the establishment before has set, so each parameter has to be given again between
    // this call and the run.
    provedor->ReiniciarParametros();
    provedor->SetParam("pDataInicial", FDataInicial);
    provedor->SetParam("pDataFinal", FDataFinal);
    provedor->SetParam("pConsiderarFiltroLctoCtb", 1);
    // The one difference between the two providers; the dates and the filter flag are the same.
    if (provedor == &FDMSaldoZera) provedor->SetParam("pFiltroOrigemLcto", "ZZ");
    ExecutarProvedor(*provedor);
    // Puts the balances in order of account before ExecutarFormulaCTB gets them.
    provedor->FindComponent("nClientDataSet").SetIndexFieldNames("ContaCtb");
  }
}

// In December. The directors count unless the user asks for workers alone.
std::string TRptDEFAM::NumeroEmpregados() const {
  // For a base year of 2023 the payroll is asked for 01/12/2023 to 31/12/2023, not for the whole
  // year.
  return FloatToStr(ApurarFolha("TkTaxDPApurarNumeroFuncionario", RepParamBoolean("pTrabalhadores") ? "FpaQtdFunAtu" : "FpaQtdFunAtu+FpaQtdDirAtu",
                                FCodigoEmpresa, FCodigoEstab, StartOfTheMonth(FDataFinal), FDataFinal)
                        .AsFloat());
}

std::string TRptDEFAM::ReceitaBruta() {
  // Dates and kind of revenue come from PrepararProvedores. The provider can give several rows,
  // and the box shows their sum.
  ExecutarProvedor(FDMFat);
  TnClientDataSet& faturamento = FDMFat.FindComponent("cdsFaturamento");
  Currency total;
  for (faturamento.First(); !faturamento.Eof(); faturamento.Next()) total += faturamento["TOTALFATURADO"].AsCurrency();
  return Dinheiro(total);
}

// --- Boxes ---

void TRptDEFAM::ImprimirQuadro(const std::string& texto) const {
  RepParam("RQuadros", texto);
  RepParam("RQuadroCol2", "");
  ImprimirComSeguinte(kLinha);
  RepPrintSection(kQuadro);
}

void TRptDEFAM::ImprimirTituloQuadro(const std::string& titulo, const std::string& segundo) const {
  RepParam("RQuadros", titulo);
  RepParam("RQuadroCol2", segundo);
  ImprimirComSeguinte(kLinha);
  // Unlike in ImprimirQuadro, the box itself also waits for the section after it, so a title isn't
  // left at the foot of a page without its contents.
  ImprimirComSeguinte(kQuadro);
}

// The services of each month, and beside them the expenses.
void TRptDEFAM::ImprimirServicosDespesas() {
  constexpr int kMeses = 12;
  // One element more than there are months, so that MonthOf, which gives 1 to 12, serves as the
  // index; element 0 stays unused. Rows of the same month add up, and a month without rows still
  // has its line.
  std::vector<TSomaColunas> servicos(kMeses + 1, TSomaColunas(kServicos));
  TnClientDataSet& totais = FDMFis.FindComponent("cdsTotal");
  for (totais.First(); !totais.Eof(); totais.Next()) servicos[static_cast<std::size_t>(MonthOf(totais["DataLctoFis"].AsDateTime()))].Somar(totais);

  // The heading is printed with the same section as the lines, its captions standing in for
  // values.
  RepParam("pMes", "Mês");
  RepParam("pValorContabil", "Valor Contábil");
  RepParam("pBaseCalculo", "Base Cálculo");
  RepParam("pValorImposto", "Valor Imposto");
  RepParams({"pQJcol1", "pQJcol2"});
  ImprimirComSeguinte(kTabela);

  Currency despesas;
  for (int linha = 1; linha <= kMeses || !CmdRegras.Eof(); ++linha) {
    // Blanks both halves first, so that the one which has run out doesn't repeat its last texts.
    RepParams({"pMes", "pValorContabil", "pBaseCalculo", "pValorImposto", "pQJcol1", "pQJcol2"});
    if (linha <= kMeses) {
      RepParam("pMes", NomeMes(linha) + " ");
      MostrarValores(*this, servicos[static_cast<std::size_t>(linha)].Valores());
    }
    if (!CmdRegras.Eof()) {
      const int codigo = CmdRegras["CODIGOOPERACAOFIS"].AsInteger();
      TnDMPowerParam& saldos = codigo == kOperacaoZera ? FDMSaldoZera : FDMSaldo;
      const Currency valor(ExecutarFormulaCTB(CmdRegras["REGRAOPERACAOFIS"].AsString(), saldos.FindComponent("nClientDataSet")));
      // Adds up in order of code, which the query ensures, so the sum is complete when
      // kTotalDespesas, the highest code, shows it. With 100 and 50 before it and 0 from its own
      // rule, that line shows 150.
      despesas += valor;
      RepParam("pQJcol1", CmdRegras["DESCROPERACAOFIS"].AsString());
      RepParam("pQJcol2", Dinheiro(codigo == kTotalDespesas ? despesas : valor));
      // Moves on only here, in step with the printed lines; without it the loop would not end.
      CmdRegras.Next();
    }
    RepPrintSection(kTabela);
  }
}

void TRptDEFAM::ImprimirResponsaveis() const {
  // The inner joins give a row only if both the accountant and the partner set for the company
  // exist, while a missing municipality or street type doesn't lose it. The key is the company
  // alone, so its establishments show the same people.
  const TnClientDataSet dados = ExecutarSQL(
      "select C.NOMECONT, TL.DESCRTIPOLOGRAD, C.ENDERECOCONT, C.NUMENDERCONT, C.COMPLENDERCONT, C.INSCRFEDERAL CPFCONT, C.DDDFONE DDDCONT,"
      " C.NUMEROFONE FONECONT, C.NUMEROREG, M.NOMEMUNIC, S.NOMESOCIO, S.DDDFONE DDDSOCIO, S.NUMEROFONE FONESOCIO, S.INSCRFEDERAL CPFSOCIO "
      "from CFGEMPRESAGEM CFG join CONTADOR C on CFG.CONTADORRESPCNPJ = C.CODIGOCONT"
      " join SOCIO S on CFG.CODIGOEMPRESA = S.CODIGOEMPRESA and CFG.SOCIORESPCNPJ = S.CODIGOSOCIO"
      " left join MUNICIPIO M on M.CODIGOMUNIC = C.CODIGOMUNIC and M.SIGLAESTADO = C.SIGLAESTADO"
      " left join TIPOLOGRADOURO TL on TL.CODIGOTIPOLOGRAD = C.CODIGOTIPOLOGRAD where CFG.CODIGOEMPRESA = :pCodigoEmpresa",
      {FCodigoEmpresa});
  const auto texto = [&](std::string_view coluna) { return dados[coluna].AsString(); };
  // A line with one text leaves the other two elements of the array empty, which blanks columns 2
  // and 3 under a heading.
  ImprimirBloco({{"Contador Responsável"},
                 {"  Nome: " + texto("NOMECONT"), "CPF: " + texto("CPFCONT"), "CRC: " + texto("NUMEROREG")},
                 {"  Endereço: " + texto("DESCRTIPOLOGRAD") + " " + texto("ENDERECOCONT") + " " + texto("NUMENDERCONT"), "",
                  "Telefone: " + texto("DDDCONT") + " " + texto("FONECONT")},
                 {"  Complemento: " + texto("COMPLENDERCONT"), "Município: " + texto("NOMEMUNIC"), "Assinatura: "}});
  ImprimirEmBranco(kEspaco, {"RQuebra"});
  ImprimirBloco({{"Responsável pela Empresa nessa Declaração"},
                 {"  Nome: " + texto("NOMESOCIO"), "", "Telefone: " + texto("DDDSOCIO") + " " + texto("FONESOCIO")},
                 {"  CPF: " + texto("CPFSOCIO"), "", "Assinatura: "}});
}

void TRptDEFAM::ImprimirRevisor() const {
  ImprimirEmBranco(kEspaco, {"RQuebra"});
  // Labels alone, for the receiving office to fill in.
  ImprimirBloco({{"Revisor"}, {"  Nome:", "Cargo:", "Rubrica:"}});
  // The closing line is dropped when there is no room left, rather than starting a page of its
  // own.
  ImprimirSeCouber(kLinha);
}

void TRptDEFAM::ImprimirBloco(const std::vector<TLinha>& linhas) const {
  for (const TLinha& linha : linhas) {
    RepParam("pQuadroKcol1", linha[0]);
    RepParam("pQuadroKcol2", linha[1]);
    RepParam("pQuadroKcol3", linha[2]);
    ImprimirComSeguinte(kColunas);
  }
  // Each line was printed as one that waits for the next. The last has none, so the pending ones
  // are let out here, and the block isn't tied to what follows.
  Relatorio().ImprimirPendentes();
}

ReportClass<TRptDEFAM> FClassDll;

}  // namespace RptDEFAM
