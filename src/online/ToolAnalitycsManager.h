#pragma once

#include "engine/core/GameRun.h"
#include "framework/tools/TovraToolManager.h"
#include "services/AnalyticsService.h"

namespace online {

class FirebaseManager;

// Holds the analytics' own component. Include that one's header too.
class ToolAnalitycsManager final : public framework::TovraToolManager {
 public:
  // None before the analytics run.
  template <class T = FirebaseManager>
  T* FirAnalytics() const {
    bool runs = engine::State<services::AnalyticsService>().Collects();
    return runs ? dynamic_cast<T*>(_firAnalytics.Get()) : nullptr;
  }

  void Init() override {}

 private:
  ENGINE_DESCRIBED(ToolAnalitycsManager);
  engine::Ref<engine::Component> _firAnalytics;
};

}  // namespace online
