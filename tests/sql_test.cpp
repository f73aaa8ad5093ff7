// Queries on a database of their own.
#include <gtest/gtest.h>

#include <filesystem>

#include "platform/appcore/modules.h"
#include "platform/appcore/sql.h"
#include "platform/appcore/sqltext.h"
#include "platform/rtl/object.h"

namespace {

// Runs the query functions against a real Firebird database, built once for the suite with three
// rows in table T. ExecutarSQL, TConsulta and the functions that fetch single values all go
// through the shared connection nDMConexao(). Writing needs StartTransaction first and CommitAll
// or RollBack after it. The tests share the file, so one that changes T must roll back or undo its
// change, or later counts go wrong. The last two tests need no database, as they just take SQL
// texts apart.
class SqlTest : public testing::Test {
 protected:
  // The accent makes creating and opening cope with a path beyond ASCII.
  static inline const std::string file = testing::TempDir() + "sql_João.fdb";

  static void SetUpTestSuite() {
    // A file left by an earlier run goes first, so the tables are created in an empty database.
    std::filesystem::remove(file);
    // The body of the function contains a semicolon, so the script changes the terminator to ^
    // around it.
    TnDMConexao::CriarBanco(
        file,
        "set term ^;\ncreate function DOBRO (A integer) returns integer as begin return A * 2; end^\nset term ;^\n"
        "create table T (CODIGO integer, NOME varchar(10), FIXO char(5), VALOR numeric(14,2), FATOR numeric(15,8), DIA date, HORA timestamp);\n");
    nDMConexao().Configurar(file);
    nDMConexao().StartTransaction();
    const std::string insert = "insert into T values (:a, :b, :c, :d, :e, :f, :g)";
    // Texts in the local form are converted to the type of the column: "1.234,56" to an amount,
    // "31/01/2024" to a date.
    nDMConexao().Executar(insert, {2, "Água", "RS", "1.234,56", 0.12345678, "31/01/2024", "31/01/2024 10:30"});
    nDMConexao().Executar(insert, {1, "b", "SC", 0.1, 1, EncodeDate(2024, 2, 1), Variant()});
    // An empty text stands beside nulls here, so that the tests can tell the two apart.
    nDMConexao().Executar(insert, {3, "", Variant(), Variant(), Variant(), Variant(), Variant()});
    nDMConexao().CommitAll();
  }
  static void TearDownTestSuite() { nDMConexao().Fechar(); }
};

}  // namespace

TEST_F(SqlTest, ReadsEveryType) {
  // The order is downwards, so the row with code 3 comes first and code 2 follows.
  auto rows = ExecutarSQL("select T.*, dobro(CODIGO) D from T order by CODIGO desc");
  EXPECT_TRUE(rows["FIXO"].IsNull());
  EXPECT_FALSE(rows["NOME"].IsNull());  // an empty text is no null
  rows.Next();
  EXPECT_EQ(rows["FIXO"].AsString(), "RS");  // the blanks of fixed length are gone
  EXPECT_EQ(rows["VALOR"].AsString(), "1234,56");
  EXPECT_EQ(rows["FATOR"].AsFloat(), 0.12345678);
  EXPECT_EQ(rows["DIA"].AsString(), "31/01/2024");
  EXPECT_EQ(rows["HORA"].AsString(), "31/01/2024 10:30:00");
  EXPECT_EQ(rows["D"].AsInteger(), 4);
  // No index was set: the key is looked up by the "order by" of the query, and the search must
  // respect its downward order.
  EXPECT_TRUE(rows.FindKey({1}));  // by the columns of "order by", downwards
  EXPECT_EQ(rows["NOME"].AsString(), "b");
}

