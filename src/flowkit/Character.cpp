/*
 * Finds portraits by the start of their file's name and lists a character's authored fields.
 */
#include "flowkit/Character.h"

#include "flowkit/SayDialog.h"

namespace flowkit {

engine::Sprite* Character::Portrait(std::string_view name) const {
  for (engine::Sprite* portrait : _portraits) {
    if (!portrait) continue;
    std::string_view file = portrait->Path();
    // Without a slash `rfind` gives `npos`, and adding 1 wraps to 0, so the whole path is kept.
    // "faces/happy.png" becomes "happy.png".
    file.remove_prefix(file.rfind('/') + 1);
    // The first match in authored order wins, so "happy" may also find "happy_old.png" if that is
    // listed earlier.
    if (file.starts_with(name)) return portrait;
  }
  return nullptr;
}

ENGINE_TYPE(Character) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_nameText, _nameColor, _portraits, _setSayDialog, _voice, _voicePitch);
}

}  // namespace flowkit
