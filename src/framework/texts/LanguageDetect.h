#pragma once

#include <string>

namespace framework {

class Localization;

namespace LanguageDetect {

// Language and country of the device: "de-AT".
std::string GetISODevice();
// The game's language that suits the device, among those that have texts; else "en".
std::string GetISODetected(const Localization& localization);

}  // namespace LanguageDetect
}  // namespace framework
