/*
 * Draws small scenes into an offscreen window and compares single pixels with plain colors. Most
 * pictures are one white dot, scaled and tinted by Add, so a sprite's scale is its size in pixels.
 * Each look at a pixel with At draws the scene anew, which is why tests can change something and
 * look again without running a frame. Together the tests cover sorting, groups, masks, several
 * cameras, lines, slicing and outlines.
 */
#include "engine/world/SceneRenderer.h"

#include "TestGame.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/world/Camera.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/ScreenWipe.h"
#include "engine/world/SortingGroup.h"
#include "engine/world/SpriteMask.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0}, kGreen{0, 1, 0}, kBlue{0, 0, 1}, kBlack{0, 0, 0};

// A screen of 40 x 40 pixels that shows as many units, the world's origin in its middle.
class SceneRendererTest : public TestGame {
 protected:
  SceneRendererTest() {
    Screen::SetSize(40, 40);
    camera->Owner()->SetPosition({0, 0, -10});
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(20);
    Image white(1, 1);
    white.pixels.assign(4, 255);
    SpriteFrame frame = WholeTexture(std::make_shared<Texture>(white));
    // One pixel is one unit, so a sprite of scale 10 covers -5 to 5 around its place.
    frame.pixelsPerUnit = 1;
    dot = Sprite::Make(frame);
  }

  SpriteRenderer* Add(Color color, float size, int order = 0, SceneObject* parent = nullptr) {
    auto* renderer = (new SceneObject("sprite", parent))->Add<SpriteRenderer>();
    renderer->SetPicture(dot);
    renderer->SetTint(color);
    renderer->Owner()->SetLocalScale({size, size, 1});
    renderer->SetSortingOrder(order);
    return renderer;
  }
  Color At(int x, int y) {
    scene.DrawFrame();
    return ColorOf(scene.ReadScreen(), x, y);
  }
  static Color ColorOf(const Image& image, int x, int y) {
    // Turns world places with the origin in the middle into rows counted from the top. In a 40
    // pixel image, 0, 0 is column 20 and row 19, the pixel just right of and above the center.
    const uint8_t* p = image.At(x + image.width / 2, image.height / 2 - 1 - y);
    return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
  }

  // Members are built from top to bottom and destroyed in reverse, so the scene is gone before the
  // renderer it points to, and the renderer before the window.
  Window window{{.title = "test", .width = 40, .height = 40, .offscreen = true}};
  Renderer renderer;
  SceneRenderer scene{&renderer};
  Camera* camera = (new SceneObject("camera"))->Add<Camera>();
  Sprite* dot;
};

TEST_F(SceneRendererTest, LayerComesBeforeOrderBeforeDistance) {
  SpriteRenderer* back = Add(kRed, 10, 5);
  SpriteRenderer* front = Add(kGreen, 10, 6);
  EXPECT_EQ(At(0, 0), kGreen);
  // The layer outweighs the order: red has 5 against green's 6 and still comes to the front.
  back->SetSortingLayer("Highlight");
  EXPECT_EQ(At(0, 0), kRed);
  back->SetSortingLayer("Default");
  back->SetSortingOrder(6);
  EXPECT_EQ(At(0, 0), kGreen) << "of equals the younger one is in front";
  // The camera looks from -10, so -1 is nearer to it.
  back->Owner()->SetPosition({0, 0, -1});
  EXPECT_EQ(At(0, 0), kRed) << "nearer";
  back->Owner()->SetActive(false);
  front->SetEnabled(false);
  EXPECT_EQ(At(0, 0), kBlack);
}

TEST_F(SceneRendererTest, NothingComesBetweenTheThingsOfAGroup) {
  auto* group = (new SceneObject("group"))->Add<SortingGroup>();
  Add(kRed, 10, 100, group->Owner());
  Add(kBlue, 4, 200, group->Owner());
  SpriteRenderer* other = Add(kGreen, 6, 1);
  // The group counts as one thing with its own order, below green's 1, whatever the 100 and 200 of
  // its members say.
  EXPECT_EQ(At(0, 0), kGreen);
  EXPECT_EQ(At(4, 0), kRed);
  group->SetSortingOrder(2);
  EXPECT_EQ(At(0, 0), kBlue);
  // Blue ends at 2 and green at 3. The group now stands above green, so its red shows here.
  EXPECT_EQ(At(2, 0), kRed);
  group->SetEnabled(false);
  other->SetSortingOrder(150);
  // Without the group the sprites are compared one by one, and 150 falls between red's 100 and
  // blue's 200.
  EXPECT_EQ(At(2, 0), kGreen);
}

TEST_F(SceneRendererTest, MasksShowOrHideWhatHeedsThem) {
  SpriteRenderer* inside = Add(kRed, 20);
  SpriteRenderer* outside = Add(kGreen, 20, 1);
  // Heeds no mask, so it has to show in every case.
  Add(kBlue, 2, 2);
  inside->SetMasking(MaskInteraction::VisibleInsideMask);
  outside->SetMasking(MaskInteraction::VisibleOutsideMask);
  EXPECT_EQ(At(4, 0), kGreen) << "without a mask nothing is inside of one";
  auto* mask = (new SceneObject("mask"))->Add<SpriteMask>();
  mask->SetPicture(dot);
  mask->Owner()->SetLocalScale({10, 10, 1});
  // The mask covers -5 to 5. At 4 red shows and green is cut away, at 8 it is the other way round.
  EXPECT_EQ(At(4, 0), kRed);
  EXPECT_EQ(At(8, 0), kGreen);
  EXPECT_EQ(At(0, 0), kBlue);
}

