// Interstate operations of Rio Grande do Norte: entries and exits by the state of the other party.
#include "reports/icmsstatements/interstate.h"
#include "reports/shared/companywalk.h"

namespace RptStatementOpInterstateRN {

// Serves both queries, though neither has all the columns: only the entries select VLRUSOCONSUMO
// and VLRATIVOIMOB, and only the exits CONTRIBUINTE. Each listing must read just the fields of its
// own query.
struct TMapLcto {
  MAP_FIELDS(VALORCONTABIL, BASECALCULO, OUTRAS, VLRUSOCONSUMO, VLRATIVOIMOB, CONTRIBUINTE)
};

constexpr int kTituloEntradas = 9, kEntrada = 10, kTituloSaidas = 11, kSaida = 12, kFimBloco = 13;

// The same table drives the printing of a line and its sum, so a column added here appears in
// both. Its member must also be filled in ListarEntradas.
constexpr TColunaEstado kColunasEntrada[] = {{"pValorContabil", &TRecTotalInterestadual::VALORCONTABIL},
                                             {"pBaseCalculo", &TRecTotalInterestadual::BASECALCULO},
                                             {"pOutras", &TRecTotalInterestadual::OUTRAS},
                                             {"pUsoConsumo", &TRecTotalInterestadual::VLRUSOCONSUMO},
                                             {"pAtivoImobilizado", &TRecTotalInterestadual::VLRATIVOIMOB},
                                             {"pPetroleoEnergia", &TRecTotalInterestadual::PETROLEOENERG},
                                             {"pOutrosProdutos", &TRecTotalInterestadual::OUTROSPRODUTOS}};

// What the queries of entries and of exits differ in.
struct TMovimento {
  const char* sufixo;     // of tables and keys
  // Goes into the select list and into the group by, each time before another column, so a text
  // that isn't empty must end with a comma.
  const char* coluna;     // grouped beside the state
  const char* somas;      // further sums
  const char* operacoes;  // the fiscal operations of substitution tax
  // Appended to a where clause, so it must begin with "and". It may name only the alias L, the one
  // for the document in both queries.
  const char* condicao;   // which documents count
};
// Only the first four digits of the CFOP count: 2556001 is taken as 2556. 2556 and 2407 are goods
// for use or consumption, 2551 and 2406 fixed assets.
constexpr TMovimento kEntradas{"ENT", "",
                               "cast(sum(case when cast(SUBSTR(cast(LC.CODIGOCFOP as varchar(10)), 1, 4) as integer) in (2556, 2407)"
                               " then LC.VALORCONTABILIMPOSTO else 0 end) as numeric(16,2)) VLRUSOCONSUMO, "
                               "cast(sum(case when cast(SUBSTR(cast(LC.CODIGOCFOP as varchar(10)), 1, 4) as integer) in (2551, 2406)"
                               " then LC.VALORCONTABILIMPOSTO else 0 end) as numeric(16,2)) VLRATIVOIMOB, ",
                               "11401, 11446, 11447", ""};
// Grouping by CONTRIBUINTE can give a state several rows, which ListarSaida adds into one line.
// The test "is distinct from" keeps the documents whose CANCELADA is null, which a plain <> would
// drop.
constexpr TMovimento kSaidas{"SAI", "L.CONTRIBUINTE, ", "", "11402, 11444, 11445, 11403", " and L.CANCELADA is distinct from '1'"};

// Interstate CFOPs begin with 2 or 6. The rows of taxes other than ICMS repeat its values.
std::string GetSql(const TMovimento& movimento) {
  // The numbered placeholders let one argument stand in many places: with SAI, %0:s makes
  // LCTOFISSAICFOP, LCTOFISSAI and CHAVELCTOFISSAI. The left joins keep documents whose party or
  // state isn't found, and these group under a null state.
  return Format(
      "select E.SIGLAESTADO, E.NOMEESTADO, %1:s%2:s"
      "cast(sum(LC.VALORCONTABILIMPOSTO) as numeric(16,2)) VALORCONTABIL,"
      " cast(sum(LC.BASECALCULOIMPOSTO) as numeric(16,2)) BASECALCULO,"
      " cast(sum(LC.OUTRASIMPOSTO) as numeric(16,2)) OUTRAS "
      "from LCTOFIS%0:sCFOP LC"
      " join LCTOFIS%0:s L on L.CODIGOEMPRESA = LC.CODIGOEMPRESA and L.CODIGOESTAB = LC.CODIGOESTAB"
      " and L.CHAVELCTOFIS%0:s = LC.CHAVELCTOFIS%0:s"
      " left join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA left join ESTADO E on P.SIGLAESTADO = E.SIGLAESTADO "
      "where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataIni and :pDataFim"
      " and cast(SUBSTR(cast(LC.CODIGOCFOP as varchar(10)), 1, 1) as integer) in (2, 6) and LC.TIPOIMPOSTO in (1, 3)%3:s "
      "group by E.SIGLAESTADO, %1:sE.NOMEESTADO",
      {movimento.sufixo, movimento.coluna, movimento.somas, movimento.condicao});
}

// A party's state that is none of the list counts as no state, as it does in the movement.
std::string GetSqlST(const TMovimento& movimento) {
  // The state of the tax, the operation and the state of the party all stay in the grouping, so
  // several rows can concern one state. ValorSTDoEstado makes one value of them. The condition of
  // the movement applies here too, so cancelled exits bring no substitution tax.
  return Format(
      "select ST.SIGLAESTADO, ST.CODIGOOPERACAOFIS, E.SIGLAESTADO SIGLAESTADOPESSOA,"
      " cast(sum(ST.VALORSUBTRIBUT) as numeric(16,2)) VALORSUBTRIBUT "
      "from LCTOFIS%0:s L join LCTOFIS%0:sSUBTRIBUT ST on ST.CODIGOEMPRESA = L.CODIGOEMPRESA and ST.CHAVELCTOFIS%0:s = L.CHAVELCTOFIS%0:s"
      " left join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA left join ESTADO E on P.SIGLAESTADO = E.SIGLAESTADO "
      "where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataIni and :pDataFim"
      " and cast(SUBSTR(cast(ST.CODIGOCFOP as varchar(10)), 1, 1) as integer) in (2, 6) and ST.CODIGOOPERACAOFIS in (%1:s)%2:s "
      "group by ST.SIGLAESTADO, ST.CODIGOOPERACAOFIS, E.SIGLAESTADO",
      {movimento.sufixo, movimento.operacoes, movimento.condicao});
}

// For each establishment ImprimirEmpresa runs the four queries and then prints the entries and the
// exits, each block with its own title, a line by state and a line of totals. A line is first
// built as a TRecTotalInterestadual, then printed and summed through the same column table.
class TRptStatementOpInterstateRN : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }

 private:
  void LerParametros() override;
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  // Its values alone, which section 1 shows.
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {}; }
  void ImprimirEmpresa() override;
  void ListarEntradas();
  void ListarSaida();

  bool FListarEstado = false;  // also those without movement
  TListaEstados FEstados;
  TConsulta curLctoEnt{GetSql(kEntradas), "SIGLAESTADO"}, curLctoSai{GetSql(kSaidas), "SIGLAESTADO"};
  TConsulta curLctoEntST{GetSqlST(kEntradas)}, curLctoSaiST{GetSqlST(kSaidas)};
};

