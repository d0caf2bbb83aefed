/*
 * Keeps at most one ready promotion per image size, as copies that don't depend on the config they
 * were chosen from.
 */
#pragma once

#include <map>
#include <utility>

#include "monetisation/cross_promo/CrossPromoConfig.h"

namespace monetisation {

// The promotion that is ready for each size.
class CrossPromoNextAdSetup {
 public:
  using ImageSize = CrossPromoMedia::ImageSize;
  using AdInfo = std::pair<CrossPromoPromotedApplication, CrossPromoMedia>;

  bool HasNextAdInfo(ImageSize size) const { return _placementAds.contains(size); }
  // Only when there is one.
  const AdInfo& GetNextAdInfo(ImageSize size) const { return _placementAds.at(size); }
  void SetAdInfoForPlacements(ImageSize size, const CrossPromoPromotedApplication& app,
                              const CrossPromoMedia& media) {
    // Replaces an entry that is already there.
    _placementAds[size] = {app, media};
  }
  // Ends the life of the reference GetNextAdInfo gave out for this size; erasing an absent size
  // does nothing.
  void SetEmptyAdInfoForPlacements(ImageSize size) { _placementAds.erase(size); }

 private:
  std::map<ImageSize, AdInfo> _placementAds;
};

}  // namespace monetisation
