/*
 * Runs the testers' menu, in which a dropdown picks the one section that is active. Results of
 * cheats reach each section from the cheat system and go on through its own event to the
 * controller, which writes them into a shared label. OnCreate gathers the sections and OnStart
 * fills the dropdown from them, so an index in the dropdown is also an index in _sections. Opening
 * and closing are announced through events kept in engine state, which others can listen to
 * without having the controller.
 */
#include "devtools/menu/CheatsUISection.h"

#include <algorithm>

#include "devtools/cheats/CheatsManager.h"
#include "engine/platform/Log.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"
#include "framework/tools/Tovra.h"

namespace devtools {

using framework::Tovra;

ENGINE_TYPE(CheatsUISection) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_name);
}
ENGINE_TYPE(CheatsController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_sectionsDropdown, _resultText, _showOnMenu);
}

namespace {
struct Events {
  engine::Event<> show, close;
};
}  // namespace

void CheatsUISection::OnCreate() {
  CheatsManager::OnResultNotifyCheatSystem().Add(this, &CheatsUISection::NotifyResult);
}

engine::Event<>& CheatsController::OnShow() {
  return engine::State<Events>().show;
}
engine::Event<>& CheatsController::OnClose() {
  return engine::State<Events>().close;
}

void CheatsController::OnCreate() {
  _sectionsDropdown->onChanged.Add(this, &CheatsController::OnSectionDropdownChanged);
  if (_showOnMenu) {
    // Set silently and before listening, so that showing the stored mark doesn't run
    // OnMenuToggleChanged.
    _showOnMenu->SetOnWithoutNotice(CheatsManager::HasMark());
    _showOnMenu->onChanged.Add(this, &CheatsController::OnMenuToggleChanged);
  }
  for (CheatsUISection* section : Owner()->GetAllInChildren<CheatsUISection>(true)) {
    _sections.push_back(section);
    section->onResultChanged.Add(this, &CheatsController::OnSectionResultChanged);
  }
}

void CheatsController::OnStart() {
  std::vector<std::string> captions;
  for (CheatsUISection* section : _sections) captions.push_back(section->Caption());
  _sectionsDropdown->SetOptions(std::move(captions));
  // Opens the section that the dropdown stands on, unless a change of the dropdown has already
  // opened one.
  if (!_lastOpenedSection) OnSectionDropdownChanged(_sectionsDropdown->Value());
}

void CheatsController::OnEnable() {
  engine::Log::Info("Open");
  OnShow().Invoke();
}

void CheatsController::OnDisable() {
  engine::Log::Info("Close");
  OnClose().Invoke();
}

void CheatsController::OnSectionDropdownChanged(int index) {
  // An empty result wipes what the last cheat of the previous section said.
  OnSectionResultChanged("");
  if (_lastOpenedSection) _lastOpenedSection->Disable();
  _lastOpenedSection = _sections.at(static_cast<size_t>(index));
  _lastOpenedSection->Enable();
}

void CheatsController::OnSectionResultChanged(const std::string& result) {
  _resultText->SetText("Cheat Result: " + result);
}

void CheatsController::OnMenuToggleChanged(bool shown) {
  CheatsManager::SetMarked(shown);
  auto* manager = Tovra::CheatsManager();
  shown ? manager->ShowButtonInMenu() : manager->HideButtonMenu();
}

void RowList::Clear() {
  // Goes through a copy, since removing rows can change the list of children during the loop.
  for (engine::SceneObject* row : std::vector(_content->Children())) {
    // Hidden first, so the row is out of sight however soon it is destroyed.
    row->SetActive(false);
    engine::Destroy(row);
  }
}

engine::SceneObject* RowList::Add(const engine::SceneObject* row) {
  return engine::Instantiate(row, _content);
}

bool ContainsText(const std::string& text, const std::string& part) {
  // Taking unsigned char keeps negative values away from std::tolower, for which they are
  // undefined.
  auto lower = [](unsigned char c) { return std::tolower(c); };
  // An empty part yields an empty match, and so false.
  return !std::ranges::search(text, part, {}, lower, lower).empty();
}

}  // namespace devtools
