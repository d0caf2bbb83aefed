/*
 * Shows or hides every part of the home screen together by setting its canvas group's opacity and
 * input; the objects themselves stay active.
 */
#include "screens/hud/HomeScreen.h"

#include "engine/core/GameRun.h"
#include "engine/ui/CanvasGroup.h"

namespace screens {

ENGINE_TYPE(HomeScreen) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_widgets);
}

void HomeScreen::Show(bool shown) {
  for (auto* home : engine::FindAll<HomeScreen>()) {
    home->_widgets->alpha = shown ? 1 : 0;
    home->_widgets->interactable = home->_widgets->blocksPointer = shown;
  }
}

}  // namespace screens
