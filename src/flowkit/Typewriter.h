#pragma once

#include "engine/core/Ref.h"
#include "engine/ui/Label.h"

namespace flowkit {

// Shows a label's letters one after the other, whatever its tags and its language.
class Typewriter {
 public:
  // `shown` letters are there already.
  Typewriter(engine::Label& label, int shown, float speed, float pause);

  bool IsDone() const;
  // True when a letter was added; `isVoiced` tells whether it was more than a blank or a sign.
  bool Advance(float seconds, bool& isVoiced);
  void ShowAll();

 private:
  // The character of the plain text, tags left out.
  char32_t CharacterAt(int index) const;

  engine::Ref<engine::Label> _label;
  float _speed, _pause;
  float _due = 0;  // letters that should have come by now
};

}  // namespace flowkit
