#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Curve.h"
#include "toolkit/core/StageSingleton.h"

namespace engine {
class AudioSource;
}

namespace toolkit {

// The game's music. A track is a set of loops, the layers, that start together and go on for good;
// a variant of it is the layers that can be heard. Variants follow each other by chance until one
// is chosen. Tracks are authored in assets/templates/LayeredMusicPlayer.json; layers are names of
// the audio database.
class LayeredMusicPlayer : public StageSingleton<LayeredMusicPlayer> {
 public:
  struct MusicVariant {
    std::string Name;
    // How long it plays before the next one.
    float MaxDuration = 0;
    std::vector<std::string> Layers;
    std::vector<std::string> AllowedRandomVariations;

    bool Has(const std::string& layer) const;
    // One of those that may follow; empty when there is none.
    std::string GetRandomVariant() const;
  };
  struct MusicTrack {
    std::string Name;
    std::vector<MusicVariant> Variants;

    // Those of all variants, each once. Five at most sound together.
    std::vector<std::string> GetVariantLayers() const;
    const MusicVariant* GetVariant(std::string_view name) const;
    const MusicVariant* GetRandomVariant() const;
  };

  bool IsRandomEnabled() const { return _isRandomEnabled; }
  void SetRandomEnabled(bool enabled);

  // Empty before the first one.
  std::string CurrentTrack() const;
  // An unknown track changes nothing. A blank variant means any, and then others by chance. What is
  // chosen before there is anything to play it sounds once there is.
  void SelectTrack(const std::string& track, const std::string& variant = "");
  // Of the current track, from now on.
  void PlayVariant(const std::string& variant);
  // One that may follow the current one, and then others.
  void PlayRandomVariant();
  void StopCurrentTrack();

  void OnFrame() override;

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(LayeredMusicPlayer);
  void StartLayers();
  void OnAudioReady();
  void SelectVariant(const MusicVariant* variant);
  void Mute(const MusicVariant& variant);
  void Fade(engine::AudioSource* source, float volume);

  float _fadeDuration = 1;
  engine::Curve _fadeCurve = engine::Curve::Of(engine::Ease::InOutSine);
  std::vector<MusicTrack> _tracks;

  const MusicTrack* _currentTrack = nullptr;
  const MusicVariant* _currentVariant = nullptr;
  float _currentPlayingTime = 0;
  bool _isRandomEnabled = false;
  bool _isWaiting = false;
};

}  // namespace toolkit
