/*
 * Shows the recipe and the offered ingredients, and turns clicks into picks. Button and picture
 * share an index, and the sprite in the picture is what gets handed to the game, so the display is
 * also the source of the choice. The game's stage events fill, lock and move the ingredients, and
 * its count updates redraw the recipe. A right pick also sets off a sound and a label that pops up
 * at a random place.
 */
#include "house_activities/minigames/CookingTargetCounter.h"

#include "engine/core/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "engine/ui/RectTransform.h"
#include "house_activities/minigames/CookingGameRunner.h"
#include "toolkit/audio/SfxPlayer.h"
#include "toolkit/tweens/TweenGroup.h"

namespace house_activities {

using engine::Ease;
using engine::Random;
using engine::Tween;

ENGINE_TYPE(CookingTargetCounter) {
  type.Base<MiniGameTargetCounter>();
  ENGINE_FIELDS(_failSprite, _allIngredients, _ingredientButtons, _plusIndicators,
                _ingredientsContainersTween, _ingredientsTween, _yummyLabel, _blenderSfx);
}

CookingGameRunner* CookingTargetCounter::Game() const {
  return static_cast<CookingGameRunner*>(_runner.Get());
}

void CookingTargetCounter::Initialize(MiniGameRunner* runner) {
  // Goes first, because Game() casts the _runner that the base class holds, and the lines below
  // rely on it.
  MiniGameTargetCounter::Initialize(runner);
  _yummyLabel->Owner()->SetLocalScale({0.001f, 0.001f, 0});
  _yummyLabel->Owner()->SetActive(false);
  _ingredientsContainersTween->TweenReveresImmediately();
  _ingredientsTween->TweenReveresImmediately();
  for (size_t i = 0; i < _ingredientButtons.size(); ++i) {
    // Clears earlier handlers, so that initializing again doesn't make one click pick twice.
    _ingredientButtons[i]->onClick.RemoveAll();
    _ingredientButtons[i]->onClick.Add(this, [this, i] { PickIngredient(i); });
  }
  Game()->StageFailed.Add(this, &CookingTargetCounter::OnStageEnded);
  Game()->StageCompleted.Add(this, &CookingTargetCounter::OnStageEnded);
  Game()->StageStarted.Add(this, &CookingTargetCounter::OnStageStarted);
  Game()->IngredientSelected.Add(this, &CookingTargetCounter::OnIngredientSelected);
}

void CookingTargetCounter::OnGameStarted() {
  _ingredientsContainersTween->Tween();
}

void CookingTargetCounter::OnGameFinished() {
  _ingredientsContainersTween->TweenReversed();
}

void CookingTargetCounter::OnStageStarted() {
  const auto& offered = Game()->AvailableIngredients();
  for (size_t i = 0; i < offered.size(); ++i) {
    // Puts back the real ingredients over the check and fail sprites of the last stage. There must
    // be a picture and a button for each one offered.
    _allIngredients[i]->sprite = offered[i];
    _ingredientButtons[i]->SetInteractable(true);
  }
  _ingredientsTween->Tween();
}

void CookingTargetCounter::OnStageEnded() {
  // Runs after a failure as well as a success, so nothing can be picked until the next stage
  // starts.
  for (engine::Button* button : _ingredientButtons) button->SetInteractable(false);
  _ingredientsTween->TweenReversed();
}

void CookingTargetCounter::OnTargetCountUpdated(int achieved, int target) {
  MiniGameTargetCounter::OnTargetCountUpdated(achieved, target);
  const auto& recipe = Game()->RecipeIngredients();
  // Starts at the first open place and leaves those already achieved to the base class. With 2 of
  // 4 achieved, places 2 and 3 get their ingredients.
  for (size_t i = static_cast<size_t>(achieved); i < recipe.size(); ++i) {
    _targets[i]->sprite = recipe[i];
  }
  for (size_t i = 0; i < _plusIndicators.size(); ++i) {
    // The pluses stand between ingredients, so a recipe of 4 shows 3 of them.
    _plusIndicators[i]->SetActive(static_cast<int>(i) < target - 1);
  }
}

void CookingTargetCounter::PickIngredient(size_t button) {
  // Read before the pick, since a hit moves Achieved on and a miss ends the stage within the call.
  size_t slot = static_cast<size_t>(Game()->Achieved());
  if (Game()->SelectIngredient(_allIngredients[button]->sprite)) {
    _allIngredients[button]->sprite = _checkSprite;
    _ingredientButtons[button]->SetInteractable(false);
  } else {
    _targets[slot]->sprite = _failSprite;
    _allIngredients[button]->sprite = _failSprite;
  }
}

void CookingTargetCounter::OnIngredientSelected() {
  _blenderSfx->PlaySfx();
  bool isLeft = Random::Value() <= 0.5f;
  // The label keeps to the outer quarters of the width and leaves the middle free. On the left it
  // is turned by 20 to 29 degrees, on the right by -35 to -21.
  float x = isLeft ? Random::Range(0.05f, 0.25f) : Random::Range(0.75f, 0.95f);
  engine::Vec2 anchor{x, Random::Range(0.4f, 0.95f)};
  int turn = isLeft ? Random::Range(20, 30) : Random::Range(-35, -20);
  engine::SceneObject* label = _yummyLabel->Owner();
  // A quick second pick can come within the 0.4 seconds of the last pop, whose sequence would go
  // on changing the scale set below.
  _currentYummySequence.Kill();
  label->SetActive(true);
  _yummyLabel->SetAnchors(anchor, anchor);
  _yummyLabel->SetAnchoredPosition({});
  label->SetLocalEulerAngles({0, 0, static_cast<float>(turn)});
  label->SetLocalScale({0.001f, 0.001f, 0.001f});
  _currentYummySequence = Tween::Sequence(label)
                              .Append(Tween::Scale(label, 1, 0.2f).SetEase(Ease::OutBack))
                              .Append(Tween::Scale(label, 0.001f, 0.2f).SetEase(Ease::InBack));
}

}  // namespace house_activities
