#pragma once

#include <string>

namespace framework {

// What the framework needs of `Tovra::AudioManager()`.
class ISfxPlayer {
 public:
  virtual ~ISfxPlayer() = default;
  virtual void PlaySFXByName(const std::string& name) = 0;
};

}  // namespace framework
