/*
 * Turns register values into their printed forms. The functions for federal registrations pick a
 * kind, from the row's type code or from the number of digits, and leave the layout to Masked,
 * which returns a number that does not fit its mask trimmed rather than rejecting it. The company
 * and establishment texts read the current row of the dataset they are given and do not move it.
 * No state is kept between calls.
 */
#include "platform/apphelpers/companies.h"

#include <algorithm>

namespace {

// Puts the digits in the places "9" of the mask; the text as it is when it has another number of them.
std::string Masked(std::string_view text, std::string_view mask) {
  const std::string digits = LimparStrToInteger(text);
  // The loop below takes one digit for each "9" without checking the length, so the two counts
  // must be equal here.
  if (Length(digits) != static_cast<int>(std::count(mask.begin(), mask.end(), '9'))) return Trim(text);
  std::string result;
  std::size_t next = 0;
  for (const char c : mask) result += c == '9' ? digits[next++] : c;
  return result;
}

std::string CodeAndName(const TField& code, const TField& name) { return Format("%.4d - %s", {code.AsInteger(), name.AsString()}); }

}  // namespace

std::string FormatarInscrFederal(TnTipoInscrFederal kind, std::string_view number) {
  switch (kind) {
    case TnTipoInscrFederal::CPF: return Masked(number, "999.999.999-99");
    case TnTipoInscrFederal::CNPJ: return Masked(number, "99.999.999/9999-99");
    case TnTipoInscrFederal::CEI: return Masked(number, "99.999.99999/99");
  }
  // Reached by a value outside the enumeration, such as one cast from a type code above 3.
  return Trim(number);
}

std::string FormatarInscrFederal(const TField& tipo_inscr, const TField& number) {
  const int kind = tipo_inscr.AsInteger();
  // The column counts from 1 and the enumeration from 0, so code 2 becomes CNPJ. A code below 1
  // names no kind, and its number is only trimmed.
  return kind < 1 ? Trim(number.AsString()) : FormatarInscrFederal(static_cast<TnTipoInscrFederal>(kind - 1), number.AsString());
}

std::string FormatarInscrEstab(const TField& tipo_inscr, const TField& number) {
  const int kind = tipo_inscr.AsInteger();
  if (kind >= 1 && kind <= 3) return FormatarInscrFederal(tipo_inscr, number);
  const std::string text = number.AsString();
  // Any length other than 14 goes to the CPF mask, which formats eleven digits and leaves other
  // numbers as they are.
  return FormatarInscrFederal(Length(LimparStrToInteger(text)) == 14 ? TnTipoInscrFederal::CNPJ : TnTipoInscrFederal::CPF, text);
}

std::string FormatarInscricaoEstadual(std::string_view number) { return Trim(number); }

std::string FormatarDddFone(std::string_view ddd, std::string_view number) {
  // Some are stored with their hyphen, and some are no number.
  const std::string only_digits = LimparStrToInteger(number), digits = only_digits == "0" ? Trim(number) : only_digits;
  const int length = Length(digits);
  // The last four characters stand behind the hyphen, and Copy counts from 1: "33334444" has
  // length 8, so the parts are places 1 to 4 and 5 to 8. Four or fewer stay in one piece.
  const std::string phone = length > 4 ? Copy(digits, 1, length - 4) + "-" + Copy(digits, length - 3, 4) : digits;
  return Trim(ddd).empty() ? phone : "(" + Trim(ddd) + ") " + phone;
}

std::string FmtNumero(std::string_view number, int width) { return PreencherEsquerda(Trim(number), width, "0"); }

std::string TextoSerie(const TField& serie, const TField& subserie) {
  const std::string depois = Trim(subserie.AsString());
  return Trim(serie.AsString()) + (depois.empty() ? "" : "/" + depois);
}

std::string TextoSerieLivro(const TField& serie, const TField& subserie) {
  // TextoSerie alone would print a leading slash, "/9", for a blank series.
  return Trim(serie.AsString()).empty() ? Trim(subserie.AsString()) : TextoSerie(serie, subserie);
}

std::string CriarTextoItemEmpresa(const TnClientDataSet& selection) {
  const std::string company = CodeAndName(selection.FindField("CodigoEmpresa"), selection.FindField("NomeEmpresa"));
  // FindField is used because it gives an unbound field for a missing column, where the []
  // operator would raise.
  return selection.FindField("CodigoEstab").IsBound() ? company + " / " + CriarTextoItemEstab(selection) : company;
}

std::string CriarTextoItemEstab(const TnClientDataSet& selection) {
  return CodeAndName(selection.FindField("CodigoEstab"), selection.FindField("NomeEstab"));
}

std::string PorEspacosEntreLetras(std::string_view text) {
  std::string result;
  // A blank in the text is spaced like a letter, so it gets one more on either side; that is how
  // three come to stand between words.
  for (int i = 1; i <= Length(text); ++i) result += (i > 1 ? " " : "") + Copy(text, i, 1);
  return result;
}

std::string PorEspacosEntrePalavras(std::string_view text) { return StringReplace(text, " ", "  "); }

int QtdNiveis(std::string_view code) { return static_cast<int>(StrToStrArray(code, ".").size()); }
