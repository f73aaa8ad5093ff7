// Taxes withheld on entries against their settlement: those not yet settled, those settled, the documents of each DARF,
// or a summary of the companies.
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

namespace RptListTaxWithheldAssessed {

// Section numbers of the layout. kTitulosResumo heads the pages of the summary, while the other
// lists get their heading sections from Cabecalho.
constexpr int kTitulosResumo = 8, kLinha = 10, kTotal = 11, kTexto = 12, kResumo = 13;
// The first three values index kTextoModelo in LerParametros, so they must stay 0 to 2.
enum { NaoApurados = 0, Apurados = 1, PorDarf = 2, Resumo = 3 };  // FModelo

// The options of pImposto: the tax, and the group of its codes where a DARF can settle it.
struct TImposto {
  // Opcao is the number that pImposto holds; Tipo is what the rows carry in TIPOIMPOSTO. The two
  // are not interchangeable: EncontrarImposto goes by the first, the filters by the second.
  int Opcao, Tipo;
  const char *Nome, *Grupo;
};
// PIS, COFINS and CSLL share a group, so a query by group brings back the rows of all three and
// ImprimirDARF has to separate them by Tipo.
constexpr TImposto kImpostos[] = {{1, kIRRFRetido, "IRRF", "1.02"},
                                  {2, kPISRetido, "PIS", "1.11"},
                                  {3, kCOFINSRetido, "COFINS", "1.11"},
                                  {4, kCSLLRetido, "CSLL", "1.11"},
                                  {5, kIRPJRetido, "IRPJ", nullptr}};

// The row's field, then the parameter of the printed line. Both cdsDados and the query of
// CarregarDARF are printed through this list, so a column added here must exist in both.
constexpr TColuna kColunas[] = {{"CHAVELCTOFIS", "RChaveLctoFis", TForma::Texto},
                                {"DATALCTOFIS", "RDataEmissao", TForma::Texto},
                                {"NUMERONF", "RNumero", TForma::Texto},
                                {"ESPECIENF", "REspecie", TForma::Texto},
                                {"DATA", "RDataBase", TForma::Texto},
                                {"VALORCONTABIL", "RValorContabil"},
                                {"BASECALCULO", "RBaseCalculo"},
                                {"ALIQ", "RAliquota"},
                                {"VALOR", "RValor"}};
// ALIQ has no place here, since a sum of rates means nothing.
constexpr TColuna kSomas[] = {{"VALORCONTABIL", "RValorContabil"}, {"BASECALCULO", "RBaseCalculo"}, {"VALOR", "RValor"}};

// "1708/1".
std::string CodigoEVariacao(const TnClientDataSet& linha) { return linha["CODIGOIMPOSTO"].AsString() + "/" + linha["VARIACAOIMPOSTO"].AsString(); }

// The code with what the table of taxes says about it.
std::string TextoImposto(const TnClientDataSet& linha) {
  // Looks the text up in the database, so ImprimirLista asks for it once per tax code and keeps it
  // in titulo rather than asking for each row.
  const std::string descricao =
      PegarValorCampo("IMPOSTO", "DESCRIMPOSTO", CondicaoSQL(linha["CODIGOIMPOSTO"]) + " and " + CondicaoSQL(linha["VARIACAOIMPOSTO"])).AsString();
  return CodigoEVariacao(linha) + (descricao.empty() ? "" : "  " + descricao);
}

// Two sources feed the lists. For PorDarf, ImprimirDARF runs a query of its own for each chosen
// tax. For the other models ExecutarProvedor runs FDM and filters cdsDados, which ImprimirResumo
// or ImprimirLista then goes through. Groups are found by comparing a row with the one before, so
// the index must begin with the group's fields before a loop starts.
class TRptListTaxWithheldAssessed : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.24.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;
  TPaginas Paginas() const override { return FModelo == Resumo ? TPaginas::Seguidas : TPaginas::PorEmpresa; }
  void IniciarPagina() override;
  void ImprimirEmpresa() override;

  void ExecutarProvedor();
  void ImprimirResumo() const;
  void ImprimirLista();
  void ImprimirDARF(const TImposto& imposto);
  TnClientDataSet CarregarDARF(const TImposto& imposto) const;

