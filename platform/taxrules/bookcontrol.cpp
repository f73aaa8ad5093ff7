/*
 * Numbers the sheets of printed books and stores where each period began and ended. SetChave
 * chooses a book and loads its settings, then PegarLivroFolha is called once for each sheet, and
 * InserirPeriodoBanco writes what was collected for all keys. The first sheet of a key continues
 * from the database; later ones count on in livros_, which keeps each key's place when the caller
 * switches between books.
 */
#include "platform/taxrules/bookcontrol.h"

#include "platform/appcore/host.h"
#include "platform/appcore/sql.h"

namespace {

constexpr int kFirstContentSheet = 2;
constexpr int kSheetsOfABook = 500;  // unless the company sets its own limit

}  // namespace

std::string TnDMControleLivro::TChave::Condicao() const {
  return Format("CODIGOEMPRESA = %d and CODIGOESTAB = %d and TIPOLIVRO = %d", {empresa, estab, tipo});
}

void TnDMControleLivro::SetChave(int tipo_livro, int empresa, int estab, bool anexo) {
  const TChave chave{tipo_livro, empresa, estab, anexo};
  // The same key again costs no query and keeps a pending quebra_.
  if (chave == chave_) return;
  chave_ = chave;
  quebra_ = false;

  const auto livro = PegarValoresCampos("CONTROLELIVRO", "FRENTEVERSO, TIPOIMPNUMERACAO, INCLIVROMES", chave.Condicao());
  // Without a row livro is empty, so existe_ has to guard each access to its fields below.
  existe_ = !livro.empty();
  frente_verso_ = existe_ && livro[0].AsBoolean();
  todas_paginas_ = !existe_ || !livro[1].AsBoolean();
  meses_ = existe_ ? livro[2].AsString() : "";
  rotulo_ = PalavraFolha(empresa);
  const int limite = PegarValorCampo("CFGEMPRESAGEM", "LIMITEFOLHALIVRO", "CODIGOEMPRESA = " + ValorParaSQL(empresa)).AsInteger();
  // A limit of 2 or less leaves no room for content and falls back to 500. The last content sheet
  // is one below the limit: 499 for 500.
  ultima_folha_ = (limite > kFirstContentSheet ? limite : kSheetsOfABook) - 1;
}

// A period that was printed before keeps its numbers; a new one goes on behind the last one stored.
TLivroFolha TnDMControleLivro::PrimeiraFolha(TDateTime periodo_final) const {
  const auto stored = ExecutarSQL(
      "select first 1 DATAPERIODO, NUMLIVROINICIAL, NUMPAGINAINICIAL, NUMLIVROFINAL, NUMPAGINAFINAL, TERMOENCERRAMENTO "
      "from CONTROLELIVROPERIODO where " +
          chave_.Condicao() + " and ANEXO = :pAnexo and DATAPERIODO <= :pData order by DATAPERIODO desc",
      {chave_.anexo, periodo_final});
  if (stored.IsEmpty()) return {1, kFirstContentSheet};
  // Printing the same period again starts from its own first sheet, even if it filled or closed a
  // book.
  if (stored["DATAPERIODO"].AsDateTime() == periodo_final.Date())
    return {stored["NUMLIVROINICIAL"].AsInteger(), stored["NUMPAGINAINICIAL"].AsInteger()};
  const TLivroFolha last{stored["NUMLIVROFINAL"].AsInteger(), stored["NUMPAGINAFINAL"].AsInteger()};
  // If the last sheet was 120 of book 3, the next is 121 of book 3, or sheet 2 of book 4 when the
  // book is closed.
  const bool closed = quebra_ || stored["TERMOENCERRAMENTO"].AsBoolean() || last.Folha >= ultima_folha_;
  if (closed || ComecaLivro(stored["DATAPERIODO"].AsDateTime(), periodo_final)) return {last.Livro + 1, kFirstContentSheet};
  return {last.Livro, last.Folha + 1};
}

