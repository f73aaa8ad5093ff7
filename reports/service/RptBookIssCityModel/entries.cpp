#include "reports/service/RptBookIssCityModel/entries.h"

// A withheld entry names an accounting value, a base, a CFOP and a rate. What was posted for its document is parted in every way
// in which the entry can sum it up, and the part that fits best has its place taken.

namespace RptBookIssCityModel {

namespace {

constexpr std::int64_t kTodos = -1;  // in place of a posting: all that read alike

// An entry can sum up the lines with ISS alone, or those without too. Cancelled ones stand apart.
constexpr bool (*kConjuntos[])(const TDocumento&) = {[](const TDocumento& linha) { return !linha.Cancelada && linha.TemISS(); },
                                                     [](const TDocumento& linha) { return !linha.Cancelada; },
                                                     [](const TDocumento& linha) { return linha.Cancelada; }};

struct TSoma {
  Currency Contabil, Base;
  void Incluir(Currency contabil, Currency base) {
    Contabil += contabil;
    Base += base;
  }
};

bool LinhaComISS(const TEntradas::TEntrada& linha) { return linha.Documento.TemISS(); }

Currency Distancia(Currency a, Currency b) { return a < b ? b - a : a - b; }

}  // namespace

// The lines of a posting, those of one CFOP in it, of one rate there, or a single one.
struct TEntradas::TParte {
  void Incluir(TLinha& linha) {
    Total.Incluir(linha.Lancada.Documento.Contabil, linha.Base);
    if (linha.Tomada) return;
    Livre.Incluir(linha.Lancada.Documento.Contabil, linha.Base);
    Linhas.push_back(&linha);
  }
  auto Contar(const auto& condicao) const { return std::ranges::count_if(Linhas, condicao, &TLinha::Lancada); }
  bool TemISS() const { return Contar(LinhaComISS) > 0; }

