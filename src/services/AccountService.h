#pragma once

#include <memory>
#include <string>

#include "engine/platform/Http.h"
#include "services/Answers.h"

namespace services {

// The makers' account service, which speaks GraphQL; `State<AccountService>()`. Without an address
// it has a stand-in in the cloud folder, and nothing is asked of the network.
class AccountService {
 public:
  AccountService();

  std::string url;
  Answers answers = Answers::Normally;  // of the stand-in

  // `body` is {"operationName", "query", "variables"}. The answer comes in a later frame.
  std::shared_ptr<engine::HttpCall> Send(const std::string& token, const std::string& body) const;
};

}  // namespace services
