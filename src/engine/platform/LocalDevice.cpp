/*
 * Answers the device interfaces on a desktop and remembers what was asked of it. Dialogs, pickers
 * and the share sheet call back before they return, with an outcome set beforehand in `answer` or
 * `pick`. The browser and the desktop's clipboard are touched only when their flags are on.
 * Notifications need driving: `Schedule` files them under a number, and nothing is delivered until
 * `Update` is called with a time.
 */
#include "engine/platform/LocalDevice.h"

#include <SDL.h>
#include <unistd.h>

#include <filesystem>
#include <random>

#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"

namespace engine {

namespace {

constexpr const char* kDeviceIdKey = "DeviceId";

std::string MakeDeviceId() {
  constexpr char kHex[] = "0123456789abcdef";
  std::random_device random;
  std::string id;
  // 32 digits of 4 bits make 128 random bits. 16 divides the generator's range evenly, so no digit
  // is favoured.
  for (int i = 0; i < 32; i++) id += kHex[random() % 16];
  return id;
}

}  // namespace

bool LocalUrlOpener::Launch(const std::string& url) {
  opened.push_back(url);
  // The address is recorded even if the browser then fails. SDL gives 0 for success.
  return !useBrowser || SDL_OpenURL(url.c_str()) == 0;
}

std::string LocalClipboard::Text() const {
  if (!useDesktop) return text;
  // SDL allocates this text, so SDL has to free it.
  std::unique_ptr<char, decltype(&SDL_free)> shared(SDL_GetClipboardText(), SDL_free);
  return shared ? shared.get() : "";
}

void LocalClipboard::SetText(std::string_view value) {
  text = value;
  if (useDesktop) SDL_SetClipboardText(text.c_str());
}

LocalDeviceInfo::LocalDeviceInfo(Preferences& preferences) {
  facts.id = preferences.GetText(kDeviceIdKey);
  if (facts.id.empty()) {
    facts.id = MakeDeviceId();
    preferences.SetText(kDeviceIdKey, facts.id);
  }
  facts.model = "Desktop";
  char name[256] = {};
  // One byte is held back because a name that is cut off may come without its closing zero.
  if (gethostname(name, sizeof name - 1) == 0) facts.name = name;
  facts.operatingSystem = SDL_GetPlatform();
  facts.memoryMegabytes = SDL_GetSystemRAM();
}

void LocalNativeDialogs::Show(NativeDialog dialog) {
  Log::Info("Dialog: {}: {}", dialog.title, dialog.message);
  shown.push_back(dialog);
  // A dialog without a cancel text can only be confirmed: it reports true even when `answer` is
  // false.
  if (dialog.closed) dialog.closed(answer || dialog.cancel.empty());
}

void LocalNativeDialogs::PickDate(DateTime start,
                                  std::function<void(std::optional<DateTime>)> picked) {
  // Only the day is picked: a `pick` of 3 May 18:00 with a start at 09:30 gives 3 May 09:30.
  picked(pick ? std::optional(pick->Date() + start.TimeOfDay()) : std::nullopt);
}

void LocalNativeDialogs::PickTime(DateTime start,
                                  std::function<void(std::optional<DateTime>)> picked) {
  picked(pick ? std::optional(start.Date() + pick->TimeOfDay()) : std::nullopt);
}

void LocalToasts::Show(std::string_view text, bool isLong) {
  Log::Info("Toast: {}", text);
  shown.emplace_back(text);
}

void LocalShareSheet::Open(SharedContent content, std::function<void(bool)> closed) {
  Log::Info("Shared: {} {}", content.text, content.picturePath);
  shared.push_back(std::move(content));
  if (closed) closed(answer);
}

std::string LocalPhotoAlbum::Save(const std::string& name, std::string_view png) {
  // "Cat" becomes "Cat.png", then "Cat 2.png", then "Cat 3.png"; an existing picture is never
  // overwritten.
  for (int number = 1;; ++number) {
    std::string path =
        folder + "/" + name + (number > 1 ? " " + std::to_string(number) : "") + ".png";
    if (std::filesystem::exists(path)) continue;
    if (!WriteFile(path, png)) return "";
    Log::Info("Photo: {}", path);
    return path;
  }
}

void LocalNotificationCentre::Update(DateTime utcNow) {
  for (auto it = pending.begin(); it != pending.end();) {
    LocalNotification& next = it->second;
    if (next.deliveryUtc > utcNow) {
      ++it;
      continue;
    }
    if (permission != Permission::Denied) {
      Log::Info("Notification: {}: {}", next.title, next.body);
      delivered.push_back(next);
      if (show) show(next);
      badge = next.badge.value_or(badge);
    }
    if (next.repeatsDaily) {
      // However late the call, a daily notification is delivered once. Two days and an hour late
      // gives missed = 2, and the third day after the old time is the first one still ahead.
      int missed = (utcNow - next.deliveryUtc).Days();
      next.deliveryUtc = next.deliveryUtc.AddDays(missed + 1);
      ++it;
    } else {
      it = pending.erase(it);
    }
  }
}

void LocalNotificationCentre::RegisterChannel(NotificationChannel channel) {
  std::string id = channel.id;
  channels[id] = std::move(channel);
}

int LocalNotificationCentre::Schedule(LocalNotification notification) {
  // Numbers start at 1 and aren't used again after a cancel, so an old number can't hit a newer
  // notification.
  pending[++_lastNumber] = std::move(notification);
  return _lastNumber;
}

void LocalNotificationCentre::RequestPermission() {
  if (permission == Permission::NotAsked || permission == Permission::Pending) permission = answer;
}

DeviceServices MakeLocalDevice(Preferences& preferences, const std::string& dataFolder) {
  return {
      std::make_unique<LocalUrlOpener>(),
      std::make_unique<LocalClipboard>(),
      std::make_unique<LocalDeviceInfo>(preferences),
      std::make_unique<LocalAppControl>(),
      std::make_unique<LocalNativeDialogs>(),
      std::make_unique<LocalToasts>(),
      std::make_unique<LocalShareSheet>(),
      std::make_unique<LocalPhotoAlbum>(dataFolder + "/Photos"),
      std::make_unique<LocalInstalledApps>(),
      std::make_unique<LocalNotificationCentre>(),
  };
}

}  // namespace engine
