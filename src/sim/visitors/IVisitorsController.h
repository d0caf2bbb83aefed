#pragma once

#include "inn/Simulation.h"

namespace sim {

class GuestHolder;

// Brings visitors of one family to the inn, one at a time.
class IVisitorsController : public inn::ISpecialGuestsController {
 public:
  // Who is there now, or none.
  virtual GuestHolder* CurrentSpecial() const = 0;
  // Throws that one out.
  virtual void RepelCurrent() = 0;
};

}  // namespace sim
