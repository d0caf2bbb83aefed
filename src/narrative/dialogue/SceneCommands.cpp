/*
 * Runs the flowchart commands that move the story between scenes and govern which activities
 * appear in them, and when. All of them reach the running scenes through one shared pointer,
 * INarrativeScenes::Current, which may be null, so the commands test it first. An OnEnter reads
 * its settings, asks the scenes to act or writes an answer into a flowchart variable, and ends
 * with Continue, so a missing scene or activity doesn't stall the dialogue. FindActivity and
 * DatesOf are the common lookups, and they turn a missing scene into a null or an unbounded range.
 * The blocks at the end list each command's base and fields for the engine.
 */
#include "narrative/dialogue/SceneCommands.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "flowkit/Flowchart.h"
#include "narrative/dialogue/NarrativeScenes.h"

namespace narrative {

using engine::DateTime;
using engine::Log::Info;

namespace {

// Kept in engine::State rather than in a command, so that all commands see the same scenes.
struct Scenes {
  engine::Ref<INarrativeScenes> current;
};
// An activity's id carries its scene: id divided by this, rounded down. Activity 3042 belongs to
// scene 3.
constexpr int kActivitiesOfScene = 1000;

std::string Quoted(const std::string& text) {
  return "\"" + text + "\"";
}

}  // namespace

// Null until SetCurrent has been given something, so callers have to test the result.
INarrativeScenes* INarrativeScenes::Current() {
  return engine::State<Scenes>().current;
}
void INarrativeScenes::SetCurrent(INarrativeScenes* scenes) {
  engine::State<Scenes>().current = scenes;
}

// --- Scenes -------------------------------------------------------------------------------------

void CallActivity::OnEnter() {
  auto* scenes = INarrativeScenes::Current();
  // The list must hold something because front() is read next. A negative current scene counts as
  // no scene, and then nothing is called.
  if (scenes && !_activityID.empty() && scenes->CurrentScene() >= 0) {
    // Only the first id decides on the scene, but the whole list is handed on. With {2005, 3001}
    // it is scene 2 that receives both ids.
    int scene = _activityID.front() / kActivitiesOfScene;
    if (scene != scenes->CurrentScene()) {
      scenes->ChangeToScene(scene, _activityID);
    } else if (_keepActivities) {
      // Matters only within the current scene; a change to another scene doesn't look at
      // _keepActivities.
      scenes->LoadActivitiesWithoutReload(_activityID);
    } else {
      scenes->ReloadCurrentScene(_activityID);
    }
  }
  Continue();
}

std::string CallActivity::GetSummary() const {
  auto* scenes = INarrativeScenes::Current();
  if (_activityID.empty() || !scenes) return "<None>";
  int first = _activityID.front();
  // The parentheses are needed, since + binds tighter than ?: and the scene would otherwise be
  // added to the name alone. {2005} gives the quoted name, {2005, 2006} gives "<Multiple
  // activities>", and both end with scene 2.
  return (_activityID.size() > 1 ? "<Multiple activities>" : Quoted(scenes->ActivityName(first))) +
         " of the scene " + scenes->Describe(first / kActivitiesOfScene);
}

void ChangeToScene::OnEnter() {
  auto* scenes = INarrativeScenes::Current();
  Info(_Activities.empty() ? "Change scene WITHOUT activities" : "Change scene WITH activities");
  for (int activity : _Activities) Info("activity: {}", activity);
  if (scenes) {
    // An empty list is passed as nullopt, so the scenes can tell "no activities chosen" from a
    // list. The explicit optional gives both branches of the ?: one type.
    scenes->ChangeToScene(_sceneID, _Activities.empty()
                                        ? std::nullopt
                                        : std::optional<std::vector<int>>(_Activities));
  }
  Continue();
}

std::string ChangeToScene::GetSummary() const {
  auto* scenes = INarrativeScenes::Current();
  // A scene id that the scenes don't know is summed up like a missing scene.
  return scenes && scenes->HasScene(_sceneID) ? scenes->Describe(_sceneID) : "<None>";
}

void CallWaitActivity::OnEnter() {
  auto* scenes = INarrativeScenes::Current();
  if (scenes && activityID >= 0) {
    // The new wait has to be stored before the reload, so that the reloaded scene can take it up.
    // An id below 0 skips both steps.
    scenes->OverwriteWaitActivity(activityID, TimeSpan);
    scenes->ReloadCurrentScene(std::nullopt);
  }
  Continue();
}

void ResetOverwrittenWaitActivity::OnEnter() {
  // Takes the overwriting back without reloading the scene, unlike CallWaitActivity.
  if (auto* scenes = INarrativeScenes::Current()) scenes->ResetWaitActivity();
  Continue();
}

// --- Activities ---------------------------------------------------------------------------------

static engine::SceneObject* FindActivity(int activity) {
  // Null stands both for an unknown activity and for no scenes at all; the checks below answer
  // false in either case.
  auto* scenes = INarrativeScenes::Current();
  return scenes ? scenes->FindActivity(activity) : nullptr;
}

void CheckActivityInScene::OnEnter() {
  // Written whether found or not, so an answer from an earlier run of the command can't linger in
  // the variable.
  GetFlowchart()->SetValue(existVariable, FindActivity(activityIDToCheck) != nullptr);
  Continue();
}

void CheckIfExistActivity::OnEnter() {
  // The same test as in CheckActivityInScene, with the answer logged as well.
  bool exists = FindActivity(activityId) != nullptr;
  Info("<color=orange>::: existActivity:::</color> {}", exists);
  GetFlowchart()->SetValue(sourceVariable, exists);
  Continue();
}

void HideActivity::OnEnter() {
  // An activity that isn't found is passed over without a report.
  if (engine::SceneObject* activity = FindActivity(activityId)) activity->SetActive(false);
  Continue();
}

// --- When they appear ---------------------------------------------------------------------------

static AppearRange DatesOf(int activity) {
  // Without scenes the range is unbounded, so the two getters below still have a date to write.
  auto* scenes = INarrativeScenes::Current();
  return scenes ? scenes->AppearDates(activity)
                : AppearRange{DateTime::MinValue(), DateTime::MaxValue()};
}

void GetActivityStartAppearDate::OnEnter() {
  GetFlowchart()->SetValue(sourceVariable, DatesOf(activityId).start);
  Continue();
}

void GetActivityEndAppearDate::OnEnter() {
  GetFlowchart()->SetValue(sourceVariable, DatesOf(activityId).end);
  Continue();
}

void SetActivityStartAppearDate::OnEnter() {
  auto* scenes = INarrativeScenes::Current();
  // Reports and goes on, leaving dates and preferences untouched, when the activity is unknown.
  if (!scenes || !scenes->HasActivity(activityId)) {
    Report("there is no activity " + engine::ToText(activityId));
    return Continue();
  }
  // Always keeps the earliest date there is. NeverAgain takes the latest one, a start that no real
  // time reaches. The variable is read only for Custom.
  DateTime start = DateTime::MinValue();
  if (mode == AppearMode::Custom) start = GetFlowchart()->GetValue<DateTime>(sourceVariable);
  if (mode == AppearMode::NeverAgain) start = DateTime::MaxValue();
  // Dates are stored as a pair, so the present end is read back to keep it while the start
  // changes.
  scenes->SetAppearDates(activityId, {start, DatesOf(activityId).end});
  if (showAlertDialog) {
    engine::Preferences& stored = engine::Platform::Current().preferences;
    std::string id = engine::ToText(activityId);
    // The id is part of the key, so each activity has its own alert: 2005 writes
    // "DialogAlert-2005" and "DialogAlertDate-2005". The earliest date is stored as the alert's
    // date.
    stored.SetInt("DialogAlert-" + id, 1);
    stored.SetText("DialogAlertDate-" + id, engine::ToText(DateTime::MinValue()));
  }
  // An activity that shall not come back gives up its priority too; the other modes leave it
  // alone.
  if (mode == AppearMode::NeverAgain) scenes->RemovePriority(activityId);
  Continue();
}

void SetActivityEndAppearDate::OnEnter() {
  auto* scenes = INarrativeScenes::Current();
  if (!scenes || !scenes->HasActivity(activityId)) {
    Report("there is no activity " + engine::ToText(activityId));
    return Continue();
  }
  // Any mode but Custom leaves the end open by using the latest date.
  DateTime end = mode == AppearMode::Custom ? GetFlowchart()->GetValue<DateTime>(sourceVariable)
                                            : DateTime::MaxValue();
  // The mirror of the start command: the present start is read back so that only the end changes.
  scenes->SetAppearDates(activityId, {DatesOf(activityId).start, end});
  Continue();
}

void ResetAppearDate::OnEnter() {
  if (auto* scenes = INarrativeScenes::Current()) {
    // An empty list resets nothing.
    for (int activity : activityId) scenes->ResetAppearDates(activity);
  }
  Continue();
}

// Two separate enums share the name AppearMode, and only the one for the start has NeverAgain.
ENGINE_ENUM(SetActivityStartAppearDate::AppearMode, Always, Custom, NeverAgain);
ENGINE_ENUM(SetActivityEndAppearDate::AppearMode, Always, Custom);

ENGINE_TYPE(CallActivity) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(_activityID, _keepActivities);
}
ENGINE_TYPE(ChangeToScene) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(_sceneID, _Activities);
}
ENGINE_TYPE(CallWaitActivity) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityID, TimeSpan);
}
ENGINE_TYPE(CheckActivityInScene) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityIDToCheck, existVariable);
}
ENGINE_TYPE(CheckIfExistActivity) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityId, sourceVariable);
}
ENGINE_TYPE(HideActivity) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityId);
}
ENGINE_TYPE(GetActivityStartAppearDate) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityId, sourceVariable);
}
ENGINE_TYPE(GetActivityEndAppearDate) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityId, sourceVariable);
}
ENGINE_TYPE(SetActivityStartAppearDate) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityId, mode, showAlertDialog, sourceVariable);
}
ENGINE_TYPE(SetActivityEndAppearDate) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityId, mode, sourceVariable);
}
ENGINE_TYPE(ResetAppearDate) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(activityId);
}
ENGINE_TYPE(ResetOverwrittenWaitActivity) {
  type.Base<flowkit::Command>();
}

}  // namespace narrative
