/*
 * Prints lines of amounts by state and sums up the substitution tax of one state. Percorrer walks
 * either the list of states or the movement and ranges the other one to the current state, so that
 * its callback can read both.
 */
#include "reports/icmsstatements/interstate.h"

void ImprimirLinhaEstado(const TnrwBaseDll& report, int secao, const std::string& nome, const TRecTotalInterestadual& valores,
                         TColunasEstado colunas) {
  report.RepParam("pEstado", nome);
  for (const auto& [valor, soma] : colunas) report.RepParam(valor, Dinheiro(valores.*soma));
  report.RepPrintSection(secao);
}

void TListaEstados::Percorrer(TnClientDataSet& movimento, bool todos,
                              const std::function<void(const std::string& sigla, const std::string& nome)>& linha) {
  // A range left by an earlier walk would hide rows from this one.
  movimento.CancelRange();
  curEstado.CancelRange();
  TnClientDataSet& origem = Origem(movimento, todos);
  TnClientDataSet& auxiliar = todos ? movimento : curEstado;
  const TField estado = origem["SIGLAESTADO"], nome = curEstado["NOMEESTADO"];
  for (origem.First(); !origem.Eof(); origem.Next()) {
    const std::string sigla = estado.AsString();
    auxiliar.SetRange({sigla});
    linha(sigla, nome.AsString());
  }
}

TValorST ValorSTDoEstado(TnClientDataSet& subst_tribut, const std::string& sigla) {
  constexpr int kPetroleoEnergia = 11401;
  const TField estado = subst_tribut["SIGLAESTADO"], estado_da_pessoa = subst_tribut["SIGLAESTADOPESSOA"],
               operacao = subst_tribut.FindField("CODIGOOPERACAOFIS"), valor = subst_tribut["VALORSUBTRIBUT"];
  TValorST resultado;
  for (subst_tribut.First(); !subst_tribut.Eof(); subst_tribut.Next()) {
    const std::string escrito = estado.AsString();
    // A row with "SP" written on it and a party from "RJ" counts for SP alone; with nothing
    // written on it, it counts for RJ.
    if ((escrito.empty() ? estado_da_pessoa.AsString() : escrito) != sigla) continue;
    (operacao.AsInteger() == kPetroleoEnergia ? resultado.PetroleoEnergia : resultado.Outros) += valor.AsCurrency();
  }
  return resultado;
}
