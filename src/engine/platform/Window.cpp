/*
 * Owns the SDL window and its OpenGL ES context, turns SDL's events into `WindowEvent`s and paces
 * the frames. `Poll` sends mouse and touch through `PointerEvent`, which gives each pointer a
 * finger index, and changes of visibility through `SetPaused`, which cancels held pointers first.
 * `Present` notes in `s_rest` since when pictures have been slow to be taken, and the next `Poll`
 * pauses an unfocused window when that has lasted too long. The size in pixels is cached by
 * `ReadSize` and must be read again after each change.
 */
#include "engine/platform/Window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/graphics/Image.h"
#include "engine/platform/AssetPaths.h"
#include "engine/platform/SoftKeyboard.h"

namespace engine {
namespace {

constexpr int kTitleBar = 40;                             // and the window's other edges
constexpr int kSmallest = 240;                            // smaller ones can't be read
constexpr Uint64 kLongWait = 40, kWaitBeforeRest = 2000;  // milliseconds
constexpr int64_t kMouse = -1;                            // among SDL's finger ids
constexpr GLuint64 kMostWaitNanoseconds = 1'000'000'000;

SDL_Window* Sdl(void* window) {
  return static_cast<SDL_Window*>(window);
}

// The message is put together before SDL shuts down, since SDL_GetError points into SDL's own
// storage. A constructor that throws gets no destructor call, so SDL is closed here.
[[noreturn]] void Fail(const char* what) {
  std::string message = std::string(what) + ": " + SDL_GetError();
  SDL_Quit();
  throw std::runtime_error(message);
}

Key ToKey(SDL_Keycode code) {
  static constexpr struct {
    SDL_Keycode code;
    Key key;
  } kKeys[] = {
      {SDLK_AC_BACK, Key::Back},
      {SDLK_LEFT, Key::Left},
      {SDLK_RIGHT, Key::Right},
      {SDLK_UP, Key::Up},
      {SDLK_DOWN, Key::Down},
      {SDLK_HOME, Key::Home},
      {SDLK_END, Key::End},
      {SDLK_PAGEUP, Key::PageUp},
      {SDLK_PAGEDOWN, Key::PageDown},
      {SDLK_LSHIFT, Key::Shift},
      {SDLK_RSHIFT, Key::Shift},
      {SDLK_LCTRL, Key::Control},
      {SDLK_RCTRL, Key::Control},
      {SDLK_LALT, Key::Alt},
      {SDLK_RALT, Key::Alt},
      {SDLK_KP_0, Key::Keypad0},
      {SDLK_KP_ENTER, Key::KeypadEnter},
      {SDLK_KP_PLUS, Key::KeypadPlus},
      {SDLK_KP_MINUS, Key::KeypadMinus},
  };
  // Below 128 SDL's key codes are the characters themselves, as are the values of `Key`: 'a' is 97
  // in both.
  if (code > 0 && code < 128) return Key(code);
  if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::F1) + code - SDLK_F1);
  // SDL counts the keypad from 1 to 9 with 0 after them, so 0 stands in the table: SDLK_KP_3 gives
  // Keypad0 + 3.
  if (code >= SDLK_KP_1 && code <= SDLK_KP_9) return Key(int(Key::Keypad0) + 1 + code - SDLK_KP_1);
  auto it = std::ranges::find(kKeys, code, [](const auto& k) { return k.code; });
  return it != std::end(kKeys) ? it->key : Key::None;
}

void SetIcon(SDL_Window* window) {
  auto icon = LoadPng((BuiltAssetsDir() / "icon.png").string());
  // The icon is optional: without it the window keeps the system's own.
  if (!icon) return;
  // The surface only borrows the pixels, in rows of width * 4 bytes. SDL copies them for the
  // window, so the surface can go at once, while `icon` still lives.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      icon->pixels.data(), icon->width, icon->height, 32, icon->width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

// Wayland doesn't tell a window that it is minimised or covered: its pictures just wait. Then it
// rests until the player comes back to it.
struct Rest {
  bool hasFocus = true;
  Uint64 waitingSince = 0;  // 0: the last picture was taken at once
  bool IsDue() const {
    // A focused window is never due. Waiting since 10000, an unfocused one is due from 12001 on.
    return !hasFocus && waitingSince != 0 && SDL_GetTicks64() - waitingSince > kWaitBeforeRest;
  }
};
// Shared by `Present`, which times the swaps, and `Poll`, which acts on them.
Rest s_rest;

}  // namespace

