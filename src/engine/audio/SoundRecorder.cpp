/*
 * Streams interleaved stereo floats into a WAV file through libsndfile, which stays open from
 * constructor to destructor.
 */
#include "engine/audio/SoundRecorder.h"

#include <sndfile.h>

#include <stdexcept>

namespace engine {

SoundRecorder::SoundRecorder(const std::string& file, int sampleRate) {
  SF_INFO info{.samplerate = sampleRate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
  _file = sf_open(file.c_str(), SFM_WRITE, &info);
  if (!_file) throw std::runtime_error("can't save the sound " + file);
}

SoundRecorder::~SoundRecorder() {
  sf_close(static_cast<SNDFILE*>(_file));
}

// The count is in single floats, not frames, so it must be even. Fewer written than asked for
// counts as a failure.
void SoundRecorder::Write(std::span<const float> samples) {
  auto count = static_cast<sf_count_t>(samples.size());
  if (sf_write_float(static_cast<SNDFILE*>(_file), samples.data(), count) != count) {
    throw std::runtime_error("can't save the sound: the disk may be full");
  }
}

}  // namespace engine
