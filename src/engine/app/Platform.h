#pragma once

#include <memory>
#include <string>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMixer.h"
#include "engine/platform/Clock.h"
#include "engine/platform/DeviceServices.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/platform/MainThreadQueue.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/WorkerTimer.h"

namespace engine {

class FontLibrary;

// What outlives a restart of the game: the device with its files, clocks, sound and network. One
// exists at a time.
class Platform {
 public:
  // A live platform follows the real clock, plays aloud and reaches the network. Any other is
  // exact: time passes only through `Advance`, sound is mixed by it, and there is no network.
  struct Options {
    std::string dataFolder;
    std::string cloudFolder;  // "" for the folder "cloud" in the data
    // Speaks for all of the makers' services, as in "http://127.0.0.1:8080"; "" leaves each to its
    // own address. With one, a platform that isn't live reaches the network too.
    std::string makersServer;
    bool live = false;
    DateTime startUtc = DateTime(2026, 1, 1, 12, 0, 0);
  };

  explicit Platform(const Options& options);
  ~Platform();
  Platform(const Platform&) = delete;

  static Platform& Current() { return *s_current; }

  // Call it between two frames. Timers and queued actions that are due run; on an exact platform
  // time passes.
  void Advance(double seconds);

  // None on a live platform.
  ManualClock* Manual() const { return _manual; }
  FontLibrary& Fonts();

  // Where the stand-ins of the online services keep what lies in the cloud. Several devices, each
  // a game of its own, may share it at the same time.
  const std::string cloudFolder;
  const std::string makersServer;
  FolderLock folderLock;
  std::unique_ptr<Clock> clock;
  DataFolder files;
  Preferences preferences;
  TimerThread timers;
  MainThreadQueue mainThread;
  DeviceServices device;
  std::unique_ptr<HttpClient> http;
  AudioDevice audio;
  AudioMixer mixer;

 private:
  static Platform* s_current;
  ManualClock* _manual = nullptr;
  std::unique_ptr<FontLibrary> _fonts;
};

}  // namespace engine
