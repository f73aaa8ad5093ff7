// The headings, the totals and the empty lines of a report whose breaks stand inside each other, each level further to
// the right. A report has one as a member. It fills the amounts of a total itself, before it prints it.
#pragma once

#include "platform/platform.h"

class TImpressoraQuebras {
 public:
  explicit TImpressoraQuebras(const TnrwBaseDll& relatorio) : FDll(relatorio) {}

  static constexpr int kTitulo = 8, kTotal = 10;
  enum class TNivel { Movimento, Quebra, SubQuebra, Detalhe, SubDetalhe };

  // The main break stands where the movement does, unless something is outside it. With one establishment what is
  // inside the break moves there too.
  void SetNivelExterno(bool externo) { FNivelExterno = externo; }
  int Posicao(TNivel nivel) const;

  // On the page of the line that it heads.
  void ImprimirTitulo(TNivel nivel, std::string_view texto);
  void ImprimirTotal(TNivel nivel, std::string_view texto) const;
  // On the page of the line that explains it, or that it heads.
  void ImprimirTotalComSeguinte(TNivel nivel, std::string_view texto) const;
  // If it fits on the page. It never begins one.
  void ImprimirLinhaEmBranco();
  // For a whole print, as long as the answer lives: empty lines that follow each other print as one.
  [[nodiscard]] auto JuntarLinhasEmBranco() {
    FJuntarLinhas = true;
    return TScopedEvent(FDll.Relatorio().OnBeforeSection, [this](int secao) {
      if (secao != kTitulo || !FDll.RepParam("RQuebra").empty()) FLinhaEmBranco = false;
    });
  }

 private:
  void PreencherTitulo(TNivel nivel, std::string_view texto) const;
  void PreencherTotal(TNivel nivel, std::string_view texto) const;

  const TnrwBaseDll& FDll;
  bool FNivelExterno = false;
  bool FJuntarLinhas = false;
  bool FLinhaEmBranco = false;  // what printed last is an empty line, which must not be repeated
};
