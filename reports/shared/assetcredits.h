// Reports on the ICMS credits of fixed assets (CIAP), as the application's provider computes them.
//
// A list of assets derives from TCreditosBens. Its LerParametros sets the span, the order and the one asset that the
// user may have chosen. Then, for each establishment, the provider runs, and of its rows those that Lista accepts print
// with ImprimirBem. The amounts that Quantias reads from them add up to totals: FecharRegra gets them behind the last
// asset of an appropriation rule, FecharEstab behind the last one of the establishment. Without such rows nothing prints.
#pragma once

#include "reports/shared/ciapoption.h"
#include "reports/shared/statement.h"
#include "reports/shared/titles.h"

inline constexpr const char* kProvedorCreditosBens = "TkTaxDPGerarLctoBemCretidoTotal";
// Sets the span whose credits the provider computes.
void PrepararCreditosBens(TnDMPowerParam& provedor, TDateTime inicio, TDateTime fim);

struct TMapCreditoBem {
  MAP_FIELDS(ChaveLctoBem, DescrLctoBem, NumeroNF, EspecieNF, DataEntrada, DataVenda, IdentificacaoMercadoria, CodigoMoeda, TotalCredito,
             ValorCredito, ValorCreditoInd, ValorCreditoCred, ValorCreditoNCred, ValorCreditoACred, ValorCreditoPeriodo, NrParcelaLimite, NrParcela,
             NrParcelaCred, NrParcelaACred, ValorTotalVendas, ValorTotalIsentas)
};

// Which assets count in a month, whose days are given: those that had entered by its last one, weren't sold by it, and
// still had instalments. Each list says which of these it asks for.
inline bool EntrouAte(const TField& data_entrada, TDateTime dia) { return data_entrada.AsDateTime() <= dia; }
inline bool VendidoAte(const TField& data_venda, TDateTime dia) { return data_venda.AsDateTime() && data_venda.AsDateTime() <= dia; }
inline bool TemParcelasEm(const TMapCreditoBem& bem, TDateTime dia) {
  return IncMonth(bem.DataEntrada.AsDateTime(), bem.NrParcela.AsInteger()) >= dia;
}

class TCreditosBens : public TDemonstrativo {
 public:
  // Which rows count where several of one asset follow each other.
  enum class TRepetidos { Todos, Primeiro, Ultimo };
  struct TFormato {
    int SecaoTexto;          // the establishment's name, and blank lines
    const char* ValorTexto;  // shown there
    int SecaoBem;
    TRepetidos Repetidos = TRepetidos::Todos;
  };
  TCreditosBens(TnrwReport& report, TFormato formato) : TDemonstrativo(report), FFormato(formato) {}

 protected:
  using TQuantias = std::vector<Currency>;

  // Reads what holds for the selection's current establishment.
  virtual void PrepararEstab() {}
  // Whether the asset of FBem is listed.
  virtual bool Lista() const = 0;
  virtual TQuantias Quantias() const = 0;
  // What stands above the first asset: the establishment's name, when there can be several. In FTitulos it returns on each
  // page on which its assets go on.
  virtual void IniciarEstab();
  virtual void ImprimirBem(const TQuantias& quantias) = 0;
  virtual void FecharRegra(int /*parcelas*/, const TQuantias& /*total*/) {}
  virtual void FecharEstab(const TQuantias& total) = 0;

  void SetMes(TDateTime data);
  // The user's choice among key, entry date and description, by rule each; any other leaves the provider's order.
  void SetOrdem(int escolha);
  TOpcaoCIAP OpcaoCIAP() const;
  // Shows amounts in report values, in their order.
  void MostrarQuantias(std::span<const char* const> valores, const TQuantias& quantias) const;
  // Asset, invoice and instalments.
  void MostrarBem() const;
  // A blank line. It neither begins a page nor turns one.
  void ImprimirLinhaEmBranco() const { ImprimirEmBranco(FFormato.SecaoTexto, {FFormato.ValorTexto}); }

  Variant FChaveLctoBem;  // null or empty for all assets
  std::string FOrdem;
  TMapCreditoBem FBem;
  TTitulosRepetidos FTitulos{*this};

 private:
  struct TLinha {
    int Marca;  // bookmark of the row
    std::int64_t Bem;
    int Parcelas;
  };
  std::vector<TLinha> ListarBens(TnClientDataSet& bens) const;

  std::string Provedor() const override { return kProvedorCreditosBens; }
  void PrepararProvedor() override;
  void ImprimirEstab() override;
  void IniciarPagina() override { FTitulos.IniciarPagina(); }
  TPaginas Paginas() const override { return TPaginas::PorEmpresa; }

  TFormato FFormato;
};
