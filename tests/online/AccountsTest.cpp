/*
 * Drives sign-in, account and cloud save requests against a local account service, and checks both
 * what the listeners hear and what state is left. A typical test starts the game, calls Listen,
 * makes a request, lets it settle and compares Told with an exact sequence. Told empties the list,
 * so each check covers only what came since the one before. StartAgain and Start take the same
 * device up again, while StartOn plays from another data folder that shares the same accounts and
 * saves.
 */
#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/core/Component.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "online/CloudUtils.h"
#include "online/OnlineGame.h"
#include "online/accounts/GraphqlServices.h"
#include "online/accounts/PlayGamesManager.h"
#include "server/MakersServer.h"
#include "services/AccountService.h"
#include "services/CloudStore.h"

namespace online {
namespace {

using services::Answers;
using services::SignInError;
using testing::ElementsAre;

class AccountsTest : public OnlineGame {
 protected:
  // Notes in their order what the screens are told.
  void Listen() {
    // The lambda keeps only the pointer to the name, which holds because the names are literals.
    // The event is taken by reference, so the listener lands on the real one.
    auto note = [this](engine::Event<>& event, const char* name) {
      event.Add(nullptr, [this, name] { told.emplace_back(name); });
    };
    note(FirebaseManager::AuthOnSignIn(), "signed in");
    note(FirebaseManager::AuthOnSignOut(), "signed out");
    note(Manager().OnLoginSuccess, "success");
    note(Manager().AuthOnSignInFailure, "failure");
    note(Manager().AuthOnSignInCancel, "cancel");
    note(Manager().AuthOnCreateFailure, "create failure");
    note(Manager().OnFailedMSG, "message");
    note(Manager().OnMailSent, "mail");
    note(Manager().OnMailSentError, "no mail");
    note(Manager().OnDeleteFailure, "not deleted");
  }
  // Hands over the list and leaves an empty one, so a later check cannot be met by an earlier
  // event.
  std::vector<std::string> Told() { return std::exchange(told, {}); }

  std::vector<std::string> told;
};

TEST_F(AccountsTest, AnAccountIsMadeKeptAndLeft) {
  Start();
  Listen();
  CreateAccount();
  // The order counts here: the request's own success is told before the general sign-in event.
  EXPECT_THAT(Told(), ElementsAre("success", "signed in"));
  EXPECT_EQ(UserName(), "Rosie");
  EXPECT_FALSE(GraphqlServices::AuthToken().empty());

  StartAgain();
  Start();
  // No sign-in happens after the restart, so the user and the token must come from what the first
  // run kept.
  EXPECT_EQ(UserName(), "Rosie");
  EXPECT_FALSE(GraphqlServices::AuthToken().empty());

  // The restart dropped the earlier listeners. If they were still there, the sign-out below would
  // be noted twice.
  Listen();
  CloudManager::Instance()->currentUser = User{.uid = "hers"};
  CloudManager::Instance()->canUpload = true;
  // The checks sit inside a listener because the moment matters: the user, the permission to
  // upload and the token have to be gone before anyone hears of the sign-out.
  FirebaseManager::AuthOnSignOut().Add(nullptr, [] {
    EXPECT_FALSE(CloudManager::Instance()->currentUser);
    EXPECT_FALSE(CloudManager::Instance()->canUpload);
    EXPECT_EQ(GraphqlServices::AuthToken(), "");
  });
  Manager().SignOut();
  EXPECT_THAT(Told(), ElementsAre("signed out"));
  // Asking for a token after the sign-out must bring back neither the user nor a token.
  Manager().GetToken();
  Settle();
  EXPECT_EQ(UserName(), "nobody");
  EXPECT_EQ(GraphqlServices::AuthToken(), "");

  // The leading space and the capitals still lead to the same account.
  SignIn(" ROSIE@burrowell.example");
  EXPECT_EQ(UserName(), "Rosie");
}

TEST_F(AccountsTest, SecretsStandNeitherInTheLogNorInAFile) {
  // The capture is made before Start, so that it also holds the lines written while the game
  // starts.
  engine::LogCapture log;
  Start();
  CreateAccount();
  Upload(Email(), "the save");
  std::string token = GraphqlServices::AuthToken();
  std::string pushToken = FirebaseManager::tokenCM();
  // An empty text is found in every string at position 0, so an empty token would fail the search
  // below without having been written anywhere.
  ASSERT_NE(token, "");
  ASSERT_NE(pushToken, "");
  // Preferences have to be on the disk before the folder is read, or the search would miss them.
  platform->preferences.Flush();

  std::string written;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path)) {
    // Directories turn up in the walk too; what cannot be read counts as empty.
    written += engine::ReadFile(file.path()).value_or("");
  }
  // The address is meant to be in the files. Finding it shows that the walk really read what the
  // game wrote, so that missing secrets mean something. The log is added only afterwards, so it
  // cannot supply the address.
  EXPECT_NE(written.find(kEmail), std::string::npos);
  for (const engine::LogLine& line : log.Lines()) written += line.text;
  for (const std::string& secret : {std::string(kPassword), token, pushToken}) {
    EXPECT_EQ(written.find(secret), std::string::npos) << secret;
  }
}

