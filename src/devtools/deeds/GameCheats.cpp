// What testers give themselves: money, dishes, furniture, guests and helpers.
#include <stdexcept>

#include "devtools/cheats/CheatDefinition.h"
#include "devtools/cheats/CheatsManager.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/RecipeData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "inn/messages/GameplayMessages.h"
#include "sim/guests/GuestsController.h"
#include "sim/staff/WorkersController.h"
#include "sim/visitors/SpecialGuestsController.h"

namespace devtools {
namespace {

using inn::CurrencyType;
using inn::FurnitureData;
using inn::FurnitureSkinData;
using inn::HotelController;
using inn::ZoneData;

// The one way by which the cheats here pay out. The amount goes on as it is, zero and negative
// numbers included; PayReputation is the variant that drops those.
void Pay(double amount, CurrencyType currency) {
  inn::RewardsManager::Instance()->ClaimReward(amount, currency);
}

// --- Money ---------------------------------------------------------------------------------------

void GiveSeeds(double amount) {
  Pay(amount, CurrencyType::SoftCurrency);
}
// Scales with the inn's present income: at 12 tips a minute, 5 minutes give 60.
void GiveSeedsByTipsPerMinute(float minutes) {
  Pay(inn::EconomyManager::TipsPerMinute() * minutes, CurrencyType::SoftCurrency);
}
void GiveGems(double amount) {
  Pay(amount, CurrencyType::HardCurrency);
}
void GiveAdTickets(double amount) {
  Pay(amount, CurrencyType::AdTicket);
}
// Adds to the reputation without unlocking anything, unlike the skin cheats, whose reputation
// comes from the items they unlock.
void GiveTemporalReputation(double amount) {
  Pay(amount, CurrencyType::Reputation);
}

// --- Things, by ids such as "Rooms:Room1:2" ------------------------------------------------------

std::vector<std::string> Parts(const std::string& id) {
  // "Rooms:Room1:2" gives "Rooms", "Room1" and "2". Callers have to check the number of parts
  // before they take one.
  return engine::Split(id, ':');
}

// "2" gives 2, while "x" and "-1" throw. GiveFood and GiveFurnitureSkin don't catch this, so it
// goes on to whoever runs the cheat. The upper end isn't tested here, because only the callers
// know the list; they compare the result with its size.
size_t Index(const std::string& text) {
  std::optional<int> index = engine::ParseInt(text);
  if (!index || *index < 0) throw std::invalid_argument(text + " is no place in a list");
  return static_cast<size_t>(*index);
}

// The name must match exactly, upper and lower case included. Null means that there is no such
// zone, which callers have to test.
ZoneData* FindZone(const std::string& name) {
  for (ZoneData* zone : HotelController::Instance()->Zones()->Zones()) {
    if (zone->UnlockData().InventoryItemName() == name) return zone;
  }
  return nullptr;
}

// Looks only inside the named zone, so the same furniture name may occur in several. An unknown
// zone and an unknown item both give null.
FurnitureData* FindFurniture(const std::string& zoneName, const std::string& name) {
  ZoneData* zone = FindZone(zoneName);
  if (!zone) return nullptr;
  for (FurnitureData* item : zone->Furniture()) {
    if (item->UnlockData().InventoryName() == name) return item;
  }
  return nullptr;
}

// Takes a zone and a place in its list of dishes, so "Cafe:3" means the fourth dish of a zone
// named "Cafe". Whatever doesn't fit falls through to the one message at the end, and so does a
// dish that is unlocked already.
void GiveFood(std::string id) {
  std::vector<std::string> parts = Parts(id);
  if (parts.size() >= 2) {
    size_t index = Index(parts[1]);
    ZoneData* zone = FindZone(parts[0]);
    if (zone && zone->FoodServiceCatalog()) {
      auto dishes = zone->FoodServiceCatalog()->Products();
      // A place past the end becomes null, and dynamic_cast turns null into null, so one test
      // below covers both that and a product that is no recipe.
      auto* recipe =
          dynamic_cast<inn::RecipeData*>(index < dishes.size() ? dishes[index] : nullptr);
      if (recipe && !recipe->UnlockData().IsUnlocked()) {
        // Unlocked before the event goes out, so that listeners already find the dish unlocked.
        recipe->SetUnlocked();
        toolkit::EventBus::Instance().PublishEvent(nullptr,
                                                   inn::MenuItemUnlocked{.Recipe = recipe});
        return;
      }
    }
  }
  CheatsManager::TellFailure("Food or zone not found");
}

// Keeps a cheat that unlocked nothing new from claiming a reward of zero.
void PayReputation(double amount) {
  if (amount > 0) Pay(amount, CurrencyType::Reputation);
}

// Gives the reputation that the new ones are worth.
double GiveSkins(FurnitureData& item) {
  double reputation = 0;
  // Also guards the call of back() below, which is undefined for an empty list.
  if (item.Skins().empty()) return reputation;
  for (FurnitureSkinData* skin : item.Skins()) {
    // Skins that were there before add nothing, so running the cheat again pays no reputation
    // twice. With skins worth 10, 20 and 30, of which the first is unlocked, the result is 50.
    if (skin->UnlockData().IsUnlocked()) continue;
    skin->SetUnlocked();
    reputation += skin->ReputationData().ReputationIncrease();
  }
  // The last skin is put on even when none of them was new.
  item.SetCurrentSkin(item.Skins().back());
  // Returned and not paid here, so that GiveAllFurnitureSkins can add up many items and pay once.
  return reputation;
}

void LogWrongId(const std::string& id) {
  CheatsManager::TellFailure("Cannot give reward, wrong ID: " + id);
}

// The last part is a place counted from 0, so "Rooms:Room1:2" means the third skin of Room1. Too
// few parts, unknown furniture and a place past the end all give the same message.
void GiveFurnitureSkin(std::string id) {
  std::vector<std::string> parts = Parts(id);
  if (parts.size() < 3) return LogWrongId(id);
  size_t index = Index(parts[2]);
  FurnitureData* item = FindFurniture(parts[0], parts[1]);
  if (!item || index >= item->Skins().size()) return LogWrongId(id);
  FurnitureSkinData* skin = item->Skins()[index];
  // Read before SetCurrentSkin, so that nothing the call does to the skin can change whether
  // reputation is paid.
  bool isNew = !skin->UnlockData().IsUnlocked();
  item->SetCurrentSkin(skin);
  if (isNew) PayReputation(skin->ReputationData().ReputationIncrease());
}

void GiveAllSkinsForAFurniture(std::string id) {
  std::vector<std::string> parts = Parts(id);
  // The number of parts is tested first, since parts[1] doesn't exist for an id without a colon. A
  // third part is ignored.
  FurnitureData* item = parts.size() < 2 ? nullptr : FindFurniture(parts[0], parts[1]);
  if (!item) return LogWrongId(id);
  PayReputation(GiveSkins(*item));
}

void GiveAllFurnitureSkins() {
  double reputation = 0;
  for (ZoneData* zone : HotelController::Instance()->Zones()->Zones()) {
    // Locked zones are opened as well, before their furniture is handled. Nothing is added to the
    // sum for the zone itself.
    if (!zone->UnlockData().IsUnlocked()) zone->SetUnlocked();
    for (FurnitureData* item : zone->Furniture()) reputation += GiveSkins(*item);
  }
  // One payment for the whole inn, and none if all skins were unlocked before.
  PayReputation(reputation);
}

// --- People, by their places in the catalogs -----------------------------------------------------

sim::GuestsController& Guests() {
  // Needs a hotel that is there: the instance and its controller are both dereferenced at once.
  // They are asked for at each call, so no reference outlives its hotel here.
  return *HotelController::Instance()->GuestsController();
}
sim::WorkersController& Workers() {
  return *HotelController::Instance()->WorkersController();
}

// The unlocking calls answer only yes or no, so the message has to name both possible reasons, as
// in "Manager 7 is unknown, or there already".
void Expect(bool isNew, const char* kind, int32_t id) {
  if (isNew) return;
  CheatsManager::TellFailure(engine::Format("{0} {1} is unknown, or there already", kind, id));
}

// Empty for a place that the catalog doesn't have.
template <class T>
std::string NameAt(const std::vector<T*>& catalog, int32_t id) {
  // With five entries the places 0 to 4 are valid. The negative test stands before the cast, which
  // would turn -1 into a huge number.
  if (id < 0 || static_cast<size_t>(id) >= catalog.size()) return "";
  return catalog[static_cast<size_t>(id)]->UnlockData().InventoryItemName();
}

// Normal and unique guests are unlocked by their number directly; special guests, managers and
// staff go through a name from their catalog first.
void GiveNormalGuest(int32_t id) {
  Expect(Guests().UnlockNormalGuest(id), "Normal guest", id);
}
void GiveUniqueGuest(int32_t id) {
  Expect(Guests().UnlockUniqueGuest(id), "Unique guest", id);
}

// The catalog and UnlockGuest are reached through the concrete class, hence the cast. A null
// pointer or another implementation gives false, which Expect then reports like an unknown id.
bool UnlockVisitor(inn::ISpecialGuestsController* visitors, int32_t id) {
  auto* known = dynamic_cast<sim::SpecialGuestsController*>(visitors);
  return known && known->UnlockGuest(NameAt(known->Catalog(), id));
}
void GiveSpecialGuest(int32_t id) {
  Expect(UnlockVisitor(Guests().SpecialGuests(), id), "Special guest", id);
}
// Uses the same steps as for special guests but another controller, so the same id stands for a
// different visitor.
void GiveUnwantedGuest(int32_t id) {
  Expect(UnlockVisitor(Guests().UnwantedGuests(), id), "Unwanted guest", id);
}
// The place is looked up in the managers' catalog, and the name found there is what gets unlocked.
// GiveStaff does the same with the staff's catalog, so the ids of the two aren't interchangeable.
void GiveManager(int32_t id) {
  std::string name = NameAt(Workers().Catalog(sim::WorkersController::kManagers), id);
  Expect(Workers().UnlockManager(name), "Manager", id);
}
void GiveStaff(int32_t id) {
  std::string name = NameAt(Workers().Catalog(sim::WorkersController::kStaff), id);
  Expect(Workers().UnlockStaff(name), "Staff", id);
}

// --- Packages of the shop, by names such as "StarterPack" ----------------------------------------

inn::IapProduct* FindPackage(const std::string& name) {
  // "StarterPack" is loaded from "shop/Products/StarterPack", so the name must be that of the
  // asset.
  auto* package = engine::Assets::Load<inn::IapProduct>("shop/Products/" + name);
  // The failure is told here, so callers need only skip their work on null.
  if (!package) CheatsManager::TellFailure("The shop has no " + name);
  return package;
}

void ApplyUnappliedRewards(std::string package) {
  if (auto* found = FindPackage(package)) found->ApplyUnappliedRewards();
}
void TestAvailability(std::string package) {
  if (auto* found = FindPackage(package)) found->TestAvailability();
}

// Registered by its constructor, as no code refers to the object by name. Parameter names are
// matched by position and may differ from those in the code: "minutesGranted" is `minutes` in
// GiveSeedsByTipsPerMinute.
const CheatClass s_currency(
    "CheatsCurrency", "2124cd7c-9df4-46c0-991c-3efef30d8097",
    "Contains cheats related to in-game currencies",
    {{"GiveSeeds",
      "c1342d2f-cb8b-4ffa-a863-90be9dab4e1b",
      "Give the specified amount of Seeds (soft currency)",
      &GiveSeeds,
      {"amount"}},
     {"GiveSeedsByTipsPerMinute",
      "6b59d51f-6726-45e9-a912-71a6390f8a6c",
      "Gives seeds to the player based on their current TipsPerMinute production.\n"
      "The value of the reward is dynamic and depends on the current player's progression.\n"
      "When called, it multiplies the player's current TipsPerMinute value by the provided "
      "\"minutesGranted\" parameter to determine the number of seeds to grant.",
      &GiveSeedsByTipsPerMinute,
      {"minutesGranted"}},
     {"GiveGems",
      "ab633b87-0b98-4bef-8525-b57ac737970a",
      "Give the specified amount of Gems (Hard Currency)",
      &GiveGems,
      {"amount"}},
     {"GiveAdTickets",
      "6c131b90-385d-4b09-b80d-96bf1a70c8f5",
      "Give the specified amount of AdTickets",
      &GiveAdTickets,
      {"amount"}},
     {"GiveTemporalReputation",
      "70ce6178-b38a-431a-85dc-6a4aa247bb11",
      "Increase the reputation by the specified amount during the session.\n"
      "Upon restarting the game, the reputation will be recalculated with the current unlocked "
      "items",
      &GiveTemporalReputation,
      {"amount"}}});

// "Food" in the id is the dish's place in the zone's list, counted from 0, not its name.
const CheatClass s_food("CheatsFood", "abb2d897-6bad-4d96-9404-0bb62e817776",
                        "Contains Cheats related to Food (Hotel and Cafe",
                        {{"GiveFood",
                          "f700326e-2b06-4db9-9c4f-e3c1a4d1159b",
                          "Give a food item.\nThe id should be given in the next format: Zone:Food",
                          &GiveFood,
                          {"id"}}});

// "Zone" and "FurnitureName" are names, but "Skin" is a number: Index throws for other text. The
// last cheat takes no parameters, so its entry ends with the function.
const CheatClass s_furniture("CheatsFurniture", "b66846a9-f7e0-4ea8-acd1-7b1378b73b32",
                             "Contains cheats related to Furniture and their Skins",
                             {{"GiveFurnitureSkin",
                               "08c7ff0a-4605-4bae-973e-677fa0e26104",
                               "Give the specified Furniture Skin.\n"
                               "The id should be given in the next format: Zone:FurnitureName:Skin",
                               &GiveFurnitureSkin,
                               {"id"}},
                              {"GiveAllSkinsForAFurniture",
                               "dcb358a8-4044-45cb-8ea5-62c13d585452",
                               "Give all the available Skins for a given Furniture.\n"
                               "The id should be given in the next format: Zone:FurnitureName",
                               &GiveAllSkinsForAFurniture,
                               {"id"}},
                              {"GiveAllFurnitureSkins", "2c152396-2598-405d-9408-9d8d22c8c4e0",
                               "Unlocks all the existing furniture skins in the game",
                               &GiveAllFurnitureSkins}});

// Each of these takes a single number, but it is looked up in a separate list for each kind of
// guest. For special and unwanted guests the first place is 0.
const CheatClass s_guests(
    "CheatsGuests", "f4fadbde-d3c5-40ea-ba8a-8c5b76ece8a3",
    "Contains cheats related to Guests (Normal, Special and Unwanted",
    {{"GiveNormalGuest",
      "9f61abaa-ad0e-4b56-8e3d-f7975e2d647d",
      "Give the specified Normal Guest. \nThe id is an integer value. This integer value is "
      "corresponding to the position of the Guest in the Normal Guests grid.",
      &GiveNormalGuest,
      {"id"}},
     {"GiveUniqueGuest",
      "518f33c7-3971-4634-ad82-3569eba9f279",
      "Give the specified Unique Guest. \nThe id is an integer value. This integer value is "
      "corresponding to the position of the Guest in the Unique Guests grid.",
      &GiveUniqueGuest,
      {"id"}},
     {"GiveSpecialGuest",
      "f9d55414-2750-4878-90cf-fc836f85cab1",
      "Give the specified Special Guest. \nThe id is an integer value. This integer value is "
      "corresponding to the position of the Special guest in the Special Guests grid.",
      &GiveSpecialGuest,
      {"id"}},
     {"GiveUnwantedGuest",
      "2aa157e7-cba1-4d64-9816-5dab32b34f9b",
      "Give the specified Unwanted Guest. \nThe id is an integer value. This integer value is "
      "corresponding to the position of the Unwanted guest in the Unwanted Guests grid.",
      &GiveUnwantedGuest,
      {"id"}}});

// Both ids are places counted from 0, each in its own catalog.
const CheatClass s_workers(
    "CheatsWorkers", "88037c61-c723-4774-a0f6-8ee89e9b798d",
    "Contains cheats related to Workers (Managers and Staff)",
    {{"GiveManager",
      "d751e2b7-7430-43f0-9c0c-4b91a973fea2",
      "Give the specified Manager. \nThe id is an integer value. This integer value is "
      "corresponding to the position of the manager in the Managers grid.",
      &GiveManager,
      {"id"}},
     {"GiveStaff",
      "81f78a9a-f981-4723-98af-2d28a40c25a2",
      "Give the specified Staff. \nThe id is an integer value. This integer value is "
      "corresponding to the position of the staff in the Staff grid.",
      &GiveStaff,
      {"id"}}});

// Unlike guests and workers, packages are given by asset name and not by place.
const CheatClass s_shop("CheatsShop", "61dd1824-a304-4b6e-9ebd-c84a4e7e5ab4",
                        "Contains cheats related to the packages of the shop",
                        {{"ApplyUnappliedRewards",
                          "2fd32df4-26a2-4e56-af00-2e00d0da0d25",
                          "Unlock what the package unlocks, without its money",
                          &ApplyUnappliedRewards,
                          {"package"}},
                         {"TestAvailability",
                          "8cd5a22f-1547-4cf2-9097-8d33ff450fdb",
                          "Write into the log whether the package is on offer",
                          &TestAvailability,
                          {"package"}}});

}  // namespace
}  // namespace devtools
