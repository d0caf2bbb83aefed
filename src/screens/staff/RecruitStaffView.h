#pragma once

#include <string>

#include "engine/core/Component.h"
#include "inn/catalog/CharacterData.h"

namespace engine {
class CanvasGroup;
class Label;
}  // namespace engine
namespace toolkit {
class TweenUtilities;
}

namespace screens {

class ButtonPurchase;
class UIRoulette;

// Recruits staff by chance. A second one in a row is cheaper.
class RecruitStaffView final : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(RecruitStaffView);
  void SetLocked(bool locked);
  void SetPrice(double price);
  void ShowNobody();
  void OnPurchaseSucceeded();
  void OnSpinCompleted(engine::SceneObject* slot);

  engine::Ref<ButtonPurchase> _purchaseButton;
  engine::Ref<inn::CharacterData> _emptyStaff;  // in the slots until somebody is drawn
  engine::Ref<UIRoulette> _roulette;
  engine::Ref<engine::CanvasGroup> _screenGroup;
  engine::Ref<engine::SceneObject> _disccountIndicator;
  std::string _defaultLabel = "???";
  std::string _everybodyLabel;  // there is nobody left to draw
  engine::Ref<engine::SceneObject> _chances;
  std::string _effectLabel;
  engine::Ref<engine::Label> _txtEffect;
  engine::Ref<toolkit::TweenUtilities> _sparks;
  engine::Ref<inn::CharacterData> _selectedStaff;
};

}  // namespace screens
