#pragma once

#include <string>

#include "engine/core/Component.h"

namespace screens {

// Opens and closes named pop-ups for buttons, and tells whether one may open by itself.
class PopUpUtilities final : public engine::Component {
 public:
  // Ask before every pop-up that the player didn't call. `isHomeScreenOnly`: it may not cover
  // another one.
  static bool CanOpenPopUp(bool isHomeScreenOnly);

  void OpenPopUp();
  void PresentPopUp();
  // These two close the pop-up that it lies in; outside of any, the top one.
  void OnCloseClicked();
  void OnCloseWithoutRestoring();
  void OnCloseAll();

 private:
  ENGINE_DESCRIBED(PopUpUtilities);
  std::string _popUpName;
};

}  // namespace screens
