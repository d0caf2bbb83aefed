#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TempFolder.h"
#include "engine/ui/Pointer.h"

namespace engine {

// A test with a device of its own and an empty running game on it.
class TestGame : public testing::Test {
 protected:
  void Frame(double seconds = 0.02) {
    platform->Advance(seconds);
    Input::BeginFrame();
    Pointer::Update();
    run->Step(seconds);
    run->EndFrame();
    Input::EndFrame();
    if (run->RestartRequested()) StartAgain();
  }
  void Play(double seconds, double step = 0.02) {
    for (double left = seconds; left > 1e-9; left -= step) Frame(std::min(left, step));
  }
  // As after closing and opening the game: only what is on the device is left.
  void StartAgain() {
    run.reset();
    run.emplace();
  }
  // As StartAgain, but everything not yet on the disk is lost.
  void Kill() {
    run.reset();
    platform.reset();
    platform.emplace(Platform::Options{.dataFolder = folder.path});
    run.emplace();
  }

  TempFolder folder;
  std::optional<Platform> platform{std::in_place, Platform::Options{.dataFolder = folder.path}};
  std::optional<GameRun> run{std::in_place};
};

}  // namespace engine
