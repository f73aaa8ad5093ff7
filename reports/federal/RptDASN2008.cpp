// Annual declaration of the Simples Nacional (DASN, since 2012 DEFIS): the taxpayer, the company's figures, those of each
// establishment, and the months.
#include "reports/federal/simplesaccess.h"
#include "reports/shared/columns.h"
#include "reports/shared/companywalk.h"

namespace RptDASN2008 {

// Prints one declaration per company from the results that the provider TkTaxDPGerarDASN computes.
// The constructor sorts and links those results once; ImprimirEmpresa then sets the company, runs
// the provider and prints chapter by chapter. Printing methods first fill report values such as
// rIdCampo and rVlCampo and then ask for a section, so the values must be set before that call.
// Headings go through ImprimirComSeguinte and wait for what follows, while plain lines print at
// once. The loops over cdsEstabs and cdsQuadro04 also move the cursor that the linked results
// follow, so they decide which rows the inner tables show.
constexpr int kTexto = 9, kCampo = 10, kLinha = 11, kMunicipio = 12, kMes = 13, kSeparador = 14;

// Where a result of the provider has what prints. Many of its columns are known by their places alone.
struct TColunas {
  // Places as Fields takes them, counted from 0.
  int Descricao, Valor;
  // At -1 there is no such column, and a row without description prints like any other, with its
  // value.
  int Grupo = -1;       // a text for the rows that have no description
  // Whoever sets this must call ImprimirPendentes after the table, as ImprimirResumo does.
  bool Juntas = false;  // the lines wait, and stand on one page with what is above them
};

// The figures of an establishment. Those without rows are left out with their title.
struct TQuadroEstab {
  const char *Dados, *Titulo;
};
constexpr TQuadroEstab kPorEstado[] = {{"cdsQuadro0301", "Total de entradas interestaduais por UF"},
                                       {"cdsQuadro0302", "Total de saídas interestaduais por UF"}};
constexpr TQuadroEstab kPorMunicipio[] = {
    {"cdsQuadro0303", "Valor de ISS retido na fonte no ano-calendario, por Município"},
    {"cdsQuadro0304", "Prestação de serviços de transporte de cargas interestadual e/ou intermunicipal com e sem substituição tributária"},
    {"cdsQuadro0305", "Aquisição de mercadorias de produtores rurais não equiparados a comerciantes ou a industrias"}};

class TRptDASN2008 : public TPercursoEmpresas {
 public:
  explicit TRptDASN2008(TnrwReport& report);
  std::string Versao() const override { return "[versao: 1.1.40.0]"; }

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .CodigoEstab = "1"}; }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }
  // The provider receives a company and a period but no establishment, so a single run already
  // covers all of them.
  bool UmaVezPorEmpresa() const override { return true; }
  void ImprimirEmpresa() override;

  void ImprimirIdentificacao();
  void ImprimirSocios();
  void ImprimirEstabelecimentos();
  void ImprimirQuadrosEstab();
  void ImprimirResumo();

  void ImprimirCapitulo(std::string_view titulo) const;
  void ImprimirSubtitulo(std::string_view titulo) const;
  void ImprimirTitulo(std::string_view titulo) const;
  // Titles, which belong to what prints next, as the blank lines under them do. Those above them begin no page.
  void ImprimirTexto(std::string_view texto) const;
  void ImprimirLinhaEmBranco() const { ImprimirEmBranco(kTexto, {"rIdCampo"}); }
  void ImprimirCabecalho(std::string_view rotulo, std::string_view valor, int secao = kCampo) const;
  void ImprimirCampo(std::string_view rotulo, std::string_view valor) const;
  void ImprimirLinha(std::string_view descricao, std::string_view valor) const;
  void ImprimirQuadro(TnClientDataSet& dados, const TColunas& colunas) const;
  void ImprimirMunicipios(TnClientDataSet& dados) const;
  void MostrarLinhaValores(const std::array<std::string, 3>& valores, std::string_view id) const;

  TnClientDataSet& Dados(std::string_view nome) { return FDM.FindComponent(nome); }
  // In this order. With a master, only the rows that belong to its current one.
  void Ordenar(std::string_view nome, std::string_view ordem, const TnClientDataSet* mestre = nullptr);

  // Must stay above the two references below: members are initialised in the order of their
  // declaration, and Dados reads FDM.
  TnDMPowerParam FDM{"TkTaxDPGerarDASN"};
  TnClientDataSet &cdsEstabs = Dados("cdsEstabs"), &cdsMeses = Dados("cdsQuadro04");
};

