#pragma once

#include <string>

#include "engine/core/BoundEvent.h"
#include "flowkit/Data.h"

// The commands by which a play steers itself.
namespace flowkit {

// Runs what follows only when it holds; else what follows its Else, if there is one. An End closes
// it, as the end of its block does.
class Condition : public Command {
 public:
  void OnEnter() override;
  virtual bool HasNeededProperties() const { return true; }

 protected:
  virtual bool EvaluateCondition() = 0;
};

// "if Coins >= 3". Numbers compare as such, all else as text.
class If final : public Condition {
 public:
  std::string GetSummary() const override;
  void Check() const override;

 protected:
  bool EvaluateCondition() override;

 private:
  ENGINE_DESCRIBED(If);
  std::string _variable;
  std::string _comparison = "=";
  std::string _value;
};

class Else final : public Command {
 public:
  void OnEnter() override;
};

class End final : public Command {};

// Runs a block, in place of this one unless told otherwise.
class Call final : public Command {
 public:
  enum class CallMode { Stop, Continue, WaitUntilFinished };

  void OnEnter() override;
  std::string GetSummary() const override { return "-> " + _targetBlock; }
  void GetConnectedBlocks(std::vector<Block*>& blocks) const override;
  void Check() const override;

 private:
  ENGINE_DESCRIBED(Call);
  std::string _targetBlock;
  CallMode _callMode = CallMode::Stop;
};

class Wait final : public Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(Wait);
  engine::Routine Run();
  FloatData _duration;
};

class SetVariable final : public Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override { return _variable + " = " + _value; }

 private:
  ENGINE_DESCRIBED(SetVariable);
  std::string _variable;
  std::string _value;
};

// Calls methods of the scene's objects: {"$type": "InvokeEvent", "event": "Door.Open"}.
class InvokeEvent final : public Command {
 public:
  void OnEnter() override;

 private:
  ENGINE_DESCRIBED(InvokeEvent);
  engine::BoundEvent<> _event;
};

// Base of the command that writes to the log.
class DebugLog : public Command {
 public:
  enum class DebugLogType { Info, Warning, Error };

 protected:
  ENGINE_DESCRIBED(DebugLog);
  DebugLogType logType = DebugLogType::Info;
};

}  // namespace flowkit
