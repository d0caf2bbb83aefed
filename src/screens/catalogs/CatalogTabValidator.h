#pragma once

#include "engine/core/Component.h"
#include "toolkit/core/EventBus.h"

namespace screens {

// Decides whether a tab is open to the player.
class CatalogTabValidator : public engine::Component {
 public:
  virtual bool IsValid(int tabIndex) = 0;
};

// The tab of each zone needs the zone.
class ZoneUnlockedTabValidator : public CatalogTabValidator {
 public:
  bool IsValid(int tabIndex) override;
};

// The same for clicks: a refused one tells the player of the zone.
class ZoneUnlockedTablClickValidator : public CatalogTabValidator, public toolkit::IEventPublisher {
 public:
  bool IsValid(int tabIndex) override;
};

}  // namespace screens
