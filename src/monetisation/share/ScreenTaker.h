#pragma once

#include <functional>
#include <memory>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/graphics/Image.h"

namespace engine {
class Camera;
class RectTransform;
}  // namespace engine

namespace monetisation {

using Photo = std::shared_ptr<const engine::Image>;
enum class PhotoFormat { Rgb24, Rgba32 };

// Takes pictures of what the player sees. Each is ready at the end of the frame in which it was
// asked for; one of nothing is none.
class ScreenTaker : public engine::Component {
 public:
  using Completed = std::function<void(Photo)>;

  // The first one created.
  static ScreenTaker* Instance();

  void CaptureScreen(Completed completed, PhotoFormat format = PhotoFormat::Rgb24);
  // What lies under the rectangle, as the main camera sees it.
  void CaptureRect(engine::RectTransform* area, Completed completed,
                   PhotoFormat format = PhotoFormat::Rgb24);
  // The same for a canvas that another camera shows.
  void CaptureRectPerspective(engine::RectTransform* area, Completed completed, PhotoFormat format,
                              const engine::Camera* camera);
  // Between two points of the screen, in pixels.
  void CaptureRect(engine::Vec2 lowerLeft, engine::Vec2 upperRight, Completed completed,
                   PhotoFormat format = PhotoFormat::Rgb24);

  void OnCreate() override;

 private:
  engine::Routine Capture(engine::Rect pixels, Completed completed, PhotoFormat format);
};

}  // namespace monetisation
