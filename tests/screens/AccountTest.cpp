#include "ScreenGame.h"
#include "engine/platform/Files.h"
#include "engine/platform/LocalDevice.h"
#include "engine/ui/InputField.h"
#include "framework/save/SaveManager.h"
#include "online/FirebaseManager.h"
#include "online/cloud/CloudData.h"
#include "online/cloud/CloudManager.h"
#include "screens/accounts/ItemDifferenceView.h"

namespace screens {
namespace {

using engine::FindObject;
using framework::SaveManager;
using online::CloudManager;

class AccountTest : public ScreenGame {
 protected:
  AccountTest() { Watch(); }

  void Watch() {
    CloudManager::OnUploadSuccess().Add(nullptr, [this] { uploaded = SaveManager::MakeBackup(); });
  }
  // Puts this device aside and takes up another one.
  void Use(const std::string& device) {
    run->Quit();
    run.reset();
    platform.reset();
    platform.emplace(engine::Platform::Options{.dataFolder = folder.path + "/" + device,
                                               .cloudFolder = folder.path + "/cloud",
                                               .startUtc = now = now.AddHours(1)});
    run.emplace();
    Open();
    Meet();
    Watch();
  }
  void OpenAccount() {
    Tap("Settings");
    Play(1);
    Tap("Account");
    Play(1);
  }
  static SceneObject* Part(const std::string& path) {
    return FindObject("AccountScreen")->Find("Panel/Content/" + path);
  }
  static void Type(const std::string& field, const std::string& text) {
    Part(field)->Get<engine::InputField>()->SetText(text);
  }
  void Press(const std::string& button) {
    engine::Pointer::Tap(PointOf(Part(button)));
    Play(1);
  }
  static bool CanPress(const std::string& button) {
    return Part(button)->IsActive() && Part(button)->Get<engine::Button>()->IsInteractable();
  }
  static std::string Message(const std::string& view) {
    return Part(view + "/Message")->Get<engine::Label>()->Text();
  }
  void Create() {
    Type("Register/Name", "Rosie");
    Type("Register/Email", "rosie@burrowell.example");
    Type("Register/Password", "sunflower seeds");
    Press("Register/WithNetwork/Create");
  }
  void SignIn() {
    Press("Register/HaveOne");
    Type("SignIn/Email", "rosie@burrowell.example");
    Type("SignIn/Password", "sunflower seeds");
    Press("SignIn/WithNetwork/Login");
  }
  void Choose(const std::string& side) {
    ASSERT_TRUE(FindObject("SaveConflict"));
    engine::Pointer::Tap(
        PointOf(FindObject("SaveConflict")->Find("Panel/Content/" + side + "/Keep")));
  }
  void SetNetwork(engine::NetworkReach network) {
    dynamic_cast<engine::LocalDeviceInfo&>(*platform->device.info).facts.network = network;
  }

