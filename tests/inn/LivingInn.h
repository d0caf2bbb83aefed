/*
 * Puts up the inn from its asset, without screens, for tests that need a running hotel with its
 * economy. Opening instantiates the inn, looks up the hotel and the economy, and runs a frame
 * before the caretaker is made. Playing lets the caretaker work after each frame, and reopening
 * ends the run and goes through the same opening again, so both pointers are looked up anew.
 */
#pragma once

#include <memory>

#include "Caretaker.h"
#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/EconomyManager.h"
#include "sim/queues/ClientSpawnController.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"

namespace inn {

// The game's own inn with everybody in it, without screens.
class LivingInn : public engine::TestGame {
 protected:
  LivingInn() { Open(); }

  void Open() {
    scene = engine::Instantiate(engine::Assets::Load<engine::SceneObject>("inn/Inn"));
    hotel = HotelController::Instance();
    economy = EconomyManager::Instance();
    Frame();
    caretaker = std::make_unique<Caretaker>(7);
  }
  // After closing the game, or after losing power.
  void Reopen(bool properly = true) {
    // The caretaker goes first, while the game it worked in still runs.
    caretaker.reset();
    if (properly) {
      run->Quit();
      StartAgain();
    } else {
      Kill();
    }
    Open();
  }
  void Play(double seconds, double step = 1.0 / 30) {
    // The small tolerance swallows what rounding leaves after many subtractions, so Play(1) makes
    // 30 frames and not 31.
    for (double left = seconds; left > 1e-9; left -= step) {
      Frame(step);
      caretaker->Work();
    }
  }

  static FurnitureData* Item(const std::string& path) {
    return engine::Assets::Load<FurnitureData>("inn/" + path);
  }
  // As the shop does it.
  bool Buy(FurnitureData* item, size_t skin) {
    FurnitureSkinData* wanted = item->Skins().at(skin);
    PurchaseData price = wanted->PurchaseData();
    // Payment comes first: when it is refused, neither the skin nor the reputation changes.
    if (!economy->SpendCurrency(price.Price(), price.CurrencyType())) return false;
    item->SetCurrentSkin(wanted);
    economy->AddCurrency(wanted->ReputationData().ReputationIncrease(), CurrencyType::Reputation);
    return true;
  }

  engine::SceneObject* scene = nullptr;
  HotelController* hotel = nullptr;
  EconomyManager* economy = nullptr;
  std::unique_ptr<Caretaker> caretaker;
};

}  // namespace inn
