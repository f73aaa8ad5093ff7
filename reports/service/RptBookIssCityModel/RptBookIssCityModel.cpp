// ISS book in the layout of one city: for each closed period the movement of the establishment as contributor, with the
// ISS that its customers withheld and the adjustments, and its movement as substitute.
#include "reports/service/RptBookIssCityModel/movements.h"
#include "reports/service/servicebook.h"
#include "reports/shared/columns.h"

namespace RptBookIssCityModel {

constexpr int kDocumento = 12, kTotal = 13, kMedida = 17, kRetida = 18, kTotalAjuste = 19, kTexto = 20, kFimTexto = 21, kReguaAjuste = 22;
constexpr int kTitulosDocumentos[] = {10, 11}, kTitulosRetidas[] = {14, 15, kTexto, 16, 17};

// A period runs through three stages: the exits, what reduces their ISS, and the entries.
// FTemRetida tells ImprimirTitulos which of the two sets of titles a page needs. Amounts reach the
// sections through report values that keep their content from line to line, so ImprimirValores
// clears them before it fills in a line.
class TRptBookIssCityModel : public TLivroServico {
 public:
  explicit TRptBookIssCityModel(TnrwReport& report)
      : TLivroServico(
            report, {.TipoLivro = 21,
                     .PaginaRiscada = {.Secao = kTexto, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kFimTexto, .FimNoTexto = true, .Linhas = 23},
                     .NovoLivro = TNovoLivro::Nunca,
                     .CompletarVerso = false,
                     .TermoDaAtividade = false,
                     .AssinaturasPorTermo = true,
                     .ProgressoPorEstab = false}) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override { FMovimentos.SetListarServico(RepParamBoolean("pListarServico")); }
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override;

  Currency ListarMovimento(const char* subtitulo, const std::vector<TDocumento>& documentos);
  void ImprimirDocumento(const TDocumento& documento) const;
  void ImprimirRetencoes(bool tem_documentos, Currency imposto);
  void ImprimirRetida(const TSaidaRetida& saida, Currency apurado) const;
  void ImprimirAjuste(const TAjuste& ajuste, Currency apurado) const;
  void ImprimirTotalAjuste(const char* titulo, Currency imposto, std::string_view ajustes = {}) const;
  void ImprimirValores(int secao, const TValores& valores) const;
  void LimparValores() const;

