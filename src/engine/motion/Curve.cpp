/*
 * Evaluates a smooth line through keys as cubic pieces. Each way of making a curve, from keys,
 * from a list or from an ease's name, passes through Prepare, which sorts the keys and fills in
 * open tangents. Evaluate relies on both: it searches by time and uses the tangents without
 * checking them.
 */
#include "engine/motion/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Type.h"

namespace engine {

ENGINE_TYPE(CurveKey) {
  ENGINE_FIELDS(time, value, inTangent, outTangent);
  type.FromNumbers();
}

ENGINE_TYPE(Curve) {
  type.Field("keys", &Curve::_keys);
  type.FromList();
  // An unknown name returns false and leaves the curve as it was.
  type.FromText([](void* curve, std::string_view text) {
    auto ease = ParseEase(text);
    if (ease) *static_cast<Curve*>(curve) = Curve::Of(*ease);
    return ease.has_value();
  });
  type.Loaded<&Curve::Prepare>();
}

Curve::Curve(std::vector<CurveKey> keys) : _keys(std::move(keys)) {
  Prepare();
}

// A straight line needs just its two ends; other eases are sampled at 33 points, 1/32 apart.
// Prepare then picks the tangents, so the result follows the ease closely but not exactly.
Curve Curve::Of(Ease ease) {
  const int count = ease == Ease::Linear ? 1 : 32;
  std::vector<CurveKey> keys;
  for (int i = 0; i <= count; ++i) {
    float t = static_cast<float>(i) / static_cast<float>(count);
    keys.push_back({t, engine::Evaluate(ease, t)});
  }
  return Curve(std::move(keys));
}

void Curve::Prepare() {
  std::stable_sort(_keys.begin(), _keys.end(),
                   [](const CurveKey& a, const CurveKey& b) { return a.time < b.time; });
  auto slope = [&](size_t i) {
    float span = _keys[i + 1].time - _keys[i].time;
    // Two keys at one time make a jump; slope 0 avoids the division and leaves their open tangents
    // flat.
    return span > 0 ? (_keys[i + 1].value - _keys[i].value) / span : 0;
  };
  for (size_t i = 0; i < _keys.size(); ++i) {
    CurveKey& key = _keys[i];
    if (!std::isnan(key.inTangent) && !std::isnan(key.outTangent)) continue;
    float smooth = 0;
    if (_keys.size() > 1) {
      // The first and last key have one neighbour, so both slopes are the same and the mean is
      // that slope. Between slopes 1 and 3 it is 2 * 3 / 4 = 1.5.
      float before = slope(i == 0 ? 0 : i - 1);
      float after = slope(i + 1 == _keys.size() ? i - 1 : i);
      // The harmonic mean keeps peaks flat and the line within its points.
      if (before * after > 0) smooth = 2 * before * after / (before + after);
    }
    if (std::isnan(key.inTangent)) key.inTangent = smooth;
    if (std::isnan(key.outTangent)) key.outTangent = smooth;
  }
}

float Curve::Evaluate(float time) const {
  if (_keys.empty()) return 0;
  // Written as a negation so that a NaN time also ends here instead of reaching the search.
  if (!(time > _keys.front().time)) return _keys.front().value;
  if (time >= _keys.back().time) return _keys.back().value;
  auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                               [](float t, const CurveKey& key) { return t < key.time; });
  const CurveKey& a = *(next - 1);
  const CurveKey& b = *next;
  float span = b.time - a.time;
  float t = (time - a.time) / span;
  float t2 = t * t, t3 = t2 * t;
  // Cubic Hermite form. Tangents are slopes per unit of time while t runs from 0 to 1, hence the
  // factor `span`. From (0, 0) to (1, 1) with both slopes 1, t = 0.5 gives 0.125 + 0.5 - 0.125 =
  // 0.5.
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.outTangent +
         (3 * t2 - 2 * t3) * b.value + (t3 - t2) * span * b.inTangent;
}

Curve Curve::Mirrored() const {
  if (_keys.empty()) return {};
  auto [low, high] =
      std::minmax_element(_keys.begin(), _keys.end(),
                          [](const CurveKey& a, const CurveKey& b) { return a.value < b.value; });
  float height = high->value - low->value;
  std::vector<CurveKey> keys;
  // Walking backwards yields rising times again. On a curve from (0, 0) to (1, 1), a key at (0.25,
  // 0.4) becomes (0.75, 0.6).
  for (auto key = _keys.rbegin(); key != _keys.rend(); ++key) {
    keys.push_back({LastTime() - key->time, height - key->value, key->inTangent, key->outTangent});
  }
  return Curve(std::move(keys));
}

}  // namespace engine
