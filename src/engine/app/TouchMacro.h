#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/platform/Window.h"

namespace engine {

// Plays recorded touches, one action a line:
//   Resolution 540 x 960 @ 60Hz   the screen that the positions below belong to
//   Wait seconds | Tap x y | Swipe x y x y | Pinch x y x y x y x y | Back (the phone's key)
//   Field text                    what the field with the keyboard then holds; \n breaks its line
//   While 2 ... End               the lines between are played three times
// Positions are pixels from the lower left; swipes and pinches last a second. An empty line ends
// it all. A line that can't be read is logged, and the macro waits there until it is stopped; among
// repeated lines it stops.
//
// The first While cuts all of the text into blocks at every line that contains "While" or "End". A
// While right behind another's lines is part of it, if a single End follows both.
class TouchMacro {
 public:
  // Goes on from the line where the former text is, if that still plays.
  void Start(std::string_view text);
  // A finger that is down still ends its way.
  void Stop();
  // Feeds the touches up to now into `Input`. Call it each frame.
  void Update(double now);

  bool IsPlaying() const { return _isPlaying; }
  // The line that could not be played since the start; empty if all could.
  const std::string& Failure() const { return _failure; }

 private:
  struct Block {
    int loops = 0, maxLoops = 0;
    bool isLoop = false;
    bool getBack = false;  // its end leads back to the first block
    std::optional<std::vector<std::string>> actions;
  };
  struct Finger {
    int number;
    Vec2 place, end;
    double start;
  };

  bool IsBusy() const;
  void ReadLineOrLoop();
  void ReadLoop();
  void ReadBlockAction(size_t action);
  void ReadAction(const std::string& line);
  void FindWhile();
  void MoveFingers();
  void Touch(WindowEvent::Kind kind, int finger, Vec2 place) const;
  void Hold(int finger, size_t from, size_t to);
  void Fail(const std::string& why);

  float Number(size_t word) const;
  int Whole(size_t word) const;
  Vec2 Place(size_t word) const;

  void Resolution();
  void Wait();
  void Tap();
  void Swipe();
  void Pinch();
  void Field();
  void Back();
  void End() { ++_line; }

  std::vector<std::string> _lines;
  size_t _line = 0;
  std::vector<Block> _blocks;
  size_t _block = 0;
  size_t _nextAction = 0;
  bool _hasEnteredLoop = false;  // from the loop before it, which is not counted as a pass
  bool _isInBlocks = false;      // since the last wait

  std::string _action;
  std::vector<std::string> _words;
  Vec2 _recorded;  // size of the screen
  std::vector<Finger> _fingers;
  std::optional<double> _waitsUntil;
  std::optional<std::string> _typed;
  bool _isPlaying = false, _isStalled = false;
  double _now = 0;
  std::string _failure;
};

}  // namespace engine
