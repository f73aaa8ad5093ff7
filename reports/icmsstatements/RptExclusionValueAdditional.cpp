// Posting lines whose value is excluded from the ICMS added value, and for each company their sums by exclusion code.
#include <set>

#include "platform/apphelpers/establishments.h"
#include "reports/shared/addedvalue.h"
#include "reports/shared/cfopvalue.h"
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

namespace RptExclusionValueAdditional {

constexpr int kQuebra = 8, kTitulosLinha = 11, kLinha = 12, kTitulosResumo = 13, kResumo = 14;
constexpr int kDetalhado = 2;  // pModelo; any other prints the sums alone

constexpr TColuna kColunasLinha[] = {{"CHAVELCTOFIS", "RNrLcto", TForma::Texto}, {"DATALCTOFIS", "RDataLcto", TForma::Texto},
                                     {"NUMERONF", "RNumero", TForma::Texto},     {"ESPECIENF", "REspecie", TForma::Texto},
                                     {"SERIENF", "RSerie", TForma::Texto},       {"COMPLHIST", "RObservacao", TForma::Texto},
                                     {"VALORCONTABILIMPOSTO", "RValorContabil"}};

constexpr int kIPI_E_ST = 13;  // of a CFOP: stands for two codes, each with a rule of its own
// True for a CFOP with a rule text, and for code 13 even without one, as its two rules are written
// in ListarLinhas. The coalesce calls matter because the condition is also used negated: with a
// null it would be neither true nor false, and the line would drop out of both halves of the
// query. The outer parentheses make "not" cover the whole "or".
const std::string kTemRegra =
    "(coalesce(C.EXVALORADICIONAL, 0) = " + IntToStr(kIPI_E_ST) + " or coalesce(trim(C.REGRABASEEXVALORADICIONAL), '') <> '')";

struct TDirecao {
  const char *Tipo, *Tabela, *Origem;
};
// Tipo is searched for in pTipoMovimento, so a text with both digits selects both directions.
// Origem marks the lines in the joined result; as "A" sorts before "B", entries come ahead of
// exits within an establishment.
constexpr TDirecao kDirecoes[] = {{"1", "LCTOFISENT", "A"}, {"2", "LCTOFISSAI", "B"}};

struct TExclusao {
  int Codigo;
  std::string Regra;
};
struct TSoma {
  Currency Entradas, Saidas;
};

// For each company, Carregar fetches the lines, ListarLinhas values them one by one and adds them
// to FResumo, and ImprimirResumo prints the sums. The methods in between work on the current line
// of curDetalhe, so they may be called only while it stands on one. The detailed model prints the
// lines as well; the valuing is the same in both.
class TRptExclusionValueAdditional : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.18.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {9, 9}, .SecaoTitulos = 10}; }
  void IniciarPagina() override { RepPrintSection(FTitulos); }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  bool UmaVezPorEmpresa() const override { return true; }
  void ImprimirEmpresa() override;

  void Carregar();
  std::string SelecionarLinhas(const TDirecao& direcao) const;
  void ListarLinhas();
  void IniciarEstab();
  void ListarExclusao(const TExclusao& exclusao);
  Currency Valorizar(const std::string& regra);
  const TnClientDataSet& ValoresDoLcto();
  void AvisarRegraIncorreta();
  void ImprimirLinha(const TExclusao& exclusao, Currency valor) const;
  void ImprimirResumo();
  void ImprimirSoma(const std::string& codigo, const std::string& descricao, const TSoma& soma) const;
  void ImprimirQuebra(const std::string& texto) const;
  TnNomeEstab Filial() { return {curFilial, curDetalhe["CODIGOESTAB"].AsInteger()}; }
  bool Entrada() const { return curDetalhe["ORIGEM"].AsString() == "A"; }
  // Only exits count as cancelled here. An entry keeps its value whatever its CANCELADA says.
  bool SaidaCancelada() const { return !Entrada() && curDetalhe["CANCELADA"].AsString() == "1"; }

  bool FExValorAdicionado = false, FDetalhado = false;
  int FTitulos = 0;  // the section of column titles under the page header
  TConsulta curDetalhe;
  TConsulta curFilial = EstabsDaEmpresa();
  TnDMPowerParam FControleRegra{"TkTaxDMControleRegra"};
  std::string FLcto;                        // the posting and CFOP whose values have been loaded
  std::set<std::string> FRegrasIncorretas;  // the establishments and CFOPs of the company that the user knows of
  // The exclusion code is the index, so the size follows the list of descriptions.
  std::array<TSoma, std::size(kExclusoesValorAdicional)> FResumo;
};