TEST_F(AccountsTest, WhatIsRefusedIsToldWithItsReason) {
  Start();
  CreateAccount();
  Manager().SignOut();
  Listen();
  std::vector<std::string> errors;
  FirebaseErrorHandler::OnDeleteError().Add(
      nullptr, [&](const std::string& name) { errors.push_back(name); });
  const char* kNobody = "nobody@burrowell.example";
  struct Case {
    const char *email, *password, *signIn, *create;
  };
  // Each row gives the reason told for signing in and then the one for creating. The address is
  // judged first and an empty password next. With "short" the unknown address stops the sign-in,
  // while creating complains of the password. "wrong" is no longer than "short", yet the address
  // that is taken is told first.
  for (const Case& c : std::vector<Case>{{"", "", "MissingEmail", "MissingEmail"},
                                         {"rosie", "", "InvalidEmail", "InvalidEmail"},
                                         {kNobody, "", "MissingPassword", "MissingPassword"},
                                         {kNobody, "short", "UserNotFound", "WeakPassword"},
                                         {kEmail, "wrong", "WrongPassword", "EmailAlreadyInUse"}}) {
    SignIn(c.email, c.password);
    EXPECT_THAT(Told(), ElementsAre("message", "failure"));
    Email().CreateUserWithEmailAndPasswordAsync(c.email, c.password, "Rosie", "");
    Settle();
    EXPECT_THAT(Told(), ElementsAre("message", "create failure"));
    // Both requests of the row have added their reason by now, sign-in first. The exchange empties
    // the list for the next row.
    EXPECT_THAT(std::exchange(errors, {}), ElementsAre(c.signIn, c.create)) << c.email;
  }
  EXPECT_EQ(UserName(), "nobody");
}

