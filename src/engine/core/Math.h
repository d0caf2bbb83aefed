/*
 * Gives the value types for positions, colours, areas, rotations and transforms, with the blends
 * between them. A rotation applies to a vector by `*`; a matrix applies by `Point`, `Direction` or
 * `Project`, depending on whether its offset and its w count. `Quat` and `Mat4` products apply the
 * right-hand side first. The types hold plain values and share no state, so a call's result
 * depends on its arguments alone.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

namespace engine {

constexpr float kPi = 3.14159265358979f;
constexpr float kDegToRad = kPi / 180.0f;
constexpr float kRadToDeg = 180.0f / kPi;

// NaN fails the first comparison and so gives 0.
inline float Clamp01(float v) {
  return v > 0.0f ? (v < 1.0f ? v : 1.0f) : 0.0f;
}
// `t` is clamped to 0..1; see LerpUnclamped for overshooting eases.
inline float Lerp(float a, float b, float t) {
  return a + (b - a) * Clamp01(t);
}
// Going from 0 to 10 with `t` at 1.2 gives 12. At `t` = 1 rounding may leave the result slightly
// off `b`.
inline float LerpUnclamped(float a, float b, float t) {
  return a + (b - a) * t;
}

struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
  // Multiplies component by component, as for a scale; `Dot` gives the sum of the products.
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  // Compares exactly, so values that differ by rounding alone are unequal.
  constexpr bool operator==(const Vec2&) const = default;
  float Length() const { return std::sqrt(x * x + y * y); }
  constexpr float Dot(Vec2 o) const { return x * o.x + y * o.y; }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Not explicit, so a `Vec2` can be passed where a `Vec3` is taken, and lies at z = 0.
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

  constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vec3 operator-() const { return {-x, -y, -z}; }
  constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
  constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
  constexpr Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
  constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
  constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
  constexpr bool operator==(const Vec3&) const = default;
  constexpr Vec2 XY() const { return {x, y}; }
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
  constexpr float Dot(Vec3 o) const { return x * o.x + y * o.y + z * o.z; }
  // The order counts: x cross y gives +z, y cross x gives -z.
  constexpr Vec3 Cross(Vec3 o) const {
    return {y * o.z - z * o.y, z * o.x - x * o.z, x * o.y - y * o.x};
  }
  // The zero vector stays zero.
  Vec3 Normalized() const {
    float l = Length();
    // Lengths up to 1e-6 count as zero, since dividing by them would blow up rounding noise.
    // `Quat::Look` relies on the exact zero to notice directions it can't use.
    return l > 1e-6f ? *this / l : Vec3{};
  }
};

// One clamped `t` serves both components, so the result stays on the line between the ends.
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) {
  return a + (b - a) * Clamp01(t);
}
inline Vec3 Lerp(Vec3 a, Vec3 b, float t) {
  return a + (b - a) * Clamp01(t);
}
inline Vec2 LerpUnclamped(Vec2 a, Vec2 b, float t) {
  return a + (b - a) * t;
}
inline Vec3 LerpUnclamped(Vec3 a, Vec3 b, float t) {
  return a + (b - a) * t;
}
inline float Distance(Vec2 a, Vec2 b) {
  return (a - b).Length();
}
inline float Distance(Vec3 a, Vec3 b) {
  return (a - b).Length();
}

// Straight (not premultiplied) colour, each channel 0..1.
struct Color {
  // Opaque white, which leaves the other colour unchanged in a product.
  float r = 1, g = 1, b = 1, a = 1;

  constexpr bool operator==(const Color&) const = default;
  // Tints, alpha included: two alphas of 0.5 give 0.25. Nothing is clamped, so channels above 1
  // stay above 1.
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

inline Color Lerp(Color a, Color b, float t) {
  // Clamped once for all four channels. Alpha is blended on its own and doesn't weight the
  // colours.
  t = Clamp01(t);
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t,
          a.a + (b.a - a.a) * t};
}

// Axis-aligned, `x`, `y` being the lower left corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr bool operator==(const Rect&) const = default;
  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vec2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr bool Contains(Vec2 p) const {
    // The left and lower edges belong to the rectangle, the right and top ones don't, so a point
    // on the edge shared by two neighbours is in just one of them. A rectangle without width or
    // height contains nothing.
    return p.x >= x && p.x < Right() && p.y >= y && p.y < Top();
  }
};

// The axis times the sine of half the angle in `x`, `y`, `z`, the cosine in `w`; the default is no
// turn. Turning vectors and `Inverse` need unit length, which nothing here enforces on values set
// by hand.
struct Quat {
  float x = 0, y = 0, z = 0, w = 1;

  constexpr bool operator==(const Quat&) const = default;
  // Turns by `o` first, then by this one; swapping the two generally gives another rotation.
  constexpr Quat operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
  }
  constexpr Vec3 operator*(Vec3 v) const {
    Vec3 u{x, y, z};
    // Gives the same as q * v * inverse of q with fewer multiplications. A quarter turn about z
    // takes (1, 0, 0) as follows: `t` is (0, 1.414, 0), `v + t * w` is (1, 1, 0), the last term
    // adds (-1, 0, 0), and the result is (0, 1, 0).
    Vec3 t = u.Cross(v) * 2.0f;
    return v + t * w + u.Cross(t);
  }
  // Flipping the axis undoes the turn, but only at unit length, as there is no division by the
  // squared length.
  constexpr Quat Inverse() const { return {-x, -y, -z, w}; }

  // Degrees, turned about z first, then x, then y.
  static Quat Euler(Vec3 degrees);
  // Turns +z to `forward` and +y as near to `up` as it goes; no turn where they tell none.
  static Quat Look(Vec3 forward, Vec3 up);
  // Each angle is in 0..360.
  Vec3 EulerAngles() const;
};

// The shortest way; `t` below 0 or above 1 goes on beyond the ends.
Quat SlerpUnclamped(Quat a, Quat b, float t);

// Column-major, for column vectors.
struct Mat4 {
  // Each group of four is a column, the identity by default. Elements 12 to 14 hold the offset
  // that `TRS` takes as position.
  std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  static Mat4 TRS(Vec3 position, Quat rotation, Vec3 scale);
  static Mat4 Ortho(float left, float right, float bottom, float top, float near, float far);
  // `fovY` in degrees.
  static Mat4 Perspective(float fovY, float aspect, float near, float far);
  // `parent * child` takes a point through `child` first.
  Mat4 operator*(const Mat4& o) const;
  // Affine transform of a point.
  Vec3 Point(Vec3 p) const {
    // Leaves out the bottom row, so a matrix from `Perspective` needs `Project` instead.
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12],
            m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
  }
  // Leaves out elements 12 to 14: moving doesn't change a direction, while scale still changes its
  // length.
  Vec3 Direction(Vec3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
  }
  // Divides by w.
  Vec3 Project(Vec3 p) const;
  // A singular matrix inverts to the identity.
  Mat4 Inverse() const;
};

}  // namespace engine
