/*
 * Builds small scenes from JSON, drives the toolkit's widgets in them by direct calls or pointer
 * input, lets time pass with Play or Frame, and compares what the scene then shows. The types at
 * the top fill in the item log's templates with a slot that merely remembers which item it was
 * given. State left by one step carries on to the next within a test, so the order of the steps
 * matters. The tests that change the screen's safe area set the screen's size again at their end.
 */
#include <gmock/gmock.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Pointer.h"
#include "toolkit/AuthoredScene.h"
#include "toolkit/screens/Fader.h"
#include "toolkit/tweens/TweenUtilities.h"
#include "toolkit/widgets/CustomGrid.h"
#include "toolkit/widgets/ItemLog.h"
#include "toolkit/widgets/MarginRemover.h"
#include "toolkit/widgets/MultiImageButton.h"
#include "toolkit/widgets/UIDragger.h"

namespace toolkit {

// Declared ahead because TestPage names the log as a template argument, while the log is itself
// built from TestPage.
class TestLog;
class TestSlot : public ItemLogCore {
 public:
  // Slot 1 of a page that begins at item 2 holds item 3; -1 marks a slot with nothing to show.
  void Configure(int slot, int first) override { item = first + slot; }
  void DisableSlot() override { item = -1; }
  int item = -1;
};
class TestPage : public ItemLogPageCore<TestLog, TestSlot> {};
class TestLog : public ItemLogGridWindow<TestPage> {
 public:
  // Five items on pages of two slots leave the last page half full: the pages begin at items 0, 2
  // and 4.
  int TotalOrderedItems() const override { return 5; }
};
ENGINE_TYPE(TestSlot) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(TestPage) {
  TestPage::Describe(type);
}
ENGINE_TYPE(TestLog) {
  TestLog::Describe(type);
}

namespace {

using engine::SceneObject;

using WidgetsTest = AuthoredScene;

TEST_F(WidgetsTest, AButtonTintsAllItsParts) {
  auto* object = Make(R"({"Rect": {"size": [100, 100]}, "Picture": {},
    "MultiImageTargetGraphics": {"targetGraphics": [".", "Icon"]},
    "MultiImageButton": {"highlightedTint": "#0000ff", "pressedTint": "#ff0000",
                         "selectedTint": "#00ff00", "disabledTint": "#000000"},
    "children": [{"name": "Icon", "Rect": {}, "Picture": {"raycastTarget": false}}]})");
  auto* button = object->Get<MultiImageButton>();
  engine::PointerEvent event;
  auto expect = [&](const char* state, engine::Color tint) {
    // The tints are compared exactly, so a change has to be finished within these 0.2 seconds.
    Play(0.2);
    EXPECT_EQ(object->Get<engine::Picture>()->tint, tint) << state;
    EXPECT_EQ(object->Find("Icon")->Get<engine::Picture>()->tint, tint) << state;
  };
  expect("normal", {1, 1, 1, 1});
  button->OnPointerEnter(event);
  expect("highlighted", {0, 0, 1, 1});
  button->OnPointerDown(event);
  expect("pressed", {1, 0, 0, 1});
  // The pointer is still over the button here, so the selected tint has to win over the
  // highlighted one.
  button->OnPointerUp(event);
  expect("selected", {0, 1, 0, 1});
  // Clears the selection before the pointer leaves, so that neither of the two is left to tint the
  // button.
  engine::Pointer::Select(nullptr);
  button->OnPointerExit(event);
  expect("normal again", {1, 1, 1, 1});
  button->SetInteractable(false);
  expect("disabled", {0, 0, 0, 1});
}

TEST_F(WidgetsTest, AGridFillsItsRowsAndUsesThemAgain) {
  Make(R"({"Rect": {}, "HorizontalLayoutGroup": {}})", "Row");
  Make(R"({"Rect": {}})", "Item");
  auto* object = Make(R"({"Rect": {}, "CustomGrid": {"columns": 3, "rowsParent": "Rows",
    "itemPrefab": "@Item", "rowPrefab": "@Row", "messageRow": "Message"},
    "children": [{"name": "Rows", "Rect": {}, "children": [{"name": "Message", "Rect": {}}]}]})");
  auto* grid = object->Get<CustomGrid>();
  SceneObject* rows = object->Find("Rows");
  SceneObject* message = rows->Find("Message");
  EXPECT_FALSE(message->IsActive());
  // Writes the children of Rows in order, "m" for the message and the number of items for a row:
  // "m331" is the message, then rows of 3, 3 and 1.
  auto counts = [&] {
    std::string text;
    for (SceneObject* row : rows->Children()) {
      text += row == message ? "m" : std::to_string(row->ChildCount());
    }
    return text;
  };
  for (int i = 0; i < 7; ++i) grid->AddItemToGrid();
  EXPECT_EQ(counts(), "m331");
  // Seven columns reach past two full rows of three, so the message belongs in front of the row
  // with the seventh item.
  grid->SetMessageAfterColumn(7);
  EXPECT_EQ(counts(), "33m1");
  // The last child is now no row, yet the eighth item has to find the row that holds one item and
  // make it two.
  message->MoveLast();
  grid->AddItemToGrid();
  EXPECT_EQ(counts(), "332m");
  grid->ClearGrid();
  EXPECT_EQ(counts(), "m");
  // Rows and items out of use hang directly under the grid's object. The next item takes one of
  // each from there, hence two children fewer.
  int before = object->ChildCount();
  SceneObject* item = grid->AddItemToGrid();
  EXPECT_EQ(object->ChildCount(), before - 2);
  EXPECT_TRUE(item->IsActive());
}

