#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "inn/messages/GameplayMessages.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

// Offers to fill the inn for an ad while it has plenty of room. The megaphone blinks after one.
class PromoteAdButton final : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(PromoteAdButton);
  void OnFillHotel(toolkit::IEventPublisher*, const inn::PromoteEvents::FillHotelTriggered&);
  void OnDockQueueChanged(toolkit::IEventPublisher*, const inn::DockQueueChanged&);
  void FollowQueue();
  void CheckQueue();
  engine::Picture* Icon();
  void ShowIcon(engine::Sprite* icon);
  engine::Routine BeginLater();
  engine::Routine Blink();

  engine::Ref<engine::Button> _promoteButton;
  engine::Ref<engine::Picture> _promoteButtonIcon;
  engine::Ref<toolkit::TweenUtilities> _tweener;
  engine::Ref<engine::Sprite> _idleIcon, _offIcon, _onIcon;
  bool _isShowing = false;
  bool _justPlayedAd = false;
  double _justPlayedAdTime = 0;
};

}  // namespace screens
