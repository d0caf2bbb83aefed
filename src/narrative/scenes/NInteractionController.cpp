/*
 * Turns taps on an activity into its play. The activity's data names a flowchart, which Init
 * fetches; until that has succeeded, a tap starts no play. NInteractionController reports the tap,
 * drops those that came too early or began elsewhere, then stops what was playing before it runs a
 * block. Both click handlers use CheckForPriorityRemove, which can end the activity's priority.
 */
#include "narrative/scenes/NInteractionController.h"

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "narrative/dialogue/NarrativeAssets.h"
#include "narrative/scenes/NActivityController.h"
#include "online/FirebaseManager.h"

namespace narrative {

// The tap that ends a play must not begin another.
constexpr double kPauseAfterPlay = 0.4;

// --- Any activity -------------------------------------------------------------------------------

void NInteractionControllerBase::OnCreate() {
  _interactionCollider = Get<engine::Collider2D>();
}

NActivityController* NInteractionControllerBase::ActivityController() {
  // Looked up on first use, so callers don't depend on OnCreate having run. The result can still
  // be null, and then the next call tries again.
  if (!activityController) activityController = Get<NActivityController>();
  return activityController;
}

std::string NInteractionControllerBase::FlowchartIdentifier() {
  NActivityController* controller = ActivityController();
  // Activities without character data have no flowchart; they give the same empty text as a
  // missing controller, and Init stops on it.
  auto* data = controller ? dynamic_cast<NCharacterActivityData*>(controller->Data()) : nullptr;
  return data ? data->FlowchartId() : "";
}

std::string NInteractionControllerBase::PlacementName() {
  NActivityController* controller = ActivityController();
  if (!controller || !controller->Data()) return "";
  std::string name = engine::ToText(controller->Id());
  auto* data = dynamic_cast<NCharacterActivityData*>(controller->Data());
  if (!data) return name;
  const TovraCharacter* first = data->HasCharacters() ? data->Characters().front().Get() : nullptr;
  // Activity 1203 with a first character named Ann gives "1203_Ann", with character data but no
  // character "1203_CharacterUnnamed", and without character data just "1203".
  return name + "_" + (first ? first->NameText() : "CharacterUnnamed");
}

void NInteractionControllerBase::Init() {
  std::string id = FlowchartIdentifier();
  if (id.empty()) return;
  _flowchart = NarrativeAssets::GetActiveFlowchart(id);
  // The flowchart needs the way back to this controller, which also serves as its placement owner.
  if (_flowchart) _flowchart->SetInteractionController(this);
}

void NInteractionControllerBase::SetInteractionState(bool on) {
  if (_interactionCollider) _interactionCollider->SetEnabled(on);
}

void NInteractionControllerBase::CheckForPriorityRemove() {
  NActivityController* controller = ActivityController();
  if (!controller || !controller->Data()) return;
  NNarrativeActivityExclusions& rules = controller->Data()->Exclusions();
  // The other two triggers leave the flag alone here, so a tap doesn't end those priorities.
  if (rules.PriorityRemoveTriggerType() == ActivityPriorityRemoveTrigger::Interaction) {
    rules.SetAppearDateRecentlyChanged(false);
  }
}

void NInteractionControllerBase::OnPointerClick(engine::PointerEvent&) {
  CheckForPriorityRemove();
  onPointerDown.Invoke();
}

// --- Somebody to talk to ------------------------------------------------------------------------

void NInteractionController::OnPointerClick(engine::PointerEvent& event) {
  NActivityController* controller = ActivityController();
  int id = controller ? controller->Id() : 0;
  // Sent before the checks below, so taps that start no play are reported too. The scene is worked
  // out from the id: were kActivitiesOfScene 100, activity 1203 would belong to scene 12.
  online::FirebaseManager::SendEvents("ActivityInteraction",
                                      {{"Name", controller ? controller->Name() : Name()},
                                       {"ActivityID", id},
                                       {"Scene", id / NActivityData::kActivitiesOfScene}});
  engine::TimeSpan elapsed =
      engine::Platform::Current().clock->LocalNow() - flowkit::Block::LastStart();
  // The press must have begun on this object; a pointer that was pressed elsewhere and released
  // here doesn't count.
  if (!Flowchart() || event.pressed.Get() != Owner()) return;
  // Counted from the last block's start: a tap 0.3 seconds after it is dropped, one after 0.5
  // plays. A negative time means that the local clock was set back; without the first test, taps
  // would be dropped until the clock had caught up.
  if (elapsed >= engine::TimeSpan() && elapsed.TotalSeconds() <= kPauseAfterPlay) return;
  // Comes after the checks, so a dropped tap doesn't cost the activity its priority.
  CheckForPriorityRemove();
  CallFlowChartWithInitBlock();
}

void NInteractionController::CallFlowChartWithStartingBlockName(const std::string& block) {
  if (!Flowchart()) {
    engine::Log::Error("{} Activity -> Character Flowchart NULL", Name());
    return;
  }
  CleanFlowkitFlowchartBlocksAndSayDialogues();
  constexpr std::string_view kClone = "(Clone)";
  std::string name = block;
  // Removes every occurrence, so "Init(Clone)(Clone)" becomes "Init". The search starts over after
  // each removal because the text has shifted.
  for (size_t at; (at = name.find(kClone)) != std::string::npos;) name.erase(at, kClone.size());
  Flowchart()->ExecuteBlock(name);
}

void NInteractionController::CleanFlowkitFlowchartBlocksAndSayDialogues() {
  // The stop comes first, while the earlier flowcharts are still the ones on record; only then
  // does this one become the last.
  NarrativeAssets::StopAllBlocksInLastFlowcharts();
  NarrativeAssets::ResetAllActiveSayDialogs();
  NarrativeAssets::AssignLastFlowchart(Flowchart());
}

ENGINE_TYPE(NInteractionControllerBase) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(activityController, onPointerDown);
}
ENGINE_TYPE(NInteractionController) {
  type.Base<NInteractionControllerBase>();
}

}  // namespace narrative
