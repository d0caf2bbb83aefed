#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// Recorded touches, one action a line:
//   Resolution 540 x 960 @ 60Hz       the screen that the positions below belong to
//   Wait seconds | Tap x y | Swipe x y x y | Pinch x y x y x y x y | Field text
//   Back                              the phone's back key
// Swipes and pinches last one second.
class TouchMacro {
 public:
  // Throws std::runtime_error naming the line that can't be read.
  explicit TouchMacro(std::string_view text);

  // Feeds the touches of the time up to now into `Input`.
  void Update(double now);
  bool IsDone() const { return _next == _steps.size(); }

 private:
  struct Step {
    enum class Kind { Down, Move, Up, Text, Back } kind;
    double time;
    int finger;
    Vec2 place;  // 0..1 of the screen
    std::string text;
  };
  void AddDrag(int finger, double start, Vec2 from, Vec2 to);

  std::vector<Step> _steps;
  size_t _next = 0;
};

}  // namespace engine
