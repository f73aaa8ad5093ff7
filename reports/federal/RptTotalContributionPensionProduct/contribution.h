// The employer contribution on gross revenue, computed again from the fiscal postings. Operations of services and
// trade are computed for each posting, those of manufactured products for each product line.
#pragma once

#include "platform/platform.h"

namespace RptTotalContributionPensionProduct {

struct TFiltros {
  TDateTime DataInicial, DataFinal;
  bool Entradas, Saidas;
  int TipoReceita;                                 // what is computed: TIPO of a configured CFOP
  std::string CodigoProduto, ClassifFiscal, Cfop;  // intervals; empty for all
};

class TContribuicao {
 public:
  explicit TContribuicao(TFiltros filtros);

  // Adds the items of an establishment to cdsDados.
  void Calcular(int empresa, int estab);

  TnClientDataSet cdsDados;

 private:
  // How the user has configured a CFOP for the contribution.
  struct TRegra {
    int Operacao, Tipo;
    std::string Receita, BaseCalculo;  // formulas over the columns of the posting or product line
  };
  static TRegra LerRegra(const TnClientDataSet& linha);

  void CarregarEmpresa();
  // A column of the first matching line of the company's totals in the range.
  Variant PegarTotal(std::string_view campo, const std::string& operacao) const;
  double PegarPercentualReceita(int operacao) const;
  int PegarOperacaoMaiorReceita() const;
  std::string CondicaoImpostos(const std::string& tabela) const;
  TnClientDataSet CarregarConfigNatureza() const;
  std::string MontarSQLMovimento(int movimento);

  void CalcularPorNatureza();
  void CalcularNatureza(const TnClientDataSet& natureza, TnClientDataSet& lancamentos);
  void CalcularPorProduto();
  // Completes the row in edit. An item without a rate is exempt.
  void CalcularItem(const TnClientDataSet& linha, const TRegra& regra, const std::string& atividade, std::optional<double> aliquota);

  Variant PerguntarNCM(std::string_view pergunta, std::string_view chave, const Variant& valor);
  std::string AtividadeDaRegra(const TRegra& regra, const std::string& atividade) const;
  bool NaturezaIsenta(const TRegra& regra, const std::string& cfop, const std::string& atividade) const;
  bool ForaDaIncidencia(const std::string& cfop, const std::string& atividade) const;

  TFiltros FFiltros;
  TStrings FPrestServico, FComercio;  // the operations of both branches
  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  double FvlrPercIncidente = 0, FvlrPercNIncidente = 0;  // the shares of revenue that bear the contribution and don't
  int FAtividadePrincipal = 0;
  bool FDesonerarOperacoes = false;  // the company earns most with another operation than its main activity
  TnOpcaoFiscal UtilControlePatronal{"UtilControlePatronal"}, ContPatronalNCM{"TnContPatronalNCM"};
};

}  // namespace RptTotalContributionPensionProduct
