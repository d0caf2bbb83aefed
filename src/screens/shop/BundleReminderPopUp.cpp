/*
 * Waits for a good moment and then tells of the dated bundle that ends soonest. One routine, begun
 * in `OnStart`, passes its conditions in order: the inn exists, the `Main` tutorial is finished,
 * the day's reward is claimed, and a pop-up may open with no roadmap start due. After that it
 * keeps trying until something was presented. `framework::HadInvitation()` is shared with the rest
 * of the game, so once it is set elsewhere the attempts end too.
 */
#include "screens/shop/BundleReminderPopUp.h"

#include <algorithm>

#include "framework/start/Invitation.h"
#include "house_activities/RoadmapController.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"
#include "inn/economy/DailyRewardsManager.h"
#include "screens/PopUps.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/roadmap/RoadmapView.h"
#include "screens/shop/IapLists.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using inn::IapProduct;

ENGINE_TYPE(BundleReminderPopUp) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_bundles, _roadmapController, _dailyRewards);
}

namespace {

bool IsNews(IapProduct& product) {
  inn::FurnitureSkinBundle* bundle = product.RewardableData().RewardData().SkinBundle();
  // The bundle is tested before its unlock data is read, since a product may carry none.
  return product.TempType() == IapProduct::TemporalType::DatedEvent && product.IsAvailable() &&
         !product.AlreadySeen() && bundle &&
         bundle->UnlockData().Status() != inn::UnlockData::AvailableStatus::Locked;
}

}  // namespace

void BundleReminderPopUp::OnStart() {
  StartRoutine(Remind());
}

engine::Routine BundleReminderPopUp::Remind() {
  while (!inn::HotelController::IsInstanceAvailable()) co_await engine::Seconds(1);
  while (!BWTutorialControllerBase::IsTutorialFinished("Main")) co_await engine::Seconds(1);
  while (!_dailyRewards->IsCurrentDayClaimed()) co_await engine::NextFrame();
  while (!PopUpUtilities::CanOpenPopUp(true) || RoadmapStartupTrigger::IsDue(_roadmapController)) {
    co_await engine::Seconds(5);
  }
  // `Show` comes last, so the catalog is searched only when a pop-up may open. When it finds
  // nothing, the next attempt may, as offers change with time.
  while (!framework::HadInvitation() && (!PopUpUtilities::CanOpenPopUp(true) || !Show())) {
    co_await engine::Seconds(25);
  }
}

bool BundleReminderPopUp::Show() {
  std::vector<std::pair<engine::TimeSpan, IapProduct*>> news;
  for (IapProduct* product : IapBundleLoaderView::BundlesOf(_bundles)) {
    if (IsNews(*product)) news.emplace_back(product->GetTimedProductRemainingTime(), product);
  }
  if (news.empty()) return false;
  // With 3 hours, 1 hour and 2 hours left, the product with 1 hour is taken.
  IapProduct* first =
      std::ranges::min_element(news, {}, [](const auto& each) { return each.first; })->second;
  // If nothing could be presented the flag stays false, and `Remind` tries again.
  framework::HadInvitation() = PopUps::PresentProduct("WarningBundleAvailable", first) != nullptr;
  return framework::HadInvitation();
}

}  // namespace screens
