#pragma once

#include "engine/core/Component.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace toolkit {

// For testers: the game clock, and a field to move it by whole hours. Every part is optional.
class TimeDebug : public engine::Component {
 public:
  // Takes the field's number; the offset before it is forgotten.
  void OverwriteHours();

  void OnEnable() override;
  void OnFixedStep() override;

 private:
  ENGINE_DESCRIBED(TimeDebug);
  void ShowClock(bool show);

  engine::Ref<engine::Label> DateTimeUI, DateTime;
  engine::Ref<engine::InputField> OverwritenHours;
  engine::Ref<engine::Toggle> checkTimer;  // shows and hides `DateTimeUI`
};

}  // namespace toolkit
