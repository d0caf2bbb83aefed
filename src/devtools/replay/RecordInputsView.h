#pragma once

#include "devtools/menu/CheatsUISection.h"
#include "engine/ui/PointerEvent.h"
#include "toolkit/core/StageSingleton.h"

namespace devtools {

// The small panel over the whole game with which testers record, keep and play macros.
class RecordInputsView : public toolkit::StageSingleton<RecordInputsView> {
 public:
  static void ShowReplaySystemUI(bool shown);

  void StartRecording();
  void StopRecording();
  void CancelMacro();
  void SendAndUploadMacro();
  // Plays the one of that number, and hides this.
  void DownloadMacro();
  // Plays what was recorded last.
  void PlayMacro();
  // Marks touches, or no longer.
  void Test();

  void InitializeSingleton() override { SetAsPersistentSingleton(); }
  void OnEnable() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(RecordInputsView);
  static bool HasMacro();
  void HandleUI(bool isPlaying);
  void ShowButtons(bool isRecording);

  engine::Ref<engine::Label> timer;
  engine::Ref<engine::SceneObject> recButton, stopRectButton, saveReplay, menuMacros, recUI,
      topMenu;
  engine::Ref<engine::InputField> userName, descriptionFile, macroId;
};

// Shows and hides it.
class ReplayToolCheatView : public CheatsUISection {
 public:
  void ShowCanvas() { RecordInputsView::ShowReplaySystemUI(true); }
  void HideCanvas() { RecordInputsView::ShowReplaySystemUI(false); }
  // The way out of a macro that waits for ever.
  void StopPlaying();

 private:
  ENGINE_DESCRIBED(ReplayToolCheatView);
};

// Lets its panel be dragged about within the canvas. While a finger is on the panel, nothing is
// recorded.
class DragAndDropUI : public engine::Component,
                      public engine::IPotentialDrag,
                      public engine::IDrag {
 public:
  // Comes even when a button of the panel takes the press.
  void OnPotentialDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnLateFrame() override;

 private:
  int _finger = -1;
};

}  // namespace devtools
