#pragma once

#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace monetisation {

// Asks the player's age on a keypad, which keeps the last two digits typed.
class AgeGateNumpad final : public engine::Component {
 public:
  int Age() const { return _age; }
  void SetAgeButton(int digit);
  void OnBackTap();
  // Stores "PlayerAge" and hides the keypad. Nothing happens without an age.
  void OnAcceptTap();

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(AgeGateNumpad);
  void Show();

  engine::Ref<engine::Label> _ageText;
  std::vector<engine::Ref<engine::Button>> _numPadButtons;  // each holds a label with its digit
  engine::Ref<engine::Button> _backButton, _okButton;
  engine::Ref<engine::SceneObject> _agegateUI;
  int _age = 0;
};

}  // namespace monetisation
