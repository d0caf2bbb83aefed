/*
 * Declares the flowchart commands for scenes and activities; their settings are the private
 * fields, which SceneCommands.cpp lists for the engine. Control enters each command through
 * OnEnter, and only the two that change or call scenes sum themselves up. Activity ids are plain
 * ints from which the scene follows, as id / 1000.
 */
#pragma once

#include <string>
#include <vector>

#include "flowkit/Command.h"
#include "toolkit/records/TimeObject.h"

// Dialogues that change the narrative scene and what happens in it. Each goes on at once. Results
// go into variables of the flowchart, by name.
namespace narrative {

// Brings activities into view: their scene, if it is another one.
class CallActivity final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(CallActivity);
  // The first id picks the scene. When empty, the command only continues.
  std::vector<int> _activityID;
  bool _keepActivities = false;
};

// Names its scene directly, so unlike CallActivity it also works without any activities.
class ChangeToScene final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;

 private:
  ENGINE_DESCRIBED(ChangeToScene);
  int _sceneID = 0;
  std::vector<int> _Activities;
};

class CallWaitActivity final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(CallWaitActivity);
  // Below 0 no activity is chosen, and nothing is overwritten or reloaded.
  int activityID = -1;
  toolkit::TimeObject TimeSpan{0, toolkit::TimeObjectType::Hours};
};

class CheckActivityInScene final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(CheckActivityInScene);
  int activityIDToCheck = 0;
  // Receives true or false on each run.
  std::string existVariable;
};

class CheckIfExistActivity final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(CheckIfExistActivity);
  int activityId = 0;
  std::string sourceVariable;
};

// Deactivates the activity's object; its appear dates stay as they are.
class HideActivity final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(HideActivity);
  int activityId = 0;
};

class GetActivityStartAppearDate final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(GetActivityStartAppearDate);
  int activityId = 0;
  std::string sourceVariable;
};

class GetActivityEndAppearDate final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(GetActivityEndAppearDate);
  int activityId = 0;
  std::string sourceVariable;
};

class SetActivityStartAppearDate final : public flowkit::Command {
 public:
  // Always starts at the earliest date, NeverAgain at the latest, Custom at the variable's.
  enum class AppearMode { Always, Custom, NeverAgain };
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(SetActivityStartAppearDate);
  int activityId = 0;
  AppearMode mode = AppearMode::Always;
  bool showAlertDialog = true;
  // Read only when the mode is Custom.
  std::string sourceVariable;
};

class SetActivityEndAppearDate final : public flowkit::Command {
 public:
  // Always means an open end, the latest date.
  enum class AppearMode { Always, Custom };
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(SetActivityEndAppearDate);
  int activityId = 0;
  AppearMode mode = AppearMode::Always;
  std::string sourceVariable;
};

class ResetAppearDate final : public flowkit::Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(ResetAppearDate);
  // A list in spite of its name; each id in it is reset.
  std::vector<int> activityId;
};

// Has no settings: it doesn't name the activity whose wait is reset.
class ResetOverwrittenWaitActivity final : public flowkit::Command {
 public:
  void OnEnter() override;
};

}  // namespace narrative
