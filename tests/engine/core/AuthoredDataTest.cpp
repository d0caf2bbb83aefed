/*
 * Writes small JSON files into a temporary asset root and checks what the asset store, the
 * templates and the scenes make of them. The types at the top are registered with `ENGINE_TYPE`,
 * which is what lets JSON keys reach their fields and event bindings reach their methods. The
 * `AuthoredData` fixture swaps the global asset root for the length of a test. Files have to be
 * written before a `GameRun` loads them, and tests that look at objects keep that run alive while
 * they do.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/core/AssetStore.h"
#include "engine/core/BoundEvent.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TempFolder.h"

namespace engine {
namespace {

// JSON gives the members by name; the gap in the values tells a lookup by name from a count of
// positions.
enum class Mood { Calm = 1, Cross = 4 };
struct Price {
  int amount = 0;
  std::string unit = "coin";
};
class Ware : public DataAsset {
 public:
  std::vector<Price> prices;
  Ref<Ware> next;
  std::optional<Price> discount;
};
class Lamp : public Component {
 public:
  void Switch(bool on) { lit = on; }
  bool lit = false;
  // The JSON below writes this field as `mood`, without the underscore.
  Mood _mood = Mood::Calm;
  Ref<Ware> ware;
  Ref<Lamp> twin;
};
class Knob : public Component {
 public:
  // Bound in JSON to a method with its argument written out, such as `Bulb.Switch(true)`.
  BoundEvent<> turned;
  // Bound without an argument, so the value given to `Invoke` reaches the method.
  BoundEvent<bool> switched;
};

ENGINE_ENUM(Mood, Calm, Cross);
ENGINE_TYPE(Price) {
  type.Field("amount", &Price::amount);
  type.Field("unit", &Price::unit);
}
ENGINE_TYPE(Ware) {
  type.Field("prices", &Ware::prices);
  type.Field("next", &Ware::next);
  type.Field("discount", &Ware::discount);
}
ENGINE_TYPE(Lamp) {
  type.Field("_mood", &Lamp::_mood);
  type.Field("ware", &Lamp::ware);
  type.Field("twin", &Lamp::twin);
  type.Method("Switch", &Lamp::Switch);
}
ENGINE_TYPE(Knob) {
  type.Field("turned", &Knob::turned);
  type.Field("switched", &Knob::switched);
}

// Points the global asset root at a folder of its own. The destructor body runs before the members
// go, so the old root is back before `_temporary` is destroyed.
class AuthoredData : public testing::Test {
 protected:
  AuthoredData() : _before(Assets::Root()) { Assets::SetRoot(_folder); }
  ~AuthoredData() override { Assets::SetRoot(_before); }
  void Write(const std::string& file, const std::string& text) {
    std::filesystem::path path = std::filesystem::path(_folder) / file;
    std::filesystem::create_directories(path.parent_path());
    // The stream is a temporary and closes at the end of the statement, so the text is on disk
    // before anything loads it.
    std::ofstream(path) << text;
  }
  // Returns the message of the error that loading the given template raises, or "none" if it
  // loads. The file name is fixed, so expected messages can begin with `Broken.json`, and a fresh
  // run sees the newly written text.
  std::string Fault(const std::string& lamp) {
    Write("templates/Broken.json", lamp);
    GameRun run;
    try {
      run.assets->LoadTemplate("Broken");
    } catch (const AssetError& e) {
      return e.what();
    }
    return "none";
  }

  TempFolder _temporary;
  std::string _folder = _temporary.path;
  std::string _before;
};

TEST_F(AuthoredData, OneFileHoldsSeveralTemplates) {
  // `$each` is the base of both entries: `Big` takes its mood Cross from there, `Calm` overrides
  // it, and both get the child `Bulb`.
  Write("templates/Lamps.json", R"({
      "$each": {"Lamp": {"mood": "Cross"}, "children": [{"name": "Bulb"}]},
      "$assets": {"Big": {"scale": 2}, "Calm": {"Lamp": {"mood": "Calm"}}}})");
  Write("templates/Twin.json", R"({"template": "Lamps/Calm"})");
  GameRun run;
  run.assets->CheckAll();
  EXPECT_EQ(run.assets->LoadTemplate("Lamps/Big")->Get<Lamp>()->_mood, Mood::Cross);
  EXPECT_EQ(run.assets->LoadTemplate("Twin")->Get<Lamp>()->_mood, Mood::Calm);
  EXPECT_TRUE(run.assets->LoadTemplate("Twin")->Find("Bulb"));
  // Asking for an unknown template gives null, whereas a template that builds on an unknown one
  // throws, as the fault cases show.
  EXPECT_EQ(run.assets->LoadTemplate("Lamps/None"), nullptr);
}

TEST_F(AuthoredData, TemplatesBuildOnOthersAndBindEvents) {
  Write("templates/Lamp.json", R"json({"children": [
      {"name": "Bulb", "Lamp": {"mood": "Cross", "ware": "Shop/Candle"}},
      {"name": "Spare"},
      {"name": "Knob", "Knob": {"turned": "Bulb.Switch(true)", "switched": ["Bulb.Switch"]}}]})json");
  // Children are matched by name: `Bulb` is changed, `Spare` removed and `Second` added. Keys such
  // as `Bulb:layer` reach into the nested template, and `twin` names an object that is listed only
  // later.
  Write("templates/Twins.json", R"({"template": "Lamp", "children": [
      {"name": "Bulb", "position": [1, 2], "Lamp": {"twin": "Second/Bulb"}},
      {"name": "Spare", "remove": true},
      {"name": "Second", "template": "Lamp", "Bulb:layer": 3, "Bulb:Lamp": {"mood": "Calm"}}]})");
  // The two wares refer to each other, so loading has to cope with a circle.
  Write("data/Shop.json", R"({"$each": {"$type": "Ware", "prices": [{"amount": 2}]}, "$assets": {
      "Candle": {"next": "Shop/Match"},
      "Match": {"next": "Shop/Candle", "discount": {"amount": 1}}}})");
  GameRun run;
  SceneObject* object = Instantiate(run.assets->LoadTemplate("Twins"));
  EXPECT_EQ(object->Name(), "Twins(Clone)");
  EXPECT_EQ(object->Find("Spare"), nullptr);
  Lamp* bulb = object->Find("Bulb")->Get<Lamp>();
  Lamp* other = object->Find("Second/Bulb")->Get<Lamp>();
  EXPECT_EQ(bulb->twin.Get(), other);
  // The outer bulb was given a twin and a position but keeps the mood of the base template.
  EXPECT_EQ(bulb->_mood, Mood::Cross);
  EXPECT_EQ(other->_mood, Mood::Calm);
  EXPECT_EQ(other->Owner()->Layer(), 3);
  EXPECT_EQ(bulb->Owner()->LocalPosition(), Vec3(1, 2, 0));

  Ware* candle = Assets::Load<Ware>("Shop/Candle");
  EXPECT_EQ(bulb->ware.Get(), candle);
  EXPECT_EQ(candle->next->next.Get(), candle);
  EXPECT_FALSE(candle->discount);
  EXPECT_EQ(candle->next->discount->amount, 1);
  // A copy has its own prices but shares the assets it refers to. It also keeps the plain name,
  // unlike an instantiated object with its "(Clone)".
  Ware* copy = Assets::Copy(candle);
  copy->prices[0].amount = 9;
  EXPECT_EQ(candle->prices[0].amount, 2);
  EXPECT_EQ(copy->next.Get(), candle->next.Get());
  EXPECT_EQ(copy->Name(), "Candle");

  // The binding was written in `Lamp.json` and is resolved within the nested copy: the bulb beside
  // this knob lights up, not the outer one of the same name.
  object->Find("Second/Knob")->Get<Knob>()->turned.Invoke();
  EXPECT_TRUE(other->lit);
  EXPECT_FALSE(bulb->lit);
  object->Find("Second/Knob")->Get<Knob>()->switched.Invoke(false);
  EXPECT_FALSE(other->lit);
}

// Messages lead from the file over the object and component to the field. The cases compare by
// substring, so some give just the tail of the message.
TEST_F(AuthoredData, FaultsNameFileAndPlace) {
  struct Case {
    const char* json;
    const char* message;
  };
  for (const Case& c : std::initializer_list<Case>{
           {R"({"name": "A", "Lamp": {"mod": 1}})",
            "Broken.json: A: Lamp: Lamp has no field \"mod\""},
           {R"({"name": "A", "Lammp": {}})", "Broken.json: A: unknown component \"Lammp\""},
           {R"({"name": "A", "Lamp": {"mood": "Sad"}})",
            "A: Lamp.mood: Mood has no member \"Sad\""},
           {R"({"name": "A", "Lamp": {"twin": "B"}})", "A: Lamp.twin: there is no object \"B\""},
           {R"({"name": "A", "Lamp": {"ware": "B"}})", "A: Lamp.ware: there is no asset \"B\""},
           {R"({"name": "A", "Knob": {"turned": "A.Burst"}})", "there is no method \"Burst\""},
           {R"({"template": "Nowhere"})", "Broken.json: there is no template \"Nowhere\""},
           {R"({"template": "Broken"})", "the template builds on itself"},
           {R"({"name": )", "Broken.json"}}) {
    EXPECT_THAT(Fault(c.json), testing::HasSubstr(c.message));
  }
}

TEST_F(AuthoredData, HeldSceneRunsNoHookUntilItMay) {
  Write("scenes/scenes.json", R"(["Home"])");
  Write("scenes/Home.json", R"([{"name": "Lamp", "Lamp": {}}])");
  GameRun run;
  auto load = run.scenes.Load("Home", LoadMode::Additive);
  // Holds the load at 0.9 however many frames pass, and the scene's lamp can't be found until
  // activation is allowed. One more frame then completes it.
  load->AllowActivation(false);
  for (int i = 0; i < 3; ++i) run.EndFrame();
  EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
  EXPECT_EQ(FindFirst<Lamp>(), nullptr);
  load->AllowActivation(true);
  run.EndFrame();
  EXPECT_TRUE(load->IsDone());
  ASSERT_NE(FindFirst<Lamp>(), nullptr);
  Scene* home = run.scenes.Find(0);
  // Moving the objects to another scene must not lose them for searches.
  run.scenes.Merge(home, run.scenes.All().front().get());
  EXPECT_NE(FindFirst<Lamp>(), nullptr);
}

}  // namespace
}  // namespace engine
