/*
 * Switches an element between the margins it had at the start and `_safeAreaMargin`, at each
 * enable and screen change. OnStart must read the offsets before SetMargins first overwrites them,
 * so `_isInitialized` holds back an enable that comes earlier.
 */
#include "toolkit/widgets/MarginRemover.h"

#include <cmath>

#include "engine/app/Input.h"

namespace toolkit {

void MarginRemover::OnStart() {
  if (!_rectTransform) _rectTransform = Owner()->Rect();
  if (_rectTransform) {
    engine::Vec2 min = _rectTransform->OffsetMin(), max = _rectTransform->OffsetMax();
    // Upper offsets are negative when inset, so their sign is turned: a maximum of (-20, -10)
    // gives 20 right and 10 top.
    _originalMargin = {std::trunc(min.x), std::trunc(min.y), std::trunc(-max.x),
                       std::trunc(-max.y)};
  }
  _isInitialized = true;
  Begin();
}

void MarginRemover::OnEnable() {
  if (_isInitialized) Begin();
}

void MarginRemover::Begin() {
  ScreenChangesReporter::Instance();
  EventBus::Instance().SubscribeListener(WhileEnabled(this), &MarginRemover::OnScreenChanged);
  SetMargins();
}

void MarginRemover::OnScreenChanged(IEventPublisher*, const ScreenChangesReporter::ScreenChanged&) {
  SetMargins();
}

void MarginRemover::SetMargins() {
  if (!_rectTransform) return;
  engine::Rect safe = engine::Screen::SafeArea();
  auto width = static_cast<float>(engine::Screen::Width());
  auto height = static_cast<float>(engine::Screen::Height());
  bool whole = safe.width == width && safe.height == height;
  engine::Margins margins = whole ? _originalMargin : _safeAreaMargin;
  // On a 2400 wide screen with a safe area from 100 to 2400, the right side gets its original
  // margin back and the left keeps the safe one.
  if (safe.Right() >= width) margins.right = _originalMargin.right;
  if (safe.x <= 0) margins.left = _originalMargin.left;
  _rectTransform->SetOffsets({margins.left, margins.bottom}, {-margins.right, -margins.top});
}

ENGINE_TYPE(MarginRemover) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_rectTransform, _safeAreaMargin);
}

}  // namespace toolkit
