// Interstate operations of an establishment by the state of the other party: an entries block and an exits
// block with a line for each state.
#pragma once

#include <span>

#include "platform/platform.h"

// The amounts of a line or of a block. NCONT stands for parties that don't pay ICMS, and the last two are
// substitution tax.
struct TRecTotalInterestadual {
  Currency VALORCONTABIL = {}, BASECALCULO = {}, OUTRAS = {}, VALORCONTABILNCONT = {}, BASECALCULONCONT = {}, VLRUSOCONSUMO = {}, VLRATIVOIMOB = {},
           PETROLEOENERG = {}, OUTROSPRODUTOS = {};
};

// The columns of a block: report value and amount.
struct TColunaEstado {
  const char* valor;
  Currency TRecTotalInterestadual::*soma;
};
using TColunasEstado = std::span<const TColunaEstado>;

// The exits show their other amounts where the entries show petroleum and energy.
inline constexpr TColunaEstado kColunasSaida[] = {{"pVlrContabilCont", &TRecTotalInterestadual::VALORCONTABIL},
                                                  {"pBaseCalcCont", &TRecTotalInterestadual::BASECALCULO},
                                                  {"pVlrContabilNCont", &TRecTotalInterestadual::VALORCONTABILNCONT},
                                                  {"pBaseCalcNCont", &TRecTotalInterestadual::BASECALCULONCONT},
                                                  {"pPetroleoEnergia", &TRecTotalInterestadual::OUTRAS},
                                                  {"pOutrosProdutos", &TRecTotalInterestadual::OUTROSPRODUTOS}};

void ImprimirLinhaEstado(const TnrwBaseDll& report, int secao, const std::string& nome, const TRecTotalInterestadual& valores,
                         TColunasEstado colunas);

// The states of Brazil.
class TListaEstados {
 public:
  void Carregar() { curEstado.Executar(); }

  // The rows that a block follows: all states, or only those with movement. Without any, it has no lines.
  TnClientDataSet& Origem(TnClientDataSet& movimento, bool todos) { return todos ? curEstado : movimento; }
  // Calls `linha` with code and name of each state of the block, while `movimento`, which is ordered by
  // SIGLAESTADO, shows the state's rows or stands on its one row.
  void Percorrer(TnClientDataSet& movimento, bool todos, const std::function<void(const std::string& sigla, const std::string& nome)>& linha);

 private:
  TConsulta curEstado{"select * from ESTADO where ESTADOBRASIL = '1' and SIGLAESTADO <> 'ZF'", "SIGLAESTADO"};
};

struct TValorST {
  Currency PetroleoEnergia, Outros;
  Currency Total() const { return PetroleoEnergia + Outros; }
};
// The substitution tax of a state. A row counts for the state written on it, and only without one for that
// of the party.
TValorST ValorSTDoEstado(TnClientDataSet& subst_tribut, const std::string& sigla);
