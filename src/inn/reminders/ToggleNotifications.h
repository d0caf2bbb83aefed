/*
 * Declares the component that binds a switch to the registration for notifications and shows one
 * of two objects for the result.
 */
#pragma once

#include "engine/core/SceneObject.h"

namespace engine {
class Toggle;
}

namespace inn {

// Switches everything that the NotificationManager posts.
class ToggleNotifications : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ToggleNotifications);
  void OnToggled(bool on);
  void ShowStatus(bool on);

  engine::Ref<engine::Toggle> _toggleBox;
  engine::Ref<engine::SceneObject> statusOn, statusOff;
};

}  // namespace inn
