#pragma once

#include <AL/al.h>
#include <AL/alc.h>

#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioDevice.h"

namespace engine {

struct AudioDevice::Context {
  ALCdevice* device = nullptr;
  ALCcontext* context = nullptr;

  // Whether an update waits for clips that aren't decoded yet, rather than start them later.
  bool waitsForClips = true;
  uint64_t updates = 0;
  std::vector<const AudioVoice*> unready;

  void FindUnready(AudioDevice& owner);
  bool MustWait(const AudioVoice& voice) const;

  ~Context() {
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
  }
};

/// A clip's samples, taken over by a device; void once the device is gone.
struct AudioClip::Buffer {
  std::weak_ptr<AudioDevice::Context> owner;
  ALuint id = 0;

  ~Buffer() {
    if (!owner.expired()) alDeleteBuffers(1, &id);
  }
};

}  // namespace engine
