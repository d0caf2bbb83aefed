#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/SceneObject.h"

namespace engine {

// A player who is told what to touch, not where. One step a line, `#` starts a remark:
//   tap TARGET [or TARGET...] [until CONDITION]   once, or again and again
//   drag TARGET to TARGET
//   type TEXT                                     into the field that was tapped
//   wait SECONDS | wait until CONDITION
//   expect CONDITION
//   picture NAME                                  see TakePicture
//   do DEED                                       something that the game offers, see WalkDeed
//   within SECONDS                                for all steps together
//   pace TAPS                                     the most in a second, 4 if nothing is said
// `tap` and `wait until` may end in `within SECONDS`; without it they have half a minute. Of
// several targets, the first one that can be touched is.
//
// A target is an object's name, with names above it if need be ("Shop/Close"), the name of a
// component's type, a WalkTarget, or a place on the screen: "0.5,0.2", in parts of it from the
// lower left. What lies outside of the screen or of its list is dragged into sight first. A
// condition is `see TARGET`, `no TARGET`, or about a figure of the report: `coins >= 100`, `coins
// grows`, `coins falls` since the step began.
class Walk {
 public:
  // Throws std::runtime_error naming the line that can't be read.
  explicit Walk(std::string_view text);

  // Feeds the touches of the next frame into `Input`. Throws std::runtime_error naming the step
  // that can't be done in its time.
  void Update(double now);
  bool IsDone() const { return _next == _steps.size() && !_touch.active; }
  // Name of the picture that the walk wants of the coming frame; empty when it wants none.
  std::string TakePicture() { return std::exchange(_picture, {}); }

 private:
  struct Condition {
    enum class Kind { None, See, No, Compare, Grows, Falls } kind = Kind::None;
    std::string name;  // target or figure
    std::string comparison;
    double value = 0;
  };
  struct Step {
    enum class Kind { Tap, Drag, Type, Wait, Expect, Picture, Do } kind;
    int line = 0;
    std::string text;
    std::vector<std::string> targets;
    std::string to;  // where a drag ends
    Condition condition;
    double seconds = 0;
    double within = 30;
    std::string picture;
    std::string deed;
    std::string typed;
  };
  // The finger on its way; a tap goes nowhere.
  struct Finger {
    bool active = false;
    Vec2 from, to;
    double start = 0, move = 0, hold = 0;
  };
  // Where a target can be touched, or why not.
  struct Reach {
    enum class Kind { Ready, Outside, No } kind = Kind::No;
    Vec2 point;
    Vec2 from, to;  // the drag that brings it nearer
    std::string obstacle;
  };

  static Condition ReadCondition(const std::vector<std::string>& words);
  bool IsMet(const Condition& condition) const;
  static Reach FindTarget(const std::string& target);
  static Reach ReachOf(SceneObject* object);
  void TapOne(const Step& step, double now);
  void Put(Vec2 from, Vec2 to, double move, double hold, double now);
  void MoveFinger(double now);
  void Finish();
  [[noreturn]] static void Fail(const Step& step, const std::string& why);

  std::vector<Step> _steps;
  size_t _next = 0;
  double _limit = 0;  // 0: none
  double _began = -1;
  double _stepBegan = -1;
  double _figureAtStart = 0;
  double _betweenTaps = 0.2;  // seconds
  double _ready = 0;          // no new touch before
  bool _tapped = false;
  std::string _obstacle;
  std::string _picture;
  Finger _touch;
};

// A target that only the game can tell, such as what a lesson points at. Define it as WalkDeed.
struct WalkTarget {
  WalkTarget(const char* name, SceneObject* (*find)());
};

// Something that walks may `do` though no touch does it. Define one as a static of the game's part
// that it belongs to.
struct WalkDeed {
  WalkDeed(const char* name, void (*act)());
};

}  // namespace engine
