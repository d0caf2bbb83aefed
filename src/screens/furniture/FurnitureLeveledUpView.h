/*
 * Declares a component that turns a level-up message into a delayed pop-up, with the wait kept in
 * a routine so that the message handler returns at once.
 */
#pragma once

#include "engine/core/Component.h"
#include "inn/messages/GameplayMessages.h"

namespace engine {
class Picture;
}
namespace framework {
class LocalizedTextComponent;
}

namespace screens {

// Celebrates a furniture item's new level, shortly after it was reached.
class FurnitureLeveledUpView : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(FurnitureLeveledUpView);
  void OnLeveledUp(toolkit::IEventPublisher*, const inn::FurnitureLeveledUp& message);
  engine::Routine Present();

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<framework::LocalizedTextComponent> _localizedMessage;
  engine::Ref<engine::Picture> _icon;
  // In seconds, from the message to the pop-up.
  float _delay = 0.5f;
};

}  // namespace screens
