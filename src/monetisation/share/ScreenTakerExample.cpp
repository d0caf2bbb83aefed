/*
 * Tries out the two ways to take a picture from the keyboard and paints the result into a picture
 * of the scene. The keys are looked at each frame, and the photo comes back through a callback at
 * the frame's end.
 */
#include "monetisation/share/ScreenTakerExample.h"

#include "engine/app/Input.h"
#include "engine/platform/Log.h"
#include "engine/ui/Picture.h"

namespace monetisation {

ENGINE_TYPE(ScreenTakerExample) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(rect, examplePicture);
}

void ScreenTakerExample::OnFrame() {
  // The callback runs later, when this component may be gone, so it holds a Ref and checks it
  // instead of using a bare pointer.
  auto paint = [self = engine::Ref<ScreenTakerExample>(this)](const Photo& photo) {
    if (self) self->PaintPicture(photo);
  };
  ScreenTaker* taker = ScreenTaker::Instance();
  if (!taker) return;
  if (engine::Input::KeyDown(engine::Key::Space)) {
    taker->CaptureRect(rect, paint);
    engine::Log::Info("Rect taken");
  }
  if (engine::Input::KeyDown(engine::Key{'p'})) {
    taker->CaptureScreen(paint);
    engine::Log::Info("screen taken");
  }
}

void ScreenTakerExample::PaintPicture(const Photo& photo) {
  if (photo) _shown.Show(*examplePicture, *photo);
}

}  // namespace monetisation
