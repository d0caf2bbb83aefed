/*
 * Picks, downloads and shows promotions for the makers' other games, one ready per image size.
 * Enabling the component settles the age group, which leads to a stored or freshly requested
 * config. Activating that config clears unused pictures and starts a routine per size that draws
 * an app, makes sure its picture is on disk and enters it in _nextAdSetup. The Show methods take
 * such an entry, hand it to an on-screen item and start preparing the next. Config, its time
 * stamp, the age group and the time of the last impression live in the preferences, so they carry
 * over a restart.
 */
#include "monetisation/cross_promo/CrossPromoManager.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Canvas.h"
#include "monetisation/cross_promo/CrossPromoItem.h"
#include "services/CCPA.h"
#include "services/MakersServices.h"

namespace monetisation {

using services::CCPA;
namespace Log = engine::Log;
using engine::SceneObject;
using AgeGroup = CrossPromoManager::AgeGroup;
using AdDirection = CrossPromoManager::AdDirection;

// EnumName turns these names into the stored age group and, in lower case, into the query's
// ageCategory ("kid" or "adult"). Renaming one changes the request and makes UpdateAgeGroup drop
// the stored config.
ENGINE_ENUM(AgeGroup, Unknown, Kid, Adult);
ENGINE_ENUM(AdDirection, None, Top, Pop);

ENGINE_TYPE(CrossPromoManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(configCacheTime, bannerPositionTransform, iconPositionTransform,
                largeBannerTemplate, popupTemplate, rectangleTemplate, fullscreenTemplateLandscape,
                fullscreenTemplatePortrait, iconTemplate, _canvasScaler);
}

namespace {

// The config text and its time stamp are written together and deleted together; the text belongs
// to the age group stored under the third key.
constexpr const char* kJsonKey = "CrossPromoManager.configData";
constexpr const char* kTimeKey = "CrossPromoManager.configTimeStamp";
constexpr const char* kAgeGroupKey = "CrossPromoManager.configAgeGroup";
// In bytes: 1,048,576 for a config and, below, 8,388,608 for a picture. An answer of exactly that
// size still passes.
constexpr size_t kLargestConfig = 1 << 20;
constexpr size_t kLargestPicture = 8 << 20;
constexpr size_t kLongestName = 128;

// These sizes are prepared as soon as a config is activated. One left out here would get its first
// preparation only from a ShowItem call that found nothing ready.
constexpr CrossPromoMedia::ImageSize kSizes[] = {CrossPromoMedia::ImageSize::InterstitialLandscape,
                                                 CrossPromoMedia::ImageSize::InterstitialPortrait,
                                                 CrossPromoMedia::ImageSize::Rectangle,
                                                 CrossPromoMedia::ImageSize::LargeBanner,
                                                 CrossPromoMedia::ImageSize::InlineRectangle,
                                                 CrossPromoMedia::ImageSize::Banner,
                                                 CrossPromoMedia::ImageSize::Icon};

struct Live {
  engine::Ref<CrossPromoManager> manager;
};

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}
int64_t Now() {
  return engine::Platform::Current().clock->UtcNow().UnixSeconds();
}

// None when it was never stored or can't be read.
std::optional<int64_t> StoredTime(const char* key) {
  auto seconds = engine::ParseInt64(Stored().GetText(key));
  return seconds && *seconds >= 0 ? seconds : std::nullopt;
}

// A parse error becomes an empty result, so callers treat unreadable text like text that was never
// there.
std::optional<CrossPromoData> ReadConfig(const std::string& text) {
  try {
    return engine::json::FromFields<CrossPromoData>(text);
  } catch (const engine::json::Error& error) {
    Log::Warning("[CrossPromo] {}", error.what());
    return std::nullopt;
  }
}

// One folder or file of its own, nothing that leads elsewhere.
bool IsPlainName(const std::string& name) {
  // Refusing a leading dot rules out "." and "..", and refusing separators and colons keeps the
  // name to a single path part. A name of 128 bytes passes, one of 129 doesn't.
  return !name.empty() && name.size() <= kLongestName && name.front() != '.' &&
         std::ranges::none_of(name, [](char c) {
           // Where char is signed, the bytes of non-ASCII UTF-8 letters are negative and would
           // count as control characters without the cast.
           return static_cast<unsigned char>(c) < ' ' || c == '/' || c == '\\' || c == ':';
         });
}

// A square screen counts as portrait.
bool IsPortrait() {
  return engine::Screen::Height() >= engine::Screen::Width();
}

}  // namespace

CrossPromoManager* CrossPromoManager::Instance() {
  return engine::State<Live>().manager;
}

