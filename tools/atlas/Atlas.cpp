/*
 * Turns a folder of drawings into texture pages and an index. BuildAtlas reads the pictures, draws
 * them in parallel, assigns them places on one thread, then fills, encodes and writes the pages,
 * and writes the index last. The sprite at an index belongs to the picture at the same index
 * throughout, so neither list may be reordered; Pack sorts a list of indices instead. Parallel
 * steps write to separate elements of vectors sized beforehand and therefore need no locks. A
 * failure in any of them reaches the caller as an exception.
 */
#include "atlas/Atlas.h"

#include <zstd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <exception>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <numeric>
#include <span>
#include <stdexcept>
#include <thread>

#include "atlas/Description.h"
#include "atlas/Etc2.h"
#include "atlas/Image.h"
#include "atlas/Packer.h"

namespace atlas {
namespace {

namespace fs = std::filesystem;

// The most a side may measure; a finished page is cut down to what is used.
constexpr int kPageSize = 2048;
/// Around each picture, so that filtering never reaches its neighbour.
constexpr int kMargin = 2;
/// Page sizes are multiples of this.
constexpr int kPageStep = 8;
constexpr int kCompression = 12;
constexpr const char* kPageExtension = ".etc2.zst";

// The image stays whole; `box` is the part of it that gets a place. `x` and `y` are where that
// part begins on the page, inside the margin.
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
    // After a failure no thread starts another item, but items already begun run to their end.
    for (size_t i; !failed && (i = next++) < count;) {
      try {
        work(i);
      } catch (...) {
        // Only the first thread to set the flag stores its exception, so `failure` has a single
        // writer.
        if (!failed.exchange(true)) failure = std::current_exception();
      }
    }
  };
  {
    // The threads are joined at the end of this block, so `failure` is read only once nobody can
    // write it.
    std::vector<std::jthread> threads;
    // hardware_concurrency may return 0 when the number is unknown.
    size_t cores = std::max(1u, std::thread::hardware_concurrency());
    // Counts from 1 because the calling thread works too. With one item or none, no thread is
    // started.
    for (size_t i = 1; i < std::min(cores, count); ++i) threads.emplace_back(run);
    run();
  }
  if (failure) std::rethrow_exception(failure);
}

Sprite DrawSprite(const Picture& picture) {
  Sprite sprite;
  sprite.image = Draw(picture);
  // A picture with a border keeps its full size, since trimming would shift the edges from which
  // the border is measured.
  const bool stretches = picture.border != std::array<double, 4>{};
  sprite.box =
      stretches ? Box{0, 0, sprite.image.width, sprite.image.height} : VisibleBox(sprite.image);
  // With a margin of 2 on both sides, 2044 is the longest side that fits. Pack relies on this: a
  // sprite alone always has room on an empty page.
  if (std::max(sprite.box.width, sprite.box.height) > kPageSize - 2 * kMargin) {
    throw std::runtime_error(picture.file.string() + ": is too big for a page of " +
                             std::to_string(kPageSize));
  }
  // Comes after the box is measured, so changed pixels cannot affect the trimming.
  BleedColors(sprite.image);
  return sprite;
}

/// Places all of them on the page or none.
bool Place(const std::vector<Sprite*>& sprites, int number, Packer& page) {
  // Works on a copy, so a failed attempt leaves the page as it was. Sprites may keep numbers from
  // that attempt until a later one overwrites them.
  Packer next = page;
  for (Sprite* sprite : sprites) {
    // A box of 10 by 6 asks for 14 by 10; given the corner (0, 0), it begins at (2, 2).
    auto at = next.Add(sprite->box.width + 2 * kMargin, sprite->box.height + 2 * kMargin);
    if (!at) return false;
    sprite->page = number;
    sprite->x = at->first + kMargin;
    sprite->y = at->second + kMargin;
  }
  page = std::move(next);
  return true;
}

