/*
 * Draws into an offscreen window or a `RenderTarget`, reads the pixels back and compares single
 * points. A test fills `list`, beginning with a view, and calls `Draw`, which renders it and
 * stores the screen in `picture` for `At`. Points count from the lower left while images keep
 * their top row first; `PixelOf` converts between the two. Later tests cover atlas pages and
 * compressed textures, which load when needed and are put away after long disuse.
 */
#include "engine/graphics/Renderer.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstring>
#include <fstream>
#include <latch>

#include "atlas/Atlas.h"
#include "atlas/Etc2.h"
#include "engine/graphics/Atlas.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Shapes.h"
#include "engine/platform/TempFolder.h"
#include "engine/platform/Window.h"

namespace engine {
namespace {

// The bytes in memory are red, green, blue, alpha, so on a little-endian machine alpha is the
// highest byte of the number.
constexpr uint32_t kRed = 0xff0000ff, kGreen = 0xff00ff00, kBlue = 0xffff0000, kBlack = 0xff000000;

/// A screen of 40 x 40 points, counted from the lower left, black at first.
class RendererTest : public testing::Test {
 protected:
  RendererTest() { renderer.SetScreenSize(window.Width(), window.Height()); }

  View Screen(RenderTarget* target = nullptr) {
    // One unit is one point of the screen, so rectangles in the tests can be read as pixel ranges.
    // Without a target the view goes to the screen.
    return {Mat4::Ortho(0, 40, 0, 40, -1, 1), {}, target, Color{0, 0, 0, 1}};
  }
  void FillRect(Rect rect, uint32_t color, Blend blend = Blend::Alpha) {
    DrawRect(list, rect, {}, {.color = color, .blend = blend});
  }
  // Doesn't clear `list`: a second call draws everything again along with what was added since.
  void Draw() {
    renderer.Draw(list);
    picture = renderer.ReadScreen();
  }
  uint32_t At(int x, int y) const { return PixelOf(picture, x, y); }
  static uint32_t PixelOf(const Image& image, int x, int y) {
    // Turns y around, as row 0 of the image is the top one.
    const uint8_t* p = image.At(x, image.height - 1 - y);
    // Alpha is widened before the shift, because a value of 128 or more shifted by 24 would not
    // fit an `int`.
    return uint32_t(p[0] | p[1] << 8 | p[2] << 16) | uint32_t(p[3]) << 24;
  }

