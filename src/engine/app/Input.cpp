/*
 * Collects window events between frames and turns them into the touches and key presses of one
 * frame. Feed only queues; BeginFrame makes the queue this frame's events and applies the pointer
 * ones to the touches, and EndFrame drops what is over. Code that reads input must therefore run
 * between the two. Screen keeps its size, safe area and a pending wish for another size in a
 * static of its own.
 */
#include "engine/app/Input.h"

#include <algorithm>

#include "engine/core/GameRun.h"

namespace engine {

namespace {

// The screen outlives a restart.
struct ScreenState {
  int width = 540, height = 960;
  int refreshRate = 60;
  Rect safeArea;
  std::optional<std::pair<int, int>> askedSize;
};
ScreenState s_screen;

struct InputState {
  std::vector<WindowEvent> coming, events;
  std::vector<Touch> touches;
};

InputState& TheInput() {
  return State<InputState>();
}

}  // namespace

int Screen::Width() {
  return s_screen.width;
}
int Screen::Height() {
  return s_screen.height;
}

Rect Screen::SafeArea() {
  // A width of 0 means that none is set, and the whole screen counts.
  if (s_screen.safeArea.width > 0) return s_screen.safeArea;
  return {0, 0, static_cast<float>(s_screen.width), static_cast<float>(s_screen.height)};
}

void Screen::SetSize(int width, int height) {
  s_screen.width = width;
  s_screen.height = height;
  // The old area belongs to the old size, so SetSafeArea has to come after SetSize.
  s_screen.safeArea = {};
}
int Screen::RefreshRate() {
  return s_screen.refreshRate;
}
void Screen::SetRefreshRate(int hertz) {
  s_screen.refreshRate = hertz;
}
void Screen::SetSafeArea(Rect pixels) {
  s_screen.safeArea = pixels;
}

void Screen::AskForSize(int width, int height) {
  s_screen.askedSize = {width, height};
}
std::optional<std::pair<int, int>> Screen::TakeAskedSize() {
  // Clears the wish as it is read, so that it is followed once. A newer wish replaces one not yet
  // taken.
  return std::exchange(s_screen.askedSize, std::nullopt);
}

void Input::Feed(const WindowEvent& event) {
  TheInput().coming.push_back(event);
}

const std::vector<Touch>& Input::Touches() {
  return TheInput().touches;
}
const std::vector<WindowEvent>& Input::Events() {
  return TheInput().events;
}

bool Input::KeyDown(Key key) {
  const auto& events = TheInput().events;
  return std::any_of(events.begin(), events.end(), [key](const WindowEvent& e) {
    return e.kind == WindowEvent::Kind::KeyDown && e.key == key && !e.repeated;
  });
}

void Input::BeginFrame() {
  InputState& in = TheInput();
  // What is fed from here on waits for the next frame.
  in.events.swap(in.coming);
  in.coming.clear();
  for (Touch& t : in.touches) t.delta = {};
  for (const WindowEvent& e : in.events) {
    using Kind = WindowEvent::Kind;
    if (e.kind != Kind::PointerDown && e.kind != Kind::PointerMove && e.kind != Kind::PointerUp &&
        e.kind != Kind::PointerCancel) {
      continue;
    }
    auto touch = std::find_if(in.touches.begin(), in.touches.end(),
                              [&](const Touch& t) { return t.finger == e.finger; });
    if (e.kind == Kind::PointerDown) {
      if (touch == in.touches.end()) touch = in.touches.insert(in.touches.end(), Touch{});
      *touch = {e.finger, e.position, e.position, {}, TouchPhase::Began};
      continue;
    }
    if (touch == in.touches.end()) continue;
    // Adds up within a frame: moves from 10 to 14 to 20 give 4 + 6 = 10.
    touch->delta += e.position - touch->position;
    touch->position = e.position;
    // A finger that goes down and up in one frame shows as Ended, without a frame as Began.
    if (e.kind == Kind::PointerUp) touch->phase = TouchPhase::Ended;
    if (e.kind == Kind::PointerCancel) touch->phase = TouchPhase::Cancelled;
  }
}

void Input::EndFrame() {
  InputState& in = TheInput();
  // Relies on Ended and Cancelled being the last values of TouchPhase.
  std::erase_if(in.touches, [](const Touch& t) { return t.phase >= TouchPhase::Ended; });
  for (Touch& t : in.touches) t.phase = TouchPhase::Moved;
  in.events.clear();
}

}  // namespace engine
