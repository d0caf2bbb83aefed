// What a player sees on every phone and in every language: nothing is cut off, nothing covers a
// neighbour.
#include "ScreenGame.h"
#include "engine/ui/Label.h"
#include "framework/Localization.h"

namespace screens {
namespace {

// A screen size in pixels and a language code; every test here runs once for each such pair.
struct Look {
  int width, height;
  const char* language;
};

class FitTest : public ScreenGame, public testing::WithParamInterface<Look> {
 protected:
  // The base constructor has run before the size and language change, so a second is played to let
  // the layout follow. The large sums make the labels of coins and gems long.
  FitTest() {
    engine::Screen::SetSize(GetParam().width, GetParam().height);
    framework::Localization::Instance()->SelectLanguage(GetParam().language);
    economy->SetSoftCurrency(987650);
    economy->SetHardCurrency(12340);
    Play(1);
  }
  // Turns two opposite corners into screen pixels, so that objects under different parents can be
  // compared with each other and with the screen.
  static engine::Rect AreaOf(SceneObject* object) {
    auto corners = object->Rect()->WorldCorners();
    engine::Vec3 low = engine::Camera::Main()->WorldToScreen(corners[0]);
    engine::Vec3 high = engine::Camera::Main()->WorldToScreen(corners[2]);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  static void ExpectTextsFit(SceneObject* root) {
    for (auto* label : root->GetAllInChildren<engine::Label>()) {
      EXPECT_FALSE(label->Layout().Overflows())
          << label->Owner()->Parent()->Name() << ": " << label->Text();
    }
  }
  static void ExpectOnScreen(const engine::Rect& area, const std::string& name) {
    // One pixel of slack on each side allows for rounding: on a width of 540 a right edge at 540.6
    // passes and one at 541.5 fails.
    EXPECT_GE(area.x, -1) << name;
    EXPECT_GE(area.y, -1) << name;
    EXPECT_LE(area.Right(), static_cast<float>(GetParam().width) + 1) << name;
    EXPECT_LE(area.Top(), static_cast<float>(GetParam().height) + 1) << name;
  }
};

TEST_P(FitTest, HomeScreen) {
  ExpectTextsFit(hud);
  std::vector<std::pair<std::string, engine::Rect>> areas;
  for (const char* name : {"Level", "Coins", "Gems", "Furniture", "Invite", "Tips"}) {
    engine::Rect area = AreaOf(hud->Find(std::string("Safe/") + name));
    ExpectOnScreen(area, name);
    for (const auto& [other, place] : areas) {
      // Two areas are apart if one begins where the other ends or beyond, in either direction.
      // Touching is allowed: one may end at 100 and the next begin at 100.
      bool apart = area.x >= place.Right() || place.x >= area.Right() || area.y >= place.Top() ||
                   place.y >= area.Top();
      EXPECT_TRUE(apart) << name << " covers " << other;
    }
    // Added after the comparison, so an area is never compared with itself and each pair is
    // checked once.
    areas.emplace_back(name, area);
  }
}

TEST_P(FitTest, PopUps) {
  // Enough reputation to bring up the level-up screen, which is claimed and given time to go
  // before Tips is tapped.
  economy->SetReputation(60);
  Play(1);
  SceneObject* levelUp = engine::FindObject("LevelUpScreen");
  ASSERT_TRUE(levelUp);
  ExpectTextsFit(levelUp);
  ExpectOnScreen(AreaOf(levelUp->Find("Panel")), "Panel");
  ExpectOnScreen(AreaOf(levelUp->Find("Shade/Cheer/Star")), "Star");
  Tap("Claim");
  Play(4);
  Tap("Tips");
  Play(1);
  SceneObject* tips = engine::FindObject("CollectedTipsScreen");
  ASSERT_TRUE(tips);
  ExpectTextsFit(tips);
  ExpectOnScreen(AreaOf(tips->Find("Panel")), "Panel");
}

// Width to height runs from 0.45 for the tall phone over 0.5625 to 0.75 for the widest, so both
// narrow and broad layouts are tried. Seven looks and two tests make 14 runs.
INSTANTIATE_TEST_SUITE_P(Looks, FitTest,
                         testing::Values(Look{540, 960, "en"}, Look{540, 960, "de"},
                                         Look{540, 960, "ja"}, Look{1080, 2400, "en"},
                                         Look{1080, 2400, "de"}, Look{1080, 2400, "ja"},
                                         Look{1536, 2048, "de"}));

}  // namespace
}  // namespace screens
