/*
 * Reads a folder of SVG files and its optional atlas.json into a list of pictures ready to draw,
 * sorted by name. Plain drawings become pictures directly, while templates wait until an entry of
 * "instances" picks them by pattern and gives them colours and visible parts. Then "sprites" sets
 * pivots, borders, groups and sizes and adds recoloured variants. The steps share the reader's
 * lists and depend on their order: templates must be complete before instances point into them,
 * and all instances must exist before "sprites" is matched. Mistakes end in a std::runtime_error
 * that says where they are.
 */
#include "atlas/Description.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "atlas/Svg.h"

namespace atlas {
namespace {

using Json = nlohmann::ordered_json;
namespace fs = std::filesystem;

// The inner extension decides what a file is for: sit.template.svg is drawn only through
// instances, and body.part.svg is skipped, being there for others to include.
constexpr std::string_view kTemplate = ".template";
constexpr std::string_view kPart = ".part";

[[noreturn]] void Fail(const std::string& where, const std::string& what) {
  throw std::runtime_error(where + ": " + what);
}

// An unknown key is an error, so a misspelt setting cannot go unnoticed.
void CheckKeys(const Json& object, std::initializer_list<std::string_view> known,
               const std::string& where) {
  if (!object.is_object()) Fail(where, "must be an object");
  for (const auto& [key, value] : object.items()) {
    if (std::find(known.begin(), known.end(), key) == known.end()) {
      Fail(where, "unknown key \"" + key + "\"");
    }
  }
}

bool IsColor(const std::string& text) {
  return text.size() == 7 && text[0] == '#' &&
         std::all_of(text.begin() + 1, text.end(), [](unsigned char c) { return isxdigit(c); });
}

Colors ReadColors(const Json& json, const std::string& where) {
  Colors colors;
  for (const auto& [from, to] : json.items()) {
    std::string key = from;
    // Keys are kept in lower case, so "#FF0000" and "#ff0000" name one colour and the later entry
    // counts.
    for (char& c : key) c = char(std::tolower(static_cast<unsigned char>(c)));
    if (!IsColor(key) || !to.is_string() || !IsColor(to)) {
      Fail(where, "colours are written \"#rrggbb\": \"#rrggbb\", not \"" + from + "\"");
    }
    colors[key] = to;
  }
  return colors;
}

struct Drawing {
  std::string name;
  fs::path file;
  std::string svg;
};

/// One entry of "instances": a character in all its poses.
struct Instance {
  std::vector<std::string> poses;
  // A pattern as well, but its picture takes the instance's bare name, without a pose behind it.
  std::string single;
  Colors colors;
  // Patterns for element ids, with true for show. They are applied in order, so a later match
  // wins.
  std::vector<std::pair<std::string, bool>> visibility;
};

class Reader {
 public:
  explicit Reader(const fs::path& folder) : _folder(folder), _where(folder / "atlas.json") {}

  std::vector<Picture> Read() {
    try {
      return ReadAll();
    } catch (const Json::exception& e) {
      Fail(_where, e.what());
    }
  }

 private:
  std::vector<Picture> ReadAll() {
    // Without the file the description stays an empty object and the plain drawings are still
    // read. The last argument permits comments in the JSON.
    if (fs::exists(_where)) _json = Json::parse(ReadText(_where), nullptr, true, true);
    CheckKeys(_json, {"scale", "pixelsPerUnit", "sprites", "instances"}, _where);
    ReadDrawings();
    for (const auto& [name, entry] : Section("instances").items()) {
      // Entries that begin with "_" only serve others to extend. They are read all the same, so
      // their mistakes are reported.
      Instance instance = ReadInstance(name, 0);
      if (name[0] != '_') AddInstance(name, instance);
    }
    Describe();
    // Sorting puts equal names side by side, so comparing neighbours finds every duplicate.
    std::sort(_pictures.begin(), _pictures.end(),
              [](const Picture& a, const Picture& b) { return a.name < b.name; });
    for (size_t i = 1; i < _pictures.size(); ++i) {
      if (_pictures[i].name == _pictures[i - 1].name) {
        Fail(_where, "two pictures are named \"" + _pictures[i].name + "\"");
      }
    }
    // Added last, so patterns in atlas.json are written without the folder's name.
    std::string prefix = _folder.filename().string() + "/";
    for (Picture& picture : _pictures) picture.name = prefix + picture.name;
    // Empties the reader, which is why it serves for a single read.
    return std::move(_pictures);
  }

