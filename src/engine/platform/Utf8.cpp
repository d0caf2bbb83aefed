/*
 * Walks UTF-8 text one code point at a time with ICU's macros and builds it up again.
 * `TakeCodePoint` shortens the view it is given, so a loop over it ends when the view is empty,
 * and `AppendCodePoint` is the way back. Case mapping, counting and trimming rest on
 * `TakeCodePoint`, while `Split` and `ReplaceAll` compare plain bytes.
 */
#include "engine/platform/Utf8.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {

namespace {

template <class Map>
std::string MapCodePoints(std::string_view text, Map map) {
  std::string out;
  // Only a first guess: a letter's other case can take more or fewer bytes.
  out.reserve(text.size());
  while (!text.empty()) AppendCodePoint(out, static_cast<char32_t>(map(TakeCodePoint(text))));
  return out;
}

}  // namespace

char32_t TakeCodePoint(std::string_view& text) {
  int32_t at = 0;
  UChar32 c;
  // No code point is longer than 4 bytes, so the cap loses nothing and keeps the length within
  // int32_t.
  U8_NEXT(text.data(), at, static_cast<int32_t>(std::min<size_t>(text.size(), 4)), c);
  // On a broken sequence `at` may have passed several bytes. Dropping just one lets the next call
  // start at the byte after it.
  text.remove_prefix(c < 0 ? 1 : static_cast<size_t>(at));
  return c < 0 ? U'\uFFFD' : static_cast<char32_t>(c);
}

void AppendCodePoint(std::string& text, char32_t codePoint) {
  char buffer[U8_MAX_LENGTH];
  int32_t size = 0;
  UBool failed = false;
  U8_APPEND(buffer, size, U8_MAX_LENGTH, static_cast<UChar32>(codePoint), failed);
  // Surrogates and values above 0x10FFFF can't be encoded, so they become U+FFFD.
  text += failed ? std::string_view("\uFFFD") : std::string_view(buffer, size);
}

std::u32string CodePoints(std::string_view text) {
  std::u32string out;
  while (!text.empty()) out += TakeCodePoint(text);
  return out;
}

size_t CodePointCount(std::string_view text) {
  size_t count = 0;
  for (; !text.empty(); count++) TakeCodePoint(text);
  return count;
}

std::string ToLower(std::string_view text) {
  return MapCodePoints(text, [](char32_t c) { return u_tolower(static_cast<UChar32>(c)); });
}

std::string ToUpper(std::string_view text) {
  return MapCodePoints(text, [](char32_t c) { return u_toupper(static_cast<UChar32>(c)); });
}

std::string_view Trim(std::string_view text) {
  auto isBlank = [](char32_t c) { return u_isUWhiteSpace(static_cast<UChar32>(c)) != 0; };
  size_t begin = 0, end = 0;
  bool started = false;
  for (std::string_view rest = text; !rest.empty();) {
    // The offset of the code point about to be taken: for " a " the letter gives begin 1 and end
    // 2. Blank text leaves both at 0.
    size_t at = text.size() - rest.size();
    if (isBlank(TakeCodePoint(rest))) continue;
    if (!started) begin = at;
    started = true;
    end = text.size() - rest.size();
  }
  return text.substr(begin, end - begin);
}

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> pieces;
  for (;;) {
    size_t end = text.find(separator);
    // Without a further separator `end` is npos and this takes the whole rest: "a,,b" gives "a",
    // "" and "b".
    pieces.emplace_back(text.substr(0, end));
    if (end == std::string_view::npos) return pieces;
    text.remove_prefix(end + 1);
  }
}

std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with) {
  // An empty `what` is found at 0 each time, and the loop below would never end.
  if (what.empty()) return std::string(text);
  std::string out;
  for (;;) {
    size_t at = text.find(what);
    out += text.substr(0, at);
    if (at == std::string_view::npos) return out;
    out += with;
    // What was put in is not searched again: "aa" to "b" turns "aaa" into "ba".
    text.remove_prefix(at + what.size());
  }
}

}  // namespace engine
