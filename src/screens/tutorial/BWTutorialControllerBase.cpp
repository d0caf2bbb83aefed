/*
 * Keeps the shared list of tutorials that the game asks about, and gives controllers their common
 * start and finish. Controllers enter the list through RegisterTutorial, at a moment of their own
 * choosing; tutorials without a controller are kept as an id with a completed flag. OnStart
 * collects the blocks, ties their onFinish to TriggerNext and then runs the InitializeTutorial of
 * the derived class. FinishTutorial saves the result, frees the back button and tells the
 * listeners.
 */
#include "screens/tutorial/BWTutorialControllerBase.h"

#include <algorithm>
#include <functional>
#include <map>
#include <vector>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "framework/popups/PopupNavigationController.h"
#include "online/TNAnalyticsAdapter.h"

namespace screens {

ENGINE_TYPE(BWTutorialControllerBase) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_tutorialId);
}

namespace {

// References in the list can go null when their controller is destroyed, so those who walk through
// it check each one.
struct Registry {
  std::vector<engine::Ref<BWTutorialControllerBase>> tutorials;
  std::map<std::string, bool, std::less<>> externalTutorials;  // whether it is completed
  engine::Event<BWTutorialControllerBase*> registered, finished;

  BWTutorialControllerBase* Find(std::string_view id) const {
    for (BWTutorialControllerBase* tutorial : tutorials) {
      // If two controllers share an id, the one registered first answers.
      if (tutorial && tutorial->TutorialId() == id) return tutorial;
    }
    return nullptr;
  }
};

Registry& All() {
  return engine::State<Registry>();
}

}  // namespace

bool BWTutorialControllerBase::IsTutorialFinished(std::string_view id) {
  // A controller goes before an external entry of the same id. An id unknown to both gives false.
  if (auto* tutorial = All().Find(id)) return tutorial->AllRequestFinished();
  auto external = All().externalTutorials.find(id);
  return external != All().externalTutorials.end() && external->second;
}

bool BWTutorialControllerBase::IsAnyTutorialRunning() {
  // An external tutorial counts as running from its registration until CompleteExternalTutorial.
  return std::ranges::any_of(All().tutorials,
                             [](BWTutorialControllerBase* tutorial) {
                               return tutorial && !tutorial->AllRequestFinished();
                             }) ||
         std::ranges::any_of(All().externalTutorials,
                             [](const auto& external) { return !external.second; });
}

bool BWTutorialControllerBase::IsTutorialRegistered(std::string_view id) {
  return All().Find(id) || All().externalTutorials.contains(id);
}

void BWTutorialControllerBase::RegisterTutorial(BWTutorialControllerBase* controller) {
  // Doesn't look for duplicates, so a controller should register once. It is in the list before
  // the event, so listeners can find it.
  All().tutorials.push_back(controller);
  All().registered.Invoke(controller);
}

void BWTutorialControllerBase::RegisterExternalTutorial(const std::string& id) {
  // For a known id emplace inserts nothing, so a completed one stays completed and no event is
  // raised.
  if (All().externalTutorials.emplace(id, false).second) All().registered.Invoke(nullptr);
}

void BWTutorialControllerBase::CompleteExternalTutorial(std::string_view id) {
  auto external = All().externalTutorials.find(id);
  if (external != All().externalTutorials.end()) external->second = true;
}

engine::Event<BWTutorialControllerBase*>& BWTutorialControllerBase::TutorialRegistered() {
  return All().registered;
}
engine::Event<BWTutorialControllerBase*>& BWTutorialControllerBase::TutorialFinished() {
  return All().finished;
}

bool BWTutorialControllerBase::IsFinished() const {
  // Asks just whether the entry exists; its value isn't read. For the id "HouseTutorial" the entry
  // is "TutorialFinished-HouseTutorial".
  return engine::Platform::Current().preferences.Has(TutorialSaveKey());
}

void BWTutorialControllerBase::FinishTutorial(BWTutorialControllerBase* controller) {
  // Saved before the event goes out, so listeners that ask IsFinished get true. A repeated call
  // raises the event again but doesn't write again.
  if (!controller->IsFinished()) {
    engine::Platform::Current().preferences.SetInt(controller->TutorialSaveKey(), 1);
  }
  framework::PopupNavigationController::SetAllowBackButton(true);
  All().finished.Invoke(controller);
}

void BWTutorialControllerBase::TriggerTutorialStarted() const {
  online::TNAnalyticsAdapter::SendEvent("TutorialStarted", {{"Tutorial_Id", _tutorialId}});
}

void BWTutorialControllerBase::OnStart() {
  for (auto* block : Owner()->GetAllInChildren<BWTutorialBlock>()) {
    tutorialBlocksList.emplace_back(block);
    // Subscribed before InitializeTutorial starts, so a lesson that finishes early isn't missed.
    block->onFinish.Add(this, &BWTutorialControllerBase::TriggerNext);
  }
  StartRoutine(InitializeTutorial());
}

void BWTutorialControllerBase::OnDestroy() {
  // Takes out this controller, and with it any references that have gone null.
  std::erase_if(All().tutorials, [this](BWTutorialControllerBase* tutorial) {
    return !tutorial || tutorial == this;
  });
}

}  // namespace screens
