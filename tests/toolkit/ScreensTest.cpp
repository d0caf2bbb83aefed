/*
 * Drives the screen stack, the fading of a single tweener and the highlight cover through objects
 * built from JSON text, with time moved on by Play and Frame. Screens start inactive and are shown
 * by the UIController, whose stack decides which one is current, hidden or closed. The highlight
 * tests add a camera, two buttons and sometimes a coin, tap fixed points and read from a string of
 * letters which of them the cover let through. Fades take time, so many checks hold only after a
 * Play long enough to finish them.
 */
#include <gmock/gmock.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider2D.h"
#include "engine/world/ColliderRaycaster.h"
#include "toolkit/AuthoredScene.h"
#include "toolkit/screens/HighlightSystem.h"
#include "toolkit/screens/UIController.h"
#include "toolkit/screens/UIDefaultScreen.h"
#include "toolkit/screens/UITweener.h"

namespace toolkit {
namespace {

using engine::SceneObject;

class ScreensTest : public AuthoredScene {
 protected:
  // The settings are pasted in as raw JSON members after a comma, so they must come without braces
  // or a leading comma. Screen("", false) gives {"active": false, "Rect": {}, "UIDefaultScreen":
  // {"isPopUp": false}}; with fades, a UITweener sits on the same object and the screen refers to
  // it as ".".
  UIScreen* Screen(const std::string& settings, bool fades = true) {
    std::string tweener = fades ? R"("UITweener": {"enableAlpha": true},)" : "";
    return Make(R"({"active": false, "Rect": {}, )" + tweener + R"("UIDefaultScreen": {)" +
                (fades ? R"("tweener": ".")" : R"("isPopUp": false)") +
                (settings.empty() ? "" : ", " + settings) + "}}")
        ->Get<UIScreen>();
  }
  // The key press is only fed in here; the frame that follows lets the stack act on it before the
  // caller checks.
  void Back() {
    engine::Input::Feed({.kind = engine::WindowEvent::Kind::KeyDown, .key = engine::Key::Back});
    Frame();
  }
};

TEST_F(ScreensTest, ScreensCoverEachOtherAndComeBack) {
  UIController* stack = UIController::Instance();
  UIScreen* home = Screen("");
  UIScreen* shop = Screen("\"hideWhenIsBehind\": true");
  UIScreen* offer = Screen("", false);
  stack->OpenScreen(home);
  stack->OpenScreen(shop);
  EXPECT_FALSE(shop->Owner()->IsActive()) << "opened over a screen that still fades in";
  Play(0.5);
  // The request made while home was fading in left shop hidden, so it is made again after half a
  // second.
  stack->OpenScreen(shop);
  Play(0.5);
  stack->OpenScreen(offer);
  EXPECT_EQ(stack->CurrentScreen(), offer);
  // The newest screen has to be the last child of the canvas.
  EXPECT_EQ(offer->Owner()->SiblingIndex(), canvas->ChildCount() - 1);
  Play(0.5);
  // Only shop asked to be hidden when another screen covers it; home lies further down and stays
  // active.
  EXPECT_FALSE(shop->Owner()->IsActive());
  EXPECT_TRUE(home->Owner()->IsActive());
  Back();
  EXPECT_FALSE(offer->Owner()->IsActive());
  EXPECT_TRUE(shop->IsShowing());
  Play(0.5);
  EXPECT_TRUE(shop->Owner()->IsActive()) << "an old fade turned it off";
  // With closing forbidden, the back button still reaches the screen as an event, but leaves it
  // open.
  shop->SetAllowBackButtonClose(false);
  int presses = 0;
  shop->BackButtonPressed.Add(nullptr, [&] { ++presses; });
  Back();
  EXPECT_EQ(presses, 1);
  EXPECT_TRUE(stack->IsScreenOpen(shop));
  stack->CloseAllCurrentScreens();
  EXPECT_THROW(stack->CloseLastScreen(), std::invalid_argument);
}

TEST_F(ScreensTest, OpeningAnOpenScreenAgainDoesNotCloseIt) {
  UIController* stack = UIController::Instance();
  UIScreen* other = Screen("", false);
  UIScreen* map = Screen("\"closeScreensBehind\": true");
  stack->OpenScreen(other);
  stack->OpenScreen(map);
  EXPECT_FALSE(stack->IsScreenOpen(other));
  Play(0.5);
  // The map closes whatever is behind it, and on a second opening it must not count itself among
  // those. The full second afterwards gives a mistaken fade-out time to turn it off.
  stack->OpenScreen(map);
  Play(1);
  EXPECT_TRUE(map->Owner()->IsActive());
  stack->CloseScreen(map);
  EXPECT_FALSE(stack->IsScreenOpen(map));
}

TEST_F(ScreensTest, ADestroyedScreenLeavesTheStack) {
  UIController* stack = UIController::Instance();
  UIScreen* home = Screen("\"isPermanent\": true", false);
  UIScreen* shop = Screen("");
  stack->OpenScreen(home);
  stack->OpenScreen(shop);
  int closed = 0;
  shop->ScreenClosed.Add(nullptr, [&] { ++closed; });
  // Nobody closes the screen here: its destruction alone must raise ScreenClosed once and make
  // home current again. The same then holds for home, although it is permanent.
  engine::Destroy(shop->Owner());
  Frame();
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(stack->CurrentScreen(), home);
  engine::Destroy(home->Owner());
  Frame();
  EXPECT_EQ(stack->CurrentScreen(), nullptr);
}

TEST_F(ScreensTest, ATweenerFadesOutBackwards) {
  auto* object = Make(R"({"Rect": {"size": [100, 100]}, "UITweener": {"fadeDuration": 1,
    "enableAnchoredPosition": true, "outAnchoredPosition": [100, 0],
    "anchoredPositionCurve": [[0, 0, 0, 0], [0.5, 0.25, 0.5, 0.5], [2, 1, 0.5, 0.5]],
    "enableScale": true}})");
  auto* tweener = object->Get<UITweener>();
  auto x = [&] { return object->Rect()->AnchoredPosition().x; };
  std::string log;
  tweener->OnFadeInFinished.Add(nullptr, [&] { log += 'i'; });
  tweener->OnFadeOutFinished.Add(nullptr, [&] { log += 'o'; });
  Frame();
  EXPECT_EQ(x(), 0);
  tweener->FadeInDefault();
  tweener->FadeOutDefault();  // dropped: it is busy
  // Fading in places the object at its out position at once, before a frame has passed.
  EXPECT_EQ(x(), 100);
  Play(0.24);
  float early = x();
  // The curve reaches to time 2 but is fitted to a duration of 1, so 0.24 seconds reads it near
  // 0.48, where its value is about 0.25. Of the 100 units to travel, about 75 are left.
  EXPECT_NEAR(early, 75, 5);
  Play(1);
  EXPECT_EQ(x(), 0);
  EXPECT_EQ(tweener->State(), UITweener::TweenerState::In);
  tweener->FadeOutDefault();
  Play(0.74);
  // Going backwards, 0.74 seconds leaves 0.26 of the duration, which is curve time 0.52, so the
  // object is again near 75.
  EXPECT_NEAR(x(), early, 5);
  Play(0.5);
  EXPECT_EQ(x(), 100);
  // One letter of each kind also proves that the fade-out asked for during the fade-in was dropped
  // and not queued.
  EXPECT_EQ(log, "io");
}

