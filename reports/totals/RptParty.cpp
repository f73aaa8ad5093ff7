// Register of persons: one entry per selected person, in short or full form.
#include "platform/platform.h"

namespace RptParty {

// Prints an entry for each person of the selection who passes the type filter. ImprimirInterno
// reads the form, prints the titles and walks the rows; Listar decides who stays, and
// ImprimirPessoa prints one line, or a line and its address in the full form. The free functions
// turn stored numbers into printed text. TMapPessoa is bound to the data set once and follows its
// current row.
struct TMapPessoa {
  MAP_FIELDS(TipoInscr, ProdutRural, CepEnderPessoa, DddFone, NumeroFone, INSCRPROD, INSCRESTAD)
};

constexpr int kTituloCompleto = 8, kTitulo = 9, kPessoa = 10, kEndereco = 11, kLinhaEmBranco = 12;
enum { Completo = 1, Resumido = 2 };  // FTipo

class TRptParty : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }
  void ImprimirInterno() override;

 private:
  bool Listar(const TMapPessoa& pessoa) const;
  void ImprimirPessoa(const TMapPessoa& pessoa) const;

  int FTipo = Completo;
};

// Type 1 with ProdutRural 1 gives the producer's number; type 2, or type 1 with ProdutRural 0,
// gives the state one. Other combinations, a blank ProdutRural with type 1 among them, give an
// empty text.
std::string InscricaoEstadual(const TMapPessoa& pessoa) {
  const std::string tipo = pessoa.TipoInscr.AsString(), produtor = pessoa.ProdutRural.AsString();
  if (tipo == "1" && produtor == "1") return pessoa.INSCRPROD.AsString();
  if (tipo != "2" && !(tipo == "1" && produtor == "0")) return "";
  const std::string inscricao = pessoa.INSCRESTAD.AsString();
  // A number made of zeros alone, such as "000", counts as exempt; otherwise the text prints as
  // stored, punctuation included.
  return LimparStrToInteger(inscricao).find_first_not_of('0') == std::string::npos ? "ISENTO" : inscricao;
}

// Some numbers are stored with their punctuation.
std::string Digitos(const std::string& texto) {
  const std::string digitos = LimparStrToInteger(texto);
  return digitos == "0" ? "" : digitos;
}

std::string Cep(const std::string& texto) {
  const std::string cep = Digitos(texto);
  // Copy counts from 1, so "90010000" becomes "90.010-000".
  return cep.empty() ? "" : Copy(cep, 1, 2) + "." + Copy(cep, 3, 3) + "-" + Copy(cep, 6, 3);
}

std::string Telefone(const std::string& ddd, const std::string& texto) {
  const std::string numero = Digitos(texto);
  // The last four digits go after the dash, but at least three stay before it: eight digits split
  // 4-4, nine split 5-4, six split 3-3.
  const int prefixo = std::max(Length(numero) - 4, 3);
  return (ddd.empty() ? "" : "(" + ddd + ")") + " " + (numero.empty() ? "" : Copy(numero, 1, prefixo) + "-" + Copy(numero, prefixo + 1, 4));
}

bool TRptParty::Listar(const TMapPessoa& pessoa) const {
  const std::string tipo = RepParam("pTipoPessoa");
  // "3" lets everyone through and "5" takes rural producers of whatever type; other values must
  // equal TipoInscr.
  return tipo == "3" || tipo == pessoa.TipoInscr.AsString() || (tipo == "5" && pessoa.ProdutRural.AsString() == "1");
}

void TRptParty::ImprimirPessoa(const TMapPessoa& pessoa) const {
  if (FTipo == Resumido) {
    RepPrintSection(kPessoa);
  } else {
    RepObjCaption("Step_1.CependerPessoa", Cep(pessoa.CepEnderPessoa.AsString()));
    RepObjCaption("Telefone", Telefone(pessoa.DddFone.AsString(), pessoa.NumeroFone.AsString()));
    ImprimirComSeguinte(kPessoa);
    RepPrintSection(kEndereco);
  }
  if (RepParamBoolean("pPularLinha")) ImprimirSeCouber(kLinhaEmBranco);
}

void TRptParty::ImprimirInterno() {
  TnClientDataSet& pessoas = DataSetSelecao();
  if (pessoas.IsEmpty()) return;
  FTipo = StrToInt(RepParam("pTipoRel"));
  if (FTipo == Completo) ImprimirComSeguinte(kTituloCompleto);
  ImprimirComSeguinte(kTitulo);
  const auto pessoa = MapearFields<TMapPessoa>(pessoas);
  for (pessoas.First(); !pessoas.Eof(); pessoas.Next()) {
    RepParam("pInscrEstadual", InscricaoEstadual(pessoa));
    if (!Listar(pessoa)) continue;
    ImprimirPessoa(pessoa);
    Relatorio().CSLShowProgress(pessoas);
  }
}

ReportClass<TRptParty> FClassDll;

}  // namespace RptParty