void TRptExclusionValueAdditional::LerParametros() {
  LerPeriodoCompleto();
  // A report without this parameter applies the rules, as the default is 1.
  FExValorAdicionado = RepParamInteger("pCalcularVlrAdicional", 1) == 1;
  FDetalhado = RepParamInteger("pModelo") == kDetalhado;
}

void TRptExclusionValueAdditional::ImprimirEmpresa() {
  FResumo = {};
  // The keys in FLcto and FRegrasIncorretas don't contain the company. If they were kept, posting
  // 10 of the next company could be valued with the figures of this one's posting 10, and a
  // warning due there could be withheld.
  FLcto.clear();
  FRegrasIncorretas.clear();
  Carregar();
  ListarLinhas();
  ImprimirResumo();
}

// --- The lines ---

void TRptExclusionValueAdditional::Carregar() {
  TStrings partes;
  for (const TDirecao& direcao : kDirecoes)
    if (ContainsText(RepParam("pTipoMovimento"), direcao.Tipo)) partes.push_back(SelecionarLinhas(direcao));
  // With no direction chosen, the lines of the previous company have to go, or they would be
  // listed and summed again.
  if (partes.empty()) return curDetalhe.EmptyDataSet();
  curDetalhe.SetSQL(Join(partes, " union all "));
  // ListarLinhas breaks on establishment and direction, so these lead whatever the user's order.
  // Posting and CFOP follow, with the date before them if asked for, which keeps the lines that
  // share loaded values next to each other.
  curDetalhe.SetIndexFieldNames(std::string("CODIGOESTAB;ORIGEM;") + (RepParamInteger("pOrdenar") == 1 ? "DATALCTOFIS;" : "") +
                                "CHAVELCTOFIS;CODIGOCFOP;TIPOIMPOSTO;ALIQIMPOSTO");
  curDetalhe.Executar({FDataInicial, FDataFinal, FCodigoEmpresa});
  curFilial.Executar({FCodigoEmpresa});
}

