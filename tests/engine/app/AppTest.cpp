#include "engine/app/App.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/AssetStore.h"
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
  options.shots = {{0.1, "/dev/null/a.png"}};
  EXPECT_THAT([&] { RunApp(options); },
              ThrowsMessage<std::runtime_error>(HasSubstr("can't save the picture /dev/null/a")));
}

TEST_F(AppTest, EndsWhenThereIsNoGame) {
  std::string before = Assets::Root();
  Assets::SetRoot(folder.path);
  LogCapture log;
  EXPECT_THAT([&] { RunApp(Options()); },
              ThrowsMessage<std::runtime_error>(HasSubstr("first scene can't be loaded")));
  Assets::SetRoot(before);
}

}  // namespace
}  // namespace engine