  void ImprimirFilial() const;
  void ImprimirLinha(const TnClientDataSet& linha, const TnClientDataSet* pessoa) const;
  void ImprimirTotal(const TSomaColunas& somas, const std::string& texto, bool com_base = false) const;
  void ImprimirTitulo(const std::string& texto) const;
  void ImprimirLinhaEmBranco() const { ImprimirEmBranco(kTexto, {"RTexto"}); }

  int FModelo = NaoApurados, FOrdenar = 0;
  // Pointers into kImpostos, which outlives the report. An empty list means no filter for the
  // provider's rows, but leaves PorDarf with nothing to print.
  std::vector<const TImposto*> FImpostos;
  // Goes into the where clause of CarregarDARF, so it is written for that query's alias R.
  std::string FFiltroPessoa;
  TnDMPowerParam FDM{"TkTaxDPListarImpostoRetido"};
  // Both refer to components inside FDM, which must therefore be declared above them: members are
  // initialized in the order of their declaration.
  TnClientDataSet &cdsDados = FDM.FindComponent("cdsDados"), &cdsPessoa = FDM.FindComponent("cdsPessoa");
};

// --- Parameters ---

void TRptListTaxWithheldAssessed::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo")) return;
  TnFraControle estab = Relatorio().GetParams().EdFindFieldControl("pCodigoEstab");
  estab.SetEnabled(RepParamInteger("pModelo") != Resumo);
  // Any change of model puts the establishment back to 1, even when the field remains enabled.
  estab.SetAsString("1");
}

// Returns the element of the table itself, so the address that LerParametros keeps stays valid. An
// unknown option throws, and thus never puts a null pointer in FImpostos.
const TImposto& EncontrarImposto(int opcao) {
  for (const TImposto& imposto : kImpostos)
    if (imposto.Opcao == opcao) return imposto;
  throw Exception("Imposto inválido: " + IntToStr(opcao));
}

void TRptListTaxWithheldAssessed::LerParametros() {
  constexpr const char* kTextoModelo[] = {" Não Apurados", " Apurados", " por Darf Gerado"};
  LerPeriodo();
  FModelo = RepParamInteger("pModelo");
  FOrdenar = RepParamInteger("pOrdenar");
  FImpostos.clear();
  for (const std::string& opcao : StrToStrArray(RepParam("pImposto"))) FImpostos.push_back(&EncontrarImposto(StrToInt(opcao)));
  // Resumo is 3, one past the last text, so the bounds test gives it an empty one.
  RepParam("RModelo", FModelo >= NaoApurados && FModelo <= PorDarf ? kTextoModelo[FModelo] : "");

  FDM.SetParam("pDataInicial", FDataInicial);
  FDM.SetParam("pDataFinal", FDataFinal);
  FDM.SetParam("pEntrada", 1);
  FDM.SetParam("pSaida", 0);
  // The chosen taxes are applied later, by the filter of ExecutarProvedor.
  FDM.SetParam("pImposto", 0);
  // Every model but NaoApurados asks for 1, so the summary adds up the same kind of rows as the
  // list of settled taxes.
  FDM.SetParam("pLctoFisRetido", FModelo == NaoApurados ? 0 : 1);
  // The chosen parties go two ways: as text to the provider, and as an SQL condition to the query
  // for the DARFs.
  const std::string pessoas = Trim(RepParam("pCodigoPessoa"));
  FDM.SetParam("pCodigoPessoa", pessoas);
  FFiltroPessoa = FilterInterval("R.CODIGOPESSOA", pessoas, TInclusion::Codes);
}

TnCabecalhoRelatorio::TOpcoes TRptListTaxWithheldAssessed::Cabecalho() const {
  // The summary's column titles come from IniciarPagina instead.
  if (FModelo == Resumo) return {};
  return {.Secoes = {9, 9}};
}

void TRptListTaxWithheldAssessed::IniciarPagina() {
  if (FModelo == Resumo) RepPrintSection(kTitulosResumo);
}

void TRptListTaxWithheldAssessed::ImprimirEmpresa() {
  // The DARFs have their own query, so the provider isn't run for them.
  if (FModelo == PorDarf) {
    for (const TImposto* imposto : FImpostos) ImprimirDARF(*imposto);
    return;
  }
  ExecutarProvedor();
  if (FModelo == Resumo) ImprimirResumo();
  else ImprimirLista();
}

