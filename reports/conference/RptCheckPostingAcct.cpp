// Check of the accounting integration: the stored accounting postings of the entries, withheld entries or exits of a
// period by CFOP, and the totals of their accounts.
#include "reports/conference/postinghistory.h"
#include "reports/shared/companywalk.h"

namespace RptCheckPostingAcct {

constexpr int kLcto = 8, kTexto = 10, kTituloTotais = 11, kConta = 12, kFimCFOP = 13, kEmpresa = 14;

// Where the accounting postings come from: their title, the table of fiscal postings and its key, and the letters with
// which the integration marks them.
struct TOrigem {
  const char *Titulo, *Tabela, *Chave, *Sigla;
  bool TemTabCtb;  // it stores the accounting table, too
};
constexpr TOrigem kOrigens[] = {
    {"Entradas", "LCTOFISENTCFOP", "CHAVELCTOFISENT", "ME", true},
    {"Entradas Retidas", "LCTOFISENTRETIDO", "CHAVELCTOFISENTRETIDO", "RE", false},
    {"Saídas", "LCTOFISSAICFOP", "CHAVELCTOFISSAI", "MS", true},
};

struct TMapLcto {
  MAP_FIELDS(CFOP, ORIGEM, DATALCTO, CODIGOCTBDEB, DESCRCONTADEB, CLASSIFCONTADEB, CODIGOCTBCRED, DESCRCONTACRED, CLASSIFCONTACRED, VALORLCTOCTB,
             CODIGOHISTORICO, COMPLEMENTOHISTORICO, CODIGOTABCTBFIS, IGUAIS)
};

// The debits and credits of accounts, ordered by classification.
struct TTotalConta {
  std::string DescrConta;
  Currency ValorDebito, ValorCredito;
};
using TTotais = std::map<std::pair<std::string, std::int64_t>, TTotalConta>;

class TRptCheckPostingAcct : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.147.10]"; }

 private:
  void LerParametros() override;
  std::string SQLLctos() const;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override;
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  void ImprimirEmpresa() override;
  void ImprimirLcto();
  void SomarLcto(TTotais& totais) const;
  TStrings Identidade() const;

  void QuebrarCFOP(TTotais& totais);
  void ImprimirTotais(const TTotais& totais) const;
  void ImprimirConta(const std::array<std::string, 6>& valores) const;
  void IniciarCFOP();
  void LimparLinha() const { RepParams({"R1", "R3", "R4", "R5", "R6", "R7", "R8", "R9", "R10", "RTexto"}); }
  void ImprimirTextoSeCouber(const std::string& texto) const;

  const TOrigem* FOrigem = nullptr;
  int FCFOP = 0;  // of the group at hand; 0 before the first one of an establishment
  TConsulta curLCTOCTB;
  TMapLcto FLcto = MapearFields<TMapLcto>(curLCTOCTB);
  TTotais FTotalCFOP, FTotalGeralCFOP;
  std::map<TStrings, int> FImpressos;  // how many lines of the establishment stand for postings that read alike
  THistoricosCtb FHistoricos;
};

void TRptCheckPostingAcct::LerParametros() {
  const int origem = RepParamInteger("pOrigem", 1);
  RepParam("pImpressaoIndividual");  // the form has it, but a company begins a page whatever it says
  LerPeriodo("A data inicial deve ser inferior a data final.");
  if (origem < 1 || origem > static_cast<int>(std::size(kOrigens))) throw Exception(Format("Origem inválida: %d", {origem}));
  FOrigem = &kOrigens[origem - 1];
  RepParam("pTituloRel", FOrigem->Titulo);
  curLCTOCTB.SetSQL(SQLLctos());
  FHistoricos = {};
}

