#pragma once

#include "engine/core/Component.h"
#include "framework/texts/Localization.h"

namespace engine {
class Dropdown;
}

namespace framework {

// Lets the player choose the language in the Dropdown on its object.
class LanguageDropdown final : public engine::Component, public ILocalize {
 public:
  void OnLocalize() override;

  void OnStart() override;

 private:
  void Select(int place);

  engine::Ref<engine::Dropdown> _dropdown;
};

}  // namespace framework
