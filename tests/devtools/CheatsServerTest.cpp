// The testers' tools against a real server.
#include "devtools/cheats/CheatMethodInvoker.h"
#include "devtools/cheats/CheatsManager.h"
#include "devtools/menu/SnapshotsSection.h"
#include "devtools/replay/ReadReplayInputs.h"
#include "devtools/replay/RecordInputsView.h"
#include "devtools/replay/WriteReplayInputs.h"
#include "online/MakersGame.h"

namespace devtools {
namespace {

// A game connected to a server, with short ways to what the device showed. The casts in Dialogs
// and Toasts hold only as long as the platform uses the local kinds of both, which keep their
// messages for the checks.
class CheatsServerTest : public online::MakersGame {
 protected:
  std::string Id() { return platform->device.info->Facts().id; }
  auto& Dialogs() { return static_cast<engine::LocalNativeDialogs&>(*platform->device.dialogs); }
  auto& Toasts() { return static_cast<engine::LocalToasts&>(*platform->device.toasts).shown; }
  void Register() {
    CheatsManager::SubscribeMe("ham@burrowell.example");
    // The preference turns 1 once the registration has gone through. If that fails, ASSERT leaves
    // only this helper, and the test itself goes on.
    ASSERT_TRUE(WaitFor([&] { return platform->preferences.GetInt("dUIToServer") == 1; }));
  }
  static void Run(const char* method, const std::string& argument) {
    CheatMethodInvoker::Invoke({"9D99A232-12D2-4E5C-B411-698E98A24CE7", method, {argument}});
  }
};

TEST_F(CheatsServerTest, KnowsTheDevice) {
  Run("BBA2DE0D-49D3-41B4-8624-6407988B71D5", "broken@");
  EXPECT_THAT(Toasts().back(), testing::HasSubstr("Invalid email address: broken@"));
  // A bare name is accepted: the server receives it in lower case, with a domain added.
  Run("BBA2DE0D-49D3-41B4-8624-6407988B71D5", "Tester");
  ASSERT_TRUE(WaitFor([&] { return platform->preferences.GetInt("dUIToServer") == 1; }));
  EXPECT_EQ(server.Received("/").back().Field("mailAddress"), "tester@quillby.example");

  const char* kVerify = "FAAC838E-BC28-468F-9750-78F4275EDF6B";
  for (const char* key : {"12345", "12345x"}) {
    Run(kVerify, key);
    EXPECT_EQ(Toasts().back(), std::string("VerifyUser - Invalid key: ") + key);
  }
  // Still only the registration: the wrong keys were turned down without asking the server.
  EXPECT_EQ(server.Received("/").size(), 1u);
  Run(kVerify, server.KeyOf(Id()));
  EXPECT_TRUE(WaitFor([&] { return Toasts().back() == "Verified"; }));
}

TEST_F(CheatsServerTest, CarriesSnapshotsToOtherDevices) {
  Register();
  framework::Tovra::CheatsManager()->AddCheatUses("ñwarmpebble");
  economy->SetSoftCurrency(777);
  // A copy, so that it can be renamed below for the second upload.
  SnapShot made = *CheatsManager::MakeSnapshot(TypeSH::demand);
  int id = 0, failed = 0;
  CheatsManager::OnUploadSetSuccess().Add(nullptr, [&](int server) { id = server; });
  // Failed uploads and failed downloads share this counter, so the second failure below is
  // expected to make it 2.
  CheatsManager::OnUploadSetFail().Add(nullptr, [&] { ++failed; });
  server.Fail("/", {.kind = server::Trouble::Kind::BrokenJson, .times = 1});
  std::string save = *made.GetJSON();
  // Sends only the first ten characters, and the answer comes back broken. The comparison at the
  // end shows that this piece is not what other devices get.
  CheatsManager::UploadSnapshot(made, save.substr(0, 10));
  ASSERT_TRUE(WaitFor([&] { return failed == 1; }));
  made.name = "Other";
  CheatsManager::UploadSnapshot(made);
  ASSERT_TRUE(WaitFor([&] { return id > 0; }));

  Dialogs().answer = false;  // don't apply it at once
  bool arrived = false;
  CheatsManager::OnDownloadSetSuccess().Add(nullptr, [&] { arrived = true; });
  CheatsManager::OnDownloadSetFail().Add(nullptr, [&] { ++failed; });
  // A number that no upload was given, to see the download fail.
  CheatsManager::DownloadSnapshot("999999");
  ASSERT_TRUE(WaitFor([&] { return failed == 2; }));
  CheatsManager::DownloadSnapshot(std::to_string(id));
  ASSERT_TRUE(WaitFor([&] { return arrived; }));
  SnapShot* taken = CheatsManager::Store()->ExistServerSnapshot(id);
  ASSERT_TRUE(taken);
  EXPECT_EQ(taken->name, "Other");
  EXPECT_EQ(taken->Timestamp(), made.Timestamp());
  EXPECT_EQ(*taken->GetJSON(), save);
}

TEST_F(CheatsServerTest, ALostAnswerCostsNoNumber) {
  Register();
  auto* cheats = framework::Tovra::CheatsManager();
  cheats->AddCheatUses("ñwarmpebble");
  // The file name finds the same snapshot in the store again at the end.
  std::string file = CheatsManager::MakeSnapshot(TypeSH::demand)->file;
  cheats->OpenCheatsMenu();
  Play(1);
  auto* page =
      engine::FindObject("CheatsPopup(Clone)")->GetInChildren<SnapshotCheatsUISection>(true);
  page->Enable();
  // Spoils one answer only, so the first upload is reported as failed and the second goes through.
  server.Fail("/", {.kind = server::Trouble::Kind::BrokenJson, .times = 1});
  auto* warning = page->Owner()->Find("Warning/Text");
  for (const char* answer :
       {"Failed to upload snapshot", "The snapshot was updated successfully"}) {
    // The snapshot is picked anew for each attempt. The second answer speaks of an update,
    // although the first attempt was reported as failed.
    page->GetInChildren<SnapshotUIElement>()->OnClickOption();
    page->OnUploadButtonClick();
    EXPECT_TRUE(WaitFor([&] { return warning->Get<engine::Label>()->Text() == answer; })) << answer;
  }
  EXPECT_GT(CheatsManager::Store()->Find(file)->idServer, 0);
}

TEST_F(CheatsServerTest, KeepsMacros) {
  Register();
  // Long enough to show that a big macro comes back whole.
  std::string macro(30'000, 'x'), got;
  CheatsManager::UploadMacro("Tour", "", macro, engine::DateTime(2026, 1, 2), [&](int id) {
    // The download starts from the upload's callback, since the number is known only then; `got`
    // stays empty until both are done.
    CheatsManager::DownloadMacro(id, [&](const Macro& m) { got = m.name + m.macro; });
  });
  EXPECT_TRUE(WaitFor([&] { return got == "Tour" + macro; }));
  bool failed = false;
  CheatsManager::DownloadMacro(99, {}, [&] { failed = true; });
  EXPECT_TRUE(WaitFor([&] { return failed; }));
}

TEST_F(CheatsServerTest, PassesRecordingsOn) {
  Register();
  auto* recorder = WriteReplayInputs::Instance();
  recorder->StartRecording();
  Play(1.1);
  using Kind = engine::WindowEvent::Kind;
  engine::Vec2 button = PointOf(engine::FindObject("Settings"));
  // Press and release go in as window events, through the same input that a device feeds, and not
  // as a direct click.
  engine::Input::Feed({.kind = Kind::PointerDown, .position = button});
  engine::Input::Feed({.kind = Kind::PointerUp, .position = button});
  Play(1);
  ASSERT_NE(recorder->GetCurrentMacro(), "");
  // Closes what the tap opened, so that only the replay can bring the settings back.
  navigation->CloseAll();
  Play(1);

  RecordInputsView::ShowReplaySystemUI(true);
  RecordInputsView::Instance()->StopRecording();
  RecordInputsView::Instance()->SendAndUploadMacro();
  ASSERT_TRUE(WaitFor([&] { return !Dialogs().shown.empty(); }));
  EXPECT_EQ(Dialogs().shown.back().message, "The Uploaded Macro ID is: 1");
  // Plays the macro by the number that the dialog has just named.
  CheatMethodInvoker::Invoke({"EF1E027B-DC41-47D2-9BFA-88DC03D79D99",
                              "CBD7ADBA-6FBA-435E-ABA7-11B40752F233",
                              {int32_t{1}}});
  // The macro has to be downloaded first, so the replay begins some frames later.
  ASSERT_TRUE(WaitFor([] { return ReadReplayInputs::IsReading(); }));
  Play(2);
  EXPECT_TRUE(engine::FindObject("SettingsScreen(Clone)"));
}

}  // namespace
}  // namespace devtools
