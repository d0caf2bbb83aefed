#pragma once

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "framework/InterfaceGame.h"
#include "framework/save/SaveManager.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "screens/tutorial/TutorialManager.h"

namespace inn {

// The inn with its real content, before anybody lives in it.
class InnGame : public framework::InterfaceGame {
 protected:
  // With its own scene the game is as its player opens it, once through the tutorials.
  enum class Scene { None, Inn };
  explicit InnGame(Scene scene = Scene::None) : _scene(scene) { Open(); }

  void Open() {
    if (_scene == Scene::Inn) {
      screens::TutorialManager::SkipAll();
      for (auto load = run->scenes.Load("Inn"); !load->IsDone();) Frame();
    }
    hotel = HotelController::Instance();
    economy = EconomyManager::Instance();
    Frame();
  }
  // As after closing the game properly and opening it again.
  void Reopen() {
    run->Quit();
    StartAgain();
    Open();
  }

  static FurnitureData* Item(const std::string& name) {
    return engine::Assets::Load<FurnitureData>("inn/rooms/Furniture/" + name);
  }
  static FurnitureSkinData* Skin(const std::string& item, size_t index) {
    return Item(item)->Skins().at(index);
  }

  HotelController* hotel = nullptr;
  EconomyManager* economy = nullptr;

 private:
  Scene _scene;
};

// A layer of coins that arrive when the test says so.
class TestParticles : public engine::Component, public IMoneyParticles {
 public:
  bool CanFly() const override { return visible; }
  void Fly(engine::Vec3, std::optional<int>, int, std::function<void()> arrived) override {
    flying.push_back(std::move(arrived));
  }
  void Land() {
    for (auto& arrived : std::exchange(flying, {})) arrived();
  }

  bool visible = true;
  std::vector<std::function<void()>> flying;
};

}  // namespace inn
