/*
 * Puts an actor of the scene on stage and then lets the dialogue speak its line. OnEnter reads the
 * key, finds the actor and runs Stage, which places, scales and animates it, before SpeakLater
 * waits, hands the line to TovraSay and styles the dialog. Routines go on after OnEnter has
 * returned, so they keep the actor's id and look the actor up again. The dialog, the event and the
 * flag for the first entrance are shared by all these commands.
 */
#include "narrative/dialogue/TovraActorSay.h"

#include "engine/core/GameRun.h"
#include "flowkit/Flowchart.h"
#include "framework/texts/Localization.h"
#include "narrative/dialogue/NarrativeAssets.h"
#include "narrative/dialogue/NarrativeScenes.h"
#include "narrative/dialogue/TovraCharacter.h"

namespace narrative {

using engine::Vec3;
using framework::Localization;

namespace {

// Out of sight while an entrance begins, so that nobody flashes up in the pose before.
constexpr Vec3 kOffStage{100, 100, 100};
// In seconds, added to the line's own wait when the active dialog is a narrator's.
constexpr double kNarratorPause = 0.5;

struct Shared {
  engine::Event<> said;
  engine::Ref<TovraSayDialog> dialog;  // styled by the actors' lines
  // Becomes true when the first actor moved off stage has come back; after that Animate moves
  // nobody off.
  bool positionSet = false;
};
Shared& All() {
  return engine::State<Shared>();
}

Vec3 Times(Vec3 a, Vec3 b) {
  return {a.x * b.x, a.y * b.y, a.z * b.z};
}

}  // namespace

engine::Event<>& TovraActorSay::OnActorSay() {
  return All().said;
}

// --- The actor ----------------------------------------------------------------------------------

void TovraActorSay::OnEnter() {
  _key.clear();
  if (autoFill) {
    // Takes what lies between the first "{%" and the last brace: "{%INTRO_1%}" gives "INTRO_1%",
    // and the closing % is then cut off. Without such a token the key stays empty and the sheet
    // isn't asked.
    size_t open = storyText.find("{%"), close = storyText.rfind('}');
    if (open != std::string::npos && close != std::string::npos && close > open) {
      _key = storyText.substr(open + 2, close - open - 2);
      if (_key.ends_with('%')) _key.pop_back();
    }
  }
  IStageActor* actor = FindActor();
  // -1 means no actor. The line is still spoken then, only without staging.
  _actor = actor ? actor->ActivityId() : -1;
  if (actor) Stage(*actor);
  // Entering again while an earlier line still waits would otherwise leave two routines that both
  // speak.
  OnStopExecuting();
  _speaking = StartRoutine(SpeakLater());
  // Raised once the routine has been started; it doesn't wait for the line to end.
  All().said.Invoke();
}

// A play that was stopped while it waited must not speak after all.
void TovraActorSay::OnStopExecuting() {
  GetFlowchart()->StopRoutine(_speaking);
}

std::string TovraActorSay::Parameter(const char* name) const {
  return _key.empty() ? "" : Localization::GetCommand(_key, name).value_or("");
}

IStageActor* TovraActorSay::FindActor() {
  auto* scenes = INarrativeScenes::Current();
  if (!scenes) return nullptr;
  // An ActorID that is missing or isn't a number becomes -1, which leads on to the variable below,
  // as does an id the scenes don't have.
  int wanted = autoFill ? engine::ParseInt(Parameter("ActorID")).value_or(-1) : actorActivity;
  if (callActorMode == CallActorMode::ManualId && wanted >= 0 && scenes->HasActivity(wanted)) {
    return scenes->FindActor(wanted);
  }
  if (actorIdVariable.empty()) return nullptr;
  return scenes->FindActor(GetFlowchart()->GetValue<int>(actorIdVariable));
}

void TovraActorSay::Stage(IStageActor& actor) {
  engine::SceneObject* object = actor.Object();
  object->SetActive(enableActor);
  if (!transitionAnimation.empty()) {
    actor.DoFadeAnimation(transitionAnimation,
                          GetFlowchart()->Name() + ":" + ParentBlock()->Name() + "-CharacterEnter");
  }
  // Has to happen before SpeakLater starts the line, so that the line carries this actor's name.
  if (TovraCharacter* speaks = actor.DialogueCharacter()) speaker = speaks->NameText();

  auto* stage = engine::FindFirst<NStageController>();
  if (positionAlign != ScreenAlign::None && stage) {
    object->SetPosition(stage->GetStagePosition(positionAlign));
  }
  // From its own size each time, or every line would shrink it further.
  Vec3 scale = actor.OriginalScale();
  bool turnsRight = turnOrientation == ScreenAlign::Right;
  bool turns = turnsRight || turnOrientation == ScreenAlign::Left;
  // Without a turn the actor keeps the way it faces: original x of 1 and present x of -0.8 have a
  // negative product, so x becomes -1. Right flips the original scale, Left leaves it.
  if (turns ? turnsRight : object->LocalScale().x * scale.x < 0) scale.x = -scale.x;
  if (turns) scale.z = 1;
  // The override replaces everything worked out above, the turn included.
  if (useScaleOverride) {
    scale = scaleOverride;
  } else if (stage && positionAlign != ScreenAlign::None) {
    Vec3 there = stage->GetStagePositionScale(positionAlign);
    // An absolute point sets its own scale and drops the turn. Otherwise the two multiply: (-1, 1,
    // 1) at a point of (0.5, 0.5, 1) gives (-0.5, 0.5, 1).
    scale = stage->IsPointUsingAbsoluteScale(positionAlign) ? there : Times(scale, there);
  }
  object->SetLocalScale(scale);
  constexpr float kNothing = 1e-10f;
  const Vec3& o = positionOffset;
  // Compares the squared length, so offsets shorter than about 0.00001 are ignored. It comes after
  // the stage position and is added to it.
  if (o.x * o.x + o.y * o.y + o.z * o.z >= kNothing) object->SetPosition(object->Position() + o);
  if (actor.CharacterAnimator()) Animate(actor);
  if (hideOther) HideOthers(actor);
}

void TovraActorSay::Animate(IStageActor& actor) {
  engine::Animator* animator = actor.CharacterAnimator();
  // Any transition whose name lacks "Out", in just that spelling, counts as an entrance.
  bool enters =
      !transitionAnimation.empty() && transitionAnimation.find("Out") == std::string::npos;
  if (enters && !_hasOffset && !All().positionSet) {
    // Remembers that the actor is displaced, so that FadeLayersIn moves it back exactly once.
    _hasOffset = true;
    actor.Object()->SetPosition(actor.Object()->Position() + kOffStage);
  }
  // Layers 1 and 2 are silenced while the new pose starts; FadeLayersIn gives them full weight
  // again at the end of the frame.
  animator->SetLayerWeight(1, 0);
  animator->SetLayerWeight(2, 0);
  if (animType == ActorAnimPlayType::ByTriggerName) {
    if (!animationTrigger.empty()) animator->SetTrigger(animationTrigger);
    if (!faceExpressionTrigger.empty()) animator->SetTrigger(faceExpressionTrigger);
  } else {
    // The sheet's values go before the command's fields, which serve when the key or the column is
    // missing. Triggers don't use the sheet.
    std::string pose = Parameter("POSE"), emotion = Parameter("EMOTION");
    if (pose.empty()) pose = animationName;
    if (emotion.empty()) emotion = faceExpression;
    if (!pose.empty()) animator->Play(pose);
    if (!emotion.empty()) animator->Play(emotion);
  }
  StartRoutine(FadeLayersIn(animator));
}

engine::Routine TovraActorSay::FadeLayersIn(engine::Ref<engine::Animator> animator) {
  co_await engine::EndOfFrame();
  // Tested after the wait, because the animator may be gone by then.
  if (animator) {
    animator->SetLayerWeight(1, 1);
    animator->SetLayerWeight(2, 1);
  }
  if (!std::exchange(_hasOffset, false)) co_return;
  All().positionSet = true;
  auto* scenes = INarrativeScenes::Current();
  IStageActor* actor = scenes ? scenes->FindActor(_actor) : nullptr;
  // Subtracts the same shift instead of restoring a stored position, so moves made in the meantime
  // are kept.
  if (actor) actor->Object()->SetPosition(actor->Object()->Position() - kOffStage);
}

void TovraActorSay::HideOthers(const IStageActor& actor) const {
  // Current() isn't tested here because the actor passed in was found through it just before. Ids
  // are compared, so the speaker itself stays visible.
  for (IStageActor* other : INarrativeScenes::Current()->Actors()) {
    if (other->IsActor() && other->ActivityId() != actor.ActivityId()) {
      other->Object()->SetActive(false);
    }
  }
}

// --- The line -----------------------------------------------------------------------------------

engine::Routine TovraActorSay::SpeakLater() {
  // Read before the line starts, so this is the dialog that was active until now. A wait of 0.2
  // becomes 0.7 after a narrator.
  auto* active = flowkit::SayDialog::ActiveSayDialog();
  double pause = textWaitTime;
  if (active && active->Name().find("Narrator") != std::string::npos) pause += kNarratorPause;
  if (pause > 0) co_await engine::Seconds(pause);
  TovraSay::OnEnter();
  co_await StyleDialog();
}

engine::Routine TovraActorSay::StyleDialog() {
  // A reference to the shared entry: a dialog found here serves later lines too, until it is
  // inactive.
  auto& dialog = All().dialog;
  if (dialog && !dialog->Owner()->IsActive()) dialog = nullptr;
  if (waitForChange) {
    co_await engine::NextFrame();
    co_await engine::NextFrame();
  }
  // Searched only after the two frames, which give a change of dialog time to happen. The test
  // comes after the wait, as the dialog may have vanished meanwhile.
  if (!dialog) dialog = engine::FindFirst<TovraSayDialog>();
  if (!dialog) co_return;
  auto* scenes = INarrativeScenes::Current();
  dialog->SetNameBackgroundColor(scenes ? scenes->FindActor(_actor) : nullptr);
  // The dialog gets the enumerator's name as text, so renaming a PointerSide value changes what it
  // receives.
  dialog->SetDialogSide(engine::EnumName(triggerFeeling));
  std::string name =
      userNameVariable.empty() ? "" : GetFlowchart()->GetValue<std::string>(userNameVariable);
  // The default variable counts only if the first gives no name. If both are empty, the name shown
  // stays as it is.
  if (name.empty() && !defaultNameVariable.empty()) {
    name = GetFlowchart()->GetValue<std::string>(defaultNameVariable);
  }
  if (!name.empty() && dialog->NameText()) dialog->NameText()->SetText(name);
}

void TovraActorSay::SetLocalSayDialog() {
  // A custom dialog name goes before the choice TovraSay would make.
  if (customDialogName.empty()) return TovraSay::SetLocalSayDialog();
  sayDialog = NarrativeAssets::GetSayDialogue(customDialogName);
}

std::string TovraActorSay::GetSummary() const {
  return (autoFill ? "Auto " : "") + TovraSay::GetSummary();
}

ENGINE_ENUM(CallActorMode, ManualId, ByVariable);
ENGINE_ENUM(ActorAnimPlayType, ByTriggerName, ByStateName);
ENGINE_ENUM(PointerSide, none, left, right, center);

ENGINE_TYPE(TovraActorSay) {
  type.Base<TovraSay>();
  ENGINE_FIELDS(callActorMode, actorIdVariable, actorActivity, animType, animationName,
                animationTrigger, faceExpression, faceExpressionTrigger, transitionAnimation,
                triggerFeeling, waitForChange, turnOrientation, positionAlign, textWaitTime,
                hideOther, enableActor, scaleOverride, positionOffset, useScaleOverride,
                customDialogName, autoFill, defaultNameVariable, userNameVariable);
}

}  // namespace narrative
