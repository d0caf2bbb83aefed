/*
 * Checks that cells are counted by rounding down and not toward zero, so that places left of and
 * below the grid's origin get negative cells.
 */
#include "engine/world/Grid2D.h"

#include "TestGame.h"

namespace engine {
namespace {

using Grid2DTest = TestGame;

TEST_F(Grid2DTest, CellsReachToTheLeftAndBelow) {
  auto* grid = (new SceneObject("grid"))->Add<Grid2D>();
  grid->SetCellSize({0.5f, 2});
  grid->Owner()->SetPosition({10, 0, 0});
  EXPECT_EQ(grid->CellAt({10, 0}), (GridCell{0, 0}));
  // 0.1 to the left is -0.2 cells of 0.5, which gives cell -1.
  EXPECT_EQ(grid->CellAt({9.9f, -0.1f}), (GridCell{-1, -1}));
  EXPECT_EQ(grid->CornerOf({-1, -1}), (Vec3{9.5f, -2}));
  EXPECT_EQ(grid->CenterOf({-1, -1}), (Vec3{9.75f, -1}));
}

}  // namespace
}  // namespace engine
