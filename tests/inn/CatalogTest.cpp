/*
 * Checks furniture, guests, progress, dated events and visitor conditions against small
 * definitions written as JSON in the tests, apart from the game's own content. The fixture's
 * constructor authors a save, a sofa and a cook; Sofa() and Cook() load and initialize them, which
 * is when a saved record is read, so a record placed with Store() must come first. Tests of a
 * restart call StartAgain() and then load their objects anew.
 */
#include <gmock/gmock.h>

#include "engine/core/Json.h"
#include "framework/AuthoredGame.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "inn/Simulation.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "inn/economy/ProgressionData.h"
#include "inn/records/DatedEvent.h"

namespace inn {
namespace {

using engine::DateTime;
using engine::LogCapture;
using engine::LogLevel;
using framework::SaveManager;
using testing::ElementsAre;

constexpr const char* kSave = R"({"$type": "SaveController", "collections": [
  {"name": "FurnitureCurrentSkin", "variables": [
    {"id": "11111111-1111-1111-1111-111111111111", "name": "Sofa", "type": "String"}]},
  {"name": "CharactersProgress", "variables": [
    {"id": "22222222-2222-2222-2222-222222222222", "name": "Cook", "type": "String"}]}]})";

class Catalog : public framework::AuthoredGame, public engine::Tracked {
 protected:
  Catalog() {
    Author("SaveManager/CollectionsNew", kSave);
    Author("Skins", R"({"$each": {"$type": "FurnitureSkinData", "purchaseData": "5 gems"},
      "$assets": {"Red": {}, "Blue": {}, "Green": {}, "Gold": {}}})");
    Author("Sofa", R"({"$type": "FurnitureData", "requiredSkinsToLevelUp": [2, 4],
      "useOverrides": true, "skinsPrices": [10, 20],
      "skins": ["Skins/Red", "Skins/Blue", "Skins/Green", "Skins/Gold"]})");
    Author("Cook", R"({"$type": "NormalGuestData",
      "generalGuestEffect": {"effect": "TipsMultiplier", "amount": 2},
      "regularGuestEffect": {"effect": "ExtraIncome", "amount": 3},
      "upgradeData": {"progression": [0, 10, 30],
        "progressionData": [{"skillData": {"duration": 30, "coolDown": 90}}, {}, {}]}})");
  }

  FurnitureData* Sofa() {
    auto* sofa = engine::Assets::Load<FurnitureData>("Sofa");
    sofa->Initialize(nullptr);
    return sofa;
  }
  NormalGuestData* Cook() {
    auto* cook = engine::Assets::Load<NormalGuestData>("Cook");
    cook->Initialize();
    return cook;
  }
  void Store(const char* variable, const std::string& text) {
    SaveManager::SetPersistentVariable(variable, text);
  }

  LogCapture log;
};

TEST_F(Catalog, FurnitureRisesWithAnUnbrokenRunOfOwnedSkins) {
  FurnitureData* sofa = Sofa();
  EXPECT_EQ(sofa->CurrentSkin(), nullptr);
  // The sofa lists two prices for four skins: the fourth costs 20, the last price listed, instead
  // of the 5 in its definition, while the currency stays hard.
  EXPECT_EQ(sofa->Skins()[3]->PurchaseData().Price(), 20);
  EXPECT_EQ(sofa->Skins()[3]->PurchaseData().CurrencyType(), CurrencyType::HardCurrency);

  int levels = 0;
  sofa->LevelChanged.Add(this, [&](FurnitureData*) { ++levels; });
  auto* definition = engine::Assets::Load<FurnitureSkinData>("Skins/Red");
  // Red is passed as the shared definition, yet the sofa takes its own copy as the current skin
  // and the definition stays locked.
  sofa->SetCurrentSkin(definition);
  EXPECT_EQ(sofa->CurrentSkin(), sofa->Skins()[0]);
  EXPECT_FALSE(definition->UnlockData().IsUnlocked());
  // Levels need 2 and 4 skins counted from the first without a gap. Red and Gold make a run of
  // one, so level 0; Blue makes it two, level 1; Green closes the gap and makes it four, level 2,
  // where the target stays at the last entry.
  sofa->SetCurrentSkin(sofa->Skins()[3]);
  EXPECT_EQ(sofa->CurrentLevel(), 0);
  sofa->SetCurrentSkin(sofa->Skins()[1]);
  EXPECT_EQ(sofa->CurrentLevel(), 1);
  EXPECT_EQ(sofa->NextLevelTarget(), 4);
  sofa->SetCurrentSkin(sofa->Skins()[2]);
  EXPECT_EQ(sofa->CurrentLevel(), 2);
  EXPECT_EQ(sofa->NextLevelTarget(), 4);
  EXPECT_EQ(levels, 2);
  int used = 0;
  for (const auto& skin : sofa->Skins()) used += skin->UseData().IsInUse();
  EXPECT_EQ(used, 1);
}

