#include "atlas/Atlas.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <exception>
#include <fstream>
#include <nlohmann/json.hpp>
#include <numeric>
#include <stdexcept>
#include <thread>

#include "atlas/Description.h"
#include "atlas/Image.h"
#include "atlas/Packer.h"

namespace atlas {
namespace {

namespace fs = std::filesystem;

constexpr int kPageSize = 2048;
/// Around each picture, so that filtering never reaches its neighbour.
constexpr int kMargin = 2;
/// Page sizes are multiples of this.
constexpr int kPageStep = 4;

struct Sprite {
  Image image;
  Box box;
  int page = 0, x = 0, y = 0;
};

/// Calls `work(i)` for each i on all cores; throws the first failure.
template <typename Work>
void InParallel(size_t count, Work work) {
  std::atomic<size_t> next = 0;
  std::atomic<bool> failed = false;
  std::exception_ptr failure;
  auto run = [&] {
    for (size_t i; !failed && (i = next++) < count;) {
      try {
        work(i);
      } catch (...) {
        if (!failed.exchange(true)) failure = std::current_exception();
      }
    }
  };
  {
    std::vector<std::jthread> threads;
    size_t cores = std::max(1u, std::thread::hardware_concurrency());
    for (size_t i = 1; i < std::min(cores, count); ++i) threads.emplace_back(run);
    run();
  }
  if (failure) std::rethrow_exception(failure);
}

Sprite DrawSprite(const Picture& picture) {
  Sprite sprite;
  sprite.image = Draw(picture);
  const bool stretches = picture.border != std::array<double, 4>{};
  sprite.box =
      stretches ? Box{0, 0, sprite.image.width, sprite.image.height} : VisibleBox(sprite.image);
  if (std::max(sprite.box.width, sprite.box.height) > kPageSize - 2 * kMargin) {
    throw std::runtime_error(picture.file.string() + ": is too big for a page of " +
                             std::to_string(kPageSize));
  }
  BleedColors(sprite.image);
  return sprite;
}

std::vector<Packer> Pack(std::vector<Sprite>& sprites) {
  std::vector<size_t> order(sprites.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
    const Box &l = sprites[a].box, &r = sprites[b].box;
    return std::pair(l.height, l.width) > std::pair(r.height, r.width);
  });
  std::vector<Packer> pages;
  for (size_t i : order) {
    Sprite& sprite = sprites[i];
    for (size_t page = 0;; ++page) {
      if (page == pages.size()) pages.emplace_back(kPageSize, kPageSize);
      auto at = pages[page].Add(sprite.box.width + 2 * kMargin, sprite.box.height + 2 * kMargin);
      if (!at) continue;
      sprite.page = int(page);
      sprite.x = at->first + kMargin;
      sprite.y = at->second + kMargin;
      break;
    }
  }
  return pages;
}

/// The margin shows what the full picture has there; its outermost pixels go on beyond its edge.
void Copy(const Sprite& sprite, Image& page) {
  const Image& from = sprite.image;
  for (int y = -kMargin; y < sprite.box.height + kMargin; ++y) {
    for (int x = -kMargin; x < sprite.box.width + kMargin; ++x) {
      page.At(sprite.x + x, sprite.y + y) =
          from.At(std::clamp(sprite.box.x + x, 0, from.width - 1),
                  std::clamp(sprite.box.y + y, 0, from.height - 1));
    }
  }
}

nlohmann::ordered_json Describe(const Picture& picture, const Sprite& sprite) {
  std::array<int, 4> border;
  for (size_t i = 0; i < 4; ++i) border[i] = int(std::lround(picture.border[i] * picture.scale));
  const Box& box = sprite.box;
  const Image& image = sprite.image;
  return {{"page", sprite.page},
          {"rect", {sprite.x, sprite.y, box.width, box.height}},
          {"offset", {box.x, image.height - box.y - box.height}},
          {"size", {image.width, image.height}},
          {"pivot", picture.pivot},
          {"border", border},
          {"pixelsPerUnit", picture.pixelsPerUnit}};
}

}  // namespace

void BuildAtlas(const fs::path& folder, const fs::path& output) {
  const std::string name = folder.filename();
  std::vector<Picture> pictures = ReadPictures(folder);
  std::vector<Sprite> sprites(pictures.size());
  InParallel(pictures.size(), [&](size_t i) { sprites[i] = DrawSprite(pictures[i]); });
  std::vector<Packer> pages = Pack(sprites);

  fs::create_directories(output);
  auto pageName = [&](size_t page) { return name + "_" + std::to_string(page) + ".png"; };
  InParallel(pages.size(), [&](size_t i) {
    auto roundUp = [](int size) { return (size + kPageStep - 1) / kPageStep * kPageStep; };
    Image page(roundUp(pages[i].UsedWidth()), roundUp(pages[i].UsedHeight()));
    for (const Sprite& sprite : sprites) {
      if (sprite.page == int(i)) Copy(sprite, page);
    }
    WritePng(page, output / pageName(i));
  });
  for (size_t i = pages.size(); fs::remove(output / pageName(i)); ++i) {
  }

  // One sprite a line.
  std::ofstream index(output / (name + ".json"), std::ios::binary);
  nlohmann::ordered_json pageNames = nlohmann::ordered_json::array();
  for (size_t i = 0; i < pages.size(); ++i) pageNames.push_back(pageName(i));
  index << "{\"pages\": " << pageNames << ",\n\"sprites\": {";
  for (size_t i = 0; i < pictures.size(); ++i) {
    index << (i ? ",\n" : "\n") << nlohmann::ordered_json(pictures[i].name) << ": "
          << Describe(pictures[i], sprites[i]);
  }
  index << "\n}}\n";
  index.close();
  if (!index) throw std::runtime_error(name + ".json cannot be written");
}

}  // namespace atlas
