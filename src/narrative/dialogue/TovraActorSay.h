#pragma once

#include <string>

#include "engine/motion/Animator.h"
#include "narrative/dialogue/NStageController.h"
#include "narrative/dialogue/TovraSay.h"

namespace narrative {

class IStageActor;

enum class CallActorMode { ManualId, ByVariable };
enum class ActorAnimPlayType { ByTriggerName, ByStateName };
enum class PointerSide { none, left, right, center };

// An actor of the scene steps forward, takes a pose and speaks. With `autoFill` the line is one key
// whose sheet names the actor, the pose and the emotion in the columns ActorID, POSE and EMOTION.
class TovraActorSay final : public TovraSay {
 public:
  void OnEnter() override;
  void OnStopExecuting() override;
  std::string GetSummary() const override;

  static engine::Event<>& OnActorSay();

 protected:
  void SetLocalSayDialog() override;

 private:
  ENGINE_DESCRIBED(TovraActorSay);
  IStageActor* FindActor();
  // What the key's sheet says; empty without one.
  std::string Parameter(const char* name) const;
  void Stage(IStageActor& actor);
  void Animate(IStageActor& actor);
  void HideOthers(const IStageActor& actor) const;
  engine::Routine FadeLayersIn(engine::Ref<engine::Animator> animator);
  engine::Routine SpeakLater();
  engine::Routine StyleDialog();

  CallActorMode callActorMode = CallActorMode::ManualId;
  std::string actorIdVariable;
  int actorActivity = -1;
  ActorAnimPlayType animType = ActorAnimPlayType::ByStateName;
  std::string animationName, animationTrigger;
  std::string faceExpression, faceExpressionTrigger;
  std::string transitionAnimation;
  PointerSide triggerFeeling = PointerSide::none;
  bool waitForChange = true;
  ScreenAlign turnOrientation = ScreenAlign::None;
  ScreenAlign positionAlign = ScreenAlign::None;
  float textWaitTime = 0;
  bool hideOther = false;
  bool enableActor = true;
  engine::Vec3 scaleOverride{1, 1, 1};
  engine::Vec3 positionOffset;
  bool useScaleOverride = false;
  std::string customDialogName;
  bool autoFill = false;
  std::string defaultNameVariable, userNameVariable;

  engine::RoutineHandle _speaking;
  std::string _key;
  int _actor = -1;
  bool _hasOffset = false;
};

}  // namespace narrative
