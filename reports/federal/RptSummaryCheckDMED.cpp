// Check of the DMED, the declaration of medical services: the health services of each establishment, with who paid for
// them, who received them, and where the amounts differ.
#include "reports/shared/cancelledexit.h"
#include "reports/shared/choices.h"
#include "reports/shared/companywalk.h"
#include "reports/shared/crossedpage.h"

namespace RptSummaryCheckDMED {

constexpr int kSeparador = 11, kTotal = 12, kRiscada = 13, kEnchimento = 14;
// The pair of sections that a print uses for its lines. LerParametros picks one pair, and the
// printing code then takes title and detail from FBandas without asking again how the listing is
// totalled.
struct TBandas {
  int Titulo, Detalhe;
};
constexpr TBandas kBandasLcto = {9, 10}, kBandasTomador = {15, 16};
// The values that a detail line can show. ImprimirDetalhe empties them after each line, so a value
// that is set for a detail line but missing here would show again on the following lines.
constexpr const char* kValores[] = {"RChaveLctoFis", "RDataLctoFis", "RNumeroNF",      "REspecieNF", "RSerieNF",  "RNomePessoa", "RNomePessoaTom",
                                    "RCPFToma",      "RCPF",         "RNomePessoaBen", "RCPFBen",    "RDataNasc", "RValor"};

enum { PorTomador = 1, TotalPorDia = 7 };  // pTotalizar

// One choice of pOrdenacao: Codigo is the value the parameter takes, Descricao the text the user
// sees, and Colunas goes into the "order by" as it stands.
struct TOrdem {
  const char *Codigo, *Descricao, *Colunas;
  bool SoPorTomador;  // offered only where the payers are listed
};
// The choices are offered in the order of this table, and the first entry also serves for a code
// that is not in it.
constexpr TOrdem kOrdens[] = {
    {"1", "Data Lançamento", "L.DATALCTOFIS, L.NUMERONF, TOMADOR", false},
    {"2", "Número Lançamento", "L.CHAVELCTOFISSAI, L.DATALCTOFIS, TOMADOR", false},
    {"5", "Nome Cliente", "TOMADOR, L.DATALCTOFIS, L.CHAVELCTOFISSAI", false},
    {"6", "Inscrição Federal", "INSCRFEDTOMAD, TOMADOR, L.DATALCTOFIS, L.CHAVELCTOFISSAI", true},
    {"3", "Nome Tomador", "TOMADOR, INSCRFEDTOMAD, L.DATALCTOFIS, L.CHAVELCTOFISSAI", true},
};

// The names are those of the columns that GetSqlDados selects, so an alias renamed there has to be
// renamed here too.
struct TMapDados {
  MAP_FIELDS(CHAVELCTOFISSAI, DATALCTOFIS, NUMERONF, NUMERONFFINAL, ESPECIENF, SERIENF, VALORCONTABIL, TOMADOR, INSCRFEDTOMAD, BENEFICIARIO,
             INSCRFEDBENEF, VALORDMED, DATANASCBENEF)
};

// A person is the number together with the name: the same CPF under two spellings of a name counts
// as two persons. The comparison makes it usable as a map key in AgruparDados.
struct TPessoa {
  std::string CPF, Nome;
  auto operator<=>(const TPessoa&) const = default;
};

struct TBeneficiario {
  TPessoa Pessoa;
  TDateTime Nascimento;
  Currency Valor;
};

// What prints under one line: a posting, or all postings of a payer. The line shows the first of them.
struct TGrupo {
  std::int64_t Chave;
  TDateTime Data;
  std::string Numero, Especie, Serie;
  TPessoa Tomador;
  Currency Diferenca = {};  // of the postings whose first payer it has: what their values have beyond all that was paid
  std::vector<TBeneficiario> Beneficiarios = {};

