/*
 * Prints, for each activity of a tax, the totals of a period that add to or subtract from the
 * profit, closed by a line of sums. One query loads the totals of the period, and both activities
 * scan that same dataset, each picking its rows through a table of operation ranges. The tables
 * decide which operations count, which column holds the amount and whether it is an addition or an
 * exclusion, so a change of rule is mostly a change of table.
 */
#include "reports/federal/RptBookLalurPartA/adjustments.h"

#include <span>

#include "platform/taxrules/lalur.h"
#include "reports/federal/RptBookLalurPartA/sections.h"

namespace RptBookLalurPartA {

namespace {

constexpr int kMedidaAjuste = 12;

// The operations of a range that adjust the profit, without those that only gather others.
struct TFaixa {
  // Both ends belong to the range.
  int De, Ate;
  // A view without a copy: the lists it points to must outlive the table, as the constants below
  // do.
  std::span<const int> Fora;
  const char* Valor;
  TAjusteLucro (*Ajuste)(int operacao);
  bool ComZerados = false;  // unless the user leaves zeros out

  // For example 3040 lies between 3000 and 3080 but is in kForaCustos, so it is refused, while
  // 3050 is accepted.
  bool Contem(int operacao) const { return operacao >= De && operacao <= Ate && std::find(Fora.begin(), Fora.end(), operacao) == Fora.end(); }
};

struct TAtividade {
  const char* Titulo;
  const char* Total;
  std::span<const TFaixa> Faixas;
};

TAjusteLucro SempreAdicao(int) { return TAjusteLucro::Adicao; }
// With kForaCSLL applied first, 3559 is the last operation that can be an addition and 3565 the
// first that can be an exclusion.
TAjusteLucro AjusteCSLL(int operacao) { return operacao < 3561 ? TAjusteLucro::Adicao : TAjusteLucro::Exclusao; }

constexpr int kForaCustos[] = {3030, 3040, 3080}, kForaDespesas[] = {3143}, kForaDespesasRurais[] = {3166};
constexpr int kForaLucro[] = {3302, 3306, 3307, 3308, 3335, 3364, 3370, 3377, 3390};
constexpr int kForaCSLL[] = {3536, 3537, 3538, 3560, 3561, 3562, 3563, 3564};

// The ranges of costs and expenses differ from the rural ones, but 3301 to 3399 serves both
// activities. There the column alone separates them: VALORTOTAL1 for the general, VALORTOTAL2 for
// the rural.
constexpr TFaixa kGeralIRPJ[] = {{3000, 3080, kForaCustos, "VALORTOTAL2", SempreAdicao},
                                 {3105, 3143, kForaDespesas, "VALORTOTAL2", SempreAdicao, true},
                                 {3301, 3399, kForaLucro, "VALORTOTAL1", AjusteLucroReal}};
constexpr TFaixa kRuralIRPJ[] = {{3083, 3098, {}, "VALORTOTAL2", SempreAdicao},
                                 {3144, 3167, kForaDespesasRurais, "VALORTOTAL2", SempreAdicao, true},
                                 {3301, 3399, kForaLucro, "VALORTOTAL2", AjusteLucroReal}};
// Both activities share range and exceptions here, so again only the column tells them apart.
constexpr TFaixa kGeralCSLL[] = {{3531, 3582, kForaCSLL, "VALORTOTAL1", AjusteCSLL}};
constexpr TFaixa kRuralCSLL[] = {{3531, 3582, kForaCSLL, "VALORTOTAL2", AjusteCSLL}};

constexpr const char* kTotalGeral = " Totais das Adições e Exclusões, Atividades Gerais";
constexpr const char* kTotalRural = " Totais das Adições e Exclusões, Atividades Rurais";
constexpr TAtividade kAtividadesIRPJ[] = {{"Atividade  Geral", kTotalGeral, kGeralIRPJ}, {"Atividade  Rural", kTotalRural, kRuralIRPJ}};
constexpr TAtividade kAtividadesCSLL[] = {{"Atividade Geral", kTotalGeral, kGeralCSLL}, {"Atividade Rural", kTotalRural, kRuralCSLL}};

// --- The totals of the period ---

// The IRPJ has the operations that the federal return knows in the first year of the book.
TnClientDataSet LerTotaisIRPJ(int ano, int empresa, const TDatasPeriodo& periodo) {
  // One version for each year from kPrimeiroAno to kUltimoAno, in order, since the year gives the
  // index. The query compares them with Upper(), so they must be in capitals.
  constexpr const char* kVersoes[] = {"DIPJ2008V1.1", "DIPJ2009V2.0", "DIPJ2010V1.0", "DIPJ2011V1.0", "DIPJ2012V1.0"};
  constexpr int kPrimeiroAno = 2007, kUltimoAno = 2011;
  // Years outside the list take the nearest one: 2015 becomes 2011, which gives index 4,
  // DIPJ2012V1.0 and the competence of 1 January 2012.
  const int ano_versao = std::clamp(ano, kPrimeiroAno, kUltimoAno);
  // The values carry no names, so their order has to follow the parameters in the text.
  return ExecutarSQL(
      "select OP.CODIGOOPERACAOFIS, OP.DESCROPERACAOFIS, TL.VALORTOTAL1, TL.VALORTOTAL2, TL.DATATOTAL from OPERACAOFIS OP"
      " join TOTALLALUR TL on TL.CODIGOOPERACAOFIS = OP.CODIGOOPERACAOFIS"
      " join OPERACAOFISORDEM OPO on OPO.CODIGOOPERACAOFIS = OP.CODIGOOPERACAOFIS and Upper(OPO.VERSAOVALIDADOR) = :pVersao"
      " and OPO.COMPETENCIA = :pCompetencia where OP.CODIGOOPERACAOFIS between 3000 and 3399 and TL.CODIGOEMPRESA = :pCodigo"
      " and TL.DATATOTAL between :pDataIni and :pDataFin order by OP.CODIGOOPERACAOFIS, TL.DATATOTAL, OPO.ORDEM, TL.CODIGOITEM",
      {kVersoes[ano_versao - kPrimeiroAno], EncodeDate(ano_versao + 1, 1, 1), empresa, periodo.Inicial, periodo.Final});
}

TnClientDataSet LerTotaisCSLL(int empresa, const TDatasPeriodo& periodo) {
  // Dates come before operations here, while the IRPJ sorts by operation first. LerAjustes keeps
  // that order within a range, so it is the order on paper.
  return ExecutarSQL(
      "select OP.CODIGOOPERACAOFIS, OP.DESCROPERACAOFIS, TL.VALORTOTAL1, TL.VALORTOTAL2, TL.DATATOTAL from OPERACAOFIS OP"
      " join TOTALLALUR TL on TL.CODIGOOPERACAOFIS = OP.CODIGOOPERACAOFIS where OP.CODIGOOPERACAOFIS between 3531 and 3582"
      " and TL.CODIGOEMPRESA = :pCodigo and TL.DATATOTAL between :pDataIni and :pDataFin"
      " order by TL.DATATOTAL, OP.CODIGOOPERACAOFIS, TL.CODIGOITEM",
      {empresa, periodo.Inicial, periodo.Final});
}

// --- One activity ---

struct TAjuste {
  std::string Data, Descricao;
  Currency Valor;
  TAjusteLucro Tipo;
};

// The ranges form the outer loop, so the lines come out range by range as the table lists them,
// and the dataset is read again from the start for each one.
std::vector<TAjuste> LerAjustes(const TAtividade& atividade, TnClientDataSet& totais, bool sem_zerados) {
  std::vector<TAjuste> ajustes;
  for (const TFaixa& faixa : atividade.Faixas) {
    for (totais.First(); !totais.Eof(); totais.Next()) {
      const int operacao = totais["CODIGOOPERACAOFIS"].AsInteger();
      const Currency valor = totais[faixa.Valor].AsCurrency();
      // A zero stays only where the range admits it and the user hasn't left zeros out: 3110 with
      // 0.00 can print, 3010 with 0.00 can't.
      if (!faixa.Contem(operacao) || (valor == Currency() && (sem_zerados || !faixa.ComZerados))) continue;
      ajustes.push_back({totais["DATATOTAL"].AsString(), totais["DESCROPERACAOFIS"].AsString(), valor, faixa.Ajuste(operacao)});
    }
  }
  return ajustes;
}

// Sets all four fields on each call, so that no amount from the line before remains in an empty
// column.
void PreencherLinha(const TnrwBaseDll& livro, const std::string& data, const std::string& descricao, const std::string& adicao = "",
                    const std::string& exclusao = "") {
  livro.RepParam("R1", data);
  livro.RepParam("R2", descricao);
  livro.RepParam("R3", adicao);
  livro.RepParam("R4", exclusao);
}

bool ImprimirAtividade(const TnrwBaseDll& livro, const TAtividade& atividade, TnClientDataSet& totais, TDateTime fim) {
  const std::vector<TAjuste> ajustes = LerAjustes(atividade, totais, livro.RepParamBoolean("pValor"));
  // Leaves before anything prints, which lets the caller report a period without adjustments.
  if (ajustes.empty()) return false;
  PreencherLinha(livro, "", atividade.Titulo);
  for (const int secao : {kLinha, kFecho}) livro.ImprimirComSeguinte(secao);
  Currency adicoes, exclusoes;
  // By reference: the tests for the first and last line compare addresses, and a copy would match
  // neither.
  for (const TAjuste& ajuste : ajustes) {
    // An adjustment of neither kind prints with both columns empty and enters no sum.
    const bool adicao = ajuste.Tipo == TAjusteLucro::Adicao, exclusao = ajuste.Tipo == TAjusteLucro::Exclusao;
    if (adicao) adicoes += ajuste.Valor;
    if (exclusao) exclusoes += ajuste.Valor;
    const int fecho = &ajuste == &ajustes.front() ? 0 : kFecho;  // above the title there is one already
    livro.QuebrarSeNaoCouber({{kMedidaAjuste}}, fecho);
    // The total stands under the last line, between two rules.
    if (&ajuste == &ajustes.back()) livro.QuebrarSeNaoCouber({{kLinha, 2}, {kFecho, 2}}, fecho);
    PreencherLinha(livro, ajuste.Data, ajuste.Descricao, adicao ? Dinheiro(ajuste.Valor) : "", exclusao ? Dinheiro(ajuste.Valor) : "");
    livro.RepPrintSection(kLinha);
  }
  livro.RepPrintSection(kFecho);
  PreencherLinha(livro, " " + DateToStr(fim), atividade.Total, Dinheiro(adicoes), Dinheiro(exclusoes));
  livro.RepPrintSection(kLinha);
  livro.ImprimirSeCouber(kFecho);
  return true;
}

}  // namespace

bool ImprimirRegistroAjustes(const TnrwBaseDll& livro, int imposto, int empresa, const TDatasPeriodo& periodo) {
  // The year comes from the start of the book, not of the period, so all periods of a book use the
  // same version of the return. Anything but IRPJ is read as CSLL.
  TnClientDataSet totais =
      imposto == IRPJ ? LerTotaisIRPJ(YearOf(livro.RepParamDate("pDataInicial")), empresa, periodo) : LerTotaisCSLL(empresa, periodo);
  bool imprimiu = false;
  // Both tables must have the same number of entries, as the length is part of the span's type.
  // The call stands before the || so that the rural activity prints even when the general one
  // already has.
  for (const TAtividade& atividade : imposto == IRPJ ? std::span(kAtividadesIRPJ) : std::span(kAtividadesCSLL))
    imprimiu = ImprimirAtividade(livro, atividade, totais, periodo.Final) || imprimiu;
  return imprimiu;
}

}  // namespace RptBookLalurPartA