TRptDASN2008::TRptDASN2008(TnrwReport& report) : TPercursoEmpresas(report) {
  Ordenar("cdsQuadro02", "CodigoOperacaoFis");
  Ordenar("cdsQuadro0201", "InscrFederal");
  Ordenar("cdsQuadro0202", "CodigoSoc");
  Ordenar("cdsEstabs", "CodigoEstab");
  // From here on, results linked to cdsEstabs show just the rows of the establishment on which its
  // cursor stands.
  Ordenar("cdsQuadro03", "CodigoEstab;CodigoOperacao", &cdsEstabs);
  for (const TQuadroEstab& quadro : kPorEstado) Ordenar(quadro.Dados, "CodigoEstab;SiglaEstado", &cdsEstabs);
  for (const TQuadroEstab& quadro : kPorMunicipio) Ordenar(quadro.Dados, "CodigoEstab;SiglaEstado;CodigoMunicipio", &cdsEstabs);
  Ordenar("cdsQuadro04", "Competencia");
  Ordenar("cdsQuadro0401", "Competencia;SiglaEstado;CodigoMunicipio", &cdsMeses);
}

void TRptDASN2008::Ordenar(std::string_view nome, std::string_view ordem, const TnClientDataSet* mestre) {
  TnClientDataSet& dados = Dados(nome);
  dados.SetIndexFieldNames(ordem);
  // The linking field is the first of the order: "CodigoEstab;SiglaEstado" gives "CodigoEstab".
  // Without a semicolon find returns npos and the whole text is taken. An order for a linked
  // result must therefore begin with the field it shares with its master.
  if (mestre) dados.SetMaster(*mestre, ordem.substr(0, ordem.find(';')));
}

void TRptDASN2008::LerParametros() {
  LerPeriodoCompleto("A data inicial deve ser inferior a data final.");
  // The period holds for the whole report; the company code is added in ImprimirEmpresa before
  // each run.
  FDM.SetParam("pDataInicial", FDataInicial);
  FDM.SetParam("pDataFinal", FDataFinal);
  // The end date decides the name: 31/12/2011 still gives DASN, 01/01/2012 gives DEFIS.
  RepParam("rTitulo", FDataFinal > EncodeDate(2011, 12, 31) ? "Declaração De Informações Socioeconômicas e Fiscais - DEFIS"
                                                            : "Declaração Anual do Simples Nacional - DASN");
}

void TRptDASN2008::ImprimirEmpresa() {
  // The order by travels inside the condition, so that the establishment with the lowest code
  // comes first and supplies the registration.
  RepParam("pInscrEstadual",
           PegarValorCampo("ESTAB", "INSCRESTAD", "CODIGOEMPRESA = " + ValorParaSQL(FCodigoEmpresa) + " order by CODIGOESTAB").AsString());
  // Has to precede Executar, or the results would be those of the company before.
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.Executar();
  MostrarAcessoSimples(*this, FCodigoEmpresa, FDM);

  ImprimirTitulo("1. Identificação do Contribuinte");
  ImprimirIdentificacao();
  ImprimirCapitulo("2. Informações Econômico-Fiscais da Pessoa Jurídica");
  ImprimirQuadro(Dados("cdsQuadro02"), {.Descricao = 1, .Valor = 2});
  ImprimirSubtitulo("2.1 Receita proveniente de exportação por meio de comercial exportadora");
  ImprimirQuadro(Dados("cdsQuadro0201"), {.Descricao = 0, .Valor = 1});
  ImprimirSubtitulo("2.2 Identificação e Rendimento dos Socios");
  ImprimirSocios();
  ImprimirCapitulo("3. Informações Econômicas e Fiscais dos Estabelecimentos");
  ImprimirEstabelecimentos();
  ImprimirCapitulo("4. Resumo da Declaração");
  ImprimirResumo();
}

// --- The company ---

void TRptDASN2008::ImprimirIdentificacao() {
  const TnClientDataSet& empresa = Dados("cdsIdentificacao");
  // With no row the labels still print, with blank values, instead of reading a column of an empty
  // result.
  const auto texto = [&](int coluna) { return empresa.IsEmpty() ? "" : TextoDaColuna(empresa.Fields(coluna), TForma::Texto); };
  ImprimirCampo("CNPJ Matriz:", texto(2));
  ImprimirCampo("Nome Empresarial:", texto(1));
  ImprimirLinhaEmBranco();
  ImprimirCampo("Data Abertura da Matriz:", texto(3));
  ImprimirCampo("Período de Opção:", texto(4));
  ImprimirSubtitulo("1.1 CNPJ das Filiais Presentes nesta Declaração");
  // Leaves the cursor at the end, which is why ImprimirEstabelecimentos starts again with First.
  for (cdsEstabs.First(); !cdsEstabs.Eof(); cdsEstabs.Next()) ImprimirCampo("Estabelecimento:", cdsEstabs.Fields(2).AsString());
}

