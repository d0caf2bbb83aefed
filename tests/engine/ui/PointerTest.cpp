/*
 * Checks who receives a touch and in which order the handlers run. Watchers and counting buttons
 * write to one shared log, the touches come from Pointer or from fed input, and the tests compare
 * the log with what they expect. Boxes made later lie in front of earlier ones, so the order in
 * which a test builds its boxes is part of its setup. Many tests go on adding to the same log, so
 * a later count includes the earlier entries.
 */
#include "engine/ui/Pointer.h"

#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Mask.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Shared by the whole file because button callbacks and watchers both write to it. It outlives
// each test's fixture, so PointerTest clears it on construction.
std::vector<std::string> s_log;

class Watcher : public Component,
                public IPointerDown,
                public IPointerUp,
                public IPointerClick,
                public IBeginDrag,
                public IDrag,
                public IEndDrag {
 public:
  void OnPointerDown(PointerEvent&) override { Note("down"); }
  void OnPointerUp(PointerEvent&) override { Note("up"); }
  void OnPointerClick(PointerEvent&) override { Note("click"); }
  void OnBeginDrag(PointerEvent&) override { Note("begin"); }
  void OnDrag(PointerEvent&) override { Note("drag"); }
  void OnEndDrag(PointerEvent&) override { Note("end"); }
  // Puts the object's name before the event, as in "Box down", so that one log can tell a parent's
  // events from a child's.
  void Note(const std::string& what) { s_log.push_back(Name() + " " + what); }
};
ENGINE_TYPE(Watcher) {
  type.Base<Component>();
}

class PointerTest : public InterfaceTest {
 protected:
  PointerTest() { s_log.clear(); }
  SceneObject* Watched(const char* name, Rect rect, SceneObject* parent = nullptr) {
    SceneObject* box = Box(name, rect, parent);
    box->Add<Watcher>();
    return box;
  }
  Button* Counting(const char* name, Rect rect, SceneObject* parent = nullptr) {
    auto* button = Box(name, rect, parent)->Add<Button>();
    // The callback keeps the pointer and not the characters, so the name has to outlive the
    // button. The string literals used here do.
    button->onClick.Add(nullptr, [name] { s_log.push_back(name); });
    return button;
  }
};

TEST_F(PointerTest, ADragThatEndsOnItsObjectClicksBeforeItEnds) {
  Watched("Box", {0, 0, 200, 200});
  // Two steps give moves to 80 and 150. The first one yields both the begin and a drag, the second
  // only a drag. The release at 150 is still inside the box of 200, hence the click between up and
  // end.
  Swipe({10, 10}, {150, 10}, 2);
  EXPECT_THAT(s_log, ElementsAre("Box down", "Box begin", "Box drag", "Box drag", "Box up",
                                 "Box click", "Box end"));
}

TEST_F(PointerTest, ADragTakenByTheParentIsNoTapOfTheChild) {
  SceneObject* list = Watched("List", {0, 0, 300, 300});
  Counting("Row", {0, 0, 100, 100}, list);
  // The button takes the press, so List logs no down, but it has no drag handler and the drag
  // climbs to List. Although the release at 90 is still on Row, the drag has cost it its click.
  Swipe({10, 10}, {90, 10}, 1);
  EXPECT_THAT(s_log, ElementsAre("List begin", "List drag", "List end"));
  s_log.clear();
  Pointer::Tap({50, 50});
  EXPECT_THAT(s_log, ElementsAre("Row"));
}

