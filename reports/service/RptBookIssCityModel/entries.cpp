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

bool SemISS(const TEntrada& linha) { return !linha.Documento.TemISS(); }

TLinhas Somente(TLinhas linhas, const auto& condicao) {
  std::erase_if(linhas, [&](const auto& linha) { return !condicao(linha->second); });
  return linhas;
}

TLinhas Excluir(TLinhas linhas, const TLinhas& excluidas) {
  std::erase_if(linhas, [&](const auto& linha) { return std::ranges::count(excluidas, linha) > 0; });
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

// The lines of the entry's CFOP, or of its rate there, whose base it names. For one posted without ISS, this can be its accounting
// value.
TLinhas LinhasDaBase(const TLinhas& documento, const TEntrada& retida) {
  const Currency base = retida.Documento.Base;
  if (base == Currency()) return {};
  const TLinhas do_cfop = Somente(documento, [&](const TEntrada& linha) { return !linha.Retida && linha.CFOP == retida.CFOP; });
  const TLinhas da_aliquota = Somente(do_cfop, [&](const TEntrada& linha) { return linha.Documento.Aliquota == retida.Documento.Aliquota; });
  for (const TLinhas& linhas : {do_cfop, da_aliquota, Somente(do_cfop, SemISS)}) {
    const Currency lancada = Somar(linhas, &TDocumento::Base);
    if (lancada == base || lancada + Somar(Somente(linhas, SemISS), &TDocumento::Contabil) == base) return linhas;
  }
  return {};
}

// An entry can name the value of the whole document, but as its base just that of its own lines. It stands for these alone where
// the others have a base too, or another withheld entry for themselves; or else for the document.
TLinhas LinhasProprias(const TLinhas& documento, const TEntrada& retida, const std::vector<TEntrada>& outras_retidas) {
  const Currency contabil = retida.Documento.Contabil;
  if (Somar(documento, &TDocumento::Contabil) != contabil || retida.Documento.Base == contabil) return {};
  const auto tem_retida = [&](const TLinhas& linhas) {
    return std::ranges::any_of(outras_retidas, [&](const TEntrada& outra) { return !LinhasDaBase(linhas, outra).empty(); });
  };
  TLinhas proprias = LinhasDaBase(documento, retida);
  if (proprias.empty()) return {};
  // Of one CFOP, what was posted with ISS and without can have been withheld apart.
  if (const TLinhas sem_iss = Somente(proprias, SemISS); sem_iss != proprias && tem_retida(sem_iss)) proprias = Excluir(proprias, sem_iss);
  const TLinhas outras = Excluir(documento, proprias);
  return Somar(outras, &TDocumento::Base) != Currency() || tem_retida(outras) ? proprias : documento;
}

// The same among documents that read alike; together they can be one invoice, posted in parts.
TLinhas ProcurarPelaBase(const TLinhas& documentos, const TEntrada& retida, const std::vector<TEntrada>& outras_retidas) {
  for (const bool cancelada : {false, true}) {
    const TLinhas linhas = Somente(documentos, [&](const TEntrada& linha) { return linha.Documento.Cancelada == cancelada; });
    if (TLinhas proprias = LinhasProprias(linhas, retida, outras_retidas); !proprias.empty()) return proprias;
    for (const auto& [chave, documento] : PorLancamento(linhas))
      if (TLinhas proprias = LinhasProprias(documento, retida, outras_retidas); !proprias.empty()) return proprias;
  }
  return {};
}

struct TEscolha {
  TLinhas::value_type Linha;  // stays, with the amounts of the withheld entry
  TLinhas Substituidas;
  std::tuple<bool, bool, std::int64_t, bool, bool> Desvio;  // other value, other CFOP, by how much; cancelled, in several postings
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
  const bool em_partes = soma() == contabil && lancamentos.size() > 1;
  if (!em_partes) substituidas = lancamentos.at(escolhida.Lancamento);
  if (soma() > contabil) substituidas = Somente(substituidas, [&](const TEntrada& outra) { return outra.CFOP == escolhida.CFOP; });
  if (soma() > contabil)
    substituidas = Somente(substituidas, [&](const TEntrada& outra) { return outra.Documento.Aliquota == escolhida.Documento.Aliquota; });
  if (soma() > contabil) substituidas = {linha};
  return {linha, substituidas, {soma() != contabil, escolhida.CFOP != retida.CFOP, distancia(soma()), escolhida.Documento.Cancelada, em_partes}};
}

}  // namespace

void TEntradas::Substituir(const TChave& chave, TEntrada retida) {
  TLinhas linhas;
  for (auto [linha, fim] = FEntradas.equal_range(chave); linha != fim; ++linha) linhas.push_back(linha);
  std::vector<TEntrada> outras_retidas;
  for (auto [outra, fim] = FRetidas.equal_range(chave); outra != fim; ++outra) outras_retidas.push_back(outra->second);
  if (const TLinhas proprias = ProcurarPelaBase(linhas, retida, outras_retidas); !proprias.empty()) {
    linhas = proprias;
    retida.Documento.Contabil = Somar(proprias, &TDocumento::Contabil);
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

std::vector<TDocumento> TEntradas::Documentos() {
  while (!FRetidas.empty()) {  // those still to come show which lines they will want
    const auto retida = FRetidas.extract(FRetidas.begin());
    Substituir(retida.key(), retida.mapped());
  }
  std::vector<TDocumento> documentos;
  for (const auto& [chave, entrada] : FEntradas)
    if (entrada.Retida || entrada.Documento.TemISS()) documentos.push_back(entrada.Documento);
  return documentos;
}

}  // namespace RptBookIssCityModel
