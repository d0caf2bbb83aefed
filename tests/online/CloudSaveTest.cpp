/*
 * Plays one account's save across several devices and checks when the game uploads, asks the
 * player or leaves the cloud as it is. Use closes one device and opens another with its own data
 * folder, while the cloud stays with the fixture and so is shared. Requests wait in the cloud
 * until Answer runs them, which lets a test change the conditions in between. A device has to see
 * the cloud's save before it may write over it, so most tests download first. Taking the cloud's
 * save asks for a restart, which FollowRestart carries out.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "online/FirebaseManager.h"
#include "online/cloud/CloudAvatarData.h"
#include "online/cloud/CloudData.h"
#include "online/cloud/CloudManager.h"
#include "online/cloud/LocalData.h"
#include "toolkit/records/SimpleSave.h"

namespace online {
namespace {

using framework::SaveManager;
using testing::ElementsAre;

constexpr const char* kCoins = "Economy:SoftCurrency";

// One account's place in the cloud. It answers when the test says so.
class TestCloud : public ICloudSave {
 public:
  std::string stored;
  bool answers = true;
  // Without takesUploads a save is lost on its way. Without confirmsThem it is stored, but the
  // game hears of a failure.
  bool takesUploads = true, confirmsThem = true;
  std::string uid = "ann";
  // Requests that were made and not yet answered, oldest first.
  std::vector<Done> waiting;

  void UploadData(const std::string& rawData, Done onSuccess, Done onFailed) override {
    // The text and the callbacks are copied, as the caller's are gone by the time Answer runs. The
    // flags are read only then, so they count as they stand at the answer and not at the request.
    waiting.push_back([=, this] {
      if (answers && takesUploads) stored = rawData;
      (answers && takesUploads && confirmsThem ? onSuccess : onFailed)();
    });
  }
  void DownloadData(Done onSuccess, Done onFailed) override {
    waiting.push_back([=, this] {
      // The user is set before the callback and even when nothing is stored. A failed download
      // with a user thus means an empty cloud, and one without a user means no answer.
      if (answers) CloudManager::Instance()->currentUser = User{.uid = uid, .raw = stored};
      (answers && !stored.empty() ? onSuccess : onFailed)();
    });
  }
  void DeleteData(Done onSuccess, Done onFailed) override {
    waiting.push_back([=, this] {
      if (answers) stored.clear();
      (answers ? onSuccess : onFailed)();
    });
  }
  void Answer() {
    // An answer may make new requests. The list is emptied before its entries run, so those go
    // into a fresh one, and the outer loop goes on until none are left.
    while (!waiting.empty()) {
      for (auto& answer : std::exchange(waiting, {})) answer();
    }
  }
};

class CloudSave : public engine::TestGame {
 protected:
  CloudSave() { Use("phone"); }

  // Puts this device aside and takes up another one.
  void Use(const std::string& device) {
    Close();
    // Each device starts an hour after the last, so their saves bear different dates.
    now = now.AddHours(1);
    platform.emplace(
        engine::Platform::Options{.dataFolder = folder.path + "/" + device, .startUtc = now});
    run.emplace();
    Begin();
  }
  void Close() {
    // The run goes before the platform it runs on.
    run.reset();
    platform.reset();
  }
  // Has to follow every start and restart, because the manager and the listeners belong to one run
  // of the game. It also forgets what was told before.
  void Begin() {
    engine::Instantiate(engine::Assets::Load<engine::SceneObject>("online/CloudSave"));
    manager = CloudManager::Instance();
    manager->SetAuthClass(&cloud);
    told.clear();
    auto note = [this](const char* what) { return [this, what] { told.push_back(what); }; };
    CloudManager::OnUploadSuccess().Add(nullptr, note("uploaded"));
    CloudManager::OnUploadFailed().Add(nullptr, note("upload failed"));
    CloudManager::OnUploadDenied().Add(nullptr, note("denied"));
    CloudManager::OnDownloadSuccess().Add(nullptr, note("downloaded"));
    CloudManager::OnDownloadFailed().Add(nullptr, note("download failed"));
    // This event hands over the cloud's data, so it needs a listener of its own shape.
    CloudManager::OnConflictResolver().Add(nullptr, [this](CloudData*) { told.push_back("ask"); });
  }
  void FollowRestart() {
    ASSERT_TRUE(run->RestartRequested());
    // The restart that was asked for takes place in this frame; only then are there new objects
    // for Begin to set up.
    Frame();
    Begin();
  }
  void Download() {
    manager->DownloadDataFromCloud();
    cloud.Answer();
  }
  void Upload() {
    manager->UploadLocalSave();
    cloud.Answer();
  }
  std::vector<std::string> Told() { return std::exchange(told, {}); }

  static void SetCoins(double coins) { SaveManager::SetPersistentVariable(kCoins, coins); }
  static double Coins() { return SaveManager::GetPersistentVariable<double>(kCoins); }
  // The whole save as one text, for comparing. Serialize comes first, so that the backup holds the
  // latest values.
  static std::string Progress() {
    SaveManager::Serialize();
    return SaveManager::MakeBackup();
  }

  engine::DateTime now{2026, 3, 7};
  TestCloud cloud;
  CloudManager* manager = nullptr;
  std::vector<std::string> told;
};

TEST_F(CloudSave, HoldsWhatWasPlayedToTheLastMoment) {
  // The download fails, yet it settles that the cloud is empty, and that lets the upload below go
  // through.
  Download();
  EXPECT_THAT(Told(), ElementsAre("download failed")) << "nothing is stored yet";
  SetCoins(1234);
  Upload();
  EXPECT_THAT(Told(), ElementsAre("uploaded"));

  CloudDictionary stored = CloudDictionary::FromJson(cloud.stored);
  ASSERT_EQ(stored.keyValueList.size(), 2u);
  EXPECT_EQ(stored.keyValueList[0].Key, "CloudData");
  EXPECT_EQ(stored.keyValueList[1].Key, "CloudAvatarData");
  // The namespace is written out because CloudSave alone means the fixture here, not the stored
  // record.
  auto save = engine::json::FromFields<online::CloudSave>(stored.keyValueList[0].Value);
  EXPECT_EQ(save->date,
            engine::ToText(CloudManager::SaveDate()->GetValue<engine::DateTime>().Ticks()));
  EXPECT_EQ(save->cloudID, "ann");
  EXPECT_EQ(save->cloudDatas.at(1).value, "1234");
  EXPECT_THAT(save->saveManagerData, testing::HasSubstr("\"1234\""));
  // The save carries its own GUID inside it, so the GUID travels with the save to another device.
  EXPECT_THAT(save->saveManagerData, testing::HasSubstr(save->saveGUID));

  // The GUID stays the same from one upload to the next: it marks the save, not the upload.
  std::string first = save->saveGUID;
  Upload();
  stored = CloudDictionary::FromJson(cloud.stored);
  EXPECT_EQ(engine::json::FromFields<online::CloudSave>(stored.keyValueList[0].Value)->saveGUID,
            first);
}

TEST_F(CloudSave, GoesOnWholeOnAnotherDevice) {
  platform->preferences.SetInt("Aerobics_completed", 1);
  platform->preferences.SetInt("PlayerAge", 40);
  toolkit::SimpleSave::SaveFile(std::string("sofa"), "House.bw");
  SetCoins(500);
  Download();
  Upload();
  std::string progress = Progress();

  Use("tablet");
  platform->preferences.SetInt("Cooking_completed", 1);
  platform->preferences.SetInt("PlayerAge", 30);
  toolkit::SimpleSave::SaveFile(std::string("lamp"), "House.bw");
  toolkit::SimpleSave::SaveFile(std::string("old"), "GuestReviews.bw");
  SetCoins(7);
  Download();
  // The question comes before the download is told as done.
  EXPECT_THAT(Told(), ElementsAre("ask", "downloaded"));
  Upload();
  EXPECT_THAT(Told(), ElementsAre("denied")) << "the player has not chosen yet";

  EXPECT_TRUE(manager->KeepCloudData());
  EXPECT_EQ(Coins(), 500);
  // What the old game still does in this frame.
  SetCoins(8);
  SaveManager::SaveThisFrame();
  toolkit::SimpleSave::SaveFile(std::string("lamp"), "House.bw");
  FollowRestart();
  EXPECT_EQ(Progress(), progress);
  EXPECT_EQ(toolkit::SimpleSave::LoadSaveFile<std::string>("House.bw"), "sofa");
  // The cloud's save has no such file, so the tablet's must go and not be mixed in.
  EXPECT_EQ(toolkit::SimpleSave::LoadSaveFile<std::string>("GuestReviews.bw"), "");
  EXPECT_TRUE(platform->preferences.Has("Aerobics_completed"));
  EXPECT_FALSE(platform->preferences.Has("Cooking_completed"));
  EXPECT_EQ(platform->preferences.GetInt("PlayerAge"), 30) << "the device's own";

  // Playing on after taking the cloud's save changes the coins but not whose save it is, so no
  // question comes up.
  SetCoins(501);
  Download();
  EXPECT_THAT(Told(), ElementsAre("downloaded")) << "it is the same save, played on";
  Upload();
  // The phone has not seen what the tablet uploaded since, so here the player has to be asked.
  Use("phone");
  Download();
  EXPECT_THAT(Told(), ElementsAre("ask", "downloaded"));
}

TEST_F(CloudSave, TheDevicesOwnTakesTheCloudsPlace) {
  SetCoins(500);
  Download();
  Upload();
  Use("tablet");
  SetCoins(7);
  Download();
  // The cloud falls silent between the question and the choice, so the upload that follows the
  // choice fails. The choice still stands, and the next upload goes through without asking again.
  cloud.answers = false;
  manager->KeepLocalData();
  cloud.Answer();
  EXPECT_THAT(Told(), ElementsAre("ask", "downloaded", "upload failed"));
  cloud.answers = true;
  Upload();
  EXPECT_THAT(Told(), ElementsAre("uploaded"));
  std::string progress = Progress();

  Use("phone");
  Download();
  EXPECT_TRUE(manager->KeepCloudData());
  FollowRestart();
  EXPECT_EQ(Progress(), progress);
}

TEST_F(CloudSave, TheCloudsCanStillBeKeptAfterAnUploadFailed) {
  SetCoins(500);
  Download();
  Upload();
  Use("tablet");
  SetCoins(7);
  Download();
  cloud.takesUploads = false;
  manager->KeepLocalData();
  cloud.Answer();
  EXPECT_THAT(Told(), ElementsAre("ask", "downloaded", "upload failed"));
  // The downloaded save is still held after the failed upload, so the other choice remains open.
  EXPECT_TRUE(manager->KeepCloudData());
  FollowRestart();
  EXPECT_EQ(Coins(), 500);
}

TEST_F(CloudSave, AnUploadCutOffRaisesNoQuestionLater) {
  SetCoins(500);
  Download();
  Upload();
  // In the first round the save is lost on its way, in the second only its confirmation is. In
  // both the cloud holds a save of this very device, so nothing is asked.
  for (bool arrives : {false, true}) {
    cloud.takesUploads = arrives;
    cloud.confirmsThem = false;
    Upload();
    SetCoins(Coins() + 1);
    // Opens the same device again. It also clears the list, so the failed upload does not appear
    // in the check.
    Use("phone");
    Download();
    EXPECT_THAT(Told(), ElementsAre("downloaded")) << arrives;
  }
}

TEST_F(CloudSave, IsNeverWrittenOverUnseen) {
  SetCoins(500);
  Download();
  Upload();
  Use("tablet");
  SetCoins(7);
  cloud.answers = false;
  Download();
  Upload();
  EXPECT_THAT(Told(), ElementsAre("download failed", "upload failed"));
  cloud.answers = true;
  std::string before = cloud.stored;
  // The cloud has not been seen yet, so this upload looks first, finds another save and asks
  // instead of writing.
  Upload();
  EXPECT_THAT(Told(), ElementsAre("ask"));
  EXPECT_EQ(cloud.stored, before);
  manager->KeepLocalData();
  cloud.Answer();
  EXPECT_NE(cloud.stored, before);

  // Both are signed in, and the other one saves meanwhile.
  Use("phone");
  Download();
  manager->KeepLocalData();
  cloud.Answer();
  std::string theirs = cloud.stored;
  Use("tablet");
  Download();
  manager->KeepLocalData();
  cloud.Answer();
  Told();
  // Puts the phone's save back, as if the phone had uploaded after the tablet. The tablet's next
  // upload finds something other than what it last left there, so it asks and writes nothing.
  cloud.stored = theirs;
  Upload();
  EXPECT_THAT(Told(), ElementsAre("ask"));
  EXPECT_EQ(cloud.stored, theirs);
}

TEST_F(CloudSave, NothingButASaveReplacesASave) {
  SetCoins(500);
  std::string progress = Progress();
  engine::LogCapture log;
  // From nothing at all to a list cut off in the middle and one in good form whose variable
  // doesn't belong to the game. Each is refused before anything changes: no restart is asked for
  // and the progress stays as it was.
  for (const char* text :
       {"", "[]", "{}", "null", "[{\"value\":\"1\",\"IdVar",
        R"([{"value":"1","IdVariable":"00000000-1111-4000-8000-000000000000"}])"}) {
    manager->Data()->saveManagerData = text;
    EXPECT_FALSE(manager->KeepCloudData()) << text;
    EXPECT_FALSE(run->RestartRequested());
    EXPECT_EQ(Progress(), progress);
  }
  for (const char* text : {"{\"keyValueList\":[", "{}", "hello",
                           R"({"keyValueList":[{"Key":"CloudData","Value":"{"}]})"}) {
    cloud.stored = text;
    // Makes each round look at the cloud again, so that its upload depends on the text of this
    // round.
    manager->saveChecked = false;
    Download();
    Upload();
    EXPECT_THAT(Told(), ElementsAre("download failed", "upload failed")) << text;
    EXPECT_EQ(cloud.stored, text) << "it may be a newer version's";
  }
}

TEST_F(CloudSave, AsksOnlyWhereTheDifferenceMatters) {
  auto& local = LocalData::Instance()->localDatas;
  struct {
    const char* what;
    std::function<void(CloudData&)> change;
    CloudData::Comparison result;
  } cases[] = {
      {"the same date", [](CloudData& data) { data.cloudDatas.clear(); },
       CloudData::Comparison::Local},
      {"a later one", [](CloudData& data) { data.date = "5"; }, CloudData::Comparison::Local},
      {"another item", [](CloudData& data) { data.date = "5", data.cloudDatas[1].value = "3"; },
       CloudData::Comparison::User},
      {"fewer items", [](CloudData& data) { data.date = "x", data.cloudDatas.resize(1); },
       CloudData::Comparison::User},
      {"an item this game doesn't know",
       [](CloudData& data) { data.date = "5", data.cloudDatas.push_back({.value = "3"}); },
       CloudData::Comparison::User},
  };
  for (auto& c : cases) {
    // Fills the cloud's side from the device before each case, so a change made by one case does
    // not reach the next.
    manager->Data()->UploadLocalDataToCloud();
    ASSERT_EQ(manager->Data()->cloudDatas.size(), local.size());
    // Local means that nobody is asked, User that the player is. With the same date even an
    // emptied list gives Local, so the date settles it before the items count. With another date,
    // equal items still give Local, while a changed, missing or added one gives User.
    c.change(*manager->Data());
    EXPECT_EQ(manager->Data()->CompareSaves(), c.result) << c.what;
  }
}

// A child takes over the cloud's save, again and again with another end.
TEST_F(CloudSave, AKillLeavesOneWholeSave) {
  auto house = [] { return toolkit::SimpleSave::LoadSaveFile<std::string>("House.bw"); };
  SetCoins(500);
  toolkit::SimpleSave::SaveFile(std::string("sofa"), "House.bw");
  Download();
  Upload();
  std::string theirs = Progress();
  // The fixed seed gives the same waits in every run of the test.
  std::mt19937 random(7);
  for (int round = 0; round < 12; ++round) {
    std::string device = "tablet" + std::to_string(round);
    Use(device);
    SetCoins(7);
    toolkit::SimpleSave::SaveFile(std::string("lamp"), "House.bw");
    std::string ours = Progress();
    // The game is closed before the fork, so the child inherits no open game and opens the device
    // for itself.
    Close();
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    pid_t child = fork();
    if (child == 0) {
      Use(device);
      Download();
      char ready = 1;
      // Leaves without running destructors or exit handlers, which belong to the parent's test
      // run.
      if (write(pipes[1], &ready, 1) != 1) _exit(1);
      manager->KeepCloudData();
      while (true) Frame();
    }
    char ready;
    // Waits for the child's byte, sent just before it takes over the save, so that the kill falls
    // in or near the takeover and not in the start.
    ASSERT_EQ(read(pipes[0], &ready, 1), 1);
    // Up to 19,999 microseconds, so that each round may end at another point of the takeover.
    usleep(random() % 20000);
    kill(child, SIGKILL);
    // The child has to be gone before the parent opens the same folder.
    waitpid(child, nullptr, 0);
    close(pipes[0]);
    close(pipes[1]);

    Use(device);
    // The coins tell which save won; the rest of the progress and the house file must then come
    // from the same one.
    bool isTheirs = Coins() == 500;
    EXPECT_EQ(Progress(), isTheirs ? theirs : ours);
    EXPECT_EQ(house(), isTheirs ? "sofa" : "lamp");
  }
}

TEST_F(CloudSave, KeepsAccountsApart) {
  SetCoins(500);
  Download();
  Upload();
  Told();
  // The answer for Ann comes when Bob is there.
  manager->saveChecked = false;
  // Asked but not answered yet: the sign-out comes first and the answer after it. That late answer
  // must tell nothing and set no user.
  manager->DownloadDataFromCloud();
  FirebaseManager::AuthOnSignOut().Invoke();
  cloud.Answer();
  EXPECT_THAT(Told(), ElementsAre());
  EXPECT_FALSE(manager->currentUser);
  EXPECT_FALSE(manager->canUpload);
  EXPECT_EQ(manager->Data()->saveManagerData, "");

  // An empty cloud under another id stands for Bob's account; the record he uploads must bear his
  // id and not Ann's.
  cloud.stored.clear();
  cloud.uid = "bob";
  Download();
  Upload();
  auto stored = CloudDictionary::FromJson(cloud.stored);
  EXPECT_EQ(engine::json::FromFields<online::CloudSave>(*stored.Find("CloudData"))->cloudID, "bob");
}

}  // namespace
}  // namespace online
