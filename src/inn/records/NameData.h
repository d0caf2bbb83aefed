#pragma once

#include <string>

#include "engine/core/Type.h"
namespace inn {

// The text keys of an item's name and description. Authored as "Bed", they are "Bed" and
// "BedDescription".
class NameData {
 public:
  const std::string& Name() const { return _name; }
  const std::string& Description() const { return _description; }
  bool IsValid() const;

 private:
  ENGINE_DESCRIBED(NameData);
  std::string _name;
  std::string _description;
};

}  // namespace inn
