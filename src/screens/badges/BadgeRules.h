#pragma once

#include "inn/catalog/Capabilities.h"

namespace inn {
class FurnitureData;
}

// What makes an item of a catalog worth a badge.
namespace screens::BadgeRules {

// Never for what isn't paid from a balance.
bool IsAffordable(const inn::PurchaseData& price);
// Discovered, not owned yet, and affordable.
bool CanUnlock(inn::UnlockData& unlock, const inn::PurchaseData& price);
// Owned, with a next level that is reached and affordable.
bool CanUpgrade(inn::UnlockData& unlock, inn::UpgradeData& upgrade);
// Owned, and not looked at since.
bool IsNew(const inn::UnlockData& unlock);
bool IsNewSkin(const inn::UnlockData& unlock);
// Not while it comes in a package of the shop that isn't on offer.
bool IsOnOffer(const inn::IBundleable& item);

// Some skin of the item can be bought right now, or is new.
bool HasSkinToShow(const inn::FurnitureData* item);

}  // namespace screens::BadgeRules
