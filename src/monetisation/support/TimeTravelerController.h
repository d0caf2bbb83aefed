#pragma once

#include <string>

#include "engine/core/Component.h"

namespace monetisation {

// Counts how often the device's clock was found set back; support wants to know. The first one
// stays.
class TimeTravelerController final : public engine::Component {
 public:
  // "-(2)*" after two times; empty for none.
  static std::string Mark();
  std::string GetMarkString() const;
  void CompareDates();

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(TimeTravelerController);
  // Variables of the save: a text with a "*" for each time, and the date last seen.
  std::string markGuid, lastDateGuid;
  std::string timeTravelerMark;
};

}  // namespace monetisation
