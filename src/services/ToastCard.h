#pragma once

#include <string>
#include <string_view>

#include "engine/core/SceneObject.h"

namespace engine {
class CanvasGroup;
class Label;
class RectTransform;
}  // namespace engine

namespace services {

// A short notice of the device, drawn by the game where the device has none. It takes no touches,
// and gives way to the next one.
class ToastCard final : public engine::Component {
 public:
  static void Show(std::string_view text, bool isLong);

 private:
  ENGINE_DESCRIBED(ToastCard);
  void Fill(const std::string& text);
  engine::Routine Stay(float seconds);

  engine::Ref<engine::RectTransform> _panel;
  engine::Ref<engine::Label> _text;
  engine::Ref<engine::CanvasGroup> _group;
};

}  // namespace services
