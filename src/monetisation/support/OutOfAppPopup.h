#pragma once

#include "framework/popups/NavigationItem.h"

namespace monetisation {

// A question within a screen before the game hands over to another app. It is kept for the next
// time.
class OutOfAppPopup final : public engine::Component {
 public:
  using Callback = framework::NavigationItem::OpenCloseEvent;

  void Show(Callback accepted);
  void Accept();
  void Cancel();

 private:
  ENGINE_DESCRIBED(OutOfAppPopup);
  engine::Ref<engine::SceneObject> panel;
  Callback callback;
};

}  // namespace monetisation
