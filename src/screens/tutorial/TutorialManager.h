#pragma once

#include <map>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "screens/tutorial/TutorialBlock.h"

namespace screens {

// The lessons of the game, in assets/data/Others/TutorialManager.json. One runs at a time; one that
// was broken off by the end of the game starts anew in the next run.
class TutorialManager : public engine::DataAsset {
 public:
  static constexpr const char* PathInResources = "Others/TutorialManager";

  static TutorialManager* Instance();
  static std::map<TutorialKeys, TutorialBlock*> Blocks();

  static bool Finished(TutorialKeys key);
  static bool Triggered(TutorialKeys key);
  static bool CanTrigger(TutorialKeys key);
  static bool CanFinish(TutorialKeys key);
  // While another lesson runs, this one follows it and the answer is no.
  static bool Trigger(TutorialKeys key, const std::function<void()>& callback = {});
  static bool Finish(TutorialKeys key);
  static bool ForceFinish(TutorialKeys key);
  // As if it had never begun; tells nobody.
  static void Reset(TutorialKeys key);
  static bool GetState(TutorialKeys key, TutorialBlockStateType type);
  static void SetState(TutorialKeys key, TutorialBlockStateType type, bool value);

  static bool AnyTriggered();
  static bool AnyFinished();
  static bool CancelAnyTriggered();
  static bool AreAllStepsFinished();
  // Of this run; none until one finishes.
  static TutorialBlock* LastFinishedBlock();
  static void UpdateLastFinishedBlock(TutorialBlock* block);

  // Everything counts as taught, as for a player who has been through it all.
  static void SkipAll();

 private:
  ENGINE_DESCRIBED(TutorialManager);
  friend class TutorialManagerController;
  static TutorialBlock* Find(TutorialKeys key);
  static TutorialBlock* FindTriggered();

  std::vector<TutorialBlock> blocks;
};

// Remembers the last finished lesson, across scenes.
class TutorialManagerController : public engine::Component {
 public:
  static TutorialManagerController* Instance();
  static void Create();
  void OnCreate() override;
};

// Stands in the scene for a lesson, and tells it when that begins and ends. Gone once the lesson is
// finished.
class TutorialBlockBase : public engine::Component {
 public:
  engine::BoundEvent<> onTrigger, onFinish;

  TutorialKeys Key() const { return key; }
  TutorialBlock* Block() const;
  void OnCreate() override;
  virtual void OnTrigger() { onTrigger.Invoke(); }
  virtual void OnFinish() { onFinish.Invoke(); }

 protected:
  ENGINE_DESCRIBED(TutorialBlockBase);
  TutorialKeys key = TutorialKeys::None;
};

}  // namespace screens
