/*
 * Turns a column of slots by moving each one down and wrapping it round to the top. OnStart notes
 * the places at rest, from which Place works out each position anew, so no error adds up from
 * frame to frame.
 */
#include "screens/staff/UIRoulette.h"

#include <cmath>
#include <utility>

#include "engine/core/SceneObject.h"
#include "engine/core/Time.h"

namespace screens {

ENGINE_TYPE(UIRoulette) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_items, _spins, _spinDuration, _spinCurve);
}

void UIRoulette::OnStart() {
  for (const auto& item : _items) _places.push_back(item->AnchoredPosition());
  if (_places.size() > 1) _separation = std::fabs(_places[0].y - _places[1].y);
}

void UIRoulette::Spin(std::function<void(engine::SceneObject*)> callback) {
  // A new spin drops one still turning, whose callback is then not called.
  StopAllRoutines();
  StartRoutine(Turn(std::move(callback)));
}

engine::Routine UIRoulette::Turn(std::function<void(engine::SceneObject*)> callback) {
  // A whole number of turns: 5 slots 100 apart and 4 spins give 2000, so a curve that ends at 1
  // brings each slot home.
  float way = _separation * static_cast<float>(_spins) * static_cast<float>(_items.size());
  for (float elapsed = 0; elapsed < _spinDuration;) {
    Place(way * _spinCurve.Evaluate(elapsed / _spinDuration));
    elapsed += engine::Time::Delta();
    co_await engine::NextFrame();
  }
  Place(0);
  // The middle of 5 slots is index 2; of 4 it is index 1, the upper of the two.
  if (callback && !_items.empty()) callback(_items[(_items.size() - 1) / 2]->Owner());
}

// Slots that leave the drum below come in again above.
void UIRoulette::Place(float travelled) {
  if (_places.empty()) return;
  float height = _separation * static_cast<float>(_places.size());
  float lowest = _places.back().y - _separation / 2;
  for (size_t i = 0; i < _places.size(); ++i) {
    // With slots at 100, 0 and -100, height is 300 and lowest -150. After 200, the last slot gives
    // -150, which becomes 150 and puts it at 0. A height of 0 makes this no number, so the place
    // at rest is used below.
    float above = std::fmod(_places[i].y - travelled - lowest, height);
    if (above < 0) above += height;
    _items[i]->SetAnchoredPosition({_places[i].x, height > 0 ? lowest + above : _places[i].y});
  }
}

}  // namespace screens
