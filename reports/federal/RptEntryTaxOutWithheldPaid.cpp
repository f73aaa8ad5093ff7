// Taxes that customers have withheld on exit documents, against their receipt: those received in the period, or those
// that were to be received in it and still are at its end. Each tax has its documents with their receipts and the balance
// left by each. On an exit that is cancelled by now nothing is owed any more, but what came in for it was received.
#include "reports/shared/companywalk.h"

namespace RptEntryTaxOutWithheldPaid {

constexpr int kLinha = 8, kFaixa = 9, kAcimaTotal = 10, kAcimaFilial = 11;
constexpr int kRecebidos = 1;  // pTipoSituacao; any other value asks for what is to be received

// The withheld taxes, with their columns of LCTOFISSAIRETIDO.
struct TImposto {
  int Tipo;
  const char *Nome, *Valor, *Previsao;
};
constexpr TImposto kImpostos[] = {
    {kIRRFRetido, "IRRF", "VALORIRRF", "DATAPREVIRRFIRPJ"},      {kIRPJRetido, "IRPJ", "VALORIRPJ", "DATAPREVIRRFIRPJ"},
    {kINSSRetido, "INSS", "VALORINSS", "DATAPREVISSQN"},         {kISSQNRetido, "ISSQN", "VALORISSQN", "DATAPREVISSQN"},
    {kPISRetido, "PIS", "VALORPIS", "DATAPREVPISCOFINSCSLL"},    {kCOFINSRetido, "COFINS", "VALORCOFINS", "DATAPREVPISCOFINSCSLL"},
    {kCSLLRetido, "CSLL", "VALORCSLL", "DATAPREVPISCOFINSCSLL"},
};

// Where column titles and values stand in each situation.
struct TColunaMovel {
  const char *Titulo, *Valor;
  int Recebidos, AReceber;
};
constexpr TColunaMovel kColunas[] = {{"C1", "R9", 455, 491}, {"C2", "R10", 590, 564}, {"C3", "R11", 645, 636}, {"C12", "R8", 380, 408}};

struct TSomas {
  Currency Imposto, Recebido, Saldo;
  TSomas& operator+=(const TSomas& outras) {
    Imposto += outras.Imposto;
    Recebido += outras.Recebido;
    Saldo += outras.Saldo;
    return *this;
  }
};

struct TMapLcto {
  MAP_FIELDS(CHAVELCTOFISSAI, CODIGOPESSOA, DATALCTOFIS, NUMERONF, ESPECIENF, SERIENF, SUBSERIENF, VALORCONTABIL, VALORIMPOSTO, PREVISAOIMPOSTO,
             NOMEPESSOA, CANCELADA)
};
struct TMapPgto {
  MAP_FIELDS(DATAPAGAMENTO, BASECALCULO, VALOR)
};

// A receipt in the period, with the balance that it leaves.
struct TRecebimento {
  std::string Data;
  Currency BaseCalculo, Valor, Saldo;
};
struct TSituacao {
  std::vector<TRecebimento> Recebimentos;
  Currency Saldo;  // at the end of the period
};

class TRptEntryTaxOutWithheldPaid : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.19.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void DefinirTitulos() const;
  void PosicionarColunas() const;
  void IniciarPagina() override;
  void ImprimirEmpresa() override;
  void EncerrarEmpresa() override;

  std::string NoPeriodo(const std::string& campo) const;
  std::string MontarSQLLancamentos(const TImposto& imposto) const;
  TnClientDataSet CarregarPagamentos(const TImposto& imposto) const;
  bool ControlaRecebimentoISSQN() const;

  // The total of the tax; nothing when no document of it has a line.
  std::optional<TSomas> ImprimirImposto(const TImposto& imposto);
  // Above a document with so many lines.
  void ImprimirTituloImposto(const TImposto& imposto, int linhas) const;
  TSituacao SituacaoDoDocumento(const TMapLcto& lcto, TnClientDataSet& pagamentos) const;
  TSomas ImprimirDocumento(const TMapLcto& lcto, const TSituacao& situacao) const;
  void MostrarRecebido(Currency valor, Currency saldo, const std::string& data) const;
  void ImprimirTotal(const std::string& texto, const TSomas& somas) const;
  void ImprimirLinhaEstab(std::string_view continuacao = "") const;
  void ImprimirFaixa(std::string_view texto, std::string_view continuacao = "") const;
  void LimparLinha() const { RepParams({"R1", "R2", "R3", "R4", "R5", "R6", "R7", "R8", "R9", "R10", "R11", "R12", "R20"}); }

  bool FRecebidos = false, FPorData = false, FQuebrarPagPorImposto = false;
  std::vector<const TImposto*> FImpostos;
  int FOldCodEstab = 0;  // the establishment of the company whose taxes have printed last
};