  bool FTemRetida = false;  // withheld ISS and adjustments are being printed
  TMovimentos FMovimentos;
};

void TRptBookIssCityModel::ImprimirPeriodo() {
  FTemRetida = false;
  FMovimentos.Executar({FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado.Inicial, FPeriodo.Apurado.Final, FDataInicial});
  const std::vector<TDocumento> saidas = FMovimentos.Saidas();
  // The ISS of the exits goes on to ImprimirRetencoes as the amount to be reduced. That of the
  // entries, below, is only printed.
  const Currency imposto = ListarMovimento("APURAÇÃO DO ISS - CONTRIBUINTE", saidas);
  ImprimirRetencoes(!saidas.empty(), imposto);
  ListarMovimento("APURAÇÃO DO ISS - SUBSTITUTO TRIBUTÁRIO", FMovimentos.Entradas());
}

// The two arrays differ in length, so the cast gives both sides of the choice one type.
void TRptBookIssCityModel::ImprimirTitulos() { RepPrintSections(FTemRetida ? std::span<const int>(kTitulosRetidas) : kTitulosDocumentos); }

// Each movement begins on a page of its own. Returns its ISS. Cancelled documents are listed and count for no total.
Currency TRptBookIssCityModel::ListarMovimento(const char* subtitulo, const std::vector<TDocumento>& documentos) {
  RepParam("pSubtitulo", subtitulo);
  // Documents with an ISS of 50.00 and 30.00 and a cancelled one with 20.00 give a result of
  // 80.00.
  Currency contabil, base, imposto;
  for (const TDocumento& documento : documentos) {
    ImprimirDocumento(documento);
    if (documento.Cancelada) continue;
    contabil += documento.Contabil;
    base += documento.Base;
    imposto += documento.Imposto;
  }
  // A list that holds only cancelled documents is not empty: it ends with totals of zero and not
  // with the notice of a period without movement.
  if (documentos.empty()) {
    ImprimirPeriodoSemMovimentacao();
  } else {
    RepParam("pTotalVlr", Dinheiro(contabil));
    RepParam("pTotalBS", Dinheiro(base));
    RepParam("pTotalISS", Dinheiro(imposto));
    // Outside graphic mode a line of kTexto sets the total off on both sides. It is blank, because
    // printing the last document has cleared pTexto.
    if (!ModoGrafico()) ImprimirSeCouber(kTexto);
    RepPrintSection(kTotal);
    if (!ModoGrafico()) ImprimirSeCouber(kTexto);
  }
  RepEndOfPage(true);
  // Without this, the values of the last document would still be there for the next sections, such
  // as kTexto among the titles of withheld ISS.
  LimparValores();
  return imposto;
}

void TRptBookIssCityModel::ImprimirDocumento(const TDocumento& documento) const {
  // kMedida only measures the space here. The document itself is printed in kDocumento.
  QuebrarSeNaoCouber({{kMedida}});
  ImprimirValores(kDocumento, {{"pData", DateToStr(documento.Data)},
                               {"pEsp", documento.Especie},
                               {"pSerie", documento.Serie},
                               {"pNumeroNF", documento.Numero},
                               {"pCanc", documento.Cancelada ? "Sim" : "Não"},
                               {"pCodContabil", IntToStr(documento.ContaCtbLivro)},
                               {"pCfps", documento.CFOP},
                               {"pCST", documento.CST},
                               {"pValorContabil", Dinheiro(documento.Contabil)},
                               {"pBaseCalculo", Dinheiro(documento.Base)},
                               {"pAliquota", Dinheiro(documento.Aliquota)},
                               {"pValorISS", Dinheiro(documento.Imposto)}});
}

// What reduces the ISS of the documents, and what is due. Without documents of its own, a period has no tax that
// withheld ISS could reduce.
void TRptBookIssCityModel::ImprimirRetencoes(bool tem_documentos, Currency imposto) {
  const std::vector<TSaidaRetida> retidas = FMovimentos.SaidasRetidas();
  const std::vector<TAjuste> ajustes = FMovimentos.Ajustes();
  // With neither kind of row the period gets no page for them, and the titles stay those of the
  // documents.
  if (retidas.empty() && ajustes.empty()) return;
  // Set before the first line, as that line may open a page and so call for the titles.
  // ListarMovimento has already ended the page of the exits.
  FTemRetida = true;
  Currency retido, ajustado;
  for (const TSaidaRetida& saida : retidas) {
    // Each line shows the whole ISS of the documents, not what the lines before it have left.
    ImprimirRetida(saida, imposto);
    retido += saida.Valor;
  }
  for (const TAjuste& ajuste : ajustes) {
    ImprimirAjuste(ajuste, imposto);
    ajustado += ajuste.Valor;
  }
  // Adjustments alone still get their totals, reckoned from a tax of zero. Withheld ISS without
  // documents is listed, but gets none, even with adjustments beside it.
  if (tem_documentos || retidas.empty()) {
    // Asks for room for both totals at once, and for the rule only where one is printed, so that a
    // page break doesn't part them.
    QuebrarSeNaoCouber({{kReguaAjuste, !ModoGrafico()}, {kTotalAjuste, 2}});
    if (!ModoGrafico()) ImprimirSeCouber(kReguaAjuste);
    ImprimirTotalAjuste("Total dos Ajustes", retido, Dinheiro(ajustado));
    // An ISS of 1000.00 with 200.00 withheld and adjustments of 50.00 leaves 750.00. The result
    // may fall below zero: adjustments of 50.00 without documents give -50.00.
    ImprimirTotalAjuste("Total do ISS Devido", imposto - retido - ajustado);
    if (!ModoGrafico()) ImprimirSeCouber(kReguaAjuste);
  }
  RepEndOfPage(true);
  LimparValores();
  // Reset once the page has ended, because the entries that follow need the titles of documents
  // again.
  FTemRetida = false;
}

void TRptBookIssCityModel::ImprimirRetida(const TSaidaRetida& saida, Currency apurado) const {
  const std::string valor = Dinheiro(saida.Valor);
  ImprimirValores(kRetida, {{"pEsp", saida.Especie},
                            {"pSerie", saida.Serie},
                            {"pNumeroNF", saida.Numero},
                            {"pCfps", saida.CFOP},
                            {"pCST", saida.CST},
                            {"pBs", Dinheiro(saida.Base)},
                            {"pValorRet", valor},
                            {"pValorISS", valor},
                            {"pVlrAp", Dinheiro(apurado)}});
}

// Adjustments share the section of withheld ISS. Their amount goes to pVlrComp, while the base and
// the withheld amount stay blank.
void TRptBookIssCityModel::ImprimirAjuste(const TAjuste& ajuste, Currency apurado) const {
  ImprimirValores(kRetida, {{"pEsp", ajuste.Especie},
                            {"pSerie", ajuste.Serie},
                            {"pNumeroNF", ajuste.Numero},
                            {"pCfps", ajuste.CFPS},
                            {"pCST", ajuste.CST},
                            {"pVlrComp", Dinheiro(ajuste.Valor)},
                            {"pVlrAp", Dinheiro(apurado)}});
}

// The default for `ajustes` matters: it blanks pTotalGeralComp for the tax due, which would else
// repeat the sum of the adjustments from the line before.
void TRptBookIssCityModel::ImprimirTotalAjuste(const char* titulo, Currency imposto, std::string_view ajustes) const {
  RepParam("pTotalAjuste", titulo);
  RepParam("pTotalGeralISS", Dinheiro(imposto));
  RepParam("pTotalGeralComp", ajustes);
  RepPrintSection(kTotalAjuste);
}

void TRptBookIssCityModel::ImprimirValores(int secao, const TValores& valores) const {
  // Callers name only the values that they have. Without clearing first, an adjustment would show
  // the pBs and pValorRet of the withheld line above it.
  LimparValores();
  MostrarValores(*this, valores);
  RepPrintSection(secao);
}

// A value added to any kind of line has to be listed here too, or it stays for the lines that
// follow. The totals are not listed, since they are set anew just before their sections print.
void TRptBookIssCityModel::LimparValores() const {
  RepParams({"pData", "pEsp", "pSerie", "pNumeroNF", "pCanc", "pCodContabil", "pCfps", "pCST", "pValorContabil", "pBaseCalculo", "pAliquota"});
  RepParams({"pValorISS", "pBs", "pValorRet", "pVlrAp", "pVlrComp", "pTexto"});
}

ReportClass<TRptBookIssCityModel> FClassDll;

}  // namespace RptBookIssCityModel
