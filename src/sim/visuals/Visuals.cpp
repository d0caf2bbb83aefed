#include "sim/visuals/Visuals.h"

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"

namespace sim {

using engine::SceneObject;

SceneObject* InstantiateVisuals(const std::string& visuals, SceneObject* parent) {
  size_t colon = visuals.find(':');
  auto* source = engine::Assets::Load<SceneObject>(visuals.substr(0, colon));
  if (!source) {
    engine::Log::Warning("There are no visuals " + visuals);
    return nullptr;
  }
  SceneObject* made = Instantiate(source, parent);
  if (colon != std::string::npos) {
    if (auto* dressable = made->Get<IDressable>()) dressable->Dress(visuals.substr(colon + 1));
  }
  return made;
}

void ReleaseVisuals(SceneObject* visuals) {
  if (!visuals || visuals->IsDoomed()) return;
  visuals->SetActive(false);
  Destroy(visuals);
}

}  // namespace sim
