// Results of data providers as lists of text and value. Most taxes print as one or more of them.
#pragma once

#include "platform/taxrules/periodcolumns.h"
#include "reports/closing/RptMapClosingMonthly/context.h"

namespace RptMapClosingMonthly {

// The lines that a list leaves out, by their value.
enum class TOmitir {
  Nada,
  Zerados,
  NaoPositivos,
  NaoPositivosMenosTitulos,  // a heading stays although none of its lines does
};

struct TLista {
  const char* Dados = "cdsDados";  // the result's name, where it is taken from a provider
  // A block of its own under this title, in capitals. Without one the list is a table of the present block.
  const char* Titulo = "";
  const char* TextoColuna = "Descrição";
  // The columns of text and value; empty for DESCRICAO or DESCR, and for VALOR or the last column.
  const char* Descricao = "";
  const char* Valor = "";
  TOmitir Omitir = TOmitir::Zerados;
  bool MostrarZero = false;  // as "0,00"; otherwise a line of 0 shows no value
  // How a line begins: with its SEQ, or with blanks of that width. A line without a SEQ is then a heading, and
  // prints when a line that is none comes next.
  enum class TSequencia { Nenhuma, Mostrada, EmBranco } Sequencia = TSequencia::Nenhuma;
};

// The column of that name; without one DESCRICAO or DESCR.
TField ColunaTexto(const TnClientDataSet& linhas, const std::string& nome = "");

void ImprimirLista(TMapa& mapa, TnClientDataSet& linhas, const TLista& lista);
// Lists of one provider's results.
void ImprimirListas(TMapa& mapa, TnDMPowerParam& provedor, std::span<const TLista> listas);

// The name of the value column of a part of the month, "2º Dec. Mar2015" or "1ª Qui. Mar2015"; that of a whole
// month is NomeColunaMes.
std::string NomeColunaPeriodo(TDateTime inicio, TDateTime fim);
// The value column of the part that begins on a date, unbound where the result lacks it; that of the month if it has no parts.
TField ColunaDoPeriodo(const TnClientDataSet& linhas, TDateTime inicio);
// The positive lines of an assessment that may have been made in parts of the month: their sums, in which a balance carried from
// part to part counts once.
void ImprimirListaDoMes(TMapa& mapa, TnClientDataSet& linhas, const char* texto_coluna);

}  // namespace RptMapClosingMonthly
