#pragma once

#include <thread>

#include "engine/platform/LocalDevice.h"
#include "screens/ScreenGame.h"
#include "server/MakersServer.h"
#include "services/MakersServices.h"

namespace online {

// The whole game, beside a server of the makers that it reaches.
class MakersGame : public screens::ScreenGame {
 protected:
  MakersGame() { Connect(); }
  ~MakersGame() override {
    server.Heal();
    run.reset();
    platform->http.reset();
  }

  // Whatever begins anew has to be connected again.
  void Connect() {
    platform->http = std::make_unique<engine::WebClient>();
    auto& services = engine::State<services::MakersServices>();
    services.rewardsUrl = server.RewardsUrl();
    services.promoUrl = server.PromoUrl();
    services.cheatsUrl = server.CheatsUrl();
  }

  // Game time hardly passes while the network answers.
  bool WaitFor(const std::function<bool()>& condition) {
    for (int i = 0; i < 20000; ++i) {
      if (condition()) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frame(0.0001);
    }
    return false;
  }

  server::MakersServer server;
};

}  // namespace online
