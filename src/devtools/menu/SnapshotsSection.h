#pragma once

#include "devtools/cheats/CheatsManager.h"
#include "devtools/menu/CheatsUISection.h"

namespace toolkit {
class WarningLogic;
}

namespace devtools {

class SnapshotCheatsUISection;

// A snapshot; a tap selects it and unfolds what describes it, in place of the one before.
class SnapshotUIElement : public engine::Component {
 public:
  void Initialize(SnapshotCheatsUISection& section, const SnapShot& record);
  void OnClickOption();
  void OnEdit() { SetEditing(true); }
  void OnSave();
  void OnCancel();
  void Unfold(bool unfolded);

 private:
  ENGINE_DESCRIBED(SnapshotUIElement);
  void SetEditing(bool editing);
  void OnImportantChanged(bool value);
  void OnSnapshotSelected(bool value);

  engine::Ref<engine::Label> title, description, details, type;
  engine::Ref<engine::Toggle> selected, important;
  engine::Ref<engine::SceneObject> Panel;
  engine::Ref<engine::InputField> titleEditor, descriptionEditor;
  engine::Ref<engine::Button> Edit, Save, Cancel;
  engine::Ref<SnapshotCheatsUISection> _section;
  std::string _file;
};

// Copies of the save: take one, go back to one, compare two.
class SnapshotCheatsUISection : public CheatsUISection {
 public:
  void OnMakeSnapshot();
  void OnRestoreButtonClick();
  void OnRestoreOriginalButtonClick();
  void OnDeleteButtonClick();
  void OnCopyToClipboardButtonClick();
  void OnUploadButtonClick();
  void OnDownloadButtonClick();
  // Takes over the files that a tester has put into the folder for them.
  void OnImportButtonClick();
  void OnChangeSort();
  void UnfoldSettings();
  void UnfoldFilters();
  void OnSnapshotSelected(const std::string& file, bool selected);
  void FoldAllSnapshots();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(SnapshotCheatsUISection);
  void AddAllSnapshots();
  void ShowCount();
  void OnFilterChanged(std::string) { AddAllSnapshots(); }
  void OnToggleChanged(bool) { AddAllSnapshots(); }
  void OnAutoSnapshotTextChange(std::string text);
  void OnMaxSnapshotsTextChange(std::string text);
  void ShowArrows();
  void ShowButtons();
  // None unless it is the only selected one.
  SnapShot* CurrentSnapshot() const;
  void Tell(const std::string& text);
  // Without a button: the answer closes it.
  void TellBusy(const std::string& text);
  void Uploaded(int idServer);
  void Updated(int idServer);
  void KeepNumber(int idServer);
  void Answered(const std::string& text);

  engine::Ref<engine::Label> totalSnapshots;
  engine::Ref<engine::InputField> autoSnapshotTime, maxSnapshotsNumber, filter, idToDownload;
  engine::Ref<engine::Button> reset, load, copyToClipboard, upload;
  engine::Ref<engine::SceneObject> ElementButtons, UploadButtons, snapshotsContent, _row;
  std::vector<engine::Ref<engine::Toggle>> _types;  // by `TypeSH`
  engine::Ref<engine::Toggle> important;
  engine::Ref<toolkit::WarningLogic> Warning;
  engine::Ref<engine::SceneObject> autoSnapshots, checks;                // what unfolds
  engine::Ref<engine::SceneObject> sort, unfoldSettings, unfoldFilters;  // arrows
  std::vector<std::string> _selected;  // files, in the order they were touched
  std::string _uploading;              // the file on its way
  bool _isWaiting = false;             // for the server
  bool _sortOrder = false;             // the latest first
};

}  // namespace devtools
