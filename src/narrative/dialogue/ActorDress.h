#pragma once

#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/platform/DateTime.h"
#include "narrative/scenes/NDateModifier.h"

namespace narrative {

// One outfit: the looks it is made of, by name.
class ActorDressData : public engine::DataAsset {
 public:
  const std::vector<std::string>& VisualConfigNames() const { return visualConfigNames; }
  void SetVisualConfigNames(std::vector<std::string> names) {
    visualConfigNames = std::move(names);
  }

 private:
  ENGINE_DESCRIBED(ActorDressData);
  std::vector<std::string> visualConfigNames;
};

// An outfit for certain days.
struct ActorDressDataEvent {
  std::string eventName;
  engine::Ref<ActorDressData> dressData;
  NDateModifierReference dateModifier;

  bool IsAvailable(engine::DateTime currentTime) const {
    return dateModifier.TimeInRange(currentTime);
  }
};

class ActorDressDataCollection : public engine::DataAsset {
 public:
  const std::vector<ActorDressDataEvent>& DressDataEvents() const { return dressDataEvents; }
  // Of the first event that holds, else the usual one.
  ActorDressData* GetCurrentEvent(engine::DateTime currentTime) const;

 private:
  ENGINE_DESCRIBED(ActorDressDataCollection);
  engine::Ref<ActorDressData> defaultDressData;
  std::vector<ActorDressDataEvent> dressDataEvents;
};

}  // namespace narrative
