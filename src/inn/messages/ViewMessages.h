#pragma once

#include <string>

#include "engine/core/Ref.h"
#include "toolkit/core/EventBus.h"

namespace house_activities {
class FishingSlot;
}

// Requests to show something. A missing item means the whole list.
namespace inn {

class CharacterData;
class FurnitureData;
class FurnitureSkinData;
class IapProduct;
class RecipeData;

// The shop's tabs.
enum class ShopCategory { Bundles, Boosters, Goods };

struct OpenFurnitureRequested : toolkit::IEvent {
  engine::Ref<FurnitureData> Furniture;
  engine::Ref<FurnitureSkinData> Skin;
};
struct OpenStatsRequested : toolkit::IEvent {};
struct CentralMessageRequested : toolkit::IEvent {
  std::string Message;  // in the player's language
  float Seconds = 0;    // as usual if 0
};
struct OpenGuideRequested : toolkit::IEvent {};
struct OpenWorkersCatalogRequested : toolkit::IEvent {
  engine::Ref<CharacterData> SelectedManager;
};
struct OpenFoodCatalogRequested : toolkit::IEvent {
  engine::Ref<RecipeData> Food;
};
struct OpenIAPShopRequested : toolkit::IEvent {
  ShopCategory Category = ShopCategory::Bundles;
  engine::Ref<IapProduct> TargetProduct;
};
struct OpenDailyRewardsRequested : toolkit::IEvent {};
struct OpenFishingRushViewRequested : toolkit::IEvent {
  engine::Ref<house_activities::FishingSlot> Slot;
};

}  // namespace inn
