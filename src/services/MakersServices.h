#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"
#include "engine/platform/Http.h"

namespace services {

// The makers' web services; `State<MakersServices>()`. Those that tell of other games have a
// stand-in on the device where they have no address, with invented games; its answers lie in
// assets/data/services/makers/. Every other one is then like one out of reach.
class MakersServices {
 public:
  MakersServices();

  // From the settings of the build, or all on the platform's `makersServer`.
  std::string crossPromotionUrl, gamesUrl;
  std::string rewardsUrl;  // of what codes pay
  std::string promoUrl;    // of the older codes
  std::string accountsUrl;
  std::string cheatsUrl;  // to which the testers' tools append their routes

  std::string CrossPromotionUrl() const;
  std::string GamesUrl() const;

  std::shared_ptr<engine::HttpCall> Send(engine::HttpRequest request);
};

// Waits for the answer; `reply` must live until then.
engine::Routine Fetch(engine::HttpRequest request, engine::HttpReply* reply);

// What comes from the network may lead to the web or the device's store, nowhere else.
bool IsWebAddress(const std::string& url);
bool IsStoreOrWebAddress(const std::string& url);

}  // namespace services
