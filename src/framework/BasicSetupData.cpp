/*
 * Describes the setup record and its content rating to the engine, pairing names with members;
 * nothing here checks or changes a value.
 */
#include "framework/BasicSetupData.h"

#include "engine/core/Type.h"

namespace framework {

ENGINE_ENUM(AdmobContentRating, Teen, ParentalGuidance, MatureAudience, General);

ENGINE_TYPE(BasicSetupData) {
  // The compiler checks the member pointer but not the string beside it, so renaming a member
  // leaves the name known to the engine as it was until the string is edited too.
  type.Field("gameName", &BasicSetupData::gameName);
  type.Field("gameSplashPrefab", &BasicSetupData::gameSplashPrefab);
  type.Field("showPopupsInNextScene", &BasicSetupData::showPopupsInNextScene);
  type.Field("hideProgressBar", &BasicSetupData::hideProgressBar);
  type.Field("GDPR", &BasicSetupData::GDPR);
  type.Field("NumericAgeGate", &BasicSetupData::NumericAgeGate);
  type.Field("AttPrePrompt", &BasicSetupData::AttPrePrompt);
  type.Field("androidTenjinSDKKey", &BasicSetupData::androidTenjinSDKKey);
  type.Field("iosTenjinSDKKey", &BasicSetupData::iosTenjinSDKKey);
  type.Field("GADApplicationIdentifier", &BasicSetupData::GADApplicationIdentifier);
  type.Field("isGlobalAudience", &BasicSetupData::isGlobalAudience);
  type.Field("admobRating", &BasicSetupData::admobRating);
}

}  // namespace framework
