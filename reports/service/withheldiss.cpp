/*
 * Reads the withheld ISS of an establishment once for a range of days, then answers from the
 * loaded rows. Carregar must run before DaSaida, which finds one exit by its posting key, and
 * before DasEntradas, which walks the entries of a period inside that range. City names come from
 * a table of their own, read at the first request.
 */
#include "reports/service/withheldiss.h"

namespace {

// The names are those of the columns that curEntradasRet selects.
struct TMapEntrada {
  MAP_FIELDS(DATALCTOFIS, NUMERONF, ESPECIENF, SERIENF, CODIGOCFOP, VALORCONTABIL, BASECALCULOISSQN, VALORISSQN, NOMEPESSOA, INSCRFEDERAL,
             SIGLAESTADO, CODIGOMUNIC)
};

}  // namespace

std::string SelecionarEntradasRetidas(const std::string& colunas, const std::string& condicao) {
  // The left joins keep records without a CFOP or a person, and "is distinct from" also keeps
  // those whose FINALIDADE is null, which "<>" would drop. The condition is joined by "and", so
  // one that contains "or" needs its own parentheses.
  return "select " + colunas +
         " from LCTOFISENTRETIDO R"
         " left join CFOP C on C.CODIGOEMPRESA = R.CODIGOEMPRESA and C.CODIGOESTAB = R.CODIGOESTAB and C.CODIGOCFOP = R.CODIGOCFOP"
         " left join PESSOA P on P.CODIGOPESSOA = R.CODIGOPESSOA"
         " where R.CODIGOEMPRESA = :CodigoEmpresa and R.CODIGOESTAB = :CodigoEstab and R.DATALCTOFIS between :DataInicial and :DataFinal"
         " and C.FINALIDADE is distinct from 3" +
         (condicao.empty() ? "" : " and " + condicao);
}

void TRetencoesISS::Carregar(int empresa, int estab, const TDatasPeriodo& dias) {
  // Both queries take their four parameters in this order.
  for (TConsulta* retidos : {&curSaidasRet, &curEntradasRet}) retidos->Executar({empresa, estab, dias.Inicial, dias.Final});
}

std::optional<TRetidoISS> TRetencoesISS::DaSaida(const Variant& chave) {
  // The query leaves out rows with a value of 0, so such an exit is not found either.
  if (!curSaidasRet.FindKey({chave})) return std::nullopt;
  return TRetidoISS{.Data = curSaidasRet["DATALCTOFIS"].AsDateTime(),
                    .Base = curSaidasRet["BASECALCULOISSQN"].AsCurrency(),
                    .Valor = curSaidasRet["VALORISSQN"].AsCurrency()};
}

std::vector<TRetidoISS> TRetencoesISS::DasEntradas(const TDatasPeriodo& dias, TnrwReport* progresso) {
  std::vector<TRetidoISS> retidos;
  const auto entrada = MapearFields<TMapEntrada>(curEntradasRet);
  // The range works on the date because that is the first column of the index.
  curEntradasRet.SetRange({dias.Inicial}, {dias.Final});
  for (curEntradasRet.First(); !curEntradasRet.Eof(); curEntradasRet.Next()) {
    // When the user stops, the entries gathered so far are still returned.
    if (progresso && progresso->CSLShowProgress(curEntradasRet)) break;
    const Currency base = entrada.BASECALCULOISSQN.AsCurrency(), valor = entrada.VALORISSQN.AsCurrency();
    // An entry with a base of 200.00 and a value of 0 stays in the list, unlike such an exit.
    if (base + valor == Currency()) continue;
    retidos.push_back({.Data = entrada.DATALCTOFIS.AsDateTime(),
                       .Base = base,
                       .Valor = valor,
                       .Numero = entrada.NUMERONF.AsLargeInt(),
                       .Especie = entrada.ESPECIENF.AsString(),
                       .Serie = entrada.SERIENF.AsString(),
                       .Pessoa = entrada.NOMEPESSOA.AsString(),
                       .CNPJ = entrada.INSCRFEDERAL.AsString(),
                       .Municipio = NomeMunicipio(entrada.SIGLAESTADO, entrada.CODIGOMUNIC),
                       .UF = entrada.SIGLAESTADO.AsString(),
                       .CodigoCFOP = entrada.CODIGOCFOP.AsLargeInt(),
                       .Contabil = entrada.VALORCONTABIL.AsCurrency()});
  }
  return retidos;
}

std::string TRetencoesISS::NomeMunicipio(const TField& estado, const TField& codigo) {
  if (!curMunicipio.Active()) curMunicipio.Executar();
  return curMunicipio.FindKey({estado.Value(), codigo.AsInteger()}) ? curMunicipio["NOMEMUNIC"].AsString() : "";
}
