// Monthly declaration of services rendered: what the accounting office hands to one municipality for all establishments
// there, a page for each month.
#include "platform/platform.h"

namespace RptDeclarationMonthlyServiceRendered {

constexpr int kEstab = 9, kTotais = 10, kRodape = 11;

// The postings of services by establishments of the municipality, in whole months.
constexpr const char* kPostagens =
    " join ESTAB ES on ES.CODIGOEMPRESA = L.CODIGOEMPRESA and ES.CODIGOESTAB = L.CODIGOESTAB"
    " join MUNICIPIO M on M.SIGLAESTADO = ES.SIGLAESTADO and M.CODIGOMUNIC = ES.CODIGOMUNIC"
    " where M.CODIGORAIS = 4105409 and L.DATALCTOFIS between :pDataInicial and :pDataFinal";
// A customer without a city counts as one from outside the municipality.
constexpr const char* kReceitas =
    "select extract(year from L.DATALCTOFIS) ANO, extract(month from L.DATALCTOFIS) MES, ES.CODIGOEMPRESA, ES.CODIGOESTAB, E.NOMEEMPRESA,"
    " ES.APELIDOESTAB, min(L.DATALCTOFIS) DATALCTOFIS, sum(LC.VALORCONTABILIMPOSTO) RECEITA,"
    " sum(case when MPL.CODIGORAIS = 4105409 then 0 else LC.VALORCONTABILIMPOSTO end) FORA from LCTOFISSAI L"
    " join LCTOFISSAICFOP LC on LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI and LC.TIPOIMPOSTO in (2, 3)"
    " left join PESSOA PL on PL.CODIGOPESSOA = L.CODIGOPESSOA"
    " left join MUNICIPIO MPL on MPL.SIGLAESTADO = PL.SIGLAESTADO and MPL.CODIGOMUNIC = PL.CODIGOMUNIC"
    " join EMPRESA E on E.CODIGOEMPRESA = L.CODIGOEMPRESA";
// What is withheld belongs to the posting, not to each of its fiscal lines.
constexpr const char* kRetidos =
    "select extract(year from L.DATALCTOFIS) ANO, extract(month from L.DATALCTOFIS) MES, ES.CODIGOEMPRESA, ES.CODIGOESTAB,"
    " sum(LR.BASECALCULOISSQN) RETIDO from LCTOFISSAI L"
    " join LCTOFISSAIRETIDO LR on LR.CODIGOEMPRESA = L.CODIGOEMPRESA and LR.CODIGOESTAB = L.CODIGOESTAB and LR.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI";
// Asks whether a service line exists instead of joining the lines. A withheld base of 100.00 on a
// posting with three such lines stays 100.00, where a join would sum it to 300.00.
constexpr const char* kComServico =
    " and exists (select 1 from LCTOFISSAICFOP LC where LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    " and LC.TIPOIMPOSTO in (2, 3))";
// Isn't limited to the municipality as the other two are. Totals of establishments elsewhere are
// loaded but not shown, because DoEstab searches only for those found in FReceitas. It takes the
// same two dates, so Carregar can run the three queries alike.
constexpr const char* kISSRecolher =
    "select extract(year from L.DATATOTAL) ANO, extract(month from L.DATATOTAL) MES, L.CODIGOEMPRESA, L.CODIGOESTAB, sum(L.VALORTOTAL) VALORTOTAL"
    " from TOTALISSQN L where L.CODIGOOPERACAOFIS = 458 and L.DATATOTAL between :pDataInicial and :pDataFinal group by 1, 2, 3, 4";
// The left joins keep the office when its city or type of street isn't registered.
constexpr const char* kEscritorio =
    "select C.*, TL.DESCRTIPOLOGRAD, M.SIGLAESTADO, M.NOMEMUNIC from CONTADOR C"
    " left join MUNICIPIO M on M.SIGLAESTADO = C.SIGLAESTADO and M.CODIGOMUNIC = C.CODIGOMUNIC"
    " left join TIPOLOGRADOURO TL on TL.CODIGOTIPOLOGRAD = C.CODIGOTIPOLOGRAD where C.CODIGOCONT = :pEscritorio";

