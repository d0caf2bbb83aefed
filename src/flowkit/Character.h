#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/world/AudioSource.h"

namespace flowkit {

class SayDialog;

// Somebody who speaks, with a face and a voice of its own.
class Character : public engine::Component {
 public:
  const std::string& NameText() const { return _nameText; }
  engine::Color NameColor() const { return _nameColor; }
  // The one whose file's name begins so, such as "happy"; the first for an empty name.
  engine::Sprite* Portrait(std::string_view name) const;
  // The dialog that the character speaks in; a template, only its name counts.
  SayDialog* SetSayDialog() const { return _setSayDialog; }
  engine::Sound* Voice() const { return _voice; }
  float VoicePitch() const { return _voicePitch; }

 private:
  ENGINE_DESCRIBED(Character);
  std::string _nameText;
  engine::Color _nameColor;
  std::vector<engine::Ref<engine::Sprite>> _portraits;
  engine::Ref<SayDialog> _setSayDialog;
  engine::Ref<engine::Sound> _voice;
  float _voicePitch = 1;
};

}  // namespace flowkit
