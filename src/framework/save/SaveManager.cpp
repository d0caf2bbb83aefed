/*
 * Finds the declared variables, loads and writes the store behind them, and applies changes that
 * come as backups, as saves of the old layout or as remote operations. The first call that needs
 * the declarations or the store loads both through SaveManagerState::Ready, takes over an old save
 * if there is one, and then tells the listeners. Functions that deal with preferences alone, such
 * as MakeBackup, skip that step. Remote operations end in the same variables as the game's own
 * writes, while globals live only in the state's map.
 */
#include "framework/save/SaveManager.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "framework/save/OldSave.h"
#include "framework/save/SaveController.h"
#include "framework/save/SaveStore.h"

namespace framework {

using engine::State;
using engine::Log::Error;
using engine::Log::Info;

namespace {

constexpr const char* kSchema = "SaveManager/CollectionsNew";
constexpr const char* kOldLayout = "SaveManager/Collections";
// The mere presence of this key says that an old save waits to be taken over.
constexpr const char* kOldKey = "Collection";
// Receives the old text after the takeover, so that RestoreOldSave can bring it back.
constexpr const char* kOldCopyKey = "OldCollection";

engine::Preferences& Preferences() {
  return engine::Platform::Current().preferences;
}

}  // namespace

ENGINE_ENUM(VarOperations, Reset, Assign, Negation, Addition, Subtraction, Multiplication, Division,
            Modulus, Exponentiation, Floor);
ENGINE_TYPE_AS(SaveManager::OperationOnVariable, SaveManagerOperation) {
  type.Field("idVariable", &SaveManager::OperationOnVariable::idVariable);
  type.Field("value", &SaveManager::OperationOnVariable::value);
  type.Field("operation", &SaveManager::OperationOnVariable::operation);
}
ENGINE_TYPE_AS(SaveManager::OperationsOnVariables, SaveManagerOperations) {
  type.Field("Variables", &SaveManager::OperationsOnVariables::Variables);
}

// Holds what the static SaveManager functions share, and ties two things to its own lifetime: the
// date format of the game, and the write when the run is left.
class SaveManagerState {
 public:
  // Dates in the save, the preferences and the game's texts share one form from here on.
  SaveManagerState() : _cultureBefore(engine::Culture::Current()) {
    engine::Culture::SetCurrent({"yyyy-MM-dd", "HH:mm:ss.fffffff"});
    // Changes that still wait for the timer would be lost on leaving. With nothing changed, no
    // write is made.
    engine::GameRun::Current().leaving.Add(nullptr, [] {
      if (SaveController::Dirty()) SaveManager::Serialize();
    });
  }
  ~SaveManagerState() { engine::Culture::SetCurrent(_cultureBefore); }

  // The state with everything loaded.
  static SaveManagerState& Ready() {
    auto& state = State<SaveManagerState>();
    // StartCollections fills this same object, so the reference taken above stays right.
    if (!state.initialized) SaveManager::StartCollections();
    return state;
  }

  bool initialized = false;
  // Stays null when the declarations are missing; lookups then find nothing instead of failing.
  engine::Ref<SaveController> schema;
  engine::Event<> onDeserializeSave;
  engine::Event<> onSaveRestoreBackUp;
  // The transparent comparison lets a string view be looked up without building a string.
  std::map<std::string, SaveManager::Global, std::less<>> globals;

