// What the player builds, and what is left of it after closing the game.
#include <gmock/gmock.h>

#include <random>

#include "HouseGame.h"
#include "engine/platform/Base64.h"

namespace house_activities {
namespace {

using testing::ElementsAre;

// Wraps the JSON the way the house file is stored, so that a test can plant a file by hand.
std::string FileOf(const std::string& json) {
  return engine::ToBase64(json);
}
// Builds one record exactly as the game writes it. Tests compare whole strings, so the field order
// and the lack of spaces matter. An orientation of -1 stands for a mirrored item.
std::string Record(const std::string& id, int x, int y, int orientation = 1) {
  return R"({"ID":")" + id + R"(","OriginCell":{"x":)" + std::to_string(x) + R"(,"y":)" +
         std::to_string(y) + R"(,"z":0},"Orientation":)" + std::to_string(orientation) + "}";
}
std::string Layout(const std::string& records) {
  return R"({"Furniture":[)" + records + "]}";
}

class HouseEditorTest : public HouseGame {
 protected:
  HouseEditorTest() { Edit(); }
  // Reads the file from storage rather than asking the game, so it shows what would outlive a
  // kill. Text that can't be decoded comes back as "?", which equals no layout.
  std::string Saved() const {
    return engine::FromBase64(platform->files.Read("House.bw").value_or("")).value_or("?");
  }
  // The order is that of Items(): the front layer first, then the back one, each in the builder's
  // order.
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (const GridFurnitureHolder* item : Items()) names.push_back(item->CurrentSkin()->Id());
    return names;
  }
};

TEST_F(HouseEditorTest, ItemsSnapToTheirSurface) {
  const GridShape& two = Skin("CottagePalm")->Shape();  // 2 x 2
  // Floors are rows 0, 6 and 12; ceilings rows 6 and 12.
  EXPECT_EQ(GridSystem::GetFloorCell(At({3, 4})), (GridCell{3, 1}));
  // A cell on a floor row counts for the room above it: row 6 leads to 7. Below the house the
  // lowest room is taken.
  EXPECT_EQ(GridSystem::GetFloorCell(At({3, 6})), (GridCell{3, 7}));
  EXPECT_EQ(GridSystem::GetFloorCell(At({3, -5})), (GridCell{3, 1}));
  EXPECT_EQ(GridSystem::GetCeilingShapeOrigin(At({3, 4}), two), (GridCell{3, 4}));
  // The origin is the lowest row of the shape, so two rows from 16 fill 16 and 17, right under the
  // top at 18.
  EXPECT_EQ(GridSystem::GetCeilingShapeOrigin(At({3, 15}), two), (GridCell{3, 16}));
  // Clamping keeps the shape within the outer bounds: 16 columns less a width of 2 gives 14. The
  // result still covers floor row 0 and door column 15, so it can be a place where nothing may
  // stand.
  EXPECT_EQ(GridSystem::ClampPositionToValidPosition({40, -3}, two), (GridCell{14, 0}));
  EXPECT_FALSE(GridSystem::IsCellInsideGrid({3, 6}));   // a floor
  EXPECT_FALSE(GridSystem::IsCellInsideGrid({15, 2}));  // a door
  EXPECT_FALSE(GridSystem::IsCellInsideGrid({16, 2}));
  EXPECT_TRUE(GridSystem::IsCellInsideGrid({3, 5}));
}

TEST_F(HouseEditorTest, OnlyItemsOfOneKindAreInEachOthersWay) {
  Build("CottageSofa", {2, 1});
  Build("CottageLamp", {2, 4});
  // Shares its origin cell with the sofa and still builds, since windows are kept in another
  // layer.
  Build("SquareWindow", {2, 1});
  for (auto [name, cell] :
       {std::pair("CottageStool", GridCell{5, 1}), std::pair("SkyLantern", GridCell{3, 4}),
        std::pair("RoundWindow", GridCell{1, 2})}) {
    GridFurnitureHolder* item = Take(name, cell);
    EXPECT_FALSE(drawer->ConfirmBuildFurniture()) << name;
    EXPECT_EQ(drawer->CurrentHolder(), item) << name;
    // A refused item stays in hand, so it has to go before the next one is taken.
    drawer->RemoveFurniture();
  }
  EXPECT_THAT(Names(), ElementsAre("CottageSofa", "CottageLamp", "SquareWindow"));
}

TEST_F(HouseEditorTest, TapsTakeAndConfirm) {
  GridFurnitureHolder* sofa = Build("CottageSofa", {1, 1});
  GridFurnitureHolder* stool = Build("CottageStool", {8, 1});
  // The tap hits a cell that the sofa covers, not its origin. Taps pass false here; the tests that
  // go on to drag pass true.
  drawer->SelectFurniture(At({2, 1}), false);
  EXPECT_EQ(drawer->CurrentHolder(), sofa);
  // Another item: the first one is confirmed.
  drawer->SelectFurniture(At({9, 2}), false);
  EXPECT_EQ(drawer->CurrentHolder(), stool);
  // A new one that is in the way stays in hand until it has room.
  drawer->SelectFurniture(At({12, 4}), false);
  // The tap hit no item, so the stool was confirmed where it stood and the hand is empty.
  EXPECT_FALSE(drawer->CurrentHolder());
  // The table overlaps the sofa, so the tap on the stool can't confirm it and must not swap it
  // either.
  GridFurnitureHolder* table = Take("CottageTable", {2, 1});
  drawer->SelectFurniture(At({8, 1}), false);
  EXPECT_EQ(drawer->CurrentHolder(), table);
}

TEST_F(HouseEditorTest, AWindowTakesThePlaceNearestToTheFinger) {
  GridFurnitureHolder* window = Build("SquareWindow", {5, 8});
  Play(0.5);
  engine::Vec3 finger = At({5, 8}), cell = engine::Vec3(GridSystem::CellSize());
  drawer->SelectFurniture(finger, true);
  for (auto [way, row] : {std::pair(0.0f, 8), {0.7f, 9}, {-0.7f, 7}}) {
    // Each move is measured from where the window was grabbed, not from the last move. One cell to
    // the right gives column 6; 0.7 of a cell up rounds to row 9 and 0.7 down to row 7, where
    // cutting off the fraction would leave row 8.
    drawer->UpdatePreviewPosition(finger + engine::Vec3(cell.x, cell.y * way));
    EXPECT_EQ(window->TemporalCell, (GridCell{6, row}));
  }
}

// A confirmed item that is dropped where it can't be goes back.
TEST_F(HouseEditorTest, ARefusedDropGoesBack) {
  GridFurnitureHolder* sofa = Build("CottageSofa", {1, 1});
  Build("CottageStool", {8, 1});
  drawer->SelectFurniture(At({1, 1}), true);
  // Grabbed by its origin cell, the sofa would now start at column 7 and run into the stool at 8.
  drawer->UpdatePreviewPosition(At({7, 1}));
  drawer->PLaceFurniture();
  EXPECT_EQ(sofa->TemporalCell, (GridCell{1, 1}));
  // The sofa is still in hand after going back, and its old cells are free for it to be confirmed
  // again.
  EXPECT_TRUE(drawer->ConfirmBuildFurniture());
}

TEST_F(HouseEditorTest, SurvivesAKillAtAnyMoment) {
  Build("CottageSofa", {1, 1});
  GridFurnitureHolder* table = Take("CottageTable", {6, 7});
  // Mirrored before it is confirmed, so the one save that follows has to carry the orientation.
  drawer->MirrorFurniture();
  drawer->ConfirmBuildFurniture();
  Build("SquareWindow", {3, 9});
  std::string layout = Layout(Record("CottageSofa", 1, 1) + "," + Record("CottageTable", 6, 7, -1) +
                              "," + Record("SquareWindow", 3, 9));
  EXPECT_EQ(Saved(), layout);
  // In hand, and not where it was: nothing is confirmed yet.
  drawer->SelectLayer(GridSystem::SurfaceType::Floor);
  drawer->SelectFurniture(At({7, 7}), true);
  drawer->UpdatePreviewPosition(At({2, 13}));
  drawer->PLaceFurniture();
  EXPECT_NE(table->TemporalCell, (GridCell{6, 7}));
  // Several rounds, because a load that reordered, dropped or rewrote records might do its harm
  // one start later.
  for (int i = 0; i < 3; ++i) {
    Kill();
    Open();
    EXPECT_THAT(Names(), ElementsAre("CottageSofa", "CottageTable", "SquareWindow"));
    // Items() is asked anew, as the holders from before Kill() belong to the ended game. Index 1
    // is the table, second in the front layer.
    EXPECT_TRUE(Items()[1]->IsFlipped());
    EXPECT_EQ(Saved(), layout);
  }
}

// What this version can't read stays in the file, in its place, and never stops the rest.
TEST_F(HouseEditorTest, KeepsWhatItDoesNotKnow) {
  std::string unknown = Record("Spaceship", 9, 1);
  // Written while the old game still runs. Reopen() quits that one first, so this also needs
  // quitting to leave the file alone.
  platform->files.Write("House.bw", FileOf(Layout(Record("CottageSofa", 1, 1) + "," + unknown +
                                                  "," + Record("CottageStool", 7, 1))));
  Reopen();
  EXPECT_THAT(Names(), ElementsAre("CottageSofa", "CottageStool"));
  Edit();
  Build("CottagePalm", {12, 1});
  // The unknown record keeps its place between its neighbours, and the new item goes to the end.
  EXPECT_EQ(Saved(), Layout(Record("CottageSofa", 1, 1) + "," + unknown + "," +
                            Record("CottageStool", 7, 1) + "," + Record("CottagePalm", 12, 1)));
  // The file could be read as a whole, so no copy is put aside.
  EXPECT_FALSE(platform->files.Exists("House.bw.kept"));
}

TEST_F(HouseEditorTest, ReadsWhatIsLeftOfADamagedFile) {
  std::string sofa = Record("CottageSofa", 1, 1), stool = Record("CottageStool", 7, 1);
  std::string whole = FileOf(Layout(sofa + "," + stool));
  std::string garbled = whole;
  // Four characters of Base64 carry three bytes, so character 30 belongs to bytes 21 to 23. The
  // first record begins at byte 14, which puts the damage into its ID.
  garbled[30] = '\x01';  // within the first record
  std::string later = FileOf(R"({"Version":9,"Furniture":[)" + sofa + "," + stool + "]}");
  struct Case {
    std::string file;
    std::vector<std::string> items;
  };
  // Cutting 40 characters takes 30 bytes: the closing "]}" and the last 28 of the stool's record,
  // so the sofa alone is whole. The file with a higher version gives all its items but is still
  // copied.
  for (const Case& c :
       {Case{whole.substr(0, whole.size() - 40), {"CottageSofa"}}, Case{garbled, {"CottageStool"}},
        Case{"not a house", {}}, Case{later, {"CottageSofa", "CottageStool"}}}) {
    platform->files.Write("House.bw", c.file);
    engine::LogCapture log;
    Reopen();
    EXPECT_EQ(Names(), c.items) << c.file;
    // The copy holds the raw text, not a repaired one, and each round replaces that of the round
    // before.
    EXPECT_EQ(platform->files.Read("House.bw.kept"), c.file);
    EXPECT_EQ(platform->files.Read("House.bw"), c.file) << "Loading must not write it";
  }
}

TEST_F(HouseEditorTest, ClearsTheRoomWithAnItemInHand) {
  Build("CottageSofa", {1, 1});
  Build("SquareWindow", {3, 2});
  drawer->SelectLayer(GridSystem::SurfaceType::Floor);
  drawer->SelectFurniture(At({2, 1}), false);
  ASSERT_TRUE(drawer->CurrentHolder());
  // The floor layer is chosen and the sofa is in hand, yet the window on the other layer has to go
  // as well.
  drawer->ClearRoom(false);
  EXPECT_FALSE(drawer->CurrentHolder());
  EXPECT_THAT(Names(), ElementsAre());
  EXPECT_EQ(Saved(), Layout(""));
  Play(0.5);
}

TEST_F(HouseEditorTest, LeavesNothingInTheAir) {
  Build("CottageSofa", {1, 1});
  Take("CottageTable", {2, 1});  // in the way
  // Leaving the editor settles what is in hand. A new item without room is dropped, while a
  // confirmed one, as further down, returns to its last confirmed cell.
  Edit(false);
  EXPECT_FALSE(drawer->CurrentHolder());
  EXPECT_THAT(Names(), ElementsAre("CottageSofa"));
  Edit();
  drawer->SelectFurniture(At({2, 1}), true);
  drawer->UpdatePreviewPosition(At({14, 4}));  // at a door
  Edit(false);
  EXPECT_EQ(Saved(), Layout(Record("CottageSofa", 1, 1)));
}

// Whatever the fingers do: nothing overlaps, nothing is lost, and the file tells what stands there.
TEST_F(HouseEditorTest, StandsUpToWildFingers) {
  // A fixed seed repeats the same run each time. The numbers come straight from the generator,
  // whose sequence the standard fixes, unlike that of the library's distributions.
  std::mt19937 chance(3);
  auto draw = [&](int below) { return static_cast<int>(chance() % static_cast<unsigned>(below)); };
  // Columns go from -1 to 16 and rows from -1 to 18, one cell beyond the grid on each side. The
  // braces also fix which coordinate is drawn first.
  auto finger = [&] { return At({draw(18) - 1, draw(20) - 1}); };
  std::vector<GridSkinData*> skins = engine::Assets::LoadAll<GridSkinData>("inn/house/");
  for (int i = 0; i < 3000; ++i) {
    switch (draw(8)) {
      case 0: {
        GridSkinData* skin = skins[static_cast<size_t>(draw(static_cast<int>(skins.size())))];
        drawer->SpawnNewItem(skin, engine::Camera::Main()->WorldToScreen(finger()).XY());
        break;
      }
      case 1:
      case 2:
        drawer->SelectFurniture(finger(), draw(2) == 0);
        break;
      case 3:
      case 4:
        drawer->UpdatePreviewPosition(finger());
        drawer->PLaceFurniture();
        break;
      case 5:
        drawer->MirrorFurniture();
        break;
      case 6:
        if (draw(4) == 0) {
          drawer->RemoveFurniture();
        } else {
          drawer->ConfirmBuildFurniture();
        }
        break;
      default:
        // One time in three this leaves the editor, and the steps after it go on calling the
        // drawer all the same.
        Edit(draw(3) > 0);
        Play(0.1);
    }
  }
  // Settles the hand first, so that every item left is a confirmed one and belongs in the file.
  Edit(false);
  Play(1);
  std::vector<GridFurnitureHolder*> items = Items();
  // Without a few items the checks below would pass on an empty house.
  EXPECT_GT(items.size(), 5u);
  std::string records;
  for (GridFurnitureHolder* item : items) {
    EXPECT_TRUE(item->IsInsideGrid()) << item->CurrentSkin()->Id();
    // Asked about an item that already stands there, so its own cells must not count against it.
    EXPECT_TRUE(builder->IsGridAvailable(item)) << item->CurrentSkin()->Id();
    GridCell cell = item->OriginCell();
    std::string record =
        Record(item->CurrentSkin()->Id(), cell.x, cell.y, item->IsFlipped() ? -1 : 1);
    EXPECT_THAT(Saved(), testing::HasSubstr(record));
    records += record;
  }
  // Finding each record doesn't rule out extra ones, but the length does: the empty layout, the
  // records and one comma fewer than there are items.
  EXPECT_EQ(Saved().size(), Layout("").size() + records.size() + items.size() - 1);
  // A holder in the scene that the builder doesn't know would be a leftover.
  EXPECT_EQ(engine::FindAll<GridFurnitureHolder>().size(), items.size());
}

TEST_F(HouseEditorTest, EveryPieceStandsInTheMiddleOfItsCells) {
  int pieces = 0;
  std::set<std::string> ids;
  for (auto* skin : engine::Assets::LoadAll<GridSkinData>("inn/house/")) {
    ++pieces;
    // A saved record names its item by the ID alone, so two skins must not share one.
    EXPECT_TRUE(ids.insert(skin->Id()).second) << skin->Id();
    // With a GetShapeWidth() of 1 the middle lies at 0.5 * 2, one whole cell from the left edge.
    float half =
        0.5f * GridSystem::CellSize().x * static_cast<float>(skin->Shape().GetShapeWidth() + 1);
    EXPECT_NEAR(skin->FurnitureDisplacement().x, half, 0.01f) << skin->Id();
  }
  EXPECT_GE(pieces, 40);
}

TEST_F(HouseEditorTest, TheOutlineGoesAroundTheCells) {
  using Corners = std::vector<GridCell>;
  // The points are corners of cells, not cells. They run clockwise from the lower left, and the
  // first is repeated to close the line.
  EXPECT_EQ(GridShapeHighlighter::Outline({{2, 3}}),
            (Corners{{2, 3}, {2, 4}, {3, 4}, {3, 3}, {2, 3}}));
  // An L: its foot to the right.
  EXPECT_EQ(GridShapeHighlighter::Outline({{0, 0}, {0, 1}, {1, 0}}),
            (Corners{{0, 0}, {0, 2}, {1, 2}, {1, 1}, {2, 1}, {2, 0}, {0, 0}}));
}

}  // namespace
}  // namespace house_activities