// The amounts of a line, and of a month, with the report values that show them.
struct TTotal {
  // ImprimirLinhaEstab fills these by position, so their order must match the list there.
  Currency Tributavel, Retido, ForaMunicipio, Recolher;
};
// Pointers to the fields let the same loops show a line, add it to the month and show the month's
// total. A new amount needs a field in TTotal, a row here and its value in ImprimirLinhaEstab.
constexpr struct {
  Currency TTotal::*Campo;
  const char *Valor, *Total;
} kValores[] = {{&TTotal::Tributavel, "pReceitaTributavel", "pTotalReceitaTributavel"},
                {&TTotal::Retido, "pReceitaISSRetido", "pTotalReceitaISSRetido"},
                {&TTotal::ForaMunicipio, "pReceitaForaMunicipio", "pTotalReceitaForaMunicipio"},
                {&TTotal::Recolher, "pISSRecolher", "pTotalISSRecolher"}};

// Loads the whole range once and then walks FReceitas, whose order by year, month, company and
// establishment shapes the print: each month ends its page, each row is a line on it. The other
// two queries are only searched by key for the row at hand. An establishment without revenue rows
// in a month therefore has no line there, even if it has an amount withheld or payable.
class TRptDeclarationMonthlyServiceRendered : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  void Carregar();
  void MostrarEscritorio();
  void ImprimirMes();
  TTotal ImprimirLinhaEstab();
  Currency DoEstab(TnClientDataSet& valores, std::string_view coluna) const;
  void ImprimirRodape();

  // kPostagens ends within its where clause, so what is appended must go on from there, with "and"
  // or "group by". The three queries share one index because DoEstab searches by these four
  // fields, and ImprimirMes needs the rows of a month side by side.
  TConsulta FReceitas{std::string(kReceitas) + kPostagens + " group by 1, 2, 3, 4, 5, 6", "ANO;MES;CODIGOEMPRESA;CODIGOESTAB"};
  TConsulta FRetidos{std::string(kRetidos) + kPostagens + kComServico + " group by 1, 2, 3, 4", "ANO;MES;CODIGOEMPRESA;CODIGOESTAB"};
  TConsulta FISSRecolher{kISSRecolher, "ANO;MES;CODIGOEMPRESA;CODIGOESTAB"};
  std::string FContador;
};

void TRptDeclarationMonthlyServiceRendered::Carregar() {
  // A blank date leaves that side open, with a day far in the past or future in its place.
  const auto data = [this](const char* nome, TDateTime aberta) { return Trim(RepParam(nome)).empty() ? aberta : StrToDate(RepParam(nome)); };
  // Widened to whole months: 10 March to 5 April is read as 1 March to 30 April.
  const TDateTime inicio = StartOfTheMonth(data("pDataInicial", EncodeDate(1900, 1, 1)));
  const TDateTime fim = EndOfTheMonth(data("pDataFinal", EncodeDate(9999, 12, 1)));
  for (TConsulta* consulta : {&FReceitas, &FRetidos, &FISSRecolher}) consulta->Executar({inicio, fim});
}

void TRptDeclarationMonthlyServiceRendered::ImprimirInterno() {
  Carregar();
  if (FReceitas.IsEmpty()) return;
  MostrarEscritorio();
  FReceitas.First();
  while (!FReceitas.Eof()) ImprimirMes();
}

void TRptDeclarationMonthlyServiceRendered::MostrarEscritorio() {
  auto escritorio = ExecutarSQL(kEscritorio, {RepParamInteger("pEscritorio", -1)});
  const auto campo = [&](const char* nome) { return escritorio[nome].AsString(); };
  // Without an office the address and telephone would still show their fixed parts, such as ",
  // Bairro " and the brackets, so they are blanked as a whole. The name and e-mail have no fixed
  // text and need no such test.
  const bool existe = !escritorio.IsEmpty();
  // Kept for the footer, which prints the name again for each month.
  FContador = campo("NOMECONT");
  RepParam("pEscritorioNome", FContador);
  RepParam("pEscritorioEndereco", existe ? campo("DESCRTIPOLOGRAD") + " " + campo("ENDERECOCONT") + ", Nº " + campo("NUMENDERCONT") + ", Bairro " +
                                               campo("BAIRROENDERCONT") + ", " + campo("NOMEMUNIC") + " - " + campo("SIGLAESTADO") + "   " +
                                               campo("CEPENDERCONT")
                                         : "");
  RepParam("pEscritorioFone", existe ? "(" + campo("DDDFONE") + ") " + campo("NUMEROFONE") : "");
  RepParam("pEscritorioEmail", campo("EMAIL"));
}

