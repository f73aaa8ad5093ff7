// PIS/COFINS of real-estate units under presumed profit: for each unit its receipts, and the costs that give credit in
// the same months, as the EFD-Contribuições records them.
#include "reports/shared/columns.h"

namespace RptStatementProfitPresumedUnitProperty {

// Lists the units of each establishment and, under each unit, its receipts and costs month by
// month, then the totals. AbrirDados has to run first: it loads the units and one query for each
// record of kRegistros, receipts included even when the user doesn't list them, since their months
// decide what is printed. The cursor of curUnidades drives the rest, and the movement queries are
// narrowed to its current unit. Printed lines add to the sums of the unit, these pass into those
// of the establishment, and both are zeroed once their totals are out.
constexpr int kEmpreendimento = 8, kLinha = 9, kTituloOperacao = 17, kTotal = 18, kFimUnidade = 19, kSeparador = 20, kFimCompetencia = 23;
struct TSecoesUnidade {
  int Titulos, Linha;
};
constexpr TSecoesUnidade kComTipoUnidade = {13, 14}, kSemTipoUnidade = {15, 16};

// By their codes, from "01" on.
constexpr const char* kOperacoes[] = {"a Vista Unid.Concl.", "a Prazo Unid.Concl.", "a Vista Unid.Constr.", "a Prazo Unid.Constr.", "Outras"};
// UNIDIMOB is looked up here as a number: "04" becomes 4 and gives "Unid.Inc.Imob.".
constexpr const char* kTiposUnidade[] = {"Terr. p/Venda", "Terr. Loteamento", "Lote Desm.Terr.", "Unid.Inc.Imob.", "Prédio p/Venda", "Outras"};

// The names on the left are the aliases in TRegistro::Colunas, so one table serves the three
// records.
constexpr TColuna kValores[] = {{"VALOR", "R6"}, {"BASE", "R7"}, {"PIS", "R9"}, {"COFINS", "R11"}};
constexpr TColuna kTotais[] = {{"VALOR", "T6"}, {"BASE", "T7"}, {"PIS", "T9"}, {"COFINS", "T11"}};

// The records of the return that the user can list, with their columns under common names.
struct TRegistro {
  const char *Opcao, *Nome, *Descricao;
  // Colunas goes into the select as it is. It has to deliver VALOR, BASE, PIS, COFINS, CSTPIS and
  // CSTCOFINS, which are read by these names whatever the table.
  const char *Tabela, *Colunas;
  const char* Ordem;  // within a month
};
// F200 has to stay first: PegarCompetencias, ImprimirUnidade and ImprimirLinha take the front of
// FMovimentos for the receipts.
constexpr TRegistro kRegistros[] = {
    {"0", "F200", "Unidade Imobiliária Vendida - F200", "EFDUNIDIMOBVENDIDA",
     "VLTOTREC VALOR, VLBC BASE, CSTPIS, VLPIS PIS, CSTCOFINS, VLCOFINS COFINS", "VLTOTREC"},
    {"1", "F205", "Custo Incorrido Unidade Imobiliária - F205", "EFDUNIDIMOBCUSTOINC",
     "VLBCCUSINC VALOR, VLBCCUSINC BASE, CSTPIS, VLCREDPISDESC PIS, CSTCOFINS, VLCREDCOFINSDESC COFINS", "VLCREDPISDESC"},
    {"2", "F210", "Custo Orçado Unidade Imobiliária - F210", "EFDUNIDIMOBCUSTOORC",
     "VLCUSORCAJU VALOR, VLBCCRED BASE, CSTPIS, VLCREDPISUTIL PIS, CSTCOFINS, VLCREDCOFINSUTIL COFINS", "SEQUENCIA"}};

struct TMovimento {
  // Refers to an element of kRegistros, which has static storage, so it stays valid after the loop
  // that fills the list.
  const TRegistro& Registro;
  bool Lista;
  TConsulta Linhas;
  TSomaColunas Unidade{kTotais}, Estab{kTotais};
};

struct TMapUnidade {
  MAP_FIELDS(CODIGOEMPRESA, CODIGOESTAB, NUMCADIMOB, IDENTEMP, CPFCNPJADQU, DTOPER, INDOPER, UNIDIMOB)
};

class TRptStatementProfitPresumedUnitProperty : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.103.0]"; }
  void ImprimirInterno() override;

 private:
  void AbrirDados();
  std::set<TDateTime> PegarCompetencias();
  void ImprimirUnidade();
  void ImprimirCabecalhoUnidade(bool completo) const;
  void ImprimirLinha(TMovimento& movimento) const;
  void ImprimirTotaisUnidade();
  void ImprimirTotaisEstab();
  void ImprimirTotal(const std::string& titulo, const TSomaColunas& somas) const;

  TSecoesUnidade FSecoesUnidade = kComTipoUnidade;
  TConsulta curUnidades;
  // Follows the current row of curUnidades, and has to be declared after it because the
  // initializer uses it.
  TMapUnidade FUnidade = MapearFields<TMapUnidade>(curUnidades);
  std::vector<TMovimento> FMovimentos;  // in the order of kRegistros
};

