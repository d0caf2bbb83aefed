#pragma once

#include <map>

#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"

namespace engine {
class Picture;
}

// The choice of the language.
namespace screens {

// Bind its button to `OnLanguageClicked`.
class LanguageButton : public engine::Component {
 public:
  const std::string& LanguageCode() const { return _languageCode; }
  void SetSelected(bool selected);
  void OnLanguageClicked();

 private:
  ENGINE_DESCRIBED(LanguageButton);
  engine::Ref<engine::SceneObject> _selectedContainer, _deselectedContainer;
  std::string _languageCode;
};

// Marks the button of the selected language.
class LanguageSelectionView : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(LanguageSelectionView);
  void Refresh();

  std::vector<engine::Ref<LanguageButton>> _buttons;
  std::map<std::string, engine::Ref<LanguageButton>> _buttonsByCode;
};

struct LanguageSprite {
  std::string Code;
  engine::Ref<engine::Sprite> Sprite;
};

// Shows the flag of the selected language.
class SettingsLanguageButton : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(SettingsLanguageButton);
  void Refresh();

  engine::Ref<engine::Picture> _languageSprite;
  std::vector<LanguageSprite> _sprites;
};

}  // namespace screens
