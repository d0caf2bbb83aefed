// What dialogues do to the rest of the game.
#include <gmock/gmock.h>

#include "framework/inventory/InventoryItemData.h"
#include "framework/save/SaveManager.h"
#include "monetisation/store_objects/TradingManager.h"
#include "narrative/DialogueGame.h"
#include "narrative/dialogue/NarrativeScenes.h"
#include "narrative/dialogue/StoreCommands.h"
#include "narrative/dialogue/TovraTextFx.h"
#include "screens/tutorial/BWTutorialBlock.h"
#include "services/OfferwallService.h"
#include "toolkit/records/StatisticsController.h"

namespace narrative {
namespace {

using testing::ElementsAre;

// An actor without a stage: it notes the entrance it is asked for instead of playing it, and has
// no animator. Its blue is what the name tag is later compared with, and its scale of 1 makes a
// turn show up as -1.
class Actor final : public IStageActor {
 public:
  explicit Actor(int id) : id(id), object(new SceneObject("Actor")) {}
  int ActivityId() const override { return id; }
  bool IsActor() const override { return true; }
  SceneObject* Object() const override { return object; }
  engine::Vec3 OriginalScale() const override { return {1, 1, 1}; }
  engine::Animator* CharacterAnimator() const override { return nullptr; }
  TovraCharacter* DialogueCharacter() const override {
    return NarrativeAssets::GetCharacter("Pepper");
  }
  void DoFadeAnimation(const std::string& state, const std::string&) override { entrance = state; }
  engine::Color CharacterNarrativeColor() const override { return {0, 0, 1, 1}; }

  int id;
  engine::Ref<SceneObject> object;
  std::string entrance;
};

// Scene 3 with two actors; writes down what it is asked for.
class Beach final : public INarrativeScenes {
 public:
  // Puts a space before each id, so the result can follow a verb directly: {3002, 3005} gives "
  // 3002 3005", and an empty list gives nothing.
  static std::string Join(const Activities& ids) {
    std::string all;
    for (int id : ids) all += " " + engine::ToText(id);
    return all;
  }
  int CurrentScene() const override { return 3; }
  // Scene 4 exists too, so that a play has somewhere to go from scene 3.
  bool HasScene(int scene) const override { return scene == 3 || scene == 4; }
  bool HasActivity(int) const override { return true; }
  std::string Describe(int) const override { return "Beach"; }
  std::string ActivityName(int) const override { return "Swim"; }
  // Missing ids are written as " -", which keeps "no list given" apart from an empty list, which
  // adds nothing.
  void ChangeToScene(int scene, std::optional<Activities> ids) override {
    calls.push_back("change " + engine::ToText(scene) + (ids ? Join(*ids) : " -"));
  }
  void ReloadCurrentScene(std::optional<Activities> ids) override {
    calls.push_back("reload" + (ids ? Join(*ids) : " -"));
  }
  void LoadActivitiesWithoutReload(const Activities& ids) override {
    calls.push_back("add" + Join(ids));
  }
  // Gives null for an id that neither actor has, such as the 3009 that a play looks for.
  SceneObject* FindActivity(int id) const override {
    for (const auto& actor : actors) {
      if (actor->id == id) return actor->object;
    }
    return nullptr;
  }
  IStageActor* FindActor(int id) const override {
    for (const auto& actor : actors) {
      if (actor->id == id) return actor.get();
    }
    return nullptr;
  }
  std::vector<IStageActor*> Actors() const override { return {actors[0].get(), actors[1].get()}; }
  // One range serves all ids, so a date set for one activity is read back for any other.
  AppearRange AppearDates(int) const override { return dates; }
  void SetAppearDates(int, AppearRange range) override { dates = range; }
  void ResetAppearDates(int id) override { calls.push_back("reset " + engine::ToText(id)); }
  void RemovePriority(int id) override { calls.push_back("drop " + engine::ToText(id)); }
  void OverwriteWaitActivity(int id, engine::TimeSpan span) override {
    // Written in hours: a wait of 2 hours for 3002 becomes "wait 3002 2".
    calls.push_back("wait " + engine::ToText(id) + " " + engine::ToText(span.TotalHours()));
  }
  void ResetWaitActivity() override {}

