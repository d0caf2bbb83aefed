// The testers' tools against a real server.
#include "devtools/CheatsManager.h"
#include "devtools/cheats/CheatMethodInvoker.h"
#include "online/MakersGame.h"

namespace devtools {
namespace {

class CheatsServerTest : public online::MakersGame {
 protected:
  std::string Id() { return platform->device.info->Facts().id; }
  auto& Dialogs() { return static_cast<engine::LocalNativeDialogs&>(*platform->device.dialogs); }
  auto& Toasts() { return static_cast<engine::LocalToasts&>(*platform->device.toasts).shown; }
  void Register() {
    CheatsManager::SubscribeMe("ham@burrowell.example");
    ASSERT_TRUE(WaitFor([&] { return platform->preferences.GetInt("dUIToServer") == 1; }));
  }
  static void Run(const char* method, const std::string& argument) {
    CheatMethodInvoker::Invoke({"9D99A232-12D2-4E5C-B411-698E98A24CE7", method, {argument}});
  }
};

TEST_F(CheatsServerTest, KnowsTheDevice) {
  Run("BBA2DE0D-49D3-41B4-8624-6407988B71D5", "broken@");
  EXPECT_THAT(Toasts().back(), testing::HasSubstr("Invalid email address: broken@"));
  Run("BBA2DE0D-49D3-41B4-8624-6407988B71D5", "Tester");
  ASSERT_TRUE(WaitFor([&] { return platform->preferences.GetInt("dUIToServer") == 1; }));
  EXPECT_EQ(server.Received("/").back().Field("mailAddress"), "tester@quillby.example");

  const char* kVerify = "FAAC838E-BC28-468F-9750-78F4275EDF6B";
  for (const char* key : {"12345", "12345x"}) {
    Run(kVerify, key);
    EXPECT_EQ(Toasts().back(), std::string("VerifyUser - Invalid key: ") + key);
  }
  EXPECT_EQ(server.Received("/").size(), 1u);
  Run(kVerify, server.KeyOf(Id()));
  EXPECT_TRUE(WaitFor([&] { return Toasts().back() == "Verified"; }));
}

TEST_F(CheatsServerTest, CarriesSnapshotsToOtherDevices) {
  Register();
  framework::Tovra::CheatsManager()->AddCheatUses("ñwarmpebble");
  economy->SetSoftCurrency(777);
  SnapShot made = *CheatsManager::MakeSnapshot(TypeSH::demand);
  int id = 0, failed = 0;
  CheatsManager::OnUploadSetSuccess().Add(nullptr, [&](int server) { id = server; });
  CheatsManager::OnUploadSetFail().Add(nullptr, [&] { ++failed; });
  server.Fail("/", {.kind = server::Trouble::Kind::BrokenJson, .times = 1});
  std::string save = *made.GetJSON();
  CheatsManager::UploadSnapshot(made, save.substr(0, 10));
  ASSERT_TRUE(WaitFor([&] { return failed == 1; }));
  made.name = "Other";
  CheatsManager::UploadSnapshot(made);
  ASSERT_TRUE(WaitFor([&] { return id > 0; }));

  Dialogs().answer = false;  // don't apply it at once
  bool arrived = false;
  CheatsManager::OnDownloadSetSuccess().Add(nullptr, [&] { arrived = true; });
  CheatsManager::OnDownloadSetFail().Add(nullptr, [&] { ++failed; });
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

TEST_F(CheatsServerTest, KeepsMacros) {
  Register();
  std::string macro(30'000, 'x'), got;
  CheatsManager::UploadMacro("Tour", "", macro, engine::DateTime(2026, 1, 2), [&](int id) {
    CheatsManager::DownloadMacro(id, [&](const Macro& m) { got = m.name + m.macro; });
  });
  EXPECT_TRUE(WaitFor([&] { return got == "Tour" + macro; }));
  bool failed = false;
  CheatsManager::DownloadMacro(99, {}, [&] { failed = true; });
  EXPECT_TRUE(WaitFor([&] { return failed; }));
}

}  // namespace
}  // namespace devtools
