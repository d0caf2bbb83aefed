#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/platform/DeviceServices.h"

// Stand-ins for the device's services. What the game did is in their public fields, and so are the
// answers that they give.
namespace engine {

class Preferences;

class LocalUrlOpener : public UrlOpener {
 public:
  std::vector<std::string> opened;
  bool useBrowser = false;

 private:
  bool Launch(const std::string& url) override;
};

class LocalClipboard : public Clipboard {
 public:
  std::string text;
  bool useDesktop = false;  // share the desktop's clipboard; needs a window

  std::string Text() const override;
  void SetText(std::string_view value) override;
};

class LocalDeviceInfo : public DeviceInfo {
 public:
  DeviceFacts facts;
  bool autoRotates = true;

  // Describes this machine; the id is made at the first run and kept in the preferences.
  explicit LocalDeviceInfo(Preferences& preferences);

  DeviceFacts Facts() const override { return facts; }
  void SetOrientation(ScreenOrientation orientation) override {
    autoRotates = orientation == ScreenOrientation::AutoRotation;
    if (!autoRotates) facts.orientation = orientation;
  }
};

class LocalAppControl : public AppControl {
 public:
  bool quitRequested = false;

  void Quit() override { quitRequested = true; }
};

class LocalNativeDialogs : public NativeDialogs {
 public:
  std::vector<NativeDialog> shown;
  bool answer = true;
  std::optional<DateTime> pick;  // none cancels the pickers

  void Show(NativeDialog dialog) override;
  void PickDate(DateTime start, std::function<void(std::optional<DateTime>)> picked) override;
  void PickTime(DateTime start, std::function<void(std::optional<DateTime>)> picked) override;
};

class LocalToasts : public Toasts {
 public:
  std::vector<std::string> shown;

  void Show(std::string_view text, bool isLong) override;
};

class LocalShareSheet : public ShareSheet {
 public:
  std::vector<SharedContent> shared;
  bool answer = true;

  void Open(SharedContent content, std::function<void(bool)> closed) override;
};

// Keeps them in a folder; numbers tell pictures of one name apart.
class LocalPhotoAlbum : public PhotoAlbum {
 public:
  std::string folder;

  explicit LocalPhotoAlbum(std::string folder) : folder(std::move(folder)) {}
  std::string Save(const std::string& name, std::string_view png) override;
};

class LocalInstalledApps : public InstalledApps {
 public:
  std::set<std::string, std::less<>> packages;

  bool IsInstalled(std::string_view package) const override { return packages.contains(package); }
};

class LocalNotificationCentre : public LocalNotifications {
 public:
  std::map<std::string, NotificationChannel> channels;
  std::map<int, LocalNotification> pending;
  std::vector<LocalNotification> delivered;
  int badge = 0;
  Permission permission = Permission::NotAsked;
  Permission answer = Permission::Granted;
  std::function<void(const LocalNotification&)> show;  // what a delivery looks like; may be empty

  // Delivers what is due.
  void Update(DateTime utcNow);

  void RegisterChannel(NotificationChannel channel) override;
  int Schedule(LocalNotification notification) override;
  void Cancel(int number) override { pending.erase(number); }
  void CancelAll() override { pending.clear(); }
  void DismissDelivered() override { delivered.clear(); }
  void SetBadge(int count) override { badge = count; }
  void RequestPermission() override;
  Permission PermissionState() const override { return permission; }

 private:
  int _lastNumber = 0;
};

DeviceServices MakeLocalDevice(Preferences& preferences, const std::string& dataFolder);

}  // namespace engine
