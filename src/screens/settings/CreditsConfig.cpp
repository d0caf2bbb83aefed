/*
 * Builds the credits as one rich-text string: the header and members of each credit in order, each
 * coloured and followed by line breaks. A credit can replace the shared colours and the caller's
 * spacing, independently of each other.
 */
#include "screens/settings/CreditsConfig.h"

#include <algorithm>

#include <spdlog/fmt/fmt.h>

namespace screens {

ENGINE_TYPE(Credit) {
  ENGINE_FIELDS(overrideSpaces, overrideColors, headerColor, memberColor, spaceAtCreditEnd,
                spaceBelowHeader, spaceBelowMember, header, members);
}

ENGINE_TYPE(CreditsConfig) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(headerColor, memberColor, credits, _pellmoorAndroid, _pellmoorIos, _quillbyAndroid,
                _quillbyIos);
}

namespace {

std::string Breaks(int count) {
  // A negative count gives no breaks; cast to size_t unchecked, it would become a huge length.
  return std::string(static_cast<size_t>(std::max(count, 0)), '\n');
}

std::string Coloured(const std::string& text, const engine::Color& color) {
  auto byte = [](float part) {
    // Clamping keeps each part within two hex digits: 0.5 becomes 128, written 80, and 1.7 becomes
    // 255, written FF.
    return static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
  };
  return fmt::format("<color=#{:02X}{:02X}{:02X}{:02X}>{}</color>", byte(color.r), byte(color.g),
                     byte(color.b), byte(color.a), text);
}

}  // namespace

std::string CreditsConfig::GetCredits(int spacesBeforeStart, int spacesAfterEnd,
                                      int spacesAfterHeader, int spacesAfterMember,
                                      int spacesAfterSection) const {
  std::string text = Breaks(spacesBeforeStart);
  for (const Credit& each : credits) {
    bool own = each.overrideSpaces;
    text += Coloured(each.header, each.overrideColors ? each.headerColor : headerColor);
    // One break only ends the line; two leave an empty line below the header.
    text += Breaks(own ? each.spaceBelowHeader : spacesAfterHeader);
    for (const std::string& member : each.members) {
      text += Coloured(member, each.overrideColors ? each.memberColor : memberColor);
      text += Breaks(own ? each.spaceBelowMember : spacesAfterMember);
    }
    // Added to the breaks after the last member: 1 there and 2 here make three.
    text += Breaks(own ? each.spaceAtCreditEnd : spacesAfterSection);
  }
  return text + Breaks(spacesAfterEnd);
}

}  // namespace screens
