#include "screens/hud/SaveWarning.h"

#include "engine/app/Platform.h"
#include "framework/texts/Localization.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

ENGINE_TYPE(SaveWarning) {
  type.Base<engine::Component>();
}

namespace {
constexpr int kSecondsBetweenWarnings = 15;
}

engine::Routine SaveWarning::Watch() {
  for (int failing = 0;;) {
    co_await engine::RealSeconds(1);
    failing = engine::Platform::Current().preferences.IsFailing() ? failing + 1 : 0;
    if (failing == 0 || failing % kSecondsBetweenWarnings != 0) continue;
    toolkit::EventBus::Instance().PublishEvent(
        this,
        inn::CentralMessageRequested{.Message = framework::Localization::Get("HUD_NOT_SAVED")});
  }
}

}  // namespace screens
