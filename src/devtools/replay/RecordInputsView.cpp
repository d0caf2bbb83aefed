/*
 * Joins the panel's buttons to two singletons, the recorder and the player, which hold the macro
 * and the state of recording and playing; the panel itself keeps only its widgets. Recorded text
 * goes from the recorder straight to the player or, through CheatsManager, to the server, and a
 * downloaded macro goes to the player. The player's OnReading event hides the panel's parts while
 * a macro plays. Dragging moves the panel and holds the recorder off until the finger has left.
 */
#include "devtools/replay/RecordInputsView.h"

#include <algorithm>

#include "devtools/cheats/CheatsManager.h"
#include "devtools/replay/ReadReplayInputs.h"
#include "devtools/replay/WriteReplayInputs.h"
#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "toolkit/debug/PointerInput.h"

namespace devtools {

ENGINE_TYPE(RecordInputsView) {
  RecordInputsView::Describe(type);
  ENGINE_FIELDS(timer, recButton, stopRectButton, saveReplay, menuMacros, recUI, topMenu, userName,
                descriptionFile, macroId);
  ENGINE_METHODS(StartRecording, StopRecording, CancelMacro, SendAndUploadMacro, DownloadMacro,
                 PlayMacro, Test);
}
ENGINE_TYPE(ReplayToolCheatView) {
  type.Base<CheatsUISection>();
  ENGINE_METHODS(ShowCanvas, HideCanvas, StopPlaying);
}
ENGINE_TYPE(DragAndDropUI) {
  type.Base<engine::Component>();
}

static void Tell(const char* text) {
  engine::Platform::Current().device.toasts->Show(text, true);
}

// A request to hide does nothing when there is no panel yet; only a request to show goes to
// Instance() regardless.
void RecordInputsView::ShowReplaySystemUI(bool shown) {
  if (shown || IsInstanceAvailable()) Instance()->Owner()->SetActive(shown);
}

// OnReading tells only of changes, so the state of the moment is taken over by hand: a panel
// opened during a recording shows the stop button at once.
void RecordInputsView::OnEnable() {
  auto* player = ReadReplayInputs::Instance();
  player->OnReading.Add(WhileEnabled(this), &RecordInputsView::HandleUI);
  HandleUI(ReadReplayInputs::IsReading());
  // Has to follow HandleUI, which turns saveReplay on whenever nothing plays.
  saveReplay->SetActive(false);
  ShowButtons(WriteReplayInputs::Instance()->IsWriting());
}

void RecordInputsView::OnFrame() {
  timer->SetText(WriteReplayInputs::Instance()->GetActualTimer());
}

void RecordInputsView::HandleUI(bool isPlaying) {
  for (const auto& part : {saveReplay, recUI, topMenu}) part->SetActive(!isPlaying);
}

void RecordInputsView::ShowButtons(bool isRecording) {
  recButton->SetActive(!isRecording);
  menuMacros->SetActive(!isRecording);
  stopRectButton->SetActive(isRecording);
}

void RecordInputsView::StartRecording() {
  WriteReplayInputs::Instance()->StartRecording();
  saveReplay->SetActive(false);
  ShowButtons(true);
}

void RecordInputsView::StopRecording() {
  WriteReplayInputs::Instance()->StopRecording();
  saveReplay->SetActive(true);
  ShowButtons(false);
}

// Only closes the offer to save. The text stays in the recorder, so PlayMacro can still play it.
void RecordInputsView::CancelMacro() {
  saveReplay->SetActive(false);
}

bool RecordInputsView::HasMacro() {
  if (!WriteReplayInputs::Instance()->GetCurrentMacro().empty()) return true;
  engine::Log::Error("Macro is Empty");
  Tell("Macro is Empty");
  return false;
}

void RecordInputsView::PlayMacro() {
  if (!HasMacro()) return;
  ReadReplayInputs::Instance()->StartReadingFile(WriteReplayInputs::Instance()->GetCurrentMacro());
}

// The answer may come when the panel is long hidden, so neither callback captures anything of it.
void RecordInputsView::SendAndUploadMacro() {
  if (!HasMacro()) return;
  auto* recorder = WriteReplayInputs::Instance();
  CheatsManager::UploadMacro(
      userName->Text(), descriptionFile->Text(), recorder->GetCurrentMacro(),
      recorder->RecordedAt(),
      [](int id) {
        engine::Platform::Current().device.dialogs->Show(
            {.title = "Server Message",
             .message = engine::Format("The Uploaded Macro ID is: {0}", id),
             .accept = "Ok"});
      },
      [] { Tell("Error uploading macro"); });
}

void RecordInputsView::DownloadMacro() {
  std::optional<int> id = engine::ParseInt(macroId->Text());
  // Text that is no whole number ends here, without a message.
  if (!id) return;
  CheatsManager::DownloadMacro(
      *id,
      [](const Macro& macro) {
        ReadReplayInputs::Instance()->StartMacro(macro);
        ShowReplaySystemUI(false);
      },
      [] { Tell("Error downloading macro"); });
}

void RecordInputsView::Test() {
  toolkit::PointerInput::Toggle(false);
}

void ReplayToolCheatView::StopPlaying() {
  if (ReadReplayInputs::IsReading()) ReadReplayInputs::Instance()->StopReadingFile();
}

// --- The panel's place ---------------------------------------------------------------------------

void DragAndDropUI::OnPotentialDrag(engine::PointerEvent& event) {
  _finger = event.finger;
  WriteReplayInputs::Instance()->SetWriteAllowed(false);
}

void DragAndDropUI::OnDrag(engine::PointerEvent& event) {
  auto* rect = Get<engine::RectTransform>();
  auto* canvas = engine::Canvas::Of(Owner())->Get<engine::RectTransform>();
  auto place = canvas->ScreenToLocal(event.position, event.PressCamera());
  // Without a point on the canvas the panel stays where it was.
  if (!place) return;
  engine::Rect area = canvas->Rect();
  // Half the size on each side keeps the whole panel inside, given that its position is its
  // middle. On a canvas from -200 to 200, a panel 100 wide can go from -150 to 150. It has to fit
  // in the canvas, as std::clamp needs the lower bound not to exceed the upper.
  engine::Vec2 half = rect->Size() * 0.5f;
  Owner()->SetLocalPosition({std::clamp(place->x, area.x + half.x, area.Right() - half.x),
                             std::clamp(place->y, area.y + half.y, area.Top() - half.y), 0});
}

// Late: the recorder must not see the finger leave.
void DragAndDropUI::OnLateFrame() {
  const auto& touches = engine::Input::Touches();
  bool isOn = std::ranges::any_of(touches, [this](const engine::Touch& t) {
    return t.finger == _finger && t.phase < engine::TouchPhase::Ended;
  });
  if (_finger < 0 || isOn) return;
  // With no finger left to wait for, later frames return early and leave the recorder's permission
  // alone.
  _finger = -1;
  auto* recorder = WriteReplayInputs::Instance();
  // Writing comes back only if a recording still runs; the stop button may have ended it under
  // this very finger.
  recorder->SetWriteAllowed(recorder->IsWriting());
}

}  // namespace devtools