  // The order matters to the tests: index 0 is 3002, which speaks, and index 1 is 3005, which gets
  // hidden.
  std::unique_ptr<Actor> actors[2] = {std::make_unique<Actor>(3002), std::make_unique<Actor>(3005)};
  AppearRange dates{engine::DateTime(2026, 1, 1), engine::DateTime(2026, 2, 1)};
  std::vector<std::string> calls;
};

class CommandsTest : public DialogueGame {};

TEST_F(CommandsTest, SteerTheScenes) {
  Beach beach;
  INarrativeScenes::SetCurrent(&beach);
  // No step here waits for the player, so the whole list has run by the time Play returns. The
  // variables start as values that the steps must change: "There" is True and "Start" has no date.
  Flowchart* play = Play(
      R"({"$type": "CallActivity", "activityID": [3002, 3005], "keepActivities": true},
         {"$type": "CallActivity", "activityID": [3002]}, {"$type": "CallActivity", "activityID": [4001]},
         {"$type": "ChangeToScene", "sceneID": 4},
         {"$type": "CallWaitActivity", "activityID": 3002, "TimeSpan": {"value": 2, "type": "Hours"}},
         {"$type": "CheckActivityInScene", "activityIDToCheck": 3009, "existVariable": "There"},
         {"$type": "HideActivity", "activityId": 3005},
         {"$type": "GetActivityStartAppearDate", "activityId": 3002, "sourceVariable": "Start"},
         {"$type": "SetActivityStartAppearDate", "activityId": 3002, "mode": "NeverAgain"})",
      R"("There = True", "Start")");
  // With keepActivities the two ids are added to the running scene; without it, 3002 reloads the
  // scene. 4001 belongs to scene 4 while scene 3 is current, so calling it changes the scene and
  // takes the id along. A plain ChangeToScene hands over no ids.
  EXPECT_THAT(beach.calls, ElementsAre("add 3002 3005", "reload 3002", "change 4 4001",
                                       "change 4 -", "wait 3002 2", "reload -", "drop 3002"));
  EXPECT_FALSE(play->GetValue<bool>("There"));
  // The date was read before the last step moved it, so the variable still holds 1 January, while
  // NeverAgain has put the start at the greatest date there is.
  EXPECT_EQ(play->GetValue<engine::DateTime>("Start"), engine::DateTime(2026, 1, 1));
  EXPECT_EQ(beach.dates.start, engine::DateTime::MaxValue());
  EXPECT_FALSE(beach.actors[1]->object->IsActive());
}

TEST_F(CommandsTest, BringActorsForward) {
  Beach beach;
  INarrativeScenes::SetCurrent(&beach);
  std::string line =
      R"({"$type": "TovraActorSay", "actorActivity": 3002, "storyText": "Hey!", "turnOrientation": "Right",
          "transitionAnimation": "Move_In", "positionOffset": [1, 0, 0], "hideOther": true})";
  // The same line twice, so that the second one meets an actor who is already turned and moved.
  // The checks up to the first tap see the first line only, because it waits for the player.
  Play(line + "," + line);
  Actor& actor = *beach.actors[0];
  EXPECT_EQ(actor.entrance, "Move_In");
  // Turning right mirrors the actor: the x scale goes from 1 to -1.
  EXPECT_EQ(actor.object->LocalScale().x, -1);
  EXPECT_EQ(actor.object->Position().x, 1);
  EXPECT_FALSE(beach.actors[1]->object->IsActive());
  Wait(1);
  EXPECT_EQ(Shown(), "Hey!");
  auto* dialog = engine::FindFirst<TovraSayDialog>();
  EXPECT_EQ(dialog->NameText()->Text(), "Pepper");
  auto* tag = dialog->Owner()->Find("Speech/Panel/Name")->Get<engine::Picture>();
  EXPECT_EQ(tag->color, (engine::Color{0, 0, 1, 1}));
  // After a full second "Hey!" is written out, so this one tap leads on to the second line. Had
  // the turn been applied to the current scale, the actor would now face the other way.
  TapAnywhere();
  EXPECT_EQ(actor.object->LocalScale().x, -1) << "no line shrinks the actor";
  // Two taps this time: the first completes the line, which has only just begun, and the second
  // leaves it.
  TapAnywhere();
  TapAnywhere();
  Play(R"({"$type": "TovraSay", "speaker": "Rosie", "storyText": "Hello!"})");
  // Both kinds of line share the dialog, so the blue of the actor's tag must not stay behind for
  // the next speaker.
  EXPECT_NE(tag->color, (engine::Color{0, 0, 1, 1})) << "she has a tag of her own";
}

