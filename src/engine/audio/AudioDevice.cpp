/*
 * Plays voices through a fixed set of OpenAL sources, to the sound card or, offscreen, into a
 * stereo mix that Update and Render return. Both lead to Commit, which carries the voices' wishes
 * over to OpenAL: it frees what has ended, finds clips that aren't ready, gives sources to
 * starting voices and then pauses and starts them in groups. A source is held by a voice, waits in
 * the free list, or fades out in the context's leaving list, and must go back to the free list
 * before it is used again.
 */
#include "engine/audio/AudioDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/audio/AudioBuffer.h"
#include "engine/audio/AudioVoice.h"

namespace engine {

namespace {

// After a longer frame the rest is left out, as speakers would have played it by then.
constexpr int kMaxFramesPerUpdate = AudioDevice::kSampleRate;
// OpenAL spreads a mono sound over the speakers; this brings it back to a stereo sound's level.
constexpr float kMonoGain = 0.5f / 0.297831f;
// Seconds. Shorter ones are handed to the device at once, to be heard without delay.
constexpr double kShortClip = 5;
constexpr double kForgetAfter = 60;  // seconds
// What speakers take a moment to play.
constexpr uint64_t kLeavingUpdates = 4;

// alBufferData copies the samples, so the caller may drop them. This also runs on background
// threads, which works because alcMakeContextCurrent sets the context for the whole process.
ALuint MakeBuffer(const std::vector<int16_t>& samples, int channels, int sampleRate) {
  ALuint id = 0;
  alGenBuffers(1, &id);
  alBufferData(id, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
               static_cast<ALsizei>(samples.size() * sizeof(int16_t)), sampleRate);
  return id;
}

}  // namespace

AudioDevice::AudioDevice(Output output)
    : _context(std::make_shared<Context>()), _offscreen(output == Output::Offscreen) {
  // Taken from what was asked for, before the fallback below: a game without a sound card mixes
  // offscreen too but still doesn't wait for clips.
  _context->waitsForClips = _offscreen;
  if (!_offscreen) {
    _context->device = alcOpenDevice(nullptr);
    if (!_context->device) {
      spdlog::warn("No sound card: the game plays in silence.");
      _offscreen = true;
    }
  }
  std::vector<ALCint> attributes{ALC_FREQUENCY, kSampleRate,   ALC_MONO_SOURCES,
                                 kMaxVoices,    ALC_HRTF_SOFT, ALC_FALSE};
  if (_offscreen) {
    _context->device = alcLoopbackOpenDeviceSOFT(nullptr);
    attributes.insert(attributes.end(),
                      {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                       ALC_FLOAT_SOFT, ALC_OUTPUT_LIMITER_SOFT, ALC_FALSE});
  }
  attributes.push_back(0);
  if (_context->device) {
    _context->context = alcCreateContext(_context->device, attributes.data());
  }
  if (!_context->context || !alcMakeContextCurrent(_context->context)) {
    throw std::runtime_error("the sound system does not start");
  }
  // Distances are told by Apply: a voice may be heard from its place in part only.
  alDistanceModel(AL_NONE);
  _freeSources.resize(kMaxVoices);
  alGenSources(kMaxVoices, _freeSources.data());
  for (ALuint source : _freeSources) {
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    // A mono voice at full volume has a gain of about 1.68, which the default maximum of 1 would
    // cut.
    alSourcef(source, AL_MAX_GAIN, kMonoGain);
  }
}

AudioDevice::~AudioDevice() {
  for (AudioVoice* voice : _voices) {
    Release(*voice);
    voice->_state = AudioVoice::State::Stopped;
    voice->_device = nullptr;
  }
  // Release leaves sources that still play in the leaving list; they must come back to the free
  // ones first, so that the next line deletes the lot.
  _context->FreeLeaving(_freeSources, true);
  alDeleteSources(static_cast<ALsizei>(_freeSources.size()), _freeSources.data());
}

std::span<const float> AudioDevice::Update(double seconds) {
  _mix.clear();
  if (_paused) return _mix;
  _now += std::max(seconds, 0.0);
  ForgetUnheard();
  if (!_offscreen) {
    Commit();
    return _mix;
  }
  _owedFrames += std::max(seconds, 0.0) * kSampleRate;
  int frames = static_cast<int>(std::min<double>(_owedFrames, kMaxFramesPerUpdate));
  // Keeps the fraction and drops the whole frames, mixed or not: 735.4 owed frames give 735 now
  // and leave 0.4, while those above the limit are lost.
  _owedFrames -= std::floor(_owedFrames);
  Mix(frames);
  return _mix;
}

std::vector<float> AudioDevice::Render(int frames) {
  if (!_offscreen) throw std::logic_error("only an offscreen device renders");
  _mix.clear();
  if (!_paused) Mix(frames);
  return _mix;
}

void AudioDevice::Mix(int frames) {
  Commit();
  _mix.resize(static_cast<size_t>(frames) * 2);
  if (frames > 0) alcRenderSamplesSOFT(_context->device, _mix.data(), frames);
  ReleaseEnded();
}

void AudioDevice::Pause() {
  if (!_paused && !_offscreen) alcDevicePauseSOFT(_context->device);
  _paused = true;
}

void AudioDevice::Resume() {
  if (_paused && !_offscreen) alcDeviceResumeSOFT(_context->device);
  _paused = false;
}

void AudioDevice::Commit() {
  ReleaseEnded();
  _context->FindUnready(*this);
  ++_context->updates;
  _context->FreeLeaving(_freeSources, false);
  std::vector<ALuint> starting, pausing;
  // OpenAL Soft holds changes back from here until alcProcessContext, so that they are heard
  // together.
  alcSuspendContext(_context->context);
  for (AudioVoice* voice : _voices) {
    if (voice->_state == AudioVoice::State::Stopped) {
      Release(*voice);
      continue;
    }
    bool playing = voice->_state == AudioVoice::State::Playing;
    // A pending seek means start or jump. While the clip isn't ready the seek stays, and the next
    // update tries again.
    if (playing && voice->_seek) {
      if (_context->MustWait(*voice)) continue;
      if (!Acquire(*voice)) continue;
      alSourcei(voice->_source, AL_SAMPLE_OFFSET, static_cast<ALint>(*voice->_seek));
      voice->_seek.reset();
      starting.push_back(voice->_source);
    } else if (voice->_source) {
      ALint state = 0;
      alGetSourcei(voice->_source, AL_SOURCE_STATE, &state);
      if (playing && state == AL_PAUSED) starting.push_back(voice->_source);
      if (!playing && state == AL_PLAYING) pausing.push_back(voice->_source);
    }
    if (voice->_source) Apply(*voice);
  }
  alSourcePausev(static_cast<ALsizei>(pausing.size()), pausing.data());
  alcProcessContext(_context->context);
  // One call for the whole list, so that voices begun in the same update run in step.
  alSourcePlayv(static_cast<ALsizei>(starting.size()), starting.data());
}

// The voices whose clips can't start in this update.
void AudioDevice::Context::FindUnready(AudioDevice& owner) {
  for (HandOver& handOver : handOvers) {
    if (handOver.id.wait_for(std::chrono::seconds(0)) != std::future_status::ready) continue;
    handOver.buffer->id = handOver.id.get();
  }
  std::erase_if(handOvers, [](const HandOver& handOver) { return !handOver.id.valid(); });
  unready.clear();
  if (waitsForClips) return;
  for (const AudioVoice* voice : owner._voices) {
    if (voice->_state != AudioVoice::State::Playing || !voice->_seek) continue;
    AudioClip& clip = *voice->_clip;
    if (clip._buffer && clip._buffer->owner.expired()) clip._buffer.reset();
    if (!clip._buffer) clip.Preload();
    if (!clip._buffer && clip.IsDecoded()) {
      // A clip without a file has to keep its samples, as it can't decode them again, so it isn't
      // handed over, which would move them out.
      if (clip._file.empty() || clip.Length() < kShortClip) {
        owner.BufferOf(clip);
      } else {
        clip.Samples();
        // Stands in the clip with id 0 while the samples are on their way: that keeps the next
        // update from starting a second hand-over, and the clip's voices from starting too early.
        clip._buffer = std::make_shared<AudioClip::Buffer>();
        clip._buffer->owner = owner._context;
        handOvers.push_back(
            {clip._buffer,
             std::async(std::launch::async, [samples = std::exchange(clip._samples, {}),
                                             channels = clip._channels, rate = clip._sampleRate] {
               return MakeBuffer(samples, channels, rate);
             })});
      }
    }
    if (!clip._buffer || !clip._buffer->id) unready.push_back(voice);
  }
}

// Loops with the same `_playedAt` wait for one another: if the clip of one isn't ready, none of
// them starts, or they would run out of step.
bool AudioDevice::Context::MustWait(const AudioVoice& voice) const {
  return std::ranges::any_of(unready, [&](const AudioVoice* other) {
    return other == &voice || (voice.loop && other->loop && other->_playedAt == voice._playedAt);
  });
}

void AudioDevice::ReleaseEnded() {
  for (AudioVoice* voice : _voices) {
    // With a seek pending the voice is about to start again, so a stopped source is not its end.
    if (!voice->_source || voice->_seek) continue;
    ALint state = 0;
    alGetSourcei(voice->_source, AL_SOURCE_STATE, &state);
    if (state != AL_STOPPED) continue;
    Release(*voice);
    voice->_state = AudioVoice::State::Stopped;
  }
}

// A long clip whose voices have all been still for a while is unpacked again when it is wanted.
void AudioDevice::ForgetUnheard() {
  for (const AudioVoice* voice : _voices) {
    const auto& clip = voice->_clip;
    if (voice->_state == AudioVoice::State::Stopped || clip->_file.empty()) continue;
    if (clip->Length() < kShortClip) continue;
    auto known =
        std::ranges::find(_music, clip, [](const Heard& heard) { return heard.clip.lock(); });
    if (known == _music.end()) known = _music.insert(known, {clip, 0});
    // Stamped at each update while a voice plays or pauses, so the 60 seconds count from the last
    // time one wasn't stopped.
    known->at = _now;
  }
  std::erase_if(_music, [this](const Heard& heard) {
    if (_now - heard.at < kForgetAfter) return heard.clip.expired();
    // Without its buffer the clip is decoded from its file at the next start.
    if (auto clip = heard.clip.lock()) clip->_buffer.reset();
    return true;
  });
}

size_t AudioDevice::MusicBytes() const {
  size_t bytes = 0;
  for (const Heard& heard : _music) {
    auto clip = heard.clip.lock();
    if (clip && clip->_buffer) {
      bytes += static_cast<size_t>(clip->_frames * clip->_channels) * sizeof(int16_t);
    }
  }
  return bytes;
}

// OpenAL refuses to take the buffer off a source that plays, so it is stopped first; a buffer
// still attached couldn't be deleted.
static void Empty(ALuint source) {
  alSourceStop(source);
  alSourcei(source, AL_BUFFER, 0);
}

void AudioDevice::Release(AudioVoice& voice) {
  ALuint source = std::exchange(voice._source, 0);
  if (!source) return;
  ALint state = 0;
  alGetSourcei(source, AL_SOURCE_STATE, &state);
  // Muted but still running for four updates: released at update 10, the source is freed at update
  // 14, when FreeLeaving finds its time come.
  if (state == AL_PLAYING) {
    alSourcef(source, AL_GAIN, 0);
    _context->leaving.push_back({source, _context->updates + kLeavingUpdates});
    return;
  }
  Empty(source);
  _freeSources.push_back(source);
}

void AudioDevice::Context::FreeLeaving(std::vector<ALuint>& freeSources, bool all) {
  std::erase_if(leaving, [&](const Leaving& left) {
    if (!all && updates < left.until) return false;
    Empty(left.source);
    freeSources.push_back(left.source);
    return true;
  });
}

/// Gives the voice a source ready to start, if need be that of the least important voice.
bool AudioDevice::Acquire(AudioVoice& voice) {
  if (!voice._source && _freeSources.empty()) _context->FreeLeaving(_freeSources, true);
  if (!voice._source && _freeSources.empty()) {
    AudioVoice* least = nullptr;
    for (AudioVoice* other : _voices) {
      if (!other->_source) continue;
      if (!least || other->priority > least->priority ||
          (other->priority == least->priority && other->_started < least->_started)) {
        least = other;
      }
    }
    // A higher number is less important. If the least important sounding voice still outranks the
    // new one, the new one is stopped; at equal priority the voice started longest ago yields.
    if (least->priority < voice.priority) {
      voice.Stop();
      return false;
    }
    Release(*least);
    least->Stop();
    // If the source was playing, Release put it in the leaving list; this fetches it back at once.
    _context->FreeLeaving(_freeSources, true);
  }
  if (!voice._source) {
    voice._source = _freeSources.back();
    _freeSources.pop_back();
  }
  voice._started = ++_starts;
  // Brings the source to its initial state, since OpenAL allows no other buffer on one that plays
  // or is paused.
  alSourceRewind(voice._source);
  alSourcei(voice._source, AL_BUFFER, static_cast<ALint>(BufferOf(*voice._clip)));
  return true;
}

void AudioDevice::Apply(const AudioVoice& voice) const {
  float blend = Clamp01(voice.spatialBlend);
  Vec3 offset = voice.position - listener.position;
  // Never zero, so the divisions below hold even where the voice is at the listener's own place.
  float nearest = std::max(voice.minDistance, 1e-3f);
  float distance = std::clamp(offset.Length(), nearest, std::max(voice.maxDistance, nearest));
  float gain = Clamp01(voice.volume) * Clamp01(listener.volume);
  if (voice.group) gain *= voice.group->Gain();
  if (voice._clip->Channels() == 1) gain *= kMonoGain;
  // With a nearest of 2 and a distance of 8 the factor is a quarter at full blend, and 0.625 at a
  // blend of one half.
  gain *= Lerp(1.0f, nearest / distance, blend);
  // The engine looks towards +z, OpenAL towards -z.
  Vec3 ahead{0, 0, -1};
  Vec3 direction = Lerp(ahead, Vec3(offset.x, offset.y, -offset.z) / distance, blend);
  alSource3f(voice._source, AL_POSITION, direction.x, direction.y, direction.z);
  alSourcef(voice._source, AL_GAIN, gain);
  alSourcef(voice._source, AL_PITCH, std::clamp(voice.pitch, 0.01f, 16.0f));
  alSourcei(voice._source, AL_LOOPING, voice.loop);
}

unsigned AudioDevice::BufferOf(AudioClip& clip) {
  if (clip._buffer && !clip._buffer->owner.expired()) return clip._buffer->id;
  const std::vector<int16_t>& samples = clip.Samples();
  clip._buffer = std::make_shared<AudioClip::Buffer>();
  clip._buffer->owner = _context;
  clip._buffer->id = MakeBuffer(samples, clip._channels, clip._sampleRate);
  // These can be decoded again from the file. Swapping with an empty vector frees the memory,
  // which clear() wouldn't.
  if (!clip._file.empty()) std::vector<int16_t>().swap(clip._samples);
  return clip._buffer->id;
}

}  // namespace engine
