#pragma once

#include <string>

#include "engine/core/Component.h"

namespace monetisation {

// Buttons of the scene "AdsTest", where developers try the ad network over the running game. What
// comes of it is told in the log.
class test final : public engine::Component {
 public:
  void onClickRewarded(std::string placementName);
  void onClickInstertitial();
  void Close();
};

}  // namespace monetisation
