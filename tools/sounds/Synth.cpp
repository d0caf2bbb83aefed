/*
 * Builds notes and noises as mono sample buffers, then mixes them onto stereo tapes that are
 * treated and written out as Ogg Vorbis. Most instruments only choose parameters for one of three
 * generators: decaying sines, steady harmonics with vibrato, or filtered noise. The plucked string
 * and the kick run loops of their own. A caller places the finished buffers on a Tape, applies
 * reverb or filtering, measures and scales it, and saves it last. Random draws share one
 * generator, so the order in which sounds are made is part of the result.
 */
#include "Synth.h"

#include <sndfile.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <stdexcept>

namespace sounds {

namespace {

// The fixed seed makes runs repeat. An extra draw anywhere shifts the numbers that all later
// sounds receive, so their noise changes too.
std::mt19937 randomBits(7);

// One sine of a struck body: ratio multiplies the base frequency, level is the starting amplitude,
// and decay is the time in seconds to fall to 1/e.
struct Mode {
  float ratio, level, decay;
};

// Rounds to the nearest frame, so 0.35 s gives 15435. The time must not be negative, as the result
// is unsigned.
size_t FramesOf(double seconds) {
  return static_cast<size_t>(std::llround(seconds * kRate));
}

/// A struck body: a few sines, the higher the shorter.
Sound Strike(float hertz, std::span<const Mode> modes, float knock) {
  // The first mode sets the length, so there must be at least one. After seven decays it is down
  // to about 0.001 of its start.
  Sound sound(FramesOf(modes[0].decay * 7));
  for (const Mode& mode : modes) {
    float f = hertz * mode.ratio;
    // Keeps partials well below half the sample rate, above which they would fold back as false
    // tones. The marimba's 9.6 partial drops out for notes above about 1667 Hz.
    if (f > 16000) continue;
    float step = 2 * kPi * f / kRate;
    // Factor per frame, so that multiplying it in at each step gives the exponential decay without
    // calling exp for each sample.
    float decay = std::exp(-1 / (mode.decay * kRate));
    float level = mode.level;
    for (size_t i = 0; i < sound.size(); ++i, level *= decay) {
      sound[i] += level * std::sin(step * static_cast<float>(i));
    }
  }
  // The knock of the mallet is low-passed noise that fades linearly to nothing within 12 ms, about
  // 529 frames.
  float smooth = 0;
  for (size_t i = 0; i < FramesOf(0.012) && i < sound.size(); ++i) {
    smooth += 0.15f * (Random(-1, 1) - smooth);
    sound[i] += knock * smooth * (1 - static_cast<float>(i) / (0.012f * kRate));
  }
  // Starts from zero over 1.4 ms, so that the onset does not click.
  for (size_t i = 0; i < 60; ++i) sound[i] *= static_cast<float>(i) / 60;
  return sound;
}

/// Harmonics with vibrato and soft ends.
Sound Blow(float hertz, float seconds, std::span<const float> harmonics, float attack,
           float release, float breath) {
  Sound sound(FramesOf(seconds + release));
  float phase = 0, smooth = 0, low = 0;
  // Drawn once per note, so notes sounding together do not waver in step.
  float vibrato = Random(4.6f, 5.4f);
  for (size_t i = 0; i < sound.size(); ++i) {
    float t = static_cast<float>(i) / kRate;
    // The vibrato waits 0.2 s and reaches its full depth of 0.5 percent at 0.6 s, so short notes
    // stay straight.
    float depth = 0.005f * std::clamp((t - 0.2f) / 0.4f, 0.0f, 1.0f);
    // The frequency changes from frame to frame, so the phase is summed up rather than computed
    // from t. It counts cycles; dropping whole ones keeps the float precise and is inaudible,
    // because the harmonics are whole multiples.
    phase += hertz * (1 + depth * std::sin(2 * kPi * vibrato * t)) / kRate;
    phase -= std::floor(phase);
    float wave = 0;
    for (size_t h = 0; h < harmonics.size(); ++h) {
      wave += harmonics[h] * std::sin(2 * kPi * phase * static_cast<float>(h + 1));
    }
    // Breath is the difference of two low-passes, which leaves a middle band of the noise.
    smooth += 0.3f * (Random(-1, 1) - smooth);
    low += 0.05f * (smooth - low);
    wave += breath * (smooth - low);
    // The attack follows a smooth S-curve, 0.5 at its middle. The release starts at `seconds` and
    // is squared, so it is at 0.25 halfway.
    float in = std::min(t / attack, 1.0f);
    float out = std::clamp((seconds + release - t) / release, 0.0f, 1.0f);
    sound[i] = wave * in * in * (3 - 2 * in) * out * out;
  }
  return sound;
}

// Two low-passes in a row cut above highHertz, and subtracting a third removes what lies below
// lowHertz. Filtering leaves an unpredictable level, so the callers normalize the result, Clap
// after summing its bursts.
Sound Noise(float lowHertz, float highHertz, float attack, float decay) {
  Sound sound(FramesOf(attack + decay * 7));
  // Coefficient of a one-pole low-pass: 5000 Hz gives about 0.51, 900 Hz about 0.12.
  float a = 1 - std::exp(-2 * kPi * highHertz / kRate);
  float b = 1 - std::exp(-2 * kPi * lowHertz / kRate);
  float first = 0, second = 0, low = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    float t = static_cast<float>(i) / kRate;
    first += a * (Random(-1, 1) - first);
    second += a * (first - second);
    low += b * (second - low);
    sound[i] = (second - low) * (t < attack ? t / attack : std::exp((attack - t) / decay));
  }
  return sound;
}

void Gain(Sound& sound, float gain) {
  for (float& sample : sound) sample *= gain;
}

// The tiny starting value avoids a division by zero, so a silent sound stays silent.
void Normalize(Sound& sound, float peak) {
  float highest = 1e-9f;
  for (float sample : sound) highest = std::max(highest, std::abs(sample));
  Gain(sound, peak / highest);
}

}  // namespace

