/*
 * Converts 128-bit identifiers to text and back, and makes new random ones. Parsing shifts
 * hexadecimal digits into two 64-bit halves, high first, and formatting takes them out in the same
 * order. Text written here therefore reads back as the same value.
 */
#include "framework/save/Guid.h"

#include <random>

namespace framework {

std::optional<Guid> Guid::Parse(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  if (text.size() == 38) {
    bool braces = text.front() == '{' && text.back() == '}';
    bool parentheses = text.front() == '(' && text.back() == ')';
    if (!braces && !parentheses) return std::nullopt;
    text = text.substr(1, 36);
    if (text[8] != '-') return std::nullopt;
  }
  bool hyphens = text.size() == 36;
  if (!hyphens && text.size() != 32) return std::nullopt;

  Guid id;
  int digits = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (hyphens && (i == 8 || i == 13 || i == 18 || i == 23)) {
      if (c != '-') return std::nullopt;
      continue;
    }
    uint64_t digit;
    if (c >= '0' && c <= '9') {
      digit = static_cast<uint64_t>(c - '0');
    } else if (c >= 'a' && c <= 'f') {
      digit = static_cast<uint64_t>(c - 'a' + 10);
    } else if (c >= 'A' && c <= 'F') {
      digit = static_cast<uint64_t>(c - 'A' + 10);
    } else {
      return std::nullopt;
    }
    // Counts digits and not characters, so hyphens don't shift the switch to the low half after 16
    // digits.
    uint64_t& half = digits++ < 16 ? id.high : id.low;
    half = half << 4 | digit;
  }
  return id;
}

Guid Guid::Generate() {
  std::random_device device;
  auto half = [&] { return uint64_t{device()} << 32 | device(); };
  Guid id{half(), half()};
  // Marked as a random one.
  id.high = (id.high & ~uint64_t{0xF000}) | 0x4000;
  // Sets the top two bits to 10, so the fourth group begins with 8, 9, a or b.
  id.low = (id.low & ~(uint64_t{3} << 62)) | uint64_t{1} << 63;
  return id;
}

std::string Guid::ToText() const {
  std::string text;
  AppendTo(text);
  return text;
}

void Guid::AppendTo(std::string& out) const {
  constexpr char kHex[] = "0123456789abcdef";
  char text[36];
  char* at = text;
  for (int digit = 0; digit < 32; ++digit) {
    // Digit counts leave out the hyphens: 8, 12, 16 and 20 here are positions 8, 13, 18 and 23 in
    // Parse.
    if (digit == 8 || digit == 12 || digit == 16 || digit == 20) *at++ = '-';
    uint64_t half = digit < 16 ? high : low;
    *at++ = kHex[half >> (60 - digit % 16 * 4) & 15];
  }
  // The buffer has no terminating zero, so its length must be given.
  out.append(text, sizeof(text));
}

}  // namespace framework
