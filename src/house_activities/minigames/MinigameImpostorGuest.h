/*
 * Declares a guest holder that reports its own discovery and can be reset with a new character.
 */
#pragma once

#include "house_activities/minigames/MiniGameGuestHolder.h"

namespace engine {
class SortingGroup;
}

namespace house_activities {

// Steps forward when it is found.
class MinigameImpostorGuest : public MiniGameGuestHolder {
 public:
  // Raised last in OnDiscovered, when glow and layer have already changed.
  engine::Event<MinigameImpostorGuest*> Discovered;

  void Initialize(inn::CharacterDrawableData* character) override;
  void OnDiscovered();
  // Read from the glow itself; there is no separate flag to keep in step.
  bool IsDiscovered() const;

 private:
  ENGINE_DESCRIBED(MinigameImpostorGuest);
  engine::Ref<engine::SceneObject> _glow;
  engine::Ref<engine::SortingGroup> _sortingGroup;
  std::string _hiddenLayer = "Default", _discoveredLayer = "Foreground";
};

}  // namespace house_activities
