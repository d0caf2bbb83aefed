#pragma once

#include <string>
#include <vector>

namespace monetisation {

// The makers' games. Each is called as its product name, in small letters without blanks.
enum class InstalledAppEnum { burrowell = 0, mossygarden = 10, gullbay = 20, bunandbutter = 30 };

struct InstalledAppData {
  InstalledAppData(std::string androidBundle, std::string iosBundle, InstalledAppEnum app)
      : iosBundleId(std::move(iosBundle)),
        androidBundleId(std::move(androidBundle)),
        appEnumName(app) {}

  const std::string& AndroidString() const { return androidBundleId; }
  const std::string& iOSString() const { return iosBundleId; }

  std::string iosBundleId, androidBundleId;
  InstalledAppEnum appEnumName;
};

// Their ids in the stores. Lookups give none for a game that isn't listed.
struct InstalledApps {
  static const std::vector<InstalledAppData>& AppsData();
  static const InstalledAppData* GetAppData(InstalledAppEnum app);
  // The game's name as above; empty for one that isn't listed.
  static std::string GetAppBundle(InstalledAppEnum app);
  // By its product name.
  static const InstalledAppData* GetCurrentAppData();
};

}  // namespace monetisation
