/*
 * Declares the view of the cooking game, which holds the pictures and buttons by shared index and
 * reaches its game through the base class's runner.
 */
#pragma once

#include "engine/motion/Tween.h"
#include "house_activities/minigames/MiniGameTargetCounter.h"

namespace engine {
class Button;
class RectTransform;
}  // namespace engine
namespace toolkit {
class SfxPlayer;
class TweenGroup;
}  // namespace toolkit

namespace house_activities {

class CookingGameRunner;

// The recipe, and the ingredients to pick from.
class CookingTargetCounter : public MiniGameTargetCounter {
 public:
  void Initialize(MiniGameRunner* runner) override;
  void OnGameStarted() override;
  void OnGameFinished() override;
  void OnTargetCountUpdated(int achieved, int target) override;

 private:
  ENGINE_DESCRIBED(CookingTargetCounter);
  CookingGameRunner* Game() const;
  void OnStageStarted();
  void OnStageEnded();
  void PickIngredient(size_t button);
  void OnIngredientSelected();

  engine::Ref<engine::Sprite> _failSprite;
  // Not just for show: the sprite found here is the one compared with the recipe when its button
  // is clicked.
  std::vector<engine::Ref<engine::Picture>> _allIngredients;
  std::vector<engine::Ref<engine::Button>> _ingredientButtons;
  std::vector<engine::Ref<engine::SceneObject>> _plusIndicators;
  // The first moves with the whole game, the second with each stage.
  engine::Ref<toolkit::TweenGroup> _ingredientsContainersTween, _ingredientsTween;
  engine::Ref<engine::RectTransform> _yummyLabel;
  engine::Ref<toolkit::SfxPlayer> _blenderSfx;
  // Kept so that the next pick can cut it short.
  engine::Tween _currentYummySequence;
};

}  // namespace house_activities
