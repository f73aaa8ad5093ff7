#include "reports/service/withheldiss.h"

namespace {

struct TMapEntrada {
  MAP_FIELDS(DATALCTOFIS, NUMERONF, ESPECIENF, SERIENF, CODIGOCFOP, VALORCONTABIL, BASECALCULOISSQN, VALORISSQN, NOMEPESSOA, INSCRFEDERAL,
             SIGLAESTADO, CODIGOMUNIC)
};

// Whether the rate makes this value of the base. Cents can have been rounded or cut off.
bool Explica(Currency aliquota, const TValorRetido& retido) {
  return std::abs(retido.Base.AsFloat() * aliquota.AsFloat() / 100 - retido.Valor.AsFloat()) < 0.01;
}

}  // namespace

std::string SelecionarEntradasRetidas(const std::string& colunas, const std::string& condicao) {
  return "select " + colunas +
         " from LCTOFISENTRETIDO R"
         " left join CFOP C on C.CODIGOEMPRESA = R.CODIGOEMPRESA and C.CODIGOESTAB = R.CODIGOESTAB and C.CODIGOCFOP = R.CODIGOCFOP"
         " left join PESSOA P on P.CODIGOPESSOA = R.CODIGOPESSOA"
         " where R.CODIGOEMPRESA = :CodigoEmpresa and R.CODIGOESTAB = :CodigoEstab and R.DATALCTOFIS between :DataInicial and :DataFinal"
         " and C.FINALIDADE is distinct from 3" +
         (condicao.empty() ? "" : " and " + condicao);
}

std::string SelecionarSaidasRetidas(const std::string& colunas, const std::string& juncoes, const std::string& data) {
  return "select R.CHAVELCTOFISSAI, " + colunas +
         " from LCTOFISSAIRETIDO R left join LCTOFISSAI S on S.CODIGOEMPRESA = R.CODIGOEMPRESA and S.CHAVELCTOFISSAI = R.CHAVELCTOFISSAI" + juncoes +
         " where R.CODIGOEMPRESA = :CodigoEmpresa and R.CODIGOESTAB = :CodigoEstab and " + data +
         " between :DataInicial and :DataFinal and S.CDMODELO is distinct from '98' and S.CANCELADA is distinct from '1'";
}

std::vector<TValorRetido> RepartirRetido(TValorRetido retido, const std::vector<TLinhaTributada>& linhas) {
  std::set<Currency> aliquotas;
  for (const TLinhaTributada& linha : linhas)
    if (Explica(linha.Aliquota, retido)) aliquotas.insert(linha.Aliquota);
  const auto participa = [&](const TLinhaTributada& linha) { return aliquotas.size() != 1 || aliquotas.contains(linha.Aliquota); };

  std::vector<TValorRetido> partes(linhas.size());
  std::size_t ultima = 0;
  for (std::size_t i = 0; i < linhas.size(); ++i) {
    if (!participa(linhas[i])) continue;
    partes[i] = {std::min(retido.Base, linhas[i].Limite.Base), std::min(retido.Valor, linhas[i].Limite.Valor)};
    retido.Base -= partes[i].Base;
    retido.Valor -= partes[i].Valor;
    ultima = i;
  }
  if (!partes.empty()) {
    partes[ultima].Base += retido.Base;
    partes[ultima].Valor += retido.Valor;
  }
  return partes;
}

void TRetencoesISS::Carregar(int empresa, int estab, const TDatasPeriodo& dias) {
  for (TConsulta* retidos : {&curSaidasRet, &curEntradasRet}) retidos->Executar({empresa, estab, dias.Inicial, dias.Final});
}

std::optional<TRetidoISS> TRetencoesISS::DaSaida(const Variant& chave) {
  if (!curSaidasRet.FindKey({chave})) return std::nullopt;
  return TRetidoISS{.Data = curSaidasRet["DATALCTOFIS"].AsDateTime(),
                    .Base = curSaidasRet["BASECALCULOISSQN"].AsCurrency(),
                    .Valor = curSaidasRet["VALORISSQN"].AsCurrency()};
}

std::vector<TRetidoISS> TRetencoesISS::DasEntradas(const TDatasPeriodo& dias, TnrwReport* progresso) {
  std::vector<TRetidoISS> retidos;
  const auto entrada = MapearFields<TMapEntrada>(curEntradasRet);
  curEntradasRet.SetRange({dias.Inicial}, {dias.Final});
  for (curEntradasRet.First(); !curEntradasRet.Eof(); curEntradasRet.Next()) {
    if (progresso && progresso->CSLShowProgress(curEntradasRet)) break;
    const Currency base = entrada.BASECALCULOISSQN.AsCurrency(), valor = entrada.VALORISSQN.AsCurrency();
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
