// The substitution tax and the DIFAL/FCP of each state concerned in a period: a page for each state.
#pragma once

#include "platform/platform.h"

class TTributosPorEstado {
 public:
  struct TTitulos {
    const char* NoEstado;  // around the name of the tax
    const char* OutrosEstados;
    const char* SubstTributaria;
    const char* Difal;
  };
  static constexpr TTitulos kEspacados{"I C M S  -  %s   N O   E S T A D O", "I C M S  -   %s   O U T R O S   E S T A D O S",
                                       "S U B S T I T U I Ç Ã O   T R I B U T Á R I A", "D I F A L / F C P"};
  static constexpr TTitulos kCorridos{"ICMS - %s NO ESTADO", "ICMS - %s OUTROS ESTADOS", "SUBSTITUIÇÃO TRIBUTÁRIA", "DIFAL/FCP"};

  struct TConfig {
    TTitulos Titulos;
    std::vector<int> SecoesTitulo;  // show pTipoResumo over a block
    int Linha;                      // of a block, for the room that its title needs beneath
    int Fim;                        // closes a block
    // Prints a numbered line of a block with its amount.
    std::function<void(const std::string& texto, const std::string& valor)> ImprimirLinha;
    std::function<int(const std::string& texto)> LinhasDoTexto = {};  // where a line can wrap
    // The substitution tax of the book's own state, where it doesn't come from the provider: whether there is any, and its
    // block under this title.
    std::function<bool()> TemNoEstado = {};
    std::function<void(const std::string& titulo)> ImprimirNoEstado = {};
    bool OmitirDoLivro = false;    // only the other states have pages
    bool IgnorarIcmsDifa = false;  // asked of the substitution tax
    const char* OrdemDifal = "";   // of the lines of DIFAL/FCP, the state first; by default the provider's
  };

  TTributosPorEstado(const TnrwBaseDll& livro, TConfig config) : livro_(livro), config_(std::move(config)) {
    if (config_.IgnorarIcmsDifa) FDMSubstTrib.SetParam("pIgnorarIcmsDifa", 1);
  }

  // Leaves the blocks of the substitution tax out, or prints them again.
  void SetImprimirSubstTrib(bool imprimir) { com_subst_trib_ = imprimir; }
  // Runs both providers for the period and prints their states, that of the book first.
  void Imprimir(std::string_view estado_do_livro, int empresa, int estab, const TDatasPeriodo& dias);

 private:
  // The states with lines, each once: the book's own first, the others in alphabetical order.
  TStrings ListarEstados(std::string_view estado_do_livro, bool tem_no_estado) const;
  void ImprimirQuadro(TnDMPowerParam& provedor, const char* tributo, const std::string& uf, bool do_livro) const;
  std::string GetNomeQuadro(const char* tributo, const std::string& uf, bool do_livro) const;

  const TnrwBaseDll& livro_;
  TConfig config_;
  bool com_subst_trib_ = true;
  TnDMPowerParam FDMSubstTrib{"TkTaxDPGerarSubTribut"}, FDMDifalFCP{"TkTaxDPGerarDIFALFCP"};
};
