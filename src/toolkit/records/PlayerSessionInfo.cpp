/*
 * Keeps the session number, day number and last login in the preferences. Initialization and each
 * later return of focus go through UpdateLogin, which counts a session, checks the day and then
 * stores the login time. A routine repeats the day check every 60 seconds, so a day that begins
 * during play counts without a new session.
 */
#include "toolkit/records/PlayerSessionInfo.h"

#include "engine/app/Platform.h"
#include "engine/platform/TextForm.h"
#include "framework/time/NTimeManager.h"
#include "toolkit/records/DatesManager.h"

namespace toolkit {

using engine::DateTime;
using framework::NTimeManager;

constexpr float kDayCheckSeconds = 60;

static engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

int PlayerSessionInfo::CurrentSession() {
  return Stored().GetInt(SessionKey, 0);
}

void PlayerSessionInfo::SetCurrentSession(int session) {
  Stored().SetInt(SessionKey, session);
}

int PlayerSessionInfo::CurrentDay() {
  return Stored().GetInt(DayKey, 1);
}

void PlayerSessionInfo::SetCurrentDay(int day) {
  Stored().SetInt(DayKey, day);
  DayChanged().Invoke(day);
}

DateTime PlayerSessionInfo::LastLogin() {
  // With no readable date stored, this is the present moment, so a first launch finds no day
  // passed and stays on day 1.
  return engine::ParseDate(Stored().GetText(LastLoginKey)).value_or(NTimeManager::CurrentTime());
}

void PlayerSessionInfo::SetLastLogin(DateTime date) {
  Stored().SetText(LastLoginKey, engine::FormatDate(date, kStoredDateForm));
}

engine::Event<int>& PlayerSessionInfo::DayChanged() {
  struct Listeners {
    engine::Event<int> dayChanged;
  };
  return engine::State<Listeners>().dayChanged;
}

void PlayerSessionInfo::InitializeSingleton() {
  SetAsPersistentSingleton();
  LoadSessionInfo();
  _initialized = true;
}

void PlayerSessionInfo::LoadSessionInfo() {
  UpdateLogin();
  StartRoutine(WatchDay());
}

bool PlayerSessionInfo::CheckDay() {
  // Dates are compared without their time: 23:59 to 00:01 is one day. A clock set back gives a
  // negative number and counts nothing.
  if ((NTimeManager::Today() - LastLogin().Date()).Days() <= 0) return false;
  SetCurrentDay(CurrentDay() + 1);
  return true;
}

void PlayerSessionInfo::UpdateLogin() {
  SetCurrentSession(CurrentSession() + 1);
  // Must precede SetLastLogin, which overwrites the date that the check compares with.
  CheckDay();
  SetLastLogin(NTimeManager::CurrentTime());
}

engine::Routine PlayerSessionInfo::WatchDay() {
  while (true) {
    co_await engine::Seconds(kDayCheckSeconds);
    // Without storing the login, the next check would count the same day again.
    if (CheckDay()) SetLastLogin(NTimeManager::CurrentTime());
  }
}

void PlayerSessionInfo::OnFocus(bool focused) {
  if (focused && _initialized) UpdateLogin();
}

ENGINE_TYPE(PlayerSessionInfo) {
  PlayerSessionInfo::Describe(type);
}

}  // namespace toolkit
