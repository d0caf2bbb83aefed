// What a player sees first on every phone and in every language: nothing is cut off, nothing covers
// a neighbour.
#include "ScreenGame.h"
#include "narrative/dialogue/NarrativeAssets.h"
#include "sim/guide/TodoGuideSystem.h"

namespace screens {
namespace {

class HomeScreenTest : public ScreenGame, public testing::WithParamInterface<Look> {
 protected:
  // The look is set before anything is measured, and the large balances make the counters wide.
  HomeScreenTest() {
    SetLook(GetParam());
    economy->SetSoftCurrency(987650);
    economy->SetHardCurrency(12340);
    Play(1);
  }
};

TEST_P(HomeScreenTest, Fits) {
  // 60 points reach level 3, so the buttons under FromLevel2 and FromLevel3 have their turn too.
  // The pop-ups that a new level brings are closed before the HUD is measured.
  economy->AddCurrency(60, inn::CurrencyType::Reputation);
  Play(1);
  navigation->CloseAll();
  Play(1);
  ExpectTextsFit(hud);
  std::vector<std::pair<std::string, engine::Rect>> areas;
  for (const char* name : {"Level", "Coins", "Gems", "Invite", "Right/TipJars/Tips",
                           "CatalogButtons/Furniture", "CatalogButtons/FromLevel2/Food",
                           "CatalogButtons/FromLevel2/Staff", "CatalogButtons/FromLevel3/Guests",
                           "ZoneArrows/Arrows/GoUp", "ZoneArrows/Arrows/GoRight"}) {
    SceneObject* object = hud->Find(std::string("Safe/") + name);
    ExpectOnScreen(object);
    engine::Rect area = AreaOf(object);
    // Compares the area with those before it, so each pair is tested once and an area never meets
    // itself.
    for (const auto& [other, place] : areas) {
      // Two areas are apart if one ends before the other begins on either axis. Touching is
      // allowed: one that ends at x = 100 and one that starts there don't overlap.
      bool apart = area.x >= place.Right() || place.x >= area.Right() || area.y >= place.Top() ||
                   place.y >= area.Top();
      EXPECT_TRUE(apart) << name << " covers " << other;
    }
    areas.emplace_back(name, area);
  }
}

// Each task of the guide, and each line that somebody says.
TEST_P(HomeScreenTest, GoalsAndLines) {
  auto* guide = sim::TodoGuideSystem::Instance();
  Tap("GuideWidget");
  Play(1);
  // Claims each task before the next is loaded, until there is no current task. Both the full
  // screen and the small widget must hold its text.
  for (; guide->CurrentTask(); guide->LoadNextTask()) {
    ExpectFits("TodoGuideScreen");
    ExpectTextsFit(engine::FindObject("GuideWidget"));
    guide->CurrentTask()->Claim();
  }
  auto* dialog = narrative::NarrativeAssets::GetSayDialogue("BWSayDialog");
  for (const std::string& key : framework::Localization::GetKeys()) {
    // The other keys aren't spoken in this dialog, so their length doesn't matter here.
    if (!key.starts_with("TUTORIAL_")) continue;
    dialog->Say(framework::Localization::Get(key), true, false, true, true, false, nullptr, {});
    Play(0.1);
    EXPECT_FALSE(dialog->StoryText()->Layout().Overflows()) << key;
  }
  dialog->Say("", true, true, true, true, false, nullptr, {});
  Play(0.6);
  // The lines were tested for overflow alone; here the box around the text must lie on the screen.
  ExpectOnScreen(dialog->StoryText()->Owner()->Parent());
}

INSTANTIATE_TEST_SUITE_P(Looks, HomeScreenTest,
                         testing::Values(Look{540, 960, "en"}, Look{540, 960, "de"},
                                         Look{540, 960, "ja"}, Look{1080, 2400, "en"},
                                         Look{1080, 2400, "de"}, Look{1080, 2400, "ja"},
                                         Look{1536, 2048, "de"}),
                         LookName);

}  // namespace
}  // namespace screens
