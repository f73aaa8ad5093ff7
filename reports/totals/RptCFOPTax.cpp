// Tax rules configured per CFOP and fiscal operation, for the tax regime that the layout stands for.
#include "reports/totals/cfopoperations.h"

namespace RptCFOPTax {

// The fields of all the regimes' queries together. No single query gives them all: that of Lalur
// has no tax, and those of Simples and LucroPresumido have no TIPO.
struct TMapImposto {
  MAP_FIELDS(CODIGOCFOP, DESCRCFOP, CODIGOOPERACAOFIS, DESCROPERACAOFIS, REGRABASECALCULO, REGRARECEITA, DESCRIMPOSTO, CODIGOIMPOSTO, TIPO,
             VARIACAOIMPOSTO, OPERACAO)
};

// LucroPresumido serves as an index into kRegimes, so that table must keep the order of these
// values.
enum TRegime { LucroReal, SSimples, Lalur, ContribPatronal, Simples, LucroPresumido };

// The layout declares a value that tells its regime; one that declares none of them is that of presumed profit. Of
// several the first one says which rules are listed, and all of them what a line shows.
struct TLayoutDoRegime {
  TRegime regime;
  const char* valor;
  const char* tabela;
  // Goes into the select list between other columns, so it neither begins nor ends with a comma,
  // and it names the rules' table by the alias CI.
  const char* colunas;
};
// The order is also one of precedence: a layout that declares both RTipo and RLalur lists the
// rules of LucroReal.
constexpr TLayoutDoRegime kRegimes[] = {
    {LucroReal, "RTipo", "CFOPIMPOSTOLR", "CI.REGRABASECALCULO, CI.TIPO"},
    {SSimples, "RSSimples", "CFOPIMPOSTOSSIMPLES", "CI.REGRABASECALCULO, CI.TIPO"},
    {Lalur, "RLalur", "CFOPIMPOSTOLA", "CI.TIPO, CI.OPERACAO, CI.REGRABASECALCULO"},
    {ContribPatronal, "RContribPatronal", "CFOPIMPOSTOCONTPATRONAL", "CI.REGRABASECALCULO, CI.REGRARECEITA, CI.TIPO"},
    {Simples, "RSimples", "CFOPIMPOSTO", "CI.REGRABASECALCULO, CI.REGRARECEITA"},
    {LucroPresumido, "", "CFOPIMPOSTO", "CI.REGRABASECALCULO, CI.REGRARECEITA"},
};

constexpr int kQuebra = 9, kEspaco = 11;
// Parts the table CFOPIMPOSTO between the two regimes that share it: Simples lists this tax alone,
// LucroPresumido all but this one.
constexpr const char* kImpostoSimples = "6106";
enum { PorNatureza = 1, PorImposto = 2, PorOperacao = 3 };

// LerParametros settles the regime, then the break, then the query, as each needs the one before.
// ImprimirEmpresa runs that query for the establishment at work and prints a line for each rule,
// under a heading whenever the break key changes.
class TRptCFOPTax : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.27.0]"; }

 private:
  void LerParametros() override;
  void ReconhecerRegime();
  bool Regime(TRegime regime) const { return FRegime->regime == regime; }
  // Regime asks for the one whose rules are listed, Presente for any that the layout declares.
  // With several declared, Presente is true for each of them and Regime for one.
  bool Presente(TRegime regime) const { return FPresentes.count(regime) > 0; }
  // These regimes have rules for operations, the others for taxes.
  bool ListaOperacoes() const { return Regime(Lalur) || Regime(ContribPatronal); }
  // The others show no kind, on narrower sections.
  bool ComTipo() const { return !Regime(Simples) && !Regime(LucroPresumido); }
  std::string MontarSQL() const;
  std::string Ordem() const;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEmpresa() override;
  std::string TextoQuebra() const;
  std::string ChaveQuebra() const;
  void PreencherLinha();

  std::string Natureza() const { return FormatarCFOP(FImposto.CODIGOCFOP.AsString()) + "  " + FImposto.DESCRCFOP.AsString(); }
  std::string Operacao() const { return FImposto.CODIGOOPERACAOFIS.AsString() + "  " + FImposto.DESCROPERACAOFIS.AsString(); }
  std::string Imposto() const {
    return FImposto.CODIGOIMPOSTO.AsString() + "/" + FImposto.VARIACAOIMPOSTO.AsString() + "  " + FImposto.DESCRIMPOSTO.AsString();
  }

  const TLayoutDoRegime* FRegime = nullptr;  // the one whose rules are listed
  std::set<TRegime> FPresentes;
  int FQuebra = PorNatureza;
  TConsulta cdsImposto;
  // Bound to cdsImposto, so it must stay declared after it: members are built in the order of
  // their declaration.
  const TMapImposto FImposto = MapearFields<TMapImposto>(cdsImposto);
};

