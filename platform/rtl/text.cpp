/*
 * Works on UTF-8 byte by byte: characters are counted by skipping continuation bytes, and
 * character positions are turned into byte offsets before a text is cut. Case rules touch A to Z
 * and the accented letters whose first byte is 0xC3, and they change a letter's byte in place, so
 * a folded text keeps its size. Copy, Pos and the padding build on the character count, while the
 * comparisons and TNameHash build on the folding. Format puts padding, FormatFloat and Variant
 * together to fill templates.
 */
#include "platform/rtl/text.h"

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <cstdio>
#include <cstring>

#include "platform/rtl/object.h"
#include "platform/rtl/variant.h"

namespace {

// Bytes of the form 10xxxxxx follow the first byte of a character, so counting the other bytes
// counts characters.
bool IsContinuation(char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; }

bool IsBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

// The byte at which character `index` (from 0) starts; the size when the text is shorter.
std::size_t ByteOfCharacter(std::string_view text, int index) {
  // Each round steps over one first byte and then its continuation bytes, so the result never
  // falls inside a character of well-formed text.
  std::size_t byte = 0;
  for (; index > 0 && byte < text.size(); --index) {
    do {
      ++byte;
    } while (byte < text.size() && IsContinuation(text[byte]));
  }
  return byte;
}

std::string Fold(std::string_view text) {
  std::string result(text);
  // The byte before is taken from the source. Folding leaves 0xC3 as it is, so the folded text
  // would give the same answer.
  for (std::size_t i = 0; i < text.size(); ++i) result[i] = FoldByte(text[i], i ? text[i - 1] : '\0');
  return result;
}

// A text as wide as the column or wider gives a count of 0 or less, for which StringOfChar returns
// nothing.
std::string Padding(std::string_view text, int width, std::string_view pad) { return StringOfChar(pad, width - Length(text)); }

}  // namespace

int Length(std::string_view text) {
  return static_cast<int>(std::count_if(text.begin(), text.end(), [](char c) { return !IsContinuation(c); }));
}

std::string Copy(std::string_view text, int start, int count) {
  if (count <= 0) return {};
  // A start below 1 is read as 1. The second offset is measured in the rest: Copy("ação", 2, 2)
  // starts at byte 1 and takes 4 bytes, "çã".
  const auto from = ByteOfCharacter(text, std::max(start, 1) - 1);
  const auto rest = text.substr(from);
  return std::string(rest.substr(0, ByteOfCharacter(rest, count)));
}

int Pos(std::string_view part, std::string_view text) {
  // An empty part counts as not found. In "ação" the "o" is at byte 5, with three characters
  // before it, so its position is 4.
  const auto byte = part.empty() ? std::string_view::npos : text.find(part);
  return byte == std::string_view::npos ? 0 : Length(text.substr(0, byte)) + 1;
}

std::string TrimLeft(std::string_view text) {
  while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
  return std::string(text);
}

std::string TrimRight(std::string_view text) {
  while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
  return std::string(text);
}

std::string Trim(std::string_view text) { return TrimLeft(TrimRight(text)); }

std::string LowerCase(std::string_view text) { return Fold(text); }

std::string UpperCase(std::string_view text) {
  std::string result(text);
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto u = static_cast<unsigned char>(text[i]);
    if (text[i] >= 'a' && text[i] <= 'z') result[i] = static_cast<char>(u - 32);
    // Turns "ç" (C3 A7) into "Ç" (C3 87). B7 is the division sign, which has no case, and BF is
    // left out because the capital of "ÿ" doesn't start with C3.
    if (i && text[i - 1] == '\xC3' && u >= 0xA0 && u <= 0xBE && u != 0xB7) result[i] = static_cast<char>(u - 0x20);
  }
  return result;
}

bool SameText(std::string_view a, std::string_view b) {
  if (a == b) return true;
  // Folding keeps the number of bytes, so texts of different size can't be equal.
  if (a.size() != b.size()) return false;
  char before_a = '\0', before_b = '\0';
  for (std::size_t i = 0; i < a.size(); ++i) {
    if (a[i] != b[i] && FoldByte(a[i], before_a) != FoldByte(b[i], before_b)) return false;
    before_a = a[i];
    before_b = b[i];
  }
  return true;
}

// An empty part is never contained, whereas StartsText accepts an empty start for every text.
bool ContainsText(std::string_view text, std::string_view part) { return !part.empty() && Fold(text).find(Fold(part)) != std::string::npos; }

bool StartsText(std::string_view start, std::string_view text) {
  return text.size() >= start.size() && SameText(start, text.substr(0, start.size()));
}

std::string StringReplace(std::string_view text, std::string_view from, std::string_view to) {
  std::string result;
  // An empty search text would be found at 0 forever without moving on.
  if (from.empty()) return std::string(text);
  for (auto at = text.find(from); at != std::string_view::npos; at = text.find(from)) {
    result.append(text.substr(0, at)).append(to);
    // The search goes on behind the match, so `to` may itself contain `from` without being
    // replaced again.
    text.remove_prefix(at + from.size());
  }
  return result.append(text);
}

std::string StringOfChar(std::string_view character, int count) {
  std::string result;
  for (; count > 0; --count) result += character;
  return result;
}

