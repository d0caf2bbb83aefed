#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace toolkit {

// A message with up to two buttons, for the developer menu. Either button also closes it.
class WarningLogic : public engine::Component {
 public:
  // A button without a caption is hidden.
  void SetTexts(const std::string& text, const std::string& option1, const std::string& option2);
  // Call it before `ShowWarning`.
  void SetCallBacks(std::function<void()> yesAction, std::function<void()> noAction = {});
  void ShowWarning();
  // Forgets the actions too.
  void CloseWarning();

 private:
  ENGINE_DESCRIBED(WarningLogic);
  engine::Ref<engine::Label> message;
  engine::Ref<engine::Button> yes, no;
};

}  // namespace toolkit
