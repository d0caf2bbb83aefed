/*
 * Lists the cheats as rows, by class or by a typed filter, and lets a tester fill in the
 * parameters and run one. The section builds its rows anew at each change of view; a method's row
 * makes one input per parameter and, on saving, gathers the values into one
 * `CheatMethodInvoker::Invoke`. Rows hold plain pointers to the cheat definitions, which must
 * therefore outlive them. Which row is unfolded is kept in the state of the game run, so the rows
 * need not know each other.
 */
#include "devtools/menu/MethodsSection.h"

#include "devtools/cheats/CheatMethodInvoker.h"
#include "devtools/cheats/CheatsManager.h"
#include "engine/core/GameRun.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace devtools {

ENGINE_TYPE(ParameterUIElement) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(title, noBoolParameter, boolParameter);
}
ENGINE_TYPE(MethodUIElement) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(title, description, ExtraPanel, MethodsContainer, _parameter);
  ENGINE_METHODS(OnClickOption, OnSave);
}
ENGINE_TYPE(GodModeMethodsCheatsUISection) {
  type.Base<CheatsUISection>();
  ENGINE_FIELDS(filterText, filterClear, returnFromClass, methodsContent, _classRow, _methodRow);
  ENGINE_METHODS(OnReturnButtonClick, OnClearFilter);
}

// --- A parameter ---------------------------------------------------------------------------------

// What can be typed, in the order of the variant.
constexpr const char* kHints[] = {"string", "bool", "float", "int", "double", "date"};

// The type of the example value decides on the input. Both inputs are there already and one is
// hidden: a `double` gets the field with decimal content and the hint "double", a date gets it
// with free text and the hint "date".
void ParameterUIElement::Initialize(const CheatMethod::Parameter& parameter) {
  _example = parameter.example;
  title->SetText(parameter.name);
  bool isBool = std::holds_alternative<bool>(_example);
  noBoolParameter->Owner()->SetActive(!isBool);
  boolParameter->Owner()->SetActive(isBool);
  bool isWhole = std::holds_alternative<int32_t>(_example);
  bool isText = std::holds_alternative<std::string>(_example) ||
                std::holds_alternative<engine::DateTime>(_example);
  noBoolParameter->SetContent(isWhole  ? engine::ContentType::Whole
                              : isText ? engine::ContentType::Standard
                                       : engine::ContentType::Decimal);
  // Indexes the hints by the variant's alternative, so a new alternative in `CheatValue` needs a
  // hint at the same place, or this reads past the array.
  if (engine::Label* hint = noBoolParameter->Placeholder()) hint->SetText(kHints[_example.index()]);
  // Has to come after `SetContent`, since the starting text depends on the content type.
  ResetValues();
}

void ParameterUIElement::ResetValues() {
  boolParameter->SetOn(false);
  // A number starts as "0", which can be read as a value at once; strings and dates start empty.
  noBoolParameter->SetText(noBoolParameter->Content() == engine::ContentType::Standard ? "" : "0");
}

// A switch is read directly. Anything else goes as text with the full name of the example's type
// into `ParameterInfo`, which does the parsing.
std::optional<CheatValue> ParameterUIElement::GetObjectValue() const {
  if (std::holds_alternative<bool>(_example)) return boolParameter->IsOn();
  CheatMethodInvokeInfo::ParameterInfo typed;
  typed.type = CheatType::Of(_example).fullName;
  typed.value = noBoolParameter->Text();
  return typed.GetValue();
}

// --- A cheat -------------------------------------------------------------------------------------

namespace {
// One is unfolded at a time.
struct Unfolded {
  engine::Ref<MethodUIElement> row;
};
}  // namespace

void MethodUIElement::Initialize(const CheatClass& owner, const CheatMethod& cheat) {
  _owner = &owner;
  _cheat = &cheat;
  title->SetText(cheat.Name());
  description->SetText(cheat.Description());
  for (const CheatMethod::Parameter& parameter : cheat.Parameters()) {
    engine::SceneObject* made = engine::Instantiate(_parameter.Get(), MethodsContainer);
    // Keeps the last fixed child of the container last. With one fixed child, the first parameter
    // makes two children and moves to 0, the second makes three and moves to 1, so the parameters
    // stay in their order. The container needs at least one fixed child, or the first index would
    // be -1.
    made->SetSiblingIndex(MethodsContainer->ChildCount() - 2);
    _parameters.push_back(made->Get<ParameterUIElement>());
    _parameters.back()->Initialize(parameter);
  }
  ExtraPanel->SetActive(false);
}

