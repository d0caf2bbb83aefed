/*
 * Samples easing functions and keyed curves at chosen times and compares them with values worked
 * out by hand. Authored builds a curve from JSON, which may be a list of keys or the name of an
 * ease.
 */
#include "engine/motion/Curve.h"

#include <gtest/gtest.h>

#include <cfloat>

#include "engine/core/Json.h"

namespace engine {
namespace {

TEST(EaseTest, RunsFromZeroToOneAndTheOutFormsMirrorTheInForms) {
  // Value 0 is skipped, and an ease declared after InOutBounce would not be covered.
  for (int i = 1; i <= static_cast<int>(Ease::InOutBounce); ++i) {
    Ease ease = static_cast<Ease>(i);
    EXPECT_EQ(Evaluate(ease, 0), 0);
    EXPECT_EQ(Evaluate(ease, 1), 1);
    EXPECT_NEAR(Evaluate(ease, 0.0001f), 0, 0.02) << EnumName(ease);
    EXPECT_NEAR(Evaluate(ease, 0.9999f), 1, 0.02) << EnumName(ease);
  }
  // The first half is 4t³, so 4 * 0.25³ = 0.0625.
  EXPECT_FLOAT_EQ(Evaluate(Ease::InOutCubic, 0.25f), 0.0625f);
  EXPECT_NEAR(Evaluate(Ease::OutBack, 0.58f), 1.1, 0.001);
  EXPECT_NEAR(Evaluate(Ease::OutBounce, 1 / 2.75f), 1, 0.001);
  EXPECT_EQ(ParseEase("out back"), Ease::OutBack);
  EXPECT_EQ(ParseEase("ease in out"), Ease::InOutSine);
  EXPECT_EQ(ParseEase("sideways"), std::nullopt);
}

Curve Authored(const char* text) {
  return json::FromFields<Curve>(text).value();
}

TEST(CurveTest, HoldsItsEndsAndStaysBetweenItsPoints) {
  Curve curve = Authored("[[0, 1], [1, 3], [2, 3], [4, 0]]");
  EXPECT_EQ(curve.Evaluate(-1), 1);
  EXPECT_EQ(curve.Evaluate(FLT_MAX), 0);
  EXPECT_EQ(curve.LastTime(), 4);
  EXPECT_EQ(curve.Keys()[2].time, 2);
  // Between two equal keys the curve must stay flat, although its neighbours rise and fall.
  for (float t = 1; t <= 2; t += 0.1f) EXPECT_NEAR(curve.Evaluate(t), 3, 1e-5);
  EXPECT_FLOAT_EQ(Authored("[[0, 0], [2, 1]]").Evaluate(0.5f), 0.25f);
  // With both slopes zero this is 3t² - 2t³: 0.1875 - 0.03125 = 0.15625.
  EXPECT_FLOAT_EQ(Authored("[[0, 0, 0, 0], [1, 1, 0, 0]]").Evaluate(0.25f), 0.15625f);
  EXPECT_NEAR(Authored("\"out back\"").Evaluate(0.58f), 1.1, 0.002);
  EXPECT_EQ(Curve().Evaluate(1), 0);
}

TEST(CurveTest, MirroredPlaysBackwards) {
  Curve curve = Curve::Of(Ease::OutBack);
  Curve mirrored = curve.Mirrored();
  float top = mirrored.Evaluate(0);
  for (float t = 0; t <= 1; t += 0.125f) {
    EXPECT_NEAR(mirrored.Evaluate(t), top + 1 - curve.Evaluate(1 - t), 1e-4);
  }
}

}  // namespace
}  // namespace engine
