#pragma once

#include "screens/tutorial/BWTutorialBlock.h"

namespace inn {
class CharacterData;
class FurnitureData;
class IPurchaseable;
class IUnlockable;
class RecipeData;
class TaskData;
}  // namespace inn

// The lessons of the game. Those about a purchase are skipped when the player owns the thing, and
// wait for the money that it takes.
namespace screens {

class PurchaseLesson : public BWTutorialBlock {
 protected:
  bool IsLearned() const override;
  bool CanAfford() const override;
  virtual inn::IUnlockable* Wanted() const = 0;
  // What costs the money, when it isn't the wanted thing itself.
  virtual const inn::IPurchaseable* Priced() const;
};

class TutorialBuyBedBlock final : public PurchaseLesson {
 protected:
  ENGINE_DESCRIBED(TutorialBuyBedBlock);
  inn::IUnlockable* Wanted() const override;
  const inn::IPurchaseable* Priced() const override;
  engine::Ref<inn::FurnitureData> _room;
};

class TutorialBuyCounterBlock final : public PurchaseLesson {
 protected:
  ENGINE_DESCRIBED(TutorialBuyCounterBlock);
  inn::IUnlockable* Wanted() const override;
  const inn::IPurchaseable* Priced() const override;
  engine::Ref<inn::FurnitureData> _counter;
};

class TutorialBuyRoomServiceBlock final : public PurchaseLesson {
 protected:
  ENGINE_DESCRIBED(TutorialBuyRoomServiceBlock);
  inn::IUnlockable* Wanted() const override;
  engine::Ref<inn::RecipeData> _roomService;
};

class TutorialHireManagerBlock final : public PurchaseLesson {
 protected:
  ENGINE_DESCRIBED(TutorialHireManagerBlock);
  inn::IUnlockable* Wanted() const override;
  engine::Ref<inn::CharacterData> _manager;
};

class TutorialTodoGuideBlock final : public BWTutorialBlock {
 protected:
  ENGINE_DESCRIBED(TutorialTodoGuideBlock);
  bool IsLearned() const override;
  engine::Ref<inn::TaskData> _task;
};

class TutorialAssignRoomBlock final : public BWTutorialBlock {};

// Of the house.
class TutorialHouseBuyBedBlock final : public BWTutorialBlock {};
class TutorialHouseBuyWindowBlock final : public BWTutorialBlock {};
class TutorialHouseChangeThemeBlock final : public BWTutorialBlock {};
class TutorialHouseEditWindowBlock final : public BWTutorialBlock {};

}  // namespace screens
