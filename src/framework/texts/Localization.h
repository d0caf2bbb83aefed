#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/BoundEvent.h"
#include "engine/platform/TextForm.h"

namespace framework {

class FontMaterialPack;

enum class LanguageDirection { LeftToRight, RightToLeft };

// Told at once and whenever the texts change: see Localization::AddOnLocalizeEvent.
class ILocalize {
 public:
  virtual ~ILocalize() = default;
  virtual void OnLocalize() = 0;
};

struct LanguageDefinition {
  std::string languageCode;  // or several, separated by commas; the first is stored
  std::string languageEnName;
  std::string languageOrig;
  std::string languageDirection = "ltr";
  std::string fontMaterials = "Localization/Fonts/MaterialPack";

  std::string FirstCode() const { return languageCode.substr(0, languageCode.find(',')); }
};

// Every text that the player reads, by its key. A text that the selected language lacks shows in
// the fallback language, an unknown key as "[key]". Texts are authored in the sheets of
// assets/data/Localization/. They may hold tokens:
//   {%KEY} another text · {$1} the first variable given · {$name} a global variable
//   {$Collection:Variable} or {$guid} a variable of the save
class Localization : public engine::DataAsset {
 public:
  using Variables = std::vector<std::string>;

  static std::string Get(std::string_view key, const Variables& variables = {},
                         bool fallbackOnly = false);
  // The text as a pattern: {0}, {1:0.0}...
  template <class... Args>
  static std::string GetFormat(std::string_view key, const Args&... args) {
    const std::array<engine::FormatArg, sizeof...(Args)> list{engine::FormatArg(args)...};
    return GetFormatList(key, list);
  }
  static std::string GetFormatList(std::string_view key, std::span<const engine::FormatArg> args);
  static bool KeyExist(std::string_view key);
  // Parameters that a sheet gives to a key, such as who speaks a line.
  static bool CommandExist(std::string_view key);
  static std::optional<std::string> GetCommand(std::string_view key, std::string_view parameter);
  // All that the key has: name and value.
  static std::vector<std::pair<std::string, std::string>> GetParameters(std::string_view key);
  static const std::vector<std::string>& GetKeys();
  // All texts of the selected language in one.
  static std::string GetAllText();
  static std::string SubstituteVariables(std::string_view text, const Variables& variables = {},
                                         bool fallbackOnly = false);
  // Lets words longer than `maximum` break.
  static std::string BreakWithInvisibleSpaces(std::string_view text, int maximum);
  // From the languages' numbers and names that the first versions stored.
  static std::string ConvertOldLanguage(int language);
  static std::string ConvertOldLanguage(std::string_view englishName);

  // None when the game has no texts at all.
  static Localization* Instance();
  static bool HasInstance() { return Instance() != nullptr; }
  // After the player chose a language, also the same one again.
  static engine::Event<>& OnLanguageChanged();

  // By code; an unknown one changes nothing.
  void SelectLanguage(std::string_view code);
  // By its place among all languages; one not supported selects the fallback. Says nothing through
  // OnLanguageChanged.
  void SelectLanguage(int index);
  int SelectedLanguage() const { return _selectedLanguage; }
  void SetSelectedLanguage(int index);
  std::string SelectedLanguageCode() const;
  // Among the supported languages.
  int SelectedLanguageIndex() const;
  LanguageDirection SelectedLanguageDirection() const;
  LanguageDirection GetLanguageDirection(int index) const;
  bool IsLanguageSupported(int index) const;
  int GetLanguageIndex(std::string_view code) const;
  int FallbackLanguage() const { return _fallbackLanguage; }
  void SetFallbackLanguage(int index) { _fallbackLanguage = index; }
  // Whether there is any text in it.
  bool HasTexts(int index) const;
  // The selected or fallback language's own text.
  const std::string& TextOf(int language, std::string_view key) const;

  const std::vector<LanguageDefinition>& Languages() const { return _languages; }
  // Places in `Languages`; empty: all.
  const std::vector<int>& SupportedLanguages() const { return _supportedLanguages; }
  // Of the supported languages.
  std::vector<std::string> EnglishLanguageNames() const;
  std::vector<std::string> LocalizedLanguageNames() const;
  std::vector<std::string> LanguageCodes() const;
  std::string EnglishLanguageName() const { return Get("LANGUAGE_EN"); }
  std::string LocalizedLanguageName() const { return Get("MENU_LANGUAGE_THIS"); }

  FontMaterialPack* CurrentFontMaterial() const { return _currentFontMaterial; }

  // Tells it now and at every change of the texts, once however often it is added.
  void AddOnLocalizeEvent(ILocalize* listener);
  void RemoveOnLocalizeEvent(ILocalize* listener);
  void InvokeOnLocalize() { Localize.Invoke(); }

  engine::BoundEvent<> Localize;

 private:
  ENGINE_DESCRIBED(Localization);
  friend struct LocalizationState;

  void Prepare();
  void ReadSheets();
  void ChooseFirstLanguage();
  void UseLanguage(int index);
  std::vector<int> Offered() const;
  // None for an unknown key.
  std::optional<size_t> Find(std::string_view key) const;
  std::string GetText(std::string_view key, bool fallbackOnly) const;
  std::string Substitute(std::string_view text, int language, const Variables& variables) const;

  std::vector<LanguageDefinition> _languages;
  std::vector<int> _supportedLanguages;
  int _fallbackLanguage = 0;
  int _selectedLanguage = 0;
  engine::Ref<FontMaterialPack> _currentFontMaterial;

  struct KeyHash {
    using is_transparent = void;
    size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
  };
  template <class T>
  using ByText = std::unordered_map<std::string, T, KeyHash, std::equal_to<>>;

  ByText<int> _languagesCodes;
  ByText<size_t> _places;
  std::vector<std::string> _keys;
  std::vector<std::vector<std::string>> _texts;  // by language, then by the key's place
  std::unordered_map<size_t, std::vector<std::pair<std::string, std::string>>> _parameters;
};

}  // namespace framework
