// The makers' other games: what is shown, kept and refused of what their services send.
#include <gmock/gmock.h>

#include "MakersServer.h"
#include "engine/core/AssetStore.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/PictureFile.h"
#include "engine/platform/LocalDevice.h"
#include "engine/ui/Picture.h"
#include "monetisation/cross_promo/CrossPromoExample.h"
#include "monetisation/cross_promo/CrossPromoItem.h"
#include "monetisation/cross_promo/CrossPromotionState.h"
#include "monetisation/cross_promo/TovraCrossInterstatial.h"
#include "monetisation/cross_promo/TovraCrossPromo.h"
#include "monetisation/support/InstalledApps.h"
#include "services/CCPA.h"
#include "services/MakersServices.h"

namespace monetisation {
namespace {

using services::CCPA;

// Gives real PNG bytes of a blank picture, since what the server sends has to pass decoding.
std::string Png(int width = 4, int height = 4) {
  auto bytes = engine::EncodePng(engine::Image(width, height));
  return {bytes.begin(), bytes.end()};
}

// The id also serves as the name and the end of the store id, so "garden" is found again as
// com.garden. It is pasted into the JSON as it stands, so an id with a backslash must come escaped
// already.
std::string App(const std::string& id, const std::string& file, int weight = 1,
                const std::string& click = "") {
  return R"({"id": ")" + id + R"(", "name": ")" + id + R"(", "googleId": "com.)" + id +
         R"(", "weight": )" + std::to_string(weight) + R"(, "clickUrl": ")" + click +
         R"(", "media": [{"filename": ")" + file +
         R"(", "imageSize": "ICON_128x128", "enabled": true}]})";
}

class CrossPromoTest : public ServerGame {
 protected:
  // Restarts the game but keeps what is on the device, so a second launch can find the first one's
  // data. The address is set before the template is instantiated, so that the promotions ask the
  // test's server.
  CrossPromoManager* Launch() {
    StartAgain();
    engine::State<services::MakersServices>().crossPromotionUrl = base + "/graphql";
    engine::Instantiate(engine::Assets::LoadTemplate("services/CrossPromo"));
    return CrossPromoManager::Instance();
  }
  // Sends the picture requests to the same test server, under /media/. The spacing is in seconds.
  std::string Config(const std::string& apps, int spacing = 0) {
    return R"({"data": {"cdnUrl": ")" + base + R"(/media/", "application": {"spacingLength": )" +
           std::to_string(spacing) + R"(, "crossSale": [)" + apps + "]}}}";
  }
  void Serve(const std::string& config, const std::string& picture = Png()) {
    // Config and picture are captured by copy, as the answer is called long after Serve has
    // returned. A POST asks for the configuration, and its body is kept for the tests; other
    // requests get the picture.
    answer = [=, this](const httplib::Request& request, httplib::Response& reply) {
      if (request.method == "POST") body = request.body;
      reply.set_content(request.method == "POST" ? config : picture, "text/plain");
    };
  }
  // Asks again until it succeeds, because the icon cannot be shown before configuration and
  // picture have arrived.
  bool ShowsIcon(CrossPromoManager* manager) {
    return WaitFor([=] { return manager->ShowIcon(CrossPromoManager::AdDirection::None); });
  }
  const std::vector<std::string>& Opened() {
    return static_cast<engine::LocalUrlOpener&>(*platform->device.urls).opened;
  }
  std::string body;
};

TEST_F(CrossPromoTest, FetchesOnceAnHourAndKeepsThePictures) {
  Serve(Config(App("garden", "icon.png")));
  CrossPromoManager* manager = Launch();
  ASSERT_TRUE(WaitFor([&] { return platform->files.Exists("crosspromo/garden/icon.png"); }));
  ASSERT_TRUE(ShowsIcon(manager));
  Play(0.1);
  EXPECT_THAT(body, testing::HasSubstr(R"(ageCategory: \"adult\")"));
  engine::FindFirst<CrossPromoItem>()->GoToGame();
  EXPECT_THAT(Opened(), testing::ElementsAre(testing::EndsWith("details?id=com.garden")));
  // One request for the configuration and one for the picture.
  EXPECT_EQ(requests, 2);

  // Ten minutes later the kept data is still fresh, so the icon shows at once and the server is
  // not asked.
  platform->Advance(600);
  EXPECT_TRUE(Launch()->ShowIcon(CrossPromoManager::AdDirection::Pop)) << "at once";
  EXPECT_EQ(requests, 2);

  Serve(Config(App("bay", "icon.png")));
  // Together with the 600 seconds before, this makes 3600: the hour is over and the new
  // configuration is fetched. The garden is no longer in it, so its folder goes.
  platform->Advance(3000);
  ASSERT_TRUE(ShowsIcon(Launch()));
  EXPECT_FALSE(platform->files.Exists("crosspromo/garden"));

  // Opting out makes the next launch ask again within the hour, this time with the category for
  // children.
  CCPA::GDPROptOut(true);
  Launch();
  EXPECT_TRUE(WaitFor([&] { return body.find("kid") != body.npos; }));
}