class HighlightTest : public ScreensTest {
 protected:
  // The canvas is drawn through the same camera that looks at the world, so one tap can be tested
  // against buttons and colliders alike. Each button adds the first letter of its name to taps.
  HighlightTest() {
    auto* eye = new SceneObject("Eye");
    eye->SetPosition({0, 0, -10});
    auto* camera = eye->Add<engine::Camera>();
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(4.8f);
    eye->Add<engine::ColliderRaycaster>();
    canvas->Get<engine::Canvas>()->mode = engine::CanvasMode::Camera;
    canvas->Get<engine::Canvas>()->sortingLayer.id = engine::SortingLayers::Id("UI");
    play = Box("Play", {100, 100, 100, 100});
    shop = Box("Shop", {300, 100, 100, 100});
    for (SceneObject* button : {play, shop}) {
      button->Add<engine::Button>()->onClick.Add(nullptr,
                                                 [this, button] { taps += button->Name()[0]; });
    }
    Frame();
  }
  // The log is cleared first, so it holds this round alone, and the fixed order of taps fixes the
  // order of letters: P, S, C. The first two points are the middles of the buttons, such as 100 +
  // 50 for Play; the third is where a coin at the world origin appears.
  void TapAll() {
    taps.clear();
    engine::Pointer::Tap({150, 150});
    engine::Pointer::Tap({350, 150});
    engine::Pointer::Tap({270, 480});
  }
  SceneObject *play, *shop;
  std::string taps;
};

