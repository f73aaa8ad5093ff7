/*
 * Ties each option number to a kind of code, a column of the item lines and, for tax situation
 * codes, the list that describes them. LerParametros walks the table to bind the options to be
 * totalized to their columns. ValorChave then makes the text under which GerarTotalizacao adds up
 * a line, and TextoChave makes the printed description from that text.
 */
#include "reports/totals/RptTotalTaxProduct/RptTotalTaxProduct.h"
#include "reports/totals/productlines.h"

namespace RptTotalTaxProduct {

constexpr TChave kTabela[] = {{1, TCriterio::Cst, "CDSITUATRIBUTPIS", &LstCSTCxPIS, 2},
                              {kCstICMS, TCriterio::Cst, "CODIGOSITUACAOTRIBUT", &LstCSTCxICMS_2013, 3},
                              {2, TCriterio::Cfop, "CODIGOCFOP"},  // PIS/COFINS
                              {6, TCriterio::Cfop, "CODIGOCFOP"},  // ICMS
                              {3, TCriterio::TipoCredito, "TABELASPED"},
                              {kAliqPisCofins, TCriterio::AliqPisCofins, "ALIQPIS"},
                              {7, TCriterio::AliqICMS, "ALIQICMS"},
                              {9, TCriterio::Cst, "CSTISS", &LstCSTCxISS, 2},
                              {17, TCriterio::Servico, "CODLST"},
                              {8, TCriterio::Cfop, "CODIGOCFOP"},  // ISS
                              {11, TCriterio::Cst, "CSTSTICMS", &LstCSTCxICMS_2013, 3},
                              {10, TCriterio::Cfop, "CODIGOCFOP"},  // substitution tax
                              {kCstIPI, TCriterio::Cst, "CSTIPI", &LstCSTCxIPI, 2},
                              {16, TCriterio::Texto, "SIGLAESTADO"},
                              {kCfopIPI, TCriterio::Cfop, "CODIGOCFOP"},
                              {kNCM, TCriterio::Texto, "CODIGONCM"}};
const std::span<const TChave> kChaves = kTabela;

// A key as it is totalized and described.
std::string TRptTotalTaxProduct::ValorChave(const TChave& chave, const TField& coluna) {
  switch (chave.criterio) {
    case TCriterio::Cst: return CodigoCST(coluna, chave.digitos);
    // This text is already the printed description, so TextoChave hands it back unchanged through
    // its default case.
    case TCriterio::AliqICMS: return "Alíquota  de " + Dinheiro(coluna.AsFloat()) + " % de ICMS";
    default: return coluna.AsString();
  }
}

// Empty for what has no such code, or one that isn't known.
std::string TRptTotalTaxProduct::TextoChave(const TChave& chave, const std::string& valor, int estab) {
  // Must come before the switch, because StrToFloat below has no number to read in an empty text.
  if (valor.empty()) return "";
  switch (chave.criterio) {
    case TCriterio::Cst: {
      // The start of the period decides for the whole print: one from December 2012 to January
      // 2013 takes all its ICMS descriptions from the older list.
      const bool lista_antiga = chave.opcao == kCstICMS && FDataInicial < EncodeDate(2013, 1, 1);
      return TextoCST(lista_antiga ? LstCSTCxICMS : *chave.cst, valor);
    }
    case TCriterio::Cfop: return TextoCFOP(estab, valor);
    case TCriterio::TipoCredito: return TextoTabelaSped(valor);
    // The quoted point is a literal, not a decimal separator, so "1401" prints as 14.01.
    case TCriterio::Servico: return FormatFloat("0\".\"00", StrToFloat(valor));
    default: return valor;
  }
}

}  // namespace RptTotalTaxProduct
