/*
 * Shows the credits in a label and answers the buttons for the two studios' other games. The text
 * is built anew on each enable, and the scroll may be left unset.
 */
#pragma once

#include "engine/core/Component.h"
#include "screens/settings/CreditsConfig.h"

namespace engine {
class Label;
class ScrollRect;
}  // namespace engine

namespace screens {

class ViewCreditsStatic : public engine::Component {
 public:
  void LoadCredits();
  void OnPellmoorClicked();
  void OnQuillbyClicked();

  void OnEnable() override { LoadCredits(); }

 private:
  ENGINE_DESCRIBED(ViewCreditsStatic);
  int _spacesAtBeginning = 0;
  engine::Ref<CreditsConfig> _credits;
  engine::Ref<engine::Label> _txtCreditsText;
  engine::Ref<engine::ScrollRect> _scroll;
};

}  // namespace screens
