/*
 * Turns the command line into an AppOptions by means of one table, which also feeds the help text.
 * ParseOptions walks the arguments, looks each up with FindOption and hands its value to the row's
 * reader, which checks and stores it. A reader throws just the words for what it wants, and
 * ParseOptions puts the option's name before them. Rules that concern several options are checked
 * after the last argument, so the order of the options doesn't matter to them.
 */
#include "engine/app/AppOptions.h"

#include <algorithm>
#include <stdexcept>

#include "engine/app/Input.h"
#include "engine/platform/TextForm.h"

namespace engine {

namespace {

struct OptionRule {
  const char* name;
  const char* value;  // what follows; none for a switch
  const char* help;
  bool inWindowToo = false;
  void (*read)(AppOptions& options, const std::string& value);  // throws what it wants instead
};

[[noreturn]] void Want(const char* what) {
  throw std::invalid_argument(what);
}

void ReadSize(AppOptions& options, const std::string& size) {
  size_t by = size.find('x');
  auto width = ParseInt(size.substr(0, by));
  // Without an 'x', by + 1 would wrap to 0 and the height would be read from the whole text, so
  // that 540 passed as 540x540.
  auto height = by == std::string::npos ? std::nullopt : ParseInt(size.substr(by + 1));
  if (!width || !height || *width < 1 || *height < 1 || *width > Screen::Largest ||
      *height > Screen::Largest) {
    Want("pixels, as in --size 540x960");
  }
  options.width = *width;
  options.height = *height;
}

void ReadSeconds(AppOptions& options, const std::string& value) {
  auto seconds = ParseDouble(value);
  // The form !(> 0) refuses NaN too, as any such comparison with it is false. Zero must stay out
  // because ParseOptions takes 0 seconds as not given.
  if (!seconds || !(*seconds > 0) || *seconds > 1e7) Want("a number above 0, as in --seconds 60");
  options.seconds = *seconds;
}

void ReadClock(AppOptions& options, const std::string& value) {
  options.clock = ParseDateExact(value, "yyyy-MM-ddTHH:mm:ss");
  if (!options.clock) Want("a date, as in --clock 2026-03-07T09:00:00");
}

void ReadSeed(AppOptions& options, const std::string& value) {
  // Read as a signed number, so that a minus is refused and not wrapped into a huge seed.
  auto seed = ParseInt64(value);
  if (!seed || *seed < 0) Want("a whole number, as in --seed 4");
  options.seed = static_cast<uint64_t>(*seed);
}

void ReadShot(AppOptions& options, const std::string& shot) {
  size_t equals = shot.find('=');
  auto second = ParseDouble(shot.substr(0, equals));
  // In 3=picture.png the file starts behind the first '='. Later ones belong to its name, and an
  // empty name is refused.
  if (!second || *second < 0 || equals == std::string::npos || equals + 1 == shot.size()) {
    Want("a second and a file, as in --shot 3=picture.png");
  }
  options.shots.emplace_back(*second, shot.substr(equals + 1));
}

// Makes one plain function for each text field, which the table can point to. If an option is
// repeated, the last value stays.
template <std::string AppOptions::* Member>
void ReadText(AppOptions& options, const std::string& value) {
  options.*Member = value;
}

constexpr bool kInWindowToo = true;

// Rows with kInWindowToo must stay ahead of the others, since OptionsHelp prints its second
// heading wherever the flag turns from true to false.
constexpr OptionRule kOptions[] = {
    {"--data", "DIR", "where the player's progress lies", kInWindowToo,
     &ReadText<&AppOptions::dataFolder>},
    {"--cloud", "DIR", "where accounts and saved games lie", kInWindowToo,
     &ReadText<&AppOptions::cloudFolder>},
    {"--makers", "URL", "plays against a server of the makers", kInWindowToo,
     &ReadText<&AppOptions::makersServer>},
    {"--size", "WIDTHxHEIGHT", "the window's size, or the pictures'", kInWindowToo, &ReadSize},
    {"--offscreen", nullptr, "plays with no window, as fast as it can", kInWindowToo,
     [](AppOptions& options, const std::string&) { options.offscreen = true; }},
    {"--seconds", "N", "how long, in game time", false, &ReadSeconds},
    {"--clock", "DATE", "the date it starts with", false, &ReadClock},
    {"--seed", "N", "the chance it starts with", false, &ReadSeed},
    {"--language", "CODE", "the device's language, as in de", false,
     &ReadText<&AppOptions::language>},
    {"--macro", "FILE", "recorded touches to play", false, &ReadText<&AppOptions::macroFile>},
    {"--walk", "FILE", "a script that names what to touch", false,
     &ReadText<&AppOptions::walkFile>},
    {"--pictures", "DIR", "saves the pictures that the walk takes", false,
     &ReadText<&AppOptions::pictureFolder>},
    {"--shot", "SECOND=FILE.png", "saves a picture of the screen; may be repeated", false,
     &ReadShot},
    {"--sound", "FILE.wav", "saves what is heard", false, &ReadText<&AppOptions::soundFile>},
    {"--report", "FILE", "writes frames, times and draw calls as JSON", false,
     &ReadText<&AppOptions::reportFile>},
};

// How many letters differ.
size_t Distance(std::string_view a, std::string_view b) {
  // Levenshtein distance in a single row: before round i, row[j] tells how far the first i - 1
  // letters of a are from the first j of b. The old row[j - 1] lives on in diagonal, as it is
  // overwritten before row[j] needs it.
  std::vector<size_t> row(b.size() + 1);
  for (size_t j = 0; j <= b.size(); ++j) row[j] = j;
  for (size_t i = 1; i <= a.size(); ++i) {
    size_t diagonal = std::exchange(row[0], i);
    for (size_t j = 1; j <= b.size(); ++j) {
      size_t replaced = diagonal + (a[i - 1] != b[j - 1]);
      diagonal = row[j];
      row[j] = std::min({row[j] + 1, row[j - 1] + 1, replaced});
    }
  }
  return row.back();
}

const OptionRule& FindOption(const std::string& name) {
  auto found = std::ranges::find(kOptions, std::string_view(name), &OptionRule::name);
  if (found != std::end(kOptions)) return *found;
  auto nearest = std::ranges::min_element(
      kOptions, {}, [&](const OptionRule& option) { return Distance(option.name, name); });
  constexpr size_t kSlips = 3;
  // So --sed, one letter from --seed, gets a hint, while a name more than 3 edits from every
  // option is sent to --help.
  bool isSlip = Distance(nearest->name, name) <= kSlips;
  throw std::invalid_argument(
      "unknown option " + name + ": " +
      (isSlip ? std::string("did you mean ") + nearest->name + "?" : "--help lists all"));
}

}  // namespace

std::string OptionsHelp() {
  std::string help = "Opens the inn: burrowell [OPTION...]\n\n";
  bool inWindowToo = true;
  for (const OptionRule& option : kOptions) {
    if (inWindowToo && !option.inWindowToo) help += "\nWith --offscreen:\n";
    inWindowToo = option.inWindowToo;
    std::string usage = std::string("  ") + option.name;
    if (option.value) usage += std::string(" ") + option.value;
    constexpr size_t kColumn = 26;
    // Pads to the column but leaves at least one space: "  --seed N" has 10 characters and gets 16
    // more.
    usage.resize(std::max(usage.size() + 1, kColumn), ' ');
    help += usage + option.help + "\n";
  }
  return help +
         "\nA game without a window: burrowell --offscreen --data DIR --seconds 60 --shot "
         "59=inn.png\n";
}

AppOptions ParseOptions(const std::vector<std::string>& arguments) {
  AppOptions options;
  std::string unseen;  // the first that needs --offscreen
  for (size_t i = 0; i < arguments.size(); ++i) {
    if (arguments[i] == "--help" || arguments[i] == "-h") {
      // Skips the checks at the end, so help needs no other option. Arguments before it have been
      // read by now and may have thrown.
      options.help = true;
      return options;
    }
    const OptionRule& option = FindOption(arguments[i]);
    // Only noted here, because --offscreen may still follow.
    if (!option.inWindowToo && unseen.empty()) unseen = option.name;
    std::string value;
    if (option.value) {
      // In --seed --sound a.wav the seed is reported as missing and doesn't swallow the next
      // option. A single dash passes and is left to the reader.
      if (i + 1 >= arguments.size() || arguments[i + 1].starts_with("--")) {
        throw std::invalid_argument(std::string(option.name) + " needs a value: " + option.name +
                                    " " + option.value);
      }
      value = arguments[++i];
    }
    try {
      option.read(options, value);
    } catch (const std::invalid_argument& e) {
      throw std::invalid_argument(std::string(option.name) + " wants " + e.what());
    }
  }
  if (!options.offscreen && !unseen.empty()) {
    throw std::invalid_argument(unseen + " works without a window only: add --offscreen");
  }
  if (options.offscreen && options.seconds == 0 && options.walkFile.empty()) {
    throw std::invalid_argument("--offscreen needs an end: add --seconds N or --walk FILE");
  }
  if (options.offscreen && options.dataFolder.empty()) {
    throw std::invalid_argument("--offscreen needs a place for the progress: add --data DIR");
  }
  return options;
}

}  // namespace engine
