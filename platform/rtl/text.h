// Text helpers. Text is UTF-8; every length, position, width and cut counts characters, and case
// folding knows the accented letters of Portuguese.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

class Variant;

using TStrings = std::vector<std::string>;

int Length(std::string_view text);
// `count` characters from position `start`, which counts from 1. Less when the text is shorter.
std::string Copy(std::string_view text, int start, int count);
// Position of the first occurrence, counted from 1; 0 when there is none.
int Pos(std::string_view part, std::string_view text);

std::string Trim(std::string_view text);
std::string TrimLeft(std::string_view text);
std::string TrimRight(std::string_view text);
std::string UpperCase(std::string_view text);
std::string LowerCase(std::string_view text);
bool SameText(std::string_view a, std::string_view b);
bool ContainsText(std::string_view text, std::string_view part);
bool StartsText(std::string_view start, std::string_view text);
// Replaces every occurrence, exact in case.
std::string StringReplace(std::string_view text, std::string_view from, std::string_view to);
std::string StringOfChar(std::string_view character, int count);

// Pads on the left, or on the right, to `width` characters; a longer text stays whole.
std::string PreencherEsquerda(std::string_view text, int width, std::string_view pad = " ");
std::string PreencherDireita(std::string_view text, int width, std::string_view pad = " ");

// The pieces between separators, untrimmed. An empty text has none.
TStrings StrToStrArray(std::string_view text, std::string_view separator = ";");
// Whether the list holds the text, without regard to case.
bool InStrArray(std::string_view text, const TStrings& list);
std::string Join(const TStrings& list, std::string_view separator);
// A list as one text, in which every line ends with CRLF.
std::string LinesText(const TStrings& lines);
// The lines of a text, whatever its line breaks.
TStrings TextLines(std::string_view text);

// The digits of a text, "0" when it has none.
std::string LimparStrToInteger(std::string_view text);
// First letter of each word upper case, the others lower case.
std::string Capitalize(std::string_view text);
// The text followed by the suffix; empty when the text is empty.
std::string TemDados(std::string_view text, std::string_view suffix);

// Fills a template in which %s and %d take the next argument and %0:s the one at that position;
// %.4d pads a number with zeros, %10.2f gives a fixed number with a decimal comma, %% a percent sign.
std::string Format(std::string_view text, std::initializer_list<Variant> args);

// Folds a byte of a UTF-8 text to lower case; `previous` is the byte before it.
constexpr char FoldByte(char c, char previous) {
  if (c >= 'A' && c <= 'Z') return static_cast<char>(c + 32);
  const auto u = static_cast<unsigned char>(c);
  if (previous == '\xC3' && u >= 0x80 && u <= 0x9E && u != 0x97) return static_cast<char>(u + 0x20);
  return c;
}

// Hash and equality of names without regard to case, for tables keyed by name.
struct TNameHash {
  using is_transparent = void;
  std::size_t operator()(std::string_view name) const;
};
struct TNameEqual {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const { return SameText(a, b); }
};
