#pragma once

#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Type.h"
#include "inn/Neighbours.h"

namespace screens {

using inn::TutorialKeys;

enum class TutorialBlockStateType { Triggered, Finished };

// One lesson. What the player has got through is kept in the save.
class TutorialBlock {
 public:
  // One of its two flags: a variable of the save, by its GUID.
  struct State {
    TutorialBlockStateType type = TutorialBlockStateType::Triggered;
    int id = 0;
    std::string guid;

    bool Value() const;
    void SetValue(bool value) const;
    // The variable's name.
    std::string SaveKey() const;
  };

  // While the game runs only; in the order in which they were added.
  engine::Event<> onTrigger, onFinish;

  int Id() const { return id; }
  // From 1, in the order of the lessons.
  int Order() const { return order; }
  TutorialKeys Key() const { return key; }
  TutorialKeys BlockFinishedForTrigger() const { return blockFinishedForTrigger; }

  bool Triggered() const { return triggeredState.Value(); }
  void SetTriggered(bool value) const { triggeredState.SetValue(value); }
  bool Finished() const { return finishedState.Value(); }
  void SetFinished(bool value) const { finishedState.SetValue(value); }

  bool CanTrigger() const;
  bool CanFinish() const { return Triggered() && !Finished(); }
  bool Trigger(const std::function<void()>& callback = {});
  bool Finish(bool force);

 private:
  ENGINE_DESCRIBED(TutorialBlock);
  friend class TutorialManager;

  int id = 0;
  int order = 0;
  std::string name;
  TutorialKeys key = TutorialKeys::None;
  TutorialKeys blockFinishedForTrigger = TutorialKeys::None;
  State triggeredState, finishedState;
};

}  // namespace screens
