#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Font;
class GlyphAtlas;

/// Owns every font face and the one atlas that all of them draw into. Main thread only; it
/// outlives the layouts that use its fonts.
class FontLibrary {
 public:
  /// Reads a font list (fonts.json), whose files lie in `folder`. Throws std::runtime_error that
  /// names the list and the faulty entry.
  FontLibrary(const std::filesystem::path& list, const std::filesystem::path& folder);
  ~FontLibrary();

  /// The font for a language code: that of "zh-TW", else of "zh", else of "".
  const Font& ForLanguage(std::string_view language) const;
  GlyphAtlas& Atlas() const;

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace engine
