#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/ui/PointerEvent.h"

namespace toolkit {

// Opens the links of its label: a tap must begin and end on the same one.
class LinkOpener : public engine::Component,
                   public engine::IPointerDown,
                   public engine::IPointerUp {
 public:
  void OnPointerDown(engine::PointerEvent& event) override { _pressedLink = LinkUnder(event); }
  void OnPointerUp(engine::PointerEvent& event) override;

 private:
  std::string LinkUnder(const engine::PointerEvent& event) const;
  std::string _pressedLink;
};

}  // namespace toolkit