  // Declared before `renderer`, so the window exists when the renderer is built and outlives it.
  Window window{{.title = "test", .width = 40, .height = 40, .offscreen = true}};
  Renderer renderer;
  DrawList list;
  Image picture;
};

/// Red over green, each one pixel high and wide, with a blue pixel at the lower right.
Image Corners() {
  Image image(2, 2);
  const uint32_t colors[] = {kRed, kRed, kGreen, kBlue};
  for (int i = 0; i < 4; ++i) std::memcpy(&image.pixels[size_t(i) * 4], &colors[i], 4);
  return image;
}

TEST_F(RendererTest, PicturesStandUprightOnScreenAndThroughATarget) {
  // Without smoothing the four pixels keep hard edges when stretched to 20 points each.
  auto texture = std::make_shared<Texture>(Corners(), TextureOptions{.smooth = false});
  RenderTarget target(40, 40);
  list.BeginView(Screen(&target));
  // Cuts off the top 10 rows, which is why y = 35 stays black while y = 25 is red. A flip on
  // either path would show.
  list.PushClip({0, 0, 40, 30});
  DrawSpriteIn(list, WholeTexture(texture), {0, 0, 40, 40}, {});
  list.BeginView(Screen());
  DrawSpriteIn(list, WholeTexture(target.Color()), {0, 0, 40, 40}, {});
  Draw();
  Image read = renderer.Read(target);
  // The target itself and the screen it was drawn to have to agree.
  for (const Image& image : {picture, read}) {
    EXPECT_EQ(PixelOf(image, 5, 5), kGreen);
    EXPECT_EQ(PixelOf(image, 35, 5), kBlue);
    EXPECT_EQ(PixelOf(image, 5, 25), kRed);
    EXPECT_EQ(PixelOf(image, 5, 35), kBlack);
  }
  // The rectangle counts from the lower left too. Its columns 18 to 21 straddle the edge at 20, so
  // column 0 is green and column 3 blue.
  Image part = renderer.ReadScreen({18, 0, 4, 25});
  EXPECT_EQ(PixelOf(part, 0, 0), kGreen);
  EXPECT_EQ(PixelOf(part, 3, 0), kBlue);
  EXPECT_EQ(PixelOf(part, 3, 24), kRed);
}

TEST_F(RendererTest, BlendsMixInOneCall) {
  list.BeginView(Screen());
  FillRect({0, 0, 40, 40}, 0xff804020);
  FillRect({0, 0, 10, 40}, 0x80ffffff);
  FillRect({10, 0, 10, 40}, 0xff101010, Blend::Additive);
  // Base, alpha and additive fit into one call. Multiply is added after the count, as it needs
  // another.
  renderer.Draw(list);
  EXPECT_EQ(renderer.FrameStats().drawCalls, 1);
  FillRect({20, 0, 10, 40}, 0xff0000ff, Blend::Multiply);
  Draw();
  // White at about half strength over red 0x20: 32 + 223 * 128 / 255 is about 144, or 0x90.
  // Rounding may differ by one.
  EXPECT_NEAR(int(At(5, 5) & 255), 0x90, 1);
  // Adding 0x10 to every channel turns 80 40 20 into 90 50 30.
  EXPECT_EQ(At(15, 5), 0xff905030);
  // Multiplying with pure red keeps the red 0x20 and wipes out the other two channels.
  EXPECT_EQ(At(25, 5), 0xff000020);
  EXPECT_EQ(At(35, 5), 0xff804020);
}

TEST_F(RendererTest, TexturesMixInOneCall) {
  const uint32_t colors[] = {kRed, kGreen, kBlue, 0xff00ffff};
  std::vector<std::shared_ptr<Texture>> textures;
  list.BeginView(Screen());
  for (uint32_t color : colors) {
    Image image(1, 1);
    std::memcpy(image.pixels.data(), &color, 4);
    textures.push_back(std::make_shared<Texture>(image));
    // The texture was just added, so the size less one is its index and the strips lie side by
    // side.
    float x = 10 * float(textures.size() - 1);
    DrawSpriteIn(list, WholeTexture(textures.back()), {x, 0, 10, 40}, {});
  }
  Draw();
  EXPECT_EQ(renderer.FrameStats().drawCalls, 1);
  for (int i = 0; i < 4; ++i) EXPECT_EQ(At(i * 10 + 5, 5), colors[i]);
}

TEST_F(RendererTest, MasksNestAndEndWithoutTrace) {
  list.BeginView(Screen());
  // What is drawn between `BeginMask` and `EndMask` shapes the mask and leaves no colour itself:
  // (5, 25) lies in the shape and stays black.
  list.BeginMask();
  FillRect({0, 0, 20, 40}, kRed);
  FillRect({20, 0, 20, 40}, 0x400000ff);  // below the cutoff
  list.EndMask();
  FillRect({0, 0, 40, 10}, kRed);
  // The same rectangle with the test turned around fills what the first one left out, so blue
  // appears from x = 20 on.
  list.SetMaskTest(MaskTest::Outside);
  FillRect({0, 0, 40, 10}, kBlue);
  list.SetMaskTest(MaskTest::Inside);

  // The inner mask counts within the outer one: 10 to 40 and 0 to 20 leave the columns from 10 to
  // 20, where the green at y = 15 shows.
  list.BeginMask();
  FillRect({10, 0, 30, 40}, kRed);
  list.EndMask();
  FillRect({0, 10, 40, 10}, kGreen);
  list.PopMask();
  list.PopMask();

  list.BeginMask();
  list.EndMask();
  FillRect({0, 0, 40, 40}, kGreen);  // an empty mask shows nothing
  list.PopMask();
  // Both masks and the empty one are popped by now, so this strip has to show at full width.
  FillRect({0, 30, 40, 10}, kBlue);
  Draw();
  EXPECT_EQ(At(5, 5), kRed);
  EXPECT_EQ(At(25, 5), kBlue);
  EXPECT_EQ(At(5, 15), kBlack);
  EXPECT_EQ(At(15, 15), kGreen);
  EXPECT_EQ(At(25, 15), kBlack);
  EXPECT_EQ(At(5, 25), kBlack);
  EXPECT_EQ(At(35, 35), kBlue);
}

TEST_F(RendererTest, FilledSpritesShowTheirPart) {
  struct Case {
    Fill fill;
    bool lowerLeft, upperLeft, upperRight, lowerRight;
  };
  auto texture = std::make_shared<Texture>(Corners());
  // The flag after the amount reverses the direction. A radial fill starts at the bottom and goes
  // clockwise, a quarter for each 0.25; the 2 in the last case moves the start to the top.
  const Case cases[] = {
      {{FillMethod::Horizontal, 0.5f}, true, true, false, false},
      {{FillMethod::Vertical, 0.5f, true}, false, true, true, false},
      {{FillMethod::Radial, 0.25f}, true, false, false, false},
      {{FillMethod::Radial, 0.75f}, true, true, true, false},
      {{FillMethod::Radial, 0.75f, true}, false, true, true, true},
      {{FillMethod::Radial, 0.5f, false, 2}, false, false, true, true},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(&c - cases);
    // `Draw` keeps the list, so without this the earlier cases would be drawn again too.
    list.Clear();
    list.BeginView(Screen());
    DrawSpriteFilled(list, WholeTexture(texture), {0, 0, 40, 40}, {}, {.shade = Shade::Flat},
                     c.fill);
    Draw();
    // The sample points sit well inside the four quarters, away from the edges of the fill.
    EXPECT_EQ(At(8, 8) != kBlack, c.lowerLeft);
    EXPECT_EQ(At(8, 32) != kBlack, c.upperLeft);
    EXPECT_EQ(At(32, 32) != kBlack, c.upperRight);
    EXPECT_EQ(At(32, 8) != kBlack, c.lowerRight);
  }
}

TEST_F(RendererTest, SlicedAndTrimmedFramesKeepTheirBorders) {
  // 4 x 4 with a red rim of one pixel, of which the lowest row was trimmed away.
  Image image(4, 3);
  for (int i = 0; i < 12; ++i) {
    // Row 0 is the top rim. Rows 1 and 2 are green in their middle columns, and the bottom rim is
    // absent.
    bool inside = (i % 4 == 1 || i % 4 == 2) && i / 4 > 0;
    std::memcpy(&image.pixels[size_t(i) * 4], inside ? &kGreen : &kRed, 4);
  }
  SpriteFrame frame =
      WholeTexture(std::make_shared<Texture>(image, TextureOptions{.smooth = false}));
  // The frame keeps its untrimmed size, and `trim` says that the pixels present cover heights 1 to
  // 4 of it.
  frame.size = {4, 4};
  frame.trim = {0, 1, 4, 3};
  frame.border = {1, 1, 1, 1};
  list.BeginView(Screen());
  // The last argument scales the border: a rim of one pixel becomes 5 points wide.
  DrawSpriteIn(list, frame, {0, 0, 40, 40}, {}, {}, SpriteFit::Sliced, 5);
  Draw();
  // The trimmed rim stays empty instead of being filled by stretching the middle down. Green
  // begins above 5, as it would with the rim present.
  EXPECT_EQ(At(20, 2), kBlack);
  EXPECT_EQ(At(20, 7), kGreen);
  EXPECT_EQ(At(2, 20), kRed);
  EXPECT_EQ(At(7, 33), kGreen);
  EXPECT_EQ(At(20, 37), kRed);
}

TEST_F(RendererTest, TheWipeCoversInTheOrderOfItsTexture) {
  Image ramp(40, 1);
  // Alpha rises from 0 at the left to 255 at the right, and the wipe takes its order from it.
  for (int x = 0; x < 40; ++x) ramp.At(x, 0)[3] = uint8_t(x * 255 / 39);
  Material wipe = Material::Wipe();
  wipe.SetTexture("_TranTex", std::make_shared<Texture>(ramp));
  wipe.SetFloat("_UseColor", 1);
  wipe.SetColor("_Color", {0, 0, 1, 1});
  auto covered = [&](float threshold, float negative) {
    wipe.SetFloat("_Threshold", threshold);
    wipe.SetFloat("_Negative", negative);
    list.Clear();
    list.BeginView(Screen());
    FillRect({0, 0, 40, 40}, kGreen);
    list.AddWipe(wipe);
    Draw();
    std::string columns;
    // The four columns have alpha of about 0, 0.25, 0.77 and 1, so a threshold of 0.5 parts them
    // in the middle.
    for (int x : {0, 10, 30, 39}) columns += At(x, 20) == kBlue ? '#' : '.';
    return columns;
  };
  // The ends have to be exact: at 0 not even alpha 0 is covered, and at 1 full alpha is, in both
  // directions.
  EXPECT_EQ(covered(0, 0), "....");
  EXPECT_EQ(covered(0.5f, 0), "##..");
  EXPECT_EQ(covered(0.5f, 1), "..##");
  EXPECT_EQ(covered(1, 0), "####");
  EXPECT_EQ(covered(1, 1), "####");
  // Its right half alone.
  wipe.SetTexture("_TranTex", PartOfTexture(std::make_shared<Texture>(ramp), {20, 0, 20, 1}));
  // The right half starts at about 0.51, so 0.5 covers nothing. Stretched over the screen, columns
  // 0 and 10 have 0.51 and 0.64, below 0.75, and column 30 has 0.89.
  EXPECT_EQ(covered(0.5f, 0), "....");
  EXPECT_EQ(covered(0.75f, 0), "##..");
}

TEST_F(RendererTest, TexturesCanChangeAfterTheyWereDrawn) {
  Texture texture(2, 1, TextureFormat::Alpha8, {.smooth = false});
  auto draw = [&] {
    list.Clear();
    list.BeginView(Screen());
    list.AddQuad(&texture, {Vec3{0, 0}, {40, 0}, {40, 40}, {0, 40}}, {0, 0, 1, 1}, {.color = kRed});
    Draw();
  };
  // Drawing once before the update matters: the change has to reach a texture that is already in
  // use.
  draw();
  EXPECT_EQ(At(30, 5), kBlack);
  const uint8_t full = 255;
  EXPECT_TRUE(texture.Update(1, 0, 1, 1, {&full, 1}));
  // Column 2 lies outside a texture two pixels wide, so the update is refused.
  EXPECT_FALSE(texture.Update(2, 0, 1, 1, {&full, 1}));
  draw();
  EXPECT_EQ(At(10, 5), kBlack);
  EXPECT_EQ(At(30, 5), kRed);
}

TEST_F(RendererTest, AtlasPagesOfAnySizeShareACall) {
  TempFolder folder;
  std::filesystem::path pictures = folder.path + "/a";
  std::filesystem::create_directory(pictures);
  auto write = [&](const char* name, const std::string& text) {
    std::ofstream(pictures / name) << text;
  };
  auto picture = [](int size, const std::string& inside) {
    std::string s = std::to_string(size);
    return "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 " + s + " " + s + "'>" + inside +
           "</svg>";
  };
  // Red fills the upper half alone, so the lower half shows whether the sprite stands upright.
  write("red.svg", picture(8, "<rect width='8' height='4' fill='#ff0000'/>"));
  // Far larger than the other picture, so that the atlas gets pages of different sizes.
  write("big.svg", picture(2040, "<rect width='2040' height='2040' fill='#0000ff'/>"));
  // A pivot of zero puts the lower left corner of the sprites at the position they are drawn at.
  write("atlas.json", R"({"sprites": {"*": {"pivot": [0, 0]}}})");
  atlas::BuildAtlas(pictures, folder.path);

  std::filesystem::path index = folder.path + "/a.json";
  Atlas atlas = Atlas::Load(index);
  EXPECT_EQ(atlas.Find("a/green"), nullptr);
  list.BeginView(Screen());
  DrawSprite(list, *atlas.Find("a/red"), Mat4::TRS({}, {}, {100, 100, 1}));
  DrawSprite(list, *atlas.Find("a/big"), Mat4::TRS({20, 10}, {}, {1, 1, 1}));
  Draw();
  EXPECT_EQ(renderer.FrameStats().drawCalls, 1);
  EXPECT_EQ(At(2, 6), kRed);
  EXPECT_EQ(At(2, 2), kBlack);
  EXPECT_EQ(At(25, 15), kBlue);
  EXPECT_EQ(At(15, 15), kBlack);

  // Put away as nobody draws them, and back when somebody does.
  size_t bytes = Renderer::PageBytes();
  // Compressed pages take one byte per pixel and a quarter more for the half size: 2040 * 2040 * 5
  // / 4 is about 5.2 million.
  EXPECT_GT(bytes, 5'000'000u);
  DrawList nothing;
  for (int i = 0; i < 2000; ++i) renderer.Draw(nothing);
  EXPECT_EQ(Renderer::PageBytes(), 0u);
  // `list` still holds both sprites, so this draw needs the pages again, and the picture has to be
  // right at once.
  Draw();
  EXPECT_EQ(At(25, 15), kBlue);
  EXPECT_EQ(Renderer::PageBytes(), bytes);

  std::filesystem::remove(folder.path + "/a_1.etc2.zst");
  // A lost page is reported when the atlas is loaded, not later when someone draws from it.
  EXPECT_THROW(Atlas::Load(index), std::runtime_error);
}

// Every kind of block: plain, shaded, a gradient, two colours side by side, soft edges.
TEST_F(RendererTest, CompressedPicturesLookAsDrawn) {
  constexpr int kSize = 40;
  atlas::Image drawn(kSize, kSize);
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      uint32_t pixel = 0xff3060c0;
      // The bands are 8 rows high, two rows of 4 x 4 blocks, so no block mixes two kinds.
      if (y >= 8) pixel = 0xff000000u | uint32_t(200 - 2 * y) << 16 | uint32_t(4 * x) << 8 | 90;
      if (y >= 16) pixel = (x + y / 2) % 7 < 3 ? 0xff293a5b : 0xff9af090;
      if (y >= 24) pixel = 0xff000000u | uint32_t(x % 4 * 20 + 100) * 0x010101u;
      if (y >= 32) pixel = uint32_t(x * 6) << 24 | (x ? 0x94e6ff : 0);
      drawn.At(x, y) = pixel;
    }
  }
  std::vector<uint8_t> blocks(kSize * kSize);
  atlas::EncodeEtc2(drawn, 0, kSize / 4, blocks);
  // Makes room for the half-size level, a quarter of 1600 bytes. It stays zero, as drawing at full
  // size doesn't touch it.
  blocks.resize(kSize * kSize * 5 / 4);
  Texture texture(kSize, kSize, [&] { return blocks; });
  RenderTarget target(kSize, kSize);
  // The target starts fully transparent, so that alpha can be compared too.
  list.BeginView({Mat4::Ortho(0, 40, 0, 40, -1, 1), {}, &target, Color{0, 0, 0, 0}});
  list.AddQuad(&texture, {Vec3{0, 0}, {40, 0}, {40, 40}, {0, 40}}, {0, 0, 1, 1}, {});
  Draw();
  Image shown = renderer.Read(target);
  double error = 0;
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      const uint8_t* p = shown.At(x, y);
      uint32_t wanted = drawn.At(x, y);
      for (int c = 0; c < 4; ++c) {
        // Colour counts by how visible it is: off by 40 at alpha 51 counts as 8, and under a clear
        // pixel it doesn't count.
        int alpha = c < 3 ? p[3] : 255;
        int off = (p[c] - int(wanted >> (8 * c) & 255)) * alpha / 255;
        EXPECT_LE(std::abs(off), 24) << x << ", " << y << " channel " << c;
        error += off * off;
      }
    }
  }
  // Single pixels may be off by 24, but the root mean square over all channels has to stay below
  // 3.
  EXPECT_LT(std::sqrt(error / (kSize * kSize * 4)), 3);
}

