/*
 * Turns UTF-8 text with tags in angle brackets into plain characters, plus spans, effects, links
 * and sprites that refer to them by index. Parse walks through the source and offers what stands
 * between "<" and ">" to the parser; if it is refused, the "<" is read as an ordinary character.
 * The parser keeps open tags in counters and stacks, and writes the resulting look as a span after
 * an accepted tag. Effects and links are stored at their opening with a count of 0, which the
 * closing tag or Finish fills in, so Finish must come last.
 */
#include "engine/text/RichText.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

// Limits size factors and the sides of sprites, in ems.
constexpr float kMaxScale = 20;

// The position in this list also picks the effect's stack in _openEffects.
constexpr std::string_view kEffects[] = {"pend",  "dangle", "fade", "rainb", "rot",   "bounce",
                                         "slide", "swing",  "wave", "incr",  "shake", "wiggle"};

struct NamedColor {
  std::string_view name;
  uint32_t rgb;
};
constexpr NamedColor kColors[] = {
    {"black", 0x000000},  {"blue", 0x2f6fde},   {"brown", 0x7a4a2b}, {"cyan", 0x35c6d6},
    {"gray", 0x808080},   {"green", 0x3fa34d},  {"grey", 0x808080},  {"magenta", 0xd63fb0},
    {"orange", 0xf2902b}, {"purple", 0x8a4fd0}, {"red", 0xe0402f},   {"white", 0xffffff},
    {"yellow", 0xffd23f},
};

// Takes "#rrggbb", "#rrggbbaa" or one of the names above, in lower case, and packs it as red,
// green, blue and alpha from the highest byte down. Anything else gives no color.
std::optional<Color> ParseColor(std::string_view text) {
  uint32_t value = 0;
  if (text.starts_with('#')) {
    text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (error != std::errc{} || end != text.data() + text.size()) return {};
    if (text.size() == 6) {
      // Six digits mean opaque: 2f6fde becomes 2f6fdeff.
      value = value << 8 | 0xff;
    } else if (text.size() != 8) {
      return {};
    }
  } else {
    auto found = std::ranges::find(kColors, text, &NamedColor::name);
    if (found == std::end(kColors)) return {};
    value = found->rgb << 8 | 0xff;
  }
  auto channel = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255.0f; };
  return Color{channel(24), channel(16), channel(8), channel(0)};
}

// The whole text must be the number. Unlike strtof, from_chars ignores the locale and takes
// neither leading spaces nor a plus sign, but it does read "inf" and "nan", hence the check for
// finite values.
std::optional<float> ParseNumber(std::string_view text) {
  float value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc{} || end != text.data() + text.size() || !std::isfinite(value)) return {};
  return value;
}

/// "20" pixels, "+4" and "-4" pixels more or less, "80%", "1.5em".
std::optional<float> ParseScale(std::string_view text, float size) {
  // Plain pixels become a factor on the text's size: "36" at size 24 gives 1.5. The lower bound
  // avoids dividing by zero.
  float unit = 1 / std::max(size, 1e-3f), base = 0;
  if (text.ends_with('%')) {
    text.remove_suffix(1);
    unit = 0.01f;
  } else if (text.ends_with("em")) {
    text.remove_suffix(2);
    unit = 1;
  } else if (text.starts_with('+') || text.starts_with('-')) {
    // Relative sizes start from 1: at size 24, "+6" gives 1.25 and "-6" gives 0.75. The minus
    // stays as part of the number, while the plus has to go because from_chars refuses it.
    base = 1;
    if (text.starts_with('+')) text.remove_prefix(1);
  }
  auto number = ParseNumber(text);
  if (!number) return {};
  float scale = base + *number * unit;
  // "-30" at size 24 would give -0.25; the tag is then refused and stays visible as text.
  if (scale < 0) return {};
  return std::min(scale, kMaxScale);
}

std::string_view Trim(std::string_view text) {
  auto first = text.find_first_not_of(' ');
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(' ') - first + 1);
}

std::string_view Unquote(std::string_view text) {
  text = Trim(text);
  // Quotes go only as a matching pair, so a lone one remains part of the value.
  if (text.size() >= 2 && (text.front() == '"' || text.front() == '\'') &&
      text.back() == text.front()) {
    return text.substr(1, text.size() - 2);
  }
  return text;
}

