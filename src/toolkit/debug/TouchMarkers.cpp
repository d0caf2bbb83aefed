/*
 * Each frame pairs every marker with the touch whose finger number equals the marker's index, so a
 * finger beyond the list gets no marker. A touch that is found is converted from pixels to canvas
 * units and handed to its marker; where none is found, the marker is told to fade.
 */
#include "toolkit/debug/TouchMarkers.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/ui/Canvas.h"
#include "toolkit/debug/PointerInput.h"

namespace toolkit {

ENGINE_TYPE(TouchMarkers) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_markers);
}

void TouchMarkers::OnFrame() {
  float scale = engine::Canvas::Of(Owner())->ScaleFactor();
  float width = static_cast<float>(engine::Screen::Width()) / scale;
  float height = static_cast<float>(engine::Screen::Height()) / scale;
  bool onlyPointers = Get<PointerInput>()->ShowsOnlyPointers();
  const auto& touches = engine::Input::Touches();
  for (int finger = 0; finger < static_cast<int>(_markers.size()); ++finger) {
    TouchPoint* marker = _markers[static_cast<size_t>(finger)];
    auto touch = std::ranges::find(touches, finger, &engine::Touch::finger);
    if (touch == touches.end()) {
      marker->Desapair();
    } else {
      // At scale 2, a 1920-pixel width is 960 units, and a touch at pixel 960 lands on 480, the
      // middle.
      marker->SetPoint(width / 2, height / 2, touch->position * (1 / scale), onlyPointers);
    }
  }
}

}  // namespace toolkit
