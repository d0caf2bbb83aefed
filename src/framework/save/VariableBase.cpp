/*
 * Reads and changes one variable through SaveController, which finds the stored text by the
 * variable's id, while the object itself holds what was declared, such as the default. Reading
 * takes the stored text, or else the default, and boxes it as the wanted type. Writing ends in
 * SetValueText.
 */
#include "framework/save/VariableBase.h"

#include "engine/platform/Log.h"
#include "framework/save/SaveController.h"

namespace framework {

ENGINE_ENUM(VarOwner, System, SaveManagerGUI, SaveManagerCode, InventoryManager, Tutorial,
            ActivitySystem, BWData);

ENGINE_TYPE(VariableBase) {
  type.Field("name", &VariableBase::_name);
  type.Field("type", &VariableBase::_type);
  type.Field("default", &VariableBase::_default);
  type.Field("owner", &VariableBase::_owner);
  type.Field("description", &VariableBase::_description);
  type.Field("id", &VariableBase::_id);
}

bool VariableBase::Saved() const {
  return SaveController::FindVariableValue(_guid) != nullptr;
}

std::string VariableBase::Value() const {
  const std::string* stored = SaveController::FindVariableValue(_guid);
  return stored ? *stored : _default;
}

BoxedValue VariableBase::GetValue(const engine::ValueType* type) const {
  if (auto value = BoxVariableText(Value(), _type, type ? *type : *DataType())) {
    return *std::move(value);
  }
  LogUnreadable();
  // The stored text stays as it is; only this answer falls back.
  return GetDefaultValue(type);
}

BoxedValue VariableBase::GetDefaultValue(const engine::ValueType* type) const {
  const engine::ValueType& wanted = type ? *type : *DataType();
  auto value = BoxVariableText(_default, _type, wanted);
  // The last resort is the wanted type's own default, when even the declared one can't be read as
  // that type.
  return value ? *std::move(value) : BoxDefault(wanted);
}

void VariableBase::SetValueText(std::string text) {
  SaveController::SetVariableValue(_guid, std::move(text));
  // Raised after storing, so that a listener that reads the variable meets the new text.
  ChangeVariableEvent.Invoke();
}

void VariableBase::SetConverted(const PlainValue& value) {
  engine::Log::Warning("The type dont match in " + _name);
  // Without a conversion nothing is stored and no event is raised.
  if (auto text = ConvertedText(value, _type)) {
    SetValueText(*std::move(text));
  } else {
    LogInvalidCast();
  }
}

void VariableBase::LogInvalidCast() const {
  engine::Log::Error("Invalid Cast in " + _name + "!!!");
}

void VariableBase::LogUnreadable() const {
  engine::Log::Error("{} holds \"{}\", which can't be read as asked; its default counts",
                     FullPath(), Value());
}

}  // namespace framework
