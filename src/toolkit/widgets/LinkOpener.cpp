/*
 * Looks up the link at press and again at release, and opens it only if both give the same text.
 */
#include "toolkit/widgets/LinkOpener.h"

#include "engine/app/Platform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace toolkit {

std::string LinkOpener::LinkUnder(const engine::PointerEvent& event) const {
  auto* label = Get<engine::Label>();
  const auto* canvas = engine::Canvas::Of(Owner());
  // Without a label the result is empty, which OnPointerUp reads as no link.
  return label ? label->LinkAt(event.position, canvas ? canvas->ViewCamera() : nullptr) : "";
}

void LinkOpener::OnPointerUp(engine::PointerEvent& event) {
  // Taken and cleared in one step, so a release without a new press can't open the last link
  // again.
  std::string pressed = std::exchange(_pressedLink, {});
  if (pressed.empty() || LinkUnder(event) != pressed) return;
  engine::Platform::Current().device.urls->Open(pressed);
}

ENGINE_TYPE(LinkOpener) {
  type.Base<engine::Component>();
}

}  // namespace toolkit