// A page is sent part by part; whoever draws it in between sees all of it, if at half the size.
TEST_F(RendererTest, PagesAreWholeWheneverTheyAreDrawn) {
  constexpr int kWidth = 8, kHeight = 1024;
  atlas::Image rows(kWidth, kHeight), half(kWidth / 2, kHeight / 2);
  for (int y = 0; y < kHeight; ++y) {
    for (int x = 0; x < kWidth; ++x) {
      // Stripes of 64 rows alternate. The four pixels that share one in `half` have the same
      // colour, so it doesn't matter which is written last.
      half.At(x / 2, y / 2) = rows.At(x, y) = y / 64 % 2 ? 0xffff0000 : 0xff0000ff;
    }
  }
  std::vector<uint8_t> blocks(kWidth * kHeight);
  atlas::EncodeEtc2(rows, 0, kHeight / 4, blocks);
  std::vector<uint8_t> smaller(kWidth * kHeight / 4);
  atlas::EncodeEtc2(half, 0, kHeight / 8, smaller);
  // The loader delivers one block of bytes: the full size first, the half size right behind it.
  blocks.insert(blocks.end(), smaller.begin(), smaller.end());
  // The number of draws between the page's arrival and its first use, so that the sending is
  // caught at different stages.
  for (int framesAhead : {1, 2, 5, 20}) {
    std::latch isLoaded(1);
    Texture texture(kWidth, kHeight, [&] {
      // Waits for the loop below, so the loader has to run on another thread than the drawing, or
      // neither would go on.
      isLoaded.wait();
      return blocks;
    });
    texture.Prepare();
    size_t before = Renderer::PageBytes();
    DrawList nothing;
    // Far more idle draws than put an unused page away; a page still being loaded has to survive
    // them.
    for (int i = 0; i < 2000; ++i) renderer.Draw(nothing);  // a slow phone
    isLoaded.count_down();
    while (Renderer::PageBytes() == before) renderer.Draw(nothing);
    // Starts at 1, because the draw that noticed the new page already counts as one.
    for (int i = 1; i < framesAhead; ++i) renderer.Draw(nothing);
    RenderTarget target(kWidth, kHeight);
    list.Clear();
    list.BeginView({Mat4::Ortho(0, 8, 0, kHeight, -1, 1), {}, &target, Color{0, 0, 0, 0}});
    list.AddQuad(&texture, {Vec3{0, 0}, {8, 0}, {8, kHeight}, {0, kHeight}}, {0, 0, 1, 1}, {});
    for (int drawn = 0; drawn < 12; ++drawn) {
      Draw();
      Image shown = renderer.Read(target);
      int wrong = 0;
      // Samples the middle of each stripe, far from the edges, so half the resolution gives the
      // same answer.
      for (int y = 32; y < kHeight; y += 64) {
        // Red and blue are checked separately, so a row that isn't there yet counts as wrong
        // whatever its stripe.
        wrong += (shown.At(4, y)[0] > 200) != (rows.At(4, y) == 0xff0000ff);
        wrong += (shown.At(4, y)[2] > 200) != (rows.At(4, y) == 0xffff0000);
      }
      EXPECT_EQ(wrong, 0) << framesAhead << " ahead, drawn " << drawn;
    }
  }
}

TEST(Image, PngKeepsPixelsAndRefusesBrokenBytes) {
  Image image = Corners();
  // A nearly clear red pixel: its colour has to come back unchanged along with its alpha.
  image.pixels[3] = 7;
  std::vector<uint8_t> bytes = EncodePng(image);
  auto back = DecodePng(bytes);
  ASSERT_TRUE(back);
  EXPECT_EQ(back->pixels, image.pixels);
  // Written without alpha, the picture comes back opaque.
  EXPECT_EQ(DecodePng(EncodePng(image, false))->pixels[3], 255);
  // A file cut in half gives no image at all, not a partly filled one.
  bytes.resize(bytes.size() / 2);
  EXPECT_FALSE(DecodePng(bytes));
}

}  // namespace
}  // namespace engine
