/*
 * Pushes made-up touches through SDL's event queue into an offscreen window and checks the events
 * that Poll makes of them.
 */
#include "engine/platform/Window.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

using Kind = WindowEvent::Kind;

TEST(Window, FingersKeepTheirNumbersAndAPauseLiftsThem) {
  Window window({.width = 100, .height = 200, .offscreen = true});
  // Clears away whatever creating the window has queued.
  window.Poll();
  auto finger = [](uint32_t type, SDL_FingerID id, float x, float y) {
    SDL_Event e{};
    e.tfinger = {.type = type, .fingerId = id, .x = x, .y = y};
    SDL_PushEvent(&e);
  };
  finger(SDL_FINGERDOWN, 70, 0.5f, 0.25f);
  finger(SDL_FINGERDOWN, 71, 0, 0);
  finger(SDL_FINGERUP, 70, 0.5f, 0.25f);
  finger(SDL_FINGERMOTION, 71, 1, 0);
  // Takes number 0 again, which finger 70 has just given up.
  finger(SDL_FINGERDOWN, 72, 0, 0);
  SDL_Event pause{};
  pause.type = SDL_APP_WILLENTERBACKGROUND;
  SDL_PushEvent(&pause);

  std::vector<std::pair<Kind, int>> seen;
  std::vector<WindowEvent> events = window.Poll();
  for (const WindowEvent& e : events) seen.emplace_back(e.kind, e.finger);
  const std::vector<std::pair<Kind, int>> expected = {
      {Kind::PointerDown, 0},   {Kind::PointerDown, 1}, {Kind::PointerUp, 0},
      {Kind::PointerMove, 1},   {Kind::PointerDown, 0}, {Kind::PointerCancel, 0},
      {Kind::PointerCancel, 1}, {Kind::Pause, 0}};
  EXPECT_EQ(seen, expected);
  // Positions count upwards from the bottom: a quarter down from the top of 200 is 150. A
  // cancelled finger keeps its last position.
  EXPECT_EQ(events[0].position, Vec2(50, 150));
  EXPECT_EQ(events[6].position, Vec2(100, 200));
}

}  // namespace
}  // namespace engine
