#pragma once

#include <cmath>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/core/Json.h"
#include "engine/platform/DateTime.h"
#include "engine/platform/TextForm.h"

// How typed values become the texts that the save store keeps, and back.
namespace framework {

// What a persistent variable holds. The numbers are stored.
enum class TypeData {
  Int = 0,
  Float = 1,
  String = 2,
  Bool = 3,
  DateTime = 4,
  Double = 5,
  Null = 99,  // any other type, kept as JSON
};

// A value of one of the plain types, in the order of `TypeData`.
using PlainValue = std::variant<int32_t, float, std::string, bool, engine::DateTime, double>;

template <class T>
constexpr TypeData TypeDataOf() {
  if constexpr (std::is_same_v<T, int32_t>)
    return TypeData::Int;
  else if constexpr (std::is_same_v<T, float>)
    return TypeData::Float;
  else if constexpr (std::is_same_v<T, std::string>)
    return TypeData::String;
  else if constexpr (std::is_same_v<T, bool>)
    return TypeData::Bool;
  else if constexpr (std::is_same_v<T, engine::DateTime>)
    return TypeData::DateTime;
  else if constexpr (std::is_same_v<T, double>)
    return TypeData::Double;
  else
    return TypeData::Null;
}

// The type as which a variable of that code reads when none is asked for; JSON reads as text.
const engine::ValueType* GetTypeFromEnum(TypeData code);

// The text of the value once converted to the type; none when it can't be.
std::optional<std::string> ConvertedText(const PlainValue& value, TypeData to);

namespace detail {

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

}  // namespace detail

template <class T>
std::string ToVariableText(const T& value) {
  if constexpr (std::is_same_v<T, std::string>) {
    return value;
  } else if constexpr (TypeDataOf<T>() != TypeData::Null) {
    return engine::ToText(value);
  } else if constexpr (detail::IsOptional<T>::value) {
    return value ? engine::json::ToFields(*value) : std::string();
  } else {
    return engine::json::ToFields(value);
  }
}

// The game can't count with what is no number, and would store it again.
template <class T>
std::optional<T> Finite(std::optional<T> number) {
  return number && std::isfinite(*number) ? number : std::nullopt;
}

// None when the text of a variable of that code is no such value. Empty text is zero.
template <class T>
std::optional<T> FromVariableText(std::string_view text, TypeData code) {
  if constexpr (std::is_same_v<T, std::string>) {
    return std::string(text);
  } else {
    if (text.empty()) return T{};
    if (code == TypeData::Null) {
      try {
        if constexpr (detail::IsOptional<T>::value) {
          return engine::json::FromFields<typename T::value_type>(text);
        } else {
          return engine::json::FromFields<T>(text);
        }
      } catch (const engine::json::Error&) {
        return std::nullopt;
      }
    }
    if constexpr (std::is_same_v<T, int32_t>)
      return engine::ParseInt(text);
    else if constexpr (std::is_same_v<T, float>)
      return Finite(engine::ParseFloat(text));
    else if constexpr (std::is_same_v<T, bool>)
      return engine::ParseBool(text);
    else if constexpr (std::is_same_v<T, engine::DateTime>)
      return engine::ParseDate(text);
    else if constexpr (std::is_same_v<T, double>)
      return Finite(engine::ParseDouble(text));
    else
      return std::nullopt;
  }
}

// A value of a type that is known only while the game runs.
struct BoxedValue {
  const engine::ValueType* type = nullptr;
  std::shared_ptr<void> value;

  // None when it is of another type.
  template <class T>
  const T* As() const {
    return type == engine::ValueTypeOf<T>() ? static_cast<const T*>(value.get()) : nullptr;
  }
};

// The type's zero value.
BoxedValue BoxDefault(const engine::ValueType& type);
// As `FromVariableText`.
std::optional<BoxedValue> BoxVariableText(std::string_view text, TypeData code,
                                          const engine::ValueType& type);

}  // namespace framework
