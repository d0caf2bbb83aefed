#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

namespace flowkit {

class Block;
class Flowchart;

// One line of a play. `OnEnter` does its work and continues, at once or later:
//
//   void Applause::OnEnter() {
//     _hall->Clap(Continuation());
//   }
//
// Authored by its type's name with its fields ({"$type": "Applause", "loud": true}); the usual ones
// have a short form, told in assets/README.md.
class Command : public engine::Tracked {
 public:
  virtual void OnEnter() { Continue(); }
  virtual void OnStopExecuting() {}
  // What it does, for people; names the line in the log.
  virtual std::string GetSummary() const { return {}; }
  virtual void GetConnectedBlocks(std::vector<Block*>&) const {}
  // Looked at once when its flowchart is first used: names that nothing bears are worth a line in
  // the log, see `Report`.
  virtual void Check() const {}

  Block* ParentBlock() const { return _block; }
  Flowchart* GetFlowchart() const { return _flowchart; }
  int CommandIndex() const { return _index; }
  // Its place in the whole play; known to texts by it.
  int ItemId() const { return _itemId; }

 protected:
  // On to the next command, or to the one of that index. Nothing when the block has moved on.
  void Continue();
  void Continue(int index);
  void StopParentBlock();
  // Continues once, and only this execution.
  std::function<void()> Continuation();
  // Ends with the flowchart's object.
  engine::RoutineHandle StartRoutine(engine::Routine routine);
  // An error with the file and the place.
  void Report(const std::string& problem) const;

 private:
  friend class Block;
  friend class Flowchart;
  Flowchart* _flowchart = nullptr;
  Block* _block = nullptr;
  int _index = -1;
  int _itemId = -1;
};

// "= Name" opens a block of the play.
class Heading final : public Command {
 public:
  std::string name;
};

}  // namespace flowkit
