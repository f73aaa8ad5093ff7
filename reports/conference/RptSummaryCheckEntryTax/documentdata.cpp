/*
 * Builds the SQL for product lines, product totals and freight totals once, from the user's
 * filters, and leaves it to Carregar to run it for each establishment. The public cursors hold an
 * establishment's rows only after Carregar, and only those that the options ask for. The two
 * lookups by name need no such call: they read on first request and keep what they found.
 */
#include "reports/conference/RptSummaryCheckEntryTax/documentdata.h"

namespace RptSummaryCheckEntryTax {

TDadosDocumento::TDadosDocumento(const TParametros& parametros)
    : curLctoProduto({}, "CHAVELCTOFIS;SEQ"), curTotalProduto({}, "CHAVELCTOFIS"), curTotalFrete({}, "CHAVELCTOFIS"), FParametros(parametros) {
  // Lines from 991 on are not products.
  const std::string produtos = " and X.SEQ < 991";
  curLctoProduto.SetSQL(SQLDosDocumentos("PRODUTO", "X.CODIGOPRODUTO, X.QUANTIDADE, X.VALORUNITARIO, X.VALORTOTAL, X.SEQ", produtos));
  curTotalProduto.SetSQL(SQLDosDocumentos("PRODUTO",
                                          "cast(sum(X.QUANTIDADE) as numeric(15,6)) QTDETOTAL, cast(sum(X.VALORTOTAL) as numeric(14,2)) VALORTOTAL",
                                          produtos + " group by 1"));
  // Only exits tell the documents whose freight they carry.
  if (FParametros.FTipoMovimento != Entradas)
    curTotalFrete.SetSQL(
        SQLDosDocumentos("CONFRETE", "count(X.SEQ) QTDENOTAS, cast(sum(X.VALORTOTALNF) as numeric(14,2)) VALORTOTAL", " group by 1"));
}

// A query on a detail table of the movement's documents, under the user's filters.
std::string TDadosDocumento::SQLDosDocumentos(const std::string& tabela, const std::string& colunas, const std::string& final) const {
  // Table, key and join share the movement's suffix: for Entradas, "PRODUTO" gives
  // LCTOFISENTPRODUTO joined to LCTOFISENT by CHAVELCTOFISENT. The alias CHAVELCTOFIS hides this,
  // so callers look up the same key for both movements.
  const std::string documento = FParametros.FTipoMovimento == Entradas ? "LCTOFISENT" : "LCTOFISSAI", chave = "X.CHAVE" + documento;
  std::string sql = "select " + chave + " CHAVELCTOFIS, " + colunas + " from " + documento + tabela + " X join " + documento +
                    " L on L.CODIGOEMPRESA = X.CODIGOEMPRESA and L.CHAVE" + documento + " = " + chave +
                    " where X.CODIGOEMPRESA = :pCodigoEmpresa and X.CODIGOESTAB = :pCodigoEstab and " +
                    (FParametros.PorData() ? "X.DATALCTOFIS" : "L.DATAHORALCTOFIS") + " between :pInicio and :pFim";
  if (FParametros.FChaveInicial > 0) sql += " and " + chave + " >= " + ValorParaSQL(FParametros.FChaveInicial);
  if (FParametros.FChaveFinal > 0) sql += " and " + chave + " <= " + ValorParaSQL(FParametros.FChaveFinal);
  if (!FParametros.FEspecie.empty()) sql += " and upper(L.ESPECIENF) = " + ValorParaSQL(FParametros.FEspecie);
  // `final` may hold a "group by", so it has to follow every condition. Its "group by 1" means the
  // first column selected, which must therefore remain the document's key.
  return sql + final;
}

void TDadosDocumento::Carregar(int empresa, int estab) {
  const std::vector<Variant> valores = {empresa, estab, FParametros.Inicio(), FParametros.Fim()};
  if (FParametros.FExibirDadosProduto) {
    // The register belongs to a company, so a second establishment of the same company reuses the
    // rows already read.
    if (empresa != FEmpresaDosProdutos) curProduto.Executar({empresa});
    FEmpresaDosProdutos = empresa;
    curLctoProduto.Executar(valores);
  }
  if (!FParametros.FListarOutrasInfo) return;
  curTotalProduto.Executar(valores);
  // The constructor leaves this SQL empty for entries, and then there is nothing to run.
  if (!curTotalFrete.SQL().empty()) curTotalFrete.Executar(valores);
}

std::string TDadosDocumento::NomeMunicipio(const TField& codigo, const TField& estado) {
  const std::string condicao = "CODIGOMUNIC = " + ValorParaSQL(codigo.AsInteger()) + " and SIGLAESTADO = " + ValorParaSQL(estado.AsString());
  // A new condition gets an empty name first and is then looked up. A city that is not found keeps
  // the empty name, so the database is asked once for each pair of code and state.
  const auto [municipio, novo] = FMunicipios.try_emplace(condicao);
  if (novo) municipio->second = PegarValorCampo("MUNICIPIO", "NOMEMUNIC", condicao).AsString();
  return municipio->second;
}

std::optional<std::string> TDadosDocumento::DescrOperacaoFis(int codigo) {
  if (!curOperacaoFis.Active()) curOperacaoFis.Executar();
  if (!curOperacaoFis.FindKey({codigo})) return std::nullopt;
  return curOperacaoFis["DESCROPERACAOFIS"].AsString();
}

}  // namespace RptSummaryCheckEntryTax
