/*
 * Declares the row that edits one variable and the section that fills a list with such rows. A row
 * doesn't report to the section: it leaves its edits with PendingVariables, which the section
 * watches and from which it stores or drops them.
 */
#pragma once

#include "devtools/menu/CheatsUISection.h"
#include "engine/platform/DateTime.h"
#include "framework/save/VariableBase.h"

namespace devtools {

// A variable of the save; a tap unfolds what changes it.
class VariableUIElement : public engine::Component {
 public:
  // Has to come before any tap or edit, as the handlers use the variable it sets.
  void Initialize(framework::VariableBase& variable, bool withCollection);
  void OnClickOption();
  void OnClickDate();
  void OnClickTime();
  void OnClickCopyNoBooleanValue();
  void OnClickPasteNoBooleanValue();
  void OnClickCopyNoBooleanDefault();
  void OnClickCopyDateValue();
  void OnClickPasteDateValue();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(VariableUIElement);
  // Shows a value without making it an edit; MarkAsChanged is the way to make one.
  void AssignValue(const std::string& value);
  void MarkAsChanged(std::string value);
  void OnSelectedToSave(bool selected);
  void OnBoolChanged(bool value);
  void OnSecondsChanged(std::string text);
  void ShowDate();
  std::string TypedDate() const;
  void MarkDate();

  engine::Ref<engine::Label> title, description;
  engine::Ref<engine::SceneObject> Panel;
  engine::Ref<engine::Toggle> selected;
  // Initialize activates one of the three, by the variable's type.
  engine::Ref<engine::SceneObject> NoBool, Bool, Date;
  engine::Ref<engine::InputField> NoBoolValue;
  engine::Ref<engine::Label> DefaultText;
  engine::Ref<engine::Toggle> BoolValue;
  engine::Ref<engine::Label> dateText, timeText;
  engine::Ref<engine::InputField> seconds;

  // Not owned; it has to outlive the row.
  framework::VariableBase* _variable = nullptr;
  // What the date editors work on. It holds the fractions of a second that the two labels leave
  // out.
  engine::DateTime _date;
};

// Every variable of the save by its collection, or by what is typed. Changes are collected, then
// stored or dropped together.
class GodModeVarsCheatsUISection : public CheatsUISection {
 public:
  void OnSaveButtonClick();
  void OnCancelButtonClick();
  void OnReturnButtonClick();
  void OnClearFilter();

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(GodModeVarsCheatsUISection);
  void AddAllCollections();
  void OnOpenCollection(const std::string& name);
  void OnChangeFilter(std::string text);
  void AddVariable(framework::VariableBase& variable, bool withCollection);
  void ShowFoot();

  engine::Ref<engine::InputField> filterText;
  engine::Ref<engine::Button> filterClear, returnFromCollection;
  // The last two are the patterns from which the list's rows are made.
  engine::Ref<engine::SceneObject> variablesContent, FootButtons, _collectionRow, _variableRow;
  // Empty while no collection is open, which also makes the filter search all of them.
  std::string _onCollection;  // the open one
};

}  // namespace devtools
