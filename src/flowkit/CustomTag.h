#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace flowkit {

// A mark of the writers' own, such as "*" and "/*" for loud words, and the rich text it stands for.
// Holds in all lines while its object is active.
class CustomTag final : public engine::Component {
 public:
  std::string tagStartSymbol, tagEndSymbol;
  std::string replaceTagStartWith, replaceTagEndWith;

  static std::string ReplaceAll(std::string text);
};

}  // namespace flowkit
