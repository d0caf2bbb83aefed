#pragma once

#include <cstdint>
#include <filesystem>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// One sound or loop. Only the file's head is read at first; the samples are decoded once, when
/// first played or asked for, or ahead of time in the background after `Preload`.
class AudioClip {
 public:
  /// The clip is named after the file, without its extension. Throws std::runtime_error when the
  /// file is missing or no sound.
  static std::shared_ptr<AudioClip> Load(const std::filesystem::path& file);
  /// From interleaved samples; one or two channels.
  AudioClip(std::string name, int sampleRate, int channels, std::vector<int16_t> samples);
  ~AudioClip();

  const std::string& Name() const { return _name; }
  /// In seconds.
  double Length() const { return static_cast<double>(_frames) / _sampleRate; }
  int64_t Frames() const { return _frames; }
  int SampleRate() const { return _sampleRate; }
  int Channels() const { return _channels; }

  void Preload();
  /// False while the background is busy with it.
  bool IsDecoded() const;
  /// Interleaved. Decodes again when a device has taken the samples over.
  const std::vector<int16_t>& Samples();

 private:
  friend class AudioDevice;
  struct Buffer;

  AudioClip() = default;

  std::string _name;
  std::filesystem::path _file;
  int _sampleRate = 1;
  int _channels = 1;
  int64_t _frames = 0;
  std::vector<int16_t> _samples;
  std::future<std::vector<int16_t>> _decoding;
  std::shared_ptr<Buffer> _buffer;
};

}  // namespace engine
