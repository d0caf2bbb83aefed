#pragma once

#include "engine/core/Component.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "inn/messages/GameplayMessages.h"

namespace engine {
class Picture;
}

namespace screens {

class ProductCatalogViewItem;

// Tells for a few seconds that a manager's skill has begun; not during a fever, when all do.
class WorkerManagerSkillActivatedView final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(WorkerManagerSkillActivatedView);
  void OnSkillActivated(toolkit::IEventPublisher*, const inn::WorkerManagerSkillActivated& message);
  engine::Routine CloseLater();
  bool IsOpen() const;

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<ProductCatalogViewItem> _item;
  engine::Ref<engine::Picture> _happyIcon;
  engine::Ref<framework::ModalWithClosePopup> _popUp;
  engine::RoutineHandle _closing;
};

}  // namespace screens
