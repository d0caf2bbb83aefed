/*
 * Converts values between the plain types and the texts of the save store, for callers that learn
 * the type only at run time. Conversion goes through double for numbers and gives none when the
 * target can't hold the result. Reading builds a default value of the wanted type in a box, then
 * fills it by trying the plain types in turn and JSON last.
 */
#include "framework/save/PersistentTypeData.h"

#include <cmath>

#include "engine/platform/Rounding.h"

namespace framework {

ENGINE_ENUM(TypeData, Int, Float, String, Bool, DateTime, Double, Null);

namespace {

std::optional<double> ToNumber(const PlainValue& value) {
  return std::visit(
      [](const auto& v) -> std::optional<double> {
        using V = std::decay_t<decltype(v)>;
        // Bool is arithmetic too, so true becomes 1. A date falls through to none.
        if constexpr (std::is_arithmetic_v<V>) {
          return static_cast<double>(v);
        } else if constexpr (std::is_same_v<V, std::string>) {
          return engine::ParseDouble(v);
        } else {
          return std::nullopt;
        }
      },
      value);
}

}  // namespace

const engine::ValueType* GetTypeFromEnum(TypeData code) {
  switch (code) {
    case TypeData::Int:
      return engine::ValueTypeOf<int32_t>();
    case TypeData::Float:
      return engine::ValueTypeOf<float>();
    case TypeData::String:
    case TypeData::Null:
      return engine::ValueTypeOf<std::string>();
    case TypeData::Bool:
      return engine::ValueTypeOf<bool>();
    case TypeData::DateTime:
      return engine::ValueTypeOf<engine::DateTime>();
    case TypeData::Double:
      return engine::ValueTypeOf<double>();
  }
  return nullptr;
}

std::optional<std::string> ConvertedText(const PlainValue& value, TypeData to) {
  const std::string* text = std::get_if<std::string>(&value);
  std::optional<double> number = ToNumber(value);
  switch (to) {
    case TypeData::Int: {
      if (!number) return std::nullopt;
      // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
      double whole = engine::RoundHalfEven(*number);
      // Written as a negation so that NaN, for which both comparisons are false, is refused as
      // well. Must come before the cast, which is undefined outside the range.
      if (!(whole >= INT32_MIN && whole <= INT32_MAX)) return std::nullopt;
      return engine::ToText(static_cast<int32_t>(whole));
    }
    case TypeData::Float: {
      if (!number) return std::nullopt;
      float single = static_cast<float>(*number);
      // A number too large for a float, such as 1e300, ends here.
      if (!std::isfinite(single)) return std::nullopt;
      return engine::ToText(single);
    }
    case TypeData::Double:
      if (!number) return std::nullopt;
      return engine::ToText(*number);
    case TypeData::Bool: {
      std::optional<bool> flag;
      // Text must read as a boolean itself and isn't tried as a number. For other values anything
      // but 0 is true, so 0.5 is too.
      if (text)
        flag = engine::ParseBool(*text);
      else if (number)
        flag = *number != 0;
      if (!flag) return std::nullopt;
      return engine::ToText(*flag);
    }
    case TypeData::DateTime: {
      // Only a date or a text can become a date; numbers give none.
      if (auto* own = std::get_if<engine::DateTime>(&value)) return engine::ToText(*own);
      auto date = text ? engine::ParseDate(*text) : std::nullopt;
      if (!date) return std::nullopt;
      return engine::ToText(*date);
    }
    case TypeData::String:
    case TypeData::Null:
      return std::visit([](const auto& v) { return ToVariableText(v); }, value);
  }
  return std::nullopt;
}

BoxedValue BoxDefault(const engine::ValueType& type) {
  void* memory = ::operator new(type.size);
  type.construct(memory);
  // A void pointer knows no destructor, so the deleter runs the type's own before it frees the
  // memory. It refers to the type, which must outlive every copy of the box.
  return {&type, {memory, [&type](void* value) {
                    type.destruct(value);
                    ::operator delete(value);
                  }}};
}

namespace {

// Fills the value when it is of type `T`.
template <class T>
bool ReadAs(std::string_view text, TypeData code, const BoxedValue& boxed, bool& isRead) {
  // The result tells whether the type matched, not whether the text could be read; that goes to
  // isRead. So the chain of calls stops at the right type even when its text is bad.
  if (boxed.type != engine::ValueTypeOf<T>()) return false;
  auto value = FromVariableText<T>(text, code);
  isRead = value.has_value();
  if (value) *static_cast<T*>(boxed.value.get()) = *std::move(value);
  return true;
}

}  // namespace

std::optional<BoxedValue> BoxVariableText(std::string_view text, TypeData code,
                                          const engine::ValueType& type) {
  BoxedValue boxed = BoxDefault(type);
  bool isRead = false;
  bool isPlain =
      ReadAs<int32_t>(text, code, boxed, isRead) || ReadAs<float>(text, code, boxed, isRead) ||
      ReadAs<double>(text, code, boxed, isRead) || ReadAs<bool>(text, code, boxed, isRead) ||
      ReadAs<std::string>(text, code, boxed, isRead) ||
      ReadAs<engine::DateTime>(text, code, boxed, isRead);
  // Types beyond the plain ones are stored only as JSON, so under any other code they give none.
  if (!isPlain && code == TypeData::Null) {
    try {
      engine::json::Read(engine::json::Form::Fields, type, boxed.value.get(), text);
      isRead = true;
    } catch (const engine::json::Error&) {
    }
  }
  // After a failed read the box is dropped, so a partly filled value never gets out.
  return isRead ? std::optional(std::move(boxed)) : std::nullopt;
}

}  // namespace framework
