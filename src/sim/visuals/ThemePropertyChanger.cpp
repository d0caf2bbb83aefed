/*
 * Carries a furniture item's skin over to colours and particle effects. The base class finds the
 * item and subscribes in OnStart, and the derived classes react in OnSkinChanged. When a skin has
 * no colour settings, the colour changer keeps its last colour, but the particles changer removes
 * its effect.
 */
#include "sim/visuals/ThemePropertyChanger.h"

#include "engine/world/ParticleSystem.h"
#include "engine/world/SpriteRenderer.h"
#include "sim/visuals/Visuals.h"

namespace sim {

ENGINE_TYPE(ThemePropertyChanger) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_useFurnitureSource, _furnitureData, _furnitureSource);
}
ENGINE_TYPE(FurnitureColorChanger) {
  type.Base<ThemePropertyChanger>();
  ENGINE_FIELDS(_isParticle, _sprite, _particles, _colorTarget);
}
ENGINE_TYPE(ThemeParticlesChanger) {
  type.Base<ThemePropertyChanger>();
  ENGINE_FIELDS(_particlesTarget, _instanceParent);
}

inn::FurnitureData* ThemePropertyChanger::Furniture() const {
  if (!_useFurnitureSource) return _furnitureData;
  // Without a source there is no item, and OnStart subscribes to nothing.
  return _furnitureSource ? _furnitureSource->FurnitureData() : nullptr;
}

void ThemePropertyChanger::OnStart() {
  if (auto* furniture = Furniture()) {
    furniture->SkinChanged.Add(this, &ThemePropertyChanger::OnSkinChanged);
  }
}

void FurnitureColorChanger::OnSkinChanged(inn::FurnitureSkinData* skin) {
  inn::SkinColorSettings* settings = skin ? skin->ColorSettings() : nullptr;
  // The same settings again are skipped, which spares the running particles the Clear below.
  if (!settings || settings == _currentColorSettings.Get()) return;
  _currentColorSettings = settings;
  inn::SkinColor color = settings->GetColor(_colorTarget);
  if (!_isParticle) {
    if (_sprite) _sprite->SetTint(color.ColorA);
    return;
  }
  if (!_particles) return;
  if (color.UseSecondaryColor) {
    // The pair is made opaque, while a single colour keeps its own alpha.
    _particles->SetStartColorEither(color.ColorA.WithAlpha(1), color.ColorB.WithAlpha(1));
  } else {
    _particles->SetStartColor(color.ColorA);
  }
  // Removes particles that were emitted in the old colour.
  _particles->Clear();
}

void ThemeParticlesChanger::OnSkinChanged(inn::FurnitureSkinData* skin) {
  // Released before the checks, so a skin without an effect leaves none showing.
  ReleaseVisuals(_currentParticles);
  _currentParticles = nullptr;
  inn::SkinColorSettings* settings = skin ? skin->ColorSettings() : nullptr;
  if (!settings) return;
  inn::SkinParticle effect = settings->GetParticle(_particlesTarget);
  if (!effect.Particles) return;
  _currentParticles =
      Instantiate(effect.Particles.Get(), _instanceParent ? _instanceParent.Get() : Owner());
}

}  // namespace sim
