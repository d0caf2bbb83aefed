/*
 * Writes SVG files and an atlas.json into a temporary folder, reads them back as pictures or a
 * whole atlas, and checks pixels, index entries and error messages. The fixture gives each test
 * its own folder and removes it afterwards. Most drawings share a view of 20 by 10, which the
 * expected pixels and sizes rely on. The packer is tested without files, by filling one page with
 * boxes until no more fit.
 */
#include "atlas/Atlas.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "atlas/Description.h"
#include "atlas/Image.h"
#include "atlas/Packer.h"

namespace atlas {
namespace {

namespace fs = std::filesystem;

// Pixels hold alpha in the top byte, then blue, green and red, so the colour #ff0000 reads
// 0xff0000ff.
constexpr uint32_t kRed = 0xff0000ff, kGreen = 0xff00ff00, kBlue = 0xffff0000;

class AtlasTest : public testing::Test {
 protected:
  AtlasTest() {
    // mkdtemp writes the final name over the XXXXXX, so it needs a string of its own that may be
    // changed.
    std::string pattern = (fs::temp_directory_path() / "atlas-XXXXXX").string();
    _root = mkdtemp(pattern.data());
  }
  ~AtlasTest() override { fs::remove_all(_root); }

  // The folder's name turns up in the results: it starts the name of each picture and names the
  // index, guests.json.
  fs::path Folder() const { return _root / "guests"; }

  void Write(const std::string& name, const std::string& text) const {
    fs::create_directories((Folder() / name).parent_path());
    // The stream is a temporary and closes at the end of the statement, so the file is complete
    // before it is read. Writing the same name again replaces the text.
    std::ofstream(Folder() / name) << text;
  }
  void WriteSvg(const std::string& name, const std::string& inside) const {
    Write(name,
          R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10">)" + inside + "</svg>");
  }

  /// The pixel in the middle of each picture's left and right half.
  std::map<std::string, std::pair<uint32_t, uint32_t>> Halves() const {
    std::map<std::string, std::pair<uint32_t, uint32_t>> halves;
    for (const Picture& picture : ReadPictures(Folder())) {
      Image image = Draw(picture);
      // These points are the middles of the halves only at scale 1, where a picture is 20 pixels
      // wide and 10 high.
      halves[picture.name] = {image.At(5, 5), image.At(15, 5)};
    }
    return halves;
  }

