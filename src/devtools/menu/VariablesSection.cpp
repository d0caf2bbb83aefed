/*
 * Lists the variables of the save and lets a tester edit them. The section fills its list with
 * collections, with the variables of an open one, or with what the filter finds. A row turns each
 * edit into text and hands it to PendingVariables, whose Changed event makes the section show or
 * hide the foot buttons. Save and Cancel then act on the open collection's name and return to the
 * collections. Rows are rebuilt often, so edits live in PendingVariables and not in the rows.
 */
#include "devtools/menu/VariablesSection.h"

#include "devtools/cheats/CheatsManager.h"
#include "devtools/menu/PendingVariables.h"
#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/save/SaveController.h"
#include "framework/save/SaveManager.h"

namespace devtools {

using framework::SaveManager;
using framework::TypeData;
using framework::VariableBase;

ENGINE_TYPE(VariableUIElement) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(title, description, Panel, selected, NoBool, Bool, Date, NoBoolValue, DefaultText,
                BoolValue, dateText, timeText, seconds);
  ENGINE_METHODS(OnClickOption, OnClickDate, OnClickTime, OnClickCopyNoBooleanValue,
                 OnClickPasteNoBooleanValue, OnClickCopyNoBooleanDefault, OnClickCopyDateValue,
                 OnClickPasteDateValue);
}
ENGINE_TYPE(GodModeVarsCheatsUISection) {
  type.Base<CheatsUISection>();
  ENGINE_FIELDS(filterText, filterClear, returnFromCollection, variablesContent, FootButtons,
                _collectionRow, _variableRow);
  ENGINE_METHODS(OnSaveButtonClick, OnCancelButtonClick, OnReturnButtonClick, OnClearFilter);
}

// --- A variable ----------------------------------------------------------------------------------

namespace {
// One is unfolded at a time.
struct Unfolded {
  // Shared by the rows through engine::State, and empty while none is unfolded.
  engine::Ref<VariableUIElement> row;
};
}  // namespace

void VariableUIElement::OnEnable() {
  Panel->SetActive(false);
}

// A pending edit goes before the saved value in the editors, so it is still there when the list is
// rebuilt. The title keeps the saved value: an Int "gold" saved as 5 and edited to 9 reads "gold
// (5)" above an editor with 9.
void VariableUIElement::Initialize(VariableBase& variable, bool withCollection) {
  _variable = &variable;
  TypeData kind = variable.IdType();
  const std::string* pending = PendingVariables::Current().Find(variable);
  std::string name = withCollection ? variable.FullPath() : variable.NameVariable();
  if (kind != TypeData::DateTime) name += " (" + variable.Value() + ")";
  title->SetText(name);
  description->SetText(variable.Description());
  DefaultText->SetText("Default: " + variable.DefaultValue());

  bool isBool = kind == TypeData::Bool, isDate = kind == TypeData::DateTime;
  Bool->SetActive(isBool);
  Date->SetActive(isDate);
  NoBool->SetActive(!isBool && !isDate);
  NoBoolValue->SetContent(kind == TypeData::Int ? engine::ContentType::Whole
                          : kind == TypeData::Float || kind == TypeData::Double
                              ? engine::ContentType::Decimal
                              : engine::ContentType::Standard);
  AssignValue(pending ? *pending : variable.Value());
  // The toggle is on, and can be tapped, just while an edit is pending; its use is to take that
  // edit back.
  selected->SetOnWithoutNotice(pending);
  selected->SetInteractable(pending);

  // The listeners come after the editors are filled, so that filling them can't count as an edit.
  BoolValue->onChanged.Add(this, &VariableUIElement::OnBoolChanged);
  seconds->onChanged.Add(this, &VariableUIElement::OnSecondsChanged);
  NoBoolValue->onChanged.Add(this, &VariableUIElement::MarkAsChanged);
  selected->onChanged.Add(this, &VariableUIElement::OnSelectedToSave);
}

// Fills the editors of all kinds, though one is visible. A value that is no bool shows as off, and
// one that is no date as the default date. It sends no notice, so showing a value never marks it
// as changed.
void VariableUIElement::AssignValue(const std::string& value) {
  NoBoolValue->SetTextWithoutNotice(value);
  BoolValue->SetOnWithoutNotice(engine::ParseBool(value).value_or(false));
  _date = engine::ParseDate(value).value_or(engine::DateTime());
  ShowDate();
}

void VariableUIElement::OnClickOption() {
  engine::Ref<VariableUIElement>& last = engine::State<Unfolded>().row;
  // Decided before the shared reference is overwritten. A tap on B while A is unfolded folds A and
  // unfolds B; a second tap on B folds it and leaves none.
  bool opens = last != this;
  if (last) last->Panel->SetActive(false);
  last = opens ? this : nullptr;
  Panel->SetActive(opens);
}

