/*
 * Keeps a fixed table that ties each game's bundle ids to an enum value, and searches it by that
 * value or by the running game's product name. The table is a constant static, so pointers into it
 * stay valid. Both name functions rest on the enum names registered here, which must match the
 * product names once those are lowercased and stripped of blanks.
 */
#include "monetisation/support/InstalledApps.h"

#include <algorithm>

#include "engine/core/Type.h"
#include "engine/platform/Utf8.h"
#include "framework/save/KeysFile.h"

namespace monetisation {

using App = InstalledAppEnum;
ENGINE_ENUM(App, burrowell, mossygarden, gullbay, bunandbutter);

const std::vector<InstalledAppData>& InstalledApps::AppsData() {
  static const std::vector<InstalledAppData> kDefinitions = {
      {"com.quillby.burrowell", "com.quillby.burrowell", App::burrowell},
      {"com.quillby.mossygarden", "com.quillby.mossygarden", App::mossygarden},
      {"com.quillby.gullbay", "com.quillby.gullbay", App::gullbay},
      {"com.quillby.bunandbutter", "com.quillby.bunandbutter", App::bunandbutter},
  };
  return kDefinitions;
}

const InstalledAppData* InstalledApps::GetAppData(App app) {
  auto found = std::ranges::find(AppsData(), app, &InstalledAppData::appEnumName);
  return found == AppsData().end() ? nullptr : &*found;
}

// Returns the enum's name, not one of the two bundle ids.
std::string InstalledApps::GetAppBundle(App app) {
  return GetAppData(app) ? engine::EnumName(app) : "";
}

// A project called "Mossy Garden" becomes "mossygarden" and finds that entry.
const InstalledAppData* InstalledApps::GetCurrentAppData() {
  std::string product =
      engine::ReplaceAll(engine::ToLower(DazozEvuvazade::KeysFile::ProjectName), " ", "");
  auto found = std::ranges::find(AppsData(), product, [](const InstalledAppData& app) {
    return engine::ToLower(engine::EnumName(app.appEnumName));
  });
  return found == AppsData().end() ? nullptr : &*found;
}

}  // namespace monetisation
