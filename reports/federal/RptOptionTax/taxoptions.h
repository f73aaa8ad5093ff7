// The options that a company and its establishments hold for a tax, from the application's repository, and the
// texts that describe them.
#pragma once

#include <span>

#include "platform/platform.h"

namespace RptOptionTax {

class TOpcoesImposto {
 public:
  TOpcoesImposto(int tipo_imposto, TDateTime data_base);
  // What narrows the options down, for the taxes that have such a choice.
  void SetFiltro(std::string_view nome, const Variant& valor) { repositorio_.SetParam(nome, valor); }

  // Loads the options of a company that are in force on the base date. They are walked through Registros.
  void Carregar(int empresa);
  TnClientDataSet& Registros() { return registros_; }

  // Of the current option. Codes are read as texts: one that isn't set is empty.
  std::string Texto(std::string_view coluna) const { return registros_[coluna].AsString(); }
  bool Eh(std::string_view coluna, std::string_view codigo) const { return Texto(coluna) == codigo; }
  bool Optante() const { return Eh("OPTANTE", "1"); }
  // The code and variation of a tax: of CODIGOIMPOSTOPIS and VARIACAOIMPOSTOPIS for "PIS".
  std::string Imposto(std::string_view qual = "") const;
  std::string CodigoEVariacao(std::string_view qual) const;
  std::string ImpostoComDescricao() const;
  std::string Enquadramento(std::string_view regime, std::string_view porte) const;
  std::string Periodo(std::string_view coluna) const;

  // Of its establishment; empty when the company has no such one.
  std::string Estab(std::string_view coluna) const;
  // What its heading tells of it, beginning with the separator.
  std::string TituloEstab();

 private:
  std::string LocalEInscricao();
  std::string Municipio();
  std::string TipoApuracaoPE() const;

  int tipo_imposto_;
  TDateTime data_base_;
  int empresa_ = 0;
  TnDMPowerParam repositorio_{"TkTaxRepositorioImpOptante"};
  TnClientDataSet& registros_ = repositorio_.FindComponent("curOpcaoImposto");
  TnClientDataSet& estabs_ = repositorio_.FindComponent("curEstab");
  TnClientDataSet& impostos_ = repositorio_.FindComponent("curImposto");
  TnClientDataSet municipios_;
};

// A report value of the description line, and its text for an opting company.
struct TValorOpcao {
  const char* Nome;
  std::string (*Texto)(const TOpcoesImposto& opcao);
};

struct TImposto {
  int Tipo;
  std::span<const TValorOpcao> Valores;
  bool PorEstabelecimento = false;
  bool SempreDescreve = false;  // the values of a company that doesn't opt show as well
};
// Null for a tax without options.
const TImposto* EncontrarImposto(int tipo);

}  // namespace RptOptionTax
