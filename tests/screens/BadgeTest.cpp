#include "screens/badges/BadgeRules.h"

#include "inn/InnGame.h"
#include "screens/badges/BadgeSource.h"

namespace screens {
namespace {

using inn::CurrencyType;

class Source final : public BadgeSource {
 public:
  using BadgeSource::Raise;
};
ENGINE_TYPE(Source) {
  type.Base<engine::Component>();
}

class BadgeTest : public inn::InnGame {};

TEST_F(BadgeTest, WaitsForWhatThePlayerCanPay) {
  inn::FurnitureSkinData* bed = Skin("Room2", 0);
  inn::UnlockData& unlock = bed->UnlockData();
  economy->SetSoftCurrency(bed->PurchaseData().Price() - 1);
  EXPECT_FALSE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  economy->SetSoftCurrency(bed->PurchaseData().Price());
  unlock.SetStatus(inn::UnlockData::AvailableStatus::Locked);
  EXPECT_FALSE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  unlock.SetStatus(inn::UnlockData::AvailableStatus::JustDiscovered);
  EXPECT_TRUE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  bed->SetUnlocked();
  EXPECT_FALSE(BadgeRules::CanUnlock(unlock, bed->PurchaseData()));
  EXPECT_TRUE(BadgeRules::IsNew(unlock));
  EXPECT_FALSE(BadgeRules::IsAffordable({0, CurrencyType::Free}));
}

TEST_F(BadgeTest, TellsOfEveryDecision) {
  auto* source = (new engine::SceneObject("Source"))->Add<Source>();
  source->Raise(true);
  EXPECT_TRUE(source->ShouldNotify()) << "for those who look later";
  std::vector<bool> heard;
  source->NotificationStateChanged.Add(nullptr, [&](bool on) { heard.push_back(on); });
  source->Raise(true);
  source->Raise(false);
  EXPECT_EQ(heard, (std::vector{true, false}));
}

}  // namespace
}  // namespace screens