// Takes a capital letter, an optional sign and a single octave digit at the end. "Bb3" is 11 - 1 +
// 12 * 4 = 58. Another letter, or a name of one character, throws std::out_of_range.
int Pitch(std::string_view name) {
  constexpr std::array<int, 7> kSteps{9, 11, 0, 2, 4, 5, 7};  // A to G
  int pitch = kSteps.at(static_cast<size_t>(name.at(0) - 'A'));
  if (name.at(1) == '#') ++pitch;
  if (name.at(1) == 'b') --pitch;
  return pitch + 12 * (name.back() - '0' + 1);
}

// Pitch 69 is 440 Hz and 12 steps double it. Fractions are allowed; Strings uses them to detune.
float Hertz(float pitch) {
  return 440 * std::exp2((pitch - 69) / 12);
}

// Keeps the top 24 bits, as many as a float holds exactly, so the fraction stays below 1. The
// arithmetic is spelled out here because the standard distributions may differ between libraries.
float Random(float low, float high) {
  return low + (high - low) * static_cast<float>(randomBits() >> 8) / (1 << 24);
}

// Higher bars ring shorter: 0.34 s at 262 Hz, about 0.23 s an octave up. Velocity raises the upper
// partials and then the whole sound, so a harder stroke is brighter as well as louder. The partial
// at 1.003 beats slowly against the fundamental.
Sound Marimba(int pitch, float velocity) {
  float hertz = Hertz(static_cast<float>(pitch));
  float ring = 0.34f * std::pow(262 / hertz, 0.55f);
  std::array<Mode, 4> modes{{{1, 0.85f, ring},
                             {1.003f, 0.1f, ring * 1.3f},
                             {3.93f, 0.22f * velocity, ring * 0.22f},
                             {9.6f, 0.07f * velocity * velocity, ring * 0.07f}}};
  Sound sound = Strike(hertz, modes, 0.5f * velocity);
  Gain(sound, velocity);
  return sound;
}

