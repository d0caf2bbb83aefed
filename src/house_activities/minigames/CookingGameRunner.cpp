/*
 * Runs a stage in which the player picks a recipe's ingredients in order from a larger offer. Each
 * stage draws a new recipe, and Achieved is the index of the ingredient wanted next. A right pick
 * moves it on and the last one pays out, while a wrong one fails the stage.
 */
#include "house_activities/minigames/CookingGameRunner.h"

#include "engine/core/Random.h"
#include "toolkit/core/ListExtensionMethods.h"

namespace house_activities {

ENGINE_TYPE(CookingGameRunner) {
  type.Base<MiniGameRunner>();
  ENGINE_FIELDS(RecipeGenerated, IngredientSelected, _allIngredients, RewardPosition);
}

engine::Routine CookingGameRunner::Initialize(MiniGameData* game, engine::Camera* camera) {
  co_await MiniGameRunner::Initialize(game, camera);
  GenerateRecipe();
  OnGameLoaded();
}

engine::Routine CookingGameRunner::OnNextStageLoad() {
  GenerateRecipe();
  co_await engine::NextFrame();
}

void CookingGameRunner::GenerateRecipe() {
  SetAchieved(0);
  int shortest = StageCurrency() == inn::CurrencyType::HardCurrency ? 4 : 3;
  // The upper bound is left out: 3 or 4 ingredients as a rule, 4 or 5 for hard currency.
  _target = engine::Random::Range(shortest, shortest + 2);
  _availableIngredients = _allIngredients;
  toolkit::Shuffle(_availableIngredients);
  // Needs at least Offered entries in _allIngredients, since a shorter list would be filled up
  // with empty references.
  _availableIngredients.resize(Offered);
  _recipeIngredients.assign(_availableIngredients.begin(), _availableIngredients.begin() + _target);
  // The recipe was taken from the front, so without a second shuffle the first buttons would give
  // it away in order.
  toolkit::Shuffle(_availableIngredients);
  UpdateTargetCountChanged(0, _target);
  RecipeGenerated.Invoke();
}

bool CookingGameRunner::SelectIngredient(engine::Sprite* ingredient) {
  if (!IsStageRunning()) return false;
  if (ingredient != _recipeIngredients[static_cast<size_t>(Achieved())]) {
    OnStageFailed();
    return false;
  }
  SetAchieved(Achieved() + 1);
  UpdateTargetCountChanged(Achieved(), _target);
  if (Achieved() >= _target) {
    OnPointsObtained(GetStageReward(), true,
                     RewardPosition ? RewardPosition->Position().XY() : engine::Vec2{});
    OnStageCompleted();
  }
  // For the last ingredient this comes after the stage has been completed, not before.
  IngredientSelected.Invoke();
  return true;
}

}  // namespace house_activities
