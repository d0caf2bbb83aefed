#pragma once

namespace engine {

// The keyboard that a phone lays over the screen while a field is typed into. It can be kept away.
struct SoftKeyboard {
  static void Allow(bool allowed);
};

}  // namespace engine