  // What was paid, without the difference. A posting of 100.00 with beneficiaries of 60.00 and
  // 30.00 gives 90.00 here and has 10.00 in Diferenca.
  Currency ValorDMED() const {
    Currency soma;
    for (const TBeneficiario& beneficiario : Beneficiarios) soma += beneficiario.Valor;
    return soma;
  }
};

// The walk of the base class calls the overridden steps. LerParametros prepares the query, and
// ImprimirEmpresa then runs it for the establishment in progress, has AgruparDados gather all its
// rows into groups, and prints from those groups, no longer from the query.
class TRptSummaryCheckDMED : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  void LerParametros() override;
  std::string GetSqlDados() const;
  std::string GetOrdenacao() const;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;
  void IniciarPagina() override;
  void ImprimirEmpresa() override;
  std::vector<TGrupo> AgruparDados();
  void ImprimirMovimento(const std::vector<TGrupo>& grupos);
  void ImprimirGrupo(const TGrupo& grupo);
  void ImprimirDetalhe() const;
  // Starts a new page unless all the given sections fit on what is left of this one. It does not
  // check that they fit on a whole page, so a longer group simply runs on.
  void ManterJuntas(std::initializer_list<TVezes> linhas) {
    if (!Relatorio().CanPrintSection(linhas)) QuebrarPagina();
  }
  void ImprimirValor(std::string_view texto, Currency valor) const;
  void ImprimirLinha() const;
  void AntesDaSecao(int secao);
  void QuebrarPagina();

  int FImpTotal = 0;
  TBandas FBandas = kBandasLcto;
  bool FGrafico = false;
  // The stripe of the next line in the graphic layout. AntesDaSecao passes it to ZebrarSection and
  // keeps what comes back.
  bool FCorZebra = true;
  TConsulta curDados;
  // Has to be declared after curDados: members are initialized in the order of their declaration,
  // and this one is mapped from that query.
  TMapDados FDados = MapearFields<TMapDados>(curDados);
};

// --- Parameters and data ---

void TRptSummaryCheckDMED::DoParamChange(TObject*, TnpqParamItem& item) {
  // Only the kind of total decides which orders can be chosen, so a change of any other parameter
  // leaves the list alone.
  if (!SameText(item.Name(), "pTotalizar")) return;
  const bool por_tomador = RepParamInteger("pTotalizar") == PorTomador;
  TStrings ordens;
  // Each choice is "text=code", such as "Nome Cliente=5". By payer all five are offered, otherwise
  // the three with codes 1, 2 and 5.
  for (const TOrdem& ordem : kOrdens)
    if (por_tomador || !ordem.SoPorTomador) ordens.push_back(std::string(ordem.Descricao) + "=" + ordem.Codigo);
  OferecerEscolhas(Relatorio().GetParams().EdFindFieldControl("pOrdenacao"), ordens);
}

// FImpTotal has to be read before GetSqlDados is called, because GetOrdenacao builds the order
// from it.
void TRptSummaryCheckDMED::LerParametros() {
  FImpTotal = RepParamInteger("pTotalizar");
  FBandas = FImpTotal == PorTomador ? kBandasTomador : kBandasLcto;
  LerPeriodoCompleto();
  const std::int64_t final = RepParamLargeInt("pLctoFin");
  // A final number of zero means no upper limit, so it is not compared: 50 to 0 passes, as does 50
  // to 50, while 50 to 40 is refused.
  if (final > 0 && final < RepParamLargeInt("pLctoIni"))
    throw Exception("Número de lançamento inicial deve ser inferior ao número de lançamento final.");
  curDados.SetSQL(GetSqlDados());
}

