/*
 * Describes the saved reviews to the engine's type system and holds the guestbook's lookup by
 * index and the claiming of its newest review.
 */
#include "sim/guests/Guestbook.h"

#include <algorithm>

#include "engine/core/Type.h"

namespace sim {

ENGINE_TYPE(GuestReviewSave) {
  ENGINE_FIELDS(GuestId, StarsAmount, ReviewIndex, Date, RewardType, RewardAmount, IsClaimed);
}
ENGINE_TYPE(Guestbook) {
  ENGINE_FIELDS(Reviews);
}

const GuestReviewSave& Guestbook::GetReviewSave(int index) const {
  int last = static_cast<int>(Reviews.size()) - 1;
  // With three reviews, 7 gives the third and -1 the first.
  return Reviews.at(static_cast<size_t>(std::clamp(index, 0, last)));
}

void Guestbook::ClaimLastReview() {
  if (!Reviews.empty()) Reviews.back().IsClaimed = true;
}

}  // namespace sim
