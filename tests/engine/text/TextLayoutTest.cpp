/*
 * Lays out text with the game's real fonts and checks line breaks, alignment, overflow, automatic
 * size, carets, links and the glyph atlas. Most tests set the style, call Lay, which sets the text
 * and then arranges it in a box, and read the lines and glyphs back. Characters are counted
 * without tags, and SourceOffset leads back to bytes of the marked-up source. The layouts draw
 * their glyphs from one atlas owned by the font library, so they can push out each other's unused
 * glyphs.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "engine/platform/AssetPaths.h"
#include "engine/platform/Utf8.h"
#include "engine/text/Font.h"
#include "engine/text/FontLibrary.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

// Encodes three-byte characters only, U+0800 to U+FFFF; 0x4E00 becomes E4 B8 80.
std::string Utf8(char32_t c) {
  return {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 63)),
          static_cast<char>(0x80 | (c & 63))};
}

class TextLayoutTest : public testing::Test {
 protected:
  TextLayoutTest() { style.font = &fonts.ForLanguage(""); }

  void Lay(std::string_view text, Vec2 box) {
    layout.SetText(text, style);
    layout.Arrange(box);
  }

  std::string LineText(std::string_view source, const TextLine& line) {
    size_t first = layout.SourceOffset(line.first);
    return std::string(source.substr(first, layout.SourceOffset(line.first + line.count) - first));
  }

  // Declared before the style and layout so that it is destroyed after them, as the style points
  // to one of its fonts.
  FontLibrary fonts{AuthoredAssetsDir() / "fonts/fonts.json", BuiltAssetsDir() / "fonts"};
  TextStyle style;
  TextLayout layout;
};

TEST_F(TextLayoutTest, EveryLanguageHasEveryScript) {
  for (const char* language : {"", "en", "ru", "th", "ja", "ko", "zh", "zh-CN", "zh-TW"}) {
    for (char32_t c : std::u32string_view(U"aéßŁếЖяёกู้字鼠骨るカ한글、…№0")) {
      EXPECT_TRUE(fonts.ForLanguage(language).HasGlyph(c))
          << language << " " << std::hex << static_cast<uint32_t>(c);
    }
  }
  EXPECT_NE(&fonts.ForLanguage("zh-TW"), &fonts.ForLanguage("zh-CN"));
  EXPECT_EQ(&fonts.ForLanguage("zh-CN"), &fonts.ForLanguage("zh"));
}

TEST_F(TextLayoutTest, EveryTextOfTheGameCanBeWritten) {
  std::set<char32_t> written;
  for (const auto& sheet :
       std::filesystem::directory_iterator(AuthoredAssetsDir() / "data/Localization")) {
    if (!sheet.is_regular_file()) continue;
    std::ifstream file(sheet.path());
    std::string text{std::istreambuf_iterator<char>(file), {}};
    for (char32_t c : CodePoints(text)) written.insert(c);
  }
  for (char32_t c : written) {
    // Control characters such as line breaks need no glyph.
    EXPECT_TRUE(c < U' ' || fonts.ForLanguage("ja").HasGlyph(c)) << std::hex << uint32_t(c);
  }
}

TEST_F(TextLayoutTest, BreaksLinesByTheRulesOfTheLanguage) {
  struct Case {
    const char* language;
    std::string_view text;
    float ems;
    std::vector<std::string> lines;
  };
  // Spaces and line breaks belong to the line they end, and a final break opens an empty line. In
  // the Chinese case four characters would fit, but the full stop may not begin a line, so the
  // character before it moves down too.
  const Case kCases[] = {
      {"en", "Two hamsters", 6, {"Two ", "hamsters"}},
      {"en", "Unbreakable", 3, {"Unbre", "akabl", "e"}},
      {"en", "a\n\nb\n", 9, {"a\n", "\n", "b\n", ""}},
      {"zh", "仓鼠来了。好", 4, {"仓鼠来", "了。好"}},
      {"ja", "宿をクラウドに", 6, {"宿を", "クラウドに"}},
      {"ko", "방이 준비되었어요", 6, {"방이 ", "준비되었어요"}},
      {"th", "ห้องพร้อม", 3, {"ห้อง", "พร้อม"}},
  };
  for (const Case& c : kCases) {
    style.font = &fonts.ForLanguage(c.language);
    Lay(c.text, {c.ems * style.size, 500});
    std::vector<std::string> lines;
    for (const TextLine& line : layout.Lines()) lines.push_back(LineText(c.text, line));
    EXPECT_EQ(lines, c.lines) << c.text;
  }
}

TEST_F(TextLayoutTest, PreferredSizeIsEnough) {
  std::string_view text = "Room <b>12</b> is ready,\nplease come in";
  layout.SetText(text, style);
  Vec2 wanted = layout.PreferredSize();
  // The measured size has to be enough when handed back as the box, without rounding forcing
  // another break.
  layout.Arrange(wanted);
  EXPECT_EQ(layout.Lines().size(), 2u);
  EXPECT_FALSE(layout.Overflows());
  EXPECT_GT(layout.PreferredSize(100).y, wanted.y);
}

TEST_F(TextLayoutTest, AlignsWithinTheBox) {
  style.align = TextAlign::kRight;
  style.verticalAlign = TextVerticalAlign::kBottom;
  Lay("one", {300, 200});
  const TextLine& line = layout.Lines()[0];
  EXPECT_NEAR(line.x + line.width, 300, 0.01);
  // Heights count upwards, so text at the bottom of the box has its lowest edge at 0.
  EXPECT_NEAR(line.baseline - line.descent, 0, 0.01);
}

TEST_F(TextLayoutTest, EllipsisStaysInsideTheBox) {
  style.overflow = TextOverflow::kEllipsis;
  for (bool wrap : {true, false}) {
    style.wrap = wrap;
    Lay("Guests arrive by boat and queue for a room", {150, 62});
    EXPECT_TRUE(layout.Overflows());
    const TextLine& last = layout.Lines().back();
    EXPECT_EQ(layout.Lines().size(), wrap ? 2u : 1u);
    EXPECT_TRUE(last.ellipsis);
    EXPECT_LE(last.width, 150.1f);
    // The ellipsis stands in for the first character left out, so it carries the index just after
    // the last one kept.
    EXPECT_EQ(layout.Glyphs().back().character, last.first + last.count);
  }
  Lay("Guests", {1, 1});
  EXPECT_EQ(layout.Lines()[0].count, 0u);
}

TEST_F(TextLayoutTest, AutoSizeFillsTheBoxWithoutSplittingWords) {
  style.autoSize = true;
  style.minSize = 10;
  style.maxSize = 80;
  Lay("Congratulations, innkeeper", {200, 100});
  EXPECT_FALSE(layout.Overflows());
  EXPECT_EQ(layout.Lines().size(), 2u);
  // The line has to use most of the 200 available, or a needlessly small size would pass as well.
  EXPECT_GT(layout.Lines()[0].width, 180);
  Lay("A", {200, 200});
  EXPECT_EQ(layout.FontSize(), 80);
}

TEST_F(TextLayoutTest, TypewriterCountsCharactersWithoutTags) {
  Lay("<b>ab</b> <u>c</u>", {300, 50});
  EXPECT_EQ(layout.CharacterCount(), 4u);
  EXPECT_EQ(layout.GlyphCount(0), 0u);
  EXPECT_EQ(layout.GlyphCount(2), 2u);
  // The space counts as a character but draws no glyph, so the third character adds nothing.
  EXPECT_EQ(layout.GlyphCount(3), 2u);
  EXPECT_EQ(layout.GlyphCount(4), 4u) << "the underline belongs to its character";
}

TEST_F(TextLayoutTest, FindsLinksAndCarets) {
  Lay("See <link=terms>the terms</link> now", {500, 40});
  EXPECT_EQ(layout.HitLink(layout.CaretRect(6).Center()), 0);
  EXPECT_EQ(layout.HitLink(layout.CaretRect(2).Center()), -1);
  EXPECT_EQ(layout.HitLink({layout.CaretRect(6).x, 200}), -1);
  // The upper bound is included, because there is also a caret after the last character.
  for (uint32_t i = 0; i <= layout.CharacterCount(); ++i) {
    EXPECT_EQ(layout.CaretAt(layout.CaretRect(i).Center()), i);
  }
  EXPECT_EQ(layout.SourceOffset(4), std::string_view("See <link=terms>").size());

  Lay("", {500, 40});
  EXPECT_GT(layout.CaretRect(0).height, 0);
  EXPECT_EQ(layout.CaretAt({3, 3}), 0u);
}

TEST_F(TextLayoutTest, ShownGlyphsSurviveAFullAtlas) {
  style.font = &fonts.ForLanguage("zh");
  GlyphAtlas& atlas = fonts.Atlas();
  Lay("仓鼠", {300, 50});
  TextLayout hidden = layout;
  Rect uv = layout.Glyphs()[0].uv;

  TextLayout other;
  char32_t next = 0x4E00;
  // The counter runs on between calls, so every call asks for 50 characters that have not been
  // used before.
  auto showOthers = [&] {
    std::string text;
    for (int count = 0; count < 50; ++next) {
      if (!style.font->HasGlyph(next)) continue;
      text += Utf8(next);
      ++count;
    }
    other.SetText(text, style);
    other.Arrange({300, 500});
  };
  for (int i = 0; i < 22; ++i) {
    atlas.TakeChanges();
    // Refreshing each round keeps these glyphs in use while 1,100 others pass through the atlas;
    // false means that none of them had to move.
    EXPECT_FALSE(layout.Refresh());
    showOthers();
  }
  EXPECT_EQ(layout.Glyphs()[0].uv, uv);

  // What was not shown lost its place and gets a new one.
  layout.SetText("旅馆", style);
  layout.Arrange({300, 50});
  for (int i = 0; i < 22; ++i) {
    atlas.TakeChanges();
    showOthers();
  }
  // The copy was not refreshed during the rounds, and layout has since turned to other text, so
  // its glyphs were pushed out. The first call places them anew and the second finds nothing left
  // to do.
  EXPECT_TRUE(hidden.Refresh());
  EXPECT_FALSE(hidden.Refresh());
}

TEST_F(TextLayoutTest, SurvivesHostileText) {
  std::string text;
  // Piles up 20,000 rounds of unclosed tags, each with an absurd size, a lone combining accent and
  // a cut-off UTF-8 sequence.
  for (int i = 0; i < 20000; ++i) text += "<b><wave><size=999999><color=red><link=x>\xCC\x81\xF0<";
  Lay(text, {0, 0});
  Lay(std::string(20000, '<'), {-5, -5});
  style.autoSize = true;
  Lay(std::string(20000, 'x'), {0, 0});
  // Nothing fits into an empty box, so the search for a size has to end at the minimum.
  EXPECT_EQ(layout.FontSize(), style.minSize);
}

}  // namespace
}  // namespace engine
