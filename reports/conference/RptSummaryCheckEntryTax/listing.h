// The listing of an establishment's documents with their taxes, and the totals behind it.
#pragma once

#include "reports/conference/RptSummaryCheckEntryTax/documentdata.h"
#include "reports/conference/RptSummaryCheckEntryTax/otherinfo.h"
#include "reports/conference/RptSummaryCheckEntryTax/results.h"
#include "reports/conference/RptSummaryCheckEntryTax/totals.h"

namespace RptSummaryCheckEntryTax {

// What the listing shows of each tax, by CFOP or by day as they are written.
using TResumo = std::map<std::pair<std::string, int>, TRecTotal>;

class TConferencia {
 public:
  TConferencia(const TnrwBaseDll& report, const TParametros& parametros, TResultados& resultados, TDadosDocumento& dados);

  void ImprimirDocumentos();
  void ImprimirTotais();
  const TResumo& Resumo() const { return FResumo; }

 private:
  struct TMapImposto {
    MAP_FIELDS(CHAVELCTOFIS, TIPOIMPOSTO, CODIGOCFOP, ALIQIMPOSTO, CODIGOOPERACAOFIS, VALORIMPOSTO, VALOREXVALORADICIONAL)
  };
  struct TMapDocFiscal {
    MAP_FIELDS(DATALCTOFIS, DATAEMISSAO, NUMERONF, NUMERONFFINAL, SERIENF, SUBSERIENF, ESPECIENF, CODIGOPESSOA, SIGLAESTADOORIGEM,
               CODIGOTIPODCTOSINTEGRA, COMPLHIST)
  };
  struct TMapPessoa {
    MAP_FIELDS(NOMEPESSOA, INSCRFEDERAL, INSCRESTAD, INSCRPROD, PRODUTRURAL, SIGLAESTADO, CODIGOMUNIC)
  };
  // What a document's tax lines leave for the lines below them.
  struct TDocumento {
    Variant chave;
    bool impresso = false;
    TRecTotal imposto;  // of the tax at hand
    TStrings naturezas;
    std::string pessoa, observacao;
    TOutrasInfo outras_info;
  };

  // Tax lines.
  void ImprimirDocumento();
  void ImprimirImposto(TDocumento& documento);
  void PreencherDocumento(TDocumento& documento) const;
  void PreencherPessoa(TDocumento& documento) const;
  void SomarOperacao(TDocumento& documento);
  void SomarNoResumo(const std::string& cfop, int tipo_imposto, const TRecTotal& linha);
  void ImprimirContribuicao(const TDocumento& documento, int tipo_imposto);
  void ImprimirTotalDocumento(const TRecTotal& total, bool com_uf = false) const;
  void LimparDocumento() const;
  void PreencherValores(const TRecTotal& valores) const;
  void ImprimirLinha() const;

  // The lines below them.
  void EncerrarDocumento(TDocumento& documento);
  void ImprimirProdutos(const TDocumento& documento);
  void ImprimirProduto(const TDocumento& documento);
  void AdicionarTotais(TDocumento& documento);

  const TnrwBaseDll& FReport;
  TnrwReport& FRelatorio;
  const TParametros& FParametros;
  TResultados& FResultados;
  TDadosDocumento& FDados;
  TMapImposto FImposto;
  TMapRecTotal FValores;
  TMapDocFiscal FDocFiscal;
  TMapPessoa FPessoa;

  std::map<int, TRecTotal> FTotais;  // by tax
  TResumo FResumo;
  std::vector<std::pair<int, TRecTotal>> FComplementares;  // by fiscal operation, in the order in which they came
};

}  // namespace RptSummaryCheckEntryTax
