#include "screens/quests/QuestsView.h"

#include <algorithm>
#include <cmath>

namespace screens {

using inn::QuestDescriptionData;

ENGINE_TYPE(QuestsView) {
  type.Base<CatalogItemsLoadedAction>();
}

namespace {

// Where the quest stands: claimed ones behind all others, then by progress. A quest without a
// target has none.
std::pair<bool, double> OrderOf(const QuestDescriptionData& quest) {
  double progress = quest.ProgressNormilized();
  return {quest.IsClaimed(), std::isnan(progress) ? 0 : -progress};
}

}  // namespace

void QuestsView::OnItemsLoaded(const CatalogItems& items) {
  CatalogItemsLoadedAction::OnItemsLoaded(items);
  EndListening();
  _loadedQuests.clear();
  _items = items;
  for (const auto& item : items) {
    auto* quest = item->ProductAs<QuestDescriptionData>();
    quest->AddListener(WhileEnabled(this), &QuestsView::OnQuestUpdated);
    _loadedQuests.push_back(quest);
  }
  Reorder();
}

void QuestsView::Reorder() {
  std::ranges::stable_sort(_loadedQuests, {}, [](const auto& quest) { return OrderOf(*quest); });
  for (size_t i = 0; i < _items.size(); ++i) {
    if (_items[i]) _items[i]->SetGameProduct(_loadedQuests[i]);
  }
}

}  // namespace screens
