#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace engine {
class Picture;
class Sprite;
}  // namespace engine
namespace framework {
class LocalizedGlyphtextUGUI;
}

namespace screens {

class CatalogTabController;
class CatalogTabNotifier;
class CatalogTabValidator;

// The head of a tab. Bind its Button to `OnTabClicked`.
class CatalogTabHeader : public engine::Component {
 public:
  engine::BoundEvent<int> TabClicked;
  engine::BoundEvent<> TabSelected, TabDeselected;

  // Headers are reused: a later call replaces all that an earlier one set.
  void Initialize(CatalogTabController* controller, int index, const std::string& title,
                  bool shouldLocalizeTitle, engine::Sprite* onIcon, engine::Sprite* offIcon,
                  std::function<void(int)> clicked);
  void SetOn(bool on);
  void ValidateTabUnlocked();
  void OnTabClicked();
  int Index() const { return _index; }
  CatalogTabController* TabsController() const { return _tabsController; }

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(CatalogTabHeader);

  bool _autoSelectHeaderType = false;  // icons in place of titles where there are both icons
  engine::Ref<engine::SceneObject> _offState, _onState;
  std::vector<engine::Ref<framework::LocalizedGlyphtextUGUI>> _txtTitles;
  engine::Ref<CatalogTabValidator> _clickValidator, _tabUnlockedValidator;
  engine::Ref<CatalogTabNotifier> _tabNotifier;
  engine::Ref<engine::SceneObject> _lockedIcon;
  engine::Ref<engine::Picture> _onIcon, _offIcon;
  int _index = -1;
  engine::Ref<CatalogTabController> _tabsController;
  std::function<void(int)> _clicked;
};

}  // namespace screens
