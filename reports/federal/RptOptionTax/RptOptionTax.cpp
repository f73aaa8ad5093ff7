// Tax options: what each selected company and its establishments have opted for in one tax, up to a base date. The
// menu entry fixes the tax.
#include "reports/federal/RptOptionTax/taxoptions.h"

namespace RptOptionTax {

constexpr int kTitulo = 8, kDescricao = 9;

// One print walks the selection, loads the options company by company into a single
// TOpcoesImposto, and leaves layout to ImprimirOpcoes. The taxes differ only through the TImposto
// row handed down, so no printing method tests a tax number.
class TRptOptionTax : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.28.0]"; }
  void ImprimirInterno() override;

 private:
  void ImprimirOpcoes(const TImposto& imposto, TOpcoesImposto& opcoes) const;
  std::string TituloDaEmpresa() const;
  void ImprimirTitulo(const std::string& titulo) const;
  void ImprimirDescricao(const TImposto& imposto, const TOpcoesImposto& opcao) const;

  bool FSomenteUltima = false;  // of each company's options
};

void TRptOptionTax::ImprimirInterno() {
  TnClientDataSet& selecao = DataSetSelecao();
  if (selecao.IsEmpty()) return;
  // Without a pModelo the model is 1, which keeps just the last record of each company; another
  // number lists them all.
  FSomenteUltima = RepParamInteger("pModelo", 1) == 1;
  const TDateTime data_base = RepParamDate("pDataBase");
  if (!data_base) throw Exception("Data Inválida!");
  const int tipo = RepParamInteger("pTipoImposto");
  if (tipo == 0) throw Exception("Tipo imposto não informado internamente.");
  // A missing tax number is an error above, whereas a number that has no row in the table ends the
  // print with nothing printed.
  const TImposto* imposto = EncontrarImposto(tipo);
  if (!imposto) return;

  // One object serves the whole selection: tax, date and filters are set once here, and Carregar
  // changes only the company.
  TOpcoesImposto opcoes(tipo, data_base);
  if (tipo == kICMS) opcoes.SetFiltro("pEstado", Trim(RepParam("pEstado")));
  if (tipo == kECF) opcoes.SetFiltro("pFormaTributacao", RepParamInteger("pFormaTributacao"));
  if (tipo == kEFD) opcoes.SetFiltro("pIncidenciaTributaria", RepParamInteger("pIncidenciaTributaria"));
  // The description shows a text under the name of the user's choice, which the next print asks for again.
  const TScopedValores escolha(*this, {"pFormaTributacao"});
  std::set<int> listadas;  // companies, whose options are those of all their establishments
  for (selecao.First(); !selecao.Eof(); selecao.Next()) {
    const int empresa = selecao["CODIGOEMPRESA"].AsInteger();
    // A company may stand on several rows of the selection. If company 5 comes twice, insert
    // refuses the second and its options aren't printed again, but the progress below still counts
    // the row.
    if (listadas.insert(empresa).second) {
      opcoes.Carregar(empresa);
      ImprimirOpcoes(*imposto, opcoes);
    }
    Relatorio().CSLShowProgress(selecao);
  }
}

void TRptOptionTax::ImprimirOpcoes(const TImposto& imposto, TOpcoesImposto& opcoes) const {
  TnClientDataSet& registros = opcoes.Registros();
  if (registros.IsEmpty()) return;
  std::optional<int> titulo;  // the establishment under whose title the lines stand; 0 for the company
  if (FSomenteUltima) registros.Last();
  else registros.First();
  // Eof is tested after the body so that the record reached by Last is printed too; Next then
  // finds nothing after it and the loop ends.
  do {
    // Leaves before the title is printed, so a company whose last option isn't an opting one takes
    // no space in the report.
    if (FSomenteUltima && !imposto.PorEstabelecimento && !opcoes.Optante()) return;
    const int estab = imposto.PorEstabelecimento ? registros["CODIGOESTAB"].AsInteger() : 0;
    // An empty optional differs from every number, so the first record always gets a title.
    // Records of establishments 1, 1, 2 give two titles, which relies on the records of one
    // establishment standing together.
    if (titulo != estab) {
      // Tests whether a title was printed, not whether its number is zero.
      if (titulo) ImprimirEmBranco(kTitulo, {"RTexto"});
      ImprimirTitulo(imposto.PorEstabelecimento ? "Empresa: " + DataSetSelecao()["CODIGOEMPRESA"].AsString() + opcoes.TituloEstab()
                                                : TituloDaEmpresa());
      titulo = estab;
    }
    // An establishment that doesn't opt shows its title alone, while a company gets a line that
    // says "Não".
    if (opcoes.Optante() || !imposto.PorEstabelecimento) ImprimirDescricao(imposto, opcoes);
    registros.Next();
  } while (!registros.Eof());
  ImprimirEmBranco(kTitulo, {"RTexto"});
}

std::string TRptOptionTax::TituloDaEmpresa() const {
  const TnClientDataSet& selecao = DataSetSelecao();
  return Format("Empresa: %.4d  %s, %s", {selecao["CODIGOEMPRESA"].AsInteger(), selecao["NomeEmpresa"].AsString(),
                                          FormatarInscrFederal(selecao["TipoInscr"], selecao["InscrFederal"])});
}

void TRptOptionTax::ImprimirTitulo(const std::string& titulo) const {
  // Title and first description are measured together, so that a title isn't left alone at the
  // foot of a page.
  QuebrarSeNaoCouber({{kTitulo}, {kDescricao}});
  RepParam("RTexto", titulo);
  RepPrintSection(kTitulo);
}

void TRptOptionTax::ImprimirDescricao(const TImposto& imposto, const TOpcoesImposto& opcao) const {
  RepParam("ROpcao", opcao.Optante() ? "Sim" : "Não");
  RepParam("RDataOpcao", opcao.Texto("DATAOPCAO"));
  const bool descreve = opcao.Optante() || imposto.SempreDescreve;
  // Values are blanked rather than skipped, or the line would show those of the option printed
  // before it.
  for (const auto& [nome, texto] : imposto.Valores) RepParam(nome, descreve ? texto(opcao) : "");
  RepPrintSection(kDescricao);
}

ReportClass<TRptOptionTax> FClassDll;

}  // namespace RptOptionTax
