// Register of services taken: the entries of each closed period that carry ISS, and those from which the
// establishment withheld it.
#include "reports/service/servicebook.h"
#include "reports/service/withheldiss.h"
#include "reports/shared/columns.h"

namespace RptBookServiceTaken {

constexpr int kTitulos = 9, kLinha = 10, kFimLinha = 11, kTexto = 12, kTituloObservacoes = 13, kEmitente = 14, kRegua = 15, kFimCaixa = 17;

// Dataset column, report value and form of display. Both queries must deliver each column named
// here, since the two blocks print through the same code.
constexpr TColuna kDocumento[] = {
    {"CONTACTBLIVRO", "pContaCtbLivro", TForma::Texto}, {"ESPECIENF", "pEspecieNF", TForma::Texto}, {"SERIENF", "pSerieNF", TForma::Texto},
    {"DATAEMISSAO", "pEmisao", TForma::Texto},          {"SIGLAESTADO", "pUF", TForma::Texto},      {"ALIQIMPOSTO", "pAliqImposto"}};
// Besides being shown and emptied like the columns above, these are summed for the total. The
// accounting value has a form that can stay blank, because it may be null on the later lines of a
// document.
constexpr TColuna kValores[] = {{"VALORCONTABIL", "pValorContabil", TForma::ValorOuVazio},
                                {"BASEIMPOSTO", "pBaseCalculo"},
                                {"VALORIMPOSTO", "pValorImposto"},
                                {"ISENTASIMPOSTO", "pIsentas"},
                                {"OUTRASIMPOSTO", "pOutras"}};

// Prints for each period the ISS lines of the entries, then the withheld entries if they are
// wanted, and last the observations. The two blocks differ in their query and heading only;
// ImprimirEntradas takes either one, which is why the queries give their columns the same names.
// Report values keep their content from one section to the next, so the printing methods empty
// what they have set.
class TRptBookServiceTaken : public TLivroServico {
 public:
  explicit TRptBookServiceTaken(TnrwReport& report)
      : TLivroServico(report,
                      {.TipoLivro = 22,
                       .PaginaRiscada = {.Secao = kTexto, .Rotulo = "etiTexto", .Valor = "pTexto", .Fim = kFimCaixa, .Linhas = 23},
                       .CortarFim = true,
                       .AssinaturasPorTermo = true},
                      kTexto) {}
  std::string Versao() const override { return "[versao: 1.1.31.0]"; }

 private:
  void LerParametros() override;
  void IniciarEstab() override;
  bool IniciarPeriodo() override;
  void ImprimirPeriodo() override;
  void ImprimirTitulos() override { RepPrintSection(kTitulos); }

  void Carregar(TConsulta& entradas) const;
  void CompletarContabil();
  void ImprimirEntradas(TConsulta& entradas, const char* movimento);
  void ImprimirDocumento(const TnClientDataSet& entrada);
  void ImprimirTotal(const TSomaColunas& total);
  void LimparValores() const;

  bool FListarRetidos = false, FImprimirDadosEmitente = false;
  bool FTemValor = false;  // the establishment has had a document

