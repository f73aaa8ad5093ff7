// PIS and COFINS of item lines by product, read from the postings themselves.
//   parameters.cpp  what the report is asked for, and the queries
//   columns.cpp     the columns of item lines, as far as the user wants them
//   listings.cpp    a company's print; the item lines of each product, or a line per product
//   groups.cpp      products nested in groups
//   totals.cpp      the totalizations of a movement
#pragma once

#include "reports/totals/producttotals.h"

namespace RptTotalTaxProductPisCofins {

enum { PorCST = 1, PorCFOP = 2, PorTipo = 3, PorAliquota = 4 };  // options of pAgrupar and of pGerarTotalizacao

class TRptTotalTaxProductPisCofins : public TTotaisPorProduto {
 public:
  using TTotaisPorProduto::TTotaisPorProduto;
  std::string Versao() const override { return "[versao: 1.1.129.0]"; }

 private:
  // --- Parameters and queries.
  void LerParametros() override;
  int SecaoTitulos() const override;
  std::span<const char* const> TiposDebito() const override;
  std::string Tabelas() const;
  std::string ColunaTipo() const { return FEntradas ? "LPC.TIPOCREDITO" : "LPC.TIPODEBITO"; }
  std::string FiltroTipoDebitoCreditoPISCOFINS() const;
  // Amounts as columns of a query, each within the function if there is one. Those of a cancelled exit are zero.
  std::string Valores(std::span<const char* const> colunas, const std::string& funcao = "") const;
  std::string SQLAnalitico() const;
  std::string SQLSintetico() const;
  std::string SQLAgrupamento() const;
  void CriarCursorLctoInvalido();
  void CarregarDados();

  // --- Columns of item lines.
  void ConfigurarEtiquetas() override;
  void MedirTitulos();
  void MostrarColunas() const;
  void VerificarLargura() const;
  void PosicionarColunas() const;
  bool GeraDados(int opcao) const { return InStrArray(IntToStr(opcao), FGerarDados); }

  // --- Listings.
  TColunasValor MapearValores() const;
  void ImprimirMovimentos() override;
  bool ImprimirQuebraFilial();
  bool ImprimirZerado(const TRecTotalProduto& valores) const;
  void ListarAnalitico();
  void ProcurarLancamento();
  void ImprimirLancamento(const TRecTotalProduto& valores);
  void ListarSintetico();
  void PreencherValores(const TRecTotalProduto& valores) const;
  void PreencherTotal(const TRecTotalProduto& total, const std::string& descricao) const;

  // --- Groups.
  struct TNivel {
    int opcao;
    int linhas_minimas;                     // from how many lines on a group has a total
    std::optional<std::string> valor = {};  // of the group at work
    int linhas = 0;
    TRecTotalProduto total = {};
  };
  void MontarNiveis();
  std::string ColunaNivel(const TNivel& nivel) const;
  std::string ValorNivel(const TNivel& nivel) const;
  std::string TextoNivel(const TNivel& nivel);
  std::string Recuo(std::size_t nivel) const;
  void ListarAgrupamento();
  void ImprimirNiveis();
  void ImprimirProdutoAgrupamento(const TRecTotalProduto& valores) const;
  void PreencherAgrupamento(const TRecTotalProduto& valores) const;
  void ImprimirTotalizacaoAgrupamento();

  // --- Totalizations.
  void GerarTotalizacao(const TRecTotalProduto& valores);
  std::string TextoTotalizacao(std::size_t quadro, const std::string& chave, int estab);
  void PreencherAliquota(const TRecTotalProduto& base, double aliquota) const;
  void ImprimirTotalizacoes();

  // The types of credits of entries, and of debits of exits: those of COFINS, and those of PIS.
  const TField& Tipo() const { return FEntradas ? FLcto.TIPOCREDITO : FLcto.TIPODEBITO; }
  const TField& TipoPIS() const { return FEntradas ? FLcto.TIPOCREDITOPIS : FLcto.TIPODEBITOPIS; }

  TStrings FGerarDados;       // the optional columns
  bool FValorZerado = false;  // lines without amounts print too

  struct TMapLcto {
    MAP_FIELDS(CHAVELCTOFIS, CODIGOESTAB, CODIGOPRODUTO, REFERENPRODUTO, DESCRPRODUTO, CODIGONCM, TIPOCREDITO, TIPODEBITO, TIPOCREDITOPIS,
               TIPODEBITOPIS, CDSITUATRIBUTPIS, CDSITUATRIBUTCOFINS, ALIQPIS, ALIQCOFINS, CODIGOCFOP, SUBSERIENF, DATALCTOFIS, ESPECIENF, SERIENF,
               NUMERONF, CODIGOPESSOA, ALIQICMS, CSTIPI, CSTSTICMS, DACONTIPORECEITA)
  };
  TnClientDataSet curLctoProduto;
  const TMapLcto FLcto = MapearFields<TMapLcto>(curLctoProduto);
  const TColunasValor FValores = MapearValores();
  TnClientDataSet CurLctoInvalido;  // postings that the detailed listing leaves out

  bool FEntradas = false;  // the movement at work
  std::optional<int> FOldCodEstab;
  std::vector<TNivel> FNiveis;
  std::map<std::size_t, TTotalizacoes> FTotalizacoes;  // by their place in kQuadros

  // The places of a tax's columns in the layout, before any print has moved them.
  struct TMedidas {
    int cst, valor, fim;
  };
  std::map<std::string, TMedidas> FMedidas;
};

}  // namespace RptTotalTaxProductPisCofins
