#pragma once

#include <string>

#include "engine/motion/Animator.h"
#include "flowkit/SayDialog.h"

namespace narrative {

class TovraCharacter;

// The actor whose colour the speaker's name bears.
class INarrativeColor {
 public:
  virtual ~INarrativeColor() = default;
  virtual engine::Color CharacterNarrativeColor() const = 0;
};

// Shown and hidden by its animator: states "open" and "close", "CharLeft" and "CharRight" for the
// speaker's side.
class TovraSayDialog : public flowkit::SayDialog {
 public:
  void SetCharacter(flowkit::Character* character) override;
  void Say(std::string text, bool clearPrevious, bool waitForInput, bool fadeWhenDone,
           bool stopVoiceover, bool waitForVO, engine::Ref<engine::Sound> voiceOverClip,
           std::function<void()> onComplete) override;
  // By default the writer is as loud as the player's sound effects.
  virtual void SetWriterVolume();

  TovraCharacter* Character() const { return tovraCharacter; }
  void PlayAnimation(const std::string& state);
  void SetTrigger(const std::string& trigger);
  void SetBool(const std::string& name, bool value);
  // "left", "right" or anything else for none.
  void SetDialogSide(std::string side);
  void SetNameBackgroundColor(const INarrativeColor* actor);

  // After every change of the speaker.
  static engine::Event<>& OnCharacterSetup();

  void OnCreate() override;

 protected:
  void UpdateAlpha() override;
  engine::Animator* UIAnimator();

 private:
  ENGINE_DESCRIBED(TovraSayDialog);
  engine::Ref<engine::Graphic> characterNameBackground;
  bool setFont = false;
  int MaterialId = 0;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<TovraCharacter> tovraCharacter;
  engine::Color originalColor;
  float delta = 0;
};

// The inn's own; its writer keeps the volume it was given.
class BWSayDialog final : public TovraSayDialog {
 public:
  void SetWriterVolume() override {}
};

}  // namespace narrative