const TImposto& EncontrarImposto(int tipo) {
  for (const TImposto& imposto : kImpostos)
    if (imposto.Tipo == tipo) return imposto;
  throw Exception("Tipo de imposto inválido: " + IntToStr(tipo));
}

void TRptEntryTaxOutWithheldPaid::LerParametros() {
  LerDatas();
  // Without a start everything up to the end counts.
  if (!FDataFinal || FDataInicial > FDataFinal) throw Exception("Data Inválida!");
  TnpqPowerParam& parametros = Relatorio().GetParams();
  FRecebidos = parametros.Param("pTipoSituacao").GetAsInteger() == kRecebidos;
  FPorData = parametros.Param("pOrdenar").GetAsInteger() == 1;
  FQuebrarPagPorImposto = RepParamBoolean("pQuebraImposto");
  RepParam("pImpressaoIndividual");  // the form has it, but a company begins a page whatever it says
  FImpostos.clear();
  for (const std::string& tipo : StrToStrArray(RepParam("pTipoImposto"))) FImpostos.push_back(&EncontrarImposto(StrToInt(tipo)));
  FOldCodEstab = 0;
  DefinirTitulos();
  PosicionarColunas();
}

void TRptEntryTaxOutWithheldPaid::DefinirTitulos() const {
  RepParam("C1", "Vlr.Imposto");
  RepParam("C2", "Vlr Recebido");
  RepParam("C3", "Vlr Saldo");
  RepParam("C4", FRecebidos ? "Data Recebido" : "Data Previsão");
  RepParam("RNao", FRecebidos ? "" : " Não");
}

void TRptEntryTaxOutWithheldPaid::PosicionarColunas() const {
  for (const TColunaMovel& coluna : kColunas)
    for (const auto etiqueta : {coluna.Titulo, coluna.Valor})
      Relatorio().LabelByName(etiqueta).SetLeft(FRecebidos ? coluna.Recebidos : coluna.AReceber);
  // The base of a receipt, which only the received ones show.
  for (const auto etiqueta : {"C20", "R20"}) {
    Relatorio().LabelByName(etiqueta).SetWidth(FRecebidos ? 62 : 0);
    if (FRecebidos) Relatorio().LabelByName(etiqueta).SetLeft(530);
  }
}

// --- Establishments ---

void TRptEntryTaxOutWithheldPaid::ImprimirEmpresa() {
  std::optional<TSomas> periodo;
  for (const TImposto* imposto : FImpostos) {
    const auto total = ImprimirImposto(*imposto);
    if (!total) continue;
    if (!periodo) periodo.emplace();
    *periodo += *total;
  }
  if (!periodo) return;
  FOldCodEstab = FCodigoEstab;
  ImprimirTotal("Total do Período " + RepParam("pDataInicial") + " a " + RepParam("pDataFinal"), *periodo);
}

// The next one begins on page 1.
void TRptEntryTaxOutWithheldPaid::EncerrarEmpresa() {
  FOldCodEstab = 0;
  Relatorio().SetPageNo(0);
}

// What opens the page may be a line of the same kind, whose text is not to be lost.
void TRptEntryTaxOutWithheldPaid::IniciarPagina() {
  const TScopedValores faixa(*this, {"R13", "R14"});
  // Once the taxes have printed, only the total of them all is left.
  ImprimirLinhaEstab(FCodigoEstab == FOldCodEstab ? "Continuação..." : "");
}

void TRptEntryTaxOutWithheldPaid::ImprimirLinhaEstab(std::string_view continuacao) const {
  if (!VariosEstabs()) return;
  const TnClientDataSet& estab = DataSetSelecao();
  const std::string apelido = Trim(estab["ApelidoEstab"].AsString());
  ImprimirFaixa(Format("Filial: %.4d  %s", {FCodigoEstab, estab["NomeEstab"].AsString()}) + (apelido.empty() ? "" : " - " + apelido), continuacao);
}

void TRptEntryTaxOutWithheldPaid::ImprimirFaixa(std::string_view texto, std::string_view continuacao) const {
  RepParam("R13", texto);
  RepParam("R14", continuacao);
  ImprimirComSeguinte(kFaixa);
}

// --- Queries ---

std::string TRptEntryTaxOutWithheldPaid::NoPeriodo(const std::string& campo) const {
  if (!FDataInicial) return " and " + campo + " <= " + ValorParaSQL(FDataFinal);
  return " and " + campo + " between " + ValorParaSQL(FDataInicial) + " and " + ValorParaSQL(FDataFinal);
}

