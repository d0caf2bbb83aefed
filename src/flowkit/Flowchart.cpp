/*
 * Sorts a flat list of commands into blocks, walks a block from command to command, and keeps the
 * variables they read and write. Prepare builds the blocks on first use. Execute starts a block,
 * Proceed enters commands until one returns without continuing, and a later Continue takes the
 * walk up again. End closes a run, finished or stopped, and calls its completion. The entry number
 * grows with each step, which lets late continuations be told apart. The last part describes the
 * types to the reader of authored data.
 */
#include "flowkit/Flowchart.h"

#include <algorithm>
#include <map>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/ValueReader.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "flowkit/Data.h"
#include "flowkit/MenuDialog.h"
#include "flowkit/Play.h"

namespace flowkit {

namespace {

// Counted per flowchart over all its blocks: the 2001st command in one frame stops the play.
constexpr int kMostCommandsInFrame = 2000;

// One for all flowcharts. A global is known by its key alone, so equal keys in two plays mean one
// value.
struct Shared {
  std::map<std::string, std::string> globals;
  engine::DateTime lastStart;
};

}  // namespace

// --- Command ------------------------------------------------------------------------------------

void Command::Continue() {
  Continue(_index + 1);
}

void Command::Continue(int index) {
  // Only the active command of a running block may move it, so a call after Stop changes nothing.
  if (_block && _block->_executing && _block->_active == this) _block->Proceed(index);
}

void Command::StopParentBlock() {
  if (_block) _block->Stop();
}

std::function<void()> Command::Continuation() {
  // Good for one use: Proceed and End both raise _entry, so a second call, or one after the block
  // moved on, finds another number. Comparing _active alone would not do, since the block may have
  // entered the same command again.
  return [self = engine::Ref<Command>(this), entry = _block ? _block->_entry : 0] {
    if (self && self->_block && self->_block->_entry == entry) self->Continue();
  };
}

engine::RoutineHandle Command::StartRoutine(engine::Routine routine) {
  return _flowchart->StartRoutine(std::move(routine));
}

void Command::Report(const std::string& problem) const {
  std::string summary = GetSummary();
  engine::Log::Error("{}: {}, play[{}]{}: {}",
                     _flowchart && !_flowchart->File().empty() ? _flowchart->File() : "a flowchart",
                     _flowchart ? _flowchart->Name() : "", _itemId,
                     summary.empty() ? "" : " (" + summary + ")", problem);
}

// --- Block --------------------------------------------------------------------------------------

bool Block::Execute(int commandIndex, std::function<void()> onComplete) {
  // When refused, `onComplete` is dropped and not called.
  if (_executing) return false;
  if (!_flowchart->IsActiveAndEnabled()) {
    engine::Log::Warning("{}: the block \"{}\" can't run while its flowchart is off",
                         _flowchart->Name(), _name);
    return false;
  }
  engine::State<Shared>().lastStart = engine::Platform::Current().clock->LocalNow();
  ++_executionCount;
  _executing = true;
  _onComplete = std::move(onComplete);
  // May run the whole block, and call `onComplete`, before it returns.
  Proceed(commandIndex);
  return true;
}

// A command may continue before it returns; the outermost call then goes on.
void Block::Proceed(int index) {
  _next = index;
  ++_entry;
  // The loop further out picks up _next, so a long run of commands doesn't deepen the stack.
  if (_walking) return;
  _walking = true;
  // A command may destroy the block; this reference tells the loop not to touch it any more.
  engine::Ref<Block> self = this;
  while (self && _executing && _next >= 0) {
    // Set back to -1, so a command that returns without continuing ends the loop while the block
    // still counts as executing.
    int at = std::exchange(_next, -1);
    if (at >= static_cast<int>(_commands.size())) {
      // Cleared before End, whose callback may execute this block again; with it set, that Proceed
      // would only note its index and nothing would run.
      _walking = false;
      return End();
    }
    _active = _commands[static_cast<size_t>(at)];
    if (_flowchart->GoesRound()) {
      _active->Report("the play goes round without ever waiting, and was stopped");
      _flowchart->StopAllBlocks();
      break;
    }
    _active->OnEnter();
  }
  if (self) _walking = false;
}

void Block::Stop() {
  if (!_executing) return;
  if (_active) _active->OnStopExecuting();
  End();
}

void Block::End() {
  if (!_executing) return;
  // All is reset before the callback, which may start the block anew with a callback of its own.
  _executing = false;
  _active = nullptr;
  _next = -1;
  ++_entry;
  if (auto call = std::exchange(_onComplete, {})) call();
}

engine::DateTime Block::LastStart() {
  return engine::State<Shared>().lastStart;
}

// --- Flowchart ----------------------------------------------------------------------------------

// The commands are copied with the component; what they belong to is found on first use.
void Flowchart::Prepare() const {
  if (!_blocks.empty()) return;
  auto* self = const_cast<Flowchart*>(this);
  int itemId = 0;
  for (const auto& command : _play) {
    if (!command) continue;
    auto* heading = dynamic_cast<Heading*>(command.get());
    // The lines "Pip: Hi", "= Bed", "Pip: Bye" give Start and Bed with one command each; a heading
    // opens a block but is not among its commands.
    if (heading || self->_blocks.empty()) {
      self->_blocks.push_back(
          std::make_unique<Block>(self, heading ? heading->name : std::string("Start")));
    }
    Block* block = self->_blocks.back().get();
    command->_flowchart = self;
    command->_block = block;
    // Numbers headings too, for Report, while _index counts within the block.
    command->_itemId = itemId++;
    if (heading) continue;
    command->_index = static_cast<int>(block->_commands.size());
    block->_commands.push_back(command.get());
  }
  // Gives a play without lines a first block for OnEnable, and marks it as prepared.
  if (_blocks.empty()) self->_blocks.push_back(std::make_unique<Block>(self, "Start"));
  // Only now are all blocks known, so a Call may name a later one. Its Check comes back here
  // through FindBlock and leaves at the first line, as _blocks is filled.
  for (const auto& block : _blocks) {
    for (const Command* command : block->_commands) command->Check();
  }
}

const std::vector<std::unique_ptr<Block>>& Flowchart::Blocks() const {
  Prepare();
  return _blocks;
}

Block* Flowchart::FindBlock(std::string_view name) const {
  for (const auto& block : Blocks()) {
    if (block->Name() == name) return block.get();
  }
  return nullptr;
}

bool Flowchart::ExecuteBlock(const std::string& name, std::function<void()> onComplete) {
  if (Block* block = FindBlock(name)) return block->Execute(0, std::move(onComplete));
  engine::Log::Error("{}: {} has no block \"{}\"", _file, Name(), name);
  return false;
}

void Flowchart::StopAllBlocks() {
  for (const auto& block : _blocks) block->Stop();
}

bool Flowchart::HasExecutingBlocks() const {
  return std::ranges::any_of(_blocks, [](const auto& block) { return block->IsExecuting(); });
}

bool Flowchart::IsPlaying() const {
  // A block may have ended while its menu still waits for an answer.
  return HasExecutingBlocks() ||
         std::ranges::any_of(engine::FindAll<MenuDialog>(),
                             [this](const MenuDialog* menu) { return menu->Asker() == this; });
}

bool Flowchart::GoesRound() {
  uint64_t now = engine::Time::Frame();
  if (now != _frame) _commandsInFrame = 0;
  _frame = now;
  // Each call counts one command, so Proceed asks once before each OnEnter.
  return ++_commandsInFrame > kMostCommandsInFrame;
}

void Flowchart::OnEnable() {
  if (_playOnEnable) Blocks().front()->Execute();
}

void Flowchart::OnDisable() {
  StopAllBlocks();
}

const Variable* Flowchart::FindVariable(const std::string& key) const {
  auto found = std::ranges::find(_variables, key, &Variable::key);
  return found == _variables.end() ? nullptr : &*found;
}

std::string Flowchart::ValueOf(const Variable& variable) const {
  // For this scope the authored value plays no part; a global falls back to it until first
  // written.
  if (variable.scope == VariableScope::SaveManager) return LoadSaved(variable.key);
  if (variable.scope == VariableScope::Global) {
    const auto& globals = engine::State<Shared>().globals;
    if (auto found = globals.find(variable.key); found != globals.end()) return found->second;
  }
  return variable.value;
}

std::string Flowchart::ReadVariable(const std::string& key) const {
  if (const Variable* variable = FindVariable(key)) return ValueOf(*variable);
  engine::Log::Error("{}: {} has no variable \"{}\"", _file, Name(), key);
  return {};
}

void Flowchart::WriteVariable(const std::string& key, std::string value) {
  auto* variable = const_cast<Variable*>(FindVariable(key));
  if (!variable) {
    engine::Log::Error("{}: {} has no variable \"{}\"", _file, Name(), key);
  } else if (variable->scope == VariableScope::SaveManager) {
    StoreSaved(key, value);
  } else if (variable->scope == VariableScope::Global) {
    engine::State<Shared>().globals[key] = std::move(value);
  } else {
    variable->value = std::move(value);
  }
}

// --- Authored data ------------------------------------------------------------------------------

ENGINE_ENUM(VariableScope, Private, Public, Global, SaveManager);

// "Name = value", also "Public Name = value".
static bool ReadVariableText(void* record, std::string_view text) {
  auto& variable = *static_cast<Variable*>(record);
  // Only the first '=' divides, so a value may hold more of them. "Public Coins = 3" gives scope
  // Public, key Coins and value 3; "Rich" alone leaves the value as it was.
  size_t equals = text.find('=');
  std::string name(engine::Trim(text.substr(0, equals)));
  if (size_t blank = name.find(' '); blank != std::string::npos) {
    auto scope = engine::EnumValue<VariableScope>(name.substr(0, blank));
    // A blank in the name means that a scope comes first; "Big Coins" is refused, as Big is no
    // scope.
    if (!scope) return false;
    variable.scope = *scope;
    name = engine::Trim(std::string_view(name).substr(blank));
  }
  variable.key = name;
  if (equals != std::string_view::npos) variable.value = engine::Trim(text.substr(equals + 1));
  return !name.empty();
}

ENGINE_TYPE(Variable) {
  ENGINE_FIELDS(key, scope, value);
  type.FromText(&ReadVariableText);
}

template <class T>
static void DescribeData(engine::TypeBuilder<Data<T>>& type, const char* name) {
  type.Name(name);
  type.Field("value", &Data<T>::value);
  type.Field("variable", &Data<T>::variable);
  type.FromText([](void* record, std::string_view text) {
    auto& data = *static_cast<Data<T>*>(record);
    // "$Coins" names the variable Coins; "0.5" is a value.
    if (text.starts_with('$')) {
      data.variable = text.substr(1);
    } else {
      data.value = detail::ParseValue<T>(std::string(text));
    }
    return true;
  });
}
ENGINE_TYPE_AS(BooleanData, engineType_BooleanData) {
  DescribeData(type, "BooleanData");
}
ENGINE_TYPE_AS(IntegerData, engineType_IntegerData) {
  DescribeData(type, "IntegerData");
}
ENGINE_TYPE_AS(FloatData, engineType_FloatData) {
  DescribeData(type, "FloatData");
}
ENGINE_TYPE_AS(StringData, engineType_StringData) {
  DescribeData(type, "StringData");
}

ENGINE_TYPE(Command) {
  // Lets a command be written as a line of text, which LongForm turns into its JSON.
  engine::ValueReader::AddShortForm(&play::LongForm);
}

ENGINE_TYPE(Heading) {
  type.Base<Command>();
  ENGINE_FIELDS(name);
}

ENGINE_TYPE(Flowchart) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_play, _variables, _playOnEnable, _localizationId, _file);
  // Data says ExecuteBlock but gets RunBlock, which takes just the name and returns nothing.
  type.Method("ExecuteBlock", &Flowchart::RunBlock);
  ENGINE_METHODS(StopAllBlocks, SetTrue);
}

}  // namespace flowkit
