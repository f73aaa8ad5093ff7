/*
 * Reads the amounts of a line, prints the documents under a nature and closes the period with
 * totals by operation when substitution tax is detailed. LerValores is the reader that the
 * document lines and the operation totals share, so a column added there reaches both.
 * PreencherDocumento leaves the operation and the IPI of the document in members, and
 * ImprimirDocumento uses them, so the two must run in that order for the same document.
 */
#include "reports/totals/RptTotalTaxNature/RptTotalTaxNature.h"

namespace RptTotalTaxNature {

TRecTotalImposto TRptTotalTaxNature::LerValores(const TMapValoresImposto& linha) const {
  TRecTotalImposto valores = FTipoImposto == SubTribut ? LerValoresST(linha) : TTotaisPorNatureza::LerValores(linha);
  // Substitution tax takes the reader LerValoresST and gets no IPI from the row here. The base
  // reader above is called by its qualified name, since a plain call would come back to this
  // method.
  if (FTipoImposto != SubTribut) valores[ValorIpiNaoCreditado] = linha.VALORIPINAOCREDITADO.AsCurrency();
  if (FExisteExValorAdicionado) valores[ValorExAdicional] = linha.VALOREXVALORADICIONAL.AsCurrency();
  return valores;
}

// --- Documents ---

// IPI that can't be credited is known for the nature. Its documents repeat theirs under each of their natures.
TRecTotalImposto TRptTotalTaxNature::ValoresSemDocumento() const {
  TRecTotalImposto valores;
  valores[ValorIpiNaoCreditado] = FTotalValores.VALORIPINAOCREDITADO.AsCurrency();
  return valores;
}

TRecTotalImposto TRptTotalTaxNature::ValoresDaLinha() {
  TRecTotalImposto valores = LerValores(FLinhaValores);
  // Only the tax amount is zeroed for such a CFOP; the other amounts of the line still count.
  if (CFOPSemApuracaoIPI(FLinha.CODIGOCFOP, FTotal.CODIGOESTAB)) valores[ValorImposto] = Currency();
  if (FTipoImposto == SubTribut)
    valores += FICMS.Contar({FTotal.ORIGEM.Value(), FLinha.CODIGOCFOP.Value(), FLinha.CHAVELCTOFIS.Value(), FLinha.ALIQIMPOSTO.Value()});
  return valores;
}

void TRptTotalTaxNature::PreencherDocumento() {
  TTotaisPorNatureza::PreencherDocumento();
  RepParam("RNomePessoa", cdsPessoa.FindKey({FLinha.CODIGOPESSOA.Value()}) ? cdsPessoa["NOMEPESSOA"].AsString() : "");
  FOperacaoDocumento = FLinha.CODIGOOPERACAOFIS.AsString();
  // A document without an entry gets zero, which also drops the amount kept from the document
  // before it.
  const bool tem_ipi = cdsLcto.FindKey({FTotal.CODIGOESTAB.Value(), FTotal.ORIGEM.Value(), FLinha.CHAVELCTOFIS.Value(), 0});
  FIPINaoCreditado = tem_ipi ? cdsLcto["VALORIPI"].AsCurrency() : Currency();
}

void TRptTotalTaxNature::ImprimirDocumento(const TRecTotalImposto& valores) {
  // The IPI goes into a copy, so the caller's amounts stay without it. A document with 12.00 under
  // two natures prints 12.00 under both, and neither print adds it to a total here.
  TRecTotalImposto documento = valores;
  documento[ValorIpiNaoCreditado] += FIPINaoCreditado;
  PreencherValores(documento);
  if (!FDetalharOperacao) return RepPrintSection(kDocumento);
  ImprimirComSeguinte(kDocumento);
  // The operation is printed from the value kept by PreencherDocumento, on a title line after the
  // document.
  RepParam("RQuebra", DescricaoOperacao(FOperacaoDocumento));
  RepPrintSection(FImpressora.kTitulo);
}

// --- Totals of substitution tax by operation ---

void TRptTotalTaxNature::ImprimirTotalPeriodo() {
  TTotaisPorNatureza::ImprimirTotalPeriodo();
  if (FDetalharOperacao && FTipoImposto == SubTribut) ImprimirTotaisPorOperacao();
}

void TRptTotalTaxNature::ImprimirTotaisPorOperacao() {
  // The range limits the rows to the current movement and to substitution tax, so Eof below means
  // the end of that range.
  cdsTotalOperacao.SetRange({FTipo, SubTribut});
  if (cdsTotalOperacao.IsEmpty()) return;
  FImpressora.ImprimirLinhaEmBranco();
  FImpressora.ImprimirTitulo(TNivel::Movimento, Entradas() ? "Total de Entradas por Operação" : "Total de Saídas por Operação");
  const TField operacao = cdsTotalOperacao["CODIGOOPERACAOFIS"];
  const auto linha = MapearFields<TMapValoresImposto>(cdsTotalOperacao);
  TRecTotalImposto total;
  while (!cdsTotalOperacao.Eof()) {
    const std::string codigo = operacao.AsString();
    TRecTotalImposto da_operacao;
    // Sums a run of rows with the same operation, so equal codes must stand together: 10, 10, 20
    // gives two lines, but 10, 20, 10 would give three. This loop is what moves the dataset on;
    // the outer one only starts the next run.
    for (; !cdsTotalOperacao.Eof() && operacao.AsString() == codigo; cdsTotalOperacao.Next()) da_operacao += LerValores(linha);
    total += da_operacao;
    ImprimirTotalOperacaoST(da_operacao, DescricaoOperacao(codigo));
  }
  FImpressora.ImprimirLinhaEmBranco();
  ImprimirTotalOperacaoST(total, "Total das Operações");
}

void TRptTotalTaxNature::ImprimirTotalOperacaoST(const TRecTotalImposto& valores, const std::string& texto) {
  RepParams({"RValorContabil", "RBaseImposto", "RValorImposto", "RValorIPINaoCreditado"});
  RepParam("RBaseCalculoSubTribut", Dinheiro(valores[BaseCalculoSubTribut]));
  RepParam("RValorSubTribut", Dinheiro(valores[ValorSubTribut]));
  RepParam("RValorSTDeduzido", Dinheiro(valores[ValorSTDeduzido]));
  RepParam("RValorFCPST", Dinheiro(valores[ValorFCPST]));
  FImpressora.ImprimirTotal(TNivel::Movimento, texto);
}

ReportClass<TRptTotalTaxNature> FClassDll;

}  // namespace RptTotalTaxNature
