// The IPI movement of an establishment over a range of posting dates: by CFOP of four digits for the IPI assessment
// book, by document and whole CFOP for the registers.
#pragma once

#include "platform/platform.h"

struct TPedidoMovimentoIPI {
  int CodigoEmpresa, CodigoEstab;
  TDateTime DataInicial, DataFinal;
  bool EhLivroIPI = false;          // entries and exits by CFOP, instead of one side by document
  bool IPIDetalhamento = false;     // by CFOP, but from the product lines
  std::string IPIOutras = {};       // how the fiscal provider details the IPI of "others"
  bool QuebrarPorAliquota = false;  // by document: also by rate
  bool EhSaida = false;             // by document: exits
};

// Totals by CFOP, from the fiscal provider.
class TkTaxDPListarFisTotalMovimentoIPI {
 public:
  void Executar(const TPedidoMovimentoIPI& pedido);
  TnClientDataSet& CdsMovimentoIPI() { return FDMFisco.FindComponent("cdsTotalCFOP"); }
  TnClientDataSet& CdsCFOP() { return FDMFisco.FindComponent("cdsCFOP"); }

 private:
  TnDMPowerParam FDMFisco{"TkTaxDPListarLctoFisFisco"};
};

// Sums of the postings' product lines.
class TkTaxDPListarMovimentoIPIProduto {
 public:
  void Executar(const TPedidoMovimentoIPI& pedido);
  TnClientDataSet& CdsMovimentoIPI() { return FCdsMovimentoIPI; }
  TnClientDataSet& CdsCFOP() { return FCdsCFOP; }

 private:
  void ListarDocumentos(const TPedidoMovimentoIPI& pedido);
  void ListarCFOPs(const TPedidoMovimentoIPI& pedido);

  TConsulta curDados;
  TnClientDataSet FCdsMovimentoIPI, FCdsCFOP;
};

// Lists from the source that serves the request. The results stay valid until the next run.
class TkTaxListarMovimentoIPI {
 public:
  void Executar(const TPedidoMovimentoIPI& pedido);
  TnClientDataSet& CdsMovimentoIPI() { return *FCdsMovimentoIPI; }
  TnClientDataSet& CdsCFOP() { return *FCdsCFOP; }

 private:
  TkTaxDPListarFisTotalMovimentoIPI FDPListarMovimentoIPINotas;
  TkTaxDPListarMovimentoIPIProduto FDPListarMovimentoIPIProdutos;
  TnClientDataSet* FCdsMovimentoIPI = nullptr;
  TnClientDataSet* FCdsCFOP = nullptr;
};
