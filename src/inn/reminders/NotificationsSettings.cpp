/*
 * Looks up reminders and their groups by id and switches whole groups on or off. A switch runs
 * through the group's `TurnOn`, which raises `StateChanged`; `OnStateChanged` then stores it and
 * raises `GroupChanged`. `Initialize` has to run first, because only it connects the two, and
 * earlier changes aren't stored.
 */
#include "inn/reminders/NotificationsSettings.h"

#include <algorithm>

#include "engine/app/Platform.h"

namespace inn {

ENGINE_TYPE(NotificationData) {
  ENGINE_FIELDS(_id, _title, _body, _smallIcon, _largeIcon, _reschedule, _badgeNumber,
                _secondsToScheduleNotification, _isEnabled);
}

ENGINE_TYPE(NotificationGroupData) {
  ENGINE_FIELDS(_id, _title, _groupIcon, _notificationDatas, _isEnabled);
}

ENGINE_TYPE(NotificationsSettings) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_notificationGroups);
}

namespace {
// The group "default" is stored under "Notification-default"; renaming a group's id loses the
// player's choice.
std::string Key(const NotificationGroupData& group) { return "Notification-" + group.Id(); }
}  // namespace

// The pointer leads into the group's own list, so it holds only as long as that list isn't
// changed. With duplicate ids the first one wins.
const NotificationData* NotificationGroupData::GetNotification(std::string_view id) const {
  auto found = std::ranges::find(_notificationDatas, id, &NotificationData::Id);
  return found == _notificationDatas.end() ? nullptr : &*found;
}

// Overwrites the flag of each reminder in the group. Setting the present state again does nothing
// and raises no event.
void NotificationGroupData::TurnOn(bool on) {
  if (on == _isEnabled) return;
  _isEnabled = on;
  for (NotificationData& each : _notificationDatas) each.SetEnabled(on);
  StateChanged.Invoke(*this, on);
}

bool NotificationGroupData::ToogleState() {
  TurnOn(!_isEnabled);
  return _isEnabled;
}

NotificationGroupData* NotificationsSettings::GetGroup(std::string_view id) {
  auto found = std::ranges::find(_notificationGroups, id, &NotificationGroupData::Id);
  return found == _notificationGroups.end() ? nullptr : &*found;
}

// False means either that the group is now off or that the id is unknown.
bool NotificationsSettings::ToggleGroup(std::string_view id) {
  NotificationGroupData* group = GetGroup(id);
  return group && group->ToogleState();
}

void NotificationsSettings::TurnOnGroup(std::string_view id, bool on) {
  if (NotificationGroupData* group = GetGroup(id)) group->TurnOn(on);
}

void NotificationsSettings::TurnOnAllGroups(bool on) {
  for (NotificationGroupData& group : _notificationGroups) group.TurnOn(on);
}

void NotificationsSettings::Initialize() {
  // A second call would otherwise add the listener again and store each change twice.
  if (std::exchange(_isInitialized, true)) return;
  for (NotificationGroupData& group : _notificationGroups) {
    // A group with no stored value starts switched on. The listener is added afterwards, so
    // loading a switch neither writes it back nor raises `GroupChanged`.
    group.TurnOn(engine::Platform::Current().preferences.GetInt(Key(group), 1) == 1);
    group.StateChanged.Add(this, &NotificationsSettings::OnStateChanged);
  }
}

void NotificationsSettings::OnStateChanged(NotificationGroupData& group, bool on) {
  // The flag is stored as 1 or 0, which `Initialize` compares with 1.
  engine::Platform::Current().preferences.SetInt(Key(group), on);
  GroupChanged.Invoke(group);
}

}  // namespace inn