// Kinds of steps that the game's own lessons do without.
TEST_F(CommandsTest, SteerLessons) {
  // The template has to be on disk before it is loaded below. Its three steps are a signal after
  // half a second, a count of 2, and a count of 1000 that this test never reaches.
  std::ofstream(folder.path + "/assets/templates/Lesson.json") << R"({
    "TutorialHouseBuyBedBlock": {"useBlockBase": false},
    "children": [
      {"name": "Signal", "TSWaitTimelineSignal": {"timeline": "Show", "disableTimelineOnSignal": true},
       "children": [{"name": "Show", "active": false, "Timeline": {"signals": [{"time": 0.5, "raised": "Signal:TSWaitTimelineSignal.OnSignalReceived"}]}}]},
      {"name": "Orders", "TSWaitOrders": {"requiredAmount": 2}},
      {"name": "Ever", "TSWaitOrders": {"requiredAmount": 1000}}
    ]})";
  auto* lesson = engine::Instantiate(engine::Assets::Load<screens::BWTutorialBlock>("Lesson"));
  // Gives an empty name when no step is current, which is how the end of the lesson shows.
  auto step = [&] { return lesson->CurrentStep() ? lesson->CurrentStep()->Name() : ""; };
  lesson->OnTrigger();
  // The signal comes at 0.5 seconds: after 0.3 the first step still stands, and after 0.7 it is
  // over.
  Wait(0.3);
  EXPECT_EQ(step(), "Signal");
  Wait(0.4);
  auto* statistics = toolkit::StatisticsController::Instance();
  // The first report makes one of two, so "Orders" stays; the second completes it and "Ever"
  // begins.
  statistics->ReportPersistentStatistic("AchievementRoomService", 1);
  EXPECT_EQ(step(), "Orders");
  statistics->ReportPersistentStatistic("AchievementRoomService", 1);
  EXPECT_EQ(step(), "Ever");
  // The step "Ever" would still want its 1000, so only this call from the play can end the lesson.
  Play(
      R"({"$type": "CallTutorialBlockFunction", "blockType": "BWTutorialBlock", "blockFunction": "FlowchartCompleted"})");
  EXPECT_EQ(step(), "");
}

TEST_F(CommandsTest, LessonsWaitForEachOther) {
  using Manager = screens::TutorialManager;
  using Keys = screens::TutorialKeys;
  // With one lesson running, the play's trigger for the other is kept back, not lost: finishing
  // the first sets it off without being asked again.
  Manager::Trigger(Keys::BuyBed);
  Play(R"({"$type": "SetTutorialBlockState", "key": "AttendGuest", "state": "Trigger"})");
  EXPECT_FALSE(Manager::Triggered(Keys::AttendGuest));
  Manager::Finish(Keys::BuyBed);
  EXPECT_TRUE(Manager::Triggered(Keys::AttendGuest));
}

TEST_F(CommandsTest, SayNothingMoreOnceStopped) {
  // The text is due after a second. Play lets only a tenth of that pass, so the stop comes while
  // the command still waits, and the two seconds afterwards would show a text that slipped
  // through.
  Flowchart* play = Play(R"({"$type": "TovraActorSay", "storyText": "Late!", "textWaitTime": 1})");
  play->StopAllBlocks();
  Wait(2);
  EXPECT_EQ(Shown(), "");
}

