#include <cstdio>
#include <exception>

#include "atlas/Atlas.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::fprintf(stderr, "usage: atlas FOLDER OUTPUT\n");
    return 2;
  }
  try {
    atlas::BuildAtlas(argv[1], argv[2]);
  } catch (const std::exception& e) {
    std::fprintf(stderr, "atlas: %s\n", e.what());
    return 1;
  }
}
