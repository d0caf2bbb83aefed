/*
 * Connects the narrative scenes with the rest of the game. Dialogues ask through INarrativeScenes,
 * and the implementation here looks the answers up in the scene manager and the activity database.
 * OnCreate installs it and subscribes to scene loads and departures; these two events keep
 * _isInScene, without which OnFrame does nothing. While a scene is on, OnFrame looks from time to
 * time whether it is due to be drawn anew, and handles the back key.
 */
#include "narrative/scenes/NGameManager.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "flowkit/Flowchart.h"
#include "flowkit/SayDialog.h"
#include "framework/popups/IMenuDialog.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/Neighbours.h"
#include "narrative/dialogue/NarrativeScenes.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/NActorActivityController.h"
#include "narrative/scenes/NSceneManager.h"
#include "narrative/scenes/SceneRuntime.h"

namespace narrative {

namespace {

using Runtime = NSceneController::RuntimeData;

// Keeps no fields: the current scene is looked up anew at each call, so no pointer to it can go
// stale between two questions.
class Answers final : public INarrativeScenes {
 public:
  int CurrentScene() const override {
    NSceneController* scene = NSceneManager::CurrentScene();
    // -1 stands for no narrative scene at all.
    return scene ? scene->SceneData()->Id() : -1;
  }
  bool HasScene(int scene) const override { return NActivityDatabase::GetSceneById(scene); }
  bool HasActivity(int activity) const override {
    return NActivityDatabase::GetActivityById(activity);
  }
  std::string Describe(int scene) const override {
    NSceneData* data = NActivityDatabase::GetSceneById(scene);
    return data ? "\"" + data->DataName() + "\" in \"" + engine::EnumName(data->OwnerRegion()) +
                      "\" Region"
                : "";
  }
  std::string ActivityName(int activity) const override {
    NActivityData* data = NActivityDatabase::GetActivityById(activity);
    return data ? data->DataName() : "";
  }

  void ChangeToScene(int scene, std::optional<Activities> activities) override {
    // Without a list the manager gets an empty one, so a missing list and an empty one come to the
    // same.
    NSceneManager::ChangeToScene(scene, activities.value_or(Activities()));
  }
  void ReloadCurrentScene(std::optional<Activities> activities) override {
    NSceneManager::ReloadCurrentScene(activities.value_or(Activities()));
  }
  void LoadActivitiesWithoutReload(const Activities& activities) override {
    if (auto* scene = NSceneManager::CurrentScene()) scene->LoadActivitiesWithoutReload(activities);
  }

  engine::SceneObject* FindActivity(int activity) const override {
    NActivityController* found = Find(activity);
    return found ? found->Owner() : nullptr;
  }
  IStageActor* FindActor(int activity) const override {
    // Null has two meanings here: the activity isn't generated in the current scene, or its
    // controller is no stage actor.
    return dynamic_cast<IStageActor*>(Find(activity));
  }
  std::vector<IStageActor*> Actors() const override {
    std::vector<IStageActor*> actors;
    NSceneController* scene = NSceneManager::CurrentScene();
    if (!scene) return actors;
    for (NActivityController* controller : scene->GeneratedActivityControllers()) {
      if (auto* actor = dynamic_cast<IStageActor*>(controller)) actors.push_back(actor);
    }
    return actors;
  }

  AppearRange AppearDates(int activity) const override {
    NDateRange range = NActivitiesAppearDates::GetDate(activity);
    return {range.StartDate(), range.EndDate()};
  }
  void SetAppearDates(int activity, AppearRange dates) override {
    NActivitiesAppearDates::AddDate(activity, {dates.start, dates.end}, true);
  }
  void ResetAppearDates(int activity) override {
    NActivitiesAppearDates::RemoveSetDate(activity, true);
  }
  void RemovePriority(int activity) override {
    NActivityData* data = NActivityDatabase::GetActivityById(activity);
    // Works on the scene that owns the activity, which needn't be the current one. An unknown id
    // is ignored.
    if (data) data->Scene()->RuntimeData().RemovePriorityActivities({activity});
  }
  void OverwriteWaitActivity(int activity, engine::TimeSpan duration) override {
    Runtime::OverwrittenWaitActivity::Overwrite(activity, duration);
  }
  void ResetWaitActivity() override { Runtime::OverwrittenWaitActivity::ResetData(); }

