#pragma once

#include <random>
#include <string>
#include <string_view>
#include <vector>

/// The instruments and the tape that the game's sounds are made with. All sounds are mono, peak
/// near 1 at full velocity and are the same in every run.
namespace sounds {

constexpr int kRate = 44100;
constexpr float kPi = 3.14159265f;

using Sound = std::vector<float>;

/// "C4" is 60, "Bb3" 58, "F#5" 78.
int Pitch(std::string_view name);
float Hertz(float pitch);
/// Uniform between the two.
float Random(float low, float high);

Sound Marimba(int pitch, float velocity);
Sound Kalimba(int pitch, float velocity);
Sound Celesta(int pitch, float velocity);
/// A plucked string that rings for about `seconds`.
Sound Pluck(int pitch, float velocity, float seconds);
Sound Bass(int pitch, float velocity, float seconds);
Sound Flute(int pitch, float velocity, float seconds);
Sound Clarinet(int pitch, float velocity, float seconds);
/// One voice of a string section; two calls give two players.
Sound Strings(int pitch, float velocity, float seconds);

Sound Kick(float velocity);
Sound Brush(float velocity);
Sound Shaker(float velocity);
Sound Clap(float velocity);
Sound Snap(float velocity);
Sound WoodBlock(float hertz, float velocity);
/// Noise between two frequencies that swells and dies away.
Sound Puff(float lowHertz, float highHertz, float attack, float decay);

/// A stereo recording. What runs over the end of a looped tape goes on at its start.
class Tape {
 public:
  Tape(double seconds, bool looped);

  /// `pan` runs from -1, left, to 1, right.
  void Add(double second, const Sound& sound, float gain = 1, float pan = 0);
  void Add(const Tape& other, float gain = 1);
  void Reverb(float wet, float roomSize = 0.75f);
  void LowPass(float hertz);
  void Scale(float gain);
  /// Fades out before the given end, and cuts the silence after the last sound. A moment of
  /// silence before the first keeps the encoder from smearing its attack.
  void Trim(double longest);

  size_t Frames() const { return _left.size(); }
  float Peak() const;
  /// In decibels: the loudest 0.2 s, the low bass left out as an ear does.
  float Loudness() const;
  void Save(const std::string& file, bool mono) const;

 private:
  Sound _left, _right;
  bool _looped;
};

}  // namespace sounds
