/*
 * Shows a character's idle picture, borrowed from a shared pool. Each load first gives back the
 * picture held before, and _loaded keeps the name under which it was requested. Depending on the
 * flags, enabling and disabling the component also load, release or flip the picture.
 */
#include "house_activities/minigames/MiniGameGuestHolder.h"

#include "engine/core/Random.h"
#include "engine/world/SpriteRenderer.h"
#include "toolkit/core/FetchablesPool.h"

namespace house_activities {

ENGINE_TYPE(MiniGameGuestHolder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_renderer, _characterData, _loadOnEnable, _unloadOnDisable,
                _randomDirectionOnEnable);
}

void MiniGameGuestHolder::Initialize(inn::CharacterDrawableData* character) {
  _characterData = character;
  LoadSprite();
}

void MiniGameGuestHolder::LoadSprite() {
  if (!_characterData) return;
  ReleaseSprite();
  _loaded = _characterData->Idle();
  // The callback holds a reference that it tests first, as the guest may be gone when the picture
  // arrives.
  toolkit::FetchablesPool::RequestSpriteAsset(
      _loaded, [holder = engine::Ref<MiniGameGuestHolder>(this)](engine::Sprite* sprite) {
        if (holder) holder->_renderer->SetPicture(sprite);
      });
  _spriteLoaded = true;
}

void MiniGameGuestHolder::ReleaseSprite() {
  // An empty name means nothing is held, so each request is released once. The name is needed
  // because Initialize has already replaced the character by now.
  if (_loaded.empty()) return;
  toolkit::FetchablesPool::ReleaseSpriteAsset(_loaded);
  _loaded.clear();
  _renderer->SetPicture(nullptr);
  _spriteLoaded = false;
}

void MiniGameGuestHolder::OnEnable() {
  if (_randomDirectionOnEnable) _renderer->SetFlipX(engine::Random::Value() < 0.5f);
  if (_loadOnEnable) LoadSprite();
}

void MiniGameGuestHolder::OnDisable() {
  if (_unloadOnDisable) ReleaseSprite();
}

}  // namespace house_activities
