// Balances of the PIS and COFINS credits of a company, month by month: what arose, what has been used, and what is left of
// each credit.
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

namespace RptBalanceOffsetCreditSPEDPisCofins {

constexpr int kAbaixoTotal = 11, kTituloImposto = 12, kTituloMes = 13, kTitulosColunas = 14, kCredito = 15;
constexpr int kTodos = 3;  // pImposto and pOrigem: no restriction
constexpr int kPIS = 15, kPropria = 1;

// The table serves the select list, the values of a credit and the totals alike, so a column added
// here enters all three, and both sources must have it.
constexpr TColuna kValores[] = {{"VLCREDAPU", "pCrOriginal"},         {"VLCREDEXTAPU", "pCrExtenso"},
                                {"VLTOTCREDAPU", "pCrApurado"},       {"VLCREDDESCPAANT", "pCrDescontado"},
                                {"VLCREDPERPAANT", "pCrRessarc"},     {"VLCREDDCOMPPAANT", "pCrComp"},
                                {"SDCREDDISPEFD", "pCrDispPeriodo"},  {"VLCREDPEREFD", "pCrRessarcPeriodo"},
                                {"VLCREDDCOMPEFD", "pCrCompPeriodo"}, {"VLCREDTRANS", "pCreTransfPeriodo"},
                                {"VLCREDOUT", "pCrOutras"},           {"SLDCREDFIM", "pSaldoCr"}};

// Where the credits come from, by pOrigemDados.
struct TOrigemDados {
  const char *Tabela, *Data;
};
constexpr TOrigemDados kLucroReal = {"TOTALLUCROREALCREDSPED", "DATALCTOFIS"}, kEFDContribuicoes = {"EFDSALDOCOMPCRED", "DATATOTAL"};

// LerParametros builds the list of months and one query for the whole print; ImprimirEmpresa then
// runs that query for each month, and ImprimirMes prints the rows by tax.
class TRptBalanceOffsetCreditSPEDPisCofins : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .SecaoTitulos = kTitulosColunas, .CodigoEstab = ""}; }
  // The query restricts by company and not by establishment, so a second establishment would print
  // the same balances again.
  bool UmaVezPorEmpresa() const override { return true; }
  void ImprimirEmpresa() override;
  void ImprimirMes();
  void ImprimirTitulos(int imposto) const;
  void ImprimirCredito() const;
  void ImprimirTotal(const TSomaColunas& total) const;

  bool FQuebraPagina = false;  // each tax of a month begins a page
  TnClientDataSet CdsPeriodo;  // the months
  TConsulta cdsDados;          // the credits of one of them
};

void TRptBalanceOffsetCreditSPEDPisCofins::LerParametros() {
  // Widened to whole months: 15/03 to 10/05 becomes 01/03 to 31/05.
  CdsPeriodo = GerarDataPeriodo(StartOfTheMonth(StrToDate(RepParam("pCompetInicial"))), EndOfTheMonth(StrToDate(RepParam("pCompetFinal"))));
  FQuebraPagina = RepParamBoolean("pQuebra");
  // Any value other than 1 reads the kLucroReal table.
  const auto& [tabela, data] = RepParamInteger("pOrigemDados") == 1 ? kEFDContribuicoes : kLucroReal;
  const auto restringir = [&](const char* coluna, int codigo) {
    // The code 3 adds nothing to the query; for the tax, 15 adds " and IMPOSTO = 15".
    return codigo == kTodos ? "" : std::string(" and ") + coluna + " = " + ValorParaSQL(codigo);
  };
  std::string valores;
  // The comma leads because the list is put straight behind CNPJSUC.
  for (const TColuna& coluna : kValores) valores += std::string(", ") + coluna.Coluna;
  // A month's credits can have several dates. Those of one tax stand together.
  cdsDados.SetSQL(
      Format("select IMPOSTO, CODCRED, PERAPUCRED, ORIGCRED, CNPJSUC%0:s from %1:s where CODIGOEMPRESA = :pCodigoEmpresa"
             " and %2:s between :pDataIni and :pDataFim%3:s%4:s order by IMPOSTO, %2:s, CODCRED, PERAPUCRED, ORIGCRED, CNPJSUC",
             {valores, tabela, data, restringir("IMPOSTO", RepParamInteger("pImposto")), restringir("ORIGCRED", RepParamInteger("pOrigem"))}));
}

