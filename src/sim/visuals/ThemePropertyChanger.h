#pragma once

#include <string>

#include "sim/visuals/FurnitureSource.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
}  // namespace engine

namespace sim {

// Base of what follows the theme of a furniture item's skin.
class ThemePropertyChanger : public engine::Component {
 public:
  void OnStart() override;

 protected:
  virtual void OnSkinChanged(inn::FurnitureSkinData* skin) = 0;

 private:
  ENGINE_DESCRIBED(ThemePropertyChanger);
  inn::FurnitureData* Furniture() const;

  bool _useFurnitureSource = false;
  engine::Ref<inn::FurnitureData> _furnitureData;
  engine::Ref<FurnitureSource> _furnitureSource;
};

// Gives a sprite or particles the theme's colour of that name.
class FurnitureColorChanger : public ThemePropertyChanger {
 protected:
  void OnSkinChanged(inn::FurnitureSkinData* skin) override;

 private:
  ENGINE_DESCRIBED(FurnitureColorChanger);
  bool _isParticle = false;
  engine::Ref<engine::SpriteRenderer> _sprite;
  engine::Ref<engine::ParticleSystem> _particles;
  std::string _colorTarget;
  engine::Ref<inn::SkinColorSettings> _currentColorSettings;
};

// Shows the theme's effect of that name.
class ThemeParticlesChanger : public ThemePropertyChanger {
 protected:
  void OnSkinChanged(inn::FurnitureSkinData* skin) override;

 private:
  ENGINE_DESCRIBED(ThemeParticlesChanger);
  engine::Ref<engine::SceneObject> _currentParticles;
  std::string _particlesTarget;
  engine::Ref<engine::SceneObject> _instanceParent;
};

}  // namespace sim
