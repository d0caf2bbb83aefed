// What a typed code pays, whatever the network does meanwhile.
#include "MakersGame.h"
#include "devtools/cheats/CheatsManager.h"
#include "engine/core/SceneSearch.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/InputField.h"
#include "monetisation/codes/PasswordController.h"
#include "monetisation/codes/TovraNetInputField.h"

namespace online {
namespace {

using monetisation::PasswordController;
using monetisation::TovraNetInputField;
using Kind = server::Trouble::Kind;

class CodesTest : public MakersGame {
 protected:
  void OpenCodes() {
    Tap("Settings");
    Play(1);
    Tap("Codes");
    Play(1);
    ASSERT_TRUE(engine::FindObject("CodesScreen"));
  }
  // By names, as walks do.
  void Touch(const char* target) {
    auto found = engine::FindObjects(target);
    ASSERT_FALSE(found.empty()) << target;
    engine::Pointer::Tap(PointOf(found.front()));
    Frame();
  }
  static engine::InputField* Field() {
    return engine::FindObject("CodesScreen")->GetInChildren<engine::InputField>();
  }
  static std::string Message() { return TextOf("CodesScreen/Panel/Content/Message"); }
  void Press(const std::string& text) {
    Field()->SetText(text);
    Touch("CodesScreen/Send");
  }
  // Gives what stands in the field then, or the message if the code still does.
  std::string Send(const std::string& text) {
    Play(2.1);
    Press(text);
    EXPECT_TRUE(WaitFor([&] { return Message() != "One moment..."; }));
    return Field()->Text() == text ? Message() : Field()->Text();
  }
  double Gems() {
    Play(4);
    return economy->HardCurrency();
  }

  engine::LogCapture log;
};

TEST_F(CodesTest, PayOnceWhateverGoesWrongBefore) {
  OpenCodes();
  const std::string noAnswer = "No answer. Check your connection and try again.";
  double gems = Gems();
  int i = 0;
  for (Kind kind : {Kind::Status, Kind::Cut, Kind::LostReply, Kind::BrokenJson, Kind::EmptyBody}) {
    std::string code = "Gift" + std::to_string(++i);
    server.AddReward(code, "Enjoy!", {{"Gems", 10}});
    server.Fail("/api/claimV2/", {.kind = kind, .times = 1});
    EXPECT_EQ(Send(code), noAnswer) << code;
    EXPECT_EQ(Send(code), "Enjoy!") << code;
    EXPECT_EQ(Send(code), "u.u") << code;
    EXPECT_EQ(Gems(), gems += 10) << code;
  }
  EXPECT_EQ(Send("Gift99"), "WRONG CODE!");
  server.Fail("/api/v2", {Kind::Cut});
  EXPECT_EQ(Send("Gift99"), "WRONG CODE!") << "the rewards service knows";
  server.Fail("/", {Kind::Cut});
  EXPECT_EQ(Send("Gift99"), noAnswer);
  engine::State<services::MakersServices>().rewardsUrl = "";
  engine::State<services::MakersServices>().cheatsUrl = "";
  EXPECT_EQ(Send("Gift99"), noAnswer);
  EXPECT_EQ(Gems(), gems);
  for (const engine::LogLine& line : log.Lines()) {
    EXPECT_EQ(engine::ToLower(line.text).find("gift"), std::string::npos) << line.text;
  }
}

TEST_F(CodesTest, PayOnceHoweverOftenAndLateTheyArePressed) {
  OpenCodes();
  double gems = Gems();
  server.AddReward("slow", "Enjoy!", {{"GEMS", 10}});
  server.Fail("/api/claimV2/", {Kind::Slow});
  Press("slow");
  Play(0.3);
  Press("slow");  // too quick
  Play(0.6);
  Press("slow");  // one at a time
  Play(1.2);
  Press("slow");
  ASSERT_TRUE(WaitFor([&] { return server.Received("/api/claimV2/").size() == 2; }));
  Touch("CodesScreen/Close");
  Play(1);
  ASSERT_FALSE(engine::FindObject("CodesScreen"));
  server.Heal();
  auto& stored = platform->preferences;
  ASSERT_TRUE(WaitFor([&] { return stored.GetText("CodesUsed") == "slow,"; }));
  EXPECT_EQ(Gems(), gems + 10);
  EXPECT_EQ(server.Received("/api/claimV2/").size(), 2u);
}

TEST_F(CodesTest, AKillRightAfterThePaymentChangesNothing) {
  OpenCodes();
  double gems = Gems();
  server.AddReward("kill", "Enjoy!", {{"GEMS", 10}, {"COINS", 5}});
  ASSERT_EQ(Send("kill"), "Enjoy!");
  Frame();
  Kill();
  Open();
  Meet();
  Connect();
  EXPECT_EQ(Gems(), gems + 10);
  OpenCodes();
  EXPECT_EQ(Send("kill"), "u.u");
  EXPECT_EQ(Gems(), gems + 10);
}

TEST_F(CodesTest, TellCodesApart) {
  OpenCodes();
  double gems = Gems();
  server.AddReward("abc", "First", {{"GEMS", 1}});
  server.AddReward("bc", "Second", {{"GEMS", 1}});
  server.AddReward("empty", "Hello", {});
  server.AddReward("other", "Enjoy!", {{"GEMS", 50}}, "Another game");
  server.AddReward("old", "Wise", {{"AGEGATE", 120}});
  server.AddReward("ñu", "Wild", {{"GEMS", 1}});
  const std::pair<const char*, const char*> cases[] = {
      {"abc", "First"}, {"BC ", "Second"}, {"abc", "u.u"},  {"empty", "Hello"},
      {"empty", "u.u"}, {"other", "u.u"},  {"old", "Wise"}, {"ÑU", "Wild"}};
  for (const auto& [code, outcome] : cases) EXPECT_EQ(Send(code), outcome) << code;
  EXPECT_EQ(Gems(), gems + 3);
  EXPECT_EQ(platform->preferences.GetInt("PlayerAge"), 65);
}

TEST_F(CodesTest, MinorsSendNothing) {
  OpenCodes();
  platform->preferences.SetInt("PlayerAge", 9);
  Press("gift");
  Play(1);
  Touch("CodesScreen/Close");
  Play(1);
  Touch("SettingsScreen/Close");
  Play(1);
  Tap("Settings");
  Play(1);
  EXPECT_TRUE(engine::FindObject("Credits"));
  EXPECT_FALSE(engine::FindObject("Codes"));
  EXPECT_TRUE(server.Received().empty());
}

TEST_F(CodesTest, CommandsOfTestersReachTheCheatsServer) {
  OpenCodes();
  double coins = economy->SoftCurrency();
  server.AddCheat("ñseeds",
                  R"({"Methods": [{"classGUID": "2124CD7C-9df4-46c0-991c-3efef30d8097",
    "methodGUID": "C1342D2F-cb8b-4ffa-a863-90be9dab4e1b",
    "parameters": [{"type": "System.Double", "value": "%%2%%"}]}]})");
  EXPECT_EQ(Send("ñSeeds a&b=%, 250"), "WRONG CODE!") << "an unknown device";
  server::Request asked = server.Received("/api/v2").back();
  EXPECT_EQ(asked.path, "/api/v2/cheats/game/redeem/ñseeds");
  EXPECT_EQ(asked.Field("params"), "a&b=%,250");
  EXPECT_EQ(asked.Field("lrc"), "0");
  EXPECT_EQ(server.Received("/api/claimV2/").back().Field("reward"), "%C3%B1seeds");

  devtools::CheatsManager::SubscribeMe("ham@burrowell.example");
  ASSERT_TRUE(WaitFor([&] { return platform->preferences.GetInt("dUIToServer") == 1; }));
  Send("ñSeeds a&b=%, 250");
  Play(4);
  EXPECT_EQ(economy->SoftCurrency(), coins + 250);
}

