/*
 * Picks dishes for guests from the unlocked recipes of each zone, and keeps one balloon for each
 * guest who waits for service. OnStart sorts the recipes into those available now and those that
 * join through RecipeUnlocked; the choices and prices then read these lists. Service messages
 * drive the balloons: a request creates a pending entry and announces it, and fulfilment or
 * cancellation ends it through EndService. Balloons come from the pool and go back there.
 */
#include "sim/guests/FoodServiceController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/platform/Rounding.h"
#include "inn/HotelController.h"
#include "sim/guests/GuestsController.h"
#include "sim/guests/NormalGuestHolder.h"
#include "toolkit/core/PoolManager.h"

namespace sim {

using inn::HotelController;
using inn::RecipeData;
using inn::ZoneData;
using toolkit::EventBus;

ENGINE_TYPE(FoodServiceController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_requestBalloonPrefab, _defaultFood);
}

namespace {

constexpr int kRoomsZone = 0;
constexpr int kCafeZone = 1;
constexpr const char* kBalloonPool = "requestBalloon";
constexpr float kBalloonHeight = 1.9f;

std::vector<RecipeData*> RecipesOf(const ZoneData* zone) {
  // A zone without a catalog counts as one without recipes, so the loops over zones need no check
  // of their own.
  if (!zone || !zone->FoodServiceCatalog()) return {};
  return zone->FoodServiceCatalog()->ProductsOf<RecipeData>();
}

double PriceOf(RecipeData* recipe) {
  // The price follows the recipe's current upgrade level, so it is read anew each time and not
  // stored.
  return recipe->UpgradeData().GetCurrentLevelData().SkillData().Amount();
}

}  // namespace

void FoodServiceController::OnStart() {
  EventBus::Instance().SubscribeListener(this, &FoodServiceController::OnServiceRequested);
  EventBus::Instance().SubscribeListener(this, &FoodServiceController::OnServiceFulfilled);
  EventBus::Instance().SubscribeListener(this, &FoodServiceController::OnServiceCancelled);
  for (ZoneData* zone : HotelController::Instance()->Zones()->Zones()) {
    for (RecipeData* recipe : RecipesOf(zone)) {
      if (recipe->UnlockData().IsUnlocked()) {
        AddRecipe(recipe);
      } else {
        // Locked recipes join their zone's list when they are unlocked, without another pass over
        // the zones.
        recipe->RecipeUnlocked.Add(this, &FoodServiceController::AddRecipe);
      }
    }
  }
}

void FoodServiceController::AddRecipe(RecipeData* recipe) {
  Recipes& available = _availableRecipes[recipe->Zone()];
  // Keeps a recipe from being listed twice, which would double its chance in the draw and its
  // weight in the average price.
  bool isListed = std::any_of(available.begin(), available.end(),
                              [&](RecipeData* other) { return other == recipe; });
  if (!isListed) available.push_back(recipe);
}

const FoodServiceController::Recipes& FoodServiceController::AvailableRecipes(
    ZoneData* zone) const {
  // A const lookup can't add a list to the map, so zones without dishes share this empty one.
  static const Recipes kNone;
  auto found = _availableRecipes.find(zone);
  return found == _availableRecipes.end() ? kNone : found->second;
}

RecipeData* FoodServiceController::GetRoomServiceFood() {
  return GetFoodRecipe(HotelController::Instance()->GetZoneData(kRoomsZone));
}

RecipeData* FoodServiceController::GetCafeFood() {
  return GetFoodRecipe(HotelController::Instance()->GetZoneData(kCafeZone));
}

RecipeData* FoodServiceController::GetFoodRecipe(ZoneData* zone) {
  const Recipes& available = AvailableRecipes(zone);
  // Stands in while the zone has no unlocked dish. If it isn't set either, the result is null and
  // no sale is counted.
  RecipeData* recipe = _defaultFood;
  if (!available.empty()) {
    // The upper end is left out, so three dishes give 0, 1 or 2, each a valid index.
    int index = engine::Random::Range(0, static_cast<int>(available.size()));
    recipe = available[static_cast<size_t>(index)];
  }
  if (recipe) {
    inn::UpgradeData& upgrade = recipe->UpgradeData();
    // The sale goes into the upgrade progress of the dish, the default one included. Call this
    // once per serving, not to look at what might be served.
    upgrade.SetCurrentProgress(upgrade.CurrentProgress() + 1);
  }
  return recipe;
}

