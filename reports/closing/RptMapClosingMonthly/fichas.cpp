/*
 * Prints one table from a description of its columns: captions first, then a line for each row, or
 * whatever the description's own print function writes. Column names are resolved against the
 * month of the report, so one description serves every month. Tables with a sequence column borrow
 * the report's shared labels for as long as they print, and the labels go back afterwards.
 */
#include "reports/closing/RptMapClosingMonthly/fichas.h"

#include "platform/taxrules/periodcolumns.h"

namespace RptMapClosingMonthly {

namespace {

constexpr const char* kSequencia = "SEQUENCIA";

// Fichas with a sequence show it before the text, and not behind the values, where other tables have that column.
class TSequenciaNaFrente {
 public:
  explicit TSequenciaNaFrente(TnrwReport& relatorio) : FRelatorio(relatorio) { Mover(60, 30); }
  // The destructor of a copy would move the labels back while the table is still printing.
  TSequenciaNaFrente(const TSequenciaNaFrente&) = delete;
  TSequenciaNaFrente& operator=(const TSequenciaNaFrente&) = delete;
  // Puts back fixed positions, not the ones found at the start.
  ~TSequenciaNaFrente() { Mover(30, 438); }

 private:
  void Mover(int texto, int sequencia) {
    for (const char* etiqueta : {"Etiqueta77", "Etiqueta160"}) FRelatorio.LabelByName(etiqueta).SetLeft(texto);
    for (const char* etiqueta : {"Etiqueta4", "Etiqueta136"}) FRelatorio.LabelByName(etiqueta).SetLeft(sequencia);
  }

  TnrwReport& FRelatorio;
};

bool TemSequencia(const TFicha& ficha) {
  // A caption alone has a null Coluna, which must be ruled out before the comparison, as a
  // string_view cannot be built from null.
  return std::any_of(ficha.Colunas.begin(), ficha.Colunas.end(),
                     [](const TColunaFicha& coluna) { return coluna.Coluna && coluna.Coluna == std::string_view(kSequencia); });
}

TValores Legendas(const TFicha& ficha) {
  TValores legendas;
  for (const TColunaFicha& coluna : ficha.Colunas) legendas.emplace_back(coluna.Legenda, coluna.Titulo);
  return legendas;
}

TField CampoDoMes(const TnClientDataSet& linhas, std::string_view coluna, TDateTime mes) {
  // Has to come first: the rule below would turn "." into "Mar2014." with a dot at the end.
  if (coluna == ".") return linhas[NomeColunaMes(mes)];
  return linhas[coluna.starts_with('.') ? NomeColunaMes(mes) + std::string(coluna) : std::string(coluna)];
}

void ImprimirLinhas(TMapa& mapa, TnClientDataSet& linhas, const TFicha& ficha) {
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    TValores valores;
    for (const TColunaFicha& coluna : ficha.Colunas)
      if (coluna.Coluna) valores.emplace_back(coluna.Valor, TextoDaColuna(CampoDoMes(linhas, coluna.Coluna, mapa.FDataInicial), coluna.Forma));
    // A reference, so the indent added below reaches the printed values. At least one column must
    // have a Coluna, or front() has nothing to return.
    std::string& texto = valores.front().second;
    if (texto.empty() && !ficha.LinhasSemTexto) continue;
    const bool titulo = ficha.Recuo && linhas[ficha.Recuo].IsNull();
    if (ficha.Recuo && !titulo) texto = kRecuo + texto;
    mapa.Impressora.ImprimirColunas(ficha.SecaoTitulos + 1, valores, titulo);
  }
}

}  // namespace

void ImprimirFicha(TMapa& mapa, TnClientDataSet& linhas, const std::string& titulo, const TFicha& ficha) {
  // Lives until the function returns, so the labels stay moved until the last line is printed.
  std::optional<TSequenciaNaFrente> na_frente;
  if (TemSequencia(ficha)) na_frente.emplace(mapa.Impressora.Relatorio());
  mapa.Impressora.IniciarTabela({.Secao = ficha.SecaoTitulos, .Legendas = Legendas(ficha), .Linha = titulo, .Medida = ficha.Medida});
  if (ficha.ImprimirLinhas) ficha.ImprimirLinhas(mapa, linhas);
  else ImprimirLinhas(mapa, linhas, ficha);
}

}  // namespace RptMapClosingMonthly