  std::vector<TLinha*> Linhas;  // that no other entry has taken
  TSoma Livre, Total;           // of these, and of all
};

// A part, and how it differs from what the entry says. The first difference between two parts decides.
struct TEntradas::TEscolha {
  struct TDesvio {
    bool OutroValor, OutroCFOP, Cancelada, OutraBase;
    Currency Valor;
    bool SemISS, OutraAliquota;
    std::size_t Detalhe;  // a whole document comes before a part of one
    auto operator<=>(const TDesvio&) const = default;
  };
  TDesvio Desvio;
  std::vector<TLinha*> Linhas;
  Currency Contabil;  // for which the entry counts in their place
};

std::vector<TDocumento> TEntradas::Documentos() {
  for (const auto& [chave, retida] : FRetidas) AtribuirBase(chave, retida);
  for (const auto& [chave, retida] : FRetidas) Substituir(chave, retida);
  std::vector<TDocumento> documentos;
  for (const auto& [chave, linha] : FLinhas) {
    if (linha.Retida) documentos.push_back(*linha.Retida);
    else if (!linha.Tomada && linha.Lancada.Documento.TemISS()) documentos.push_back(linha.Lancada.Documento);
  }
  return documentos;
}

// An entry that names the value of a whole invoice tells its own lines by their base alone. They can have been posted without.
void TEntradas::AtribuirBase(const TChave& chave, const TEntrada& retida) {
  const Currency base = retida.Documento.Base;
  if (retida.Documento.Contabil <= base) return;
  for (const auto& [caminho, parte] : Repartir(chave, [](const TDocumento& linha) { return !linha.TemISS(); }))
    if (caminho.size() == 2 && caminho.back() == retida.CFOP && parte.Livre.Contabil == base)
      for (TLinha* linha : parte.Linhas) linha->Base = linha->Lancada.Documento.Contabil;
}

void TEntradas::Substituir(const TChave& chave, const TEntrada& retida) {
  const auto escolha = Procurar(chave, retida);
  if (!escolha) {
    FLinhas.emplace(chave, TLinha{.Tomada = true, .Retida = retida.Documento});
    return;
  }
  for (TLinha* linha : escolha->Linhas) linha->Tomada = true;
  // The one most like the entry stays, with its account and tax situation.
  TLinha& linha = **std::ranges::min_element(escolha->Linhas, {}, [&](const TLinha* tomada) {
    const auto& [lancamento, cfop, documento] = tomada->Lancada;
    return std::tuple(cfop != retida.CFOP, !documento.TemISS(), documento.Aliquota != retida.Documento.Aliquota,
                      Distancia(documento.Contabil, retida.Documento.Contabil));
  });
  linha.Retida = linha.Lancada.Documento;
  linha.Retida->Contabil = escolha->Contabil;
  linha.Retida->Base = retida.Documento.Base;
  linha.Retida->Aliquota = retida.Documento.Aliquota;
  linha.Retida->Imposto = retida.Documento.Imposto;
}

std::optional<TEntradas::TEscolha> TEntradas::Procurar(const TChave& chave, const TEntrada& retida) {
  std::optional<TEscolha> melhor;
  for (const auto participa : kConjuntos) {
    const TPartes partes = Repartir(chave, participa);
    for (const auto& [caminho, parte] : partes) {
      auto escolha = Comparar(caminho, partes, retida);
      if (escolha && (!melhor || escolha->Desvio < melhor->Desvio)) melhor = std::move(escolha);
    }
  }
  return melhor;
}

// The parts by their path: posting, CFOP, rate and line, as far as their lines have them in common.
TEntradas::TPartes TEntradas::Repartir(const TChave& chave, bool (*participa)(const TDocumento&)) {
  TPartes partes;
  std::int64_t posicao = 0;
  for (auto [linha, fim] = FLinhas.equal_range(chave); linha != fim; ++linha) {
    const auto& [lancamento, cfop, documento] = linha->second.Lancada;
    ++posicao;
    if (!participa(documento)) continue;
    for (const std::int64_t inicio : {kTodos, lancamento}) {
      TCaminho caminho;
      for (const std::int64_t passo : {inicio, cfop, documento.Aliquota.Units(), posicao}) {
        caminho.push_back(passo);
        partes[caminho].Incluir(linha->second);
      }
    }
  }
  return partes;
}

// Whether the entry names the value of the whole document, but the base of the part alone: its lines of the entry's CFOP, or of
// its rate there.
bool TEntradas::SoPelaBase(const TCaminho& caminho, const TParte& parte, const TParte& documento, const TEntrada& retida) {
  const bool do_cfop = caminho.size() == 2, da_aliquota = caminho.size() == 3 && (!parte.TemISS() || caminho[2] == retida.Documento.Aliquota.Units());
  return (do_cfop || da_aliquota) && caminho[1] == retida.CFOP && parte.Livre.Base == retida.Documento.Base &&
         documento.Total.Base != retida.Documento.Base && documento.Total.Contabil <= retida.Documento.Contabil;
}

// Nothing where the entry can't stand for the part.
std::optional<TEntradas::TEscolha> TEntradas::Comparar(const TCaminho& caminho, const TPartes& partes, const TEntrada& retida) {
  const TParte &parte = partes.at(caminho), &documento = partes.at({caminho.front()});
  if (parte.Linhas.empty()) return std::nullopt;
  const Currency valor = retida.Documento.Contabil, base = retida.Documento.Base, aliquota = retida.Documento.Aliquota;
  const bool inteiro = caminho.size() == 1, de_todos = caminho.front() == kTodos;
  const bool outra_base = base == Currency() || parte.Livre.Base != base;
  const bool so_pela_base = !outra_base && SoPelaBase(caminho, parte, documento, retida);
  const Currency desvio = Distancia(so_pela_base ? documento.Total.Contabil : parte.Livre.Contabil, valor);

  // Several postings are one document only where the entry is just their sum.
  if (de_todos && (desvio != Currency() || !(inteiro || so_pela_base))) return std::nullopt;
  // It takes no lines with ISS away that it doesn't make up.
  if (parte.Contar(LinhaComISS) > 1 && outra_base && parte.Livre.Contabil > valor) return std::nullopt;

  const auto sem = [&](const auto& condicao) { return parte.Contar(condicao) == 0; };
  return TEscolha{.Desvio = {.OutroValor = desvio != Currency(),
                             .OutroCFOP = sem([&](const TEntrada& linha) { return linha.CFOP == retida.CFOP; }),
                             .Cancelada = parte.Linhas.front()->Lancada.Documento.Cancelada,
                             .OutraBase = outra_base,
                             .Valor = desvio,
                             .SemISS = !parte.TemISS(),
                             .OutraAliquota = sem([&](const TEntrada& linha) { return linha.Documento.Aliquota == aliquota; }),
                             .Detalhe = caminho.size()},
                  .Linhas = parte.Linhas,
                  .Contabil = so_pela_base ? parte.Livre.Contabil : valor};
}

}  // namespace RptBookIssCityModel
