#include <cstdio>
#include <stdexcept>

#include "engine/app/App.h"

int main(int argc, char** argv) {
  try {
    return engine::RunApp(engine::ParseOptions({argv + 1, argv + argc}));
  } catch (const std::invalid_argument& e) {
    std::fprintf(stderr, "burrowell: %s\n", e.what());
    return 2;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "burrowell: %s\n", e.what());
    return 1;
  }
}