// Every kind of edit ends here as text. The toggle becomes tappable so that the edit can be
// withdrawn.
void VariableUIElement::MarkAsChanged(std::string value) {
  selected->SetOnWithoutNotice(true);
  selected->SetInteractable(true);
  PendingVariables::Current().Set(*_variable, std::move(value));
}

// Switching off drops the edit and puts the saved value back into the editors. That happens
// without notice, or the value just restored would become pending again.
void VariableUIElement::OnSelectedToSave(bool isSelected) {
  selected->SetInteractable(isSelected);
  if (isSelected) return;
  PendingVariables::Current().Drop(*_variable);
  AssignValue(_variable->Value());
}

void VariableUIElement::OnBoolChanged(bool value) {
  MarkAsChanged(engine::ToText(value));
}

static engine::Clipboard& Clipboard() {
  return *engine::Platform::Current().device.clipboard;
}

void VariableUIElement::OnClickCopyNoBooleanValue() {
  Clipboard().SetText(NoBoolValue->Text());
}
void VariableUIElement::OnClickPasteNoBooleanValue() {
  // Set with notice, so the pasted text reaches MarkAsChanged like typed text.
  NoBoolValue->SetText(Clipboard().Text());
}
void VariableUIElement::OnClickCopyNoBooleanDefault() {
  Clipboard().SetText(_variable->DefaultValue());
}
void VariableUIElement::OnClickCopyDateValue() {
  Clipboard().SetText(TypedDate());
}
void VariableUIElement::OnClickPasteDateValue() {
  std::optional<engine::DateTime> pasted = engine::ParseDate(Clipboard().Text());
  // Text that is no date leaves both the shown date and the pending edit as they were.
  if (!pasted) return CheatsManager::TellFailure("The clipboard holds no date");
  _date = *pasted;
  MarkDate();
}

// The third of May in the year 87 at 9:07 and 3.25 seconds shows as "0087-5-3", "9:7" and "3.250".
void VariableUIElement::ShowDate() {
  // A short year would be read as one of this century.
  dateText->SetText(engine::Format("{0:0000}-{1}-{2}", _date.Year(), _date.Month(), _date.Day()));
  timeText->SetText(engine::Format("{0}:{1}", _date.Hour(), _date.Minute()));
  seconds->SetTextWithoutNotice(engine::FormatDate(_date, "s.fff"));
}

void VariableUIElement::MarkDate() {
  // The labels have to be renewed first, because TypedDate reads the day and the minutes from
  // them.
  ShowDate();
  MarkAsChanged(TypedDate());
}

// The seconds come from the date and not from their field, which may hold half-typed or refused
// text. The example of ShowDate gives "0087-5-3 9:7:3.250".
std::string VariableUIElement::TypedDate() const {
  return dateText->Text() + " " + timeText->Text() + ":" + engine::FormatDate(_date, "s.fff");
}

// Replaces the seconds and keeps the day and the minute. It doesn't call ShowDate, which would
// rewrite the field while someone types in it; the labels stay right, as they show no seconds.
void VariableUIElement::OnSecondsChanged(std::string text) {
  double typed = engine::ParseDouble(text).value_or(0);
  // Text that can't be read counts as 0. A number outside 0 to 60 is ignored, since it would move
  // the minute.
  if (typed < 0 || typed >= 60) return;
  engine::TimeSpan before = _date - _date.Date();
  // The whole division cuts the seconds off: 9:07:45 gives 547 minutes, and 12.5 typed then makes
  // it 9:07:12.5.
  int64_t minutes = before.Ticks() / engine::TimeSpan::kTicksPerMinute;
  _date = _date.Date() + engine::TimeSpan(minutes * engine::TimeSpan::kTicksPerMinute) +
          engine::TimeSpan::FromSeconds(typed);
  MarkAsChanged(TypedDate());
}

void VariableUIElement::OnClickDate() {
  // The answer comes through a callback, so the row is held by a Ref and tested there: it may be
  // gone by then. Nothing picked means no change.
  engine::Platform::Current().device.dialogs->PickDate(
      _date, [row = engine::Ref<VariableUIElement>(this)](std::optional<engine::DateTime> picked) {
        if (!row || !picked) return;
        // The new day with the old time of day, seconds included.
        row->_date = picked->Date() + (row->_date - row->_date.Date());
        row->MarkDate();
      });
}

void VariableUIElement::OnClickTime() {
  engine::Platform::Current().device.dialogs->PickTime(
      _date, [row = engine::Ref<VariableUIElement>(this)](std::optional<engine::DateTime> picked) {
        if (!row || !picked) return;
        // The reverse of the above: the old day with the picked time of day.
        row->_date = row->_date.Date() + (*picked - picked->Date());
        row->MarkDate();
      });
}

