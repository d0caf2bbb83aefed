#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/core/Type.h"

// The two JSON forms in which described types are stored and sent. Both write members in the order
// of their description, without blanks, enumerations as numbers, and ignore unknown members.
//
// The fields form writes authored fields only; a missing member keeps the value the record had.
// The general form leaves out private (`_underscored`) fields and adds run-time ones and
// properties; it finds members without regard to case, and writes dates and the like as text.
namespace engine::json {

struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};

enum class Form { Fields, General };

// Appends the text in quotes, escaped as both forms do.
void AppendText(std::string& out, std::string_view text);

std::string Write(Form form, const ValueType& type, const void* value, bool pretty = false);
// Throws `Error` on malformed text. Empty text reads nothing and gives false.
bool Read(Form form, const ValueType& type, void* value, std::string_view text);

template <class T>
std::string ToFields(const T& value, bool pretty = false) {
  return Write(Form::Fields, *ValueTypeOf<T>(), &value, pretty);
}
template <class T>
std::string ToGeneral(const T& value, bool pretty = false) {
  return Write(Form::General, *ValueTypeOf<T>(), &value, pretty);
}
// None for empty text; throws `Error` on malformed text.
template <class T>
std::optional<T> FromFields(std::string_view text) {
  T value{};
  if (!Read(Form::Fields, *ValueTypeOf<T>(), &value, text)) return std::nullopt;
  return value;
}
template <class T>
std::optional<T> FromGeneral(std::string_view text) {
  T value{};
  if (!Read(Form::General, *ValueTypeOf<T>(), &value, text)) return std::nullopt;
  return value;
}

}  // namespace engine::json