TEST_F(WidgetsTest, APageSnapsWhenItWasPulledFarEnough) {
  auto* strip = Box("Strip", {0, 0, 540, 300});
  auto* object = Make(R"({"Rect": {"anchor": "stretch"}, "Picture": {},
    "UIDragger": {"DragTarget": "Strip", "Looped": false, "MinX": 0, "MaxX": 2000},
    "children": [{"name": "Strip", "Rect": {}}]})");
  strip = object->Find("Strip");
  // Each pull starts where the one before ended: 99 falls back to 0, 101 goes on to 1000, -300
  // returns to 0, and another -300 stays there because of MinX.
  for (auto [way, end] :
       {std::pair{99.0f, 0.0f}, {101.0f, 1000.0f}, {-300.0f, 0.0f}, {-300.0f, 0.0f}}) {
    engine::Pointer::Process(0, engine::TouchPhase::Began, {300, 400});
    // The first move only shows that it is a drag.
    float start = way > 0 ? 320 : 280;
    engine::Pointer::Process(0, engine::TouchPhase::Moved, {start, 400});
    // The pull is measured from the move before. If the first 20 counted too, 99 would become 119
    // and turn the page.
    engine::Pointer::Process(0, engine::TouchPhase::Moved, {start + way, 400});
    engine::Pointer::Process(0, engine::TouchPhase::Ended, {start + way, 400});
    Play(0.4);
    EXPECT_NEAR(strip->LocalPosition().x, end, 0.5f) << way;
  }
}

TEST_F(WidgetsTest, ALogTurnsItsPagesRound) {
  auto* log = Make(R"({"Rect": {}, "TestLog": {"pages": ["Left"]},
    "children": [{"name": "Strip", "Rect": {}, "children": [{"name": "Left", "Rect": {},
      "TestPage": {"SlotsParent": "."},
      "children": [{"name": "A", "TestSlot": {}}, {"name": "B", "TestSlot": {}}]}]}]})")
                  ->Get<TestLog>();
  auto* page = log->pages[0].Get();
  auto items = [&] { return std::pair(page->Slots()[0]->item, page->Slots()[1]->item); };
  // Going left from the first page comes round to the last, which begins at item 4 and has nothing
  // for its second slot.
  log->OnLeftArrow();
  EXPECT_EQ(items(), std::pair(4, -1));
  log->OnRightArrow();
  EXPECT_EQ(items(), std::pair(0, 1));
  Frame();
  EXPECT_EQ(log->mainPage, 0);
}

