#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/DateTime.h"

// What the game asks of the device, one small interface each. LocalDevice.h has the stand-ins that
// serve on a desktop, offscreen and in tests.
namespace engine {

class UrlOpener {
 public:
  virtual ~UrlOpener() = default;
  // Only http, https, mailto and market; false when it was refused or failed.
  bool Open(const std::string& url);

 private:
  virtual bool Launch(const std::string& url) = 0;
};

class Clipboard {
 public:
  virtual ~Clipboard() = default;
  virtual std::string Text() const = 0;
  virtual void SetText(std::string_view text) = 0;
};

enum class NetworkReach { None, Mobile, Wifi };
enum class ScreenOrientation {
  Unknown,
  Portrait,
  PortraitUpsideDown,
  LandscapeLeft,
  LandscapeRight,
  AutoRotation  // only to be set: the screen follows the device again
};

struct DeviceFacts {
  std::string id;  // made once, then kept
  std::string model;
  std::string name;  // as its owner calls it
  std::string operatingSystem;
  float battery = -1;  // 0..1, or -1 when unknown
  int memoryMegabytes = 0;
  std::string locale = "en-US";            // language and region of the device
  std::string systemLanguage = "English";  // the language's English name
  NetworkReach network = NetworkReach::Wifi;
  ScreenOrientation orientation = ScreenOrientation::Portrait;
};

class DeviceInfo {
 public:
  virtual ~DeviceInfo() = default;
  virtual DeviceFacts Facts() const = 0;
  virtual void SetOrientation(ScreenOrientation orientation) = 0;
};

class AppControl {
 public:
  virtual ~AppControl() = default;
  // The program ends after the current frame.
  virtual void Quit() = 0;
};

struct NativeDialog {
  std::string title;
  std::string message;
  std::string accept;
  std::string cancel;                // "" for a dialog with one button
  std::function<void(bool)> closed;  // true for the accepting button; may be empty
};

// Answers come on the main thread, maybe before the call returns.
class NativeDialogs {
 public:
  virtual ~NativeDialogs() = default;
  virtual void Show(NativeDialog dialog) = 0;
  // None when the player cancels. The time of day comes with the date given.
  virtual void PickDate(DateTime start, std::function<void(std::optional<DateTime>)> picked) = 0;
  virtual void PickTime(DateTime start, std::function<void(std::optional<DateTime>)> picked) = 0;
};

class Toasts {
 public:
  virtual ~Toasts() = default;
  virtual void Show(std::string_view text, bool isLong = false) = 0;
};

struct SharedContent {
  std::string text;
  std::string picturePath;  // "" for none
};

class ShareSheet {
 public:
  virtual ~ShareSheet() = default;
  // `closed` tells whether the player shared; it may be empty.
  virtual void Open(SharedContent content, std::function<void(bool)> closed) = 0;
};

// The pictures that the player finds in the device's own album.
class PhotoAlbum {
 public:
  virtual ~PhotoAlbum() = default;
  // Takes a whole PNG file, on any thread. Gives where it lies, or "" when that failed.
  virtual std::string Save(const std::string& name, std::string_view png) = 0;
};

class InstalledApps {
 public:
  virtual ~InstalledApps() = default;
  virtual bool IsInstalled(std::string_view package) const = 0;
};

struct NotificationChannel {
  std::string id;
  std::string name;
  std::string description;
};

struct LocalNotification {
  std::string title;
  std::string body;
  DateTime deliveryUtc;
  std::string channel;
  std::optional<int> badge;
  std::string smallIcon;
  std::string largeIcon;
  bool reschedule = false;  // again after the device restarts
  bool repeatsDaily = false;
};

enum class Permission { NotAsked, Pending, Granted, Denied };

class LocalNotifications {
 public:
  virtual ~LocalNotifications() = default;
  // Replaces a channel with the same id.
  virtual void RegisterChannel(NotificationChannel channel) = 0;
  // Gives the number by which it can be cancelled.
  virtual int Schedule(LocalNotification notification) = 0;
  virtual void Cancel(int number) = 0;
  virtual void CancelAll() = 0;
  // Takes the delivered ones off the device's list.
  virtual void DismissDelivered() = 0;
  virtual void SetBadge(int count) = 0;
  virtual void RequestPermission() = 0;
  virtual Permission PermissionState() const = 0;
};

// All of them; each may be replaced, none is ever missing.
struct DeviceServices {
  std::unique_ptr<UrlOpener> urls;
  std::unique_ptr<Clipboard> clipboard;
  std::unique_ptr<DeviceInfo> info;
  std::unique_ptr<AppControl> app;
  std::unique_ptr<NativeDialogs> dialogs;
  std::unique_ptr<Toasts> toasts;
  std::unique_ptr<ShareSheet> share;
  std::unique_ptr<PhotoAlbum> photos;
  std::unique_ptr<InstalledApps> apps;
  std::unique_ptr<LocalNotifications> notifications;
};

}  // namespace engine
