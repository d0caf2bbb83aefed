/*
 * Keeps at most one made look at a time and swaps it for another on request. Both loads end in the
 * one that takes `DrawableData`: it makes the new object first and lets go of the old one only
 * when that worked. `VisualsLoaded` is told last, so listeners find the new look in place.
 */
#include "sim/visuals/VisualContainer.h"

#include "engine/core/Time.h"
#include "inn/catalog/Capabilities.h"
#include "sim/visuals/Visuals.h"

namespace sim {

ENGINE_TYPE(VisualContainer) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(VisualsLoaded, _parent, _currentVisuals);
  ENGINE_METHODS(UnloadVisuals);
}

// A scene may hold a placeholder for its author's eyes.
void VisualContainer::Prepare() {
  // A load can come before `OnCreate`. The flag then keeps `OnCreate` from tearing down the look
  // just loaded.
  if (_isInitialized) return;
  _isInitialized = true;
  UnloadVisuals();
}

void VisualContainer::LoadVisuals(const inn::IDrawable& drawable, const std::string& name) {
  LoadVisuals(drawable.DrawableData(), name);
}

void VisualContainer::LoadVisuals(const inn::DrawableData& drawable, const std::string& name) {
  Prepare();
  const std::string& visuals = drawable.InGameVisuals();
  if (visuals.empty()) return;
  // Asked for twice in a frame it is still untouched.
  bool isFresh = _currentVisuals && _loaded == visuals && _loadFrame == engine::Time::Frame();
  if (!isFresh) {
    engine::SceneObject* made = InstantiateVisuals(visuals, _parent ? _parent.Get() : Owner());
    if (!made) return;
    UnloadVisuals();
    _currentVisuals = made;
    _loaded = visuals;
    _loadFrame = engine::Time::Frame();
  }
  if (!name.empty()) _currentVisuals->SetName(name);
  VisualsLoaded.Invoke();
}

void VisualContainer::UnloadVisuals() {
  ReleaseVisuals(_currentVisuals);
  _currentVisuals = nullptr;
}

}  // namespace sim
