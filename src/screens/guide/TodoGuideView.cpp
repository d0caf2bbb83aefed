#include "screens/guide/TodoGuideView.h"

#include "framework/popups/ModalWithClosePopup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/texts/Localization.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/PopUps.h"
#include "screens/catalogs/DrawableView.h"
#include "sim/guide/TodoGuideSystem.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using framework::Localization;
using sim::TodoGuideSystem;
using toolkit::Extensions::DisplayNumber;
using TaskType = inn::TaskData::TaskType;

ENGINE_TYPE(TodoGuideView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _txtDesription, _noDrawableTaskContainer, _checkContainer,
                _txtTaskProgress, _progressBar, _barRequirement, _drawable,
                _drawableProgressContainer, _drawableCheckContainer, _txtDrawableProgress,
                _drawableProgressBar, _drawableBarTarget, _claimButton, _goButton, _rewardContainer,
                _txtRewardAmount, _adBar, _foodBar, _goldBar, _promoteBar, _gemsBar);
  ENGINE_METHODS(OnClaimClicked, OnGoClicked);
}

void TodoGuideView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(this, &TodoGuideView::OnOpenRequested);
  auto* guide = TodoGuideSystem::Instance();
  guide->TaskUpdated.Add(this, &TodoGuideView::Refresh);
  guide->TaskCompleted.Add(this, &TodoGuideView::OnTaskCompleted);
  guide->TaskCompletionAvailableChanged.Add(this, &TodoGuideView::OnAvailableChanged);
}

void TodoGuideView::OnOpenRequested(toolkit::IEventPublisher*, const inn::OpenGuideRequested&) {
  // Refilled before the push, so the screen comes up with the current task.
  Refresh(TodoGuideSystem::Instance()->CurrentTask());
  PopUps::Push("TodoGuideScreen");
}

engine::Sprite* TodoGuideView::BarOf(TaskType type) const {
  switch (type) {
    case TaskType::InviteGuests:
      return _promoteBar;
    case TaskType::TakeOrders:
      return _foodBar;
    case TaskType::WatchAds:
      return _adBar;
    // Kinds not listed above, CollectGoldDrops among them, share the gold bar.
    default:
      return _goldBar;
  }
}

// What the task wants the player to buy; none for one that counts.
static inn::ICatalogable* RequiredItem(inn::TaskData* task) {
  // Refresh relies on the null to tell counting tasks from purchases. HireManager and RecruitStaff
  // both name a manager here and differ in where OnGoClicked leads.
  switch (task->TaskRequired()) {
    case TaskType::BuyFurniture:
      return task->RequiredSkin();
    case TaskType::BuyRecipe:
      return task->RequiredRecipe();
    case TaskType::BuyZone:
      return task->RequiredZone();
    case TaskType::HireManager:
    case TaskType::RecruitStaff:
      return task->RequiredManager();
    default:
      return nullptr;
  }
}

void TodoGuideView::Refresh(inn::TaskData* task) {
  if (!task) return;
  std::string subject;
  if (inn::ICatalogable* item = RequiredItem(task)) {
    // A skin goes by the name of its piece of furniture.
    const inn::INameable* named = dynamic_cast<inn::INameable*>(item);
    if (task->RequiresFurniture()) named = task->RequiredFurniture();
    if (named) subject = Localization::Get(named->NameData().Name());
    _drawable->SetDrawable(dynamic_cast<inn::IDrawable*>(item));
  } else {
    // With no item to name, the amount becomes the subject of the description.
    _barRequirement->sprite = BarOf(task->TaskRequired());
    subject = task->TaskRequired() == TaskType::CollectGoldDrops
                  ? DisplayNumber(task->RequiredAmount())
                  : engine::PlainNumber(task->RequiredAmount());
  }
  // The localized description is a pattern with a place for the subject, which is an item's name
  // or an amount.
  _txtDesription->SetText(engine::Format(Localization::Get(task->TaskDescription()), subject));
  _txtRewardAmount->SetText(DisplayNumber(task->RewardAmount()));
  // The purchase layout needs both an item and a name for it. A counting task has a subject too,
  // its amount, but no item, so it gets the other layout.
  ShowLayout(!subject.empty() && RequiredItem(task));
}

