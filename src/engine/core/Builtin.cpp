// Field tables of the plain types that everybody uses.
#include "engine/core/Math.h"
#include "engine/core/Type.h"
#include "engine/platform/DateTime.h"
#include "engine/platform/TextForm.h"

namespace engine {

namespace {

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
  type.Field("x", &Vec2::x);
  type.Field("y", &Vec2::y);
  type.FromNumbers();
}

ENGINE_TYPE(Vec3) {
  type.Field("x", &Vec3::x);
  type.Field("y", &Vec3::y);
  type.Field("z", &Vec3::z);
  type.FromNumbers();
}

ENGINE_TYPE(Quat) {
  type.Field("x", &Quat::x);
  type.Field("y", &Quat::y);
  type.Field("z", &Quat::z);
  type.Field("w", &Quat::w);
  type.FromNumbers();
}

ENGINE_TYPE(Rect) {
  type.Field("x", &Rect::x);
  type.Field("y", &Rect::y);
  type.Field("width", &Rect::width);
  type.Field("height", &Rect::height);
  type.FromNumbers();
}

// "#RRGGBB" or "#RRGGBBAA" in authored data.
ENGINE_TYPE(Color) {
  type.Field("r", &Color::r);
  type.Field("g", &Color::g);
  type.Field("b", &Color::b);
  type.Field("a", &Color::a);
  type.FromNumbers();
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
