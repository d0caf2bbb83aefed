#pragma once

#include <set>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "services/Answers.h"

namespace framework {
class LocalizedTextComponent;
}

namespace services {

// Offers of sponsors that pay with hard currency; `State<OfferwallService>()`. This stand-in has
// one offer, a visit to the sponsor, once a day. A wall is requested by its placement's name; the
// answer tells whether there is anything to show.
class OfferwallService {
 public:
  static constexpr int kCredit = 5;

  Answers answers = Answers::Normally;
  // What is known of the player.
  std::set<std::string> userTags;

  engine::Event<> onConnected;
  engine::Event<std::string> onConnectFailed;
  engine::Event<std::string, bool> onRequestSucceeded;      // the placement, whether it has content
  engine::Event<std::string, std::string> onRequestFailed;  // the placement, the error
  engine::Event<std::string, int> onBalance;                // the currency, the balance
  engine::Event<std::string, int> onEarned;                 // the currency, what was earned

  void Connect(const std::string& key);
  bool IsConnected() const { return _connected; }
  void RequestBalance();
  bool CreatePlacement(const std::string&) const { return answers != Answers::WithFailure; }
  void RequestContent(const std::string& placement);
  void ShowContent(const std::string& placement);
  bool IsOpen() const { return static_cast<bool>(_wall); }

  bool HasOffer() const;
  void TakeOffer();

 private:
  engine::Ref<engine::SceneObject> _wall;
  bool _connected = false;
};

// The wall's buttons.
class OfferwallCard final : public engine::Component {
 public:
  void Take();
  void Close();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(OfferwallCard);
  engine::Ref<engine::SceneObject> _offer, _nothing;
  engine::Ref<framework::LocalizedTextComponent> _message;
};

}  // namespace services
