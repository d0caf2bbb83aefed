/*
 * Simulates and draws particles kept in one flat vector. Each frame first ages and moves the
 * living ones, then, while playing, hands the elapsed stretch of the round to EmitDue; bursts and
 * rate both end in Emit, which rolls the start values of each new particle. Positions are stored
 * in world space or in the object's own, and Emit and Draw both go by _worldSpace to tell which.
 */
#include "engine/world/ParticleSystem.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/graphics/Shapes.h"

namespace engine {

namespace {

float Pick(FloatRange range) {
  return Random::Range(range.min, range.max);
}

// The value at `t` of 0..1 between evenly spaced ones.
template <class T>
T Sample(const std::vector<T>& values, float t, T none) {
  if (values.empty()) return none;
  // With three values, t = 0.75 gives 1.5, halfway between the second and the third; t = 1 gives
  // index 2, which has no successor, so the last value is returned as it is.
  float at = Clamp01(t) * static_cast<float>(values.size() - 1);
  size_t i = static_cast<size_t>(at);
  if (i + 1 >= values.size()) return values.back();
  return Lerp(values[i], values[i + 1], at - static_cast<float>(i));
}

}  // namespace

ENGINE_ENUM(EmissionShape, Point, Circle, Box);

ENGINE_TYPE(FloatRange) {
  ENGINE_FIELDS(min, max);
  type.FromNumbers();
}

ENGINE_TYPE(ParticleBurst) {
  ENGINE_FIELDS(time, count);
}

ENGINE_TYPE(ParticleSystem) {
  type.Base<SortedDrawable>();
  ENGINE_FIELDS(_playOnEnable, _loop, _duration, _rate, _bursts, _maxParticles, _shape, _shapeSize,
                _spread, _life, _speed, _size, _angle, _spin, _startColor, _startColorMax,
                _startColorEither, _sprites, _gravity, _drag, _sizeOverLife, _colorOverLife,
                _worldSpace, _additive);
  ENGINE_METHODS(Play, Stop, Clear, Emit);
}

void ParticleSystem::SetStartColor(Color color) {
  _startColor = color;
  _startColorMax.reset();
}

void ParticleSystem::SetStartColor(Color from, Color to) {
  _startColor = from;
  _startColorMax = to;
  _startColorEither = false;
}

void ParticleSystem::SetStartColorEither(Color one, Color other) {
  SetStartColor(one, other);
  // Set last, because the setter for two colours clears it.
  _startColorEither = true;
}

void ParticleSystem::OnEnable() {
  _isPlaying = false;
  if (_playOnEnable) Play();
}

void ParticleSystem::Play() {
  if (_isPlaying) return;
  _isPlaying = true;
  _time = _due = 0;
}

void ParticleSystem::OnFrame() {
  float delta = Time::Delta();
  // Survivors move down over the dead in their old order, so the vector shrinks without giving
  // memory back.
  size_t kept = 0;
  // Stops at 0, since a long frame with strong drag would otherwise turn the velocity round.
  float slower = std::max(0.0f, 1 - _drag * delta);
  for (Particle& p : _particles) {
    p.age += delta;
    if (p.age >= p.life) continue;
    p.velocity = (p.velocity + _gravity * delta) * slower;
    p.position += p.velocity * delta;
    p.angle += p.spin * delta;
    _particles[kept++] = p;
  }
  _particles.resize(kept);

  if (!_isPlaying || delta <= 0) return;
  float end = _time + delta;
  // A frame that crosses the end is split: with a duration of 5, _time at 4.9 and a delta of 0.3,
  // it emits for 4.9 to 5 and then, if looping, for 0 to 0.2.
  if (_duration > 0 && end >= _duration) {
    EmitDue(_time, _duration);
    _time = 0;
    _isPlaying = _loop;
    end = std::fmod(end, _duration);
    if (!_loop) return;
  }
  EmitDue(_time, end);
  _time = end;
}

void ParticleSystem::EmitDue(float from, float to) {
  for (const ParticleBurst& burst : _bursts) {
    // Half open, so a burst that falls on the border between two frames goes off in just one of
    // them.
    if (burst.time >= from && burst.time < to) Emit(burst.count);
  }
  // At a rate of 10 and frames of 0.016 s each adds 0.16; the seventh reaches 1.12, emits one
  // particle and carries 0.12 over.
  _due += (to - from) * _rate;
  int whole = static_cast<int>(_due);
  _due -= static_cast<float>(whole);
  if (whole > 0) Emit(whole);
}

void ParticleSystem::Emit(int count) {
  _particles.reserve(static_cast<size_t>(std::max(0, _maxParticles)));
  const Mat4& world = Owner()->WorldMatrix();
  for (int i = 0; i < count && Count() < _maxParticles; ++i) {
    Particle p{};
    float lean = Random::Range(-_spread, _spread) * kDegToRad;
    // The angle is measured from up, so a lean of 0 gives (0, 1).
    Vec2 direction{std::sin(lean), std::cos(lean)};
    Vec2 start;
    if (_shape == EmissionShape::Circle) {
      float turn = Random::Range(0.0f, 2 * kPi);
      direction = {std::cos(turn), std::sin(turn)};
      // The square root spreads the points evenly over the area: a random value of 0.25 lands at
      // half the radius, inside which a quarter of the area lies.
      start = direction * (std::sqrt(Random::Value()) * _shapeSize.x / 2);
    } else if (_shape == EmissionShape::Box) {
      start = Vec2{Random::Value() - 0.5f, Random::Value() - 0.5f} * _shapeSize;
    }
    p.position = start;
    p.velocity = direction * Pick(_speed);
    p.life = Pick(_life);
    p.size = Pick(_size);
    p.angle = Pick(_angle);
    p.spin = Pick(_spin);
    p.color = _startColor;
    if (_startColorMax) {
      float shade = Random::Value();
      if (_startColorEither) shade = shade < 0.5f ? 0.0f : 1.0f;
      p.color = Lerp(_startColor, *_startColorMax, shade);
    }
    if (_sprites.size() > 1) {
      p.sprite = static_cast<uint32_t>(Random::Range(0, static_cast<int>(_sprites.size())));
    }
    if (_worldSpace) {
      p.position = world.Point(p.position);
      p.velocity = world.Direction(p.velocity).XY();
    }
    _particles.push_back(p);
  }
}

void ParticleSystem::Draw(DrawList& list, const Camera&) {
  const Mat4 place = _worldSpace ? Mat4{} : Owner()->WorldMatrix();
  for (const Particle& p : _particles) {
    float t = p.age / p.life;
    Paint paint{.color = PackColor(p.color * Sample(_colorOverLife, t, Color{})),
                .blend = _additive ? Blend::Additive : Blend::Alpha};
    float size = p.size * Sample(_sizeOverLife, t, 1.0f);
    const Sprite* sprite = p.sprite < _sprites.size() ? _sprites[p.sprite].Get() : nullptr;
    // Makes the longer side as long as the particle's size: a sprite of 2 by 1 at size 0.5 is
    // scaled by 0.25. The disc below has a diameter of 1 and needs no such step.
    if (sprite) size /= std::max(sprite->Size().x, sprite->Size().y);

    float sin = std::sin(p.angle * kDegToRad) * size, cos = std::cos(p.angle * kDegToRad) * size;
    Mat4 own{
        {cos, sin, 0, 0, -sin, cos, 0, 0, 0, 0, 1, 0, p.position.x, p.position.y, p.position.z, 1}};
    if (!_worldSpace) own = place * own;
    if (sprite) {
      DrawSprite(list, sprite->Frame(), own, paint);
    } else {
      DrawDisc(list, {}, 0.5f, own, paint);
    }
  }
}

}  // namespace engine
