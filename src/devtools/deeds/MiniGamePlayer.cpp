// A good player of the mini-games, for walks: "mini-game-move" is what to touch next.
#include <algorithm>

#include "engine/app/Walk.h"
#include "engine/core/SceneSearch.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"
#include "house_activities/minigames/AerobicsGameRunner.h"
#include "house_activities/minigames/CookingGameRunner.h"
#include "house_activities/minigames/MinigameImpostorGuest.h"
#include "house_activities/minigames/RawImageTapReceiver.h"

namespace devtools {

using engine::SceneObject;
using namespace house_activities;

namespace {

// The number of ingredients already achieved doubles as the index of the next one in the recipe.
// Null once the recipe is done or while that ingredient isn't on offer.
SceneObject* NextIngredient(const CookingGameRunner& game) {
  auto next = static_cast<size_t>(game.Achieved());
  if (next >= game.RecipeIngredients().size()) return nullptr;
  const auto& offered = game.AvailableIngredients();
  auto found = std::ranges::find(offered, game.RecipeIngredients()[next]);
  if (found == offered.end()) return nullptr;
  // Buttons count from 1, so the ingredient at index 2 of the offer is on "Offer3".
  auto buttons = engine::FindObjects("Offer" + engine::ToText(found - offered.begin() + 1));
  return buttons.empty() ? nullptr : buttons.front();
}

bool IsOnTheBeat(const AerobicsGameRunner& game) {
  constexpr float kEarly = 0.03f;  // within the mark, and with time for the finger
  auto next = static_cast<size_t>(game.Achieved());
  // With the next target at 0.50 this turns true at 0.47. It stays true after that until
  // Achieved() moves on, and is false once no targets are left.
  return next < game.Targets().size() && game.NormalizedElapsed() >= game.Targets()[next] - kEarly;
}

// A place on the game's picture, there for the finger to find.
SceneObject* PlaceOf(const MinigameImpostorGuest& guest, const MiniGameRunner& game,
                     SceneObject* picture) {
  constexpr const char* kName = "Found";
  // One marker per picture is made at first need, then moved for each later guest.
  SceneObject* place = picture->Find(kName);
  if (!place) {
    place = new SceneObject(kName, picture);
    // Without a size of its own, the marker is just the point where its anchors are.
    place->Add<engine::RectTransform>()->SetSizeDelta({});
  }
  engine::Vec2 at = game.Camera()->WorldToViewport(guest.Owner()->Position()).XY();
  // Viewport coordinates run from 0 to 1, as anchors do: a guest at x 0.25 puts the marker a
  // quarter of the way across the picture.
  place->Rect()->SetAnchors(at, at);
  return place;
}

// Null tells the walk that there is nothing to touch at the moment, which includes the wait
// between beats.
SceneObject* NextMove() {
  auto* game = engine::FindFirst<MiniGameRunner>();
  auto* picture = engine::FindFirst<RawImageTapReceiver>();
  if (!game || !picture || !game->IsStageRunning()) return nullptr;
  if (auto* cooking = dynamic_cast<CookingGameRunner*>(game)) return NextIngredient(*cooking);
  if (auto* aerobics = dynamic_cast<AerobicsGameRunner*>(game)) {
    return IsOnTheBeat(*aerobics) ? picture->Owner() : nullptr;
  }
  // In games of other kinds, the first guest not yet discovered is the one to touch.
  for (auto* impostor : engine::FindAll<MinigameImpostorGuest>()) {
    if (!impostor->IsDiscovered()) return PlaceOf(*impostor, *game, picture->Owner());
  }
  return nullptr;
}

engine::WalkTarget s_nextMove("mini-game-move", &NextMove);

}  // namespace
}  // namespace devtools
