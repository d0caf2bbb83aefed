#pragma once

#include "engine/core/Component.h"
#include "sim/guests/FoodServiceController.h"
#include "toolkit/core/EventBus.h"

namespace screens {

// The balloon over a guest who wants room service. A tap takes the order.
class ServiceRequestView : public engine::Component,
                           public sim::IServiceRequestView,
                           public toolkit::IEventPublisher {
 public:
  void Initialize(sim::NormalGuestHolder* guest) override;
  void OnRequestClicked();

 private:
  engine::Ref<sim::NormalGuestHolder> _guest;
};

}  // namespace screens