// A cancelled service has its lines, without amounts.
std::string TRptSummaryCheckDMED::GetSqlDados() const {
  std::string sql = "select " + ValorDaSaida("L.VALORCONTABIL") + " VALORCONTABIL, " + ValorDaSaida("LD.VALORDMED") + " VALORDMED,";
  // The left join keeps postings without DMED lines; their payer and beneficiary are then the
  // person of the posting. A name is replaced that way when it is blank, a number when it does not
  // have exactly 14 characters. The CFOPs are tested with "exists" and not joined, because a
  // posting with several matching CFOPs would otherwise repeat its rows and its amounts.
  sql +=
      " L.CHAVELCTOFISSAI, L.DATALCTOFIS, L.NUMERONF, L.NUMERONFFINAL, L.ESPECIENF, L.SERIENF,"
      " case when STRLEN(trim(LD.TOMADOR)) > 0 then LD.TOMADOR else P.NOMEPESSOA end TOMADOR,"
      " case when STRLEN(trim(LD.INSCRFEDTOMAD)) = 14 then LD.INSCRFEDTOMAD else P.INSCRFEDERAL end INSCRFEDTOMAD,"
      " case when STRLEN(trim(LD.BENEFICIARIO)) > 0 then LD.BENEFICIARIO else P.NOMEPESSOA end BENEFICIARIO,"
      " case when STRLEN(trim(LD.INSCRFEDBENEF)) = 14 then LD.INSCRFEDBENEF else P.INSCRFEDERAL end INSCRFEDBENEF,"
      " LD.DATANASCBENEF"
      " from LCTOFISSAI L"
      " left join LCTOFISSAIDMED LD on LD.CODIGOEMPRESA = L.CODIGOEMPRESA and LD.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
      " join CFGEMPRESAFIS C on C.CODIGOEMPRESA = L.CODIGOEMPRESA and C.DMED = '1'"
      " join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA and P.TIPOINSCR = '1'"
      " where L.CODIGOEMPRESA = :CODIGOEMPRESA and L.CODIGOESTAB = :CODIGOESTAB"
      " and L.DATALCTOFIS between :DATAINICIAL and :DATAFINAL"
      " and exists (select 1 from LCTOFISSAICFOP LC join CFOP CF on CF.CODIGOEMPRESA = LC.CODIGOEMPRESA"
      " and CF.CODIGOESTAB = LC.CODIGOESTAB and CF.CODIGOCFOP = LC.CODIGOCFOP"
      " where LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
      " and LC.TIPOIMPOSTO = '2' and CF.DETALHARDMED = '1')";
  // Both sides are compared in upper case, and a blank species sets no condition.
  const std::string especie = UpperCase(RepParam("pEspecie"));
  if (!Trim(especie).empty()) sql += " and upper(L.ESPECIENF) = " + ValorParaSQL(especie);
  const std::int64_t inicial = RepParamLargeInt("pLctoIni"), final = RepParamLargeInt("pLctoFin");
  if (inicial > 0) sql += " and L.CHAVELCTOFISSAI >= " + ValorParaSQL(inicial);
  if (final > 0) sql += " and L.CHAVELCTOFISSAI <= " + ValorParaSQL(final);
  // AgruparDados joins only neighbouring rows of a beneficiary when it groups by payer, so it
  // depends on this end of the order.
  sql += FilterInterval("L.CODIGOPESSOA", Trim(RepParam("pCodigoPessoa")), TInclusion::Codes) + " order by " + GetOrdenacao() +
         ", L.CHAVELCTOFISSAI, BENEFICIARIO, INSCRFEDBENEF, LD.VALORDMED";  // what a posting has of one beneficiary stays together
  // The text is written with STRLEN. For connection types 1 and 3 LENGTH takes its place
  // throughout.
  const int conexao = nDMConexao().PegarTipoCon();
  return conexao == 1 || conexao == 3 ? StringReplace(sql, "STRLEN(", "LENGTH(") : sql;
}

