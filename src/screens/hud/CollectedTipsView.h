/*
 * Holds the state of a tips pop-up that serves one counter at a time: _currentCounter says whose
 * tips are paid, _ofCounter how long its changes are heard. The two end separately, because a
 * claim after an ad still needs the counter when the listening has stopped.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "inn/catalog/CharacterData.h"
#include "inn/economy/IAdButton.h"
#include "inn/messages/EconomyMessages.h"
#include "screens/hud/CounterAmountView.h"

namespace screens {

// Pays the tips of the tapped counter, or several times as many after an ad.
class CollectedTipsView final : public engine::Component {
 public:
  void OnClaimClicked();
  void OnCloseClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(CollectedTipsView);
  void OnTipsClicked(toolkit::IEventPublisher*, const inn::TipsClicked& message);
  void OnCountChanged(double amount);
  void OnAdFinished(bool completed);
  void ShowCounter(inn::TipsCounter& counter);
  void Detach() { _ofCounter.End(); }
  void Claim(int multiplier);
  bool HasBonus() const;
  // A fraction, and 0 without a _workerManager.
  float BonusPercentage() const;

  engine::Ref<inn::CharacterData> _workerManager;
  engine::Ref<inn::IAdButton> _adButton;
  engine::Ref<engine::Label> _txtCapacity, _txtTipsPerMinute, _txtCollectedAmount, _txtBonusAmount;
  engine::Ref<engine::SceneObject> _bonusContainer;
  engine::Ref<engine::Label> _txtMultiplierIndicator;
  // Goes to ClaimTips after a completed ad, and onto its label as x3 by default.
  int _adMultiplier = 3;
  engine::Ref<engine::Label> _txtBonus;
  engine::Ref<CounterAmountView> _currentCounter;
  // ShowCounter ties OnCountChanged to this.
  engine::Listening _ofCounter;
  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<engine::SceneObject> _figures,
      _advice;  // the latter while there is no counter to fill
};

}  // namespace screens