std::vector<Packer> Pack(const std::vector<Picture>& pictures, std::vector<Sprite>& sprites) {
  std::vector<size_t> order(sprites.size());
  std::iota(order.begin(), order.end(), 0);
  // Tallest first, then widest. Equal boxes keep the order of their pictures, which makes the
  // result repeatable.
  std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
    const Box &l = sprites[a].box, &r = sprites[b].box;
    return std::pair(l.height, l.width) > std::pair(r.height, r.width);
  });
  std::vector<std::vector<Sprite*>> bundles;
  std::map<std::string, size_t> groups;
  for (size_t i : order) {
    const std::string& group = pictures[i].group;
    // A group remembers the bundle it opened, so later members join it. Pictures without a group
    // get a bundle each, and the entry under the empty name is not used.
    auto [entry, isNew] = groups.try_emplace(group, bundles.size());
    if (isNew || group.empty()) bundles.emplace_back();
    (group.empty() ? bundles.back() : bundles[entry->second]).push_back(&sprites[i]);
  }
  std::vector<Packer> pages;
  auto place = [&](const std::vector<Sprite*>& bundle) {
    // Earlier pages are tried again for each bundle, so small ones can fill gaps left by large
    // ones.
    for (size_t page = 0; page < pages.size(); ++page) {
      if (Place(bundle, int(page), pages[page])) return true;
    }
    Packer page(kPageSize, kPageSize);
    // The number is the index the page will have. It joins the list only if the bundle fits, so no
    // empty page is left behind.
    if (!Place(bundle, int(pages.size()), page)) return false;
    pages.push_back(std::move(page));
    return true;
  };
  for (const auto& bundle : bundles) {
    if (place(bundle)) continue;
    for (Sprite* sprite : bundle) place({sprite});  // more than a page holds
  }
  return pages;
}

/// The margin shows what the full picture has there; its outermost pixels go on beyond its edge.
void Copy(const Sprite& sprite, Image& page) {
  const Image& from = sprite.image;
  for (int y = -kMargin; y < sprite.box.height + kMargin; ++y) {
    for (int x = -kMargin; x < sprite.box.width + kMargin; ++x) {
      // With a box at x = 5, the margin shows columns 3 and 4 of the picture; with a box at x = 0,
      // it repeats column 0.
      page.At(sprite.x + x, sprite.y + y) =
          from.At(std::clamp(sprite.box.x + x, 0, from.width - 1),
                  std::clamp(sprite.box.y + y, 0, from.height - 1));
    }
  }
}

/// Each colour counts as much as it is seen.
Image Halve(const Image& image) {
  Image half(image.width / 2, image.height / 2);
  for (int y = 0; y < half.height; ++y) {
    for (int x = 0; x < half.width; ++x) {
      std::array<uint32_t, 4> sums{};  // three colours and their weight
      uint32_t alpha = 0;
      for (int i = 0; i < 4; ++i) {
        uint32_t pixel = image.At(2 * x + i % 2, 2 * y + i / 2);
        // A transparent pixel that has a colour weighs 1 and an opaque one 65281, while a pixel of
        // 0 weighs nothing. Four opaque pixels sum to under 67 million, well within 32 bits.
        uint32_t weight = pixel ? 1 + (pixel >> 24) * 256 : 0;
        for (size_t c = 0; c < 3; ++c) sums[c] += (pixel >> (8 * c) & 255) * weight;
        sums[3] += weight;
        alpha += pixel >> 24;
      }
      // The parts are added with |=, so the new image has to start out as zeros. One opaque red
      // pixel among three empty ones gives full red with alpha (255 + 2) / 4 = 64.
      uint32_t& pixel = half.At(x, y);
      for (size_t c = 0; c < 3 && sums[3]; ++c) {
        pixel |= (sums[c] + sums[3] / 2) / sums[3] << (8 * c);
      }
      pixel |= (alpha + 2) / 4 << 24;
    }
  }
  return half;
}

/// Blocks of both sizes of each page, encoded on all cores.
std::vector<std::vector<uint8_t>> Encode(const std::vector<Image>& pages) {
  // A run of block rows, `first` up to but not including `last`, and the bytes that belong to it.
  // No two strips share bytes, so they can be encoded at the same time.
  struct Strip {
    const Image* image;
    int first, last;
    std::span<uint8_t> blocks;
  };
  constexpr int kRows = 16;  // plain blocks are remembered within a strip
  std::vector<Image> halves(pages.size());
  InParallel(pages.size(), [&](size_t i) { halves[i] = Halve(pages[i]); });
  std::vector<std::vector<uint8_t>> encoded(pages.size());
  std::vector<Strip> strips;
  for (size_t i = 0; i < pages.size(); ++i) {
    // One byte for a pixel, or 16 for a block of 4 by 4. The full page comes first and its half
    // follows in the same buffer.
    encoded[i].resize(pages[i].pixels.size() + halves[i].pixels.size());
    std::span<uint8_t> rest = encoded[i];
    for (const Image* image : std::initializer_list<const Image*>{&pages[i], &halves[i]}) {
      const int rows = image->height / 4;
      for (int row = 0; row < rows; row += kRows) {
        int last = std::min(row + kRows, rows);
        // A strip of 16 rows on a page 64 wide takes 64 * 4 * 16 = 4096 bytes.
        size_t size = size_t(image->width) * 4 * size_t(last - row);
        strips.push_back({image, row, last, rest.first(size)});
        rest = rest.subspan(size);
      }
    }
  }
  InParallel(strips.size(), [&](size_t i) {
    EncodeEtc2(*strips[i].image, strips[i].first, strips[i].last, strips[i].blocks);
  });
  return encoded;
}

