/*
 * Turns a JSON index and its page files into sprite frames sorted by name. Load opens the pages
 * first, since a sprite refers to its page by position in that list, then reads the sprites and
 * sorts them for the binary search in Find. Pixels are not unpacked here: each texture gets a
 * function that does so when it is called.
 */
#include "engine/graphics/Atlas.h"

#include <zstd.h>

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/platform/Log.h"

namespace engine {
namespace {

constexpr unsigned long long kMaxBytes = 1 << 24;

SpriteFrame ReadFrame(const std::string& name, const nlohmann::json& entry,
                      const std::vector<std::shared_ptr<Texture>>& pages) {
  const auto& rect = entry.at("rect");
  const auto& pivot = entry.at("pivot");
  const auto& border = entry.at("border");
  SpriteFrame frame;
  frame.name = name;
  // A page number past the end throws here, and Load reports it with the name of the index.
  frame.texture = pages.at(entry.at("page").get<size_t>());
  float w = float(frame.texture->Width()), h = float(frame.texture->Height());
  float width = rect.at(2), height = rect.at(3);
  // Pixels become fractions of the page: a rect of {64, 0, 32, 32} on a page of 128 by 128 gives
  // {0.5, 0, 0.25, 0.25}.
  frame.uv = {rect.at(0).get<float>() / w, rect.at(1).get<float>() / h, width / w, height / h};
  frame.size = {entry.at("size").at(0), entry.at("size").at(1)};
  frame.trim = {entry.at("offset").at(0), entry.at("offset").at(1), width, height};
  frame.pivot = {pivot.at(0), pivot.at(1)};
  frame.border = {border.at(0), border.at(1), border.at(2), border.at(3)};
  frame.pixelsPerUnit = entry.at("pixelsPerUnit");
  return frame;
}

/// The blocks of both sizes; empty when the file is broken.
std::vector<uint8_t> LoadBlocks(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  std::vector<char> packed{std::istreambuf_iterator<char>(file), {}};
  unsigned long long size = ZSTD_getFrameContentSize(packed.data(), packed.size());
  // ZSTD reports an unknown size and an error as huge values, so this one comparison refuses those
  // too, before anything is allocated.
  if (size < kMaxBytes) {
    std::vector<uint8_t> blocks(size);
    if (ZSTD_decompress(blocks.data(), size, packed.data(), packed.size()) == size) return blocks;
  }
  Log::Error("{0}: the picture is broken", path.string());
  return {};
}

std::shared_ptr<Texture> OpenPage(const std::filesystem::path& folder, const nlohmann::json& page) {
  std::filesystem::path path = folder / page.at("file").get<std::string>();
  // Checked now because the loader runs later, when Load can no longer fail for it.
  if (!std::filesystem::exists(path)) {
    throw std::runtime_error("page " + path.filename().string() + " is missing");
  }
  // The path is captured by value, as the function outlives this call.
  return std::make_shared<Texture>(page.at("size").at(0), page.at("size").at(1),
                                   [path] { return LoadBlocks(path); });
}

}  // namespace

Atlas Atlas::Load(const std::filesystem::path& index) {
  Atlas atlas;
  try {
    std::ifstream file(index);
    if (!file) throw std::runtime_error("cannot be read");
    auto json = nlohmann::json::parse(file);
    std::vector<std::shared_ptr<Texture>> pages;
    for (const auto& page : json.at("pages")) {
      pages.push_back(OpenPage(index.parent_path(), page));
    }
    for (const auto& [name, entry] : json.at("sprites").items()) {
      atlas._frames.push_back(ReadFrame(name, entry, pages));
    }
  } catch (const std::exception& e) {
    // Missing keys, wrong types and bad page numbers all end here and leave as one exception type.
    throw std::runtime_error(index.string() + ": " + e.what());
  }
  std::ranges::sort(atlas._frames, {}, &SpriteFrame::name);
  return atlas;
}

const SpriteFrame* Atlas::Find(std::string_view name) const {
  // The search gives the first name not below the wanted one, which may be another name or the
  // end, hence both tests.
  auto it = std::ranges::lower_bound(_frames, name, {}, &SpriteFrame::name);
  return it != _frames.end() && it->name == name ? &*it : nullptr;
}

}  // namespace engine
