#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "engine/ui/RectTransform.h"
#include "inn/messages/EconomyMessages.h"

namespace screens {

// Slides the ad tickets in when some are paid out, and out again a moment after the last one.
class ViewAdTicketsListener final : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ViewAdTicketsListener);
  void OnRewardTriggered(toolkit::IEventPublisher*, const inn::AdTicketRewardTriggered&);
  void OnAdTicketChanged(double);
  engine::Routine Hide();
  void SlideTo(float height, engine::Ease ease);

  engine::Ref<engine::RectTransform> _targetTransform;
  float _hiddenPositionY = 0;
  engine::Ref<engine::RectTransform> _visibleTargetPosition;
  float _duration = 0.3f;
  engine::Ease _inEase = engine::Ease::OutBack;
  engine::Ease _outEase = engine::Ease::InBack;
  engine::Tween _slide;
};

}  // namespace screens
