#pragma once

#include <filesystem>
#include <set>
#include <string>

namespace fonts {

using Characters = std::set<char32_t>;

/// Whatever stands in a string of the JSON files under a folder.
Characters CharactersOf(const std::filesystem::path& folder);

/// What people type: "letters" of Europe with signs and punctuation, "thai", "japanese", "korean",
/// "simplified" and "traditional" Chinese in everyday use. Throws for any other name.
Characters Typed(const std::string& script);

Characters ReadCharacters(const std::filesystem::path& file);
/// Leaves a file that says the same untouched, so that nothing is built anew for it.
void WriteCharacters(const Characters& characters, const std::filesystem::path& file);

}  // namespace fonts
