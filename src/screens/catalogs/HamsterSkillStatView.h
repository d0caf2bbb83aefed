#pragma once

#include <string>

#include "engine/core/Component.h"

namespace engine {
class Label;
}
namespace framework {
class LocalizedTextComponent;
}

namespace screens {

// A line of a skill's description: its name, its value and what the next level makes of it.
class HamsterSkillStatView : public engine::Component {
 public:
  void SetStat(const std::string& nameKey, const std::string& value, const std::string& upgrade);
  void SetUpgradeValues(const std::string& upgrade);

 private:
  ENGINE_DESCRIBED(HamsterSkillStatView);
  engine::Ref<framework::LocalizedTextComponent> _txtName;
  engine::Ref<engine::Label> _txtValue, _txtUpgradeValue;
  bool _updateName = true;
};

}  // namespace screens