TEST_F(Catalog, SavedSkinIsFoundButNeverGuessedIntoTheHandsOfThePlayer) {
  // A saved name with a stray space still finds Green, but one that merely contains the word finds
  // nothing, and the sofa then has no skin.
  for (auto [id, expected] :
       {std::pair{"Green", "Green"}, {"Gr een", "Green"}, {"OldGreen2", ""}}) {
    StartAgain();
    Store("FurnitureCurrentSkin:Sofa", id);
    FurnitureData* sofa = Sofa();
    EXPECT_EQ(sofa->CurrentSkin() ? sofa->CurrentSkin()->Name() : "", expected) << id;
  }
}

TEST_F(Catalog, CharactersKeepTheirRecord) {
  NormalGuestData* cook = Cook();
  EXPECT_EQ(SaveManager::GetPersistentVariable<std::string>("CharactersProgress:Cook"), "");
  // 12 is past the threshold of 10, so one upgrade is due. It raises the level and leaves the
  // progress at 12 instead of subtracting the 10.
  cook->UpgradeData().SetCurrentProgress(12);
  cook->UpgradeData().Upgrade();
  cook->SetUsing(true, true);
  cook->SetLastTimeSkillFinished(DateTime(2026, 1, 1));
  run->Quit();
  StartAgain();
  // Pins the stored format: the order of the fields, and 12.0 for the progress beside 1 for the
  // level.
  EXPECT_THAT(SaveManager::GetPersistentVariable<std::string>("CharactersProgress:Cook"),
              testing::StartsWith(R"({"CurrentLevel":1,"CurrentProgress":12.0,"IsInUse":true,)"
                                  R"("SkillProgress":{"LastTimeSkillStarted":)"));
  cook = Cook();
  EXPECT_EQ(cook->UpgradeData().CurrentLevel(), 1);
  EXPECT_EQ(cook->UpgradeData().CurrentProgress(), 12);
  EXPECT_TRUE(cook->UseData().IsInUse());
}

TEST_F(Catalog, DamagedRecordCountsAsNoneAndStaysUntilTheNextChange) {
  Store("CharactersProgress:Cook", R"({"CurrentLevel":)");
  NormalGuestData* cook = Cook();
  EXPECT_TRUE(log.Has(LogLevel::Error, "damaged"));
  EXPECT_EQ(cook->UpgradeData().CurrentLevel(), 0);
  // Loading leaves the broken text in place; the next change of progress overwrites it with a
  // record counted from zero.
  EXPECT_EQ(SaveManager::GetPersistentVariable<std::string>("CharactersProgress:Cook"),
            R"({"CurrentLevel":)");
  cook->TestIncreaseProgress();
  EXPECT_THAT(SaveManager::GetPersistentVariable<std::string>("CharactersProgress:Cook"),
              testing::StartsWith(R"({"CurrentLevel":0,"CurrentProgress":1.0,)"));
}

TEST_F(Catalog, SkillsGoOnCyclingWhileTheGameIsClosed) {
  // 30 s of work after 90 s of rest; the share of the rest that is over when the game opens.
  struct Case {
    double secondsAway;
    float least, most;
  };
  // One cycle lasts 120 s. After 45 s half of the 90 s of rest is over, and 50 whole cycles more
  // change nothing, as 6045 = 50 * 120 + 45. At 100 s the rest has been over for 10 s, and a range
  // is accepted there.
  for (Case c : {Case{45, 0.5f, 0.5f}, {120 * 50 + 45, 0.5f, 0.5f}, {100, 0.1f, 0.7f}}) {
    StartAgain();
    Store("CharactersProgress:Cook", "");
    NormalGuestData* cook = Cook();
    cook->SetUsing(true, true);
    cook->SetSkillStatus(SkillProgress::SkillStatus::Executing);
    cook->SetLastTimeSkillFinished(platform->clock->UtcNow());
    run->Quit();
    platform->Manual()->Advance(c.secondsAway);
    StartAgain();
    cook = Cook();
    EXPECT_EQ(cook->GetSkillStatus(), SkillProgress::SkillStatus::Cooling);
    EXPECT_GE(cook->SkillCooldownRemaining(), c.least - 1e-4f);
    EXPECT_LE(cook->SkillCooldownRemaining(), c.most + 1e-4f);
  }
}

TEST_F(Catalog, RegularGuestsHaveASecondEffect) {
  NormalGuestData* cook = Cook();
  EXPECT_EQ(cook->GetEffectValue(GuestEffectType::TipsMultiplier), 2);
  EXPECT_EQ(cook->GetEffectValue(GuestEffectType::ExtraIncome), 0);
  cook->UpgradeData().SetCurrentLevel(2);
  EXPECT_EQ(cook->GetEffectValue(GuestEffectType::ExtraIncome), 3);
  EXPECT_EQ(cook->GetCurrentEffects().size(), 2u);
}

