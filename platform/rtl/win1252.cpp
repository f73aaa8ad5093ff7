/*
 * Translates between single bytes and UTF-8 through one function, Character, which gives the text
 * of a byte. The way back tries the bytes until one's text begins the input, so both directions
 * agree by construction.
 */
#include "platform/rtl/win1252.h"

#include <array>

#include "platform/rtl/object.h"

namespace {

constexpr int kFirstSpecial = 0x80, kFirstLatin = 0xA0, kBytes = 0x100;
// Five bytes stand for nothing; they keep their number.
constexpr std::array<std::string_view, kFirstLatin - kFirstSpecial> kSpecial = {
    "€",        "\xC2\x81", "‚", "ƒ", "„", "…", "†", "‡", "ˆ", "‰", "Š", "‹", "Œ", "\xC2\x8D", "Ž", "\xC2\x8F",
    "\xC2\x90", "‘",        "’", "“", "”", "•", "–", "—", "˜", "™", "š", "›", "œ", "\xC2\x9D", "ž", "Ÿ"};

std::string Character(int byte) {
  if (byte < kFirstSpecial) return {static_cast<char>(byte)};
  if (byte < kFirstLatin) return std::string(kSpecial[static_cast<std::size_t>(byte - kFirstSpecial)]);
  // From 0xA0 on, byte and Unicode number are equal, so two UTF-8 bytes are computed: 0xE7 becomes
  // C3 A7, "ç".
  return {byte < 0xC0 ? '\xC2' : '\xC3', static_cast<char>(0x80 | (byte & 0x3F))};
}

// The byte whose character begins the text; kBytes for none.
int FirstByte(std::string_view text) {
  int byte = static_cast<unsigned char>(text.front());
  if (byte < kFirstSpecial) return byte;
  byte = kFirstSpecial;
  while (byte < kBytes && !text.starts_with(Character(byte))) ++byte;
  // Reaching kBytes means that no byte fits.
  return byte;
}

}  // namespace

std::string DeWin1252(std::string_view bytes) {
  std::string text;
  for (const char byte : bytes) text += Character(static_cast<unsigned char>(byte));
  return text;
}

std::string ParaWin1252(std::string_view text) {
  std::string bytes;
  while (!text.empty()) {
    const int byte = FirstByte(text);
    if (byte == kBytes) throw EConvertError("'" + std::string(text) + "' começa com um caractere que a coluna não guarda");
    bytes += static_cast<char>(byte);
    // Moves on by the UTF-8 size of the character, one to three bytes.
    text.remove_prefix(Character(byte).size());
  }
  return bytes;
}
