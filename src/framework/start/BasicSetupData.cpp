/*
 * Registers the content ratings and the fields of the start-up settings with the engine's type
 * description, under the names they have in the code.
 */
#include "framework/start/BasicSetupData.h"

#include "engine/core/Type.h"

namespace framework {

ENGINE_ENUM(AdmobContentRating, Teen, ParentalGuidance, MatureAudience, General);

ENGINE_TYPE(BasicSetupData) {
  ENGINE_FIELDS(gameName, gameSplashPrefab, showPopupsInNextScene, hideProgressBar, GDPR,
                NumericAgeGate, AttPrePrompt, androidTenjinSDKKey, iosTenjinSDKKey,
                GADApplicationIdentifier, isGlobalAudience, admobRating);
}

}  // namespace framework