// `last` refers to the shared state, so assigning it is what remembers the row. Tapping A opens
// it; tapping B folds A and opens B; tapping B again finds `last` equal to this row, folds it and
// leaves none. Whether it opens must be worked out before `last` is overwritten.
void MethodUIElement::OnClickOption() {
  engine::Ref<MethodUIElement>& last = engine::State<Unfolded>().row;
  bool opens = last != this;
  if (last) last->ExtraPanel->SetActive(false);
  last = opens ? this : nullptr;
  ExtraPanel->SetActive(opens);
  if (opens) OnCancel();
}

void MethodUIElement::OnCancel() {
  for (ParameterUIElement* parameter : _parameters) parameter->ResetValues();
}

// All values are read before anything runs. If one can't be read, the method returns with the
// inputs untouched, so the tester can correct it.
void MethodUIElement::OnSave() {
  std::vector<CheatValue> values;
  for (ParameterUIElement* parameter : _parameters) {
    std::optional<CheatValue> value = parameter->GetObjectValue();
    if (!value) return;
    values.push_back(*std::move(value));
  }
  // Clears the previous result first, so that it can't be taken for the result of this call.
  CheatsManager::TriggerResultNotification("");
  try {
    CheatMethodInvoker::Invoke({_owner->Guid(), _cheat->Guid(), values});
  } catch (const std::exception& e) {
    // An exception from the cheat ends here as a message instead of leaving the button's handler.
    // The inputs are reset afterwards in either case.
    CheatsManager::TellFailure(e.what());
  }
  OnCancel();
}

// --- The list ------------------------------------------------------------------------------------

void GodModeMethodsCheatsUISection::OnCreate() {
  CheatsUISection::OnCreate();
  filterText->onChanged.Add(this, &GodModeMethodsCheatsUISection::OnChangeFilter);
  // Fetched once. `_onClass` and the rows' click handlers are indices into this list, so its order
  // must not change while they are in use.
  _classes = CheatSystemUtility::GetAllCheatClasses();
}

void GodModeMethodsCheatsUISection::OnEnable() {
  OnReturnButtonClick();
}

// `_onClass` is reset before the filter is cleared, because clearing can call `OnChangeFilter`,
// which would reopen the class if the old index were still there.
void GodModeMethodsCheatsUISection::OnReturnButtonClick() {
  _onClass = -1;
  returnFromClass->GetInChildren<engine::Label>(true)->SetText("< Return");
  returnFromClass->SetInteractable(false);
  AddAllClasses();
  OnClearFilter();
}

void GodModeMethodsCheatsUISection::OnClearFilter() {
  filterText->SetText("");
  filterClear->Owner()->SetActive(false);
}

void GodModeMethodsCheatsUISection::AddAllClasses() {
  RowList list(methodsContent);
  list.Clear();
  for (int i = 0; i < static_cast<int>(_classes.size()); ++i) {
    engine::SceneObject* row = list.Add(_classRow);
    row->GetInChildren<engine::Label>(true)->SetText(_classes[static_cast<size_t>(i)]->Name());
    row->Get<engine::Button>()->onClick.Add(this, [this, i] { OnOpenClass(i); });
  }
}

void GodModeMethodsCheatsUISection::AddMethod(const CheatClass& owner, const CheatMethod& method) {
  RowList(methodsContent).Add(_methodRow)->Get<MethodUIElement>()->Initialize(owner, method);
}

// Also the way back from a filter. A class can be opened by hand only while the filter is empty,
// as filtered lists consist of method rows.
void GodModeMethodsCheatsUISection::OnOpenClass(int index) {
  _onClass = index;
  const CheatClass& open = *_classes[static_cast<size_t>(index)];
  returnFromClass->GetInChildren<engine::Label>(true)->SetText("< Return from \"" + open.Name() +
                                                               "\"");
  returnFromClass->SetInteractable(true);
  RowList(methodsContent).Clear();
  for (const CheatMethod& method : open.Methods()) AddMethod(open, method);
}

void GodModeMethodsCheatsUISection::OnChangeFilter(std::string text) {
  filterClear->Owner()->SetActive(!text.empty());
  // `_onClass` is left alone while filtering, so emptying the filter returns to the class that was
  // open, or to the list of classes.
  if (text.empty()) return _onClass < 0 ? AddAllClasses() : OnOpenClass(_onClass);
  RowList(methodsContent).Clear();
  size_t found = 0;
  for (const CheatClass* owner : _classes) {
    for (const CheatMethod& method : owner->Methods()) {
      // The limit counts over all classes and ends the whole search, so later classes may not be
      // looked at.
      if (found == RowList::MostFound) return;
      // Class and method are joined by a space, so a text can span both: "Shop Add" finds the
      // method "AddCoins" of a class "Shop".
      if (!ContainsText(owner->Name() + " " + method.Name(), text)) continue;
      AddMethod(*owner, method);
      ++found;
    }
  }
}

}  // namespace devtools