  engine::DateTime now{2026, 3, 7};
  std::string uploaded;  // the save that went to the cloud last
};

TEST_F(AccountTest, CarriesTheInnFromDeviceToDevice) {
  Use("phone");
  economy->SetSoftCurrency(500);
  OpenAccount();
  Create();
  EXPECT_EQ(TextOf("CloudSave/User"), "rosie@burrowell.example");
  Press("CloudSave/Upload");
  EXPECT_EQ(Message("CloudSave"), framework::Localization::Get("CLOUD_SAVED"));

  Use("tablet");
  economy->SetSoftCurrency(7);
  OpenAccount();
  SignIn();
  Choose("Local");
  Play(1);
  EXPECT_FALSE(FindObject("SaveConflict"));
  std::string tablets = uploaded;

  // The phone is still signed in, and asks as soon as it is opened.
  Use("phone");
  Play(2);
  Choose("Cloud");
  Frame();
  Frame();
  EXPECT_EQ(SaveManager::MakeBackup(), tablets);
  Open();
  Meet();
  Play(2);
  EXPECT_EQ(economy->SoftCurrency(), 7);
  EXPECT_FALSE(FindObject("SaveConflict"));
}

TEST_F(AccountTest, FormsSayWhatIsMissingAndTheirButtonsComeBack) {
  OpenAccount();
  struct {
    const char *name, *email, *password, *message;
  } cases[] = {
      {"", "", "", "on_create_account_empty_name"},
      {"Ann", "", "", "on_create_account_mail_empty"},
      {"Ann", "ann", "", "on_create_account_invalid_mail"},
      {"Ann", "ann@burrowell.example", "", "on_create_account_empty_pass"},
      {"Ann", "ann@burrowell.example", "abc", "on_create_failure"},
  };
  for (auto& c : cases) {
    Type("Register/Name", c.name);
    Type("Register/Email", c.email);
    Type("Register/Password", c.password);
    Press("Register/WithNetwork/Create");
    EXPECT_EQ(Message("Register"), framework::Localization::Get(c.message));
    EXPECT_TRUE(CanPress("Register/WithNetwork/Create"));
  }
  SignIn();
  EXPECT_EQ(Message("SignIn"), framework::Localization::Get("on_login_failed"));
  EXPECT_TRUE(CanPress("SignIn/WithNetwork/Login"));

  Press("SignIn/WithNetwork/Others/Guest");
  EXPECT_TRUE(Part("CloudSave")->IsActive());
  Press("CloudSave/Upload");
  EXPECT_NE(Message("CloudSave"), "");
  EXPECT_TRUE(CanPress("CloudSave/Upload"));
  Press("CloudSave/LogOut");
  Press("Register/HaveOne");
  EXPECT_TRUE(CanPress("SignIn/WithNetwork/Others/Guest"));
}

TEST_F(AccountTest, DeletesOnlyWhatLiesInTheCloud) {
  OpenAccount();
  Create();
  Press("CloudSave/Upload");
  economy->SetSoftCurrency(321);
  Press("CloudSave/Delete");
  engine::Pointer::Tap(
      PointOf(FindObject("WarningDeleteCloudSave(Clone)")->Find("Panel/Content/Buttons/Accept")));
  Play(1);
  EXPECT_EQ(Message("CloudSave"), framework::Localization::Get("CLOUD_DELETED"));
  EXPECT_EQ(economy->SoftCurrency(), 321);
  Press("CloudSave/Upload");
  EXPECT_EQ(Message("CloudSave"), framework::Localization::Get("CLOUD_SAVED"));
}

// As after a start without a network.
TEST_F(AccountTest, SavesAsSoonAsItKnowsWhatLiesThere) {
  OpenAccount();
  Create();
  CloudManager::Instance()->canUpload = false;
  Press("CloudSave/Upload");
  EXPECT_EQ(Message("CloudSave"), framework::Localization::Get("CLOUD_SAVED"));
}

TEST_F(AccountTest, ShowsTheStartOfAnEndlessSave) {
  OpenAccount();
  online::CloudData* data = CloudManager::Instance()->Data();
  data->cloudDatas.assign(100'000, {.value = "1"});
  CloudManager::OnConflictResolver().Invoke(data);
  Play(1);
  auto rows = FindObject("SaveConflict")->GetAllInChildren<ItemDifferenceView>();
  EXPECT_GT(rows.size(), 2u);
  EXPECT_LT(rows.size(), 100u);
}

TEST_F(AccountTest, SaysAtOnceThatTheCloudCannotBeOpened) {
  Use("phone");
  OpenAccount();
  Create();
  std::filesystem::remove_all(folder.path + "/cloud");
  engine::WriteFile(folder.path + "/cloud", "in the way");
  Use("phone");
  OpenAccount();
  Press("CloudSave/Upload");
  EXPECT_EQ(Message("CloudSave"), framework::Localization::Get("CLOUD_FAILED"));
}

TEST_F(AccountTest, WaitsForANetwork) {
  SetNetwork(engine::NetworkReach::None);
  OpenAccount();
  EXPECT_EQ(Message("Register"), framework::Localization::Get("internet_connection_error"));
  EXPECT_FALSE(CanPress("Register/WithNetwork/Create"));
  SetNetwork(engine::NetworkReach::Wifi);
  Play(1.5);
  EXPECT_EQ(Message("Register"), "");
  Create();
  SetNetwork(engine::NetworkReach::None);
  Press("CloudSave/Upload");
  EXPECT_EQ(Message("CloudSave"), framework::Localization::Get("internet_connection_error"));
  EXPECT_TRUE(CanPress("CloudSave/Upload"));
}

TEST_F(AccountTest, IsNotForMinors) {
  run->Quit();
  platform->preferences.SetInt("PlayerAge", 9);
  Reopen();
  Tap("Settings");
  Play(1);
  EXPECT_TRUE(FindObject("Credits"));
  EXPECT_FALSE(FindObject("Account"));
  EXPECT_FALSE(CloudManager::Instance()->IsActiveAndEnabled());
}

}  // namespace
}  // namespace screens
