#pragma once

#include "devtools/menu/CheatsUISection.h"

namespace devtools {

// Moves the game's clock by days and hours.
class TimeCheatsUISection : public CheatsUISection {
 public:
  virtual void OnOverwriteHoursButtonClick();
  virtual void OnResetTimeButtonClick();
  // Begins the game anew.
  virtual void OnReloadSceneButtonClick();

  // A menu that is opened anew begins with the normal time.
  void OnStart() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(TimeCheatsUISection);
  engine::Ref<engine::Label> currentTimeText, overwrittenTimeText;
  engine::Ref<engine::InputField> daysInputField, hoursInputField;
};

}  // namespace devtools
