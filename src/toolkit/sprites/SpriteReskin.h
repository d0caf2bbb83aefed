#pragma once

#include <string>
#include <vector>

#include "toolkit/sprites/SpriteSequence.h"

namespace toolkit {

// Dresses an animated object in a skin: pictures are replaced by name.
class SpriteReskin : public engine::Component {
 public:
  struct SkinOverride {
    std::string Name;                      // of the picture replaced, without its folder: "idle1"
    engine::Ref<engine::Sprite> Override;  // none clears it
  };

  // Sequences show their new pictures from their next step on.
  void SetSkin();
  engine::Sprite* FindReplacement(const std::string& name, engine::Sprite* original) const;
  // Adds an empty override for each picture in use that has none.
  void GetBaseNames();

  std::vector<SkinOverride>& Overrides() { return _overrides; }

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(SpriteReskin);
  std::vector<engine::Ref<engine::SpriteRenderer>> _spriteRenderers;
  std::vector<engine::Ref<SpriteSequence>> _sequences;
  std::vector<SkinOverride> _overrides;
  bool _changeOnAwake = false;
};

}  // namespace toolkit
