#pragma once

#include "engine/core/SceneObject.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

// Opens the statistics of the inn.
class StatsView : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(StatsView);
  void OnStatsRequested(toolkit::IEventPublisher*, const inn::OpenStatsRequested&);

  engine::Ref<engine::SceneObject> _screen;
};

}  // namespace screens