Window::Window(const Options& options) : _title(options.title) {
  // The driver is chosen while the video system starts, so this hint must come before
  // SDL_InitSubSystem.
  if (options.offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  // Otherwise SDL would make mouse events from touches and touches from the mouse, and one press
  // would arrive twice under two ids.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown");
  // Android's back button then arrives as a key, SDLK_AC_BACK, instead of closing the app.
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("no display");
  // Where there is none, SDL would go on unseen.
  std::string driver = SDL_GetCurrentVideoDriver();
  if (!options.offscreen && (driver == "offscreen" || driver == "dummy")) {
    // No SDL call has failed here, so the text that `Fail` appends has to be set by hand.
    SDL_SetError("there is no screen to open a window on");
    Fail("no display");
  }
  // These count when the window and its context are made, so they must be set before both.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  int width = options.width, height = options.height;
  SDL_Rect desk{};
  bool hasDesk = !options.offscreen && SDL_GetDisplayUsableBounds(0, &desk) == 0;
  // Without `hasDesk` this is negative and must not be used.
  int highest = desk.h - kTitleBar;
  if (hasDesk && height > highest) {
    // The width goes first, as it needs the old height. With 1000 as the highest, 1080 x 1920
    // becomes 562 x 1000.
    width = width * highest / height;
    height = highest;
  }
  // With room for its title above it.
  int top = hasDesk ? desk.y + (highest - height) / 2 : int(SDL_WINDOWPOS_CENTERED);
  _window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, top, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!_window) Fail("no window");
  SetIcon(Sdl(_window));
  if (hasDesk) SDL_SetWindowMinimumSize(Sdl(_window), kSmallest, kSmallest);
  _context = SDL_GL_CreateContext(Sdl(_window));
  if (!_context) Fail("no OpenGL ES 3");
  // The swap interval belongs to the current context, so there must be one by now.
  SDL_GL_SetSwapInterval(options.vsync && !options.offscreen ? 1 : 0);
  // SDL may begin with text input on. Off, typed text arrives only after `SetTextInput`.
  SDL_StopTextInput();
  ReadSize();
}

