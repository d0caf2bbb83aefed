/*
 * Sends events through the analytics adapter and reads them back from a local service, to check
 * their form, their order and what is held back for minors. The fixture sets up the adapter and
 * lets a moment pass before each test, so the service may already hold events, and tests look for
 * their own or compare with what was there before.
 */
#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "online/FirebaseManager.h"
#include "online/TNAnalyticsAdapter.h"
#include "services/AnalyticsService.h"

namespace online {
namespace {

using services::AnalyticsService;

class AnalyticsTest : public engine::TestGame {
 protected:
  AnalyticsTest() {
    auto* source = engine::Assets::Load<engine::SceneObject>("framework/Analytics");
    engine::Instantiate(source);
    // The second copy is deliberate: the first test expects only one adapter to be left.
    engine::Instantiate(source);
    online::FirebaseManager::Instance();
    // Lets the new objects start. It also moves the clock, which is why the time stamp expected
    // below ends in .1 of a second.
    Play(0.1);
  }
  AnalyticsService& Service() { return engine::State<AnalyticsService>(); }
};

TEST_F(AnalyticsTest, ValuesArriveAsTextsInTheirOrder) {
  EXPECT_EQ(engine::FindAll<TNAnalyticsAdapter>().size(), 1u);
  // The entry with an empty key is dropped. The others follow the adapter's own three parameters
  // in the order given, with true written as "True".
  TNAnalyticsAdapter::SendEvent("Fed", {{"count", 3}, {"", "lost"}, {"hungry", true}, {"of", 0.5}});
  auto* event = Service().Find("Fed");
  ASSERT_TRUE(event);
  services::AnalyticsEvent expected{"Fed",
                                    {{"timeStamp", "2026-01-01 12:00:00.1000000"},
                                     {"Level", "1"},
                                     {"userID", ""},
                                     {"count", "3"},
                                     {"hungry", "True"},
                                     {"of", "0.5"}}};
  EXPECT_EQ(event->parameters, expected.parameters);
}

TEST_F(AnalyticsTest, NothingIsToldAboutMinors) {
  // The age is set after the start, so it has to be looked at when an event is sent and not only
  // once.
  platform->preferences.SetInt("PlayerAge", 15);
  size_t before = Service().Events().size();
  auto properties = Service().UserProperties();
  TNAnalyticsAdapter::SendEvent("Fed");
  TNAnalyticsAdapter::TrackCurrencySpentEvent("Gems", 3, "Bed");
  TNAnalyticsAdapter::TrackAdImpressionEvent("Seeds", "Megaphone", "video", 0.01, "Grandma");
  TNAnalyticsAdapter::SessionStart({{"level", "4"}});
  EXPECT_EQ(Service().Events().size(), before);
  EXPECT_EQ(Service().UserProperties(), properties);
  // The ad still counts on the device, though nothing was sent about it.
  EXPECT_EQ(platform->preferences.GetInt("Analytics.User.Total_Ads_Watched"), 1);
}

TEST_F(AnalyticsTest, SessionsDescribeThePlayer) {
  using testing::Pair;
  TNAnalyticsAdapter::SessionStart();
  // From noon on the first this leads to midnight at the start of the fifth. The 3 expected below
  // therefore counts full days of 24 hours, as the calendar dates lie 4 apart.
  platform->Advance(3.5 * 86400);
  TNAnalyticsAdapter::SessionStart({{"level", "4"}});
  EXPECT_THAT(
      Service().UserProperties(),
      testing::IsSupersetOf({Pair("user_total_sessions", "2"), Pair("user_install_days", "3"),
                             Pair("user_install_date", "20260101"),
                             Pair("user_total_ads_watched", "0"), Pair("level", "4")}));
}

}  // namespace
}  // namespace online
