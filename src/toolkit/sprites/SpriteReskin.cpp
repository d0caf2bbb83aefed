/*
 * Swaps the pictures of sequences and sprite renderers for those listed under the same name.
 * GetBaseNames prepares the list from the pictures in use, and SetSkin applies it.
 */
#include "toolkit/sprites/SpriteReskin.h"

#include <algorithm>

namespace toolkit {

void SpriteReskin::OnCreate() {
  if (_changeOnAwake) SetSkin();
}

void SpriteReskin::SetSkin() {
  for (SpriteSequence* sequence : _sequences) {
    if (!sequence) continue;
    // A copy, changed and then handed back whole, as the sequence gives only read access to its
    // own.
    auto sprites = sequence->Sprites();
    for (engine::Ref<engine::Sprite>& sprite : sprites) {
      // The name is that of the picture in place now, so after one skin a second call looks up the
      // names of the replacements.
      if (sprite) sprite = FindReplacement(sprite->Name(), sprite);
    }
    sequence->SetSprites(std::move(sprites));
  }
  for (engine::SpriteRenderer* renderer : _spriteRenderers) {
    engine::Sprite* sprite = renderer ? renderer->Picture() : nullptr;
    if (sprite) renderer->SetPicture(FindReplacement(sprite->Name(), sprite));
  }
}

engine::Sprite* SpriteReskin::FindReplacement(const std::string& name,
                                              engine::Sprite* original) const {
  // The first entry with the name wins. One with an empty Override returns null, not the original.
  auto found = std::ranges::find(_overrides, name, &SkinOverride::Name);
  return found == _overrides.end() ? original : found->Override.Get();
}

void SpriteReskin::GetBaseNames() {
  auto add = [this](const engine::Sprite* sprite) {
    if (!sprite) return;
    // A picture used in several frames gets a single entry, and entries already filled in are
    // kept.
    auto known = std::ranges::find(_overrides, sprite->Name(), &SkinOverride::Name);
    if (known == _overrides.end()) _overrides.push_back({sprite->Name(), nullptr});
  };
  for (const SpriteSequence* sequence : _sequences) {
    if (sequence) std::ranges::for_each(sequence->Sprites(), add);
  }
  for (const engine::SpriteRenderer* renderer : _spriteRenderers) {
    if (renderer) add(renderer->Picture());
  }
}

ENGINE_TYPE_AS(SpriteReskin::SkinOverride, engineType_SkinOverride) {
  type.Field("Name", &SpriteReskin::SkinOverride::Name);
  type.Field("Override", &SpriteReskin::SkinOverride::Override);
}

ENGINE_TYPE(SpriteReskin) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_spriteRenderers, _sequences, _overrides, _changeOnAwake);
  ENGINE_METHODS(SetSkin, GetBaseNames);
}

}  // namespace toolkit
