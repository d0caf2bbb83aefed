/*
 * Declares a component that starts listening for WorkerUnlocked in OnStart and answers by filling
 * its item and presenting a popup.
 */
#pragma once

#include "engine/core/Component.h"
#include "inn/messages/GameplayMessages.h"

namespace screens {

class ProductCatalogViewItem;

// Welcomes a new manager.
class UnlockedWorkerView final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(UnlockedWorkerView);
  void OnWorkerUnlocked(toolkit::IEventPublisher*, const inn::WorkerUnlocked& message);

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<ProductCatalogViewItem> _workerItem;
};

}  // namespace screens
