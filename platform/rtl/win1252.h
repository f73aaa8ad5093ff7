// Texts in the code page of older systems, which takes one byte for each character.
#pragma once

#include <string>
#include <string_view>

std::string DeWin1252(std::string_view bytes);
// Raises EConvertError for a character that the code page doesn't have.
std::string ParaWin1252(std::string_view text);