Sound Kalimba(int pitch, float velocity) {
  float hertz = Hertz(static_cast<float>(pitch));
  float ring = 0.55f * std::pow(392 / hertz, 0.6f);
  std::array<Mode, 4> modes{{{1, 0.8f, ring},
                             {2.0f, 0.12f, ring * 0.5f},
                             {5.4f, 0.1f * velocity, ring * 0.12f},
                             {1.004f, 0.15f, ring * 1.2f}}};
  Sound sound = Strike(hertz, modes, 0.35f * velocity);
  Gain(sound, velocity);
  return sound;
}

// The knock passed to Strike is constant here, so velocity affects it only through the final gain.
Sound Celesta(int pitch, float velocity) {
  float hertz = Hertz(static_cast<float>(pitch));
  float ring = 0.6f * std::pow(523 / hertz, 0.5f);
  std::array<Mode, 4> modes{{{1, 0.75f, ring},
                             {2.002f, 0.1f, ring * 0.7f},
                             {4.01f, 0.14f * velocity, ring * 0.3f},
                             {1.002f, 0.15f, ring * 1.4f}}};
  Sound sound = Strike(hertz, modes, 0.08f);
  Gain(sound, velocity);
  return sound;
}

// A Karplus-Strong string: one period of noise circulates in a delay line and loses a little,
// mostly treble, on each round.
Sound Pluck(int pitch, float velocity, float seconds) {
  float hertz = Hertz(static_cast<float>(pitch));
  float period = kRate / hertz - 0.5f;  // the string's own filter delays by half a frame
  auto length = static_cast<size_t>(period);
  float fraction = period - static_cast<float>(length);
  // The line holds whole frames only; an all-pass filter supplies the rest. At 441 Hz the period
  // is 100 frames: 99 in the line, 0.5 from the averaging, and 0.5 from the all-pass with tune
  // 1/3.
  float tune = (1 - fraction) / (1 + fraction);
  Sound string(length);
  float brightness = 0.12f + 0.3f * velocity, smooth = 0;
  // The second pass overwrites the first, which only lets the filter settle before the samples
  // that count.
  for (int pass = 0; pass < 2; ++pass) {
    for (float& sample : string) sample = smooth += brightness * (Random(-1, 1) - smooth);
  }
  // A constant offset would pass the averaging undamped by it and linger like the fundamental.
  float mean = 0;
  for (float sample : string) mean += sample / static_cast<float>(length);
  for (float& sample : string) sample -= mean;
  // Plucked at a fifth of its length.
  Sound plucked = string;
  // Reads the untouched string while writing the copy. The fifth harmonic nearly repeats after a
  // fifth of the length, so only about 0.2 of it remains.
  for (size_t i = 0; i < length; ++i) plucked[i] -= 0.8f * string[(i + length / 5) % length];
  string = plucked;

  Sound sound(FramesOf(seconds * 1.3));
  // Loss per round. The string makes hertz * seconds rounds in `seconds`, which leaves 10^-2.6, or
  // -52 dB.
  float loss = std::pow(10.0f, -2.6f / (hertz * seconds));
  float last = 0, in = 0, out = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    float& sample = string[i % length];
    sound[i] = sample;
    float damped = loss * 0.5f * (sample + last);
    last = sample;
    out = tune * (damped - out) + in;
    in = damped;
    sample = out;
  }
  Normalize(sound, velocity);
  // Fades the last 0.3 of the 1.3 lengths, so the fade begins at `seconds`.
  size_t end = FramesOf(seconds * 0.3);
  for (size_t i = 0; i < end; ++i) {
    sound[sound.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(end);
  }
  for (size_t i = 0; i < 50; ++i) sound[i] *= static_cast<float>(i) / 50;
  return sound;
}

