#pragma once

#include <string>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace inn {
class DrawableData;
class IDrawable;
}  // namespace inn

namespace sim {

// Shows one thing at a time: the look of a character, a boat or a dish.
class VisualContainer : public engine::Component {
 public:
  engine::BoundEvent<> VisualsLoaded;

  void OnCreate() override { Prepare(); }

  // The new look takes the place of the old one before this returns, and is called `name` if that
  // isn't empty. A look that can't be made changes nothing.
  void LoadVisuals(const inn::IDrawable& drawable, const std::string& name = "");
  void LoadVisuals(const inn::DrawableData& drawable, const std::string& name = "");
  void UnloadVisuals();

  engine::SceneObject* CurrentVisuals() const { return _currentVisuals; }

 private:
  ENGINE_DESCRIBED(VisualContainer);
  void Prepare();

  engine::Ref<engine::SceneObject> _parent;
  engine::Ref<engine::SceneObject> _currentVisuals;
  bool _isInitialized = false;
  std::string _loaded;  // what is shown
  uint64_t _loadFrame = 0;
};

}  // namespace sim
