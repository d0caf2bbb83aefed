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
  // A piece of music on its way to the device, in the background: it takes longer than a frame.
  struct HandOver {
    std::shared_ptr<AudioClip::Buffer> buffer;
    std::future<ALuint> id;
  };
  std::vector<HandOver> handOvers;
  // Sources that were stopped in the middle: silenced first, as a wave that is cut off clicks.
  struct Leaving {
    ALuint source;
    uint64_t until;  // this update
  };
  std::vector<Leaving> leaving;
  uint64_t updates = 0;
  std::vector<const AudioVoice*> unready;

  void FreeLeaving(std::vector<ALuint>& freeSources, bool all);
  void FindUnready(AudioDevice& owner);
  bool MustWait(const AudioVoice& voice) const;

  ~Context() {
    handOvers.clear();
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
  }
};

/// A clip's samples, taken over by a device; void once the device is gone.
struct AudioClip::Buffer {
  std::weak_ptr<AudioDevice::Context> owner;
  ALuint id = 0;  // none while it is on its way

  ~Buffer() {
    if (!owner.expired()) alDeleteBuffers(1, &id);
  }
};

}  // namespace engine