// Harmonic levels follow a string plucked at 0.28 of its length, which makes the seventh very
// weak. Higher ones die sooner: 0.42 s for the first, 0.29 s for the second.
Sound Bass(int pitch, float velocity, float seconds) {
  std::array<Mode, 7> modes{};
  for (size_t h = 0; h < modes.size(); ++h) {
    float n = static_cast<float>(h + 1);
    modes[h] = {n, std::abs(std::sin(n * kPi * 0.28f)) / std::pow(n, 1.45f) * 0.9f,
                0.42f / (1 + 0.45f * (n - 1))};
  }
  Sound sound = Strike(Hertz(static_cast<float>(pitch)), modes, 0.5f);
  // Long notes are not stretched: Strike yields 2.94 s at most, and the fade covers the last 0.08
  // s of whatever is left.
  sound.resize(std::min(sound.size(), FramesOf(seconds + 0.08)));
  size_t end = FramesOf(0.08);
  for (size_t i = 0; i < end && i < sound.size(); ++i) {
    sound[sound.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(end);
  }
  Normalize(sound, velocity);
  return sound;
}

Sound Flute(int pitch, float velocity, float seconds) {
  std::array<float, 4> harmonics{0.8f, 0.16f * velocity, 0.06f * velocity, 0.02f};
  Sound sound = Blow(Hertz(static_cast<float>(pitch)), seconds, harmonics, 0.07f, 0.14f, 0.05f);
  Gain(sound, velocity);
  return sound;
}

// The odd harmonics dominate, as in a pipe closed at one end, and velocity strengthens the third,
// fifth and seventh.
Sound Clarinet(int pitch, float velocity, float seconds) {
  std::array<float, 7> harmonics{0.7f,  0.02f,           0.3f * velocity, 0.02f, 0.14f * velocity,
                                 0.01f, 0.05f * velocity};
  Sound sound = Blow(Hertz(static_cast<float>(pitch)), seconds, harmonics, 0.035f, 0.07f, 0.015f);
  Gain(sound, velocity);
  return sound;
}

Sound Strings(int pitch, float velocity, float seconds) {
  std::array<float, 8> harmonics{};
  for (size_t h = 0; h < harmonics.size(); ++h) {
    harmonics[h] = 0.6f / std::pow(static_cast<float>(h + 1), 1.9f);
  }
  // Up to 6 cents either way, so repeated calls at one pitch beat against each other.
  float detuned = static_cast<float>(pitch) + Random(-0.06f, 0.06f);
  Sound sound = Blow(Hertz(detuned), seconds, harmonics, 0.45f, 0.7f, 0.01f);
  Gain(sound, velocity);
  return sound;
}

Sound Kick(float velocity) {
  Sound sound(FramesOf(0.35));
  float phase = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    float t = static_cast<float>(i) / kRate;
    // The pitch falls from 122 Hz towards 52 Hz with a time constant of 25 ms.
    phase += (52 + 70 * std::exp(-t / 0.025f)) / kRate;
    sound[i] = velocity * std::sin(2 * kPi * phase) * std::exp(-t / 0.07f) *
               std::min(t / 0.002f, 1.0f) * std::min((0.35f - t) / 0.05f, 1.0f);
  }
  return sound;
}

Sound Brush(float velocity) {
  Sound sound = Noise(900, 5000, 0.008f, 0.05f);
  Normalize(sound, velocity);
  return sound;
}

Sound Shaker(float velocity) {
  Sound sound = Noise(4500, 9000, 0.022f, 0.018f);
  Normalize(sound, velocity);
  return sound;
}

Sound Clap(float velocity) {
  Sound sound(FramesOf(0.4));
  // Three bursts, the last with a longer tail. It ends near 0.34 s and must fit the 0.4 s buffer,
  // so longer delays or decays need a longer one.
  for (float delay : {0.0f, 0.011f, 0.021f}) {
    Sound hand = Noise(700, 2600, 0.002f, delay > 0.02f ? 0.045f : 0.006f);
    for (size_t i = 0; i < hand.size(); ++i) sound[i + FramesOf(delay)] += hand[i];
  }
  Normalize(sound, velocity);
  return sound;
}

Sound Snap(float velocity) {
  Sound sound = Noise(1500, 3200, 0.001f, 0.012f);
  Normalize(sound, velocity);
  return sound;
}

