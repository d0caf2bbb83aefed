/*
 * Runs a play that is split into child flowcharts: a child is picked by id and started, and
 * stopping the play stops the children too. Saved values go through SaveManager's persistent
 * variables.
 */
#include "narrative/dialogue/TovraFlowchart.h"

#include "framework/save/SaveManager.h"

namespace narrative {

using framework::SaveManager;

flowkit::Flowchart* TovraFlowchart::ExecuteFlowchartById(int id) {
  // For id 12 the child sought is "Flowchart_12"; the first with that name is taken.
  std::string name = "Flowchart_" + engine::ToText(id);
  for (flowkit::Flowchart* child : childFlowcharts) {
    if (!child || child->Name() != name) continue;
    // A child without "Init" is still returned, so a result doesn't prove that a block ran.
    if (flowkit::Block* init = child->FindBlock("Init")) init->Execute();
    return child;
  }
  return nullptr;
}

void TovraFlowchart::StopAllBlocks() {
  Flowchart::StopAllBlocks();
  for (flowkit::Flowchart* child : childFlowcharts) {
    if (child) child->StopAllBlocks();
  }
}

std::string TovraFlowchart::LoadSaved(const std::string& key) const {
  auto* variable = SaveManager::GetPersistentVariableBase(key);
  return variable ? variable->Value() : std::string();
}

void TovraFlowchart::StoreSaved(const std::string& key, const std::string& value) {
  // A key without a variable stores nothing; LoadSaved gives an empty string for it.
  if (auto* variable = SaveManager::GetPersistentVariableBase(key)) variable->SetValueText(value);
}

ENGINE_TYPE(TovraFlowchart) {
  type.Base<flowkit::Flowchart>();
  ENGINE_FIELDS(childFlowcharts, parentFlowchart);
}

}  // namespace narrative