TEST_F(SqlTest, OneValuePerDistinctName) {
  // Four marks but two names, as case does not count, so two values are enough. Both halves find
  // code 1, the second through 1 + 0, and the union makes one row of them.
  auto rows = ExecutarSQL("select CODIGO from T where CODIGO = :pA and VALOR > :pB union select CODIGO from T where CODIGO = :PA + :pb", {"1", 0});
  EXPECT_EQ(rows.RecordCount(), 1);
  EXPECT_THROW(ExecutarSQL("select CODIGO from T where CODIGO = :pA", {}), Exception);
  // Cut to 32 bits, the number would be 1 and find a wrong row.
  EXPECT_THROW(ExecutarSQL("select CODIGO from T where CODIGO = :pA", {4294967297}), Exception);  // not the row of code 1
  // The mark inside quotes is text and asks for no value, and the braces are taken off before the
  // query runs. "Água" has 4 characters, though 5 bytes.
  EXPECT_EQ(ExecutarSQL("select CODIGO from T where NOME = ':x' or {CHARACTER_LENGTH(NOME)} = :n", {4}).RecordCount(), 1);
}

// The last moment of a month must find that month's last day, and no row of the next.
TEST_F(SqlTest, DateParametersHaveNoTime) {
  // One millisecond before February. Sent with its time, it would equal no date, and rounded up it
  // would find the row of 1 February.
  const TDateTime last_moment = EncodeDate(2024, 2, 1) - 1.0 / 86400000;
  EXPECT_EQ(ExecutarSQL("select CODIGO from T where DIA = :pDia", {last_moment}).RecordCount(), 1);
  EXPECT_EQ(ExecutarSQL("select CODIGO from T where DIA <= :pDia", {last_moment}).RecordCount(), 1);
  TnDMPowerParam provider("TDMProvider");
  provider.SetParam("pDataFinal", last_moment);
  EXPECT_EQ(provider.Parametros().GetValues("pDataFinal"), "31/01/2024");
}

TEST_F(SqlTest, RunAgainKeepsFieldsOrderAndFilter) {
  TConsulta query("select CODIGO, NOME from T where CODIGO >= :pCodigo order by CODIGO", "NOME");
  query.Executar({1});
  // Taken before the filter is set and the query runs again, the field must go on reading the
  // current row of each new result.
  const TField name = query["NOME"];
  query.SetFilter("NOME <> ''");
  EXPECT_EQ(name.AsString(), "b");
  // Codes 2 and 3 are fetched. The filter from before still holds and hides the empty name of code
  // 3.
  query.Executar({2});
  EXPECT_EQ(name.AsString(), "Água");
  EXPECT_EQ(query.RecordCount(), 1);
}

TEST_F(SqlTest, RunsAgainWithLongerTextsInOtherTransactionsAndConnections) {
  TConsulta query("select CODIGO from T where NOME = :pNome");
  // The comma runs the query first and then gives the number of its rows.
  const auto codes = [&](const char* name) { return query.Executar({name}), query.RecordCount(); };
  EXPECT_EQ(codes("b"), 1);
  // Longer than the value of the first run, so the room for the parameter must not stay at one
  // character.
  EXPECT_EQ(codes("Água"), 1);
  nDMConexao().StartTransaction();
  nDMConexao().Executar("update T set NOME = 'b'");
  // The query now reads inside the open transaction and sees its update, which is gone again after
  // the rollback.
  EXPECT_EQ(codes("b"), 3);
  nDMConexao().RollBack();
  EXPECT_EQ(codes("b"), 1);
  nDMConexao().Fechar();
  // The connection was closed, so the same query object has to connect and prepare itself anew.
  EXPECT_EQ(codes("Água"), 1);
  query.SetSQL("select NOME from T where CODIGO > :pCodigo");
  EXPECT_EQ(codes("0"), 3);
}

