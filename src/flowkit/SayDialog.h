#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/PointerEvent.h"
#include "flowkit/Character.h"
#include "flowkit/Writer.h"

namespace flowkit {

class SayDialog;

// One line, as it was asked for.
struct SayDialogEventArgs {
  engine::Ref<flowkit::SayDialog> SayDialog;
  engine::Ref<flowkit::Writer> Writer;
  std::string TextToWrite;
  bool ClearPrevious = true, WaitForInput = true, FadeWhenDone = true;
  bool StopVoiceover = true, WaitForVO = false;
  engine::Ref<engine::Sound> VoiceOverClip;
  std::function<void()> OnComplete;

  flowkit::Character* Character() const;
  engine::Picture* CharacterImage() const;
  engine::Sprite* ImageSprite() const;
  flowkit::WriterAudio* WriterAudio() const;
  std::string ToString() const;
};

// Raised around every line of the game.
struct SayDialogSignals {
  engine::Event<const SayDialogEventArgs&> Started, Ended;
  static SayDialogSignals& Instance();
  void SignalStart(const SayDialogEventArgs& args) { Started.Invoke(args); }
  void SignalEnd(const SayDialogEventArgs& args) { Ended.Invoke(args); }
};

// The panel in which somebody speaks. It shows itself with a line and fades by itself.
class SayDialog : public engine::Component {
 public:
  // The one that lines without one of their own use.
  static SayDialog* ActiveSayDialog();
  static void SetActiveSayDialog(SayDialog* dialog);
  static std::vector<SayDialog*> ActiveDialogs();
  static Character* SpeakingCharacter();

  virtual void SetCharacter(Character* character);
  // None hides it.
  void SetCharacterImage(engine::Sprite* portrait);
  void SetCharacterName(const std::string& name, engine::Color color);
  virtual void Say(std::string text, bool clearPrevious, bool waitForInput, bool fadeWhenDone,
                   bool stopVoiceover, bool waitForVO, engine::Ref<engine::Sound> voiceOverClip,
                   std::function<void()> onComplete);

  Writer* GetWriter();
  engine::Label* StoryText() const { return _storyText; }
  engine::Label* NameText() const { return _nameText; }
  engine::Picture* CharacterImage() const { return _characterImage; }

  void OnCreate() override;
  void OnLateFrame() override;

 protected:
  virtual void UpdateAlpha();
  virtual engine::Routine DoSay(SayDialogEventArgs line);
  // Moves `targetAlpha` once the line is over and the time after it has passed.
  void FadeAfterLine();
  void CloseOthers();

  bool fadeWhenDone = true;
  float fadeDuration = 0.25f;
  bool closeOtherDialogs = true;
  float targetAlpha = 0;
  float fadeCoolDownTimer = 0;
  engine::Ref<engine::CanvasGroup> canvasGroup;

 private:
  ENGINE_DESCRIBED(SayDialog);
  engine::Ref<Writer> _writer;
  engine::Ref<engine::Label> _nameText, _storyText;
  engine::Ref<engine::Picture> _characterImage;
};

// Hands the player's taps to the writer of its dialog; on a graphic that covers the screen.
class DialogInput final : public engine::Component, public engine::IPointerClick {
 public:
  void OnPointerClick(engine::PointerEvent&) override;
};

// Bounces while the writer waits for the player, and hides otherwise.
class NextLineMark final : public engine::Component {
 public:
  void OnFrame() override;
};

}  // namespace flowkit
