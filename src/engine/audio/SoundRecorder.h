#pragma once

#include <span>
#include <string>

namespace engine {

/// Writes stereo samples into a WAV file.
class SoundRecorder {
 public:
  /// Throws std::runtime_error when the file can't be made.
  SoundRecorder(const std::string& file, int sampleRate);
  ~SoundRecorder();
  SoundRecorder(const SoundRecorder&) = delete;
  SoundRecorder& operator=(const SoundRecorder&) = delete;

  void Write(std::span<const float> samples);

 private:
  void* _file;
};

}  // namespace engine
