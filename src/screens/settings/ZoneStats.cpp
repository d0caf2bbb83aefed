/*
 * Fills the statistics pages of the three zones when they are enabled. Each page asks the inn's
 * controllers and managers for its figures, mostly through the shared helpers, which turn them
 * into text and put them into the labels. Where a source is absent, some helpers leave their
 * labels as they were and others write a zero. Nothing here listens for changes, so the figures
 * stand still while a page is open.
 */
#include "screens/settings/ZoneStats.h"

#include <algorithm>

#include "engine/platform/Rounding.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "inn/HotelController.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/TipsCalculator.h"
#include "inn/economy/TipsCounter.h"
#include "sim/guests/FoodServiceController.h"
#include "sim/staff/WorkersController.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using inn::HotelController;
using toolkit::Extensions::DisplayNumber;

ENGINE_TYPE(HotelStatsView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtTipsPerMinute, _txtTipsCapacity, _txtExtraIncome, _txtTopTip, _txtAverageTip,
                _txtTopPrice, _txtAveragePrice, _scroll, _hotelCounter);
}

ENGINE_TYPE(CafeStatsView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtVisitsConversion, _txtTipsPerMinute, _txtTipsCapacity, _txtTopPrice,
                _txtAveragePrice, _cafeCounter, _scroll);
}

ENGINE_TYPE(FishingPondStatsView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtVisitsConversion, _txtExtraIncome, _txtFishingSkills, _txtSmallFish,
                _txtMediumFish, _txtLargeFish, _fishingRod, _smallFish, _mediumFish, _largeFish);
}

namespace {

// The zones' places in the inn's group.
enum ZoneIndex { kInn, kCafe, kPond };

// Lets a page do without some of its labels: one that isn't set is skipped.
void Write(engine::Label* label, const std::string& text) {
  if (label) label->SetText(text);
}

// The counter is looked up by the furniture's name. Without furniture or counter both labels keep
// their text; with a counter but no calculator the rate is written as zero and the capacity still
// appears.
void WriteTips(const inn::FurnitureData* furniture, engine::Label* perMinute,
               engine::Label* capacity) {
  auto* counter = furniture ? inn::TipsCounter::GetCounter(furniture->Name()) : nullptr;
  if (!counter) return;
  const auto* calculator = counter->TipsCalculator();
  Write(perMinute, "+" + DisplayNumber(calculator ? calculator->GetTipsPerMinute() : 0));
  Write(capacity, DisplayNumber(counter->TipsCapacity()));
}

void WritePrices(ZoneIndex index, engine::Label* top, engine::Label* average) {
  HotelController* hotel = HotelController::Instance();
  auto* kitchen = hotel->FoodServiceController();
  // Without a kitchen both price labels keep the text they had.
  if (!kitchen) return;
  inn::ZoneData* zone = hotel->GetZoneData(index);
  Write(top, DisplayNumber(kitchen->GetTopFoodServicePrice(zone)));
  Write(average, DisplayNumber(kitchen->GetAverageFoodServicePrice(zone)));
}

// The share is a fraction, and a half goes to the even neighbour: 0.125 becomes 12.5 and shows as
// 12%, while 0.375 becomes 37.5 and shows as 38%. A missing zone shows as 0%.
void WriteVisits(ZoneIndex index, engine::Label* text) {
  const inn::ZoneData* zone = HotelController::Instance()->GetZoneData(index);
  double share = zone ? static_cast<double>(zone->VisitsConversion()) : 0;
  Write(text, engine::ToText(engine::RoundHalfEven(share * 100)) + "%");
}

// Unlike `WriteVisits` this doesn't round to a whole number: 0.125 is written from 12.5.
std::string Percentage(float share) { return engine::ToText(share * 100) + "%"; }

// With three of eight skins unlocked the label reads 3/8.
void WriteOwned(const inn::FurnitureData* furniture, engine::Label* text) {
  if (!furniture) return;
  auto owned = std::ranges::count_if(
      furniture->Skins(), [](const auto& skin) { return skin->UnlockData().IsUnlocked(); });
  Write(text, engine::Format("{}/{}", owned, furniture->Skins().size()));
}

}  // namespace

void HotelStatsView::OnEnable() {
  if (_scroll) _scroll->SetVerticalPosition(1);
  WriteTips(_hotelCounter, _txtTipsPerMinute, _txtTipsCapacity);
  Write(_txtExtraIncome, DisplayNumber(inn::EconomyManager::Instance()->CurrentExtraIncome()));
  // Without a workers' controller the two tip labels are left alone, and the prices are still
  // written.
  if (auto* workers = HotelController::Instance()->WorkersController()) {
    Write(_txtTopTip, Percentage(workers->GetTopStaffTip()));
    Write(_txtAverageTip, Percentage(workers->GetAverageStaffTip()));
  }
  WritePrices(kInn, _txtTopPrice, _txtAveragePrice);
}

void CafeStatsView::OnEnable() {
  if (_scroll) _scroll->SetVerticalPosition(1);
  WriteVisits(kCafe, _txtVisitsConversion);
  WriteTips(_cafeCounter, _txtTipsPerMinute, _txtTipsCapacity);
  WritePrices(kCafe, _txtTopPrice, _txtAveragePrice);
}

void FishingPondStatsView::OnEnable() {
  // The same figure as on `HotelStatsView`, not a share that belongs to the pond.
  Write(_txtExtraIncome, DisplayNumber(inn::EconomyManager::Instance()->CurrentExtraIncome()));
  // The skills of the unlocked skins add up: 0.25 and 0.5 make 0.75, which is written from 75.
  // Without a rod the sum stays at zero.
  float skills = 0;
  if (_fishingRod) {
    for (const auto& skin : _fishingRod->Skins()) {
      if (skin->UnlockData().IsUnlocked()) skills += skin->ReputationData().FishingSkills();
    }
  }
  Write(_txtFishingSkills, Percentage(skills));
  WriteVisits(kPond, _txtVisitsConversion);
  WriteOwned(_smallFish, _txtSmallFish);
  WriteOwned(_mediumFish, _txtMediumFish);
  WriteOwned(_largeFish, _txtLargeFish);
}

}  // namespace screens
