// Columns that the monthly ICMS statements of several states show alike.
#pragma once

#include <array>

#include "reports/shared/columns.h"

// Entries and exits by CFOP, with the tax that others have withheld or will pay.
inline constexpr std::array<TColuna, 9> kColunasEntradaCFOP{{{"CFOP", "pCFOP", TForma::Texto},
                                                             {"Natureza", "pNatureza", TForma::Texto},
                                                             {"ValorContabil", "pVlrContabil"},
                                                             {"BaseCalculo", "pVlrBsCalculo"},
                                                             {"ICMSCreditado", "pICMSCreditado"},
                                                             {"ICMSSubs.Fonte", "pFonte"},
                                                             {"ICMSSubs.Entradas", "pEntradas"},
                                                             {"Isentas", "pIsentas"},
                                                             {"Outras", "pOutras"}}};
inline constexpr std::array<TColuna, 9> kColunasSaidaCFOP{{{"CFOP", "pCFOP", TForma::Texto},
                                                           {"Natureza", "pNatureza", TForma::Texto},
                                                           {"ValorContabil", "pVlrContabil"},
                                                           {"BaseCalculo", "pVlrBsCalculo"},
                                                           {"ICMSDebitado", "pICMSCreditado"},
                                                           {"ICMSSubs.Estado", "pFonte"},
                                                           {"ICMSSubs.OutrasUF", "pEntradas"},
                                                           {"Isentas", "pIsentas"},
                                                           {"Outras", "pOutras"}}};
// The labels that make such a row bold.
inline constexpr const char* kEtiquetasCFOP[] = {"Etiqueta13", "Etiqueta2",  "Etiqueta15", "Etiqueta16",
                                                 "Etiqueta17", "Etiqueta18", "Etiqueta19", "Etiqueta20"};
// The same for a line of a text and its amount.
inline constexpr const char* kEtiquetasLinha[] = {"Etiqueta32", "Etiqueta33"};

// The text of a numbered line: "3 Estornos".
inline std::string DescricaoNumerada(const TnClientDataSet& linha) { return linha["Seq"].AsString() + " " + linha["Descricao"].AsString(); }

// What is owed to the state.
inline constexpr TColuna kColunasDebitoEstadual[] = {{"DataInicial", "pDataInicialDebEst", TForma::Data},
                                                     {"DataFinal", "pDataFinalDebEst", TForma::Data},
                                                     {"DataVencimento", "pDataVencDebEst", TForma::Data},
                                                     {"CodigoImposto", "pCodImpostoDebEst", TForma::Texto},
                                                     {"ValorDebito", "pValorDebitoEst"}};

// The same columns, where an amount in these doesn't keep a row that is else zeroed.
template <std::size_t N>
constexpr std::array<TColuna, N> SemContar(std::array<TColuna, N> colunas, std::initializer_list<std::string_view> nomes) {
  for (TColuna& coluna : colunas)
    for (const std::string_view nome : nomes)
      if (nome == coluna.Coluna) coluna.Conta = kNaoConta;
  return colunas;
}

// Entries and exits of PE and RN, where tax withheld at source, or with an exit, keeps no row that is else zeroed.
inline constexpr auto kColunasEntradaSemRetido = SemContar(kColunasEntradaCFOP, {"ICMSSubs.Fonte"});
inline constexpr auto kColunasSaidaSemRetido = SemContar(kColunasSaidaCFOP, {"ICMSSubs.Estado", "ICMSSubs.OutrasUF"});
