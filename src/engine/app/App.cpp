/*
 * Runs the game from its first scene to its end, either in a window by the real clock or offscreen
 * in fixed steps. Both loops go through Frame, which moves the platform, the input, the game and
 * the sound on in a set order. A window feeds its events in through Handle; offscreen, a macro or
 * a walk drives the game, and the run ends with pictures and a report. A restart replaces only the
 * GameRun, while platform, window and renderer stay.
 */
#include "engine/app/App.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <random>
#include <stdexcept>
#include <thread>
#include <tuple>

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/app/Report.h"
#include "engine/app/TouchMacro.h"
#include "engine/app/Walk.h"
#include "engine/audio/SoundRecorder.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Renderer.h"
#include "engine/platform/LocalDevice.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Window.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointer.h"
#include "engine/world/SceneRenderer.h"

namespace engine {

namespace {

// The step of offscreen play, which doesn't depend on how long a frame takes to work out.
constexpr double kFrame = 1.0 / 60.0;
// The shapes that the game is made for, width by height. In other windows it keeps to the middle.
constexpr double kSlimmest = 0.41, kBroadest = 0.75;
constexpr Color kBesideScreen{0.25f, 0.15f, 0.09f, 1};
constexpr double kShortestFrame = 0.9;  // of the display's own

using SteadyClock = std::chrono::steady_clock;
double SecondsSince(SteadyClock::time_point start) {
  return std::chrono::duration<double>(SteadyClock::now() - start).count();
}

// Adds what this thread works while it lives, without its waits: the same on a busy machine.
class WorkTimer {
 public:
  explicit WorkTimer(double& seconds) : _seconds(seconds), _start(Worked()) {}
  ~WorkTimer() { _seconds += Worked() - _start; }
  // A copy would add the same work a second time when it ends.
  WorkTimer(const WorkTimer&) = delete;

 private:
  static double Worked() {
    timespec worked{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &worked);
    return static_cast<double>(worked.tv_sec) + 1e-9 * static_cast<double>(worked.tv_nsec);
  }
  double& _seconds;
  double _start;
};

std::string DefaultDataFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  // An empty variable counts as unset. Without HOME too, the data goes below the current folder.
  if (data && *data) return std::string(data) + "/burrowell";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/burrowell";
}

// A given seed comes first. Offscreen runs otherwise share the seed 1, so that they can be
// repeated, and only play in a window is random.
uint64_t SeedOf(const AppOptions& options) {
  if (options.seed) return *options.seed;
  return options.offscreen ? 1 : std::random_device()();
}

class App {
 public:
  explicit App(const AppOptions& options)
      : _options(options),
        _platform(
            {.dataFolder = options.dataFolder.empty() ? DefaultDataFolder() : options.dataFolder,
             .cloudFolder = options.cloudFolder,
             .makersServer = options.makersServer,
             .live = !options.offscreen,
             .startUtc = options.clock.value_or(DateTime(2026, 1, 1, 12, 0, 0))}) {
    auto* device = dynamic_cast<LocalDeviceInfo*>(_platform.device.info.get());
    if (device && !options.language.empty()) device->facts.locale = options.language;
    if (!options.macroFile.empty()) _macro.Start(ReadScript(options.macroFile));
    if (!options.walkFile.empty()) {
      std::string walk = ReadScript(options.walkFile);
      try {
        _walk.emplace(walk);
      } catch (const std::runtime_error& e) {
        // Becomes the same kind of exception that ReadScript throws, so a faulty walk and an
        // unreadable file both count as bad arguments.
        throw std::invalid_argument(e.what());
      }
    }
    // Without pictures to take, playing needs no graphics at all.
    if (!options.offscreen || !options.shots.empty() || !options.pictureFolder.empty()) {
      _window.emplace(Window::Options{.title = "Burrowell",
                                      .width = options.width,
                                      .height = options.height,
                                      .offscreen = options.offscreen});
      _renderer.emplace();
    }
    if (!options.soundFile.empty()) _recorder.emplace(options.soundFile, AudioDevice::kSampleRate);
    // Made even without a renderer, since CountDrawCalls collects from it in runs that draw
    // nothing.
    _scene.emplace(_renderer ? &*_renderer : nullptr);
    // Comes before Start, so that the game finds the right screen size from its first step.
    Resize();
    Start();
  }

