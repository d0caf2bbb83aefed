/*
 * Ties one toggle to one named group of reminders: the start reads the group's state into the
 * toggle, and each status change goes back to the settings.
 */
#pragma once

#include "inn/reminders/NotificationsSettings.h"
#include "screens/settings/BWToggle.h"

namespace screens {

// Switches one group of reminders.
class NotificationsGroupView : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(NotificationsGroupView);
  void OnStatusChanged(bool on) { _notificationsSettings->TurnOnGroup(_groupName, on); }

  std::string _groupName;
  engine::Ref<inn::NotificationsSettings> _notificationsSettings;
  engine::Ref<BWToggle> _toggle;
};

}  // namespace screens
