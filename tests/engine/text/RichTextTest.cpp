/*
 * Parses marked-up strings and checks what RichText makes of them: plain characters, style spans,
 * effects, sprites and links. Ranges count characters after the tags are gone, so the expected
 * indices never match offsets in the source.
 */
#include "engine/text/RichText.h"

#include <gtest/gtest.h>

#include "engine/ui/LetterEffects.h"

namespace engine {
namespace {

std::string Plain(std::string_view source) {
  RichText text;
  text.Parse(source);
  std::string plain;
  // Replaces each non-ASCII character by one question mark, so the cases with broken UTF-8 show
  // how many characters were made of the bytes.
  for (char32_t c : text.characters) plain += c < 0x80 ? static_cast<char>(c) : '?';
  return plain;
}

TEST(RichText, KeepsWhatIsNoTagAndDropsStrayClosingTags) {
  const std::pair<std::string_view, std::string_view> kCases[] = {
      {"<b>a</b>", "a"},
      {"a<br>b", "a\nb"},
      {"1 < 2 > 0", "1 < 2 > 0"},
      {"<wow>a</wow>", "<wow>a</wow>"},
      {"<color=nocolor>a", "<color=nocolor>a"},
      {"<color=#12345>a", "<color=#12345>a"},
      {"<size=nan>a", "<size=nan>a"},
      {"</b></color></wave></link>a", "a"},
      {"<<b>a", "<a"},
      {"<b", "<b"},
      {"\xff\xc0\x80\xed\xa0\x80z", "??????z"},
      {"\xe4\xbd", "??"},
  };
  for (auto [source, plain] : kCases) EXPECT_EQ(Plain(source), plain) << source;
}

TEST(RichText, NestsStyles) {
  RichText text;
  // The color closes while the size opened inside it is still open, so tags need not nest: e loses
  // the color but stays bold.
  text.Parse("a<b>b<color=#ff000080>c<size=50%>d</color>e</b>f", 24);
  ASSERT_EQ(text.spans.size(), 6u);
  EXPECT_TRUE(text.spans[2].bold);
  EXPECT_EQ(text.spans[2].color, (Color{1, 0, 0, 128 / 255.0f}));
  EXPECT_EQ(text.spans[3].scale, 0.5f);
  EXPECT_FALSE(text.spans[4].color);
  EXPECT_TRUE(text.spans[4].bold);
  EXPECT_FALSE(text.spans[5].bold);
  EXPECT_EQ(text.spans[5].first, 5u);
}

TEST(RichText, EveryEffectChangesItsLetters) {
  for (const char* tag : {"pend", "dangle", "fade", "rainb", "rot", "bounce", "slide", "swing",
                          "wave", "incr", "shake", "wiggle"}) {
    RichText text;
    text.Parse("<" + std::string(tag) + ">x");
    ASSERT_EQ(text.effects.size(), 1u) << tag;
    LetterLook look;
    ApplyLetterEffect(text.effects[0].name, 0, 0.3, look);
    EXPECT_TRUE(look.color || look.turn != 0 || look.scale != 1 || look.alpha != 1 ||
                look.offset.x != 0 || look.offset.y != 0)
        << tag;
  }
}

TEST(RichText, ReportsEffectsLinksAndPictures) {
  RichText text;
  text.Parse(
      "<wave a=2>x<shake>y</wave>z<sprite name=\"ui/coin\" width=1.5> <link=\"shop\">go</link>");
  ASSERT_EQ(text.effects.size(), 2u);
  EXPECT_EQ(text.effects[0].parameters, "a=2");
  EXPECT_EQ(text.effects[0].count, 2u);
  EXPECT_EQ(text.effects[1].first, 1u);
  // The shake is never closed and runs to the end: y, z, the sprite, the space, g and o. A sprite
  // therefore takes up one character.
  EXPECT_EQ(text.effects[1].count, 6u);
  ASSERT_EQ(text.sprites.size(), 1u);
  EXPECT_EQ(text.sprites[0].name, "ui/coin");
  EXPECT_EQ(text.sprites[0].width, 1.5f);
  ASSERT_EQ(text.links.size(), 1u);
  EXPECT_EQ(text.links[0].name, "shop");
  EXPECT_EQ(text.links[0].first, 5u);
  EXPECT_EQ(text.links[0].count, 2u);
}

}  // namespace
}  // namespace engine