// What is totalled stays together in any order: the postings of a payer, or those of a day.
std::string TRptSummaryCheckDMED::GetOrdenacao() const {
  const std::string codigo = IntToStr(RepParamInteger("pOrdenacao", 1));
  auto ordem = std::ranges::find(kOrdens, codigo, &TOrdem::Codigo);
  // An unknown code falls back to the order by posting date.
  if (ordem == std::end(kOrdens)) ordem = std::begin(kOrdens);
  // The orders offered only for payers already begin with the payer; the others get the payer put
  // in front. Code 1 becomes "TOMADOR, INSCRFEDTOMAD, L.DATALCTOFIS, L.NUMERONF, TOMADOR".
  if (FImpTotal == PorTomador && !ordem->SoPorTomador) return std::string("TOMADOR, INSCRFEDTOMAD, ") + ordem->Colunas;
  // ImprimirMovimento closes a day as soon as the next group has another date. Without the date in
  // front, an order by name would split a day into several totals.
  return (FImpTotal == TotalPorDia ? "L.DATALCTOFIS, " : "") + std::string(ordem->Colunas);
}

// The rows of a posting, or of a payer, need not follow each other: a posting can have several payers. What its value has
// beyond all that they paid stands with the first of them.
std::vector<TGrupo> TRptSummaryCheckDMED::AgruparDados() {
  const bool por_tomador = FImpTotal == PorTomador;
  std::vector<TGrupo> grupos;
  // Holds positions in grupos and not pointers, since push_back can move the groups.
  std::map<std::pair<std::int64_t, TPessoa>, std::size_t> lugares;
  std::map<std::int64_t, std::size_t> primeiros;  // the group of a posting's first payer
  for (curDados.First(); !curDados.Eof(); curDados.Next()) {
    const std::int64_t chave = FDados.CHAVELCTOFISSAI.AsLargeInt();
    const TPessoa tomador{FDados.INSCRFEDTOMAD.AsString(), FDados.TOMADOR.AsString()};
    // Only one half of the key is in use: by payer the posting number is always 0, otherwise the
    // person is always empty. The position is entered before the group exists, so the push_back
    // below has to follow at once for every new key.
    const auto lugar = lugares.try_emplace(por_tomador ? std::pair(std::int64_t{0}, tomador) : std::pair(chave, TPessoa()), grupos.size());
    if (lugar.second) {
      grupos.push_back({chave, FDados.DATALCTOFIS.AsDateTime(), FDados.NUMERONF.AsString() + " - " + FDados.NUMERONFFINAL.AsString(),
                        FDados.ESPECIENF.AsString(), FDados.SERIENF.AsString(), tomador});
    }
    TGrupo& grupo = grupos[lugar.first->second];
    const Currency pago = FDados.VALORDMED.AsCurrency();
    // The first row of a posting settles for good which group bears its difference.
    const auto [primeiro, novo] = primeiros.try_emplace(chave, lugar.first->second);
    // VALORCONTABIL is repeated on every row of a posting, so it is added once only. For a posting
    // of 300.00 where A paid 100.00 and B 150.00, listed by payer, A's group gets 300 - 100 - 150
    // = 50.00 and B's none. Their lines then show 150.00 each, together the 300.00 of the posting.
    if (novo) grupo.Diferenca += FDados.VALORCONTABIL.AsCurrency();
    grupos[primeiro->second].Diferenca -= pago;
    const TPessoa pessoa{FDados.INSCRFEDBENEF.AsString(), FDados.BENEFICIARIO.AsString()};
    auto& beneficiarios = grupo.Beneficiarios;
    // By posting every row stays a beneficiary of its own. By payer, rows of the same person that
    // follow each other are summed, and the birth date of the last one stands.
    if (!por_tomador || beneficiarios.empty() || beneficiarios.back().Pessoa != pessoa) beneficiarios.push_back({pessoa, {}, {}});
    beneficiarios.back().Nascimento = FDados.DATANASCBENEF.AsDateTime();
    beneficiarios.back().Valor += pago;
  }
  return grupos;
}

// --- Printing ---