TEST_F(CrossPromoTest, WaitsBetweenTwoPromotions) {
  Serve(Config(App("garden", "icon.png"), 300));
  ASSERT_TRUE(ShowsIcon(Launch()));
  // The wait outlasts a restart: a new launch is refused until the 300 seconds have passed.
  EXPECT_FALSE(Launch()->ShowIcon(CrossPromoManager::AdDirection::None));
  platform->Advance(300);
  EXPECT_TRUE(Launch()->ShowIcon(CrossPromoManager::AdDirection::None));
}

TEST_F(CrossPromoTest, ChoosesByWeightAmongThoseNotInstalled) {
  // A huge weight costs no memory.
  Serve(Config(App("rare", "r.png", 1) + "," + App("usual", "u.png", 2000000000) + "," +
               App("never", "n.png", -5) + "," + App("own", "o.png", 2000000000)));
  auto& apps = static_cast<engine::LocalInstalledApps&>(*platform->device.apps);
  // Its weight equals that of the usual one, so if installed games were not left out it would be
  // picked about half the time.
  apps.packages.insert("com.own");
  CrossPromoManager* manager = Launch();
  for (int i = 0; i < 5; ++i) {
    ASSERT_TRUE(ShowsIcon(manager));
    platform->Advance(0.137);
  }
  // One folder after five rounds means that the same game was chosen throughout. The rare one has
  // a chance of 1 in 2000000001 each time, and the negative weight counts for nothing.
  EXPECT_EQ(platform->files.List("crosspromo").size(), 1u);
}

TEST_F(CrossPromoTest, RefusesWhatCouldHarm) {
  // Stands for the player's own data. With the id ".." the picture's path would be
  // crosspromo/../House.bw, which is this very file.
  platform->files.Write("House.bw", "mine");
  for (const char* id : {"..", ".", "a/b", "..\\\\x", ""}) {
    Serve(Config(App(id, "House.bw")));
    // Without the kept configuration the launch has to ask the server, so each id is really read.
    platform->preferences.Delete("CrossPromoManager.configData");
    int before = requests;
    CrossPromoManager* manager = Launch();
    WaitFor([&] { return requests > before; });
    // Leaves time for a picture request to show up, which the count below would then reveal.
    Play(0.1);
    EXPECT_FALSE(manager->ShowIcon(CrossPromoManager::AdDirection::None)) << id;
    // The configuration alone was fetched: a refused id leads to no picture request.
    EXPECT_EQ(requests, before + 1) << id;
  }
  EXPECT_EQ(platform->files.Read("House.bw"), "mine");

  Serve(Config(App("garden", "icon.png", 1, "file:///etc/passwd")), "no picture");
  platform->preferences.Delete("CrossPromoManager.configData");
  CrossPromoManager* manager = Launch();
  // Five refused ids cost one request each; the sixth is this configuration and the seventh its
  // picture.
  WaitFor([&] { return requests >= 7; });
  Play(0.1);
  // The reply was not a picture, so it must not be kept as one.
  EXPECT_FALSE(platform->files.Exists("crosspromo/garden/icon.png"));
  // A file that broke on the device is fetched anew.
  Serve("", Png());
  platform->files.Write("crosspromo/garden/icon.png", "broken");
  // The file exists, so showing is accepted, but it cannot be decoded and no item appears. The
  // loop below asks again until the fresh copy has come.
  ASSERT_TRUE(ShowsIcon(manager));
  Play(0.1);
  EXPECT_FALSE(engine::FindFirst<CrossPromoItem>());
  ASSERT_TRUE(WaitFor([&] {
    manager->ShowIcon(CrossPromoManager::AdDirection::None);
    Play(0.1);
    return engine::FindFirst<CrossPromoItem>() != nullptr;
  }));
  engine::FindFirst<CrossPromoItem>()->GoToGame();
  EXPECT_THAT(Opened(), testing::ElementsAre(testing::EndsWith("details?id=com.garden")));
}

