#include "reports/shared/registers/totals.h"

namespace {

// The report values of one tax, in the order of TTotalImposto behind the title.
struct TValoresDoTotal {
  const char* Titulo;
  const char* Texto;
  std::array<const char*, 6> Nomes;
};

constexpr TValoresDoTotal kValoresICMS{
    "pTotalTituloICMS", " - ICMS", {"pTotalVlrContabilICMS", "pTotalBsICMS", "pTotalVlrICMS", "pTotalIseICMS", "pTotalOutICMS", "pTotalVlrExc"}};
constexpr TValoresDoTotal kValoresIPI{
    "pTotalTituloIPI", " - IPI", {"pTotalVlrContabilIPI", "pTotalBsIPI", "pTotalVlrIPI", "pTotalIseIPI", "pTotalOutIPI", "pTotalVlrExcIPI"}};
constexpr TValoresDoTotal kValoresSubTribut{"pTotalTituloSubs", " - ST", {nullptr, "pTotalBsSubs", "pTotalVlrSubs"}};

void Preencher(const TnrwBaseDll& livro, const TValoresDoTotal& valores, const TTotalImposto& total, const TColunasTotal& colunas) {
  const bool tem_valor = total.TemValor();
  const bool mostra_zero = &valores != &kValoresSubTribut || colunas.SubTributCompleta;
  const Currency somas[] = {total.ValorContabil, total.BaseCalculo, total.ValorImposto, total.Isentas, total.Outras, total.ValorExcAdic};
  livro.RepParam(valores.Titulo, tem_valor ? valores.Texto : "");
  for (std::size_t i = 0; i < valores.Nomes.size(); ++i) {
    const bool contabil = i == 0, excluido = i == 5;
    if (!valores.Nomes[i] || (excluido && !colunas.Excluidos)) continue;
    livro.RepParam(valores.Nomes[i], tem_valor ? TextoValor(somas[i], mostra_zero && !contabil ? "0,00" : "", colunas.MaiorComPontos) : "");
  }
}

}  // namespace

std::string TextoValor(Currency valor, std::string_view zero, int maior_com_pontos) {
  if (valor == Currency()) return std::string(zero);
  return valor > Currency(maior_com_pontos) ? FormatFloat("0.00", valor.AsFloat()) : Dinheiro(valor);
}

TTotalImposto& TTotalImposto::operator+=(const TTotalImposto& outro) {
  ValorContabil += outro.ValorContabil;
  BaseCalculo += outro.BaseCalculo;
  ValorImposto += outro.ValorImposto;
  Isentas += outro.Isentas;
  Outras += outro.Outras;
  ValorExcAdic += outro.ValorExcAdic;
  return *this;
}

bool TTotalImposto::TemValor() const {
  return RoundValor((ValorContabil + BaseCalculo + ValorImposto + Isentas + Outras + ValorExcAdic).AsFloat()) != 0;
}

void PreencherTotais(const TnrwBaseDll& livro, const TTotais& totais, const TColunasTotal& colunas) {
  Preencher(livro, kValoresICMS, totais.ICMS, colunas);
  Preencher(livro, kValoresIPI, totais.IPI, colunas);
  Preencher(livro, kValoresSubTribut, totais.SubTribut, colunas);
}
