/*
 * Checks the lookup of texts by key, the filling of their tokens, the choice of language and the
 * labels that follow it. Most tests use a small sheet written by the fixture, so each fallback and
 * each malformed token has a known result. The last two load the texts and templates that come
 * with the game and look for gaps. The selected language is kept in the preferences, which is why
 * some tests start the game again.
 */
#include "framework/texts/Localization.h"

#include <filesystem>
#include <set>

#include "engine/core/AssetStore.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Log.h"
#include "engine/ui/Dropdown.h"
#include "framework/AuthoredGame.h"
#include "framework/save/SaveManager.h"
#include "framework/texts/LanguageDropdown.h"
#include "framework/texts/LocalizedText.h"

namespace framework {
namespace {

using engine::LogLevel;

class SmallLocalization : public AuthoredGame {
 protected:
  SmallLocalization() {
    Author("Localization", R"json({"$type": "Localization", "languages": [
        {"languageCode": "en"}, {"languageCode": "de,de-AT"},
        {"languageCode": "ar", "languageDirection": "rtl"}]})json");
    // The cells after a key follow the order of the columns, and a row may end early, which leaves
    // the rest without text. POSE is no language, so its cells are read as commands.
    Author("Localization/Texts", R"json({"$type": "LocalizationSheet",
        "columns": ["en", "de", "ar", "POSE"], "rows": [
        ["HELLO", "Hello", "Hallo", "", "wave"],
        ["ONLY_EN", "English only"],
        ["ONE", "1 {$1}"], ["TWO", "{$1} and {$2}"],
        ["NESTED", "<{%HELLO}>", "({%HELLO})"],
        ["LOOP", "x{%LOOP}"],
        ["GLOBAL", "{$inn}, {$nobody}"],
        ["PATTERN", "{0} of {1:0.0}"]]})json");
  }
  Localization& Texts() { return *Localization::Instance(); }
};

TEST_F(SmallLocalization, FindsTextsAndFallsBack) {
  EXPECT_EQ(Localization::Get("HELLO"), "Hello");
  EXPECT_EQ(Localization::Get("NO_SUCH"), "[NO_SUCH]");
  EXPECT_EQ(Localization::GetCommand("HELLO", "POSE"), "wave");
  EXPECT_FALSE(Localization::GetCommand("ONLY_EN", "POSE"));
  EXPECT_THAT(Localization::GetParameters("HELLO"),
              testing::ElementsAre(testing::Pair("POSE", "wave")));
  // The second placeholder carries a number format with one decimal, so 3.14159 becomes 3.1.
  EXPECT_EQ(Localization::GetFormat("PATTERN", 2, 3.14159), "2 of 3.1");

  Texts().SelectLanguage("de");
  engine::LogCapture log;
  EXPECT_EQ(Localization::Get("HELLO"), "Hallo");
  // The last argument asks for the English text while German is selected. That is no missing text,
  // so no warning may follow.
  EXPECT_EQ(Localization::Get("HELLO", {}, true), "Hello");
  EXPECT_TRUE(log.Texts(LogLevel::Warning).empty());
  EXPECT_EQ(Localization::Get("ONLY_EN"), "English only");
  EXPECT_TRUE(log.Has(LogLevel::Warning, "ONLY_EN"));
}

TEST_F(SmallLocalization, FillsTokens) {
  EXPECT_EQ(Localization::Get("ONE", {"room"}), "1 room");
  // With no arguments at all the token stays as written. Once some are given, a missing one shows
  // up as [$2].
  EXPECT_EQ(Localization::Get("ONE"), "1 {$1}");
  EXPECT_EQ(Localization::Get("TWO", {"a"}), "a and [$2]");
  EXPECT_EQ(Localization::Get("NESTED"), "<Hello>");
  // Arguments are searched for tokens too, so a text may be passed by its key.
  EXPECT_EQ(Localization::Get("ONE", {"{%HELLO}"}), "1 Hello");
  SaveManager::SetGlobalVar("inn", "Burrow");
  EXPECT_EQ(Localization::Get("GLOBAL"), "Burrow, [$nobody]");
  // What is not a well-formed token passes through unchanged, even though an argument is at hand.
  EXPECT_EQ(Localization::SubstituteVariables("{} {$} {%a b} {$1x} {$a:b:c}", {"v"}),
            "{} {$} {%a b} {$1x} {$a:b:c}");
}

TEST_F(SmallLocalization, EndsWithTextsThatNameThemselves) {
  EXPECT_TRUE(Localization::Get("LOOP").starts_with("xxx"));
  // Each round of filling multiplies the tokens by eight, and eight rounds would make more than 16
  // million of them. The size must be bounded as well as the depth.
  EXPECT_LT(Localization::Get("ONE", {"{$1}{$1}{$1}{$1}{$1}{$1}{$1}{$1}"}).size(), 10'000'000u);
}

