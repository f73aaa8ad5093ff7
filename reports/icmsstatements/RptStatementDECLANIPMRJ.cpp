// Rio de Janeiro's yearly declaration DECLAN-IPM: the value added, by municipality.
#include "reports/shared/columns.h"
#include "reports/shared/statement.h"

namespace RptStatementDECLANIPMRJ {

// Prints a yearly declaration for one establishment at a time, as six quadros in a fixed order.
// kQuadros drives it: an entry ties a dataset to its title, and to the report section and columns
// of its rows. LerParametros derives the final date and base year from the initial date.
// ImprimirEstab then hands each entry to ImprimirQuadro, which walks the dataset from where it
// stands to its end. The numbers and "p" names have to match the sections and parameters of the
// report layout.
constexpr int kAnoBase = 9, kEspaco = 10, kTitulo = 11, kSecaoSubTitulo = 15;

struct TLinha {
  int Secao;
  std::span<const TColuna> Colunas;
};
constexpr TColuna kIdentificacao[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor", TForma::Texto}};
constexpr TColuna kValor[] = {{"Descricao", "pDescricao", TForma::Texto}, {"Valor", "pValor"}};
constexpr TColuna kSubTitulo[] = {{"Descricao", "pSubTitulo", TForma::Texto}};
constexpr TColuna kMunicipio[] = {{"SiglaEstado", "pUF", TForma::Texto},
                                  {"NomeMunic", "pMunicipio", TForma::Texto},
                                  {"Valor", "pValor"},
                                  {"Descricao", "pDescricao", TForma::Texto}};
constexpr TColuna kReceita[] = {{"Descricao", "pMes", TForma::Texto}, {"ReceitaBrutaEstab", "pReceitaEstab"}, {"ReceitaBrutaEmpresa", "pReceitaEmp"}};

struct TQuadro {
  const char* Dados;
  const char* Titulo;
  TLinha Linha;
  std::optional<TLinha> Registro0 = {};  // how rows of TipoRegistro 0 print, where they differ
};
// The order here is the print order. In Quadro B a row of TipoRegistro 0 prints section 15 with a
// subtitle, and another row section 12 with text and amount. Quadro F keeps its columns and
// changes the section alone, from 14 to 16.
constexpr TQuadro kQuadros[] = {
    {"cdsDeclanQuadroA", "Quadro A - Identificação da Declaração", {12, kIdentificacao}},
    {"cdsDeclanQuadroB", "Quadro B - Resumo Geral das Operações e Prestações", {12, kValor}, TLinha{kSecaoSubTitulo, kSubTitulo}},
    {"cdsDeclanQuadroC", "Quadro C - Resumo Específico das Operações com Mercadorias", {12, kValor}, TLinha{kSecaoSubTitulo, kSubTitulo}},
    {"cdsDeclanQuadroD", "Quadro D - Ajuste do Valor Adicionado", {12, kValor}, TLinha{kSecaoSubTitulo, kSubTitulo}},
    {"cdsDeclanQuadroE", "Quadro E - Distribuição do Valor Adicionado por Municípios", {13, kMunicipio}},
    {"cdsDeclanQuadroF", "Quadro F - Receita Bruta Mensal", {14, kReceita}, TLinha{16, kReceita}},
};

class TRptStatementDECLANIPMRJ : public TDemonstrativo {
 public:
  using TDemonstrativo::TDemonstrativo;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarICMSRJDECLAN"; }
  void LerParametros() override;
  void PrepararProvedor() override { FDM->SetParam("pDataInicial", RepParamDate("pDataInicial")); }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEstab() override;
  void ImprimirQuadro(const TQuadro& quadro);
};

// The declaration of a year tells of the year before.
void TRptStatementDECLANIPMRJ::LerParametros() {
  const TDateTime inicial = RepParamDate("pDataInicial");
  // An initial date of 01/05/2024 gives 31/05/2024 here and 2023 as the base year.
  RepParam("pDataFinal", DateToStr(EndOfTheMonth(inicial)));
  RepParam("pAnoBase", YearOf(inicial) - 1);
}

void TRptStatementDECLANIPMRJ::ImprimirEstab() {
  // The base year prints with the first record of the selection, so later establishments do not
  // repeat it.
  if (DataSetSelecao().RecNo() == 1) RepPrintSection(kAnoBase);
  for (const TQuadro& quadro : kQuadros) ImprimirQuadro(quadro);
}

// The title also stands above a quadro without rows.
void TRptStatementDECLANIPMRJ::ImprimirQuadro(const TQuadro& quadro) {
  TnClientDataSet& linhas = Dados(quadro.Dados);
  // This compares addresses: the first element of kQuadros gets no spacer above it. It works
  // because the caller loops by reference; a copy of the entry would get one.
  if (&quadro != kQuadros) ImprimirSeCouber(kEspaco);
  RepParams({"pDescricao", "pValor", "pUF", "pMunicipio", "pMes", "pReceitaEstab", "pReceitaEmp"});
  RepParam("pTitulo", quadro.Titulo);
  if (linhas.IsEmpty()) return RepPrintSection(kTitulo);
  ImprimirComSeguinte(kTitulo);
  ImprimirComSeguinte(kEspaco);
  for (; !linhas.Eof(); linhas.Next()) {
    // Registro0 is tested first, so TipoRegistro is not read for quadros A and E, which have no
    // such layout.
    const TLinha& linha = quadro.Registro0 && linhas["TipoRegistro"].AsInteger() == 0 ? *quadro.Registro0 : quadro.Linha;
    PreencherValores(*this, linhas, linha.Colunas);
    if (linha.Secao == kSecaoSubTitulo) ImprimirComSeguinte(linha.Secao);
    else RepPrintSection(linha.Secao);
  }
  // A title or subtitle may still be waiting for a section to follow it, as when the last row is a
  // subtitle.
  Relatorio().ImprimirPendentes();
}

ReportClass<TRptStatementDECLANIPMRJ> FClassDll;

}  // namespace RptStatementDECLANIPMRJ
