#pragma once

#include <httplib.h>

#include <atomic>
#include <functional>
#include <thread>

#include "TestGame.h"
#include "engine/platform/Http.h"

namespace monetisation {

// A test whose game reaches a web server on this machine, which answers as the test says.
class ServerGame : public engine::TestGame {
 protected:
  using Answer = std::function<void(const httplib::Request&, httplib::Response&)>;

  ServerGame() {
    auto serve = [this](const httplib::Request& request, httplib::Response& reply) {
      ++requests;
      if (answer) answer(request, reply);
    };
    _server.Get(".*", serve);
    _server.Post(".*", serve);
    base = "http://127.0.0.1:" + std::to_string(_server.bind_to_any_port("127.0.0.1"));
    _thread = std::thread([this] { _server.listen_after_bind(); });
    while (!_server.is_running()) std::this_thread::yield();
    platform->http = std::make_unique<engine::WebClient>();
  }
  ~ServerGame() override {
    ending = true;
    run.reset();
    platform->http.reset();
    _server.stop();
    _thread.join();
  }

  // Game time passes only as the network answers.
  bool WaitFor(const std::function<bool()>& condition) {
    for (int i = 0; i < 2000; ++i) {
      if (condition()) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      Frame(0.001);
    }
    return false;
  }

  std::string base;
  Answer answer;  // set it before the game asks
  std::atomic<int> requests = 0;
  std::atomic<bool> ending = false;

 private:
  httplib::Server _server;
  std::thread _thread;
};

}  // namespace monetisation
