#pragma once

#include <filesystem>
#include <fstream>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"

namespace framework {

// A test whose game finds only the assets that the test itself writes.
class AuthoredGame : public engine::TestGame {
 protected:
  AuthoredGame() : _rootBefore(engine::Assets::Root()) {
    engine::Assets::SetRoot(folder.path + "/assets");
  }
  ~AuthoredGame() override { engine::Assets::SetRoot(_rootBefore); }

  void Author(const std::string& path, const std::string& text) {
    std::filesystem::path file = folder.path + "/assets/data/" + path + ".json";
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }

 private:
  std::string _rootBefore;
};

}  // namespace framework