// A line for each row of a posting, with the value that it has stored. A rule values the whole CFOP of a posting, which then
// is one line.
std::string TRptExclusionValueAdditional::SelecionarLinhas(const TDirecao& direcao) const {
  // For entries this gives CHAVELCTOFISENT. The alias CHAVELCTOFIS below gives both directions the
  // same column name, which the sort and the printing rely on.
  const std::string chave = std::string("CHAVE") + direcao.Tabela;
  TStrings colunas = {"L.CODIGOESTAB",
                      "L." + chave + " CHAVELCTOFIS",
                      "L.DATALCTOFIS",
                      "L.NUMERONF",
                      "L.ESPECIENF",
                      "L.SERIENF",
                      "L.COMPLHIST",
                      "L.CANCELADA",
                      "LC.CODIGOCFOP",
                      "C.EXVALORADICIONAL",
                      "C.REGRABASEEXVALORADICIONAL",
                      ValorParaSQL(direcao.Origem) + " ORIGEM"};
  const std::string linhas =
      Format(
          "%0:s L join %0:sCFOP LC on LC.CODIGOEMPRESA = L.CODIGOEMPRESA and LC.%1:s = L.%1:s"
          " join CFOP C on C.CODIGOEMPRESA = LC.CODIGOEMPRESA and C.CODIGOESTAB = LC.CODIGOESTAB and C.CODIGOCFOP = LC.CODIGOCFOP"
          " where L.DATALCTOFIS between :pDataInicial and :pDataFinal and L.CODIGOEMPRESA = :pCodigoEmpresa",
          {direcao.Tabela, chave}) +
      FilterInterval("L.CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes);
  // A stored value is enough to bring a line in, even where the CFOP has no exclusion code. The
  // parentheses around the last condition are needed because more conditions can be appended.
  const std::string por_linha = "select " + Join(colunas, ", ") +
                                ", LC.TIPOIMPOSTO, LC.ALIQIMPOSTO, LC.VALORCONTABILIMPOSTO, LC.VALOREXVALORADICIONAL from " + linhas +
                                " and (LC.VALOREXVALORADICIONAL <> 0 or C.EXVALORADICIONAL <> 0)";
  if (!FExValorAdicionado) return por_linha;
  // Added after por_linha has been built, which has the real columns in these places. The
  // constants keep the two halves of the union aligned and don't split a CFOP by tax or rate.
  colunas.insert(colunas.end(), {"0 TIPOIMPOSTO", "0 ALIQIMPOSTO"});
  // The two halves exclude each other, so no line comes twice. If a CFOP with a rule stayed in the
  // first half, a posting with three tax rows would have the rule's value for the whole CFOP added
  // three times.
  return por_linha + " and not " + kTemRegra + " union all " + SelecionarCFOPs(colunas, linhas + " and " + kTemRegra) +
         " having EXVALORADICIONAL <> 0 or sum(VALOREXVALORADICIONAL) <> 0";
}

void TRptExclusionValueAdditional::ListarLinhas() {
  // The loop runs for the summary model too, because ListarExclusao builds the sums.
  FTitulos = kTitulosLinha;
  std::string anterior, origem;
  for (curDetalhe.First(); !curDetalhe.Eof(); curDetalhe.Next()) {
    if (FDetalhado) {
      // The page header names the direction.
      if (curDetalhe["ORIGEM"].AsString() != origem) RepEndOfPage(true);
      origem = curDetalhe["ORIGEM"].AsString();
      RepParam("RDescrMovto", Entrada() ? " - Entradas" : " - Saídas");
      // With establishments 1 and 2 and both directions, the groups run A1, B1, A2, B2, and each
      // starts a page. With entries alone, A1 and A2 follow each other without a forced break, and
      // just the heading of the establishment is printed.
      const std::string grupo = origem + curDetalhe["CODIGOESTAB"].AsString();
      if (grupo != anterior) IniciarEstab();
      anterior = grupo;
    }
    const int codigo = curDetalhe["EXVALORADICIONAL"].AsInteger();
    if (codigo != kIPI_E_ST) {
      ListarExclusao({codigo, curDetalhe["REGRABASEEXVALORADICIONAL"].AsString()});
      continue;
    }
    // Code 13 becomes two exclusions with fixed rules, so its sums go to codes 5 and 11 and the
    // rule text of the CFOP is not used.
    ListarExclusao({5, "vlrIPI"});
    ListarExclusao({11, "vlrSubTribut"});
  }
}

void TRptExclusionValueAdditional::IniciarEstab() {
  const TnNomeEstab filial = Filial();
  Relatorio().LabelByName("etiQuebra").SetLeft(36);
  ImprimirQuebra("Filial: " + IntToStr(filial.Codigo) + "  " + filial.Nome + " - " + filial.Apelido);
  ImprimirQuebra("");
}

void TRptExclusionValueAdditional::ImprimirQuebra(const std::string& texto) const {
  RepParam("RQuebra", texto);
  ImprimirComSeguinte(kQuebra);
}

void TRptExclusionValueAdditional::ListarExclusao(const TExclusao& exclusao) {
  const Currency valor = Valorizar(exclusao.Regra);
  if (FDetalhado) ImprimirLinha(exclusao, valor);
  // A code outside the list is still printed in the detailed model but enters no sum, nor the
  // grand total. The test for negatives must come before the cast, which would turn them into huge
  // indexes.
  if (exclusao.Codigo < 0 || exclusao.Codigo >= static_cast<int>(FResumo.size())) return;
  TSoma& soma = FResumo[static_cast<std::size_t>(exclusao.Codigo)];
  (Entrada() ? soma.Entradas : soma.Saidas) += valor;
}

// What the rule of the CFOP gives over the posting's values, else what the posting has stored.
Currency TRptExclusionValueAdditional::Valorizar(const std::string& regra) {
  // Comes before everything else, so that neither the rule nor the stored value can give a
  // cancelled exit an amount.
  if (SaidaCancelada()) return {};
  Currency valor;
  if (FExValorAdicionado && !Trim(regra).empty()) {
    // If the formula or the loading of its values throws, valor is still zero, and the report goes
    // on with the stored value after the warning.
    try {
      valor = Currency(ExecutarFormula(regra, ValoresDoLcto()));
    } catch (const Exception&) {
      AvisarRegraIncorreta();
    }
  }
  // A rule that gives zero counts as no result: with 12.50 stored, a rule's 30 is taken, but its 0
  // yields 12.50.
  return valor == Currency() ? curDetalhe["VALOREXVALORADICIONAL"].AsCurrency() : valor;
}

// What the posting of the current line has for its CFOP. Two rules can ask for it.
const TnClientDataSet& TRptExclusionValueAdditional::ValoresDoLcto() {
  const std::string origem = curDetalhe["ORIGEM"].AsString(), chave = curDetalhe["CHAVELCTOFIS"].AsString(),
                    cfop = curDetalhe["CODIGOCFOP"].AsString();
  const std::string lcto = Join({origem, chave, cfop}, "/");
  if (lcto != FLcto) {
    FControleRegra.SetParam("pOrigem", origem);
    FControleRegra.SetParam("pCodigoEmpresa", FCodigoEmpresa);
    FControleRegra.SetParam("pChaveLctoFis", chave);
    FControleRegra.SetParam("pCodigoCFOP", cfop);
    FControleRegra.Executar();
    // Noted only after the load has succeeded, so that a failed one is tried again at the next
    // request.
    FLcto = lcto;
  }
  return FControleRegra.FindComponent("nClientDataSet");
}

void TRptExclusionValueAdditional::AvisarRegraIncorreta() {
  const std::string cfop = curDetalhe["CODIGOCFOP"].AsString();
  // The set refuses a key that it already has, so a CFOP with a bad rule gives one message per
  // establishment, however many postings use it.
  if (!FRegrasIncorretas.insert(curDetalhe["CODIGOESTAB"].AsString() + "/" + cfop).second) return;
  Relatorio().MsgMensagem(TnTipoMensagem::Aviso, CriarTextoItemEmpresa(DataSetSelecao()) + " - " + Filial().Apelido + " : A natureza " +
                                                     FormatarCFOP(cfop) + " possui uma regra incorreta.");
}

void TRptExclusionValueAdditional::ImprimirLinha(const TExclusao& exclusao, Currency valor) const {
  PreencherValores(*this, curDetalhe, kColunasLinha);
  // Has to follow PreencherValores, which has just set the parameter to the stored amount.
  if (SaidaCancelada()) RepParam("RValorContabil", Dinheiro({}));
  // Taken from exclusao and not from the current line, so that the two lines of a code 13 show
  // their own rule and code.
  RepParam("RRegra", exclusao.Regra);
  RepParam("RCodigoExVA", exclusao.Codigo);
  RepParam("RValorAdicional", Dinheiro(valor));
  RepPrintSection(kLinha);
}

// --- The sums ---

void TRptExclusionValueAdditional::ImprimirResumo() {
  // Closes the last page of lines before the column titles and the direction change, so that the
  // sums start on a page under their own titles.
  RepEndOfPage(true);
  FTitulos = kTitulosResumo;
  RepParam("RDescrMovto", "");
  ImprimirQuebra("");
  TSoma total;
  // Codes without any value print too, with zeros, so the table has the same rows for every
  // company.
  for (std::size_t codigo = 0; codigo < FResumo.size(); ++codigo) {
    ImprimirSoma(IntToStr(static_cast<int>(codigo)), kExclusoesValorAdicional[codigo], FResumo[codigo]);
    total.Entradas += FResumo[codigo].Entradas;
    total.Saidas += FResumo[codigo].Saidas;
  }
  ImprimirEmBranco(kQuebra, {"RQuebra"});
  ImprimirSoma("Total Geral", "", total);
}

void TRptExclusionValueAdditional::ImprimirSoma(const std::string& codigo, const std::string& descricao, const TSoma& soma) const {
  RepParam("RCodigo", codigo);
  RepParam("RDescricao", descricao);
  RepParam("REntradas", Dinheiro(soma.Entradas));
  RepParam("RSaidas", Dinheiro(soma.Saidas));
  RepPrintSection(kResumo);
}

ReportClass<TRptExclusionValueAdditional> FClassDll;

}  // namespace RptExclusionValueAdditional
