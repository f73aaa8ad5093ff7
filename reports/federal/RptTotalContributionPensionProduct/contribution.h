// The employer contribution on gross revenue, computed again from the fiscal postings. Operations of services and
// trade are computed for each posting, those of manufactured products for each product line.
#pragma once

#include "platform/platform.h"

namespace RptTotalContributionPensionProduct {

// Ends each order of the items. Those that the order leaves alike stand as they were computed, and the product lines of a
// movement by posting and line, whatever their month.
inline constexpr const char* kOrdemDoCalculo = "Ordem;ChaveLctoFis;Seq";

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

  // Code and variation of the taxes under which CFOPs are configured.
  using TImpostos = std::set<std::pair<int, int>>;
  // What the options say about an operation.
  struct TOperacao {
    std::string Atividade;
    double Aliquota = 0;
  };
  // What decides about the items of a month: the options of its days, as far as they are in the range, and the company's
  // totals.
  struct TMes {
    TDateTime Inicial, Final;
    TnOpcaoFiscal ContPatronalNCM{"TnContPatronalNCM"};
    TImpostos Impostos;
    std::map<int, TOperacao> Operacoes;  // those in force that are computed for each posting
    int AtividadePrincipal = 0;
    double PercIncidente = 0, PercNIncidente = 0;  // the shares of revenue that bear the contribution and don't
    bool DesonerarOperacoes = false;               // the company earns most with another operation than its main activity
  };
  using TMeses = std::map<TDateTime, TMes>;  // by their first days

  void CarregarMeses();
  void CarregarMes(TMes& mes, TDateTime inicial, TDateTime final) const;
  const TMes& MesDoItem(TDateTime data);
  static void CarregarOperacoes(TMes& mes);
  // A column of the first matching line of the company's totals of a month.
  Variant PegarTotal(TDateTime mes, std::string_view campo, const std::string& operacao) const;
  double PegarPercentualReceita(TDateTime mes, int operacao) const;
  int PegarOperacaoMaiorReceita(TDateTime mes) const;
  static std::string CondicaoImpostos(const std::string& tabela, const TImpostos& impostos);
  TnClientDataSet CarregarConfigNatureza(std::initializer_list<const TMeses*> meses) const;
  std::string MontarSQLMovimento(TMes& mes, int movimento) const;

  void CalcularPorNatureza();
  void CalcularNatureza(const TnClientDataSet& natureza, TnClientDataSet& lancamentos);
  void CalcularPorProduto(int movimento);
  void CalcularProduto(TMes& mes, const TnClientDataSet& item);
  // Completes the row in edit. An item without a rate is exempt.
  void CalcularItem(const TnClientDataSet& linha, const TRegra& regra, const std::string& atividade, std::optional<double> aliquota);

  static Variant PerguntarNCM(TMes& mes, std::string_view pergunta, std::string_view chave, const Variant& valor);
  std::string AtividadeDaRegra(const TRegra& regra, const TnClientDataSet& linha, const std::string& atividade) const;
  static bool NaturezaIsenta(const TMes& mes, const TnClientDataSet& lancamento, const TRegra& regra, const std::string& cfop,
                             const std::string& atividade);
  static bool ForaDaIncidencia(const TMes& mes, const std::string& cfop, const std::string& atividade);

  TFiltros FFiltros;
  TStrings FPrestServico, FComercio;  // the operations of both branches
  int FCodigoEmpresa = 0, FCodigoEstab = 0;
  int FOrdem = 0;  // of the item in progress; the product lines of a movement share one
  // Of the company: those of the range, and others that items have asked for.
  TMeses FMeses, FOutrosMeses;
};

}  // namespace RptTotalContributionPensionProduct
