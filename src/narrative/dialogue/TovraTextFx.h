#pragma once

#include "flowkit/TypewriterPlayer.h"
#include "narrative/dialogue/TovraSayDialog.h"

// A say dialog whose text is typed by its label's typewriter player. The first tap shows the rest,
// the next one goes on.
namespace narrative {

class TovraFlowkitTextFxPlayer final : public flowkit::TypewriterPlayer {
 public:
  bool TypewriterStarted() const { return _typewriterStarted; }
  bool TypewriterFinished() const { return _typewriterFinished; }
  // From the line's start until the player has gone on.
  bool IsTyping() const { return _isTyping; }

  void OnStartFlowkitTypewriter();
  void ResetTypewriter() { _typewriterStarted = _isTyping = false; }
  void OnCreate() override;

 private:
  void OnShown() { _typewriterFinished = true; }
  bool _typewriterStarted = false;
  bool _typewriterFinished = true;
  bool _isTyping = false;
};

class TovraTextFxWriter final : public flowkit::Writer {
 public:
  void OnCreate() override;
  void OnNextLineEvent() override;
  // Not before all letters are there.
  bool IsWaitingForInput() const override;

 private:
  ENGINE_DESCRIBED(TovraTextFxWriter);
  void OnFlowkitWriterInput(flowkit::Writer* writer);
  void OnLetters(bool isVoiced);
  engine::Ref<TovraFlowkitTextFxPlayer> _player;
};

class TovraTextFxSayDialog final : public TovraSayDialog {
 public:
  void OnCreate() override;

 protected:
  void UpdateAlpha() override;
  engine::Routine DoSay(flowkit::SayDialogEventArgs line) override;

 private:
  ENGINE_DESCRIBED(TovraTextFxSayDialog);
  void OnFlowkitWriterStates(flowkit::Writer* writer, flowkit::WriterState state);
  engine::Ref<TovraFlowkitTextFxPlayer> _player;
};

}  // namespace narrative