void TRptListTaxWithheldAssessed::ExecutarProvedor() {
  FDM.SetEstab(FCodigoEmpresa, FCodigoEstab);
  FDM.Executar();
  TStrings tipos;
  for (const TImposto* imposto : FImpostos) tipos.push_back(IntToStr(imposto->Tipo));
  // With PIS and CSLL chosen, the condition lists kPISRetido and kCSLLRetido. With no tax chosen
  // the filter is empty and all rows stay.
  cdsDados.SetFilter(tipos.empty() ? "" : "TIPOIMPOSTO in (" + Join(tipos, ", ") + ")");
}

// --- Summary ---

// A line for each tax code, all on one page: the first one names the company.
void TRptListTaxWithheldAssessed::ImprimirResumo() const {
  RepParams({"pCabecalhoEmpresa", "pCabecalhoEstab"});  // the pages hold all companies
  // The lambda takes both with std::exchange: the first line gets the texts and leaves empty
  // strings for the company's other lines.
  std::string nome = DataSetSelecao()["NomeEmpresa"].AsString(), inscricao = DataSetSelecao()["InscrFederal"].AsString();
  const auto imprimir = [&](const std::string& imposto, Currency valor) {
    RepParam("RNomeEmpresa", std::exchange(nome, ""));
    RepParam("RInscrFederal", std::exchange(inscricao, ""));
    // A sum of zero puts "sem movimento" in place of the tax code, be it a code that adds up to
    // zero or a company without rows.
    RepParam("RImposto", valor == Currency() ? "sem movimento" : imposto);
    RepParam("RValor", valor > Currency() ? Dinheiro(valor) : "");
    ImprimirComSeguinte(kResumo);
  };
  cdsDados.SetIndexFieldNames("CODIGOIMPOSTO;VARIACAOIMPOSTO");
  std::string imposto;
  Currency valor;
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next()) {
    // std::exchange stores this row's code and returns the previous one; the sum prints when they
    // differ. Rows of 10.00 and 5.00 for 1708/1, then 7.00 for 1708/2, print 15.00 at the third
    // row and 7.00 after the loop.
    const std::string anterior = std::exchange(imposto, CodigoEVariacao(cdsDados));
    // valor is emptied before this row's amount is added, so the row starts the new code's sum.
    if (!anterior.empty() && anterior != imposto) imprimir(anterior, std::exchange(valor, {}));
    valor += cdsDados["VALOR"].AsCurrency();
  }
  // Prints the last code. It runs without rows too: imposto is then empty and valor zero, so the
  // company still gets its line.
  imprimir(imposto, valor);
}

// --- Settled and unsettled taxes ---

// Each tax code has its documents and their total. Rows without an amount are left out.
void TRptListTaxWithheldAssessed::ImprimirLista() {
  if (cdsDados.IsEmpty()) return;
  // Code and variation lead whatever FOrdenar says, since the totals need the rows of a code to be
  // adjacent.
  cdsDados.SetIndexFieldNames(std::string("CODIGOIMPOSTO;VARIACAOIMPOSTO;") + (FOrdenar == 1   ? "CHAVELCTOFIS;TIPOIMPOSTO"
                                                                               : FOrdenar == 2 ? "CODIGOPESSOA;DATALCTOFIS;CHAVELCTOFIS;TIPOIMPOSTO"
                                                                                               : "DATALCTOFIS;CHAVELCTOFIS;TIPOIMPOSTO"));
  // The FindKey below searches on this index.
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
  std::string imposto, titulo;
  TSomaColunas total(kSomas), total_periodo(kSomas);
  for (cdsDados.First(); !cdsDados.Eof(); cdsDados.Next()) {
    // Comes before the codes are compared, so a code whose rows are all skipped gets neither title
    // nor total. A base of 100.00 with a value of 0.00 stays in.
    if (cdsDados["BASECALCULO"].AsCurrency() + cdsDados["VALOR"].AsCurrency() <= Currency()) continue;
    if (const std::string anterior = std::exchange(imposto, CodigoEVariacao(cdsDados)); anterior != imposto) {
      // The establishment's heading waits for the first row that really prints.
      if (anterior.empty()) {
        ImprimirFilial();
      } else {
        // titulo still names the previous code here, so it must not be replaced until this total
        // is out.
        ImprimirTotal(total, "*** Total do Imposto " + titulo);
        total.Zerar();
        ImprimirLinhaEmBranco();
      }
      titulo = TextoImposto(cdsDados);
      ImprimirTitulo(titulo);
    }
    ImprimirLinha(cdsDados, cdsPessoa.FindKey({cdsDados["CODIGOPESSOA"].Value()}) ? &cdsPessoa : nullptr);
    total.Somar(cdsDados);
    total_periodo.Somar(cdsDados);
  }
  // There were rows, but every one was skipped, so no group is open and no total is due.
  if (imposto.empty()) return;
  ImprimirTotal(total, "*** Total do Imposto " + titulo);
  ImprimirLinhaEmBranco();
  ImprimirTotal(total_periodo, "*** Total do Período " + TextoDatas(FDataInicial, FDataFinal));
  ImprimirLinhaEmBranco();
}

