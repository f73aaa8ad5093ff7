// The monthly revenue of companies: a line for each month from pCompetInicial to pCompetFinal, and the signatures.
//
// A report derives from TFaturamentoMensal, walks the months from FDataInicial to FDataFinal in ImprimirEmpresa, sets
// the values of each one and calls ImprimirMes.
#pragma once

#include "reports/totals/signedstatement.h"

// The kinds of revenue and of purchases, by their codes of operation.
inline constexpr int kReceitaFederal = 501, kServicosPrestados = 503, kCompras = 504, kOutrasCompras = 505;

class TFaturamentoMensal : public TDemonstrativoAssinado {
 protected:
  explicit TFaturamentoMensal(TnrwReport& report, int secao_dados = 13) : TDemonstrativoAssinado(report, 12, secao_dados) {}

  // Raises unless the user has given both months in their order.
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override {
    return {.Secoes = {kEmpresa, kEmpresa}, .SecaoTitulos = kTitulos, .Acima = [this] { ImprimirLogotipo(); }};
  }
  bool UmaVezPorEmpresa() const override { return true; }

  // For a company that follows another one: it begins with its header, on the page of its first month. The values that
  // the column titles show must be set.
  void IniciarEmpresa();
  void ImprimirMes(TDateTime mes) const;
  void ImprimirTotal() const;

  static constexpr int kEmpresa = 9, kTitulos = 10, kMes = 11;

 private:
  void ImprimirLogotipo() const;
};

// Revenue and purchases outside the fiscal postings: documents whose form of billing names these operations, an interval
// text, summed as SOMA by CODIGOOPERACAOFIS. The query takes the company and the first and last day.
std::string ConsultaOutrasReceitas(std::string_view operacoes, std::string_view estabs);
