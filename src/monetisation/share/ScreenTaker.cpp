/*
 * Takes pictures of the screen or a part of it and hands them to a callback. All the public ways
 * in end in the CaptureRect that takes two points, which cuts the area to whole pixels on the
 * screen and starts Capture. That waits for the end of the frame, reads the pixels and calls back,
 * so the photo is never there when the call returns.
 */
#include "monetisation/share/ScreenTaker.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Rounding.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"
#include "engine/world/SceneRenderer.h"

namespace monetisation {

using engine::Rect;
using engine::Vec2;

ENGINE_TYPE(ScreenTaker) {
  type.Base<engine::Component>();
}

namespace {

engine::Ref<ScreenTaker>& First() {
  struct Shared {
    engine::Ref<ScreenTaker> taker;
  };
  return engine::State<Shared>().taker;
}

// Whole pixels, without what lies beyond the screen.
Rect PixelsBetween(Vec2 low, Vec2 high) {
  // Halves go to the even number: from 10.5 to 21 the length 10.5 becomes 10, while from 10.5 to
  // 22 the length 11.5 becomes 12.
  auto length = [](float from, float to) {
    return static_cast<float>(engine::RoundHalfEven(static_cast<double>(to - from)));
  };
  Rect area{std::floor(low.x), std::floor(low.y), length(low.x, high.x), length(low.y, high.y)};
  // From -20 to 100 the area is cut to 0 to 100. One wholly outside gets a negative size: on a
  // screen 1000 wide, 1200 to 1300 gives 1000 - 1200 = -200, which Capture takes for nothing.
  float right = std::min(area.Right(), static_cast<float>(engine::Screen::Width()));
  float top = std::min(area.Top(), static_cast<float>(engine::Screen::Height()));
  float x = std::max(area.x, 0.0f), y = std::max(area.y, 0.0f);
  return {x, y, right - x, top - y};
}

}  // namespace

ScreenTaker* ScreenTaker::Instance() {
  return First();
}

void ScreenTaker::OnCreate() {
  // Later ones leave the first in place.
  if (!First()) First() = this;
}

void ScreenTaker::CaptureScreen(Completed completed, PhotoFormat format) {
  CaptureRect(
      {},
      {static_cast<float>(engine::Screen::Width()), static_cast<float>(engine::Screen::Height())},
      std::move(completed), format);
}

void ScreenTaker::CaptureRect(engine::RectTransform* area, Completed completed,
                              PhotoFormat format) {
  CaptureRectPerspective(area, std::move(completed), format, engine::Camera::Main());
}

void ScreenTaker::CaptureRectPerspective(engine::RectTransform* area, Completed completed,
                                         PhotoFormat format, const engine::Camera* camera) {
  auto corners = area->WorldCorners();
  // Without a camera the corners are taken as screen pixels already. Corners 0 and 2 lie opposite
  // each other, and only these two set the area.
  if (camera) {
    for (engine::Vec3& corner : corners) corner = camera->WorldToScreen(corner);
  }
  CaptureRect(corners[0].XY(), corners[2].XY(), std::move(completed), format);
}

void ScreenTaker::CaptureRect(Vec2 lowerLeft, Vec2 upperRight, Completed completed,
                              PhotoFormat format) {
  StartRoutine(Capture(PixelsBetween(lowerLeft, upperRight), std::move(completed), format));
}

engine::Routine ScreenTaker::Capture(Rect pixels, Completed completed, PhotoFormat format) {
  // Before the end of the frame the picture wouldn't yet be drawn in full. The area was measured
  // at the call and isn't measured again.
  co_await engine::EndOfFrame();
  Photo photo;
  if (pixels.width >= 1 && pixels.height >= 1) {
    auto* renderer = engine::SceneRenderer::Current();
    // Without a renderer the photo still has the size asked for, so callers get the same shape of
    // result.
    engine::Image image =
        renderer ? renderer->ReadScreen(pixels)
                 : engine::Image(static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    if (format == PhotoFormat::Rgb24) {
      // Pixels have four bytes in either format. Bytes 3, 7, 11 and so on are the alpha, and 255
      // makes the photo opaque.
      for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
    }
    photo = std::make_shared<engine::Image>(std::move(image));
  } else {
    engine::Log::Warning("There is nothing to take a picture of");
  }
  // Called for an empty area too, with a null photo, so receivers must check it.
  if (completed) completed(photo);
}

}  // namespace monetisation
