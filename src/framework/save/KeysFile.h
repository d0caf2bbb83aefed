// Warning: This script is generated automatically.
// Any manual modifications will be overwritten.

#pragma once

// clang-format off

struct KeysFile {
  // These belong to the global struct. Structs of the same name follow in three namespaces, and
  // code inside one of those must write ::KeysFile to reach this one.
  static constexpr const char* RateURL_IOS = "https://apps.example/burrowell/ios";
  // Only iOS has a separate entry for China, so a caller there chooses between two where Android
  // has one.
  static constexpr const char* RateURL_IOS_China = "https://apps.example/burrowell/ios-cn";
  static constexpr const char* RateURL_Android = "https://apps.example/burrowell/android";
};

namespace DazozEvuvazade {
// Shares nothing with the global struct but the name. A using-directive for this namespace at
// global scope would make a bare KeysFile ambiguous, so qualify it. The values are compile-time
// constants: code that uses them must be built again to see a change.
struct KeysFile {
  static constexpr const char* ProjectName = "Burrowell";
  static constexpr const char* ApplicationId = "com.quillby.burrowell";
  // The link is written out in the text and not built from ShareURL, so changing one leaves the
  // other as it was.
  static constexpr const char* DefaultShareText = "#Burrowell My inn is full of hamsters! https://burrowell.example/game/game/install";
  // The four ids differ by platform and by the Normal or Coppa variant; a caller must settle both
  // before picking one.
  static constexpr const char* Ironsource_IOSNormal = "000000000";
  static constexpr const char* Ironsource_IOSCoppa = "00000000";
  static constexpr const char* Ironsource_AndroidNormal = "000000000";
  static constexpr const char* Ironsource_AndroidCoppa = "00000000";
  static constexpr const char* Admob_IOS = "";
  static constexpr const char* Admob_Android = "";
  static constexpr const char* Project_ID = "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx";
  static constexpr const char* ShareURL = "https://burrowell.example";
  // Text like the other values, so a caller that needs a number must convert it.
  static constexpr const char* IDGame = "0";
  static constexpr const char* PolicyURL = "https://burrowell.example/privacy";
  static constexpr const char* SupportMail = "help@burrowell.example";
  static constexpr const char* SupportMailMinors = "young@burrowell.example";
  static constexpr const char* StoreURL = "https://apps.example";
  static constexpr const char* CrossPromotionURL = "";
  static constexpr const char* GamesURL = "";
  static constexpr const char* AccountsURL = "";
  static constexpr const char* RewardsURL = "";
  static constexpr const char* PromoURL = "";
  static constexpr const char* CheatsURL = "";
  // Not derived from the support addresses above, which use another domain.
  static constexpr const char* MailDomain = "quillby.example";
  static constexpr const char* Tapjoy = "xxxxxxxxxxxxxxxxx-xxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxx";
};
}  // namespace DazozEvuvazade

namespace Firebase {
struct KeysFile {
  static constexpr const char* FirebaseURL = "";
  static constexpr const char* GoogleWebClientId = "xxxxxxxxxxxx";
};
}  // namespace Firebase

namespace AdjustKeys {
// Each key comes once for Android and once for iOS. Nothing here selects the platform, so the
// caller must take the name with the right suffix.
struct KeysFile {
  static constexpr const char* Token_Android = "xxxxxxxxxxxx";
  static constexpr const char* Token_IOS = "xxxxxxxxxxxx";
  static constexpr const char* ItemPurchase_Android = "xxxxxx";
  static constexpr const char* ItemPurchase_IOS = "xxxxxx";
  static constexpr const char* AdPlacement_Android = "xxxxxx";
  static constexpr const char* AdPlacement_IOS = "xxxxxx";
  static constexpr const char* Level_Android = "xxxxxx";
  static constexpr const char* Level_IOS = "xxxxxx";
  static constexpr const char* IAP_Fail_Android = "xxxxxx";
  static constexpr const char* IAP_Fail_IOS = "xxxxxx";
  static constexpr const char* IAP_Purchase_Android = "xxxxxx";
  static constexpr const char* IAP_Purchase_IOS = "xxxxxx";
  static constexpr const char* Offerwall_AD_Android = "xxxxxx";
  static constexpr const char* Offerwall_AD_IOS = "xxxxxx";
  static constexpr const char* Rewarded_AD_Android = "xxxxxx";
  static constexpr const char* Rewarded_AD_IOS = "xxxxxx";
  static constexpr const char* FTUE_Android = "xxxxxx";
  static constexpr const char* FTUE_IOS = "xxxxxx";
  static constexpr const char* Tutorial_Completed_Android = "xxxxxx";
  static constexpr const char* Tutorial_Completed_IOS = "xxxxxx";
  static constexpr const char* Interstitial_Android = "xxxxxx";
  static constexpr const char* Interstitial_IOS = "xxxxxx";
  static constexpr const char* Ad_Revenue_Android = "xxxxxx";
  static constexpr const char* Ad_Revenue_IOS = "xxxxxx";
  // The last four are grouped by platform and not by event, so a key's neighbour isn't its twin
  // for the other platform.
  static constexpr const char* Free_Subscription_Android = "xxxxxx";
  static constexpr const char* Subscription_Purchase_Android = "xxxxxx";
  static constexpr const char* Free_Subscription_IOS = "xxxxxx";
  static constexpr const char* Subscription_Purchase_IOS = "xxxxxx";
};
}  // namespace AdjustKeys
