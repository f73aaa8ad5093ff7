#include "reports/service/RptBookServiceShort/services.h"

namespace RptBookServiceShort {

namespace {

struct TMapLinha {
  MAP_FIELDS(ChaveLctoFis, DataLctoFis, AliqImposto, ValorContabil, ValorImposto, IsentasImposto, OutrasImposto, Cancelada, NumeroNF, NumeroNFFinal)
};

// What was withheld from a posting, less what its lines took so far.
struct TSobra {
  int Linhas = 0;
  TRetido Retido;

  // The part of a further line. What was withheld counts once: each line takes up to its own amounts, the last one the
  // rest.
  TRetido Tomar(const TMapLinha& linha) {
    TRetido parte = Retido;
    if (--Linhas > 0) {
      const Currency tributado = linha.ValorContabil.AsCurrency() - linha.IsentasImposto.AsCurrency() - linha.OutrasImposto.AsCurrency();
      parte = {std::min(parte.Base, std::max(tributado, Currency())), std::min(parte.Valor, linha.ValorImposto.AsCurrency())};
    }
    Retido.Base -= parte.Base;
    Retido.Valor -= parte.Valor;
    return parte;
  }
};

}  // namespace

std::string TextoNumeros(const TNumeros& numeros) {
  TStrings faixas;
  for (auto numero = numeros.begin(); numero != numeros.end();) {
    const std::int64_t primeiro = numero->first;
    std::int64_t ultimo = numero->second;
    for (++numero; numero != numeros.end() && numero->first == ultimo + 1; ++numero) ultimo = numero->second;
    faixas.push_back(primeiro == ultimo ? Format("%.9d", {primeiro}) : Format("%.9d a %.9d", {primeiro, ultimo}));
  }
  return Join(faixas, ", ");
}

TServicos::TServicos() {
  FDMLcto.SetParam("pEntrada", 0);
  for (const auto nome : {"pSaida", "pListarISS"}) FDMLcto.SetParam(nome, 1);
  FDMLcto.SetParam("pTipoTotal", 0);
}

void TServicos::Executar(int empresa, int estab, const TDatasPeriodo& dias) {
  FDMLcto.Executar(empresa, estab, dias);
  FDias = dias;
  cdsDocFiscal.SetFilter("ORIGEM = 'B' and (CDMODELO is null or CDMODELO <> 98)");
  cdsImposto.SetFilter("ORIGEM = 'B'");
  cdsImposto.SetIndexFieldNames("ALIQIMPOSTO;DATALCTOFIS;CHAVELCTOFIS");
}

std::vector<TAliquota> TServicos::PorAliquota(TRetencoes& retencoes) const {
  std::vector<TAliquota> aliquotas = Agrupar(retencoes);
  if (aliquotas.empty()) return aliquotas;

  const auto canceladas = [](const TAliquota& aliquota) {
    TNumeros numeros;
    for (const auto& [data, dia] : aliquota.Dias) numeros.insert(dia.Canceladas.begin(), dia.Canceladas.end());
    return numeros;
  };
  // Cancelled documents mostly have no rate. Where there are such, all of them are listed apart, and they make no
  // register of their own; otherwise they stand among the others of their day.
  if (aliquotas.front().Aliquota == Currency()) {
    const TNumeros sem_aliquota = canceladas(aliquotas.front());
    const bool so_canceladas =
        std::all_of(aliquotas.front().Dias.begin(), aliquotas.front().Dias.end(), [](const auto& dia) { return dia.second.Notas.empty(); });
    if (so_canceladas && aliquotas.size() > 1) aliquotas.erase(aliquotas.begin());
    aliquotas.front().Canceladas = canceladas(aliquotas.front());
    aliquotas.front().Canceladas.insert(sem_aliquota.begin(), sem_aliquota.end());
  } else {
    for (auto& [data, dia] : aliquotas.front().Dias) dia.Notas.insert(dia.Canceladas.begin(), dia.Canceladas.end());
  }
  return aliquotas;
}

std::vector<TAliquota> TServicos::Agrupar(TRetencoes& retencoes) const {
  std::vector<TAliquota> aliquotas;
  if (cdsImposto.IsEmpty()) return aliquotas;
  TnClientDataSet linhas = JuntarCDS(cdsImposto, cdsDocFiscal, "ORIGEM;CHAVELCTOFIS");
  const auto linha = MapearFields<TMapLinha>(linhas);
  std::map<std::int64_t, TSobra> sobras;
  for (linhas.First(); !linhas.Eof(); linhas.Next()) ++sobras[linha.ChaveLctoFis.AsLargeInt()].Linhas;
  for (auto& [chave, sobra] : sobras) sobra.Retido = retencoes.DoLancamento(TRetencoes::TOrigem::Saidas, chave);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (aliquotas.empty() || aliquotas.back().Aliquota != linha.AliqImposto.AsCurrency()) {
      aliquotas.push_back({.Aliquota = linha.AliqImposto.AsCurrency()});
      for (TDateTime data = FDias.Inicial; data <= FDias.Final; data = data + 1) aliquotas.back().Dias[data];
    }
    const std::int64_t numero = linha.NumeroNF.AsLargeInt();
    TDia& dia = aliquotas.back().Dias[linha.DataLctoFis.AsDateTime().Date()];
    const TRetido retido = sobras[linha.ChaveLctoFis.AsLargeInt()].Tomar(linha);
    dia.BaseRetida += retido.Base;  // of a cancelled posting too
    const bool cancelada = linha.Cancelada.AsBoolean();
    (cancelada ? dia.Canceladas : dia.Notas).emplace(numero, std::max(numero, linha.NumeroNFFinal.AsLargeInt()));
    if (cancelada) continue;
    dia.Bruto += linha.ValorContabil.AsCurrency();
    dia.Isentas += linha.IsentasImposto.AsCurrency();
    dia.Outras += linha.OutrasImposto.AsCurrency();
    dia.ImpostoProprio += linha.ValorImposto.AsCurrency() - retido.Valor;
  }
  return aliquotas;
}

}  // namespace RptBookServiceShort
