// What testers need in the narrative scenes: their hour's chance and their visitors.
#include <stdexcept>

#include "devtools/cheats/CheatDefinition.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/NSceneManager.h"
#include "narrative/scenes/SceneRuntime.h"

namespace devtools {
namespace {

using narrative::NActivityExclusionsManager;

// Popups are closed before the change, if there is a popup controller at all. The id goes on
// unchecked.
void VisitScene(int id) {
  if (auto* popUps = framework::Tovra::PopUp()) popUps->CloseAll();
  narrative::NSceneManager::ChangeToScene(id);
}

void ShuffleScene() {
  // The seed has to change before the reload, so that the scene is set up again with the new one.
  narrative::NSceneController::RuntimeData::RegenerateSeed();
  narrative::NSceneManager::ReloadCurrentScene();
}

void ForceActivity(int id) {
  narrative::NActivityData* activity = narrative::NActivityDatabase::GetActivityById(id);
  // An unknown id ends here, before anything is added to the forced ones. By the rule in the
  // cheat's text, activity 7 of scene 1 has the id 1007.
  if (!activity) throw std::invalid_argument("there is no activity " + engine::ToText(id));
  NActivityExclusionsManager::AddForcedActivity(activity);
}

// Drops all forced activities at once; there is no cheat here for taking back a single one.
void ForgetForcedActivities() {
  NActivityExclusionsManager::ClearForcedActivities();
}

// The last list of an entry names the parameters of its function, and is left out where the
// function takes none.
const CheatClass s_scenes(
    "CheatsScenes", "a784c65b-6672-5578-873b-eb5bc3eb3acd", "Contains cheats related to Scenes",
    {{"VisitScene",
      "6dff33f7-0c36-5d48-8d35-f64e87f39b71",
      "Go to the scene of that id. The bandstand is 1.",
      &VisitScene,
      {"id"}},
     {"ShuffleScene", "280eac5e-d483-5f7d-8665-27efa4e54a9e",
      "Draw the visitors of the current scene anew", &ShuffleScene},
     {"ForceActivity",
      "b81ddfe2-75cb-5312-b375-4be752c79df9",
      "Let an activity appear whatever the date.\nThe id is its scene's id times 1000 plus its own "
      "number.",
      &ForceActivity,
      {"id"}},
     {"ForgetForcedActivities", "c173db89-0cf6-5e37-9b2e-7be308dd1a67",
      "Let all activities appear by their rules again", &ForgetForcedActivities}});

}  // namespace
}  // namespace devtools
