// The ISS withheld at source in a period: from the exits of an establishment, and by it from its entries.
#pragma once

#include "platform/platform.h"

namespace RptBookServiceShort {

struct TRetido {
  Currency Base, Valor;
};

struct TDocumentoRetido {
  std::string Numero, Especie, Serie;
  std::string Pessoa = {}, CNPJ = {}, Municipio = {}, UF = {};  // the other party
  TRetido Retido = {};
};

class TRetencoes {
 public:
  enum class TOrigem { Saidas, Entradas };

  TRetencoes();
  void Executar(int empresa, int estab, const TDatasPeriodo& dias);

  // What was withheld from the posting of this key.
  TRetido DoLancamento(TOrigem origem, std::int64_t chave);
  Currency TotalDasEntradas();
  // The documents to list; cancelled ones are left out.
  std::vector<TDocumentoRetido> Documentos(TOrigem origem);

 private:
  struct TMapDocumento {
    MAP_FIELDS(ChaveLctoFis, NumeroNF, NumeroNFFinal, EspecieNF, SerieNF, SubserieNF, CodigoPessoa, CodigoMunicOrigem, SiglaEstadoOrigem)
  };
  TDocumentoRetido LerDocumento(TOrigem origem);

  TnDMPowerParam FDMRetido{"TkTaxDPListarLctoFisRetidoTotal"};
  TnClientDataSet& cdsDocFiscal = FDMRetido.FindComponent("cdsDocFiscal");
  TnClientDataSet& cdsImposto = FDMRetido.FindComponent("cdsImposto");
  TnClientDataSet& cdsPessoa = FDMRetido.FindComponent("cdsPessoa");
  TnClientDataSet& cdsMunicipio = FDMRetido.FindComponent("cdsMunicipio");
  TMapDocumento FDocumento = MapearFields<TMapDocumento>(cdsDocFiscal);
};

}  // namespace RptBookServiceShort
