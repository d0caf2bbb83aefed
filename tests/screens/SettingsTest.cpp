/*
 * Drives the settings screen by taps and compares what it shows with what is stored. The fixture
 * opens the screen and flips its switches; the tests then restart the game to see that switches
 * and language were kept. A second suite runs the same steps once per screen size and language to
 * check that texts and panels fit.
 */
#include "ScreenGame.h"
#include "engine/platform/LocalDevice.h"
#include "screens/settings/CreditsConfig.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace screens {
namespace {

using framework::Localization;

class SettingsTest : public ScreenGame {
 protected:
  // Taps Settings just when the screen isn't there yet, so it can be called again while the screen
  // is open. An empty `entry` stops there.
  void Open(const std::string& entry = "") {
    if (!engine::FindObject("SettingsScreen(Clone)")) Tap("Settings");
    Play(1);
    if (entry.empty()) return;
    Tap(entry);
    Play(1);
  }
  // A key that was never saved gives -1, so a check for 0 can't pass merely because nothing was
  // written.
  static float Stored(const char* key) {
    return engine::Platform::Current().preferences.GetFloat(key, -1);
  }
  static bool IsOn(const char* row) {
    return engine::FindObject(row)->Find("Switch/On")->IsActive();
  }
  // Returns the state after the tap: false means that the switch went from on to off.
  bool Flip(const char* row) {
    engine::Pointer::Tap(PointOf(engine::FindObject(row)->Find("Switch")));
    Play(0.5);
    return IsOn(row);
  }
};

TEST_F(SettingsTest, SwitchesStay) {
  Open();
  for (const char* row : {"Music", "Sounds", "Reminders"}) {
    EXPECT_TRUE(IsOn(row)) << row;
    EXPECT_FALSE(Flip(row)) << row;
  }
  EXPECT_EQ(Stored("MUSIC"), 0);
  Reopen();
  Open();
  for (const char* row : {"Music", "Sounds", "Reminders"}) EXPECT_FALSE(IsOn(row)) << row;
  EXPECT_TRUE(Flip("Music"));
  EXPECT_EQ(Stored("MUSIC"), 1);
}

TEST_F(SettingsTest, LanguageChangesAtOnceAndStays) {
  Open("Language");
  Tap("German");
  Play(0.2);
  EXPECT_TRUE(engine::FindObject("German")->Find("Selected")->IsActive());
  EXPECT_FALSE(engine::FindObject("English")->Find("Selected")->IsActive());
  EXPECT_EQ(TextOf("LanguageScreen(Clone)/Panel/Title/Text"), "Sprache");
  Reopen();
  EXPECT_EQ(Localization::Instance()->SelectedLanguageCode(), "de");
}

TEST_F(SettingsTest, CreditsColourAndSpaceTheirSections) {
  auto* credits = engine::Assets::Load<CreditsConfig>("Credits");
  std::string text = credits->GetCredits(2, 1, 1, 1, 1);
  EXPECT_TRUE(text.starts_with("\n\n<color=#BB5838FF>Burrowell</color>\n<color=#5B3826FF>"));
  EXPECT_TRUE(text.ends_with("</color>\n\n\n"));
}

class SettingsFitTest : public SettingsTest, public testing::WithParamInterface<Look> {};

TEST_P(SettingsFitTest, EveryScreen) {
  SetLook(GetParam());
  Play(0.2);
  Open();
  ExpectFits("SettingsScreen(Clone)");
  for (const auto& [entry, screen] : {std::pair("Language", "LanguageScreen(Clone)"),
                                      {"Credits", "CreditsScreen(Clone)"},
                                      {"Statistics", "StatsScreen"}}) {
    Open(entry);
    ExpectFits(screen);
    // Closing an entry must leave the settings screen standing; the next round's Open then goes
    // straight to its entry.
    engine::Pointer::Tap(PointOf(engine::FindObject(screen)->Find("Panel/Close")));
    Play(1);
    EXPECT_TRUE(engine::FindObject("SettingsScreen(Clone)")) << entry;
  }
}

INSTANTIATE_TEST_SUITE_P(Looks, SettingsFitTest,
                         testing::Values(Look{540, 960, "es"}, Look{540, 960, "de"},
                                         Look{1080, 2400, "ja"}, Look{1536, 2048, "en"}),
                         LookName);

}  // namespace
}  // namespace screens
