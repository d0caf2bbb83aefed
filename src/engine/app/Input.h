#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "engine/core/Math.h"
#include "engine/platform/Window.h"

namespace engine {

// The screen that the game is shown on, in pixels.
struct Screen {
  static constexpr int Largest = 8192;  // on one side

  static int Width();
  static int Height();
  // What notches and rounded corners leave free.
  static Rect SafeArea();
  // Of the display, in Hz.
  static int RefreshRate();
  static void SetSize(int width, int height);
  static void SetRefreshRate(int hertz);
  static void SetSafeArea(Rect pixels);
  // The program follows before its next frame, as far as the display lets it.
  static void AskForSize(int width, int height);
  static std::optional<std::pair<int, int>> TakeAskedSize();
};

enum class TouchPhase { Began, Moved, Ended, Cancelled };

struct Touch {
  int finger = 0;
  Vec2 start;     // where it went down
  Vec2 position;  // pixels from the lower left
  Vec2 delta;     // since the frame before
  TouchPhase phase = TouchPhase::Began;
};

// What the player does, frame by frame. Real, recorded and test input all come in through `Feed`.
class Input {
 public:
  static void Feed(const WindowEvent& event);

  // Went down in this frame.
  static bool KeyDown(Key key);
  // The phone's back key, or Escape.
  static bool BackDown() { return KeyDown(Key::Escape) || KeyDown(Key::Back); }
  // Fingers on the screen, and those lifted in this frame.
  static const std::vector<Touch>& Touches();
  // This frame's events in order, for the interface.
  static const std::vector<WindowEvent>& Events();

  // Called by the frame loop.
  static void BeginFrame();
  static void EndFrame();
};

}  // namespace engine
