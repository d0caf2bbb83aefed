/*
 * Checks how inventory items are found and how their amounts are limited, stored and restored. The
 * fixture writes a small database with one inventory and three items, and the tests reach them
 * through the static InventoryDatabase. Amounts live in SaveManager as a JSON record for each
 * item, so several tests change the save behind an item's back and then ask the item again.
 */
#include <gmock/gmock.h>

#include "AuthoredGame.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"

namespace framework {
namespace {

class Inventory : public AuthoredGame {
 protected:
  Inventory() {
    // The save variable declared here is the one that Lamp names as its amountSmVariableID. It
    // plays the part of an amount saved in the earlier way.
    Author("SaveManager/CollectionsNew", R"({"$type": "SaveController", "collections": [
      {"name": "Room1", "variables": [
        {"name": "Room1_Lamp", "type": "Int", "default": "0", "id": "aaaaaaaa-0000-4000-8000-000000000001"}]}]})");
    Author("Inventory/InventoryDatabase",
           R"({"$type": "InventoryDatabase", "inventories": ["Inventory/Inventories/Room1"]})");
    Author("Inventory/Inventories", R"({"$each": {"$type": "InventoryData"}, "$assets": {
      "Room1": {"id": 3, "inventoryType": "Room1", "uniqueID": "bbbbbbbb-0000-4000-8000-000000000003"}}})");
    // Rug is written before Bed although its id is higher, and Bed has no topAmount. Both matter
    // to the tests below.
    Author("Inventory/Items/Room1", R"({"$each": {"$type": "InventoryItemData"}, "$assets": {
      "Rug": {"id": 300002, "uniqueID": "bbbbbbbb-0000-4000-8000-000000000002",
              "storedJsonSmVariableID": "cccccccc-0000-4000-8000-000000000002", "topAmount": 10},
      "Bed": {"id": 300001, "uniqueID": "bbbbbbbb-0000-4000-8000-000000000001",
              "storedJsonSmVariableID": "cccccccc-0000-4000-8000-000000000001",
              "hasDefaultValue": true, "defaultValue": 2},
      "Lamp": {"id": 300003, "storedJsonSmVariableID": "cccccccc-0000-4000-8000-000000000003",
               "amountSmVariableID": "aaaaaaaa-0000-4000-8000-000000000001", "topAmount": 9}}})");
  }

  std::string Stored(int id) {
    return SaveManager::GetPersistentVariableBase("InventoryStoredData:InventoryItemStoredData_" +
                                                  std::to_string(id))
        ->Value();
  }
};

TEST_F(Inventory, FindsThings) {
  InventoryItemData* rug = InventoryDatabase::GetItemByID(300002);
  ASSERT_TRUE(rug);
  EXPECT_EQ(InventoryDatabase::GetItemByName("Rug"), rug);
  // Unique ids match whatever their case: the asset has this one in small letters.
  EXPECT_EQ(InventoryDatabase::GetItemByUniqueID("BBBBBBBB-0000-4000-8000-000000000002"), rug);
  EXPECT_EQ(InventoryDatabase::GetItemBySMVariableID("cccccccc-0000-4000-8000-000000000002"), rug);
  // Second place, because the items are ordered by id and not as they were written: 300001,
  // 300002, 300003.
  EXPECT_EQ(InventoryDatabase::GetInventoryByName("Room1")->Items()[1], rug);
  EXPECT_EQ(rug->ParentInventory(), InventoryDatabase::GetInventoryByID(3));
  EXPECT_EQ(InventoryDatabase::GetItemByUniqueID("rug"), nullptr);
  EXPECT_EQ(InventoryDatabase::GetItemByID(1), nullptr);
}

TEST_F(Inventory, KeepsAmountsWithinLimits) {
  InventoryItemData* bed = InventoryDatabase::GetItemByName("Bed");
  InventoryItemData* rug = InventoryDatabase::GetItemByName("Rug");
  std::vector<int> told;
  bed->AmountChanged.Add(nullptr, [&](int amount) { told.push_back(amount); });
  // The default of 2 is returned as it is, although the limit of 1 applies to amounts that are
  // set.
  EXPECT_EQ(bed->GetAmount(), 2);
  bed->SetAmount(5);
  bed->SetAmount(-3);
  // Listeners hear the amount after limiting: 5 becomes 1, and -3 becomes 0.
  EXPECT_THAT(told, testing::ElementsAre(1, 0));
  EXPECT_EQ(Stored(300001),
            R"({"amount":0,"firstUnlockDate":"01/01/2026 12:00:00","isRecentlyUnlock":false})");
  rug->SetAmount(10);
  // With true the lower limit leaves the 10 already owned alone. With false the same limit cuts it
  // to 3.
  rug->SetTopAmount(3, true);
  EXPECT_EQ(rug->GetAmount(), 10);
  rug->SetTopAmount(3, false);
  EXPECT_EQ(rug->GetAmount(), 3);
}

TEST_F(Inventory, TakesOverTheAmountOfEarlierVersions) {
  SaveManager::SetPersistentVariable("Room1:Room1_Lamp", 4);
  InventoryItemData* lamp = InventoryDatabase::GetItemByName("Lamp");
  EXPECT_EQ(lamp->GetAmount(), 4);
  lamp->SetTopAmount(5, false);
  // The old variable is emptied once its amount has moved into the item's own record, so the 4
  // cannot be counted twice.
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("Room1:Room1_Lamp"), 0);
  EXPECT_EQ(lamp->GetAmount(), 4);
}

TEST_F(Inventory, FollowsARestoredSave) {
  InventoryItemData* rug = InventoryDatabase::GetItemByName("Rug");
  rug->SetAmount(2);
  SaveManager::Serialize();
  std::string backup = SaveManager::MakeBackup();
  rug->SetAmount(9);
  SaveManager::RestoreBackup(backup);
  // Changing another field writes the whole record again. An item that still held the 9 from
  // before the restore would bring it back here.
  rug->SetIsRecentlyUnlock(true);
  EXPECT_EQ(rug->GetAmount(), 2);
}

TEST_F(Inventory, StartsWithNothingWhereARecordIsBrokenOrMissing) {
  // Ghost names no variable for its record, yet it must keep an amount while the game runs.
  Author("Inventory/Items/Room1/Ghost", R"({"$type": "InventoryItemData", "id": 300004})");
  engine::LogCapture log;
  // A record cut off in the middle reads as an amount of 0 instead of stopping the game.
  SaveManager::SetPersistentVariable("cccccccc-0000-4000-8000-000000000002", "{\"amount\":");
  EXPECT_EQ(InventoryDatabase::GetItemByName("Rug")->GetAmount(), 0);
  InventoryItemData* ghost = InventoryDatabase::GetItemByName("Ghost");
  ghost->SetAmount(1);
  EXPECT_EQ(ghost->GetAmount(), 1);
  EXPECT_TRUE(log.Has(engine::LogLevel::Error, "json cloudn't be empty"));
}

}  // namespace
}  // namespace framework
