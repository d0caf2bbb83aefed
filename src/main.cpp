/*
 * Parses the command line, runs the app and turns standard exceptions into exit codes.
 */
#include <cstdio>
#include <stdexcept>

#include "engine/app/App.h"

int main(int argc, char** argv) {
  try {
    engine::AppOptions options = engine::ParseOptions({argv + 1, argv + argc});
    // fputs returns a negative number on failure, so help exits with 0 once written and with 1
    // otherwise.
    if (options.help) return std::fputs(engine::OptionsHelp().c_str(), stdout) < 0;
    return engine::RunApp(options);
  } catch (const std::invalid_argument& e) {
    std::fprintf(stderr, "burrowell: %s\n", e.what());
    return 2;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "burrowell: %s\n", e.what());
    return 1;
  }
}
