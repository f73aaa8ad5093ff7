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
  };

  void Lancar(const TChave& chave, const TEntrada& linha) { FLinhas.emplace(chave, TLinha{.Lancada = linha, .Base = linha.Documento.Base}); }
  void Reter(const TChave& chave, const TEntrada& retida) { FRetidas.emplace_back(chave, retida); }
  // The lines with ISS, posted or withheld. Those that a withheld entry stands for are one, with its amounts.
  std::vector<TDocumento> Documentos();

 private:
  struct TLinha {
    TEntrada Lancada = {};
    Currency Base = {};                     // its own; posted without ISS, it can have the one that was withheld
    bool Tomada = false;                    // a withheld entry stands for it
    std::optional<TDocumento> Retida = {};  // what the line shows then, if it is the one that stays
  };
  struct TParte;
  struct TEscolha;
  using TCaminho = std::vector<std::int64_t>;
  using TPartes = std::map<TCaminho, TParte>;

  void AtribuirBase(const TChave& chave, const TEntrada& retida);
  void Substituir(const TChave& chave, const TEntrada& retida);
  std::optional<TEscolha> Procurar(const TChave& chave, const TEntrada& retida);
  TPartes Repartir(const TChave& chave, bool (*participa)(const TDocumento&));
  static bool SoPelaBase(const TCaminho& caminho, const TParte& parte, const TParte& documento, const TEntrada& retida);
  static std::optional<TEscolha> Comparar(const TCaminho& caminho, const TPartes& partes, const TEntrada& retida);

  std::multimap<TChave, TLinha> FLinhas;
  std::vector<std::pair<TChave, TEntrada>> FRetidas;
};

}  // namespace RptBookIssCityModel
