#include "reports/service/RptBookIssCityModel/entries.h"

namespace RptBookIssCityModel {

namespace {

// What can tell the lines of a withheld entry from others.
struct TSinais {
  bool SemISS = false;
  const TEntrada* Linha = nullptr;
  std::int64_t Recibo = 0, CFOP = 0;
  Currency Aliquota = {}, Contabil = {}, Base = {};

  auto operator<=>(const TSinais&) const = default;
};
using TCriterio = TSinais (*)(const TSinais&);  // leaves the signs that count

// An entry can stand for one line, where those with ISS come first, for the lines of a rate or a CFOP, for those with ISS, or for all.
constexpr TCriterio kGrupos[] = {
    [](const TSinais& linha) { return TSinais{.SemISS = linha.SemISS, .Linha = linha.Linha}; },
    [](const TSinais& linha) { return TSinais{.Recibo = linha.Recibo, .CFOP = linha.CFOP, .Aliquota = linha.Aliquota}; },
    [](const TSinais& linha) { return TSinais{.Recibo = linha.Recibo, .CFOP = linha.CFOP}; },
    [](const TSinais& linha) { return TSinais{.SemISS = linha.SemISS, .Recibo = linha.Recibo}; },
    [](const TSinais&) { return TSinais(); },
};
// It knows them by their base or value, the surest sign first.
constexpr TCriterio kPorValor[] = {
    [](const TSinais& grupo) { return TSinais{.CFOP = grupo.CFOP, .Aliquota = grupo.Aliquota, .Base = grupo.Base}; },
    [](const TSinais& grupo) { return TSinais{.CFOP = grupo.CFOP, .Base = grupo.Base}; },
    [](const TSinais& grupo) { return TSinais{.Contabil = grupo.Contabil}; },
    [](const TSinais& grupo) { return TSinais{.Base = grupo.Base}; },
};
// Where none agree, it takes a line of its CFOP, or else of its invoice.
constexpr TCriterio kPorCFOP[] = {
    [](const TSinais& grupo) { return TSinais{.CFOP = grupo.CFOP, .Aliquota = grupo.Aliquota}; },
    [](const TSinais& grupo) { return TSinais{.CFOP = grupo.CFOP}; },
    [](const TSinais& grupo) { return TSinais{.Recibo = grupo.Recibo}; },
};

TSinais LerSinais(const std::vector<TEntrada*>& grupo) {
  const TEntrada& primeira = *grupo.front();
  TSinais sinais{.SemISS = !primeira.Documento.TemISS(),
                 .Linha = &primeira,
                 .Recibo = primeira.Recibo,
                 .CFOP = primeira.CFOP,
                 .Aliquota = primeira.Documento.Aliquota};
  for (const TEntrada* entrada : grupo) {
    const TDocumento& documento = entrada->Documento;
    sinais.Contabil += documento.Contabil;
    sinais.Base += documento.TemISS() ? documento.Base : documento.Contabil;  // what was posted without ISS can be a base too
  }
  return sinais;
}

// Several entries can name the value of one invoice. They share its lines: each goes to the entry that is closest to it.
void Repartir(const std::vector<TEntrada*>& linhas, const std::vector<TEntrada*>& retidas) {
  for (TEntrada* linha : linhas) {
    TEntrada& retida = **std::ranges::max_element(retidas, {}, [&](const TEntrada* outra) {
      return std::pair(outra->CFOP == linha->CFOP, outra->Documento.Aliquota == linha->Documento.Aliquota);
    });
    linha->Retida = &retida;
    retida.Lancado += linha->Documento.Contabil;
    // It shows in a line of its CFOP.
    if (!retida.Linha || (retida.Linha->CFOP != retida.CFOP && linha->CFOP == retida.CFOP)) retida.Linha = linha;
  }
}

// All entries look for one sign before any looks for the next, so that none takes what another one needs.
void Procurar(TEntradas& entradas, bool canceladas, TCriterio sinal) {
  std::map<TSinais, std::vector<TEntrada*>> procuram;
  for (TEntrada& retida : entradas.Retidas)
    if (!retida.Linha) procuram[sinal(LerSinais({&retida}))].push_back(&retida);
  if (procuram.empty()) return;
  for (const TCriterio comum : kGrupos) {
    std::map<TSinais, std::vector<TEntrada*>> grupos;
    for (TEntrada& linha : entradas.Lancadas)
      if (!linha.Retida && linha.Documento.Cancelada == canceladas) grupos[comum(LerSinais({&linha}))].push_back(&linha);
    for (const auto& [chave, linhas] : grupos) {
      std::vector<TEntrada*>& interessadas = procuram[sinal(LerSinais(linhas))];
      if (interessadas.empty()) continue;
      Repartir(linhas, interessadas);
      std::erase_if(interessadas, [](const TEntrada* retida) { return retida->Linha; });
    }
  }
}

void Listar(const TEntradas& entradas, std::vector<TDocumento>& documentos) {
  struct TNota {
    Currency Contabil;
    int Listadas = 0;
  };
  std::map<std::pair<std::int64_t, bool>, TNota> notas;
  const auto nota = [&](const TEntrada& linha) -> TNota& { return notas[{linha.Recibo, linha.Documento.Cancelada}]; };
  const auto listada = [](const TEntrada& linha) { return linha.Retida ? linha.Retida->Linha == &linha : linha.Documento.TemISS(); };
  for (const TEntrada& linha : entradas.Lancadas) {
    nota(linha).Contabil += linha.Documento.Contabil;
    nota(linha).Listadas += listada(linha);
  }
  for (const TEntrada& linha : entradas.Lancadas) {
    if (!listada(linha)) continue;
    TDocumento& documento = documentos.emplace_back(linha.Documento);
    if (!linha.Retida) continue;
    const TDocumento& retida = linha.Retida->Documento;
    // An entry can name the value of the whole invoice. Where others stand beside it, it shows that of its own lines.
    const bool nomeia_nota = retida.Contabil == nota(linha).Contabil && nota(linha).Listadas > 1;
    documento.Contabil = nomeia_nota ? linha.Retida->Lancado : retida.Contabil;
    documento.Base = retida.Base;
    documento.Aliquota = retida.Aliquota;
    documento.Imposto = retida.Imposto;
  }
  // One for which no line was left is cancelled with its invoice, and adds nothing to the value that this has.
  const bool cancelada = notas.contains({0, true}) && !notas.contains({0, false});
  for (const TEntrada& retida : entradas.Retidas) {
    if (retida.Linha) continue;
    TDocumento& documento = documentos.emplace_back(retida.Documento);
    documento.Cancelada = cancelada;
    if (documento.Contabil == notas[{0, cancelada}].Contabil) documento.Contabil = {};
  }
}

}  // namespace

std::vector<TDocumento> JuntarRetidas(TEntradasPorChave entradas) {
  std::vector<TDocumento> documentos;
  for (auto& [chave, iguais] : entradas) {
    for (const bool canceladas : {false, true})
      for (const TCriterio sinal : kPorValor) Procurar(iguais, canceladas, sinal);
    for (const bool canceladas : {false, true})
      for (const TCriterio sinal : kPorCFOP) Procurar(iguais, canceladas, sinal);
    Listar(iguais, documentos);
  }
  return documentos;
}

}  // namespace RptBookIssCityModel
