/*
 * Builds the device in one of two modes, live or exact, and moves it on between frames. The
 * members are built in the order of the header, which matters: the timers use the clock and the
 * device uses the preferences, so those come first. Current() works from the end of the
 * constructor to the start of the destructor.
 */
#include "engine/app/Platform.h"

#include "engine/platform/AssetPaths.h"
#include "engine/platform/LocalDevice.h"
#include "engine/text/FontLibrary.h"

namespace engine {

// Decibels, so that music and effects together never overload the speakers.
constexpr float kHeadroom = -5;

Platform* Platform::s_current = nullptr;

namespace {

std::unique_ptr<Clock> MakeClock(const Platform::Options& options) {
  if (options.live) return std::make_unique<SystemClock>();
  return std::make_unique<ManualClock>(options.startUtc);
}

std::unique_ptr<HttpClient> MakeHttp(bool hasNetwork) {
  if (hasNetwork) return std::make_unique<WebClient>();
  return std::make_unique<ScriptedHttpClient>();
}

}  // namespace

Platform::Platform(const Options& options)
    : cloudFolder(options.cloudFolder.empty() ? options.dataFolder + "/cloud"
                                              : options.cloudFolder),
      makersServer(options.makersServer),
      folderLock(options.dataFolder),
      clock(MakeClock(options)),
      files(options.dataFolder),
      preferences(options.dataFolder),
      timers(options.live ? TimerThread() : TimerThread(*clock)),
      device(MakeLocalDevice(preferences, options.dataFolder)),
      http(MakeHttp(options.live || !options.makersServer.empty())),
      audio(options.live ? AudioDevice::Output::Speakers : AudioDevice::Output::Offscreen),
      mixer({{"Output", ""}, {"Master", "Output"}, {"SFX", "Master"}, {"MUSIC", "Master"}}) {
  // -5 dB is about 0.56 of the amplitude. It is set on the root group, so that changing Master
  // leaves it alone.
  mixer.SetFloat("Output", kHeadroom);
  // Null for the SystemClock of a live platform.
  _manual = dynamic_cast<ManualClock*>(clock.get());
  s_current = this;
}

Platform::~Platform() {
  s_current = nullptr;
}

void Platform::Advance(double seconds) {
  preferences.EndStep();
  // Time moves before the timers look at it, and the queue comes last, so that anything they put
  // there needn't wait for the next step.
  if (_manual) _manual->Advance(seconds);
  timers.Update();
  mainThread.Drain();
}

FontLibrary& Platform::Fonts() {
  if (!_fonts) {
    _fonts = std::make_unique<FontLibrary>(AuthoredAssetsDir() / "fonts/fonts.json",
                                           BuiltAssetsDir() / "fonts");
  }
  return *_fonts;
}

}  // namespace engine
