/*
 * Plays a written script as if a finger touched the screen. The constructor turns the text into
 * steps and throws on the first line it can't read; Update, called with a rising time, works
 * through them and feeds pointer and text events into Input. A touch spans several calls: Put lays
 * the finger down, and Update then hands over to MoveFinger until it lifts, while the steps stand
 * still. Deeds and named targets come from two tables that WalkDeed and WalkTarget fill, and a
 * deed must be there before a script names it.
 */
#include "engine/app/Walk.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/app/Input.h"
#include "engine/app/Report.h"
#include "engine/core/GameRun.h"
#include "engine/core/SceneSearch.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Aim.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"

namespace engine {

namespace {

constexpr double kTapSeconds = 0.05;
constexpr double kDragSeconds = 0.35;
// The finger rests before it leaves, so that nothing glides on.
constexpr double kDragRest = 0.15;
constexpr float kMargin = 0.03f;  // of the screen's width: too near to its edge

Vec2 Low(Vec2 a, Vec2 b) {
  return {std::min(a.x, b.x), std::min(a.y, b.y)};
}
// Zero gives 0 and not copysign's 1, so that ReachOf adds no sideways push to a drag that is
// purely vertical.
float Sign(float x) {
  return x == 0 ? 0.0f : std::copysign(1.0f, x);
}
Vec2 High(Vec2 a, Vec2 b) {
  return {std::max(a.x, b.x), std::max(a.y, b.y)};
}

// A word that starts with `#` ends the line. Runs of spaces vanish here, so what Join puts
// together again, such as typed text, has single spaces.
std::vector<std::string> Words(std::string_view line) {
  std::vector<std::string> words;
  for (std::string& word : Split(std::string(line), ' ')) {
    if (word.starts_with('#')) break;
    if (!word.empty()) words.push_back(std::move(word));
  }
  return words;
}

std::string Join(const std::vector<std::string>& words) {
  std::string text;
  for (const std::string& word : words) text += (text.empty() ? "" : " ") + word;
  return text;
}

double Number(const std::string& word) {
  auto value = ParseDouble(word);
  if (!value) throw std::runtime_error("'" + word + "' is no number");
  return *value;
}

// A static inside the function exists from the first call on, so WalkDeed objects in other source
// files can register in whatever order the program builds its statics.
std::map<std::string, void (*)(), std::less<>>& Deeds() {
  static std::map<std::string, void (*)(), std::less<>> s_deeds;
  return s_deeds;
}

std::map<std::string, SceneObject* (*)(), std::less<>>& Targets() {
  static std::map<std::string, SceneObject* (*)(), std::less<>> s_targets;
  return s_targets;
}

// A registered name goes before the scene search, and an inactive or null object from it counts as
// not found.
std::vector<SceneObject*> FindTargets(const std::string& target) {
  auto known = Targets().find(target);
  if (known == Targets().end()) return FindObjects(target);
  SceneObject* object = known->second();
  return object && object->IsActive() ? std::vector{object} : std::vector<SceneObject*>{};
}

std::optional<double> Figure(const std::string& name) {
  for (const auto& [figure, read] : State<Report>().figures) {
    if (figure == name) return read();
  }
  return std::nullopt;
}

// "0.5,0.2"
std::optional<Vec2> PlaceOnScreen(const std::string& text) {
  std::vector<std::string> parts = Split(text, ',');
  if (parts.size() != 2) return std::nullopt;
  auto x = ParseDouble(parts[0]), y = ParseDouble(parts[1]);
  if (!x || !y) return std::nullopt;
  return Vec2{static_cast<float>(*x * Screen::Width()), static_cast<float>(*y * Screen::Height())};
}

// The part of the screen in which the object moves when dragged: its list, or all of it.
Rect WindowOf(const SceneObject* object) {
  float margin = kMargin * static_cast<float>(Screen::Width());
  Vec2 low{margin, margin};
  Vec2 high{static_cast<float>(Screen::Width()) - margin,
            static_cast<float>(Screen::Height()) - margin};
  if (auto* list = object->GetInParents<ScrollRect>(); list && list->Owner() != object) {
    auto corners = list->Owner()->Rect()->WorldCorners();
    // The larger low corner and the smaller high one leave the part of the list that is on the
    // screen.
    low = High(low, Aim::ScreenPoint(list->Owner(), corners[0]));
    high = Low(high, Aim::ScreenPoint(list->Owner(), corners[2]));
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

WalkTarget::WalkTarget(const char* name, SceneObject* (*find)()) {
  Targets()[name] = find;
}

WalkDeed::WalkDeed(const char* name, void (*act)()) {
  Deeds()[name] = act;
}

Walk::Walk(std::string_view text) {
  int lineNumber = 0;
  for (std::string& line : Split(std::string(text), '\n')) {
    ++lineNumber;
    if (line.ends_with('\r')) line.pop_back();
    std::vector<std::string> words = Words(line);
    if (words.empty()) continue;
    try {
      Step step{.line = lineNumber, .text = Join(words)};
      std::string kind = words.front();
      words.erase(words.begin());
      // Cut off from the end before `until` is looked for, or the condition would swallow it: `tap
      // Shop until see Close within 5` first loses `within 5`, then gives the condition `see
      // Close` and leaves `Shop` as the target.
      if (kind != "within" && words.size() > 2 && words[words.size() - 2] == "within") {
        step.within = Number(words.back());
        words.resize(words.size() - 2);
      }
      if (words.empty()) throw std::runtime_error("something is missing");
      auto until = std::ranges::find(words, "until");
      if (until != words.end()) {
        step.condition = ReadCondition({until + 1, words.end()});
        words.erase(until, words.end());
      }
      if (kind == "within") {
        _limit = Number(words.at(0));
        continue;
      }
      if (kind == "pace") {
        // The time a tap is held comes off: 4 taps a second give 1/4 - 0.05 = 0.2 s between
        // lifting and the next touch.
        _betweenTaps = 1 / Number(words.at(0)) - kTapSeconds;
        continue;
      }
      if (kind == "tap") {
        step.kind = Step::Kind::Tap;
        for (const std::string& word : words) {
          if (word != "or") step.targets.push_back(word);
        }
        if (step.targets.empty()) throw std::runtime_error("nothing to tap");
      } else if (kind == "drag") {
        step.kind = Step::Kind::Drag;
        if (words.size() != 3 || words[1] != "to") throw std::runtime_error("no way to drag");
        step.targets = {words[0]};
        step.to = words[2];
      } else if (kind == "type") {
        step.kind = Step::Kind::Type;
        step.typed = Join(words);
      } else if (kind == "wait") {
        step.kind = Step::Kind::Wait;
        // After `wait until` no words may be left, so seconds are read just when there is no
        // condition.
        if (step.condition.kind == Condition::Kind::None) step.seconds = Number(words.at(0));
      } else if (kind == "expect") {
        step.kind = Step::Kind::Expect;
        step.condition = ReadCondition(words);
      } else if (kind == "do") {
        step.kind = Step::Kind::Do;
        step.deed = words.at(0);
        // Checked while reading, so a misspelt deed fails before the walk has touched a thing.
        if (!Deeds().contains(step.deed)) throw std::runtime_error("unknown deed");
      } else if (kind == "picture") {
        step.kind = Step::Kind::Picture;
        step.picture = words.at(0);
      } else {
        throw std::runtime_error("unknown step");
      }
      _steps.push_back(std::move(step));
    } catch (const std::exception& e) {
      throw std::runtime_error("walk line " + ToText(lineNumber) + " can't be read: " + e.what() +
                               ": " + line);
    }
  }
}

Walk::Condition Walk::ReadCondition(const std::vector<std::string>& words) {
  if (words.size() == 2) {
    if (words[0] == "see") return {Condition::Kind::See, words[1]};
    if (words[0] == "no") return {Condition::Kind::No, words[1]};
    if (words[1] == "grows") return {Condition::Kind::Grows, words[0]};
    if (words[1] == "falls") return {Condition::Kind::Falls, words[0]};
  }
  constexpr std::string_view kComparisons[] = {"<", "<=", "=", ">=", ">"};
  if (words.size() == 3 && std::ranges::find(kComparisons, words[1]) != std::end(kComparisons)) {
    return {Condition::Kind::Compare, words[0], words[1], Number(words[2])};
  }
  throw std::runtime_error("no condition");
}

bool Walk::IsMet(const Condition& condition) const {
  using Kind = Condition::Kind;
  if (condition.kind == Kind::None) return false;
  if (condition.kind == Kind::See) return !FindTargets(condition.name).empty();
  if (condition.kind == Kind::No) return FindTargets(condition.name).empty();
  auto figure = Figure(condition.name);
  if (!figure) return false;
  if (condition.kind == Kind::Grows) return *figure > _figureAtStart;
  if (condition.kind == Kind::Falls) return *figure < _figureAtStart;
  if (condition.comparison == "=") return *figure == condition.value;
  // At equality the two-character comparisons `<=` and `>=` hold, while `<` and `>` don't.
  if (*figure == condition.value) return condition.comparison.size() == 2;
  // For 120 >= 100 both sides are false, which makes the condition true.
  return (*figure < condition.value) == (condition.comparison[0] == '<');
}

void Walk::Update(double now) {
  if (_began < 0) _began = now;
  if (_touch.active) return MoveFinger(now);
  while (_next < _steps.size() && !_touch.active) {
    const Step& step = _steps[_next];
    // A negative start marks a step that is looked at for the first time, hence `now` must not be
    // negative. The figure's value is kept here as the base for `grows` and `falls`; a figure that
    // is missing counts as 0.
    if (_stepBegan < 0) {
      _stepBegan = now;
      _figureAtStart = Figure(step.condition.name).value_or(0);
      _obstacle.clear();
      _tapped = false;
    }
    if (_limit > 0 && now - _began > _limit) Fail(step, "the walk takes too long");
    switch (step.kind) {
      case Step::Kind::Picture:
        _picture = step.picture;
        Finish();
        return;  // one a frame
      case Step::Kind::Do:
        Deeds()[step.deed]();
        Finish();
        continue;
      case Step::Kind::Type:
        if (!InputField::Focused()) Fail(step, "no field was tapped");
        Input::Feed({.kind = WindowEvent::Kind::Text, .text = step.typed});
        Finish();
        continue;
      case Step::Kind::Expect:
        // Judged once, on the spot; `wait until` is the step that gives a condition time.
        if (!IsMet(step.condition)) {
          auto figure = Figure(step.condition.name);
          Fail(step, figure ? "it is " + PlainNumber(*figure) : "it isn't so");
        }
        Finish();
        continue;
      case Step::Kind::Wait:
        if (step.condition.kind == Condition::Kind::None) {
          if (now - _stepBegan < step.seconds) return;
          Finish();
          continue;
        }
        break;
      case Step::Kind::Tap:
      case Step::Kind::Drag:
        // The finger is up again when this is reached, as Update returns early while it is down,
        // so one completed touch ends the step. A drag that merely scrolled the target into sight
        // doesn't set `_tapped`.
        if (_tapped && step.condition.kind == Condition::Kind::None) {
          Finish();
          continue;
        }
        break;
    }
    // Looked at before a touch, so `tap ... until` does nothing when its condition already holds.
    if (IsMet(step.condition)) {
      Finish();
      continue;
    }
    if (now - _stepBegan > step.within) {
      Fail(step, "not done in " + PlainNumber(step.within) + " s" +
                     (_obstacle.empty() ? "" : ", " + _obstacle));
    }
    if (step.kind != Step::Kind::Wait && now >= _ready) TapOne(step, now);
    return;
  }
}

void Walk::Finish() {
  ++_next;
  _stepBegan = -1;
}

void Walk::Fail(const Step& step, const std::string& why) {
  throw std::runtime_error("walk line " + ToText(step.line) + ": " + step.text + ": " + why);
}

void Walk::TapOne(const Step& step, double now) {
  // Set even if nothing can be touched, so a failed search is repeated at the pace of taps and not
  // each frame.
  _ready = now + _betweenTaps;
  _obstacle.clear();
  std::optional<Reach> outside;
  for (const std::string& target : step.targets) {
    Reach reach = FindTarget(target);
    if (reach.kind == Reach::Kind::Ready) {
      _tapped = true;
      if (step.to.empty()) {
        Put(reach.point, reach.point, 0, kTapSeconds, now);
      } else {
        Put(reach.point, FindTarget(step.to).point, kDragSeconds, kDragRest, now);
      }
      return;
    }
    if (reach.kind == Reach::Kind::Outside && !outside) outside = reach;
    _obstacle += (_obstacle.empty() ? "" : ", ") + reach.obstacle;
  }
  // No target could be touched: the first one out of sight is dragged nearer. `_tapped` stays as
  // it was, so the step goes on and looks again after the drag.
  if (outside) Put(outside->from, outside->to, kDragSeconds, kDragRest, now);
}

Walk::Reach Walk::FindTarget(const std::string& target) {
  if (auto place = PlaceOnScreen(target)) return {Reach::Kind::Ready, *place};
  Reach best{.obstacle = "there is no " + target};
  for (SceneObject* object : FindTargets(target)) {
    Reach reach = ReachOf(object);
    if (reach.kind == Reach::Kind::Ready) return reach;
    // Keeps the first object that a drag can bring in; until one turns up, the latest obstacle
    // replaces the one before.
    if (best.kind == Reach::Kind::No) best = reach;
  }
  return best;
}

Walk::Reach Walk::ReachOf(SceneObject* object) {
  Aim aim = Aim::At(object);
  Reach reach{.point = aim.point, .obstacle = aim.obstacle};
  Rect window = WindowOf(object);
  Vec2 low{window.x, window.y}, high = low + Vec2{window.width, window.height};
  Vec2 inside = High(low, Low(high, reach.point));
  if (inside != reach.point) {
    Vec2 middle = (low + high) * 0.5f;
    // The world can't be dragged through a pop-up.
    for (const PointerHit& hit : Pointer::CastAll(middle)) {
      auto* trigger = hit.object->Get<EventTrigger>();
      if (trigger && trigger->passesTaps) continue;
      if (object->Rect() || !hit.object->Rect()) break;
      reach.obstacle = object->Name() + " is out of sight, behind " + hit.object->Name();
      return reach;
    }
    // Four tenths of the window each way from its middle keep the finger within it.
    Vec2 most = (high - low) * 0.4f;
    reach.kind = Reach::Kind::Outside;
    reach.obstacle = object->Name() + " is out of sight";
    reach.from = middle;
    // The way the content must move. In a window 1000 high from y = 0, a point at y = -200 needs
    // 200, and 150 more make 350, so the finger goes from 500 to 850. At y = -400 it would be 550,
    // which is cut to 400, and a later drag does the rest.
    Vec2 way = inside - reach.point;
    // Well beyond the edge, where buttons may lie over it.
    way += Vec2{Sign(way.x), Sign(way.y)} * (high - low) * 0.15f;
    reach.to = middle + High(most * -1, Low(most, way));
    return reach;
  }
  if (aim.isTaken) reach.kind = Reach::Kind::Ready;
  return reach;
}

void Walk::Put(Vec2 from, Vec2 to, double move, double hold, double now) {
  _touch = {true, from, to, now, move, hold};
  Input::Feed({.kind = WindowEvent::Kind::PointerDown, .position = from});
}

void Walk::MoveFinger(double now) {
  double passed = now - _touch.start;
  // The end is the default, so a tap, whose move takes 0 s, never gets to the division.
  Vec2 place = _touch.to;
  if (passed < _touch.move) {
    place = Lerp(_touch.from, _touch.to, static_cast<float>(passed / _touch.move));
  }
  // Goes by time and not by frames: a drag of 0.35 s with 0.15 s of rest lifts at 0.5 s, and after
  // one very long frame it may lift at its end without a move in between.
  bool lifts = passed >= _touch.move + _touch.hold;
  if (lifts) {
    _touch.active = false;
    _ready = now + _betweenTaps;
  }
  Input::Feed({.kind = lifts ? WindowEvent::Kind::PointerUp : WindowEvent::Kind::PointerMove,
               .position = place});
}

}  // namespace engine