TEST_F(AccountsTest, EveryEndOfARequestIsTold) {
  Start();
  Listen();
  // A cancelled request is told as "cancel" alone, with neither a message nor a failure.
  Service().answers = Answers::Cancelled;
  SignIn();
  EXPECT_THAT(Told(), ElementsAre("cancel"));
  Service().answers = Answers::WithFailure;
  Manager().SignInAnonymously();
  Settle();
  EXPECT_THAT(Told(), ElementsAre("failure"));
  // A request that gets no answer tells nothing, and the next one must still work while it is
  // open.
  Service().answers = Answers::Never;
  SignIn();
  EXPECT_THAT(Told(), ElementsAre());
  Service().answers = Answers::Normally;
  SetNetwork(engine::NetworkReach::None);
  SignIn();
  EXPECT_THAT(Told(), ElementsAre("message", "failure"));

  SetNetwork(engine::NetworkReach::Wifi);
  CreateAccount();
  // Drops what creating the account told, so that the next check sees only the mails.
  Told();
  // Both requests are open at once and are answered in the order they were made: the known address
  // gives "mail", the unknown one "message" and "no mail".
  Manager().ChangePass(kEmail, "");
  Manager().ChangePass("nobody@burrowell.example", "");
  Settle();
  EXPECT_THAT(Told(), ElementsAre("mail", "message", "no mail"));
  EXPECT_THAT(Service().mailedTo, ElementsAre(kEmail));

  // Deleting the account has to take this entry out of the preferences along with it.
  platform->preferences.SetText("CloudDeviceId", "mine");
  Manager().DeleteAccount();
  Settle();
  EXPECT_THAT(Told(), ElementsAre("signed out"));
  EXPECT_FALSE(platform->preferences.Has("CloudDeviceId"));
  // The same address and password no longer open anything, so the account is gone from the service
  // and not just signed out on the device.
  SignIn();
  EXPECT_THAT(Told(), ElementsAre("message", "failure"));
}

TEST_F(AccountsTest, AMinorReachesNothing) {
  // The argument is the player's age. For a minor the failure is told before the message, the
  // other way round from a refused sign-in of an adult.
  Start(15);
  Listen();
  SignIn();
  EXPECT_THAT(Told(), ElementsAre("failure", "message"));
  CreateAccount();
  EXPECT_THAT(Told(), ElementsAre("create failure", "message"));
  Manager().SignInAnonymously();
  Google().SignInWithGoogle("", {});
  Manager().ChangePass(kEmail, "");
  Manager().DeleteAccount();
  Settle();
  // One pair for each of the four requests above, in the order they were made.
  EXPECT_THAT(Told(), ElementsAre("failure", "message", "failure", "message", "no mail", "message",
                                  "not deleted", "message"));
  EXPECT_EQ(Upload(Email(), "save"), "failed");
  EXPECT_EQ(Upload(Google(), "save"), "failed");
  Manager().GetCMToken(true);
  Settle();
  EXPECT_EQ(FirebaseManager::tokenCM(), "");
  EXPECT_FALSE(platform->files.Exists("cloud"));
}

TEST_F(AccountsTest, NoSaveGoesToAGuestWhoCantComeBackToIt) {
  Start();
  CreateAccount();
  // AuthClass is where saves go. It is set for an email account and null for a guest, so a guest's
  // save has nowhere to go.
  EXPECT_TRUE(CloudManager::Instance()->AuthClass());
  Manager().SignOut();
  Manager().SignInAnonymously();
  Settle();
  EXPECT_FALSE(CloudManager::Instance()->AuthClass());
}

TEST_F(AccountsTest, GuestsStayTheSameAndMayBecomeMore) {
  Start();
  Manager().SignInAnonymously();
  Settle();
  // A copy of the id, to compare after the user has changed.
  std::string guest = FirebaseManager::firebaseUser()->id;
  // Signing in as a guest while already one keeps the user instead of making a second.
  Manager().SignInAnonymously();
  Settle();
  EXPECT_EQ(FirebaseManager::firebaseUser()->id, guest);

  bool linked = false;
  // Linking adds the address to the guest's own account. That is why the later sign-in by email
  // ends at the guest's id and not at a new one.
  Email().LinkWithEmailAndPassword(kEmail, kPassword, "", [&] { linked = true; });
  Settle();
  EXPECT_TRUE(linked);
  EXPECT_TRUE(Manager().AuthProvidersManager().CheckIfProviderIsLogged(ProvidersID::Email));
  Manager().SignOut();
  SignIn();
  EXPECT_EQ(FirebaseManager::firebaseUser()->id, guest);

  bool unlinked = false;
  Manager().AuthProvidersManager().UnlinkAccountWithProviderId(ProvidersID::Email,
                                                               [&] { unlinked = true; });
  Settle();
  EXPECT_TRUE(unlinked);
  EXPECT_EQ(Manager().AuthProvidersManager().GetAllProviders(), 0);
}

