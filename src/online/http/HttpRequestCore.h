#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/platform/Http.h"

namespace online {

// Sends requests to the makers' services. Whoever asked gets the ended request once, however it
// ended, on the main thread; nothing is sent for nobody. Belongs onto an object that stays.
class HttpRequestCore final : public engine::Component {
 public:
  using Action = std::function<void(const engine::HttpReply&)>;
  using Fields = engine::HttpFields;
  using Sections = std::vector<engine::HttpPart>;

  // The one in the loaded scenes, or none.
  static HttpRequestCore* Instance();
  // "?a=1&b=2". Nothing is escaped: do so with whatever a player typed.
  static std::string ProcessParameters(const Fields& parameters);

  void HTTPGET(const std::string& URL, const Fields& parameters, Action action);
  void HTTPPOST(const std::string& URL, const Fields& formData, Action action);
  void HTTPPOST(const std::string& URL, const Sections& formData, Action action);
  void HTTPPATCH(const std::string& URL, const Fields& formData, Action action);
  void HTTPPATCH(const std::string& URL, const Sections& formData, Action action);

 private:
  void Send(engine::HttpRequest request, Action action, const char* method);
  engine::Routine Call(engine::HttpRequest request, Action action);
};

}  // namespace online
