/*
 * Waits one second in a routine, then draws the first entry of `Tittles`. Later entries aren't
 * read, and an empty first one disables the picture.
 */
#include "toolkit/widgets/LocalizedTittle.h"

namespace toolkit {

engine::Routine LocalizedTittle::Wait() {
  co_await engine::Seconds(1);
  DrawTittle();
}

void LocalizedTittle::DrawTittle() {
  if (!picture) return;
  if (Tittles.empty() || !Tittles.front()) {
    picture->SetEnabled(false);
  } else {
    picture->sprite = Tittles.front();
  }
}

ENGINE_TYPE(LocalizedTittle) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(picture, Tittles);
  ENGINE_METHODS(DrawTittle);
}

}  // namespace toolkit