TEST_F(CrossPromoTest, GoesOnWithoutAnAnswer) {
  // The replies go wrong at ever deeper levels: no text, broken JSON, the wrong outer type, then a
  // number or an object where the inner parts should be.
  for (const char* reply :
       {"", "{", "[]", "null", R"({"data": null})", R"({"data": {"application": 3}})",
        R"({"data": {"application": {"crossSale": {}}}})"}) {
    Serve(reply);
    platform->preferences.Delete("CrossPromoManager.configData");
    int before = requests;
    CrossPromoManager* manager = Launch();
    WaitFor([&] { return requests > before; });
    Play(0.1);
    EXPECT_FALSE(manager->ShowIcon(CrossPromoManager::AdDirection::None)) << reply;
  }
  // Holds the reply back until ending is set, so the launch has to go on while its request is
  // still open.
  answer = [this](const auto&, auto&) {
    while (!ending) std::this_thread::sleep_for(std::chrono::milliseconds(5));
  };
  // A time stamp that cannot be read as a time must not stop the launch either.
  platform->preferences.SetText("CrossPromoManager.configTimeStamp", "yesterday");
  EXPECT_FALSE(Launch()->ShowFullscreen());
}

TEST_F(CrossPromoTest, ExampleGamesShowWithoutAnyNetwork) {
  // Instantiated directly and not through Launch, so the test's server is never named and the
  // count of requests stays at zero.
  engine::Instantiate(engine::Assets::LoadTemplate("services/CrossPromo"));
  engine::Screen::SetSize(540, 960);
  auto* holder = engine::Instantiate(engine::Assets::LoadTemplate("ui/Canvas"));
  ASSERT_TRUE(WaitFor([&] { return CrossPromoManager::Instance()->ShowFullscreen(holder); }));
  Play(0.1);
  int closed = 0;
  CrossPromoItem::OnCloseCrossPromo().Add(nullptr, [&] { ++closed; });
  auto* item = engine::FindFirst<CrossPromoItem>();
  EXPECT_EQ(item->Owner()->Parent(), holder);
  item->HideItem();
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(item->Owner()->IsActive());
  EXPECT_EQ(requests, 0);
  EXPECT_EQ(InstalledApps::GetCurrentAppData()->androidBundleId,
            engine::Assets::Load<CrossPromoID>("CrossPromo/CrossPromoID")->googleId);
}

TEST_F(CrossPromoTest, EachPlaceShowsItsPicture) {
  // One game with a picture for each of the five places, so that every place must pick by size.
  Serve(Config(R"({"id": "all", "weight": 1, "media": [
    {"filename": "a.png", "imageSize": "LARGE_BANNER_640x200", "enabled": true},
    {"filename": "b.png", "imageSize": "ICON_128x128", "enabled": true},
    {"filename": "c.png", "imageSize": "RECTANGLE_800x800", "enabled": true},
    {"filename": "d.png", "imageSize": "INLINE_RECTANGLE_600x500", "enabled": true},
    {"filename": "e.png", "imageSize": "INTERSTITIAL_LANDSCAPE_2048x1536", "enabled": true}]})"));
  Launch();
  ASSERT_TRUE(WaitFor([&] { return platform->files.List("crosspromo/all").size() == 5; }));
  Play(0.1);
  auto* example = engine::Instantiate(engine::Assets::LoadTemplate("screens/CrossPromoExample"))
                      ->Get<CrossPromoExample>();
  example->ShowBannerAnimated();
  example->ShowIconAnimated();
  example->ShowRectangle(true);
  example->ShowPopup();
  example->ShowFullscreen();
  Play(0.1);
  auto items = engine::FindAll<CrossPromoItem>();
  EXPECT_EQ(items.size(), 5u);
  for (CrossPromoItem* item : items) item->HideItem();
  // Hidden items take a moment to disappear, so the search waits before it expects none.
  Play(1.5);
  EXPECT_TRUE(engine::FindAll<CrossPromoItem>().empty());
}

