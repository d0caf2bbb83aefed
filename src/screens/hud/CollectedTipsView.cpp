/*
 * Opens the tips pop-up for the counter that was tapped and pays it out. OnTipsClicked keeps the
 * counter's view, ShowCounter fills the labels and starts listening to the amount, and Claim pays
 * from the counter that view holds, once or _adMultiplier times after a completed ad. Detach ends
 * the listening when another counter is tapped or the pop-up closes. _currentCounter is kept
 * through a close, because the ad closes the pop-up before its result can be claimed.
 */
#include "screens/hud/CollectedTipsView.h"

#include "engine/platform/TextForm.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/economy/TipsCalculator.h"
#include "screens/PopUps.h"
#include "screens/popups/ModalPopUpWithEvents.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using framework::Tovra;
using toolkit::Extensions::DisplayNumber;

ENGINE_TYPE(CollectedTipsView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_workerManager, _adButton, _txtCapacity, _txtTipsPerMinute, _txtCollectedAmount,
                _txtBonusAmount, _bonusContainer, _txtMultiplierIndicator, _adMultiplier, _txtBonus,
                _screen, _figures, _advice);
  ENGINE_METHODS(OnClaimClicked, OnCloseClicked);
}

namespace {

void Write(engine::Label* label, const std::string& text) {
  if (label) label->SetText(text);
}

}  // namespace

void CollectedTipsView::OnStart() {
  if (_screen) {
    PopUps::MoveBeside(_screen, *this);
    if (auto* popUp = _screen->Get<ModalPopUpWithEvents>()) {
      // Covers a close that does not come through OnCloseClicked.
      popUp->CloseStarted.Add(this, &CollectedTipsView::Detach);
    }
  }
  toolkit::EventBus::Instance().SubscribeListener(this, &CollectedTipsView::OnTipsClicked);
  Write(_txtMultiplierIndicator, "x" + engine::ToText(_adMultiplier));
}

bool CollectedTipsView::HasBonus() const {
  return _workerManager && _workerManager->UseData().IsInUse();
}

float CollectedTipsView::BonusPercentage() const {
  if (!_workerManager) return 0;
  return _workerManager->UpgradeData().GetCurrentLevelData().SkillData().Percentage();
}

void CollectedTipsView::OnTipsClicked(toolkit::IEventPublisher*, const inn::TipsClicked& message) {
  CounterAmountView* view = message.Counter;
  inn::TipsCounter* counter = view ? view->CurrentCounter() : nullptr;
  if (!counter) return;
  // The previous counter must stop reporting first, or two counters would write into the same
  // labels.
  Detach();
  _currentCounter = view;
  ShowCounter(*counter);
  auto* navigation = Tovra::PopUp();
  if (!navigation) return;
  if (auto* popUp = navigation->GetPopup<ModalPopUpWithEvents>("CollectedTipsScreen")) {
    navigation->PushNavigationItem(popUp);
  }
}

void CollectedTipsView::ShowCounter(inn::TipsCounter& counter) {
  // The percentage is a fraction: 0.25 is written as +25%.
  if (HasBonus()) Write(_txtBonus, "+" + engine::ToText(BonusPercentage() * 100) + "%");
  // Tied to _ofCounter, so that Detach ends this subscription and leaves the one to the event bus
  // alone.
  counter.TipsCountChanged.Add(While(_ofCounter, this), &CollectedTipsView::OnCountChanged);
  // A counter with neither capacity nor tips shows the advice in place of the figures. Tips left
  // in a counter without capacity still bring up the figures.
  bool keepsTips = counter.TipsCapacity() > 0 || counter.Tips() > 0;
  if (_figures) _figures->SetActive(keepsTips);
  if (_advice) _advice->SetActive(!keepsTips);
  Write(_txtCapacity, DisplayNumber(counter.TipsCapacity()));
  if (auto* calculator = counter.TipsCalculator()) {
    Write(_txtTipsPerMinute, "+" + DisplayNumber(calculator->GetTipsPerMinute()));
  }
  if (!_adButton) return;
  // The callbacks may run when this view is gone, so they hold a Ref and test it instead of
  // capturing this.
  engine::Ref<CollectedTipsView> self = this;
  _adButton->Initialize({.preAdStarted =
                             [self] {
                               if (self) self->OnCloseClicked();
                             },
                         .adCompleted =
                             [self](bool completed) {
                               if (self) self->OnAdFinished(completed);
                             }},
                        counter.AdType(), inn::AdCategory::Rewarded);
}

void CollectedTipsView::OnCountChanged(double amount) {
  Write(_txtCollectedAmount, DisplayNumber(amount));
  if (_bonusContainer) _bonusContainer->SetActive(HasBonus() && amount > 0);
  // At a fraction of 0.25, 200 tips write +50.
  Write(_txtBonusAmount, "+" + DisplayNumber(static_cast<double>(BonusPercentage()) * amount));
  if (_adButton) _adButton->SetInteractable(amount > 0);
}

void CollectedTipsView::Claim(int multiplier) {
  // Asked for anew at each claim, since the view of the counter may be gone by the time an ad
  // ends.
  inn::TipsCounter* counter = _currentCounter ? _currentCounter->CurrentCounter() : nullptr;
  if (counter) counter->ClaimTips(_currentCounter->Owner()->Position().XY(), multiplier);
}

void CollectedTipsView::OnClaimClicked() {
  inn::TipsCounter* counter = _currentCounter ? _currentCounter->CurrentCounter() : nullptr;
  // With nothing to pay, the pop-up stays open.
  if (!counter || counter->Tips() <= 0) return;
  Claim(1);
  OnCloseClicked();
}

void CollectedTipsView::OnCloseClicked() {
  PopUps::Close(_screen);
  Detach();
}

void CollectedTipsView::OnAdFinished(bool completed) {
  // An ad that was not completed claims nothing, though the pop-up has been closed for it already.
  if (completed) Claim(_adMultiplier);
}

}  // namespace screens