 private:
  engine::Culture _cultureBefore;
};

// --- The store as a whole ------------------------------------------------------------------------

void SaveManager::Initialize() {
  SaveManagerState::Ready();
}

void SaveManager::StartCollections() {
  auto& state = State<SaveManagerState>();
  if (!state.schema) state.schema = engine::Assets::Load<SaveController>(kSchema);
  if (!state.schema) Error("The declarations of the save are missing: data/{}.json", kSchema);
  // Set before loading, because Deserialize can come back here: taking over an old save calls
  // Serialize, which calls Initialize. With the flag still false that would start the collections
  // again without end.
  state.initialized = true;
  Deserialize();
}

void SaveManager::RestartCollection() {
  // With null here StartCollections loads the declarations again. Don't keep variable pointers
  // across this call: they lead into the declarations that are given up here.
  State<SaveManagerState>().schema = nullptr;
  StartCollections();
}

void SaveManager::Deserialize() {
  State<SaveStore>().Load();
  // Runs between loading and the event, so listeners meet the values of a save taken over just
  // now, not those before it.
  OldSave();
  State<SaveManagerState>().onDeserializeSave.Invoke();
}

void SaveManager::SaveThisFrame() {
  Initialize();
  State<SaveStore>().Hurry();
}

void SaveManager::Serialize() {
  Initialize();
  State<SaveStore>().Write();
}

SaveController* SaveManager::SaveScritableFile() {
  return SaveManagerState::Ready().schema;
}
engine::Event<>& SaveManager::OnDeserializeSave() {
  return SaveManagerState::Ready().onDeserializeSave;
}
engine::Event<>& SaveManager::OnSaveRestoreBackUp() {
  return SaveManagerState::Ready().onSaveRestoreBackUp;
}

std::string SaveManager::MakeBackup() {
  return Preferences().GetText(SaveStore::kKey);
}

bool SaveManager::RestoreBackup(std::string_view backup) {
  auto& state = SaveManagerState::Ready();
  Error("Restore");
  if (!State<SaveStore>().Replace(backup)) {
    Error("The text to restore is no backup; the save stays as it is");
    return false;
  }
  // As after a normal load, an old save still waiting is taken over before listeners hear of the
  // change.
  OldSave();
  state.onDeserializeSave.Invoke();
  // Comes second, so its listeners can count on those of the load event having been called.
  state.onSaveRestoreBackUp.Invoke();
  return true;
}

std::string SaveManager::MakeWholeBackup() {
  // Brings pending changes into the stored state before the whole text is made.
  Serialize();
  return State<SaveStore>().WholeText();
}

bool SaveManager::BeginAnewWith(std::string_view backup) {
  SaveController* schema = SaveScritableFile();
  // One GUID that the declarations know is enough. Without declarations nothing can be recognised,
  // and the text is refused.
  bool isOurs = schema && SaveStore::HoldsAny(
                              backup, [&](const Guid& id) { return schema->GetVariable(id); });
  if (!isOurs) {
    Error("The text to begin with is no save of this game; nothing changes");
    return false;
  }
  // Also proves the text usable, which is why the second replacement below needs no check of its
  // result.
  if (!RestoreBackup(backup)) return false;
  auto& run = engine::GameRun::Current();
  // Replaces the save a second time once the frame is over, which drops what the rest of the frame
  // stored. The lambda owns a copy of the text, as the caller's may be gone by then.
  run.frameEnded.Add(nullptr, [text = std::string(backup)] { State<SaveStore>().Replace(text); });
  run.RequestRestart();
  return true;
}

// --- Finding variables ---------------------------------------------------------------------------

VariableBase* SaveManager::GetPersistentVariableBase(const Guid& id) {
  SaveController* schema = SaveScritableFile();
  return schema ? schema->GetVariable(id) : nullptr;
}

// A colon means names, none means an id text. Anything from a second colon on is ignored:
// "DailyRewards:LastClaim:x" looks for "LastClaim" in "DailyRewards".
VariableBase* SaveManager::GetPersistentVariableBase(std::string_view index) {
  size_t colon = index.find(':');
  if (colon != std::string_view::npos) {
    std::string_view variable = index.substr(colon + 1);
    return GetPersistentVariableBase(index.substr(0, colon),
                                     variable.substr(0, variable.find(':')));
  }
  SaveController* schema = SaveScritableFile();
  return schema ? schema->GetVariable(index) : nullptr;
}

VariableBase* SaveManager::GetPersistentVariableBase(std::string_view collection,
                                                     std::string_view variable) {
  SaveController* schema = SaveScritableFile();
  Collection* group = schema ? schema->GetCollection(collection) : nullptr;
  return group ? group->GetVariable(variable) : nullptr;
}

bool SaveManager::ExistCollection(std::string_view collection) {
  SaveController* schema = SaveScritableFile();
  return schema && schema->GetCollection(collection);
}

std::map<std::string, std::string> SaveManager::GetAllVariablesKeys(const engine::ValueType* type) {
  std::map<std::string, std::string> keys;
  SaveController* schema = SaveScritableFile();
  if (!schema) return keys;
  for (Collection& collection : schema->Collections()) {
    for (VariableBase& variable : collection.Variables()) {
      if (type && variable.DataType() != type) continue;
      // If two variables share a path, the first one keeps its entry.
      keys.emplace(variable.FullPath(), variable.IdVariable().ToText());
    }
  }
  return keys;
}

std::vector<std::string> SaveManager::GetPersistentVariableMatchWith(
    std::string_view key, bool coincideOnlyAtStart, const engine::ValueType* type) {
  std::vector<std::string> found;
  SaveController* schema = SaveScritableFile();
  if (!schema) return found;
  std::string wanted = engine::ToLower(key);
  size_t colon = wanted.find(':');
  // Only a single colon that isn't the first character splits the key. "daily:claim" looks for
  // "claim" in the collection called exactly "daily", while ":claim" and "a:b:c" are searched for
  // as they stand.
  bool isPath = colon != std::string::npos && colon > 0 && colon == wanted.rfind(':');
  std::string part = isPath ? wanted.substr(colon + 1) : wanted;
  auto fits = [&](const std::string& name) {
    // An empty part is found at position 0 of any name, so an empty key lists everything and
    // "daily:" the whole collection.
    size_t at = engine::ToLower(name).find(part);
    return coincideOnlyAtStart ? at == 0 : at != std::string::npos;
  };
  for (Collection& collection : schema->Collections()) {
    if (isPath && engine::ToLower(collection.Name()) != wanted.substr(0, colon)) continue;
    // A collection whose own name fits contributes all its variables, whatever they are called.
    bool whole = !isPath && fits(collection.Name());
    for (VariableBase& variable : collection.Variables()) {
      if (type && variable.DataType() != type) continue;
      if (whole || fits(variable.NameVariable())) found.push_back(variable.FullPath());
    }
  }
  return found;
}

void SaveManager::LogMissing(const Guid& id) {
  Error("ERROR: " + id.ToText() + " Dont exist");
}

// --- The layout of the first versions ------------------------------------------------------------

bool SaveManager::CheckCollection() {
  return Preferences().Has(kOldKey);
}

void SaveManager::OldSave() {
  if (!CheckCollection()) return;
  Info("Exist");
  // The qualified name is needed: within this class, plain OldSave means the method.
  auto* layout = engine::Assets::Load<framework::OldSave>(kOldLayout);
  Info("Scriptble: " + (layout ? layout->Name() : std::string()));
  if (!layout) return;
  std::string text = Preferences().GetText(kOldKey);
  if (!OldSaveParser::OnParse(text, *layout)) {
    Error("The save of an earlier version can't be read; it is left as it is");
    // The old key remains, so the next load tries again.
    return;
  }
  Info("Reading");
  // First the values, then the key: whatever ends the game here, one of both is there.
  Serialize();
  Preferences().SetText(kOldCopyKey, text);
  Info("Set : " + text);
  Preferences().Delete(kOldKey);
  Info("Delete");
  // Puts the copy and the removal of the old key on record together, after the values were
  // written.
  Preferences().Flush();
}

// Only moves the text back under the old key. The values change when the next load or restore
// finds it there.
void SaveManager::RestoreOldSave() {
  if (!Preferences().Has(kOldCopyKey)) return;
  Preferences().SetText(kOldKey, Preferences().GetText(kOldCopyKey));
  Preferences().Delete(kOldCopyKey);
  Preferences().Flush();
}

// --- Changes from outside ------------------------------------------------------------------------

namespace {

// Works in doubles for all number types and leaves impossible results, such as 1 / 0 or the square
// root of -4, as infinity or NaN for NumberText to refuse. Floor with x = 16 and v = 2 gives 16 to
// the power of 0.5, which is 4. An operation it doesn't know returns x.
double Compute(VarOperations operation, double x, double v) {
  switch (operation) {
    case VarOperations::Addition:
      return x + v;
    case VarOperations::Subtraction:
      return x - v;
    case VarOperations::Multiplication:
      return x * v;
    case VarOperations::Division:
      return x / v;
    case VarOperations::Modulus:
      return std::fmod(x, v);
    case VarOperations::Exponentiation:
      return std::pow(x, v);
    case VarOperations::Floor:
      return std::pow(x, 1 / v);
    default:
      return x;
  }
}

// The text of a number in a variable of that code; none when it doesn't fit.
std::optional<std::string> NumberText(double number, TypeData code) {
  // Cuts towards zero: 7 / 2 stores 3 and -7 / 2 stores -3.
  if (code == TypeData::Int) number = std::trunc(number);
  if (!std::isfinite(number)) return std::nullopt;
  return ConvertedText(number, code);
}

}  // namespace

// Assign and Reset replace the text without reading the present value, so they are open to
// variables of every type. The others compute a new value first, and the variable is written only
// if that succeeds.
bool SaveManager::ApplyOperation(VariableBase& variable, const OperationOnVariable& operation) {
  TypeData code = variable.IdType();
  std::string current = variable.Value();
  Info(engine::EnumName(operation.operation) + " " + engine::EnumName(code) + " " + current);
  if (operation.operation == VarOperations::Assign) {
    variable.SetValueText(operation.value);
    return true;
  }
  if (operation.operation == VarOperations::Reset) {
    variable.SetValueText(variable.DefaultValue());
    return true;
  }

  bool negates = operation.operation == VarOperations::Negation;
  std::optional<std::string> result;
  // Flips the flag. A text that is no bool leaves the result empty, which ends in the error below.
  if (negates && code == TypeData::Bool) {
    if (auto flag = engine::ParseBool(current)) result = engine::ToText(!*flag);
  } else {
    bool isNumber = code == TypeData::Int || code == TypeData::Float || code == TypeData::Double;
    // Assign and Reset have returned by now, so the second test catches only numbers below the
    // known ones, such as -2.
    if (!isNumber || operation.operation < VarOperations::Negation) {
      Info("Invalid operation for variable type");
      return false;
    }
    auto x = FromVariableText<double>(current, code);
    // A negation needs no operand; the 0 merely fills the optional so that the test below passes,
    // and whatever text was sent is not read.
    auto v = negates ? 0 : engine::ParseDouble(operation.value);
    if (x && v) {
      // Subtracting from 0 turns 5 into -5 but keeps zero as 0, where a plain minus would make it
      // -0.
      result = NumberText(negates ? 0 - *x : Compute(operation.operation, *x, *v), code);
    }
  }
  if (!result) {
    Error("An operation on {} gives no value it can hold; it is skipped", variable.FullPath());
    return false;
  }
  variable.SetValueText(*std::move(result));
  return true;
}

// Applies the operations in the order given, each on the result of those before: two additions of
// 5 turn 10 into 20. The result is true even if some were skipped.
bool SaveManager::VariablesAssimilation(const std::vector<OperationOnVariable>& operations) {
  for (const OperationOnVariable& operation : operations) {
    std::optional<Guid> id = Guid::Parse(operation.idVariable);
    VariableBase* variable = id ? GetPersistentVariableBase(*id) : nullptr;
    if (variable) {
      ApplyOperation(*variable, operation);
    } else {
      Error("An operation names the unknown variable \"{}\"; it is skipped", operation.idVariable);
    }
  }
  return true;
}

bool SaveManager::JSONAssimilation(std::string_view json) {
  try {
    // The whole text is read before the first operation runs, so one that can't be parsed changes
    // no variable.
    if (auto operations = engine::json::FromFields<OperationsOnVariables>(json)) {
      VariablesAssimilation(operations->Variables);
    }
  } catch (const engine::json::Error& e) {
    Error("Operations on variables can't be read: {}", e.what());
  }
  // True for an unreadable text as well: the result doesn't tell whether anything was applied.
  return true;
}

// --- Globals -------------------------------------------------------------------------------------

void SaveManager::SetGlobal(std::string_view name, Global global) {
  // Replaces an earlier global of that name even if it had another type.
  SaveManagerState::Ready().globals.insert_or_assign(std::string(name), std::move(global));
}

const void* SaveManager::FindGlobal(std::string_view name, const engine::ValueType* type) {
  auto& globals = SaveManagerState::Ready().globals;
  auto it = globals.find(name);
  if (it == globals.end()) return nullptr;
  // Callers cast this pointer to the type they asked for, so it may only leave here when the types
  // match. It is good until the global is set again.
  if (it->second.type == type) return it->second.value.get();
  Error("The global variable {} is of another type", name);
  return nullptr;
}

// Works for a global of any type, as its text was made when it was set.
std::optional<std::string> SaveManager::GetStringGlobalVar(std::string_view name) {
  auto& globals = SaveManagerState::Ready().globals;
  auto it = globals.find(name);
  return it == globals.end() ? std::nullopt : std::optional(it->second.text);
}

// Null means that there is no such global; ExistVar relies on that.
const engine::ValueType* SaveManager::GetGlobalType(std::string_view name) {
  auto& globals = SaveManagerState::Ready().globals;
  auto it = globals.find(name);
  return it == globals.end() ? nullptr : it->second.type;
}

}  // namespace framework
