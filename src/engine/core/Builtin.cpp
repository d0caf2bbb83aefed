// Field tables of the plain types that everybody uses.
#include "engine/core/Math.h"
#include "engine/core/Type.h"
#include "engine/platform/DateTime.h"
#include "engine/platform/TextForm.h"

namespace engine {

namespace {

// Reads one pair of hex digits per round: i runs 1, 3, 5, so i / 2 gives channels 0, 1, 2, and 3
// for an alpha pair. "#FF8000" yields 255, 128 and 0, hence 1, about 0.502 and 0, while alpha
// keeps its preset 1. A wrong length, a missing '#' or a character that is no hex digit gives
// nullopt.
std::optional<Color> ParseColor(std::string_view text) {
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
  float channels[4] = {0, 0, 0, 1};
  for (size_t i = 1; i < text.size(); i += 2) {
    int value = 0;
    for (char c : text.substr(i, 2)) {
      int digit = c >= '0' && c <= '9'   ? c - '0'
                  : c >= 'a' && c <= 'f' ? c - 'a' + 10
                  : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                         : -1;
      if (digit < 0) return std::nullopt;
      value = value * 16 + digit;
    }
    channels[i / 2] = static_cast<float>(value) / 255.0f;
  }
  return Color{channels[0], channels[1], channels[2], channels[3]};
}

constexpr const char* kIsoDate = "yyyy-MM-ddTHH:mm:ss.fffffff";

}  // namespace

ENGINE_TYPE(Vec2) {
  ENGINE_FIELDS(x, y);
  type.FromNumbers();
}

ENGINE_TYPE(Vec3) {
  ENGINE_FIELDS(x, y, z);
  type.FromNumbers();
}

ENGINE_TYPE(Quat) {
  ENGINE_FIELDS(x, y, z, w);
  type.FromNumbers();
}

ENGINE_TYPE(Rect) {
  ENGINE_FIELDS(x, y, width, height);
  type.FromNumbers();
}

// "#RRGGBB" or "#RRGGBBAA" in authored data.
ENGINE_TYPE(Color) {
  ENGINE_FIELDS(r, g, b, a);
  type.FromNumbers();
  // The record is written only once the whole text has parsed, so a bad text leaves the old color
  // in place; `ValueReader::ReadRecord` turns the false into an error.
  type.FromText([](void* record, std::string_view text) {
    auto color = ParseColor(text);
    if (color) *static_cast<Color*>(record) = *color;
    return color.has_value();
  });
}

ENGINE_TYPE(DateTime) {
  type.FromText([](void* record, std::string_view text) {
    auto date = ParseDate(text);
    if (date) *static_cast<DateTime*>(record) = *date;
    return date.has_value();
  });
  type.ToText([](const void* record) {
    return FormatDate(*static_cast<const DateTime*>(record), kIsoDate);
  });
}

}  // namespace engine