TEST_F(SmallLocalization, RemembersTheChosenLanguage) {
  int changes = 0;
  Localization::OnLanguageChanged().Add(nullptr, [&] { ++changes; });
  // An unknown code is ignored, and nobody is told of a change.
  Texts().SelectLanguage("xx");
  EXPECT_EQ(changes, 0);
  Texts().SelectLanguage("de-AT");
  Texts().SelectLanguage("de");
  // Both codes belong to the same language, yet each choice is announced.
  EXPECT_EQ(changes, 2);
  StartAgain();
  EXPECT_EQ(Texts().SelectedLanguageCode(), "de");

  // A language name under this key is taken over once: it wins over the remembered German, and the
  // key is then removed.
  platform->preferences.SetText("currentLanguage", "English");
  StartAgain();
  EXPECT_EQ(Texts().SelectedLanguageCode(), "en");
  EXPECT_FALSE(platform->preferences.Has("currentLanguage"));
}

TEST_F(SmallLocalization, LabelsFollowTheLanguage) {
  auto* object = new engine::SceneObject("Label");
  auto* label = object->Add<engine::Label>();
  label->align = engine::TextPlace::FromCode(260);
  auto* text = object->Add<LocalizedGlyphtextUGUI>();
  text->customTextEffects = {"wave", "shake"};
  text->SetKey("HELLO");
  // The effects wrap the text in their order, so the last one ends up outermost.
  EXPECT_EQ(label->Text(), "<shake><wave>Hello</wave></shake>");
  EXPECT_EQ(label->align.horizontal, engine::TextAlign::kLeft);
  Texts().SelectLanguage("ar");
  EXPECT_EQ(label->align.horizontal, engine::TextAlign::kRight);
  // An inactive label has to follow as well, or it would show the old language when it comes back.
  object->SetActive(false);
  Texts().SelectLanguage("de");
  EXPECT_EQ(label->Text(), "<shake><wave>Hallo</wave></shake>");
  engine::Destroy(object);
  Frame();
  // The label is gone by now. If it were still listening, this change would reach a destroyed
  // object.
  Texts().SelectLanguage("en");
}

TEST_F(SmallLocalization, IsChosenInAListOfTheSupportedLanguages) {
  // Replaces the fixture's asset before anything has read it. The list keeps the order of
  // supportedLanguages, so Arabic comes first, and English is not offered.
  Author("Localization",
         R"json({"$type": "Localization", "supportedLanguages": [2, 1], "fallbackLanguage": 1,
      "languages": [{"languageCode": "en"}, {"languageCode": "de", "languageEnName": "German"},
                    {"languageCode": "ar", "languageEnName": "Arabic"}]})json");
  auto* object = new engine::SceneObject("List");
  auto* list = object->Add<engine::Dropdown>();
  object->Add<LanguageDropdown>();
  Frame();
  EXPECT_EQ(list->Options(), (std::vector<std::string>{"Arabic", "German"}));
  EXPECT_EQ(list->Value(), 1);
  list->SetValue(0);
  EXPECT_EQ(Texts().SelectedLanguageCode(), "ar");
  // The link works both ways: the list also follows a language chosen elsewhere.
  Texts().SelectLanguage("de");
  EXPECT_EQ(list->Value(), 1);
}

TEST_F(SmallLocalization, BreaksLongWords) {
  EXPECT_EQ(Localization::BreakWithInvisibleSpaces("short", 5), "short");
  // Only words longer than the limit are broken: the six letters get a break after the third,
  // while "short" with a limit of 5 stays whole.
  EXPECT_EQ(Localization::BreakWithInvisibleSpaces("abcdef {x} yz", 4), "abc\u200Bdef{x}\u200Byz");
}

// Everything that comes with the game.
class AuthoredTexts : public engine::TestGame {};

TEST_F(AuthoredTexts, AreCompleteInFourLanguages) {
  // Listens before the texts are first asked for, so that errors from loading them are caught too.
  engine::LogCapture log;
  Localization* texts = Localization::Instance();
  ASSERT_TRUE(texts);
  // The message is evaluated only when the check fails, so the first element exists whenever it is
  // read.
  EXPECT_TRUE(log.Texts(LogLevel::Error).empty()) << log.Texts(LogLevel::Error)[0];
  for (const std::string code : {"en", "es", "de", "ja"}) {
    int language = texts->GetLanguageIndex(code);
    for (const std::string& key : Localization::GetKeys()) {
      // Asked of the language directly, because Get falls back to another language and would hide
      // the gap.
      const std::string& text = texts->TextOf(language, key);
      EXPECT_FALSE(text.empty()) << key << " lacks its text in " << code;
      EXPECT_TRUE(FindMissingChars(text, code).empty()) << key << " cannot be drawn in " << code;
    }
  }
}

TEST_F(AuthoredTexts, ExistForEveryLabel) {
  for (const std::string& path : run->assets->TemplatePaths()) {
    auto* root = engine::Assets::Load<engine::SceneObject>(path);
    ASSERT_TRUE(root) << path;
    for (auto* text : root->GetAllInChildren<LocalizedTextComponent>(true)) {
      // An empty key is allowed, for labels whose text does not come from the sheet by a fixed
      // key.
      EXPECT_TRUE(text->Key().empty() || Localization::KeyExist(text->Key()))
          << path << ": " << text->Owner()->Name() << " wants the unknown text " << text->Key();
    }
  }
}

}  // namespace
}  // namespace framework
