#include "engine/graphics/Atlas.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/platform/Log.h"

namespace engine {
namespace {

constexpr int kMipmaps = 1;  // more would mix neighbours, which lie 2 pixels apart

SpriteFrame ReadFrame(const std::string& name, const nlohmann::json& entry,
                      const std::vector<std::shared_ptr<Texture>>& pages) {
  const auto& rect = entry.at("rect");
  const auto& pivot = entry.at("pivot");
  const auto& border = entry.at("border");
  SpriteFrame frame;
  frame.name = name;
  frame.texture = pages.at(entry.at("page").get<size_t>());
  float w = float(frame.texture->Width()), h = float(frame.texture->Height());
  float width = rect.at(2), height = rect.at(3);
  frame.uv = {rect.at(0).get<float>() / w, rect.at(1).get<float>() / h, width / w, height / h};
  frame.size = {entry.at("size").at(0), entry.at("size").at(1)};
  frame.trim = {entry.at("offset").at(0), entry.at("offset").at(1), width, height};
  frame.pivot = {pivot.at(0), pivot.at(1)};
  frame.border = {border.at(0), border.at(1), border.at(2), border.at(3)};
  frame.pixelsPerUnit = entry.at("pixelsPerUnit");
  return frame;
}

std::vector<std::shared_ptr<Texture>> OpenPages(const std::filesystem::path& folder,
                                                const std::vector<std::string>& names) {
  int width = 0, height = 0;
  std::vector<std::function<Image()>> loads;
  for (const std::string& name : names) {
    std::filesystem::path path = folder / name;
    auto size = ReadPngSize(path);
    if (!size) throw std::runtime_error("page " + name + " is missing or broken");
    width = std::max(width, size->width);
    height = std::max(height, size->height);
    loads.push_back([path] {
      auto image = LoadPng(path);
      if (!image) Log::Error("{0}: the picture is broken", path.string());
      return image.value_or(Image());
    });
  }
  return Texture::MakePages(width, height, std::move(loads), {.mipmaps = kMipmaps});
}

}  // namespace

Atlas Atlas::Load(const std::filesystem::path& index) {
  Atlas atlas;
  try {
    std::ifstream file(index);
    if (!file) throw std::runtime_error("cannot be read");
    auto json = nlohmann::json::parse(file);
    auto pages = OpenPages(index.parent_path(), json.at("pages"));
    for (const auto& [name, entry] : json.at("sprites").items()) {
      atlas._frames.push_back(ReadFrame(name, entry, pages));
    }
  } catch (const std::exception& e) {
    throw std::runtime_error(index.string() + ": " + e.what());
  }
  std::ranges::sort(atlas._frames, {}, &SpriteFrame::name);
  return atlas;
}

const SpriteFrame* Atlas::Find(std::string_view name) const {
  auto it = std::ranges::lower_bound(_frames, name, {}, &SpriteFrame::name);
  return it != _frames.end() && it->name == name ? &*it : nullptr;
}

}  // namespace engine