  // After an exception End may not have run, so the game can still be here. It has to go before
  // the scene renderer; the members then follow in reverse order, the platform after the window.
  ~App() {
    _run.reset();
    _scene.reset();
  }

  // Only play in a window reaches the player's browser, clipboard and photo folder; offscreen
  // these switches stay untouched. Each cast gives null for another kind of device, and that step
  // is then left out.
  int PlayInWindow() {
    if (auto* urls = dynamic_cast<LocalUrlOpener*>(_platform.device.urls.get())) {
      urls->useBrowser = true;
    }
    if (auto* clipboard = dynamic_cast<LocalClipboard*>(_platform.device.clipboard.get())) {
      clipboard->useDesktop = true;
    }
    if (auto* photos = dynamic_cast<LocalPhotoAlbum*>(_platform.device.photos.get())) {
      if (const char* home = std::getenv("HOME")) {
        photos->folder = std::string(home) + "/Pictures/Burrowell";
      }
    }
    auto* reminders = dynamic_cast<LocalNotificationCentre*>(_platform.device.notifications.get());
    if (reminders) {
      reminders->show = [this](const LocalNotification& next) {
        _window->CallAttention(next.title);
      };
    }
    auto last = SteadyClock::now();
    while (!_quit && !QuitRequested()) {
      for (WindowEvent& event : _window->Poll()) Handle(std::move(event));
      if (reminders) reminders->Update(_platform.clock->UtcNow());
      double passed = SecondsSince(last);
      // Moves on in paused rounds too, so the first frame after a pause gets about the 50 ms of
      // the last sleep and not the whole pause.
      last = SteadyClock::now();
      if (_paused) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        continue;
      }
      Frame(passed, true);
      // Asked after the frame, in which the focus may have changed.
      _window->SetTextInput(InputField::Focused() != nullptr);
      _window->Present();
      // A display that doesn't hold frames back would have them drawn as fast as they come.
      double left = kShortestFrame / Screen::RefreshRate() - SecondsSince(last);
      if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
    End();
    return 0;
  }

  int PlayOffscreen() {
    auto shots = _options.shots;
    // In order of time, so that one index is enough to walk through them.
    std::sort(shots.begin(), shots.end());
    size_t nextShot = 0;
    double played = 0, total = 0, worst = 0;
    std::string failure;
    while ((played < _options.seconds || (_walk && !_walk->IsDone())) && !QuitRequested()) {
      // A shot belongs to the frame in which its time is reached: one asked for at 1.01 s is taken
      // in the step from 1.0 to about 1.017 s. The sum here is the one that played holds after the
      // step, so this test and the saving below agree.
      bool takesShot = nextShot < shots.size() && shots[nextShot].first <= played + kFrame;
      _macro.Update(played);
      if (!_macro.Failure().empty()) failure = "the macro can't go on at: " + _macro.Failure();
      std::string picture = _walk ? Step(*_walk, played, failure) : "";
      if (_options.pictureFolder.empty()) picture.clear();
      takesShot |= !picture.empty();
      Frame(kFrame, takesShot);
      if (!picture.empty()) SaveShot(_options.pictureFolder + "/" + picture + ".png");
      // Stops only after the picture is saved, so a failed walk leaves one of the moment at which
      // it failed.
      if (!failure.empty()) break;
      total += _workedSeconds;
      // A scene is built, and first drawn, behind the loading screen.
      bool hasLoaded = _run->time.now - _run->time.sceneLoadedAt < 1.5 * kFrame;
      // The frame of the load and the one after it lie 0 and 1 steps from the load and are left
      // out; the next, at 2, counts. The half step makes room for rounding. The mean still
      // includes them all.
      if (!hasLoaded) worst = std::max(worst, _workedSeconds);
      played += kFrame;
      // Several shots can fall into one step and then share its picture.
      while (nextShot < shots.size() && shots[nextShot].first <= played) {
        SaveShot(shots[nextShot].second);
        ++nextShot;
      }
    }
    std::string report =
        "{\n  \"gameSeconds\": " + PlainNumber(std::round(played * 1000) / 1000) +
        ",\n  \"frames\": " + ToText(static_cast<int64_t>(_frames)) +
        ",\n  \"meanMilliseconds\": " +
        PlainNumber(1000 * total / static_cast<double>(std::max<int64_t>(_frames, 1))) +
        ",\n  \"worstMilliseconds\": " + PlainNumber(1000 * worst) +
        ",\n  \"drawCalls\": " + ToText(_drawCalls) +
        ",\n  \"loudestSample\": " + PlainNumber(std::round(_loudest * 100) / 100) +
        ",\n  \"musicMegabytes\": " +
        PlainNumber(std::round(static_cast<double>(_platform.audio.MusicBytes()) / 1e5) / 10) +
        ",\n  \"pictureMegabytes\": " + PlainNumber(std::round(_pageBytes / 1e5) / 10);
    // The figures are asked before End, while the game that they may read from still exists.
    for (const auto& [name, figure] : State<Report>().figures) {
      report += ",\n  \"" + name + "\": " + PlainNumber(figure());
    }
    report += "\n}\n";
    End();
    if (!_options.reportFile.empty() && !WriteFile(_options.reportFile, report)) {
      throw std::runtime_error("can't write the report " + _options.reportFile);
    }
    // Thrown only now, so that a failed run still leaves its report.
    if (!failure.empty()) throw std::runtime_error(failure);
    return 0;
  }

