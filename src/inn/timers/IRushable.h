#pragma once

#include <string>

#include "inn/economy/AdType.h"
#include "inn/timers/Cooldown.h"

namespace engine {
class Sprite;
}

namespace inn {

// Owns a cooldown that the player may cut short for gems or an ad.
class IRushable {
 public:
  virtual ~IRushable() = default;
  virtual AdType RushCooldownAd() const = 0;
  virtual inn::Cooldown* Cooldown() const = 0;
  // Of the pop-up that offers it.
  virtual engine::Sprite* RushHeaderIcon() const = 0;
  virtual std::string RushScreenName() const = 0;
  virtual std::string RushDescription() const = 0;  // a text's key
  // Ends the cooldown now.
  virtual void Rush() = 0;
};

}  // namespace inn
