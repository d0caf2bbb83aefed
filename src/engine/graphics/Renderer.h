#pragma once

#include <memory>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Image.h"

namespace engine {

/// Draws lists with OpenGL ES 3. Make one after the window; use it on the window's thread.
class Renderer {
 public:
  struct Stats {
    int drawCalls = 0;
    int vertices = 0;
  };

  Renderer();
  ~Renderer();

  /// The window's size in pixels; views without a target draw there.
  void SetScreenSize(int width, int height);
  /// Its lower left corner in a window that is larger.
  void SetScreenCorner(int x, int y);
  /// Fills the window, also beside the screen.
  void ClearWindow(Color color);
  void Draw(const DrawList& list);

  /// Pixels as drawn, `pixels` counted from the lower left; cut to what exists. Read the window
  /// before it is presented.
  Image ReadScreen(Rect pixels);
  Image ReadScreen();
  Image Read(RenderTarget& target, Rect pixels);
  Image Read(RenderTarget& target);

  /// Everything drawn since the last `ResetStats`, render targets included.
  const Stats& FrameStats() const { return _stats; }
  /// What the pages of atlases take on the GPU.
  static size_t PageBytes();

 private:
  struct Gl;
  std::unique_ptr<Gl> _gl;
  Stats _stats;
};

}  // namespace engine
