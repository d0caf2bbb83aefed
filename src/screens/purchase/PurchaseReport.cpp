/*
 * Reports a purchase in two independent halves: the analytics event needs a product that is
 * IUnlockable, for its save name, while the statistics are counted even when the product is null
 * or of another kind.
 */
#include "screens/purchase/PurchaseReport.h"

#include "online/TNAnalyticsAdapter.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {

void ReportPurchase(const char* event, inn::ICatalogable* product,
                    std::initializer_list<const char*> statistics) {
  if (auto* unlockable = dynamic_cast<inn::IUnlockable*>(product)) {
    online::TNAnalyticsAdapter::SendEvent(event,
                                          {{"ProductId", unlockable->UnlockData().SaveName()}});
  }
  for (const char* statistic : statistics) {
    toolkit::StatisticsController::Instance()->ReportPersistentStatistic(statistic, 1);
  }
}

}  // namespace screens