 private:
  static std::string ReadScript(const std::string& file) {
    auto text = ReadFile(file);
    if (!text) throw std::invalid_argument("can't read " + file);
    return *text;
  }

  // Gives the name of the picture to take of this frame.
  static std::string Step(Walk& walk, double now, std::string& failure) {
    try {
      walk.Update(now);
      return walk.TakePicture();
    } catch (const std::runtime_error& e) {
      failure = e.what();
      return "failed";
    }
  }

  void SaveShot(const std::string& path) {
    std::error_code error;
    std::filesystem::path folder = std::filesystem::path(path).parent_path();
    // The error is not looked at, because a folder that can't be made shows when the picture is
    // saved. A bare file name has no folder and skips this.
    if (!folder.empty()) std::filesystem::create_directories(folder, error);
    if (!SavePng(path, _shot)) throw std::runtime_error("can't save the picture " + path);
  }

  // Serves the first start and each restart. A fixed seed gives the same game again after a
  // restart, while a random one is drawn anew.
  void Start() {
    _run.emplace(SeedOf(_options));
    _firstScene = _run->scenes.Load(0);
  }

  void CheckFirstScene() {
    // Looks again each frame until the load is done, and then drops it so that the test runs once
    // for each start.
    if (!_firstScene || !_firstScene->IsDone()) return;
    if (!_run->scenes.Find(0)) throw std::runtime_error("the game's first scene can't be loaded");
    _firstScene.reset();
  }

  void Frame(double seconds, bool draw) {
    if (auto size = Screen::TakeAskedSize()) {
      // Kept in the options too, since without a window Resize takes its size from there.
      std::tie(_options.width, _options.height) = *size;
      if (_window) _window->Resize(size->first, size->second);
      Resize();
    }
    _workedSeconds = 0;
    {
      // The braces end the timer before drawing, so the report's times leave out pictures, sound
      // and the waits of the display.
      WorkTimer timer(_workedSeconds);
      _platform.Advance(seconds);
      // The order matters: input is gathered, the pointer reads it, and only then does the game
      // step, so a touch takes effect in its own frame. Input::EndFrame comes after the game's
      // EndFrame.
      Input::BeginFrame();
      Pointer::Update();
      _run->Step(seconds);
      if (!_options.reportFile.empty()) CountDrawCalls();
    }
    if (draw) {
      if (_beside) _renderer->ClearWindow(kBesideScreen);
      _scene->DrawFrame();
      _pageBytes = std::max(_pageBytes, static_cast<double>(Renderer::PageBytes()));
      // Read back only offscreen, where SaveShot needs it.
      if (_options.offscreen) _shot = _scene->ReadScreen();
    }
    _run->EndFrame();
    CheckFirstScene();
    Input::EndFrame();
    _platform.mixer.Update(static_cast<float>(seconds));
    std::span<const float> heard = _platform.audio.Update(seconds);
    for (float sample : heard) _loudest = std::max(_loudest, std::fabs(sample));
    if (_recorder) _recorder->Write(heard);
    ++_frames;
    // Left to the end of the frame, when nothing here uses the old game any more. That one is gone
    // before the new one is made.
    if (_run->RestartRequested()) {
      _run.reset();
      Start();
    }
  }