void TRptSummaryCheckDMED::ImprimirInterno() {
  // Has to be known before the walk begins, as the section handler and the start of a page both
  // depend on it.
  FGrafico = ModoGrafico();
  FCorZebra = true;
  // The object has to stay alive until the walk below has ended, so it needs its name: a temporary
  // would be gone at once.
  const TScopedEvent antes_da_secao(Relatorio().OnBeforeSection, [this](int secao) {
    if (FGrafico) AntesDaSecao(secao);
  });
  TPercursoEmpresas::ImprimirInterno();
}

TnCabecalhoRelatorio::TOpcoes TRptSummaryCheckDMED::Cabecalho() const { return {.Secoes = {8, 8}, .CodigoEstab = IntToStr(FCodigoEstab)}; }

void TRptSummaryCheckDMED::IniciarPagina() {
  if (FGrafico) ImprimirLinha();
  RepPrintSection(FBandas.Titulo);
  ImprimirLinha();
}

// An establishment without rows gets a crossed page instead of an empty listing. In both cases the
// page is ended, so the next establishment starts on its own.
void TRptSummaryCheckDMED::ImprimirEmpresa() {
  // The values are given in the order in which the parameters first appear in the query.
  curDados.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  if (curDados.IsEmpty()) {
    ImprimirPaginaRiscada(*this, {.Secao = kRiscada, .Rotulo = "etiTexto", .Valor = "RTexto"});
  } else {
    ImprimirMovimento(AgruparDados());
  }
  QuebrarPagina();
}

void TRptSummaryCheckDMED::ImprimirMovimento(const std::vector<TGrupo>& grupos) {
  Currency total, total_diario;
  for (std::size_t i = 0; i < grupos.size(); ++i) {
    const TGrupo& grupo = grupos[i];
    ImprimirGrupo(grupo);
    total += grupo.ValorDMED();
    total_diario += grupo.ValorDMED();
    // The last group closes its day too, and is tested first so that the next one is not read past
    // the end.
    const bool fim_do_dia = i + 1 == grupos.size() || grupos[i + 1].Data != grupo.Data;
    if (FImpTotal == TotalPorDia && fim_do_dia) {
      // The exchange hands over the sum of the day and sets it back to zero for the next. Day and
      // period totals add what was paid, without the differences.
      ImprimirValor("Total da DMED dia " + DateToStr(grupo.Data), std::exchange(total_diario, {}));
      ImprimirLinha();
    }
    Relatorio().CSLShowProgress(static_cast<int>(i + 1), static_cast<int>(grupos.size()));
  }
  ImprimirValor("Total da DMED no período", total);
  ImprimirLinha();
}

