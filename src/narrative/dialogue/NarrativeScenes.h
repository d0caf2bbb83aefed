#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/motion/Animator.h"
#include "engine/platform/DateTime.h"
#include "narrative/dialogue/TovraSayDialog.h"

namespace narrative {

class TovraCharacter;

// An actor of the current scene.
class IStageActor : public INarrativeColor {
 public:
  virtual int ActivityId() const = 0;
  // Of the kind that stands on the stage; others of its looks are background.
  virtual bool IsActor() const = 0;
  virtual engine::SceneObject* Object() const = 0;
  // As it was made.
  virtual engine::Vec3 OriginalScale() const = 0;
  virtual engine::Animator* CharacterAnimator() const = 0;
  virtual TovraCharacter* DialogueCharacter() const = 0;
  // Plays an entrance or an exit.
  virtual void DoFadeAnimation(const std::string& state, const std::string& eventName) = 0;
};

struct AppearRange {
  engine::DateTime start, end;
};

// What dialogues ask of the narrative scenes. An activity's id is its scene's times 1000 plus its
// own number. Whoever runs the scenes answers here; until then there are none, and the commands
// only go on.
class INarrativeScenes : public engine::Tracked {
 public:
  using Activities = std::vector<int>;

  static INarrativeScenes* Current();
  static void SetCurrent(INarrativeScenes* scenes);

  // -1 when none is loaded.
  virtual int CurrentScene() const = 0;
  virtual bool HasScene(int scene) const = 0;
  virtual bool HasActivity(int activity) const = 0;
  // For people: "Beach" in "South" Region.
  virtual std::string Describe(int scene) const = 0;
  virtual std::string ActivityName(int activity) const = 0;

  virtual void ChangeToScene(int scene, std::optional<Activities> activities) = 0;
  virtual void ReloadCurrentScene(std::optional<Activities> activities) = 0;
  virtual void LoadActivitiesWithoutReload(const Activities& activities) = 0;

  // In the current scene; none when it isn't there.
  virtual engine::SceneObject* FindActivity(int activity) const = 0;
  virtual IStageActor* FindActor(int activity) const = 0;
  virtual std::vector<IStageActor*> Actors() const = 0;

  virtual AppearRange AppearDates(int activity) const = 0;
  virtual void SetAppearDates(int activity, AppearRange dates) = 0;
  virtual void ResetAppearDates(int activity) = 0;
  virtual void RemovePriority(int activity) = 0;
  virtual void OverwriteWaitActivity(int activity, engine::TimeSpan duration) = 0;
  virtual void ResetWaitActivity() = 0;
};

}  // namespace narrative