Sound WoodBlock(float hertz, float velocity) {
  std::array<Mode, 3> modes{{{1, 0.8f, 0.03f}, {1.51f, 0.3f, 0.02f}, {2.7f, 0.15f, 0.008f}}};
  Sound sound = Strike(hertz, modes, 0.6f);
  Gain(sound, velocity);
  return sound;
}

Sound Puff(float lowHertz, float highHertz, float attack, float decay) {
  Sound sound = Noise(lowHertz, highHertz, attack, decay);
  Normalize(sound, 1);
  return sound;
}

Tape::Tape(double seconds, bool looped)
    : _left(FramesOf(seconds)), _right(FramesOf(seconds)), _looped(looped) {}

void Tape::Add(double second, const Sound& sound, float gain, float pan) {
  // Equal-power panning: the centre gives both sides a gain of 1, a hard side 1.41 and 0.
  float angle = (pan + 1) * kPi / 4;
  float left = gain * std::cos(angle) * std::sqrt(2.0f);
  float right = gain * std::sin(angle) * std::sqrt(2.0f);
  auto frames = static_cast<int64_t>(Frames());
  int64_t start = std::llround(second * kRate);
  for (size_t i = 0; i < sound.size(); ++i) {
    int64_t at = start + static_cast<int64_t>(i);
    // The second modulo handles starts before zero: with 100 frames, -3 becomes 97. Without
    // looping, frames outside the tape are dropped.
    if (_looped) at = ((at % frames) + frames) % frames;
    if (at < 0 || at >= frames) continue;
    _left[static_cast<size_t>(at)] += left * sound[i];
    _right[static_cast<size_t>(at)] += right * sound[i];
  }
}

// Mixes from the first frame on and stops at the shorter tape; nothing wraps, even if looped.
void Tape::Add(const Tape& other, float gain) {
  for (size_t i = 0; i < Frames() && i < other.Frames(); ++i) {
    _left[i] += gain * other._left[i];
    _right[i] += gain * other._right[i];
  }
}

// Six parallel combs build the echoes and three all-passes in series blur them. The tape keeps its
// length, so without looping a tail past the end is lost.
void Tape::Reverb(float wet, float roomSize) {
  struct Delay {
    Sound line;
    size_t at = 0;
    float damped = 0;
  };
  constexpr std::array<int, 6> kCombs{1439, 1559, 1693, 1801, 1931, 2069};
  constexpr std::array<int, 3> kDiffusers{241, 389, 541};
  for (Sound* channel : {&_left, &_right}) {
    // Longer delays on the right make the two echoes differ, which gives width.
    int spread = channel == &_left ? 0 : 37;
    std::vector<Delay> combs, diffusers;
    for (int frames : kCombs) combs.push_back({Sound(static_cast<size_t>(frames + spread))});
    for (int frames : kDiffusers) {
      diffusers.push_back({Sound(static_cast<size_t>(frames + spread))});
    }
    // Kept apart from the channel because both rounds must read the dry sound; the second round
    // overwrites the first.
    Sound echo(Frames());
    // A loop's first round fills the room with what still rings from its end.
    for (int round = _looped ? 0 : 1; round < 2; ++round) {
      for (size_t i = 0; i < Frames(); ++i) {
        float sum = 0;
        for (Delay& comb : combs) {
          float& cell = comb.line[comb.at];
          sum += cell;
          // Dulls the echo on each trip. roomSize must stay below 1 for it to die away; at 0.75,
          // 24 trips of about 40 ms take it down 60 dB.
          comb.damped += 0.55f * (cell - comb.damped);
          cell = (*channel)[i] + roomSize * comb.damped;
          comb.at = (comb.at + 1) % comb.line.size();
        }
        sum /= static_cast<float>(combs.size());
        for (Delay& diffuser : diffusers) {
          float& cell = diffuser.line[diffuser.at];
          float out = cell - 0.6f * sum;
          cell = sum + 0.6f * out;
          sum = out;
          diffuser.at = (diffuser.at + 1) % diffuser.line.size();
        }
        echo[i] = sum;
      }
    }
    for (size_t i = 0; i < Frames(); ++i) (*channel)[i] += wet * echo[i];
  }
}

