#pragma once

#include <string>
#include <vector>

#include "engine/core/Asset.h"

namespace framework {

// Texts as they are written: assets/data/Localization/*.json. A row is a key and its cells; a
// column is a language's code, or else the name of a parameter.
class LocalizationSheet : public engine::DataAsset {
 public:
  std::vector<std::string> columns{"en", "es", "de", "ja"};
  std::vector<std::vector<std::string>> rows;
};

}  // namespace framework
