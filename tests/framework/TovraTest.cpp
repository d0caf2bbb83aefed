/*
 * Checks that Tovra initialises the managers in its slots and finds one that was not set, and how
 * TovraVersion reads, compares and counts up versions. The two tool types count their Init calls,
 * which is how the test sees who was initialised and how often.
 */
#include "framework/tools/Tovra.h"

#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/platform/Log.h"
#include "framework/start/TovraVersion.h"
#include "framework/tools/TovraManager.h"

namespace framework {
namespace {

class Tool : public TovraToolManager {
 public:
  void Init() override { ++inits; }
  int inits = 0;
};
class OtherTool : public Tool {};
ENGINE_TYPE(Tool) {
  type.Base<TovraToolManager>();
}
ENGINE_TYPE(OtherTool) {
  type.Base<TovraToolManager>();
}

class Root : public engine::TestGame {};

TEST_F(Root, InitialisesItsToolsAndFindsThePopUps) {
  auto* popUps = (new engine::SceneObject("PopUps"))->Add<Tool>();
  auto* cheats = (new engine::SceneObject("Cheats"))->Add<OtherTool>();
  auto* root = (new engine::SceneObject("Tovra"))->Add<Tovra>();
  root->cheatsManager = cheats;
  // One manager in two slots is initialised twice. The pop-up slot stays empty, so that PopUp has
  // to search for popUps and store it.
  root->adsManager = cheats;
  engine::LogCapture log;
  Frame();
  EXPECT_TRUE(log.Has(engine::LogLevel::Warning, "PopupNavigationController not set"));
  EXPECT_EQ(popUps->inits, 0);
  EXPECT_EQ(cheats->inits, 2);
  EXPECT_EQ(Tovra::PopUp<Tool>(), popUps);
  EXPECT_EQ(root->popUpManager, popUps);
  EXPECT_EQ(Tovra::AudioManager<Tool>(), nullptr);

  (new engine::SceneObject("Manager"))->Add<TovraManager>();
  EXPECT_EQ(cheats->inits, 3);
  EXPECT_EQ(TovraManager::GetManager<OtherTool>(), cheats);
}

TEST(Version, ReadsAndCompares) {
  EXPECT_EQ(TovraVersion("ver1.2").ToText(), "1.2.0.0");
  EXPECT_EQ(TovraVersion("1.2.3.4.5"), TovraVersion(1, 2, 3, 4));
  EXPECT_LT(TovraVersion("1.2"), TovraVersion("1.10"));
  TovraVersion version("1.2.3.4");
  EXPECT_FALSE(version.SetVersion("1.99999999999"));
  EXPECT_EQ((++version).ToText(), "1.2.3.5");
}

}  // namespace
}  // namespace framework
