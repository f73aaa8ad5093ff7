// The bills that the user asked for, with their instalments and what was paid on them up to the final date.
#pragma once

#include "platform/platform.h"

namespace RptCheckBills {

struct TSomas {
  Currency Valor, Pago, Desconto;

  Currency Saldo() const { return Valor - Pago - Desconto; }
  TSomas& operator+=(const TSomas& outras);
};

struct TPagamento {
  Currency Pago, Desconto;
};

enum { Aberto = 1, PagamentoParcial = 2, Quitado = 3 };

struct TParcela {
  int Numero = 0;
  std::string Vencimento;
  Currency Valor;
  int Situacao = 0;
  std::vector<TPagamento> Pagamentos;

  TSomas Somas() const;
};

struct TDuplicata {
  std::vector<TParcela> Parcelas;

  TSomas Somas() const;
};

class TDuplicatas {
 public:
  // `tipo` is "Ent" or "Sai", with which the tables and columns of bills to pay and to receive end. Without
  // `com_saldo_zero` instalments that were settled on the final date are left out, and bills with them.
  TDuplicatas(const TnrwBaseDll& report, const std::string& tipo, bool com_saldo_zero);

  // The bill of the selection's current row; null when nothing of it is listed.
  const TDuplicata* Encontrar(const TnClientDataSet& selecao) const;

 private:
  // Company, establishment, party of bills to pay, and key.
  using TChave = std::array<std::int64_t, 4>;
  TChave Chave(const TField& empresa, const TField& estab, const TField& pessoa, const TField& chave) const;
  void PegarParcela(TnClientDataSet& linhas, TDateTime data_final);

  std::string FTipo;
  std::map<TChave, TDuplicata> FDuplicatas;
};

}  // namespace RptCheckBills