  const Json& Section(const char* key) const {
    // Static, so the reference returned for an absent section stays valid.
    static const Json kEmpty = Json::object();
    auto it = _json.find(key);
    return it == _json.end() ? kEmpty : *it;
  }

  void ReadDrawings() {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(_folder)) {
      if (entry.path().extension() == ".svg") files.push_back(entry.path());
    }
    // Directories are listed in no particular order; sorting makes the result the same everywhere.
    std::sort(files.begin(), files.end());
    for (const fs::path& file : files) {
      // hamster/sit.template.svg becomes hamster/sit.template, whose extension is then
      // ".template". For bed.svg nothing is left, and it counts as a plain drawing.
      fs::path path = file.lexically_relative(_folder).replace_extension();
      std::string kind = path.extension();
      if (kind == kPart) continue;
      if (kind == kTemplate) {
        _templates.push_back(
            {path.replace_extension().generic_string(), file, ReadSvg(file, _folder)});
      } else {
        Picture& picture = _pictures.emplace_back();
        picture.name = picture.source = path.generic_string();
        picture.file = file;
        picture.svg = ReadSvg(file, _folder);
      }
    }
  }

  Instance ReadInstance(const std::string& name, int depth) const {
    std::string where = _where.string() + ": instances: " + name;
    const Json& all = Section("instances");
    if (!all.contains(name)) Fail(where, "does not exist");
    // An entry that extends itself, directly or through others, would never end. Chains that go
    // deeper than 16 steps are refused with it.
    if (depth > 16) Fail(where, "extends itself");
    const Json& entry = all[name];
    CheckKeys(entry, {"extends", "template", "poses", "colors", "hide", "show"}, where);
    Instance instance;
    // The base comes first and the entry's own settings are laid over it.
    if (entry.contains("extends")) instance = ReadInstance(entry["extends"], depth + 1);
    // "template" and "poses" replace whatever was inherited of either. If an entry has both,
    // "poses" is handled later and wins.
    if (entry.contains("template")) {
      instance.single = entry["template"];
      instance.poses.clear();
    }
    if (entry.contains("poses")) {
      instance.single.clear();
      const Json& poses = entry["poses"];
      instance.poses = poses.is_string() ? std::vector<std::string>{poses}
                                         : poses.get<std::vector<std::string>>();
    }
    if (entry.contains("colors")) {
      // Colours are merged one by one: the base's remain unless the entry names the same one.
      for (const auto& [from, to] : ReadColors(entry["colors"], where)) instance.colors[from] = to;
    }
    // "hide" goes before "show", so an id that matches both in one entry is shown. Rules of the
    // base stand in front and give way to both.
    for (const char* key : {"hide", "show"}) {
      for (const std::string& id : entry.value(key, std::vector<std::string>())) {
        instance.visibility.emplace_back(id, key[0] == 's');
      }
    }
    return instance;
  }

  void AddInstance(const std::string& name, const Instance& instance) {
    std::string where = _where.string() + ": instances: " + name;
    // Points into `_templates`, which must not grow while these are in use.
    std::vector<std::pair<std::string, const Drawing*>> drawings;
    if (!instance.single.empty()) AddPoses(instance.single, name, false, drawings, where);
    for (const std::string& pattern : instance.poses) {
      AddPoses(pattern, name, true, drawings, where);
    }
    if (drawings.empty()) Fail(where, "needs \"poses\" or \"template\"");

    std::set<std::string> foundIds;
    for (const auto& [pictureName, drawing] : drawings) {
      Picture& picture = _pictures.emplace_back();
      picture.name = pictureName;
      picture.file = drawing->file;
      picture.source = drawing->name;
      // Keeps the poses of a character together when pages are packed, unless "sprites" sets
      // another group.
      picture.group = name;
      picture.svg = Recolor(drawing->svg, instance.colors);
      // Collects the last word on each id, so the stylesheet has one rule for it.
      std::map<std::string, bool> visible;
      for (const std::string& id : ElementIds(drawing->svg)) {
        for (const auto& [pattern, show] : instance.visibility) {
          if (!Matches(pattern, id)) continue;
          visible[id] = show;
          foundIds.insert(pattern);
        }
      }
      for (const auto& [id, show] : visible) {
        // !important lets the rule win over a display set on the element itself, such as a hat
        // drawn with display="none".
        picture.stylesheet +=
            "#" + id + "{display:" + (show ? "inline" : "none") + " !important}\n";
      }
    }
    // A pattern has to match in at least one pose, not in each: a hat may exist in "sit" alone.
    for (const auto& [pattern, show] : instance.visibility) {
      if (!foundIds.contains(pattern)) Fail(where, "no pose has an element \"" + pattern + "\"");
    }
  }

