/*
 * Checks rotations and transforms by going there and back, within a small tolerance for rounding.
 */
#include "engine/core/Math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Math, EulerAnglesSurviveTheRoundTrip) {
  // The x angles stay within 90 degrees of 0 (350 is -10), since beyond that another triple
  // describes the same rotation.
  for (Vec3 degrees : {Vec3{0, 0, 270}, Vec3{30, 200, 10}, Vec3{350, 20, 300}}) {
    Vec3 back = Quat::Euler(degrees).EulerAngles();
    EXPECT_LT(Distance(back, degrees), 0.01f);
  }
}

TEST(Math, LookingAlongARotatedAxisIsThatRotation) {
  for (Vec3 degrees : {Vec3{10, 20, 30}, Vec3{0, 180, 0}, Vec3{0, 0, 180}, Vec3{80, 190, 170}}) {
    Quat turn = Quat::Euler(degrees);
    // The forward vector has length 2 and the up vector leans towards it: neither has to be
    // normalised or perpendicular.
    Quat look = Quat::Look(turn * Vec3{0, 0, 2}, turn * Vec3{0, 1, 0.5f});
    EXPECT_LT(Distance(look * Vec3{1, 2, 3}, turn * Vec3{1, 2, 3}), 1e-4f);
  }
}

TEST(Math, InverseUndoesAMirroredTransform) {
  Mat4 m = Mat4::TRS({3, -2, 5}, Quat::Euler({10, 20, 30}), {-2, 3, 1});
  EXPECT_LT(Distance(m.Inverse().Point(m.Point({1, 2, 3})), {1, 2, 3}), 1e-4f);
}

}  // namespace
}  // namespace engine
