// A player for walks who always knows what to spend money on. The target "next-wish" is the button
// that leads to the cheapest thing that the player can have now; none while there is nothing. What
// is new in the inn is logged with its minute, which tells how a whole game feels; `do take-stock`
// logs all that is owned and what is for sale.
#include <algorithm>
#include <set>

#include "engine/app/Walk.h"
#include "engine/core/SceneSearch.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Selectable.h"
#include "engine/world/Camera.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "house_activities/minigames/MinigameController.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/ViewMessages.h"
#include "screens/PopUps.h"
#include "screens/badges/BadgeRules.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/staff/RecruitStaffView.h"
#include "screens/tutorial/BWMainTutorialController.h"
#include "screens/tutorial/BWTutorialBlock.h"
#include "sim/staff/WorkersController.h"

namespace devtools {

using engine::SceneObject;
using inn::EconomyManager;
using inn::HotelController;
using screens::BadgeRules::IsAffordable;

namespace {

struct Wish {
  std::string name;
  inn::PurchaseData price;
  std::string screen;  // where it is sold; none for the inn itself
  // Gives the button to touch, or opens its screen.
  std::function<SceneObject*()> approach;
};

struct Diary {
  std::set<std::string> known;
  int level = -1;
};

void Note(const std::string& news) {
  double minute = engine::Time::Now() / 60;
  engine::Log::Info("minute {}: {}", engine::FormatNumber(minute, "0.0"), news);
}

// All that the player can look at or taste: each thing with its levels.
std::vector<std::string> Belongings() {
  std::vector<std::string> owned;
  for (auto* product : engine::Assets::LoadAll<inn::GameProduct>("inn/")) {
    auto* unlockable = dynamic_cast<inn::IUnlockable*>(product);
    if (!unlockable || dynamic_cast<inn::FurnitureSkinData*>(product)) continue;
    if (!unlockable->UnlockData().IsUnlocked()) continue;
    owned.push_back(product->Name());
    auto* upgradeable = dynamic_cast<inn::IUpgradeable*>(product);
    int level = upgradeable ? upgradeable->UpgradeData().CurrentLevel() : 0;
    if (level > 0) owned.push_back(product->Name() + " level " + engine::ToText(level + 1));
  }
  for (auto* item : engine::Assets::LoadAll<inn::FurnitureData>("inn/")) {
    for (const auto& skin : item->Skins()) {
      if (skin->UnlockData().IsUnlocked()) owned.push_back(item->Name() + " " + skin->Name());
    }
  }
  return owned;
}

// Whatever is owned now and wasn't at the last call.
void KeepDiary() {
  Diary& diary = engine::State<Diary>();
  bool isFirst = diary.level < 0;
  for (const std::string& thing : Belongings()) {
    if (diary.known.insert(thing).second && !isFirst) Note(thing);
  }
  int level = EconomyManager::Instance()->Progression().CurrentLevel();
  if (level != diary.level && !isFirst) {
    Note("LEVEL " + engine::ToText(level + 1) + ", " +
         engine::ToText(static_cast<int>(EconomyManager::Instance()->SoftCurrency())) + " coins");
  }
  diary.level = level;
}

// The one of the buttons that is in sight.
SceneObject* Find(std::initializer_list<const char*> targets) {
  for (const char* target : targets) {
    std::vector<SceneObject*> found = engine::FindObjects(target);
    if (!found.empty()) return found.front();
  }
  return nullptr;
}

SceneObject* NearestTo(engine::Vec3 place, std::initializer_list<const char*> targets) {
  std::vector<SceneObject*> found;
  for (const char* target : targets)
    std::ranges::copy(engine::FindObjects(target), std::back_inserter(found));
  auto distance = [place](SceneObject* object) { return Distance(object->Position(), place); };
  return found.empty() ? nullptr : *std::ranges::min_element(found, {}, distance);
}

template <class Request>
SceneObject* Ask(const Request& request) {
  toolkit::EventBus::Instance().PublishEvent(nullptr, request);
  return nullptr;
}

// All that is for sale, whatever it costs.
std::vector<Wish> Wishes() {
  std::vector<Wish> wishes;
  auto* hotel = HotelController::Instance();
  auto isForSale = [](inn::UnlockData& unlock) {
    return !unlock.IsUnlocked() && unlock.Status() != inn::UnlockData::AvailableStatus::Locked;
  };
  auto add = [&](auto* item, const char* screen, const char* place,
                 std::function<SceneObject*()> open) {
    inn::UpgradeData& upgrade = item->UpgradeData();
    bool isNew = isForSale(item->UnlockData());
    if (!isNew && !(item->UnlockData().IsUnlocked() && upgrade.HasUpgradeAvailable())) return;
    std::string button = std::string(place) + (isNew ? "/Buy" : "/NextLevel");
    engine::Ref<inn::ICatalogable> wanted = item;
    wishes.push_back({isNew ? item->Name()
                            : item->Name() + " level " + engine::ToText(upgrade.CurrentLevel() + 2),
                      isNew ? item->PurchaseData() : upgrade.GetNextLevelData().PurchaseData(),
                      screen, [=]() -> SceneObject* {
                        auto* details = Find({place});
                        auto* card = details
                                         ? details->GetInChildren<screens::ProductCatalogViewItem>()
                                         : nullptr;
                        bool isShown = card && card->CurrentProduct() == wanted.Get();
                        return isShown ? Find({button.c_str()}) : open();
                      }});
  };
  for (const auto& zone : hotel->Zones()->Zones()) {
    if (!zone->UnlockData().IsUnlocked()) {
      if (isForSale(zone->UnlockData())) {
        wishes.push_back({zone->Name(), zone->PurchaseData(), "", [zone]() -> SceneObject* {
                            HotelController::Instance()->SelectZone(zone);
                            return NearestTo(engine::Camera::Main()->Owner()->Position(),
                                             {"Normal/Price1", "Promotion/Price1"});
                          }});
      }
      continue;
    }
    if (zone->FoodServiceCatalog()) {
      for (auto* recipe : zone->FoodServiceCatalog()->ProductsOf<inn::RecipeData>()) {
        add(recipe, "Food Catalog", "Recipes/Details",
            [recipe] { return Ask(inn::OpenFoodCatalogRequested{.Food = recipe}); });
      }
    }
    if (!zone->ShowDefaultFurnitureCatalog()) continue;
    for (auto* item : zone->Furniture()) {
      for (const auto& skin : item->Skins()) {
        if (!isForSale(skin->UnlockData()) || !skin->CanBePurchased() || !skin->IsAvailable()) {
          continue;
        }
        wishes.push_back({item->Name() + " " + skin->Name(), skin->PurchaseData(), "StoreCatalog",
                          [item, skin]() -> SceneObject* {
                            for (SceneObject* card : engine::FindObjects("SkinCard")) {
                              auto* shown = card->Get<screens::ProductCatalogViewItem>();
                              if (shown && shown->CurrentProduct() == skin.Get()) {
                                return card->Find("Available/ForSale/Buy");
                              }
                            }
                            return Ask(
                                inn::OpenFurnitureRequested{.Furniture = item, .Skin = skin});
                          }});
      }
    }
  }
  for (auto* manager :
       hotel->Zones()->Zones().front()->WorkersCatalog()->ProductsOf<inn::CharacterData>()) {
    add(manager, "WorkersCatalog", "Managers/Details",
        [manager] { return Ask(inn::OpenWorkersCatalogRequested{.SelectedManager = manager}); });
  }
  return wishes;
}

// Tries one after the other, since only the one in front can be touched.
SceneObject* SomeCloser() {
  static size_t s_turn = 0;
  std::vector<SceneObject*> open = engine::FindObjects("Panel/Close");
  return open.empty() ? nullptr : open[s_turn++ % open.size()];
}

SceneObject* NextWish() {
  if (!HotelController::IsInstanceAvailable()) return nullptr;
  auto* workers = HotelController::Instance()->WorkersController();
  if (!workers) return nullptr;  // the game has yet to open
  KeepDiary();
  // Nobody shops in a game or in the middle of a first lesson. The house's wants a hand that drags.
  if (house_activities::MinigameController::IsMiniGameOpen()) return nullptr;
  for (auto* lesson : engine::FindAll<screens::BWTutorialBlock>()) {
    bool isFirst = lesson->Owner()->GetInParents<screens::BWMainTutorialController>();
    if (isFirst && lesson->CurrentStep()) return nullptr;
  }
  // Gems are for staff.
  bool isRecruiting = engine::FindFirst<screens::RecruitStaffView>();
  double cost = isRecruiting ? workers->ConsecutiveStaffCost() : workers->StaffCost();
  if (workers->HasAvailableLockedStaff() && IsAffordable({cost, inn::CurrencyType::HardCurrency})) {
    if (!isRecruiting && framework::Tovra::PopUp()->IsAnyPopupOpen()) return SomeCloser();
    if (!isRecruiting) screens::PopUps::Push("StaffRecruitScreen");
    return Find({"StaffRecruitScreen/Pay"});
  }
  if (!isRecruiting) {
    // Zones come with offers of their own.
    if (SceneObject* close = Find({"WarningZoneDiscovered/Close"})) return close;
    // Lessons' steps are called "Pay" too.
    for (const char* name : {"PayLess", "Pay"}) {
      for (SceneObject* pay : engine::FindObjects(name))
        if (pay->Get<engine::Selectable>()) return pay;
    }
  }
  std::vector<Wish> wishes = Wishes();
  std::erase_if(wishes, [](const Wish& wish) { return !IsAffordable(wish.price); });
  auto wish = std::ranges::min_element(wishes, {}, [](auto& w) { return w.price.Price(); });
  auto* popUps = framework::Tovra::PopUp();
  if (popUps->IsAnyPopupOpen() &&
      (isRecruiting || wish == wishes.end() || !popUps->IsPopupEnabled(wish->screen))) {
    return SomeCloser();
  }
  if (wish != wishes.end()) return wish->approach();
  // Back to the rooms once the coins of the other zone are picked up.
  engine::Vec3 view = engine::Camera::Main()->Owner()->Position();
  SceneObject* coin = NearestTo(view, {"DroppedCurrency"});
  auto* hotel = HotelController::Instance();
  // Not for ever: some coins can't be reached.
  static int s_idle = 0;
  if (++s_idle > 60) coin = nullptr, s_idle = 0;
  if (!coin || std::fabs(coin->Position().x - view.x) > 7) hotel->SelectZone(hotel->GetZoneData(0));
  return nullptr;
}

engine::WalkTarget s_nextWish("next-wish", &NextWish);

engine::WalkDeed s_takeStock("take-stock", [] {
  for (const std::string& thing : Belongings()) engine::Log::Info("owned: {}", thing);
  for (const Wish& wish : Wishes()) {
    engine::Log::Info("for sale: {} for {} {}", wish.name, engine::PlainNumber(wish.price.Price()),
                      engine::EnumName(wish.price.CurrencyType()));
  }
});

// What other players take an hour for: three good rooms and a full purse.
engine::WalkDeed s_growInn("grow-inn", [] {
  auto* economy = EconomyManager::Instance();
  for (const char* name : {"Room1", "Room2", "Room3"}) {
    auto* room =
        engine::Assets::Load<inn::FurnitureData>(std::string("inn/rooms/Furniture/") + name);
    for (const auto& skin : room->Skins()) {
      if (skin->UnlockData().IsUnlocked()) continue;
      room->SetCurrentSkin(skin);
      economy->AddCurrency(skin->ReputationData().ReputationIncrease(),
                           inn::CurrencyType::Reputation);
    }
  }
  economy->AddCurrency(9000, inn::CurrencyType::SoftCurrency);
  economy->AddCurrency(60, inn::CurrencyType::HardCurrency);
});

}  // namespace
}  // namespace devtools
