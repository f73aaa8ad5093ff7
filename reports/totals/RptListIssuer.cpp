// Issuers of the entry documents of an establishment: a numbered annex of the register of entries.
#include "reports/shared/hiddenshapes.h"
#include "reports/shared/legalbook.h"

namespace RptListIssuer {

// Prints one line per distinct person found in the fiscal entries of an establishment and period,
// inside a numbered book run by TLivroFiscal. The base class drives the overrides: IniciarPeriodo
// runs the query and tells whether it found rows, and ImprimirPeriodo walks that same cursor,
// while ImprimirPeriodoSemMovimentacao prints a table without persons. Values reach the page
// through report parameters, so they have to be set before the section that shows them. The fit
// checks, the graphic heading and the closing section belong to graphic mode alone.
constexpr int kCabecalho[] = {8, 9}, kCabecalhoGrafico = 10, kFim = 11, kEmitente = 12, kReservada = 13;
constexpr int kEstrangeiro = 4;  // TipoInscr

class TRptListIssuer : public TLivroFiscal {
 public:
  explicit TRptListIssuer(TnrwReport& report)
      : TLivroFiscal(report, {.TipoLivro = 1,
                              .PaginaRiscada = {.Secao = kReservada,
                                                .Rotulo = "Etiqueta17",
                                                .Valor = "pNomePessoa",
                                                .SegundasLinhas = 22,
                                                .Verso = kReservado,
                                                .DestacarVerso = false},
                              .PeriodoUnico = true,
                              .AvisarPorPeriodo = true,
                              .Pergunta = "Deseja realmente atualizar a numeção dos livros e páginas no Controle dos Livros?",
                              .AvisoCancelado = "Processo cancelado pelo usuário.",
                              .DatasAntesDaPergunta = true,
                              .ErroDatas = "A Data Inicial deve ser menor que a Data Final!",
                              .NovoLivro = TNovoLivro::Nunca,
                              .ModoTexto = 0}) {}
  std::string Versao() const override { return "[versao: 1.1.4.0]"; }

 private:
  void DefinirLivro(TNumeracaoLivro::TLivro& livro) const override { livro.Anexo = true; }
  void IniciarEstab() override { AtribuirDadosEstab(); }
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override;
  void ImprimirCabecalho() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado) override;

  // The distinct folds a person's many entries into one row, and between takes in both end dates.
  TConsulta curLctoPessoa{
      "select distinct L.CODIGOPESSOA, P.NOMEPESSOA, P.SIGLAESTADO, P.INSCRFEDERAL, P.INSCRESTAD, P.TIPOINSCR, P.INSCRPROD, P.PRODUTRURAL"
      " from LCTOFISENT L join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA where L.CODIGOEMPRESA = :CodigoEmpresa"
      " and L.CODIGOESTAB = :CodigoEstab and L.DATALCTOFIS between :DataInicial and :DataFinal",
      "CODIGOPESSOA"};
};

bool TRptListIssuer::IniciarPeriodo() {
  // The values follow the order of the markers in the SQL text. The rows stay in the member for
  // ImprimirPeriodo.
  curLctoPessoa.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  return !curLctoPessoa.IsEmpty();
}

void TRptListIssuer::ImprimirCabecalho() {
  RepPrintSections(kCabecalho);
  if (ModoGrafico()) RepPrintSection(kCabecalhoGrafico);
}

void TRptListIssuer::ImprimirPeriodo() {
  const auto campo = [this](const char* coluna) { return curLctoPessoa[coluna].AsString(); };
  for (curLctoPessoa.First(); !curLctoPessoa.Eof(); curLctoPessoa.Next()) {
    // Asks for room for the closing as well as the line, so the last line isn't parted from its
    // closing.
    if (ModoGrafico()) QuebrarSeNaoCouber({{kEmitente}, {kFim}}, kFim);
    // Both conditions are needed for the producer's number: a person with PRODUTRURAL 1 in SC
    // still prints INSCRESTAD.
    const bool produtor = campo("SIGLAESTADO") == "RS" && campo("PRODUTRURAL") == "1";
    const bool estrangeiro = curLctoPessoa["TIPOINSCR"].AsInteger() == kEstrangeiro;
    RepParam("pCodigoPessoa", campo("CODIGOPESSOA"));
    RepParam("pNomePessoa", campo("NOMEPESSOA"));
    RepParam("pSiglaEstadoPessoa", estrangeiro ? "EX" : campo("SIGLAESTADO"));
    RepParam("pInscrEstadPessoa", FormatarInscricaoEstadual(campo(produtor ? "INSCRPROD" : "INSCRESTAD")));
    RepParam("pInscrFederalPessoa", estrangeiro ? "" : campo("INSCRFEDERAL"));
    RepPrintSection(kEmitente);
  }
  if (ModoGrafico()) ImprimirSeCouber(kFim);
}

// The table's frame makes room for the lines, and its closing goes without the columns.
void TRptListIssuer::ImprimirPeriodoSemMovimentacao(bool reservado) {
  constexpr int kSubida = 4;
  const TStrings bordas = {"Linha Vertical21", "Linha Vertical22", "Linha Vertical23", "Linha Vertical24"};
  TnrwReport& relatorio = Relatorio();
  RepParams({"pCodigoPessoa", "pSiglaEstadoPessoa", "pInscrEstadPessoa", "pInscrFederalPessoa"});
  if (!ModoGrafico()) return TLivroFiscal::ImprimirPeriodoSemMovimentacao(reservado);
  // Has to come before the loop, while the lines still have their own Top. If the shift of 4
  // stayed, a second period without movement would draw them 8 higher.
  const TScopedValores formas(relatorio, bordas);
  for (const std::string& borda : bordas) relatorio.ShapeByName(borda).SetTop(relatorio.ShapeByName(borda).Top() - kSubida);
  TLivroFiscal::ImprimirPeriodoSemMovimentacao(reservado);
  // Comes after the base has printed, so its sections keep these lines, and has to live until kFim
  // is out.
  const TFormasOcultas colunas(*this, {"Linha Vertical15", "Linha Vertical17", "Linha Vertical18", "Linha Vertical19"});
  ImprimirSeCouber(kFim);
}

ReportClass<TRptListIssuer> FClassDll;

}  // namespace RptListIssuer
