// The entries of the establishment as substitute: what was posted for services taken, and what it withheld from them. A record
// of withheld ISS has no key that leads to a posting. Here it finds the lines that it stands for.
#pragma once

#include "platform/platform.h"

namespace RptBookIssCityModel {

// A line of the book.
struct TDocumento {
  TDateTime Data;
  std::string Especie, Serie;
  std::string Numero;  // of one that covers several: "10  a  12"
  bool Cancelada = false;
  int ContaCtbLivro = 0;
  std::string CFOP, CST;
  Currency Contabil = {}, Base = {}, Aliquota = {}, Imposto = {};

  bool TemISS() const { return Base != Currency() || Aliquota != Currency() || Imposto != Currency(); }
};

class TEntradas {
 public:
  // What posting and withheld entry have in common: date, party, number, species and series. Several documents can read
  // alike, as receipts without a number do.
  using TChave = std::tuple<TDateTime, int, std::int64_t, std::string, std::string>;
  struct TEntrada {
    std::int64_t Lancamento = 0, CFOP = 0;  // key of the posting; whole code
    TDocumento Documento;
    bool Retida = false;
  };

  void Lancar(const TChave& chave, const TEntrada& lancada) { FEntradas.emplace(chave, lancada); }
  void Reter(const TChave& chave, TEntrada retida) {
    retida.Retida = true;
    FRetidas.emplace(chave, std::move(retida));
  }
  // The lines with ISS, posted or withheld, once all are known. A withheld entry takes the place of its lines, or has one of its
  // own where there is none left.
  std::vector<TDocumento> Documentos();

 private:
  using TEntradasPorChave = std::multimap<TChave, TEntrada>;

  void Substituir(const TChave& chave, TEntrada retida);

  TEntradasPorChave FEntradas, FRetidas;
};

}  // namespace RptBookIssCityModel
