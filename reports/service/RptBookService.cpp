// Register of services rendered: the invoices of each closed period, the ISS that customers and the
// establishment withheld, and the ISSQN assessment.
#include "reports/service/servicesrendered.h"
#include "reports/shared/hiddenshapes.h"
#include "reports/shared/party.h"

namespace RptBookService {

// Section numbers in the layout of this report. The constructor, Titulos and the printing methods
// must use the same ones.
constexpr int kTitulosNotas = 9, kFimNotas = 11, kRegua = 15, kFimPagina = 18, kTituloObservacoes = 19, kTitulosRetidos = 20, kLinhaRetido = 21,
              kEntreRetidos = 23, kTotalRetidos = 24, kTomador = 25;

class TRptBookService : public TLivroPrestados {
 public:
  explicit TRptBookService(TnrwReport& report)
      : TLivroPrestados(
            report,
            {.TipoLivro = 3,
             .PaginaRiscada = {.Secao = 12, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kRegua, .FimNoTexto = true, .Linhas = 23},
             .PodeCancelar = true,
             .ProgressoPorEstab = false},
            {.Grafico = {.Cabecalho = 0,
                         .Linha = kLinhaRetido,
                         .EntreLinhas = kEntreRetidos,
                         .AntesDoTotal = 0,
                         .Total = kTotalRetidos,
                         .Fim = kEntreRetidos},
             .Texto = {.Cabecalho = 0, .Linha = kLinhaRetido, .EntreLinhas = 0, .AntesDoTotal = kRegua, .Total = kTotalRetidos, .Fim = kEntreRetidos},
             .ValorTotal = "pTotalVr",
             .RecuoDoTotal = " ",
             .MedidaTexto = kEntreRetidos}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void LerParametros() override;
  void ImprimirPeriodo() override;
  TTitulosRepetidos::TLista Titulos(const TListaISS& lista) const override;
  void ImprimirPeriodoSemMovimentacao(bool reservado) override;

  void ImprimirSaidas();
  void ImprimirNotas();
  Currency ContabilDaNota() override;
  void CompletarNota(const TValoresNota&) override;
  void ImprimirTotalGeral(bool da_aliquota = false);
  void ListarRetidos(const TListaISS& lista, const std::vector<TRetidoISS>& retidos);

  // Decides the order of the notes, the break in ImprimirNotas and the value in ContabilDaNota.
  // The three depend on each other, so they have to ask the same question.
  bool QuebraAliquota() const { return FEstab.SiglaEstado.AsString() == "RS" && FEstab.CodigoMunic.AsString() == "148"; }

  bool FExibirDadosCliente = false;
};

void TRptBookService::LerParametros() {
  TLivroPrestados::LerParametros();
  FExibirDadosCliente = RepParamBoolean("pImprimirDadosPessoa");
  // The module is told to load customer data according to the same choice that CompletarNota tests
  // before printing them.
  FDMFisco.SetParam("pListarDadosPessoa", FExibirDadosCliente);
  // Two is the most that CompletarNota prints for an invoice: the name, and the registrations if
  // there are some.
  FComplemento = {kTomador, FExibirDadosCliente ? 2 : 0};
}

void TRptBookService::ImprimirPeriodo() {
  // Where totals go by rate, sorting by it keeps equal rates together. Otherwise a rate that came
  // back later would get a second total.
  CarregarNotas("CDMODELO is null or (CDMODELO <> 98 and CDMODELO <> 97)", QuebraAliquota() ? "ALIQIMPOSTO" : "");
  ImprimirSaidas();
  // The object lives until the method returns, so it spans what is printed from here on and not
  // the invoices above.
  const TFormasOcultas ocultas(*this, {"etiLinhaVerticalResumo"});
  RepParam("pSubTitulo", PorEspacosEntreLetras("OBSERVAÇÕES"));
  RepEndOfPage(true);
  if (Listar(TRetencao::Entradas)) ListarRetidos(kEntradasRetidas, FRetencoes.DasEntradas(FPeriodo.Apurado, &Relatorio()));
  FTitulos.Encerrar();
  if (FListarApuracaoISSQN) ImprimirApuracaoISSQN();
  if (ModoGrafico()) FTitulos.Repetir({{kTituloObservacoes}});
  ImprimirObservacoes();
}

TTitulosRepetidos::TLista TRptBookService::Titulos(const TListaISS& lista) const {
  // Lists are told apart by address, so callers must pass kNotas itself and not a copy.
  if (&lista == &kNotas) return {{kTitulosNotas}};
  if (ModoGrafico()) return {{kEntreRetidos}, {kTitulosRetidos}};
  return {{kTitulosRetidos}, {kFimPagina}};
}

void TRptBookService::ImprimirPeriodoSemMovimentacao(bool reservado) {
  TLivroPrestados::ImprimirPeriodoSemMovimentacao(reservado);
  RepParam("pTipoMovimento", "");
}

void TRptBookService::ImprimirSaidas() {
  // With no invoices, the period gets its notice of no movement just for settings 1 to 6. With 0
  // or 7 nothing is printed here.
  if (cdsSaidas.IsEmpty() && (FListarRetidos < 1 || FListarRetidos > 6)) return;
  IniciarLista(kNotas);
  if (cdsSaidas.IsEmpty()) ImprimirPeriodoSemMovimentacao(false);
  else ImprimirNotas();
  if (Listar(TRetencao::Saidas)) ListarRetidos(kSaidasRetidas, FSaidasRetidas);
  RepParam("pTipoMovimento", "");
}

void TRptBookService::ImprimirNotas() {
  // Starting with the rate of the first record avoids a break before the first invoice.
  for (std::string aliquota = FNota.AliqImposto.AsString(); !cdsSaidas.Eof(); cdsSaidas.Next()) {
    // Rates 2, 2, 5 cause one break: the total of the first two is printed before the third, whose
    // own total comes after the loop.
    if (QuebraAliquota() && FNota.AliqImposto.AsString() != aliquota) {
      aliquota = FNota.AliqImposto.AsString();
      ImprimirTotalGeral(true);
      RepEndOfPage(true);
    }
    // Leaving the loop early still leads to the total below, which then covers the invoices
    // printed so far.
    if (Relatorio().CSLShowProgress(cdsSaidas)) break;
    ImprimirNota();
  }
  ImprimirTotalGeral();
}

// By rate, an invoice has the value of its lines at that rate.
Currency TRptBookService::ContabilDaNota() {
  if (!QuebraAliquota() || !FNota.ValorContabilCFOP.IsBound()) return TLivroPrestados::ContabilDaNota();
  Currency contabil;
  // The sum moves the same dataset that ImprimirNotas is going through. Without the return to this
  // record, that loop would pass over the lines read here.
  const int linha = cdsSaidas.GetBookmark();
  // Ends at the first line of another document, so the lines to be added must be adjacent. Two of
  // 100 and 50 give 150.
  for (; !cdsSaidas.Eof() && Documento() == FDocumento; cdsSaidas.Next()) contabil += FNota.ValorContabilCFOP.AsCurrency();
  cdsSaidas.GotoBookmark(linha);
  return contabil;
}

// The customer, where the user asks for him.
void TRptBookService::CompletarNota(const TValoresNota&) {
  if (!FExibirDadosCliente) return;
  const std::string inscricoes = TextoInscricoes(FNota.TipoInscr, FNota.InscrFederal, FNota.InscrEstad, FNota.SiglaEstadoPessoa, ModoGrafico());
  TStrings linhas = {FNota.NomePessoa.AsString()};
  if (!inscricoes.empty()) linhas.push_back(inscricoes);
  for (const std::string& linha : linhas) {
    // Emptied before each line, so that values of the invoice or of the name do not print again
    // beside it.
    LimparValores();
    RepParam("pDadosCliente", linha);
    RepPrintSection(kTomador);
  }
}

// The total of a rate stands in the columns of an ordinary line, that of the invoices in columns of its own.
void TRptBookService::ImprimirTotalGeral(bool da_aliquota) {
  LimparValores();
  if (TemTotal()) {
    PreencherTotal();
    if (!da_aliquota) {
      // PreencherTotal has filled the ordinary columns, from which the values are copied. In the
      // text layout those columns are emptied afterwards; the other order would copy blanks.
      RepParam("pTotalBs", RepParam("pBs"));
      RepParam("pTotalRet", RepParam("pValorRet"));
      RepParam(ModoGrafico() ? "pNumeroNF" : "pDescr", "Total Geral");
      if (!ModoGrafico()) RepParams({"pBs", "pValorRet"});
    }
    ImprimirLinha();
    if (!ModoGrafico()) ImprimirSeCouber(kRegua);
    LimparValores();
  }
  // The next rate or period starts from zero, even if there was no total to print.
  FTotal = {};
  if (ModoGrafico()) ImprimirSeCouber(kFimNotas);
}

// Empties the movement type after the list, so that it does not remain for what prints next.
void TRptBookService::ListarRetidos(const TListaISS& lista, const std::vector<TRetidoISS>& retidos) {
  ImprimirRetidos(lista, retidos);
  RepParam("pTipoMovimento", "");
}

ReportClass<TRptBookService> FClassDll;

}  // namespace RptBookService