void WritePacked(const std::vector<uint8_t>& bytes, const fs::path& file) {
  std::vector<char> packed(ZSTD_compressBound(bytes.size()));
  size_t size =
      ZSTD_compress(packed.data(), packed.size(), bytes.data(), bytes.size(), kCompression);
  std::ofstream out(file, std::ios::binary);
  // Flushing here makes a full disk show up as an error now; in the destructor it would go
  // unnoticed. A file that could not be opened fails here as well.
  if (ZSTD_isError(size) || !out.write(packed.data(), std::streamsize(size)).flush()) {
    throw std::runtime_error(file.string() + ": cannot be written");
  }
}

nlohmann::ordered_json Describe(const Picture& picture, const Sprite& sprite) {
  std::array<int, 4> border;
  // Borders are given in the drawing's units, the index holds whole pixels.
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
  // A path that ends in a slash has an empty filename, so the folder has to come without one.
  const std::string name = folder.filename();
  std::vector<Picture> pictures = ReadPictures(folder);
  std::vector<Sprite> sprites(pictures.size());
  InParallel(pictures.size(), [&](size_t i) { sprites[i] = DrawSprite(pictures[i]); });
  std::vector<Packer> packers = Pack(pictures, sprites);
  std::vector<Image> pages(packers.size());
  InParallel(pages.size(), [&](size_t i) {
    // 1021 becomes 1024. Multiples of 8 keep the sides of the halved page divisible by 4, the side
    // of a block.
    auto roundUp = [](int size) { return (size + kPageStep - 1) / kPageStep * kPageStep; };
    pages[i] = Image(roundUp(packers[i].UsedWidth()), roundUp(packers[i].UsedHeight()));
    for (const Sprite& sprite : sprites) {
      if (sprite.page == int(i)) Copy(sprite, pages[i]);
    }
  });

  fs::create_directories(output);
  auto pageName = [&](size_t page, const char* extension) {
    return name + "_" + std::to_string(page) + extension;
  };
  const std::vector<std::vector<uint8_t>> blocks = Encode(pages);
  // Two files for a page: even numbers write the blocks, odd ones the PNG, so 5 is the PNG of page
  // 2.
  InParallel(2 * pages.size(), [&](size_t i) {
    size_t page = i / 2;
    if (i % 2) {
      WritePng(pages[page], output / pageName(page, ".png"));
    } else {
      WritePacked(blocks[page], output / pageName(page, kPageExtension));
    }
  });
  // Deletes pages left by an earlier, larger build. `remove` returns false at the first number
  // without a file, which ends the loop.
  for (size_t i = pages.size(); fs::remove(output / pageName(i, kPageExtension)); ++i) {
    fs::remove(output / pageName(i, ".png"));
  }

  // One sprite a line.
  std::ofstream index(output / (name + ".json"), std::ios::binary);
  nlohmann::ordered_json files = nlohmann::ordered_json::array();
  for (size_t i = 0; i < pages.size(); ++i) {
    files.push_back(
        {{"file", pageName(i, kPageExtension)}, {"size", {pages[i].width, pages[i].height}}});
  }
  index << "{\"pages\": " << files << ",\n\"sprites\": {";
  for (size_t i = 0; i < pictures.size(); ++i) {
    // Writing the name as JSON adds the quotes and escapes what needs it.
    index << (i ? ",\n" : "\n") << nlohmann::ordered_json(pictures[i].name) << ": "
          << Describe(pictures[i], sprites[i]);
  }
  index << "\n}}\n";
  // Closing writes out the rest, so the check below covers the whole file.
  index.close();
  if (!index) throw std::runtime_error(name + ".json cannot be written");
}

}  // namespace atlas
