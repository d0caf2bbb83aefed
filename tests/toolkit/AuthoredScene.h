#pragma once

#include "engine/core/AssetStore.h"
#include "engine/ui/InterfaceTest.h"

namespace toolkit {

// A canvas, and objects on it as authored data makes them.
class AuthoredScene : public engine::InterfaceTest {
 protected:
  ~AuthoredScene() override { engine::Assets::SetRoot(_rootBefore); }

  // Other templates made here are named "@Name". Pictures are the game's.
  engine::SceneObject* Make(const std::string& text, std::string name = "") {
    if (name.empty()) name = "Made" + std::to_string(++_made);
    engine::WriteFile(folder.path + "/templates/" + name + ".json", text);
    engine::Assets::SetRoot(folder.path);
    auto* object = engine::Instantiate(engine::Assets::Load<engine::SceneObject>(name), canvas);
    engine::Assets::SetRoot(_rootBefore);
    return object;
  }

 private:
  int _made = 0;
  std::string _rootBefore = engine::Assets::Root();
};

}  // namespace toolkit