TEST_F(CommandsTest, SellTheGoodsOfAStore) {
  using framework::SaveManager;
  constexpr const char* kCoins = "61443a84-70dd-59af-a474-31cbf6ecbecf";
  // Enough for one purchase at 250 and no more: 260 - 250 leaves 10.
  SaveManager::SetPersistentVariable(kCoins, 260.0);
  auto* market = monetisation::TradingManager::GetStore("Market");
  // One of item 40 is owned beforehand. Of the three entries that leaves two buttons: 30 is for
  // sale, the plain 40 drops out, and the second 40 stays through showIfUnlocked.
  market->GetInventoryItem(40)->SetAmount(1);
  Flowchart* play = Play(
      R"({"$type": "TovraStoreMenu", "Store": "Stores/Market", "selectedDialog": "MenuDialog", "premiumDialogPrefab": 2, "menuTitle": "Plants!",
          "itemIds": [{"itemIds": 30, "block": "Buy"}, {"itemIds": 40}, {"itemIds": 40, "showIfUnlocked": true}]},
         "= Buy", {"$type": "TryBuy", "Store": "Stores/Market", "itemIds": 30},
         {"$type": "SetVariable", "variable": "Bought", "value": "True"}, "end")",
      R"("Bought = False")");
  auto* menu = flowkit::MenuDialog::GetMenuDialog();
  SceneObject* title = menu->Owner()->Find("Choices/Title");
  EXPECT_EQ(title->Get<engine::Label>()->Text(), "Plants!");
  auto buttons = menu->CachedButtons();
  ASSERT_EQ(buttons.size(), 2u) << "what is there, and what is owned but shown";
  SceneObject* first = buttons[0]->Owner();
  EXPECT_EQ(first->Find("Text")->Get<engine::Label>()->Text(),
            "Golden pot palm - The pot is the star.");
  EXPECT_EQ(first->Find("Ammount/price")->Get<engine::Label>()->Text(), "250");
  // The click runs the block "Buy", where TryBuy works as a condition: what stands between it and
  // "end" happens only when the purchase succeeds.
  buttons[0]->Click();
  EXPECT_TRUE(play->GetValue<bool>("Bought"));
  EXPECT_FALSE(title->IsActive()) << "the next menu has another title, or none";
  EXPECT_EQ(SaveManager::GetPersistentVariable<double>(kCoins), 10);
  EXPECT_EQ(market->GetInventoryItem(30)->GetAmount(), 1);
  // Cleared first, so that the variable can tell whether the second run bought anything. With 10
  // coins left it must not.
  play->SetValue("Bought", false);
  play->ExecuteBlock("Buy");
  EXPECT_FALSE(play->GetValue<bool>("Bought"));
}

TEST_F(CommandsTest, GoOnWithoutAnAd) {
  // "Seen" starts as True, so finding it False proves that the ad step reported back. All three
  // kinds must let the play go on within the tenth of a second that Play takes.
  Flowchart* play = Play(R"({"$type": "ShowAd", "AdMode": "Video", "Completed": "$Seen"},
                            {"$type": "ShowAd", "AdMode": "Interstitial"}, {"$type": "ShowAd", "AdMode": "Offerwall"})",
                         R"("Seen = True")");
  EXPECT_FALSE(play->IsPlaying());
  EXPECT_FALSE(play->GetValue<bool>("Seen"));
}

TEST_F(CommandsTest, GoOnOnceTheOfferwallIsClosed) {
  // Gives the game an ads manager, which the test above does without. The file must be written
  // before it is loaded and instantiated.
  std::ofstream(folder.path + "/assets/templates/Tools.json") << R"({
    "Tovra": {"adsManager": "Ads"}, "children": [{"name": "Ads", "template": "framework/Ads"}]})";
  engine::Instantiate(engine::Assets::Load<SceneObject>("Tools"));
  platform->preferences.SetInt("PlayerAge", 30);
  Wait(0.1);
  Flowchart* play = Play(R"({"$type": "ShowAd", "AdMode": "Offerwall"})");
  // Time alone doesn't end the step: after eight seconds the play still waits, and closing the
  // card releases it.
  Wait(8);
  EXPECT_TRUE(play->IsPlaying());
  engine::FindFirst<services::OfferwallCard>()->Close();
  Wait(0.1);
  EXPECT_FALSE(play->IsPlaying());
}

TEST_F(CommandsTest, TypeDancingLetters) {
  auto* dialog = NarrativeAssets::GetSayDialogue("TextFxSayDialog");
  bool isDone = false;
  dialog->Say("<wave>One two three four</wave>", true, true, true, true, false, nullptr,
              [&] { isDone = true; });
  Wait(0.1);
  // The sentence has 18 letters and spaces without its tags, so fewer than 10 visible means that
  // it is still being typed.
  EXPECT_LT(dialog->StoryText()->visibleCharacters, 10);
  EXPECT_FALSE(dialog->GetWriter()->IsWaitingForInput());
  TapAnywhere();
  // A count of -1 stands for the whole text. The first tap only completes the writing; the
  // callback has to wait for the second.
  EXPECT_EQ(dialog->StoryText()->visibleCharacters, -1);
  EXPECT_FALSE(isDone);
  TapAnywhere();
  EXPECT_TRUE(isDone);
  Wait(1);
  EXPECT_FALSE(dialog->Owner()->IsActive());
}

}  // namespace
}  // namespace narrative
