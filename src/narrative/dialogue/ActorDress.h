#pragma once

#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/platform/DateTime.h"

namespace narrative {

// A rule about dates, kept with its exact class.
class IDateRule : public engine::Tracked {
 public:
  virtual bool TimeInRange(engine::DateTime now) const = 0;
};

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
  engine::Owned<IDateRule> dateModifier;

  bool IsAvailable(engine::DateTime currentTime) const {
    return dateModifier && dateModifier->TimeInRange(currentTime);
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
