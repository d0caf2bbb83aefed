#pragma once

#include <string>

#include "flowkit/Flowchart.h"

namespace flowkit {

// What a command is told: a value, or "$name" of a variable of its flowchart.
template <class T>
struct Data {
  T value{};
  std::string variable;

  T Get(const Flowchart* flowchart) const {
    return variable.empty() || !flowchart ? value : flowchart->GetValue<T>(variable);
  }
  // Without a variable the value itself is kept.
  void Set(Flowchart* flowchart, const T& newValue) {
    if (variable.empty() || !flowchart) {
      value = newValue;
    } else {
      flowchart->SetValue(variable, newValue);
    }
  }
};
using BooleanData = Data<bool>;
using IntegerData = Data<int>;
using FloatData = Data<float>;
using StringData = Data<std::string>;

}  // namespace flowkit
