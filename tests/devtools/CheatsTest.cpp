/*
 * Drives the cheat system through a running game: cheats, the texts that carry them, the
 * marked-device menu, snapshots and the CSV reader. Cheats are called by name through the Cheat
 * helper, which finds the ids that the invoker takes, and the effects are read back from the
 * economy, the rooms and the assets. Snapshot tests have to add cheat uses first, because
 * MakeSnapshot gives nothing without them. A restore that succeeds restarts the game, so its
 * result is looked at only after FollowRestart.
 */
#include "devtools/cheats/CheatsManager.h"

#include "devtools/cheats/CheatMethodInvoker.h"
#include "devtools/cheats/CsvReader.h"
#include "devtools/menu/SnapshotsSection.h"
#include "engine/core/Json.h"
#include "framework/time/NTimeManager.h"
#include "inn/catalog/CharacterData.h"
#include "screens/ScreenGame.h"

namespace devtools {
namespace {

using framework::SaveManager;
using framework::Tovra;
using testing::ElementsAre;
using Rows = std::vector<std::vector<std::string>>;

// The first method with this name wins, whichever class owns it. An unknown name fails the test,
// but FAIL leaves only this helper, so the calling test runs on.
void Cheat(const std::string& name, std::vector<CheatValue> arguments = {}) {
  for (const CheatClass* owner : CheatSystemUtility::GetAllCheatClasses()) {
    for (const CheatMethod& method : owner->Methods()) {
      if (method.Name() != name) continue;
      // Moving the arguments out inside a loop is sound only because the return follows at once.
      CheatMethodInvoker::Invoke({owner->Guid(), method.Guid(), std::move(arguments)});
      return;
    }
  }
  FAIL() << "no cheat " << name;
}

class CheatsTest : public screens::ScreenGame {
 protected:
  static CheatsManager* Manager() { return Tovra::CheatsManager(); }
  // What a kill or a restart finds.
  void AllowSnapshots() { Manager()->AddCheatUses("ñwarmpebble"); }
  // Call it after a restore that succeeded and before reading any state: the frame comes first,
  // then the game is opened and met again.
  void FollowRestart() {
    Frame();
    Open();
    Meet();
  }
};

TEST_F(CheatsTest, ReachTheRunningGame) {
  // The balances from before are kept so that the checks measure what was added, whatever the game
  // starts with.
  double coins = economy->SoftCurrency(), gems = economy->HardCurrency();
  Cheat("GiveSeeds", {250.0});
  Cheat("GiveGems", {7.0});
  Cheat("GiveFood", {std::string("Rooms:1")});
  Cheat("GiveNormalGuest", {int32_t{5}});
  Cheat("GiveFurnitureSkin", {std::string("Rooms:Room1:1")});
  Play(4);
  EXPECT_EQ(economy->SoftCurrency(), coins + 250);
  EXPECT_EQ(economy->HardCurrency(), gems + 7);
  // The last part of "Rooms:Room1:1" counts from 0, so 1 picks the second skin.
  EXPECT_EQ(Item("Room1")->CurrentSkin(), Item("Room1")->Skins()[1]);
  EXPECT_TRUE(
      engine::Assets::Load<inn::RecipeData>("inn/rooms/Recipes/Toast")->UnlockData().IsUnlocked());

  Cheat("GiveAllFurnitureSkins");
  for (const auto& zone : hotel->Zones()->Zones()) EXPECT_TRUE(zone->UnlockData().IsUnlocked());
  // Capturing starts only here, so the error found below can't come from the cheats above.
  engine::LogCapture log;
  Cheat("GiveFurnitureSkin", {std::string("Rooms:Room1:99")});
  EXPECT_TRUE(log.Has(engine::LogLevel::Error, "wrong ID"));
}

TEST_F(CheatsTest, TellWhyTheyCannotBeDone) {
  std::string told;
  CheatsManager::OnResultNotifyCheatSystem().Add(nullptr, [&](const std::string& s) { told = s; });
  for (const char* cheat : {"GiveNormalGuest", "GiveUniqueGuest", "GiveSpecialGuest",
                            "GiveUnwantedGuest", "GiveManager", "GiveStaff"}) {
    // Cleared before each pair of calls, so a message from the previous cheat can't pass for this
    // one. The first call with id 2 succeeds silently; the same id again is refused, since the
    // guest or worker is there by then.
    told = "";
    Cheat(cheat, {int32_t{2}});
    EXPECT_EQ(told, "");
    Cheat(cheat, {int32_t{2}});
    EXPECT_THAT(told, testing::HasSubstr("2 is unknown, or there already")) << cheat;
  }
  Cheat("GiveFood", {std::string("Nowhere:1")});
  EXPECT_EQ(told, "Food or zone not found");
}

TEST_F(CheatsTest, TheMenuComparesSnapshotsAsTheyWereTouched) {
  AllowSnapshots();
  economy->SetSoftCurrency(1000);
  CheatsManager::MakeSnapshot(TypeSH::demand);
  economy->SetSoftCurrency(3);
  CheatsManager::MakeSnapshot(TypeSH::demand);
  Manager()->OpenCheatsMenu();
  Play(1);
  auto* page =
      engine::FindObject("CheatsPopup(Clone)")->GetInChildren<SnapshotCheatsUISection>(true);
  page->Enable();
  auto rows = page->Owner()->GetAllInChildren<SnapshotUIElement>();
  ASSERT_EQ(rows.size(), 2u);
  // The second row is touched first, and its balance of 3 comes out as val1, with 1000 as val2.
  // The order of the clicks decides, not the order in the list.
  rows[1]->OnClickOption();
  rows[0]->OnClickOption();
  page->OnCopyToClipboardButtonClick();
  EXPECT_THAT(platform->device.clipboard->Text(),
              testing::HasSubstr(R"("val1":"3","val2":"1000")"));
}

TEST_F(CheatsTest, ComeAsText) {
  std::string give =
      R"({"Variables": [], "Methods": [{"classGUID": "2124CD7C-9df4-46c0-991c-3efef30d8097",
    "methodGUID": "C1342D2F-cb8b-4ffa-a863-90be9dab4e1b", "parameters": [{"type": "System.Double", "value": "%%1%%"}]}]})";
  double coins = economy->SoftCurrency();
  // The placeholder %%1%% is still in the text, so the call is turned down and doesn't count as a
  // use. Once 30 stands there, the same code counts one use.
  CheatsManager::RedeemJSONCheats(give, "seeds");
  EXPECT_EQ(CheatsManager::GetCheatUses("seeds"), 0) << "a parameter is missing";
  give.replace(give.find("%%1%%"), 5, "30");
  CheatsManager::RedeemJSONCheats(give, "seeds");
  Play(3);
  EXPECT_EQ(economy->SoftCurrency(), coins + 30);
  EXPECT_EQ(CheatsManager::GetCheatUses("seeds"), 1);
  // Ids that match nothing must simply be passed over; the test only needs the call to return.
  CheatMethodInvoker::Invoke({"nobody", "nothing", {}});
}

