#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "framework/texts/Localization.h"

namespace framework {

// Keeps the text of a key in a label, in the player's language. Right-aligned texts turn left in
// languages written from the left unless `maintainTextAlignment` is set.
class LocalizedTextComponent : public engine::Component, public ILocalize {
 public:
  using Parameter = std::variant<int64_t, double, std::string>;

  // The object's own label when none is authored.
  engine::Label* Text();
  const std::string& Key() const { return _key; }
  void SetKey(const std::string& key);
  bool MaintainTextAlignment() const { return _maintainTextAlignment; }
  void SetMaintainTextAlignment(bool maintain) { _maintainTextAlignment = maintain; }

  // Values for {0}, {1}... of the text, in order.
  const std::vector<Parameter>& Parameters() const { return _parameters; }
  template <class T>
  void AddParameter(const T& value) {
    if constexpr (std::is_integral_v<T>) {
      Add(static_cast<int64_t>(value));
    } else if constexpr (std::is_floating_point_v<T>) {
      Add(static_cast<double>(value));
    } else {
      Add(std::string(value));
    }
  }
  void ClearParameters() { _parameters.clear(); }

  void OnLocalize() override;
  void OnEnable() override;

 protected:
  virtual void SetText(engine::Label& label, const std::string& text) = 0;
  void UpdateAlignment(engine::Label& label, LanguageDirection direction);

 private:
  ENGINE_DESCRIBED(LocalizedTextComponent);
  void Add(Parameter value);

  engine::Ref<engine::Label> _text;
  std::string _key;
  bool _maintainTextAlignment = false;
  std::vector<Parameter> _parameters;
};

// The usual one. `materialId` is the look among the language's font materials, or -1 for the
// label's own. `customTextEffects` are effect tags around the text: "wave", "shake"...
class LocalizedGlyphtextUGUI final : public LocalizedTextComponent {
 public:
  int materialId = -1;
  bool textApply = true;
  bool fontApply = true;
  std::vector<std::string> customTextEffects;

 protected:
  void SetText(engine::Label& label, const std::string& text) override;
};

// Always takes its look from the language's font materials.
class LocalizeTovraGlyphtextUGUI final : public LocalizedTextComponent {
 public:
  int materialId = 0;

 protected:
  void SetText(engine::Label& label, const std::string& text) override;
};

// Gives its label a look of the language's font materials; the text is somebody else's.
class LocalizeTovraTextFont final : public engine::Component {
 public:
  int materialId = 0;

  void SetFont();
  void OnEnable() override { SetFont(); }
};

struct LocalizationData {
  std::string lang;  // English name of a language
  std::string textValue;
};
struct ReplaceString {
  std::string before, after;
};

// A text that depends on the device's language alone, for what shows before the player's choice is
// known. The first entry is the default.
class LocalizationString final : public engine::Component {
 public:
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(LocalizationString);

  std::vector<LocalizationData> _mydata;
  std::vector<ReplaceString> _replaceStrings;
  engine::Ref<engine::Label> _myText;
};

// The text's characters that the language's fonts cannot draw, each once.
std::u32string FindMissingChars(std::string_view text, const std::string& language);

}  // namespace framework
