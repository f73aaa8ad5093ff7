// What was received on trade bills, for PIS and COFINS on cash basis: each receipt with its share of the invoice's IPI,
// substitution tax, discount and tax base.
#include "platform/taxrules/cstlists.h"
#include "reports/shared/bills.h"

namespace RptBreakdownRevenueBills {

struct Tmap {
  MAP_FIELDS(CodigoEmpresa, NomeEmpresa, DataLctoFis, IndTitulo, Descricao, DataVencimento, CodigoCfop, DescrCfop, NumeroDuplicataSai, NumeroParcela,
             DataPgto, CdSituaTribut, ValorContabil, ValorPago, ValorParcela, ValorIpi, ValorSubtribut, ValorDesconto, BaseCalculoPisCofins)
};

constexpr int kGrupo = 8, kRecebimento = 9, kTotal = 10, kSeparador = 11;

// What tells an invoice, an instalment of it, and a receipt of that.
constexpr const char* kChaves[] = {"CHAVELCTOFISSAI", "CODIGOESTAB", "CHAVEDUPLICATASAI", "NUMEROPARCELA", "SEQ"};
// How many of these keys tell whose value a column holds. Further rows repeat it, and each total counts it once.
enum { DaLinha = 0, DaNota = 1, DaParcela = 4, DoRecebimento = 5 };

// The summed columns, in the order in which lines and totals show them.
struct TValor {
  const char* Coluna;
  int Dono;
};
constexpr TValor kValores[] = {{"VALORCONTABIL", DaNota},   {"VALORIPI", DaLinha},       {"VALORSUBTRIBUT", DaLinha},
                               {"VALORDESCONTO", DaLinha},  {"VALORPARCELA", DaParcela}, {"BASECALCULOPISCOFINS", DaLinha},
                               {"VALORPAGO", DoRecebimento}};

// The tax situations of a product. Some are stored as empty texts, which are no numbers.
constexpr const char* kSituacaoPIS = "nullif(trim(PC.CDSITUATRIBUTPIS), '')";
constexpr const char* kSituacaoCOFINS = "nullif(trim(PC.CDSITUATRIBUTCOFINS), '')";
const std::string kSituacao = Format("coalesce(%s, %s)", {kSituacaoPIS, kSituacaoCOFINS});

// The products of invoices with the receipts on their bills. Each row has its sums in PCC and DP: they are left joins, behind
// all others, so that the database looks rows up by their keys and doesn't pair them all. So is the one inside DP.
const std::string kTabelas =
    " from LCTOFISSAI L"
    " join LCTOFISSAIPRODUTO LP on LP.CODIGOEMPRESA = L.CODIGOEMPRESA and LP.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    " join LCTOFISSAIPISCOFINS PC on PC.CODIGOEMPRESA = L.CODIGOEMPRESA and PC.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    " and PC.CODIGOESTAB = L.CODIGOESTAB and PC.SEQ = LP.SEQ"
    " join DUPLICATASAI D on D.CODIGOEMPRESA = L.CODIGOEMPRESA and D.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    " join DUPLICATASAIPARCELA DU on DU.CODIGOEMPRESA = D.CODIGOEMPRESA and DU.CODIGOESTAB = D.CODIGOESTAB"
    " and DU.CHAVEDUPLICATASAI = D.CHAVEDUPLICATASAI"
    " join DUPLICATASAIPGTO DPP on DPP.CODIGOEMPRESA = DU.CODIGOEMPRESA and DPP.CODIGOESTAB = DU.CODIGOESTAB"
    " and DPP.CHAVEDUPLICATASAI = DU.CHAVEDUPLICATASAI and DPP.NUMEROPARCELA = DU.NUMEROPARCELA"
    " join EMPRESA E on E.CODIGOEMPRESA = L.CODIGOEMPRESA"
    " left join DUPLICATAINDTITULO DI on DI.INDTITULO = D.INDTITULO"
    " left join (select B.CODIGOEMPRESA, B.CHAVELCTOFISSAI, sum(P.VALORPARCELA) VALORPARCELA from DUPLICATASAI B"
    " left join DUPLICATASAIPARCELA P on P.CODIGOEMPRESA = B.CODIGOEMPRESA and P.CODIGOESTAB = B.CODIGOESTAB"
    " and P.CHAVEDUPLICATASAI = B.CHAVEDUPLICATASAI group by 1, 2) DP on DP.CODIGOEMPRESA = L.CODIGOEMPRESA"
    " and DP.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI"
    " left join CFOP CF on CF.CODIGOCFOP = LP.CODIGOCFOP and CF.CODIGOEMPRESA = L.CODIGOEMPRESA and CF.CODIGOESTAB = L.CODIGOESTAB"
    " left join (select CODIGOEMPRESA, CODIGOESTAB, CHAVELCTOFISSAI, " +
    kSituacao +
    " CDSITUATRIBUT,"
    " cast(sum(BASECALCULOPISCOFINS) as double precision) BASECALCULOPISCOFINS, count(*) PRODUTOS"
    " from LCTOFISSAIPISCOFINS PC group by 1, 2, 3, 4) PCC on PCC.CODIGOEMPRESA = L.CODIGOEMPRESA and PCC.CODIGOESTAB = L.CODIGOESTAB"
    " and PCC.CHAVELCTOFISSAI = L.CHAVELCTOFISSAI and PCC.CDSITUATRIBUT is not distinct from " +
    kSituacao;

class TRptBreakdownRevenueBills : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  // A grouping that the user can choose.
  struct TGrupo {
    const char* Codigo;
    const char* Coluna;
    const char* Total;
    std::string (TRptBreakdownRevenueBills::*Titulo)() const;
  };
  static const TGrupo kGrupos[];  // the first one stands outermost

