/*
 * Builds a table of texts for each language out of the sheets, answers lookups by key and keeps
 * the player's choice of language. Instance() loads the asset on first use and runs Prepare, and
 * the static functions go through it. A lookup turns the key into a place, reads the text at that
 * place in the language's list, turns to the fallback language if it is empty, and then replaces
 * the tokens in it. A change of language passes through SetSelectedLanguage, which stores the code
 * and then invokes Localize.
 */
#include "framework/texts/Localization.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/core/Type.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Label.h"
#include "framework/save/SaveManager.h"
#include "framework/texts/FontMaterialPack.h"
#include "framework/texts/LanguageDetect.h"
#include "framework/texts/LocalizationSheet.h"

namespace framework {

namespace Log = engine::Log;

ENGINE_TYPE(LanguageDefinition) {
  ENGINE_FIELDS(languageCode, languageEnName, languageOrig, languageDirection, fontMaterials);
}

ENGINE_TYPE(LocalizationSheet) {
  ENGINE_FIELDS(columns, rows);
}

// Only authored data is listed; keys, texts and parameters are built anew from the sheets by
// ReadSheets.
ENGINE_TYPE(Localization) {
  ENGINE_FIELDS(_languages, _supportedLanguages, _fallbackLanguage, Localize);
}

namespace {

// Holds a language's first code, not its index, so a stored choice survives a new order of the
// languages.
constexpr const char* kPreferenceKey = "Lexora.SelectedLanguage";
constexpr const char* kOldPreferenceKey = "currentLanguage";

// Texts that name each other, or what a player typed, must not go on for ever.
constexpr int kMaxPasses = 32;
// Checked after each replacement, so a result can end up longer than this.
constexpr size_t kMaxLength = 65536;

struct OldLanguage {
  std::string_view name, code;
};
// In the order of the numbers that were stored.
constexpr auto kOldLanguages = std::to_array<OldLanguage>({
    {"Afrikaans", "af"},
    {"Arabic", "ar"},
    {"Basque", "eu"},
    {"Belarusian", "by"},
    {"Bulgarian", "bg"},
    {"Catalan", "ca"},
    {"Chinese", "zh"},
    {"Czech", "cs"},
    {"Danish", "da"},
    {"Dutch", "nl"},
    {"English", "en"},
    {"Estonian", "et"},
    {"Faroese", "fo"},
    {"Finnish", "fi"},
    {"French", "fr"},
    {"German", "de"},
    {"Greek", "el"},
    {"Hebrew", "iw"},
    {"Hungarian", "hu"},
    {"Icelandic", "is"},
    {"Indonesian", "in"},
    {"Italian", "it"},
    {"Japanese", "ja"},
    {"Korean", "ko"},
    {"Latvian", "lv"},
    {"Lithuanian", "lt"},
    {"Norwegian", "no"},
    {"Polish", "pl"},
    {"Portuguese", "pt"},
    {"Romanian", "ro"},
    {"Russian", "ru"},
    {"SerboCroatian", "sh"},
    {"Slovak", "sk"},
    {"Slovenian", "sl"},
    {"Spanish", "es"},
    {"Swedish", "sv"},
    {"Thai", "th"},
    {"Turkish", "tr"},
    {"Ukrainian", "uk"},
    {"Vietnamese", "vi"},
    {"ChineseSimplified", "zh-Hans"},
    {"ChineseTraditional", "zh-Hant"},
});

// Takes any char, also the bytes of non-ASCII UTF-8, which may be negative and which std::isdigit
// must not be given.
bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

// Groups of 8-4-4-4-12 digits, lower case only: with an upper-case letter the name is judged by
// the other rules of ReadToken.
bool IsGuid(std::string_view text) {
  if (text.size() != 36) return false;
  for (size_t i = 0; i < text.size(); ++i) {
    bool hyphen = i == 8 || i == 13 || i == 18 || i == 23;
    bool hex = IsDigit(text[i]) || (text[i] >= 'a' && text[i] <= 'f');
    if (hyphen ? text[i] != '-' : !hex) return false;
  }
  return true;
}

// Substitute looks for `text` in the result and looks up `name`: for "{$1}" the name is "1".
struct Token {
  enum Kind { Key, SavedById, SavedByName, Global, Argument } kind;
  std::string text;  // with its braces
  std::string name;
};

std::optional<Token> ReadToken(std::string_view text, size_t start) {
  // The shortest token, such as "{%K}", has four characters, so start + 3 must still lie in the
  // text.
  if (start + 3 >= text.size() || (text[start + 1] != '%' && text[start + 1] != '$')) return {};
  char mark = text[start + 1];
  // The name ends at the first brace, blank or repeated mark, and only a closing brace completes
  // the token. So "{%two words}" and "{%}" are plain text.
  size_t end = text.find_first_of(mark == '%' ? "{}% \t\r\n\f\v" : "{}$ \t\r\n\f\v", start + 2);
  if (end == std::string_view::npos || text[end] != '}' || end == start + 2) return {};
  Token token{Token::Key, std::string(text.substr(start, end + 1 - start)),
              std::string(text.substr(start + 2, end - start - 2))};
  if (mark == '%') return token;
  const std::string& name = token.name;
  size_t colon = name.find(':');
  // The GUID test comes first, because a GUID may begin with a digit and would be turned down
  // further below.
  if (IsGuid(name)) {
    token.kind = Token::SavedById;
  } else if (colon != std::string::npos) {
    // Exactly one colon with text on both sides: "Shop:Gold" passes, ":Gold", "Shop:" and "a:b:c"
    // do not.
    if (colon == 0 || colon + 1 == name.size() || name.find(':', colon + 1) != std::string::npos) {
      return {};
    }
    token.kind = Token::SavedByName;
  } else if (!IsDigit(name[0])) {
    // A global name must not begin with a digit: "coins" is global, "12" an argument, "1a" no
    // token at all.
    token.kind = Token::Global;
  } else if (std::ranges::all_of(name, IsDigit)) {
    token.kind = Token::Argument;
  } else {
    return {};
  }
  return token;
}

std::vector<Token> FindTokens(std::string_view text) {
  std::vector<Token> tokens;
  for (size_t at = text.find('{'); at != std::string_view::npos;) {
    std::optional<Token> token = ReadToken(text, at);
    // After a brace that opens no token the search moves on by one character only, so "{{%KEY}"
    // still yields "{%KEY}".
    size_t next = at + (token ? token->text.size() : 1);
    if (token) tokens.push_back(std::move(*token));
    at = text.find('{', next);
  }
  return tokens;
}

// No value means that the variable is not there, and Substitute then shows its name in brackets.
// Key tokens are not passed in here.
std::optional<std::string> ValueOfVariable(const Token& token,
                                           const Localization::Variables& given) {
  auto saved = [](VariableBase* variable) -> std::optional<std::string> {
    return variable ? std::optional(variable->Value()) : std::nullopt;
  };
  switch (token.kind) {
    case Token::SavedById:
      return saved(
          SaveManager::GetPersistentVariableBase(Guid::Parse(token.name).value_or(Guid())));
    case Token::SavedByName: {
      size_t colon = token.name.find(':');
      return saved(SaveManager::GetPersistentVariableBase(token.name.substr(0, colon),
                                                          token.name.substr(colon + 1)));
    }
    case Token::Global:
      return SaveManager::GetStringGlobalVar(token.name);
    default: {
      auto number = engine::ParseInt(token.name);
      // Arguments count from 1: "{$1}" reads given[0], while "{$0}" or a number above the count
      // has no value.
      if (!number || *number < 1 || static_cast<size_t>(*number) > given.size()) return {};
      return given[static_cast<size_t>(*number) - 1];
    }
  }
}

// TextOf returns a reference, so its empty answer needs a string that outlives the call.
const std::string kNothing;

}  // namespace

struct LocalizationState {
  // Tells "not looked yet" from "looked and found none", so a failed load is neither repeated nor
  // logged again.
  bool searched = false;
  engine::Ref<Localization> instance;
  engine::Event<> languageChanged;
};

Localization* Localization::Instance() {
  auto& state = engine::State<LocalizationState>();
  if (!state.searched) {
    // Set before the load, so that a call of Instance() made during it does not start another one.
    state.searched = true;
    state.instance = engine::Assets::Load<Localization>("Localization");
    if (state.instance) {
      state.instance->Prepare();
    } else {
      Log::Error("Could not load Localization Settings from Resources");
    }
  }
  return state.instance;
}

engine::Event<>& Localization::OnLanguageChanged() {
  return engine::State<LocalizationState>().languageChanged;
}

// --- Texts ---------------------------------------------------------------------------------------

std::string Localization::Get(std::string_view key, const Variables& variables, bool fallbackOnly) {
  Localization* instance = Instance();
  // An unknown key is returned here and never searched for tokens.
  if (!instance || !instance->Find(key)) return "[" + std::string(key) + "]";
  return SubstituteVariables(instance->GetText(key, fallbackOnly), variables, fallbackOnly);
}

std::string Localization::GetFormatList(std::string_view key,
                                        std::span<const engine::FormatArg> args) {
  std::string text = Get(key);
  // Arguments go in after the tokens are replaced, so a token inside an argument stays as it is.
  // Placeholders like {0} pass the token search untouched, as no % or $ follows their brace.
  return args.empty() || key.empty() ? text : engine::FormatList(text, args);
}

bool Localization::KeyExist(std::string_view key) {
  return HasInstance() && Instance()->Find(key).has_value();
}

bool Localization::CommandExist(std::string_view key) {
  auto place = HasInstance() ? Instance()->Find(key) : std::nullopt;
  // ReadSheets makes an entry only along with its first parameter, so an entry is never empty.
  return place && Instance()->_parameters.contains(*place);
}

std::optional<std::string> Localization::GetCommand(std::string_view key,
                                                    std::string_view parameter) {
  // If a name occurs twice, the one read first from the sheets wins.
  for (const auto& [name, value] : GetParameters(key)) {
    if (name == parameter) return value;
  }
  return {};
}

std::vector<std::pair<std::string, std::string>> Localization::GetParameters(std::string_view key) {
  // This check also makes sure that the lookups in the next line succeed.
  if (!CommandExist(key)) return {};
  return Instance()->_parameters.at(*Instance()->Find(key));
}

const std::vector<std::string>& Localization::GetKeys() {
  static const std::vector<std::string> kNone;
  return HasInstance() ? Instance()->_keys : kNone;
}

std::string Localization::GetAllText() {
  std::string all;
  if (Localization* instance = Instance()) {
    for (const auto& text : instance->_texts[static_cast<size_t>(instance->_selectedLanguage)]) {
      all += text;
    }
  }
  return all;
}

std::string Localization::SubstituteVariables(std::string_view text, const Variables& variables,
                                              bool fallbackOnly) {
  Localization* instance = Instance();
  if (!instance) return std::string(text);
  return instance->Substitute(
      text, fallbackOnly ? instance->_fallbackLanguage : instance->_selectedLanguage, variables);
}

// Works in passes, because a value may bring new tokens. With A = "Hi {$1}" and "Bo" given, "{%A}
// {$2}" becomes "Hi {$1} [$2]" in the first pass and "Hi Bo [$2]" in the second.
std::string Localization::Substitute(std::string_view text, int language,
                                     const Variables& variables) const {
  std::string result(text);
  bool replaced = false;
  std::vector<Token> tokens = FindTokens(result);
  for (int pass = 0; !tokens.empty() && pass < kMaxPasses && result.size() < kMaxLength; ++pass) {
    for (const Token& token : tokens) {
      std::optional<std::string> value;
      if (token.kind != Token::Key) {
        value = ValueOfVariable(token, variables);
      } else if (Find(token.name)) {
        value = TextOf(language, token.name);
      }
      replaced |= value.has_value();
      char mark = token.text[1];
      // Replaces every occurrence at once; a token listed twice finds nothing left the second
      // time. The brackets keep the mark but drop the braces, so the next pass does not take it
      // for a token again.
      result = engine::ReplaceAll(result, token.text,
                                  value ? *value : "[" + std::string(1, mark) + token.name + "]");
      // A text that names itself twice doubles with each pass, so the length is checked inside the
      // pass too.
      if (result.size() >= kMaxLength) break;
    }
    tokens = FindTokens(result);
  }
  // If no token had a value, the text comes back with its tokens as written, not in brackets.
  return replaced ? result : std::string(text);
}

std::string Localization::GetText(std::string_view key, bool fallbackOnly) const {
  const std::string& text = TextOf(_selectedLanguage, key);
  if (!text.empty() && !fallbackOnly) return text;
  const std::string& fallback = TextOf(_fallbackLanguage, key);
  // Depends on the selected language alone, so the warning can also come when only the fallback
  // was asked for.
  if (text.empty()) {
    Log::Warning("Could not find key {} for current language {}. Falling back to {} with {}", key,
                 _selectedLanguage, _fallbackLanguage, fallback);
  }
  return fallback.empty() ? "[" + std::string(key) + "]" : fallback;
}

// Gives an empty text for an unknown key, an unknown language and an empty cell alike. The
// reference holds until the sheets are read again.
const std::string& Localization::TextOf(int language, std::string_view key) const {
  auto place = Find(key);
  bool known = language >= 0 && static_cast<size_t>(language) < _texts.size();
  return place && known ? _texts[static_cast<size_t>(language)][*place] : kNothing;
}

std::optional<size_t> Localization::Find(std::string_view key) const {
  // KeyHash and std::equal_to<> are transparent, so the view is looked up without making a string.
  auto it = _places.find(key);
  return it == _places.end() ? std::nullopt : std::optional(it->second);
}

std::string Localization::BreakWithInvisibleSpaces(std::string_view text, int maximum) {
  // The zero-width space: it takes no room but allows a line to break there.
  constexpr char32_t kGap = 0x200B;
  // Counted in code points, not bytes, so a gap cannot split a UTF-8 sequence.
  std::u32string characters = engine::CodePoints(text);
  // At least 1, as the word's length is divided by it below.
  size_t limit = static_cast<size_t>(std::max(maximum, 1));
  if (characters.size() <= limit) return std::string(text);

  std::u32string result;
  for (size_t start = 0; start <= characters.size();) {
    size_t end = std::min(characters.find_first_of(U" \u200B", start), characters.size());
    std::u32string word = characters.substr(start, end - start);
    // A gap inside a token would change its name, so a word with a brace is not cut.
    bool hasToken = word.find_first_of(U"{}") != std::u32string::npos;
    if (!hasToken) {
      if (word.size() > limit) {
        size_t count = word.size() / limit;
        size_t step = word.size() / (count + 1);
        // `i - 1` makes up for the gaps already put in. Ten characters with a limit of 4 give
        // count 2 and step 3; the gaps go in at 3 and 7 and leave pieces of 3, 3 and 4.
        for (size_t i = 1; i <= count; ++i) word.insert(i * step + i - 1, 1, kGap);
      }
      if (start > 0) word.insert(0, 1, kGap);
    }
    result += word;
    start = end + 1;
  }
  std::string out;
  for (char32_t c : result) engine::AppendCodePoint(out, c);
  return out;
}

// The number is a place in kOldLanguages: 10 gives "en", 15 "de". One outside the table gives
// "en".
std::string Localization::ConvertOldLanguage(int language) {
  bool known = language >= 0 && static_cast<size_t>(language) < kOldLanguages.size();
  return std::string(known ? kOldLanguages[static_cast<size_t>(language)].code : "en");
}

std::string Localization::ConvertOldLanguage(std::string_view englishName) {
  // The name must match exactly, upper and lower case included.
  auto it = std::ranges::find(kOldLanguages, englishName, &OldLanguage::name);
  return it == kOldLanguages.end() ? "en" : std::string(it->code);
}

// --- Languages -----------------------------------------------------------------------------------

void Localization::Prepare() {
  _languagesCodes.clear();
  for (size_t i = 0; i < _languages.size(); ++i) {
    for (const std::string& code : engine::Split(_languages[i].languageCode, ',')) {
      // Each code of a language leads to the same index: "zh,zh-Hans" makes two entries. If two
      // languages claim a code, emplace keeps the first.
      _languagesCodes.emplace(engine::Trim(code), static_cast<int>(i));
    }
  }
  // Needs the codes from above to tell language columns from parameters. The choice of a language
  // comes last, since detection asks which languages have texts.
  ReadSheets();
  ChooseFirstLanguage();
}

void Localization::ReadSheets() {
  _places.clear();
  _keys.clear();
  _parameters.clear();
  // At least one list, so that index 0 is valid even when no languages are set up.
  _texts.assign(std::max<size_t>(_languages.size(), 1), {});
  for (const LocalizationSheet* sheet :
       engine::Assets::LoadAll<LocalizationSheet>("Localization/")) {
    for (const std::vector<std::string>& row : sheet->rows) {
      // The first cell is the key, so a row may have one cell more than there are columns. A
      // shorter row is fine; its last columns are just not filled.
      if (row.empty() || row.size() > sheet->columns.size() + 1) {
        Log::Error("{}: the row of \"{}\" does not fit its columns", sheet->Path(),
                   row.empty() ? "" : row[0]);
        continue;
      }
      // A key seen before keeps its place, so several sheets can each add languages or parameters
      // to it.
      auto [place, isNew] = _places.try_emplace(row[0], _keys.size());
      if (isNew) {
        _keys.push_back(row[0]);
        // Every language's list grows with the keys, so a place is valid in all of them.
        for (auto& texts : _texts) texts.emplace_back();
      }
      for (size_t i = 1; i < row.size(); ++i) {
        // An empty cell stays without text, which lets GetText turn to the fallback language.
        if (row[i].empty()) continue;
        auto language = _languagesCodes.find(sheet->columns[i - 1]);
        if (language == _languagesCodes.end()) {
          // A column whose name is no language code is a parameter of the key.
          _parameters[place->second].emplace_back(sheet->columns[i - 1], row[i]);
          continue;
        }
        std::string& text = _texts[static_cast<size_t>(language->second)][place->second];
        // The first text read stays; a later one for the same key and language is logged and
        // dropped.
        if (!text.empty()) {
          Log::Error("{}: there is a text \"{}\" already", sheet->Path(), row[0]);
          continue;
        }
        text = row[i];
      }
    }
  }
}

void Localization::ChooseFirstLanguage() {
  engine::Preferences& preferences = engine::Platform::Current().preferences;
  // Carried over once: the old entry is deleted, as it would otherwise replace a newer choice at
  // every start.
  if (preferences.Has(kOldPreferenceKey)) {
    preferences.SetText(kPreferenceKey, ConvertOldLanguage(preferences.GetText(kOldPreferenceKey)));
    preferences.Delete(kOldPreferenceKey);
    preferences.Delete("SAVED_LANGUAGE");
  }
  // Set directly, so there is a selection even if SetSelectedLanguage turns the chosen one down.
  _selectedLanguage = _fallbackLanguage;
  auto chosen = _languagesCodes.find(preferences.GetText(kPreferenceKey));
  if (chosen == _languagesCodes.end()) {
    chosen = _languagesCodes.find(LanguageDetect::GetISODetected(*this));
  }
  // A detected language other than the fallback is stored here too, and from then on counts like a
  // choice of the player.
  if (chosen != _languagesCodes.end()) SetSelectedLanguage(chosen->second);
  // SetSelectedLanguage returns early if the choice equals the fallback; without this call the
  // labels and the font materials would not be set then.
  UseLanguage(_selectedLanguage);
}

void Localization::UseLanguage(int index) {
  _selectedLanguage = index;
  // Without languages there is neither code nor font to set. A negative index turns into a huge
  // number in the cast and ends here too.
  if (static_cast<size_t>(index) >= _languages.size()) return;
  const LanguageDefinition& language = _languages[static_cast<size_t>(index)];
  engine::Label::SetLanguage(language.FirstCode());
  _currentFontMaterial = engine::Assets::Load<FontMaterialPack>(language.fontMaterials);
}

void Localization::SelectLanguage(std::string_view code) {
  auto it = _languagesCodes.find(code);
  if (it == _languagesCodes.end()) return;
  SetSelectedLanguage(it->second);
  // Comes even if the language stayed the same, whereas Localize is invoked only on a real change.
  OnLanguageChanged().Invoke();
}

void Localization::SelectLanguage(int index) {
  // With an empty list of supported languages every index passes here; one out of range is then
  // refused by SetSelectedLanguage and the selection stays.
  SetSelectedLanguage(IsLanguageSupported(index) ? index : _fallbackLanguage);
}

void Localization::SetSelectedLanguage(int index) {
  if (_languages.empty()) {
    Log::Warning("Lexora is not configurated.");
    return;
  }
  // The range is checked as well, because an empty supported list accepts any number.
  if (!IsLanguageSupported(index) || index < 0 || static_cast<size_t>(index) >= _languages.size()) {
    Log::Warning("{} is not a supported language.", index);
    return;
  }
  if (index == _selectedLanguage) return;
  // Must come before the rest: SelectedLanguageCode and the listeners of Localize read the new
  // selection.
  UseLanguage(index);
  engine::Preferences& preferences = engine::Platform::Current().preferences;
  preferences.SetText(kPreferenceKey, SelectedLanguageCode());
  preferences.Flush();
  Localize.Invoke();
}

std::string Localization::SelectedLanguageCode() const {
  if (_languages.empty()) return "";
  return _languages[static_cast<size_t>(_selectedLanguage)].FirstCode();
}

// The reverse of the dropdown's choice: with supported languages 0, 3 and 5, selected language 3
// gives 1. If the list is empty or lacks the language, its own index is returned.
int Localization::SelectedLanguageIndex() const {
  auto it = std::ranges::find(_supportedLanguages, _selectedLanguage);
  return it == _supportedLanguages.end() ? _selectedLanguage
                                         : static_cast<int>(it - _supportedLanguages.begin());
}

LanguageDirection Localization::SelectedLanguageDirection() const {
  return GetLanguageDirection(_selectedLanguage);
}

LanguageDirection Localization::GetLanguageDirection(int index) const {
  bool known = index >= 0 && static_cast<size_t>(index) < _languages.size();
  // Only the exact text "rtl" counts; anything else, and an unknown index, reads left to right.
  return known && _languages[static_cast<size_t>(index)].languageDirection == "rtl"
             ? LanguageDirection::RightToLeft
             : LanguageDirection::LeftToRight;
}

bool Localization::IsLanguageSupported(int index) const {
  return _supportedLanguages.empty() || std::ranges::count(_supportedLanguages, index) > 0;
}

int Localization::GetLanguageIndex(std::string_view code) const {
  auto it = _languagesCodes.find(code);
  // An unknown code looks just like the fallback language to the caller.
  return it == _languagesCodes.end() ? _fallbackLanguage : it->second;
}

bool Localization::HasTexts(int index) const {
  // The texts themselves are checked, since each list has an entry for every key, empty or not.
  return index >= 0 && static_cast<size_t>(index) < _texts.size() &&
         std::ranges::any_of(
             _texts[static_cast<size_t>(index)],
             [](const std::string& text) { return !text.empty(); });
}

// Its order is that of the names in the dropdown, and SelectedLanguageIndex counts the same way;
// the two must stay in step.
std::vector<int> Localization::Offered() const {
  if (!_supportedLanguages.empty()) return _supportedLanguages;
  std::vector<int> all(_languages.size());
  std::iota(all.begin(), all.end(), 0);
  return all;
}

std::vector<std::string> Localization::EnglishLanguageNames() const {
  std::vector<std::string> names;
  // The supported languages must be valid places in _languages; they are not checked here.
  for (int i : Offered()) names.push_back(_languages[static_cast<size_t>(i)].languageEnName);
  return names;
}

std::vector<std::string> Localization::LocalizedLanguageNames() const {
  std::vector<std::string> names;
  for (int i : Offered()) names.push_back(_languages[static_cast<size_t>(i)].languageOrig);
  return names;
}

std::vector<std::string> Localization::LanguageCodes() const {
  std::vector<std::string> codes;
  // The whole authored entry: "zh,zh-Hans" stays one item, unlike in SelectedLanguageCode.
  for (int i : Offered()) codes.push_back(_languages[static_cast<size_t>(i)].languageCode);
  return codes;
}

void Localization::AddOnLocalizeEvent(ILocalize* listener) {
  // Removed first, so that a listener added twice is still called once for each change.
  Localize.Remove(listener, &ILocalize::OnLocalize);
  Localize.Add(listener, &ILocalize::OnLocalize);
  // Called directly and not through the event, so the other listeners are not told again.
  listener->OnLocalize();
}

void Localization::RemoveOnLocalizeEvent(ILocalize* listener) {
  Localize.Remove(listener, &ILocalize::OnLocalize);
}

}  // namespace framework