void TodoGuideView::ShowLayout(bool isPurchase) {
  auto* guide = TodoGuideSystem::Instance();
  bool isDone = guide->IsCurrentTaskCompleted();
  bool isAffordable = !isDone && guide->IsCurrentTaskAvailableToComplete();
  // Exactly one of these three holds: a finished task doesn't count as affordable, and an open one
  // is neither.
  bool isOpen = !isDone && !isAffordable;

  _drawable->Owner()->SetActive(isPurchase);
  _noDrawableTaskContainer->SetActive(!isPurchase);
  _claimButton->SetActive(isDone);
  _goButton->SetActive(isAffordable);
  _checkContainer->SetActive(isDone);
  _drawableCheckContainer->SetActive(isDone);
  // The reward gives way to _drawableProgressContainer: it is hidden exactly when that is shown,
  // for an open purchase. Open counting tasks and finished or affordable ones keep it.
  _rewardContainer->SetActive(!isOpen || !isPurchase);
  _progressBar->Owner()->SetActive(true);
  _drawableProgressContainer->SetActive(isOpen && isPurchase);

  switch (guide->GetCurrentTaskRequiredCurrency()) {
    case inn::CurrencyType::HardCurrency:
      _drawableBarTarget->sprite = _gemsBar;
      break;
    case inn::CurrencyType::SoftCurrency:
      _drawableBarTarget->sprite = _goldBar;
      break;
    default:
      break;
  }
  SetProgress(guide->GetCurrentTaskTarget(), guide->GetCurrentTaskProgress());
}

void TodoGuideView::SetProgress(double target, double progress) {
  std::string text = DisplayNumber(progress) + "/" + DisplayNumber(target);
  // 150 of 600 gives 0.25. A target of 0 counts as full, which also avoids dividing by zero. Both
  // layouts get the same values, so it doesn't matter here which of them is visible.
  float share = target > 0 ? static_cast<float>(progress / target) : 1;
  for (engine::Label* label : {_txtTaskProgress.Get(), _txtDrawableProgress.Get()}) {
    label->SetText(text);
  }
  for (engine::Slider* bar : {_progressBar.Get(), _drawableProgressBar.Get()}) {
    bar->SetValue(share);
  }
}

void TodoGuideView::OnClaimClicked() {
  auto* guide = TodoGuideSystem::Instance();
  inn::TaskData* task = guide->CurrentTask();
  // Asked again at the click, so that a reward isn't claimed for a task that is gone or
  // unfinished.
  if (!task || !guide->IsCurrentTaskCompleted()) return;
  online::TNAnalyticsAdapter::SendEvent(
      "TaskClaimed",
      {{"TaskName", task->Name()}, {"TaskType", engine::EnumName(task->TaskRequired())}});
  // The place is read before the screen closes, so the guide gets the spot where the player sees
  // the reward.
  engine::Vec3 place = _rewardContainer->Position();
  guide->ClaimTaskReward(place.x, place.y);
  PopUps::Close(_screen);
}

void TodoGuideView::OnGoClicked() {
  inn::TaskData* task = TodoGuideSystem::Instance()->CurrentTask();
  if (!task) return;
  toolkit::EventBus& bus = toolkit::EventBus::Instance();
  // Counting tasks have no place to go to, so they fall to the default and the click does nothing.
  switch (task->TaskRequired()) {
    case TaskType::BuyFurniture:
      bus.PublishEvent(this, inn::OpenFurnitureRequested{.Furniture = task->RequiredFurniture(),
                                                         .Skin = task->RequiredSkin()});
      break;
    case TaskType::HireManager:
      bus.PublishEvent(
          this, inn::OpenWorkersCatalogRequested{.SelectedManager = task->RequiredManager()});
      break;
    case TaskType::BuyRecipe:
      bus.PublishEvent(this, inn::OpenFoodCatalogRequested{.Food = task->RequiredRecipe()});
      break;
    case TaskType::BuyZone:
      // Only the zone closes the guide itself, before the hotel turns to the zone. The other cases
      // publish a request or present another screen.
      PopUps::Close(_screen);
      inn::HotelController::Instance()->SelectZone(task->RequiredZone());
      break;
    case TaskType::RecruitStaff:
      PopUps::Present("StaffRecruitScreen");
      break;
    default:
      break;
  }
}

}  // namespace screens
