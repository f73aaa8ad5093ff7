// The accounting rules that fill the lines of the income-tax statement of a company of actual profit, ficha by ficha.
#include "reports/shared/choices.h"
#include "reports/shared/companywalk.h"

namespace RptSetupRuleAcctLalur {

constexpr int kTituloFicha = 9, kLinha = 10, kEspaco = 11;
constexpr int kMedida = 12;  // never printed: what a heading needs to be worth starting
// These are values of the parameters pFicha and pTipo, not counts: 10 is what the choice "Ambos"
// stores, and 1 is free because no ficha of the table below has that number.
constexpr int kTodasFichas = 1, kTodosTipos = 10;

struct TFicha {
  int Numero;
  const char* Titulo;
};
// Searched by number, so the order here has no effect on the print. The number is what PegarFicha
// extracts, without the letter: 4 for "04A".
constexpr TFicha kFichas[] = {
    {4, "Ficha 04A - CUSTO DOS BENS E SERVIÇOS VENDIDOS"},
    {5, "Ficha 05A - DESPESAS OPERACIONAIS"},
    {6, "Ficha 06A - DEMONSTRAÇÃO DO RESULTADO"},
    {9, "Ficha 09A - DEMONSTRAÇÃO DO LUCRO REAL"},
    {11, "Ficha 11 - CÁLCULO DO IMPOSTO DE RENDA MENSAL POR ESTIMATIVA"},
    {12, "Ficha 12A - CÁLCULO DO IMPOSTO DE RENDA SOBRE O LUCRO REAL"},
    {16, "Ficha 16 - CÁLCULO DA CONTRIBUIÇÃO SOCIAL SOBRE O LUCRO LÍQUIDO MENSAL POR ESTIMATIVA"},
    {17, "Ficha 17 - CÁLCULO DA CONTRIBUIÇÃO SOCIAL SOBRE O LUCRO LÍQUIDO"},
};
// The column that a rule feeds, by its number.
constexpr const char* kTipos[] = {"Total", "Parcela não Dedutível", "Atividades em Geral", "Atividade Rural", "Valor"};

struct TMapRegra {
  MAP_FIELDS(DESCROPERACAOFIS, CLASSIFOPERACAOFIS, ORDEM, TIPO, REGRAOPERACAOFIS)
};

// LerParametros builds the query once, and ImprimirEmpresa runs it for each company. The lines
// aren't stored by ficha; PegarFicha works it out from the current record whenever it is needed.
class TRptSetupRuleAcctLalur : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.37.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .CodigoEstab = ""}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void ImprimirEmpresa() override;
  std::vector<int> PegarFichas();
  int PegarFicha() const;
  void ImprimirCabecalhoFicha(int numero) const;
  void ImprimirLinha() const;

  int FFicha = kTodasFichas;
  std::string FVersaoValidador;
  TDateTime FAnoCalendario;
  TConsulta curRegras;
  // Bound to the fields of curRegras, so it follows the current record. It must stay declared
  // after the query, as members are initialized in the order of their declaration.
  TMapRegra FRegra = MapearFields<TMapRegra>(curRegras);
};

void TRptSetupRuleAcctLalur::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pFicha")) return;
  TnpqPowerParam& form = Relatorio().GetParams();
  const int ficha = RepParamInteger("pFicha");
  const TnFraControle tipo = form.EdFindFieldControl("pTipo");
  if (tipo.IsDeclared()) {
    // The types offered depend on the columns that the ficha has. The default also covers the
    // choice of all fichas, for which the field is disabled below.
    switch (ficha) {
      case 4:
      case 5: OferecerEscolhas(tipo, {"Ambos=10", "Total=1", "Parcela não Dedutível=2"}); break;
      case 6:
      case 9:
      case 17: OferecerEscolhas(tipo, {"Ambos=10", "Atividades em Geral=3", "Atividade Rural=4"}); break;
      default: OferecerEscolhas(tipo, {"Valor=5"});
    }
  }
  const bool uma_ficha = ficha != kTodasFichas;
  form.EdEnabledRequiredField("pTipo", uma_ficha);
}

