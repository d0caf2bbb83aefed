#pragma once

#include <optional>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "flowkit/Typewriter.h"

namespace flowkit {

// Types whatever text its label is given, beside the label's letter effects (<wave>...).
class TypewriterPlayer : public engine::Component {
 public:
  // All letters are there.
  engine::BoundEvent<> onTextShowed;
  // More letters came; tells whether one of them was more than a blank or a sign.
  engine::Event<bool> onLetters;

  void StartShowingText();
  void SkipTypewriter();

  void OnCreate() override;
  void OnLateFrame() override;

 protected:
  ENGINE_DESCRIBED(TypewriterPlayer);
  float typingSpeed = 45;
  float punctuationPause = 0.18f;

 private:
  engine::Ref<engine::Label> _label;
  std::string _shown;
  std::optional<Typewriter> _typewriter;
};

}  // namespace flowkit