void CrossPromoManager::OnCreate() {
  engine::Ref<CrossPromoManager>& live = engine::State<Live>().manager;
  // A second manager, such as one from a scene loaded again, gives way before it changes anything,
  // so the first keeps its config and ready promotions.
  if (live) {
    engine::Destroy(this);
    return;
  }
  live = this;
  engine::GameRun::Current().scenes.Persist(Owner());
  if (!_canvasScaler) _canvasScaler = Get<engine::Canvas>();
  if (_canvasScaler) {
    _canvasScaler->match = engine::Screen::Width() < engine::Screen::Height() ? 0 : 1;
  }
}

void CrossPromoManager::OnEnable() {
  // The first test keeps a manager that OnCreate turned away from loading. The second makes this
  // happen once, since UpdateAgeGroup leaves the group Kid or Adult; enabling again later doesn't
  // load again.
  if (Instance() == this && _ageGroup == AgeGroup::Unknown) UpdateAgeGroup();
}

// --- What to show --------------------------------------------------------------------------------

void CrossPromoManager::UpdateAgeGroup() {
  _ageGroup = CCPA::isMinor() ? AgeGroup::Kid : AgeGroup::Adult;
  std::string group = engine::EnumName(_ageGroup);
  Log::Info("[CrossPromo] defined age group: {}", group);
  // The current group is the fallback, so a first launch sees no change. With "Adult" stored and a
  // minor now playing, the config chosen for adults is deleted and LoadConfigIfNecessary has to
  // request a new one.
  std::string before = Stored().GetText(kAgeGroupKey, group);
  if (before != group) {
    Log::Info("[CrossPromo] Age group has changed from '{}' to '{}', resetting config cache",
              before, group);
    Stored().Delete(kJsonKey);
    Stored().Delete(kTimeKey);
  }
  Stored().SetText(kAgeGroupKey, group);
  Stored().Flush();
  LoadConfigIfNecessary();
}

void CrossPromoManager::LoadConfigIfNecessary() {
  auto stamp = StoredTime(kTimeKey);
  // Text without a readable time stamp is ignored, as its age can't be told.
  auto config = stamp ? ReadConfig(Stored().GetText(kJsonKey)) : std::nullopt;
  if (!config) {
    Log::Info("[CrossPromo] Config is empty, requesting new");
    StartRoutine(LoadConfig());
    return;
  }
  int64_t age = Now() - *stamp;
  // With the default of 3600, a config 3599 seconds old is used and one 3600 seconds old is
  // requested anew. The old one isn't activated meanwhile, so if the request fails there is
  // nothing to show.
  if (age >= configCacheTime) {
    Log::Info("Config is: {} seconds old, requesting new", age);
    StartRoutine(LoadConfig());
    return;
  }
  Log::Info("[CrossPromo] Using existent config file from {} as its only {} seconds old", *stamp,
            age);
  ActivateConfig(*config);
}

engine::Routine CrossPromoManager::LoadConfig() {
  auto* ids = engine::Assets::Load<CrossPromoID>("CrossPromo/CrossPromoID");
  if (!ids) {
    Log::Error(
        "CrossPromoID not found in Resources/CrossPromo. Please create one using the "
        "Tovrane/CrossPromo/Create Cross Promo ID menu");
  }
  if (!ids || ids->googleId.empty()) {
    Log::Error("[CrossPromo] Store id isn't set. Cross Promo will not work.");
    co_return;
  }
  std::string query = "query { application(googleId: \"" + ids->googleId + "\", ageCategory: \"" +
                      engine::ToLower(engine::EnumName(_ageGroup)) +
                      "\") { id name googleId spacingLength crossSale { id name googleId media { "
                      "filename imageSize enabled } weight clickUrl impressionUrl} }, cdnUrl } ";
  // The GraphQL query travels as a JSON string inside the body, so its own quotes have to be
  // escaped. The closing brace is added when the request is made.
  std::string body = "{\"query\": ";
  engine::json::AppendText(body, query);
  auto request = engine::HttpRequest::PostJson(
      engine::State<services::MakersServices>().CrossPromotionUrl(), body + "}");
  request.headers = {{"Content-Type", "application/json; charset=UTF-8"}};
  engine::HttpReply reply;
  // The reply lives in this routine's frame, which outlasts the wait, and is read only after the
  // fetch is done.
  co_await services::Fetch(std::move(request), &reply);
  TakeReply(reply);
}

