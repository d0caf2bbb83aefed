#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace framework {

// A 128-bit identifier. The default one is empty and names nothing.
struct Guid {
  uint64_t high = 0;
  uint64_t low = 0;

  // Reads 32 hexadecimal digits of any case, with or without hyphens, braces or parentheses.
  static std::optional<Guid> Parse(std::string_view text);
  // A new random one.
  static Guid Generate();

  bool IsEmpty() const { return high == 0 && low == 0; }
  // "0f8fad5b-d9cb-469f-a165-70867728950e".
  std::string ToText() const;
  void AppendTo(std::string& out) const;

  auto operator<=>(const Guid&) const = default;
};

}  // namespace framework

template <>
struct std::hash<framework::Guid> {
  size_t operator()(const framework::Guid& id) const {
    return static_cast<size_t>(id.high ^ (id.low * 0x9E3779B97F4A7C15ull));
  }
};