TEST_F(Catalog, UpgradesWaitForTheirOwner) {
  UpgradeData& upgrade = Cook()->UpgradeData();
  std::string heard;
  upgrade.UpgradeUnlocked.Add(this, [&](UpgradeData&) { heard += "u"; });
  upgrade.LevelUpdated.Add(this, [&](UpgradeData&) { heard += "l"; });
  upgrade.Maxed.Add(this, [&](UpgradeData&) { heard += "m"; });
  // 9 falls short of the threshold of 10. The three values that reach it raise the event twice,
  // and none of them changes the level, which waits for Upgrade().
  for (double progress : {9, 10, 10, 11}) upgrade.SetCurrentProgress(progress);
  EXPECT_TRUE(upgrade.HasUpgradeAvailable());
  EXPECT_TRUE(upgrade.GetNextLevelData().IsNew);
  upgrade.Upgrade();
  EXPECT_FALSE(upgrade.HasUpgradeAvailable());
  // Upgrade() does not ask whether an upgrade is due: 11 is short of 30, yet this second call
  // reaches the last level and adds "l" and "m".
  upgrade.Upgrade();
  upgrade.SetCurrentProgress(31);
  EXPECT_EQ(heard, "uullmu");
}

TEST_F(Catalog, InnLevelRisesStepByStep) {
  auto level = engine::json::FromFields<ProgressionData>(
      R"({"_progression":[0,100,250,500],"_autoUpgrade":true})");
  std::string heard;
  level->ProgressChanged.Add(this, [&](ProgressionData&) { heard += "p"; });
  level->LevelUpdated.Add(this,
                          [&](ProgressionData& p) { heard += std::to_string(p.CurrentLevel()); });
  level->Maxed.Add(this, [&](ProgressionData&) { heard += "m"; });
  // With automatic upgrades one call may climb several levels and reports each in turn. 99 gives
  // "p", 260 passes 100 and 250 for "p1p2", the repeated 260 gives nothing, 600 gives "p3m", and
  // 20 gives "p" without lowering the level.
  for (double progress : {99, 260, 260, 600, 20}) level->SetCurrentProgress(progress);
  EXPECT_EQ(heard, "pp1p2p3mp");
  EXPECT_EQ(level->CurrentLevel(), 3);
  heard.clear();
  // Initialize() sets the level from the progress in silence: 260 lies between 250 and 500, hence
  // level 2.
  level->Initialize(260);
  EXPECT_EQ(level->CurrentLevel(), 2);
  EXPECT_EQ(heard, "");
}

TEST_F(Catalog, DatedEventsCrossTheTurnOfTheYear) {
  Author("Feast", R"({"$type": "DatedEvent",
    "startingDate": {"day": 20, "month": 12, "useSpecificMonth": true},
    "endingDate": {"day": 31, "month": 2, "useSpecificMonth": true}})");
  auto* feast = engine::Assets::Load<DatedEvent>("Feast");
  framework::NTimeManager::OverwriteCurrentTime(DateTime(2027, 1, 2));
  EXPECT_TRUE(feast->IsEventActive());
  EXPECT_EQ(feast->StartingDate(), DateTime(2026, 12, 20));
  // The dates were worked out for the feast that began in 2026 and are dropped before the clock
  // moves on to the next one.
  feast->InvalidateDates();
  framework::NTimeManager::OverwriteCurrentTime(DateTime(2027, 12, 25));
  EXPECT_TRUE(feast->IsEventActive());
  EXPECT_EQ(feast->EndingDate(), DateTime(2028, 2, 28));
  framework::NTimeManager::OverwriteCurrentTime(engine::TimeSpan());
}

// A room as the visitors see it.
class Room : public engine::Component, public IRoom {
 public:
  bool IsAvailable() const override { return open; }
  int GetCurrentUsedCount() const override { return guests; }
  bool HasGuestInFirstSpot() const override { return guests > 0; }
  int CurrentCurrencies() const override { return coins; }
  bool open = true;
  int guests = 0;
  int coins = 0;
};

TEST_F(Catalog, VisitorsComeWhenTheRoomsTemptThem) {
  auto* first = (new engine::SceneObject("Room01"))->Add<Room>();
  auto* second = (new engine::SceneObject("Room02"))->Add<Room>();
  // The second room is empty but closed, so once the first has a guest, it does not bring the
  // snail by itself.
  second->open = false;
  EXPECT_TRUE(SlowSnailSpawnCondition().ShouldSpawn());
  EXPECT_FALSE(NudeSpawnCondition().ShouldSpawn());
  first->guests = 1;
  EXPECT_FALSE(SlowSnailSpawnCondition().ShouldSpawn());
  EXPECT_TRUE(NudeSpawnCondition().ShouldSpawn());
  first->coins = 1;
  second->coins = 2;
  EXPECT_FALSE(ThiefSpawnCondition().ShouldSpawn());
  // One more coin in the closed room is what tips the thief, so its coins count too. The sum goes
  // from 3 to 4.
  second->coins = 3;
  EXPECT_TRUE(ThiefSpawnCondition().ShouldSpawn());
}

}  // namespace
}  // namespace inn