/// The value of `key=value` or `key="value"` in a tag.
std::string_view Attribute(std::string_view text, std::string_view key) {
  // Each round takes one pair off the front. In `name="a b" width=2` the first value ends at its
  // closing quote, so its blank doesn't split it, and the second round starts at "width".
  while (!(text = Trim(text)).empty()) {
    auto equals = text.find('=');
    if (equals == text.npos) return {};
    std::string_view name = Trim(text.substr(0, equals));
    text = Trim(text.substr(equals + 1));
    bool quoted = text.starts_with('"') || text.starts_with('\'');
    auto end = quoted ? text.find(text.front(), 1) : text.find(' ');
    // Includes the closing quote, so that Unquote sees the pair. A quote that is never closed
    // takes in the rest of the tag.
    if (quoted && end != text.npos) ++end;
    if (name == key) return Unquote(text.substr(0, end));
    text = end == text.npos ? std::string_view{} : text.substr(end);
  }
  return {};
}

/// Decodes one character and moves on; a faulty byte gives U+FFFD and is skipped alone.
char32_t Decode(std::string_view text, size_t& at) {
  constexpr char32_t kFault = 0xFFFD;
  // Steps past the lead byte at once; the failing returns below leave it there, so the bytes
  // behind a fault are decoded anew.
  auto lead = static_cast<uint8_t>(text[at++]);
  if (lead < 0x80) return lead;
  // The number of bytes that follow. Continuation bytes, C0, C1 and F5 upwards can't begin a
  // character and get 0.
  int more = lead >= 0xF0 && lead < 0xF5   ? 3
             : lead >= 0xE0 && lead < 0xF0 ? 2
             : lead >= 0xC2 && lead < 0xE0 ? 1
                                           : 0;
  if (more == 0 || at + more > text.size()) return kFault;
  // Keeps the payload bits of the lead byte: 5, 4 or 3 of them for 1, 2 or 3 following bytes.
  char32_t value = lead & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    auto byte = static_cast<uint8_t>(text[at + i]);
    if ((byte & 0xC0) != 0x80) return kFault;
    value = value << 6 | (byte & 0x3F);
  }
  // Refuses surrogates, values beyond Unicode and forms longer than needed: E0 80 AF would give
  // 2F, a slash, which has to be a single byte.
  bool valid = value <= 0x10FFFF && !(value >= 0xD800 && value < 0xE000) &&
               !(more == 2 && value < 0x800) && !(more == 3 && value < 0x10000);
  if (!valid) return kFault;
  at += more;
  return value;
}

// Holds what is open while the text is read. Each kind of tag has its own counter or stack, so
// tags may overlap: in `<b><i></b></i>` the italics outlast the bold.
class Parser {
 public:
  Parser(RichText& out, float size) : _out(out), _size(size) {}

  // Both lists grow together, so that an index into one is valid in the other.
  void Add(char32_t character, size_t offset) {
    _out.characters.push_back(character);
    _out.offsets.push_back(static_cast<uint32_t>(offset));
  }

  /// Takes what stands between "<" and ">"; false when it is no tag.
  bool Tag(std::string_view tag, size_t offset) {
    if (tag.starts_with('/')) return Close(tag.substr(1));
    // `<color=red>` splits into "color" and "=red", `<wave a=1>` into "wave" and " a=1".
    auto end = tag.find_first_of("= ");
    std::string_view name = tag.substr(0, end);
    std::string_view rest = end == tag.npos ? std::string_view{} : tag.substr(end);
    std::string_view value = rest.starts_with('=') ? Unquote(rest.substr(1)) : std::string_view{};

    if (name == "color") {
      auto color = ParseColor(value);
      // Tags are refused before anything is changed, so a refused one leaves no trace in the
      // state.
      if (!color) return false;
      _colors.push_back(*color);
    } else if (name == "size") {
      auto scale = ParseScale(value, _size);
      if (!scale) return false;
      _scales.push_back(*scale);
    } else if (name == "link") {
      if (value.empty()) return false;
      // Links don't nest: a new one ends the one before it, so the open link is the last in the
      // list.
      CloseLink();
      _out.links.push_back({std::string(value), {}, Now(), 0});
      _linkOpen = true;
    } else if (name == "sprite") {
      std::string_view picture = value.empty() ? Attribute(rest, "name") : value;
      if (picture.empty()) return false;
      // A missing or unreadable measure counts as 1 em.
      float width = ParseNumber(Attribute(rest, "width")).value_or(1);
      float height = ParseNumber(Attribute(rest, "height")).value_or(1);
      // Has to precede Add, because Now() is the index that the placeholder is about to get.
      _out.sprites.push_back({std::string(picture), Now(), std::clamp(width, 0.0f, kMaxScale),
                              std::clamp(height, 0.0f, kMaxScale)});
      Add(RichText::kSpriteCharacter, offset);
    } else if (auto effect = std::ranges::find(kEffects, name); effect != std::end(kEffects)) {
      // An index, since pointers into the effects would break when the vector grows.
      _openEffects[effect - kEffects].push_back(static_cast<uint32_t>(_out.effects.size()));
      _out.effects.push_back({std::string(name), std::string(Trim(rest)), Now(), 0});
    } else if (!rest.empty()) {
      // The tags below take no value, so `<b x>` stays as text.
      return false;
    } else if (name == "br") {
      Add('\n', offset);
    } else if (int* depth = Depth(name)) {
      ++*depth;
    } else {
      return false;
    }
    Restyle();
    return true;
  }