  fs::path _root;
};

TEST_F(AtlasTest, OneEntryDrawsACharacterInAllItsPoses) {
  WriteSvg("hamster/body.part.svg",
           R"(<defs><rect id="body" width="10" height="10" fill="#FF0000"/></defs>)");
  WriteSvg("hamster/sit.template.svg",
           R"(<?include hamster/body.part.svg?><use href="#body"/>
              <rect id="hat" display="none" x="10" width="10" height="10" fill="#00ff00"/>)");
  WriteSvg("hamster/walk1.template.svg",
           R"(<?include hamster/body.part.svg?><use href="#body" x="10"/>)");
  // The maid swaps red and green, which works only if both are replaced in one pass; one after the
  // other would leave a single colour. The cook inherits poses and colours from _base, which
  // itself yields no picture.
  Write("atlas.json", R"({"instances": {
    "_base": {"poses": "hamster/*", "colors": {"#ff0000": "#0000ff"}},
    "cook": {"extends": "_base", "show": ["h*t"]},
    "maid": {"poses": "hamster/*", "colors": {"#ff0000": "#00ff00", "#00ff00": "#ff0000"},
             "show": ["hat"]},
    "icon": {"template": "hamster/sit", "hide": ["body"]}}})");
  using testing::Pair;
  // The hat is asked for though walk1 has none; one pose with it is enough. The icon is empty
  // because its body is hidden and its hat stays undisplayed.
  EXPECT_THAT(Halves(), testing::ElementsAre(Pair("guests/cook/sit", Pair(kBlue, kGreen)),
                                             Pair("guests/cook/walk1", Pair(0, kBlue)),
                                             Pair("guests/icon", Pair(0, 0)),
                                             Pair("guests/maid/sit", Pair(kGreen, kRed)),
                                             Pair("guests/maid/walk1", Pair(0, kGreen))));
}

TEST_F(AtlasTest, IndexDescribesTheTrimmedPictureAndItsVariants) {
  WriteSvg("bed.svg", R"(<rect x="2" y="1" width="6" height="4" fill="#ff0000"/>)");
  Write("atlas.json", R"({"scale": 2, "sprites": {
    "*": {"pivot": [0.5, 0], "variants": {"green": {"#ff0000": "#00ff00"}}}}})");
  // At scale 2 the picture is 40 by 20, and the bed covers x 4 to 16 and y 2 to 10, which trims to
  // 12 by 8.
  BuildAtlas(Folder(), _root / "out");
  auto index = nlohmann::json::parse(std::ifstream(_root / "out/guests.json"));
  ASSERT_EQ(index["pages"].size(), 1u);
  EXPECT_TRUE(fs::exists(_root / "out" / index["pages"][0]["file"]));
  ASSERT_EQ(index["sprites"].size(), 2u);
  nlohmann::json bed = index["sprites"]["guests/bed@green"];
  EXPECT_EQ(bed["rect"][2], 12);
  EXPECT_EQ(bed["rect"][3], 8);
  // The second number counts from the bottom: 20 - 2 - 8 = 10.
  EXPECT_EQ(bed["offset"], nlohmann::json({4, 10}));
  EXPECT_EQ(bed["size"], nlohmann::json({40, 20}));
  EXPECT_EQ(bed["pivot"], nlohmann::json({0.5, 0}));
  EXPECT_EQ(bed["pixelsPerUnit"], 200);
}

TEST_F(AtlasTest, WhatIsSaidOfATemplateHoldsForEachCharacter) {
  WriteSvg("rig/sit.template.svg", R"(<rect width="6" height="4" fill="#ff0000"/>)");
  Write("atlas.json", R"({"sprites": {"rig/*": {"pivot": [0.5, 0]}, "cook/*": {"pivot": [0, 1]}},
    "instances": {"cook": {"poses": "rig/*"}, "maid": {"poses": "rig/*"}}})");
  std::vector<Picture> pictures = ReadPictures(Folder());
  ASSERT_EQ(pictures.size(), 2u);
  EXPECT_THAT(pictures[0].pivot, testing::ElementsAre(0, 1));
  EXPECT_THAT(pictures[1].pivot, testing::ElementsAre(0.5, 0));
}

TEST_F(AtlasTest, MistakesNameTheEntry) {
  WriteSvg("bed.svg", R"(<rect width="6" height="4" fill="#ff0000"/>)");
  WriteSvg("sit.template.svg", R"(<rect id="hat" width="6" height="4" fill="#ff0000"/>)");
  // Each pair is a faulty description and a piece of text the error has to contain. The last one
  // fails inside the JSON library, whose exceptions are not runtime errors until the reader
  // converts them.
  for (auto [description, message] : std::initializer_list<std::pair<const char*, const char*>>{
           {R"({"sprites": {"bad": {}}})", "\"bad\""},
           {R"({"sprites": {"bed": {"pivto": [0, 0]}}})", "\"pivto\""},
           {R"({"instances": {"cook": {"poses": "walk*"}}})", "\"walk*\""},
           {R"({"instances": {"cook": {"poses": "sit", "show": ["hut"]}}})", "\"hut\""},
           {R"({"instances": {"cook": {"extends": "cook"}}})", "extends itself"},
           {R"({"scale": "big"})", "atlas.json"}}) {
    Write("atlas.json", description);
    try {
      ReadPictures(Folder());
      ADD_FAILURE() << description;
    } catch (const std::runtime_error& e) {
      EXPECT_THAT(e.what(), testing::HasSubstr(message));
    }
  }
}

TEST(PackerTest, BoxesNeverOverlap) {
  constexpr int kSize = 256;
  Packer packer(kSize, kSize);
  std::vector<bool> taken(kSize * kSize);
  int count = 0;
  for (uint32_t seed = 1;; ++count) {
    // The seed wraps around at 32 bits and starts the same on each run, so the boxes are the same
    // too. Their sides run from 5 to 44.
    seed = seed * 1664525 + 1013904223;
    int width = 5 + (seed >> 16) % 40, height = 5 + (seed >> 24) % 40;
    auto at = packer.Add(width, height);
    if (!at) break;
    ASSERT_LE(at->first + width, packer.UsedWidth());
    ASSERT_LE(at->second + height, packer.UsedHeight());
    for (int y = at->second; y < at->second + height; ++y) {
      for (int x = at->first; x < at->first + width; ++x) {
        ASSERT_FALSE(taken[y * kSize + x]);
        taken[y * kSize + x] = true;
      }
    }
  }
  EXPECT_LE(packer.UsedHeight(), kSize);
  // An average box covers roughly 600 of the 65536 pixels, so about a hundred would fill the page;
  // 50 still leaves room for waste.
  EXPECT_GT(count, 50);
}

}  // namespace
}  // namespace atlas
