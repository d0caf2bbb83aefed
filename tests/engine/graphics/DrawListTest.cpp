/*
 * Counts the batches a `DrawList` forms, which needs no window or renderer. Up to eight textures
 * share a batch, together with different shades and the alpha and additive blends. A new view, a
 * ninth texture or the multiply blend starts another one.
 */
#include "engine/graphics/DrawList.h"

#include <gtest/gtest.h>

#include "engine/graphics/Shapes.h"

namespace engine {
namespace {

std::vector<std::shared_ptr<Texture>> MakeTextures(int count) {
  std::vector<std::shared_ptr<Texture>> textures;
  for (int i = 0; i < count; ++i) {
    textures.push_back(std::make_shared<Texture>(64, 64, TextureFormat::Rgba8));
  }
  return textures;
}

TEST(DrawList, AFullInnTakesFewDrawCalls) {
  auto pages = MakeTextures(7);
  auto glyphs = std::make_shared<Texture>(64, 64, TextureFormat::Alpha8);
  DrawList list;
  // Two views make two batches, the least possible here. Within the first, five textures and both
  // blends alternate among 2000 sprites.
  list.BeginView({});
  for (int i = 0; i < 2000; ++i) {
    SpriteFrame frame = WholeTexture(pages[size_t(i) % 5]);
    DrawSprite(list, frame, {}, {.blend = i % 50 ? Blend::Alpha : Blend::Additive}, i % 2);
  }
  list.BeginView({});
  for (int i = 0; i < 300; ++i) {
    // The second view mixes two pages, a glyph texture with another shade, and discs that bring no
    // texture of their own.
    SpriteFrame panel = WholeTexture(pages[5 + size_t(i) % 2]);
    panel.border = {8, 8, 8, 8};
    DrawSpriteIn(list, panel, {0, 0, 200, 80}, {}, {}, SpriteFit::Sliced);
    DrawSprite(list, WholeTexture(glyphs), {}, {.shade = Shade::Distance});
    DrawDisc(list, {}, 5, {}, {});
  }
  EXPECT_EQ(list.Batches().size(), 2u);
}

TEST(DrawList, SplitsOnlyWhereTheStateReallyDiffers) {
  auto textures = MakeTextures(9);
  DrawList list;
  // The list gets a bare pointer, so `textures` has to stay alive while quads are added.
  auto quad = [&](size_t texture, Blend blend = Blend::Alpha) {
    list.AddQuad(textures[texture].get(), {}, {}, {.blend = blend});
  };
  list.BeginView({});
  for (size_t i = 0; i < 8; ++i) quad(i);
  EXPECT_EQ(list.Batches().size(), 1u);
  quad(8);
  EXPECT_EQ(list.Batches().size(), 2u);
  // A clip that is taken back before anything is drawn leaves no split.
  list.PushClip({0, 0, 10, 10});
  list.PopClip();
  quad(8);
  EXPECT_EQ(list.Batches().size(), 2u);
  // Returning to alpha can't rejoin the earlier batch, as that would change the drawing order: two
  // more batches, four in all.
  quad(8, Blend::Multiply);
  quad(8);
  EXPECT_EQ(list.Batches().size(), 4u);
}

}  // namespace
}  // namespace engine