TEST_F(PointerTest, OnlyTheFrontMostIsHit) {
  Counting("Back", {0, 0, 100, 100});
  SceneObject* cover = Box("Cover", {0, 0, 100, 100});
  // A fully transparent picture still catches the pointer. Only raycastTarget decides whether it
  // lets the tap through to Back.
  cover->Get<Picture>()->color.a = 0;
  Pointer::Tap({50, 50});
  EXPECT_TRUE(s_log.empty());
  cover->Get<Picture>()->raycastTarget = false;
  Pointer::Tap({50, 50});
  EXPECT_THAT(s_log, ElementsAre("Back"));
  cover->Get<Picture>()->raycastTarget = true;
  // Lifted above the cover, as a tutorial does.
  auto* lifted = canvas->Find("Back")->Add<Canvas>();
  lifted->overrideSorting = true;
  lifted->order = 5;
  // A canvas of its own takes Back out of the reach of the parent canvas's raycaster. Its order of
  // 5 draws it above the cover, but it can be touched only once it has a raycaster too.
  Pointer::Tap({50, 50});
  EXPECT_EQ(s_log.size(), 1u) << "it has no raycaster yet";
  canvas->Find("Back")->Add<GraphicRaycaster>();
  Pointer::Tap({50, 50});
  EXPECT_EQ(s_log.size(), 2u);
}

TEST_F(PointerTest, AGroupThatIsNotInteractableGuardsItsButtonsAndWhatLiesBehind) {
  Counting("Behind", {0, 0, 100, 100});
  SceneObject* popup = Box("Popup", {0, 0, 200, 200});
  auto* group = popup->Add<CanvasGroup>();
  Button* pay = Counting("Pay", {0, 0, 100, 100}, popup);
  // Added after the logging callback. The first tap logs "Pay" and then locks the group, so the
  // second tap finds a popup that reacts to nothing yet still shields Behind.
  pay->onClick.Add(nullptr, [group] { group->interactable = false; });
  Pointer::Tap({50, 50});
  Pointer::Tap({50, 50});
  EXPECT_THAT(s_log, ElementsAre("Pay"));

  // Closed between press and release.
  group->interactable = true;
  Pointer::Process(0, TouchPhase::Began, {50, 50});
  // The press was accepted while the group was interactable, but the state at the release counts
  // as well, so no click follows.
  group->interactable = false;
  Pointer::Process(0, TouchPhase::Ended, {50, 50});
  EXPECT_EQ(s_log.size(), 1u);

  // The group is still not interactable here. Letting the pointer through is a separate switch,
  // and with it the tap reaches Behind.
  group->blocksPointer = false;
  Pointer::Tap({50, 50});
  EXPECT_THAT(s_log, ElementsAre("Pay", "Behind"));
}

TEST_F(PointerTest, TwoFingersDoNotMix) {
  Counting("A", {0, 0, 100, 100});
  Counting("B", {200, 0, 100, 100});
  Pointer::Process(0, TouchPhase::Began, {50, 50});
  Pointer::Process(1, TouchPhase::Began, {250, 50});
  // Finger 0 pressed A and lets go over B, which is a click for neither. Finger 1 pressed and
  // released on B, so B is logged exactly once.
  Pointer::Process(0, TouchPhase::Ended, {250, 50});
  Pointer::Process(1, TouchPhase::Ended, {250, 50});
  EXPECT_THAT(s_log, ElementsAre("B"));
}

TEST_F(PointerTest, ASurfaceMayPassTapsToWhatLiesBehind) {
  Counting("Coin", {0, 0, 100, 100});
  auto* surface = Box("Surface", {0, 0, 500, 500})->Add<EventTrigger>();
  // Both variables are captured by reference and carry what the press found over to the release
  // and the click of the same touch.
  Ref<SceneObject> behind;
  PointerHit hit;
  surface->down.Add(surface, [&](PointerEvent& e) {
    auto hits = Pointer::CastAll(e.position);
    // The first hit is the surface itself, so the second is the thing behind it. With nothing
    // behind, an empty hit is used.
    hit = hits.size() > 1 ? hits[1] : PointerHit{};
    // The event is rewritten to name the thing behind as both pressed and hit, since the handlers
    // there would otherwise be told of the surface.
    e.hit = e.pressHit = hit;
    behind = Pointer::SendUp<IPointerDown>(hit.object, e);
  });
  surface->up.Add(surface, [&](PointerEvent& e) {
    e.hit = hit;
    Pointer::Send<IPointerUp>(behind, e);
  });
  surface->click.Add(surface, [&](PointerEvent& e) { Pointer::Send<IPointerClick>(behind, e); });
  // Once a drag begins, the receiver is forgotten. The swipe below starts and ends on Coin, and
  // without this line it would count as a tap there.
  surface->beginDrag.Add(surface, [&](PointerEvent&) { behind = nullptr; });

  Pointer::Tap({50, 50});
  EXPECT_THAT(s_log, ElementsAre("Coin"));
  Swipe({10, 10}, {90, 90});
  EXPECT_EQ(s_log.size(), 1u);
}