  void AcompanharAgrupamento() const;
  void CarregarDados();
  std::string Filtro() const;
  void ConfigurarQuebra(TnQuebra& quebra);

  void ImprimirTitulo(const std::string& texto, int nivel);
  void ImprimirRecebimento() const;
  void SomarRecebimento();
  void FecharPagina() const;
  void ImprimirTotal(const TQuebraTotal& total);

  std::string TituloVencimento() const { return "Vencimento: " + FMap.DataVencimento.AsString(); }
  std::string TituloRecebimento() const { return "Recebimento: " + FMap.DataPgto.AsString(); }
  std::string TituloNatureza() const { return "Natureza: " + FormatarCFOP(FMap.CodigoCfop.AsString()) + " - " + FMap.DescrCfop.AsString(); }
  std::string TituloSituacao() const { return "Situação Tributária: " + TextoCST(LstCSTCxPIS, DoisDigitos(FMap.CdSituaTribut)); }
  std::string TituloTitulo() const { return "Título de Crédito: " + DoisDigitos(FMap.IndTitulo) + " - " + FMap.Descricao.AsString(); }
  static std::string DoisDigitos(const TField& codigo) { return PreencherEsquerda(codigo.AsString(), 2, "0"); }

  // The sums of a group, or of the company, and the keys of the values that they hold already.
  struct TTotal {
    std::array<Currency, std::size(kValores)> Somas{};
    std::set<std::vector<std::int64_t>> Contados;
  };

  TDateTime FDataInicial, FDataFinal;
  bool FGerarPorDataReceb = false;
  int FNiveis = 0;              // of groups with titles
  std::vector<TTotal> FTotais;  // by level
  bool FImprimirLinhaSeparador = false;
  bool FQuebrarPagina = false;  // behind the totals of the groups that end together
  TnClientDataSet CdsDado;
  Tmap FMap = MapearFields<Tmap>(CdsDado);
};

