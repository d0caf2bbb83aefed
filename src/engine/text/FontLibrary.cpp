/*
 * Reads a JSON list of families and languages and builds one font for each language. The families'
 * files become faces first; the fonts then hold plain pointers to these faces and to the shared
 * atlas, so all of it stays in one State for the library's whole life. Several languages can name
 * the same family and then share its faces and their glyphs in the atlas. An error in the list
 * ends the constructor with an exception, so a finished library has the fallback entry on which
 * ForLanguage relies.
 */
#include "engine/text/FontLibrary.h"

#include <ft2build.h>

#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <vector>

#include "engine/text/Font.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphAtlas.h"
#include FT_FREETYPE_H

namespace engine {

struct FontLibrary::State {
  struct Family {
    // Both point to the same face when the list gives no separate bold file.
    FontFace* regular = nullptr;
    FontFace* bold = nullptr;
  };

  ~State() {
    // Members would be destroyed only after this body, but the faces' destructors still need
    // FreeType running, so they are cleared by hand first.
    faces.clear();
    FT_Done_FreeType(freeType);
  }

  FontFace* AddFace(const std::filesystem::path& file) {
    // A face opens its file only when first used; without this check a missing file would surface
    // in the middle of the game instead of at loading.
    if (!std::filesystem::exists(file)) throw std::runtime_error("no file " + file.string());
    // The position serves as an id that is unique within this library, and the atlas builds its
    // keys from it.
    auto id = static_cast<uint32_t>(faces.size());
    return faces.emplace_back(std::make_unique<FontFace>(freeType, file, id)).get();
  }

  FT_Library freeType = nullptr;
  // Held by pointer, so that the addresses given to families and fonts stay valid while the vector
  // grows.
  std::vector<std::unique_ptr<FontFace>> faces;
  // The transparent comparison lets a string_view be looked up without making a string.
  std::map<std::string, std::unique_ptr<Font>, std::less<>> fonts;
  GlyphAtlas atlas;
};

FontLibrary::FontLibrary(const std::filesystem::path& list, const std::filesystem::path& folder)
    : _state(std::make_unique<State>()) {
  if (FT_Init_FreeType(&_state->freeType) != 0) throw std::runtime_error("FreeType won't start");

  // Names the entry being read and moves along with the loops; the handler below puts it in front
  // of the message.
  std::string where = list.string();
  try {
    std::ifstream in(list);
    if (!in) throw std::runtime_error("no such file");
    auto root = nlohmann::json::parse(in);

    std::map<std::string, State::Family, std::less<>> families;
    for (const auto& [name, entry] : root.at("families").items()) {
      where = list.string() + ": family \"" + name + "\"";
      std::string regular = entry.at("regular");
      // Without a bold entry the regular file name is repeated, and the comparison below then
      // reuses the face instead of adding it twice.
      std::string bold = entry.value("bold", regular);
      FontFace* face = _state->AddFace(folder / regular);
      families[name] = {face, bold == regular ? face : _state->AddFace(folder / bold)};
    }
    for (const auto& [language, names] : root.at("languages").items()) {
      where = list.string() + ": language \"" + language + "\"";
      auto font = std::make_unique<Font>();
      font->_language = language;
      font->_atlas = &_state->atlas;
      for (const std::string name : names) {
        auto family = families.find(name);
        if (family == families.end()) throw std::runtime_error("no family \"" + name + "\"");
        font->_regular.push_back(family->second.regular);
        font->_bold.push_back(family->second.bold);
      }
      // Rare characters have no bold form.
      font->_bold.insert(font->_bold.end(), font->_regular.begin(), font->_regular.end());
      if (font->_regular.empty()) throw std::runtime_error("no families");
      _state->fonts[language] = std::move(font);
    }
    where = list.string();
    // ForLanguage dereferences its last lookup unchecked, so this entry must exist.
    if (!_state->fonts.contains("")) throw std::runtime_error("no language \"\"");
  } catch (const std::exception& e) {
    throw std::runtime_error(where + ": " + e.what());
  }
}

FontLibrary::~FontLibrary() = default;

const Font& FontLibrary::ForLanguage(std::string_view language) const {
  const auto& fonts = _state->fonts;
  auto found = fonts.find(language);
  // "pt_BR" is cut to "pt". A code without a separator gives npos, so the same code is merely
  // looked up again.
  if (found == fonts.end()) found = fonts.find(language.substr(0, language.find_first_of("-_")));
  if (found == fonts.end()) found = fonts.find("");
  return *found->second;
}

GlyphAtlas& FontLibrary::Atlas() const {
  return _state->atlas;
}

}  // namespace engine