// Adds only the members that the table names; the others keep their value in the total.
void Somar(TRecTotalInterestadual& total, const TRecTotalInterestadual& parcela, TColunasEstado colunas) {
  for (const auto& coluna : colunas) total.*coluna.soma += parcela.*coluna.soma;
}

void TRptStatementOpInterstateRN::LerParametros() {
  LerDatas();
  FListarEstado = RepParamBoolean("pListarEstado");
  FEstados.Carregar();
}

void TRptStatementOpInterstateRN::ImprimirEmpresa() {
  // One list of arguments serves the four queries, so their parameters must keep the same order:
  // company, establishment, first date, last date.
  for (TConsulta* consulta : {&curLctoEnt, &curLctoEntST, &curLctoSai, &curLctoSaiST})
    consulta->Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  ListarEntradas();
  ListarSaida();
}

void TRptStatementOpInterstateRN::ListarEntradas() {
  // When there is nothing to list, the title and the totals are left out as well. ListarSaida has
  // no such test and prints both even without exits.
  if (FEstados.Origem(curLctoEnt, FListarEstado).IsEmpty()) return;
  ImprimirComSeguinte(kTituloEntradas);
  // The mapped fields follow the cursor: each read gives the value of the row that the query
  // stands on, so mapping once before the walk is enough.
  const auto lcto = MapearFields<TMapLcto>(curLctoEnt);
  TRecTotalInterestadual total;
  FEstados.Percorrer(curLctoEnt, FListarEstado, [&](const std::string& sigla, const std::string& nome) {
    const TValorST st = ValorSTDoEstado(curLctoEntST, sigla);
    // One row holds the whole state, since the entries are grouped by nothing further. Members not
    // named here, such as VALORCONTABILNCONT, keep their default.
    const TRecTotalInterestadual linha{.VALORCONTABIL = lcto.VALORCONTABIL.AsCurrency(),
                                       .BASECALCULO = lcto.BASECALCULO.AsCurrency(),
                                       .OUTRAS = lcto.OUTRAS.AsCurrency(),
                                       .VLRUSOCONSUMO = lcto.VLRUSOCONSUMO.AsCurrency(),
                                       .VLRATIVOIMOB = lcto.VLRATIVOIMOB.AsCurrency(),
                                       .PETROLEOENERG = st.PetroleoEnergia,
                                       .OUTROSPRODUTOS = st.Outros};
    ImprimirLinhaEstado(*this, kEntrada, nome, linha, kColunasEntrada);
    Somar(total, linha, kColunasEntrada);
  });
  ImprimirLinhaEstado(*this, kEntrada, "TOTAIS", total, kColunasEntrada);
  ImprimirSeCouber(kFimBloco);
}

