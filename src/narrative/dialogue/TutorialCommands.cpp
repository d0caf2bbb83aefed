/*
 * Lets a flowchart call a function on a scene component by name, or start and finish tutorial
 * lessons, and provides a simple lesson that shows and hides objects. Both commands continue the
 * flowchart first and do their work in a routine, after an optional delay. The lesson's button
 * ends it through TutorialManager, and its finish hook hides the objects again.
 */
#include "narrative/dialogue/TutorialCommands.h"

#include "engine/core/GameRun.h"
#include "engine/core/TypeKinship.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"

namespace narrative {

using screens::TutorialManager;

void CallTutorialBlockFunction::OnEnter() {
  StartRoutine(Run());
}

engine::Routine CallTutorialBlockFunction::Run() {
  // Called before the delay, so the flowchart moves on and later commands may run before this one
  // acts.
  Continue();
  if (delay != 0) co_await engine::Seconds(delay);
  const engine::TypeInfo* type = engine::types::Find(blockType);
  // Type and method are looked up by text, so renaming either in code must be matched in the
  // command's data.
  const engine::MethodInfo* method = type ? type->Method(blockFunction) : nullptr;
  if (!method) {
    Report("there is no " + blockType + "." + blockFunction);
    co_return;
  }
  for (auto* component : engine::FindAll<engine::Component>()) {
    // Derived types count too; only the first match is called, and the search ends there.
    if (!engine::types::IsKindOf(component->Type(), *type)) continue;
    // The call takes an untyped pointer, so the cast yields the address of the whole object; that
    // of its Component base may differ under multiple inheritance.
    method->call(*method, dynamic_cast<void*>(component), {});
    co_return;
  }
  engine::Log::Error("There's no object in the scene of the type {0}", type->fullName);
}

std::string CallTutorialBlockFunction::GetSummary() const {
  if (blockType.empty()) return Command::GetSummary();
  // An unknown type leaves the part before the colon empty, which makes a wrong name visible in
  // the summary.
  return (engine::types::Find(blockType) ? blockType : "") + ": " + blockFunction;
}

void SetTutorialBlockState::OnEnter() {
  StartRoutine(Run());
}

engine::Routine SetTutorialBlockState::Run() {
  Continue();
  if (delay != 0) co_await engine::Seconds(delay);
  auto blocks = TutorialManager::Blocks();
  auto block = blocks.find(key);
  // Both states need a registered lesson; an unknown key is only reported.
  if (block == blocks.end()) {
    Report("there is no lesson " + engine::EnumName(key));
  } else if (state == BlockState::Finish) {
    block->second->Finish(false);
  } else {
    // After the lesson that runs, if one does.
    TutorialManager::Trigger(key);
  }
}

void BasicTutorialBlock::OnCreate() {
  TutorialBlockBase::OnCreate();
  // The button is optional; a lesson without one has to be finished from elsewhere, such as by
  // SetTutorialBlockState.
  if (okButton) okButton->onClick.Add(this, &BasicTutorialBlock::OnOkButtonPress);
}

void BasicTutorialBlock::Show(bool shown) {
  for (engine::SceneObject* object : objectsToShow) {
    // Empty entries in the list are skipped.
    if (object) object->SetActive(shown);
  }
}

void BasicTutorialBlock::OnTrigger() {
  TutorialBlockBase::OnTrigger();
  Show(true);
}

void BasicTutorialBlock::OnFinish() {
  TutorialBlockBase::OnFinish();
  Show(false);
}

void BasicTutorialBlock::OnOkButtonPress() {
  // Goes through the manager by key instead of hiding the objects here; that is left to OnFinish.
  TutorialManager::Finish(key);
}

ENGINE_ENUM(SetTutorialBlockState::BlockState, Trigger, Finish);

ENGINE_TYPE(CallTutorialBlockFunction) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(delay, blockType, blockFunction);
}
ENGINE_TYPE(SetTutorialBlockState) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(delay, key, state);
}
ENGINE_TYPE(BasicTutorialBlock) {
  type.Base<screens::TutorialBlockBase>();
  ENGINE_FIELDS(okButton, objectsToShow);
  ENGINE_METHODS(OnOkButtonPress);
}

}  // namespace narrative