// What a print reads agrees with itself, whatever others store meanwhile.
TEST_F(SqlTest, ReadsASnapshotUntilItIsCommitted) {
  // A second connection plays the other user, whose commits the shared connection must not notice
  // in the middle of a print.
  TnDMConexao other;
  other.Configurar(file);
  const auto store = [&](const char* sql) {
    other.StartTransaction();
    other.Executar(sql);
    other.CommitAll();
  };
  EXPECT_EQ(PegarQtdRegistro("T", "CODIGO", ""), 3);
  store("insert into T (CODIGO) values (4)");
  EXPECT_EQ(PegarQtdRegistro("T", "CODIGO", ""), 3);
  // Ends the reading transaction. The next query begins a new one and sees the row stored
  // meanwhile.
  nDMConexao().CommitRO();
  EXPECT_EQ(PegarQtdRegistro("T", "CODIGO", ""), 4);
  // Also puts T back to the three rows that the other tests count on.
  store("delete from T where CODIGO = 4");
  nDMConexao().StartTransaction();
  EXPECT_EQ(PegarQtdRegistro("T", "CODIGO", ""), 3);  // who writes sees what is stored
  nDMConexao().CommitAll();
}

TEST_F(SqlTest, TextsWithoutACharacterSetAreWin1252) {
  nDMConexao().StartTransaction();
  nDMConexao().Executar(
      "create table ANTIGA (NOME varchar(40) character set none, UF char(4) character set none, OBS blob sub_type text character set none)");
  // Firebird makes a new table usable when its creation is committed, so the inserts need a
  // transaction of their own.
  nDMConexao().CommitAll();
  nDMConexao().StartTransaction();
  const std::string name = "Água e pão € 1, quarenta letras ao todo ç";  // 41 characters
  // The hexadecimal literals put bytes into the columns without any conversion, so the checks
  // below test the reading by itself. The note goes the other way, converted as a parameter.
  nDMConexao().Executar("insert into ANTIGA values (x'C16775612080', x'C7', :obs)", {"Observação"});
  // One character more than the column holds is refused, not cut off. The failed inserts leave the
  // transaction usable for the next one.
  EXPECT_THROW(nDMConexao().Executar("insert into ANTIGA (NOME) values (:n)", {name}), Exception);
  // The arrow does not exist in Win1252. It must raise an error and not be stored as some
  // substitute.
  EXPECT_THROW(nDMConexao().Executar("insert into ANTIGA (NOME) values (:n)", {"→"}), Exception);
  // These 40 characters are more than 40 bytes in UTF-8 but fit once converted, so the length has
  // to be checked after the conversion.
  nDMConexao().Executar("insert into ANTIGA (NOME) values (:n)", {Copy(name, 1, 40)});
  nDMConexao().CommitAll();
  auto rows = ExecutarSQL("select * from ANTIGA where NOME = :n", {"Água €"});
  EXPECT_EQ(rows["NOME"].AsString(), "Água €");
  EXPECT_EQ(rows["NOME"].Size(), 40);
  EXPECT_EQ(rows["UF"].AsString(), "Ç");
  EXPECT_EQ(rows["OBS"].AsString(), "Observação");
  EXPECT_EQ(PegarValorCampo("ANTIGA", "NOME", "UF is null").AsString(), Copy(name, 1, 40));
}

TEST_F(SqlTest, RollBackLeavesNothing) {
  nDMConexao().StartTransaction();
  nDMConexao().Executar("delete from T");
  EXPECT_EQ(PegarQtdRegistro("T", "CODIGO", ""), 0);
  nDMConexao().RollBack();
  EXPECT_EQ(PegarQtdRegistro("T", "CODIGO", ""), 3);
  // No row gives null, just as a null in the column would.
  EXPECT_TRUE(PegarValorCampo("T", "NOME", "CODIGO = 9").IsNull());
  // The condition is free to carry an "order by", which decides whose value comes back when
  // several rows match.
  EXPECT_EQ(PegarValorCampo("T", "NOME", "CODIGO > 0 order by CODIGO").AsString(), "b");
}