// --- Documents of the DARFs ---

// The documents that the DARFs of the tax's group settle, with the columns that the other lists have.
TnClientDataSet TRptListTaxWithheldAssessed::CarregarDARF(const TImposto& imposto) const {
  // The aliases give each tax the column names of cdsDados: for PIS, BASECALCULOPIS becomes
  // BASECALCULO. Without a Grupo the query has none of these three columns.
  const std::string valores = imposto.Grupo ? Format(", R.BASECALCULO%0:s BASECALCULO, R.ALIQ%0:s ALIQ, R.VALOR%0:s VALOR", {imposto.Nome}) : "";
  // The period is tested on the final date of the DARF's debt, not on the document's date, so a
  // document from outside the period can appear. "is distinct from" keeps debts whose FORMADEBITO
  // is null. DATA, the line's base date, is here the due date.
  TnClientDataSet darfs = ExecutarSQL(
      "select D.CHAVEDEBITOFED, D.CODIGOIMPOSTO, D.VARIACAOIMPOSTO, D.DATALCTOCTR, D.DATAFINAL, D.DATAVENCIMENTO DATA,"
      " RDF.TIPOIMPOSTORETIDO TIPOIMPOSTO, R.CHAVELCTOFISENTRETIDO CHAVELCTOFIS, R.DATALCTOFIS, R.NUMERONF, R.ESPECIENF, R.VALORCONTABIL,"
      " R.CODIGOPESSOA, P.NOMEPESSOA, P.SIGLAESTADO, P.INSCRFEDERAL" +
          valores +
          " from LCTOFISENTRETIDODEBITOFED RDF"
          " join LCTOFISENTRETIDO R on R.CODIGOEMPRESA = RDF.CODIGOEMPRESA and R.CODIGOESTAB = RDF.CODIGOESTAB"
          " and R.CHAVELCTOFISENTRETIDO = RDF.CHAVELCTOFISENTRETIDO"
          " join DEBITOFEDERAL D on D.CODIGOEMPRESA = RDF.CODIGOEMPRESA and D.CODIGOESTAB = RDF.CODIGOESTAB"
          " and D.CHAVEDEBITOFED = RDF.CHAVEDEBITOFED and D.FORMADEBITO is distinct from 1 and D.DATAFINAL between :pDataInicial and :pDataFinal"
          " join IMPOSTO I on I.CODIGOIMPOSTO = D.CODIGOIMPOSTO and I.VARIACAOIMPOSTO = D.VARIACAOIMPOSTO"
          " left join PESSOA P on P.CODIGOPESSOA = R.CODIGOPESSOA"
          " where RDF.CODIGOEMPRESA = :pCodigoEmpresa and RDF.CODIGOESTAB = :pCodigoEstab" +
          FFiltroPessoa + (imposto.Grupo ? " and I.CODIGOGRUPOIMPOSTO = " + ValorParaSQL(imposto.Grupo) : ""),
      {FDataInicial, FDataFinal, FCodigoEmpresa, FCodigoEstab});
  // CHAVEDEBITOFED comes first to keep the documents of a DARF together, which its total depends
  // on.
  darfs.SetIndexFieldNames("CHAVEDEBITOFED;CODIGOIMPOSTO;VARIACAOIMPOSTO;DATALCTOCTR;DATALCTOFIS;CHAVELCTOFIS");
  return darfs;
}

