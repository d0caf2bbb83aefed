/*
 * Shows a speaker's lines in a dialog that an animator opens and closes. SetCharacter resets the
 * name's colour, announces the speaker and may replace the name; Say then applies the font
 * material and the volume before the base class writes the text. UpdateAlpha keeps the dialog open
 * while the writer works, then plays the closing animation and switches the object off when its
 * time is up.
 */
#include "narrative/dialogue/TovraSayDialog.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "framework/texts/FontMaterialPack.h"
#include "framework/texts/Localization.h"
#include "narrative/dialogue/SubstituteText.h"
#include "narrative/dialogue/TovraCharacter.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace narrative {

using framework::Localization;

namespace {
// Seconds put on the cool-down timer in each frame of writing, so it starts from this value when
// the line ends.
constexpr float kRestAfterLine = 0.1f;
struct CharacterSetup {
  engine::Event<> event;
};
}  // namespace

engine::Event<>& TovraSayDialog::OnCharacterSetup() {
  return engine::State<CharacterSetup>().event;
}

void TovraSayDialog::OnCreate() {
  SayDialog::OnCreate();
  UIAnimator();
  // Remembered before a speaker can tint the background, since SetNameBackgroundColor(nullptr)
  // returns to it.
  if (characterNameBackground) originalColor = characterNameBackground->color;
}

engine::Animator* TovraSayDialog::UIAnimator() {
  // Looked up once and kept; while none is found, each call searches again and the callers do
  // nothing.
  if (!_animator) _animator = Owner()->GetInChildren<engine::Animator>(true);
  return _animator;
}

void TovraSayDialog::SetCharacter(flowkit::Character* character) {
  SayDialog::SetCharacter(character);
  // The colour is the actor's who spoke before.
  if (tovraCharacter.Get() != character) SetNameBackgroundColor(nullptr);
  // Becomes null for a character of another kind, which then keeps the name the base class gave
  // it.
  tovraCharacter = dynamic_cast<TovraCharacter*>(character);
  // Fires on each call, even for the same speaker. It comes after the colour reset, so a colour
  // set by a listener stays, and after the assignment, so Character() already gives the new
  // speaker; a name from the character's own text is set only afterwards.
  OnCharacterSetup().Invoke();
  if (tovraCharacter && tovraCharacter->IsSaveManagerValue()) {
    SetCharacterName(
        SubstituteText::SubstituteVariables(tovraCharacter->CharacterNameText(), nullptr),
        engine::Color());
  }
}

void TovraSayDialog::Say(std::string text, bool clearPrevious, bool waitForInput, bool fadeWhenDone,
                         bool stopVoiceover, bool waitForVO,
                         engine::Ref<engine::Sound> voiceOverClip,
                         std::function<void()> onComplete) {
  // Null when fonts are not to be set or there is no label, which skips the material step below.
  Localization* texts = setFont && StoryText() ? Localization::Instance() : nullptr;
  if (texts && texts->CurrentFontMaterial()) {
    const auto* material = texts->CurrentFontMaterial()->GetMaterial(MaterialId);
    if (material) material->ApplyTo(*StoryText());
  }
  // Done for each line, so a changed volume setting takes effect with the next one.
  SetWriterVolume();
  SayDialog::Say(std::move(text), clearPrevious, waitForInput, fadeWhenDone, stopVoiceover,
                 waitForVO, voiceOverClip, std::move(onComplete));
}

void TovraSayDialog::SetWriterVolume() {
  if (GetWriter() && GetWriter()->AttachedAudio()) {
    GetWriter()->AttachedAudio()->volume =
        toolkit::ToolAudioManager::GetVolumeLevelForTrack(toolkit::ACollectionGroup::SFX);
  }
}

void TovraSayDialog::PlayAnimation(const std::string& state) {
  if (UIAnimator()) _animator->Play(state);
}
void TovraSayDialog::SetTrigger(const std::string& trigger) {
  if (UIAnimator()) _animator->SetTrigger(trigger);
}
void TovraSayDialog::SetBool(const std::string& name, bool value) {
  if (UIAnimator()) _animator->SetBool(name, value);
}

void TovraSayDialog::SetDialogSide(std::string side) {
  // Both flags are set each time: going from "left" to "right" clears the first, and any other
  // text clears both.
  SetBool("CharLeft", side == "left");
  SetBool("CharRight", side == "right");
}

void TovraSayDialog::SetNameBackgroundColor(const INarrativeColor* actor) {
  if (!characterNameBackground) return;
  characterNameBackground->color = actor ? actor->CharacterNarrativeColor() : originalColor;
}

// The animator moves what is seen; the group itself only tells a dialog without one.
void TovraSayDialog::UpdateAlpha() {
  targetAlpha = 1;
  if (GetWriter() && GetWriter()->IsWriting()) {
    // A line that begins while the dialog is closing opens it again.
    if (UIAnimator() && _animator->CurrentStateIs("close")) PlayAnimation("open");
    fadeCoolDownTimer = kRestAfterLine;
    // Drops a closing already begun, so the next one plays its animation and counts from the
    // start.
    delta = 0;
  } else {
    FadeAfterLine();
  }
  // With a fade duration the group stays opaque and the animator does the hiding; without one the
  // group takes the target directly.
  if (canvasGroup) canvasGroup->alpha = fadeDuration <= 0 ? targetAlpha : 1;
  if (fadeDuration <= 0 || targetAlpha > 0) return;
  // A delta of 0 marks the start of closing, so the animation isn't restarted on the frames that
  // follow.
  if (delta == 0) PlayAnimation("close");
  delta += engine::Time::Delta();
  // With a fadeDuration of 0.5 and frames of 0.2, delta reaches 0.2, 0.4 and 0.6, and the object
  // goes off on the third frame.
  if (delta < fadeDuration) return;
  delta = 0;
  Owner()->SetActive(false);
}

ENGINE_TYPE(TovraSayDialog) {
  type.Base<flowkit::SayDialog>();
  ENGINE_FIELDS(characterNameBackground, setFont, MaterialId, _animator);
  ENGINE_METHODS(SetDialogSide, PlayAnimation);
}

ENGINE_TYPE(BWSayDialog) {
  type.Base<TovraSayDialog>();
}

}  // namespace narrative
