/*
 * Keeps a guest hidden among the others until it is found, then enlarges it, lights its glow and
 * moves it to another sorting layer. Initialize undoes all of this, so the same object can serve
 * again with another character.
 */
#include "house_activities/minigames/MinigameImpostorGuest.h"

#include "engine/motion/Tween.h"
#include "engine/world/SortingGroup.h"
#include "engine/world/SpriteRenderer.h"
#include "inn/economy/GameSound.h"

namespace house_activities {

ENGINE_TYPE(MinigameImpostorGuest) {
  type.Base<MiniGameGuestHolder>();
  ENGINE_FIELDS(_glow, _sortingGroup, _hiddenLayer, _discoveredLayer);
  ENGINE_METHODS(OnDiscovered);
}

void MinigameImpostorGuest::Initialize(inn::CharacterDrawableData* character) {
  MiniGameGuestHolder::Initialize(character);
  _glow->SetActive(false);
  // A scale tween still running from an earlier discovery would overwrite the size set next.
  engine::Tween::KillAll(_renderer->Owner());
  _renderer->Owner()->SetLocalScale({1, 1, 1});
  _sortingGroup->SetSortingLayer(_hiddenLayer);
}

void MinigameImpostorGuest::OnDiscovered() {
  engine::Tween::Scale(_renderer->Owner(), 1.15f, 0.2f).SetEase(engine::Ease::InOutSine);
  // Lit before Discovered is raised, so a listener that asks IsDiscovered already gets true.
  _glow->SetActive(true);
  _sortingGroup->SetSortingLayer(_discoveredLayer);
  inn::PlaySfx("button_SFX");
  Discovered.Invoke(this);
}

bool MinigameImpostorGuest::IsDiscovered() const {
  return _glow->IsActive();
}

}  // namespace house_activities
