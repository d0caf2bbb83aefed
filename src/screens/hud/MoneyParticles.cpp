/*
 * Hands money to the particle controller, together with the counter to fly to and the callback for
 * its arrival.
 */
#include "screens/hud/MoneyParticles.h"

#include "toolkit/tweens/ParticleController.h"

namespace screens {

using toolkit::ParticleController;

ENGINE_TYPE(MoneyParticles) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_particles);
}

bool MoneyParticles::CanFly() const {
  // Fly uses the particles without a check, so this must hold before it is called.
  return IsActiveAndEnabled() && _particles && _particles->IsActiveAndEnabled();
}

void MoneyParticles::Fly(engine::Vec3 origin, std::optional<int> sprite, int counter,
                         std::function<void()> arrived) {
  const auto& sprites = _particles->ParticleSprites;
  engine::Sprite* picture = nullptr;
  // The cast makes a negative index huge, so -1 fails the same test as one past the end and the
  // picture stays null.
  if (sprite && static_cast<size_t>(*sprite) < sprites.size()) {
    picture = sprites[static_cast<size_t>(*sprite)];
  }
  // Lost money arrives as well.
  _particles->SpawnParticle(origin, static_cast<ParticleController::eParticleTarget>(counter),
                            picture, arrived, arrived);
}

}  // namespace screens