// --- Saved games ---------------------------------------------------------------------------------

TEST_F(AccountsTest, TwoDevicesShareAnEmailAccountAndItsSave) {
  // The inner value is JSON kept as text within JSON, hence the escaped quotes. Once downloaded,
  // it appears unescaped in the user's avatar.
  const std::string kSave =
      R"({"keyValueList":[{"Key":"CloudAvatarData","Value":"{\"avatarDatas\":[]}"}]})";
  Start();
  CreateAccount();
  // With nothing stored the download counts as failed, but the service did answer, so currentUser
  // is set and the next line can read it.
  EXPECT_EQ(Download(Email()), "failed");  // nothing is stored yet
  EXPECT_EQ(CloudManager::Instance()->currentUser->uid, FirebaseManager::firebaseUser()->id);
  EXPECT_EQ(Upload(Email(), kSave), "saved");

  StartOn(folder.path + "/other");
  SignIn();
  EXPECT_EQ(Download(Email()), kSave);
  // The reference points into the manager's current user, so it is read before the next request
  // can replace that.
  const User& user = *CloudManager::Instance()->currentUser;
  EXPECT_EQ(user.avatar, R"({"avatarDatas":[]})");
  EXPECT_EQ(user.name, "Rosie");
  EXPECT_EQ(user.email, kEmail);

  std::string result;
  // No failure callback is given; a failure would leave the result empty and the check would show
  // it.
  Email().DeleteData([&] { result = "deleted"; }, {});
  Settle();
  EXPECT_EQ(result, "deleted");
  EXPECT_EQ(Download(Email()), "failed");
}

TEST_F(AccountsTest, NoAnswerReachesTheNextUser) {
  Start();
  CreateAccount("mole@burrowell.example");
  Upload(Email(), "the mole's");
  Manager().SignOut();
  CreateAccount();
  Upload(Email(), "rosie's");
  std::string result;
  // The request is still open when Rosie signs out. Her answer must end as a failure and leave
  // currentUser unset, or the next player would be shown her save.
  Email().DownloadData([&] { result = "taken"; }, [&] { result = "failed"; });
  Manager().SignOut();
  SignIn("mole@burrowell.example");
  EXPECT_EQ(result, "failed");
  EXPECT_FALSE(CloudManager::Instance()->currentUser);
  EXPECT_EQ(Download(Email()), "the mole's");
}

TEST_F(AccountsTest, WithoutTheServiceNothingIsSavedNorSaidToBe) {
  Start();
  CreateAccount();
  Upload(Email(), "old");
  SetNetwork(engine::NetworkReach::None);
  EXPECT_EQ(Upload(Email(), "new"), "failed");
  EXPECT_EQ(Download(Email()), "failed");
  SetNetwork(engine::NetworkReach::Wifi);
  // The network is there again but the service itself answers with a failure. Neither case may
  // touch the stored save, which the last download shows to be still "old".
  engine::State<services::AccountService>().answers = Answers::WithFailure;
  EXPECT_EQ(Upload(Email(), "new"), "failed");
  engine::State<services::AccountService>().answers = Answers::Normally;
  EXPECT_EQ(Download(Email()), "old");
}