void CrossPromoManager::TakeReply(const engine::HttpReply& reply) {
  if (reply.result != engine::HttpResult::Success) {
    Log::Error("[CrossPromo] API Error: " + reply.error);
    return;
  }
  if (reply.body.size() > kLargestConfig) {
    Log::Error("[CrossPromo] API Error: the answer is too large");
    return;
  }
  Log::Info("[CrossPromo] Config json from API: " + reply.body);
  // Read before it is stored, so an unreadable answer never replaces the config that is kept. On
  // each early return here both the stored config and the active one stay as they were.
  auto config = ReadConfig(reply.body);
  if (!config) return;
  Stored().SetText(kJsonKey, reply.body);
  Stored().SetText(kTimeKey, engine::ToText(Now()));
  Stored().Flush();
  ActivateConfig(*config);
}

void CrossPromoManager::ActivateConfig(const CrossPromoData& configData) {
  const auto& application = configData.data.application;
  // Guards the rule that a set _appConfig also has a crossSale list. The cleanup, ChooseAppForAd
  // and the log below dereference the list without asking.
  if (!application || !application->crossSale) {
    Log::Warning("[CrossPromo] The config names no application");
    return;
  }
  _appConfig = application;
  _cdnUrl = configData.data.cdnUrl;
  Log::Info("[CrossPromo] Activating config with {} cross apps", _appConfig->crossSale->size());
  // Works from _appConfig, so it has to come after the assignment above. The routines started next
  // then find just the pictures this config still uses.
  CleanupCrossPromoStorage();
  for (ImageSize size : kSizes) StartRoutine(PrepareNextAd(size));
}

// --- Pictures ------------------------------------------------------------------------------------

std::string CrossPromoManager::MediaPath(const std::string& app, const std::string& file) {
  // For example, "42" and "a.png" give "crosspromo/42/a.png", while "42" and "../a.png" give an
  // empty path.
  if (!IsPlainName(app) || !IsPlainName(file)) return {};
  return std::string(ContentDirectory) + "/" + app + "/" + file;
}

void CrossPromoManager::CleanupCrossPromoStorage() {
  engine::DataFolder& files = engine::Platform::Current().files;
  // Each folder is named after an app's id. If app "42" lists only a.png, then b.png in folder
  // "42" is deleted and the folder stays. For an app no longer promoted `used` remains empty, so
  // its files go first and then the folder itself.
  for (const auto& folder : files.List(ContentDirectory)) {
    if (!folder.isFolder) continue;
    std::string path = std::string(ContentDirectory) + "/" + folder.name;
    bool isPromoted = false;
    std::vector<std::string> used;
    for (const App& app : *_appConfig->crossSale) {
      if (app.id != folder.name) continue;
      isPromoted = true;
      for (const CrossPromoMedia& media : app.media) used.push_back(media.filename);
    }
    for (const auto& file : files.List(path)) {
      if (std::ranges::find(used, file.name) != used.end()) continue;
      Log::Info("[CrossPromo] removing unused media: {}/{}/{}", files.Path(), path, file.name);
      files.Delete(path + "/" + file.name);
    }
    if (!isPromoted) files.Delete(path);
  }
}

bool CrossPromoManager::CheckGooglePackageForInstall(const std::string& package) const {
  try {
    // A failed test counts as not installed, so the app can still be promoted.
    return engine::Platform::Current().device.apps->IsInstalled(package);
  } catch (const std::exception& error) {
    Log::Warning("[CrossPromo] can't test if {} app installed. Reason: {}", package, error.what());
    return false;
  }
}

// Draws an app at random in proportion to its weight, leaving out installed ones and those without
// media of this size. The result points into _appConfig and is valid only until that is replaced;
// it is null when no app qualifies.
const CrossPromoManager::App* CrossPromoManager::ChooseAppForAd(ImageSize size) const {
  if (!_appConfig) {
    Log::Info("[CrossPromo] can't find any application to promote, app config isn't set");
    return nullptr;
  }
  if (_appConfig->crossSale->empty()) {
    Log::Info("[CrossPromo] can't find any application to promote, crossSale list is empty");
    return nullptr;
  }
  std::string code = CrossPromoMedia::ImageSizeString(size);
  std::vector<std::pair<const App*, uint64_t>> pool;  // with the sum of the weights so far
  uint64_t sum = 0;
  for (const App& app : *_appConfig->crossSale) {
    if (CheckGooglePackageForInstall(app.googleId)) {
      Log::Info("[CrossPromo] app {} won't be advertised as already installed", app.id);
    } else if (app.weight > 0 &&
               std::ranges::find(app.media, code, &CrossPromoMedia::imageSize) != app.media.end()) {
      // Only weights above 0 get here, so the cast can't wrap and the sums rise strictly. A pool
      // that isn't empty therefore has a sum above 0, which the remainder below needs.
      sum += static_cast<uint64_t>(app.weight);
      pool.emplace_back(&app, sum);
    }
  }
  if (pool.empty()) return nullptr;
  auto now = engine::Platform::Current().clock->LocalNow();
  uint64_t drawn = engine::Random(static_cast<uint64_t>(now.Millisecond())).Next() % sum;
  // Finds the first running sum above the drawn number. Weights 3 and 5 give the sums 3 and 8 and
  // a draw from 0 to 7: 0 to 2 picks the first app, 3 to 7 the second. As the draw is below the
  // last sum, an entry is always found.
  return std::ranges::upper_bound(pool, drawn, {}, &std::pair<const App*, uint64_t>::second)->first;
}

