/*
 * Moves an item's record, as text, between the caller and the save variable under the item's id.
 */
#include "inn/records/SavedRecord.h"

namespace inn {

using framework::SaveManager;

std::string ReadSavedText(const UnlockData& item) {
  framework::VariableBase* variable = SaveManager::GetPersistentVariableBase(item.Guid());
  // An absent variable and an empty one look the same to the caller.
  return variable ? variable->GetValue<std::string>() : "";
}

void WriteSavedText(const UnlockData& item, const std::string& text, std::string_view missing) {
  framework::Guid id = item.Guid();
  if (id.IsEmpty()) {
    engine::Log::Error("No save variable available");
  } else if (framework::VariableBase* variable = SaveManager::GetPersistentVariableBase(id)) {
    variable->SetValue(text);
  } else {
    // The text in `missing` receives the name first, then the id.
    engine::Log::Error(missing, item.SaveName(), id.ToText());
  }
}

}  // namespace inn
