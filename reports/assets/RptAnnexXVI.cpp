// Annex XVI of RS: the operations whose value is apportioned among municipalities, by kind, and what was stored under the
// special regime.
#include "platform/taxrules/cfoplists.h"
#include "reports/assets/rsannex.h"
#include "reports/shared/columns.h"

namespace RptAnnexXVI {

struct TMapSai {
  MAP_FIELDS(CHAVELCTOFISSAI, NUMERONF, DATALCTOFIS, CODIGOMUNICIPIO, CODIGOCFOP, CDMODELO, CANCELADA, SIGLAESTADO, VALORSERVICO, NOMEMUNIC)
};
// Shares DATALCTOFIS, SIGLAESTADO and VALORSERVICO with TMapSai, because guardar in GuardarSaidas
// reads these names from either.
struct TMapSaiDetalhe {
  MAP_FIELDS(CHAVELCTOFISSAI, SIGLAESTADO, CODIGOMUNICIPIO, DATALCTOFIS, VALORSERVICO, NOMEMUNIC)
};
struct TMapDadosImp {
  MAP_FIELDS(TipoNatureza, Descricao, Valor, Movimento)
};

constexpr TColuna kColunasOperacao[] = {{"Data", "pData", TForma::Texto},
                                        {"UFOrigem", "pUFOrigem", TForma::Texto},
                                        {"NomeMunicipio", "pNomeMunicipio", TForma::Texto},
                                        {"Valor", "pValor"},
                                        {"NotaFiscal", "pNotaFiscal", TForma::Texto},
                                        {"CodigoMunicipio", "pCodigoMunic", TForma::Texto}};
constexpr TColuna kColunasRegime[] = {{"DATALCTOFIS", "pData", TForma::Texto},
                                      {"NOMEMUNIC", "pMunicipio", TForma::Texto},
                                      {"CODIGOMUNICIPIO", "pCodigoMunic", TForma::Texto},
                                      {"VALORSERVICO", "pValorServico"}};

// The kinds of operation, with the CFOPs of their exits. Water is known by the model of its invoices.
struct TNatureza {
  // The number kept in TipoNatureza, and the one pTipoServico picks a kind by.
  int Tipo;
  const char* Descricao;
  std::span<const int> CFOPs;
};
// Also places in kNaturezas, as number less 1: kVendas - 1 is 4, the fifth entry. The table has to
// stay in the order of its numbers.
constexpr int kAgua = 4, kVendas = 5;
constexpr TNatureza kNaturezas[] = {{1, "Transporte", LstCFOPTransporteSai},
                                    {2, "Energia Elétrica-Distribuição", LstCFOPEnergiaDistr},
                                    {3, "Comunicação", LstCFOPComunicacao},
                                    {kAgua, "Água", {}},
                                    {kVendas, "Vendas fora do Estabelecimento", LstCFOPMunicSai},
                                    {6, "Energia Elétrica-Geração", LstCFOPEnergiaGeracao}};

constexpr int kTitulosOperacoes = 8, kOperacao = 9, kTotal = 10, kTitulosRegime = 11, kRegime = 12, kSeparador = 13, kTexto = 14, kBloco = 15,
              kInicioRegime = 16;
// The second index field of cdsDadosImp, so exits print before entries.
enum { Saida = 0, Entrada = 1 };  // Movimento

// Each query that uses it names its main table L, and Chave() gives the values in this order.
const std::string kPeriodo =
    " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataIni and :pDataFim";

// Each sub-period is gathered first and printed afterwards: GuardarSaidas and GuardarEntradas put
// rows into cdsDadosImp, whose index groups them for ImprimirOperacoes, while the special regime
// prints straight from its own query.
class TRptAnnexXVI : public TAnexoRS {
 public:
  using TAnexoRS::TAnexoRS;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  // Numbered after kinds 1 to 6, as they share the parameter.
  enum { SomenteRegime = 7, Todos = 8 };  // FTipoServico, beside the kinds of operation

  void LerParametros() override;
  void IniciarPagina() override { RepPrintSection(FPaginaRegime ? kTitulosRegime : kTitulosOperacoes); }
  int SecaoRiscada() const override { return kTexto; }
  bool ImprimirPeriodo() override;

