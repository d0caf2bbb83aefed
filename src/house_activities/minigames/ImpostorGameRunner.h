/*
 * Runs a mini-game in which every stage is a freshly built grid of guests with impostors among
 * them. The base class keeps the clock, the stage count and the totals. It awaits OnNextStageLoad,
 * and so GenerateGrid, before it announces the stage as loaded. What a stage pays is worked out
 * from the time left at the moment of asking.
 */
#pragma once

#include <vector>

#include "house_activities/minigames/MiniGameRunner.h"
#include "house_activities/minigames/MinigameImpostorGuest.h"

namespace house_activities {

// Find who doesn't belong to the crowd. The faster, the more it pays.
class ImpostorGameRunner : public MiniGameRunner {
 public:
  struct Cell {
    int x = 0, y = 0;
    bool operator==(const Cell&) const = default;
  };
  // A look, and those that it is easily taken for.
  struct GuestCombinations {
    engine::Ref<inn::CharacterDrawableData> GuestA;
    std::vector<engine::Ref<inn::CharacterDrawableData>> Combinations;

    struct Pair {
      engine::Ref<inn::CharacterDrawableData> impostor, crowd;
    };
    Pair GetPair() const;
  };

  // TipsReward and HasNextStage read the data that the base's Initialize stores, so neither works
  // before that has run.
  engine::Routine Initialize(MiniGameData* game, engine::Camera* camera) override;
  // The time factor serves as minutes of tips: with a quarter of the time gone, 0.75 is rounded up
  // to 0.8 minutes. A stage in hard currency ignores it.
  Payout GetStageReward() override { return TipsReward(TimeFactor()); }

 protected:
  engine::Routine OnNextStageLoad() override { return GenerateGrid(); }

 private:
  ENGINE_DESCRIBED(ImpostorGameRunner);
  engine::Routine GenerateGrid();
  std::vector<Cell> DrawImpostorCells();
  const GuestCombinations& GetRandomGuestCombinations() const;
  void RecycleInstance();
  MinigameImpostorGuest* GetImpostorInstance();
  MiniGameGuestHolder* GetNormalGuestInstance();
  void OnGuestDiscovered(MinigameImpostorGuest* impostor);

  engine::Ref<engine::SceneObject> _originPosition;
  engine::Vec2 _gridSpace{1, 1};
  Cell _gridSize{5, 5};
  Cell _safeZoneMargin{1, 1};  // no impostor at the borders
  engine::Ref<engine::SceneObject> _guestTemplate, _impostorTemplate;
  engine::Ref<engine::SceneObject> _parent;
  std::vector<GuestCombinations> _combinations;

  std::vector<engine::Ref<MinigameImpostorGuest>> _impostorsDiscovered;
  std::vector<engine::Ref<MinigameImpostorGuest>> _activeImpostors, _recycledImpostors;
  engine::Listening _ofImpostors;
  std::vector<engine::Ref<MiniGameGuestHolder>> _activeGuests, _recycledGuests;
};

}  // namespace house_activities
