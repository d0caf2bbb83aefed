/*
 * Keeps what a voice is meant to do (clip, state and pending seek) for the device to carry out;
 * the one OpenAL call here only reads the position back. The device lists each voice by plain
 * pointer, so the destructor gives back the source and leaves the list.
 */
#include "engine/audio/AudioVoice.h"

#include <AL/al.h>

#include <algorithm>

#include "engine/audio/AudioBuffer.h"

namespace engine {

AudioVoice::AudioVoice(AudioDevice& device) : _device(&device) {
  device._voices.push_back(this);
}

AudioVoice::~AudioVoice() {
  if (!_device) return;
  _device->Release(*this);
  std::erase(_device->_voices, this);
}

void AudioVoice::SetClip(std::shared_ptr<AudioClip> clip) {
  if (clip == _clip) return;
  Stop();
  if (_device) _device->Release(*this);
  _clip = std::move(clip);
  if (_clip) _clip->Preload();
}

void AudioVoice::Play() {
  if (!_clip || !_device) return;
  // A pause keeps its pending seek or none, so it resumes in place; a stopped voice keeps what
  // `SetTime` chose.
  if (_state == State::Playing) _seek = 0;
  if (_state == State::Stopped && !_seek) _seek = 0;
  _playedAt = _device->_context->updates;
  _state = State::Playing;
}

void AudioVoice::Stop() {
  _state = State::Stopped;
  _seek.reset();
}

void AudioVoice::Pause() {
  if (_state == State::Playing) _state = State::Paused;
}

double AudioVoice::Time() const {
  if (!_clip) return 0;
  int64_t frame = _seek.value_or(0);
  // A pending seek wins, as the source hasn't moved there yet.
  if (!_seek && _source && _state != State::Stopped) {
    ALint offset = 0;
    alGetSourcei(_source, AL_SAMPLE_OFFSET, &offset);
    frame = offset;
  }
  return static_cast<double>(frame) / _clip->SampleRate();
}

void AudioVoice::SetTime(double seconds) {
  if (!_clip) return;
  double last = static_cast<double>(_clip->Frames() - 1);
  _seek = static_cast<int64_t>(std::clamp(seconds * _clip->SampleRate() + 0.5, 0.0, last));
}

}  // namespace engine
