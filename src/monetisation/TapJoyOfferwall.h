#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace monetisation {

// Opens the sponsors' wall of offers, which pays with hard currency. Minors are never connected to
// it. The game asks the framework's ToolAdsManager, never this.
class TapJoyOfferwall final : public engine::Component {
 public:
  engine::Event<int> onOfferwallCreditAvaible;
  // It opens now, or failed to.
  engine::Event<> onOfferwallLoadedS;

  void ShowOfferwall();
  // Tells the service whether the player is a minor.
  static void SetTags();

  void OnCreate() override;
  void OnStart() override;
  void OnFocus(bool focused) override;

 private:
  engine::Routine Connect();
  void OnConnected();
  void OnConnectFailed(std::string error);
  void OnRequestSucceeded(std::string placement, bool hasContent);
  void OnRequestFailed(std::string placement, std::string error);
  void OnBalance(std::string currency, int balance);
  void OnEarned(std::string currency, int amount);

  bool _hasPlacement = false;
};

// For a button that leads to the offers.
class ShowOfferwall final : public engine::Component {
 public:
  void Show();
};

}  // namespace monetisation
