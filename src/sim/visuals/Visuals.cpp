/*
 * Makes a look from an asset under a given parent, and takes one down again.
 */
#include "sim/visuals/Visuals.h"

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"

namespace sim {

using engine::SceneObject;

SceneObject* InstantiateVisuals(const std::string& visuals, SceneObject* parent) {
  auto* source = engine::Assets::Load<SceneObject>(visuals);
  if (source) return Instantiate(source, parent);
  engine::Log::Warning("There are no visuals " + visuals);
  return nullptr;
}

void ReleaseVisuals(SceneObject* visuals) {
  if (!visuals || visuals->IsDoomed()) return;
  // Switched off first, so that it is out of view whenever the destruction itself takes place.
  visuals->SetActive(false);
  Destroy(visuals);
}

}  // namespace sim
