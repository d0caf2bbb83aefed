/*
 * Turns a scene's template into a live copy, fills it with activities, exchanges some while it is
 * shown, and takes it all down again. DoLoad runs on the template: it makes the copy, which then
 * chooses and generates its own activities. The choice depends on the scene's saved runtime data
 * and on a shared random block. Activities and their controllers sit in two lists that
 * GenerateActivities and UnloadActivities change together. Scene objects are made separately and
 * handed over after the load, because they must listen before it starts.
 */
#include "narrative/scenes/NSceneController.h"

#include <algorithm>

#include "framework/helpers/TovraRandom.h"
#include "framework/start/TransitionController.h"
#include "framework/tools/Tovra.h"
#include "narrative/scenes/NActivitiesFilter.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/NSceneManager.h"
#include "narrative/scenes/SceneRuntime.h"

namespace narrative {

using engine::Ref;
using engine::SceneObject;
using framework::Tovra;

// --- What stands in a scene ---------------------------------------------------------------------

void NSceneRootObject::LeaveScene() {
  NSceneManager::LeaveCurrentScene();
}

void NSceneObject::OnCreate() {
  NSceneManager::OnSceneLoadStart().Add(WhileEnabled(this), &NSceneObject::OnSceneLoadStartBase);
  NSceneManager::OnSceneLoadEnd().Add(WhileEnabled(this), &NSceneObject::OnSceneLoadEnd);
}

// --- Loading ------------------------------------------------------------------------------------

NSceneController* NSceneController::DoLoad(const ActivityIds& overwritten,
                                           bool onlyLoadOverwrittenActivities) {
  std::vector<Ref<NSceneRootObject>> roots;
  for (NSceneRootObject* source : sceneData->SceneRootObjects()) {
    if (source) roots.push_back(engine::Instantiate(source));
  }
  NSceneController* made = engine::Instantiate(this);
  made->_generatedRootObjects = std::move(roots);
  made->_activitiesRoot = new SceneObject("Activities");
  made->_activitiesRoot->SetPosition(made->Owner()->Position());
  // Called on the copy, whose activities root must already exist for the new controllers. The
  // scene manager makes the copy current only after this returns, so the choice can still look at
  // the scene before.
  made->GenerateActivities(made->ChooseActivities(overwritten, onlyLoadOverwrittenActivities));
  return made;
}

std::vector<NActivityData*> NSceneController::ChooseActivities(const ActivityIds& overwritten,
                                                               bool only) const {
  // A wait activity takes the scene for itself: it comes with just the activities it brings, and
  // neither the saved data nor the random steps are touched.
  if (NActivityData* wait = RuntimeData::OverwrittenWaitActivity::ActivityData()) {
    std::vector<NActivityData*> chosen{wait};
    for (NActivityData* brought : wait->Exclusions().OverwrittenActivities()) {
      if (brought) chosen.push_back(brought);
    }
    return chosen;
  }
  NSceneRuntimeData& saved = sceneData->RuntimeData();
  // The two cases force different lists below: the argument alone after the saved data is cleared,
  // or the whole saved list after the argument has gone into it.
  if (only) {
    saved.ClearActivitiesData();
  } else {
    saved.InsertOverwrittenActivities(overwritten);
  }

  // Who comes back within the hour finds the same as before; only a reload draws anew.
  framework::RandomBlock& draws = *framework::TovraRandom::GetBlock(ActivitiesRandomBlockKey);
  NSceneController* current = NSceneManager::CurrentScene();
  bool enters = !current || current->SceneData()->Id() != sceneData->Id();
  // A reload saves the step that the block has reached and goes on from there; entering sets the
  // block back to the saved step. If a reload comes at step 7, a later entry that finds 7 still
  // saved starts from 7 again.
  if (!enters) saved.SetSeedStepSinceLastLoad(draws.LastStep());
  draws.SetSeedStep(saved.SeedStepSinceLastLoad());

  std::vector<NActivityData*> chosen =
      SelectActivities(only ? overwritten : saved.OverwrittenActivities(), only);
  // FindToRemove noted the activities that were swapped in without a reload. On entering, the new
  // choice is filtered against them; the removed ones need no unloading, as this copy has
  // generated nothing yet.
  if (enters && !saved.OverwrittenActivitiesWithoutRandom().empty()) {
    NActivitiesFilter filter(*sceneData, saved.OverwrittenActivitiesWithoutRandom(), false);
    std::vector<NActivityData*> removed;
    chosen = filter.Filter({chosen.begin(), chosen.end()}, removed);
  }
  return chosen;
}

std::vector<NActivityData*> NSceneController::SelectActivities(const ActivityIds& overwritten,
                                                               bool only) const {
  return NActivitiesFilter(*sceneData, overwritten, true).AutomaticFilter(only);
}

void NSceneController::GenerateActivities(const std::vector<NActivityData*>& activities) {
  for (NActivityData* activity : activities) {
    NActivityController* source = activity->ActivityController();
    // An activity without a controller template enters neither list, so lookups by id don't find
    // it.
    if (!source) continue;
    NActivityController* made = source->GenerateInstance(_activitiesRoot);
    NNarrativeActivityExclusions& rules = activity->Exclusions();
    // The mark survives only when the activity prioritizes on a changed date and its trigger is
    // something other than Appearing.
    if (!rules.PrioritizeWhenAppearDateChange() ||
        rules.PriorityRemoveTriggerType() == ActivityPriorityRemoveTrigger::Appearing) {
      rules.SetAppearDateRecentlyChanged(false);
    }
    _generatedActivityControllers.push_back(made);
    _generatedActivities.push_back(activity);
  }
}

std::vector<Ref<NSceneObject>> NSceneController::GenerateSceneObjects() const {
  std::vector<Ref<NSceneObject>> made;
  for (NSceneObject* source : sceneData->SceneObjects()) {
    if (source) made.push_back(engine::Instantiate(source));
  }
  return made;
}

// --- Unloading ----------------------------------------------------------------------------------

void NSceneController::Unload() {
  for (NSceneRootObject* root : _generatedRootObjects) {
    if (root) engine::Destroy(root->Owner());
  }
  UnloadSceneObjects();
  // UnloadActivities erases from the member list while it walks its argument, so it gets a copy;
  // walking the member itself would break the loop.
  UnloadActivities(std::vector(_generatedActivityControllers));
  engine::Destroy(_activitiesRoot);
  engine::Destroy(Owner());
}

void NSceneController::UnloadSceneObjects() {
  for (NSceneObject* object : _generatedSceneObjects) {
    if (object) engine::Destroy(object->Owner());
  }
  _generatedSceneObjects.clear();
}

void NSceneController::UnloadActivities(const std::vector<Ref<NActivityController>>& controllers) {
  for (NActivityController* controller : controllers) {
    if (!controller) continue;
    std::erase(_generatedActivityControllers, controller);
    auto activity =
        std::ranges::find(_generatedActivities, controller->Data(), &Ref<NActivityData>::Get);
    // Erases a single entry, so an activity that was generated twice keeps one for its other
    // controller.
    if (activity != _generatedActivities.end()) _generatedActivities.erase(activity);
    engine::Destroy(controller->Owner());
  }
}

// --- Others come in while the scene is on the screen --------------------------------------------

std::vector<NActivityData*> NSceneController::FindToRemove(const ActivityIds& added) {
  // Saved at once, before any fade, for ChooseActivities to use when the scene is next entered.
  sceneData->RuntimeData().SetOverwrittenActivitiesWithoutRandom(added);
  NActivitiesFilter filter(*sceneData, added, false);
  std::vector<NActivityData*> removed;
  filter.Filter(_generatedActivities, removed);
  return removed;
}

void NSceneController::Swap(const std::vector<NActivityData*>& removed, const ActivityIds& added) {
  std::vector<Ref<NActivityController>> controllers;
  for (NActivityData* activity : removed) {
    controllers.push_back(GetGeneratedActivityControllerById(activity->Id()));
  }
  // Removal comes first, so an activity in both lists ends up generated afresh. An activity
  // without a controller gave an empty entry, which UnloadActivities skips.
  UnloadActivities(controllers);
  std::vector<NActivityData*> activities;
  for (int id : added) {
    if (NActivityData* activity = NActivityDatabase::GetActivityById(id)) {
      activities.push_back(activity);
    }
  }
  GenerateActivities(activities);
}

void NSceneController::LoadActivitiesWithoutReload(const ActivityIds& activities) {
  framework::TransitionController* transitions = Tovra::Transitions();
  if (!transitions) return LoadAcitivitiesWithoutTransition(activities);
  std::vector<NActivityData*> removed = FindToRemove(activities);
  // The scene may be gone when the fade has closed, hence the test of the Ref. The fade out starts
  // in either case, or the screen would stay covered.
  transitions->FadeIn(NSceneManager::kFadeInSeconds, [self = Ref(this), removed, activities] {
    Tovra::Transitions()->FadeOut(NSceneManager::kFadeOutSeconds);
    if (self) self->Swap(removed, activities);
  });
}

void NSceneController::LoadAcitivitiesWithoutTransition(const ActivityIds& activities) {
  Swap(FindToRemove(activities), activities);
}

// --- Finding ------------------------------------------------------------------------------------

void NSceneController::SetFocusedActivityById(int id) {
  // Without the check, an unknown id would replace the focus with null.
  if (GetGeneratedActivityDataById(id)) _focusedActivity = GetGeneratedActivityControllerById(id);
}

void NSceneController::SetFocusedActivityByName(const std::vector<std::string>& characters) {
  bool hasCharacters = std::ranges::any_of(_generatedActivities, [](const NActivityData* activity) {
    return activity->Type() == NActivityType::Character;
  });
  // With no character in the scene the old focus is dropped first; with characters but none of
  // these names it stays. Names are tried in order, so for {A, B} A wins even if B was generated
  // first.
  if (!hasCharacters) _focusedActivity = nullptr;
  for (const std::string& name : characters) {
    if (NActivityController* found = GetGeneratedActivityControllerByCharacterName(name)) {
      _focusedActivity = found;
      return;
    }
  }
}

NActivityController* NSceneController::GetGeneratedActivityControllerById(int id) const {
  for (NActivityController* controller : _generatedActivityControllers) {
    if (controller && controller->Id() == id) return controller;
  }
  return nullptr;
}

NActivityData* NSceneController::GetGeneratedActivityDataById(int id) const {
  auto found = std::ranges::find(_generatedActivities, id, &NActivityData::Id);
  return found == _generatedActivities.end() ? nullptr : found->Get();
}

NActivityController* NSceneController::GetGeneratedActivityControllerByCharacterName(
    const std::string& name) const {
  for (NActivityController* controller : _generatedActivityControllers) {
    // The cast gives null for other kinds of activity, so these are passed over.
    auto* data = controller ? dynamic_cast<NCharacterActivityData*>(controller->Data()) : nullptr;
    if (data && data->HasTovraCharacter(name)) return controller;
  }
  return nullptr;
}

ENGINE_TYPE(NSceneRootObject) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(sceneData);
  ENGINE_METHODS(LeaveScene);
}
ENGINE_TYPE(NGenericSceneRootObject) {
  type.Base<NSceneRootObject>();
}
ENGINE_TYPE(NSceneObject) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(sceneData);
}
ENGINE_TYPE(NSceneController) {
  type.Base<NSceneRootObject>();
}

}  // namespace narrative
