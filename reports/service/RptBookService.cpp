// Register of services rendered: the invoices of each closed period, the ISS that customers and the
// establishment withheld, and the ISSQN assessment.
#include <numeric>

#include "reports/shared/blocks/columns.h"
#include "reports/shared/books/fitting.h"
#include "reports/shared/books/party.h"
#include "reports/shared/books/servicebook.h"
#include "reports/shared/books/withheldiss.h"

namespace RptBookService {

struct TMapNota {
  MAP_FIELDS(DataLctoFis, NumeroNF, NumeroNFFinal, EspecieNF, SerieNF, SubSerieNF, AliqImposto, ValorContabil, ValorContabilCFOP, BaseImposto,
             ValorImposto, IsentasImposto, OutrasImposto, Seq, ComplHist, NomePessoa, TipoInscr, InscrFederal, InscrEstad, SiglaEstadoPessoa,
             CodigoMunicPessoa, ContaCtbLivro)
};

constexpr int kTitulosNotas = 9, kLinha = 10, kFimNotas = 11, kRegua = 15, kFimPagina = 18,
              kTituloObservacoes = 19, kTitulosRetidos = 20, kLinhaRetido = 21, kEntreRetidos = 23, kTotalRetidos = 24, kTomador = 25;

// Accounting value, base, tax, exempt and other values of a line, and what shows them.
constexpr const char* kValores[] = {"pValorContabil", "pBaseCalculo", "pValorImposto", "pIsentas", "pOutras"};
using TValores = std::array<Currency, std::size(kValores)>;

// The choices of `pListarRetidos` that show withheld ISS under the invoices and in lists of its own.
constexpr int kSobAsNotas[] = {2, 6}, kSaidasRetidas[] = {3, 5, 6}, kEntradasRetidas[] = {3, 4, 6};

struct TLista {
  const char *Movimento, *Operacao, *Imposto;
  const char *Titulo = "", *Pessoa = "", *Total = "";  // of a list of withheld ISS
};
constexpr TLista kNotas{"S A Í D A S", "Débito", "Debitado"};
constexpr TLista kListaSaidas{"S A Í D A S   R E T I D A S",    "Débito",             "Debitado",
                              "NOTAS FISCAIS RETIDAS - SAÍDAS", "Tomador do Serviço", " Total das Retenções de Saídas"};
constexpr TLista kListaEntradas{"E N T R A D A S   R E T I D A S",  "Crédito",              "Creditado",
                                "NOTAS FISCAIS RETIDAS - ENTRADAS", "Prestador do Serviço", " Total das Retenções de Entradas"};

class TRptBookService : public TLivroServico {
 public:
  explicit TRptBookService(TnrwReport& report)
      : TLivroServico(report, {.TipoLivro = 3,
                               .PaginaRiscada = {.Secao = 12, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kRegua, .Linhas = 23},
                               .ProgressoPorEstab = false}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void LerParametros() override;
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override;
  void ImprimirPeriodoSemMovimentacao(bool reservado) override;

  void CarregarNotas();
  void ImprimirSaidas();
  void ImprimirNotas();
  void ImprimirNota(bool nova);
  void PreencherDocumento() const;
  TValores ValoresDaNota() const;
  void AnotarRetencao();
  void ImprimirLinha(const TValores& valores, bool nova, bool total = false);
  void ImprimirDescricao();
  void ImprimirTomador() const;
  void ImprimirTotalGeral(bool da_aliquota = false);
  void LimparValores() const;
  void MostrarDescricao(bool descricao) const;

  void IniciarLista(const TLista& lista);
  void ImprimirRetidos(const TLista& lista, const std::vector<TRetidoISS>& retidos);
  void ImprimirTotalRetidos(Currency base, Currency valor) const;

  bool ListarRetidos(std::span<const int> modos) const { return std::find(modos.begin(), modos.end(), FListarRetidos) != modos.end(); }
  bool QuebraAliquota() const { return FEstab.SiglaEstado.AsString() == "RS" && FEstab.CodigoMunic.AsString() == "148"; }

  int FListarRetidos = 0;
  bool FListarApuracaoISSQN = false, FExibirDadosCliente = false;

  enum class TTitulos { Nenhum, Colunas, Observacoes } FTipoCabecalho = TTitulos::Colunas;
  const TLista* FLista = &kNotas;  // the one in progress
  TValores FTotal{};
  TStrings FListaDescricao;  // of the invoice, wrapped to its column
  std::vector<TRetidoISS> FSaidasRetidas;

  TnDMPowerParam FDMFisco{"TkTaxDPListarLctoFisFisco"};
  TnClientDataSet& cdsSaidas = FDMFisco.FindComponent("nClientDataSet");
  TnClientDataSet& cdsSeq = FDMFisco.FindComponent("cdsSeq");  // posting keys of the invoice lines
  TMapNota FNota;

  TRetencoesISS FRetencoes;
};

void TRptBookService::LerParametros() {
  FListarRetidos = StrToInt(RepParam("pListarRetidos"));
  FListarApuracaoISSQN = RepParamBoolean("pListarApuracaoISSQN");
  FExibirDadosCliente = RepParamBoolean("pImprimirDadosPessoa");
  for (const auto nome : {"pSaida", "pListarISS"}) FDMFisco.SetParam(nome, 1);
  FDMFisco.SetParam("pListarDadosPessoa", FExibirDadosCliente);
}

void TRptBookService::ImprimirPeriodo() {
  CarregarNotas();
  // The last period can end behind the report's range, and prints whole.
  if (FListarRetidos != 0) FRetencoes.Carregar(FCodigoEmpresa, FCodigoEstab, FDataInicial, std::max(FDataFinal, FPeriodo.DataFinal));
  ImprimirSaidas();
  if (ModoGrafico()) Relatorio().ShapeByName("etiLinhaVerticalResumo").SetVisible(false);
  RepParam("pSubTitulo", PorEspacosEntreLetras("OBSERVAÇÕES"));
  RepEndOfPage(true);
  if (ListarRetidos(kEntradasRetidas))
    ImprimirRetidos(kListaEntradas, FRetencoes.DasEntradas(Relatorio(), FPeriodo.DataInicial, FPeriodo.DataFinal));
  if (FListarApuracaoISSQN) {
    FTipoCabecalho = TTitulos::Nenhum;
    ImprimirApuracaoISSQN();
  }
  FTipoCabecalho = TTitulos::Observacoes;
  ImprimirObservacoes();
  if (ModoGrafico()) Relatorio().ShapeByName("etiLinhaVerticalResumo").SetVisible(true);
}

void TRptBookService::ImprimirTitulos() {
  if (FTipoCabecalho == TTitulos::Observacoes && ModoGrafico()) RepPrintSection(kTituloObservacoes);
  if (FTipoCabecalho != TTitulos::Colunas) return;
  if (FLista == &kNotas) return RepPrintSection(kTitulosNotas);
  RepPrintSection(ModoGrafico() ? kEntreRetidos : kTitulosRetidos);
  RepPrintSection(ModoGrafico() ? kTitulosRetidos : kFimPagina);
}

void TRptBookService::ImprimirPeriodoSemMovimentacao(bool reservado) {
  FTipoCabecalho = TTitulos::Colunas;
  TLivroServico::ImprimirPeriodoSemMovimentacao(reservado);
  RepParam("pTipoMovimento", "");
}

// --- Invoices ---

void TRptBookService::CarregarNotas() {
  FDMFisco.Executar(FCodigoEmpresa, FCodigoEstab, FPeriodo.DataInicial, FPeriodo.DataFinal);
  cdsSaidas.SetIndexFieldNames(std::string(QuebraAliquota() ? "AliqImposto;" : "") + "DATALCTOFIS;NUMERONF;ESPECIENF;SERIENF;SUBSERIENF");
  cdsSaidas.SetFilter("CDMODELO is null or (CDMODELO <> 98 and CDMODELO <> 97)");
  cdsSeq.SetIndexFieldNames("SEQ");
  FNota = MapearFields<TMapNota>(cdsSaidas);
}

void TRptBookService::ImprimirSaidas() {
  FSaidasRetidas.clear();
  if (cdsSaidas.IsEmpty() && (FListarRetidos < 1 || FListarRetidos > 6)) return;
  IniciarLista(kNotas);
  if (cdsSaidas.IsEmpty()) ImprimirPeriodoSemMovimentacao(false);
  else ImprimirNotas();
  if (ListarRetidos(kSaidasRetidas)) ImprimirRetidos(kListaSaidas, FSaidasRetidas);
  RepParam("pTipoMovimento", "");
}

void TRptBookService::ImprimirNotas() {
  FTotal = {};
  cdsSaidas.First();
  std::string documento, aliquota = FNota.AliqImposto.AsString();
  for (; !cdsSaidas.Eof(); cdsSaidas.Next()) {
    if (QuebraAliquota() && FNota.AliqImposto.AsString() != aliquota) {
      aliquota = FNota.AliqImposto.AsString();
      ImprimirTotalGeral(true);
      RepEndOfPage(true);
      documento.clear();
    }
    if (Relatorio().CSLShowProgress(cdsSaidas)) break;
    const std::string chave =
        Join({FNota.NumeroNF.AsString(), FNota.SerieNF.AsString(), FNota.SubSerieNF.AsString(), FNota.EspecieNF.AsString()}, ";");
    ImprimirNota(chave != documento);
    documento = chave;
  }
  ImprimirTotalGeral();
}

// One line of an invoice, which has a line for each CFOP.
void TRptBookService::ImprimirNota(bool nova) {
  PreencherDocumento();
  FListaDescricao = TextLines(FNota.ComplHist.AsString());
  AnotarRetencao();
  FListaDescricao = TnrwReport::WrapText(FListaDescricao, Relatorio().LabelByName("etiDescricao"));
  const TValores valores = ValoresDaNota();
  ImprimirLinha(valores, nova);
  if (FExibirDadosCliente) ImprimirTomador();
  // The accounting value is that of the whole invoice.
  for (std::size_t i = nova ? 0 : 1; i < valores.size(); ++i) FTotal[i] += valores[i];
  ImprimirDescricao();
}

void TRptBookService::PreencherDocumento() const {
  const std::string serie = Trim(FNota.SerieNF.AsString()), subserie = Trim(FNota.SubSerieNF.AsString());
  const int conta = FNota.ContaCtbLivro.AsInteger();
  LimparValores();
  RepParam("pData", FormatDateTime("dd/mm", FNota.DataLctoFis.AsDateTime()));
  RepParam("pTexto", Format("%.9d  %.9d", {FNota.NumeroNF.AsLargeInt(), FNota.NumeroNFFinal.AsLargeInt()}));
  RepParam("pEspecieNF", FNota.EspecieNF.AsString());
  if (!serie.empty()) RepParam("pSerieNF", serie + (subserie.empty() ? "" : "/" + subserie));
  if (conta != 0) RepParam("pContaCtbLivro", conta);
  RepParam("pAliqImposto", FormatFloat("#0.00", FNota.AliqImposto.AsFloat()));
}

TValores TRptBookService::ValoresDaNota() const {
  const TField& contabil = QuebraAliquota() ? FNota.ValorContabilCFOP : FNota.ValorContabil;
  return {contabil.AsCurrency(), FNota.BaseImposto.AsCurrency(), FNota.ValorImposto.AsCurrency(), FNota.IsentasImposto.AsCurrency(),
          FNota.OutrasImposto.AsCurrency()};
}

// Tells the ISS that the customer withheld from the invoice, under its line and for the list that follows.
void TRptBookService::AnotarRetencao() {
  const bool sob_a_nota = ListarRetidos(kSobAsNotas), na_lista = ListarRetidos(kSaidasRetidas);
  if (!sob_a_nota && !na_lista) return;
  auto retido = cdsSeq.FindKey({FNota.Seq.Value()}) ? FRetencoes.DaSaida(cdsSeq["ChaveLctoFis"].Value()) : std::nullopt;
  if (!retido) return;
  retido->Numero = FNota.NumeroNF.AsLargeInt();
  retido->Especie = FNota.EspecieNF.AsString();
  retido->Serie = FNota.SerieNF.AsString();
  retido->Pessoa = FNota.NomePessoa.AsString();
  retido->CNPJ = FNota.InscrFederal.AsString();
  retido->Municipio = FRetencoes.NomeMunicipio(FNota.SiglaEstadoPessoa, FNota.CodigoMunicPessoa);
  retido->UF = FNota.SiglaEstadoPessoa.AsString();
  if (sob_a_nota)
    FListaDescricao.push_back(Format("* ISS retido %s - %s de %s/%s - %s",
                                     {retido->Pessoa, retido->CNPJ, retido->Municipio, retido->UF, Dinheiro(retido->Valor)}));
  if (na_lista) FSaidasRetidas.push_back(*std::move(retido));
}

// A further line of an invoice shows the first line of its description in place of the document.
void TRptBookService::ImprimirLinha(const TValores& valores, bool nova, bool total) {
  QuebrarSeNaoCouber(Relatorio(), {{ModoGrafico() ? kFimPagina : kEntreRetidos}}, ModoGrafico() ? kFimNotas : kFimPagina);
  const bool descricao = !nova && !FListaDescricao.empty();
  MostrarDescricao(descricao);
  if (descricao) {
    RepParam("R1", FListaDescricao.front());
    FListaDescricao.erase(FListaDescricao.begin());
  }
  for (std::size_t i = nova ? 0 : 1; i < valores.size(); ++i) RepParam(kValores[i], Dinheiro(valores[i]));
  const std::string base = RepParam("pBaseCalculo"), imposto = RepParam("pValorImposto");
  if (total) {
    RepParam("pTotalBs", base);
    RepParam("pTotalRet", imposto);
  }
  if (!total || ModoGrafico()) {
    RepParam("pBs", base);
    RepParam("pValorRet", imposto);
  }
  RepPrintSection(kLinha);
  RepParam("R1", "");
}

void TRptBookService::ImprimirDescricao() {
  if (FListaDescricao.empty()) return;
  LimparValores();
  MostrarDescricao(true);
  for (const std::string& linha : FListaDescricao) {
    RepParam("R1", linha);
    RepPrintSection(kLinha);
  }
  RepParam("R1", "");
  MostrarDescricao(false);
}

void TRptBookService::ImprimirTomador() const {
  const std::string inscricoes = TextoInscricoes(FNota.TipoInscr, FNota.InscrFederal, FNota.InscrEstad, FNota.SiglaEstadoPessoa, ModoGrafico());
  TStrings linhas = {FNota.NomePessoa.AsString()};
  if (!inscricoes.empty()) linhas.push_back(inscricoes);
  for (const std::string& linha : linhas) {
    LimparValores();
    RepParam("pDadosCliente", linha);
    RepPrintSection(kTomador);
  }
}

// The total of a rate stands in the columns of an ordinary line, that of the invoices in columns of its own.
void TRptBookService::ImprimirTotalGeral(bool da_aliquota) {
  LimparValores();
  if (std::accumulate(FTotal.begin(), FTotal.end(), Currency()) > Currency()) {
    RepParam("pData", "***");
    RepParam("pTexto", "Total Geral");
    if (!da_aliquota) RepParam(ModoGrafico() ? "pNumeroNF" : "pDescr", "Total Geral");
    ImprimirLinha(FTotal, true, !da_aliquota);
    if (!ModoGrafico()) ImprimirSeCouber(Relatorio(), kRegua);
    LimparValores();
  }
  FTotal = {};
  if (ModoGrafico()) ImprimirSeCouber(Relatorio(), kFimNotas);
}

void TRptBookService::LimparValores() const {
  for (const auto valor : kValores) RepParam(valor, "");
  RepParams({"R1", "pData", "pTexto", "pEspecieNF", "pSerieNF", "pContaCtbLivro", "pAliqImposto"});
  RepParams({"pNumeroNF", "pEsp", "pSerie", "pPessoa", "pMunicipio", "pUF", "pBs", "pCNPJ", "pValorRet", "pDescr"});
}

void TRptBookService::MostrarDescricao(bool descricao) const {
  Relatorio().LabelByName("etiDescricao").SetVisible(descricao);
  for (const auto coluna : {"etiDoc1", "etiDoc2", "etiDoc3", "etiDoc4"}) Relatorio().LabelByName(coluna).SetVisible(!descricao);
}

// --- Withheld ISS ---

// Each list begins on a page of its own.
void TRptBookService::IniciarLista(const TLista& lista) {
  FTipoCabecalho = TTitulos::Colunas;
  FLista = &lista;
  RepParam("pTipoMovimento", lista.Movimento);
  RepParam("pTipoOp", lista.Operacao);
  RepParam("pTipoImposto", lista.Imposto);
  RepParam("pTexto1", lista.Titulo);
  RepParam("CPessoa", lista.Pessoa);
  for (const auto coluna : {"etiNFInicial", "etiNFFinal"}) Relatorio().LabelByName(coluna).SetVisible(&lista != &kListaEntradas);
  RepEndOfPage(true);
}

void TRptBookService::ImprimirRetidos(const TLista& lista, const std::vector<TRetidoISS>& retidos) {
  IniciarLista(lista);
  if (retidos.empty()) return ImprimirPeriodoSemMovimentacao(false);
  Currency base, valor;
  for (const TRetidoISS& retido : retidos) {
    const std::pair<const char*, std::string> valores[] = {
        {"pDataRet", FormatDateTime("dd/mm", retido.Data)}, {"pNumeroNF", Format("%.9d", {retido.Numero})},
        {"pEsp", retido.Especie},                           {"pSerie", retido.Serie},
        {"pPessoa", retido.Pessoa},                         {"pCNPJ", retido.CNPJ},
        {"pMunicipio", retido.Municipio},                   {"pUF", retido.UF},
        {"pBs", Dinheiro(retido.Base)},                     {"pValorRet", Dinheiro(retido.Valor)}};
    for (const auto& [nome, texto] : valores) RepParam(nome, texto);
    base += retido.Base;
    valor += retido.Valor;
    RepPrintSection(kLinhaRetido);
    if (ModoGrafico()) ImprimirSeCouber(Relatorio(), kEntreRetidos);
  }
  ImprimirTotalRetidos(base, valor);
  RepParam("pTipoMovimento", "");
}

void TRptBookService::ImprimirTotalRetidos(Currency base, Currency valor) const {
  RepParams({"pEsp", "pPessoa", "pSerie", "pCNPJ", "pMunicipio", "pUF"});
  RepParam("pTotal", FLista->Total);
  RepParam("pTotalBs", Dinheiro(base));
  RepParam("pTotalVr", Dinheiro(valor));
  if (!ModoGrafico()) ImprimirSeCouber(Relatorio(), kRegua);
  RepPrintSection(kTotalRetidos);
  ImprimirSeCouber(Relatorio(), kEntreRetidos);
}

ReportClass<TRptBookService> FClassDll;

}  // namespace RptBookService
