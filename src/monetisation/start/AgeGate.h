#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace monetisation {

// Asks the player's age with a slider.
class AgeGate final : public engine::Component {
 public:
  void SetAgeText();
  void SetAge();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(AgeGate);
  engine::Ref<engine::Label> _ageTxt;
  engine::Ref<engine::Slider> _ageSlider;
  engine::Ref<engine::SceneObject> _okButton;
  engine::Ref<engine::SceneObject> _tos;  // terms that one language must show
  int _ageInt = 0;
};

}  // namespace monetisation
