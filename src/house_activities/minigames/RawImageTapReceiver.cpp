/*
 * Turns pointer events on the interface picture into events on objects in the mini-game's scene.
 * The loaded event supplies the runner, whose camera gives both the picture's texture and the way
 * from a screen position to a scene point. Until then pointer events are dropped.
 */
#include "house_activities/minigames/RawImageTapReceiver.h"

#include "engine/graphics/RenderTarget.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/TexturePicture.h"
#include "engine/world/Collider2D.h"
#include "engine/world/Physics2D.h"
#include "house_activities/minigames/MiniGameRunner.h"

namespace house_activities {

// A tap is tested as a small circle, so a near miss still counts.
constexpr float kFingerRadius = 0.1f;

ENGINE_TYPE(MinigameViewportInteractionReceiver) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(PointerDown, PointerUp, Clicked);
}

ENGINE_TYPE(RawImageTapReceiver) {
  type.Base<engine::Component>();
}

void RawImageTapReceiver::OnCreate() {
  toolkit::EventBus::Instance().SubscribeListener(this, &RawImageTapReceiver::OnGameLoaded);
}

void RawImageTapReceiver::OnGameLoaded(toolkit::IEventPublisher*, const MiniGameLoaded& message) {
  _gameRunner = message.GameRunner;
  const auto& target = _gameRunner->Camera()->Target();
  if (auto* picture = Get<engine::TexturePicture>(); picture && target) {
    picture->texture = target->Color();
  }
}

void RawImageTapReceiver::Pass(const engine::PointerEvent& event, Notice notice) const {
  if (!_gameRunner) return;
  engine::RectTransform* rect = Owner()->Rect();
  std::optional<engine::Vec2> local = rect->ScreenToLocal(event.position, event.PressCamera());
  if (!local) return;
  engine::Rect bounds = rect->Rect();
  // Position as a share of the picture: with bounds.x at -200 and a width of 400, a local x of 100
  // gives 300 / 400 = 0.75.
  engine::Vec2 viewport{(local->x - bounds.x) / bounds.width,
                        (local->y - bounds.y) / bounds.height};
  engine::Vec2 point = _gameRunner->Camera()->ViewportRay(viewport).origin.XY();
  auto hits = engine::Physics2D::OverlapCircle(point, kFingerRadius);
  if (hits.empty()) return;
  // Only the first hit is asked; if it has no receiver, the tap ends there even when another
  // collider overlaps. The notice is a member pointer that selects which of the receiver's events
  // is raised.
  if (auto* receiver = hits.front()->Get<MinigameViewportInteractionReceiver>()) {
    (receiver->*notice).Invoke();
  }
}

}  // namespace house_activities
