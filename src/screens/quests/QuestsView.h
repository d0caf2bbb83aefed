#pragma once

#include "inn/quests/QuestDescriptionData.h"
#include "screens/catalogs/CatalogActions.h"

namespace screens {

// Keeps the cards of a grid of quests in order: the most advanced first, the claimed ones last.
class QuestsView : public CatalogItemsLoadedAction {
 public:
  void OnItemsLoaded(const CatalogItems& items) override;

 private:
  void OnQuestUpdated(inn::QuestDescriptionData*) { Reorder(); }
  void Reorder();

  std::vector<engine::Ref<inn::QuestDescriptionData>> _loadedQuests;
  CatalogItems _items;
};

}  // namespace screens
