// Register of products, grouped by company and establishment.
#include "platform/platform.h"

namespace RptProduct {

// Prints the selected products in the order they come, with new headings whenever the company or
// establishment changes. Each row is compared with the one before, so rows of one establishment
// must stand together. A handler prints the establishment's head after section 1, for as long as
// ImprimirInterno runs.
class TRptProduct : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.2.0]"; }
  void ImprimirInterno() override;
};

constexpr int kEstabelecimento = 8, kTitulos = 9, kProduto = 10;

void TRptProduct::ImprimirInterno() {
  TnClientDataSet& produtos = DataSetSelecao();
  produtos.First();
  const TScopedEvent cabecalho(Relatorio().OnAfterSection, [this](int secao) {
    if (secao == 1) RepPrintSection(kEstabelecimento);
  });
  RepPrintSection(kTitulos);
  const TField empresa = produtos.FindField("CodigoEmpresa"), estab = produtos.FindField("CodigoEstab");
  while (!produtos.Eof()) {
    RepPrintSection(kProduto);
    Relatorio().CSLShowProgress(produtos);
    // Taken before Next, because both fields read the current row.
    const int ultima_empresa = empresa.AsInteger(), ultimo_estab = estab.AsInteger();
    produtos.Next();
    if (produtos.Eof()) break;
    const bool outra_empresa = empresa.AsInteger() != ultima_empresa;
    // Establishment 1 of company 2 after establishment 1 of company 1 is still a change.
    if (!outra_empresa && estab.AsInteger() == ultimo_estab) continue;
    // A new page brings the head of the establishment with it.
    if (outra_empresa) RepEndOfPage(true);
    else if (!QuebrarSeNaoCouber({{kEstabelecimento}, {kTitulos}, {kProduto}})) RepPrintSection(kEstabelecimento);
    RepPrintSection(kTitulos);
  }
}

ReportClass<TRptProduct> FClassDll;

}  // namespace RptProduct
