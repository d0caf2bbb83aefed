/*
 * Keeps the one scene that is shown, replaces it with another or takes it away, and tells
 * listeners through events. The public calls go through Change, which fades, or ChangeAtOnce,
 * which doesn't; both end in DoChangeToScene, which loads either a wait activity's scene or the
 * one asked for. The templates, the live scene and the events share one state object. Its table of
 * scenes must be filled, by Initialize or a first call of Scenes, before a change is asked for,
 * since the changes look ids up in it directly.
 */
#include "narrative/scenes/NSceneManager.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "framework/save/SaveManager.h"
#include "framework/start/TransitionController.h"
#include "framework/time/NTimeManager.h"
#include "framework/tools/Tovra.h"
#include "narrative/dialogue/NarrativeAssets.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/NGameManager.h"
#include "narrative/scenes/SceneRuntime.h"
#include "online/FirebaseManager.h"
#include "toolkit/camera/CameraDrag.h"
#include "toolkit/records/DatesManager.h"

namespace narrative {

using engine::DateTime;
using engine::Ref;
using engine::TimeSpan;
using framework::NTimeManager;
using framework::Tovra;
using toolkit::CameraDrag;
using Runtime = NSceneController::RuntimeData;

namespace {

// The time of the last load is kept in the save under this key, so another value would lose the
// times already saved. The last scene's id goes to the preferences instead, and the shuffle date
// to DatesManager.
const framework::Guid kLastLoadedSceneDate =
    *framework::Guid::Parse("f26554ba-e297-4a67-8884-7d340fc6b222");
constexpr const char* kLastLoadedScene = "LastLoadedScene";
constexpr const char* kSceneShuffle = "SceneShuffle";

// The scenes are templates and are never shown themselves; current is the live copy, and null
// means that the player is in the inn.
struct Shown {
  std::map<int, Ref<NSceneController>> scenes;
  Ref<NSceneController> current;
  bool locksAutomaticDiaries = false;
  engine::Event<int, ActivityIds&> loadStart;
  engine::Event<NSceneController*, const ActivityIds&> loadEnd;
  engine::Event<> isReady, left;
};
Shown& All() {
  return engine::State<Shown>();
}

// --- The change itself --------------------------------------------------------------------------

void InitializeCamera() {
  // Needs a current scene, and reads its focus, so the focus must be set before this runs.
  CameraDrag* drag = Tovra::CameraDrag();
  NSceneController* scene = All().current;
  if (drag) drag->Initialize(scene->SceneData()->CameraSettings(), scene->FocusedActivity());
}

void LoadWaitActivity(NActivityData& wait, bool focusActivity) {
  NSceneData& data = *wait.Scene();
  data.RuntimeData().SetOverwrittenActivities({});
  NSceneManager::SetLastLoadedSceneId(data.Id());
  NSceneController* source = All().scenes[data.Id()];
  // The objects start listening when they are created, so they must exist before the start event
  // is fired.
  auto objects = source->GenerateSceneObjects();
  ActivityIds alone{wait.Id()};
  All().loadStart.Invoke(data.Id(), alone);
  // Load takes no ids: ChooseActivities finds the wait activity by itself. What listeners do to
  // the list above therefore has no effect on this load.
  All().current = source->Load();
  All().current->SetGeneratedSceneObjects(std::move(objects));
  if (focusActivity) All().current->SetFocusedActivityById(wait.Id());
  if (CameraDrag* drag = Tovra::CameraDrag()) {
    // The camera can't be dragged during a wait and may stand outside the bounds. The next change
    // or Leave restricts it again.
    drag->SetDraggableDirection(CameraDrag::DragDirection::None);
    drag->SetRestrictPositionInsideBounds(false);
  }
  if (focusActivity) InitializeCamera();
}

// What the scene's objects have to say about the load.
void Ask(const std::vector<Ref<NSceneObject>>& objects) {
  Runtime::State& state = Runtime::State::Current();
  // Cleared first, so that answers from the scene before don't carry over. If several objects
  // exclude random activities, the last one is recorded.
  All().locksAutomaticDiaries = state.randomActivitiesExcluded = false;
  state.randomActivitiesSceneObjectExcluder = nullptr;
  for (NSceneObject* object : objects) {
    if (object->StopAutomaticDiaries()) All().locksAutomaticDiaries = true;
    if (!object->OnlyLoadOverwrittenActivities()) continue;
    state.randomActivitiesExcluded = true;
    state.randomActivitiesSceneObjectExcluder = object;
  }
}

void LoadUsual(int id, ActivityIds& activities, bool focusActivity) {
  // A locked scene can still be shown, but it isn't remembered as the last one and doesn't restart
  // the shuffle time.
  if (NSceneManager::GetUnlockedScenes().contains(id)) NSceneManager::SetLastLoadedSceneId(id);
  NSceneController* source = All().scenes[id];
  auto objects = source->GenerateSceneObjects();
  Ask(objects);
  if (CameraDrag* drag = Tovra::CameraDrag()) {
    drag->SetDraggableDirection(CameraDrag::DragDirection::All);
  }
  // Listeners may edit the list in place, so this must come before DoLoad; the focus below and the
  // end event use the edited list too.
  All().loadStart.Invoke(id, activities);
  All().current = source->DoLoad(activities, Runtime::State::Current().randomActivitiesExcluded);
  All().current->SetGeneratedSceneObjects(std::move(objects));
  if (!focusActivity) return;
  // The first forced activity gets the focus; only when nothing is forced does the game's order of
  // characters decide.
  if (!activities.empty()) {
    All().current->SetFocusedActivityById(activities.front());
  } else if (NGameManager* game = NGameManager::Instance()) {
    All().current->SetFocusedActivityByName(game->FocusPriority());
  }
  InitializeCamera();
}

void DoChangeToScene(int id, ActivityIds activities, bool focusActivity) {
  framework::SaveManager::SetPersistentVariable(kLastLoadedSceneDate, NTimeManager::CurrentTime());
  if (CameraDrag* drag = Tovra::CameraDrag()) drag->SetRestrictPositionInsideBounds(true);
  Runtime::Initialize();
  NActivityData* wait = Runtime::OverwrittenWaitActivity::ActivityData();
  // A wait activity overrides the id that was asked for, provided that its scene has a template.
  // For an id not in the table, the lookup adds an empty entry, which counts as none.
  if (wait && All().scenes[wait->Scene()->Id()]) {
    LoadWaitActivity(*wait, focusActivity);
  } else {
    LoadUsual(id, activities, focusActivity);
  }
  All().loadEnd.Invoke(All().current, activities);
}

enum class Request { Change, Reload };

void ReplaceCurrent(int id, const ActivityIds& activities, bool focusActivity, Request request) {
  NSceneData* data = All().scenes[id]->SceneData();
  online::FirebaseManager::SendEvents("SceneLoad",
                                      {{"IDScene", id},
                                       {"Region", static_cast<int>(data->OwnerRegion())},
                                       {"Automatic", std::string("False")}});
  NSceneController* current = All().current;
  // This only warns; the scene is still unloaded and loaded again. The current scene is read here
  // and not by the caller, because it may have been left during the fade.
  if (current && request == Request::Change && current->SceneData()->Id() == id) {
    engine::Log::Warning(
        "For load a scene with the same id of the current scene, use ReloadCurrentScene instead.");
  }
  if (current) current->Unload();
  DoChangeToScene(id, activities, focusActivity);
}

bool IsKnown(int id) {
  const auto& scenes = All().scenes;
  auto found = scenes.find(id);
  if (found != scenes.end() && found->second) return true;
  engine::Log::Error("Scene with id {} not found.", id);
  return false;
}

void Change(int id, const ActivityIds& activities, Request request) {
  if (!IsKnown(id)) return;
  auto* transitions = Tovra::Transitions();
  // From the inn there is nothing to cover, so the scene loads at once with just a fade out, and
  // OnSceneIsReady isn't fired.
  if (!All().current) {
    if (transitions) transitions->FadeOut(NSceneManager::kFadeOutSeconds);
    return DoChangeToScene(id, activities, true);
  }
  // Captures copies, because with a transition it runs after this function has returned; the
  // transitions are looked up again for the same reason.
  auto replace = [id, activities, request] {
    ReplaceCurrent(id, activities, true, request);
    if (auto* fade = Tovra::Transitions()) fade->FadeOut(NSceneManager::kFadeOutSeconds);
    All().isReady.Invoke();
  };
  if (transitions) {
    transitions->FadeIn(NSceneManager::kFadeInSeconds, replace);
  } else {
    replace();
  }
}

void ChangeAtOnce(int id, const ActivityIds& activities, bool focusActivity, Request request) {
  if (!IsKnown(id)) return;
  // The first scene gets its focus and camera set whatever focusActivity says.
  if (!All().current) return DoChangeToScene(id, activities, true);
  ReplaceCurrent(id, activities, focusActivity, request);
}

// -1, with a line in the log, when there is none.
int IdToReload() {
  if (NSceneController* current = All().current) return current->SceneData()->Id();
  engine::Log::Error("No scene to reload.");
  return -1;
}

void Leave() {
  NSceneController* current = All().current;
  if (!current) return;
  NarrativeAssets::CleanSceneNarrativeAssets();
  current->Unload();
  // Cleared before the event, so that listeners already find no current scene. The camera settings
  // in between undo what a wait activity may have set.
  All().current = nullptr;
  if (CameraDrag* drag = Tovra::CameraDrag()) {
    drag->SetRestrictPositionInsideBounds(true);
    drag->SetDraggableDirection(CameraDrag::DragDirection::All);
  }
  All().left.Invoke();
}

}  // namespace

// --- Changes ------------------------------------------------------------------------------------

void NSceneManager::Initialize() {
  for (NSceneData* scene : NActivityDatabase::Scenes()) {
    // Keeps the entry that is already there, so a second call or a repeated id changes nothing.
    All().scenes.emplace(scene->Id(), scene->SceneController());
  }
}

const std::map<int, Ref<NSceneController>>& NSceneManager::Scenes() {
  if (All().scenes.empty()) Initialize();
  return All().scenes;
}

NSceneController* NSceneManager::CurrentScene() {
  return All().current;
}

void NSceneManager::ChangeToScene(int id, const ActivityIds& activities) {
  Change(id, activities, Request::Change);
}
void NSceneManager::ChangeToSceneWithoutTransition(int id, const ActivityIds& activities,
                                                   bool focusActivity) {
  ChangeAtOnce(id, activities, focusActivity, Request::Change);
}
void NSceneManager::ReloadCurrentScene(const ActivityIds& activities) {
  if (int id = IdToReload(); id >= 0) Change(id, activities, Request::Reload);
}
void NSceneManager::ReloadCurrentSceneWithoutTransition(const ActivityIds& activities,
                                                        bool focusActivity) {
  if (int id = IdToReload(); id >= 0) ChangeAtOnce(id, activities, focusActivity, Request::Reload);
}

void NSceneManager::LeaveCurrentScene() {
  auto* transitions = Tovra::Transitions();
  // Without a scene, Leave does nothing, so there is no fade and no event.
  if (!All().current || !transitions) return Leave();
  transitions->FadeIn(kFadeInSeconds, [] {
    Leave();
    if (auto* fade = Tovra::Transitions()) fade->FadeOut(kFadeOutSeconds);
  });
}

// --- Which scenes there are ---------------------------------------------------------------------

std::map<int, NSceneData*> NSceneManager::GetUnlockedScenes() {
  std::map<int, NSceneData*> unlocked;
  for (NSceneData* scene : NActivityDatabase::Scenes()) {
    if (scene->Exclusions().IsUnlocked()) unlocked.emplace(scene->Id(), scene);
  }
  return unlocked;
}

std::map<int, NSceneController*> NSceneManager::GetSameRegionScenes(RegionType region) {
  std::map<int, NSceneController*> same;
  for (NSceneData* scene : NActivityDatabase::Scenes()) {
    if (scene->OwnerRegion() == region) same.emplace(scene->Id(), scene->SceneController());
  }
  return same;
}

std::map<int, NSceneController*> NSceneManager::GetSameRegionScenes() {
  NSceneController* current = All().current;
  if (!current) return {};
  return GetSameRegionScenes(current->SceneData()->OwnerRegion());
}

// --- The last load ------------------------------------------------------------------------------

int NSceneManager::LastLoadedSceneId() {
  int id = engine::Platform::Current().preferences.GetInt(kLastLoadedScene, 0);
  if (id != 0) return id;
  // A stored 0 counts as no scene yet. Asking then writes 1, which also restarts the shuffle time.
  SetLastLoadedSceneId(1);
  return 1;
}

void NSceneManager::SetLastLoadedSceneId(int id) {
  // Remembering a scene also starts a new shuffle period, so both values change together.
  SetLastSceneShuffleDate(NTimeManager::CurrentTime());
  engine::Platform::Current().preferences.SetInt(kLastLoadedScene, id);
}

DateTime NSceneManager::LastSceneShuffleDate() {
  return toolkit::DatesManager::GetDate(kSceneShuffle);
}
void NSceneManager::SetLastSceneShuffleDate(DateTime date) {
  toolkit::DatesManager::UpdateDate(kSceneShuffle, date);
}

TimeSpan NSceneManager::LeftTimeForSceneShuffle() {
  DateTime last = LastSceneShuffleDate();
  // Adds an hour and takes off the minutes and seconds: 14:25:40 becomes 15:00:00. At 14:50:00 ten
  // minutes are left; from 15:00:00 on, max keeps the result at zero.
  DateTime next = last + TimeSpan(0, 1, -last.Minute(), -last.Second());
  return std::max(next - NTimeManager::CurrentTime(), TimeSpan());
}

DateTime NSceneManager::LastLoadedSceneDate() {
  // Written at each load, also that of a locked scene, so it can be later than the shuffle date.
  return framework::SaveManager::GetPersistentVariable<DateTime>(kLastLoadedSceneDate);
}

bool NSceneManager::SceneObjectLockingAutomaticDiaries() {
  return All().locksAutomaticDiaries;
}

engine::Event<int, ActivityIds&>& NSceneManager::OnSceneLoadStart() {
  return All().loadStart;
}
engine::Event<NSceneController*, const ActivityIds&>& NSceneManager::OnSceneLoadEnd() {
  return All().loadEnd;
}
// Fired by the changes that may fade, once the new scene is loaded; those without transition don't
// fire it.
engine::Event<>& NSceneManager::OnSceneIsReady() {
  return All().isReady;
}
engine::Event<>& NSceneManager::OnSceneLeft() {
  return All().left;
}

}  // namespace narrative
