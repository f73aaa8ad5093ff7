/*
 * Runs the LALUR provider for a company and tax, then prints part B account by account. Accounts
 * and movements come from one run as two datasets; the movements are narrowed to the current
 * account, whose balance runs from its opening value through each movement. Carregar has to come
 * first, because Imprimir only walks what it left in the datasets.
 */
#include "reports/federal/RptBookLalurPartA/accounts.h"

#include "reports/federal/RptBookLalurPartA/sections.h"
#include "reports/shared/columns.h"

namespace RptBookLalurPartA {

constexpr int kContaCredora = -1, kDebito = 1;  // NATUREZA of an account, of a movement

bool TContasParteB::Carregar(int imposto, int empresa, const TDatasPeriodo& faixa) {
  FDMLivroLalur.SetParam("pCodigoEmpresa", empresa);
  FDMLivroLalur.SetParam("pDataInicial", faixa.Inicial);
  FDMLivroLalur.SetParam("pDataFinal", faixa.Final);
  FDMLivroLalur.SetParam("pTipoImposto", imposto);
  FDMLivroLalur.SetParam("pTipoLivro", 2);
  FDMLivroLalur.Executar();
  return !cdsLalurMov.IsEmpty() || !cdsSaldoLalur.IsEmpty();
}

void TContasParteB::Imprimir(const TRequerimento& requerimento) {
  cdsLalurMov.SetIndexFieldNames("CODIGOOUTRAOPELAPB");
  // The range below works on the leading field, so CODIGOOUTRA must stay first; date and SEQ then
  // fix the order in which the balance accumulates.
  cdsSaldoLalur.SetIndexFieldNames("CODIGOOUTRA;DATALCTOFIS;SEQ");
  for (cdsLalurMov.First(); !cdsLalurMov.Eof(); cdsLalurMov.Next()) {
    // From here ImprimirConta sees only this account's movements, in its emptiness test, its count
    // and its loop.
    cdsSaldoLalur.SetRange({cdsLalurMov["CODIGOOUTRAOPELAPB"].Value()});
    if (ImprimirConta(requerimento)) {
      if (requerimento.NasPaginas()) requerimento.Imprimir();
      livro_.ImprimirSeCouber(kFecho);
    }
    livro_.RepEndOfPage(true);
  }
}

// Whether the account has printed under its name.
bool TContasParteB::ImprimirConta(const TRequerimento& requerimento) {
  Currency saldo = cdsLalurMov["SALDOIN"].AsCurrency();
  const std::string descricao = cdsLalurMov["DESCRICAO"].AsString();
  const bool com_nome = !descricao.empty() && (saldo != Currency() || !cdsSaldoLalur.IsEmpty());
  if (com_nome) {
    livro_.RepParam("pDescricao", descricao);
    livro_.RepParam("pSaldo", Dinheiro(saldo) + (cdsLalurMov["NATUREZA"].AsInteger() == kContaCredora ? " C" : " D"));
    livro_.RepParam("pData", TextoDaColuna(cdsLalurMov["DATALCTO"], TForma::Data));
    livro_.ImprimirComSeguinte(kConta);
  }
  const int ultimo = cdsSaldoLalur.RecordCount();
  for (cdsSaldoLalur.First(); !cdsSaldoLalur.Eof(); cdsSaldoLalur.Next()) {
    // The signatures stand under the last movement.
    const bool assina = com_nome && requerimento.NasPaginas() && ultimo > 1 && cdsSaldoLalur.RecNo() == ultimo;
    // The movement hasn't printed yet, so when the block doesn't fit both move to a new page
    // together.
    if (assina && !requerimento.CabeSob({kMovimento})) {
      livro_.ImprimirSeCouber(kFechoParteB);
      livro_.RepEndOfPage(true);
    }
    ImprimirMovimento(saldo);
  }
  return com_nome;
}

void TContasParteB::ImprimirMovimento(Currency& saldo) {
  const Currency valor = cdsSaldoLalur["VALORLCTOLAPB"].AsCurrency();
  const bool debito = cdsSaldoLalur["NATUREZA"].AsInteger() == kDebito;
  // Credits count as positive: an opening 100.00 less a debit of 130.00 leaves -30.00, marked D.
  // The reference carries the result to the next movement.
  saldo += debito ? -valor : valor;
  livro_.RepParam("R1", DateToStr(cdsSaldoLalur["DATALCTOFIS"].AsDateTime()));
  livro_.RepParam("R2", cdsSaldoLalur["DESCRLCTO"].AsString());
  livro_.RepParam("R6", debito ? Dinheiro(valor) : "0.00");
  livro_.RepParam("R7", debito ? "0.00" : Dinheiro(valor));
  livro_.RepParam("R8", Dinheiro(saldo) + (saldo > Currency() ? " C" : saldo < Currency() ? " D" : "  "));
  livro_.QuebrarSeNaoCouber({{livro_.ModoGrafico() ? kMedidaGrafico : kMedidaTexto}}, kFechoParteB);
  livro_.RepPrintSection(kMovimento);
}

}  // namespace RptBookLalurPartA
