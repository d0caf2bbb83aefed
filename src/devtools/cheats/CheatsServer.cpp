/*
 * Carries the cheats' exchange with their web server: registering and verifying a device, and
 * sending or fetching snapshots and recorded macros. Requests go through Post or Fetch, which put
 * the domain before the route and leave the reply to a callback. That callback turns the body into
 * one of the described structs with Read, then reports by toast, dialog, log, event or the
 * caller's own callbacks. Snapshot results go out through the shared Events, while macro and
 * verification results go to the callbacks given with the call. A reply counts as good only if its
 * body could be read and its success member says so.
 */
#include "devtools/cheats/CheatsServer.h"

#include "devtools/cheats/CheatsManager.h"
#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/save/KeysFile.h"
#include "online/FirebaseManager.h"
#include "online/http/HttpRequestCore.h"
#include "services/MakersServices.h"

namespace devtools {

namespace Log = engine::Log;
using engine::HttpReply;
using online::FirebaseManager;
using online::HttpRequestCore;
using Fields = HttpRequestCore::Fields;

ENGINE_TYPE(Response) {
  ENGINE_FIELDS(success, code, message, insertId);
}
ENGINE_TYPE(TesterDevice) {
  ENGINE_FIELDS(email, description, OS, resH, resW, framerate);
}
ENGINE_TYPE(Snapshot) {
  ENGINE_FIELDS(idSnapshot, name, description, device, version, creationTime, json);
}
ENGINE_TYPE(SnapshotData) {
  type.Base<Response>();
  ENGINE_FIELDS(bundle);
}
ENGINE_TYPE(Macro) {
  ENGINE_FIELDS(idMacro, name, description, device, version, creationTime, macro);
}
// Not based on Response, because message holds a whole Macro here where Response has a text.
ENGINE_TYPE(MacroData) {
  ENGINE_FIELDS(success, code, message, insertId);
}
using CheatJson = CheatResponse::jsonMSG;
ENGINE_TYPE(CheatJson) {
  ENGINE_FIELDS(json);
}
ENGINE_TYPE(CheatResponse) {
  type.Base<Response>();
  ENGINE_FIELDS(bundle);
}

namespace {

// The two events with an int carry the insertId from the server's reply.
struct Events {
  engine::Event<int> uploaded, updated;
  engine::Event<> notUploaded, notUpdated, downloaded, notDownloaded;
};
// The event accessors of CheatsManager return references into this one object, so listeners and
// the reply callbacks meet here.
Events& Current() {
  return engine::State<Events>();
}

engine::DeviceServices& Device() {
  return engine::Platform::Current().device;
}
std::string DeviceId() {
  return Device().info->Facts().id;
}
// Each request below sends this as "bundleName".
std::string Bundle() {
  return DazozEvuvazade::KeysFile::ApplicationId;
}
// Read from the same asset that SnapShotDB::AddSnapshot uses; a missing asset gives an empty text,
// not an error.
std::string Version() {
  return engine::Assets::LoadText("GameVersion").value_or("");
}

// Turns the reply's body into a T. None comes back in two cases: FromFields finds no value, and
// reply.error is logged, or it throws, and the error is logged with the start of the body. The
// exception ends here, so callers only have to test the optional.
template <class T>
std::optional<T> Read(const HttpReply& reply) {
  constexpr size_t kLogged = 500;
  // Serves the log alone; the parser below gets the whole body, however long.
  std::string body = reply.body.substr(0, kLogged);
  try {
    auto response = engine::json::FromFields<T>(reply.body);
    if (!response) Log::Info("The cheats' server gave no answer: {}", reply.error);
    return response;
  } catch (const engine::json::Error& e) {
    Log::Error("{}", e.what());
    Log::Error("{}", body);
    return std::nullopt;
  }
}

void Tell(const std::string& text) {
  Device().toasts->Show(text);
  Log::Info(text);
}

// Calling an empty std::function throws, so this test is what lets callers leave a callback out.
void Notify(const CheatsManager::Callback& callback) {
  if (callback) callback();
}

// `lost` is called when there is nothing to send with.
void Post(const std::string& route, const Fields& fields, HttpRequestCore::Action answered,
          const CheatsManager::Callback& lost = {}) {
  // Without an instance `lost` runs at once, before Post returns, and `answered` is dropped
  // without being called.
  HttpRequestCore* web = HttpRequestCore::Instance();
  if (!web) return Notify(lost);
  web->HTTPPOST(CheatsManager::Domain() + route, fields, std::move(answered));
}
// Works as Post does, but sends the fields as a query, and `lost` has no default.
void Fetch(const std::string& route, const Fields& query, HttpRequestCore::Action answered,
           const CheatsManager::Callback& lost) {
  HttpRequestCore* web = HttpRequestCore::Instance();
  if (!web) return Notify(lost);
  web->HTTPGET(CheatsManager::Domain() + route, query, std::move(answered));
}

}  // namespace

// Looked up anew for each request. The routes put after it begin with a slash.
std::string CheatsManager::Domain() {
  return engine::State<services::MakersServices>().cheatsUrl;
}

// --- The device ----------------------------------------------------------------------------------

void CheatsManager::SubscribeMe(const std::string& username, bool disableTokenCheck) {
  std::string token = FirebaseManager::tokenCM();
  // Without messaging the tester is only told, and the registration below still goes out. With
  // messaging but no token it stops and asks. disableTokenCheck skips both tests.
  if (!disableTokenCheck && !FirebaseManager::MessagingInitialized()) {
    Device().toasts->Show(
        "Firebase messaging: not initialized (cheats over push notification not available for this "
        "device)");
  } else if (!disableTokenCheck && token.empty()) {
    Log::Info("Invalid Firebase cloud messaging token");
    Device().dialogs->Show(
        {.title = "Invalid Firebase Cloud Messaging Token",
         .message = "Tap 'Cancel' to request a new token or 'Continue' to no use the remote cheats "
                    "feature for this device",
         .accept = "Continue",
         .cancel = "Cancel",
         .closed = [username](bool goesOn) {
           // The second call passes true, so the same dialog can't come up again, and the device
           // is registered with whatever token there is by then.
           if (goesOn) return SubscribeMe(username, true);
           // Cancelling asks for a new token and ends there; this path doesn't register the
           // device.
           FirebaseManager::Instance()->GetCMToken(true);
         }});
    // The dialog is answered later, so nothing may be sent yet; its `closed` callback decides how
    // to go on.
    return;
  }
  engine::DeviceFacts facts = Device().info->Facts();
  std::string description = engine::Format("{0} ({1})", facts.model, facts.name);
  Log::Info("DUI: {}", facts.id);
  Log::Info("Device Description: {}", description);
  Post("/game/devices",
       {{"deviceUniqueIdentifier", facts.id},
        {"deviceDescription", description},
        {"OS", "Android"},
        {"mailAddress", username},
        {"tokenCM", token},
        {"bundleName", Bundle()},
        {"resH", engine::ToText(engine::Screen::Height())},
        {"resW", engine::ToText(engine::Screen::Width())},
        {"framerate", engine::ToText(engine::Screen::RefreshRate())}},
       [](const HttpReply& reply) {
         auto response = Read<Response>(reply);
         // With no readable response there is no message either, so the text falls back on
         // reply.error.
         if (!response || !response->success) {
           return Tell("SubscribeMe: Not subscribed (" +
                       (response ? response->message : reply.error) + ")");
         }
         Tell("SubscribeMe: " + response->message);
         // The topic and the stored mark come only after the server has accepted the device; a
         // refusal leaves both untouched.
         FirebaseManager::SubscribeNotification("TestCheats");
         engine::Platform::Current().preferences.SetInt("dUIToServer", 1);
       });
}

// For one call either OnSuccess or OnError runs, not both. OnError also serves when there is
// nothing to send with. Both are copied into the reply's callback, which may run long after this
// method has returned.
void CheatsManager::VerifyMe(const std::string& key, Callback OnSuccess, Callback OnError) {
  Post(
      "/game/verifyDevice",
      {{"deviceUniqueIdentifier", DeviceId()}, {"bundleName", Bundle()}, {"key", key}},
      [=](const HttpReply& reply) {
        auto response = Read<Response>(reply);
        bool isVerified = response && response->success;
        Tell(isVerified ? "Verified"
                        : "VerifyMeError: Not subscribed (" +
                              (response ? response->message : reply.error) + ")");
        Notify(isVerified ? OnSuccess : OnError);
      },
      OnError);
}

// --- Snapshots -----------------------------------------------------------------------------------

engine::Event<int>& CheatsManager::OnUploadSetSuccess() {
  return Current().uploaded;
}
// Raised on a refusal by the server, and also when the save's file is gone, the reply can't be
// read or there is nothing to send with.
engine::Event<>& CheatsManager::OnUploadSetFail() {
  return Current().notUploaded;
}
// Raised in place of OnUploadSetSuccess when the reply to an upload speaks of an update.
engine::Event<int>& CheatsManager::OnUpdateSetSuccess() {
  return Current().updated;
}
engine::Event<>& CheatsManager::OnUpdateSetFail() {
  return Current().notUpdated;
}
engine::Event<>& CheatsManager::OnDownloadSetSuccess() {
  return Current().downloaded;
}
engine::Event<>& CheatsManager::OnDownloadSetFail() {
  return Current().notDownloaded;
}

void CheatsManager::UploadSnapshot(const SnapShot& snapShot, std::optional<std::string> json) {
  // Only a snapshot without a server id is sent. The default is -1, and a downloaded one carries
  // the server's id, so it isn't sent back. No event is raised here.
  if (snapShot.idServer != -1) return;
  // A text given by the caller goes before the snapshot's own file, which is read only when none
  // is given.
  if (!json) json = snapShot.GetJSON();
  auto fail = [] { OnUploadSetFail().Invoke(); };
  if (!json) return fail();
  Post(
      "/game/snapshots",
      {{"json", *json},
       {"name", snapShot.name},
       {"description", snapShot.description},
       {"deviceUniqueIdentifier", DeviceId()},
       {"version", snapShot.version},
       {"bundleName", Bundle()},
       {"version", snapShot.version},
       {"creationTime", engine::ToText(snapShot.Timestamp())}},
      [fail](const HttpReply& reply) {
        auto response = Read<Response>(reply);
        if (!response) return fail();
        // Response has no member that tells an update from a new entry, so the word is looked for
        // in the raw body. Upper and lower case count.
        if (reply.body.find("Update") != std::string::npos) {
          if (!response->success) return OnUpdateSetFail().Invoke();
          return OnUpdateSetSuccess().Invoke(response->insertId);
        }
        if (!response->success) return fail();
        OnUploadSetSuccess().Invoke(response->insertId);
      },
      fail);
}

void CheatsManager::DownloadSnapshot(const std::string& idSnapshotServer) {
  Log::Info(idSnapshotServer);
  std::optional<int> id = engine::ParseInt(idSnapshotServer);
  // Ends without an event. WithKey among the framework cheats has already refused keys that are no
  // numbers.
  if (!id) return;
  auto fail = [] { OnDownloadSetFail().Invoke(); };
  // The id goes through an int and back, so the key "000123" asks for "/game/snapshots/123".
  Fetch(
      "/game/snapshots/" + engine::ToText(*id),
      {{"bundleName", Bundle()}, {"version", Version()}, {"dui", DeviceId()}},
      [fail](const HttpReply& reply) {
        auto response = Read<SnapshotData>(reply);
        // Stricter than the test for uploads: only 1 will do, not just any number other than 0.
        if (!response || response->success != 1) return fail();
        const Snapshot& sent = response->bundle;
        // Both the ticks and the file name are made from this date, so it is parsed before
        // anything is handed on. A date that can't be parsed makes the whole download fail.
        std::optional<engine::DateTime> moment = engine::ParseDate(sent.creationTime);
        if (!moment) return fail();
        // Being important, the record neither counts towards the limit nor is removed to make
        // room.
        ReciveSnapshot(sent.json, {.idServer = sent.idSnapshot,
                                   .branch = SnapShotDB::CurrentBranch(),
                                   .timestamp = moment->Ticks(),
                                   .file = SnapShot::FileName(*moment),
                                   .type = TypeSH::online,
                                   .author = sent.device.description,
                                   .name = sent.name,
                                   .description = sent.description,
                                   .important = true,
                                   .version = sent.version,
                                   .os = sent.device.OS});
        // The save's text is copied into the callback, because `sent` points into `response`,
        // which is gone by the time the tester answers.
        Device().dialogs->Show(
            {.title = "Snapshot download",
             .message = engine::Format("Snapshot {0} downloaded successfully", sent.idSnapshot),
             .accept = "Apply snapshot",
             .cancel = "Ok",
             .closed = [json = sent.json](bool applies) {
               if (applies) ApplySnap(json);
             }});
        // Raised as soon as the dialog is up, without waiting for the choice made in it.
        OnDownloadSetSuccess().Invoke();
      },
      fail);
}

// --- Recorded touches ----------------------------------------------------------------------------

void CheatsManager::UploadMacro(const std::string& name, const std::string& description,
                                const std::string& macro, engine::DateTime creationTime,
                                std::function<void(int)> OnSuccess, Callback OnError) {
  Post(
      "/game/macros",
      {{"macro", macro},
       {"name", name},
       {"description", description},
       {"deviceUniqueIdentifier", DeviceId()},
       {"bundleName", Bundle()},
       {"version", Version()},
       {"creationTime", engine::ToText(creationTime)}},
      [=](const HttpReply& reply) {
        auto response = Read<Response>(reply);
        if (!response || response->success != 1) {
          Log::Info("Error uploading macro: {}", response ? response->message : reply.error);
          return Notify(OnError);
        }
        // Tested by hand, since Notify only takes callbacks without arguments.
        if (OnSuccess) OnSuccess(response->insertId);
        Log::Info("Macro uploaded: {}", response->insertId);
      },
      OnError);
}

void CheatsManager::DownloadMacro(int idMacro, std::function<void(const Macro&)> OnSuccess,
                                  Callback OnError) {
  // The device's id goes as "deviceUniqueIdentifier" here, but as "dui" when a snapshot is
  // fetched.
  Fetch(
      "/game/macros/" + engine::ToText(idMacro),
      {{"bundleName", Bundle()}, {"version", Version()}, {"deviceUniqueIdentifier", DeviceId()}},
      [=](const HttpReply& reply) {
        auto response = Read<MacroData>(reply);
        if (!response || response->success != 1) {
          Log::Info("Error downloading macro {}", idMacro);
          return Notify(OnError);
        }
        // The macro is passed by reference out of the local response, so a receiver has to copy
        // what it wants to keep.
        if (OnSuccess) OnSuccess(response->message);
        Log::Info("Definitions: {} for {} version", response->message.name, Version());
      },
      OnError);
}

}  // namespace devtools
