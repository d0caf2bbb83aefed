#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace framework {

// The save's layout in the game's first versions, in which names led to values. As an asset,
// assets/data/SaveManager/Collections.json, it tells which of today's variables took over each
// name.
class OldSave : public engine::DataAsset {
 public:
  struct Value {
    int Type = 0;
    std::string defaultData;  // in a save: what the player had
    std::string idData;       // in the asset: the GUID of today's variable
  };
  struct Names {
    std::vector<std::string> m_keys;
    std::vector<Value> m_values;
  };
  struct Entry {
    Names Collection;
  };
  struct Database {
    std::vector<std::string> m_keys;
    std::vector<Entry> m_values;
  };

  Database DataBase;
};

namespace OldSaveParser {

// Copies the values of an old save into today's variables; false when the text is no save.
bool OnParse(std::string_view text, const OldSave& layout);

}  // namespace OldSaveParser
}  // namespace framework
