/*
 * Reads the device's locale and matches it against the codes of the game's languages that are
 * supported and have texts.
 */
#include "framework/texts/LanguageDetect.h"

#include "engine/app/Platform.h"
#include "engine/platform/Utf8.h"
#include "framework/texts/Localization.h"

namespace framework::LanguageDetect {

std::string GetISODevice() {
  return engine::Platform::Current().device.info->Facts().locale;
}

std::string GetISODetected(const Localization& localization) {
  std::string locale = GetISODevice();
  // The full locale is tried on all languages before its short form: "de-AT", then "de". Without a
  // hyphen both are the same.
  for (const std::string& wanted : {locale, locale.substr(0, locale.find('-'))}) {
    for (const LanguageDefinition& language : localization.Languages()) {
      int index = static_cast<int>(&language - localization.Languages().data());
      if (!localization.HasTexts(index) || !localization.IsLanguageSupported(index)) continue;
      for (const std::string& code : engine::Split(language.languageCode, ',')) {
        if (code == wanted) return language.FirstCode();
      }
    }
  }
  return "en";
}

}  // namespace framework::LanguageDetect