const TRptBreakdownRevenueBills::TGrupo TRptBreakdownRevenueBills::kGrupos[] = {
    {"1", "DATAVENCIMENTO", "Total do Vencimento", &TRptBreakdownRevenueBills::TituloVencimento},
    {"4", "DATAPGTO", "Total do Recebimento", &TRptBreakdownRevenueBills::TituloRecebimento},
    {"2", "CODIGOCFOP", "Total da Natureza", &TRptBreakdownRevenueBills::TituloNatureza},
    {"3", "CDSITUATRIBUT", "Total da Situação Tributária", &TRptBreakdownRevenueBills::TituloSituacao},
    {"5", "INDTITULO", "Total do Título de Crédito", &TRptBreakdownRevenueBills::TituloTitulo}};

// --- Parameter form ---

void TRptBreakdownRevenueBills::DoParamChange(TObject*, TnpqParamItem& item) {
  const bool por_recebimento = SameText(item.Name(), "pGerarPorDataReceb");
  if (!por_recebimento && !SameText(item.Name(), "pAgrupar")) return;
  TnFraControle agrupar = Relatorio().GetParams().EdFindFieldControl("pAgrupar");
  if (por_recebimento && agrupar.Count() > 1) {
    // Of both dates, the one that the period applies to can be grouped by.
    const int data = item.GetAsString() == "1" ? 1 : 0;
    for (const int opcao : {0, 1}) {
      agrupar.SetItemEnabled(opcao, opcao == data);
      agrupar.SetChecked(opcao, opcao == data);
    }
  }
  AcompanharAgrupamento();
}

// Only groups that print can end their page.
void TRptBreakdownRevenueBills::AcompanharAgrupamento() const {
  const TnFraControle agrupar = Relatorio().GetParams().EdFindFieldControl("pAgrupar");
  TnFraControle quebrar = Relatorio().GetParams().EdFindFieldControl("pQuebrarPagina");
  for (int opcao = 0; opcao < std::min(agrupar.Count(), quebrar.Count()); ++opcao) {
    quebrar.SetItemEnabled(opcao, agrupar.GetChecked(opcao));
    quebrar.SetChecked(opcao, agrupar.GetChecked(opcao));
  }
}

// --- Print ---

void TRptBreakdownRevenueBills::ImprimirInterno() {
  if (DataSetSelecao().IsEmpty()) return;
  FDataInicial = RepParamDate("pDataInicial");
  FDataFinal = RepParamDate("pDataFinal");
  if (FDataFinal < FDataInicial) throw Exception("A data inicial deve ser inferior a data final.");
  FGerarPorDataReceb = RepParamBoolean("pGerarPorDataReceb");
  RepParam("pCabVencReceb", FGerarPorDataReceb ? "Recebimento" : "Vencimento");

  TnCabecalhoRelatorio cabecalho(Relatorio(), {.Secoes = {12, 12}});
  cabecalho.Executar(RepParamInteger("pCodigoEmpresa"));
  CarregarDados();
  if (CdsDado.IsEmpty()) return RepPrintSection(kSeparador);

  TnQuebra quebra(CdsDado);
  ConfigurarQuebra(quebra);
  int empresa = 0;
  for (CdsDado.First(); !CdsDado.Eof(); CdsDado.Next()) {
    if (FMap.CodigoEmpresa.AsInteger() != empresa) cabecalho.Executar(empresa = FMap.CodigoEmpresa.AsInteger());
    quebra.IniciarBloco();
    ImprimirRecebimento();
    SomarRecebimento();
    quebra.FinalizarBloco();
    if (std::exchange(FQuebrarPagina, false)) FecharPagina();
    Relatorio().CSLShowProgress(CdsDado);
  }
}

