/*
 * Checks that a timeline makes the calls named in its JSON as their times pass, and stops once it
 * has switched off its own object.
 */
#include "engine/motion/Timeline.h"

#include <fstream>

#include "TestGame.h"
#include "engine/core/AssetStore.h"

namespace engine {
namespace {

TEST_F(TestGame, ATimelineRaisesItsSignalsUntilItIsSwitchedOff) {
  std::filesystem::create_directories(folder.path + "/templates");
  std::ofstream(folder.path + "/templates/Show.json") << R"json({
    "name": "show",
    "Timeline": {"signals": [{"time": 0.5, "raised": "lamp.SetActive(true)"},
                             {"time": 1, "raised": ["show.SetActive(false)"]},
                             {"time": 1, "raised": "lamp.SetActive(false)"}]},
    "children": [{"name": "lamp", "active": false}]})json";
  const std::string before = Assets::Root();
  // The root is changed just for the load.
  Assets::SetRoot(folder.path);
  SceneObject* show = Instantiate(Assets::Load<SceneObject>("Show"));
  Assets::SetRoot(before);
  Play(0.4);
  EXPECT_FALSE(show->Find("lamp")->IsActiveSelf());
  Play(0.2);
  EXPECT_TRUE(show->Find("lamp")->IsActiveSelf());
  // Both signals at 1 fall due here, but the first switches off "show", so the lamp's own flag
  // stays on.
  Play(1);
  EXPECT_FALSE(show->IsActive());
  EXPECT_TRUE(show->Find("lamp")->IsActiveSelf()) << "nothing follows once it is off";
}

}  // namespace
}  // namespace engine
