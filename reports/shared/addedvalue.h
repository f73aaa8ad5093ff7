// What of a posting doesn't count for the ICMS added value, by the code that its CFOP has (EXVALORADICIONAL).
#pragma once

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
