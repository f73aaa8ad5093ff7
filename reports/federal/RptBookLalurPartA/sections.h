// The sections of the LALUR book's layout.
#pragma once

namespace RptBookLalurPartA {

inline constexpr int kTitulosParteA = 8, kLinha = 9, kFecho = 10, kTexto = 11, kTituloObservacoes = 12, kEspaco = 13, kFimPagina = 14, kQuebra = 16;
inline constexpr int kTitulosParteB = 17, kMovimento = 18, kConta = 19, kFechoParteB = 20;
inline constexpr int kAssinaturas = 21, kLocalData = 25, kReconhecimento = 26, kRequerimentoParteA = 27, kRequerimentoParteB = 28;

// What a line needs to print, in each layout.
inline constexpr int kMedidaTexto = 14, kMedidaGrafico = 15;
// What the signatures at the foot of a page need, without and with a declaration above them.
inline constexpr int kMedidaRodape = 22, kMedidaRodapeReconhecido = 23;
// Two of these make room for a heading and its first line.
inline constexpr int kMedidaQuebra = 24;

}  // namespace RptBookLalurPartA
