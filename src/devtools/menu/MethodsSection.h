#pragma once

#include <optional>

#include "devtools/cheats/CheatDefinition.h"
#include "devtools/menu/CheatsUISection.h"

namespace devtools {

// One parameter of a cheat, to be typed or switched.
class ParameterUIElement : public engine::Component {
 public:
  void Initialize(const CheatMethod::Parameter& parameter);
  // None for a text that is no such value.
  std::optional<CheatValue> GetObjectValue() const;
  void ResetValues();

 private:
  ENGINE_DESCRIBED(ParameterUIElement);
  engine::Ref<engine::Label> title;
  engine::Ref<engine::InputField> noBoolParameter;
  engine::Ref<engine::Toggle> boolParameter;
  CheatValue _example;
};

// A cheat; a tap unfolds its parameters.
class MethodUIElement : public engine::Component {
 public:
  void Initialize(const CheatClass& owner, const CheatMethod& cheat);
  void OnClickOption();
  void OnSave();

 private:
  ENGINE_DESCRIBED(MethodUIElement);
  void OnCancel();

  engine::Ref<engine::Label> title, description;
  engine::Ref<engine::SceneObject> ExtraPanel, MethodsContainer, _parameter;
  const CheatClass* _owner = nullptr;
  const CheatMethod* _cheat = nullptr;
  std::vector<engine::Ref<ParameterUIElement>> _parameters;
};

// All cheats by their classes, or by what is typed.
class GodModeMethodsCheatsUISection : public CheatsUISection {
 public:
  void OnReturnButtonClick();
  void OnClearFilter();

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(GodModeMethodsCheatsUISection);
  void AddAllClasses();
  void OnOpenClass(int index);
  void OnChangeFilter(std::string text);
  void AddMethod(const CheatClass& owner, const CheatMethod& method);

  engine::Ref<engine::InputField> filterText;
  engine::Ref<engine::Button> filterClear, returnFromClass;
  engine::Ref<engine::SceneObject> methodsContent, _classRow, _methodRow;
  std::vector<const CheatClass*> _classes;
  int _onClass = -1;
};

}  // namespace devtools
