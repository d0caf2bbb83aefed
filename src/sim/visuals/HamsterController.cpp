/*
 * Gives a shared set of hamster poses the pictures of one character, and passes direction, sorting
 * and food on to the parts that show them. OnCreate calls Dress, which looks up each pose by name
 * under _pictures; if that is empty, the poses keep the pictures they have. SetFood fills the paws
 * later, when the recipe's sprite arrives.
 */
#include "sim/visuals/HamsterController.h"

#include "engine/core/AssetStore.h"
#include "engine/world/SortingGroup.h"
#include "engine/world/SpriteRenderer.h"
#include "inn/catalog/RecipeData.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "toolkit/sprites/SpriteSequence.h"

namespace sim {

using engine::Sprite;

ENGINE_TYPE(HamsterController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_pictures, _hamsterAnimator, _navigationController, _foodRenderer, _sortingGroup);
  ENGINE_METHODS(FlipDirection);
}

void HamsterController::OnCreate() {
  if (!_pictures.empty()) Dress();
  if (_navigationController) _navigationController->Initialize(this);
}

void HamsterController::SetSorting(int layer, int order) {
  if (!_sortingGroup) return;
  _sortingGroup->SetSortingLayer(layer);
  _sortingGroup->SetSortingOrder(order);
}

void HamsterController::FlipDirection() {
  SetDirection(-CurrentDirection());
}

void HamsterController::SetFood(inn::RecipeData* recipe) {
  // Set before the load, because the callback compares it with the recipe it was asked for. The
  // paws are emptied now so that the old dish does not show while the new one loads.
  _food = recipe;
  ShowFood(nullptr);
  if (!recipe) return;
  // The picture may come when it has something else in its paws, or is gone.
  recipe->LoadFoodSprite([self = engine::Ref(this), asked = _food](Sprite* sprite) {
    if (self && self->_food.Get() == asked.Get()) self->ShowFood(sprite);
  });
}

void HamsterController::ShowFood(Sprite* sprite) {
  for (engine::SpriteRenderer* renderer : _foodRenderer) {
    if (renderer) renderer->SetPicture(sprite);
  }
}

// All hamsters have the same poses.
void HamsterController::Dress() {
  auto dressed = [&](const Sprite* pose) {
    // With "hamsters/baker", a pose named "idle" loads "hamsters/baker/idle". An empty pose stays
    // empty, so the frames keep their number and order.
    return pose ? engine::Assets::Load<Sprite>(_pictures + "/" + pose->Name()) : nullptr;
  };
  for (auto* sequence : Owner()->GetAllInChildren<toolkit::SpriteSequence>(true)) {
    std::vector<engine::Ref<Sprite>> sprites;
    for (const Sprite* pose : sequence->Sprites()) sprites.push_back(dressed(pose));
    sequence->SetSprites(std::move(sprites));
  }
  engine::SpriteRenderer* body = _hamsterAnimator->SpriteRenderer();
  body->SetPicture(dressed(body->Picture()));
}

}  // namespace sim
