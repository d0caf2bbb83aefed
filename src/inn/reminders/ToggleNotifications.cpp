/*
 * Keeps a switch and its two status objects in step with whether notifications are registered.
 * Enabling the component reads the registration into the switch; a change by the player goes the
 * other way and registers or unregisters. Both paths end in ShowStatus.
 */
#include "inn/reminders/ToggleNotifications.h"

#include "engine/platform/Log.h"
#include "engine/ui/Toggle.h"
#include "framework/tools/Tovra.h"
#include "inn/reminders/NotificationManager.h"

namespace inn {

ENGINE_TYPE(ToggleNotifications) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_toggleBox, statusOn, statusOff);
}

void ToggleNotifications::OnStart() {
  if (_toggleBox) _toggleBox->onChanged.Add(this, &ToggleNotifications::OnToggled);
}

void ToggleNotifications::OnEnable() {
  bool on = NotificationManager::AreRegistered();
  // Set without notice, so that merely showing the current state doesn't run OnToggled and
  // register again.
  if (_toggleBox) _toggleBox->SetOnWithoutNotice(on);
  ShowStatus(on);
}

void ToggleNotifications::OnToggled(bool on) {
  engine::Log::Info("Toggle value : {}", engine::ToText(on));
  if (auto* notifications = framework::Tovra::Notifications()) {
    if (on) {
      notifications->RegisterNotificationTypes();
    } else {
      notifications->UnRegisterFromNotifications();
    }
  }
  ShowStatus(on);
}

void ToggleNotifications::ShowStatus(bool on) {
  if (!statusOn || !statusOff) return;
  statusOn->SetActive(on);
  statusOff->SetActive(!on);
}

}  // namespace inn
