/*
 * Runs the daily rewards screen: waits for the main tutorial, opens the screen when today's reward
 * is unclaimed, and handles claiming, with or without an ad. Begin leads into WatchDay, which
 * checks again every minute, and returning focus checks too. These go through OpenIfDue, while a
 * request on the event bus goes straight to Open. LoadWeek redraws everything from the rewards
 * manager and is called after each opening and claim.
 */
#include "screens/daily/DailyRewardsView.h"

#include "engine/ui/Layout.h"
#include "framework/popups/PopupNavigationController.h"
#include "inn/HotelController.h"
#include "inn/economy/DailyRewardsManager.h"
#include "screens/PopUps.h"
#include "screens/daily/DailyRewardItemView.h"
#include "screens/levelup/PendingLevels.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/tutorial/BWTutorialControllerBase.h"
#include "sim/guests/FoodServiceController.h"
#include "toolkit/records/PlayerSessionInfo.h"

namespace screens {

using framework::PopupNavigationController;
using toolkit::EventBus;
using Tutorials = BWTutorialControllerBase;

ENGINE_TYPE(DailyRewardsView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _adButton, _dailyRewards, _adType, _items, _claimButton, _duplicateButton,
                _okButton, _layout);
  ENGINE_METHODS(OnClaimClicked, CloseScreen);
}

ENGINE_TYPE(OpenDailyRewardsShortcut) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OnOpenDailyRewardsClicked);
}

void OpenDailyRewardsShortcut::OnOpenDailyRewardsClicked() {
  EventBus::Instance().PublishEvent(this, inn::OpenDailyRewardsRequested{});
}

void DailyRewardsView::OnStart() {
  EventBus::Instance().SubscribeListener(this, &DailyRewardsView::OnOpenRequested);
  PopUps::MoveBeside(_screen, *this);
  if (_adButton) {
    // The ad may finish after this view is gone, so the callback holds a reference that it can
    // test.
    engine::Ref<DailyRewardsView> self = this;
    _adButton->Initialize({.adCompleted =
                               [self](bool completed) {
                                 // A completed ad claims today's reward with a multiplier of 2;
                                 // one broken off claims nothing.
                                 if (self && completed) self->Claim(2);
                               }},
                          _adType, inn::AdCategory::Rewarded);
  }
  StartRoutine(Begin());
}

engine::Routine DailyRewardsView::Begin() {
  while (!Tutorials::IsTutorialRegistered("Main")) co_await engine::NextFrame();
  while (!Tutorials::IsTutorialFinished("Main")) co_await engine::Seconds(1);
  LoadWeek();
  // Whoever comes back is greeted with it; a new player finds it later.
  bool isBack = toolkit::PlayerSessionInfo::CurrentSession() > 1;
  while (isBack && !CanGreet()) co_await engine::Seconds(0.5);
  StartRoutine(WatchDay());
  _startLoaded = true;
}

// True only until the start routine has finished, and only while today's reward is unclaimed;
// false when there is no view.
bool DailyRewardsView::IsDue() {
  auto* view = engine::FindFirst<DailyRewardsView>();
  return view && !view->_startLoaded && !view->_dailyRewards->IsCurrentDayClaimed();
}

// Polls because the day can change while the game runs.
engine::Routine DailyRewardsView::WatchDay() {
  for (;;) {
    OpenIfDue();
    co_await engine::Seconds(60);
  }
}

void DailyRewardsView::OnFocus(bool focused) {
  // Before the start routine is done, Begin decides on the first opening, so focus is ignored
  // until then.
  if (focused && _startLoaded && Tutorials::IsTutorialFinished("Main")) OpenIfDue();
}

// Rewards of levels that are still owed come first.
bool DailyRewardsView::CanGreet() {
  return PopUpUtilities::CanOpenPopUp(true) && PendingLevels::Due().empty();
}

void DailyRewardsView::OpenIfDue() {
  if (CanGreet() && !_dailyRewards->IsCurrentDayClaimed()) Open();
}

void DailyRewardsView::Open() {
  // A requested opening skips the greeting rules and the claimed check, but still needs room for a
  // pop-up.
  if (!PopUpUtilities::CanOpenPopUp(false)) return;
  PopUps::Present("DailyRewardsScreen");
  LoadWeek();
}

void DailyRewardsView::LoadWeek() {
  int week = _dailyRewards->GetCurrentWeek();
  int today = _dailyRewards->GetCurrentDayOfWeek();
  bool isClaimed = _dailyRewards->IsCurrentDayClaimed();
  auto rewards = _dailyRewards->GetCurrentWeekRewards().GetRewards();
  for (int i = 0; i < static_cast<int>(_items.size()); ++i) {
    DailyRewardItemView* item = _items[static_cast<size_t>(i)];
    // Comes before SetRewardInfo, which puts out today's particles again when the reward is
    // claimed.
    item->SetAsToday(i == today);
    // Weeks and days count from zero: week 2 and i = 3 give day 18. Days before today are shown as
    // claimed, whether or not they were collected.
    item->SetRewardInfo(week * 7 + i + 1, i < today || (i == today && isClaimed),
                        *rewards.at(static_cast<size_t>(i)));
  }
  // Only while the screen is there: the key belongs to all pop-ups.
  if (_screen->IsActive()) PopupNavigationController::SetAllowBackButton(isClaimed);
  _okButton->SetActive(isClaimed);
  _claimButton->SetActive(!isClaimed);
  bool isManager = _dailyRewards->GetTodayReward().UnlockedManager() != nullptr;
  // Doubling is not offered for a reward that unlocks a manager, nor without an ad button.
  _duplicateButton->SetActive(!isClaimed && !isManager && _adButton);
  if (_layout) engine::RebuildLayout(_layout);
}

void DailyRewardsView::Claim(int multiplier) {
  // Guards against a second claim on the same day, for instance a click after the ad has paid out;
  // the redraw happens anyway.
  if (!_dailyRewards->IsCurrentDayClaimed()) {
    DailyRewardItemView* today =
        _items.at(static_cast<size_t>(_dailyRewards->GetCurrentDayOfWeek()));
    _dailyRewards->ClaimTodayReward(today->Owner()->Position().XY(), multiplier);
    today->SetClaimed(true);
  }
  LoadWeek();
}

void DailyRewardsView::OnClaimClicked() {
  Claim(1);
  CloseScreen();
  auto* kitchen = inn::HotelController::Instance()->FoodServiceController();
  if (kitchen) kitchen->AdjustGuestsFoodBalance();
}

void DailyRewardsView::CloseScreen() {
  PopUps::Close(_screen);
  // LoadWeek blocks the back button while a reward is unclaimed, so closing has to allow it again
  // for other pop-ups.
  PopupNavigationController::SetAllowBackButton(true);
}

}  // namespace screens
