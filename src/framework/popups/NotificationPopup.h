#pragma once

#include <string>

#include "framework/popups/AlertPopup.h"

namespace engine {
class Picture;
class Sprite;
}  // namespace engine

namespace framework {

enum class StoryAlertOpenMode {
  wait = 0,
  waitToAutoClose = 10,
  waitToCloseByUserInput = 20,
  close = 30,
};

class IPopupHandler {
 public:
  virtual ~IPopupHandler() = default;
  virtual void OnPopupFinish() = 0;
};

struct NotificationData {
  std::string localizedText;
  engine::Ref<engine::Sprite> icon;
  float waitTime = 0;
  engine::Ref<IPopupHandler> command;
  StoryAlertOpenMode openMode = StoryAlertOpenMode::wait;
};

// A message with an icon. It ends by itself, or shows its button, after a while.
class NotificationPopup final : public AlertPopup {
 public:
  // On an active pop-up.
  void Configure(const NotificationData& data);

 private:
  ENGINE_DESCRIBED(NotificationPopup);
  engine::Routine ShowButtonAfter(float seconds);
  engine::Routine FinishAfter(float seconds);

  engine::Ref<engine::Picture> _iconRenderer;
  engine::Ref<IPopupHandler> _callerCommand;
};

}  // namespace framework
