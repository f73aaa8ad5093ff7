// Interest and fine on a late GARE, the payment document of São Paulo.
#pragma once

#include "platform/rtl/datetime.h"

struct TJurosMulta {
  double Juros, Multa;
};

// What the application charges on a debit that is paid on this date. Raises when it can't compute them.
class TCalculadoraGareSP {
 public:
  static TJurosMulta Calcular(double valor_debito, TDateTime vencimento, TDateTime pagamento);
};
