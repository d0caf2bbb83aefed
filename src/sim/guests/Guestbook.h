#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "inn/economy/CurrencyType.h"

namespace sim {

// A review as the player's file keeps it.
struct GuestReviewSave {
  std::string GuestId;  // the guest's save name
  int StarsAmount = 0;
  int ReviewIndex = 0;  // which text of that many stars
  int64_t Date = 0;     // UTC ticks
  inn::CurrencyType RewardType = inn::CurrencyType::SoftCurrency;
  double RewardAmount = 0;
  bool IsClaimed = false;
};

// All reviews, the oldest first. Only the last one can be claimed.
struct Guestbook {
  std::vector<GuestReviewSave> Reviews;

  void AddReview(const GuestReviewSave& review) { Reviews.push_back(review); }
  // The index is kept within the book, which must not be empty.
  const GuestReviewSave& GetReviewSave(int index) const;
  const GuestReviewSave& GetLastReview() const { return Reviews.back(); }
  bool IsLastReview(int index) const { return index + 1 == static_cast<int>(Reviews.size()); }
  bool HasUnclaimedReview() const { return !Reviews.empty() && !Reviews.back().IsClaimed; }
  void ClaimLastReview();
};

}  // namespace sim
