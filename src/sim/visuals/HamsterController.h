#pragma once

#include <string>
#include <vector>

#include "sim/navigation/INavigatorAgent.h"
#include "sim/visuals/HamsterAnimator.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class SortingGroup;
class Sprite;
}  // namespace engine
namespace inn {
class RecipeData;
}

namespace sim {

class HamsterNavigationController;

// The root of every hamster's look. Also moves by itself when it has a navigator.
class HamsterController : public engine::Component,
                          public toolkit::IEventPublisher,
                          public INavigatorAgent {
 public:
  void OnCreate() override;

  HamsterNavigationController* Navigation() const { return _navigationController; }
  void FlipDirection();
  // In its paws, as long as it holds or eats something. None empties them.
  void SetFood(inn::RecipeData* recipe);

  bool IsJumping() const override { return _hamsterAnimator->IsJumping(); }
  HamsterAnimator* Animator() const override { return _hamsterAnimator; }
  engine::SceneObject* VisualContainer() const override {
    return _hamsterAnimator->VisualContainer();
  }
  int CurrentDirection() const override { return _hamsterAnimator->CurrentDirection(); }
  void SetSorting(int layer, int order) override;
  void SetDirection(int direction) override { _hamsterAnimator->SetDirection(direction); }
  void JumpVisualToPivot(Jump jump) override { _hamsterAnimator->JumpVisualToPivot(jump); }

 private:
  ENGINE_DESCRIBED(HamsterController);
  void Dress();
  void ShowFood(engine::Sprite* sprite);

  // The character whose pictures it shows, "hamsters/baker".
  std::string _pictures;
  engine::Ref<HamsterAnimator> _hamsterAnimator;
  engine::Ref<HamsterNavigationController> _navigationController;
  std::vector<engine::Ref<engine::SpriteRenderer>> _foodRenderer;
  engine::Ref<engine::SortingGroup> _sortingGroup;
  engine::Ref<inn::RecipeData> _food;
};

}  // namespace sim
