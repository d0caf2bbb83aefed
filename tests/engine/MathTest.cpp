#include "engine/core/Math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Math, EulerAnglesSurviveTheRoundTrip) {
  for (Vec3 degrees : {Vec3{0, 0, 270}, Vec3{30, 200, 10}, Vec3{350, 20, 300}}) {
    Vec3 back = Quat::Euler(degrees).EulerAngles();
    EXPECT_LT(Distance(back, degrees), 0.01f);
  }
}

TEST(Math, InverseUndoesAMirroredTransform) {
  Mat4 m = Mat4::TRS({3, -2, 5}, Quat::Euler({10, 20, 30}), {-2, 3, 1});
  EXPECT_LT(Distance(m.Inverse().Point(m.Point({1, 2, 3})), {1, 2, 3}), 1e-4f);
}

}  // namespace
}  // namespace engine
