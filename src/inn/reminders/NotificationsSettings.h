#pragma once

#include "engine/core/Asset.h"
#include "engine/core/BoundEvent.h"
#include "engine/graphics/Sprite.h"

namespace inn {

// A reminder that the device can show while the game is closed.
class NotificationData {
 public:
  const std::string& Id() const { return _id; }
  // Text keys.
  const std::string& Title() const { return _title; }
  const std::string& Body() const { return _body; }
  // Names known to the device.
  const std::string& SmallIcon() const { return _smallIcon; }
  const std::string& LargeIcon() const { return _largeIcon; }
  bool Reschedule() const { return _reschedule; }
  std::optional<int> BadgeNumber() const {
    return _badgeNumber < 0 ? std::nullopt : std::optional(_badgeNumber);
  }
  std::optional<int64_t> SecondsToScheduleNotification() const {
    return _secondsToScheduleNotification < 0 ? std::nullopt
                                              : std::optional(_secondsToScheduleNotification);
  }
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool enabled) { _isEnabled = enabled; }

 private:
  ENGINE_DESCRIBED(NotificationData);
  std::string _id, _title, _body, _smallIcon, _largeIcon;
  bool _reschedule = false;
  int _badgeNumber = -1;
  int64_t _secondsToScheduleNotification = -1;
  bool _isEnabled = true;
};

// Reminders that the player switches together.
class NotificationGroupData {
 public:
  engine::Event<NotificationGroupData&, bool> StateChanged;

  const std::string& Id() const { return _id; }
  const std::string& Title() const { return _title; }
  engine::Sprite* GroupIcon() const { return _groupIcon; }
  const std::vector<NotificationData>& NotificationDatas() const { return _notificationDatas; }
  // None for an unknown id.
  const NotificationData* GetNotification(std::string_view id) const;
  bool IsEnabled() const { return _isEnabled; }
  void TurnOn(bool on);
  // Gives the new state.
  bool ToogleState();

 private:
  ENGINE_DESCRIBED(NotificationGroupData);
  std::string _id, _title;
  engine::Ref<engine::Sprite> _groupIcon;
  std::vector<NotificationData> _notificationDatas;
  bool _isEnabled = true;
};

// All reminders of the game. The player's switches are kept in the preferences.
class NotificationsSettings : public engine::DataAsset {
 public:
  engine::Event<NotificationGroupData&> GroupChanged;

  const std::vector<NotificationGroupData>& NotificationGroups() const {
    return _notificationGroups;
  }
  // None for an unknown id.
  NotificationGroupData* GetGroup(std::string_view id);
  // Gives the new state.
  bool ToggleGroup(std::string_view id);
  void TurnOnGroup(std::string_view id, bool on);
  void TurnOnAllGroups(bool on);

  // Takes over the stored switches; from then on changes are stored. Once a run.
  void Initialize();

 private:
  ENGINE_DESCRIBED(NotificationsSettings);
  void OnStateChanged(NotificationGroupData& group, bool on);

  std::vector<NotificationGroupData> _notificationGroups;
  bool _isInitialized = false;
};

}  // namespace inn
