#pragma once

namespace inn {

// Where the game offers ads. A value's name is the name that the ads service knows.
enum class AdType {
  Megaphone = 0,
  CollectedTipsLobby,
  CollectedTipsCafe,
  CryptoInvestment,
  InfluencerProposal,
  SeedMascot,
  SoftCurrencyDandelion,
  HardCurrencyDandelion,
  SoftCurrencyShop,
  HardCurrencyShop,
  AutoRoomService,
  AutoPickUp,
  MakeItDouble,
  TheftInsurance,
  DailyRewardBonus,
  SpeedUpFishing,
  GuestReview,
  SpeedUpFever,
  ImpostorMinigame,
  WaterAerobicsMinigame,
  CookingMinigame,
  BetweenMinigames,
  ImpostorMinigameCooldown,
  CookingMinigameCooldown,
  WaterAerobicsMinigameCooldown,
  Rewarded2,
};

enum class AdCategory { Rewarded, Interstitial };

}  // namespace inn