  void Finish() {
    CloseLink();
    for (auto& open : _openEffects) {
      for (uint32_t effect : open) End(_out.effects[effect]);
    }
  }

 private:
  // The index of the next character, and thus the end of everything added so far.
  uint32_t Now() const { return static_cast<uint32_t>(_out.characters.size()); }
  void End(TextRange& range) { range.count = Now() - range.first; }

  int* Depth(std::string_view name) {
    if (name == "b") return &_bold;
    if (name == "i") return &_italic;
    if (name == "u") return &_underline;
    if (name == "s") return &_strike;
    return nullptr;
  }

  void CloseLink() {
    if (_linkOpen) End(_out.links.back());
    _linkOpen = false;
  }

  bool Close(std::string_view name) {
    if (name == "color") {
      if (!_colors.empty()) _colors.pop_back();
    } else if (name == "size") {
      if (!_scales.empty()) _scales.pop_back();
    } else if (name == "link") {
      CloseLink();
    } else if (auto effect = std::ranges::find(kEffects, name); effect != std::end(kEffects)) {
      // Closes the innermost open effect of this name; other effects stay open.
      auto& open = _openEffects[effect - kEffects];
      if (!open.empty()) {
        End(_out.effects[open.back()]);
        open.pop_back();
      }
    } else if (int* depth = Depth(name)) {
      *depth = std::max(*depth - 1, 0);
    } else {
      return false;
    }
    Restyle();
    return true;
  }

  // Records the current look from the next character on. Parse has put one span in already, and
  // this leaves at least one, so back() is valid.
  void Restyle() {
    TextSpan span{.first = Now(),
                  .bold = _bold > 0,
                  .italic = _italic > 0,
                  .underline = _underline > 0,
                  .strike = _strike > 0,
                  .scale = _scales.empty() ? 1 : _scales.back()};
    if (!_colors.empty()) span.color = _colors.back();
    auto& spans = _out.spans;
    // With no character since the last tag, the last span covers nothing and is replaced. If the
    // look is then the same as before, nothing is added: "a<b></b>c" keeps a single span.
    if (spans.back().first == span.first) spans.pop_back();
    if (spans.empty() || !spans.back().SameLook(span)) spans.push_back(span);
  }

  RichText& _out;
  float _size;
  int _bold = 0, _italic = 0, _underline = 0, _strike = 0;
  bool _linkOpen = false;
  std::vector<Color> _colors;
  std::vector<float> _scales;
  std::array<std::vector<uint32_t>, std::size(kEffects)> _openEffects;
};

}  // namespace

void RichText::Parse(std::string_view utf8, float size, bool tags) {
  characters.clear();
  offsets.clear();
  spans.assign(1, {});
  effects.clear();
  links.clear();
  sprites.clear();

  Parser parser(*this, size);
  for (size_t at = 0; at < utf8.size();) {
    size_t start = at;
    if (tags && utf8[at] == '<') {
      // A tag ends before the next one begins, so that no part is searched twice.
      size_t end = utf8.find_first_of("<>\n", at + 1);
      // A "<" that meets another "<", a line break or the end before its ">" is plain text.
      if (end != utf8.npos && utf8[end] == '>' &&
          parser.Tag(utf8.substr(at + 1, end - at - 1), start)) {
        at = end + 1;
        continue;
      }
    }
    // After a refused tag this reads just the "<"; the rest of it follows in the next rounds.
    char32_t character = Decode(utf8, at);
    if (character == '\t') character = ' ';
    // Control characters are dropped, except the line break, so "\r\n" counts as one break.
    bool control = character < ' ' || character == 0x7F;
    if (!control || character == '\n') parser.Add(character, start);
  }
  parser.Finish();
  // One more entry than there are characters, so the position behind the last one has an offset
  // too.
  offsets.push_back(static_cast<uint32_t>(utf8.size()));
}

}  // namespace engine
