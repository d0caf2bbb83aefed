/*
 * Packs a folder into an atlas, or turns a single SVG drawing into a PNG picture; failures go to
 * stderr with exit code 1, wrong usage with 2.
 */
#include <cstdio>
#include <exception>

#include "atlas/Atlas.h"
#include "atlas/Image.h"
#include "atlas/Svg.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::fprintf(stderr, "usage: atlas FOLDER OUTPUT\n       atlas DRAWING.svg PICTURE.png\n");
    return 2;
  }
  try {
    std::filesystem::path source = argv[1];
    if (source.extension() == ".svg") {
      atlas::WritePng(atlas::Draw({.svg = atlas::ReadText(source), .file = source}), argv[2]);
    } else {
      atlas::BuildAtlas(source, argv[2]);
    }
  } catch (const std::exception& e) {
    std::fprintf(stderr, "atlas: %s\n", e.what());
    return 1;
  }
}
