/*
 * Tries the ready-made widgets as a user would: each is instantiated from its asset, touched in
 * its middle or fed with keys, and then asked for its value. Callbacks collect what the widget
 * reports, so the tests can tell a change of value from a notice about it. Frames have to run
 * between fed input and the checks, because input is handled in a frame. The last test needs no
 * asset and checks the layout group's sums by hand.
 */
#include <gmock/gmock.h>

#include <limits>

#include "engine/core/AssetStore.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace engine {
namespace {

using testing::ElementsAre;

class WidgetTest : public InterfaceTest {
 protected:
  // Runs a frame before handing the widget out, so that tests measure and touch it only after an
  // update.
  SceneObject* Make(const char* path) {
    SceneObject* made = Instantiate(Assets::Load<SceneObject>(path), canvas);
    Frame();
    return made;
  }
  // Halfway between two opposite corners, which holds for any pivot. It can be passed to Pointer
  // as it is, because the canvas's units are pixels.
  static Vec2 Middle(const SceneObject* object) {
    auto corners = object->Rect()->WorldCorners();
    return (corners[0] + corners[2]).XY() * 0.5f;
  }
};

TEST_F(WidgetTest, SliderTellsOnlyOtherValuesAndStaysInItsRange) {
  auto* slider = Make("ui/Slider")->Get<Slider>();
  std::vector<float> told;
  slider->onChanged.Add(slider, [&](float value) { told.push_back(value); });
  slider->SetValue(0.5f);
  slider->SetValue(0.5f);
  // Infinity is clamped to the upper end, 1, and a value that is no number becomes the lower end,
  // 0. The repeated 0.5 and the 0.7 set without notice are not told.
  slider->SetValue(std::numeric_limits<float>::infinity());
  slider->SetValue(std::numeric_limits<float>::quiet_NaN());
  slider->SetValueWithoutNotice(0.7f);
  EXPECT_THAT(told, ElementsAre(0.5f, 1.0f, 0.0f));
  // The slider stands at 0.7 by now, so the tap has to move it to reach 0.5.
  Pointer::Tap(Middle(slider->Owner()));
  EXPECT_NEAR(slider->Value(), 0.5f, 0.01f);
}

TEST_F(WidgetTest, AGroupKeepsOneToggleOn) {
  auto* group = canvas->Add<ToggleGroup>();
  Toggle* a = Make("ui/Toggle")->Get<Toggle>();
  Toggle* b = Make("ui/Checkbox")->Get<Toggle>();
  // Both are made in the same parent, so one is moved away for the taps to reach it alone.
  b->Owner()->Rect()->SetAnchoredPosition({200, 200});
  a->SetGroup(group);
  b->SetGroup(group);
  a->SetOn(true);
  Pointer::Tap(Middle(b->Owner()));
  EXPECT_FALSE(a->IsOn());
  // Tapping the toggle that is on would switch it off, but the group does not let its last one go.
  Pointer::Tap(Middle(b->Owner()));
  EXPECT_TRUE(b->IsOn()) << "the last one stays";
  EXPECT_EQ(group->Active(), b);
}

TEST_F(WidgetTest, TabGoesToTheNextFieldThatCanBeFilled) {
  InputField* fields[3];
  for (auto*& field : fields) field = Make("ui/InputField")->Get<InputField>();
  fields[1]->SetInteractable(false);
  fields[0]->Focus();
  // Tab skips the locked field 1 and goes from 0 to 2, and from there it wraps around to 0.
  for (InputField* expected : {fields[2], fields[0]}) {
    Input::Feed({.kind = WindowEvent::Kind::KeyDown, .key = Key::Tab});
    Frame();
    EXPECT_EQ(InputField::Focused(), expected);
  }
}

TEST_F(WidgetTest, InputFieldTakesWhatItsContentAllows) {
  struct Case {
    ContentType content;
    int limit;
    const char *typed, *text;
  };
  // The limit counts characters and not bytes: "Ñand" has 4 characters in 5 bytes. A limit of 0
  // means none. A whole number keeps only a leading minus and digits, and a decimal one keeps its
  // first point only.
  for (const Case& c : {Case{ContentType::Standard, 4, "Ñandú\n!", "Ñand"},
                        Case{ContentType::Whole, 0, "-1-2.5a", "-125"},
                        Case{ContentType::Decimal, 0, "3.1.4", "3.14"}}) {
    auto* field = Make("ui/InputField")->Get<InputField>();
    std::vector<std::string> ended;
    field->onEndEdit.Add(field, [&](std::string text) { ended.push_back(text); });
    field->SetContent(c.content);
    field->SetLimit(c.limit);
    Pointer::Tap(Middle(field->Owner()));
    ASSERT_EQ(InputField::Focused(), field);
    Input::Feed({.kind = WindowEvent::Kind::Text, .text = c.typed});
    Frame();
    EXPECT_EQ(field->Text(), c.text);
    // Both keys are fed before one frame and handled in order, so the text told at the end already
    // lacks its last character.
    Input::Feed({.kind = WindowEvent::Kind::KeyDown, .key = Key::Backspace});
    Input::Feed({.kind = WindowEvent::Kind::KeyDown, .key = Key::Return});
    Frame();
    std::string shorter = c.text;
    // Removes one byte, which is a whole character only because each expected text ends in an
    // ASCII one.
    shorter.pop_back();
    EXPECT_THAT(ended, ElementsAre(shorter));
    // Put away so that it does not lie in the way of the next case's field.
    field->Owner()->SetActive(false);
  }
}

TEST_F(WidgetTest, DropdownOffersItsOptions) {
  auto* dropdown = Make("ui/Dropdown")->Get<Dropdown>();
  std::vector<int> told;
  dropdown->onChanged.Add(dropdown, [&](int value) { told.push_back(value); });
  dropdown->SetOptions({"One", "Two", "Three"});
  // The second round picks the option that is already chosen. It closes the list as well but tells
  // nothing, so there is one notice in all.
  for (int round = 0; round < 2; ++round) {
    Pointer::Tap(Middle(dropdown->Owner()));
    ASSERT_TRUE(dropdown->IsOpen());
    Frame();
    SceneObject* rows = canvas->Find("DropdownList")->Child(0);
    // Option 2 is child 3, so the options begin at child 1.
    Pointer::Tap(Middle(rows->Child(3)));
    EXPECT_FALSE(dropdown->IsOpen());
    Frame();
  }
  EXPECT_EQ(dropdown->Value(), 2);
  EXPECT_THAT(told, ElementsAre(2));
}

TEST_F(WidgetTest, ScrollViewShowsItsTopFirstAndStaysWithinItsEnds) {
  SceneObject* view = Make("ui/ScrollView");
  view->Rect()->SetSize({400, 400});
  auto* scroll = view->Get<ScrollRect>();
  SceneObject* content = scroll->Content()->Owner();
  for (int i = 0; i < 10; ++i) Box("Row", {0, 0, 100, 100}, content);
  scroll->SetVerticalPosition(1);
  // Ten rows and nine gaps make 1144. No frame has run since the rows were added, yet the height
  // has to be right already.
  EXPECT_FLOAT_EQ(scroll->Content()->Height(), 10 * 100 + 9 * 16);
  Vec2 top = Middle(content->Child(0));
  EXPECT_FLOAT_EQ(top.y, Middle(view).y + 200 - 50);

  // The content is 744 taller than the view, so 150 units are about 0.2 of the way, and the place
  // drops from 1 to about 0.8.
  Swipe(Middle(view), Middle(view) + Vec2{0, 150});
  float dragged = scroll->NormalizedPosition().y;
  EXPECT_LT(dragged, 0.85f);
  Frame();
  EXPECT_LT(scroll->NormalizedPosition().y, dragged) << "it glides on";
  scroll->SetVerticalPosition(0.9f);
  // At 0.9 some 74 units are hidden above, so a pull of 190 goes past the top. Two seconds later
  // it has to be back at exactly 1.
  Swipe(Middle(view), Middle(view) - Vec2{0, 190});
  EXPECT_GT(scroll->NormalizedPosition().y, 1) << "it can be pulled";
  Play(2);
  EXPECT_FLOAT_EQ(scroll->NormalizedPosition().y, 1);
}

TEST_F(WidgetTest, LayoutSharesTheRoomThatIsLeft) {
  SceneObject* row = Box("Row", {0, 0, 400, 100});
  auto* layout = row->Add<HorizontalLayoutGroup>();
  layout->spacing = 10;
  layout->padding = {20, 5, 20, 5};
  SceneObject* fixed = Box("Fixed", {0, 0, 10, 10}, row);
  fixed->Add<LayoutElement>()->preferred = {100, 30};
  SceneObject* wide = Box("Wide", {0, 0, 10, 10}, row);
  auto* element = wide->Add<LayoutElement>();
  element->flexible = {1, 1};
  Frame();
  EXPECT_EQ(fixed->Rect()->Size(), Vec2(100, 30));
  // Of 400 the padding takes 40, the fixed one 100 and the gap 10, which leaves 250. The left edge
  // is at 20 + 100 + 10.
  EXPECT_EQ(wide->Rect()->Size(), Vec2(250, 90));
  EXPECT_EQ(wide->Rect()->WorldCorners()[0].XY(), Vec2(130, 5));
  fixed->SetActive(false);
  Frame();
  // An inactive child takes neither room nor a gap, so all 360 inside the padding are left.
  EXPECT_EQ(wide->Rect()->Size(), Vec2(360, 90));
}

}  // namespace
}  // namespace engine