// Expects FReceitas on a row and leaves it on the first row of the next month, or at the end. It
// takes at least one row, so the loop in ImprimirInterno comes to an end.
void TRptDeclarationMonthlyServiceRendered::ImprimirMes() {
  // Copied, because the fields change as the loop moves on. The year is compared too, or January
  // of one year followed directly by January of the next would share a page.
  const int ano = FReceitas["ANO"].AsInteger(), mes = FReceitas["MES"].AsInteger();
  RepParam("pMesAno", MesAno(EncodeDate(ano, mes, 1)));
  TTotal total;
  for (; !FReceitas.Eof() && FReceitas["ANO"].AsInteger() == ano && FReceitas["MES"].AsInteger() == mes; FReceitas.Next()) {
    const TTotal linha = ImprimirLinhaEstab();
    for (const auto& valor : kValores) total.*valor.Campo += linha.*valor.Campo;
    Relatorio().CSLShowProgress(FReceitas);
  }
  for (const auto& valor : kValores) RepParam(valor.Total, Dinheiro(total.*valor.Campo));
  ImprimirComSeguinte(kTotais);
  ImprimirRodape();
  RepEndOfPage(true);
}

TTotal TRptDeclarationMonthlyServiceRendered::ImprimirLinhaEstab() {
  const int empresa = FReceitas["CODIGOEMPRESA"].AsInteger(), estab = FReceitas["CODIGOESTAB"].AsInteger();
  const TDateTime mes = EncodeDate(FReceitas["ANO"].AsInteger(), FReceitas["MES"].AsInteger(), 1);
  // FORA is a part of RECEITA and isn't taken off it: revenue of 1000.00 with 300.00 from
  // customers outside shows as 1000.00 and 300.00.
  const TTotal linha{FReceitas["RECEITA"].AsCurrency(), DoEstab(FRetidos, "RETIDO"), FReceitas["FORA"].AsCurrency(),
                     DoEstab(FISSRecolher, "VALORTOTAL")};
  for (const auto& valor : kValores) RepParam(valor.Valor, Dinheiro(linha.*valor.Campo));

  // The rate is asked for the date of the establishment's first posting in the month. The Simples
  // option is asked for the company with establishment 0, from the first to the last day of the
  // month.
  const TnOpcaoFiscal issqn("ControleISSQN", empresa, estab, FReceitas["DATALCTOFIS"].AsDateTime());
  TnOpcaoFiscal simples("ControleSSimplesFederal", empresa, 0, mes);
  simples.SetChave("DataFinal", EndOfTheMonth(mes));
  RepParam("pNome", Format("%d %s - %d %s", {empresa, FReceitas["NOMEEMPRESA"].AsString(), estab, FReceitas["APELIDOESTAB"].AsString()}));
  RepParam("pAliquota", Dinheiro(issqn.Perguntar("GetAliqISSQN").AsFloat()) + "%");
  // A zero date means that no option was found.
  RepParam("pOpcaoPeloSimples", simples.AsDateTime("PegarDataOpcaoFinal") ? "Optante" : "Não Optante");
  RepPrintSection(kEstab);
  return linha;
}

// The amount of the line's month and establishment.
Currency TRptDeclarationMonthlyServiceRendered::DoEstab(TnClientDataSet& valores, std::string_view coluna) const {
  // The values must stand in the order of the index fields. The search moves the cursor of the
  // other dataset, so FReceitas keeps its row.
  const bool existe =
      valores.FindKey({FReceitas["ANO"].Value(), FReceitas["MES"].Value(), FReceitas["CODIGOEMPRESA"].Value(), FReceitas["CODIGOESTAB"].Value()});
  // No row is a normal case, as when nothing was withheld in the month, and counts as zero.
  return existe ? valores[coluna].AsCurrency() : Currency();
}

void TRptDeclarationMonthlyServiceRendered::ImprimirRodape() {
  RepParam("pContadorNome", FContador);
  // Shows the day of printing, not the month declared. The quotes keep the fixed words from being
  // read as a pattern: without them the "d" in "de" would turn into a day.
  RepParam("pData", FormatDateTime("\"Rovevuveruz, \"dd\" de \"mmmm\" de \"yyyy", Now()));
  RepPrintSection(kRodape);
}

ReportClass<TRptDeclarationMonthlyServiceRendered> FClassDll;

}  // namespace RptDeclarationMonthlyServiceRendered
