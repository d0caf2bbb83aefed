#include "inn/economy/GameSound.h"

#include <map>

#include "engine/core/GameRun.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace inn {

namespace {

// At a tenth of a second chimes swing together: seven ring three times as loud as one. This is just
// under four frames at 30 a second, eight at 60.
constexpr double kApart = 0.133;

struct LastSounds {
  std::map<std::string, double> times;
};

}  // namespace

void PlaySfx(const std::string& name) {
  auto* audio = framework::Tovra::AudioManager();
  if (!audio) return;
  double now = engine::Time::SinceStartup();
  auto [last, isFirst] = engine::State<LastSounds>().times.try_emplace(name, now);
  if (!isFirst && now - last->second < kApart) return;
  last->second = now;
  audio->PlaySoundOneShotByNameAndFolder("SFX", name);
}

}  // namespace inn
