#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/world/SortedDrawable.h"

namespace engine {

// Each particle draws its own value from it. Authored as [min, max].
struct FloatRange {
  float min = 0, max = 0;
};

struct ParticleBurst {
  float time = 0;  // seconds after the start, in each round
  int count = 10;
};

enum class EmissionShape : uint8_t {
  Point,   // from the origin, within `_spread` degrees around up
  Circle,  // from anywhere in a circle, outwards
  Box,     // from anywhere in a box, as from a point
};

// Small pictures that fly up and fade. Takes no memory once it has had its most particles.
class ParticleSystem : public SortedDrawable {
 public:
  void OnEnable() override;
  void OnDisable() override { Clear(); }
  void OnFrame() override;

  // Starts from the beginning, unless it plays already.
  void Play();
  // Nothing new comes; what flies goes on.
  void Stop() { _isPlaying = false; }
  // Removes what flies.
  void Clear() { _particles.clear(); }
  void Emit(int count);
  bool IsPlaying() const { return _isPlaying; }
  int Count() const { return static_cast<int>(_particles.size()); }
  bool IsAlive() const { return _isPlaying || !_particles.empty(); }

  void SetSprites(std::vector<Ref<Sprite>> sprites) { _sprites = std::move(sprites); }
  void SetStartColor(Color color);
  // Each particle takes one of the shades between the two.
  void SetStartColor(Color from, Color to);
  // Each particle takes one of the two.
  void SetStartColorEither(Color one, Color other);

  void Draw(DrawList& list, const Camera& camera) override;
  bool MayBeSeenBy(const Camera&) const override { return !_particles.empty(); }

 private:
  ENGINE_DESCRIBED(ParticleSystem);
  struct Particle {
    Vec3 position;
    Vec2 velocity;
    float age, life, size, angle, spin;
    Color color;
    uint32_t sprite;
  };
  void EmitDue(float from, float to);

  // Emission
  bool _playOnEnable = true, _loop = true;
  float _duration = 5;
  float _rate = 10;  // a second
  std::vector<ParticleBurst> _bursts;
  int _maxParticles = 200;
  EmissionShape _shape = EmissionShape::Point;
  Vec2 _shapeSize{1, 1};  // the box, or the circle's width
  float _spread = 30;
  // Each particle
  FloatRange _life{1, 1}, _speed{1, 1}, _size{0.2f, 0.2f};
  FloatRange _angle, _spin;  // degrees, degrees a second
  Color _startColor;
  std::optional<Color> _startColorMax;
  bool _startColorEither = false;     // no shades between the two
  std::vector<Ref<Sprite>> _sprites;  // one of them; a disc without any
  // Over its life
  Vec2 _gravity;
  float _drag = 0;                    // share of the speed lost in a second
  std::vector<float> _sizeOverLife;   // factors at even distances
  std::vector<Color> _colorOverLife;  // likewise
  bool _worldSpace = true;            // or they move along with the object
  bool _additive = false;

  std::vector<Particle> _particles;
  bool _isPlaying = false;
  float _time = 0;
  float _due = 0;  // parts of a particle owed by the rate
};

}  // namespace engine