  void AddPoses(const std::string& pattern, const std::string& name, bool named,
                std::vector<std::pair<std::string, const Drawing*>>& drawings,
                const std::string& where) const {
    size_t before = drawings.size();
    for (const Drawing& drawing : _templates) {
      if (!Matches(pattern, drawing.name)) continue;
      size_t poseAt = std::min(pattern.find('*'), pattern.rfind('/') + 1);
      drawings.emplace_back(named ? name + "/" + drawing.name.substr(poseAt) : name, &drawing);
    }
    if (drawings.size() == before) Fail(where, "no template matches \"" + pattern + "\"");
  }

  /// Applies "sprites", then adds the colour variants.
  void Describe() {
    const double scale = _json.value("scale", 1.0);
    const double pixelsPerUnit = _json.value("pixelsPerUnit", 100.0);
    if (!(scale > 0) || !(pixelsPerUnit > 0)) Fail(_where, "sizes must be above 0");
    std::vector<Json> extras(_pictures.size(), Json::object());
    for (const auto& [pattern, extra] : Section("sprites").items()) {
      CheckKeys(extra, {"pixelsPerUnit", "pivot", "border", "variants", "group"},
                _where.string() + ": sprites: " + pattern);
      bool found = false;
      for (size_t i = 0; i < _pictures.size(); ++i) {
        // The source lets a pattern for a template reach the pictures of all characters drawn from
        // it.
        if (!Matches(pattern, _pictures[i].name) && !Matches(pattern, _pictures[i].source))
          continue;
        // Later patterns replace single keys and leave the others. "variants" is one key, so a
        // second set replaces the first as a whole.
        extras[i].update(extra);
        found = true;
      }
      if (!found) Fail(_where, "sprites: no picture matches \"" + pattern + "\"");
    }
    // The count is taken beforehand because variants are appended; they get no variants of their
    // own.
    for (size_t i = 0, count = _pictures.size(); i < count; ++i) {
      // A copy, because appending variants may move the list and leave a reference dangling.
      Picture picture = _pictures[i];
      picture.scale = scale;
      // Pixels per unit grow with the scale, so the size in units stays: 20 / 100 equals 40 / 200.
      picture.pixelsPerUnit = extras[i].value("pixelsPerUnit", pixelsPerUnit) * scale;
      picture.pivot = extras[i].value("pivot", picture.pivot);
      picture.border = extras[i].value("border", picture.border);
      picture.group = extras[i].value("group", picture.group);
      _pictures[i] = picture;
      const Json variants = extras[i].value("variants", Json::object());
      for (const auto& [variant, json] : variants.items()) {
        Picture copy = picture;
        copy.name += "@" + variant;
        // Starts from the instance's colours, so a variant has to name those and not the
        // template's.
        copy.svg =
            Recolor(picture.svg, ReadColors(json, _where.string() + ": sprites: " + copy.name));
        _pictures.push_back(std::move(copy));
      }
    }
  }

  fs::path _folder;
  fs::path _where;
  Json _json = Json::object();
  std::vector<Drawing> _templates;
  std::vector<Picture> _pictures;
};

}  // namespace

std::vector<Picture> ReadPictures(const fs::path& folder) {
  return Reader(folder).Read();
}

}  // namespace atlas
