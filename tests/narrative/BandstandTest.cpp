// The game's own narrative scene, as its player sees it.
#include "narrative/dialogue/NarrativeAssets.h"
#include "narrative/scenes/NActivityController.h"
#include "narrative/scenes/NSceneManager.h"
#include "screens/ScreenGame.h"

namespace narrative {
namespace {

using engine::SceneObject;

class BandstandTest : public screens::ScreenGame {
 protected:
  static SceneObject* Home() { return engine::FindObject("InviteButton"); }
  // Tests one point, strictly inside a view of 540 by 960. A figure whose position passes may
  // still be cut off at the side.
  static bool Sees(const engine::Vec3& place) {
    engine::Vec3 point = engine::Camera::Main()->WorldToScreen(place);
    return point.x > 0 && point.x < 540 && point.y > 0 && point.y < 960;
  }
};

TEST_F(BandstandTest, TakesThePlayerInAndBack) {
  // Taken before the scene opens, because the last check wants the camera back within 0.001 of
  // this place.
  engine::Vec3 before = engine::Camera::Main()->Owner()->Position();
  NSceneManager::ChangeToScene(1);
  Play(1);
  EXPECT_FALSE(Home()) << "the home screen makes way";
  for (const char* visitor : {"Wilma(Clone)", "Rocco(Clone)", "Day(Clone)"}) {
    SceneObject* there = engine::FindObject(visitor);
    ASSERT_TRUE(there) << visitor;
    EXPECT_TRUE(Sees(there->Position())) << visitor;
  }
  // Aims one unit above the visitor's position. The tap wants screen coordinates, so the point
  // goes through the camera first.
  engine::Vec3 wilma = engine::FindObject("Wilma(Clone)")->Position() + engine::Vec3(0, 1);
  engine::Pointer::Tap(engine::Camera::Main()->WorldToScreen(wilma).XY());
  Play(1);
  ASSERT_TRUE(engine::FindObject("Everywhere"));

  // In the middle of a line.
  ASSERT_TRUE(Tap("BackToInn"));
  Play(1.5);
  EXPECT_TRUE(Home());
  EXPECT_FALSE(engine::FindObject("Everywhere")) << "nobody goes on speaking";
  EXPECT_FALSE(engine::FindFirst<NActivityController>());
  EXPECT_LT(engine::Distance(engine::Camera::Main()->Owner()->Position(), before), 0.001f);
}

TEST_F(BandstandTest, ChangesWithTheHour) {
  platform->Manual()->SetUtcNow({2026, 6, 1, 12, 58});
  NSceneManager::ChangeToScene(1);
  Play(1);
  // Held so that later checks can tell this controller from the one that replaces it.
  engine::Ref<NSceneController> first = NSceneManager::CurrentScene();
  engine::Vec3 wilma = engine::FindObject("Wilma(Clone)")->Position() + engine::Vec3(0, 1);
  engine::Pointer::Tap(engine::Camera::Main()->WorldToScreen(wilma).XY());
  Play(1);
  ASSERT_TRUE(engine::FindObject("Everywhere"));
  // The clock jumps while Wilma's line is still open. The scene must outlast the next four
  // seconds, and changes only once she has been heard out.
  platform->Manual()->Advance(engine::TimeSpan(0, 8, 0, 0));
  Play(4);
  EXPECT_EQ(NSceneManager::CurrentScene(), first) << "she hasn't finished";
  // Taps through the talk until the controller is replaced. At 60 rounds of half a second it gives
  // up after 30 seconds of play instead of hanging.
  for (int i = 0; i < 60 && NSceneManager::CurrentScene() == first.Get(); ++i) {
    engine::Pointer::Tap({270, 300});
    Play(0.5);
  }
  EXPECT_NE(NSceneManager::CurrentScene(), first.Get());
  // A missing scene would also differ from the first one, so this asks that another has really
  // come.
  EXPECT_TRUE(NSceneManager::CurrentScene());
}

// The lessons go on in the inn only.
TEST_F(BandstandTest, IsLeftInPeaceByLessons) {
  using screens::TutorialManager;
  using State = screens::TutorialBlockStateType;
  TutorialManager::SetState(screens::TutorialKeys::HireManager, State::Finished, false);
  economy->SetSoftCurrency(0);
  run->Quit();
  StartAgain();
  for (auto load = run->scenes.Load(1); !load->IsDone();) Frame();
  // The restart brings a new economy, so the pointer must be fetched again before it is used.
  economy = inn::EconomyManager::Instance();
  Meet();
  Play(1);
  NSceneManager::ChangeToScene(1);
  Play(1);
  // The money arrives while the scene is open. Nothing may speak or pop up for five seconds; the
  // lesson waits for the way home.
  economy->SetSoftCurrency(5000);
  Play(5);
  EXPECT_FALSE(engine::FindObject("Everywhere"));
  EXPECT_FALSE(navigation->IsAnyPopupOpen());

  engine::Input::Feed({.kind = engine::WindowEvent::Kind::KeyDown, .key = engine::Key::Back});
  Play(2);
  EXPECT_TRUE(Home()) << "the back key leads home";
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_TRUE(engine::FindObject("Everywhere")) << "the lesson begins";
}

TEST_F(BandstandTest, SaysWhatFits) {
  auto* dialog = NarrativeAssets::GetSayDialogue("BWSayDialog");
  // Counts across all four languages. The check at the end keeps the test from passing when the
  // key filter matches next to nothing.
  int lines = 0;
  for (const char* language : {"en", "es", "de", "ja"}) {
    SetLook({540, 960, language});
    for (const std::string& key : framework::Localization::GetKeys()) {
      bool isSaid = key == "BANDSTAND_ASK" || key.ends_with("_HELLO") || key.ends_with("_BYE") ||
                    key.starts_with("ROCCO_") || key.starts_with("FERN_") ||
                    key.starts_with("RAGNA_") || key.starts_with("MARVELLO_") ||
                    key.starts_with("DANCE_");
      if (!isSaid) continue;
      ++lines;
      dialog->Say(framework::Localization::Get(key), true, false, true, true, false, nullptr, {});
      // The dialog gets a moment to take in the text before its layout is measured.
      Play(0.1);
      EXPECT_FALSE(dialog->StoryText()->Layout().Overflows()) << language << " " << key;
    }
  }
  EXPECT_GT(lines, 80);
}

}  // namespace
}  // namespace narrative
