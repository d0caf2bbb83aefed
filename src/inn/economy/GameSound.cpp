#include "inn/economy/GameSound.h"

#include "framework/tools/Tovra.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace inn {

void PlaySfx(const std::string& name) {
  if (auto* audio = framework::Tovra::AudioManager()) {
    audio->PlaySoundOneShotByNameAndFolder("SFX", name);
  }
}

}  // namespace inn