const CrossPromoMedia* CrossPromoManager::ChooseMediaBySize(const App& app, ImageSize size) {
  // Each enabled entry of this size is one ticket in the draw, whatever the app's weight. The
  // pointer returned leads into `app`.
  std::vector<const CrossPromoMedia*> fitting;
  for (const CrossPromoMedia& media : app.media) {
    if (media.enabled && media.imageSize == CrossPromoMedia::ImageSizeString(size)) {
      fitting.push_back(&media);
    }
  }
  if (fitting.empty()) return nullptr;
  return fitting[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(fitting.size())))];
}

// Ends by entering a promotion for the size only if its picture is on disk. Each failure just
// returns and leaves the entry as it was; nothing retries by itself until ShowItem or a new config
// starts the routine again.
engine::Routine CrossPromoManager::PrepareNextAd(ImageSize size) {
  std::string place = engine::EnumName(size);
  const App* chosen = ChooseAppForAd(size);
  if (!chosen) {
    Log::Info(
        "[CrossPromo] Can't prepare next ad for placement: {}. There are no apps with media of "
        "such dimension",
        place);
    co_return;
  }
  const CrossPromoMedia* picture = ChooseMediaBySize(*chosen, size);
  if (!picture) {
    Log::Info(
        "[CrossPromo]  Can't prepare next ad for placement: {}. There are no media of such a size "
        "for app {}",
        place, chosen->name);
    co_return;
  }
  // Copies, because both pointers lead into _appConfig. The routine is suspended during the
  // download, and a config activated in the meantime would leave them dangling.
  App app = *chosen;
  CrossPromoMedia media = *picture;
  std::string file = MediaPath(app.id, media.filename);
  if (file.empty()) {
    Log::Warning("[CrossPromo] refused the media name {}/{}", app.id, media.filename);
    co_return;
  }
  engine::DataFolder& files = engine::Platform::Current().files;
  bool isStored = files.Exists(file);
  Log::Info("[CrossPromo] Next ad for placement: {} would be for app: {} and media: {}{}", place,
            app.name, media.filename, isStored ? " (already downloaded)" : " (requesting file)");
  if (!isStored) {
    // No slash is put between _cdnUrl and the app's id, so the service's address has to end with
    // its own. Encoding each part keeps characters such as a space or "?" from changing the
    // address.
    std::string url =
        _cdnUrl + engine::PercentEncode(app.id) + "/" + engine::PercentEncode(media.filename);
    engine::HttpReply reply;
    co_await services::Fetch(engine::HttpRequest::Get(url), &reply);
    if (reply.result != engine::HttpResult::Success || reply.body.empty()) co_return;
    std::optional<engine::Image> decoded;
    // A picture over the limit isn't decoded at all; `decoded` stays empty and the check below
    // turns it away.
    if (reply.body.size() <= kLargestPicture) {
      co_await DownloadedPicture::Decode(reply.body, &decoded);
    }
    if (!decoded) {
      Log::Warning("[CrossPromo] {} is no picture to show", url);
      co_return;
    }
    // The decoded image served only as a test, and the bytes are stored as they came. Testing
    // before writing matters because a later run takes a file that exists as ready and doesn't
    // decode it here again.
    if (!files.Write(file, reply.body)) co_return;
    Log::Info("[CrossPromo] image url {} saved to {}/{}", url, files.Path(), file);
  }
  _nextAdSetup.SetAdInfoForPlacements(size, app, media);
}

// --- Showing -------------------------------------------------------------------------------------

