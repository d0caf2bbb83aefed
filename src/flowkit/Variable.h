#pragma once

#include <string>

#include "engine/platform/DateTime.h"
#include "engine/platform/TextForm.h"

namespace flowkit {

// `Public` ones are read by other flowcharts' texts too, `Global` ones are the same in all. Those
// of the save are named by its index ("Collection:Variable" or a GUID).
enum class VariableScope { Private, Public, Global, SaveManager };

// Values are kept as text in the one form that TextForm gives each type.
struct Variable {
  std::string key;
  VariableScope scope = VariableScope::Private;
  std::string value;
};

namespace detail {
template <class T>
T ParseValue(const std::string& text) {
  if constexpr (std::is_same_v<T, std::string>) {
    return text;
  } else if constexpr (std::is_same_v<T, bool>) {
    return engine::ParseBool(text).value_or(false);
  } else if constexpr (std::is_same_v<T, int>) {
    return engine::ParseInt(text).value_or(0);
  } else if constexpr (std::is_same_v<T, float>) {
    return engine::ParseFloat(text).value_or(0);
  } else {
    return engine::ParseDate(text).value_or(engine::DateTime());
  }
}
}  // namespace detail

}  // namespace flowkit
