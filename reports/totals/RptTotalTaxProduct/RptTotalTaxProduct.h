// Totals of one tax by product, as it stands on the item lines of fiscal postings: ICMS, ISS, IPI, substitution tax
// or PIS/COFINS.
//   parameters.cpp  what the report is asked for, its columns, and what it asks the provider for
//   listings.cpp    a company's print; the item lines of each product, or a line per product
//   groups.cpp      products nested in groups
//   keys.cpp        what products can be grouped and totalized by
//   totals.cpp      the totalizations of a movement
#pragma once

#include "platform/taxrules/cstlists.h"
#include "reports/totals/producttotals.h"

namespace RptTotalTaxProduct {

// The taxes, as a set of bits: usually one is chosen.
enum TImposto { ICMS = 1, ISS = 2, IPI = 4, SubTribut = 8, PisCofins = 16 };
inline constexpr int kComIsentas = ICMS | ISS | IPI;       // those with exempt and other amounts
inline constexpr int kComValor = kComIsentas | SubTribut;  // those with one value, and a quantity
inline constexpr int kTodos = kComValor | PisCofins;

// An amount or the quantity, the report value that shows it, and the taxes that have it.
struct TColunaProduto {
  std::optional<TValorProduto> valor;
  const char* nome;
  int impostos = kTodos;
  std::string Texto(const TRecTotalProduto& valores) const { return valor ? Dinheiro(valores[*valor]) : Dinheiro(valores.Quantidade); }
};
inline constexpr auto kQuantidade = std::nullopt;

// The origin of entries; any other one is of exits.
inline constexpr const char* kEntradas = "A";

// Adds a line to a total, whose money is in cents after each of them, as the lines show it.
inline void SomarEmCentavos(TRecTotalProduto& total, const TRecTotalProduto& linha) {
  total += linha;
  total.ArredondarValores();
}

// What a key is, and so how it reads.
enum class TCriterio { Cst, Cfop, TipoCredito, AliqPisCofins, AliqICMS, Servico, Texto };

// What products can be grouped and totalized by.
struct TChave {
  int opcao;  // in pAgrupar and pGerarTotalizacao
  TCriterio criterio;
  const char* coluna;             // of the item lines
  const TStrings* cst = nullptr;  // the texts of a CST
  int digitos = 0;                // that it has
};
enum { kAliqPisCofins = 4, kCstICMS = 5, kCstIPI = 12, kCfopIPI = 13, kNCM = 18 };  // options with rules of their own
// In the order in which groups nest.
extern const std::span<const TChave> kChaves;

// What describes the tax on the line of a product: it comes from the last of its item lines.
struct TAtributo {
  TImposto imposto;
  const char* coluna;
  const char* nome;
  int digitos = 0;   // of a CST
  int decimais = 0;  // of a rate
};

class TRptTotalTaxProduct : public TTotaisPorProduto {
 public:
  using TTotaisPorProduto::TTotaisPorProduto;
  std::string Versao() const override { return "[versao: 1.1.92.0]"; }
  void ImprimirInterno() override;

 private:
  // --- Parameters.
  void LerParametros() override;
  void ConfigurarEtiquetas() override;
  void MoverEtiquetas() const;
  bool DeclaraCst() const { return Relatorio().GetParams().IsDeclared("pCst"); }
  int SecaoTitulos() const override;
  std::span<const char* const> TiposDebito() const override;
  void ConfigurarProvedor();
  // The columns of the amounts that the chosen tax has.
  TColunasValor MapearValores(const TnClientDataSet& linhas) const;
  bool LeItens() const { return FModelo == Detalhado || !FNiveis.empty(); }
  bool Agrupa(int opcao) const;
  bool AgrupaSoPorCST() const;

  // --- Listings.
  void ImprimirMovimentos() override;
  std::string OrdenarCampos() const;
  void ListarTotais();
  void IniciarMovimento();
  void ImprimirQuebraFilial();
  bool TemValorProduto(const TRecTotalProduto& valores) const;
  bool TemValorLancamento(const TRecTotalProduto& valores) const;
  bool TemValorPisCofins(const TRecTotalProduto& valores) const;
  void ListarAnalitico(const TRecTotalProduto& total);
  void ImprimirProduto();
  void ImprimirLancamento(const TRecTotalProduto& valores);
  void ListarSintetico(TRecTotalProduto total);
  std::string TextoProduto() const;
  std::string ComCodigoDacon(const std::string& texto) const;
  void PreencherValores(const TRecTotalProduto& valores) const;
  void ImprimirLinhaTotal(const TRecTotalProduto& valores, const std::string& descricao);
  void ImprimirTotalMovimento();

