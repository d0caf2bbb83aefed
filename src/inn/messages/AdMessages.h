#pragma once

#include <functional>

#include "engine/core/Ref.h"
#include "inn/economy/AdType.h"
#include "toolkit/core/EventBus.h"

namespace sim {
class SpecialCryptoActions;
class SpecialInfluencerActions;
class UnwantedThiefActions;
}  // namespace sim

// Offers to watch an ad, and the player's answers.
namespace inn {

struct InfluencerAdScreenRequested : toolkit::IEvent {
  engine::Ref<sim::SpecialInfluencerActions> Influencer;
};
struct InfluencerAdResponse : toolkit::IEvent {
  bool Watched = false;
};
struct SeedMascotAdScreenRequested : toolkit::IEvent {};
struct SeedMascotAdResponse : toolkit::IEvent {
  bool Watched = false;
};
struct TheftInsuranceAdScreenRequested : toolkit::IEvent {
  engine::Ref<sim::UnwantedThiefActions> Thief;
};
struct CryptoAdScreenRequested : toolkit::IEvent {
  engine::Ref<sim::SpecialCryptoActions> CryptoBro;
};
// The player holds a ticket, which can take the ad's place.
struct AdTicketRequested : toolkit::IEvent {
  std::function<void()> ConfirmationClosedCallback;
  std::function<void()> PreAdStartedCallback;
  std::function<void(bool completed)> AdCompletedCallback;
  std::function<void()> TicketSpentCallback;  // if set, in place of the former
  inn::AdType AdType = inn::AdType::Megaphone;
  inn::AdCategory AdCategory = inn::AdCategory::Rewarded;
};

}  // namespace inn