  std::string FiltroSaidas() const;
  const TNatureza* NaturezaDaSaida() const;
  void GuardarSaidas();
  void GuardarEntradas();

  void ImprimirOperacoes();
  void IniciarNatureza(bool primeira) const;
  void ImprimirRegimeEspecial();
  // A line waits for the one behind it, or for the total, which has no text of its own.
  void ImprimirLinha(int secao, bool primeira) const;
  void ImprimirTotal(Currency total, bool com_seguinte = false) const;
  void LimparParametros() const { RepParams({"pData", "pNotaFiscal", "pUFOrigem", "pNomeMunicipio", "pValor", "pTotal", "pCodigoMunic"}); }

  TKeyValues Chave() const { return {FCodigoEmpresa, FCodigoEstab, FPeriodo.Inicial, FPeriodo.Final}; }

  int FTipoServico = 0;
  bool FQuebrarPagina = false;
  bool FPaginaRegime = false;  // new pages begin with the column titles of the special regime
  TConsulta curSaidas;         // the exits that the user's choice takes in
  // Only municipalities of RS come in, so an exit whose apportionment lies wholly in other states
  // looks the same as one without any, and GuardarSaidas falls back on its own municipality.
  TConsulta curSaidasDetalhe{
      "select L.CHAVELCTOFISSAI, L.SIGLAESTADO, M.CODIGOESTAD CODIGOMUNICIPIO, L.DATALCTOFIS, L.VALORTOTAL VALORSERVICO, M.NOMEMUNIC"
      " from LCTOFISSAIDETMUNICIPIOORIGEM L join MUNICIPIO M on L.CODIGOMUNIC = M.CODIGOMUNIC and L.SIGLAESTADO = M.SIGLAESTADO" +
          kPeriodo + " and M.SIGLAESTADO = 'RS'",
      "CHAVELCTOFISSAI;CODIGOMUNICIPIO"};
  // The CFOP is tested with exists instead of a join, so an entry with two matching CFOP rows
  // still brings each apportionment row once.
  TConsulta curEntradas{
      "select L.NUMERONF, L.DATALCTOFIS, D.VALORTOTAL, M.NOMEMUNIC, M.CODIGOESTAD, M.SIGLAESTADO from LCTOFISENT L"
      " join LCTOFISENTDETMUNICIPIOORIGEM D on D.CODIGOEMPRESA = L.CODIGOEMPRESA and D.CHAVELCTOFISENT = L.CHAVELCTOFISENT"
      " join MUNICIPIO M on M.CODIGOMUNIC = D.CODIGOMUNIC and M.SIGLAESTADO = D.SIGLAESTADO" +
      kPeriodo +
      " and exists (select 1 from LCTOFISENTCFOP LC where LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.CODIGOESTAB = L.CODIGOESTAB"
      " and LC.CHAVELCTOFISENT = L.CHAVELCTOFISENT and " +
      MontarFiltroCFOP(LstCFOPMunicEnt, "LC.CODIGOCFOP") + ") order by L.DATALCTOFIS, L.NUMERONF, M.CODIGOESTAD"};
  TConsulta cdsRegimeEspecial{
      "select L.DATALCTOFIS, L.VALORSERVICO, M.CODIGOESTAD CODIGOMUNICIPIO, M.NOMEMUNIC from TOTALICMSRSANEXOS L"
      " left join MUNICIPIO M on L.CODIGOMUNICIPIO = M.CODIGOMUNIC and L.SIGLAESTADO = M.SIGLAESTADO" +
      kPeriodo + " and L.TIPOANEXO = 16 and L.CODIGONATUREZA = 9 order by L.CODIGOMUNICIPIO, L.DATALCTOFIS"};
  TMapSai MapSai = MapearFields<TMapSai>(curSaidas);
  TMapSaiDetalhe MapSaiDetalhe = MapearFields<TMapSaiDetalhe>(curSaidasDetalhe);
  // AppendRecord fills the fields by position, so their order here must match the lists in
  // GuardarSaidas and GuardarEntradas.
  TnClientDataSet cdsDadosImp{{{"Data", ftDate},
                               {"UFOrigem", ftString, 4},
                               {"NotaFiscal", ftLargeint},
                               {"NomeMunicipio", ftString, 20},
                               {"CodigoMunicipio", ftInteger},
                               {"TipoNatureza", ftInteger},
                               {"Descricao", ftString, 50},
                               {"Valor", ftCurrency},
                               {"Movimento", ftInteger}}};
  TMapDadosImp MapDadosImp = MapearFields<TMapDadosImp>(cdsDadosImp);
};

// An exit's operation bears ICMS or ISS. The rows of its CFOP for other taxes would repeat the value.
void TRptAnnexXVI::LerParametros() {
  const int ordem = RepParamInteger("pOrdem");
  FTipoServico = RepParamInteger("pTipoServico");
  FQuebrarPagina = RepParamBoolean("pQuebra");
  // Kind and direction lead whatever the chosen order, because ImprimirOperacoes finds its groups
  // by comparing neighbouring rows.
  cdsDadosImp.SetIndexFieldNames(std::string("TipoNatureza;Movimento;") + (ordem == 1   ? "Data"
                                                                           : ordem == 2 ? "NotaFiscal"
                                                                           : ordem == 3 ? "CodigoMunicipio"
                                                                                        : ""));
  // A null TIPOIMPOSTO counts as 1 and stays; a row of 10 (IPI) is dropped. The left join keeps
  // exits without a known municipality of origin, with a null CODIGOMUNICIPIO that GuardarSaidas
  // tests.
  curSaidas.SetSQL(
      "select L.CHAVELCTOFISSAI, L.NUMERONF, L.DATALCTOFIS, M.CODIGOESTAD CODIGOMUNICIPIO, LC.CODIGOCFOP, L.CDMODELO, L.CANCELADA,"
      " L.SIGLAESTADOORIGEM SIGLAESTADO, LC.VALORCONTABILIMPOSTO VALORSERVICO, M.NOMEMUNIC from LCTOFISSAI L"
      " join LCTOFISSAICFOP LC on L.CODIGOEMPRESA = LC.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LC.CHAVELCTOFISSAI and L.CODIGOESTAB = LC.CODIGOESTAB"
      " left join MUNICIPIO M on L.CODIGOMUNICORIGEM = M.CODIGOMUNIC and L.SIGLAESTADOORIGEM = M.SIGLAESTADO" +
      kPeriodo + " and coalesce(LC.TIPOIMPOSTO, 1) in (1, 2, 3)" + FiltroSaidas() + " order by L.DATALCTOFIS, L.NUMERONF, LC.CODIGOCFOP");
  cdsRegimeEspecial.SetIndexFieldNames(ordem == 2 ? "DATALCTOFIS" : ordem == 3 ? "CODIGOMUNICIPIO" : "");
}

// --- Operations of a sub-period ---

std::string TRptAnnexXVI::FiltroSaidas() const {
  if (FTipoServico == kAgua) return " and L.CDMODELO = '29'";
  for (const TNatureza& natureza : kNaturezas)
    if (natureza.Tipo == FTipoServico) return " and " + MontarFiltroCFOP(natureza.CFOPs, "LC.CODIGOCFOP");
  return "";
}

// Null for an exit that isn't apportioned. The nature of operation tells more than the invoice's model.
const TNatureza* TRptAnnexXVI::NaturezaDaSaida() const {
  const std::string cfop = MapSai.CODIGOCFOP.AsString();
  // The first kind whose list has the CFOP wins, and model 29 is looked at only when none has it.
  for (const TNatureza& natureza : kNaturezas)
    if (EhCFOPDaLista(cfop, natureza.CFOPs)) return &natureza;
  return MapSai.CDMODELO.AsString() == "29" ? &kNaturezas[kAgua - 1] : nullptr;
}

// A row for each municipality of an exit, once for each kind of operation, or for that of the exit itself, which has a value
// for each nature and rate. A cancelled exit keeps its rows, without a value.
void TRptAnnexXVI::GuardarSaidas() {
  curSaidas.Executar(Chave());
  curSaidasDetalhe.Executar(Chave());
  std::set<std::pair<std::int64_t, int>> apropriadas;  // exits whose municipalities have rows, with the kind
  for (curSaidas.First(); !curSaidas.Eof(); curSaidas.Next()) {
    const TNatureza* natureza = NaturezaDaSaida();
    if (!natureza) continue;
    const TMapSai& saida = MapSai;
    const bool cancelada = saida.CANCELADA.AsString() == "1";
    // The date, state and value come from linha, the exit or one of its municipalities; the
    // invoice number and the cancellation are always the exit's.
    const auto guardar = [&](const auto& linha, const TField& codigo, const TField& nome) {
      cdsDadosImp.AppendRecord({linha.DATALCTOFIS.Value(), linha.SIGLAESTADO.Value(), saida.NUMERONF.Value(), nome.Value(), codigo.Value(),
                                natureza->Tipo, natureza->Descricao, cancelada ? Currency() : linha.VALORSERVICO.AsCurrency(), Saida});
    };
    curSaidasDetalhe.SetRange({saida.CHAVELCTOFISSAI.Value()});
    // Without apportionment each CFOP row of the exit stores its own value, so two rows of 70 and
    // 30 give two lines. With a null municipality as well, the exit leaves no row.
    if (curSaidasDetalhe.IsEmpty() && !saida.CODIGOMUNICIPIO.IsNull()) guardar(saida, saida.CODIGOMUNICIPIO, saida.NOMEMUNIC);
    // The municipalities' values are for the whole exit, not per CFOP row. An exit with two
    // transport rows and municipalities of 60 and 40 stores these at the first row and stops here
    // at the second; otherwise its total would be 200 instead of 100. Under another kind it stores
    // them again.
    if (!apropriadas.insert({saida.CHAVELCTOFISSAI.AsLargeInt(), natureza->Tipo}).second) continue;
    for (curSaidasDetalhe.First(); !curSaidasDetalhe.Eof(); curSaidasDetalhe.Next())
      guardar(MapSaiDetalhe, MapSaiDetalhe.CODIGOMUNICIPIO, MapSaiDetalhe.NOMEMUNIC);
  }
}

void TRptAnnexXVI::GuardarEntradas() {
  // Entries go in under the kind of sales outside the establishment, told from the exits by
  // Movimento.
  curEntradas.Executar(Chave());
  for (curEntradas.First(); !curEntradas.Eof(); curEntradas.Next())
    cdsDadosImp.AppendRecord({curEntradas["DATALCTOFIS"].Value(), curEntradas["SIGLAESTADO"].Value(), curEntradas["NUMERONF"].Value(),
                              curEntradas["NOMEMUNIC"].Value(), curEntradas["CODIGOESTAD"].Value(), kVendas, kNaturezas[kVendas - 1].Descricao,
                              curEntradas["VALORTOTAL"].Value(), Entrada});
}

// --- Print ---

bool TRptAnnexXVI::ImprimirPeriodo() {
  // The sub-period before may have ended in the special regime, and pages begun now need the
  // operations' titles.
  FPaginaRegime = false;
  LimparParametros();
  // Rows are appended, so those of the sub-period before have to go first.
  cdsDadosImp.EmptyDataSet();
  if (FTipoServico != SomenteRegime) GuardarSaidas();
  if (FTipoServico == kVendas || FTipoServico == Todos) GuardarEntradas();
  const bool listar_regime = FTipoServico == SomenteRegime || FTipoServico == Todos;
  if (listar_regime) cdsRegimeEspecial.Executar(Chave());
  const bool tem_regime = listar_regime && !cdsRegimeEspecial.IsEmpty();
  if (!cdsDadosImp.IsEmpty()) ImprimirOperacoes();
  if (tem_regime) ImprimirRegimeEspecial();
  return tem_regime || !cdsDadosImp.IsEmpty();
}

// By kind, and sales outside the establishment by direction. Each of these has its total, and so have all where there are
// several.
void TRptAnnexXVI::ImprimirOperacoes() {
  // With transport 100, sales exits 50 and sales entries 30, the totals printed are 100, 50 and
  // 30, then 180. With one group alone the overall total would repeat that of the group, and is
  // left out.
  Currency subtotal, total;
  std::optional<std::pair<int, int>> anterior;  // kind and direction of the line before
  bool varios = false;
  for (cdsDadosImp.First(); !cdsDadosImp.Eof(); cdsDadosImp.Next()) {
    const int natureza = MapDadosImp.TipoNatureza.AsInteger(), movimento = MapDadosImp.Movimento.AsInteger();
    const bool nova_natureza = !anterior || natureza != anterior->first;
    LimparParametros();
    // At the first row nova_natureza is true, so the empty anterior isn't read.
    const bool primeira = nova_natureza || movimento != anterior->second;
    if (primeira) {
      // Closes the group before, ahead of the headings of the new one, and restarts the sum.
      if (anterior) ImprimirTotal(std::exchange(subtotal, {}));
      // False at the first group and true from the second on.
      varios = anterior.has_value();
      // A change of direction alone doesn't repeat the heading of the kind.
      if (nova_natureza) IniciarNatureza(!anterior);
      if (natureza == kVendas) {
        RepParam("pDescricao", movimento == Entrada ? "Movimento Entradas" : "Movimento Saídas");
        ImprimirComSeguinte(kTexto);
      }
    }
    anterior = {natureza, movimento};
    PreencherValores(*this, cdsDadosImp, kColunasOperacao);
    ImprimirLinha(kOperacao, primeira);
    subtotal += MapDadosImp.Valor.AsCurrency();
    total += MapDadosImp.Valor.AsCurrency();
  }
  // Held back if an overall total follows, so that the two stay on one page.
  ImprimirTotal(subtotal, varios);
  if (varios) ImprimirTotal(total);
  if (FQuebrarPagina) RepEndOfPage(true);
}

void TRptAnnexXVI::IniciarNatureza(bool primeira) const {
  if (!primeira && FQuebrarPagina) RepEndOfPage(true);
  ImprimirComSeguinte(kSeparador);
  RepParam("pTipoNatureza", MapDadosImp.Descricao.AsString());
  ImprimirComSeguinte(kBloco);
}

void TRptAnnexXVI::ImprimirRegimeEspecial() {
  // Set before anything can end the page, since IniciarPagina chooses the column titles by it.
  FPaginaRegime = true;
  RepParam("pTipoNatureza", "Regime Especial");
  // A single line stays with the total.
  QuebrarSeNaoCouber({{kInicioRegime}, {kSeparador}, {kTitulosRegime}, {kBloco}, {kRegime}, {kTotal, cdsRegimeEspecial.RecordCount() == 1 ? 1 : 0}});
  // With a page end pending, the new page prints the column titles through IniciarPagina; printed
  // here too, they would come twice.
  if (!Relatorio().FimPaginaPendente()) RepPrintSections({kInicioRegime, kSeparador, kTitulosRegime});
  RepPrintSection(kBloco);
  Currency total;
  for (cdsRegimeEspecial.First(); !cdsRegimeEspecial.Eof(); cdsRegimeEspecial.Next()) {
    LimparParametros();
    PreencherValores(*this, cdsRegimeEspecial, kColunasRegime);
    ImprimirLinha(kRegime, cdsRegimeEspecial.RecNo() == 1);
    total += cdsRegimeEspecial["VALORSERVICO"].AsCurrency();
  }
  ImprimirTotal(total);
}

void TRptAnnexXVI::ImprimirLinha(int secao, bool primeira) const {
  // Lets go of the line held before, so that at the end only the last one is left to stay with the
  // total. The first line of a group skips this, and keeps the headings still pending with it.
  if (!primeira) Relatorio().ImprimirPendentes();
  ImprimirComSeguinte(secao);
}

void TRptAnnexXVI::ImprimirTotal(Currency total, bool com_seguinte) const {
  RepParam("pTotal", Dinheiro(total));
  if (com_seguinte) ImprimirComSeguinte(kTotal);
  else RepPrintSection(kTotal);
  RepParam("pTotal", "");
}

ReportClass<TRptAnnexXVI> FClassDll;

}  // namespace RptAnnexXVI
