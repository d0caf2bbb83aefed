#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/CharacterData.h"

namespace engine {
class SpriteRenderer;
}

namespace house_activities {

// A hamster in a mini-game that only stands there.
class MiniGameGuestHolder : public engine::Component {
 public:
  virtual void Initialize(inn::CharacterDrawableData* character);
  // Also when there is no such picture.
  bool SpriteLoaded() const { return _spriteLoaded; }

  void OnEnable() override;
  void OnDisable() override;

 protected:
  ENGINE_DESCRIBED(MiniGameGuestHolder);
  engine::Ref<engine::SpriteRenderer> _renderer;

 private:
  void LoadSprite();
  void ReleaseSprite();

  engine::Ref<inn::CharacterDrawableData> _characterData;
  bool _loadOnEnable = false;
  bool _unloadOnDisable = false;
  bool _randomDirectionOnEnable = false;
  bool _spriteLoaded = false;
  std::string _loaded;
};

}  // namespace house_activities