 private:
  static NActivityController* Find(int activity) {
    NSceneController* scene = NSceneManager::CurrentScene();
    return scene ? scene->GetGeneratedActivityControllerById(activity) : nullptr;
  }
};

constexpr double kReloadCheckSeconds = 2;

// Kept in the engine's state so that Instance needs to search just once for a manager that stays.
struct Found {
  engine::Ref<NGameManager> manager;
};

}  // namespace

NGameManager::NGameManager() : _answers(std::make_unique<Answers>()) {}
NGameManager::~NGameManager() = default;

NGameManager* NGameManager::Instance() {
  auto& manager = engine::State<Found>().manager;
  // A miss isn't remembered: while the reference is empty each call searches again, so a manager
  // that turns up later is still found.
  if (!manager) manager = engine::FindFirst<NGameManager>();
  return manager;
}

NStageController* NGameManager::StageController() {
  NGameManager* manager = Instance();
  return manager ? manager->stageController.Get() : nullptr;
}

void NGameManager::OnCreate() {
  // The interface gets a bare pointer; _answers remains the owner.
  INarrativeScenes::SetCurrent(_answers.get());
  NSceneManager::Initialize();
  NSceneManager::OnSceneLoadEnd().Add(this, &NGameManager::OnSceneLoaded);
  NSceneManager::OnSceneLeft().Add(this, &NGameManager::OnSceneLeft);
  // Captures nothing and asks the scene manager at the time of the call, so the answer follows
  // scene changes without any update from here.
  inn::Neighbours::Current().isAwayFromInn = [] {
    return NSceneManager::CurrentScene() != nullptr;
  };
}

// Nobody is sent away in the middle of a word.
static bool IsBusy() {
  auto* popUps = framework::Tovra::PopUp();
  // The tests stop at the first hit, so all flowcharts are gathered only when no dialogue input,
  // menu or popup was found.
  return engine::FindFirst<flowkit::DialogInput>() || engine::FindFirst<framework::IMenuDialog>() ||
         (popUps && popUps->IsAnyPopupOpen()) ||
         std::ranges::any_of(engine::FindAll<flowkit::Flowchart>(), &flowkit::Flowchart::IsPlaying);
}

void NGameManager::OnFrame() {
  if (!_isInScene) return;
  double now = engine::Time::SinceStartup();
  if (now >= _nextReloadCheck) {
    // Set before the busy test, so a check that finds the player busy is put off as well: one at
    // second 10 is followed by the next at 12, not in the next frame.
    _nextReloadCheck = now + kReloadCheckSeconds;
    if (!IsBusy()) CheckForSceneReload();
  }
  // The back key leads home, not out of the game.
  if (!engine::Input::BackDown()) return;
  auto* popUps = framework::Tovra::PopUp();
  // One press does one thing: with a popup open it goes back one navigation item, and the scene is
  // left only by a press that finds none open.
  if (popUps && popUps->IsAnyPopupOpen()) {
    popUps->PopNavigationItem();
  } else {
    NSceneManager::LeaveCurrentScene();
  }
}

void NGameManager::LoadSceneByID(int id) {
  NSceneManager::ChangeToScene(id);
}

bool NGameManager::CheckForSceneReload() {
  // Initialized is asked first, so the time left isn't read before there is runtime data. Any time
  // left other than exactly zero, say five minutes, means no reload.
  if (!Runtime::Initialized() || Runtime::LeftTimeForGeneration() != engine::TimeSpan()) {
    return false;
  }
  NSceneManager::ReloadCurrentScene();
  return true;
}

void NGameManager::OnSceneLoaded(NSceneController*, const ActivityIds&) {
  // The exchange sets the flag and returns its old value. A load that comes while the player is
  // already in a scene ends here, so the back button is held and SceneEntered raised once per
  // stay, not once per load.
  if (std::exchange(_isInScene, true)) return;
  framework::PopupNavigationController::HoldBackButton();
  SceneEntered.Invoke();
}

void NGameManager::OnSceneLeft() {
  // Undoes OnSceneLoaded. With the flag cleared, the next load counts as an entry again and takes
  // a new hold on the back button.
  _isInScene = false;
  framework::PopupNavigationController::ReleaseBackButton();
  SceneLeft.Invoke();
}

ENGINE_TYPE(NGameManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(SceneEntered, SceneLeft, stageController, _focusPriority);
  ENGINE_METHODS(LoadSceneByID);
}

}  // namespace narrative