std::string PreencherEsquerda(std::string_view text, int width, std::string_view pad) { return Padding(text, width, pad).append(text); }

std::string PreencherDireita(std::string_view text, int width, std::string_view pad) { return std::string(text) + Padding(text, width, pad); }

// Empty pieces are kept: "a;;b;" gives "a", "", "b" and "". The separator needs at least one byte,
// since each turn moves on by its length.
TStrings StrToStrArray(std::string_view text, std::string_view separator) {
  TStrings result;
  if (text.empty()) return result;
  for (auto at = text.find(separator); at != std::string_view::npos; at = text.find(separator)) {
    result.emplace_back(text.substr(0, at));
    text.remove_prefix(at + separator.size());
  }
  result.emplace_back(text);
  return result;
}

bool InStrArray(std::string_view text, const TStrings& list) {
  return std::any_of(list.begin(), list.end(), [&](const std::string& item) { return SameText(item, text); });
}

std::string Join(const TStrings& list, std::string_view separator) {
  std::string result;
  for (std::size_t i = 0; i < list.size(); ++i) result.append(i ? separator : "").append(list[i]);
  return result;
}

std::string LinesText(const TStrings& lines) {
  std::string result;
  for (const auto& line : lines) result += line + "\r\n";
  return result;
}

TStrings TextLines(std::string_view text) {
  // CRLF has to go first; otherwise its CR would become a second line break and each such line
  // would be followed by an empty one.
  TStrings result = StrToStrArray(StringReplace(StringReplace(text, "\r\n", "\n"), "\r", "\n"), "\n");
  // A break at the end closes the last line and opens no new one. One empty piece is dropped, so
  // blank lines before it stay.
  if (!result.empty() && result.back().empty()) result.pop_back();
  return result;
}

// Signs and separators vanish, and leading zeros stay: "012.345-6" becomes "0123456". The result
// is text, so its length has no limit.
std::string LimparStrToInteger(std::string_view text) {
  std::string digits;
  std::copy_if(text.begin(), text.end(), std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
  return digits.empty() ? "0" : digits;
}

std::string Capitalize(std::string_view text) {
  TStrings words = StrToStrArray(text, " ");
  // Runs of spaces survive, because they give empty words that Join puts back. Asking for
  // Length(word) characters from the second one simply takes the rest.
  for (auto& word : words) word = UpperCase(Copy(word, 1, 1)) + LowerCase(Copy(word, 2, Length(word)));
  return Join(words, " ");
}

std::string TemDados(std::string_view text, std::string_view suffix) { return text.empty() ? std::string() : std::string(text).append(suffix); }

std::string Format(std::string_view text, std::initializer_list<Variant> args) {
  std::string result;
  std::size_t next = 0;
  const auto digits = [&](std::size_t& i) {
    int number = 0;
    for (; i < text.size() && std::isdigit(static_cast<unsigned char>(text[i])); ++i) number = number * 10 + (text[i] - '0');
    return number;
  };
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '%') {
      result += text[i];
      continue;
    }
    if (++i < text.size() && text[i] == '%') {
      result += '%';
      continue;
    }
    // The first number may be a width or a position, which is known only when ":" follows. In
    // "%1:5s" the 1 becomes the position and 5 is then read as the width.
    int width = digits(i), precision = -1;
    if (i < text.size() && text[i] == ':') {
      // Placeholders without a position go on from here: after "%0:s" a plain "%s" takes argument
      // 1.
      next = static_cast<std::size_t>(width);
      width = digits(++i);
    }
    if (i < text.size() && text[i] == '.') precision = digits(++i);
    // Also catches a template that ends in the middle of a placeholder.
    if (i >= text.size() || next >= args.size()) throw Exception("Format: argument missing in \"" + std::string(text) + "\"");
    const Variant& value = args.begin()[next++];
    // Only "f" goes through a mask, with two decimals unless given; all other letters print the
    // value as text.
    std::string piece = text[i] == 'f' ? FormatFloat("0." + std::string(precision < 0 ? 2 : precision, '0'), value.AsFloat()) : value.AsString();
    // "%.4d" with 7 gives "0007"; the width is applied afterwards, with spaces.
    if (text[i] == 'd' && precision > 0) piece = PreencherEsquerda(piece, precision, "0");
    result += PreencherEsquerda(piece, width);
  }
  return result;
}

// Eight bytes at a time. The bit that parts upper from lower case is set in all of them: some names that differ
// meet, but none that are equal part.
std::size_t TNameHash::operator()(std::string_view name) const {
  std::uint64_t hash = name.size();
  for (std::size_t at = 0; at < name.size(); at += 8) {
    std::uint64_t bytes = 0;
    std::memcpy(&bytes, name.data() + at, std::min<std::size_t>(8, name.size() - at));
    // Setting bit 0x20 makes "A" and "a" meet, and also 0x87 and 0xA7, the second bytes of "Ç" and
    // "ç". TNameEqual needs this: names it holds equal must have one hash.
    hash = (hash ^ (bytes | 0x2020202020202020u)) * 0x9E3779B97F4A7C15u;
    hash ^= hash >> 32;
  }
  return hash;
}
