#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/IFromFile.h"
#include "engine/platform/DateTime.h"
#include "flowkit/Command.h"
#include "flowkit/Variable.h"

namespace flowkit {

// A named part of a play. Its commands run one after the other.
class Block final : public engine::Tracked {
 public:
  Block(Flowchart* flowchart, std::string name) : _flowchart(flowchart), _name(std::move(name)) {}

  const std::string& Name() const { return _name; }
  Flowchart* GetFlowchart() const { return _flowchart; }
  const std::vector<Command*>& Commands() const { return _commands; }

  // False while it runs already. `onComplete` is called when it ends, however it does.
  bool Execute(int commandIndex = 0, std::function<void()> onComplete = {});
  bool IsExecuting() const { return _executing; }
  int ExecutionCount() const { return _executionCount; }
  void Stop();

  // The device's date when a block of any flowchart last started.
  static engine::DateTime LastStart();

 private:
  friend class Command;
  friend class Flowchart;
  void Proceed(int index);
  void End();

  Flowchart* _flowchart;
  std::string _name;
  std::vector<Command*> _commands;
  Command* _active = nullptr;
  std::function<void()> _onComplete;
  int _executionCount = 0;
  int _next = -1;
  uint64_t _entry = 0;  // changes with every command entered
  bool _executing = false;
  bool _walking = false;
};

// A play: what is said and done, line by line, in blocks. The lines before the first heading are
// the block "Start". It stops when its object is switched off.
class Flowchart : public engine::Component, public engine::IFromFile {
 public:
  Block* FindBlock(std::string_view name) const;
  const std::vector<std::unique_ptr<Block>>& Blocks() const;
  // False when there is no such block (which is logged), or when it runs already.
  bool ExecuteBlock(const std::string& name, std::function<void()> onComplete = {});
  virtual void StopAllBlocks();
  bool HasExecutingBlocks() const;
  // Also while the player has yet to choose.
  bool IsPlaying() const;

  template <class T>
  T GetValue(const std::string& key) const {
    return detail::ParseValue<T>(ReadVariable(key));
  }
  template <class T>
  void SetValue(const std::string& key, const T& value) {
    if constexpr (std::is_convertible_v<T, std::string>) {
      WriteVariable(key, value);
    } else {
      WriteVariable(key, engine::ToText(value));
    }
  }
  // For calls bound in authored data.
  void SetTrue(std::string key) { SetValue(key, true); }
  void RunBlock(std::string name) { ExecuteBlock(name); }
  const std::vector<Variable>& Variables() const { return _variables; }
  std::string ValueOf(const Variable& variable) const;

  const std::string& LocalizationId() const { return _localizationId; }
  const std::string& File() const { return _file; }
  void SetFile(const std::string& file) override { _file = file; }

  void OnEnable() override;
  void OnDisable() override;

 protected:
  // Where the scope SaveManager keeps its values.
  virtual std::string LoadSaved(const std::string&) const { return {}; }
  virtual void StoreSaved(const std::string&, const std::string&) {}

 private:
  ENGINE_DESCRIBED(Flowchart);
  friend class Block;

  void Prepare() const;
  const Variable* FindVariable(const std::string& key) const;
  std::string ReadVariable(const std::string& key) const;
  void WriteVariable(const std::string& key, std::string value);
  // Whether so much ran in this one frame that the play must be going round.
  bool GoesRound();

  std::vector<engine::Owned<Command>> _play;
  std::vector<Variable> _variables;
  // Runs its first block whenever its object is switched on.
  bool _playOnEnable = false;
  std::string _localizationId;
  std::string _file;

  std::vector<std::unique_ptr<Block>> _blocks;
  uint64_t _frame = 0;
  int _commandsInFrame = 0;
};

}  // namespace flowkit
