#pragma once

#include <vector>

#include "house_activities/minigames/MiniGameRunner.h"

namespace house_activities {

// Pick the recipe's ingredients in order. The faster, the more it pays.
class CookingGameRunner : public MiniGameRunner {
 public:
  using Ingredients = std::vector<engine::Ref<engine::Sprite>>;
  static constexpr int Offered = 8;

  engine::BoundEvent<> RecipeGenerated, IngredientSelected;

  engine::Routine Initialize(MiniGameData* game, engine::Camera* camera) override;
  Payout GetStageReward() override { return TipsReward(TimeFactor()); }
  // False for a wrong one, which ends the stage.
  bool SelectIngredient(engine::Sprite* ingredient);

  const Ingredients& RecipeIngredients() const { return _recipeIngredients; }
  const Ingredients& AvailableIngredients() const { return _availableIngredients; }
  engine::Ref<engine::SceneObject> RewardPosition;

 protected:
  engine::Routine OnNextStageLoad() override;

 private:
  ENGINE_DESCRIBED(CookingGameRunner);
  void GenerateRecipe();

  Ingredients _allIngredients;
  Ingredients _recipeIngredients, _availableIngredients;
};

}  // namespace house_activities
