/*
 * Chooses the tax of a provider run, reads and names the tax of a posting's origin key, and looks
 * up whether accounting already holds a posting.
 */
#include "reports/conference/taxpostings.h"

void EscolherImposto(TnDMPowerParam& provedor, std::span<const TOpcaoImposto> opcoes, const std::string& codigo) {
  provedor.ReiniciarParametros();
  for (const TOpcaoImposto& opcao : opcoes) provedor.SetParam(opcao.Parametro, codigo == opcao.Codigo ? "1" : "0");
}

// Characters 4 and 5, counted from 1: "ABC07" gives 7, and a key without a number there gives 0.
int ImpostoDaChave(const std::string& chave) { return StrToIntDef(Copy(chave, 4, 2), 0); }

std::string DescricaoImposto(int imposto) {
  switch (imposto) {
    case kICMS: return "ICMS";
    case kISSQN: return "ISS";
    case kIPI: return "IPI";
    case kFunRural: return "FunRural";
    case kSimples: return "SIMPLES Fed";
    case kLucroReal: return "Lucro Real";
    case kSimplesNacional: return "Super SIMPLES";
    case kPresumidoPisCofins: return "LP(PIS/COFINS)";
    case kPresumidoIRPJCSLL: return "LP(IRPJ/CSLL)";
    default: return "";
  }
}

void TLctosGravados::IniciarPeriodo(TDateTime inicio, TDateTime fim) {
  FDataInicial = inicio;
  FDataFinal = fim;
  // Forgets the last query, whose rows belong to the old period even if company and origin are the
  // same.
  FOldCodigoEmpresaCtb = 0;
  FOldChaveOrigem.clear();
}

bool TLctosGravados::Existe(int empresa, const std::string& chave_origem, const TKeyValues& lcto) {
  if (empresa != FOldCodigoEmpresaCtb || chave_origem != FOldChaveOrigem) {
    curLctoCtb.Executar({empresa, FDataInicial, FDataFinal, chave_origem});
    FOldCodigoEmpresaCtb = empresa;
    FOldChaveOrigem = chave_origem;
  }
  return curLctoCtb.FindKey(lcto);
}
