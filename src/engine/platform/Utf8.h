#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Takes the first code point off a non-empty text. A broken byte reads as U+FFFD, alone.
char32_t TakeCodePoint(std::string_view& text);
void AppendCodePoint(std::string& text, char32_t codePoint);
std::u32string CodePoints(std::string_view text);
size_t CodePointCount(std::string_view text);

// Letter by letter, whatever the language: "Ñ" becomes "ñ".
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// Without the white space at both ends. It refers to the given text.
std::string_view Trim(std::string_view text);
// Always at least one piece; empty pieces count.
std::vector<std::string> Split(std::string_view text, char separator);
std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with);

}  // namespace engine
