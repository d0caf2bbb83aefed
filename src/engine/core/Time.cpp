/*
 * Answers the static clock queries from the current run's time.
 */
#include "engine/core/Time.h"

#include "engine/core/GameRun.h"

namespace engine {

namespace {
const Time& Now_() {
  return GameRun::Current().time;
}
}  // namespace

float Time::Delta() {
  // Code called in a fixed step gets that step's length.
  return Now_().inFixedStep ? Now_().fixedDelta : Now_().delta;
}
float Time::UnscaledDelta() {
  return Now_().unscaledDelta;
}
double Time::Now() {
  return Now_().now;
}
double Time::UnscaledNow() {
  return Now_().unscaledNow;
}
float Time::FixedDelta() {
  return Now_().fixedDelta;
}
uint64_t Time::Frame() {
  return Now_().frame;
}
float Time::Scale() {
  return Now_().scale;
}
void Time::SetScale(float scale) {
  // Negative scales and NaN become 0, since neither is greater than 0.
  GameRun::Current().time.scale = scale > 0 ? scale : 0;
}

}  // namespace engine
