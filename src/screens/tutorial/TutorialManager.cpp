/*
 * Keeps the progress of the tutorial lessons: two saved flags for each, triggered and finished,
 * and the events that go with them. Instance() loads the asset that lists the lessons and, the
 * first time it succeeds in a run, clears left-over triggered flags and creates the controller.
 * The other static calls look lessons up and act on their flags, and Trigger() queues a lesson
 * behind one that is running. Finishing a lesson fires onFinish, through which the controller
 * records it and the components in the scene hear of it.
 */
#include "screens/tutorial/TutorialManager.h"

#include <algorithm>
#include <array>

#include "engine/app/Platform.h"
#include "engine/app/Walk.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "online/FirebaseManager.h"

ENGINE_ENUM(inn::TutorialKeys, None, BuyFoodService, HireManager, BuyBed, BuyCounter, AttendGuest,
            TodoGuide);

namespace screens {

using framework::Guid;
using framework::SaveManager;

namespace {

// By their numbers.
constexpr std::array<TutorialKeys, 6> kKeys = {
    TutorialKeys::BuyFoodService, TutorialKeys::HireManager, TutorialKeys::BuyBed,
    TutorialKeys::BuyCounter,     TutorialKeys::AttendGuest, TutorialKeys::TodoGuide};

constexpr const char* kFinished = "Tutorial:Finished";  // every lesson is

struct Run {
  bool isPrepared = false;
  engine::Ref<TutorialManagerController> controller;
  // Points into the asset's list of blocks, so that list must not be resized while this is in use.
  TutorialBlock* lastFinished = nullptr;
};
Run& ThisRun() {
  return engine::State<Run>();
}

}  // namespace

// --- A lesson -----------------------------------------------------------------------------------

bool TutorialBlock::State::Value() const {
  // A guid that doesn't parse falls back to a default Guid instead of failing; SetValue() does the
  // same, so both use the same variable.
  return SaveManager::GetPersistentVariable<bool>(Guid::Parse(guid).value_or(Guid()));
}

void TutorialBlock::State::SetValue(bool value) const {
  SaveManager::SetPersistentVariable(Guid::Parse(guid).value_or(Guid()), value);
}

std::string TutorialBlock::State::SaveKey() const {
  // The triggered flag with id 3 gives "Triggered_3".
  return engine::EnumName(type) + "_" + engine::ToText(id);
}

bool TutorialBlock::CanTrigger() const {
  if (Triggered() || Finished()) return false;
  // None means that the lesson has no forerunner; otherwise that one must be finished first.
  return blockFinishedForTrigger == TutorialKeys::None ||
         TutorialManager::Finished(blockFinishedForTrigger);
}

bool TutorialBlock::Trigger(const std::function<void()>& callback) {
  if (!CanTrigger()) return false;
  // The flag is set before anyone is told, so the callback and the listeners already see the
  // lesson as triggered. The callback runs ahead of the listeners.
  SetTriggered(true);
  if (callback) callback();
  onTrigger.Invoke();
  return true;
}

bool TutorialBlock::Finish(bool force) {
  // With force, a lesson that never began, or is already finished, goes through the same steps and
  // fires onFinish again.
  if (!CanFinish() && !force) return false;
  // Both flags change before the event, because a listener may start the next lesson, whose
  // CanTrigger() can depend on this one being finished.
  SetTriggered(false);
  SetFinished(true);
  onFinish.Invoke();
  return true;
}

// --- All lessons --------------------------------------------------------------------------------

TutorialManager* TutorialManager::Instance() {
  auto* asset = engine::Assets::Load<TutorialManager>(PathInResources);
  if (!asset) {
    engine::Log::Error("Tutorial Manager didn't found in {0}", PathInResources);
    return nullptr;
  }
  // The flag is set before the work: the controller's OnCreate() calls Instance() again, and that
  // call must not prepare a second time.
  if (!std::exchange(ThisRun().isPrepared, true)) {
    for (const TutorialBlock& block : asset->blocks) {
      if (block.Triggered()) block.SetTriggered(false);
    }
    TutorialManagerController::Create();
  }
  return asset;
}

std::map<TutorialKeys, TutorialBlock*> TutorialManager::Blocks() {
  std::map<TutorialKeys, TutorialBlock*> all;
  if (auto* manager = Instance()) {
    // If two lessons share a key the later one wins here, while Find() returns the first.
    for (TutorialBlock& block : manager->blocks) all[block.key] = &block;
  }
  return all;
}

TutorialBlock* TutorialManager::Find(TutorialKeys key) {
  auto* manager = Instance();
  if (!manager) return nullptr;
  auto found = std::ranges::find(manager->blocks, key, &TutorialBlock::key);
  if (found != manager->blocks.end()) return &*found;
  engine::Log::Error("{0} has no lesson {1}", PathInResources, engine::EnumName(key));
  return nullptr;
}

TutorialBlock* TutorialManager::FindTriggered() {
  auto* manager = Instance();
  if (!manager) return nullptr;
  auto found = std::ranges::find_if(manager->blocks, &TutorialBlock::Triggered);
  return found == manager->blocks.end() ? nullptr : &*found;
}

bool TutorialManager::Finished(TutorialKeys key) {
  return GetState(key, TutorialBlockStateType::Finished);
}
bool TutorialManager::Triggered(TutorialKeys key) {
  return GetState(key, TutorialBlockStateType::Triggered);
}
bool TutorialManager::CanTrigger(TutorialKeys key) {
  TutorialBlock* block = Find(key);
  return block && block->CanTrigger();
}
bool TutorialManager::CanFinish(TutorialKeys key) {
  TutorialBlock* block = Find(key);
  return block && block->CanFinish();
}

bool TutorialManager::Trigger(TutorialKeys key, const std::function<void()>& callback) {
  TutorialBlock* block = Find(key);
  if (!block) return false;
  TutorialBlock* running = FindTriggered();
  if (!running) return block->Trigger(callback);
  // The queued lesson is checked only when its turn comes. If BuyBed runs and BuyCounter is asked
  // for, the answer is false; once BuyBed finishes, BuyCounter's own Trigger() tests CanTrigger()
  // and runs the callback if it starts. A lesson queued behind itself is turned down then, being
  // finished.
  running->onFinish.Add(nullptr, [block, callback] { block->Trigger(callback); });
  return false;
}

bool TutorialManager::Finish(TutorialKeys key) {
  TutorialBlock* block = Find(key);
  return block && block->Finish(false);
}
bool TutorialManager::ForceFinish(TutorialKeys key) {
  TutorialBlock* block = Find(key);
  return block && block->Finish(true);
}

void TutorialManager::Reset(TutorialKeys key) {
  if (TutorialBlock* block = Find(key)) {
    block->SetTriggered(false);
    block->SetFinished(false);
  }
}

bool TutorialManager::GetState(TutorialKeys key, TutorialBlockStateType type) {
  TutorialBlock* block = Find(key);
  // An unknown key reads as false for either flag, after Find() has logged it.
  if (!block) return false;
  if (type == TutorialBlockStateType::Triggered) return block->Triggered();
  return type == TutorialBlockStateType::Finished && block->Finished();
}

void TutorialManager::SetState(TutorialKeys key, TutorialBlockStateType type, bool value) {
  TutorialBlock* block = Find(key);
  if (!block) return;
  if (type == TutorialBlockStateType::Triggered) block->SetTriggered(value);
  if (type == TutorialBlockStateType::Finished) block->SetFinished(value);
}

bool TutorialManager::AnyTriggered() {
  // Goes through the fixed keys, whereas FindTriggered() goes through the lessons in the asset.
  return std::ranges::any_of(kKeys, &Triggered);
}
bool TutorialManager::AnyFinished() {
  return std::ranges::any_of(kKeys, &Finished);
}

bool TutorialManager::CancelAnyTriggered() {
  auto found = std::ranges::find_if(kKeys, &Triggered);
  if (found == kKeys.end()) return false;
  // Clears the flag only: no event fires, and the lesson may be triggered again.
  SetState(*found, TutorialBlockStateType::Triggered, false);
  return true;
}

bool TutorialManager::AreAllStepsFinished() {
  auto* manager = Instance();
  // A missing asset or an empty list counts as all finished.
  return !manager || std::ranges::all_of(manager->blocks, &TutorialBlock::Finished);
}

TutorialBlock* TutorialManager::LastFinishedBlock() {
  return ThisRun().lastFinished;
}
void TutorialManager::UpdateLastFinishedBlock(TutorialBlock* block) {
  ThisRun().lastFinished = block;
  // Passes on the lesson's place in the order, or no value when there is no block.
  online::FirebaseManager::SetTutorialStep(block ? std::optional(block->Order()) : std::nullopt);
  if (block && AreAllStepsFinished()) SaveManager::SetPersistentVariable(kFinished, true);
}

void TutorialManager::SkipAll() {
  // Sets the flags directly, so no onFinish fires and the last finished lesson stays as it was.
  // That is why the overall flag is written separately below.
  for (TutorialKeys key : kKeys) SetState(key, TutorialBlockStateType::Finished, true);
  SaveManager::SetPersistentVariable(kFinished, true);
  engine::Preferences& stored = engine::Platform::Current().preferences;
  for (const char* shown : {"TutorialFeverShown", "TutorialTicketShown"}) {
    stored.SetText(shown, "Yes");
  }
  stored.SetInt("TutorialFinished-HouseTutorial", 1);
}

static engine::WalkDeed s_skipTutorials("skip-tutorials", &TutorialManager::SkipAll);

// --- In the scene -------------------------------------------------------------------------------

TutorialManagerController* TutorialManagerController::Instance() {
  return ThisRun().controller;
}

void TutorialManagerController::Create() {
  if (Instance()) return;
  // A controller already placed in the scene is taken over before a new one is made.
  auto* controller = engine::FindFirst<TutorialManagerController>();
  if (!controller) {
    controller =
        (new engine::SceneObject("TutorialManagerController"))->Add<TutorialManagerController>();
  }
  ThisRun().controller = controller;
  engine::GameRun::Current().scenes.Persist(controller->Owner());
}

void TutorialManagerController::OnCreate() {
  auto* manager = TutorialManager::Instance();
  if (!manager) return;
  for (TutorialBlock& block : manager->blocks) {
    // The reference stays good after this loop because it names the block in the asset, not a
    // copy.
    block.onFinish.Add(this, [&block] { TutorialManager::UpdateLastFinishedBlock(&block); });
  }
}

TutorialBlock* TutorialBlockBase::Block() const {
  // Looking in the map instead of calling Find() means that a key without a lesson logs no error
  // here.
  auto blocks = TutorialManager::Blocks();
  auto found = blocks.find(key);
  return found == blocks.end() ? nullptr : found->second;
}

void TutorialBlockBase::OnCreate() {
  TutorialBlock* block = Block();
  if (!block) return;
  // Checked before subscribing, so a component for a finished lesson goes away without listening
  // to anything.
  if (block->Finished()) {
    engine::Destroy(Owner());
    return;
  }
  // These are virtual, so a derived class's override is what gets called.
  block->onTrigger.Add(this, &TutorialBlockBase::OnTrigger);
  block->onFinish.Add(this, &TutorialBlockBase::OnFinish);
}

ENGINE_ENUM(TutorialBlockStateType, Triggered, Finished);

ENGINE_TYPE_AS(TutorialBlock::State, engineType_TutorialBlockState) {
  type.Name("TutorialBlockState");
  ENGINE_FIELDS(type, id, guid);
}
ENGINE_TYPE(TutorialBlock) {
  ENGINE_FIELDS(id, order, name, key, blockFinishedForTrigger, triggeredState, finishedState);
}
ENGINE_TYPE(TutorialManager) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(blocks);
}
ENGINE_TYPE(TutorialManagerController) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(TutorialBlockBase) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(key, onTrigger, onFinish);
}

}  // namespace screens
