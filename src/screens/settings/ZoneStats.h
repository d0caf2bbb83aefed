/*
 * Holds the statistics pages of the inn, the café and the fishing pond, which do all their work in
 * `OnEnable`. They keep no figures between openings; their fields only say where to write and
 * which furniture to ask about. A label left unset is skipped.
 */
#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/FurnitureData.h"

namespace engine {
class Label;
class ScrollRect;
}  // namespace engine

// The pages of the statistics, one a zone. They count anew whenever they are shown.
namespace screens {

class HotelStatsView : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(HotelStatsView);
  engine::Ref<engine::Label> _txtTipsPerMinute, _txtTipsCapacity, _txtExtraIncome, _txtTopTip,
      _txtAverageTip, _txtTopPrice, _txtAveragePrice;
  engine::Ref<engine::ScrollRect> _scroll;
  // Its name is the key by which the tips counter is found.
  engine::Ref<inn::FurnitureData> _hotelCounter;
};

class CafeStatsView : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(CafeStatsView);
  engine::Ref<engine::Label> _txtVisitsConversion, _txtTipsPerMinute, _txtTipsCapacity,
      _txtTopPrice, _txtAveragePrice;
  engine::Ref<inn::FurnitureData> _cafeCounter;
  engine::Ref<engine::ScrollRect> _scroll;
};

class FishingPondStatsView : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(FishingPondStatsView);
  engine::Ref<engine::Label> _txtVisitsConversion, _txtExtraIncome, _txtFishingSkills,
      _txtSmallFish, _txtMediumFish, _txtLargeFish;
  // The rod's unlocked skins give the fishing skill; for each fish the page shows how many of its
  // skins are unlocked.
  engine::Ref<inn::FurnitureData> _fishingRod, _smallFish, _mediumFish, _largeFish;
};

}  // namespace screens