TEST_F(AccountsTest, TheMakersServerIsAskedAtItsAddress) {
  using server::Trouble;
  server::MakersServer makers;
  // The client and the address are set before Start, so that the game's requests go to the server
  // made above from the first one on.
  platform->http = std::make_unique<engine::WebClient>();
  engine::State<services::AccountService>().url = makers.AccountUrl();
  Start();
  CreateAccount();
  // The network has a time of its own.
  auto wait = [&](auto ask) {
    std::string result;
    ask([&] { result = "done"; }, [&] { result = "failed"; });
    while (result.empty()) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return result;
  };
  // Adds the save to the call, so that uploads fit the two callbacks that wait hands out.
  auto upload = [&](const std::string& save) {
    return wait([&](auto done, auto failed) { Email().UploadData(save, done, failed); });
  };
  auto download = [&] {
    return wait([&](auto done, auto failed) { Email().DownloadData(done, failed); });
  };
  std::string id = FirebaseManager::firebaseUser()->id;
  EXPECT_EQ(download(), "failed");
  EXPECT_EQ(upload("old"), "done");
  EXPECT_EQ(makers.FindUser(id)->raw, "old");
  // Whether the server refuses, breaks off, or sends damaged or no content, both requests fail and
  // the server still holds "old".
  for (Trouble::Kind kind : {Trouble::Kind::Status, Trouble::Kind::Cut, Trouble::Kind::BrokenJson,
                             Trouble::Kind::EmptyBody}) {
    makers.Fail("/account", {.kind = kind});
    EXPECT_EQ(upload("new"), "failed");
    EXPECT_EQ(download(), "failed");
    makers.Heal();
    EXPECT_EQ(makers.FindUser(id)->raw, "old");
  }
  // A token that ended is renewed.
  makers.Fail("/account", {.kind = Trouble::Kind::Status, .status = 401, .times = 1});
  // Only the first request meets the 401. The repeated one goes through, so the caller sees
  // nothing but success.
  EXPECT_EQ(download(), "done");
  EXPECT_EQ(CloudManager::Instance()->currentUser->raw, "old");
}

TEST_F(AccountsTest, ARecordThatCannotBeReadIsNotAnEmptyOne) {
  Start();
  CreateAccount();
  std::string raw;
  // A cast to a reference throws when the client is of another kind, so the test cannot go on
  // without its script. The text is captured by reference, so each round of the loop changes the
  // reply.
  dynamic_cast<engine::ScriptedHttpClient&>(*platform->http).answer =
      [&raw](const engine::HttpRequest&) {
        // With the first text the body reads {"data":{"me":{"uid":"a","raw":null}}}.
        return engine::HttpReply{.result = engine::HttpResult::Success,
                                 .status = 200,
                                 .body = R"({"data":{"me":{"uid":"a")" + raw + "}}}"};
      };
  engine::State<services::AccountService>().url = "http://accounts.example";
  // Null and an empty text say that nothing is stored. An object, a number or a missing field say
  // nothing that can be relied on, so no user is set. Every download fails, and only currentUser
  // tells the two kinds apart.
  for (auto [text, isEmpty] : {std::pair<const char*, bool>{R"(,"raw":null)", true},
                               {R"(,"raw":"")", true},
                               {R"(,"raw":{"keyValueList":[]})", false},
                               {R"(,"raw":7)", false},
                               {"", false}}) {
    raw = text;
    // Cleared in each round, so that a user set by an earlier reply cannot pass for this one's.
    CloudManager::Instance()->currentUser.reset();
    EXPECT_EQ(Download(Email()), "failed") << text;
    EXPECT_EQ(CloudManager::Instance()->currentUser.has_value(), isEmpty) << text;
  }
}

TEST_F(AccountsTest, TheGamesServiceSignsInOnceAndKeepsTheSave) {
  Start();
  Google().SignInWithGoogle("", {});
  Settle();
  ASSERT_EQ(UserName(), "Player");
  EXPECT_EQ(Manager().AuthProvidersManager().GetAllProviders(), 2);
  EXPECT_EQ(platform->preferences.GetText("AuthProvider"), "google.com");
  EXPECT_EQ(Download(Google()), "failed");
  EXPECT_EQ(CloudManager::Instance()->currentUser->name, "Player");
  EXPECT_EQ(Upload(Google(), "the save"), "saved");

  // Offline at the start, and signed in to the games service as soon as it matters.
  StartAgain();
  // The network goes between StartAgain and Start, so the start itself happens offline.
  SetNetwork(engine::NetworkReach::None);
  Start();
  EXPECT_FALSE(PlayGamesManager::IsAuthenticated());
  SetNetwork(engine::NetworkReach::Wifi);
  // Nobody signs in here by hand: the download itself makes up for the sign-in that the start
  // missed.
  EXPECT_EQ(Download(Google()), "the save");

  StartOn(folder.path + "/other");
  Google().SignInWithGoogle("", {});
  Settle();
  EXPECT_EQ(Download(Google()), "the save");
  bool deleted = false;
  Google().DeleteData([&] { deleted = true; }, {});
  Settle();
  EXPECT_TRUE(deleted);
  EXPECT_EQ(Download(Google()), "failed");

  Manager().SignOut();
  EXPECT_FALSE(PlayGamesManager::IsAuthenticated());
  // The dialog is now answered with no, so the sign-in must leave nobody signed in.
  dynamic_cast<engine::LocalNativeDialogs&>(*platform->device.dialogs).answer = false;
  Google().SignInWithGoogle("", {});
  Settle();
  EXPECT_EQ(UserName(), "nobody");
}

