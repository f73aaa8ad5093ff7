// The ISS withheld at source in a period: from the exits of an establishment, and by it from its entries.
#pragma once

#include "platform/platform.h"

namespace RptBookServiceShort {

struct TValorRetido {
  Currency Base, Valor;
};

struct TDocumentoRetido {
  std::string Numero, Especie, Serie;
  std::string Pessoa = {}, CNPJ = {}, Municipio = {}, UF = {};  // the other party
  TValorRetido Retido = {};
};

class TRetencoes {
 public:
  enum class TOrigem { Saidas, Entradas };

  TRetencoes();
  void Executar(int empresa, int estab, const TDatasPeriodo& dias);

  // What was withheld from the posting of this key.
  TValorRetido DoLancamento(TOrigem origem, std::int64_t chave);
  // Cancelled documents are left out, of the total and of the list.
  Currency TotalDasEntradas();
  std::vector<TDocumentoRetido> Documentos(TOrigem origem);

 private:
  struct TMapDocumento {
    MAP_FIELDS(ChaveLctoFis, NumeroNF, NumeroNFFinal, EspecieNF, SerieNF, SubserieNF, CodigoPessoa, CodigoMunicOrigem, SiglaEstadoOrigem)
  };
  std::set<std::int64_t> EntradasCanceladas();
  TDocumentoRetido LerDocumento(TOrigem origem);

  TnDMPowerParam FDMRetido{"TkTaxDPListarLctoFisRetidoTotal"};
  TnClientDataSet& cdsDocFiscal = FDMRetido.FindComponent("cdsDocFiscal");
  TnClientDataSet& cdsImposto = FDMRetido.FindComponent("cdsImposto");
  TnClientDataSet& cdsPessoa = FDMRetido.FindComponent("cdsPessoa");
  TnClientDataSet& cdsMunicipio = FDMRetido.FindComponent("cdsMunicipio");
  TMapDocumento FDocumento = MapearFields<TMapDocumento>(cdsDocFiscal);
};

}  // namespace RptBookServiceShort