void TRptSetupRuleAcctLalur::LerParametros() {
  // A date that is empty or can't be read counts as 2008 and so takes the later layout.
  const bool ate_2007 = YearOf(StrToDateDef(RepParam("pAnoCalendarioLA"), EncodeDate(2008, 1, 1))) <= 2007;
  // Version and year go together as the key of OPERACAOFISORDEM: calendar year 2007 gives
  // DIPJ2008v1.1 with 1 January 2008, and 2008 or later gives DIPJ2009v2.0 with 1 January 2009.
  // Changing one without the other would leave the join without lines.
  FVersaoValidador = ate_2007 ? "DIPJ2008v1.1" : "DIPJ2009v2.0";
  FAnoCalendario = EncodeDate(ate_2007 ? 2008 : 2009, 1, 1);
  FFicha = RepParamInteger("pFicha");
  // With all fichas the type field is disabled, so whatever value it still holds is ignored.
  const int tipo = FFicha == kTodasFichas ? kTodosTipos : RepParamInteger("pTipo");
  // Rules have no index by operation: one pass counts which operations have none, in place of a search for each.
  const std::string sem_regra =
      " union all select CODIGOOPERACAOFIS, null, null from (select CODIGOOPERACAOFIS from OPERACAOFIS"
      " union all select CODIGOOPERACAOFIS from LALURREGRACTB where CODIGOEMPRESA = :pCodigoEmpresa) group by 1 having count(*) = 1";
  // Unless pOcultar is set, operations without rules join the list. The union holds each operation
  // once plus once per rule of the company: one with two rules counts 3 and is dropped, one with
  // none counts 1 and enters with a null type and rule. Choosing a single type leaves these out,
  // as null equals no number.
  curRegras.SetSQL(
      "select O.CODIGOOPERACAOFIS, O.DESCROPERACAOFIS, O.CLASSIFOPERACAOFIS, ORD.ORDEM, LR.TIPO, LR.REGRAOPERACAOFIS"
      " from (select CODIGOOPERACAOFIS, TIPO, REGRAOPERACAOFIS from LALURREGRACTB where CODIGOEMPRESA = :pCodigoEmpresa" +
      (RepParamBoolean("pOcultar") ? "" : sem_regra) +
      ") LR join OPERACAOFIS O on O.CODIGOOPERACAOFIS = LR.CODIGOOPERACAOFIS"
      " join OPERACAOFISORDEM ORD on ORD.CODIGOOPERACAOFIS = O.CODIGOOPERACAOFIS and ORD.VERSAOVALIDADOR = :pValidador"
      " and ORD.COMPETENCIA = :pAnoCalendario" +
      (tipo == 0 || tipo == kTodosTipos ? "" : " and LR.TIPO = " + ValorParaSQL(tipo)) +
      " where O.CODIGOOPERACAOFIS between 3000 and 3669 order by ORD.ORDEM, O.CODIGOOPERACAOFIS, LR.TIPO");
}

void TRptSetupRuleAcctLalur::ImprimirEmpresa() {
  // The values follow the order in which the parameters first appear in the SQL: company,
  // validator, year.
  curRegras.Executar({FCodigoEmpresa, FVersaoValidador, FAnoCalendario});
  // Reads the whole result again for each ficha, which keeps the query's order within it even
  // where lines of several fichas alternate. A company without lines prints no heading.
  for (const int ficha : PegarFichas()) {
    ImprimirCabecalhoFicha(ficha);
    for (curRegras.First(); !curRegras.Eof(); curRegras.Next())
      if (PegarFicha() == ficha) ImprimirLinha();
  }
}

// The chosen ones that have lines, by their numbers; lines without a ficha come last. The validator may number the lines
// of each ficha from 1.
std::vector<int> TRptSetupRuleAcctLalur::PegarFichas() {
  std::vector<int> fichas;
  for (curRegras.First(); !curRegras.Eof(); curRegras.Next()) {
    const int ficha = PegarFicha();
    const bool escolhida = FFicha == kTodasFichas || ficha == FFicha;
    // With the numbering starting again in each ficha, its lines needn't stand together, so the
    // whole list is checked and not just the last entry.
    if (escolhida && !Contem(fichas, ficha)) fichas.push_back(ficha);
  }
  // False sorts before true, so 17, 0, 4 becomes 4, 17, 0.
  std::ranges::sort(fichas, {}, [](int ficha) { return std::pair(ficha == 0, ficha); });
  return fichas;
}

// A line is classified by its ficha and its place there: "F04A 01".
int TRptSetupRuleAcctLalur::PegarFicha() const {
  const std::string classificacao = FRegra.CLASSIFOPERACAOFIS.AsString();
  // For "F04A 01" the space is at position 5, so four characters are taken from the second on,
  // "04A ", whose digits give 4. A classification without a readable number gives 0, the mark of a
  // line without a ficha.
  return StrToIntDef(LimparStrToInteger(Copy(classificacao, 2, Pos(" ", classificacao) - 1)), 0);
}

void TRptSetupRuleAcctLalur::ImprimirLinha() const {
  // Order 7 is printed as "07".
  RepParam("R1", PreencherEsquerda(FRegra.ORDEM.AsString(), 2, "0"));
  RepParam("R2", FRegra.DESCROPERACAOFIS.AsString());
  // kTipos stands in the order of the numbers that DoParamChange offers, from 1 for "Total" to 5
  // for "Valor".
  RepParam("R3", TextoPorNumero(kTipos, FRegra.TIPO.AsInteger()));
  RepParam("R4", FRegra.REGRAOPERACAOFIS.AsString());
  RepPrintSection(kLinha);
}

void TRptSetupRuleAcctLalur::ImprimirCabecalhoFicha(int numero) const {
  const auto ficha = std::ranges::find(kFichas, numero, &TFicha::Numero);
  // Heading and lines share the parameters R1 to R4, so the texts of the last line printed must
  // not carry over into the heading.
  RepParams({"R2", "R3", "R4"});
  // A number outside the table, 0 included, still gets its heading, with a blank title.
  RepParam("R1", ficha == std::end(kFichas) ? "" : ficha->Titulo);
  // The page break is decided before the space is printed; the other way round, the space could
  // end up at the foot of the old page.
  QuebrarSeNaoCouber({{kMedida}});
  // The first ficha of a page stands right under the page header.
  ImprimirSeCouber(kEspaco);
  ImprimirComSeguinte(kTituloFicha);
}

ReportClass<TRptSetupRuleAcctLalur> FClassDll;

}  // namespace RptSetupRuleAcctLalur
