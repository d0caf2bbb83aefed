#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// Printable keys have the value of their lower-case character.
enum class Key : int {
  None = 0,
  Backspace = 8,
  Tab = 9,
  Return = 13,
  Escape = 27,
  Space = 32,
  Delete = 127,
  Back = 256,  // the phone's own
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  PageUp,
  PageDown,
  Shift,
  Control,
  Alt,
  F1,
  F12 = F1 + 11,
  Keypad0,
  Keypad9 = Keypad0 + 9,
  KeypadEnter,
  KeypadPlus,
  KeypadMinus,
};

struct WindowEvent {
  enum class Kind : uint8_t {
    PointerDown,
    PointerMove,
    PointerUp,
    PointerCancel,  // the app was paused with the finger down
    Scroll,         // `position`, with the wheel's steps in `scroll`
    KeyDown,        // repeats while held: `repeated`
    KeyUp,
    Text,    // typed UTF-8 in `text`
    Focus,   // `on`
    Pause,   // `on`: the app left the foreground
    Resize,  // read the new size from the window
    Quit,
  };

  Kind kind;
  int finger = 0;  // 0 is the first finger or the mouse
  Vec2 position;   // pixels from the lower left
  Vec2 scroll;
  Key key = Key::None;
  bool repeated = false;
  bool on = false;
  std::string text;
};

/// The one window, with its OpenGL ES context current on the calling thread.
class Window {
 public:
  struct Options {
    std::string title;
    int width = 540, height = 960;
    bool offscreen = false;  // no display needed, nothing shown, no input
    bool vsync = true;
  };

  /// Throws std::runtime_error when there is no display or no fitting OpenGL.
  explicit Window(const Options& options);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  /// In pixels, which can be more than the window system's units.
  int Width() const { return _width; }
  int Height() const { return _height; }
  /// Asks for a size in pixels; the user or the display may choose another.
  void Resize(int width, int height);
  /// Of the display, in Hz.
  int RefreshRate() const;

  /// What happened since the last call, in order.
  std::vector<WindowEvent> Poll();
  /// Shows what was drawn.
  void Present();
  /// Asks the player to look, with a word in the window's title; none takes it away again.
  void CallAttention(const std::string& word);
  /// A box with a button, for when there is no game to show it.
  static void ShowMessage(const std::string& title, const std::string& text);

  /// Opens the on-screen keyboard where there is one; only then does `Text` arrive.
  void SetTextInput(bool on);

 private:
  void ReadSize();
  Vec2 ToPixels(float x, float y) const;
  WindowEvent PointerEvent(WindowEvent::Kind kind, int64_t id, Vec2 position);
  void SetPaused(bool paused, std::vector<WindowEvent>& events);

  struct Pointer {
    int64_t id;
    Vec2 position;
    bool down;
  };

  std::string _title;
  void* _window = nullptr;
  void* _context = nullptr;
  void* _lastFrame = nullptr;
  int _width = 0, _height = 0;
  bool _paused = false;
  std::vector<Pointer> _pointers;  // by finger index
};

}  // namespace engine