bool TnDMControleLivro::ComecaLivro(TDateTime periodo_anterior, TDateTime periodo_final) const {
  // A new book starts only on a change of month into one listed in meses_: with "1;7", going from
  // June to July does it, and a second period within July doesn't.
  return por_mes_ && StartOfTheMonth(periodo_anterior) != StartOfTheMonth(periodo_final) &&
         InStrArray(IntToStr(MonthOf(periodo_final)), StrToStrArray(meses_));
}

TLivroFolha TnDMControleLivro::PegarLivroFolha(TDateTime periodo_final) {
  auto& [atual, periodos] = livros_[chave_];
  // Books count from 1, so 0 marks a key that has had no sheet yet.
  if (atual.Livro == 0) {
    atual = PrimeiraFolha(periodo_final);
  } else if (quebra_ || atual.Folha >= ultima_folha_) {
    atual = {atual.Livro + 1, kFirstContentSheet};
  } else {
    ++atual.Folha;
  }
  // A break serves one sheet only; left set, it would open a new book for each sheet.
  quebra_ = false;
  // The first sheet of a period sets both ends, later ones move only the final one: sheets 5, 6
  // and 7 are kept as 5 to 7.
  periodos.try_emplace(periodo_final, TFolhas{atual, atual}).first->second.final = atual;
  return atual;
}

void TnDMControleLivro::InserirPeriodoBanco(bool imprimiu_termos) {
  TnDMConexao& conexao = nDMConexao();
  // All books are stored together or not at all.
  conexao.StartTransaction();
  try {
    for (const auto& [chave, livro] : livros_) {
      // The book's own row is added before its periods if it doesn't exist yet.
      if (!PegarTemRegistro("CONTROLELIVRO", chave.Condicao()))
        conexao.Executar("insert into CONTROLELIVRO (CODIGOEMPRESA, CODIGOESTAB, TIPOLIVRO, FRENTEVERSO, TIPOIMPNUMERACAO) values (:e, :s, :t, 0, 0)",
                         {chave.empresa, chave.estab, chave.tipo});
      for (const auto& [data, folhas] : livro.periodos) {
        // The closing term is recorded only for the last period of each book key.
        const bool ultimo = data == livro.periodos.rbegin()->first;
        // A period printed again replaces its stored row.
        conexao.Executar(
            "update or insert into CONTROLELIVROPERIODO (CODIGOEMPRESA, CODIGOESTAB, TIPOLIVRO, DATAPERIODO, ANEXO, NUMLIVROINICIAL, "
            "NUMPAGINAINICIAL, NUMLIVROFINAL, NUMPAGINAFINAL, DATAHORAIMPRESSAO, CODIGOUSUARIO, TERMOENCERRAMENTO) "
            "values (:e, :s, :t, :d, :a, :li, :pi, :lf, :pf, :h, :u, :c)",
            {chave.empresa, chave.estab, chave.tipo, data, chave.anexo, folhas.inicial.Livro, folhas.inicial.Folha, folhas.final.Livro,
             folhas.final.Folha, Now(), HostServices().UserCode(), imprimiu_termos && ultimo});
      }
    }
    conexao.CommitAll();
  } catch (...) {
    conexao.RollBack();
    throw;
  }
}

std::string PalavraFolha(int empresa) {
  const Variant stored = PegarValorCampo("CFGEMPRESAGEM", "DESCRFOLHALIVRO", "CODIGOEMPRESA = " + ValorParaSQL(empresa));
  if (stored.IsNull()) return "Folha";
  const std::string word = stored.AsString();
  // "FOLHAS" becomes "Folha": the case is set first, then every "s" at the end is cut to get the
  // singular.
  std::string result = UpperCase(Copy(word, 1, 1)) + LowerCase(Copy(word, 2, Length(word)));
  while (!result.empty() && (result.back() == 's' || result.back() == 'S')) result.pop_back();
  return result;
}

std::shared_ptr<TnDMControleLivro> CriarControleLivro() {
  // The weak pointer shares one control among callers while somebody holds it, without keeping it
  // alive. After the last holder lets go, the next call starts with a new one and empty counts.
  static std::weak_ptr<TnDMControleLivro> in_use;
  auto control = in_use.lock();
  if (!control) in_use = control = std::make_shared<TnDMControleLivro>();
  return control;
}