// The payer, the beneficiaries and the difference stand on one page. Of a group that is longer than a page, the last
// beneficiary stays with the difference. Graphic lines need room for one more.
void TRptSummaryCheckDMED::ImprimirGrupo(const TGrupo& grupo) {
  const bool com_diferenca = grupo.Diferenca != Currency();
  const int linhas = 1 + static_cast<int>(grupo.Beneficiarios.size());
  // One line for the payer and one for each beneficiary; the flags count as 0 or 1. Three
  // beneficiaries in the graphic layout need 5 detail lines, and one total line more if there is a
  // difference.
  ManterJuntas({{FBandas.Detalhe, linhas + FGrafico}, {kTotal, com_diferenca}});
  RepParam("RChaveLctoFis", IntToStr(grupo.Chave));
  RepParam("RDataLctoFis", FormatDateTime("dd/mm", grupo.Data));
  RepParam("RNumeroNF", grupo.Numero);
  RepParam("REspecieNF", grupo.Especie);
  RepParam("RSerieNF", grupo.Serie);
  // RNomePessoa and RCPF belong to the payer on this line and to the beneficiary on the lines
  // below it.
  RepParams({"RNomePessoa", "RNomePessoaTom"}, grupo.Tomador.Nome);
  RepParams({"RCPFToma", "RCPF"}, grupo.Tomador.CPF);
  // For a posting this is its full value, since the difference is what the payments leave of it.
  RepParam("RValor", Dinheiro(grupo.ValorDMED() + grupo.Diferenca));
  ImprimirDetalhe();

  for (const TBeneficiario& beneficiario : grupo.Beneficiarios) {
    // Addresses are compared, because two beneficiaries can be equal in content. A single
    // beneficiary is left out: it would be first and last at once, and must stay with the payer's
    // line.
    if (&beneficiario != &grupo.Beneficiarios.front() && &beneficiario == &grupo.Beneficiarios.back())
      ManterJuntas({{FBandas.Detalhe, 1 + FGrafico}, {kTotal, com_diferenca}});
    RepParams({"RNomePessoa", "RNomePessoaBen"}, beneficiario.Pessoa.Nome);
    RepParams({"RCPFBen", "RCPF"}, beneficiario.Pessoa.CPF);
    // Without a birth date the field keeps the blank that ImprimirDetalhe left in it.
    if (beneficiario.Nascimento) RepParam("RDataNasc", DateToStr(beneficiario.Nascimento));
    RepParam("RValor", Dinheiro(beneficiario.Valor));
    ImprimirDetalhe();
  }

  // The difference is negative when more was paid than the posting is worth. It is printed without
  // its sign.
  if (com_diferenca) ImprimirValor("Lançamento com Diferença", std::max(grupo.Diferenca, -grupo.Diferenca));
  ImprimirLinha();
}

void TRptSummaryCheckDMED::ImprimirDetalhe() const {
  RepPrintSection(FBandas.Detalhe);
  for (const auto valor : kValores) RepParam(valor, "");
}

// RValor is not emptied here as it is after a detail line; each detail line sets its own value
// before it prints.
void TRptSummaryCheckDMED::ImprimirValor(std::string_view texto, Currency valor) const {
  RepParam("RTexto", texto);
  RepParam("RValor", Dinheiro(valor));
  RepPrintSection(kTotal);
}

// A separator that leaves no room for two more lines ends the page.
void TRptSummaryCheckDMED::ImprimirLinha() const {
  // At the foot of a full page the separator is dropped and not carried over to the next one.
  if (!Relatorio().CanPrintSection(kSeparador)) return;
  RepPrintSection(kSeparador);
  QuebrarSeNaoCouber({{FBandas.Detalhe, 2}});
}

// --- The graphic layout: striped lines, down to the foot of each page ---

// Other sections leave room for the separator below them. The crossed page runs down to the foot by itself.
void TRptSummaryCheckDMED::AntesDaSecao(int secao) {
  // The filler and the separator are what QuebrarPagina itself prints. If they were checked for
  // room here, ending a page could call for ending the page again.
  const bool livre = secao == kSeparador || secao == kEnchimento || secao == kRiscada;
  if (!livre && !Relatorio().CanPrintSection({{secao, 2}})) QuebrarPagina();
  if (secao == kTotal || secao == kEnchimento || secao == FBandas.Detalhe) FCorZebra = Relatorio().ZebrarSection(FCorZebra);
}

void TRptSummaryCheckDMED::QuebrarPagina() {
  // A page that is already due to end is not ended twice, which lets ImprimirEmpresa call this
  // after any last line.
  if (Relatorio().FimPaginaPendente()) return;
  if (FGrafico) {
    // Asking for room for two stops the filling one line early, and that line is left for the
    // closing separator.
    while (Relatorio().CanPrintSection({{kEnchimento, 2}})) {
      // Set again before each filler, so that all of them start from the same stripe instead of
      // alternating.
      FCorZebra = true;
      RepPrintSection(kEnchimento);
    }
    ImprimirSeCouber(kSeparador);
  }
  RepEndOfPage(true);
}

ReportClass<TRptSummaryCheckDMED> FClassDll;

}  // namespace RptSummaryCheckDMED