TEST_F(SqlTest, ConnectsAnewAfterTheConnectionWasEnded) {
  TnDMConexao administrator;
  administrator.Configurar(file);
  const auto end_others = [&] {
    administrator.StartTransaction();
    // Deleting from this Firebird system table ends the connections concerned. The condition
    // spares the administrator's own and those of the system.
    administrator.Executar("delete from MON$ATTACHMENTS where MON$SYSTEM_FLAG = 0 and MON$ATTACHMENT_ID <> current_connection");
    administrator.CommitAll();
  };
  EXPECT_TRUE(PegarTemRegistro("T", "CODIGO = 1"));
  end_others();
  // The first call after the loss fails and gives up the dead connection; the next one connects
  // again.
  EXPECT_THROW(PegarTemRegistro("T", "CODIGO = 1"), Exception);
  EXPECT_TRUE(PegarTemRegistro("T", "CODIGO = 1"));

  // What was written is lost, and nothing goes on as if it were not.
  nDMConexao().StartTransaction();
  nDMConexao().Executar("delete from T");
  end_others();
  EXPECT_THROW(nDMConexao().CommitAll(), Exception);
  // The transaction is gone, and a new connection must not carry out the rest of its work by
  // itself. Reading works again and finds the three rows untouched.
  EXPECT_THROW(nDMConexao().Executar("delete from T"), Exception);
  EXPECT_EQ(PegarQtdRegistro("T", "CODIGO", ""), 3);
}

TEST_F(SqlTest, FailureAmongTheRowsLeavesNone) {
  // The cast gives the parameter a type, which the server could not tell from the subtraction
  // alone.
  TConsulta query("select 6 / (CODIGO - cast(:pCodigo as integer)) X from T order by CODIGO");
  query.Executar({9});
  EXPECT_EQ(query.RecordCount(), 3);
  EXPECT_THROW(query.Executar({3}), Exception);  // the third row divides by 0
  // Codes 1 and 2 were computed before the failure. They must not remain as half a result, and the
  // emptied query still accepts an index.
  query.SetIndexFieldNames("X");
  EXPECT_TRUE(query.IsEmpty());
}

TEST_F(SqlTest, NumbersThatDoNotFitAreRefused) {
  EXPECT_THROW(PegarValorCampo("T", "cast(1000000000000000 as numeric(18,2))", ""), Exception);  // more than an amount holds
  // Amounts are counted in ten-thousandths in 64 bits, which end near 922 trillion. This one makes
  // 9000000000000000100 units and fits; the quadrillion above does not.
  EXPECT_EQ(PegarValorCampo("T", "cast(900000000000000.01 as numeric(18,2))", "").AsCurrency().Units(), 9000000000000000100);
  EXPECT_EQ(ExecutarSQL("select CODIGO from T where CODIGO = :pA", {1.0}).RecordCount(), 1);
  // A whole number may come as a floating one, but 1.9 must not be cut to 1 and find that row.
  EXPECT_THROW(ExecutarSQL("select CODIGO from T where CODIGO = :pA", {1.9}), Exception);
}

TEST(SqlText, LeavesQuotedTextsAndCommentsAlone) {
  const auto sql = ReadSqlText("select ':a' || \"x:b\" -- :c 'd\n, :e /* :f */ from T where {X} = :E");
  EXPECT_EQ(sql.value_count, 1);
  // Both marks point to the same value, number 0, because :e and :E are one name. Those inside
  // quotes and comments stay in the text and are not counted.
  EXPECT_EQ(sql.values, (std::vector<int>{0, 0}));
  EXPECT_EQ(sql.text, "select ':a' || \"x:b\" -- :c 'd\n, ? /* :f */ from T where  X = ? ");
  EXPECT_THROW(ReadSqlText("select 'a from T"), Exception);
}

TEST(SqlText, FindsTheOrder) {
  // The order of the inner select is passed over. The table name before the column is dropped, a
  // position stays as its digits, and reading stops at the first expression, so two entries
  // remain.
  const auto order = ReadSqlOrder("select (select A from B order by C) X, Y from T order by T.X desc, 2 , upper(Z)");
  ASSERT_EQ(order.size(), 2u);
  EXPECT_EQ(order[0].column, "X");
  EXPECT_TRUE(order[0].descending);
  EXPECT_EQ(order[1].column, "2");
  EXPECT_TRUE(ReadSqlOrder("select X from T order by X + 1").empty());
}
