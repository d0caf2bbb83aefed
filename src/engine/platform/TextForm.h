#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/platform/DateTime.h"

// The one place where numbers and dates become text and back. Nothing here reads the C locale.
namespace engine {

// How dates are written when no pattern is given. Every thread starts with the invariant culture;
// the main thread's may be replaced.
struct Culture {
  std::string shortDate = "MM/dd/yyyy";
  std::string longTime = "HH:mm:ss";

  static const Culture& Current();
  static void SetCurrent(Culture culture);
};

// --- Writing -----------------------------------------------------------------------------------

// Numbers in the general form: at most 7 digits for a float and 15 for a double ("0.1", "1E-05",
// "1E+15"), "True" or "False", dates as short date, blank and long time.
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(DateTime value);
// "[-][d.]hh:mm:ss[.fffffff]".
std::string ToText(TimeSpan value);
std::string IntegerText(int64_t value);
std::string IntegerText(uint64_t value);
template <std::integral T>
std::string ToText(T value) {
  if constexpr (std::same_as<T, bool>) {
    return value ? "True" : "False";
  } else if constexpr (std::signed_integral<T>) {
    return IntegerText(static_cast<int64_t>(value));
  } else {
    return IntegerText(static_cast<uint64_t>(value));
  }
}

// The shortest text that reads back as the same number: "7", "0.1", "1E+20".
std::string PlainNumber(float value);
std::string PlainNumber(double value);

// A number by a pattern of 0 # . , and literals: "0.##k", "###,###", "00". Digits beyond the
// pattern are rounded, ties away from zero.
std::string FormatNumber(double value, std::string_view pattern);

// A date by a pattern: y M d H h m s f F t and literals, as in "dd/MM/yyyy hh:mm tt".
std::string FormatDate(DateTime value, std::string_view pattern);

// One argument of `Format`. It only refers to texts.
class FormatArg {
 public:
  template <std::integral T>
  FormatArg(T value) {
    if constexpr (std::same_as<T, bool>) {
      _kind = Kind::Bool;
      _integer = value;
    } else if constexpr (std::signed_integral<T>) {
      _kind = Kind::Integer;
      _integer = value;
    } else {
      _kind = Kind::Unsigned;
      _integer = static_cast<int64_t>(value);
    }
  }
  FormatArg(float value) : _kind(Kind::Float), _number(value) {}
  FormatArg(double value) : _kind(Kind::Double), _number(value) {}
  FormatArg(DateTime value) : _kind(Kind::Date), _integer(value.Ticks()) {}
  FormatArg(TimeSpan value) : _kind(Kind::Span), _integer(value.Ticks()) {}
  FormatArg(const char* value) : _kind(Kind::Text), _text(value ? value : "") {}
  FormatArg(std::string_view value) : _kind(Kind::Text), _text(value) {}
  FormatArg(const std::string& value) : _kind(Kind::Text), _text(value) {}

  std::string Text(std::string_view pattern) const;

 private:
  enum class Kind { Bool, Integer, Unsigned, Float, Double, Date, Span, Text };
  Kind _kind;
  int64_t _integer = 0;
  double _number = 0;
  std::string_view _text;
};

std::string FormatList(std::string_view pattern, std::span<const FormatArg> args);

// Fills {0}, {1:00}, {2:dd/MM/yyyy} or, in order, {}. "{{" gives a brace. A placeholder that is
// broken or has no argument stays as it is written, so that a faulty translation still shows.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
  const std::array<FormatArg, sizeof...(Args)> list{FormatArg(args)...};
  return FormatList(pattern, list);
}

// --- Reading: none when the whole text is not such a value; blanks around it are allowed --------

std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
// Sign, decimals, exponent and group separators are allowed.
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
std::optional<bool> ParseBool(std::string_view text);

// Reads any usual date: "2024-3-7 9:5:30.250", "03/07/2024 9:05 PM", "2024-03-07T09:05:30Z". Year
// first, else month first unless the culture writes the day first. A zone is turned into UTC.
std::optional<DateTime> ParseDate(std::string_view text);
// Reads only what `FormatDate` writes with the pattern.
std::optional<DateTime> ParseDateExact(std::string_view text, std::string_view pattern);

}  // namespace engine
