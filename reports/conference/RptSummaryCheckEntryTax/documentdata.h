// What the summary check reads from the database itself: products, freight, cities and fiscal operations.
#pragma once

#include "reports/conference/RptSummaryCheckEntryTax/parameters.h"

namespace RptSummaryCheckEntryTax {

class TDadosDocumento {
 public:
  explicit TDadosDocumento(const TParametros& parametros);

  // Reads what the options ask for of the establishment's documents.
  void Carregar(int empresa, int estab);

  // Empty when there is no such city.
  std::string NomeMunicipio(const TField& codigo, const TField& estado);
  // The fiscal operation's name; nothing when the register lacks it.
  std::optional<std::string> DescrOperacaoFis(int codigo);

  TConsulta curProduto{"select CODIGOPRODUTO, DESCRPRODUTO, CODIGONCM from PRODUTO where CODIGOEMPRESA = :CodigoEmpresa", "CODIGOPRODUTO"};
  // The product lines, and per document the totals of its products and of the documents whose freight it carries.
  TConsulta curLctoProduto, curTotalProduto, curTotalFrete;

 private:
  std::string SQLDosDocumentos(const std::string& tabela, const std::string& colunas, const std::string& final) const;

  const TParametros& FParametros;
  int FEmpresaDosProdutos = -1;
  TConsulta curOperacaoFis{"select CODIGOOPERACAOFIS, DESCROPERACAOFIS from OPERACAOFIS", "CODIGOOPERACAOFIS"};
  std::map<std::string, std::string> FMunicipios;
};

}  // namespace RptSummaryCheckEntryTax
