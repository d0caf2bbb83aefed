#include "services/OfferwallService.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"

namespace services {

ENGINE_TYPE(OfferwallCard) {
  type.Field("offer", &OfferwallCard::_offer);
  type.Field("nothing", &OfferwallCard::_nothing);
  ENGINE_METHODS(Take, Close);
}

namespace {
constexpr const char* kLastVisit = "OfferwallLastVisit";
std::string Today() {
  return engine::FormatDate(engine::Platform::Current().clock->UtcNow(), "yyyyMMdd");
}
}  // namespace

void OfferwallService::Open() {
  if (answers != Answers::Normally || _wall) return;
  auto* source = engine::Assets::Load<engine::SceneObject>("services/Offerwall");
  if (!source) return;
  _wall = engine::Instantiate(source);
  onLoaded.Invoke();
}

bool OfferwallService::HasOffer() const {
  return engine::Platform::Current().preferences.GetText(kLastVisit) != Today();
}

void OfferwallService::TakeOffer() {
  if (!HasOffer()) return;
  engine::Platform::Current().preferences.SetText(kLastVisit, Today());
  onCredit.Invoke(kCredit);
}

void OfferwallCard::OnStart() {
  bool hasOffer = engine::State<OfferwallService>().HasOffer();
  _offer->SetActive(hasOffer);
  _nothing->SetActive(!hasOffer);
}

void OfferwallCard::Take() {
  Close();
  engine::State<OfferwallService>().TakeOffer();
}

void OfferwallCard::Close() {
  engine::Destroy(Owner());
}

}  // namespace services
