#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace toolkit {

// Plays a sound of the audio database when called, or when the button on its object is tapped.
class SfxPlayer : public engine::Component {
 public:
  // The only way to play so far.
  enum class PlayType { OneShot };

  // Not more often than every `_playSpan` real seconds.
  void PlaySfx();
  void PlayOneShot();

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(SfxPlayer);

  std::string _sfxFolder = "SFX";
  std::string _sfxName;
  // In turn, or by chance, in place of the one name.
  bool _useVariants = false;
  bool _playRandomly = false;
  std::vector<std::string> _sfxVariants;
  PlayType _playType = PlayType::OneShot;
  bool _subscribeToButton = false;
  float _playSpan = 0;

  double _lastPlayedTime = 0;
  int _currentVariant = 0;
};

}  // namespace toolkit
