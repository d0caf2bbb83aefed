/*
 * Carries out the commands that steer a play: branches, calls, waits, assignments and bound
 * events. An OnEnter here moves its block on through Continue, at once or by a Continuation kept
 * for later, or stops the block. Branches keep no state; they scan the block's commands for the
 * Else and End that match. Check runs when the flowchart prepares its blocks, so wrong names are
 * told before their line is reached.
 */
#include "flowkit/FlowCommands.h"

#include <algorithm>
#include <optional>

#include "flowkit/Flowchart.h"

namespace flowkit {

// The command after the Else (if wanted) or the End that belongs to what stands at `index`.
static int AfterBranch(const Block& block, int index, bool stopsAtElse) {
  // Counts the conditions opened on the way, so the Else and End of a nested one are passed over.
  // In If, Say, Else, Say, End a failed If at 0 goes to 3, and the Else at 2 goes to 5.
  int depth = 0;
  const auto& commands = block.Commands();
  for (int i = index + 1; i < static_cast<int>(commands.size()); ++i) {
    const Command* command = commands[static_cast<size_t>(i)];
    if (dynamic_cast<const Condition*>(command)) ++depth;
    if (depth == 0 && stopsAtElse && dynamic_cast<const Else*>(command)) return i + 1;
    if (dynamic_cast<const End*>(command) && depth-- == 0) return i + 1;
  }
  // Past the last command, which Proceed takes as the end of the block.
  return static_cast<int>(commands.size());
}

void Condition::OnEnter() {
  if (HasNeededProperties() && EvaluateCondition()) return Continue();
  Continue(AfterBranch(*ParentBlock(), CommandIndex(), true));
}

void Else::OnEnter() {
  Continue(AfterBranch(*ParentBlock(), CommandIndex(), false));
}

std::string If::GetSummary() const {
  return _variable + " " + _comparison + " " + _value;
}

void If::Check() const {
  if (std::ranges::find(GetFlowchart()->Variables(), _variable, &Variable::key) ==
      GetFlowchart()->Variables().end()) {
    Report("there is no variable \"" + _variable + "\"");
  }
}

bool If::EvaluateCondition() {
  std::string held = GetFlowchart()->GetValue<std::string>(_variable);
  auto number = engine::ParseDouble(held), wanted = engine::ParseDouble(_value);
  // 10 against 9 gives 1 as numbers, while as text "10" would sort before "9".
  int order = number && wanted ? (*number > *wanted) - (*number < *wanted) : held.compare(_value);
  // An empty variable is no more than false.
  if (held.empty() && _value == "False") order = 0;
  if (_comparison == "=") return order == 0;
  if (_comparison == "!=") return order != 0;
  if (_comparison == ">") return order > 0;
  if (_comparison == "<") return order < 0;
  return _comparison == ">=" ? order >= 0 : order <= 0;
}

void Call::OnEnter() {
  Block* target = GetFlowchart()->FindBlock(_targetBlock);
  if (!target) return Continue();  // told by Check
  switch (_callMode) {
    case CallMode::Stop:
      // The stop comes first because Execute refuses a block that is running; so a block can call
      // itself to start over.
      StopParentBlock();
      target->Execute();
      break;
    case CallMode::Continue:
      target->Execute();
      Continue();
      break;
    case CallMode::WaitUntilFinished:
      // A refused Execute drops the continuation uncalled, so the play goes on here instead of
      // waiting for it.
      if (!target->Execute(0, Continuation())) Continue();
      break;
  }
}

void Call::GetConnectedBlocks(std::vector<Block*>& blocks) const {
  if (Block* block = GetFlowchart()->FindBlock(_targetBlock)) blocks.push_back(block);
}

void Call::Check() const {
  if (!GetFlowchart()->FindBlock(_targetBlock)) {
    Report("there is no block \"" + _targetBlock + "\"");
  }
}

void Wait::OnEnter() {
  StartRoutine(Run());
}

engine::Routine Wait::Run() {
  // Taken before the wait: if the block is stopped or moves on meanwhile, it does nothing.
  auto goOn = Continuation();
  co_await engine::Seconds(_duration.Get(GetFlowchart()));
  goOn();
}

void SetVariable::OnEnter() {
  GetFlowchart()->SetValue(_variable, _value);
  Continue();
}

void InvokeEvent::OnEnter() {
  // The event may stop or restart this very block; a continuation taken beforehand then no longer
  // matches and does nothing.
  auto goOn = Continuation();
  _event.Invoke();
  goOn();
}

ENGINE_ENUM(Call::CallMode, Stop, Continue, WaitUntilFinished);
ENGINE_ENUM(DebugLog::DebugLogType, Info, Warning, Error);

ENGINE_TYPE(Condition) {
  type.Base<Command>();
}
ENGINE_TYPE(If) {
  type.Base<Condition>();
  ENGINE_FIELDS(_variable, _comparison, _value);
}
ENGINE_TYPE(Else) {
  type.Base<Command>();
}
ENGINE_TYPE(End) {
  type.Base<Command>();
}
ENGINE_TYPE(Call) {
  type.Base<Command>();
  ENGINE_FIELDS(_targetBlock, _callMode);
}
ENGINE_TYPE(Wait) {
  type.Base<Command>();
  ENGINE_FIELDS(_duration);
}
ENGINE_TYPE(SetVariable) {
  type.Base<Command>();
  ENGINE_FIELDS(_variable, _value);
}
ENGINE_TYPE(InvokeEvent) {
  type.Base<Command>();
  ENGINE_FIELDS(_event);
}
ENGINE_TYPE(DebugLog) {
  type.Base<Command>();
  ENGINE_FIELDS(logType);
}

}  // namespace flowkit