TEST_F(PointerTest, CanvasesBeforeACameraAndInTheWorldAreTouchedThroughIt) {
  auto* camera = new SceneObject("Camera");
  camera->Add<Camera>();
  camera->SetPosition({3, 4, -10});
  auto* sign = new SceneObject("Sign");
  sign->SetPosition({3, 4, 0});
  // At a scale of 0.01 the plate's 100 units are one unit of the world.
  sign->SetLocalScale({0.01f, 0.01f, 0.01f});
  sign->Add<Canvas>()->mode = CanvasMode::World;
  sign->Add<GraphicRaycaster>();
  SceneObject* plate = Box("Plate", {0, 0, 100, 100}, sign);
  plate->Add<Button>()->onClick.Add(nullptr, [] { s_log.push_back("Plate"); });
  Vec2 middle = Camera::Main()->WorldToScreen(plate->WorldMatrix().Point({50, 50})).XY();
  Pointer::Tap(middle);
  EXPECT_THAT(s_log, ElementsAre("Plate"));

  // The same interface, now in the camera's view: places on the screen stay.
  Counting("Front", {100, 200, 50, 50});
  canvas->Get<Canvas>()->mode = CanvasMode::Camera;
  // The camera turns away from the sign, while the canvas follows the camera. Front covers 100 to
  // 150 across and 200 to 250 up, so the tap at 149, 249 hits it and the one at 151, 251 misses.
  camera->SetRotation(Quat::Euler({0, 90, 0}));
  Frame();
  Pointer::Tap({149, 249});
  Pointer::Tap({151, 251});
  EXPECT_THAT(s_log, ElementsAre("Plate", "Front"));
}

TEST_F(PointerTest, NothingOutsideOfAClipIsTouched) {
  SceneObject* view = Box("View", {0, 0, 100, 100});
  view->Add<RectMask>();
  // Row reaches from 50 to 150 in height, but the view clips it at 100. The tap at 120 is on Row
  // and outside the clip, the one at 90 inside of both.
  Counting("Row", {0, 50, 100, 100}, view);
  Pointer::Tap({50, 120});
  EXPECT_TRUE(s_log.empty());
  Pointer::Tap({50, 90});
  EXPECT_EQ(s_log.size(), 1u);
}

TEST_F(PointerTest, SwitchedOffItEndsTouchesWithoutClicks) {
  auto* system = new SceneObject("Events");
  system->Add<EventSystem>();
  Watched("Box", {0, 0, 100, 100});
  Pointer::Process(0, TouchPhase::Began, {50, 50});
  // Switched off in the middle of a touch: the box gets one up and no click, and the tap made
  // meanwhile adds nothing. After switching on, a tap adds down, up and click, which makes 5
  // entries.
  system->SetActive(false);
  Frame();
  Pointer::Process(0, TouchPhase::Ended, {50, 50});
  Pointer::Tap({50, 50});
  EXPECT_THAT(s_log, ElementsAre("Box down", "Box up"));
  system->SetActive(true);
  Pointer::Tap({50, 50});
  EXPECT_EQ(s_log.size(), 5u);
}

TEST_F(PointerTest, InputReachesIt) {
  Counting("Box", {0, 0, 100, 100});
  Input::Feed({.kind = WindowEvent::Kind::PointerDown, .position = {50, 50}});
  Frame();
  Input::Feed({.kind = WindowEvent::Kind::PointerUp, .position = {50, 50}});
  // Feeding only queues the event. The release takes effect in the next frame.
  EXPECT_TRUE(s_log.empty());
  Frame();
  EXPECT_THAT(s_log, ElementsAre("Box"));
}

}  // namespace
}  // namespace engine
