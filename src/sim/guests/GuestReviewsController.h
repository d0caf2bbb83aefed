#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "inn/economy/RewardData.h"
#include "sim/guests/Guestbook.h"
#include "toolkit/core/EventBus.h"

namespace inn {
class CharacterData;
}

namespace sim {

// Once a day a guest who leaves writes a review. It comes with a reward, which is paid once.
class GuestReviewsController : public engine::Component, public toolkit::IEventPublisher {
 public:
  // A review as the screens show it.
  struct ReviewInfo {
    engine::Ref<inn::CharacterData> Guest;  // none for one that is not known any more
    int StarsAmount = 0;
    std::string ReviewMessage;
    std::vector<std::string> ReviewMetadata;  // a face each: "1" is a happy one
    inn::RewardData Reward;
    bool IsClaimed = false;
  };
  struct GuestReviewTriggered : toolkit::IEvent {
    ReviewInfo Review;
  };
  struct OpenGuestbookTriggered : toolkit::IEvent {
    sim::Guestbook Guestbook;
  };

  // Also raised when the guestbook is read: use its argument, don't read again.
  engine::Event<const Guestbook&> GuestbookChanged;
  const Guestbook& CurrentGuestbook();

  ReviewInfo GetReviewFromSave(const GuestReviewSave& review) const;
  // The index of the text; by chance for -1.
  int GetReviewMessage(int stars, std::string& message, std::vector<std::string>& metadata,
                       int index = -1) const;
  int GetReviewStars() const;
  static inn::RewardData GetReward(int stars);
  void GenerateReview(inn::CharacterData* guest);

  // The player has earned the last review's reward, or gave up on it.
  void OnShouldClaimReward(bool earned);
  // From now on the last review pays what the guestbook says.
  void DisposeCurrentReview() { _currentReview.reset(); }
  void SetRewardPosition(engine::Vec2 position) { _rewardPosition = position; }

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(GuestReviewsController);
  engine::Routine Begin();
  int ReviewDay() const;
  void AwaitDay();
  void AwaitDeparture();
  void OnDayChanged(int day);
  void OnGuestDeparted(inn::CharacterData* guest);
  Guestbook& Book();
  void Save();

  std::string _currentDayVar;  // the first day on which a review may come
  std::optional<Guestbook> _guestBook;
  int _guestsDeparted = 0;
  std::optional<ReviewInfo> _currentReview;  // until the player has answered it
  engine::Vec2 _rewardPosition;
};

}  // namespace sim