// The integration marks an accounting posting with the letters and the key of its fiscal posting. Of a fiscal posting
// with several accounting tables the document number tells the table. Postings that read alike have one line, which knows
// how many they are.
std::string TRptCheckPostingAcct::SQLLctos() const {
  const std::string chave = std::string("S.") + FOrigem->Chave;
  return "select B.CODIGOCFOP CFOP, B.ORIGEM, A.DATALCTOCTB DATALCTO, A.CONTACTBDEB CODIGOCTBDEB, D.DESCRCONTA DESCRCONTADEB,"
         " D.CLASSIFCONTA CLASSIFCONTADEB, A.CONTACTBCRED CODIGOCTBCRED, C.DESCRCONTA DESCRCONTACRED, C.CLASSIFCONTA CLASSIFCONTACRED,"
         " A.VALORLCTOCTB, A.CODIGOHISTCTB CODIGOHISTORICO, A.COMPLHIST COMPLEMENTOHISTORICO, B.CODIGOTABCTBFIS, count(*) IGUAIS"
         " from LCTOCTB A join (select distinct S.CODIGOCFOP, S.CODIGOTABCTBFIS, " +
         chave + " ORIGEM, cast('" + FOrigem->Sigla + "' || lpad(" + chave + ", 10, '0') as varchar(25)) CHAVE from " + FOrigem->Tabela +
         " S where S.CODIGOEMPRESA = :pCodigoEmpresa and S.CODIGOESTAB = :pCodigoEstab"
         " and S.DATALCTOFIS between :pDataInicial and :pDataFinal) B on B.CHAVE = A.CHAVEORIGEM" +
         (FOrigem->TemTabCtb ? " and 'T' || B.CODIGOTABCTBFIS = A.NUMERODCTO" : "") +
         " left join PLANOESPEC C on C.CODIGOEMPRESA = A.CODIGOEMPRESA and C.CONTACTB = A.CONTACTBCRED"
         " left join PLANOESPEC D on D.CODIGOEMPRESA = A.CODIGOEMPRESA and D.CONTACTB = A.CONTACTBDEB"
         " where A.CODIGOEMPRESA = :pCodigoEmpresa and A.CODIGOESTAB = :pCodigoEstab"
         " and A.DATALCTOCTB between :pDataInicial and :pDataFinal" +
         FilterInterval("B.CODIGOCFOP", RepParam("pCodigoCFOP"), TInclusion::Codes) +
         FilterInterval("B.CODIGOTABCTBFIS", RepParam("pCodigoTabCtbFis"), TInclusion::Codes) +
         " group by 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13 order by CFOP, D.CLASSIFCONTA, C.CLASSIFCONTA";
}

// Of several establishments each is named, since their totals stand below each other.
TnCabecalhoRelatorio::TOpcoes TRptCheckPostingAcct::Cabecalho() const {
  TnCabecalhoRelatorio::TOpcoes opcoes{.Secoes = {kEmpresa, kEmpresa}};
  if (DataSetSelecao().RecordCount() > 1) opcoes.CodigoEstab = IntToStr(FCodigoEstab);
  return opcoes;
}

