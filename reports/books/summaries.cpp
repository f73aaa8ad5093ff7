#include "reports/books/summaries.h"

#include "reports/shared/hiddenshapes.h"

namespace {

// The name that the provider has for a code; a blank without one.
std::string BuscarNome(TnClientDataSet& nomes, const char* chave, const char* coluna, const std::string& codigo) {
  nomes.SetIndexFieldNames(chave);
  return nomes.FindKey({codigo}) ? nomes[coluna].AsString() : " ";
}

void Somar(std::map<int, TTotalImposto>& somas, const std::map<int, TTotalImposto>& parcelas) {
  for (const auto& [imposto, total] : parcelas) somas[imposto] += total;
}

}  // namespace

TResumos::TGrupo TResumos::SomarGrupo(TnClientDataSet& totais, const char* coluna) {
  const TField codigo = totais[coluna], imposto = totais["TipoImposto"], contabil = totais["ValorContabil"], base = totais["BaseImposto"],
               valor = totais["ValorImposto"], isentas = totais["IsentasImposto"], outras = totais["OutrasImposto"];
  // The totals by state and those by CFOP name this column differently, and not every run has it.
  const TField exc_adic = totais.FindField(SameText(coluna, "CodigoCFOP") ? "VlrExAdicional" : "ExVlrAdicional");
  TGrupo grupo{codigo.AsString(), {}};
  for (; !totais.Eof() && codigo.AsString() == grupo.Codigo; totais.Next())
    grupo.Somas[imposto.AsInteger()] +=
        {contabil.AsCurrency(), base.AsCurrency(), valor.AsCurrency(), isentas.AsCurrency(), outras.AsCurrency(), exc_adic.AsCurrency()};
  return grupo;
}

void TResumos::ImprimirPorEstado(TnClientDataSet& totais, TnClientDataSet& estados) const {
  ImprimirTotal(TituloPeriodo(), ImprimirEstados(totais, estados));
  FecharQuadro();
}

TResumos::TPorImposto TResumos::ImprimirEstados(TnClientDataSet& totais, TnClientDataSet& estados, const std::string& classe) const {
  totais.SetIndexFieldNames("SiglaEstado");
  TPorImposto de_todos;
  for (totais.First(); !totais.Eof();) {
    auto [estado, somas] = SomarGrupo(totais, "SiglaEstado");
    Corrigir(classe + estado, somas);
    if (somas.contains(kICMS)) SepararEstado();
    ImprimirLinhas(estado, BuscarNome(estados, "SiglaEstado", "NomeEstado", estado), somas);
    Somar(de_todos, somas);
  }
  return de_todos;
}

void TResumos::ImprimirPorCFOP(TnClientDataSet& totais, TnClientDataSet& cfops) const {
  totais.SetIndexFieldNames("CodigoCFOP");
  const TField proximo = totais["CodigoCFOP"];
  TPorImposto periodo, subtotal;
  for (totais.First(); !totais.Eof();) {
    auto [cfop, somas] = SomarGrupo(totais, "CodigoCFOP");
    Corrigir(cfop, somas);
    ImprimirLinhas(FormatarCFOP(cfop), BuscarNome(cfops, "CodigoCFOP", "DescrCFOP", cfop), somas);
    Somar(subtotal, somas);
    Somar(periodo, somas);
    if (!totais.Eof() && Copy(proximo.AsString(), 1, 1) == Copy(cfop, 1, 1)) continue;
    // A CFOP that tells no origin has no subtotal.
    if (OrigemDoCFOP(cfop) != TOrigem::Nenhuma && TemTotal(kICMS, subtotal[kICMS])) ImprimirSubtotal(TituloSubtotal(cfop), subtotal);
    subtotal.clear();
  }
  ImprimirTotal(TituloPeriodo(), periodo);
  FecharQuadro();
}

std::string TResumos::TituloSubtotal(const std::string& cfop) const {
  constexpr const char* kSubtotais[] = {"*** Subtotal no Estado", "*** Subtotal nos Outros Estados", "*** Subtotal Exterior"};
  return kSubtotais[static_cast<int>(OrigemDoCFOP(cfop))];
}

void TResumos::Corrigir(const std::string& codigo, TPorImposto& somas) const {
  if (detalhe_ && somas.contains(kICMS)) detalhe_->Descontar(somas[kICMS], codigo);
}

bool TResumos::TemTotal(int, const TTotalImposto& total) const { return total.TemValor(); }

// A group without ICMS has no total.
void TResumos::ImprimirTotal(const std::string& titulo, const TPorImposto& somas) const {
  TPorImposto com_valor = somas;
  std::erase_if(com_valor, [this](const auto& soma) { return !TemTotal(soma.first, soma.second); });
  if (!com_valor.contains(kICMS)) return;
  ImprimirLinhaEmBranco();
  ImprimirLinhas(" ", titulo, com_valor);
}

void TResumos::ImprimirSubtotal(const std::string& titulo, const TPorImposto& somas) const {
  ImprimirTotal(titulo, somas);
  ImprimirLinhaEmBranco();
}

// Code and description stand with the ICMS alone.
void TResumos::ImprimirLinhas(const std::string& codigo, const std::string& descricao, const TPorImposto& somas) const {
  for (const auto& [imposto, total] : somas) ImprimirLinha(imposto, total, imposto == kICMS ? codigo : " ", imposto == kICMS ? descricao : " ");
}

void TResumos::ImprimirLinha(int imposto, const TTotalImposto& total, const std::string& codigo, const std::string& descricao) const {
  const auto texto = [this](Currency valor) { return TextoValor(valor, "0,00", colunas_.MaiorComPontos); };
  const auto sem_substituicao = [&](Currency valor) { return imposto == kSubTribut && !colunas_.SubTributCompleta ? "" : texto(valor); };
  if (nomear_imposto_) livro_.RepParam("pImposto", NomeDoImposto(imposto));
  livro_.RepParam("pCod", codigo);
  livro_.RepParam("pDescricao", descricao);
  livro_.RepParam("pTotalVlrContabil", imposto == kICMS ? texto(total.ValorContabil) : " ");
  livro_.RepParam("pTotalBsCalculo", texto(total.BaseCalculo));
  livro_.RepParam("pTotalVlrImposto", texto(total.ValorImposto));
  livro_.RepParam("pTotalIsentas", sem_substituicao(total.Isentas));
  livro_.RepParam("pTotalOutras", sem_substituicao(total.Outras));
  if (colunas_.Excluidos) livro_.RepParam("pTotalVlrExc", sem_substituicao(total.ValorExcAdic));
  ImprimirLinha();
}

void TResumos::ImprimirLinha() const {
  if (livro_.ModoGrafico()) livro_.QuebrarSeNaoCouber({{kMedida}}, SecaoFim());
  livro_.RepPrintSection(kLinha);
}

// A blank line inside the box: its rule without the line.
void TResumos::ImprimirLinhaEmBranco() const {
  if (!livro_.ModoGrafico() || !livro_.Relatorio().CanPrintSection(kMedida)) return;
  const TFormasOcultas ocultas(livro_, {"LinhaHTotal"});
  livro_.RepPrintSection(kFim);
}

void TResumos::FecharQuadro() const { livro_.ImprimirSeCouber(SecaoFim()); }
