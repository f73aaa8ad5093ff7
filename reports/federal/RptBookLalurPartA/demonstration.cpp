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

// What a line is called when its result is negative; empty where it has no other name.
std::string DescreverNegativo(int operacao, const std::string& historico) {
  const auto resultado = std::ranges::find(kNegativos, operacao, &TResultadoNegativo::Operacao);
  if (resultado == std::end(kNegativos)) return "";
  const std::string texto = Substituir(historico, resultado->Texto, resultado->Negativo);
  return texto == historico ? "" : texto;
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
    const Currency geral = com_total ? totais["VALOR1"].AsCurrency() : Currency();
    const Currency rural = com_total ? totais["VALOR2"].AsCurrency() : Currency();
    linhas_.push_back(CriarLinha(numero, operacao, historicos["HISTORICO"].AsString(), geral, rural));
  }
  return !totais.IsEmpty();
}

// The name of a loss stands in place of the line's number and of the signs. Beside a profit it can't: it would name both.
TDemonstracao::TLinha TDemonstracao::CriarLinha(int numero, int operacao, const std::string& historico, Currency geral, Currency rural) {
  const TAjusteLucro ajuste = AjusteDaLinha(operacao);
  const bool negativo = std::max(geral, rural) <= Currency() && std::min(geral, rural) < Currency();
  const std::string prejuizo = negativo ? DescreverNegativo(operacao, historico) : "";
  if (!prejuizo.empty()) return {prejuizo, -geral, -rural, ajuste};
  return {IntToStr(numero) + "  " + historico, geral, rural, ajuste};
}

void TDemonstracao::Imprimir(const TRequerimento& requerimento) const {
  if (linhas_.empty()) return;
  const bool grafico = livro_.ModoGrafico();
  TAjusteLucro titulo = TAjusteLucro::Nenhum;
  for (const TLinha& linha : linhas_) {
    const bool com_titulo = linha.Ajuste != TAjusteLucro::Nenhum && linha.Ajuste != titulo;
    if (grafico) FecharPaginaGrafica(requerimento, com_titulo);
    else FecharPaginaTexto(requerimento, com_titulo, &linha == &linhas_.back());
    if (com_titulo) {
      titulo = linha.Ajuste;
      ImprimirTitulo(titulo);
    }
    ImprimirLinha(linha);
  }
  if (!grafico) livro_.ImprimirSeCouber(kFecho);
  if (requerimento.NasPaginas()) requerimento.Imprimir();
  if (grafico) livro_.ImprimirSeCouber(kFecho);
}

// Ends the page where the next line doesn't fit, or the last one with the signatures under it.
void TDemonstracao::FecharPaginaTexto(const TRequerimento& requerimento, bool com_titulo, bool ultima) const {
  livro_.QuebrarSeNaoCouber({{imposto_ == CSLL ? kTitulosParteA : kMedidaQuebra}}, kFecho);
  if (!ultima || !requerimento.NasPaginas() || requerimento.CabeSob({kLinha}, {kQuebra, com_titulo}, {kEspaco, com_titulo ? 2 : 0})) return;
  livro_.ImprimirSeCouber(kFecho);
  livro_.RepEndOfPage(true);
}

// Ends the page where the next line doesn't fit with its heading. Where the user wants signatures on the pages, each line
// leaves room for them.
void TDemonstracao::FecharPaginaGrafica(const TRequerimento& requerimento, bool com_titulo) const {
  TnrwReport& relatorio = livro_.Relatorio();
  const TVezes titulo{kQuebra, com_titulo}, espacos{kEspaco, com_titulo ? 2 : 0};
  const bool cabe = relatorio.CanPrintSection({{kMedidaGrafico}, titulo, espacos}) &&
                    relatorio.CanPrintSection({{kEspaco, com_titulo}, {kMedidaQuebra, com_titulo ? 2 : 0}});
  if (!requerimento.NasPaginas()) return livro_.RepEndOfPage(!cabe);
  const bool assina = relatorio.CanPrintSection({{requerimento.Medida()}, titulo, espacos}) && requerimento.CabeSob({kLinha}, titulo, espacos);
  if (relatorio.FimPaginaPendente() || (cabe && assina)) return;
  requerimento.Imprimir();
  livro_.ImprimirSeCouber(kFecho);
  livro_.RepEndOfPage(true);
}

void TDemonstracao::ImprimirTitulo(TAjusteLucro ajuste) const {
  livro_.QuebrarSeNaoCouber({{kEspaco}, {kMedidaQuebra, 2}});
  livro_.ImprimirSeCouber(kEspaco);
  livro_.RepParam("pQuebra", ajuste == TAjusteLucro::Adicao ? "Adições" : "Exclusões");
  livro_.ImprimirComSeguinte(kQuebra);
  livro_.RepParam("pQuebra", "");
  livro_.ImprimirComSeguinte(kEspaco);
}

void TDemonstracao::ImprimirLinha(const TLinha& linha) const {
  const auto valor = [&](Currency v) { return v == Currency() && livro_.RepParamBoolean("pValor") ? "" : Dinheiro(v); };
  livro_.RepParam("R1", " " + DateToStr(fim_periodo_));
  livro_.RepParam("R2", linha.Texto);
  livro_.RepParam("R3", valor(linha.Geral));
  livro_.RepParam("R4", valor(linha.Rural));
  livro_.RepPrintSection(kLinha);
}

}  // namespace RptBookLalurPartA
