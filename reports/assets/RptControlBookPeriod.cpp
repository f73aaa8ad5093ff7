// What the legal books have stored in their register: per printed period the books and sheets that it took,
// when it was printed and by whom.
#include "platform/platform.h"
#include "reports/assets/booktitles.h"

namespace RptControlBookPeriod {

// Runs one query for each selected establishment and prints a line for each stored period, grouped
// under a title for each type of book. ImprimirInterno sets the SQL once, decides on page breaks
// and leaves the rows to ImprimirEstab in cdsDados. The cursor of cdsDados is shared state:
// ImprimirTitulo takes the type of book from its current row, both when the type changes and when
// a page begins in the middle of a book.
constexpr int kTitulo = 8, kTitulosColunas = 9, kLinha = 10;

constexpr std::pair<const char*, const char*> kColunas[] = {
    {"DATAPERIODO", "pPeriodo"},     {"NUMLIVROINICIAL", "pLivroInic"},       {"NUMPAGINAINICIAL", "pPagInicial"}, {"NUMLIVROFINAL", "pLivroFin"},
    {"NUMPAGINAFINAL", "pPagFinal"}, {"DATAHORAIMPRESSAO", "pDataImpressao"}, {"NOMEUSUARIO", "pUsuario"}};

class TRptControlBookPeriod : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirEstab();
  void ImprimirTitulo() const;

  // The SQL has no ORDER BY, and ImprimirEstab needs the rows of one type of book side by side, or
  // a title would come back later; the columns named here are the order it relies on.
  TConsulta cdsDados{{}, "TIPOLIVRO;DATAPERIODO;ANEXO"};
};

void TRptControlBookPeriod::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  const TDateTime inicio = StrToDate(RepParam("pDataInicial")), fim = StrToDate(RepParam("pDataFinal"));
  const bool quebrar_filial = RepParamBoolean("pQuebraFilial");
  RepParam("pDataPeriodoIni", DateToStr(inicio));
  RepParam("pDataPeriodoFim", DateToStr(fim));
  // The left join keeps a period whose user isn't found in USUARIO.
  cdsDados.SetSQL(
      "select C.TIPOLIVRO, C.DATAPERIODO, C.ANEXO, C.NUMLIVROINICIAL, C.NUMPAGINAINICIAL, C.NUMLIVROFINAL, C.NUMPAGINAFINAL,"
      " C.DATAHORAIMPRESSAO, U.NOMEUSUARIO from CONTROLELIVROPERIODO C left join USUARIO U on C.CODIGOUSUARIO = U.CODIGOUSUARIO"
      " where C.CODIGOEMPRESA = :pCodigoEmpresa and C.CODIGOESTAB = :pCodigoEstab and C.DATAPERIODO between :pDataIni and :pDataFin" +
      FilterInterval("C.TIPOLIVRO", RepParam("pTipoControleLivro"), TInclusion::Codes));

  // A new page goes on under the title of the book in progress.
  const TScopedEvent depois_da_secao(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) ImprimirTitulo();
  });
  const TField empresa = selecao["CODIGOEMPRESA"], estab = selecao["CODIGOESTAB"];
  int ultima_empresa = 0, ultimo_estab = 0;
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    cdsDados.Executar({empresa.Value(), estab.Value(), inicio, fim});
    // An establishment without rows leaves the last printed one remembered, so it causes no page
    // break.
    if (!cdsDados.IsEmpty()) {
      const bool outra_empresa = empresa.AsInteger() != ultima_empresa, outro_estab = estab.AsInteger() != ultimo_estab;
      // With pQuebraFilial off, 1/1 and 1/2 share a page, while going on to 2/2 breaks it.
      if (outra_empresa || (outro_estab && quebrar_filial)) RepEndOfPage(true);
      ultima_empresa = empresa.AsInteger();
      ultimo_estab = estab.AsInteger();
      ImprimirEstab();
    }
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptControlBookPeriod::ImprimirEstab() {
  std::string tipo_livro;
  for (; !cdsDados.Eof(); cdsDados.Next()) {
    const bool outro_livro = cdsDados["TIPOLIVRO"].AsString() != tipo_livro;
    tipo_livro = cdsDados["TIPOLIVRO"].AsString();
    if (outro_livro) QuebrarSeNaoCouber({{kTitulo}, {kTitulosColunas}, {kLinha}});
    // With a page end pending, the handler in ImprimirInterno prints the title on the new page;
    // printing it here too would show it twice.
    if (outro_livro && !Relatorio().FimPaginaPendente()) ImprimirTitulo();
    for (const auto& [coluna, valor] : kColunas) RepParam(valor, cdsDados[coluna].AsString());
    RepParam("pTipoAnexo", cdsDados["ANEXO"].AsInteger() == 0 ? "Principal" : "Anexo I");
    RepPrintSection(kLinha);
  }
}

void TRptControlBookPeriod::ImprimirTitulo() const {
  RepParam("pTipoLivro", TituloDoLivro(cdsDados["TIPOLIVRO"].AsInteger()));
  RepPrintSection(kTitulo);
  RepPrintSection(kTitulosColunas);
}

ReportClass<TRptControlBookPeriod> FClassDll;

}  // namespace RptControlBookPeriod
