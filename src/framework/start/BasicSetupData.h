#pragma once

#include <string>

#include "engine/core/Asset.h"
#include "engine/core/SceneObject.h"

namespace framework {

enum class AdmobContentRating { Teen, ParentalGuidance, MatureAudience, General };

// Settings of the start-up, BasicPackage/BasicSetupData.
class BasicSetupData : public engine::DataAsset {
 public:
  std::string gameName;
  engine::Ref<engine::SceneObject> gameSplashPrefab;
  // Show the privacy notice, the age question and so on over the game instead of before it.
  bool showPopupsInNextScene = false;
  bool hideProgressBar = false;
  engine::Ref<engine::SceneObject> GDPR;            // carries a GDPRPopUp
  engine::Ref<engine::SceneObject> NumericAgeGate;  // deactivates itself once an age is stored
  engine::Ref<engine::SceneObject> AttPrePrompt;
  std::string androidTenjinSDKKey, iosTenjinSDKKey;
  std::string GADApplicationIdentifier;
  // For all ages: nobody is asked.
  bool isGlobalAudience = false;
  AdmobContentRating admobRating = AdmobContentRating::Teen;
};

}  // namespace framework
