#pragma once

#include "engine/core/Component.h"

namespace toolkit {
class TweenUtilities;
}

namespace screens {

class ModalPopUpWithEvents;

// Tells players without ad tickets, in a pop-up, that there are such.
class AdTicketsShopWidget final : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(AdTicketsShopWidget);
  void OnAdTicketsChanged(double amount);
  void Show();
  void Hide();

  engine::Ref<engine::SceneObject> _content;
  engine::Ref<toolkit::TweenUtilities> _tween;
  engine::Ref<ModalPopUpWithEvents> _modal;
  bool _hideIfMinor = false;
  bool _initialized = false;
  bool _isShowing = false;
};

}  // namespace screens
