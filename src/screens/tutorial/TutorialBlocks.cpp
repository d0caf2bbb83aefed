/*
 * Decides for each lesson whether the player has already learned it and, for purchases, whether
 * the money is there. PurchaseLesson answers both from two hooks: Wanted() gives the thing whose
 * unlocking ends the need for the lesson, Priced() the thing whose price counts. The lessons below
 * it supply these from their described fields.
 */
#include "screens/tutorial/TutorialBlocks.h"

#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/records/TaskData.h"

namespace screens {

bool PurchaseLesson::IsLearned() const {
  // A lesson with nothing assigned counts as learned.
  inn::IUnlockable* wanted = Wanted();
  return !wanted || wanted->UnlockData().IsUnlocked();
}

const inn::IPurchaseable* PurchaseLesson::Priced() const {
  // Gives null when the wanted thing is missing or has no price, which CanAfford() takes as
  // affordable.
  return dynamic_cast<const inn::IPurchaseable*>(Wanted());
}

bool PurchaseLesson::CanAfford() const {
  const inn::IPurchaseable* item = Priced();
  if (!item) return true;
  inn::PurchaseData price = item->PurchaseData();
  return inn::EconomyManager::Instance()->HasEnoughCurrency(price.Price(), price.CurrencyType());
}

// A piece of furniture costs what its first skin does.
static const inn::IPurchaseable* FirstSkin(const inn::FurnitureData* item) {
  // No item or no skins gives null, so the lesson then doesn't wait for money.
  return item && !item->Skins().empty() ? item->Skins().front().Get() : nullptr;
}

inn::IUnlockable* TutorialBuyBedBlock::Wanted() const {
  return _room;
}
const inn::IPurchaseable* TutorialBuyBedBlock::Priced() const {
  return FirstSkin(_room);
}
inn::IUnlockable* TutorialBuyCounterBlock::Wanted() const {
  return _counter;
}
const inn::IPurchaseable* TutorialBuyCounterBlock::Priced() const {
  return FirstSkin(_counter);
}
inn::IUnlockable* TutorialBuyRoomServiceBlock::Wanted() const {
  return _roomService;
}
inn::IUnlockable* TutorialHireManagerBlock::Wanted() const {
  return _manager;
}
bool TutorialTodoGuideBlock::IsLearned() const {
  // The task must be claimed; having it merely completed isn't checked here.
  return !_task || _task->IsClaimed();
}

// PurchaseLesson has no type description of its own, so the lessons derived from it name
// BWTutorialBlock as their base.
ENGINE_TYPE(TutorialBuyBedBlock) {
  type.Base<BWTutorialBlock>();
  ENGINE_FIELDS(_room);
}
ENGINE_TYPE(TutorialBuyCounterBlock) {
  type.Base<BWTutorialBlock>();
  ENGINE_FIELDS(_counter);
}
ENGINE_TYPE(TutorialBuyRoomServiceBlock) {
  type.Base<BWTutorialBlock>();
  ENGINE_FIELDS(_roomService);
}
ENGINE_TYPE(TutorialHireManagerBlock) {
  type.Base<BWTutorialBlock>();
  ENGINE_FIELDS(_manager);
}
ENGINE_TYPE(TutorialTodoGuideBlock) {
  type.Base<BWTutorialBlock>();
  ENGINE_FIELDS(_task);
}
ENGINE_TYPE(TutorialAssignRoomBlock) {
  type.Base<BWTutorialBlock>();
}
ENGINE_TYPE(TutorialHouseBuyBedBlock) {
  type.Base<BWTutorialBlock>();
}
ENGINE_TYPE(TutorialHouseBuyWindowBlock) {
  type.Base<BWTutorialBlock>();
}
ENGINE_TYPE(TutorialHouseChangeThemeBlock) {
  type.Base<BWTutorialBlock>();
}
ENGINE_TYPE(TutorialHouseEditWindowBlock) {
  type.Base<BWTutorialBlock>();
}

}  // namespace screens
