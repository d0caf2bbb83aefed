/*
 * Turns the running cameras and overlays into a `DrawList` and only then hands that to the
 * renderer, so collecting works without one. `DrawFrame` fills `_frame` for the whole picture,
 * `DrawCamera` fills `_single` for one camera and leaves the frame's list alone. The camera and
 * overlay vectors are scratch space, refilled by each full `Collect`. Reading goes to the camera's
 * target if it has one, otherwise to the screen.
 */
#include "engine/world/SceneRenderer.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/GlyphTexture.h"
#include "engine/world/Camera.h"
#include "engine/world/Overlay.h"

namespace engine {

namespace {

constexpr float kOverlayDepth = 10000;  // pixels that a turned overlay may reach to each side

// Fractions are cut off and negative sizes become 0: -3 by 20.7 gives an image of 0 by 20 pixels.
Image Blank(float width, float height) {
  return Image(std::max(0, static_cast<int>(width)), std::max(0, static_cast<int>(height)));
}

}  // namespace

SceneRenderer* SceneRenderer::s_current = nullptr;

SceneRenderer::SceneRenderer(Renderer* renderer) : _renderer(renderer) {
  s_current = this;
}
// Another renderer may have taken over since; only the current one clears the pointer.
SceneRenderer::~SceneRenderer() {
  if (s_current == this) s_current = nullptr;
}

void SceneRenderer::DrawFrame() {
  _frame.Clear();
  Collect(_frame);
  if (!_renderer) return;
  // Uploaded between collecting and drawing, so that glyphs added while collecting are there when
  // the list is drawn.
  GlyphTexture::Upload();
  _renderer->SetScreenSize(Screen::Width(), Screen::Height());
  _renderer->Draw(_frame);
}

void SceneRenderer::Collect(DrawList& list) {
  const World& world = GameRun::Current().world;
  _cameras.clear();
  world.ForEachRunning<Camera>([&](Component*, Camera* camera) { _cameras.push_back(camera); });
  // The id settles equal depths, so that the order does not change from frame to frame. The
  // partition below keeps this order within both halves: depths 0 (screen), 1 (target), 2 (screen)
  // are drawn as 1, 0, 2.
  std::sort(_cameras.begin(), _cameras.end(), [](const Camera* a, const Camera* b) {
    return a->Depth() != b->Depth() ? a->Depth() < b->Depth() : a->Id() < b->Id();
  });
  // Targets come first, since the screen may show them.
  std::stable_partition(_cameras.begin(), _cameras.end(),
                        [](const Camera* camera) { return camera->Target() != nullptr; });
  bool screenDrawn = false;
  for (Camera* camera : _cameras) {
    Collect(list, *camera);
    screenDrawn |= !camera->Target();
  }

  float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  // One unit is one pixel, with the origin at the lower left.
  View front{Mat4::Ortho(0, width, 0, height, -kOverlayDepth, kOverlayDepth)};
  // With no camera on the screen, this view has to clear it. Otherwise a clear here would wipe out
  // what the cameras drew.
  if (!screenDrawn) front.clear = Color{0, 0, 0, 1};
  list.BeginView(front);
  _overlays.clear();
  world.ForEachRunning<Overlay>([&](Component* component, Overlay* overlay) {
    _overlays.push_back({overlay->OverlayOrder(), component->Id(), overlay});
  });
  // Lower orders are drawn first and so end up behind; ids settle ties as for the cameras.
  std::sort(_overlays.begin(), _overlays.end(), [](const Front& a, const Front& b) {
    return a.order != b.order ? a.order < b.order : a.id < b.id;
  });
  for (const Front& front : _overlays) front.overlay->DrawOverlay(list);
}

void SceneRenderer::Collect(DrawList& list, Camera& camera) {
  list.BeginView(
      {camera.ViewProjection(), camera.PixelRect(), camera.Target().get(), camera.Background()});
  _order.Gather(camera);
  _order.Draw(list, camera);
  // Listeners come last and get the list itself, so what they add follows the camera's own
  // drawables.
  camera.rendered.Invoke(&camera, &list);
}

void SceneRenderer::DrawCamera(Camera& camera) {
  _single.Clear();
  Collect(_single, camera);
  if (!_renderer) return;
  GlyphTexture::Upload();
  _renderer->Draw(_single);
}

Image SceneRenderer::Read(const Camera& camera) {
  if (!camera.Target()) return ReadScreen(camera.PixelRect());
  Rect pixels = camera.PixelRect();
  return _renderer ? _renderer->Read(*camera.Target(), pixels) : Blank(pixels.width, pixels.height);
}

Image SceneRenderer::ReadScreen(Rect pixels) {
  return _renderer ? _renderer->ReadScreen(pixels) : Blank(pixels.width, pixels.height);
}

Image SceneRenderer::ReadScreen() {
  return ReadScreen(
      {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
}

// Lends the camera a fresh target and gives the former one back at the end; `before` keeps that
// alive meanwhile. The picture must be read before the swap back, since `Read` looks at the
// camera's present target. Without a current renderer the image still has the size asked for.
Image TakePicture(Camera& camera, int width, int height) {
  SceneRenderer* renderer = SceneRenderer::Current();
  if (!renderer) return Image(width, height);
  auto before = camera.Target();
  camera.SetTarget(std::make_shared<RenderTarget>(width, height));
  renderer->DrawCamera(camera);
  Image picture = renderer->Read(camera);
  camera.SetTarget(before);
  return picture;
}

}  // namespace engine