// The lines of a partner stand on one page.
void TRptDASN2008::ImprimirSocios() {
  TnClientDataSet& socios = Dados("cdsQuadro0202");
  // An empty optional differs from every number, so the first row opens a partner even if its code
  // is 0.
  std::optional<int> anterior;
  for (socios.First(); !socios.Eof(); socios.Next()) {
    const int codigo = socios.Fields(0).AsInteger();
    // Works only while the rows of one partner are adjacent, which the order by CodigoSoc is for.
    // Codes 1, 1, 2 give a heading with two lines, then a heading with one.
    if (codigo != anterior) {
      if (anterior) {
        // Releases the lines of the partner before, so that they are not kept together with those
        // of the next.
        Relatorio().ImprimirPendentes();
        ImprimirLinhaEmBranco();
      }
      ImprimirCabecalho("CPF do sócio:", socios.Fields(1).AsString());
      ImprimirCabecalho("Nome:", socios.Fields(2).AsString());
      anterior = codigo;
    }
    // Uses the heading method for an ordinary line because it makes the line wait with the
    // partner's name.
    ImprimirCabecalho(socios.Fields(4).AsString(), Dinheiro(socios.Fields(5).AsFloat()), kLinha);
  }
  // No change of code follows the last partner, so its lines are released here.
  if (anterior) Relatorio().ImprimirPendentes();
}

// --- The establishments ---

void TRptDASN2008::ImprimirEstabelecimentos() {
  for (cdsEstabs.First(); !cdsEstabs.Eof(); cdsEstabs.Next()) {
    // Only between establishments: RecNo is 1 on the first.
    if (cdsEstabs.RecNo() > 1) ImprimirSeCouber(kSeparador);
    ImprimirCabecalho("Estabelecimento:", cdsEstabs.Fields(2).AsString());
    ImprimirTexto("");
    ImprimirQuadrosEstab();
  }
}

void TRptDASN2008::ImprimirQuadrosEstab() {
  ImprimirQuadro(Dados("cdsQuadro03"), {.Descricao = 2, .Valor = 3});
  for (const auto& [nome, titulo] : kPorEstado) {
    TnClientDataSet& dados = Dados(nome);
    // The result is linked to cdsEstabs, so empty means no rows for this establishment, not for
    // the company.
    if (dados.IsEmpty()) continue;
    ImprimirLinhaEmBranco();
    // The empty text replaces the rVlCampo of an earlier line, which would otherwise stand beside
    // the title.
    ImprimirCabecalho(titulo, "");
    ImprimirQuadro(dados, {.Descricao = 1, .Valor = 2});
  }
  for (const auto& [nome, titulo] : kPorMunicipio) {
    TnClientDataSet& dados = Dados(nome);
    if (dados.IsEmpty()) continue;
    ImprimirSubtitulo(titulo);
    ImprimirMunicipios(dados);
  }
}

// --- The months ---

// A month stands on one page with its activities.
void TRptDASN2008::ImprimirResumo() {
  // Copy counts from 1: from "01/05/2008" it takes "05/2008".
  constexpr int kPosicaoMes = 4, kTamanhoMes = 7;  // mm/yyyy within dd/mm/yyyy
  for (cdsMeses.First(); !cdsMeses.Eof(); cdsMeses.Next()) {
    if (cdsMeses.RecNo() > 1) ImprimirLinhaEmBranco();
    const auto valor = [&](int coluna) { return Dinheiro(cdsMeses.Fields(coluna).AsFloat()); };
    // Two rows of the same section: first the column titles with the month, then the amounts below
    // them.
    MostrarLinhaValores({"Receita Bruta Auferida", "Valor Devido do Principal", "Total de DAS Pagos"},
                        "PA - " + Copy(cdsMeses.Fields(0).AsString(), kPosicaoMes, kTamanhoMes));
    ImprimirComSeguinte(kMes);
    // The empty id removes the month left in rIdCampo by the row of titles.
    MostrarLinhaValores({valor(1), valor(2), valor(3)}, "");
    ImprimirComSeguinte(kMes);
    // Linked by Competencia, so only the activities of this month appear. Where column 5 is null,
    // column 3 prints as a heading without a value.
    ImprimirQuadro(Dados("cdsQuadro0401"), {.Descricao = 5, .Valor = 6, .Grupo = 3, .Juntas = true});
    // Everything in the month has only been waiting until now; without this it would run on into
    // the next month.
    Relatorio().ImprimirPendentes();
  }
}

