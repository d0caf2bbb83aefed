/*
 * Does the longer calculations for rotations and matrices. Rotations are made from angles or
 * directions, blended, read back as angles, or put into a matrix by `TRS`. A matrix element lies
 * at `m[column * 4 + row]` throughout. Nothing is kept between calls.
 */
#include "engine/core/Math.h"

namespace engine {

Quat Quat::Euler(Vec3 degrees) {
  // A quaternion holds the sine and cosine of half the turn: 90 degrees about z gives z and w of
  // about 0.707.
  Vec3 h = degrees * (kDegToRad * 0.5f);
  if (h.x == 0 && h.y == 0) return {0, 0, std::sin(h.z), std::cos(h.z)};
  Quat qx{std::sin(h.x), 0, 0, std::cos(h.x)};
  Quat qy{0, std::sin(h.y), 0, std::cos(h.y)};
  Quat qz{0, 0, std::sin(h.z), std::cos(h.z)};
  // The rightmost factor turns a vector first. `EulerAngles` takes apart just this order, so the
  // two must change together.
  return qy * qx * qz;
}

Vec3 Quat::EulerAngles() const {
  auto wrap = [](float a) {
    if (a >= 0 && a < 360.0f) return a;
    // `fmod` keeps the sign: -450 becomes -90, then 270.
    a = std::fmod(a, 360.0f);
    return a < 0 ? a + 360.0f : a;
  };
  // Nearly everything only turns in the picture's plane.
  if (x == 0 && y == 0) return {0, 0, wrap(2.0f * std::atan2(z, w) * kRadToDeg)};
  float sinX = 2.0f * (w * x - y * z);
  Vec3 r;
  // With x at 90 degrees up or down, y and z turn about the same axis and can't be told apart, so
  // y takes the whole turn: x 90, y 30, z 10 comes back as 90, 20, 0. The test also keeps a sine
  // rounded past 1 away from `asin`, which would give NaN.
  if (std::fabs(sinX) > 0.99999f) {
    r.x = std::copysign(90.0f, sinX);
    r.y = 2.0f * std::atan2(y, w) * kRadToDeg;
    r.z = 0;
  } else {
    r.x = std::asin(sinX) * kRadToDeg;
    r.y = std::atan2(2.0f * (w * y + x * z), 1.0f - 2.0f * (x * x + y * y)) * kRadToDeg;
    r.z = std::atan2(2.0f * (w * z + x * y), 1.0f - 2.0f * (x * x + z * z)) * kRadToDeg;
  }
  return {wrap(r.x), wrap(r.y), wrap(r.z)};
}

Quat Quat::Look(Vec3 forward, Vec3 up) {
  Vec3 z = forward.Normalized();
  Vec3 x = up.Cross(z).Normalized();
  Vec3 y = z.Cross(x);
  // `Normalized` leaves zero here when `forward` is zero or parallel to `up`.
  if (x == Vec3{}) return {};
  // Of the four components the largest is found first, to divide by it.
  float trace = x.x + y.y + z.z;
  if (trace > 0) {
    // `trace + 1` is four times w squared, so `s` is 4w, and the differences below are 4w times
    // the other components. No turn has trace 3, which makes `s` 4 and w 1.
    float s = 2 * std::sqrt(trace + 1);
    return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
  }
  // After a half turn w is 0 and can't be the divisor; the largest diagonal element tells which
  // component can.
  if (x.x > y.y && x.x > z.z) {
    float s = 2 * std::sqrt(1 + x.x - y.y - z.z);
    return {s / 4, (x.y + y.x) / s, (z.x + x.z) / s, (y.z - z.y) / s};
  }
  if (y.y > z.z) {
    float s = 2 * std::sqrt(1 + y.y - x.x - z.z);
    return {(x.y + y.x) / s, s / 4, (y.z + z.y) / s, (z.x - x.z) / s};
  }
  float s = 2 * std::sqrt(1 + z.z - x.x - y.y);
  return {(z.x + x.z) / s, (y.z + z.y) / s, s / 4, (x.y - y.x) / s};
}

Quat SlerpUnclamped(Quat a, Quat b, float t) {
  float dot = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  // A quaternion and its negative are the same rotation; flipping one picks the shorter arc.
  if (dot < 0) {
    b = {-b.x, -b.y, -b.z, -b.w};
    dot = -dot;
  }
  float wa = 1.0f - t, wb = t;
  // For nearly equal rotations the sine nears 0, so the plain linear weights stay, and the
  // division by the length below makes up for them.
  if (dot < 0.9995f) {
    float angle = std::acos(dot), s = std::sin(angle);
    wa = std::sin(wa * angle) / s;
    wb = std::sin(wb * angle) / s;
  }
  Quat q{a.x * wa + b.x * wb, a.y * wa + b.y * wb, a.z * wa + b.z * wb, a.w * wa + b.w * wb};
  float l = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  return {q.x / l, q.y / l, q.z / l, q.w / l};
}

// Scales first, then turns, then moves. The first three columns are the turned axes, each times
// its scale.
Mat4 Mat4::TRS(Vec3 p, Quat q, Vec3 s) {
  float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z;
  float xy = q.x * q.y, xz = q.x * q.z, yz = q.y * q.z;
  float wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
  return {{(1 - 2 * (yy + zz)) * s.x, 2 * (xy + wz) * s.x, 2 * (xz - wy) * s.x, 0,
           2 * (xy - wz) * s.y, (1 - 2 * (xx + zz)) * s.y, 2 * (yz + wx) * s.y, 0,
           2 * (xz + wy) * s.z, 2 * (yz - wx) * s.z, (1 - 2 * (xx + yy)) * s.z, 0, p.x, p.y, p.z,
           1}};
}

// Maps the box to -1..1 on each axis. The view looks along -z: z = -n becomes -1 and z = -f
// becomes 1.
Mat4 Mat4::Ortho(float l, float r, float b, float t, float n, float f) {
  return {{2 / (r - l), 0, 0, 0, 0, 2 / (t - b), 0, 0, 0, 0, -2 / (f - n), 0, -(r + l) / (r - l),
           -(t + b) / (t - b), -(f + n) / (f - n), 1}};
}

Mat4 Mat4::Perspective(float fovY, float aspect, float n, float f) {
  float k = 1.0f / std::tan(fovY * kDegToRad * 0.5f);
  // The -1 makes w equal to -z, so the division in `Project` shrinks what is farther away.
  return {{k / aspect, 0, 0, 0, 0, k, 0, 0, 0, 0, -(f + n) / (f - n), -1, 0, 0,
           -2 * f * n / (f - n), 0}};
}

Mat4 Mat4::operator*(const Mat4& o) const {
  Mat4 r;
  for (int c = 0; c < 4; ++c) {
    for (int row = 0; row < 4; ++row) {
      float sum = 0;
      for (int k = 0; k < 4; ++k) sum += m[k * 4 + row] * o.m[c * 4 + k];
      r.m[c * 4 + row] = sum;
    }
  }
  return r;
}

Vec3 Mat4::Project(Vec3 p) const {
  float w = m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15];
  // With w at 0 there is no finite image, and the point comes back undivided.
  return w != 0 ? Point(p) / w : Point(p);
}

