#include "reports/books/RptBookInP1/summaries.h"

namespace RptBookInP1 {

// The fiscal value of a sum; none where it has exempt and other amounts. Like the lines of the documents, it tells of other
// amounts also where the products' taxes use them up.
static const char* ValorFiscal(const TTotalImposto& total) {
  const bool isentas = total.Isentas != Currency(), outras = total.Outras + total.Deduzido != Currency();
  return isentas && outras ? "" : isentas ? "2" : outras ? "3" : "1";
}

void TResumosEntrada::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  ImprimirEstados(totais, estados);
  FecharQuadro();
}

// The IPI of products takes the place of the provider's, and the other amounts lose what they have lost in the documents.
void TResumosEntrada::Corrigir(const TDaLinha& da_linha, TPorImposto& somas) const {
  if (!fiscais_.IPIPorProduto()) return;
  somas.erase(kIPI);
  if (!somas.contains(kICMS)) return;
  const auto [ipi, deduzido] = fiscais_.DosProdutos(da_linha);
  somas[kICMS].Outras -= deduzido;
  somas[kICMS].Deduzido = deduzido;
  somas[kIPI] = ipi;
}

// Where the IPI has no line of its own, it stands with the ICMS. That of the substitution tax has base and tax alone.
bool TResumosEntrada::TemTotal(int imposto, const TTotalImposto& total) const {
  if (imposto == kIPI && fiscais_.IPIPorProduto()) return true;
  return imposto == kSubTribut ? total.BaseCalculo + total.ValorImposto != Currency() : total.TemValor();
}

void TResumosEntrada::PreencherLinha(int imposto, const TPorImposto& somas, const std::string& codigo, const std::string& descricao) const {
  const TTotalImposto& total = somas.at(imposto);
  const bool icms = imposto == kICMS, ipi = imposto == kIPI;
  if (nomear_imposto_) livro_.RepParam("pImposto", icms ? "ICMS" : ipi ? "IPI" : "ICMS/ST");
  livro_.RepParam("pCod", icms ? codigo : "");
  livro_.RepParam("pDescricao", icms ? descricao : ipi ? " " : "Valores da ST");
  livro_.RepParam("pCodigo", ipi ? "" : ValorFiscal(total));
  livro_.RepParam("pCodigoIPI", ipi ? ValorFiscal(total) : "");
  livro_.RepParam("pTotalVlrContabil", icms ? TextoValor(total.ValorContabil) : " ");
  livro_.RepParam("pTotalBsCalculo", ipi ? " " : TextoValor(total.BaseCalculo));
  livro_.RepParam("pTotalVlrImposto", ipi ? " " : TextoValor(total.ValorImposto));
  livro_.RepParam("pIsentasICMS", icms ? TextoValor(total.Isentas) : "");
  livro_.RepParam("pOutrasICMS", icms ? TextoValor(total.Outras) : "");
  livro_.RepParams({"pTotalBsCalculoIPI", "pTotalVlrImpostoIPI", "pIsentasIPI", "pOutrasIPI"}, " ");
  if (ipi) PreencherIPI(total);
  if (icms && fiscais_.IPIPorProduto()) PreencherIPI(somas.contains(kIPI) ? somas.at(kIPI) : TTotalImposto());
}

// The substitution tax stands below the blank line.
void TResumosEntrada::ImprimirSubtotal(const std::string& titulo, const TPorImposto& somas) const {
  TPorImposto proprios = somas, substituicao;
  substituicao.insert(proprios.extract(kSubTribut));
  TResumos::ImprimirSubtotal(titulo, proprios);
  if (substituicao.contains(kSubTribut) && TemTotal(kSubTribut, substituicao[kSubTribut])) ImprimirLinhas("", "", substituicao);
}

void TResumosEntrada::PreencherIPI(const TTotalImposto& ipi) const {
  livro_.RepParam("pTotalBsCalculoIPI", TextoValor(ipi.BaseCalculo));
  livro_.RepParam("pTotalVlrImpostoIPI", TextoValor(ipi.ValorImposto));
  livro_.RepParam("pIsentasIPI", TextoValor(ipi.Isentas));
  livro_.RepParam("pOutrasIPI", TextoValor(ipi.Outras));
}

}  // namespace RptBookInP1
