#pragma once

#include <vector>

#include "engine/core/Ref.h"

// What content and money ask of the living inn. Its components implement these.
namespace inn {

class CharacterData;
class ZoneData;

class IWorkersController {
 public:
  virtual ~IWorkersController() = default;
  virtual void UnlockManager(CharacterData* manager) = 0;
  // Of the next staff member, in hard currency.
  virtual double StaffCost() const = 0;
};

class ISpecialGuestsController {
 public:
  virtual ~ISpecialGuestsController() = default;
  virtual void UnlockRandom() = 0;
};

class IGuestsController {
 public:
  virtual ~IGuestsController() = default;
  virtual void UnlockRandomNormalGuest() = 0;
  virtual ISpecialGuestsController* SpecialGuests() const = 0;
  virtual ISpecialGuestsController* UnwantedGuests() const = 0;
};

class INavigator {
 public:
  virtual ~INavigator() = default;
  // At once, whatever it was up to.
  virtual void MoveToExit() = 0;
};

class IGuestStay;

// Whoever walks through the inn: a guest or another visitor.
class IVisitor {
 public:
  virtual ~IVisitor() = default;
  virtual CharacterData* Character() const = 0;
};

// An extra zone, in which guests spend time after their room.
class IZoneController {
 public:
  virtual ~IZoneController() = default;
  virtual ZoneData* Zone() const = 0;
  virtual bool IsAvailable() const = 0;
  virtual bool HasAvailableCapacity() const = 0;
  virtual void SendGuestToZone(IGuestStay* guest) = 0;
};

// A normal guest while it is at the inn.
class IGuestStay {
 public:
  virtual ~IGuestStay() = default;
  virtual bool IsUpset() const = 0;
  virtual bool ShouldVisitOtherZones() const = 0;
  virtual IZoneController* CurrentZone() const = 0;
  virtual const std::vector<engine::Ref<ZoneData>>& VisitedZones() const = 0;
  // It is on its way to the exit.
  virtual void ClearTargetZone() = 0;
};

// A room, as visitors judge it. Found by `FindAll<IRoom>`.
class IRoom {
 public:
  virtual ~IRoom() = default;
  virtual bool IsAvailable() const = 0;
  virtual int GetCurrentUsedCount() const = 0;
  // In the first spot of some queue.
  virtual bool HasGuestInFirstSpot() const = 0;
  // Coins on the floor.
  virtual int CurrentCurrencies() const = 0;
};

}  // namespace inn