Mat4 Mat4::Inverse() const {
  // Gauss-Jordan with partial pivoting.
  float a[4][8];
  // The left half is this matrix, the right half the identity. Row steps that turn the left into
  // the identity turn the right into the inverse.
  for (int r = 0; r < 4; ++r) {
    for (int c = 0; c < 4; ++c) {
      a[r][c] = m[c * 4 + r];
      a[r][c + 4] = r == c ? 1.0f : 0.0f;
    }
  }
  for (int i = 0; i < 4; ++i) {
    int pivot = i;
    for (int r = i + 1; r < 4; ++r) {
      // Dividing by the largest candidate keeps rounding errors small.
      if (std::fabs(a[r][i]) > std::fabs(a[pivot][i])) pivot = r;
    }
    if (std::fabs(a[pivot][i]) < 1e-12f) return {};
    std::swap(a[i], a[pivot]);
    float d = 1.0f / a[i][i];
    for (float& v : a[i]) v *= d;
    for (int r = 0; r < 4; ++r) {
      if (r == i) continue;
      // Taken out first, as the loop overwrites `a[r][i]` while later columns still need it.
      float k = a[r][i];
      for (int c = 0; c < 8; ++c) a[r][c] -= k * a[i][c];
    }
  }
  Mat4 out;
  for (int r = 0; r < 4; ++r) {
    for (int c = 0; c < 4; ++c) out.m[c * 4 + r] = a[r][c + 4];
  }
  return out;
}

}  // namespace engine
