#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "inn/messages/AdMessages.h"

namespace screens {

class ButtonPurchase;

// Asks whether a ticket shall take the ad's place. One must be in the scene, or ad buttons do
// nothing for players with tickets.
class AdTicketConfirmationView final : public engine::Component {
 public:
  void OnWatchAdClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(AdTicketConfirmationView);
  void OnRequested(toolkit::IEventPublisher*, const inn::AdTicketRequested& request);
  void OnAdTicketSpent();
  // The player has chosen: the question ends and the ad, or what stands for it, begins.
  void Play(bool bypass);
  // The question was closed, by its button or otherwise.
  void Decline();

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<ButtonPurchase> _buttonPurchase;
  std::optional<inn::AdTicketRequested> _request;
};

}  // namespace screens
