#pragma once

#include "engine/core/Component.h"
#include "inn/economy/MoneyInFlight.h"

namespace toolkit {
class ParticleController;
}

namespace screens {

// Flies the economy's money to the counters with the particles of the home screen.
class MoneyParticles final : public engine::Component, public inn::IMoneyParticles {
 public:
  bool CanFly() const override;
  void Fly(engine::Vec3 origin, std::optional<int> sprite, int counter,
           std::function<void()> arrived) override;

 private:
  ENGINE_DESCRIBED(MoneyParticles);
  engine::Ref<toolkit::ParticleController> _particles;
};

}  // namespace screens