TEST_F(CrossPromoTest, ReadsPicturesOfSaneSize) {
  EXPECT_TRUE(engine::DecodePicture(Png(8, 3)));
  // The last argument limits the size: the same picture that passed above is refused at 7.
  EXPECT_FALSE(engine::DecodePicture(Png(8, 3), 7));
  // Forty bytes hold the PNG signature and header, 8 + 25 = 33 bytes, but not the whole picture: a
  // good beginning is not enough.
  EXPECT_FALSE(engine::DecodePicture(Png().substr(0, 40)));
  EXPECT_FALSE(engine::DecodePicture("\xFF\xD8\xFF\xE0 no picture"));
  EXPECT_FALSE(engine::DecodePicture(""));
}

// Writes the list as the service sends it, with the priority under cross_promotion.
std::string Games(const std::vector<std::pair<std::string, int>>& games) {
  std::string text;
  for (const auto& [name, priority] : games) {
    text += std::string(text.empty() ? "" : ",") + R"({"name": ")" + name +
            R"(", "cross_promotion": )" + std::to_string(priority) + "}";
  }
  return "{\"games\": [" + text + "]}";
}

TEST_F(CrossPromoTest, TheListOfGamesStaysFreshForADay) {
  CrossPromotionState::SuccesfullCall(Games({{"Bay", 1}}));
  StartAgain();
  // After 23 hours the list is still there, even across a restart; two hours more make 25 and it
  // has expired.
  platform->Advance(23 * 3600);
  ASSERT_TRUE(CrossPromotionState::games());
  EXPECT_EQ(CrossPromotionState::games()->front().name, "Bay");
  platform->Advance(2 * 3600);
  EXPECT_FALSE(CrossPromotionState::games());
  // An unreadable answer does not replace the list but lets the old one serve again, though
  // expired. That lasts for this run only, as the restart below shows.
  CrossPromotionState::SuccesfullCall("<html>");
  EXPECT_TRUE(CrossPromotionState::games()) << "the last good one of this run";
  StartAgain();
  EXPECT_FALSE(CrossPromotionState::games());
}

TEST_F(CrossPromoTest, FeaturesOtherGamesOnly) {
  auto* featured = (new engine::SceneObject("Featured"))->Add<TovraCrossInterstatial>();
  featured->Owner()->Add<engine::Picture>();
  // Feeds a list in, hands over what was read from it, and gives the chosen name, or an empty text
  // when nothing was chosen.
  auto choice = [&](const std::string& games) {
    CrossPromotionState::SuccesfullCall(games);
    featured->OnGamesAreReady(CrossPromotionState::games());
    return featured->game() ? featured->game()->name : "";
  };
  // Clicked before any game has been chosen, which must simply do nothing.
  featured->ClickPromo();
  EXPECT_EQ(choice(Games({{"", 2}})), "") << "this very game";
  EXPECT_EQ(choice(Games({{"", 2}, {"Bay", 1}, {"Off", 0}})), "Bay");
  // The higher priority wins, whatever the order in the list.
  EXPECT_EQ(choice(Games({{"Bay", 1}, {"Garden", 2}})), "Garden");
}

TEST_F(CrossPromoTest, BannersNeedNotBeThree) {
  for (size_t count : {1u, 2u, 3u, 5u}) {
    // This entry must not be shown: with a count of 1 the list holds two games, yet one is
    // expected.
    std::vector<std::pair<std::string, int>> games = {{"Burrowell", 1}};
    for (size_t i = 0; i < count; ++i) games.emplace_back("Game" + std::to_string(i), 1);
    auto* strip = engine::Instantiate(engine::Assets::LoadTemplate("screens/GameBanners"))
                      ->Get<TovraCrossPromo>();
    // No list at all must be bearable too, before a real one arrives.
    strip->HandleGames(std::nullopt);
    CrossPromotionState::SuccesfullCall(Games(games));
    std::set<std::string> shown(strip->GameNames().begin(), strip->GameNames().end());
    // Places left empty have no name, and the set has already merged repeats, so what remains is
    // the number of different games, at most three.
    shown.erase("");
    EXPECT_EQ(shown.size(), std::min<size_t>(count, 3));
    // Far beyond the three places, so the click must be ignored.
    strip->ClickBannerPromo(9);
    engine::Destroy(strip->Owner());
    // Lets the destruction take effect before the next strip is made.
    Frame();
  }
}

}  // namespace
}  // namespace monetisation