void TRptCFOPTax::ReconhecerRegime() {
  FPresentes.clear();
  FRegime = &kRegimes[LucroPresumido];
  for (const auto& regime : kRegimes) {
    if (!Relatorio().GetParams().IsDeclared(regime.valor)) continue;
    // The set is empty until the first match, so later ones don't replace it. RSSimples and RLalur
    // together give the rules of SSimples, with both regimes in FPresentes.
    if (FPresentes.empty()) FRegime = &regime;
    FPresentes.insert(regime.regime);
  }
  if (FPresentes.empty()) FPresentes.insert(LucroPresumido);
}

// Each order begins with the fields of ChaveQuebra. ImprimirEmpresa compares a key with the
// previous one alone, so rows of one group that didn't stand together would repeat its heading.
std::string TRptCFOPTax::Ordem() const {
  switch (FQuebra) {
    // The query of Lalur has no tax columns, so its order can't name them.
    case PorNatureza: return ListaOperacoes() ? "CODIGOCFOP;CODIGOOPERACAOFIS" : "CODIGOCFOP;CODIGOIMPOSTO;VARIACAOIMPOSTO;CODIGOOPERACAOFIS";
    case PorImposto: return "CODIGOIMPOSTO;VARIACAOIMPOSTO;CODIGOOPERACAOFIS;CODIGOCFOP";
    default: return "CODIGOOPERACAOFIS;CODIGOCFOP";
  }
}

std::string TRptCFOPTax::MontarSQL() const {
  // The rules of Lalur are kept without a tax: neither these columns nor the join to IMPOSTO below
  // apply to them.
  const std::string imposto = Regime(Lalur) ? "" : "CI.CODIGOIMPOSTO, CI.VARIACAOIMPOSTO, I.DESCRIMPOSTO, ";
  std::string sql = "select cast(CI.CODIGOCFOP as varchar(7)) CODIGOCFOP, " + imposto + "CI.CODIGOOPERACAOFIS, " + FRegime->colunas +
                    ", O.DESCROPERACAOFIS, C.DESCRCFOP from " + FRegime->tabela + " CI";
  if (!Regime(Lalur)) sql += " join IMPOSTO I on I.CODIGOIMPOSTO = CI.CODIGOIMPOSTO and I.VARIACAOIMPOSTO = CI.VARIACAOIMPOSTO";
  // These are inner joins: a rule whose operation or CFOP isn't registered doesn't come out. The
  // two parameters take the values that ImprimirEmpresa passes, company first.
  sql +=
      " join OPERACAOFIS O on O.CODIGOOPERACAOFIS = CI.CODIGOOPERACAOFIS"
      " join CFOP C on C.CODIGOEMPRESA = CI.CODIGOEMPRESA and C.CODIGOESTAB = CI.CODIGOESTAB and C.CODIGOCFOP = CI.CODIGOCFOP"
      " where CI.CODIGOEMPRESA = :pCodigoEmpresa and CI.CODIGOESTAB = :pCodigoEstab";
  if (Regime(Simples)) sql += std::string(" and CI.CODIGOIMPOSTO = ") + kImpostoSimples;
  if (Regime(LucroPresumido)) sql += std::string(" and CI.CODIGOIMPOSTO <> ") + kImpostoSimples;
  // The description given to the filters is that of the operation when a regime of operations is
  // broken by tax or by operation, and that of the CFOP in all other cases.
  const bool da_operacao = FQuebra != PorNatureza && ListaOperacoes();
  sql += FiltrosCFOP(*this, "CI", da_operacao ? "O.DESCROPERACAOFIS" : "C.DESCRCFOP");
  if (Regime(ContribPatronal)) sql += FilterInterval("CI.TIPO", RepParam("pTipoReceita"), TInclusion::Codes);
  return sql;
}

void TRptCFOPTax::LerParametros() {
  ReconhecerRegime();
  FQuebra = RepParamInteger("pQuebra", PorNatureza);
  // LALUR rules know no tax, and only two regimes are ordered by operation.
  if (FQuebra == PorImposto && Regime(Lalur)) FQuebra = PorOperacao;
  // Lalur asked by tax has just become by operation and stays so, as it lists operations.
  // LucroReal asked by operation ends by tax.
  if (FQuebra == PorOperacao && !ListaOperacoes()) FQuebra = PorImposto;
  if (FQuebra == PorNatureza) RepParam("pTipoOpev1", "Naturezas");
  // Broken by tax, neither line applies and pTipoOpev1 is left as it was.
  if (FQuebra == PorOperacao) RepParam("pTipoOpev1", "Operações");
  // The text and the order both depend on FQuebra, so they are built after it has been corrected.
  cdsImposto.SetSQL(MontarSQL());
  cdsImposto.SetIndexFieldNames(Ordem());
}