void TRptBalanceOffsetCreditSPEDPisCofins::ImprimirEmpresa() {
  for (CdsPeriodo.First(); !CdsPeriodo.Eof(); CdsPeriodo.Next()) {
    // The values follow the order in which the query names its parameters: company, first day,
    // last day.
    cdsDados.Executar({FCodigoEmpresa, CdsPeriodo["DataInicial"].Value(), CdsPeriodo["DataFinal"].Value()});
    if (!cdsDados.IsEmpty()) ImprimirMes();
  }
}

void TRptBalanceOffsetCreditSPEDPisCofins::ImprimirMes() {
  RepParam("pDataInicial", MesAno(CdsPeriodo["DataInicial"].AsDateTime()));
  TSomaColunas total(kValores);
  // 0 means that no credit has been read yet, so the first row gets titles but no total before it.
  int imposto = 0;
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next()) {
    // Stores the tax of this row and gives back that of the row before, which the change of tax is
    // judged by.
    const int anterior = std::exchange(imposto, cdsDados["IMPOSTO"].AsInteger());
    const bool outro = imposto != anterior;
    if (outro && anterior != 0) {
      ImprimirTotal(total);
      total.Zerar();
      RepEndOfPage(FQuebraPagina);
    }
    // Room for two credit lines, since the total uses the same section: a credit can then be
    // followed by its total or by another credit on the page. The titles count just when the tax
    // changes.
    QuebrarSeNaoCouber({{kTituloImposto, outro}, {kTituloMes, outro}, {kCredito, 2}});
    // Asked after the check for room, which can itself end the page; the titles are then repeated
    // for the same tax.
    if (outro || Relatorio().FimPaginaPendente()) ImprimirTitulos(imposto);
    ImprimirCredito();
    total.Somar(cdsDados);
  }
  // The last tax has no change of tax behind it to print its total. There is at least one row,
  // because ImprimirEmpresa skips empty months.
  ImprimirTotal(total);
  // A month ends its page whatever pQuebra says.
  RepEndOfPage(true);
}

void TRptBalanceOffsetCreditSPEDPisCofins::ImprimirTitulos(int imposto) const {
  const TDateTime mes = CdsPeriodo["DataInicial"].AsDateTime();
  RepParam("pTIPOIMPOSTO", imposto == kPIS ? "PIS" : "COFINS");
  RepPrintSection(kTituloImposto);
  RepParam("pDescMes", NomeMes(MonthOf(mes)) + "/" + IntToStr(YearOf(mes)));
  RepPrintSection(kTituloMes);
}

void TRptBalanceOffsetCreditSPEDPisCofins::ImprimirCredito() const {
  const TDateTime apuracao = cdsDados["PERAPUCRED"].AsDateTime();
  const std::string cnpj = cdsDados["CNPJSUC"].AsString();
  // A CNPJ that is empty or all zeros names no other company and prints as blank.
  const bool sucedida = cnpj.find_first_of("123456789") != std::string::npos;
  // The first three letters of the month's name and the year, or blank without a date.
  RepParam("pPeriodo", apuracao ? Copy(NomeMes(MonthOf(apuracao)), 1, 3) + "/" + IntToStr(YearOf(apuracao)) : "");
  RepParam("pTipoCredito", cdsDados["CODCRED"].AsString());
  RepParam("pOrigemRel", cdsDados["ORIGCRED"].AsInteger() == kPropria ? "Própria" : "Sucedida");
  RepParam("pCNPJ", sucedida ? FormatarInscrFederal(TnTipoInscrFederal::CNPJ, cnpj) : "");
  PreencherValores(*this, cdsDados, kValores);
  RepPrintSection(kCredito);
}

void TRptBalanceOffsetCreditSPEDPisCofins::ImprimirTotal(const TSomaColunas& total) const {
  // The total is printed in the section of a credit, so the texts of the last credit have to go
  // first.
  RepParams({"pTipoCredito", "pOrigemRel", "pCNPJ"});
  RepParam("pPeriodo", "*** Total");
  MostrarValores(*this, total.Valores());
  RepPrintSection(kCredito);
  ImprimirSeCouber(kAbaixoTotal);
}

ReportClass<TRptBalanceOffsetCreditSPEDPisCofins> FClassDll;

}  // namespace RptBalanceOffsetCreditSPEDPisCofins
