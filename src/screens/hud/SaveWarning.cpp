/*
 * Asks the preferences every real second whether they are failing, and requests a message at the
 * third failure in a row. One good check resets both the count and the flag, so later trouble is
 * told anew.
 */
#include "screens/hud/SaveWarning.h"

#include "engine/app/Platform.h"
#include "framework/texts/Localization.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

ENGINE_TYPE(SaveWarning) {
  type.Base<engine::Component>();
}

namespace {
constexpr int kPatience = 3;  // seconds; a busy disk is no trouble
constexpr float kReadingTime = 8;
}  // namespace

engine::Routine SaveWarning::Watch() {
  for (int failing = 0;;) {
    co_await engine::RealSeconds(1);
    failing = engine::Platform::Current().preferences.IsFailing() ? failing + 1 : 0;
    if (failing == 0) _hasTold = false;
    // The order matters: at counts 1 and 2 the exchange isn't reached, and the flag stays clear
    // for the message at 3.
    if (failing < kPatience || std::exchange(_hasTold, true)) continue;
    toolkit::EventBus::Instance().PublishEvent(
        this, inn::CentralMessageRequested{.Message = framework::Localization::Get("HUD_NOT_SAVED"),
                                           .Seconds = kReadingTime});
  }
}

}  // namespace screens
