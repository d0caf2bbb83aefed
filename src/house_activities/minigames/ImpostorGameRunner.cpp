/*
 * Fills a grid with guests that look alike, apart from one or two impostors to be found.
 * GenerateGrid hides the old guests, draws the impostors' cells and then places guests row by row,
 * waiting for each sprite. Guests are reused through pairs of active and recycled lists, so a new
 * grid creates only those it lacks. Discoveries come back through one listening for all impostors,
 * and the stage is won when enough different ones are found.
 */
#include "house_activities/minigames/ImpostorGameRunner.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/platform/Log.h"

namespace house_activities {
namespace {

// Takes a hidden one out of the list, or makes one.
template <class T>
T* TakeInstance(std::vector<engine::Ref<T>>& recycled, std::vector<engine::Ref<T>>& active,
                const engine::SceneObject* source, engine::SceneObject* parent) {
  // Either way the instance ends up in the active list, from which HideAll later takes it back.
  // The two lists together thus hold each instance once.
  T* instance;
  if (recycled.empty()) {
    instance = engine::Instantiate(source, parent)->template Get<T>();
  } else {
    instance = recycled.back();
    recycled.pop_back();
    instance->Owner()->SetActive(true);
  }
  active.push_back(instance);
  return instance;
}

// Hides the instances instead of destroying them, and leaves the active list empty for the next
// grid.
template <class T>
void HideAll(std::vector<engine::Ref<T>>& active, std::vector<engine::Ref<T>>& recycled) {
  for (T* instance : active) {
    instance->Owner()->SetActive(false);
    recycled.push_back(instance);
  }
  active.clear();
}

}  // namespace

ENGINE_TYPE_AS(ImpostorGameRunner::Cell, ImpostorCellType) {
  ENGINE_FIELDS(x, y);
  type.FromNumbers();
}

ENGINE_TYPE_AS(ImpostorGameRunner::GuestCombinations, GuestCombinationsType) {
  ENGINE_FIELDS(GuestA, Combinations);
}

ENGINE_TYPE(ImpostorGameRunner) {
  type.Base<MiniGameRunner>();
  ENGINE_FIELDS(_originPosition, _gridSpace, _gridSize, _safeZoneMargin, _guestTemplate,
                _impostorTemplate, _parent, _combinations);
}

ImpostorGameRunner::GuestCombinations::Pair ImpostorGameRunner::GuestCombinations::GetPair() const {
  // Needs at least one entry in Combinations, as the index is drawn from its size.
  auto& other = Combinations[static_cast<size_t>(
      engine::Random::Range(0, static_cast<int>(Combinations.size())))];
  // Swaps the two looks half of the time, so neither gives away the impostor by itself.
  if (engine::Random::Value() < 0.5f) return {GuestA, other};
  return {other, GuestA};
}

const ImpostorGameRunner::GuestCombinations& ImpostorGameRunner::GetRandomGuestCombinations()
    const {
  return _combinations[static_cast<size_t>(
      engine::Random::Range(0, static_cast<int>(_combinations.size())))];
}

engine::Routine ImpostorGameRunner::Initialize(MiniGameData* game, engine::Camera* camera) {
  co_await MiniGameRunner::Initialize(game, camera);
  // Waited for, so the game counts as loaded only when the whole grid stands.
  co_await GenerateGrid();
  OnGameLoaded();
}

std::vector<ImpostorGameRunner::Cell> ImpostorGameRunner::DrawImpostorCells() {
  // The bounds are left out of the draw. A grid of 5 by 4 with a margin of 1 gives 4 and 3, so x
  // runs from 1 to 3, y from 1 to 2, and there is room for 6.
  Cell last{_gridSize.x - _safeZoneMargin.x, _gridSize.y - _safeZoneMargin.y};
  // Each side is cut off at zero by itself, because two negative sides would multiply to a
  // positive room.
  int room = std::max(0, last.x - _safeZoneMargin.x) * std::max(0, last.y - _safeZoneMargin.y);
  if (room < _target) {
    engine::Log::Error("The impostors don't fit into the grid");
    // The loop below looks for different cells until it has enough, and would never end if more
    // were wanted than there are.
    _target = room;
  }
  std::vector<Cell> cells;
  while (static_cast<int>(cells.size()) < _target) {
    Cell cell{engine::Random::Range(_safeZoneMargin.x, last.x),
              engine::Random::Range(_safeZoneMargin.y, last.y)};
    // A cell drawn twice is dropped and drawn again, so each impostor gets its own.
    if (std::ranges::find(cells, cell) == cells.end()) cells.push_back(cell);
  }
  return cells;
}

engine::Routine ImpostorGameRunner::GenerateGrid() {
  RecycleInstance();
  SetAchieved(0);
  bool isHard = StageCurrency() == inn::CurrencyType::HardCurrency;
  _target = isHard ? 2 : 1;
  _aditionalDuration = isHard ? 1 : 0;
  // Has to come between setting the target and announcing it, as it may lower _target when the
  // grid is too small.
  std::vector<Cell> impostors = DrawImpostorCells();
  UpdateTargetCountChanged(0, _target);
  // Drawn once for the grid, so the whole crowd shares one look and all impostors the other.
  GuestCombinations::Pair looks = GetRandomGuestCombinations().GetPair();
  engine::Vec3 origin = _originPosition->Position();
  for (int y = 0; y < _gridSize.y; ++y) {
    for (int x = 0; x < _gridSize.x; ++x) {
      bool isImpostor = std::ranges::find(impostors, Cell{x, y}) != impostors.end();
      MiniGameGuestHolder* guest = isImpostor ? GetImpostorInstance() : GetNormalGuestInstance();
      guest->Initialize(isImpostor ? looks.impostor : looks.crowd);
      while (!guest->SpriteLoaded()) co_await engine::NextFrame();
      guest->Owner()->SetPosition(origin + engine::Vec3{_gridSpace.x * static_cast<float>(x),
                                                        _gridSpace.y * static_cast<float>(y), 0});
    }
  }
}

void ImpostorGameRunner::RecycleInstance() {
  // Instances are used again, so an impostor left in here would count as found already in the next
  // grid.
  _impostorsDiscovered.clear();
  // Impostors are listened to anew whenever they are taken, so without this a reused one would
  // report twice.
  _ofImpostors.End();
  HideAll(_activeImpostors, _recycledImpostors);
  HideAll(_activeGuests, _recycledGuests);
}

MinigameImpostorGuest* ImpostorGameRunner::GetImpostorInstance() {
  auto* impostor = TakeInstance(_recycledImpostors, _activeImpostors, _impostorTemplate, _parent);
  impostor->Discovered.Add(While(_ofImpostors, this), &ImpostorGameRunner::OnGuestDiscovered);
  return impostor;
}

MiniGameGuestHolder* ImpostorGameRunner::GetNormalGuestInstance() {
  return TakeInstance(_recycledGuests, _activeGuests, _guestTemplate, _parent);
}

void ImpostorGameRunner::OnGuestDiscovered(MinigameImpostorGuest* impostor) {
  if (!IsStageRunning()) return;
  // A second tap on the same impostor leaves the count as it is, so two different ones are needed
  // when the target is 2.
  if (std::ranges::find(_impostorsDiscovered, impostor, &engine::Ref<MinigameImpostorGuest>::Get) ==
      _impostorsDiscovered.end()) {
    _impostorsDiscovered.push_back(impostor);
  }
  SetAchieved(static_cast<int>(_impostorsDiscovered.size()));
  UpdateTargetCountChanged(Achieved(), _target);
  if (Achieved() < _target) return;
  // The reward appears at the impostor found last.
  OnPointsObtained(GetStageReward(), true, impostor->Owner()->Position().XY());
  OnStageCompleted();
}

}  // namespace house_activities