void Tape::LowPass(float hertz) {
  float a = 1 - std::exp(-2 * kPi * hertz / kRate);
  for (Sound* channel : {&_left, &_right}) {
    float state = 0;
    // For a loop, the first round only brings the filter state to what it is at the end, so the
    // seam stays smooth.
    for (int round = _looped ? 0 : 1; round < 2; ++round) {
      Sound filtered(Frames());
      for (size_t i = 0; i < Frames(); ++i) filtered[i] = state += a * ((*channel)[i] - state);
      if (round == 1) *channel = filtered;
    }
  }
}

void Tape::Scale(float gain) {
  Gain(_left, gain);
  Gain(_right, gain);
}

void Tape::Trim(double longest) {
  size_t end = std::min(Frames(), FramesOf(longest));
  // About 48 dB below the peak. On a silent tape this is 0 and nothing is below it, so no silence
  // is cut.
  float floor = Peak() * 0.004f;
  while (end > 1 && std::abs(_left[end - 1]) < floor && std::abs(_right[end - 1]) < floor) --end;
  size_t fade = end / 3;
  for (Sound* channel : {&_left, &_right}) {
    channel->resize(end);
    for (size_t i = 0; i < fade; ++i) {
      float rest = static_cast<float>(i) / static_cast<float>(fade);
      (*channel)[end - 1 - i] *= rest * (2 - rest);
    }
    // Added after the cut and fade, so the result may exceed `longest` by 5 ms.
    channel->insert(channel->begin(), FramesOf(0.005), 0.0f);
  }
}

float Tape::Peak() const {
  float peak = 0;
  for (size_t i = 0; i < Frames(); ++i) {
    peak = std::max({peak, std::abs(_left[i]), std::abs(_right[i])});
  }
  return peak;
}

float Tape::Loudness() const {
  constexpr size_t kWindow = kRate / 5;
  // The floor avoids the logarithm of zero: silence reads -120 dB.
  float loudest = 1e-12f, sum = 0;
  float lowLeft = 0, lowRight = 0;
  Sound squares(Frames());
  for (size_t i = 0; i < Frames(); ++i) {
    // Follows what lies below roughly 140 Hz, to be subtracted.
    lowLeft += 0.02f * (_left[i] - lowLeft);
    lowRight += 0.02f * (_right[i] - lowRight);
    float left = _left[i] - lowLeft, right = _right[i] - lowRight;
    squares[i] = (left * left + right * right) / 2;
    // A running sum over 8820 frames. Shorter sounds are still divided by the whole window, so 0.1
    // s of steady tone reads 3 dB lower.
    sum += squares[i] - (i >= kWindow ? squares[i - kWindow] : 0);
    loudest = std::max(loudest, sum / kWindow);
  }
  return 10 * std::log10(loudest);
}

void Tape::Save(const std::string& file, bool mono) const {
  SF_INFO info{};
  info.samplerate = kRate;
  info.channels = mono ? 1 : 2;
  info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
  SNDFILE* handle = sf_open(file.c_str(), SFM_WRITE, &info);
  if (!handle) throw std::runtime_error(file + ": " + sf_strerror(nullptr));
  double quality = 0.45;
  // Must come before the first write, when the encoder is set up.
  sf_command(handle, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof(quality));
  Sound samples;
  for (size_t i = 0; i < Frames(); ++i) {
    if (mono) {
      samples.push_back((_left[i] + _right[i]) / 2);
    } else {
      samples.insert(samples.end(), {_left[i], _right[i]});
    }
  }
  // The encoder keeps a whole call on its stack.
  constexpr size_t kChunk = 4096;
  // Counts samples, not frames. The chunk is even, so a stereo pair is never split between calls.
  for (size_t i = 0; i < samples.size(); i += kChunk) {
    sf_write_float(handle, &samples[i],
                   static_cast<sf_count_t>(std::min(kChunk, samples.size() - i)));
  }
  sf_close(handle);
}

}  // namespace sounds
