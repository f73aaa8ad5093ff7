/*
 * Passes a debit and its two dates to TCalculadoraGareSP through TnDMPowerParam. The inputs must
 * be set before Executar, and interest and fine are read from the parameters after it.
 */
#include "platform/apphelpers/garesp.h"

#include "platform/appcore/modules.h"

TJurosMulta TCalculadoraGareSP::Calcular(double valor_debito, TDateTime vencimento, TDateTime pagamento) {
  TnDMPowerParam calculadora("TCalculadoraGareSP");
  calculadora.SetParam("ValorDebito", valor_debito);
  calculadora.SetParam("DataVencimento", vencimento);
  calculadora.SetParam("DataPagamento", pagamento);
  calculadora.Executar();
  return {calculadora.Parametros().Param("Juros").GetAsFloat(), calculadora.Parametros().Param("Multa").GetAsFloat()};
}