void TRptCheckPostingAcct::ImprimirEmpresa() {
  nDMConexao().CommitRO();  // sees what others have stored since
  curLCTOCTB.Executar({FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  FCFOP = 0;
  FTotalCFOP.clear();
  FTotalGeralCFOP.clear();
  FImpressos.clear();
  if (!curLCTOCTB.IsEmpty()) {
    QuebrarSeNaoCouber({{kEmpresa, 2}, {kTexto}, {kLcto}});
    RepetirCabecalho();
  }
  QuebrarCFOP(FTotalCFOP);
  for (; !curLCTOCTB.Eof(); curLCTOCTB.Next()) {
    if (QuebrarSeNaoCouber({{kLcto}})) {
      // A new page begins with a blank line.
      LimparLinha();
      RepPrintSection(kLcto);
    }
    if (FLcto.CFOP.AsInteger() != FCFOP) QuebrarCFOP(FTotalCFOP);
    ImprimirLcto();
    SomarLcto(FTotalCFOP);
    if (FImpressos[Identidade()]++ < FLcto.IGUAIS.AsInteger()) SomarLcto(FTotalGeralCFOP);
  }
  QuebrarCFOP(FTotalCFOP);
  QuebrarCFOP(FTotalGeralCFOP);
}

void TRptCheckPostingAcct::ImprimirLcto() {
  RepParam("R1", FLcto.ORIGEM.AsString());
  RepParam("R3", FLcto.DATALCTO.AsString());
  RepParam("R4", FLcto.CODIGOCTBDEB.AsString());
  RepParam("R5", FLcto.CODIGOCTBCRED.AsString());
  RepParam("R6", Dinheiro(FLcto.VALORLCTOCTB.AsFloat()));
  RepParam("R7", FHistoricos.Texto(FLcto.CODIGOHISTORICO, FLcto.COMPLEMENTOHISTORICO.AsString()));
  RepParam("R8", FLcto.CODIGOTABCTBFIS.AsString());
  RepParam("R9", FLcto.DESCRCONTADEB.AsString());
  RepParam("R10", FLcto.DESCRCONTACRED.AsString());
  RepPrintSection(kLcto);
}

// What tells a posting from the others, whatever the CFOPs under which it stands: all that share its accounting table.
// Postings that don't store one stand under every CFOP of their origin.
TStrings TRptCheckPostingAcct::Identidade() const {
  TStrings textos;
  for (const TField* campo : {&FLcto.ORIGEM, &FLcto.DATALCTO, &FLcto.CODIGOCTBDEB, &FLcto.CODIGOCTBCRED, &FLcto.VALORLCTOCTB, &FLcto.CODIGOHISTORICO,
                              &FLcto.COMPLEMENTOHISTORICO})
    textos.push_back(campo->AsString());
  if (FOrigem->TemTabCtb) textos.push_back(FLcto.CODIGOTABCTBFIS.AsString());
  return textos;
}

void TRptCheckPostingAcct::SomarLcto(TTotais& totais) const {
  const auto somar = [&](const TField& conta, const TField& classificacao, const TField& descricao, Currency TTotalConta::*lado) {
    if (conta.AsLargeInt() == 0) return;
    TTotalConta& total = totais[{classificacao.AsString(), conta.AsLargeInt()}];
    total.DescrConta = descricao.AsString();
    total.*lado += FLcto.VALORLCTOCTB.AsCurrency();
  };
  somar(FLcto.CODIGOCTBDEB, FLcto.CLASSIFCONTADEB, FLcto.DESCRCONTADEB, &TTotalConta::ValorDebito);
  somar(FLcto.CODIGOCTBCRED, FLcto.CLASSIFCONTACRED, FLcto.DESCRCONTACRED, &TTotalConta::ValorCredito);
}

// --- Groups and their totals ---

// Ends the group at hand with these totals, and begins that of the current posting, if there is one.
void TRptCheckPostingAcct::QuebrarCFOP(TTotais& totais) {
  LimparLinha();
  if (FCFOP != 0) ImprimirSeCouber(kFimCFOP);
  if (!totais.empty()) ImprimirTotais(totais);
  totais.clear();
  if (curLCTOCTB.Eof()) ImprimirTextoSeCouber("");
  else IniciarCFOP();
}

void TRptCheckPostingAcct::ImprimirTotais(const TTotais& totais) const {
  const auto valor = [](Currency quantia) { return Dinheiro(std::max(quantia, -quantia)); };
  const auto valor_ou_vazio = [](Currency quantia) { return quantia == Currency() ? "" : Dinheiro(quantia); };
  ImprimirComSeguinte(kTituloTotais);
  TTotalConta soma;
  for (const auto& [conta, total] : totais) {
    const auto& [classificacao, codigo] = conta;
    const bool dois_lados = total.ValorDebito != Currency() && total.ValorCredito != Currency();
    ImprimirConta({FormatFloat("##,###,##0", static_cast<double>(codigo)), classificacao, total.DescrConta, valor_ou_vazio(total.ValorDebito),
                   valor_ou_vazio(total.ValorCredito), dois_lados ? valor(total.ValorDebito - total.ValorCredito) : ""});
    soma.ValorDebito += total.ValorDebito;
    soma.ValorCredito += total.ValorCredito;
  }
  ImprimirConta({"*** Total", "", "", valor(soma.ValorDebito), valor(soma.ValorCredito), valor(soma.ValorDebito - soma.ValorCredito)});
  ImprimirTextoSeCouber(StringOfChar("_", 240));
}

void TRptCheckPostingAcct::ImprimirConta(const std::array<std::string, 6>& valores) const {
  constexpr const char* kValores[] = {"RConta", "RClassif", "RDescr", "RValorDeb", "RValorCred", "RDif"};
  for (std::size_t i = 0; i < valores.size(); ++i) RepParam(kValores[i], valores[i]);
  RepPrintSection(kConta);
}

void TRptCheckPostingAcct::IniciarCFOP() {
  FCFOP = FLcto.CFOP.AsInteger();
  const std::string descricao = PegarValorCampo("CFOP", "DESCRCFOP",
                                                "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) +
                                                    " and CODIGOESTAB = " + ValorParaSQL(FCodigoEstab) + " and CODIGOCFOP = " + ValorParaSQL(FCFOP))
                                    .AsString();
  QuebrarSeNaoCouber({{kTexto}, {kLcto}});
  RepParam("RTexto", "Natureza: " + FormatarCFOP(FLcto.CFOP.AsString()) + " - " + descricao);
  RepPrintSection(kTexto);
}

void TRptCheckPostingAcct::ImprimirTextoSeCouber(const std::string& texto) const {
  RepParam("RTexto", texto);
  if (Relatorio().CanPrintSection(kTexto)) RepPrintSection(kTexto);
}

ReportClass<TRptCheckPostingAcct> FClassDll;

}  // namespace RptCheckPostingAcct