TEST_F(CodesTest, OlderOnesAreOnlyAnswered) {
  auto* menu = engine::Instantiate(engine::Assets::LoadTemplate("Popups/CheatsPopup"));
  engine::SceneObject* page = menu->Find("Panel/Content/Codes");
  page->SetActive(true);
  auto* field = page->GetInChildren<TovraNetInputField>();
  auto* typed = field->Get<engine::InputField>();
  auto send = [&](const std::string& code) {
    typed->SetText(code);
    field->CallPromoCode();
  };
  server.AddReward("gift", "Enjoy!", {{"GEMS", 10}});
  server.AddReward("other", "Enjoy!", {}, "Another game");
  for (const auto& [code, outcome] : {std::pair("Gift", "Enjoy!"), {"other", "Wrong game!"}}) {
    send(code);
    EXPECT_TRUE(WaitFor([&] { return typed->Text() == outcome; })) << code;
  }
  EXPECT_EQ(server.Received("/api/claim-reward")[0].Field("gameName"), "Burrowell");
  EXPECT_EQ(server.Received("/api/claim-reward")[0].Field("uuid").size(), 31u);
  server.Fail("/", {Kind::Cut});
  send("gift");
  EXPECT_TRUE(WaitFor([&] { return typed->Text() == "u.u"; }));
  send("PlumWaxTen");
  EXPECT_EQ(typed->Text(), "Cheater cheater!");
  send("sunnyburrow");
  Play(0.1);
  EXPECT_EQ(server.Received().size(), 3u);
}

TEST(Codes, MailAddresses) {
  for (const char* good : {"a@bc.de", "first.last+x@sub.example.com", "\"a b\"@bc.de"}) {
    EXPECT_TRUE(PasswordController::IsValidEmail(good)) << good;
  }
  for (const char* bad : {"", "a@", ".a@bc.de", "a.@bc.de", "a..b@bc.de", "a b@bc.de", "a@b.c"}) {
    EXPECT_FALSE(PasswordController::IsValidEmail(bad)) << bad;
  }
}

}  // namespace
}  // namespace online