  // One row for each fiscal line of ISS.
  TConsulta curEntradas{
      "select R.DATALCTOFIS, R.NUMERONF, R.ESPECIENF, R.SERIENF, R.CHAVELCTOFISENT, R.DATAEMISSAO, R.CODIGOPESSOA,"
      " C.VALORCONTABILIMPOSTO as VALORCONTABIL, R.VALORCONTABIL as VALORDOCUMENTO, P.NOMEPESSOA, P.SIGLAESTADO,"
      " P.INSCRFEDERAL, C.CODIGOCFOP, C.BASECALCULOIMPOSTO as BASEIMPOSTO, C.ALIQIMPOSTO, C.VALORIMPOSTO, C.ISENTASIMPOSTO, C.OUTRASIMPOSTO,"
      " H.CONTACTBLIVRO from LCTOFISENT R"
      " join LCTOFISENTCFOP C on C.CODIGOEMPRESA = R.CODIGOEMPRESA and C.CODIGOESTAB = R.CODIGOESTAB and C.CHAVELCTOFISENT = R.CHAVELCTOFISENT"
      " left join CFOP H on H.CODIGOEMPRESA = R.CODIGOEMPRESA and H.CODIGOESTAB = R.CODIGOESTAB and H.CODIGOCFOP = C.CODIGOCFOP"
      " left join PESSOA P on P.CODIGOPESSOA = R.CODIGOPESSOA"
      " where R.CODIGOEMPRESA = :CodigoEmpresa and R.CODIGOESTAB = :CodigoEstab and R.DATALCTOFIS between :DataInicial and :DataFinal"
      " and C.TIPOIMPOSTO in (2, 3) and R.CDMODELO is distinct from '98'",
      "DATALCTOFIS;NUMERONF;ESPECIENF;SERIENF;CHAVELCTOFISENT;CODIGOCFOP;ALIQIMPOSTO", "ALIQIMPOSTO"};
  // Zeros stand in for the exempt and other amounts, so that the columns match those of
  // curEntradas. The condition leaves out rows whose base is zero or null.
  TConsulta curEntradasRet{
      SelecionarEntradasRetidas(
          "R.DATALCTOFIS, R.NUMERONF, R.ESPECIENF, R.SERIENF, R.DATAEMISSAO, R.CODIGOPESSOA, R.VALORCONTABIL, P.NOMEPESSOA, P.SIGLAESTADO,"
          " P.INSCRFEDERAL, R.CODIGOCFOP, R.BASECALCULOISSQN as BASEIMPOSTO, R.ALIQISSQN as ALIQIMPOSTO, R.VALORISSQN as VALORIMPOSTO,"
          " 0 as ISENTASIMPOSTO, 0 as OUTRASIMPOSTO, C.CONTACTBLIVRO",
          "R.BASECALCULOISSQN <> 0"),
      "DATALCTOFIS;NUMERONF;ESPECIENF;SERIENF"};
};

void TRptBookServiceTaken::LerParametros() {
  // Here 1 turns the withheld block off, and another number prints it.
  FListarRetidos = StrToInt(RepParam("pListarRetidos")) != 1;
  FImprimirDadosEmitente = RepParamBoolean("pImprimirDadosEmitente");
}

void TRptBookServiceTaken::IniciarEstab() {
  TLivroServico::IniciarEstab();
  // Reset by establishment and not by period: after a January with documents, a February without
  // them still prints its observations.
  FTemValor = false;
}

// The last period ends at the latest with the report's range.
bool TRptBookServiceTaken::IniciarPeriodo() {
  RepParam("pDataPeriodoFim", DateToStr(std::min(FPeriodo.Ativo.Final, FDataFinal)));
  return TLivroServico::IniciarPeriodo();
}

void TRptBookServiceTaken::ImprimirPeriodo() {
  RepParams({"pTipoResumo", "pSubTitulo"}, PorEspacosEntreLetras("OBSERVAÇÕES"));
  RepParam("pTipoOp", "Crédito");
  RepParam("pTipoImposto", "Creditado");
  RepParam("pTexto1", "NOTAS FISCAIS RETIDAS - ENTRADAS");
  Carregar(curEntradas);
  // Has to come between loading and printing, as it writes into the loaded rows from which both
  // the lines and the total are read.
  CompletarContabil();
  ImprimirEntradas(curEntradas, "E N T R A D A S");
  if (FListarRetidos) {
    Carregar(curEntradasRet);
    ImprimirEntradas(curEntradasRet, "E N T R A D A S   R E T I D A S");
  }
  if (FTemValor) ImprimirObservacoes(kTituloObservacoes);
}

void TRptBookServiceTaken::Carregar(TConsulta& entradas) const {
  // The values follow the order of the query's parameters. With a period that ends on 31 March and
  // a report range that ends on 15 March, postings after the 15th aren't read.
  entradas.Executar({FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado.Inicial, std::min(FPeriodo.Apurado.Final, FDataFinal)});
}

// Lines without an accounting value of their own: that of the document stands on its first one alone.
void TRptBookServiceTaken::CompletarContabil() {
  const TField chave = curEntradas["CHAVELCTOFISENT"], contabil = curEntradas["VALORCONTABIL"];
  // Empty before the first row, so that row counts as the start of a document whatever its key is.
  std::optional<std::int64_t> documento;
  for (; !curEntradas.Eof(); curEntradas.Next()) {
    // exchange stores the current key and hands back the one before. This relies on the index,
    // which keeps the lines of a posting together. If a posting of 100.00 has three lines without
    // a value, the first gets 100.00 and the others stay null, so the total counts it once.
    const bool primeira = std::exchange(documento, chave.AsLargeInt()) != chave.AsLargeInt();
    if (!primeira || !contabil.IsNull()) continue;
    // VALORCONTABIL isn't an index field, so saving it doesn't move the row under the loop.
    curEntradas.Edit();
    contabil.SetValue(curEntradas["VALORDOCUMENTO"].Value());
    curEntradas.Post();
  }
  // ImprimirEntradas reads on from the current row, so without this it would find the dataset at
  // its end.
  curEntradas.First();
}

// Each block begins on a page of its own.
void TRptBookServiceTaken::ImprimirEntradas(TConsulta& entradas, const char* movimento) {
  if (ModoGrafico()) Relatorio().ShapeByName("etiLinhaVerticalResumo").SetVisible(false);
  RepEndOfPage(true);
  RepParam("pTipoMovimento", movimento);
  if (entradas.IsEmpty()) {
    ImprimirPeriodoSemMovimentacao();
  } else {
    TSomaColunas total(kValores);
    for (; !entradas.Eof(); entradas.Next()) {
      ImprimirDocumento(entradas);
      total.Somar(entradas);
    }
    FTemValor = true;
    ImprimirTotal(total);
  }
  // Also clears what ImprimirTotal has set, so that the next block doesn't start with the label
  // and sums of this one.
  LimparValores();
}

void TRptBookServiceTaken::ImprimirDocumento(const TnClientDataSet& entrada) {
  const std::string numero = Format("%.9d", {entrada["NUMERONF"].AsInteger()});
  PreencherValores(*this, entrada, kDocumento);
  PreencherValores(*this, entrada, kValores);
  RepParam("pContaFiscal", FormatarCFOP(QuatroDigitos(entrada["CODIGOCFOP"].AsString())));
  RepParam("pCodEmitente", Format("%.8d", {entrada["CODIGOPESSOA"].AsInteger()}));
  RepParams({"pTexto", "pNumeroNF"}, numero);
  RepParam("pData", FormatDateTime("dd/mm", entrada["DATALCTOFIS"].AsDateTime()));
  // The issuer's two lines stay with the document.
  if (FImprimirDadosEmitente) QuebrarSeNaoCouber({{kLinha, 3}});
  RepPrintSection(kLinha);
  // The total line uses the same section as the documents. Without this it would show the number,
  // date and account of the last document beside the sums.
  LimparValores();
  if (FImprimirDadosEmitente) {
    for (const std::string& linha : {entrada["NOMEPESSOA"].AsString(), "CNPJ: " + entrada["INSCRFEDERAL"].AsString()}) {
      RepParam("pTexto", linha);
      RepPrintSection(kEmitente);
    }
    // The issuer's lines have filled pTexto again after the values were emptied.
    RepParam("pTexto", "");
  }
  if (ModoGrafico()) ImprimirSeCouber(kFimLinha);
}

// Prints the sums through the section of the document lines, with R1 as their label. Text mode
// gets a rule above and below the line, graphic mode only the closing line of the box.
void TRptBookServiceTaken::ImprimirTotal(const TSomaColunas& total) {
  RepParam("R1", "   Total Geral");
  MostrarValores(*this, total.Valores());
  if (!ModoGrafico()) ImprimirSeCouber(kRegua);
  RepPrintSection(kLinha);
  ImprimirSeCouber(ModoGrafico() ? kFimLinha : kRegua);
}

void TRptBookServiceTaken::LimparValores() const {
  ::LimparValores(*this, kDocumento);
  ::LimparValores(*this, kValores);
  // These aren't in the column tables and have to be emptied by name. A report value that
  // ImprimirDocumento or ImprimirTotal sets outside the tables belongs in this list too.
  RepParams({"R1", "pData", "pTexto", "pNumeroNF", "pCodEmitente", "pContaFiscal"});
}

ReportClass<TRptBookServiceTaken> FClassDll;

}  // namespace RptBookServiceTaken
