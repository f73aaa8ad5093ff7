#include "reports/federal/RptBookLalurPartA/demonstration.h"

#include "reports/federal/RptBookLalurPartA/adjustments.h"
#include "reports/federal/RptBookLalurPartA/sections.h"

namespace RptBookLalurPartA {

namespace {

// How the result of an operation reads when it is negative.
struct TResultadoNegativo {
  int Operacao;
  const char *Texto, *Negativo;
};
constexpr TResultadoNegativo kNegativos[] = {{3300, "LUCRO Líquido", "Prejuízo"},
                                             {3308, "LUCRO Líquido", "Prejuízo "},
                                             {3370, "LUCRO REAL", "PREJUÍZO"},
                                             {3377, "LUCRO REAL", "PREJUÍZO DO EXERCÍCIO"},
                                             {3390, "LUCRO REAL", "PREJUÍZO DO EXERCÍCIO"},
                                             {3395, "LUCRO REAL", "PREJUÍZO DO EXERCÍCIO"},
                                             {3530, "LUCRO líquido", "Prejuízo"},
                                             {3538, "LUCRO líquido", "Prejuízo "},
                                             {3590, "BASE", "BASE NEGATIVA"},
                                             {3600, "BASE", "BASE NEGATIVA"},
                                             {3610, "BASE", "BASE NEGATIVA"}};

// Replaces every occurrence, in any case: folding keeps each character in its place.
std::string Substituir(std::string texto, std::string_view de, std::string_view por) {
  const std::string procurado = LowerCase(de);
  for (std::size_t pos = 0; (pos = LowerCase(texto).find(procurado, pos)) != std::string::npos; pos += por.size())
    texto.replace(pos, procurado.size(), por);
  return texto;
}

// A negative result loses the line's number with its name.
std::string Descrever(int numero, int operacao, const std::string& historico, bool negativo) {
  const auto resultado = std::ranges::find_if(kNegativos, [&](const auto& r) { return r.Operacao == operacao; });
  if (!negativo || resultado == std::end(kNegativos)) return IntToStr(numero) + "  " + historico;
  return Substituir(historico, resultado->Texto, resultado->Negativo);
}

// The sums of both kinds stand under their headings.
TAjusteLucro AjusteDaLinha(int operacao) {
  if (operacao == 3335 || (operacao > 3530 && operacao <= 3560)) return TAjusteLucro::Adicao;
  if (operacao == 3364 || (operacao > 3564 && operacao <= 3585)) return TAjusteLucro::Exclusao;
  return AjusteLucroReal(operacao);
}

}  // namespace

// The last ficha is the demonstration. The first ones print through the register of adjustments alone.
void TDemonstracao::Calcular(int imposto, int empresa, const TDatasPeriodo& faixa) {
  imposto_ = imposto;
  FDMLivro.SetParam("pCodigoEmpresa", empresa);
  FDMLivro.SetParam("pDataInicial", faixa.Inicial);
  FDMLivro.SetParam("pDataFinal", faixa.Final);
  FDMLivro.SetParam("pTipoImposto", imposto);
  for (const int ficha : imposto == IRPJ ? std::vector{4, 5, 9} : std::vector{17}) {
    FDMLivro.SetParam("pFicha", ficha);
    FDMLivro.Executar();
  }
}

bool TDemonstracao::LerPeriodo(const TDatasPeriodo& periodo) {
  TnClientDataSet &historicos = FDMLivro.FindComponent("cdsLivro"), &totais = FDMLivro.FindComponent("cdsTotal");
  linhas_.clear();
  fim_periodo_ = periodo.Final;
  totais.SetFilter("DATATOTAL >= " + ValorParaFiltro(StartOfTheMonth(periodo.Inicial)) + " and DATATOTAL <= " + ValorParaFiltro(periodo.Final));
  totais.SetIndexFieldNames("CODIGOOPERACAOFIS");
  const bool sem_zeros = livro_.RepParamBoolean("pValor");
  int numero = 0;
  for (historicos.First(); !historicos.Eof(); historicos.Next()) {
    const int operacao = historicos["CODIGOOPERACAOFIS"].AsInteger();
    if (imposto_ == CSLL && operacao > 3610) continue;
    ++numero;
    const bool com_total = totais.FindKey({operacao});
    if (!com_total && sem_zeros) continue;
    const double geral = com_total ? totais["VALOR1"].AsFloat() : 0, rural = com_total ? totais["VALOR2"].AsFloat() : 0;
    linhas_.push_back(
        {Descrever(numero, operacao, historicos["HISTORICO"].AsString(), geral < 0 || rural < 0), geral, rural, AjusteDaLinha(operacao)});
  }
  return !totais.IsEmpty();
}

void TDemonstracao::Imprimir(const TRequerimento& requerimento) const {
  TnrwReport& relatorio = livro_.Relatorio();
  const bool grafico = livro_.ModoGrafico();
  TAjusteLucro titulo = TAjusteLucro::Nenhum;
  for (const TLinha& linha : linhas_) {
    const bool com_titulo = linha.Ajuste != TAjusteLucro::Nenhum && linha.Ajuste != titulo;
    if (grafico) FecharPaginaCheia(requerimento, com_titulo);
    if (com_titulo) {
      titulo = linha.Ajuste;
      ImprimirTitulo(titulo);
    }
    ImprimirLinha(linha);
    if (!grafico) livro_.QuebrarSeNaoCouber({{imposto_ == CSLL ? kTitulosParteA : kMedidaQuebra}}, kFecho);
  }
  const bool cabem_assinaturas = relatorio.CanPrintSection(kAssinaturas);
  if (cabem_assinaturas && !grafico) livro_.ImprimirSeCouber(kFecho);
  if (cabem_assinaturas && requerimento.NasPaginas()) requerimento.Imprimir();
  if (grafico) livro_.ImprimirSeCouber(kFecho);
}

// Ends the page where the next line doesn't fit with its heading, or would leave no room for the signatures.
void TDemonstracao::FecharPaginaCheia(const TRequerimento& requerimento, bool com_titulo) const {
  TnrwReport& relatorio = livro_.Relatorio();
  const TVezes espacos{kEspaco, com_titulo ? 2 : 0}, titulo{kQuebra, com_titulo};
  const bool cheia = !relatorio.FimPaginaPendente() && !relatorio.CanPrintSection({{requerimento.Medida()}, espacos, titulo});
  if (requerimento.NasPaginas() && cheia && relatorio.CanPrintSection(kAssinaturas)) {
    requerimento.Imprimir();
    livro_.ImprimirSeCouber(kFecho);
    livro_.RepEndOfPage(true);
  }
  livro_.QuebrarSeNaoCouber({{kMedidaGrafico}, espacos, titulo});
}

void TDemonstracao::ImprimirTitulo(TAjusteLucro ajuste) const {
  if (!livro_.QuebrarSeNaoCouber({{kEspaco}, {kMedidaQuebra, 2}})) livro_.RepPrintSection(kEspaco);
  livro_.RepParam("pQuebra", ajuste == TAjusteLucro::Adicao ? "Adições" : "Exclusões");
  livro_.RepPrintSection(kQuebra);
  livro_.RepParam("pQuebra", "");
  livro_.RepPrintSection(kEspaco);
}

void TDemonstracao::ImprimirLinha(const TLinha& linha) const {
  // The text of a loss says that it is one.
  const auto valor = [&](double v) { return v == 0 && livro_.RepParamBoolean("pValor") ? "" : Dinheiro(std::abs(v)); };
  livro_.RepParam("R1", " " + DateToStr(fim_periodo_));
  livro_.RepParam("R2", linha.Texto);
  livro_.RepParam("R3", valor(linha.Geral));
  livro_.RepParam("R4", valor(linha.Rural));
  livro_.RepPrintSection(kLinha);
}

}  // namespace RptBookLalurPartA
