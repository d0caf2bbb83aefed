/*
 * Puts one of several hand objects over a target and keeps it there with a coroutine until a
 * target goes away. Showing hides the hand that was up, places the new one and starts the loop,
 * which follows a single target or repeats a drag between two. Two named walk targets tell what
 * the hand points at.
 */
#include "screens/tutorial/TappyHandController.h"

#include "engine/app/Walk.h"
#include "engine/motion/Tween.h"
#include "engine/ui/RectTransform.h"

namespace screens {

using engine::Ease;
using engine::Seconds;
using engine::Tween;

void TappyHandController::ShowTappyHand(const TappyHandSettings& settings) {
  StopAllRoutines();
  // Comes before _currentHand changes, since it hides the hand still stored there; the old one
  // would otherwise stay visible.
  HideTappyHand();
  size_t type = static_cast<size_t>(settings.HandType);
  if (!settings.Target || type >= _hands.size() || !_hands[type]) return;
  _currentHand = _hands[type];
  _target = settings.Target;
  _target2 = settings.Target2;
  _currentHand->SetActive(true);
  // A drag may have been cut off with the hand shrunk to 0, so the scale starts again from 1.
  _currentHand->SetLocalScale({1, 1, 1});
  _currentHand->SetPosition(PlaceOf(settings.Target, settings.Offset));
  _currentHand->SetLocalEulerAngles({0, 0, settings.Angle});
  StartRoutine(Animate(settings));
}

void TappyHandController::HideTappyHand() {
  StopAllRoutines();
  _target = nullptr;
  if (!_currentHand) return;
  _currentHand->SetActive(false);
  Tween::KillAll(_currentHand);
}

// The middle of what is seen, at the hand's own depth.
engine::Vec3 TappyHandController::PlaceOf(const engine::SceneObject* target,
                                          engine::Vec2 offset) const {
  engine::Vec3 place = target->Position();
  if (engine::RectTransform* rect = target->Rect()) {
    auto corners = rect->WorldCorners();
    place = (corners[0] + corners[2]) * 0.5f;
  }
  return {place.x + offset.x, place.y + offset.y, _currentHand->Position().z};
}

// The settings come by value because the coroutine goes on after the caller's object may be gone.
engine::Routine TappyHandController::Animate(TappyHandSettings settings) {
  constexpr float kStill = 1e-10f, kGlideSeconds = 0.1f;
  auto isThere = [&] {
    // A second target that was never set is fine; one that was set and has since vanished ends the
    // loop.
    return settings.Target && settings.Target->IsActive() &&
           (!settings.Target2.WasSet() || settings.Target2);
  };
  while (isThere()) {
    engine::SceneObject* hand = _currentHand;
    engine::Vec3 from = PlaceOf(settings.Target, settings.Offset);
    if (!settings.Target2) {
      // The limit applies to the squared distance, so a shift below about 0.00001 units starts no
      // new tween.
      engine::Vec3 way = from - hand->Position();
      if (way.x * way.x + way.y * way.y + way.z * way.z >= kStill) {
        Tween::KillAll(hand);
        Tween::Move(hand, from, kGlideSeconds).SetEase(Ease::OutQuad);
        co_await Seconds(kGlideSeconds);
      }
    } else {
      hand->SetPosition(from);
      Tween::Scale(hand, 1, 0.2f).SetEase(Ease::OutBack);
      // The first two waits end just before their tweens, 0.19 of 0.2 s and 0.95 of 1 s, so the
      // steps overlap; a pass takes 1.34 s plus Wait.
      co_await Seconds(0.19);
      if (!isThere()) break;
      Tween::Move(hand, PlaceOf(settings.Target2, settings.Offset2), 1).SetEase(Ease::InOutSine);
      co_await Seconds(0.95);
      Tween::Scale(hand, 0, 0.2f).SetEase(Ease::InBack);
      co_await Seconds(0.2);
      Tween::KillAll(hand);
    }
    co_await Seconds(settings.Wait);
  }
  HideTappyHand();
}

static engine::WalkTarget s_pointedAt("pointed-at", []() -> engine::SceneObject* {
  return TappyHandController::IsInstanceAvailable() ? TappyHandController::Instance()->PointedAt()
                                                    : nullptr;
});

static engine::WalkTarget s_pointedTo("pointed-to", []() -> engine::SceneObject* {
  return TappyHandController::IsInstanceAvailable() ? TappyHandController::Instance()->PointedTo()
                                                    : nullptr;
});

ENGINE_ENUM(TappyHandController::HandType, Tap, FastTap, Drag);

ENGINE_TYPE(TappyHandController) {
  TappyHandController::Describe(type);
  ENGINE_FIELDS(_hands);
}

}  // namespace screens
