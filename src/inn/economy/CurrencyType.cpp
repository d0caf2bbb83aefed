/*
 * Registers the names of the currency and ad enums with the engine; a new enumerator in either
 * header needs its entry here too.
 */
#include "inn/economy/CurrencyType.h"

#include "engine/core/Type.h"
#include "inn/economy/AdType.h"

namespace inn {

ENGINE_ENUM(CurrencyType, SoftCurrency, HardCurrency, Reputation, DailyReward, Roulette, AdTicket,
            IAP, Free, None, StaffCost);
// Follows the header's order. Among the cooldowns cooking comes before water aerobics, the reverse
// of the minigames themselves.
ENGINE_ENUM(AdType, Megaphone, CollectedTipsLobby, CollectedTipsCafe, CryptoInvestment,
            InfluencerProposal, SeedMascot, SoftCurrencyDandelion, HardCurrencyDandelion,
            SoftCurrencyShop, HardCurrencyShop, AutoRoomService, AutoPickUp, MakeItDouble,
            TheftInsurance, DailyRewardBonus, SpeedUpFishing, GuestReview, SpeedUpFever,
            ImpostorMinigame, WaterAerobicsMinigame, CookingMinigame, BetweenMinigames,
            ImpostorMinigameCooldown, CookingMinigameCooldown, WaterAerobicsMinigameCooldown,
            Rewarded2);
ENGINE_ENUM(AdCategory, Rewarded, Interstitial);

}  // namespace inn
