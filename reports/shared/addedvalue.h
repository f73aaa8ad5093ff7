// The ICMS value added: what leaves and enters an establishment, without what is excluded.
#pragma once

#include "platform/platform.h"

// What of a posting doesn't count, by the code that its CFOP has (EXVALORADICIONAL).
inline constexpr const char* kExclusoesValorAdicional[] = {"Desconhecido",
                                                           "Destinadas a uso ou consumo ou ativo fixo",
                                                           "Prestação de serviços sujeitas a ISS",
                                                           "25% das transferências efetuadas a preço venda varejo",
                                                           "Subsídio concedido por órgãos dos Governos Federal/Estadual/Municipal",
                                                           "IPI relativo a aquisição e/ou saída matéria prima/mercadoria",
                                                           "De conserto, reparo ou industrialização",
                                                           "De demonstração, consignação e exposição",
                                                           "Com destino a dep. fechado e/ou armazém geral",
                                                           "Alienação fiduciaria em garantia",
                                                           "Relativas as mercadorias de terceiros",
                                                           "Parcela do ICMS paga na fonte (Substituição Tributária)",
                                                           "Não considera no quadro \"M\" e nos Anexos"};

// Whether the accounting value of a CFOP counts (ENTRABASEVALORADICIONAL).
inline constexpr int kEntraNaBase = 1, kExcluidoDaBase = 2;

struct TValorAdicionado {
  struct TLado {
    Currency Base, Exclusoes;
    Currency Liquido() const { return Base - Exclusoes; }
  };
  TLado Saidas, Entradas;

  Currency Total() const { return Saidas.Liquido() - Entradas.Liquido(); }
  TValorAdicionado& operator+=(const TValorAdicionado& outro);
};

// That of the lines of TkTaxDPListarDemoCalcValorAdicionado.
TValorAdicionado SomarValorAdicionado(TnClientDataSet& linhas);
