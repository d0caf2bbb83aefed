/*
 * Lets a typewriter player reveal the text while the flowkit writer keeps control of the line.
 * When the writer signals its start, the dialog starts the player; the player's letters drive the
 * writer's audio, and its flags decide whether a tap completes the text or moves on. The dialog
 * stays visible as long as the player counts as typing, then fades.
 */
#include "narrative/dialogue/TovraTextFx.h"

#include <algorithm>

#include "engine/core/GameRun.h"

namespace narrative {

using flowkit::WriterSignals;
using flowkit::WriterState;

// --- The player ---------------------------------------------------------------------------------

void TovraFlowkitTextFxPlayer::OnCreate() {
  TypewriterPlayer::OnCreate();
  onTextShowed.Add(this, &TovraFlowkitTextFxPlayer::OnShown);
}

void TovraFlowkitTextFxPlayer::OnStartFlowkitTypewriter() {
  // The flags are set before showing starts, so a text that is shown at once can still mark itself
  // finished.
  _typewriterStarted = true;
  _typewriterFinished = false;
  _isTyping = true;
  StartShowingText();
}

// --- The writer ---------------------------------------------------------------------------------

void TovraTextFxWriter::OnCreate() {
  // The player times the letters, so the writer's own speed is set to 0.
  writingSpeed = 0;
  WriterSignals::Instance().OnWriterInput.Add(this, &TovraTextFxWriter::OnFlowkitWriterInput);
  if (_player) _player->onLetters.Add(this, &TovraTextFxWriter::OnLetters);
}

bool TovraTextFxWriter::IsWaitingForInput() const {
  // The player counts as finished before its first line, so only a line in progress holds this
  // back.
  return Writer::IsWaitingForInput() && (!_player || _player->TypewriterFinished());
}

void TovraTextFxWriter::OnLetters(bool isVoiced) {
  if (AttachedAudio()) AttachedAudio()->OnLetter(isVoiced);
}

void TovraTextFxWriter::OnNextLineEvent() {
  if (!_player) return Writer::OnNextLineEvent();
  // The first tap only shows the rest.
  inputFlag = _player->TypewriterFinished();
  // IsTyping stays true after the last letter until the typewriter is reset, so the tap that moves
  // on is notified as well as the one that completes the text.
  if (_player->IsTyping()) NotifyInput();
}

void TovraTextFxWriter::OnFlowkitWriterInput(flowkit::Writer*) {
  if (!_player) return;
  if (_player->TypewriterFinished()) {
    // Clears IsTyping, which is what lets the dialog begin to fade.
    _player->ResetTypewriter();
  } else {
    _player->SkipTypewriter();
  }
}

// --- The dialog ---------------------------------------------------------------------------------

void TovraTextFxSayDialog::OnCreate() {
  TovraSayDialog::OnCreate();
  WriterSignals::Instance().OnWriterState.Add(this, &TovraTextFxSayDialog::OnFlowkitWriterStates);
}

void TovraTextFxSayDialog::OnFlowkitWriterStates(flowkit::Writer* writer, WriterState state) {
  // The signal is shared by all writers, so those of other dialogs are filtered out.
  if (state == WriterState::Start && writer == GetWriter() && _player) {
    _player->OnStartFlowkitTypewriter();
  }
}

void TovraTextFxSayDialog::UpdateAlpha() {
  if (_player && _player->IsTyping()) {
    targetAlpha = 1;
    fadeCoolDownTimer = 0.1f;
  } else {
    FadeAfterLine();
  }
  if (!canvasGroup) return;
  if (fadeDuration <= 0) {
    canvasGroup->alpha = targetAlpha;
    return;
  }
  // With a fadeDuration of 0.5 and a frame of 0.1 the step is 0.2, so a full fade takes about five
  // frames; min and max keep it from passing the target.
  float step = engine::Time::Delta() / fadeDuration;
  float alpha = canvasGroup->alpha;
  alpha = alpha < targetAlpha ? std::min(alpha + step, targetAlpha)
                              : std::max(alpha - step, targetAlpha);
  canvasGroup->alpha = alpha;
  if (alpha <= 0) Owner()->SetActive(false);
}

engine::Routine TovraTextFxSayDialog::DoSay(flowkit::SayDialogEventArgs line) {
  // An unfinished line is first shown whole, and the new one waits until it no longer counts as
  // typing. The player is tested again after each frame because it may be gone by then.
  if (_player && _player->IsTyping()) {
    _player->SkipTypewriter();
    while (_player && _player->IsTyping()) co_await engine::NextFrame();
  }
  // The base class gets the line without its voice clip.
  line.VoiceOverClip = nullptr;
  co_await TovraSayDialog::DoSay(std::move(line));
}

ENGINE_TYPE(TovraFlowkitTextFxPlayer) {
  type.Base<flowkit::TypewriterPlayer>();
}
ENGINE_TYPE(TovraTextFxWriter) {
  type.Base<flowkit::Writer>();
  ENGINE_FIELDS(_player);
}
ENGINE_TYPE(TovraTextFxSayDialog) {
  type.Base<TovraSayDialog>();
  ENGINE_FIELDS(_player);
}

}  // namespace narrative
