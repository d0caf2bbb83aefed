#include "devtools/cheats/CheatsManager.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "online/OnlineGame.h"
#include "screens/tutorial/TutorialManager.h"
#include "services/AnalyticsService.h"
#include "services/CloudMessaging.h"
#include "services/OnlineDependencies.h"
#include "services/RealtimeDatabase.h"

namespace online {
namespace {

using framework::SaveManager;
using services::AnalyticsEvent;
using services::Answers;
using testing::ElementsAre;

class FirebaseTest : public OnlineGame {
 protected:
  services::AnalyticsService& Analytics() { return engine::State<services::AnalyticsService>(); }
  services::CloudMessaging& Messaging() { return engine::State<services::CloudMessaging>(); }
  // The names of all events since the last call.
  std::vector<std::string> Events() {
    std::vector<std::string> names;
    for (size_t i = _seen; i < Analytics().Events().size(); ++i) {
      names.push_back(Analytics().Events()[i].name);
    }
    _seen = Analytics().Events().size();
    return names;
  }

 private:
  size_t _seen = 0;
};

TEST_F(FirebaseTest, WhatIsToldBeforeTheStartWaitsInItsOrder) {
  FirebaseManager::SendEvents("First");
  FirebaseManager::SetUserProperty("mood", "sleepy");
  FirebaseManager::SetUserProperty("mood", "awake");
  platform->Advance(60);
  FirebaseManager::SendEvents("Second", {{"beds", int64_t{3}}});
  EXPECT_THAT(Events(), ElementsAre());

  platform->Advance(60);
  Start();
  EXPECT_THAT(Events(), ElementsAre("AppStart", "OnOpenApp", "First", "Second"));
  EXPECT_EQ(Analytics().UserProperties().at("mood"), "awake");
  const AnalyticsEvent* second = Analytics().Find("Second");
  AnalyticsEvent expected{"Second",
                          {{"timeStamp", "2026-01-01 12:01:00.0000000"},
                           {"Level", "1"},
                           {"userID", ""},
                           {"beds", int64_t{3}}}};
  EXPECT_EQ(second->parameters, expected.parameters);

  run->Focus(true);
  Manager().GroupJoin("moles");
  EXPECT_THAT(Events(), ElementsAre("OnFocusApp", "join_group"));
  EXPECT_EQ(Analytics().Find("join_group")->parameters.size(), 1u);
}

TEST_F(FirebaseTest, MinorsAreToldAboutNowhere) {
  platform->preferences.SetInt("PlayerAge", 9);
  FirebaseManager::SendEvents("First");
  FirebaseManager::SetUserProperty("mood", "sleepy");
  Start(9);
  run->Focus(true);
  // What a child did stays untold when an adult takes over.
  Start(30);
  EXPECT_EQ(Analytics().Find("First"), nullptr);
  EXPECT_FALSE(Analytics().UserProperties().contains("mood"));
}

TEST_F(FirebaseTest, UnusableServicesLeaveTheGameAlone) {
  engine::State<services::OnlineDependencies>().status =
      services::DependencyStatus::UnavailableOther;
  engine::LogCapture log;
  Start();
  EXPECT_TRUE(log.Has(engine::LogLevel::Error,
                      "Could not resolve all Firebase dependencies: UnavailableOther"));
  EXPECT_FALSE(FirebaseManager::AnalyticsInitialized());
  CreateAccount();
  EXPECT_EQ(UserName(), "nobody");
}

TEST_F(FirebaseTest, TellsHowFarNewPlayersGet) {
  Start();
  Events();
  run->Focus(false);  // before any lesson
  EXPECT_THAT(Events(), ElementsAre());
  auto blocks = screens::TutorialManager::Blocks();
  auto last = std::prev(blocks.end());
  for (auto it = blocks.begin(); it != last; ++it) it->second->Finish(true);
  run->Focus(false);
  EXPECT_THAT(Events(), ElementsAre("FTUE"));
  EXPECT_EQ(std::get<std::string>(Analytics().Find("FTUE")->parameters[3].second), "false");
  last->second->Finish(true);
  EXPECT_THAT(Events(), ElementsAre("FTUE"));
  EXPECT_EQ(std::get<std::string>(Analytics().Find("FTUE")->parameters[3].second), "true");
  run->Focus(false);
  run->Quit();
  EXPECT_THAT(Events(), ElementsAre());

  platform->Advance(3600);
  Manager().AppStartEvent();
  EXPECT_GE(std::get<double>(Analytics().Find("appStart")->parameters[4].second), 3600);
}

TEST_F(FirebaseTest, AsksForATokenThatDoesNotCome) {
  Messaging().registersTokenOnInit = false;
  Start();
  Play(4);
  EXPECT_EQ(FirebaseManager::tokenCM(), "");
  Play(2);
  EXPECT_NE(FirebaseManager::tokenCM(), "");
}

TEST_F(FirebaseTest, PushMessagesCarryCheats) {
  (new engine::SceneObject("Cheats"))->Add<devtools::CheatsManager>();
  Start();
  std::string cheat =
      R"({"Variables":[{"idVariable":"24beb349-1c4f-516b-992f-778f48ba4068","value":"5","operation":0}]})";
  Messaging().Deliver("Elsewhere", {.data = {{"cheats", cheat}}});
  Settle();
  EXPECT_NE(SaveManager::GetPersistentVariable<double>("Economy:HardCurrency"), 5);
  Messaging().Deliver("TestTopic", {.notification = {{"Hello", "Gems!", ""}}});
  Messaging().Deliver("TestTopic", {.data = {{"cheats", cheat}, {"mood", "happy"}}});
  engine::LogCapture log;
  Settle();
  EXPECT_EQ(SaveManager::GetPersistentVariable<double>("Economy:HardCurrency"), 5);
  EXPECT_TRUE(log.Has(engine::LogLevel::Info, "body: Gems!"));
  EXPECT_TRUE(log.Has(engine::LogLevel::Info, "  mood: happy"));

  // What can't be read takes nothing else with it.
  std::string gift = R"({"idVariable":"24beb349-1c4f-516b-992f-778f48ba4068","value":"9"})";
  Messaging().Deliver("TestTopic",
                      {.data = {{"cheats", R"({"Variables":[{"value":7},7,)" + gift +
                                               R"(],"Methods":[{"parameters":1}]})"}}});
  Messaging().Deliver("TestTopic", {.data = {{"cheats", "garbage"}, {"mood", "calm"}}});
  Settle();
  EXPECT_EQ(SaveManager::GetPersistentVariable<double>("Economy:HardCurrency"), 9);
  EXPECT_TRUE(log.Has(engine::LogLevel::Info, "  mood: calm"));
}

TEST_F(FirebaseTest, TheMakersChangeSettingsFromAfar) {
  auto& database = engine::State<services::RealtimeDatabase>();
  std::string node = "Users/" + platform->device.info->Facts().id;
  engine::Preferences& stored = platform->preferences;
  database.Set(node, R"({"Other":{"a":"1"},"Firebase":{"b":"2","blank":" "}})");
  Start();
  EXPECT_EQ(stored.GetText("b"), "2");
  EXPECT_EQ(Analytics().UserProperties().at("b"), "2");
  EXPECT_FALSE(stored.Has("a"));
  EXPECT_FALSE(stored.Has("blank"));
  for (const char* unreadable : {"{", "[]", R"({"Firebase":{"b":"3","c":4}})"}) {
    database.Set(node, unreadable);
    Settle();
    EXPECT_EQ(stored.GetText("b"), "2") << unreadable;
  }
}

TEST_F(FirebaseTest, TheMakersSettingsLeaveThePlayersOwnAlone) {
  Start();
  engine::Preferences& stored = platform->preferences;
  stored.SetInt("MySessions", 4);
  stored.SetText("mood", "calm");
  SaveManager::SetPersistentVariable("Economy:HardCurrency", 70.0);
  SaveManager::Serialize();
  auto before = stored.All();
  std::string section;
  for (const char* key :
       {"CollectionN", "Collection", "OldCollection", "CollectionN_Damaged1", "File-House.bw",
        "TutorialFinished-Main", "PlayerAge", "GDPROut", "CCPAOut", "IABTCF_AddtlConsent",
        "QA_MENU", "CEMS", "dUIToServer", "SnapShotDateTime", "MySessions"}) {
    section += '"' + std::string(key) + R"(":"[]",)";
  }
  auto& database = engine::State<services::RealtimeDatabase>();
  database.Set("Users/" + platform->device.info->Facts().id,
               R"({"Firebase":{)" + section + R"("mood":"merry"}})");
  Settle();
  before["mood"] = "merry";
  EXPECT_EQ(stored.All(), before);
  EXPECT_FALSE(Analytics().UserProperties().contains("PlayerAge"));
}

TEST_F(FirebaseTest, TheLogForTestersKeepsItsEnd) {
  Start();
  for (int i = 0; i < 3000; ++i) Manager().DebugLog("line " + engine::ToText(i));
  EXPECT_LE(Manager().LogText().size(), 16382u);
  EXPECT_TRUE(Manager().LogText().starts_with("line "));
  EXPECT_TRUE(Manager().LogText().ends_with("line 2999\n"));
}

}  // namespace
}  // namespace online
