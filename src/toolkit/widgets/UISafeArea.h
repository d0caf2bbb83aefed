#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "toolkit/widgets/ScreenChangesReporter.h"

namespace toolkit {

// Keeps chosen sides of an element clear of notches and round corners; the others stay where they
// are anchored. The engine's SafeArea does so for a whole screen.
class UISafeArea : public engine::Component {
 public:
  void ApplySafeArea();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(UISafeArea);
  void OnScreenChanged(IEventPublisher*, const ScreenChangesReporter::ScreenChanged&);

  engine::Ref<engine::RectTransform> rectTransform;  // the own object's if unset
  engine::Ref<engine::Canvas> canvas;  // whose pixels count; the one around it if unset
  bool allowHorizontalMin = true, allowHorizontalMax = true;
  bool allowVerticalMin = true, allowVerticalMax = true;
};

}  // namespace toolkit