void TRptStatementProfitPresumedUnitProperty::ImprimirInterno() {
  AbrirDados();
  TnCabecalhoRelatorio cabecalho(Relatorio(), {});
  // No step here: the inner loop leaves the cursor on the first unit of the next establishment.
  // Company and establishment are copied out first, because the fields change with the cursor.
  for (curUnidades.First(); !curUnidades.Eof();) {
    const int empresa = FUnidade.CODIGOEMPRESA.AsInteger(), estab = FUnidade.CODIGOESTAB.AsInteger();
    RepEndOfPage(true);
    cabecalho.SetCodigoEstab(IntToStr(estab));
    cabecalho.Executar(empresa);
    for (; !curUnidades.Eof() && FUnidade.CODIGOEMPRESA.AsInteger() == empresa && FUnidade.CODIGOESTAB.AsInteger() == estab; curUnidades.Next())
      ImprimirUnidade();
    // The cursor has left the establishment by now, so its totals rest on the sums alone.
    ImprimirTotaisEstab();
  }
}

// --- Parameters and data ---

void TRptStatementProfitPresumedUnitProperty::AbrirDados() {
  // Whole months, whatever days were chosen: 15/03 to 10/05 reads from 1 March to the end of May.
  const TDateTime inicial = StartOfTheMonth(StrToDate(Trim(RepParam("pDataInicial"))));
  const TDateTime final = EndOfTheMonth(StrToDate(Trim(RepParam("pDataFinal"))));
  RepParam("pPeriodo", "Período de " + MesAno(inicial) + " a " + MesAno(final));
  const std::string tipos = Trim(RepParam("pIndUnidImob"));
  // One type alone, such as "03", takes sections 15 and 16. No choice, or a list such as "03;04",
  // takes 13 and 14, as the units may then differ in type.
  FSecoesUnidade = tipos.empty() || Pos(";", tipos) > 0 ? kComTipoUnidade : kSemTipoUnidade;

  const std::string unidades = FilterInterval("CODIGOEMPRESA", RepParam("pCodigoEmpresa"), TInclusion::Codes) +
                               FilterInterval("CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes) +
                               FilterInterval("NUMCADIMOB", RepParam("pNumCadImob"), TInclusion::Texts);
  // ImprimirInterno needs this order: it starts a new page whenever the company or the
  // establishment changes, so the units of one must be adjacent.
  curUnidades.SetSQL(
      "select CODIGOEMPRESA, CODIGOESTAB, NUMCADIMOB, IDENTEMP, CPFCNPJADQU, DTOPER, INDOPER, UNIDIMOB from EFDUNIDIMOBILIARIA where " +
      FilterInterval("INDOPER", RepParam("pIndOper"), TInclusion::Texts, false) + FilterInterval("UNIDIMOB", tipos, TInclusion::Texts) + unidades +
      " order by CODIGOEMPRESA, CODIGOESTAB, NUMCADIMOB");
  curUnidades.Executar();

  const TStrings listar = StrToStrArray(Trim(RepParam("pListarInfo")));
  // A second print must not go on with the rows and sums of the first.
  FMovimentos.clear();
  for (const TRegistro& registro : kRegistros) {
    // These columns lead the order because the ranges set later give their values in this same
    // sequence.
    const std::string chaves = "CODIGOEMPRESA, CODIGOESTAB, NUMCADIMOB, COMPRECEB";
    TConsulta linhas("select " + chaves + ", " + registro.Colunas + " from " + registro.Tabela +
                     " where COMPRECEB between :pDataInicial and :pDataFinal" + unidades + " order by " + chaves + ", " + registro.Ordem);
    linhas.Executar({inicial, final});
    FMovimentos.push_back({registro, InStrArray(registro.Opcao, listar), std::move(linhas)});
  }
}

// The months in which the unit has receipts: only these are listed, costs included.
std::set<TDateTime> TRptStatementProfitPresumedUnitProperty::PegarCompetencias() {
  // The set keeps a month with several receipts once, and sorts the months. It is complete before
  // any line is printed, because ImprimirUnidade puts other ranges on the same receipts.
  std::set<TDateTime> competencias;
  TnClientDataSet& recebimentos = FMovimentos.front().Linhas;
  // Three keys leave the month open; ImprimirUnidade adds it as the fourth.
  recebimentos.SetRange({FUnidade.CODIGOEMPRESA.Value(), FUnidade.CODIGOESTAB.Value(), FUnidade.NUMCADIMOB.Value()});
  for (recebimentos.First(); !recebimentos.Eof(); recebimentos.Next()) competencias.insert(recebimentos["COMPRECEB"].AsDateTime());
  return competencias;
}

// --- One unit ---

// Receipts stand together under the unit; without them each month's costs have a heading of their own. The lines of a
// month stand on one page: only its receipts tell which it is.
void TRptStatementProfitPresumedUnitProperty::ImprimirUnidade() {
  const bool um_cabecalho = FMovimentos.front().Lista;
  bool primeiro = true;
  for (const TDateTime competencia : PegarCompetencias()) {
    // With receipts listed, months after the first start as if they had their heading. Without
    // them each month starts with none.
    bool tem_cabecalho = um_cabecalho && !primeiro, imprimiu = false;
    for (TMovimento& movimento : FMovimentos) {
      if (!movimento.Lista) continue;
      movimento.Linhas.SetRange({FUnidade.CODIGOEMPRESA.Value(), FUnidade.CODIGOESTAB.Value(), FUnidade.NUMCADIMOB.Value(), competencia});
      for (movimento.Linhas.First(); !movimento.Linhas.Eof(); movimento.Linhas.Next()) {
        // The heading waits until a line is found. If the first month has no costs to list,
        // primeiro stays true and the full heading goes to the next month that has some.
        if (!std::exchange(tem_cabecalho, true)) ImprimirCabecalhoUnidade(std::exchange(primeiro, false));
        ImprimirLinha(movimento);
        imprimiu = true;
      }
    }
    if (!imprimiu) continue;
    Relatorio().ImprimirPendentes();
    ImprimirSeCouber(kFimCompetencia);
  }
  // Also reached by a unit without receipts, whose sums are zero and print nothing.
  ImprimirTotaisUnidade();
}

void TRptStatementProfitPresumedUnitProperty::ImprimirCabecalhoUnidade(bool completo) const {
  if (completo) {
    const std::string operacao = FUnidade.INDOPER.AsString();
    ImprimirComSeguinte(kSeparador);
    RepParam("A1", "Indicador de Operação: " + operacao + " - " + TextoPorNumero(kOperacoes, StrToIntDef(operacao, 0)));
    ImprimirComSeguinte(kTituloOperacao);
    RepParam("R1", FUnidade.IDENTEMP.AsString());
    ImprimirComSeguinte(kEmpreendimento);
    ImprimirComSeguinte(FSecoesUnidade.Titulos);
  }
  RepParam("R2", FUnidade.CPFCNPJADQU.AsString());
  RepParam("R3", FUnidade.DTOPER.AsString());
  RepParam("R5", TextoPorNumero(kTiposUnidade, StrToIntDef(FUnidade.UNIDIMOB.AsString(), 0)));
  ImprimirComSeguinte(FSecoesUnidade.Linha);
}

void TRptStatementProfitPresumedUnitProperty::ImprimirLinha(TMovimento& movimento) const {
  const TnClientDataSet& linha = movimento.Linhas;
  PreencherValores(*this, linha, kValores);
  RepParam("R8", PreencherEsquerda(linha["CSTPIS"].AsString(), 2, "0"));
  RepParam("R10", PreencherEsquerda(linha["CSTCOFINS"].AsString(), 2, "0"));
  // Compared by address, so the argument has to be the element of FMovimentos itself and not a
  // copy.
  RepParam("R12", &movimento == &FMovimentos.front() ? linha["COMPRECEB"].AsString() : "");
  RepParam("R13", movimento.Registro.Descricao);
  ImprimirComSeguinte(kLinha);
  // Lines are added as they are printed, so the totals cover just what the user chose to list.
  movimento.Unidade.Somar(linha);
}

// --- Totals ---

void TRptStatementProfitPresumedUnitProperty::ImprimirTotaisUnidade() {
  bool imprimiu = false;
  for (TMovimento& movimento : FMovimentos) {
    if (movimento.Unidade.Total() > Currency()) {
      ImprimirTotal(std::string("Total ") + movimento.Registro.Nome + " Empreendimento", movimento.Unidade);
      imprimiu = true;
    }
    // Has to come before the sums are cleared, and is done even when no total was printed: units
    // of 100 and 250 leave 350 for the establishment.
    movimento.Estab += movimento.Unidade;
    movimento.Unidade.Zerar();
  }
  if (imprimiu) ImprimirSeCouber(kFimUnidade);
}

void TRptStatementProfitPresumedUnitProperty::ImprimirTotaisEstab() {
  bool imprimiu = false;
  for (TMovimento& movimento : FMovimentos) {
    if (movimento.Estab.Total() > Currency()) {
      // The separator comes once, before the first total, and not at all when there is none.
      if (!std::exchange(imprimiu, true)) ImprimirComSeguinte(kSeparador);
      ImprimirTotal(std::string("Total Geral ") + movimento.Registro.Nome + ":", movimento.Estab);
    }
    movimento.Estab.Zerar();
  }
}

void TRptStatementProfitPresumedUnitProperty::ImprimirTotal(const std::string& titulo, const TSomaColunas& somas) const {
  RepParam("T1", titulo);
  // The sums were built with kTotais, so the values go to T6, T7, T9 and T11 for unit and
  // establishment alike.
  MostrarValores(*this, somas.Valores());
  RepPrintSection(kTotal);
}

ReportClass<TRptStatementProfitPresumedUnitProperty> FClassDll;

}  // namespace RptStatementProfitPresumedUnitProperty
