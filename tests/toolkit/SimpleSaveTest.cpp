/*
 * Saves values as encoded JSON files and loads them back, including files that are missing,
 * damaged or newer than the preferences stored beside them. The tests look straight into the
 * platform's files and preferences to check what was really kept.
 */
#include "toolkit/records/SimpleSave.h"

#include <gmock/gmock.h>

#include "TestGame.h"

namespace toolkit {
namespace {

struct Room {
  std::string name;
  std::vector<int> beds;
};
ENGINE_TYPE(Room) {
  type.Field("name", &Room::name);
  type.Field("beds", &Room::beds);
}

using SimpleSaveTest = engine::TestGame;

TEST_F(SimpleSaveTest, KeepsTheDocument) {
  SimpleSave::SaveFile(42, "Number");
  // The number is written as the text 42 and stored in Base64.
  EXPECT_EQ(platform->files.Read("Number"), "NDI=");
  SimpleSave::SaveFile(Room{"Sunny", {1}}, "House.bw");
  SimpleSave::SaveFile(Room{"Föhn", {1, 2}}, "House.bw");
  Room room = SimpleSave::LoadSaveFile<Room>("House.bw");
  EXPECT_EQ(room.name, "Föhn");
  EXPECT_THAT(room.beds, testing::ElementsAre(1, 2));
}

TEST_F(SimpleSaveTest, WhatCantBeReadIsSetAside) {
  // A missing file gives a default Room, and loading must not create the file.
  EXPECT_EQ(SimpleSave::LoadSaveFile<Room>("House.bw").name, "");
  EXPECT_FALSE(platform->files.Exists("House.bw"));
  for (const char* broken : {"{\"name\": \"plain\"}", "e30", "eyJuYW1lIjog"}) {
    engine::LogCapture log;
    platform->files.Write("House.bw", broken);
    EXPECT_EQ(SimpleSave::LoadSaveFile<Room>("House.bw").name, "");
    EXPECT_TRUE(log.Has(engine::LogLevel::Error, "House.bw"));
    // The unreadable text is kept unchanged under a second name, so a later save cannot destroy
    // it.
    EXPECT_EQ(platform->files.Read("House.bw.damaged"), broken);
  }
}

// The file is written at once, the rest of the frame when it ends.
TEST_F(SimpleSaveTest, AKillLeavesNoHalfFrame) {
  SimpleSave::SaveFile(Room{"Old", {}}, "House.bw");
  std::string kept = platform->preferences.GetText("File-House.bw");
  SimpleSave::SaveFile(Room{"New", {}}, "House.bw");
  // Putting the old preference back imitates a kill after the file was written but before the
  // preferences were: loading must follow the preference and return Old.
  platform->preferences.SetText("File-House.bw", kept);
  EXPECT_EQ(SimpleSave::LoadSaveFile<Room>("House.bw").name, "Old");
}

}  // namespace
}  // namespace toolkit
