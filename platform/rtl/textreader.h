// Reads the small languages of the system token by token: filters, formulas, intervals, SQL, dates.
#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

// Blanks between tokens are passed over by themselves. Every Take... method takes what it is named for, or nothing.
class TTextReader {
 public:
  // `title` opens the message of a failure: "Filtro inválido".
  TTextReader(std::string_view text, std::string_view title);

  bool AtEnd() const { return at_ == text_.size(); }
  bool IsNext(std::string_view sign) const { return text_.substr(at_, sign.size()) == sign; }
  // Where the next token begins, and the text as it stands from such a place to the next token.
  std::size_t Position() const { return at_; }
  std::string_view Since(std::size_t position) const { return text_.substr(position, at_ - position); }

  bool Take(std::string_view sign);
  void TakeCharacter() { Pass(1); }
  // A keyword in any case. It ends where it ends: "order" is not "or".
  bool TakeWord(std::string_view word);
  // Letters, digits, "_" and "."; empty when there are none.
  std::string_view TakeName();
  std::string_view TakeDigits();
  // A number without sign, with one of these as its decimal point.
  std::optional<double> TakeNumber(std::string_view points);
  // The text between two quotes; a doubled closing quote in it stands for one. One without an end raises.
  std::optional<std::string> TakeQuoted(char opening, char closing);
  std::optional<std::string> TakeQuoted(char quote) { return TakeQuoted(quote, quote); }
  // Everything before the first of the marks, or all that is left.
  std::string_view TakeBefore(std::initializer_list<std::string_view> marks);

  // Raises with the title, the whole text and the reason.
  [[noreturn]] void Fail(std::string_view reason = {}) const;

  // Lives while a bracket is read. Texts come from users: brackets that go too deep for the stack raise.
  class TBracket {
   public:
    explicit TBracket(TTextReader& reader);
    TBracket(const TBracket&) = delete;
    TBracket& operator=(const TBracket&) = delete;
    ~TBracket() { --reader_.depth_; }

   private:
    TTextReader& reader_;
  };

 private:
  void Pass(std::size_t bytes);
  template <class TAccepts>
  std::string_view TakeWhile(TAccepts accepts);

  std::string_view text_, title_;
  std::size_t at_ = 0;
  int depth_ = 0;
};
