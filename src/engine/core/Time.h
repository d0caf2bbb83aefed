#pragma once

#include <cstdint>

namespace engine {

// The clocks of one run, moved by the frame loop. The device's clock is `Clock`.
struct Time {
  // Game time stands still at scale 0; only game time is scaled.
  static float Delta();
  static float UnscaledDelta();
  static double Now();
  static double UnscaledNow();
  // Real time since the program started; survives a restart of the game.
  static double SinceStartup();
  static float FixedDelta();
  static uint64_t Frame();
  static float Scale();
  static void SetScale(float scale);

  // Read through the functions above.
  float delta = 0, unscaledDelta = 0, scale = 1;
  float fixedDelta = 0.02f;
  double now = 0, unscaledNow = 0, sceneLoadedAt = 0, fixedNow = 0;
  uint64_t frame = 0;
  bool inFixedStep = false;
};

}  // namespace engine
