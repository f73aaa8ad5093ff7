#include "reports/service/RptBookServiceShort/services.h"

namespace RptBookServiceShort {

namespace {

struct TMapLinha {
  MAP_FIELDS(ChaveLctoFis, DataLctoFis, AliqImposto, ValorContabil, ValorImposto, IsentasImposto, OutrasImposto, Cancelada, NumeroNF, NumeroNFFinal)
};

// A line of an invoice, with the most that can have been withheld from it.
struct TLinhaTributada {
  Currency Aliquota;
  TValorRetido Limite;
};

// Whether the rate makes this value of the base. Cents can have been rounded or cut off.
bool Explica(Currency aliquota, const TValorRetido& retido) {
  return std::abs(retido.Base.AsFloat() * aliquota.AsFloat() / 100 - retido.Valor.AsFloat()) < 0.01;
}

// What was withheld from an invoice, line by line. It belongs to the rate that makes this value of this base; where none or
// several do, to all lines. In their order each takes up to its own amounts, and the last one the rest.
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

// What the customers withheld from each posting, shared out among its lines in their order.
std::map<std::int64_t, std::vector<TValorRetido>> RetidoPorLinha(TnClientDataSet& linhas, const TMapLinha& linha, TRetencoes& retencoes) {
  std::map<std::int64_t, std::vector<TLinhaTributada>> postagens;
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    const Currency tributado = linha.ValorContabil.AsCurrency() - linha.IsentasImposto.AsCurrency() - linha.OutrasImposto.AsCurrency();
    postagens[linha.ChaveLctoFis.AsLargeInt()].push_back(
        {linha.AliqImposto.AsCurrency(), {std::max(tributado, Currency()), linha.ValorImposto.AsCurrency()}});
  }
  std::map<std::int64_t, std::vector<TValorRetido>> retidos;
  for (const auto& [chave, da_postagem] : postagens)
    retidos[chave] = RepartirRetido(retencoes.DoLancamento(TRetencoes::TOrigem::Saidas, chave), da_postagem);
  return retidos;
}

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

  // Cancelled documents mostly have no rate. Where there are such, all of them are listed apart, and they make no
  // register of their own; otherwise those of the first rate stand among the others of their day.
  TNumeros canceladas = Canceladas();
  if (aliquotas.front().Aliquota == Currency()) {
    const auto& dias = aliquotas.front().Dias;
    const bool so_canceladas = std::all_of(dias.begin(), dias.end(), [](const auto& dia) { return dia.second.Notas.empty(); });
    if (so_canceladas && aliquotas.size() > 1) aliquotas.erase(aliquotas.begin());
  } else {
    for (auto& [data, dia] : aliquotas.front().Dias) {
      dia.Notas.insert(dia.Canceladas.begin(), dia.Canceladas.end());
      for (const auto& [numero, final] : dia.Canceladas) canceladas.erase(numero);
    }
  }
  aliquotas.front().Canceladas = std::move(canceladas);
  return aliquotas;
}

TNumeros TServicos::Canceladas() const {
  const TField numero = cdsDocFiscal["NumeroNF"], final = cdsDocFiscal["NumeroNFFinal"], cancelada = cdsDocFiscal["Cancelada"];
  TNumeros numeros;
  for (cdsDocFiscal.First(); !cdsDocFiscal.Eof(); cdsDocFiscal.Next())
    if (cancelada.AsBoolean()) numeros.emplace(numero.AsLargeInt(), std::max(numero.AsLargeInt(), final.AsLargeInt()));
  return numeros;
}

std::vector<TAliquota> TServicos::Agrupar(TRetencoes& retencoes) const {
  std::vector<TAliquota> aliquotas;
  if (cdsImposto.IsEmpty()) return aliquotas;
  TnClientDataSet linhas = JuntarCDS(cdsImposto, cdsDocFiscal, "ORIGEM;CHAVELCTOFIS");
  const auto linha = MapearFields<TMapLinha>(linhas);
  auto retidos = RetidoPorLinha(linhas, linha, retencoes);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (aliquotas.empty() || aliquotas.back().Aliquota != linha.AliqImposto.AsCurrency()) {
      aliquotas.push_back({.Aliquota = linha.AliqImposto.AsCurrency()});
      for (TDateTime data = FDias.Inicial; data <= FDias.Final; data = data + 1) aliquotas.back().Dias[data];
    }
    const std::int64_t numero = linha.NumeroNF.AsLargeInt();
    TDia& dia = aliquotas.back().Dias[linha.DataLctoFis.AsDateTime().Date()];
    const bool cancelada = linha.Cancelada.AsBoolean();
    (cancelada ? dia.Canceladas : dia.Notas).emplace(numero, std::max(numero, linha.NumeroNFFinal.AsLargeInt()));
    if (cancelada) continue;
    std::vector<TValorRetido>& da_postagem = retidos[linha.ChaveLctoFis.AsLargeInt()];
    const TValorRetido retido = da_postagem.front();
    da_postagem.erase(da_postagem.begin());
    dia.BaseRetida += retido.Base;
    dia.Bruto += linha.ValorContabil.AsCurrency();
    dia.Isentas += linha.IsentasImposto.AsCurrency();
    dia.Outras += linha.OutrasImposto.AsCurrency();
    dia.ImpostoProprio += linha.ValorImposto.AsCurrency() - retido.Valor;
  }
  return aliquotas;
}

}  // namespace RptBookServiceShort
