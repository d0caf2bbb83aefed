/*
 * Replaces each bracketed list of choices with one picked at random, walking through the text once
 * from left to right.
 */
#include "flowkit/TextVariation.h"

#include "engine/core/Random.h"
#include "engine/platform/Utf8.h"

namespace flowkit {

std::string SelectVariations(std::string_view text) {
  std::string out;
  while (true) {
    size_t open = text.find('[');
    // A missing "[" makes `close` npos as well, so the one test below ends the loop for either
    // bracket. Brackets don't nest: "[a[b|c]" offers "a[b" and "c".
    size_t close = open == text.npos ? open : text.find(']', open);
    if (close == text.npos) return out += text;
    std::string_view inside = text.substr(open + 1, close - open - 1);
    out += text.substr(0, open);
    if (inside.find('|') == inside.npos) {
      out += text.substr(open, close + 1 - open);
    } else {
      auto choices = engine::Split(std::string(inside), '|');
      out +=
          choices[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(choices.size())))];
    }
    text.remove_prefix(close + 1);
  }
}

}  // namespace flowkit
