// The declarations that come with the game: a slip here loses progress of players.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveController.h"
#include "framework/save/SaveManager.h"

namespace framework {
namespace {

// Nothing is authored here, so the tests see the schema and the items as the game loads them.
class SaveDeclarations : public engine::TestGame {};

TEST_F(SaveDeclarations, AreCompleteAndUnique) {
  SaveController* schema = SaveManager::SaveScritableFile();
  ASSERT_TRUE(schema);
  std::set<std::string> paths;
  std::map<Guid, std::string> owners;
  for (Collection& collection : schema->Collections()) {
    for (VariableBase& variable : collection.Variables()) {
      std::string path = variable.FullPath();
      EXPECT_TRUE(paths.insert(path).second) << path << " is declared twice";
      EXPECT_FALSE(variable.IdVariable().IsEmpty()) << path << ": run tools/make_ids.py";
      // On a duplicate, emplace keeps the earlier entry and returns it, so the message can name
      // the variable that already owns the id.
      auto [other, isNew] = owners.emplace(variable.IdVariable(), path);
      EXPECT_TRUE(isNew) << path << " has the id of " << other->second;
      // The text must be spelled just as ToText gives it, because a lookup by text is exact and
      // misses an id written in capitals.
      EXPECT_EQ(variable.StringIdVariable(), variable.IdVariable().ToText());
    }
  }
}

TEST_F(SaveDeclarations, DefaultsAreValuesOfTheirTypes) {
  for (Collection& collection : SaveManager::SaveScritableFile()->Collections()) {
    for (VariableBase& variable : collection.Variables()) {
      const std::string& text = variable.DefaultValue();
      // An empty default or a variable of type Null has no text to convert.
      if (text.empty() || variable.IdType() == TypeData::Null) continue;
      EXPECT_TRUE(ConvertedText(text, variable.IdType())) << variable.FullPath() << ": " << text;
    }
  }
}

TEST_F(SaveDeclarations, CoverEveryItem) {
  std::set<int> ids;
  std::set<Guid> guids;
  for (auto* inventory : engine::Assets::LoadAll<InventoryData>("Inventory/Inventories")) {
    EXPECT_TRUE(inventory->ID()) << inventory->Path() << ": run tools/make_ids.py";
    // Comparing the pointers finds an inventory that lies in the folder but is not listed, and
    // also two that share a name.
    EXPECT_EQ(InventoryDatabase::GetInventoryByName(inventory->DataName()), inventory)
        << "list " << inventory->Path() << " in InventoryDatabase.json";
  }
  for (InventoryItemData* item : InventoryDatabase::GetAllItems()) {
    // An id of 0 fails before the insertion, a repeated one fails in it. The sets span the items
    // of all inventories.
    EXPECT_TRUE(item->ID() && ids.insert(item->ID()).second) << item->Path();
    EXPECT_TRUE(!item->UniqueGUID().IsEmpty() && guids.insert(item->UniqueGUID()).second)
        << item->Path() << ": run tools/make_ids.py";
    // An item refers to its save variable by id, so that id must be declared in the schema.
    EXPECT_TRUE(SaveManager::ExistPersistentVariable(item->GetStoredDataSMVariableGUID()))
        << item->Path() << ": run tools/make_ids.py";
  }
}

}  // namespace
}  // namespace framework
