#pragma once

#include <map>
#include <vector>

#include "inn/catalog/RecipeData.h"
#include "inn/messages/GameplayMessages.h"
#include "toolkit/core/EventBus.h"

namespace sim {

class NormalGuestHolder;

// The balloon over a guest who waits for room service. The order balloon of the screens is one.
class IServiceRequestView {
 public:
  virtual ~IServiceRequestView() = default;
  virtual void Initialize(NormalGuestHolder* guest) = 0;
};

// Chooses the dishes that guests get, and shows who waits for one.
class FoodServiceController : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnStart() override;

  // Each call counts as a sale of the dish.
  inn::RecipeData* GetRoomServiceFood();
  inn::RecipeData* GetCafeFood();
  inn::RecipeData* GetFoodRecipe(inn::ZoneData* zone);

  // What a serving pays in the zone at best and on average; 0 without a dish.
  double GetTopFoodServicePrice(inn::ZoneData* zone) const;
  double GetAverageFoodServicePrice(inn::ZoneData* zone) const;

  // Leaves out the dishes that come with their zones.
  int GetRemainingFoodToUnlock() const;
  // Brings a guest when all food is there but guests are not.
  void AdjustGuestsFoodBalance();

 private:
  ENGINE_DESCRIBED(FoodServiceController);
  using Recipes = std::vector<engine::Ref<inn::RecipeData>>;

  const Recipes& AvailableRecipes(inn::ZoneData* zone) const;
  void AddRecipe(inn::RecipeData* recipe);
  void OnServiceRequested(toolkit::IEventPublisher*, const inn::ServiceRequested& message);
  void OnServiceFulfilled(toolkit::IEventPublisher*, const inn::ServiceFulfilled& message);
  void OnServiceCancelled(toolkit::IEventPublisher*, const inn::ServiceCancelled& message);
  void EndService(NormalGuestHolder* guest);

  std::map<inn::ZoneData*, Recipes> _availableRecipes;
  std::map<NormalGuestHolder*, inn::PendingService> _pendingServices;
  engine::Ref<engine::SceneObject> _requestBalloonPrefab;
  engine::Ref<inn::RecipeData> _defaultFood;
};

}  // namespace sim
