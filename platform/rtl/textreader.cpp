/*
 * Walks a cursor over a text that it doesn't copy. Pass is where the cursor moves, and it skips
 * blanks after each token, so between calls the cursor stands on a token or at the end. The Take
 * methods test what is there and either pass it or leave the cursor alone, which lets a caller try
 * one after another. Fail throws with the whole text, and TBracket counts the nesting. The text
 * and title must outlive the reader, and the text also the views it returns.
 */
#include "platform/rtl/textreader.h"

#include <algorithm>
#include <charconv>

#include "platform/rtl/object.h"
#include "platform/rtl/text.h"

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Bytes of 0x80 and above belong to names, so accented letters don't split them.
bool IsNameByte(char c) { return IsDigit(c) || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '_' || c == '.' || (c & 0x80); }

}  // namespace

// Passing nothing skips the blanks in front of the first token.
TTextReader::TTextReader(std::string_view text, std::string_view title) : text_(text), title_(title) { Pass(0); }

// Goes on behind a token of that length, to the next one.
void TTextReader::Pass(std::size_t bytes) {
  at_ += bytes;
  while (at_ < text_.size() && static_cast<unsigned char>(text_[at_]) <= ' ') ++at_;
}

template <class TAccepts>
std::string_view TTextReader::TakeWhile(TAccepts accepts) {
  const auto rest = text_.substr(at_);
  const auto taken = rest.substr(0, static_cast<std::size_t>(std::find_if_not(rest.begin(), rest.end(), accepts) - rest.begin()));
  // Blanks behind the token are passed but not part of the result.
  if (!taken.empty()) Pass(taken.size());
  return taken;
}

bool TTextReader::Take(std::string_view sign) {
  if (!IsNext(sign)) return false;
  Pass(sign.size());
  return true;
}

bool TTextReader::TakeWord(std::string_view word) {
  const auto end = at_ + word.size();
  if (!SameText(text_.substr(at_, word.size()), word) || (end < text_.size() && IsNameByte(text_[end]))) return false;
  Pass(word.size());
  return true;
}

std::string_view TTextReader::TakeName() { return TakeWhile(IsNameByte); }
std::string_view TTextReader::TakeDigits() { return TakeWhile(IsDigit); }

std::optional<double> TTextReader::TakeNumber(std::string_view points) {
  if (AtEnd() || !IsDigit(text_[at_])) return std::nullopt;
  bool point_seen = false;
  // Accepts one decimal point and stops at a second: "1.5.2" gives 1.5 and leaves ".2".
  std::string number(TakeWhile([&](char c) {
    if (IsDigit(c)) return true;
    return !point_seen && points.find(c) != std::string_view::npos && (point_seen = true);
  }));
  // from_chars knows only "." as decimal point.
  std::replace(number.begin(), number.end(), ',', '.');
  double result = 0;
  if (std::from_chars(number.data(), number.data() + number.size(), result).ec != std::errc()) Fail("número fora do intervalo");
  return result;
}

std::optional<std::string> TTextReader::TakeQuoted(char opening, char closing) {
  if (AtEnd() || text_[at_] != opening) return std::nullopt;
  std::string result;
  for (auto from = at_ + 1;;) {
    const auto end = text_.find(closing, from);
    if (end == std::string_view::npos) Fail("falta " + std::string(1, closing));
    result += text_.substr(from, end - from);
    from = end + 1;
    // A single closing quote ends the text; a doubled one adds one quote and the search goes on
    // behind it, so 'd''água' reads as d'água.
    if (text_.substr(from, 1) != std::string_view(&closing, 1)) {
      Pass(from - at_);
      return result;
    }
    result += closing;
    ++from;
  }
}

std::string_view TTextReader::TakeBefore(std::initializer_list<std::string_view> marks) {
  auto end = text_.size();
  // A mark that isn't found gives npos, which is larger than any size and so loses to the end of
  // the text.
  for (const auto mark : marks) end = std::min(end, text_.find(mark, at_));
  const auto taken = text_.substr(at_, end - at_);
  Pass(taken.size());
  return taken;
}

void TTextReader::Fail(std::string_view reason) const {
  const std::string why = reason.empty() ? "" : " (" + std::string(reason) + ")";
  throw Exception(std::string(title_) + ": " + std::string(text_) + why);
}

TTextReader::TBracket::TBracket(TTextReader& reader) : reader_(reader) {
  constexpr int kDeepest = 100;
  // Checked before counting: when this throws, no destructor runs to take the count back.
  if (reader.depth_ >= kDeepest) reader.Fail("parênteses demais");
  ++reader.depth_;
}