// --- The list ------------------------------------------------------------------------------------

void GodModeVarsCheatsUISection::OnCreate() {
  CheatsUISection::OnCreate();
  // Rows don't know the section, so this event is how an edit in a row reaches the foot buttons.
  PendingVariables::Current().Changed.Add(this, &GodModeVarsCheatsUISection::ShowFoot);
  filterText->onChanged.Add(this, &GodModeVarsCheatsUISection::OnChangeFilter);
}

void GodModeVarsCheatsUISection::OnEnable() {
  OnReturnButtonClick();
  // Comes last, since going back to the collections calls ShowFoot, which may have shown the foot.
  FootButtons->SetActive(false);
}

void GodModeVarsCheatsUISection::ShowFoot() {
  FootButtons->SetActive(PendingVariables::Current().Has(_onCollection));
}

void GodModeVarsCheatsUISection::OnReturnButtonClick() {
  // Cleared before the rest: ShowFoot asks about this name, and a notice from the emptied filter
  // would otherwise open the collection again.
  _onCollection.clear();
  returnFromCollection->GetInChildren<engine::Label>(true)->SetText("< Return");
  returnFromCollection->SetInteractable(false);
  AddAllCollections();
  ShowFoot();
  OnClearFilter();
}

void GodModeVarsCheatsUISection::OnClearFilter() {
  filterText->SetText("");
  filterClear->Owner()->SetActive(false);
}

void GodModeVarsCheatsUISection::AddAllCollections() {
  RowList list(variablesContent);
  list.Clear();
  auto& collections = SaveManager::SaveScritableFile()->Collections();
  // The first one is the framework's own.
  for (size_t i = 1; i < collections.size(); ++i) {
    const std::string& name = collections[i].Name();
    engine::SceneObject* row = list.Add(_collectionRow);
    row->GetInChildren<engine::Label>(true)->SetText(name);
    // The second child marks a collection that has pending edits.
    row->Child(1)->SetActive(PendingVariables::Current().Has(name));
    // The name is copied into the handler, which runs long after this loop.
    row->Get<engine::Button>()->onClick.Add(this, [this, name] { OnOpenCollection(name); });
  }
}

void GodModeVarsCheatsUISection::AddVariable(VariableBase& variable, bool withCollection) {
  RowList(variablesContent)
      .Add(_variableRow)
      ->Get<VariableUIElement>()
      ->Initialize(variable, withCollection);
}

// Also called by OnChangeFilter for the collection that is already open, to bring back its full
// list once the filter is empty.
void GodModeVarsCheatsUISection::OnOpenCollection(const std::string& name) {
  _onCollection = name;
  returnFromCollection->GetInChildren<engine::Label>(true)->SetText("< Return from \"" + name +
                                                                    "\"");
  returnFromCollection->SetInteractable(true);
  RowList(variablesContent).Clear();
  for (VariableBase& variable :
       SaveManager::SaveScritableFile()->GetCollection(name)->Variables()) {
    AddVariable(variable, false);
  }
  ShowFoot();
}

void GodModeVarsCheatsUISection::OnSaveButtonClick() {
  // Has to come before the return, which clears the name that says what to store.
  PendingVariables::Current().StoreAll(_onCollection);
  OnReturnButtonClick();
}

void GodModeVarsCheatsUISection::OnCancelButtonClick() {
  PendingVariables::Current().DropAll(_onCollection);
  OnReturnButtonClick();
}

// Inside a collection the search is narrowed by its name: with "Shop" open, "gold" looks for
// "Shop:gold". Otherwise the text is searched as typed, and the rows show full paths, as they may
// come from different collections.
void GodModeVarsCheatsUISection::OnChangeFilter(std::string text) {
  filterClear->Owner()->SetActive(!text.empty());
  bool isOpen = !_onCollection.empty();
  if (text.empty())
    return isOpen ? OnOpenCollection(std::string(_onCollection)) : AddAllCollections();
  std::vector<std::string> paths = SaveManager::GetPersistentVariableMatchWith(
      isOpen ? _onCollection + ":" + text : text, false);
  // Keeps the first matches only, so that a short text can't fill the list with a row for each of
  // very many variables.
  if (paths.size() > RowList::MostFound) paths.resize(RowList::MostFound);
  RowList(variablesContent).Clear();
  for (const std::string& path : paths) {
    // A path that leads to no variable gets no row.
    if (VariableBase* variable = SaveManager::GetPersistentVariableBase(path)) {
      AddVariable(*variable, !isOpen);
    }
  }
}

}  // namespace devtools