TEST_F(CheatsTest, TheMenuIsOnlyForMarkedDevices) {
  EXPECT_FALSE(engine::FindObject("CheatsButton(Clone)"));
  // A mark that holds some other text doesn't open the menu. The game is reopened after each
  // change before the button is looked for.
  platform->preferences.SetText("QA_MENU", "another device");
  Reopen();
  EXPECT_FALSE(engine::FindObject("CheatsButton(Clone)"));
  CheatsManager::SetMarked(true);
  Reopen();
  EXPECT_TRUE(Tap("CheatsButton(Clone)"));
  Play(1);
  EXPECT_TRUE(engine::FindObject("CheatsPopup(Clone)"));
}

TEST_F(CheatsTest, SnapshotsBringTheWholeGameBack) {
  EXPECT_FALSE(CheatsManager::MakeSnapshot(TypeSH::demand));
  AllowSnapshots();
  economy->SetSoftCurrency(1000);
  std::string rich = CheatsManager::MakeSnapshot(TypeSH::demand)->file;
  economy->SetSoftCurrency(3);
  Item("Room2")->SetCurrentSkin(Item("Room2")->Skins()[0]);
  // A day passes, so the check against the snapshot's timestamp below can succeed only if the
  // restore also sets the clock back.
  platform->Manual()->Advance(86400);
  // Three rounds show that a snapshot isn't used up by restoring it: each one ends with 20 coins,
  // and the next must find 1000 again.
  for (int i = 0; i < 3; ++i) {
    ASSERT_TRUE(CheatsManager::RestoreSnapshot(rich));
    FollowRestart();
    EXPECT_EQ(economy->SoftCurrency(), 1000);
    EXPECT_FALSE(Item("Room2")->CurrentSkin());
    EXPECT_LT(
        (framework::NTimeManager::CurrentTime() - CheatsManager::Store()->Find(rich)->Timestamp())
            .TotalSeconds(),
        60)
        << "it is the snapshot's day";
    economy->SetSoftCurrency(20);
  }
  EXPECT_TRUE(CheatsManager::IsRestored());
  // The present is the state from before the first restore, so 3 coins come back and not the 20
  // spent while restored. It isn't listed as a snapshot either: the store still holds one.
  CheatsManager::RestorePresent();
  FollowRestart();
  EXPECT_EQ(economy->SoftCurrency(), 3);
  EXPECT_TRUE(Item("Room2")->CurrentSkin());
  EXPECT_FALSE(CheatsManager::IsRestored());
  EXPECT_EQ(CheatsManager::Store()->All().size(), 1u);

  // The file is overwritten with text that can't be parsed. The restore must refuse it and leave
  // the running game's 3 coins alone.
  platform->files.Write("SnapShots/" + rich + ".txt", "[{\"broken");
  EXPECT_FALSE(CheatsManager::RestoreSnapshot(rich));
  Play(0.1);
  EXPECT_EQ(economy->SoftCurrency(), 3) << "nothing but a save replaces a save";
}

