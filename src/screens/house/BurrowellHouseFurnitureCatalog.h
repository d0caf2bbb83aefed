#pragma once

#include "engine/motion/Ease.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "screens/house/BurrowellHouseZoneView.h"

namespace screens {

// The player's house items, in a drawer that slides in from below. Its button rides on top of it.
class BurrowellHouseFurnitureCatalog : public engine::Component {
 public:
  void ToggleCatalog();
  void ShowCatalog();
  void HideCatalog();
  bool IsShowing() const { return _isShowing; }

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(BurrowellHouseFurnitureCatalog);
  void Slide(float position, engine::Ease ease);
  void TurnArrow(float degrees);
  void UpdateHeader();
  void OnFurnitureSelected(toolkit::IEventPublisher*,
                           const house_activities::GridEvents::FurnitureSelected&);

  engine::Ease _inEase = engine::Ease::OutBack, _outEase = engine::Ease::InOutSine;
  float _catalogInPosition = -30, _catalogOutPosition = -1500;
  float _minButtonAnchoredPositionY = 0;
  engine::Ref<engine::RectTransform> _catalogContainer, _arrow, _catalogButton, _catalogHeader;
  engine::Ref<BurrowellHouseZoneView> _mainView;
  engine::Ref<engine::CanvasGroup> _canvasGroup;
  bool _isShowing = false;
  bool _isCovered = false;  // by a pop-up
};

}  // namespace screens
