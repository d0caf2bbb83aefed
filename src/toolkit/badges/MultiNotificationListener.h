#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "toolkit/badges/INotifier.h"

namespace toolkit {

// Several sources as one: wants attention while any of them does. Tells new listeners at once.
class MultiNotificationListener : public engine::Component, public INotifier {
 public:
  bool ShouldNotify() const override;

  void OnStart() override;
  void OnEnable() override { Tell(); }

 private:
  ENGINE_DESCRIBED(MultiNotificationListener);
  bool TellsNewListeners() const override { return true; }
  void Tell();
  void OnSourceChanged(bool) { Tell(); }

  std::vector<engine::Ref<engine::SceneObject>> _notifiers;
  std::vector<engine::Ref<INotifier>> _notifiersComponents;
};

}  // namespace toolkit
