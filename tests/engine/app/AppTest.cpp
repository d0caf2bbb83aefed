/*
 * Runs the whole app offscreen for a fifth of a second at a time and looks at what it leaves
 * behind: its exit code, its pictures or the error it throws. Options supplies the common
 * settings, with all output in a temporary folder.
 */
#include "engine/app/App.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/AssetStore.h"
#include "engine/graphics/Image.h"
#include "engine/platform/Log.h"
#include "engine/platform/TempFolder.h"

namespace engine {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

class AppTest : public testing::Test {
 protected:
  AppOptions Options() {
    AppOptions options;
    options.offscreen = true;
    options.dataFolder = folder.path + "/data";
    options.seconds = 0.2;
    return options;
  }
  TempFolder folder;
};

TEST_F(AppTest, PicturesLieWhereTheyWereAskedFor) {
  AppOptions options = Options();
  options.shots = {{0.1, folder.path + "/some/where/a.png"}};
  EXPECT_EQ(RunApp(options), 0);
  EXPECT_TRUE(std::filesystem::exists(options.shots[0].second));
  // /dev/null is no folder, so nothing can be created below it.
  options.shots = {{0.1, "/dev/null/a.png"}};
  EXPECT_THAT([&] { RunApp(options); },
              ThrowsMessage<std::runtime_error>(HasSubstr("can't save the picture /dev/null/a")));
}

TEST_F(AppTest, KeepsItsShapeInAnyWindow) {
  struct Case {
    int width, height, shownWidth, shownHeight;
  };
  for (const Case& c :
       {Case{1366, 768, 576, 768}, Case{540, 960, 540, 960}, Case{300, 1000, 300, 731}}) {
    AppOptions options = Options();
    options.width = c.width;
    options.height = c.height;
    options.shots = {{0.1, folder.path + "/a.png"}};
    RunApp(options);
    auto picture = LoadPng(options.shots[0].second);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, c.shownWidth);
    EXPECT_EQ(picture->height, c.shownHeight);
  }
}

TEST_F(AppTest, EndsWhenThereIsNoGame) {
  std::string before = Assets::Root();
  Assets::SetRoot(folder.path);
  LogCapture log;
  EXPECT_THAT([&] { RunApp(Options()); },
              ThrowsMessage<std::runtime_error>(HasSubstr("first scene can't be loaded")));
  // The root is shared by the whole process, so later tests need the old one back.
  Assets::SetRoot(before);
}

}  // namespace
}  // namespace engine
