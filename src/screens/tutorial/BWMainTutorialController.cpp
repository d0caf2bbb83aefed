#include "screens/tutorial/BWMainTutorialController.h"

#include "toolkit/audio/LayeredMusicPlayer.h"

namespace screens {

ENGINE_TYPE(BWMainTutorialController) {
  type.Base<BWTutorialControllerBase>();
}

void BWMainTutorialController::OnStart() {
  StartRoutine(InitializeTutorial());
}

engine::Routine BWMainTutorialController::InitializeTutorial() {
  RegisterTutorial(this);
  co_await engine::Seconds(0.15);
  toolkit::LayeredMusicPlayer::Instance()->SelectTrack("Main");
}

}  // namespace screens
