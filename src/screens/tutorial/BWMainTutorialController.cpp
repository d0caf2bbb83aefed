/*
 * Leads a new player through the keyed lessons and picks up at the first one that isn't learned.
 * What is learned comes from TutorialManager, by key, so progress doesn't depend on Index, which
 * is found anew at each start. Lessons are triggered through TutorialManager too, and TriggerNext
 * goes on from one to the next until the list is through.
 */
#include "screens/tutorial/BWMainTutorialController.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/app/Report.h"
#include "engine/platform/Log.h"
#include "framework/popups/PopupNavigationController.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/tutorial/BWTutorialBlock.h"
#include "services/AttributionService.h"
#include "toolkit/audio/LayeredMusicPlayer.h"

namespace screens {

using framework::PopupNavigationController;
using toolkit::LayeredMusicPlayer;

ENGINE_TYPE(BWMainTutorialController) {
  type.Base<BWTutorialControllerBase>();
}

// Lessons that were finished before are gone from the scene.
static bool IsLearned(const engine::Keep<BWTutorialBlock>& block) {
  // Reads the key through Memory, since the block itself may no longer be alive.
  return TutorialManager::Finished(block.Memory()->Key());
}

bool BWMainTutorialController::AllRequestFinished() const {
  return std::ranges::all_of(
      Blocks(), [](const auto& block) { return !block.IsAlive() || IsLearned(block); });
}

engine::Routine BWMainTutorialController::InitializeTutorial() {
  // Registered before the wait below, so the tutorial already counts as running during it if
  // lessons are left.
  RegisterTutorial(this);
  engine::Report::Add("lessonsLeft", [this] {
    return static_cast<double>(std::ranges::count_if(
        Blocks(), [](const auto& block) { return block.IsAlive() && !IsLearned(block); }));
  });
  co_await engine::Seconds(0.15);
  // Past this return at least one lesson is unlearned, so the list isn't empty and the search for
  // Index below stops inside it. With lessons 0 and 1 learned it stops at 2.
  if (AllRequestFinished()) {
    LayeredMusicPlayer::Instance()->SelectTrack("Main");
    co_return;
  }
  // An unlearned first lesson means a fresh start. A tutorial that is resumed doesn't report its
  // start again.
  if (!IsLearned(Blocks().front())) {
    online::TNAnalyticsAdapter::SendEvent("TutorialStart");
    TriggerTutorialStarted();
    engine::Platform::Current().preferences.SetInt("TutorialFinished", 1);
  }
  while (IsLearned(Blocks()[static_cast<size_t>(Index)])) ++Index;
  PopupNavigationController::SetAllowBackButton(false);
  TriggerCurrent();
}

void BWMainTutorialController::TriggerCurrent() {
  TutorialKeys key = Blocks()[static_cast<size_t>(Index)].Memory()->Key();
  engine::Log::Info("Tutorial trigger " + engine::EnumName(key));
  TutorialManager::Trigger(key);
}

void BWMainTutorialController::TriggerNext() {
  if (++Index < static_cast<int>(Blocks().size())) return TriggerCurrent();
  LayeredMusicPlayer::Instance()->SetRandomEnabled(true);
  engine::Log::Info("FINISH ALL TUTORIALS");
  engine::State<services::AttributionService>().SendEvent("Tutorial_End");
  FinishTutorial(this);
}

}  // namespace screens