Window::~Window() {
  // The context goes before the window it draws to.
  SDL_GL_DeleteContext(_context);
  SDL_DestroyWindow(Sdl(_window));
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::ReadSize() {
  SDL_GL_GetDrawableSize(Sdl(_window), &_width, &_height);
}

void Window::Resize(int width, int height) {
  int unitsWidth = 0, unitsHeight = 0;
  SDL_GetWindowSize(Sdl(_window), &unitsWidth, &unitsHeight);
  // Pixels per unit of the window system: 1080 pixels over 540 units give 2, and a wish for 720
  // pixels then asks for 360 units.
  float density = unitsWidth > 0 ? float(_width) / float(unitsWidth) : 1;
  SDL_SetWindowSize(Sdl(_window), int(float(width) / density + 0.5f),
                    int(float(height) / density + 0.5f));
  // The system may settle on the size later; `Poll` reads it again with the size event.
  ReadSize();
}

int Window::RefreshRate() const {
  SDL_DisplayMode mode;
  int display = SDL_GetWindowDisplayIndex(Sdl(_window));
  bool known = display >= 0 && SDL_GetCurrentDisplayMode(display, &mode) == 0;
  // SDL reports 0 for an unknown rate, and 60 stands in for it.
  return known && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

Vec2 Window::ToPixels(float x, float y) const {
  // Takes fractions from the upper left and flips y: in 1000 x 2000 pixels, (0.25, 0.1) becomes
  // (250, 1800).
  return {x * float(_width), (1 - y) * float(_height)};
}

WindowEvent Window::PointerEvent(WindowEvent::Kind kind, int64_t id, Vec2 position) {
  auto it = std::ranges::find_if(_pointers, [&](const Pointer& p) { return p.down && p.id == id; });
  // A new pointer takes the lowest free index before the list grows. With fingers at 0 and 1,
  // lifting the first lets the next one be 0 again, while the other stays 1.
  if (it == _pointers.end()) it = std::ranges::find(_pointers, false, &Pointer::down);
  if (it == _pointers.end()) it = _pointers.insert(it, Pointer{});
  // Up and cancel free the entry, but their event still carries its index.
  bool down = kind == WindowEvent::Kind::PointerDown || kind == WindowEvent::Kind::PointerMove;
  *it = {id, position, down};
  return {.kind = kind, .finger = int(it - _pointers.begin()), .position = position};
}

void Window::SetPaused(bool paused, std::vector<WindowEvent>& events) {
  // Several SDL events can tell of the same change; only the first gives a `Pause`.
  if (paused == _paused) return;
  _paused = paused;
  // Goes over a copy, because `PointerEvent` writes to `_pointers`. The cancels come before the
  // `Pause`, so listeners drop their touches first.
  for (const Pointer& p : std::vector(_pointers)) {
    if (!p.down) continue;
    events.push_back(PointerEvent(WindowEvent::Kind::PointerCancel, p.id, p.position));
  }
  events.push_back({.kind = WindowEvent::Kind::Pause, .on = paused});
}

std::vector<WindowEvent> Window::Poll() {
  using Kind = WindowEvent::Kind;
  std::vector<WindowEvent> events;
  SDL_Event e;
  auto mouseAt = [this](int x, int y) {
    int w = 1, h = 1;
    // The mouse is given in window units, not pixels, hence the fractions of the window's size.
    SDL_GetWindowSize(Sdl(_window), &w, &h);
    // The middle of the pixel: the lowest row is above 0 then.
    return ToPixels((float(x) + 0.5f) / float(w), (float(y) + 0.5f) / float(h));
  };
  while (SDL_PollEvent(&e)) {
    switch (e.type) {
      case SDL_QUIT:
        events.push_back({.kind = Kind::Quit});
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (e.button.button != SDL_BUTTON_LEFT) break;
        events.push_back(
            PointerEvent(e.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp,
                         kMouse, mouseAt(e.button.x, e.button.y)));
        break;
      case SDL_MOUSEMOTION:
        // Moves without the left button held are dropped, so there is no hovering.
        if (e.motion.state & SDL_BUTTON_LMASK) {
          events.push_back(
              PointerEvent(Kind::PointerMove, kMouse, mouseAt(e.motion.x, e.motion.y)));
        }
        break;
      case SDL_MOUSEWHEEL:
        events.push_back({.kind = Kind::Scroll,
                          .position = mouseAt(e.wheel.mouseX, e.wheel.mouseY),
                          .scroll = {e.wheel.preciseX, e.wheel.preciseY}});
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP: {
        Kind kind = e.type == SDL_FINGERDOWN ? Kind::PointerDown
                    : e.type == SDL_FINGERUP ? Kind::PointerUp
                                             : Kind::PointerMove;
        // SDL already gives fingers as fractions of the window.
        events.push_back(
            PointerEvent(kind, e.tfinger.fingerId, ToPixels(e.tfinger.x, e.tfinger.y)));
        break;
      }
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        events.push_back({.kind = e.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
                          .key = ToKey(e.key.keysym.sym),
                          .repeated = e.key.repeat != 0});
        break;
      case SDL_TEXTINPUT:
        events.push_back({.kind = Kind::Text, .text = e.text.text});
        break;
      case SDL_APP_WILLENTERBACKGROUND:
      case SDL_APP_DIDENTERFOREGROUND:
        SetPaused(e.type == SDL_APP_WILLENTERBACKGROUND, events);
        break;
      case SDL_WINDOWEVENT:
        switch (e.window.event) {
          case SDL_WINDOWEVENT_FOCUS_GAINED:
            // The pause ends before `Focus` is told.
            SetPaused(false, events);
            [[fallthrough]];
          case SDL_WINDOWEVENT_FOCUS_LOST:
            // Assigning the whole struct also forgets any waiting so far. Losing the focus doesn't
            // pause by itself; it only lets slow pictures count.
            s_rest = {.hasFocus = e.window.event == SDL_WINDOWEVENT_FOCUS_GAINED};
            events.push_back({.kind = Kind::Focus, .on = s_rest.hasFocus});
            break;
          case SDL_WINDOWEVENT_MINIMIZED:
          case SDL_WINDOWEVENT_HIDDEN:
            SetPaused(true, events);
            break;
          case SDL_WINDOWEVENT_RESTORED:
          case SDL_WINDOWEVENT_SHOWN:
          case SDL_WINDOWEVENT_ENTER:
            // With the old time left in place, the check after the loop could pause an unfocused
            // window again at once.
            s_rest.waitingSince = 0;
            SetPaused(false, events);
            break;
          case SDL_WINDOWEVENT_SIZE_CHANGED:
            ReadSize();
            events.push_back({.kind = Kind::Resize});
            break;
        }
        break;
    }
  }
  // Checked after the queue is empty, so that a sign of the player's return goes first.
  if (s_rest.IsDue()) SetPaused(true, events);
  return events;
}

void Window::CallAttention(const std::string& word) {
  // With the title "Game" and the word "Ready" it reads "Game: Ready"; an empty word restores the
  // title and ends the flashing.
  SDL_SetWindowTitle(Sdl(_window), (word.empty() ? _title : _title + ": " + word).c_str());
  SDL_FlashWindow(Sdl(_window), word.empty() ? SDL_FLASH_CANCEL : SDL_FLASH_UNTIL_FOCUSED);
}

void Window::Present() {
  Uint64 start = SDL_GetTicks64();
  SDL_GL_SwapWindow(Sdl(_window));
  // One quick swap ends the waiting. Otherwise the start of the first slow one is kept, so that
  // the time adds up over many frames.
  if (SDL_GetTicks64() - start < kLongWait) {
    s_rest.waitingSince = 0;
  } else if (s_rest.waitingSince == 0) {
    s_rest.waitingSince = start;
  }
  // Of frames that are drawn slower than they come, only this one may wait.
  GLsync last = static_cast<GLsync>(std::exchange(_lastFrame, nullptr));
  if (last) {
    // Waits until the GPU is done with the frame before this one. The flush makes sure the fence
    // reaches the GPU, and the time limit keeps a stuck driver from holding the game for good.
    glClientWaitSync(last, GL_SYNC_FLUSH_COMMANDS_BIT, kMostWaitNanoseconds);
    glDeleteSync(last);
  }
  // Stands behind this frame's commands; the next `Present` waits for it.
  _lastFrame = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
}

void Window::ShowMessage(const std::string& title, const std::string& text) {
  // With no parent window given, it works before there is a window too.
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

static bool s_softKeyboardAllowed = true;

void SoftKeyboard::Allow(bool allowed) {
  // Takes effect at the next `SetTextInput`; a keyboard that is open stays open.
  s_softKeyboardAllowed = allowed;
}

void Window::SetTextInput(bool on) {
  // Where the keyboard is a part of the screen, there is no typing without it.
  on = on && (s_softKeyboardAllowed || !SDL_HasScreenKeyboardSupport());
  // SDL is only called on a change, so asking again for the same state does nothing.
  if (on == (SDL_IsTextInputActive() == SDL_TRUE)) return;
  on ? SDL_StartTextInput() : SDL_StopTextInput();
}

}  // namespace engine
