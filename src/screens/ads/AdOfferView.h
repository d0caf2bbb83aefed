#pragma once

#include <functional>
#include <memory>

#include "engine/core/Component.h"
#include "inn/economy/IAdButton.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class Label;
}

namespace screens {

// Keeps a pop-up that offers something for an ad. Derived kinds say when, and what it pays.
class AdOfferView : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnStart() override;

 protected:
  // Called once for each offer, also when the pop-up is closed in any other way or can't open.
  using Answer = std::function<void(bool watched)>;

  ENGINE_DESCRIBED(AdOfferView);
  void Offer(const std::string& popUp, Answer answer);
  void ShowAmount(double amount);
  // Coins from the middle of the pop-up.
  void Pay(double amount) const;

 private:
  static void Respond(Answer& answer, bool watched);
  void OnClosed();

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<inn::IAdButton> _adButton;
  inn::AdType _adType = inn::AdType::Megaphone;
  engine::Ref<engine::Label> _txtAmount;
  std::shared_ptr<Answer> _answer = std::make_shared<Answer>();  // shared with the offer's ad
  bool _isWatching = false;
};

}  // namespace screens
