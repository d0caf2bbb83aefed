#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace server {

struct Bundle {
  std::string type;  // "GEMS", "COINS", "AGEGATE"
  int quantity = 0;
};

struct User {
  std::string uid, name, email, deviceId, raw, avatar, exported;
};

// What a request brought. Form fields and query parameters keep their order.
struct Request {
  std::string method, path, body, authorization;
  std::vector<std::pair<std::string, std::string>> fields;

  // The first of that name, or "".
  std::string Field(const std::string& name) const;
};

struct Trouble {
  enum class Kind {
    Status,      // refuses with `status`
    Cut,         // hangs up before doing anything
    Slow,        // waits for `seconds`, or for `Heal` if there are none, and then answers
    LostReply,   // does what was asked and hangs up
    BrokenJson,  // does it and answers half of the text
    EmptyBody,   // does it and answers nothing
  };
  Kind kind = Kind::Status;
  int status = 500;
  double seconds = 0;
  int times = 0;  // 0: until `Heal`
};

// The makers' web services, small but whole, for tests and for playing against. Callable from any
// thread.
class MakersServer {
 public:
  struct Options {
    std::string database = ":memory:";  // a file keeps the data
    int port = 0;                       // 0: any free one
    std::function<void(const std::string& address, const std::string& text)> mail;
  };

  // Answers from here on, on this machine only. Throws std::runtime_error when it can't.
  explicit MakersServer(Options options);
  MakersServer() : MakersServer(Options()) {}
  ~MakersServer();
  MakersServer(const MakersServer&) = delete;

  std::string Url() const;
  std::string RewardsUrl() const { return Url() + "/api/claimV2/"; }
  std::string PromoUrl() const { return Url() + "/api/claim-reward"; }
  std::string CheatsUrl() const { return Url() + "/api/v2/cheats"; }
  // GraphQL with a bearer token: "dev." and the Base64url text of {"uid", "email", "name"}.
  std::string AccountUrl() const { return Url() + "/account/graphql"; }

  // Requests whose path begins so meet the trouble; the latest one counts.
  void Fail(const std::string& path, Trouble trouble);
  void Heal();

  // Whoever claims a code again on one device gets the same answer, so that a lost one does no
  // harm.
  void AddReward(const std::string& code, const std::string& reply,
                 const std::vector<Bundle>& bundles, const std::string& game = "Burrowell");
  // `json` may hold places for typed parameters, "%%1%%" the first. Unless it is for all, only
  // registered devices get it.
  void AddCheat(const std::string& command, const std::string& json, bool isForAll = false);

  void Put(const User& user);
  std::optional<User> FindUser(const std::string& uid) const;
  // What a device must tell to be verified; "" for an unknown one.
  std::string KeyOf(const std::string& device) const;
  // All requests so far whose path begins so.
  std::vector<Request> Received(const std::string& path = "") const;

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
};

}  // namespace server