TnCabecalhoRelatorio::TOpcoes TRptCFOPTax::Cabecalho() const {
  // Goes with the choice between sections 10 and 13 in ImprimirEmpresa: headings and lines must be
  // of the same width.
  const int secao = ComTipo() ? 8 : 12;
  return {.Secoes = {secao, secao}};
}

void TRptCFOPTax::ImprimirEmpresa() {
  // A break outside 1 to 3 prints nothing, and the query isn't run.
  if (FQuebra < PorNatureza || FQuebra > PorOperacao) return;
  cdsImposto.Executar({FCodigoEmpresa, FCodigoEstab});
  std::string ultima;
  for (cdsImposto.First(); !cdsImposto.Eof(); cdsImposto.Next()) {
    // An empty `ultima` marks the first group, which has no space above it. The heading is queued,
    // so that it stays with the first line of its group.
    if (const std::string chave = ChaveQuebra(); chave != ultima) {
      if (!ultima.empty()) ImprimirSeCouber(kEspaco);
      RepParam("RTexto", TextoQuebra());
      ImprimirComSeguinte(kQuebra);
      ultima = chave;
    }
    PreencherLinha();
    RepPrintSection(ComTipo() ? 10 : 13);
  }
}

std::string TRptCFOPTax::ChaveQuebra() const {
  switch (FQuebra) {
    case PorNatureza: return IntToStr(FImposto.CODIGOCFOP.AsInteger());
    // The separator keeps tax 1 with variation 23 apart from tax 12 with variation 3, which would
    // both read "123".
    case PorImposto: return FImposto.CODIGOIMPOSTO.AsString() + ";" + FImposto.VARIACAOIMPOSTO.AsString();
    default: return FImposto.CODIGOOPERACAOFIS.AsString();
  }
}

std::string TRptCFOPTax::TextoQuebra() const { return FQuebra == PorNatureza ? Natureza() : FQuebra == PorImposto ? Imposto() : Operacao(); }

// A line shows what the heading above it leaves out. Which report values receive it depends on the
// layout, so several tests here ask Presente and not Regime.
void TRptCFOPTax::PreencherLinha() {
  const int tipo = FImposto.TIPO.AsInteger();
  if (FQuebra == PorOperacao) {
    RepParam("pImpostoouOperacao", Natureza());
  } else if (FQuebra == PorNatureza && Presente(Lalur)) {
    RepParam("pImpostoouOperacao", Operacao());
  } else {
    // Broken by CFOP the line names the tax; broken by tax it names the CFOP, under the same
    // report value.
    RepParam("RImposto", FQuebra == PorNatureza ? Imposto() : Natureza());
    RepParam("ROperacao", Operacao());
  }
  RepParam("RRegra", FImposto.REGRABASECALCULO.AsString());
  if (Presente(LucroPresumido) || Presente(ContribPatronal)) RepParam("RRegraReceita", FImposto.REGRARECEITA.AsString());

  // Some kinds have no text.
  const auto preencher = [&](const char* valor, int codigo, int primeiro, std::initializer_list<const char*> textos) {
    // A code outside the list clears the value, which would otherwise keep the text of the line
    // before. With `primeiro` 1 and five texts, 1 takes the first and 5 the last, while 0 and 6
    // give an empty text.
    const int indice = codigo - primeiro;
    RepParam(valor, indice >= 0 && indice < static_cast<int>(textos.size()) ? textos.begin()[indice] : "");
  };
  // Both branches write RTipo, and LucroReal goes first when the layout declares both regimes.
  // Here each kind other than 1 and 4 reads as a calculation base; in the branch below each one
  // other than 1 is a deduction.
  if (Regime(LucroReal)) RepParam("RTipo", tipo == 1 ? "Receita" : tipo == 4 ? "Automático" : "Base de Cálculo");
  else if (Presente(SSimples)) RepParam("RTipo", tipo == 1 ? "Receita" : "Dedução");
  if (Presente(Lalur)) {
    preencher("pTipo", tipo, 1, {"Total", "Parcela não Dedutível", "Atividades em Geral", "Atividade Rural", "Valor 1"});
    preencher("pOperacao", FImposto.OPERACAO.AsInteger(), 0, {"Diminuir", "Somar"});
  }
  if (Presente(ContribPatronal)) preencher("RTipoReceita", tipo, 1, {"Receita Tributada", "Outras Atividades"});
}

ReportClass<TRptCFOPTax> FClassDll;

}  // namespace RptCFOPTax
