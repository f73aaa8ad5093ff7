// Monthly ICMS statement of São Paulo.
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsSP {

// Not every list prints all of them.
enum TTipoRegistro { Titulo = 1, Subtotal = 2, Detalhe = 3, Total = 4 };

// The details and the totals of this list use the same columns and differ only in their section.
constexpr TColuna kColunasCFOP[] = {{"CodigoCFOP", "pCFOP", TForma::Texto},
                                    {"ValorContabil", "pValorContabil"},
                                    {"BaseCalculo", "pBaseCalculo", TForma::Valor, kNaoConta},
                                    {"ValorImposto", "pValorImposto"},
                                    {"ValorIsentas", "pIsentas"},
                                    {"ValorOutros", "pOutros"},
                                    {"ValorSubstituicao", "pSubstituicao"},
                                    {"ValorOutrosImpostos", "pOutrosImpostos"}};
constexpr TColuna kColunasEntradaUF[] = {{"CodigoCFOP", "pCFOP", TForma::Texto},
                                         {"SiglaEstado", "pUF", TForma::Texto},
                                         {"ValorContabil", "pValorContabil"},
                                         {"BaseCalculo", "pBaseCalculo", TForma::Valor, kNaoConta},
                                         {"Imposto", "pValorImposto"},
                                         {"Outras", "pOutros"},
                                         {"PetroleoEnergia", "pPetroleoEnergia"},
                                         {"OutrosProdutos", "pOutrosImpostos"}};
constexpr TColuna kColunasSaidaUF[] = {{"CodigoCFOP", "pCFOP", TForma::Texto},
                                       {"SiglaEstado", "pUF", TForma::Texto},
                                       {"ValorContabilContrib", "pValorContabil"},
                                       {"BaseCalculoContrib", "pBaseCalculo", TForma::Valor, kNaoConta},
                                       {"ValorContabilNContrib", "pValorContabilNC"},
                                       {"BaseCalculoNContrib", "pBaseCalculoNC", TForma::Valor, kNaoConta},
                                       {"Imposto", "pValorImposto"},
                                       {"Outras", "pOutros"},
                                       {"Substituicao", "pSubstituicao"}};
constexpr TColuna kColunasNota[] = {{"DataEmissao", "pDataEmissao", TForma::Texto},
                                    {"NumeroNF", "pNumeroNF", TForma::Texto},
                                    {"NomeMunic", "pNomeMunicipio", TForma::Texto},
                                    {"InscricaoFederal", "pIncricaoFederal", TForma::Texto},
                                    {"Valor", "pValorContabil"}};
// A heading row shows nothing but its CFOP; the columns of the note would have no place in section
// 21.
constexpr TColuna kColunasCabecalhoNota[] = {{"CodigoCFOP", "pCFOP", TForma::Texto}};
constexpr TColuna kColunasTotalNota[] = {{"Valor", "pValorContabil"}};
constexpr TColuna kColunasMunicipio[] = {
    {"NomeMunic", "pNomeMunicipio", TForma::Texto}, {"Classificacao", "pClassificacao", TForma::Texto}, {"Valor", "pValorContabil"}};
constexpr TColuna kColunasClassificacao[] = {{"Classificacao", "pClassificacao", TForma::Texto}, {"Valor", "pValorContabil"}};
constexpr TColuna kColunasOperacao[] = {
    {"Classif", "pClassificacao", TForma::Texto}, {"Descricao", "pDescricaoOperacao", TForma::Texto}, {"Valor", "pValorContabil"}};
constexpr TColuna kColunasCabecalhoOperacao[] = {{"Descricao", "pDescricaoOperacao", TForma::Texto}};
// Has no amounts, and its entry in kListas is the one that doesn't set OmiteZerados.
constexpr TColuna kColunasExportacao[] = {{"NumeroRegistro", "pNumeroRegistro", TForma::Texto}};

// How the rows of a kind print. Those of other kinds don't.
struct TTipoLinha {
  // Compared with TipoRegistro of the row.
  int Tipo;
  int Secao;
  std::span<const TColuna> Colunas;
};
// The row section and columns in Bloco apply as they are when Tipos is empty. Otherwise the entry
// that matches the row replaces them.
struct TLista {
  TBloco Bloco;
  std::span<const TTipoLinha> Tipos = {};  // none where all rows are alike
};

// Headings and subtotals aren't listed, so rows of kinds 1 and 2 don't print in the lists that use
// this set.
constexpr TTipoLinha kTiposCFOP[] = {{Detalhe, 12, kColunasCFOP}, {Total, 13, kColunasCFOP}};
constexpr TTipoLinha kTiposEntradaUF[] = {{Detalhe, 15, kColunasEntradaUF}, {Total, 16, kColunasEntradaUF}};
constexpr TTipoLinha kTiposSaidaUF[] = {{Detalhe, 18, kColunasSaidaUF}, {Total, 19, kColunasSaidaUF}};
constexpr TTipoLinha kTiposNota[] = {{Titulo, 21, kColunasCabecalhoNota}, {Detalhe, 22, kColunasNota}, {Total, 23, kColunasTotalNota}};
constexpr TTipoLinha kTiposMunicipio[] = {{Detalhe, 28, kColunasMunicipio}, {Total, 29, kColunasMunicipio}};
// Subtotals and details print alike, in section 26 with the same columns. Kind 4 isn't listed, so
// such rows are left out here.
constexpr TTipoLinha kTiposOperacao[] = {{Titulo, 25, kColunasCabecalhoOperacao}, {Subtotal, 26, kColunasOperacao}, {Detalhe, 26, kColunasOperacao}};

// The kind comes first, which puts the details (3) before the totals (4), and each of them in
// order of CFOP.
constexpr const char* kPorCFOP = "TipoRegistro;CodigoCFOP";
// The order here is the order on paper, and IniciarEstab relies on it to find the list that prints
// first.
constexpr TLista kListas[] = {
    {{"cdsEntrada", "RESUMO POR CFOPs - ENTRADAS", 11, 12, kColunasCFOP, {.OmiteZerados = true}}, kTiposCFOP},
    {{"cdsSaida", "RESUMO POR CFOPs - SAÍDAS", 11, 12, kColunasCFOP, {.Ordem = kPorCFOP, .OmiteZerados = true}}, kTiposCFOP},
    {{"cdsEntInter", "ENTRADAS INTERESTADUAIS", 14, 15, kColunasEntradaUF, {.Ordem = kPorCFOP, .OmiteZerados = true}}, kTiposEntradaUF},
    {{"cdsSaiInter", "SAÍDAS INTERESTADUAIS", 17, 18, kColunasSaidaUF, {.Ordem = kPorCFOP, .OmiteZerados = true}}, kTiposSaidaUF},
    {{"cdsZonaFranca", "SAÍDAS PARA ZFM/ALC", 20, 22, kColunasNota, {.OmiteZerados = true}}, kTiposNota},
    {{"cdsDIPAMB1", "DIPAM-B - CÓDIGO 1", 27, 28, kColunasMunicipio, {.OmiteZerados = true}}, kTiposMunicipio},
    {{"cdsDIPAMB2", "DIPAM-B - CÓDIGO 2", 27, 28, kColunasMunicipio, {.OmiteZerados = true}}, kTiposMunicipio},
    {{"cdsDIPAMB3", "DIPAM-B - CÓDIGO 3", 30, 31, kColunasClassificacao, {.OmiteZerados = true}}},
    {{"cdsProp", "OPERAÇÕES PRÓPRIAS", 24, 26, kColunasOperacao, {.OmiteZerados = true}}, kTiposOperacao},
    {{"cdsSubstTribut", "SUBSTITUIÇÃO TRIBUTÁRIA", 24, 26, kColunasOperacao, {.OmiteZerados = true}}, kTiposOperacao},
    {{"cdsExportacao", "REGISTRO DE EXPORTAÇÃO", 32, 33, kColunasExportacao}}};

// The lists are data: kListas says what each one holds, and one loop prints them all. Lists that
// mix headings, details and totals in one result have each row adapted by AjustarAoTipo just
// before it prints. Pages go by company and not by establishment, so IniciarEstab first deals with
// continuing on the current page.
class TRptStatementIcmsSP : public TDemonstrativoICMS {
 public:
  explicit TRptStatementIcmsSP(TnrwReport& report)
      : TDemonstrativoICMS(report, {.Provedor = "TkTaxDPGerarICMSSP",
                                    .Secoes = {.Titulo = 10, .ValorTitulo = "pDescricaoCabecalho", .Repeticao = TBlocos::TRepeticao::TituloEColunas},
                                    .Paginas = TPaginas::PorEmpresa}) {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void ImprimirBlocos() override;
  void IniciarEstab();
};

// Turns a row as the block would print it into one of its own kind. Section 0 marks a row that
// doesn't print, and stays if no entry matches. Kind 2 stays at 0 with kTiposCFOP, but gets
// section 26 with kTiposOperacao.
void AjustarAoTipo(const TnClientDataSet& linhas, std::span<const TTipoLinha> tipos, TBlocos::TLinha& linha) {
  linha.Secao = 0;
  for (const TTipoLinha& tipo : tipos)
    if (tipo.Tipo == linhas["TipoRegistro"].AsInteger())
      linha = {.Secao = tipo.Secao, .ComSeguinte = tipo.Tipo == Titulo, .Valores = ValoresDaLinha(linhas, tipo.Colunas)};
}

void TRptStatementIcmsSP::ImprimirBlocos() {
  IniciarEstab();
  for (const TLista& lista : kListas) {
    TnClientDataSet& linhas = Dados(lista.Bloco.Dados);
    Blocos.ImprimirSemEspaco(linhas, lista.Bloco, [&](auto& linha) {
      // Lists without kinds, such as cdsDIPAMB3 and cdsExportacao, keep the line as it came.
      if (!lista.Tipos.empty()) AjustarAoTipo(linhas, lista.Tipos, linha);
    });
  }
}

// The first list may begin with a heading.
void TRptStatementIcmsSP::IniciarEstab() {
  for (const auto& [bloco, tipos] : kListas) {
    const TnClientDataSet& linhas = Dados(bloco.Dados);
    // Empty lists don't print, so the room has to be measured for the first one that has rows.
    if (linhas.IsEmpty()) continue;
    // The test for kinds comes first, so TipoRegistro isn't read from a result that is printed
    // without it.
    const bool com_cabecalho = !tipos.empty() && linhas["TipoRegistro"].AsInteger() == Titulo;
    // Asks for the column titles and one row, or two when the list begins with a heading, which
    // must not be parted from its first detail. For cdsZonaFranca that is section 20 and twice
    // section 22, with the heading measured as a detail row.
    ContinuarPagina(bloco.SecaoTitulos, {bloco.SecaoLinha, com_cabecalho ? 2 : 1});
    // Later lists don't matter here. If all are empty, the loop ends without asking for anything.
    return;
  }
}

ReportClass<TRptStatementIcmsSP> FClassDll;

}  // namespace RptStatementIcmsSP