  // --- Groups.
  struct TNivel {
    const TChave* chave;
    TField coluna;
    std::optional<std::string> valor;  // of the group at work
  };
  void MontarNiveis();
  void PreencherAliquotas();
  std::string OrdemAgrupamento() const;
  void ListarAgrupamento();
  void IniciarFilial();
  std::string ValorNivel(const TNivel& nivel) const;
  std::string TextoNivel(const TNivel& nivel);
  void ImprimirNiveis();
  void ListarGrupo();
  bool MudouGrupo() const;
  std::string ProdutoAgrupamento() const;
  TRecTotalProduto TotalizarProduto();
  void LimparAtributos() const;
  void LerAtributos() const;
  void PreencherAgrupamento(const std::string& texto, const TRecTotalProduto& valores) const;
  void ImprimirTotalizacaoAgrupamento(const TRecTotalProduto& grupo) const;

  // --- Keys and totalizations.
  static std::string ValorChave(const TChave& chave, const TField& coluna);
  std::string TextoChave(const TChave& chave, const std::string& valor, int estab);
  void GerarTotalizacao(const TRecTotalProduto& valores);
  void ImprimirTotalizacoes();
  void PreencherTotalizacao(int imposto, const TRecTotalProduto& valores) const;
  void ListarTotalizacaoALIQ();

  int FImpostos = 0;          // all that are chosen
  std::string FImposto;       // how the provider's columns name the first of them
  bool FImprimeNovo = false;  // the newer layout of item lines
  bool FPaisagem = false, FICMSProdPaissagem = false;
  bool FValor = false;     // what has no amounts prints too
  bool FSoPorCST = false;  // grouped by CST alone

  struct TMapTotal {
    MAP_FIELDS(ORIGEM, CODIGOESTAB, CODIGOPRODUTO, REFERENPRODUTO, DESCRPRODUTO, CODIGONCM, DACONCODIGOESPEC)
  };
  struct TMapDetalhe {
    MAP_FIELDS(ORIGEM, CODIGOESTAB, CODIGOPRODUTO, REFERENPRODUTO, DESCRPRODUTO, CODIGONCM, CHAVELCTOFIS, DATALCTOFIS, CODIGOPESSOA, NUMERONF,
               ESPECIENF, SERIENF, SUBSERIENF, CODIGOCFOP, TABELASPED, CDSITUATRIBUTPIS, CDSITUATRIBUTCOFINS, CODIGOSITUACAOTRIBUT, ALIQICMS, ALIQPIS,
               ALIQCOFINS)
  };
  TnDMPowerParam FDP{"TkTaxDPListarLctoFisProdutoTotal"};
  TnClientDataSet& cdsTotal = FDP.FindComponent("nClientDataSetTotal");          // by product or NCM
  TnClientDataSet& cdsTotalAliq = FDP.FindComponent("nClientDataSetTotalAliq");  // PIS/COFINS by rate
  TnClientDataSet& cdsDetalhe = FDP.FindComponent("nClientDataSet");             // the item lines
  const TMapTotal FTotal = MapearFields<TMapTotal>(cdsTotal);
  const TMapDetalhe FDetalhe = MapearFields<TMapDetalhe>(cdsDetalhe);
  TColunasValor FValoresTotal, FValoresDetalhe;

  std::string FOldOrigem;  // the movement at work
  std::optional<int> FOldCodEstab, FOldCodProduto;
  bool FControle = false;  // a product of the movement has printed
  TRecTotalProduto FTotalPeriodo;

  std::vector<TNivel> FNiveis;
  std::string FOrdemNiveis;                                     // the columns of all groupings
  std::vector<std::pair<const TAtributo*, TField>> FAtributos;  // of the chosen taxes
  std::vector<std::pair<const TChave*, TField>> FChavesTotalizadas;
  std::map<int, TTotalizacoes> FTotalizacoes;  // by option
};

}  // namespace RptTotalTaxProduct