TEST_F(WidgetsTest, MarginsGrowOnTheSideOfTheNotch) {
  auto* rect = Make(R"({"Rect": {"anchor": "stretch", "margins": [1, 2, 3, 4]},
    "MarginRemover": {"safeAreaMargin": [10, 20, 30, 40]}})")
                   ->Rect();
  Play(0.6);
  EXPECT_EQ(rect->OffsetMin(), (engine::Vec2{1, 2}));
  // The area is cut in height, 900 of 960, so the vertical margins go from 2 and 4 to 20 and 40,
  // while 1 and 3 stay at the sides.
  engine::Screen::SetSafeArea({0, 0, 540, 900});
  Play(0.6);
  EXPECT_EQ(rect->OffsetMin(), (engine::Vec2{1, 20}));
  EXPECT_EQ(rect->OffsetMax(), (engine::Vec2{-3, -40}));
  engine::Screen::SetSize(540, 960);
}

TEST_F(WidgetsTest, ChosenSidesKeepClearOfTheNotch) {
  auto* rect = Make(R"({"Rect": {"anchor": [[0, 0.1], [1, 1]]},
    "UISafeArea": {"allowVerticalMin": false}})")
                   ->Rect();
  Frame();
  // As parts of the screen: left 54 / 540 = 0.1, right (54 + 486) / 540 = 1, and the upper y (96 +
  // 768) / 960 = 0.9.
  engine::Screen::SetSafeArea({54, 96, 486, 768});
  Play(0.6);
  EXPECT_EQ(rect->AnchorMin(), (engine::Vec2{0.1f, 0.1f}));
  EXPECT_EQ(rect->AnchorMax(), (engine::Vec2{1, 0.9f}));
  engine::Screen::SetSize(540, 960);
}

TEST_F(WidgetsTest, AuthoredTweensEndWhereTheyBelong) {
  auto* object = Make(R"({"Rect": {"position": [50, 60]}, "TweenUtilities": {"tweens": [
    {"tweenType": "Position", "useRectTransform": true, "useTransformValuesAsFinal": true,
     "initialValue": [0, 500, 0], "tweenDuration": 1, "tweenDurationReverse": 1},
    {"tweenType": "Scale", "initialValue": [0, 0, 1], "endValue": [1, 1, 1], "tweenDuration": 1,
     "loops": 2, "loopType": "Yoyo"}]}})");
  auto* tweens = object->Get<TweenUtilities>();
  // The tween takes the authored [50, 60] as its end and jumps to its initial value at once,
  // before any time has passed.
  tweens->TweenAll();
  EXPECT_EQ(object->Rect()->AnchoredPosition(), (engine::Vec2{0, 500}));
  Play(0.5);
  // Switching the object off halfway has to leave it at the tween's end, not somewhere between.
  object->SetActive(false);
  EXPECT_EQ(object->Rect()->AnchoredPosition(), (engine::Vec2{50, 60}));
  object->SetActive(true);
  tweens->TweenAllReverse();
  Play(1.1);
  EXPECT_EQ(object->Rect()->AnchoredPosition(), (engine::Vec2{0, 500}));
}

TEST_F(WidgetsTest, AnOlderFadeDoesNotUncoverTheScreen) {
  Fader* fader = Fader::Instance();
  auto* cover = fader->GetInChildren<engine::CanvasGroup>(true);
  fader->FadeIn();
  Play(0.5);
  // The first fade is only halfway. When its time is up, it must not switch off the cover that
  // this newer fade needs.
  fader->FadeOut();
  Play(1);
  EXPECT_TRUE(cover->Owner()->IsActive());
  EXPECT_EQ(cover->alpha, 1);
  fader->FadeIn();
  Play(1);
  EXPECT_FALSE(cover->Owner()->IsActive());
}

}  // namespace
}  // namespace toolkit