TEST_F(AccountsTest, ChangesOfTheCloudAreWholeAndNeverMixed) {
  std::string cloud = folder.path + "/shared";
  {
    // The block closes the store before the next one opens the same folder.
    services::CloudStore store(cloud);
    store.Run("INSERT INTO nodes VALUES('a', '1')");
    store.Commit();
  }
  {
    // This store ends with the statement and without a Commit, so its change is dropped and the
    // value stays 1.
    services::CloudStore(cloud).Run("UPDATE nodes SET value = '2'");
  }
  EXPECT_THAT(services::CloudStore(cloud).Run("SELECT value FROM nodes"),
              ElementsAre(ElementsAre("1")));

  // Others wait for their turn.
  auto count = [&] {
    for (int i = 0; i < 20; ++i) {
      services::CloudStore store(cloud);
      // Reading, adding and writing belong to one transaction. From 1, two threads of 20 rounds
      // each reach 1 + 20 + 20 = 41; if one could read between the other's read and write,
      // additions would be lost and the sum would fall short.
      int value = std::stoi(store.Run("SELECT value FROM nodes")[0][0]);
      store.Run("UPDATE nodes SET value = ?", {std::to_string(value + 1)});
      store.Commit();
    }
  };
  std::thread other(count);
  count();
  other.join();
  EXPECT_THAT(services::CloudStore(cloud).Run("SELECT value FROM nodes"),
              ElementsAre(ElementsAre("41")));
}

// --- Helpers -------------------------------------------------------------------------------------

TEST(CloudUtilsTest, KnowsAddresses) {
  // A host without a dot is allowed, and so are letters beyond ASCII.
  for (const char* good :
       {"a@b", "rosie.mole@inn.example", "o'hara+1@b-c.de", "ñandú@inn.example"}) {
    EXPECT_TRUE(CloudUtils::IsValidEmail(good)) << good;
  }
  // Dots may not lead, end or double, a host may not begin with a hyphen, and spaces are not
  // trimmed here.
  for (const char* bad : {"", "@", "a@", "@b", " a@b", "a@b ", "a b@c", "a..b@c", ".a@b", "a@b.",
                          "a@-b", "a@b@c", "Rosie <a@b>"}) {
    EXPECT_FALSE(CloudUtils::IsValidEmail(bad)) << bad;
  }
}

TEST(CloudUtilsTest, MakesNonces) {
  EXPECT_THROW(CloudUtils::GenerateRandomString(0), std::invalid_argument);
  // With 400 characters, one from outside the set is likely to show. The set has no capital W.
  std::string nonce = CloudUtils::GenerateRandomString(400);
  EXPECT_EQ(nonce.size(), 400u);
  EXPECT_EQ(
      nonce.find_first_not_of("0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._"),
      std::string::npos);
  // The well-known SHA-256 of "abc", in lower-case hex.
  EXPECT_EQ(CloudUtils::GenerateSHA256NonceFromRawNonce("abc"),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

}  // namespace
}  // namespace online
