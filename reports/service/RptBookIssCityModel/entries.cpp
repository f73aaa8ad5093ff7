#include "reports/service/RptBookIssCityModel/entries.h"

namespace RptBookIssCityModel {

namespace {

using TEntrada = TEntradas::TEntrada;
using TLinhas = std::vector<std::multimap<TEntradas::TChave, TEntrada>::iterator>;

// Where lines fit alike, those with ISS of their own come first, and cancelled ones last.
constexpr bool (*kPreferencia[])(const TEntrada&) = {
    [](const TEntrada& linha) { return !linha.Documento.Cancelada && linha.Documento.TemISS(); },
    [](const TEntrada& linha) { return !linha.Documento.Cancelada; },
    [](const TEntrada& linha) { return linha.Documento.Cancelada; },
};

TLinhas Somente(TLinhas linhas, const auto& condicao) {
  std::erase_if(linhas, [&](const auto& linha) { return !condicao(linha->second); });
  return linhas;
}

Currency Somar(const TLinhas& linhas, Currency TDocumento::*valor) {
  Currency soma;
  for (const auto& linha : linhas) soma += linha->second.Documento.*valor;
  return soma;
}

std::map<std::int64_t, TLinhas> PorLancamento(const TLinhas& linhas) {
  std::map<std::int64_t, TLinhas> lancamentos;
  for (const auto& linha : linhas) lancamentos[linha->second.Lancamento].push_back(linha);
  return lancamentos;
}

// An entry can name the value of the whole document, but as its base just that of its own lines: those of its CFOP, or of its
// rate there.
TLinhas LinhasDaBase(const TLinhas& documento, const TEntrada& retida) {
  const Currency base = retida.Documento.Base;
  const bool nomeia_documento = Somar(documento, &TDocumento::Contabil) == retida.Documento.Contabil;
  if (!nomeia_documento || base == Currency() || Somar(documento, &TDocumento::Base) == base) return {};
  TLinhas linhas = Somente(documento, [&](const TEntrada& linha) { return !linha.Retida && linha.CFOP == retida.CFOP; });
  if (Somar(linhas, &TDocumento::Base) != base)
    linhas = Somente(linhas, [&](const TEntrada& linha) { return linha.Documento.Aliquota == retida.Documento.Aliquota; });
  return Somar(linhas, &TDocumento::Base) == base ? linhas : TLinhas();
}

// The same among documents that read alike; together they can be one invoice, posted in parts.
TLinhas ProcurarPelaBase(const TLinhas& documentos, const TEntrada& retida) {
  for (const bool cancelada : {false, true}) {
    const TLinhas linhas = Somente(documentos, [&](const TEntrada& linha) { return linha.Documento.Cancelada == cancelada; });
    if (TLinhas da_base = LinhasDaBase(linhas, retida); !da_base.empty()) return da_base;
    for (const auto& [chave, documento] : PorLancamento(linhas))
      if (TLinhas da_base = LinhasDaBase(documento, retida); !da_base.empty()) return da_base;
  }
  return {};
}

struct TEscolha {
  TLinhas::value_type Linha;  // stays, with the amounts of the withheld entry
  TLinhas Substituidas;
  std::tuple<bool, bool, std::int64_t> Desvio;  // other value, other CFOP, by how much
};

// Of these lines, that of a document that makes up the value, of the same CFOP, the same rate and the nearest value. The entry
// stands for all lines of the document that it makes up, or else of its posting, of its CFOP there or of its rate too.
TEscolha Escolher(const TLinhas& linhas, const TEntrada& retida) {
  const Currency contabil = retida.Documento.Contabil;
  const auto distancia = [&](Currency valor) { return std::abs((valor - contabil).Units()); };
  const auto lancamentos = PorLancamento(linhas);
  std::set<std::int64_t> exatos;
  for (const auto& [chave, documento] : lancamentos)
    if (Somar(documento, &TDocumento::Contabil) == contabil) exatos.insert(chave);
  const auto linha = *std::ranges::min_element(linhas, {}, [&](const auto& lancada) {
    const auto& [lancamento, cfop, documento, ja_retida] = lancada->second;
    // Posted without ISS, a line has no rate that could differ.
    return std::tuple(!exatos.contains(lancamento), cfop != retida.CFOP, documento.TemISS() && documento.Aliquota != retida.Documento.Aliquota,
                      distancia(documento.Contabil));
  });
  const TEntrada& escolhida = linha->second;

  TLinhas substituidas = linhas;
  const auto soma = [&] { return Somar(substituidas, &TDocumento::Contabil); };
  // Receipts that read alike are several postings, as is an invoice that was posted in parts: then the parts make it up.
  if (soma() != contabil) substituidas = lancamentos.at(escolhida.Lancamento);
  if (soma() > contabil) substituidas = Somente(substituidas, [&](const TEntrada& outra) { return outra.CFOP == escolhida.CFOP; });
  if (soma() > contabil)
    substituidas = Somente(substituidas, [&](const TEntrada& outra) { return outra.Documento.Aliquota == escolhida.Documento.Aliquota; });
  if (soma() > contabil) substituidas = {linha};
  return {linha, substituidas, {soma() != contabil, escolhida.CFOP != retida.CFOP, distancia(soma())}};
}

}  // namespace

void TEntradas::Reter(const TChave& chave, TEntrada retida) {
  retida.Retida = true;
  TLinhas linhas;
  for (auto [linha, fim] = FEntradas.equal_range(chave); linha != fim; ++linha) linhas.push_back(linha);
  if (const TLinhas da_base = ProcurarPelaBase(linhas, retida); !da_base.empty()) {
    linhas = da_base;
    retida.Documento.Contabil = Somar(da_base, &TDocumento::Contabil);
  }
  linhas = Somente(linhas, [](const TEntrada& linha) { return !linha.Retida; });

  std::vector<TEscolha> escolhas;
  for (const auto preferida : kPreferencia)
    if (const TLinhas preferidas = Somente(linhas, preferida); !preferidas.empty()) escolhas.push_back(Escolher(preferidas, retida));
  if (escolhas.empty()) {
    FEntradas.emplace(chave, std::move(retida));
    return;
  }
  const TEscolha& escolha = *std::ranges::min_element(escolhas, {}, &TEscolha::Desvio);
  for (const auto& linha : escolha.Substituidas)
    if (linha != escolha.Linha) FEntradas.erase(linha);
  TEntrada& entrada = escolha.Linha->second;
  entrada.Retida = true;
  entrada.Documento.Contabil = retida.Documento.Contabil;
  entrada.Documento.Base = retida.Documento.Base;
  entrada.Documento.Aliquota = retida.Documento.Aliquota;
  entrada.Documento.Imposto = retida.Documento.Imposto;
}

std::vector<TDocumento> TEntradas::Documentos() const {
  std::vector<TDocumento> documentos;
  for (const auto& [chave, entrada] : FEntradas)
    if (entrada.Retida || entrada.Documento.TemISS()) documentos.push_back(entrada.Documento);
  return documentos;
}

}  // namespace RptBookIssCityModel
