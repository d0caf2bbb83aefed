/*
 * Sets a toggle from the state of one reminder group at start and then follows the toggle's
 * changes.
 */
#include "screens/settings/NotificationsGroupView.h"

namespace screens {

ENGINE_TYPE(NotificationsGroupView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_groupName, _notificationsSettings, _toggle);
}

void NotificationsGroupView::OnStart() {
  _notificationsSettings->Initialize();
  _toggle->StatusChanged.Add(this, &NotificationsGroupView::OnStatusChanged);
  const auto* group = _notificationsSettings->GetGroup(_groupName);
  // A group that the settings don't know shows as off.
  _toggle->TurnOn(group && group->IsEnabled(), false);
}

}  // namespace screens