// The documents with the tax withheld that have a receipt in the period, or whose forecast lies in it. A cancelled one has
// nothing to be received.
std::string TRptEntryTaxOutWithheldPaid::MontarSQLLancamentos(const TImposto& imposto) const {
  const std::string previsao = std::string("LR.") + imposto.Previsao;
  const std::string recebido =
      " and exists (select 1 from LCTOFISSAIRETIDOPAGAMENTO LP where LP.CODIGOEMPRESA = LR.CODIGOEMPRESA"
      " and LP.CHAVELCTOFISSAI = LR.CHAVELCTOFISSAI and LP.TIPOIMPOSTO = " +
      ValorParaSQL(imposto.Tipo) + NoPeriodo("LP.DATAPAGAMENTO") + ")";
  const std::string a_receber = NoPeriodo(previsao) + " and L.CANCELADA is distinct from '1'";
  return std::string(
             "select L.CHAVELCTOFISSAI, L.CODIGOPESSOA, L.DATALCTOFIS, L.NUMERONF, L.ESPECIENF, L.SERIENF, L.SUBSERIENF, L.VALORCONTABIL,"
             " L.CANCELADA, PES.NOMEPESSOA, LR.") +
         imposto.Valor + " VALORIMPOSTO, " + previsao +
         " PREVISAOIMPOSTO from LCTOFISSAI L"
         " join LCTOFISSAIRETIDO LR on L.CODIGOEMPRESA = LR.CODIGOEMPRESA and L.CHAVELCTOFISSAI = LR.CHAVELCTOFISSAI"
         " left join PESSOA PES on L.CODIGOPESSOA = PES.CODIGOPESSOA"
         " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab" +
         FilterInterval("L.CODIGOPESSOA", Trim(RepParam("pCodigoPessoa")), TInclusion::Codes) + (FRecebidos ? recebido : a_receber) + " order by " +
         (FPorData ? "L.DATALCTOFIS, " + previsao + ", " : "") + "L.CHAVELCTOFISSAI";
}

// All receipts up to the end of the period, also those before it, which lower the balance.
TnClientDataSet TRptEntryTaxOutWithheldPaid::CarregarPagamentos(const TImposto& imposto) const {
  return ExecutarSQL(
      "select LP.CHAVELCTOFISSAI, LP.DATAPAGAMENTO, LP.BASECALCULO, LP.VALOR"
      " from LCTOFISSAI L join LCTOFISSAIRETIDOPAGAMENTO LP on LP.CODIGOEMPRESA = L.CODIGOEMPRESA and LP.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and LP.TIPOIMPOSTO = :pTipoImposto"
      " and LP.DATAPAGAMENTO <= :pDataFinal order by LP.CHAVELCTOFISSAI, LP.DATAPAGAMENTO, LP.SEQ",
      {FCodigoEmpresa, FCodigoEstab, imposto.Tipo, FDataFinal});
}

bool TRptEntryTaxOutWithheldPaid::ControlaRecebimentoISSQN() const {
  return PegarValorCampo("OPCAOISSQN", "CONTROLARECEBIMENTO",
                         "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) + " and CODIGOESTAB = " + ValorParaSQL(FCodigoEstab) +
                             " and DATAISSQN <= " + ValorParaSQL(FDataFinal) + " order by DATAISSQN desc")
             .AsInteger() == 1;
}

// --- One tax of an establishment ---

std::optional<TSomas> TRptEntryTaxOutWithheldPaid::ImprimirImposto(const TImposto& imposto) {
  if (imposto.Tipo == kISSQNRetido && !FRecebidos && !ControlaRecebimentoISSQN()) {
    Relatorio().MsgConfigurar({"Mensagem"});
    Relatorio().MsgMensagem(TnTipoMensagem::Advertencia,
                            "Estabelecimento não controla recebimento de ISSQN! Não possui informações de Retenções a Receber.");
    return {};
  }
  TnClientDataSet documentos = ExecutarSQL(MontarSQLLancamentos(imposto), {FCodigoEmpresa, FCodigoEstab});
  if (documentos.IsEmpty()) return {};
  TnClientDataSet pagamentos = CarregarPagamentos(imposto);
  const auto lcto = MapearFields<TMapLcto>(documentos);
  std::optional<TSomas> total;
  for (documentos.First(); !documentos.Eof(); documentos.Next()) {
    const TSituacao situacao = SituacaoDoDocumento(lcto, pagamentos);
    if (FRecebidos ? situacao.Recebimentos.empty() : situacao.Saldo == Currency()) continue;
    if (!total) {
      ImprimirTituloImposto(imposto, std::max(1, static_cast<int>(situacao.Recebimentos.size())));
      total.emplace();
    }
    *total += ImprimirDocumento(lcto, situacao);
  }
  if (!total) return {};
  ImprimirTotal(std::string("Total do Imposto ") + imposto.Nome, *total);
  if (FQuebrarPagPorImposto) RepEndOfPage(true);
  return total;
}

