#include "reports/service/RptBookIssCityModel/entries.h"

namespace RptBookIssCityModel {

namespace {

using TLinhas = std::vector<TEntrada*>;

// What lines have in common, or a withheld entry with them.
struct TSinais {
  int Grupo = 0;
  bool SemISS = false;
  const TEntrada* Linha = nullptr;
  std::int64_t Recibo = 0, CFOP = 0;
  Currency Aliquota = {}, Contabil = {}, Base = {};

  auto operator<=>(const TSinais&) const = default;
};

// An entry can stand for one line, for those of a rate or a CFOP, for those with ISS, or for all. A line with ISS comes first.
std::map<TSinais, TLinhas> Agrupar(std::vector<TEntrada>& lancadas, bool canceladas) {
  std::map<TSinais, TLinhas> grupos;
  for (TEntrada& linha : lancadas) {
    if (linha.Casada || linha.Documento.Cancelada != canceladas) continue;
    const bool sem_iss = !linha.Documento.TemISS();
    grupos[{.Grupo = 1, .SemISS = sem_iss, .Linha = &linha}].push_back(&linha);
    grupos[{.Grupo = 2, .Recibo = linha.Recibo, .CFOP = linha.CFOP, .Aliquota = linha.Documento.Aliquota}].push_back(&linha);
    grupos[{.Grupo = 3, .Recibo = linha.Recibo, .CFOP = linha.CFOP}].push_back(&linha);
    grupos[{.Grupo = 4, .SemISS = sem_iss, .Recibo = linha.Recibo}].push_back(&linha);
    grupos[{.Grupo = 5}].push_back(&linha);
  }
  return grupos;
}

// What an entry can know its lines by, the surest sign first. CFOP and rate are those of the largest line. The last three are for
// an entry that agrees neither in base nor in value: it takes a line of its CFOP, or else of its invoice, if no other has found any.
std::array<TSinais, 7> LerSinais(const TLinhas& linhas) {
  const TEntrada& maior = **std::ranges::max_element(linhas, {}, [](const TEntrada* linha) { return linha->Documento.Contabil; });
  Currency contabil, base;
  for (const TEntrada* linha : linhas) {
    contabil += linha->Documento.Contabil;
    base += linha->Documento.TemISS() ? linha->Documento.Base : linha->Documento.Contabil;  // posted without ISS, all can be base
  }
  return {{{.CFOP = maior.CFOP, .Aliquota = maior.Documento.Aliquota, .Base = base},
           {.CFOP = maior.CFOP, .Base = base},
           {.Contabil = contabil},
           {.Base = base},
           {.CFOP = maior.CFOP, .Aliquota = maior.Documento.Aliquota},
           {.CFOP = maior.CFOP},
           {.Recibo = maior.Recibo}}};
}

// One of the lines stays, if possible of the entry's CFOP, and shows what was withheld.
void Substituir(const TLinhas& linhas, TEntrada& retida) {
  TEntrada& fica = **std::ranges::max_element(linhas, {}, [&](const TEntrada* linha) { return linha->CFOP == retida.CFOP; });
  for (TEntrada* linha : linhas) {
    if (linha != &fica) fica.Lancado += std::exchange(linha->Lancado, {});
    linha->Documento.Base = linha->Documento.Aliquota = linha->Documento.Imposto = {};
    linha->Casada = true;
  }
  retida.Casada = true;
  fica.Documento.Contabil = retida.Documento.Contabil;
  fica.Documento.Base = retida.Documento.Base;
  fica.Documento.Aliquota = retida.Documento.Aliquota;
  fica.Documento.Imposto = retida.Documento.Imposto;
}

// All entries look for one sign before any looks for the next, so that none takes what another one needs.
void Procurar(TEntradas& entradas, bool canceladas, int sinal) {
  std::map<TSinais, std::multimap<std::int64_t, TEntrada*>> procuram;  // by their CFOP
  for (TEntrada& retida : entradas.Retidas)
    if (!retida.Casada) procuram[LerSinais({&retida})[sinal]].emplace(retida.CFOP, &retida);
  if (procuram.empty()) return;
  for (const auto& [grupo, linhas] : Agrupar(entradas.Lancadas, canceladas)) {
    auto& retidas = procuram[LerSinais(linhas)[sinal]];
    if (retidas.empty() || std::ranges::any_of(linhas, &TEntrada::Casada)) continue;
    // Entries of several CFOPs can name the value of one invoice. They share its lines.
    std::map<std::int64_t, TLinhas> partes;
    for (TEntrada* linha : linhas) partes[retidas.contains(linha->CFOP) ? linha->CFOP : retidas.begin()->first].push_back(linha);
    for (const auto& [cfop, proprias] : partes) Substituir(proprias, *retidas.extract(cfop).mapped());
  }
}

void Listar(TEntradas& entradas, std::vector<TDocumento>& documentos) {
  std::map<std::pair<std::int64_t, bool>, Currency> lancado, listado;  // of each invoice or receipt, and of a cancelled one
  for (const TEntrada& linha : entradas.Lancadas) {
    const std::pair nota(linha.Recibo, linha.Documento.Cancelada);
    lancado[nota] += linha.Lancado;
    if (linha.Documento.TemISS()) listado[nota] += linha.Lancado;
  }
  // An entry for which no line is left is cancelled with its invoice.
  for (TEntrada& retida : entradas.Retidas) {
    retida.Documento.Cancelada = lancado.contains({0, true}) && !lancado.contains({0, false});
    if (!retida.Casada) entradas.Lancadas.push_back(retida);
  }
  for (TEntrada& linha : entradas.Lancadas) {
    // An entry can name the value of the whole invoice. Where others stand beside it, it shows that of its own lines.
    const std::pair nota(linha.Recibo, linha.Documento.Cancelada);
    if (linha.Documento.Contabil == lancado[nota] && linha.Lancado != listado[nota]) linha.Documento.Contabil = linha.Lancado;
    if (linha.Documento.TemISS()) documentos.push_back(linha.Documento);
  }
}

}  // namespace

std::vector<TDocumento> JuntarRetidas(TEntradasPorChave entradas) {
  std::vector<TDocumento> documentos;
  for (auto& [chave, iguais] : entradas) {
    for (const bool canceladas : {false, true})
      for (const int sinal : {0, 1, 2, 3}) Procurar(iguais, canceladas, sinal);
    for (const bool canceladas : {false, true}) {
      for (const int sinal : {4, 5}) Procurar(iguais, canceladas, sinal);
      const auto achada = [&](const TEntrada& linha) { return linha.Casada && linha.Documento.Cancelada == canceladas; };
      if (std::ranges::none_of(iguais.Lancadas, achada)) Procurar(iguais, canceladas, 6);
    }
    Listar(iguais, documentos);
  }
  return documentos;
}

}  // namespace RptBookIssCityModel