// --- Titles and lines ---

void TRptDASN2008::ImprimirCapitulo(std::string_view titulo) const {
  // Left out where it does not fit, so a separator never opens a page.
  ImprimirSeCouber(kSeparador);
  ImprimirTitulo(titulo);
}

void TRptDASN2008::ImprimirSubtitulo(std::string_view titulo) const {
  ImprimirLinhaEmBranco();
  ImprimirTitulo(titulo);
}

void TRptDASN2008::ImprimirTitulo(std::string_view titulo) const {
  ImprimirTexto(titulo);
  ImprimirTexto("");
}

void TRptDASN2008::ImprimirTexto(std::string_view texto) const {
  RepParam("rIdCampo", texto);
  ImprimirComSeguinte(kTexto);
}

// Prints nothing by itself for good: a later printed line or ImprimirPendentes must follow.
void TRptDASN2008::ImprimirCabecalho(std::string_view rotulo, std::string_view valor, int secao) const {
  RepParam("rIdCampo", rotulo);
  RepParam("rVlCampo", valor);
  ImprimirComSeguinte(secao);
}

void TRptDASN2008::ImprimirCampo(std::string_view rotulo, std::string_view valor) const {
  RepParam("rIdCampo", rotulo);
  RepParam("rVlCampo", valor);
  RepPrintSection(kCampo);
}

void TRptDASN2008::ImprimirLinha(std::string_view descricao, std::string_view valor) const {
  RepParam("rIdCampo", descricao);
  RepParam("rVlCampo", valor);
  RepPrintSection(kLinha);
}

// The field's type picks the format: fractional and currency types go through Dinheiro, whole
// numbers get thousands separators and no decimals, and other types keep their own text.
std::string TextoDoValor(const TField& valor) {
  switch (valor.DataType()) {
    case ftFloat:
    case ftCurrency: return Dinheiro(valor.AsFloat());
    case ftSmallint:
    case ftInteger:
    case ftLargeint: return FormatFloat("#,##0", valor.AsFloat());
    default: return valor.AsString();
  }
}

void TRptDASN2008::ImprimirQuadro(TnClientDataSet& dados, const TColunas& colunas) const {
  for (dados.First(); !dados.Eof(); dados.Next()) {
    const TField descricao = dados.Fields(colunas.Descricao);
    // Both conditions are needed: a null description marks a group only in tables that name a
    // column for its text.
    const bool grupo = colunas.Grupo >= 0 && descricao.IsNull();
    const std::string texto = (grupo ? dados.Fields(colunas.Grupo) : descricao).AsString();
    const std::string valor = grupo ? "" : TextoDoValor(dados.Fields(colunas.Valor));
    // A group's heading waits for its first line even when the table's other lines print at once.
    if (grupo || colunas.Juntas) ImprimirCabecalho(texto, valor, kLinha);
    else ImprimirLinha(texto, valor);
  }
}

// Reads its columns by name, unlike ImprimirQuadro, so these results must have SiglaEstado,
// NomeMunicipio and Valor.
void TRptDASN2008::ImprimirMunicipios(TnClientDataSet& dados) const {
  for (dados.First(); !dados.Eof(); dados.Next()) {
    RepParam("rIdCampo", dados["SiglaEstado"].AsString());
    RepParam("rDsCampo", dados["NomeMunicipio"].AsString());
    RepParam("rVlCampo", Dinheiro(dados["Valor"].AsFloat()));
    RepPrintSection(kMunicipio);
  }
}

// Only fills rVlCampo1 to rVlCampo3 and rIdCampo; the caller prints the section afterwards.
void TRptDASN2008::MostrarLinhaValores(const std::array<std::string, 3>& valores, std::string_view id) const {
  for (std::size_t i = 0; i < valores.size(); ++i) RepParam("rVlCampo" + std::to_string(i + 1), valores[i]);
  RepParam("rIdCampo", id);
}

ReportClass<TRptDASN2008> FClassDll;

}  // namespace RptDASN2008
