/*
 * Shows a spoken line in a panel and fades the panel in and out around it. Say switches the panel
 * on, signals the start and launches DoSay, which ends a line still being written, closes the
 * other dialogs and passes the text to the Writer. Meanwhile UpdateAlpha follows the writer's
 * state on late frames. The active dialog and the speaking character are state shared by all
 * dialogs, so callers set the character before Say for listeners of the start signal to see the
 * right one.
 */
#include "flowkit/SayDialog.h"

#include <algorithm>
#include <cmath>

#include "engine/core/GameRun.h"

namespace flowkit {

namespace {

struct Speaking {
  engine::Ref<SayDialog> dialog;
  engine::Ref<Character> character;
};

// Seconds the panel stays up after the writer has finished, before a fade may begin.
constexpr float kRestAfterLine = 0.1f;

template <class T>
std::string NameOf(T* object) {
  return object ? object->Name() : std::string();
}

}  // namespace

// Looks up who speaks at the moment of the call; the line doesn't store its character, so args
// kept for later can report somebody else.
Character* SayDialogEventArgs::Character() const {
  return flowkit::SayDialog::SpeakingCharacter();
}
engine::Picture* SayDialogEventArgs::CharacterImage() const {
  return SayDialog ? SayDialog->CharacterImage() : nullptr;
}
engine::Sprite* SayDialogEventArgs::ImageSprite() const {
  return CharacterImage() ? CharacterImage()->sprite.Get() : nullptr;
}
WriterAudio* SayDialogEventArgs::WriterAudio() const {
  return Writer ? Writer->AttachedAudio() : nullptr;
}

std::string SayDialogEventArgs::ToString() const {
  return "Say Dialog: " + NameOf(SayDialog.Get()) + "\nCharacter: " + NameOf(Character()) +
         "\nCharacter image: " + NameOf(CharacterImage()) +
         "\nImage Sprite: " + NameOf(ImageSprite()) + "\nText to Write: " + TextToWrite +
         "\nVoiceover Clip: " + NameOf(VoiceOverClip.Get()) + "\n";
}

SayDialogSignals& SayDialogSignals::Instance() {
  return engine::State<SayDialogSignals>();
}

SayDialog* SayDialog::ActiveSayDialog() {
  return engine::State<Speaking>().dialog;
}
void SayDialog::SetActiveSayDialog(SayDialog* dialog) {
  engine::State<Speaking>().dialog = dialog;
}
std::vector<SayDialog*> SayDialog::ActiveDialogs() {
  return engine::FindAll<SayDialog>();
}
Character* SayDialog::SpeakingCharacter() {
  return engine::State<Speaking>().character;
}

void SayDialog::OnCreate() {
  if (!canvasGroup) canvasGroup = Get<engine::CanvasGroup>();
  if (canvasGroup) canvasGroup->alpha = 0;
}

// Looks the writer up among the children on first use and tries again on later calls while none is
// found. Methods here call it before they touch `_writer` directly.
Writer* SayDialog::GetWriter() {
  if (!_writer) _writer = Owner()->GetInChildren<Writer>(true);
  return _writer;
}

void SayDialog::SetCharacter(Character* character) {
  // Shared state comes first, so the speaker changes even in a dialog without a name label or a
  // writer.
  engine::State<Speaking>().character = character;
  SetCharacterName(character ? character->NameText() : "",
                   character ? character->NameColor() : engine::Color());
  if (GetWriter() && _writer->AttachedAudio()) {
    // Without a character the voice is cleared, so a narrator's line doesn't sound like the last
    // speaker.
    _writer->AttachedAudio()->SetVoice(character ? character->Voice() : nullptr,
                                       character ? character->VoicePitch() : 1);
  }
}

void SayDialog::SetCharacterImage(engine::Sprite* portrait) {
  if (!_characterImage) return;
  _characterImage->sprite = portrait;
  _characterImage->Owner()->SetActive(portrait != nullptr);
}

void SayDialog::SetCharacterName(const std::string& name, engine::Color color) {
  if (!_nameText) return;
  _nameText->SetText(name);
  _nameText->color = color;
}

void SayDialog::Say(std::string text, bool clearPrevious, bool waitForInput, bool fade,
                    bool stopVoiceover, bool waitForVO, engine::Ref<engine::Sound> voiceOverClip,
                    std::function<void()> onComplete) {
  Owner()->SetActive(true);
  SayDialogEventArgs line{
      this, GetWriter(),   std::move(text), clearPrevious, waitForInput,
      fade, stopVoiceover, waitForVO,       voiceOverClip, std::move(onComplete)};
  SayDialogSignals::Instance().SignalStart(line);
  // Copied before OnComplete is replaced, so `told` keeps the caller's own callback. The wrapper
  // raises Ended first and then calls it, which means listeners hear of the end before the caller
  // starts anything new.
  SayDialogEventArgs told = line;
  line.OnComplete = [told = std::move(told)] {
    SayDialogSignals::Instance().SignalEnd(told);
    if (told.OnComplete) told.OnComplete();
  };
  StartRoutine(DoSay(std::move(line)));
}

engine::Routine SayDialog::DoSay(SayDialogEventArgs line) {
  Writer* writer = GetWriter();
  if (!writer) {
    // With no writer the line counts as over at once, so that whoever waits for it goes on.
    line.OnComplete();
    co_return;
  }
  if (writer->IsWriting()) {
    // Stop only sets a flag; the running Write sees it on a later frame, ends its line and calls
    // its own callback. Waiting for that keeps two routines from writing into one label.
    writer->Stop();
    while (_writer && _writer->IsWriting()) co_await engine::NextFrame();
  }
  CloseOthers();
  // Set only now, since until here the earlier line's setting still governed the fade.
  fadeWhenDone = line.FadeWhenDone;
  // A line that waits for nobody leaves the game to the player.
  if (canvasGroup) canvasGroup->blocksPointer = line.WaitForInput;
  co_await _writer->Write(line.TextToWrite, line.ClearPrevious, line.WaitForInput,
                          line.StopVoiceover, line.WaitForVO, line.VoiceOverClip, line.OnComplete);
}

void SayDialog::CloseOthers() {
  if (!closeOtherDialogs) return;
  for (SayDialog* other : ActiveDialogs()) {
    if (other != this) other->Owner()->SetActive(false);
  }
}

void SayDialog::OnLateFrame() {
  UpdateAlpha();
}

// Counts the rest down and only then lowers the target. With frames of 0.04 s the timer goes 0.1,
// 0.06, 0.02, 0, and the fourth call sets the target to 0. Without fadeWhenDone the target stays
// where it was, so the panel remains visible.
void SayDialog::FadeAfterLine() {
  if (fadeWhenDone && fadeCoolDownTimer <= 0) {
    targetAlpha = 0;
  } else {
    fadeCoolDownTimer = std::max(fadeCoolDownTimer - engine::Time::Delta(), 0.0f);
  }
}

void SayDialog::UpdateAlpha() {
  if (GetWriter() && _writer->IsWriting()) {
    targetAlpha = 1;
    fadeCoolDownTimer = kRestAfterLine;
  } else {
    FadeAfterLine();
  }
  // Without a canvas group nothing fades, and the panel isn't switched off below either.
  if (!canvasGroup) return;
  // A full fade takes `fadeDuration` seconds: at 0.25 and a frame of 0.05 s the step is 0.2, so
  // five frames. A duration of zero jumps there in one.
  float step = fadeDuration > 0 ? engine::Time::Delta() / fadeDuration : 1;
  float& alpha = canvasGroup->alpha;
  alpha = alpha < targetAlpha ? std::min(alpha + step, targetAlpha)
                              : std::max(alpha - step, targetAlpha);
  // Both must be down: in a frame of zero length an opening panel still has alpha 0 while its
  // target is already 1.
  if (alpha <= 0 && targetAlpha <= 0) Owner()->SetActive(false);
}

void DialogInput::OnPointerClick(engine::PointerEvent&) {
  auto* dialog = GetInParents<SayDialog>();
  if (dialog && dialog->GetWriter()) dialog->GetWriter()->OnNextLineEvent();
}

void NextLineMark::OnFrame() {
  auto* dialog = GetInParents<SayDialog>();
  bool shows = dialog && dialog->GetWriter() && dialog->GetWriter()->IsWaitingForInput();
  float bounce = static_cast<float>(std::abs(std::sin(engine::Time::UnscaledNow() * 5)));
  // Hidden by a zero scale while the object stays on. When shown, its height swings between 0.8
  // and 1.05, on unscaled time, so the game's time scale doesn't slow it.
  Owner()->SetLocalScale(shows ? engine::Vec3{1, 0.8f + 0.25f * bounce, 1} : engine::Vec3{});
}

ENGINE_TYPE(NextLineMark) {
  type.Base<engine::Component>();
}

ENGINE_TYPE(SayDialog) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(fadeWhenDone, fadeDuration, closeOtherDialogs, canvasGroup, _writer, _nameText,
                _storyText, _characterImage);
}

ENGINE_TYPE(DialogInput) {
  type.Base<engine::Component>();
}

}  // namespace flowkit