// A new page names the establishment itself.
void TRptEntryTaxOutWithheldPaid::ImprimirTituloImposto(const TImposto& imposto, int linhas) const {
  const bool segue_outro =
      FOldCodEstab != 0 && !Relatorio().FimPaginaPendente() && !QuebrarSeNaoCouber({{kFaixa, 2}, {kAcimaFilial}, {kAcimaTotal}, {kLinha, linhas}});
  ImprimirFaixa(imposto.Nome);
  if (!segue_outro) return;
  for (const int secao : {kAcimaFilial, kAcimaTotal}) ImprimirComSeguinte(secao);
  ImprimirLinhaEstab();
}

// Receipts before the period, and those without any amount, have no line of their own. Nobody owes the rest of a tax withheld
// on a cancelled document.
TSituacao TRptEntryTaxOutWithheldPaid::SituacaoDoDocumento(const TMapLcto& lcto, TnClientDataSet& pagamentos) const {
  const bool cancelado = lcto.CANCELADA.AsString() == "1";
  TSituacao situacao{{}, cancelado ? Currency() : lcto.VALORIMPOSTO.AsCurrency()};
  const auto pgto = MapearFields<TMapPgto>(pagamentos);
  pagamentos.SetRange({lcto.CHAVELCTOFISSAI.Value()});
  for (pagamentos.First(); !pagamentos.Eof(); pagamentos.Next()) {
    const Currency valor = pgto.VALOR.AsCurrency(), base = pgto.BASECALCULO.AsCurrency();
    if (!cancelado) situacao.Saldo -= valor;
    if (pgto.DATAPAGAMENTO.AsDateTime() < FDataInicial || (base == Currency() && valor == Currency())) continue;
    situacao.Recebimentos.push_back({pgto.DATAPAGAMENTO.AsString(), base, valor, situacao.Saldo});
  }
  return situacao;
}

// The first receipt shares the document's line. Without one in the period the line shows the forecast, and what came before.
TSomas TRptEntryTaxOutWithheldPaid::ImprimirDocumento(const TMapLcto& lcto, const TSituacao& situacao) const {
  LimparLinha();
  RepParam("R1", lcto.CHAVELCTOFISSAI.AsString());
  RepParam("R2", lcto.CODIGOPESSOA.AsString() + " " + lcto.NOMEPESSOA.AsString());
  RepParam("R3", lcto.DATALCTOFIS.AsString());
  RepParam("R4", lcto.NUMERONF.AsString());
  RepParam("R5", lcto.ESPECIENF.AsString());
  RepParam("R6", TextoSerie(lcto.SERIENF, lcto.SUBSERIENF));
  RepParam("R8", Dinheiro(lcto.VALORCONTABIL.AsFloat()));
  RepParam("R9", Dinheiro(lcto.VALORIMPOSTO.AsFloat()));

  const Currency devido = lcto.VALORIMPOSTO.AsCurrency();
  if (situacao.Recebimentos.empty()) {
    MostrarRecebido(devido - situacao.Saldo, situacao.Saldo, lcto.PREVISAOIMPOSTO.AsString());
    RepPrintSection(kLinha);
    return {devido, devido - situacao.Saldo, situacao.Saldo};
  }
  Currency recebido;
  for (const TRecebimento& recebimento : situacao.Recebimentos) {
    MostrarRecebido(recebimento.Valor, recebimento.Saldo, recebimento.Data);
    if (FRecebidos) RepParam("R20", Dinheiro(recebimento.BaseCalculo));
    if (&recebimento == &situacao.Recebimentos.back()) RepPrintSection(kLinha);
    else ImprimirComSeguinte(kLinha);
    LimparLinha();
    recebido += recebimento.Valor;
  }
  return {devido, recebido, situacao.Saldo};
}

void TRptEntryTaxOutWithheldPaid::MostrarRecebido(Currency valor, Currency saldo, const std::string& data) const {
  RepParam("R10", Dinheiro(valor));
  RepParam("R11", Dinheiro(saldo));
  RepParam("R12", data);
}

void TRptEntryTaxOutWithheldPaid::ImprimirTotal(const std::string& texto, const TSomas& somas) const {
  ImprimirComSeguinte(kAcimaTotal);
  LimparLinha();
  TnpqLabel descricao = Relatorio().LabelByName("R1");
  descricao.SetWidth(426);
  descricao.SetAlignment(TAlignment::Left);
  RepParam("R1", texto);
  RepParam("R9", Dinheiro(somas.Imposto));
  RepParam("R10", Dinheiro(somas.Recebido));
  RepParam("R11", Dinheiro(somas.Saldo));
  RepPrintSection(kLinha);
  descricao.SetWidth(48);
  descricao.SetAlignment(TAlignment::Right);
}

ReportClass<TRptEntryTaxOutWithheldPaid> FClassDll;

}  // namespace RptEntryTaxOutWithheldPaid