// A row for each receipt, nature of operation and tax situation, with its share in what all bills of the invoice come to.
// Shares are taken as floating numbers: with those of large invoices, exact ones would have more digits than the database
// can hold. Six decimals bring back half a cent, which rounds up. The tax base of a situation is that of the whole invoice,
// divided among the products that have it.
void TRptBreakdownRevenueBills::CarregarDados() {
  const std::string colunas =
      "L.CODIGOEMPRESA, E.NOMEEMPRESA, L.DATALCTOFIS, D.INDTITULO, DI.DESCRICAO, DU.DATAVENCIMENTO, LP.CODIGOCFOP, CF.DESCRCFOP,"
      " DPP.NUMERODUPLICATASAI, DPP.NUMEROPARCELA, DPP.DATAPGTO, " +
      kSituacao +
      " CDSITUATRIBUT, L.VALORCONTABIL, DPP.VALORPAGO, DU.VALORPARCELA, DPP.CODIGOESTAB, DPP.CHAVEDUPLICATASAI, DPP.SEQ, L.CHAVELCTOFISSAI";
  const auto proporcional = [](const std::string& valor, const std::string& recebido, const std::string& nome) {
    return ", cast(cast(sum(" + valor + " * (cast(" + recebido +
           " as double precision) / nullif(DP.VALORPARCELA, 0))) as numeric(18,6)) as numeric(15,2)) " + nome;
  };
  // By all columns; equal receipts of one instalment and day are told apart by their keys.
  const std::string agrupar = "1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19";
  CdsDado = ExecutarSQL("select " + colunas + proporcional("LP.VALORIPI", "DPP.VALORPAGO", "VALORIPI") +
                            proporcional("LP.VALORSUBTRIBUT", "DPP.VALORPAGO", "VALORSUBTRIBUT") +
                            proporcional("LP.VALORDESCONTO", "DPP.VALORPAGO", "VALORDESCONTO") +
                            proporcional("PCC.BASECALCULOPISCOFINS / PCC.PRODUTOS", "coalesce(DPP.VALORPAGO, 0) + coalesce(DPP.VALORDESCONTO, 0)",
                                         "BASECALCULOPISCOFINS") +
                            kTabelas + " where " + Filtro() + " and " + (FGerarPorDataReceb ? "DPP.DATAPGTO" : "DU.DATAVENCIMENTO") +
                            " between :DATAINICIAL and :DATAFINAL group by " + agrupar + " order by " + agrupar,
                        {FDataInicial, FDataFinal});
}

