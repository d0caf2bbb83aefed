#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Image.h"
#include "engine/world/DrawOrder.h"

namespace engine {

class Camera;
class Overlay;
class Renderer;

// Draws the run's world: its cameras from the lowest to the highest, then the overlays. The frame
// loop draws between the run's `Step` and `EndFrame`, so that routines waiting for the end of the
// frame can read what the player sees.
class SceneRenderer {
 public:
  // Without a renderer nothing is drawn and pictures are transparent.
  explicit SceneRenderer(Renderer* renderer = nullptr);
  ~SceneRenderer();
  SceneRenderer(const SceneRenderer&) = delete;

  // None before the program made one.
  static SceneRenderer* Current() { return s_current; }

  void DrawFrame();
  // What a frame consists of, without drawing it.
  void Collect(DrawList& list);

  // Draws what one camera sees now, also a disabled one, into its target.
  void DrawCamera(Camera& camera);
  // The pixels of its target, or of the screen, counted from the lower left.
  Image Read(const Camera& camera);
  Image ReadScreen(Rect pixels);
  Image ReadScreen();

 private:
  void Collect(DrawList& list, Camera& camera);

  static SceneRenderer* s_current;

  Renderer* _renderer;
  DrawList _frame, _single;
  DrawOrder _order;
  std::vector<Camera*> _cameras;
  struct Front {
    int order;
    uint64_t id;
    Overlay* overlay;
  };
  std::vector<Front> _overlays;
};

// A still picture of what a camera sees, of the given size in pixels. The camera may be disabled.
Image TakePicture(Camera& camera, int width, int height);

}  // namespace engine
