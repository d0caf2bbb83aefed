/*
 * Checks the conditions under which a pop-up may open by itself. The first test covers the
 * registry of tutorials, which is shared static state and is asked by id; the second walks through
 * the states that close the gate one after another. Each obstacle is removed before the next is
 * set up, so that a refusal has only one possible cause.
 */
#include "engine/core/AssetStore.h"
#include "framework/InterfaceGame.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "house_activities/HouseState.h"
#include "inn/Neighbours.h"
#include "screens/popups/ModalPopUpWithEvents.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {
namespace {

using engine::SceneObject;
using Tutorials = BWTutorialControllerBase;

// A tutorial without steps of its own. Its routine ends at once, so it counts as running or
// finished purely by the `finished` flag that a test sets.
class Lesson final : public BWTutorialControllerBase {
 public:
  bool AllRequestFinished() const override { return finished; }
  void SetId(const std::string& id) { _tutorialId = id; }
  bool finished = false;

 protected:
  engine::Routine InitializeTutorial() override { co_return; }
  void TriggerNext() override {}
};
ENGINE_TYPE(Lesson) {
  type.Base<BWTutorialControllerBase>();
}

class PopUpGateTest : public framework::InterfaceGame {
 protected:
  // The lesson is still unfinished when it is returned, so from here on a tutorial is running. The
  // id is set before registering because the registry is asked by it.
  Lesson* Register(const std::string& id) {
    auto* lesson = (new SceneObject("Lesson"))->Add<Lesson>();
    lesson->SetId(id);
    Tutorials::RegisterTutorial(lesson);
    return lesson;
  }
};

TEST_F(PopUpGateTest, KnowsTutorialsFromTheirRegistration) {
  // An id that nobody registered counts as not finished.
  EXPECT_FALSE(Tutorials::IsTutorialFinished("Main"));
  EXPECT_FALSE(Tutorials::IsAnyTutorialRunning());
  Lesson* main = Register("Main");
  EXPECT_TRUE(Tutorials::IsTutorialRegistered("Main"));
  EXPECT_TRUE(Tutorials::IsAnyTutorialRunning());
  main->finished = true;
  EXPECT_TRUE(Tutorials::IsTutorialFinished("Main"));

  // Two lessons now share an id. The finished first one answers for the id, yet the unfinished
  // second one still counts as running.
  Lesson* second = Register("Main");
  EXPECT_TRUE(Tutorials::IsTutorialFinished("Main")) << "the first one answers";
  EXPECT_TRUE(Tutorials::IsAnyTutorialRunning());
  engine::Destroy(main->Owner());
  Frame();
  EXPECT_FALSE(Tutorials::IsTutorialFinished("Main")) << "its scene is gone";
  // With this one finished too, only "Tickets" can be what is running below.
  second->finished = true;

  int registrations = 0;
  Tutorials::TutorialRegistered().Add(nullptr, [&](Tutorials*) { ++registrations; });
  // Completing an id before it is registered leaves no trace: it neither registers the id nor
  // marks it finished, as the next checks show.
  Tutorials::CompleteExternalTutorial("Tickets");
  EXPECT_FALSE(Tutorials::IsTutorialRegistered("Tickets"));
  Tutorials::RegisterExternalTutorial("Tickets");
  EXPECT_TRUE(Tutorials::IsAnyTutorialRunning());
  Tutorials::CompleteExternalTutorial("Tickets");
  // Registering again does not start the tutorial over. It stays finished, and the event is not
  // raised a second time, which is why the count ends at 1.
  Tutorials::RegisterExternalTutorial("Tickets");
  EXPECT_TRUE(Tutorials::IsTutorialFinished("Tickets"));
  EXPECT_EQ(registrations, 1);
}

TEST_F(PopUpGateTest, KeepsPopUpsFromDisturbing) {
  auto* canvas = engine::Instantiate(engine::Assets::Load<SceneObject>("ui/Canvas"));
  auto* navigation = canvas->Add<framework::PopupNavigationController>();
  (new SceneObject("Tovra"))->Add<framework::Tovra>();
  EXPECT_TRUE(PopUpUtilities::CanOpenPopUp(true));

  auto* popUp = engine::Instantiate(engine::Assets::Load<SceneObject>("framework/Popup"), canvas)
                    ->Add<ModalPopUpWithEvents>();
  int closings = 0;
  popUp->CloseStarted.Add(nullptr, [&] { ++closings; });
  navigation->PushNavigationItem(popUp);
  // Lets the opening animation end; the checks below expect it to be over and the back key to be
  // allowed.
  Play(0.6);
  // An open pop-up stands in the way only when the argument is true.
  EXPECT_FALSE(PopUpUtilities::CanOpenPopUp(true));
  EXPECT_TRUE(PopUpUtilities::CanOpenPopUp(false));
  EXPECT_FALSE(popUp->Animating());
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
  Back();
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_EQ(closings, 1);

  house_activities::CurrentHouseState() = house_activities::HouseState::Photo;
  EXPECT_FALSE(PopUpUtilities::CanOpenPopUp(false));
  house_activities::CurrentHouseState() = house_activities::HouseState::Idle;
  bool isPlaying = true;
  // The function reads `isPlaying` by reference, so changing the variable is enough to end the
  // mini-game.
  inn::Neighbours::Current().isMiniGameOpen = [&] { return isPlaying; };
  EXPECT_FALSE(PopUpUtilities::CanOpenPopUp(false));
  isPlaying = false;
  EXPECT_TRUE(PopUpUtilities::CanOpenPopUp(false));
  // A running tutorial closes the gate even with no pop-up open and the argument false.
  Register("House");
  EXPECT_FALSE(PopUpUtilities::CanOpenPopUp(false));
}

}  // namespace
}  // namespace screens