std::string TRptBreakdownRevenueBills::Filtro() const {
  const std::string titulo = Trim(RepParam("pTituloCredito")), cst = Trim(RepParam("pCst"));
  return FilterInterval("L.CODIGOEMPRESA", RepParam("pCodigoEmpresa"), TInclusion::Codes, false) +
         FilterInterval("L.CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes) +
         FilterInterval("LP.CODIGOCFOP", RepParam("pCfop"), TInclusion::Codes) +
         FilterInterval("DPP.NUMERODUPLICATASAI", FiltroNumeroDuplicata(RepParam("pNumeroDuplicata")), TInclusion::Texts) +
         FilterInterval("DPP.NUMEROPARCELA", RepParam("pNumeroParcela"), TInclusion::Codes) +
         (titulo.empty() ? "" : " and D.INDTITULO = " + ValorParaSQL(titulo)) +
         (cst.empty() ? ""
                      : " and (" + FilterInterval(kSituacaoPIS, cst, TInclusion::Codes, false) + " or " +
                            FilterInterval(kSituacaoCOFINS, cst, TInclusion::Codes, false) + ")");
}

// --- Groups ---

void TRptBreakdownRevenueBills::ConfigurarQuebra(TnQuebra& quebra) {
  FImprimirLinhaSeparador = FQuebrarPagina = false;
  FNiveis = 0;
  quebra.OnCabecalho = [this](const std::string& texto, int nivel) {
    FTotais[nivel] = {};
    if (nivel > 0) ImprimirTitulo(texto, nivel);
  };
  quebra.OnTotal = [this](const TQuebraTotal& total) { ImprimirTotal(total); };

  // The next company begins a page, under its own header.
  quebra.AddQuebra("Total Geral", FMap.CodigoEmpresa, TnQuebra::SemTexto);
  quebra.SetFieldQuebraPagina(FMap.CodigoEmpresa);
  const TStrings agrupar = StrToStrArray(Trim(RepParam("pAgrupar"))), quebrar = StrToStrArray(Trim(RepParam("pQuebrarPagina")));
  std::string ordem = "CODIGOEMPRESA";
  for (const TGrupo& grupo : kGrupos) {
    if (!InStrArray(grupo.Codigo, agrupar)) continue;
    const TField coluna = CdsDado[grupo.Coluna];
    ordem += std::string(";") + grupo.Coluna;
    quebra.AddQuebra(grupo.Total, coluna, [this, titulo = grupo.Titulo] { return (this->*titulo)(); });
    if (InStrArray(grupo.Codigo, quebrar)) quebra.SetFieldQuebraPagina(coluna);
    ++FNiveis;
  }
  FTotais.resize(FNiveis + 1);
  CdsDado.SetIndexFieldNames(FNiveis > 0 ? ordem : ordem + ";DATAVENCIMENTO;CODIGOCFOP;CDSITUATRIBUT");
}

// A title stays with those inside it and with the first receipt.
void TRptBreakdownRevenueBills::ImprimirTitulo(const std::string& texto, int nivel) {
  const bool separar = nivel == 1 && std::exchange(FImprimirLinhaSeparador, true);
  if (!QuebrarSeNaoCouber({{kSeparador, separar}, {kGrupo, FNiveis - nivel + 1 + separar}, {kRecebimento, 2}}, kSeparador) && separar) {
    ImprimirSeCouber(kSeparador);
    ImprimirEmBranco(kGrupo, {"RTexto"});
  }
  RepParam("RTexto", StringOfChar(" ", nivel) + texto);
  RepPrintSection(kGrupo);
}

void TRptBreakdownRevenueBills::ImprimirRecebimento() const {
  RepParam("R1", FMap.DataLctoFis.AsString());
  RepParam("R2", FormatarCFOP(FMap.CodigoCfop.AsString()));
  RepParam("R3", Trim(FMap.NumeroDuplicataSai.AsString()) + " \\ " + FMap.NumeroParcela.AsString());
  RepParam("R4", (FGerarPorDataReceb ? FMap.DataPgto : FMap.DataVencimento).AsString());
  RepParam("R5", DoisDigitos(FMap.CdSituaTribut));
  int coluna = 6;
  for (const TValor& valor : kValores) RepParam("R" + IntToStr(coluna++), Dinheiro(CdsDado[valor.Coluna].AsFloat()));
  RepParam("R13", DoisDigitos(FMap.IndTitulo));
  QuebrarSeNaoCouber({{kRecebimento, 2}}, kSeparador);
  RepPrintSection(kRecebimento);
}

void TRptBreakdownRevenueBills::SomarRecebimento() {
  std::vector<std::int64_t> chaves;
  for (const auto chave : kChaves) chaves.push_back(CdsDado[chave].AsLargeInt());
  for (TTotal& total : FTotais) {
    for (std::size_t i = 0; i < total.Somas.size(); ++i) {
      const auto& [coluna, dono] = kValores[i];
      if (dono == DaLinha || total.Contados.emplace(chaves.begin(), chaves.begin() + dono).second) total.Somas[i] += CdsDado[coluna].AsCurrency();
    }
  }
}

void TRptBreakdownRevenueBills::ImprimirTotal(const TQuebraTotal& total) {
  QuebrarSeNaoCouber({{kTotal, 2}}, kSeparador);
  if (total.Nivel == 0) ImprimirEmBranco(kGrupo, {"RTexto"});
  RepParam("R0", total.Titulo);
  int coluna = 1;
  for (const Currency soma : FTotais[total.Nivel].Somas) RepParam("R" + IntToStr(coluna++), Dinheiro(soma));
  RepPrintSection(kTotal);
  FQuebrarPagina |= total.QuebraPagina;
}

void TRptBreakdownRevenueBills::FecharPagina() const {
  ImprimirSeCouber(kSeparador);
  RepEndOfPage(true);
}

ReportClass<TRptBreakdownRevenueBills> FClassDll;

}  // namespace RptBreakdownRevenueBills
