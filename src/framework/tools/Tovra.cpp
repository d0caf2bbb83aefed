/*
 * Finds the scene's Tovra root and, when it starts, initialises tools that it names. Start goes
 * through pop-ups, audio, cheats and ads in that order, and an unset one is passed over.
 */
#include "framework/tools/Tovra.h"

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"

namespace framework {

ENGINE_TYPE(Tovra) {
  ENGINE_FIELDS(notificationManager, rateMeManager, share, cheatsManager, audioManager, adsManager,
                popUpManager, firebaseManager, transitionManager, particleController, timeManager,
                cameraDrag);
}

namespace {
struct Found {
  engine::Ref<Tovra> root;
};
}  // namespace

Tovra* Tovra::Instance() {
  // Cached for the running game; while the reference is empty, each call searches the scenes
  // again.
  auto& found = engine::State<Found>().root;
  if (!found) found = engine::FindFirst<Tovra>();
  return found;
}

void Tovra::SetCameraDrag(engine::Component* drag) {
  // Without a root the drag is not remembered, so the root has to be there first.
  if (Tovra* root = Instance()) root->cameraDrag = drag;
}

void Tovra::OnStart() {
  engine::Log::Info(engine::Assets::LoadText("GameVersion").value_or(""));
  if (popUpManager) {
    popUpManager->Init();
  } else {
    engine::Log::Warning(
        "<color=red>TOVRA: PopupNavigationController not set on Tovra prefab.</color>");
  }
  if (audioManager) audioManager->Init();
  if (!cheatsManager || !adsManager) {
    engine::Log::Error("{} must name its cheats and ads managers", Name());
  }
  if (cheatsManager) cheatsManager->Init();
  if (adsManager) adsManager->Init();
}

}  // namespace framework