void TRptStatementOpInterstateRN::ListarSaida() {
  RepEndOfPage(true);
  ImprimirComSeguinte(kTituloSaidas);
  const auto lcto = MapearFields<TMapLcto>(curLctoSai);
  TRecTotalInterestadual total;
  // The walk takes the whole list whatever the user chose, and the choice is applied inside, where
  // states without exits are passed over.
  FEstados.Percorrer(curLctoSai, true, [&](const std::string& sigla, const std::string& nome) {
    // During the walk the query shows the rows of the state in hand, so this tells of that state
    // and not of the whole period. It must be read before the loop below moves the cursor.
    const bool tem_saidas = !curLctoSai.IsEmpty();
    if (!tem_saidas && !FListarEstado) return;
    TRecTotalInterestadual linha;
    // Substitution tax counts only beside exits.
    if (tem_saidas) linha.OUTROSPRODUTOS = ValorSTDoEstado(curLctoSaiST, sigla).Total();
    // Rows of "1" with 100.00, "0" with 40.00 and null with 5.00 give 100.00 for taxpayers and
    // 45.00 for the others, while OUTRAS is summed over the three.
    for (; !curLctoSai.Eof(); curLctoSai.Next()) {
      const bool contribuinte = lcto.CONTRIBUINTE.AsString() == "1";
      (contribuinte ? linha.VALORCONTABIL : linha.VALORCONTABILNCONT) += lcto.VALORCONTABIL.AsCurrency();
      (contribuinte ? linha.BASECALCULO : linha.BASECALCULONCONT) += lcto.BASECALCULO.AsCurrency();
      linha.OUTRAS += lcto.OUTRAS.AsCurrency();
    }
    ImprimirLinhaEstado(*this, kSaida, nome, linha, kColunasSaida);
    Somar(total, linha, kColunasSaida);
  });
  ImprimirLinhaEstado(*this, kSaida, "TOTAIS", total, kColunasSaida);
  ImprimirSeCouber(kFimBloco);
}

ReportClass<TRptStatementOpInterstateRN> FClassDll;

}  // namespace RptStatementOpInterstateRN
