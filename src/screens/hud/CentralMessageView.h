#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

// A short notice in the middle of the screen. A new one takes its place.
class CentralMessageView final : public engine::Component {
 public:
  void OnStart() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(CentralMessageView);
  void OnMessageRequested(toolkit::IEventPublisher*, const inn::CentralMessageRequested& message);
  engine::Routine Show(std::string message, float seconds);

  engine::Ref<engine::Label> _txtMessage;
  engine::Ref<engine::SceneObject> _container;
  float duration = 2;
};

}  // namespace screens
