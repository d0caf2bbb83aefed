#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"

namespace screens {

// One section of the credits. Its own colours and blank lines count only when it says so.
struct Credit {
  bool overrideSpaces = false, overrideColors = false;
  engine::Color headerColor, memberColor;
  int spaceAtCreditEnd = 0, spaceBelowHeader = 0, spaceBelowMember = 0;
  std::string header;
  std::vector<std::string> members;
};

// Who made the game, and where their other games are.
class CreditsConfig : public engine::DataAsset {
 public:
  // As rich text. The numbers count line breaks.
  std::string GetCredits(int spacesBeforeStart, int spacesAfterEnd, int spacesAfterHeader,
                         int spacesAfterMember, int spacesAfterSection) const;
  const std::string& PellmoorGames() const { return _pellmoorAndroid; }
  const std::string& QuillbyGames() const { return _quillbyAndroid; }

 private:
  ENGINE_DESCRIBED(CreditsConfig);
  engine::Color headerColor, memberColor;
  std::vector<Credit> credits;
  std::string _pellmoorAndroid, _pellmoorIos, _quillbyAndroid, _quillbyIos;
};

}  // namespace screens
