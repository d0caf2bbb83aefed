/*
 * Raises a badge while at least one quest's reward can be claimed. The home screen's listener
 * waits for the quests controller, then subscribes to all its quests; the tab's notifier takes the
 * quests among its tab's products each time it is initialized. An update of one quest judges the
 * whole list again, so no count of waiting rewards has to be kept.
 */
#include "screens/badges/QuestBadges.h"

#include <algorithm>

#include "inn/quests/QuestsController.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/CatalogTabHeader.h"

namespace screens {

using inn::QuestsController;

ENGINE_TYPE(QuestsNotificationListener) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(QuestsTabNotifier) {
  type.Base<CatalogTabNotifier>();
}

static bool IsAnyRewardWaiting(const QuestsController::Quests& quests) {
  return std::ranges::any_of(quests, [](const auto& quest) { return quest->CanBeClaimed(); });
}

// --- Home screen ---------------------------------------------------------------------------------

void QuestsNotificationListener::OnEnable() {
  StartRoutine(Begin());
}

engine::Routine QuestsNotificationListener::Begin() {
  // The instance is tested first, since `IsInitialized` is called on it.
  while (!QuestsController::IsInstanceAvailable() ||
         !QuestsController::Instance()->IsInitialized()) {
    co_await engine::NextFrame();
  }
  for (inn::QuestDescriptionData* quest : QuestsController::Instance()->AllQuests()) {
    quest->AddListener(WhileEnabled(this), &QuestsNotificationListener::OnQuestUpdated);
  }
  // A reward may have been waiting before the listeners were added, and no update would tell of
  // it.
  CheckNotify();
}

void QuestsNotificationListener::CheckNotify() {
  Raise(IsAnyRewardWaiting(QuestsController::Instance()->AllQuests()));
}

// --- Tabs ----------------------------------------------------------------------------------------

void QuestsTabNotifier::Initialize(CatalogTabHeader* tab, int index) {
  CatalogTabNotifier::Initialize(tab, index);
  // A repeated call may bring another index, so the listeners and quests of the earlier one must
  // go first.
  _ofQuests.End();
  _quests.clear();
  for (inn::ICatalogable* product : tab->TabsController()->GetTabProducts(index)) {
    auto* quest = dynamic_cast<inn::QuestDescriptionData*>(product);
    if (!quest) continue;
    quest->AddListener(While(_ofQuests, this), &QuestsTabNotifier::OnQuestUpdated);
    _quests.emplace_back(quest);
  }
  CheckNotify();
}

void QuestsTabNotifier::CheckNotify() {
  _shouldNotify = IsAnyRewardWaiting(_quests);
  Notify();
}

}  // namespace screens
