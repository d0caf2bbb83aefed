/*
 * Turns the touches of each frame into lines of text: first the screen's resolution, then for each
 * gesture a wait and the gesture itself. OnFrame chooses by the number of touches between pinches
 * and single-finger gestures, which share the finger left over from a pinch. A tap also starts to
 * watch the focused field, whose text is written when its editing ends.
 */
#include "devtools/replay/WriteReplayInputs.h"

#include <cmath>

#include "devtools/replay/ReadReplayInputs.h"
#include "engine/app/Platform.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"

namespace devtools {

using engine::Format;
using engine::Touch;
using engine::TouchPhase;
using engine::Vec2;

ENGINE_TYPE(WriteReplayInputs) {
  WriteReplayInputs::Describe(type);
}

namespace {

constexpr float kShortestSwipe = 50, kShortestPinch = 20;  // pixels

// By their distances from the screen's corner.
float Way(Vec2 from, Vec2 to) {
  return std::fabs(from.Length() - to.Length());
}

void Tell(const char* text) {
  engine::Platform::Current().device.toasts->Show(text, true);
}

}  // namespace

void WriteReplayInputs::StartRecording() {
  Tell("Recording starts in 1 second...");
  // A second press within the second starts the wait anew, so that two routines never clear the
  // macro one after the other.
  StopRoutine(_begin);
  _begin = StartRoutine(Begin());
}

engine::Routine WriteReplayInputs::Begin() {
  co_await engine::Seconds(1);
  // Cleared only after the wait: a recording stopped within that second leaves the earlier macro
  // as it was.
  _macro.clear();
  _recordedAt = engine::Platform::Current().clock->LocalNow();
  _isWriting = _isWriteAllowed = true;
  _sinceGesture = 0;
}

void WriteReplayInputs::StopRecording() {
  Tell("Recording has being stopped");
  StopRoutine(_begin);
  _isWriting = _isWriteAllowed = false;
  _timer = _sinceGesture = 0;
}

// 65.4 seconds are cut to 65 and give "1:05".
std::string WriteReplayInputs::GetActualTimer() const {
  int seconds = static_cast<int>(_timer);
  return Format("{0}:{1:00}", seconds / 60, seconds % 60);
}

void WriteReplayInputs::OnFrame() {
  // The last touches of a macro arrive after its end.
  bool plays = ReadReplayInputs::IsReading();
  // The exchange stands first in the "or", so _hasPlayed is kept up to date in every frame,
  // recording or not.
  bool isOther = std::exchange(_hasPlayed, plays) || plays;
  if (!_isWriting || !_isWriteAllowed || isOther) return;
  _timer += engine::Time::Delta();
  _sinceGesture += engine::Time::Delta();
  const std::vector<Touch>& touches = engine::Input::Touches();
  for (const Touch& touch : touches) {
    // The heading waits for the first touch, so a recording without input stays empty and is not
    // offered for playing.
    if (_macro.empty()) {
      WriteTxt(Format("Resolution {0} x {1} @ {2}Hz", engine::Screen::Width(),
                      engine::Screen::Height(), engine::Screen::RefreshRate()));
    }
    if (touches.size() == 2) WritePinch(touch, touches[0], touches[1]);
    if (touches.size() == 1) WriteTapOrSwipe(touch);
  }
}

void WriteReplayInputs::WriteGesture(const std::string& line) {
  WriteTxt(Format("Wait {0}", _sinceGesture));
  WriteTxt(line);
  _sinceGesture = 0;
}

void WriteReplayInputs::WritePinch(const Touch& touch, const Touch& first, const Touch& second) {
  if (touch.phase == TouchPhase::Began) {
    // Either finger's landing sets both starts anew, so a pinch is measured from the moment when
    // both are down.
    _isPinch = false;
    _pinchStarts[0] = first.position;
    _pinchStarts[1] = second.position;
  }
  // The first finger to leave writes the pinch; _isPinch keeps the other from writing it again if
  // both leave in one frame.
  if (touch.phase != TouchPhase::Ended || _isPinch) return;
  if (Way(_pinchStarts[0], first.position) <= kShortestPinch ||
      Way(_pinchStarts[1], second.position) <= kShortestPinch) {
    return;
  }
  WriteGesture(Format("Pinch {0} {1} {2} {3} {4} {5} {6} {7}", _pinchStarts[0].x, _pinchStarts[0].y,
                      first.position.x, first.position.y, _pinchStarts[1].x, _pinchStarts[1].y,
                      second.position.x, second.position.y));
  _isPinch = true;
  const Touch& other = touch.finger == first.finger ? second : first;
  if (other.phase < TouchPhase::Ended) _leftFromPinch = other.finger;
}

void WriteReplayInputs::WriteTapOrSwipe(const Touch& touch) {
  if (touch.phase < TouchPhase::Ended) return;
  // A pinch's other finger is no tap.
  bool isLeft = std::exchange(_leftFromPinch, -1) == touch.finger;
  if (isLeft || touch.phase == TouchPhase::Cancelled) return;
  if (Way(touch.start, touch.position) > kShortestSwipe) {
    WriteGesture(Format("Swipe {0} {1} {2} {3}", touch.start.x, touch.start.y, touch.position.x,
                        touch.position.y));
    return;
  }
  WatchField();
  WriteGesture(Format("Tap {0} {1}", touch.position.x, touch.position.y));
}

void WriteReplayInputs::WatchField() {
  engine::InputField* field = engine::InputField::Focused();
  if (!field) return;
  _field = field;
  field->onEndEdit.Add(this, &WriteReplayInputs::OnEndEdit);
}

void WriteReplayInputs::OnEndEdit(std::string text) {
  // Macros travel to a server.
  if (_field && _field->Content() == engine::ContentType::Password) text.clear();
  // A line break in the text would end the macro's line, so it is written as a backslash and an n.
  // No wait is written here, and the next gesture still counts its own from the last gesture.
  WriteTxt("Field " + engine::ReplaceAll(text, "\n", "\\n"));
  if (_field) _field->onEndEdit.Remove(this, &WriteReplayInputs::OnEndEdit);
}

}  // namespace devtools