double FoodServiceController::GetTopFoodServicePrice(ZoneData* zone) const {
  double top = 0;
  for (RecipeData* recipe : AvailableRecipes(zone)) top = std::max(top, PriceOf(recipe));
  return top;
}

double FoodServiceController::GetAverageFoodServicePrice(ZoneData* zone) const {
  const Recipes& available = AvailableRecipes(zone);
  // Also keeps the division below from dividing by zero.
  if (available.empty()) return 0;
  double sum = 0;
  for (RecipeData* recipe : available) sum += PriceOf(recipe);
  // Prices of 10 and 15 average 12.5, which rounds to the even 12; 11 and 16 average 13.5, which
  // rounds to 14.
  return engine::RoundHalfEven(sum / static_cast<double>(available.size()));
}

int FoodServiceController::GetRemainingFoodToUnlock() const {
  int remaining = 0;
  for (ZoneData* zone : HotelController::Instance()->Zones()->Zones()) {
    for (RecipeData* recipe : RecipesOf(zone)) {
      // Adds 1 for a locked recipe that isn't its zone's FoodToUnlock. With four recipes, one of
      // them that dish and one other unlocked, the zone adds 2.
      remaining += recipe != zone->FoodToUnlock() && !recipe->UnlockData().IsUnlocked();
    }
  }
  return remaining;
}

void FoodServiceController::AdjustGuestsFoodBalance() {
  auto* guests = HotelController::Instance()->GuestsController<GuestsController>();
  // Unlocks at most one guest per call, and none while a counted dish is still locked.
  if (guests && guests->RemainingGuestsToUnlock() > 0 && GetRemainingFoodToUnlock() == 0) {
    guests->UnlockRandomNormalGuest();
  }
}

void FoodServiceController::OnServiceRequested(toolkit::IEventPublisher*,
                                               const inn::ServiceRequested& message) {
  NormalGuestHolder* guest = message.Guest;
  if (!guest) return;
  // A guest has one balloon at most. A repeated request first recycles the old one, which would
  // otherwise lose its entry and stay on screen.
  EndService(guest);
  if (!_requestBalloonPrefab) return;
  engine::SceneObject* balloon =
      toolkit::PoolManager::Instance()->GetRecycledObject(kBalloonPool, _requestBalloonPrefab);
  balloon->SetPosition(guest->Owner()->Position() + engine::Vec3(0, kBalloonHeight));
  // Entered before the view and the listeners hear of it, so a service that ends in response is
  // found by EndService.
  inn::PendingService& pending = _pendingServices[guest];
  pending = {.Balloon = balloon, .ServiceRequested = message};
  if (auto* view = balloon->GetInChildren<IServiceRequestView>(true)) view->Initialize(guest);
  EventBus::Instance().PublishEvent(this, inn::ServiceRequestCreated{.PendingService = pending});
}

void FoodServiceController::OnServiceFulfilled(toolkit::IEventPublisher*,
                                               const inn::ServiceFulfilled& message) {
  EndService(message.Guest);
}

void FoodServiceController::OnServiceCancelled(toolkit::IEventPublisher*,
                                               const inn::ServiceCancelled& message) {
  EndService(message.Guest);
}

void FoodServiceController::EndService(NormalGuestHolder* guest) {
  auto found = _pendingServices.find(guest);
  // Guests without an entry are ignored, so a fulfilment followed by a cancellation does no harm.
  if (found == _pendingServices.end()) return;
  // Taken out before the erase, which destroys the entry that holds it.
  engine::SceneObject* balloon = found->second.Balloon;
  _pendingServices.erase(found);
  if (balloon) balloon->Get<toolkit::RecycledObject>()->Recycle();
}

}  // namespace sim
