#pragma once

#include "engine/core/Component.h"
#include "engine/ui/RectTransform.h"
#include "toolkit/widgets/ScreenChangesReporter.h"

namespace toolkit {

// Gives a stretched element other margins on screens with a notch or round corners, save at the
// left and right sides that the safe area reaches.
class MarginRemover : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(MarginRemover);
  void OnScreenChanged(IEventPublisher*, const ScreenChangesReporter::ScreenChanged&);
  void Begin();
  void SetMargins();

  engine::Ref<engine::RectTransform> _rectTransform;
  engine::Margins _safeAreaMargin;
  engine::Margins _originalMargin;
  bool _isInitialized = false;
};

}  // namespace toolkit
