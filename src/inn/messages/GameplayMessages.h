/*
 * Declares the event bus messages about guests, rooms, services, zones, promotion and unlocked
 * content. A publisher fills in a struct and listeners subscribe by its type, so two messages with
 * the same fields are still distinct. The subjects are held as Refs to types that are only
 * declared here, which keeps this header light; code that uses a subject's members must include
 * its own header.
 */
#pragma once

#include "engine/core/SceneObject.h"
#include "toolkit/core/EventBus.h"

namespace sim {
class Area;
class BoatController;
class ClientSpawnController;
class NormalGuestHolder;
class RoomController;
}  // namespace sim

// News of the living inn and of the player's content.
namespace inn {

class CharacterData;
class FurnitureData;
class FurnitureSkinBundle;
class FurnitureSkinData;
class IapProduct;
class ICatalogable;
class NormalGuestData;
class RecipeData;
class SpecialGuestData;
class ZoneData;

struct TransportEvents {
  struct TransportArrived : toolkit::IEvent {
    engine::Ref<sim::BoatController> Transport;
  };
};
struct NavigationEvents {
  struct AreaLoaded : toolkit::IEvent {
    engine::Ref<sim::Area> Area;
  };
};

struct DockQueueChanged : toolkit::IEvent {
  engine::Ref<sim::ClientSpawnController> SpawnController;
};
struct OpenFurnitureBundleTriggered : toolkit::IEvent {
  engine::Ref<IapProduct> Product;
};
struct BundleUnlocked : toolkit::IEvent {
  engine::Ref<FurnitureSkinBundle> Bundle;
};
// Published by RewardsManager for a fish that is new, after its unlock or its placing on the
// trophy.
struct NewFishDiscovered : toolkit::IEvent {
  engine::Ref<FurnitureSkinData> Fish;
};
// Despite the member's name, the subject can be anything that implements ICatalogable.
struct FurnitureMoreInfoTriggered : toolkit::IEvent {
  engine::Ref<ICatalogable> Skin;
};
struct ZoneLockedTriggered : toolkit::IEvent {
  engine::Ref<ZoneData> Zone;
};
struct ZoneUnlocked : toolkit::IEvent {
  engine::Ref<ZoneData> Zone;
};
struct MenuItemUnlocked : toolkit::IEvent {
  engine::Ref<RecipeData> Recipe;
};
struct FurnitureLeveledUp : toolkit::IEvent {
  engine::Ref<FurnitureData> Furniture;
};
struct WorkerUnlocked : toolkit::IEvent {
  engine::Ref<CharacterData> Worker;
};
struct WorkerManagerSkillActivated : toolkit::IEvent {
  engine::Ref<CharacterData> Manager;
};
struct RoomDropsFilled : toolkit::IEvent {
  engine::Ref<sim::RoomController> RoomController;
};

struct ServiceRequested : toolkit::IEvent {
  engine::Ref<sim::NormalGuestHolder> Guest;
};
// A guest who waits for room service, and the balloon over its head.
struct PendingService {
  engine::Ref<engine::SceneObject> Balloon;
  // Qualified because the member takes the name of the message type. The guest is reached through
  // it, as ServiceRequested.Guest.
  inn::ServiceRequested ServiceRequested;
};
// Wraps the original request together with its balloon, so a listener needs no second lookup.
struct ServiceRequestCreated : toolkit::IEvent {
  inn::PendingService PendingService;
};
// The player took the order.
struct StaffRequested : toolkit::IEvent {
  engine::Ref<sim::NormalGuestHolder> Guest;
};
// Like ServiceCancelled, this names only the guest. A listener that keeps PendingService records
// has to find its own by comparing guests.
struct ServiceFulfilled : toolkit::IEvent {
  engine::Ref<sim::NormalGuestHolder> Guest;
};
struct ServiceCancelled : toolkit::IEvent {
  engine::Ref<sim::NormalGuestHolder> Guest;
};

struct NormalGuestUnlocked : toolkit::IEvent {
  engine::Ref<NormalGuestData> Guest;
};
struct RegularGuestRegistered : toolkit::IEvent {
  engine::Ref<NormalGuestData> Guest;
};
struct SpecialGuestUnlocked : toolkit::IEvent {
  engine::Ref<SpecialGuestData> Special;
};
struct UnwantedGuestUnlocked : toolkit::IEvent {
  engine::Ref<SpecialGuestData> Unwanted;
};
struct NewSpecialComing : toolkit::IEvent {
  engine::Ref<SpecialGuestData> Special;
};
// Carries the general CharacterData, unlike UnwantedGuestUnlocked, which carries SpecialGuestData.
struct NewUnwantedComing : toolkit::IEvent {
  engine::Ref<CharacterData> Unwanted;
};

// How far the next invited guest is.
struct PromotionStatus {
  // Both values start at 0, so a reader that divides Current by Target must handle a Target of 0.
  float Target = 0;
  float Current = 0;
};
struct PromoteEvents {
  struct PromoteClicked : toolkit::IEvent {};
  struct StackPromotionMultiplier : toolkit::IEvent {
    // The default of 1 changes nothing when multiplied.
    float Multiplier = 1;
  };
  // Takes the last one away.
  struct UnstackPromotionMultiplier : toolkit::IEvent {};
  struct PromoteStatusUpdated : toolkit::IEvent {
    PromotionStatus Status;
  };
  struct PromoteCompleted : toolkit::IEvent {};
  struct FillHotelTriggered : toolkit::IEvent {};
  struct SpawnGuestTriggered : toolkit::IEvent {
    engine::Ref<ZoneData> Zone;
  };
};

}  // namespace inn
