#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/GameRun.h"

namespace inn {

// The tutorial's blocks that the inn waits for. The numbers are stored.
enum class TutorialKeys {
  None = 0,
  BuyFoodService = 3610,
  HireManager = 5569,
  BuyBed = 7207,
  BuyCounter = 7238,
  AttendGuest = 8690,
  TodoGuide = 9770,
};

// Questions to parts of the game that lie above the inn. Those set their answers when
// they start; until then there is no tutorial and no pop-up.
struct Neighbours {
  static Neighbours& Current() { return engine::State<Neighbours>(); }

  std::function<bool(TutorialKeys)> tutorialFinished = [](TutorialKeys) { return true; };
  // By the id of a whole tutorial, "Main".
  std::function<bool(std::string_view)> isTutorialFinished = [](std::string_view) { return true; };
  std::function<bool()> isAnyTutorialRunning = [] { return false; };
  // Whether a pop-up may open by itself now.
  std::function<bool(bool homeScreenOnly)> canOpenPopUp = [](bool) { return true; };
  std::function<bool()> isMiniGameOpen = [] { return false; };
  // The player is somewhere else, and the home screen hidden.
  std::function<bool()> isAwayFromInn = [] { return false; };
  // The seconds until a fish bites, for each line in the water.
  std::function<std::vector<float>()> fishingWaits = [] { return std::vector<float>(); };
};

}  // namespace inn
