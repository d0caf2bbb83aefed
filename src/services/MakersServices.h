#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"
#include "engine/platform/Http.h"

namespace services {

// The makers' web services, which tell of their other games; `State<MakersServices>()`. A service
// without an address has a stand-in on the device, with invented games; then nothing is asked of
// the network. The stand-in's answers lie in assets/data/services/makers/.
class MakersServices {
 public:
  MakersServices();

  // The path of the first is "/graphql", of the second "/api/game/".
  std::string crossPromotionUrl, gamesUrl;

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
