#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"

namespace services {

// One advertisement that the player saw, and what it earned in dollars.
struct AdImpression {
  std::string adNetwork, placement, adUnit, instanceName, instanceId, auctionId;
  std::optional<double> revenue, lifetimeRevenue;
};

// The ad network tells of each; `State<AdImpressions>()`.
struct AdImpressions {
  engine::Event<const AdImpression&> onImpression;
};

}  // namespace services