TEST_F(SceneRendererTest, CamerasShowTheirLayersAboveEachOther) {
  Add(kRed, 40);
  Add(kGreen, 10)->Owner()->SetLayer(3);
  camera->SetCullingMask({1u << 0});
  EXPECT_EQ(At(0, 0), kRed);
  auto* second = (new SceneObject("second"))->Add<Camera>();
  second->Owner()->SetPosition({0, 0, -10});
  second->SetOrthographic(true);
  second->SetOrthographicSize(20);
  second->SetCullingMask({1u << 3});
  second->SetDepth(1);
  // Without a background the second camera leaves the first one's picture standing where it draws
  // nothing itself.
  second->SetBackground(std::nullopt);
  EXPECT_EQ(At(0, 0), kGreen);
  EXPECT_EQ(At(8, 0), kRed);
}

TEST_F(SceneRendererTest, ADisabledCameraTakesPicturesOnDemand) {
  Add(kRed, 10);
  Add(kBlue, 10)->Owner()->SetPosition({10, 0, 0});
  camera->SetEnabled(false);
  EXPECT_EQ(At(0, 0), kBlack);
  Image picture = TakePicture(*camera, 80, 80);
  ASSERT_EQ(picture.width, 80);
  EXPECT_EQ(ColorOf(picture, 0, 0), kRed);
  // The 40 units seen now fill 80 pixels, so the blue square at 10 is found 20 pixels from the
  // middle.
  EXPECT_EQ(ColorOf(picture, 20, 0), kBlue);
  // The target used for the picture must not stay on the camera.
  EXPECT_EQ(camera->Target(), nullptr);
}

TEST_F(SceneRendererTest, AWipeCoversEverything) {
  Add(kRed, 40);
  auto* wipe = (new SceneObject("wipe"))->Add<ScreenWipe>();
  EXPECT_EQ(At(0, 0), kRed);
  // A wipe covers nothing at first. With the threshold at 1 it hides the whole screen.
  wipe->Cover()->SetFloat("_Threshold", 1);
  EXPECT_EQ(At(0, 0), kBlack);
}

TEST_F(SceneRendererTest, LinesStandInTheWorldOrFollowTheirObject) {
  auto* line = (new SceneObject("line"))->Add<LineRenderer>();
  line->Owner()->SetPosition({0, 10, 0});
  line->SetPoints({{-10, 0}, {10, 0}});
  line->SetWidth(4);
  line->SetColor(kGreen);
  EXPECT_EQ(At(0, 0), kGreen);
  // The same points now count from the object, so the line moves from a height of 0 to 10.
  line->SetUsesWorldSpace(false);
  EXPECT_EQ(At(0, 0), kBlack);
  EXPECT_EQ(At(0, 10), kGreen);
}

TEST_F(SceneRendererTest, SpritesFlipAroundTheirPivotAndSliceToTheirSize) {
  Image image(6, 2);
  for (int y = 0; y < 2; ++y) {
    for (int x = 0; x < 6; ++x) {
      // Two columns each of red, green and blue, so that a pixel's color tells which part of the
      // picture it comes from.
      image.At(x, y)[x < 2 ? 0 : x < 4 ? 1 : 2] = 255;
      image.At(x, y)[3] = 255;
    }
  }
  SpriteFrame frame =
      WholeTexture(std::make_shared<Texture>(image, TextureOptions{.smooth = false}));
  frame.pixelsPerUnit = 1;
  frame.pivot = {0, 0.5f};
  frame.border = {2, 0, 2, 0};
  SpriteRenderer* sprite = Add({}, 1);
  sprite->SetPicture(Sprite::Make(frame));
  EXPECT_EQ(At(0, 0), kRed);
  sprite->SetFlipX(true);
  // The pivot is on the left edge, so the flipped picture lies on the other side of it, from -6 to
  // 0, with red still next to the pivot.
  EXPECT_EQ(At(-1, 0), kRed);
  EXPECT_EQ(At(1, 0), kBlack);
  sprite->SetDrawMode(SpriteDrawMode::Sliced);
  sprite->SetSize({14, 2});
  EXPECT_EQ(At(-1, 0), kRed);
  // Slicing keeps the red border 2 wide and stretches only green. Plain stretching to 14 would
  // make red more than 4 wide, and this pixel would be red.
  EXPECT_EQ(At(-4, 0), kGreen);
  EXPECT_EQ(At(-14, 0), kBlue);
}

TEST_F(SceneRendererTest, AWideOutlineFollowsTheLetter) {
  auto* canvas = (new SceneObject("canvas"))->Add<Canvas>();
  canvas->reference = {40, 40};
  auto* label = (new SceneObject("label", canvas->Owner()))->Add<Label>();
  label->size = 20;
  label->outlineWidth = 8;
  label->outlineColor = kRed;
  label->SetText("o");
  // Draws once before the label's layout is read.
  At(0, 0);
  Rect box = label->Rect()->Rect(), letter = label->Layout().Glyphs().at(0).rect;
  // The glyph's place counts from the label's rectangle, so both are added to get the corner on
  // the screen.
  int x = static_cast<int>(box.x + letter.x), y = static_cast<int>(box.y + letter.y);
  // The outline is wide but follows the round letter, so it must not fill the corner of the
  // glyph's rectangle.
  EXPECT_EQ(At(x, y), kBlack) << "the corner of its room";
}

}  // namespace
}  // namespace engine
