/*
 * Plays one named sound, or one of several variants, through the audio manager. PlaySfx, which the
 * button calls, holds back repeats that come too soon and passes on to PlayOneShot; calling
 * PlayOneShot directly skips that limit.
 */
#include "toolkit/audio/SfxPlayer.h"

#include "engine/core/GameRun.h"
#include "engine/ui/Button.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace toolkit {

void SfxPlayer::OnCreate() {
  auto* button = _subscribeToButton ? Get<engine::Button>() : nullptr;
  if (button) button->onClick.Add(this, &SfxPlayer::PlaySfx);
}

void SfxPlayer::PlaySfx() {
  double now = engine::Time::SinceStartup();
  if (now - _lastPlayedTime < static_cast<double>(_playSpan)) return;
  // Set just for calls that get through, so rapid taps don't extend the wait.
  _lastPlayedTime = now;
  if (_playType == PlayType::OneShot) PlayOneShot();
}

void SfxPlayer::PlayOneShot() {
  const std::string* name = &_sfxName;
  if (_useVariants) {
    int count = static_cast<int>(_sfxVariants.size());
    if (count == 0) return;
    int variant = _playRandomly ? engine::Random::Range(0, count) : _currentVariant;
    // Three variants play as 0, 1, 2, 0.
    if (!_playRandomly) _currentVariant = (_currentVariant + 1) % count;
    name = &_sfxVariants[static_cast<size_t>(variant)];
  }
  ToolAudioManager* audio = framework::Tovra::AudioManager();
  if (!audio) return;
  audio->PlaySoundOneShotByNameAndFolder(_sfxFolder, *name);
  // Looks for the source by the sound's name, so it has to follow the call that starts the sound.
  audio->ResetAudioSourceWithAudioProperties(*name);
}

ENGINE_ENUM(SfxPlayer::PlayType, OneShot);

ENGINE_TYPE(SfxPlayer) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_sfxFolder, _sfxName, _useVariants, _playRandomly, _sfxVariants, _playType,
                _subscribeToButton, _playSpan);
  ENGINE_METHODS(PlaySfx, PlayOneShot);
}

}  // namespace toolkit
