/*
 * Gives the current Neighbours three functions when the component is created, so that the inn can
 * ask about tutorials and pop-ups without including the screens.
 */
#include "screens/InnAnswers.h"

#include "inn/Neighbours.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

ENGINE_TYPE(InnAnswers) {
  type.Base<engine::Component>();
}

void InnAnswers::OnCreate() {
  inn::Neighbours& inn = inn::Neighbours::Current();
  inn.isTutorialFinished = &BWTutorialControllerBase::IsTutorialFinished;
  inn.isAnyTutorialRunning = &BWTutorialControllerBase::IsAnyTutorialRunning;
  inn.canOpenPopUp = &PopUpUtilities::CanOpenPopUp;
}

}  // namespace screens