TEST_F(CheatsTest, OldSnapshotsMakeRoom) {
  AllowSnapshots();
  SnapShotDB::SetMaxSnapShots(2);
  std::vector<std::string> files;
  for (int i = 0; i < 3; ++i) {
    files.push_back(CheatsManager::MakeSnapshot(TypeSH::time)->file);
    // Marked right after it is made, while the store is still below its limit of 2, so it can't be
    // dropped before the mark is set.
    if (i == 0) CheatsManager::Store()->Find(files[0])->important = true;
  }
  files.push_back(CheatsManager::MakeSnapshot(TypeSH::time)->file);
  EXPECT_TRUE(CheatsManager::Store()->Find(files[0])) << "important";
  // Snapshots form a chain and only its head may be dropped. Here the head is files[0], which is
  // important, so all four stay despite the limit of 2. Once it is removed by hand, files[1] heads
  // the chain and goes when the next one is made.
  EXPECT_EQ(CheatsManager::Store()->All().size(), 4u) << "nothing that may go heads a chain";
  CheatsManager::RemoveSnapshot(files[0]);
  CheatsManager::MakeSnapshot(TypeSH::time);
  EXPECT_FALSE(CheatsManager::Store()->Find(files[1]));
  EXPECT_EQ(CheatsManager::Store()->Find(files[2])->prevFile, "");
}

TEST(Csv, IsReadAsTyped) {
  // Inside quotes a comma belongs to the cell, and a doubled quote stands for one.
  EXPECT_THAT(CsvReader::Parse("a,\"b,\"\"c\"\"\",d"), Rows({{"a", "b,\"c\"", "d"}}));
  // An empty line gives no row, spaces before a cell are dropped, and \r\n ends a row as \n does.
  EXPECT_THAT(CsvReader::Parse("a\n\n  b,c\r\nd"), Rows({{"a"}, {"b", "c"}, {"d"}}));
  EXPECT_THAT(CsvReader::Parse("a,"), Rows({{"a", ""}}));
  // A newline at the very end of the text doesn't end a row: after a comma it stays in the last
  // cell, and behind a lone cell it leaves no rows.
  EXPECT_THAT(CsvReader::Parse("a,b\n"), Rows({{"a", "b\n"}}));
  EXPECT_THAT(CsvReader::Parse("a\n"), Rows());
  EXPECT_THAT(CsvReader::Parse(""), Rows());
  std::string clean;
  // The values come back trimmed one by one, and clean receives them joined again by bare commas.
  // Text of spaces alone gives no list.
  EXPECT_THAT(*CheatsManager::CleanParameters(" 5 , abc ,x ", clean), ElementsAre("5", "abc", "x"));
  EXPECT_EQ(clean, "5,abc,x");
  EXPECT_FALSE(CheatsManager::CleanParameters("  ", clean));
}

}  // namespace
}  // namespace devtools
