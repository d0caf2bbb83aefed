/*
 * Plays a text of recorded touches by feeding window events into Input, scaled from the recorded
 * screen to the present one. Each Update first moves the fingers that are down, then plays lines
 * until the macro ends or is busy with a wait, a held finger or text to be typed. Up to the first
 * While, _line tells which line is next; from then on it is _block and _nextAction, within the
 * blocks that FindWhile cuts. Actions throw on words they can't read, and Update hands that to
 * Fail.
 */
#include "engine/app/TouchMacro.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/app/Input.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/InputField.h"

namespace engine {

namespace {
constexpr double kHoldSeconds = 1;
// Lines without a wait are played at once, but endless ones must not halt the game.
constexpr int kMostActionsAtOnce = 1000;

bool Contains(const std::string& line, std::string_view word) {
  return line.find(word) != std::string::npos;
}
}  // namespace

void TouchMacro::Start(std::string_view text) {
  // The counters for line and block are left alone here; Stop is what puts them back to the start.
  _lines = Split(text, '\n');
  _blocks.clear();
  _waitsUntil.reset();
  _failure.clear();
  _isStalled = false;
  _isPlaying = true;
}

void TouchMacro::Stop() {
  // The failure is kept, so that Failure() can still be read afterwards, and the fingers are kept
  // for MoveFingers to lift.
  _isPlaying = false;
  _line = _block = _nextAction = 0;
  _hasEnteredLoop = false;
  _waitsUntil.reset();
  _typed.reset();
}

bool TouchMacro::IsBusy() const {
  return _isStalled || _waitsUntil || _typed || !_fingers.empty();
}

void TouchMacro::Update(double now) {
  _now = now;
  MoveFingers();
  if (!_isPlaying) return;
  if (_typed) {
    // With no field focused, the text is dropped.
    if (InputField* field = InputField::Focused()) field->SetText(*_typed);
    _typed.reset();
  }
  if (_waitsUntil && now >= *_waitsUntil) {
    _waitsUntil.reset();
    // Wait leaves its own line current, so it is passed here once the time has come.
    ++_line;
  }
  _isInBlocks = false;
  for (int i = 0; i < kMostActionsAtOnce && _isPlaying && !IsBusy(); ++i) {
    try {
      ReadLineOrLoop();
    } catch (const std::exception& e) {
      Fail(e.what());
    }
  }
}

void TouchMacro::Fail(const std::string& why) {
  _failure = _action + " (" + why + ")";
  Log::Error("The macro can't go on at: {}", _failure);
  if (_isInBlocks) {
    Stop();
  } else {
    _isStalled = true;
  }
}

// --- Which line is next --------------------------------------------------------------------------

void TouchMacro::ReadLineOrLoop() {
  bool hasLoops = std::ranges::any_of(_blocks, [](const Block& b) { return b.loops > 0; });
  if (!_blocks.empty() && (hasLoops || _block <= _blocks.size())) return ReadLoop();
  if (_line >= _lines.size() || _lines[_line].empty() || _lines[_line][0] == ' ') return Stop();
  ReadAction(_lines[_line]);
}

void TouchMacro::FindWhile() {
  // Every marker line opens a block with the lines up to the next marker. While 2, Tap 1 1, End,
  // Tap 2 2 gives three blocks: the first holds Tap 1 1 and 2 loops, the one for End has no
  // actions, and the last holds Tap 2 2.
  size_t first = _blocks.size();
  std::vector<size_t> markers;
  for (size_t i = 0; i < _lines.size(); ++i) {
    if (!Contains(_lines[i], "While") && !Contains(_lines[i], "End")) continue;
    _words = Split(_lines[i], ' ');
    int loops = _words.size() > 1 ? Whole(1) : 0;
    _blocks.push_back({.loops = loops, .maxLoops = loops});
    markers.push_back(i);
  }
  auto line = [this](size_t i) { return _lines.begin() + static_cast<std::ptrdiff_t>(i); };
  for (size_t i = 0; i + 1 < markers.size(); ++i) {
    Block& block = _blocks[first + i];
    block.isLoop = Contains(_lines[markers[i]], "While");
    block.actions.emplace(line(markers[i] + 1), line(markers[i + 1]));
    // With passes left but no action, a first loop would run into the Stop of ReadBlockAction. The
    // wait also makes each empty pass take a frame.
    if (block.actions->empty()) block.actions->emplace_back("Wait 0");
  }
  auto rest = line(markers.back() + 1);
  _blocks.push_back({.actions = std::vector(rest, std::find(rest, _lines.end(), ""))});
  // Marks the first block that is no loop and follows another that is none; in the example above,
  // the last one.
  for (size_t i = 0; i + 1 < _blocks.size(); ++i) {
    if (_blocks[i].isLoop || _blocks[i + 1].isLoop) continue;
    _blocks[i + 1].getBack = true;
    break;
  }
}

void TouchMacro::ReadLoop() {
  // A block plays once, and once more for each of its loops. While 1, Tap 1 1, While 2, Tap 2 2,
  // End, Back plays the first tap, the second one three times and Back, then all of that once
  // more.
  size_t action = _nextAction;
  auto isDone = [&] { return action >= _blocks.at(_block).actions.value().size(); };
  if (_blocks.at(_block).getBack && isDone()) {
    // The inner loops get their counts back for the next outer pass. Once the first block's count
    // falls below 0, play goes on behind this block.
    for (size_t i = 1; i < _blocks.size(); ++i) _blocks[i].loops = _blocks[i].maxLoops;
    size_t after = _block + 1;
    action = _block = 0;
    _hasEnteredLoop = false;
    if (--_blocks[0].loops < 0) {
      _block = after;
      return ReadBlockAction(0);
    }
  }
  if (isDone()) {
    action = 0;
    Block& block = _blocks[_block];
    if (block.loops >= 1) {
      if (_blocks.at(_block + 1).isLoop && !_hasEnteredLoop) {
        // Going on into the inner loop uses up no pass of the outer one; the way back from the
        // getBack block counts it.
        _hasEnteredLoop = true;
        ++_block;
      } else {
        --block.loops;
      }
      return ReadBlockAction(0);
    }
    if (++_block >= _blocks.size()) return Stop();
  }
  const auto& actions = _blocks[_block].actions;
  if (!actions || actions->empty()) ++_block;
  ReadBlockAction(action);
}

void TouchMacro::ReadBlockAction(size_t action) {
  _isInBlocks = true;
  // Set before any Stop below, which puts it back to 0.
  _nextAction = action + 1;
  if (_block >= _blocks.size()) return Stop();
  const auto& actions = _blocks[_block].actions;
  if (!actions || action >= actions->size()) return Stop();
  ReadAction((*actions)[action]);
}

// --- Actions -------------------------------------------------------------------------------------

void TouchMacro::ReadAction(const std::string& line) {
  static const std::map<std::string, void (TouchMacro::*)(), std::less<>> kActions = {
      {"Resolution", &TouchMacro::Resolution},
      {"Wait", &TouchMacro::Wait},
      {"Tap", &TouchMacro::Tap},
      {"Swipe", &TouchMacro::Swipe},
      {"Pinch", &TouchMacro::Pinch},
      {"Field", &TouchMacro::Field},
      {"Back", &TouchMacro::Back},
      {"While", &TouchMacro::FindWhile},
      {"End", &TouchMacro::End}};
  _action = line;
  _words = Split(line, ' ');
  std::string& kind = _words[0];
  kind.erase(0, kind.find_first_not_of("\t\r\v\f"));
  auto found = kActions.find(kind);
  if (found == kActions.end()) {
    // Makes Fail stall the macro even among blocks, where an action with unreadable numbers stops
    // it.
    _isInBlocks = false;
    return Fail("no such action");
  }
  (this->*found->second)();
}

float TouchMacro::Number(size_t word) const {
  std::string text = word < _words.size() ? _words[word] : "";
  // Takes a decimal comma too, so 0,5 is read as 0.5.
  std::ranges::replace(text, ',', '.');
  auto value = ParseFloat(text);
  if (!value) throw std::invalid_argument("'" + text + "' is no number");
  return *value;
}

int TouchMacro::Whole(size_t word) const {
  auto value = ParseInt(word < _words.size() ? _words[word] : "");
  if (!value) throw std::invalid_argument("a whole number is missing");
  return *value;
}

Vec2 TouchMacro::Place(size_t word) const {
  Vec2 place{Number(word), Number(word + 1)};
  if (_recorded.x == 0) return {};
  // Recorded at 540x960 and played at 1080x1920, the place 270 480 becomes 540 960.
  return {place.x / _recorded.x * static_cast<float>(Screen::Width()),
          place.y / _recorded.y * static_cast<float>(Screen::Height())};
}

void TouchMacro::Resolution() {
  int width = Whole(1), height = Whole(3);
  if (std::min(width, height) < 1 || std::max(width, height) > Screen::Largest) {
    throw std::invalid_argument("no screen has that size");
  }
  _recorded = {static_cast<float>(width), static_cast<float>(height)};
  // Another shape would have other things in other places.
  if (int64_t{width} * Screen::Height() != int64_t{height} * Screen::Width()) {
    Screen::AskForSize(width, height);
  }
  ++_line;
}

void TouchMacro::Wait() {
  _waitsUntil = _now + static_cast<double>(Number(1));
}

void TouchMacro::Tap() {
  Vec2 place = Place(1);
  Touch(WindowEvent::Kind::PointerDown, 0, place);
  Touch(WindowEvent::Kind::PointerUp, 0, place);
  ++_line;
}

void TouchMacro::Swipe() {
  Hold(0, 1, 3);
  ++_line;
}

void TouchMacro::Pinch() {
  Place(7);  // nothing goes down unless all can be read
  Hold(0, 1, 3);
  Hold(1, 5, 7);
  ++_line;
}

void TouchMacro::Field() {
  // The tap before it still has to reach the field.
  _typed = _action.size() > 6 ? ReplaceAll(_action.substr(6), "\\n", "\n") : "";
  ++_line;
}

void TouchMacro::Back() {
  Input::Feed({.kind = WindowEvent::Kind::KeyDown, .key = Key::Back});
  ++_line;
}

void TouchMacro::Touch(WindowEvent::Kind kind, int finger, Vec2 place) const {
  // Before any Resolution no place is known.
  if (_recorded.x > 0) Input::Feed({.kind = kind, .finger = finger, .position = place});
}

void TouchMacro::Hold(int finger, size_t from, size_t to) {
  Vec2 start = Place(from);
  // The end is read before the finger goes down, so an unreadable one throws with nothing fed for
  // this finger.
  _fingers.push_back({finger, start, Place(to), _now});
  Touch(WindowEvent::Kind::PointerDown, finger, start);
}

// Fast at first, then ever slower, so that nothing glides on when the finger leaves.
void TouchMacro::MoveFingers() {
  for (Finger& finger : _fingers) {
    double t = (_now - finger.start) / kHoldSeconds;
    bool isDone = t >= 1;
    // Each step starts from the last place, so the path depends on the frame times. From 0 to 100
    // in quarter seconds it goes 25, 62.5, 90.6, and the finger is lifted there.
    if (!isDone) finger.place = Lerp(finger.place, finger.end, static_cast<float>(t));
    Touch(isDone ? WindowEvent::Kind::PointerUp : WindowEvent::Kind::PointerMove, finger.number,
          finger.place);
  }
  // Must match isDone, so that a finger leaves the list in the same Update that lifts it. The next
  // line can then play at once.
  std::erase_if(_fingers, [this](const Finger& f) { return _now - f.start >= kHoldSeconds; });
}

}  // namespace engine
