#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {
class Button;
class Dropdown;
class InputField;
class Label;
class Toggle;
}  // namespace engine

namespace devtools {

// A page of the testers' menu.
class CheatsUISection : public engine::Component {
 public:
  const std::string& Caption() const { return _name; }
  virtual void Enable() { Owner()->SetActive(true); }
  virtual void Disable() { Owner()->SetActive(false); }

  engine::Event<const std::string&> onResultChanged;

  void OnCreate() override;

 protected:
  ENGINE_DESCRIBED(CheatsUISection);
  void NotifyResult(const std::string& result) { onResultChanged.Invoke(result); }

 private:
  std::string _name;
};

// The testers' menu: one page at a time, and what the last cheat said.
class CheatsController : public engine::Component {
 public:
  static engine::Event<>& OnShow();
  static engine::Event<>& OnClose();

  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(CheatsController);
  void OnSectionDropdownChanged(int index);
  void OnSectionResultChanged(const std::string& result);
  void OnMenuToggleChanged(bool shown);

  engine::Ref<engine::Dropdown> _sectionsDropdown;
  engine::Ref<engine::Label> _resultText;
  engine::Ref<engine::Toggle> _showOnMenu;
  std::vector<engine::Ref<CheatsUISection>> _sections;
  engine::Ref<CheatsUISection> _lastOpenedSection;
};

// A list whose rows are made from templates. Searching shows so many rows at most.
class RowList {
 public:
  static constexpr size_t MostFound = 15;

  explicit RowList(engine::SceneObject* content) : _content(content) {}
  void Clear();
  engine::SceneObject* Add(const engine::SceneObject* row);

 private:
  engine::Ref<engine::SceneObject> _content;
};

// Whether the text holds the part, without regard to case.
bool ContainsText(const std::string& text, const std::string& part);

}  // namespace devtools
