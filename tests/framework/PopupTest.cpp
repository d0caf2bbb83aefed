/*
 * Drives the stack of pop-ups through opening, covering, closing and the Back key, often in the
 * middle of an animation. PushNavigationItem hides the screen below, while PresentNavigationItem
 * leaves it in sight. After each sequence the tests look for the same result: the top screen is
 * active and takes touches, and the ones below do not. Created pop-ups are destroyed after closing
 * and are held through Ref, while cached ones stay in the scene and can be found again by name.
 */
#include "framework/popups/PopupNavigationController.h"

#include "engine/core/AssetStore.h"
#include "engine/platform/LocalDevice.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "framework/InterfaceGame.h"
#include "framework/popups/ConfirmationPopup.h"
#include "framework/popups/IMenuDialog.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "framework/popups/NotificationPopup.h"

namespace framework {
namespace {

using engine::SceneObject;

// Serves as an open menu for the Back key, and elsewhere simply as a component that can own a
// callback.
class MenuDialogStub final : public engine::Component, public IMenuDialog {};
ENGINE_TYPE(MenuDialogStub) {}

class PopupTest : public InterfaceGame {
 protected:
  PopupTest() { Begin(); }
  void Begin() {
    auto* canvas = engine::Instantiate(engine::Assets::Load<SceneObject>("ui/Canvas"));
    navigation = canvas->Add<PopupNavigationController>();
  }
  // A pop-up that is kept in the scene.
  NavigationItem* Keep(const std::string& name) {
    auto* object = engine::Instantiate(engine::Assets::Load<SceneObject>("framework/Popup"),
                                       navigation->Owner());
    object->SetName(name);
    auto* item = object->Add<NavigationItem>();
    // Cached has to be set before the first closing, which would otherwise destroy the item.
    // Opening and closing it once hands it to the controller, which can then find it by name.
    item->memoryType = MemoryPopupType::Cached;
    navigation->PushNavigationItem(item);
    Play(1);
    navigation->PopNavigationItem();
    Play(1);
    return item;
  }
  std::string Stored(const char* key) { return platform->preferences.GetText(key); }
  // Longer than an opening or closing takes, so afterwards every animation is over.
  void Settle() { Play(0.6); }
  void Pop() { navigation->PopNavigationItem(); }

