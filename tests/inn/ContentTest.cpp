/*
 * Walks over the assets under "inn/" and checks what ties them to the rest of the game: save
 * variables, inventory entries, pictures, templates, texts and the table of levels. The loops cast
 * each asset to the type in question and pass over those that do not fit, so a new asset is
 * covered without a change here. The last two tests play on the real content through the helpers
 * Item(), Skin() and Reopen().
 */
#include "InnGame.h"
#include "engine/graphics/Sprite.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/texts/Localization.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"

namespace inn {
namespace {

class Content : public InnGame {
 protected:
  // An empty path means that there is nothing to show, and passes; the path of the asset is there
  // for the message.
  static void CheckDrawable(const DrawableData& drawable, const std::string& path) {
    if (!drawable.Icon().empty()) {
      EXPECT_TRUE(engine::Assets::Load<engine::Sprite>(drawable.Icon()))
          << path << " shows the missing picture " << drawable.Icon();
    }
    if (!drawable.InGameVisuals().empty()) {
      EXPECT_TRUE(engine::Assets::LoadTemplate(drawable.InGameVisuals()))
          << path << " shows the missing template " << drawable.InGameVisuals();
    }
  }
};

// Without its declaration, something would silently be lost at the next start of the game.
TEST_F(Content, IsDeclaredInTheSaveAndTheInventory) {
  constexpr const char* kCure = ": run tools/declare_content.py";
  std::map<framework::Guid, std::string> records;
  int checked = 0;
  for (engine::DataAsset* asset : engine::Assets::LoadAll<engine::DataAsset>("inn/")) {
    auto* unlockable = dynamic_cast<IUnlockable*>(asset);
    if (!unlockable) continue;
    ++checked;
    const UnlockData& unlock = unlockable->UnlockData();
    // A skin that each of several items has a copy of is checked with them.
    bool isShared = dynamic_cast<FurnitureSkinData*>(asset) && !unlock.Owner();
    EXPECT_TRUE(isShared || unlock.ItemData()) << asset->Path() << kCure;
    if (dynamic_cast<ISaveable*>(asset)) {
      framework::VariableBase* variable =
          framework::SaveManager::GetPersistentVariableBase(unlock.Guid());
      // Stops the test here, as the next line would follow a null pointer.
      ASSERT_TRUE(variable) << asset->Path() << kCure;
      EXPECT_EQ(variable->IdType(), framework::TypeData::String) << asset->Path();
      // emplace() keeps the first asset that came with a Guid, so a second one finds it and both
      // can be named. Two assets with one Guid would write to the same variable.
      auto [other, isNew] = records.emplace(unlock.Guid(), asset->Path());
      EXPECT_TRUE(isNew) << asset->Path() << " and " << other->second << " share a record";
    }
    if (auto* item = dynamic_cast<FurnitureData*>(asset)) {
      EXPECT_FALSE(item->Skins().empty()) << asset->Path() << " is in no zone's catalog";
      // The copies held by an item are checked here, which is why their shared definition may lack
      // an inventory entry above.
      for (const auto& skin : item->Skins()) {
        EXPECT_TRUE(skin->UnlockData().ItemData())
            << skin->UnlockData().SaveName() << " of " << asset->Path() << kCure;
      }
    }
  }
  // Without a lower bound the test would pass even if the loop found nothing to check.
  EXPECT_GT(checked, 20);
}

TEST_F(Content, ShowsPicturesAndTemplatesThatExist) {
  for (engine::DataAsset* asset : engine::Assets::LoadAll<engine::DataAsset>("inn/")) {
    if (dynamic_cast<FurnitureData*>(asset)) continue;  // drawn by its skins
    if (auto* drawn = dynamic_cast<IDrawable*>(asset)) {
      CheckDrawable(drawn->DrawableData(), asset->Path());
    }
    if (auto* skin = dynamic_cast<FurnitureSkinData*>(asset)) {
      for (const DrawableData& part : skin->SubSkins()) CheckDrawable(part, asset->Path());
    }
  }
  // The pedlar shows his goods as the inventory does.
  for (const auto& item :
       framework::InventoryDatabase::GetInventoryByName("FurtnitureData")->Items()) {
    EXPECT_TRUE(item->Icon()) << item->DataName();
  }
}

TEST_F(Content, HasItsTexts) {
  for (engine::DataAsset* asset : engine::Assets::LoadAll<engine::DataAsset>("inn/")) {
    if (auto* catalog = dynamic_cast<ProductsCatalogData*>(asset)) {
      EXPECT_TRUE(!catalog->ShouldLocalize() ||
                  framework::Localization::KeyExist(catalog->CatalogName()))
          << asset->Path() << " wants the unknown text " << catalog->CatalogName();
    }
    auto* named = dynamic_cast<INameable*>(asset);
    if (!named) continue;
    for (const std::string& key : {named->NameData().Name(), named->NameData().Description()}) {
      EXPECT_TRUE(framework::Localization::KeyExist(key))
          << asset->Path() << " wants the unknown text " << key;
    }
  }
}

TEST_F(Content, IsFreeOfFaults) {
  EXPECT_NO_THROW(run->assets->CheckAll());
}

// The shop names the level that an item waits for.
TEST_F(Content, OpensWithALevel) {
  const ProgressionData& levels = economy->Progression();
  for (engine::DataAsset* asset : engine::Assets::LoadAll<engine::DataAsset>("inn/")) {
    auto* item = dynamic_cast<IUnlockable*>(asset);
    double needed = item ? item->UnlockData().ReputationNeeded() : 0;
    if (needed <= 0) continue;
    // The threshold must lie exactly on the start of a level. With levels at 100 and 250, an item
    // at 100 passes, as 99 and 100 give different levels, while one at 120 fails, as 119 and 120
    // give the same.
    EXPECT_LT(levels.GetLevelByProgress(static_cast<float>(needed) - 1),
              levels.GetLevelByProgress(static_cast<float>(needed)))
        << asset->Path() << " opens at " << needed;
  }
}

// Short of that, whoever goes on would read "2240/2236" for ever.
TEST_F(Content, KeepsItsLastLevelForThoseWhoOwnEverything) {
  double most = 0;
  for (engine::DataAsset* asset : engine::Assets::LoadAll<engine::DataAsset>("inn/")) {
    if (auto* recipe = dynamic_cast<RecipeData*>(asset)) {
      most += recipe->ReputationData().ReputationIncrease();
    } else if (auto* item = dynamic_cast<FurnitureData*>(asset)) {
      for (const auto& skin : item->Skins()) most += skin->ReputationData().ReputationIncrease();
    }
  }
  const ProgressionData& levels = economy->Progression();
  // A progress of 1e6 picks the last level as long as the table ends below it; the target there
  // must equal the reputation of the recipes and furniture skins added up.
  EXPECT_EQ(levels.GetLevelTarget(levels.GetLevelByProgress(1e6f)), most)
      << "see the progression in templates/EconomyManager.json";
}

TEST_F(Content, BringsAGuestOnceForWhatTheInnHas) {
  // Loads the guest at each call, so that no pointer is carried across Reopen().
  auto guest = [] {
    return &engine::Assets::Load<NormalGuestData>("inn/Guests/Librarian")->UnlockData();
  };
  const auto& doors = Item("ReceptionDoor")->Skins();
  auto secret = std::ranges::find(doors, "BookDoor", [](auto& skin) { return skin->Name(); });
  ASSERT_NE(secret, doors.end());
  Item("ReceptionDoor")->SetCurrentSkin(*secret);
  EXPECT_FALSE(guest()->IsUnlocked()) << "the letter takes a while";
  Reopen();
  EXPECT_TRUE(guest()->IsUnlocked());
  EXPECT_TRUE(guest()->IsNew());
  // The second start finds the guest already known, so he is not announced as new again.
  Reopen();
  EXPECT_TRUE(guest()->IsUnlocked());
  EXPECT_FALSE(guest()->IsNew());
}

TEST_F(Content, LetsANewPlayerStart) {
  EXPECT_TRUE(Item("Room1")->CurrentSkin());
  EXPECT_FALSE(Item("Room2")->CurrentSkin());
  // A new player holds more than half the price of the second room, whose first skin is already on
  // offer at level 0.
  EXPECT_GT(economy->SoftCurrency(), Skin("Room2", 0)->PurchaseData().Price() / 2);
  EXPECT_EQ(Skin("Room2", 0)->UnlockData().Status(), UnlockData::AvailableStatus::Available);
  EXPECT_EQ(economy->Progression().CurrentLevel(), 0);
}

}  // namespace
}  // namespace inn
