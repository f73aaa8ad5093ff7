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

// A posted line, or what was withheld.
struct TEntrada {
  std::int64_t Recibo = 0;  // key of the posting, if the document has no number: several can read alike
  std::int64_t CFOP = 0;    // whole code
  TDocumento Documento;
  Currency Lancado = Documento.Contabil;  // accounting value of the posted lines that it stands for
  bool Casada = false;                    // line and withheld entry have found each other
};

struct TEntradas {
  std::vector<TEntrada> Lancadas, Retidas;
};
// By what posting and withheld entry have in common: date, party, number, species and series.
using TEntradasPorChave = std::map<std::tuple<TDateTime, int, std::int64_t, std::string, std::string>, TEntradas>;

// The lines with ISS, posted or withheld. A withheld entry takes the place of the posted lines of its document that have its base,
// or else its value. If none have, it takes one of its CFOP, or else any of an invoice of which no other entry has found lines.
// Without a posted line it stands for itself.
std::vector<TDocumento> JuntarRetidas(TEntradasPorChave entradas);

}  // namespace RptBookIssCityModel
