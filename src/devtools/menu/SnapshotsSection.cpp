/*
 * Lists the stored snapshots of the save and lets a tester make, restore, delete, import, upload,
 * download and compare them. The section rebuilds its rows from `CheatsManager::Store()` after
 * such actions; rows report their ticks back, and the ticked files decide which buttons show. Rows
 * and selection keep file names instead of records and look the record up when they need it.
 * Server requests are answered later through events: a busy notice goes up first, and an answer is
 * shown only while one is awaited.
 */
#include "devtools/menu/SnapshotsSection.h"

#include <algorithm>
#include <stdexcept>

#include "engine/app/Platform.h"
#include "engine/core/OutsideJson.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/save/SaveManager.h"
#include "toolkit/screens/WarningLogic.h"

namespace devtools {

ENGINE_TYPE(SnapshotUIElement) {
  type.Base<engine::Component>();
  type.Field("type", &SnapshotUIElement::type);
  ENGINE_FIELDS(title, description, details, selected, important, Panel, titleEditor,
                descriptionEditor, Edit, Save, Cancel);
  ENGINE_METHODS(OnClickOption, OnEdit, OnSave, OnCancel);
}
ENGINE_TYPE(SnapshotCheatsUISection) {
  type.Base<CheatsUISection>();
  ENGINE_FIELDS(totalSnapshots, autoSnapshotTime, maxSnapshotsNumber, filter, reset, load,
                copyToClipboard, upload, ElementButtons, UploadButtons, idToDownload,
                snapshotsContent, _row, _types, important, Warning, autoSnapshots, checks, sort,
                unfoldSettings, unfoldFilters);
  ENGINE_METHODS(OnMakeSnapshot, OnRestoreButtonClick, OnRestoreOriginalButtonClick,
                 OnDeleteButtonClick, OnCopyToClipboardButtonClick, OnUploadButtonClick,
                 OnDownloadButtonClick, OnImportButtonClick, OnChangeSort, UnfoldSettings,
                 UnfoldFilters);
}

namespace {

// A new snapshot type needs an entry in `kKinds` and a toggle in `_types`, since both are indexed
// by it.
struct Kind {
  const char* name;
  engine::Color color;
};
// In the order of `TypeSH`.
constexpr Kind kKinds[] = {{"Automatic", {0, 0.6f, 0.6f, 1}},
                           {"Event", {1, 0, 0, 1}},
                           {"Local", {0, 0, 0, 1}},
                           {"Downloaded", {0, 0.6f, 0, 1}},
                           {"Imported", {1, 0, 1, 1}}};
constexpr engine::Color kRestored{0.85f, 0.6f, 0.016f, 1};

}  // namespace

// --- A snapshot ----------------------------------------------------------------------------------

void SnapshotUIElement::Initialize(SnapshotCheatsUISection& section, const SnapShot& record) {
  _section = &section;
  // Only the file name is kept. `record` belongs to a list that `AddAllSnapshots` throws away once
  // the rows are built, so a pointer to it would dangle.
  _file = record.file;
  const Kind& kind = kKinds[static_cast<size_t>(record.type)];
  title->SetText(record.name);
  // The preferences hold the file of a restored snapshot, so its title can still be marked after a
  // restart.
  if (engine::Platform::Current().preferences.GetText("SnapShotRestores") == _file) {
    title->color = kRestored;
  }
  description->SetText(record.description);
  // -1 stands for a snapshot without a number on the server, and then the line simply ends after
  // the version. The text brings its own leading spaces because the format has none before {5}.
  std::string server =
      record.idServer == -1 ? "" : "  server ID " + engine::ToText(record.idServer);
  details->SetText(engine::Format("{0}  branch {1}  {2} {3} {4}{5}",
                                  engine::ToText(record.Timestamp()), record.branch, record.author,
                                  record.os, record.version, server));
  type->SetText(kind.name);
  type->color = kind.color;
  // Set without notice, since a notice would count as a tester's tick and `OnImportantChanged`
  // would write the store for each row built.
  important->SetOnWithoutNotice(record.important);
  important->onChanged.Add(this, &SnapshotUIElement::OnImportantChanged);
  selected->SetOnWithoutNotice(false);
  selected->onChanged.Add(this, &SnapshotUIElement::OnSnapshotSelected);
  // Has to come after the texts are set: folding also copies title and description into their
  // editors.
  Unfold(false);
}

// Folding and unfolding both drop an unfinished edit.
void SnapshotUIElement::Unfold(bool unfolded) {
  Panel->SetActive(unfolded);
  OnCancel();
}

// The state is read before all rows are folded, as this one is folded with them; read later, a
// second tap would open it again. `SetOn` does notify, so opening a row also selects it. The ticks
// of other rows stay, which allows two to be chosen for a comparison.
void SnapshotUIElement::OnClickOption() {
  bool opens = !Panel->IsActiveSelf();
  _section->FoldAllSnapshots();
  Unfold(opens);
  selected->SetOn(opens);
}

void SnapshotUIElement::OnSnapshotSelected(bool value) {
  _section->OnSnapshotSelected(_file, value);
}

void SnapshotUIElement::SetEditing(bool editing) {
  Edit->Owner()->SetActive(!editing);
  // The element type is spelled out because the four are of different classes and share only the
  // base `Component`.
  for (engine::Component* shown : std::initializer_list<engine::Component*>{
           Cancel.Get(), Save.Get(), titleEditor.Get(), descriptionEditor.Get()}) {
    shown->Owner()->SetActive(editing);
  }
}

// The labels still hold the last accepted texts, since an edit reaches them only through `OnSave`,
// so they serve as the source for undoing it.
void SnapshotUIElement::OnCancel() {
  titleEditor->SetTextWithoutNotice(title->Text());
  descriptionEditor->SetTextWithoutNotice(description->Text());
  SetEditing(false);
}

// The labels must be written before `OnCancel`, which copies them back into the editors; called
// first, it would wipe out what was typed. If the record has left the store, only the labels
// change.
void SnapshotUIElement::OnSave() {
  title->SetText(titleEditor->Text());
  description->SetText(descriptionEditor->Text());
  if (SnapShot* record = CheatsManager::Store()->Find(_file)) {
    record->name = title->Text();
    record->description = description->Text();
    CheatsManager::Store()->Save();
  }
  OnCancel();
}

void SnapshotUIElement::OnImportantChanged(bool value) {
  if (SnapShot* record = CheatsManager::Store()->Find(_file)) record->important = value;
  CheatsManager::Store()->Save();
}

// --- The list ------------------------------------------------------------------------------------

void SnapshotCheatsUISection::OnCreate() {
  CheatsUISection::OnCreate();
  // A new snapshot updates the number but not the rows, because rebuilding them would drop the
  // tester's selection.
  CheatsManager::OnSnapshotCreated().Add(this, &SnapshotCheatsUISection::ShowCount);
  filter->onChanged.Add(this, &SnapshotCheatsUISection::OnFilterChanged);
  important->onChanged.Add(this, &SnapshotCheatsUISection::OnToggleChanged);
  for (engine::Toggle* kind : _types) {
    kind->onChanged.Add(this, &SnapshotCheatsUISection::OnToggleChanged);
  }
  CheatsManager::OnUploadSetSuccess().Add(this, &SnapshotCheatsUISection::Uploaded);
  CheatsManager::OnUpdateSetSuccess().Add(this, &SnapshotCheatsUISection::Updated);
  // These four answers differ only in their text. The captured pointers are to string literals,
  // which last as long as the program. Uploads and updates that succeed have handlers of their
  // own, since they bring a server number.
  auto answer = [this](engine::Event<>& event, const char* text) {
    event.Add(this, [this, text] { Answered(text); });
  };
  answer(CheatsManager::OnUploadSetFail(), "Failed to upload snapshot");
  answer(CheatsManager::OnUpdateSetFail(), "Failed to update snapshot");
  answer(CheatsManager::OnDownloadSetSuccess(), "The snapshot was downloaded successfully");
  answer(CheatsManager::OnDownloadSetFail(), "Failed to download snapshot");
  autoSnapshotTime->onChanged.Add(this, &SnapshotCheatsUISection::OnAutoSnapshotTextChange);
  maxSnapshotsNumber->onChanged.Add(this, &SnapshotCheatsUISection::OnMaxSnapshotsTextChange);
}

void SnapshotCheatsUISection::OnEnable() {
  // The timer rests while this page is shown; `OnDisable` sets it going again, so the two calls
  // must stay paired.
  CheatsManager::PauseTimer(true);
  // Filled without notice, or the handlers for typed text would write the settings straight back.
  autoSnapshotTime->SetTextWithoutNotice(engine::ToText(SnapShotDB::TimeToSnapshot()));
  maxSnapshotsNumber->SetTextWithoutNotice(engine::ToText(SnapShotDB::MaxSnapShots()));
  ShowArrows();
  AddAllSnapshots();
}

void SnapshotCheatsUISection::OnDisable() {
  CheatsManager::PauseTimer(false);
}

// Counts everything stored, not just the rows that pass the filters, and shows 0 while there is no
// store.
void SnapshotCheatsUISection::ShowCount() {
  int count = CheatsManager::Store() ? CheatsManager::Store()->GetSnapshotsCount() : 0;
  totalSnapshots->SetText("Snapshots: " + engine::ToText(count));
}

void SnapshotCheatsUISection::AddAllSnapshots() {
  RowList list(snapshotsContent);
  list.Clear();
  std::vector<SnapShot> shown;
  if (CheatsManager::Store()) shown = CheatsManager::Store()->All();
  // A record stays if the toggle of its type is on, it meets the wish for important ones and its
  // name contains the filter's text. The search respects case, so "boss" does not find "Boss"; an
  // empty filter matches any name. Only the local list is cut and reversed, not the store.
  std::erase_if(shown, [this](const SnapShot& record) {
    return !_types[static_cast<size_t>(record.type)]->IsOn() ||
           (important->IsOn() && !record.important) ||
           record.name.find(filter->Text()) == std::string::npos;
  });
  if (_sortOrder) std::ranges::reverse(shown);
  for (const SnapShot& record : shown) {
    list.Add(_row)->Get<SnapshotUIElement>()->Initialize(*this, record);
  }
  reset->Owner()->SetActive(CheatsManager::IsRestored());
  ShowCount();
  // The new rows start without ticks, so the selection has to be emptied with them; otherwise the
  // buttons would act on snapshots that don't look chosen.
  _selected.clear();
  ShowButtons();
}

void SnapshotCheatsUISection::FoldAllSnapshots() {
  for (auto* row : snapshotsContent->GetAllInChildren<SnapshotUIElement>()) row->Unfold(false);
}

void SnapshotCheatsUISection::OnSnapshotSelected(const std::string& file, bool selected) {
  // Erasing first keeps a file from being listed twice, and a file ticked again goes to the end.
  // That order matters: the comparison takes the first as the earlier state.
  std::erase(_selected, file);
  if (selected) _selected.push_back(file);
  ShowButtons();
}

// Null unless exactly one snapshot is ticked and the store still has it. Callers rely on this to
// do nothing for several.
SnapShot* SnapshotCheatsUISection::CurrentSnapshot() const {
  return _selected.size() == 1 ? CheatsManager::Store()->Find(_selected.front()) : nullptr;
}

// With none ticked, the upload panel shows instead of the element buttons. One allows loading and
// copying, and uploading too if it has no server number yet. Two allow only the comparison by
// copying. With three, `ElementButtons` stays, but load, copy and upload are all hidden.
void SnapshotCheatsUISection::ShowButtons() {
  size_t count = _selected.size();
  ElementButtons->SetActive(count > 0);
  UploadButtons->SetActive(count == 0);
  const SnapShot* only = CurrentSnapshot();
  upload->Owner()->SetActive(only && only->idServer == -1);
  load->Owner()->SetActive(count == 1);
  copyToClipboard->Owner()->SetActive(count == 1 || count == 2);
}

void SnapshotCheatsUISection::UnfoldSettings() {
  autoSnapshots->SetActive(!autoSnapshots->IsActiveSelf());
  // Folding the settings folds the filters as well; opening them again leaves the filters folded.
  if (!autoSnapshots->IsActiveSelf()) checks->SetActive(false);
  ShowArrows();
}

void SnapshotCheatsUISection::UnfoldFilters() {
  checks->SetActive(!checks->IsActiveSelf());
  ShowArrows();
}

void SnapshotCheatsUISection::ShowArrows() {
  auto turn = [](engine::SceneObject* arrow, bool up) {
    // A y scale of -1 turns the arrow upside down without a second picture.
    arrow->SetLocalScale({1, up ? 1.0f : -1.0f, 1});
  };
  turn(sort, _sortOrder);
  turn(unfoldSettings, autoSnapshots->IsActiveSelf());
  turn(unfoldFilters, checks->IsActiveSelf());
}

void SnapshotCheatsUISection::OnMakeSnapshot() {
  CheatsManager::MakeSnapshot(TypeSH::demand);
  AddAllSnapshots();
}

void SnapshotCheatsUISection::OnRestoreButtonClick() {
  const SnapShot* current = CurrentSnapshot();
  if (!current) return;
  // Passes a copy of the name, because `current` points into the store and restoring may change
  // what it points to.
  if (!CheatsManager::RestoreSnapshot(std::string(current->file))) {
    Tell("The snapshot can't be read");
    AddAllSnapshots();
  }
}

void SnapshotCheatsUISection::OnRestoreOriginalButtonClick() {
  if (CheatsManager::RestorePresent()) return;
  Tell("The present's copy is gone; only the clock is back");
  // Rebuilding also shows or hides `reset`, which depends on whether a snapshot is still restored.
  AddAllSnapshots();
}

void SnapshotCheatsUISection::OnDeleteButtonClick() {
  // Runs over `_selected` itself, so removing must not touch the selection; the rebuild afterwards
  // empties it.
  for (const std::string& file : _selected) CheatsManager::RemoveSnapshot(file);
  AddAllSnapshots();
}

void SnapshotCheatsUISection::OnImportButtonClick() {
  CheatsManager::AnalizePublicSnapshotsFolder();
  AddAllSnapshots();
}

void SnapshotCheatsUISection::OnChangeSort() {
  _sortOrder = !_sortOrder;
  ShowArrows();
  AddAllSnapshots();
}

void SnapshotCheatsUISection::OnAutoSnapshotTextChange(std::string text) {
  // A text that is no number, such as a field just emptied, leaves the former setting in force.
  if (auto seconds = engine::ParseInt(text)) SnapShotDB::SetTimeToSnapshot(*seconds);
}

void SnapshotCheatsUISection::OnMaxSnapshotsTextChange(std::string text) {
  if (auto count = engine::ParseInt(text)) SnapShotDB::SetMaxSnapShots(*count);
}

void SnapshotCheatsUISection::Tell(const std::string& text) {
  // Closes what is open first, since this message often takes the place of a busy notice.
  Warning->CloseWarning();
  Warning->SetTexts(text, "OK", "");
  Warning->ShowWarning();
}

// Must be called before the request is sent: it raises the flag without which `Answered` ignores
// the reply, and a reply could come at once.
void SnapshotCheatsUISection::TellBusy(const std::string& text) {
  Warning->CloseWarning();
  _isWaiting = true;
  Warning->SetTexts(text, "", "");
  Warning->ShowWarning();
}

// Reading the flag also takes it down, so the first answer after `TellBusy` is told and further
// ones are passed over until the next request.
void SnapshotCheatsUISection::Answered(const std::string& text) {
  // Cheats load snapshots, too.
  if (!std::exchange(_isWaiting, false)) return;
  Tell(text);
  AddAllSnapshots();
}

// --- To the server and from it -------------------------------------------------------------------

void SnapshotCheatsUISection::OnUploadButtonClick() {
  const SnapShot* current = CurrentSnapshot();
  if (!current) return;
  // The answer comes later, when another row may be ticked or the record moved, so the file's name
  // is kept for `KeepNumber`.
  _uploading = current->file;
  TellBusy("Uploading...");
  CheatsManager::UploadSnapshot(*current);
}

// Does nothing if the snapshot was deleted while the upload ran. Once the number is no longer -1,
// `ShowButtons` stops offering the upload.
void SnapshotCheatsUISection::KeepNumber(int idServer) {
  SnapShot* record = CheatsManager::Store()->Find(_uploading);
  if (!record) return;
  record->idServer = idServer;
  record->important = true;
  CheatsManager::Store()->Save();
}

void SnapshotCheatsUISection::Uploaded(int idServer) {
  // Comes before `Answered`, which rebuilds the rows and should find the number in the store. It
  // also runs when no answer is awaited, so the number is kept even then.
  KeepNumber(idServer);
  Answered("The snapshot was uploaded successfully\nSnapshot server ID: " +
           engine::ToText(idServer));
}

// The answer to an earlier upload was lost.
void SnapshotCheatsUISection::Updated(int idServer) {
  // An update may come without a usable number; the stored one then stays, and the success is
  // still told.
  if (idServer > 0) KeepNumber(idServer);
  Answered("The snapshot was updated successfully");
}

void SnapshotCheatsUISection::OnDownloadButtonClick() {
  std::optional<int> id = engine::ParseInt(idToDownload->Text());
  if (!id) return Tell("Type the number of a snapshot");
  // A snapshot that is already here is not fetched twice; the tester gets its name instead.
  // Without a store nothing can be known, and the download goes ahead.
  SnapShot* known =
      CheatsManager::Store() ? CheatsManager::Store()->ExistServerSnapshot(*id) : nullptr;
  if (known) {
    return Tell("The snapshot " + idToDownload->Text() + " already exist with the name " +
                known->name);
  }
  TellBusy("Downloading...");
  CheatsManager::DownloadSnapshot(idToDownload->Text());
}

// --- What changed between two saves --------------------------------------------------------------

namespace {

using Json = nlohmann::ordered_json;
using engine::json::ParseOutside;

// Walks through `after` and reports each variable whose value differs, grouped by collection in
// the order of first appearance; `val1` is the former value and `val2` the later one. A variable
// that only `before` holds gives no entry.
Json Difference(const Json& before, const Json& after) {
  if (!before.is_array() || !after.is_array()) throw std::runtime_error("they are no saves");
  // Snapshots also carry what is no variable.
  auto isVariable = [](const Json& record) {
    // Records without an id are passed over quietly, but an id without any "value" makes `at`
    // throw, which ends the comparison with a message.
    return record.contains("IdVariable") && record.at("value").is_string();
  };
  std::map<std::string, std::string> former;
  for (const Json& record : before) {
    if (isVariable(record)) former[record.at("IdVariable")] = record.at("value");
  }
  Json groups = Json::array();
  for (const Json& record : after) {
    if (!isVariable(record)) continue;
    std::string id = record.at("IdVariable"), value = record.at("value");
    framework::VariableBase* variable = framework::SaveManager::GetPersistentVariableBase(id);
    // An id the game doesn't know has no name or collection to show, so it is left out.
    if (!variable) continue;
    auto known = former.find(id);
    // A variable missing from the earlier save counts as having its default. With a default of
    // "0", a later "0" is no change, while a later "3" gives `val1` "0" and `val2` "3".
    std::string was = known == former.end() ? variable->DefaultValue() : known->second;
    if (was == value) continue;
    auto group = std::ranges::find_if(
        groups, [&](const Json& g) { return g.at("collection") == variable->NameCollection(); });
    if (group == groups.end()) {
      // A braced list of pairs that begin with text becomes a JSON object. The empty list is
      // written as `Json::array()` because bare braces would not make an array.
      groups.push_back({{"collection", variable->NameCollection()},
                        {"variables", Json::array()},
                        {"GroupIncluded", true}});
      // `push_back` may move the elements, so the iterator from the search can't be used any
      // further and is taken anew.
      group = std::prev(groups.end());
    }
    (*group)["variables"].push_back({{"idVar", id},
                                     {"name", variable->NameVariable()},
                                     {"val1", was},
                                     {"val2", value},
                                     {"overValue", nullptr},
                                     {"included", true}});
  }
  return groups;
}

}  // namespace

void SnapshotCheatsUISection::OnCopyToClipboardButtonClick() {
  std::vector<std::string> saves;
  for (const std::string& file : _selected) {
    SnapShot* record = CheatsManager::Store()->Find(file);
    // A snapshot that is gone or unreadable becomes an empty text. That holds no array, so the
    // steps below throw and the tester gets a message.
    saves.push_back(record ? record->GetJSON().value_or("") : "");
  }
  // A single snapshot is compared with the save as it is now, the snapshot being the earlier side.
  // With two, the one ticked first is the earlier side.
  if (saves.size() == 1) saves.push_back(framework::SaveManager::MakeBackup());
  try {
    Json difference = Difference(ParseOutside(saves.at(0)), ParseOutside(saves.at(1)));
    // Reached only when the comparison is complete, so a failure leaves the clipboard as it was.
    engine::Platform::Current().device.clipboard->SetText(difference.dump());
    Tell("Copied to clipboard");
  } catch (const std::exception& e) {
    Tell(std::string("The snapshots can't be compared: ") + e.what());
  }
}

}  // namespace devtools