  // What drawing costs the game; the graphics chip's own work is another matter.
  void CountDrawCalls() {
    _counting.Clear();
    _scene->Collect(_counting);
    _drawCalls = std::max(_drawCalls, static_cast<int>(_counting.Batches().size()));
  }

  void Handle(WindowEvent event) {
    switch (event.kind) {
      case WindowEvent::Kind::Quit:
        _quit = true;
        break;
      case WindowEvent::Kind::Resize:
        Resize();
        break;
      case WindowEvent::Kind::Focus:
        // The focus that a start brings is no news.
        if (event.on == _focused) break;
        _focused = event.on;
        _run->Focus(event.on);
        // Preferences are written when the player leaves, so they last even if the game is never
        // closed in the usual way.
        if (!event.on) _platform.preferences.Flush();
        break;
      case WindowEvent::Kind::Pause:
        _paused = event.on;
        _run->Pause(event.on);
        if (event.on) {
          _platform.preferences.Flush();
          _platform.audio.Pause();
        } else {
          if (_window) _window->CallAttention("");
          _platform.audio.Resume();
        }
        break;
      default:
        // Makes positions count from the game's corner: with the game 200 pixels in from the left,
        // a press at 250 becomes 50.
        event.position -= _corner;
        Input::Feed(event);
    }
  }

  // Fits the shown part into the window. A window of 1000 x 800 is too broad: 800 * 0.75 gives a
  // width of 600, with 200 left on each side. One of 400 x 1200 is too slim: 400 / 0.41 gives a
  // height of 975, with 112 below. At least one pixel remains, even in a window of no size.
  void Resize() {
    int width = _window ? _window->Width() : _options.width;
    int height = _window ? _window->Height() : _options.height;
    int shownWidth = std::max(1, std::min(width, static_cast<int>(height * kBroadest)));
    int shownHeight = std::max(1, std::min(height, static_cast<int>(shownWidth / kSlimmest)));
    int left = (width - shownWidth) / 2, bottom = (height - shownHeight) / 2;
    _beside = left > 0 || bottom > 0;
    _corner = {static_cast<float>(left), static_cast<float>(bottom)};
    Screen::SetSize(shownWidth, shownHeight);
    if (_window) Screen::SetRefreshRate(_window->RefreshRate());
    if (_renderer) _renderer->SetScreenCorner(left, bottom);
  }

  bool QuitRequested() const {
    auto* app = dynamic_cast<LocalAppControl*>(_platform.device.app.get());
    return app && app->quitRequested;
  }

  // The game hears of the end first and is then taken down, and the flush comes last so that it
  // includes what the game stored on its way out.
  void End() {
    _run->Quit();
    _run.reset();
    _platform.preferences.Flush();
  }

  AppOptions _options;
  // The members' order matters: each is destroyed before those above it, so the platform outlives
  // the window, the renderer and the game.
  Platform _platform;
  std::optional<Window> _window;
  std::optional<Renderer> _renderer;
  std::optional<SceneRenderer> _scene;
  std::optional<GameRun> _run;
  std::shared_ptr<SceneLoad> _firstScene;
  TouchMacro _macro;
  std::optional<Walk> _walk;
  std::optional<SoundRecorder> _recorder;
  Vec2 _corner;          // of the game in its window
  bool _beside = false;  // the window is larger
  Image _shot;
  DrawList _counting;
  int64_t _frames = 0;
  double _workedSeconds = 0;  // of this frame
  double _pageBytes = 0;
  float _loudest = 0;  // 1 is as loud as speakers go
  int _drawCalls = 0;
  bool _focused = true, _paused = false, _quit = false;
};

}  // namespace

// The figure is called when an offscreen run writes its report, so whatever it refers to has to
// live until then. The name goes between quotes as it stands and must need no escaping.
void Report::Add(std::string name, std::function<double()> figure) {
  State<Report>().figures.emplace_back(std::move(name), std::move(figure));
}

int RunApp(const AppOptions& options) {
  try {
    App app(options);
    // An exception destroys the app before the handler below runs, so the game's window is gone
    // when the message appears. It is thrown on, and the caller still learns of the failure.
    return options.offscreen ? app.PlayOffscreen() : app.PlayInWindow();
  } catch (const std::exception& e) {
    // Who opened the game by its icon reads no terminal.
    if (!options.offscreen) Window::ShowMessage("Burrowell", e.what());
    throw;
  }
}

}  // namespace engine
