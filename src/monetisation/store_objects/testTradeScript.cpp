#include "engine/platform/Log.h"
#include "monetisation/store_objects/OnTrade.h"

namespace Glimmerdell {

// For trying out what a store sells: each purchase leaves a line in the log.
class testTradeScript final : public monetisation::OnTrade {
 public:
  void OnBuyProduct(const monetisation::ProductObject&, const monetisation::NStoreObject&,
                    std::span<const double>, std::span<const monetisation::NCurrency>) override {
    engine::Log::Info("Buy");
  }
  void OnBuyService(const monetisation::ServiceObject&, const monetisation::NStoreObject&,
                    std::span<const double>, std::span<const monetisation::NCurrency>) override {
    engine::Log::Info("Buy");
  }
};
ENGINE_TYPE(testTradeScript) {}

}  // namespace Glimmerdell