CrossPromoItem* CrossPromoManager::ItemFor(Item& item, const Template& source, SceneObject* place,
                                           SceneObject* parent) {
  // Made on first use and then reused, so `place` and `parent` matter only for that first call.
  // Without a template the result is null, which ShowItem reports as a failure.
  if (!item && source) {
    SceneObject* made = engine::Instantiate(source.Get(), parent ? parent : Owner());
    if (place) made->SetPosition(place->Position());
    item = made->Get<CrossPromoItem>();
  }
  return item;
}

bool CrossPromoManager::ShowBanner(AdDirection direction) {
  return ShowItem(ItemFor(_largeBanner, largeBannerTemplate, bannerPositionTransform, nullptr),
                  ImageSize::LargeBanner, direction, nullptr);
}
bool CrossPromoManager::ShowIcon(AdDirection direction) {
  return ShowItem(ItemFor(_icon, iconTemplate, iconPositionTransform, nullptr), ImageSize::Icon,
                  direction, nullptr);
}
bool CrossPromoManager::ShowRectangle(AdDirection direction) {
  return ShowItem(ItemFor(_rectangle, rectangleTemplate, nullptr, nullptr), ImageSize::Rectangle,
                  direction, nullptr);
}
// Uses media of the size InlineRectangle, so a popup and a ShowRectangle promotion are prepared
// and used up separately.
bool CrossPromoManager::ShowPopup(AdDirection direction) {
  return ShowItem(ItemFor(_popup, popupTemplate, nullptr, nullptr), ImageSize::InlineRectangle,
                  direction, nullptr);
}

bool CrossPromoManager::ShowFullscreen() {
  const Template& source = IsPortrait() ? fullscreenTemplatePortrait : fullscreenTemplateLandscape;
  return ShowItem(ItemFor(_fullscreen, source, nullptr, nullptr), ImageSize::InterstitialLandscape,
                  AdDirection::None, nullptr);
}

bool CrossPromoManager::ShowFullscreen(SceneObject* newParent) {
  // Template and image size follow the same orientation, so a portrait layout gets a portrait
  // picture.
  const Template& source = IsPortrait() ? fullscreenTemplatePortrait : fullscreenTemplateLandscape;
  return ShowItem(ItemFor(_fullscreen, source, nullptr, newParent),
                  IsPortrait() ? ImageSize::InterstitialPortrait : ImageSize::InterstitialLandscape,
                  AdDirection::None, newParent);
}

bool CrossPromoManager::ShowItem(CrossPromoItem* item, ImageSize size, AdDirection direction,
                                 SceneObject* newParent) {
  if (!item || !_appConfig) {
    Log::Error("[CrossPromo] Exception: there is no config or no template to show");
    if (item) item->Owner()->SetActive(false);
    return false;
  }
  auto last = StoredTime(LastImpressionKey);
  // One time stamp serves all sizes, so a banner also delays a popup. With a spacing of 60, a call
  // 45 seconds after the last impression is refused and one after 60 goes on; 0 turns the wait
  // off. A refusal leaves the ready promotion in place for later.
  if (_appConfig->spacingLength != 0 && last) {
    int64_t elapsed = Now() - *last;
    if (elapsed < _appConfig->spacingLength) {
      Log::Warning(
          "[CrossPromo] too early to show new ad, seconds since last impression: {} (waiting: {})",
          elapsed, _appConfig->spacingLength);
      item->HideItem();
      return false;
    }
  }
  std::string place = engine::EnumName(size);
  if (_nextAdSetup.HasNextAdInfo(size)) {
    // Copies the pair, since the entry is erased below while the names are still in scope.
    auto [app, media] = _nextAdSetup.GetNextAdInfo(size);
    // The file was there when the promotion was prepared, but it may have been deleted since.
    if (engine::Platform::Current().files.Exists(MediaPath(app.id, media.filename))) {
      Stored().SetText(LastImpressionKey, engine::ToText(Now()));
      Log::Info("[CrossPromo] showing ad of size {} for {}", place, app.id);
      item->SetData(app, media);
      item->ShowItem(direction, newParent);
      // Erased before the next one is prepared, so that if the preparation fails the same
      // promotion isn't shown twice in a row from a stale entry.
      _nextAdSetup.SetEmptyAdInfoForPlacements(size);
      StartRoutine(PrepareNextAd(size));
      return true;
    }
    Log::Info("[CrossPromo] {}file isn't present on filesystem (removed manually?), can't show",
              media.filename);
  } else {
    Log::Info("[CrossPromo] not ready to show ad for placement: {}", place);
  }
  // Reached when nothing is ready or the file is gone. The item is hidden, and a new preparation
  // downloads what is missing, so a later call can succeed.
  item->HideItem();
  StartRoutine(PrepareNextAd(size));
  return false;
}

}  // namespace monetisation