// Stands in the world without a Rect and is hit through its collider. The pointer must be set
// before the first tap, as the click writes through it unchecked.
struct Coin : engine::Component, engine::IPointerClick {
  std::string* taps = nullptr;
  void OnPointerClick(engine::PointerEvent&) override { *taps += 'C'; }
};

TEST_F(HighlightTest, ThePartsOfACompositeReturnToWhereTheyStood) {
  auto* board = Make(R"({"Rect": {}, "Highlightable": {"highlightableCanvases": ["Sign"]},
    "children": [{"name": "Sign", "Rect": {}, "Canvas": {"order": 3}}]})");
  auto* sign = board->Find("Sign")->Get<engine::Canvas>();
  HighlightSystem* light = HighlightSystem::Instance();
  light->AddToHighlight(board, HighlightSystem::HighlightType::Dark);
  // Added twice on purpose: if the second call stored the lifted state as the original one, the
  // sign would keep order 1 after the removal instead of going back to 3.
  light->AddToHighlight(board, HighlightSystem::HighlightType::Dark);
  EXPECT_TRUE(sign->overrideSorting);
  EXPECT_EQ(sign->order, 1);
  light->RemoveHighlight();
  EXPECT_FALSE(sign->overrideSorting);
  EXPECT_EQ(sign->order, 3);
}

TEST_F(HighlightTest, OnlyWhatIsLiftedCanBeTouched) {
  auto* coin = new SceneObject("Coin");
  coin->Add<engine::CircleCollider2D>();
  coin->Add<Coin>()->taps = &taps;
  Frame();
  TapAll();
  EXPECT_EQ(taps, "PSC");
  HighlightSystem* light = HighlightSystem::Instance();
  light->ShowBlocker(HighlightSystem::HighlightType::Dark);
  Play(0.5);
  TapAll();
  EXPECT_EQ(taps, "");
  // Two steps of a tutorial may lift the same thing.
  light->AddToHighlight(play, HighlightSystem::HighlightType::Dark);
  light->AddToHighlight(play, HighlightSystem::HighlightType::Dark);
  light->AddToHighlight(coin, HighlightSystem::HighlightType::Transparent);
  Frame();
  TapAll();
  EXPECT_EQ(taps, "PC");
  // Play was lifted twice, yet one removal has to lower it. Shop is lifted in the same frame, so
  // nothing of the earlier highlight may remain: the next round gives S alone.
  light->RemoveHighlight();
  light->AddToHighlight(shop, HighlightSystem::HighlightType::Dark);
  Play(0.5);
  TapAll();
  EXPECT_EQ(taps, "S");
  light->RemoveHighlight();
  Play(0.5);
  TapAll();
  EXPECT_EQ(taps, "PSC");
  EXPECT_FALSE(play->Get<engine::Canvas>()->overrideSorting);
}

TEST_F(HighlightTest, NeverLocksAnybodyIn) {
  HighlightSystem* light = HighlightSystem::Instance();
  light->AddToHighlight(play, HighlightSystem::HighlightType::Dark);
  // Longer than the 2 seconds after which the cover gives way below, so a button that can be
  // pressed keeps it in place.
  Play(3);
  TapAll();
  EXPECT_EQ(taps, "P");
  // Scrolled out of sight; then hidden; then pressed in for good.
  auto* button = play->Get<engine::Button>();
  // Each pair holds one way to make the lifted button unreachable and the step that undoes it, so
  // every round starts from a working highlight.
  for (auto [lose, find] :
       std::initializer_list<std::pair<std::function<void()>, std::function<void()>>>{
           {[&] { play->Rect()->SetAnchoredPosition({100, -900}); },
            [&] { play->Rect()->SetAnchoredPosition({100, 100}); }},
           {[&] { play->SetActive(false); }, [&] { play->SetActive(true); }},
           {[&] { button->SetInteractable(false); }, [&] { button->SetInteractable(true); }}}) {
    lose();
    Play(2);
    TapAll();
    EXPECT_EQ(taps, "S") << "the cover steps aside";
    find();
    Play(1);
    TapAll();
    EXPECT_EQ(taps, "P") << "and comes back";
  }
  light->RemoveHighlight();
  // With nothing lifted there is no button to wait for, so the cover stays longer: it still blocks
  // after 5 seconds and is gone after 10.
  light->ShowBlocker(HighlightSystem::HighlightType::Transparent);
  Play(5);
  TapAll();
  EXPECT_EQ(taps, "") << "the game is busy";
  Play(5);
  TapAll();
  EXPECT_EQ(taps, "PS");
}

}  // namespace
}  // namespace toolkit