void TRptListTaxWithheldAssessed::ImprimirDARF(const TImposto& imposto) {
  TnClientDataSet darfs = CarregarDARF(imposto);
  if (darfs.IsEmpty()) return;
  ImprimirFilial();
  const bool com_base = imposto.Tipo == kIRRFRetido;
  const std::string nome = imposto.Nome;
  TSomaColunas total(kSomas), total_geral(kSomas);
  std::optional<std::int64_t> debito;
  const auto totalizar_darf = [&] {
    if (!debito) return;
    ImprimirTotal(total, "*** Total do DARF " + nome, com_base);
    total.Zerar();
    ImprimirLinhaEmBranco();
  };
  // Leaves the rows of this tax, out of those its group shares, that have a number other than
  // zero. The condition names columns that the query lacks without a Grupo, hence the test here
  // and again in the loop.
  if (imposto.Grupo) darfs.SetFilter("TIPOIMPOSTO = " + IntToStr(imposto.Tipo) + " and (BASECALCULO <> 0 or ALIQ <> 0 or VALOR <> 0)");
  for (darfs.First(); imposto.Grupo && !darfs.Eof(); darfs.Next()) {
    // An empty debito differs from any key, so the first row opens a DARF as well. totalizar_darf
    // must run before debito is set, or an empty total would print above the first DARF.
    if (debito != darfs["CHAVEDEBITOFED"].AsLargeInt()) {
      totalizar_darf();
      debito = darfs["CHAVEDEBITOFED"].AsLargeInt();
      ImprimirTitulo(Format("DARF: %s        Código/Variação: %s        Período: %s a %s",
                            {nome, CodigoEVariacao(darfs), darfs["DATALCTOCTR"].AsString(), darfs["DATAFINAL"].AsString()}));
    }
    // The query already joins the party, so the row is its own source of party data.
    ImprimirLinha(darfs, &darfs);
    total.Somar(darfs);
    total_geral.Somar(darfs);
  }
  // Closes the last DARF. If no row passed the filter, debito is still empty and this does
  // nothing.
  totalizar_darf();
  ImprimirTotal(total_geral, "*** Total Geral", com_base);
  ImprimirLinhaEmBranco();
}

// --- Lines ---

void TRptListTaxWithheldAssessed::ImprimirFilial() const {
  if (!VariosEstabs()) return;
  RepParam("RTexto", "Filial: " + CriarTextoItemEstab(DataSetSelecao()));
  ImprimirComSeguinte(kTexto);
  ImprimirLinhaEmBranco();
}

void TRptListTaxWithheldAssessed::ImprimirTitulo(const std::string& texto) const {
  RepParam("RTexto", texto);
  ImprimirComSeguinte(kTexto);
}

// Without a party its columns stay empty.
void TRptListTaxWithheldAssessed::ImprimirLinha(const TnClientDataSet& linha, const TnClientDataSet* pessoa) const {
  const int tipo = linha["TIPOIMPOSTO"].AsInteger();
  // A TIPOIMPOSTO that the table doesn't have leaves the tax's name blank instead of stopping the
  // report.
  const auto imposto = std::ranges::find(kImpostos, tipo, &TImposto::Tipo);
  PreencherValores(*this, linha, kColunas);
  RepParam("RFornecedor", pessoa ? (*pessoa)["CODIGOPESSOA"].AsString() + "  " + (*pessoa)["NOMEPESSOA"].AsString() : "");
  RepParam("RUF", pessoa ? (*pessoa)["SIGLAESTADO"].AsString() : "");
  RepParam("RInscrFederal", pessoa ? (*pessoa)["INSCRFEDERAL"].AsString() : "");
  RepParam("RImposto", imposto == std::end(kImpostos) ? "" : imposto->Nome);
  RepPrintSection(kLinha);
}

void TRptListTaxWithheldAssessed::ImprimirTotal(const TSomaColunas& somas, const std::string& texto, bool com_base) const {
  MostrarValores(*this, somas.Valores());
  // Has to follow MostrarValores, which fills the three sums of kSomas. ImprimirDARF sets com_base
  // for IRRF, so its totals keep the accounting value and the base; elsewhere the tax value stands
  // alone.
  if (!com_base) RepParams({"RValorContabil", "RBaseCalculo"});
  RepParam("RTexto", texto);
  RepPrintSection(kTotal);
}

ReportClass<TRptListTaxWithheldAssessed> FClassDll;

}  // namespace RptListTaxWithheldAssessed