  PopupNavigationController* navigation;
};

TEST_F(PopupTest, StacksAndShowsTheOneBelowAgain) {
  int closed = 0, opened = 0;
  PopupNavigationController::OnAllPopupsClosed().Add(nullptr, [&] { ++closed; });
  PopupNavigationController::OnAnyPopupOpened().Add(nullptr, [&] { ++opened; });
  // A Ref turns false once its object is destroyed, which the checks below rely on. A plain
  // pointer would dangle.
  engine::Ref<ConfirmationPopup> a = navigation->GetPopup<ConfirmationPopup>("AppExitPopup");
  engine::Ref<ConfirmationPopup> b = navigation->GetPopup<ConfirmationPopup>("GDPR_OptOut");
  navigation->PushNavigationItem(a);
  EXPECT_TRUE(a->Animating());
  // Touches are refused until the opening is over, so a fast second tap cannot hit a button that
  // is still moving.
  EXPECT_FALSE(a->CanvasGroup()->interactable);
  Settle();
  EXPECT_TRUE(a->CanvasGroup()->interactable);
  EXPECT_EQ(Stored("Current_Visited_Screen"), "AppExitPopup");

  navigation->PushNavigationItem(b);
  Settle();
  EXPECT_FALSE(a->Owner()->IsActive());
  Pop();
  Settle();
  EXPECT_FALSE(b) << "a new one is destroyed after closing";
  EXPECT_TRUE(a->CanvasGroup()->interactable);
  Pop();
  Settle();
  EXPECT_FALSE(a);
  EXPECT_EQ(Stored("Current_Visited_Screen"), "Main");
  EXPECT_EQ(Stored("Last_Visited_Screen"), "AppExitPopup");
  // Closing b only uncovered a, so the event for all closed comes once, while each of the two
  // openings was announced.
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(opened, 2);
}

TEST_F(PopupTest, PresentsOverTheOneBelow) {
  NavigationItem* below = Keep("Below");
  engine::Ref<NavigationItem> above = navigation->GetPopup<ConfirmationPopup>("AppExitPopup");
  navigation->PushNavigationItem(navigation->GetPopup<NavigationItem>("Below"));
  Settle();
  navigation->PresentNavigationItem(above);
  Settle();
  EXPECT_EQ(below->CanvasGroup()->alpha, 1);
  navigation->PopPresentedNavigationItem();
  // The screen below was never hidden, so it has no reason to play its opening again.
  EXPECT_FALSE(below->Animating());
  Settle();
  EXPECT_FALSE(above);
  EXPECT_TRUE(navigation->IsPopupEnabled("Below"));
  EXPECT_TRUE(below->CanvasGroup()->interactable);
}

// Whatever is tapped, and however fast: the top one always ends up usable, and nothing else.
TEST_F(PopupTest, SurvivesFastTapping) {
  NavigationItem* a = Keep("A");
  NavigationItem* b = Keep("B");
  // Delays from 0 to 11 frames let each call meet the earlier animations at a different stage.
  for (int delay = 0; delay < 12; ++delay) {
    SCOPED_TRACE(delay);
    auto wait = [&] {
      for (int i = 0; i < delay; ++i) Frame();
    };
    navigation->PushNavigationItem(navigation->GetPopup<NavigationItem>("A"));
    wait();
    navigation->PushNavigationItem(navigation->GetPopup<NavigationItem>("B"));
    wait();
    Pop();
    wait();
    Pop();
    wait();
    // A third Pop for two pushes: the surplus one must do no harm. At some delays a Pop may also
    // be refused, so the loop below closes whatever is left.
    Pop();
    Settle();
    while (navigation->IsAnyPopupOpen()) {
      NavigationItem* top = navigation->IsPopupEnabled("A") ? a : b;
      EXPECT_TRUE(top->Owner()->IsActive());
      EXPECT_EQ(top->CanvasGroup()->alpha, 1);
      EXPECT_TRUE(top->CanvasGroup()->interactable);
      Pop();
      Settle();
    }
    for (NavigationItem* item : {a, b}) {
      EXPECT_FALSE(item->Owner()->IsActive());
      // Both must still be known by name, or the next round could not open them.
      EXPECT_EQ(navigation->GetPopupReference<NavigationItem>(item->Owner()->Name()), item);
    }
  }
}

TEST_F(PopupTest, OpensTheSameOneAgainWhileItCloses) {
  Keep("A");
  int closed = 0;
  NavigationItem* item = navigation->GetPopup<NavigationItem>("A");
  item->SetOpenCloseCallbacks(nullptr, [&] { ++closed; });
  navigation->PushNavigationItem(item);
  Settle();
  Pop();
  // Only one frame passes, so the item is still closing when it is asked for again.
  Frame();
  EXPECT_EQ(navigation->GetPopup<NavigationItem>("A"), item);
  EXPECT_EQ(closed, 1);
  navigation->PushNavigationItem(item);
  Settle();
  EXPECT_TRUE(item->CanvasGroup()->interactable);
  // The callback belongs to the first showing. Opening the item again must not run it a second
  // time.
  EXPECT_EQ(closed, 1);
}

// News may have come to lie over it, and it may still be opening.
TEST_F(PopupTest, ClosesItselfAndNothingElse) {
  // The first round dismisses a screen that is fully open, the second one that is still opening.
  for (double wait : {0.6, 0.05}) {
    engine::Ref<NavigationItem> own = navigation->GetPopup<ConfirmationPopup>("AppExitPopup");
    engine::Ref<NavigationItem> news = navigation->GetPopup<ConfirmationPopup>("GDPR_OptOut");
    navigation->PushNavigationItem(own);
    Play(wait);
    navigation->PresentNavigationItem(news);
    Play(wait);
    // The dismissed screen lies under the news, so simply closing the top one would take away the
    // wrong screen.
    own->Dismiss();
    Settle();
    EXPECT_FALSE(own);
    ASSERT_TRUE(news);
    EXPECT_TRUE(news->CanvasGroup()->interactable);
    news->Dismiss();
    Settle();
    EXPECT_FALSE(navigation->IsAnyPopupOpen());
  }
}

TEST_F(PopupTest, ClosesAll) {
  NavigationItem* kept = Keep("Kept");
  int closed = 0;
  PopupNavigationController::OnAllPopupsClosed().Add(nullptr, [&] { ++closed; });
  navigation->PushNavigationItem(navigation->GetPopup<NavigationItem>("Kept"));
  Settle();
  engine::Ref<NavigationItem> top = navigation->GetPopup<ConfirmationPopup>("AppExitPopup");
  navigation->PresentNavigationItem(top);
  Settle();
  navigation->CloseAll();
  // One frame is enough, because CloseAll does not wait for closing animations.
  Frame();
  EXPECT_FALSE(top);
  EXPECT_FALSE(kept->Owner()->IsActive()) << "it was visible below";
  // Two screens closed, but the event comes only once.
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_EQ(navigation->GetPopup<NavigationItem>("Kept"), kept);
}

// Whatever becomes of an open screen: what is left stays usable, and all hear of it.
TEST_F(PopupTest, SurvivesScreensThatLeaveByThemselves) {
  int allClosed = 0, closed = 0;
  PopupNavigationController::OnAllPopupsClosed().Add(nullptr, [&] { ++allClosed; });
  NavigationItem* a = Keep("A");
  NavigationItem* b = Keep("B");
  NavigationItem* c = Keep("C");
  // Keep closes each item once and so raises the event itself. Counting starts afresh here.
  allClosed = 0;
  for (NavigationItem* item : {a, b, c}) {
    navigation->PushNavigationItem(item);
    Settle();
  }
  b->SetOpenCloseCallbacks(nullptr, [&] { ++closed; });
  // Closed from the middle of the stack: its own callback runs, the top one stays usable and the
  // lowest stays covered.
  b->Close();
  Settle();
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(c->CanvasGroup()->interactable);
  EXPECT_FALSE(a->CanvasGroup()->interactable) << "it came up from below";

  c->SetOpenCloseCallbacks(nullptr, [&] { ++closed; });
  // Destroying the top screen without closing it still has to run its close callback and bring
  // back the one below.
  engine::Destroy(c->Owner());
  Settle();
  EXPECT_EQ(closed, 2);
  EXPECT_TRUE(a->CanvasGroup()->interactable);

  // A screen that was already inactive when it got covered must also come back active and usable.
  a->Owner()->SetActive(false);
  navigation->PushNavigationItem(b);
  Settle();
  Pop();
  Settle();
  EXPECT_TRUE(a->CanvasGroup()->interactable) << "it was inactive when it was covered";
  EXPECT_EQ(allClosed, 0);
  a->Close();
  // Until now at least one screen was open. The event follows the last Close at once, without
  // waiting for the animation.
  EXPECT_EQ(allClosed, 1);
}

TEST_F(PopupTest, FindsAgainWhatWasNeverOpened) {
  NavigationItem* kept = Keep("A");
  EXPECT_EQ(navigation->GetPopup<NavigationItem>("A"), kept);
  // Asking for a kept pop-up without opening it must not use it up, so the second request finds it
  // too.
  EXPECT_EQ(navigation->GetPopup<NavigationItem>("A"), kept);
}

TEST_F(PopupTest, BackKeyClosesOrAsksToLeave) {
  // Three steps in turn: Back does nothing while it is not allowed, nor while a menu dialog is
  // active. An inactive dialog no longer counts, and Back then asks about leaving.
  PopupNavigationController::SetAllowBackButton(false);
  Back();
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  PopupNavigationController::SetAllowBackButton(true);
  auto* menu = new SceneObject("Menu");
  menu->Add<MenuDialogStub>();
  Back();
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  menu->SetActive(false);

  Back();
  EXPECT_TRUE(navigation->IsPopupEnabled("AppExitPopup(Clone)"));
  Back();
  // Back is ignored during the opening, so pressing it twice quickly does not close the question
  // unread.
  EXPECT_TRUE(navigation->IsAnyPopupOpen()) << "it was still opening";
  Settle();
  Back();
  Settle();
  EXPECT_FALSE(navigation->IsAnyPopupOpen());

  Back();
  Settle();
  auto& app = static_cast<engine::LocalAppControl&>(*platform->device.app);
  // The question alone does not quit the game. Only Accept does.
  EXPECT_FALSE(app.quitRequested);
  Tap("Accept");
  EXPECT_TRUE(app.quitRequested);
}

TEST_F(PopupTest, TellsOfMissingOnes) {
  engine::LogCapture log;
  EXPECT_FALSE(navigation->GetPopup<ConfirmationPopup>("Nowhere"));
  EXPECT_TRUE(log.Has(engine::LogLevel::Error, "There's no popup called Nowhere on resources"));
  // This is what a failed GetPopup hands on, so a null item must be ignored.
  navigation->PushNavigationItem(nullptr);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
}

TEST_F(PopupTest, CallbacksEndWithTheirOwner) {
  auto* owner = (new SceneObject("Owner"))->Add<MenuDialogStub>();
  int calls = 0;
  NavigationItem::OpenCloseEvent event{owner, [&] { ++calls; }};
  event();
  engine::Destroy(owner->Owner());
  // Destruction takes effect with the frame. After it the event still exists but no longer calls,
  // since the callback may use its dead owner.
  Frame();
  event();
  EXPECT_EQ(calls, 1);
}

TEST_F(PopupTest, ModalTakesOnePressOfASeries) {
  auto* modal = (new SceneObject("Modal"))->Add<ModalWithClosePopup>();
  int closed = 0;
  modal->SetonClose([&] { ++closed; });
  modal->OnCloseButton();
  Play(0.2);
  modal->OnCloseButton();
  EXPECT_EQ(closed, 1);
  Play(0.2);
  // The lock counts from the last accepted press, here 0.4 seconds ago. Had the refused press at
  // 0.2 renewed it, this one would be refused as well.
  modal->OnCloseButton();
  EXPECT_EQ(closed, 2);
}

}  // namespace
}  // namespace framework
