/*
 * Switches a door between its open and closed looks and shuts it again after a time. Open shows
 * the open look and starts a countdown, which AutoClose runs down frame by frame before it calls
 * Close. Only one countdown runs at a time, and later calls to Open can lengthen it.
 */
#include "sim/navigation/DoorController.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/world/SpriteRenderer.h"

namespace sim {

ENGINE_TYPE(DoorController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_closedContainer, _openContainer, _frame, _doorClosed, _doorOpen);
  ENGINE_METHODS(Open, Close);
}

namespace {

void Show(engine::SceneObject* leaf, bool shown) {
  // A look may lack either leaf.
  if (leaf) leaf->SetActive(shown);
}

void SetSorting(engine::SpriteRenderer* renderer, const std::string& layer, int order) {
  if (!renderer) return;
  renderer->SetSortingLayer(layer);
  renderer->SetSortingOrder(order);
}

}  // namespace

void DoorController::Open(float duration) {
  Show(_openContainer, true);
  Show(_closedContainer, false);
  if (_autoCloseCoroutine.IsRunning()) {
    // With 2 seconds left, Open(5) raises the rest to 5, while Open(1) leaves it at 2. The running
    // routine reads the new value at its next check.
    _remaining = std::max(_remaining, duration);
    return;
  }
  _remaining = duration;
  _autoCloseCoroutine = StartRoutine(AutoClose());
}

void DoorController::Close() {
  Show(_closedContainer, true);
  Show(_openContainer, false);
}

bool DoorController::IsOpen() const {
  // A door without an open container never counts as open.
  return _openContainer && _openContainer->IsActiveSelf();
}

engine::Routine DoorController::AutoClose() {
  while (_remaining > 0) {
    co_await engine::NextFrame();
    _remaining -= engine::Time::Delta();
  }
  Close();
}

void DoorController::SetFrameSorting(const std::string& layer, int order) {
  SetSorting(_frame, layer, order);
}
void DoorController::SetDoorClosedSorting(const std::string& layer, int order) {
  SetSorting(_doorClosed, layer, order);
}
void DoorController::SetDoorOpenSorting(const std::string& layer, int order) {
  SetSorting(_doorOpen, layer, order);
}

}  // namespace sim
