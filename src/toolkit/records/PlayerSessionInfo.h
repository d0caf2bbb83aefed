#pragma once

#include "engine/platform/DateTime.h"
#include "toolkit/core/StageSingleton.h"

namespace toolkit {

// Counts sessions (launches and returns to the foreground) and the days of the game clock on which
// the game was played, in the preferences.
class PlayerSessionInfo : public StageSingleton<PlayerSessionInfo> {
 public:
  static constexpr const char* LastLoginKey = "UserLastLogin";
  static constexpr const char* DayKey = "UserCurrentDay";
  static constexpr const char* SessionKey = "UserCurrentSession";

  static int CurrentSession();
  static void SetCurrentSession(int session);
  // The first day is 1. Setting it raises `DayChanged`.
  static int CurrentDay();
  static void SetCurrentDay(int day);
  // The current time when there is none.
  static engine::DateTime LastLogin();
  static void SetLastLogin(engine::DateTime date);
  // With the new day. It comes before the last login is updated.
  static engine::Event<int>& DayChanged();

  void LoadSessionInfo();
  // Counts a session, and a day when the date has moved on: by one, however many have passed.
  void UpdateLogin();

  void OnFocus(bool focused) override;

 protected:
  void InitializeSingleton() override;

 private:
  // True when a new day has begun.
  static bool CheckDay();
  engine::Routine WatchDay();

  bool _initialized = false;
};

}  // namespace toolkit
