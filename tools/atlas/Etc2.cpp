/*
 * Turns each 4 x 4 block of an image into 16 bytes, eight for alpha and then eight for colour, by
 * trying many encodings and keeping the one with the least squared error. EncodeEtc2 gathers a
 * block's pixels, EncodeAlpha searches tables and factors, and EncodeColors runs the colour modes
 * one after another. The modes share one Encoded, which each overwrites only when it does better,
 * so its error is also the bound at which an attempt gives up. Pixels are numbered down the
 * columns throughout.
 */
#include "atlas/Etc2.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <unordered_map>

// The format splits a block in two halves, side by side or one above the other. Each has a base
// colour, and each pixel adds one of four steps of brightness to it. Two further modes hold two
// colours that lie far apart (T, H), and one holds a gradient (planar): these are told from the
// first by a sum that overflows.
namespace atlas {
namespace {

// Eight pixels at a time: the compiler turns these into what the machine has.
using Floats = float __attribute__((vector_size(32)));
using Ints = int __attribute__((vector_size(32)));

constexpr float kNever = std::numeric_limits<float>::max();
/// Squared error of a block, over all pixels and channels, that no eye finds.
constexpr float kGoodEnough = 48;

// A column's number is the index stored for a pixel: its low bit picks the larger step, its high
// bit the negative one, so the columns can't be reordered.
constexpr float kSteps[8][4] = {{2, 8, -2, -8},       {5, 17, -5, -17},    {9, 29, -9, -29},
                                {13, 42, -13, -42},   {18, 60, -18, -60},  {24, 80, -24, -80},
                                {33, 106, -33, -106}, {47, 183, -47, -183}};
constexpr float kDistances[8] = {3, 6, 11, 16, 23, 32, 41, 64};
// In each row column 3 is the lowest step and column 7 the highest; EncodeAlpha takes the row's
// span from these two. Column numbers are the stored indices.
constexpr int kAlphaSteps[16][8] = {
    {-3, -6, -9, -15, 2, 5, 8, 14}, {-3, -7, -10, -13, 2, 6, 9, 12}, {-2, -5, -8, -13, 1, 4, 7, 12},
    {-2, -4, -6, -13, 1, 3, 5, 12}, {-3, -6, -8, -12, 2, 5, 7, 11},  {-3, -7, -9, -11, 2, 6, 8, 10},
    {-4, -7, -8, -11, 3, 6, 7, 10}, {-3, -5, -8, -11, 2, 4, 7, 10},  {-2, -6, -8, -10, 1, 5, 7, 9},
    {-2, -5, -8, -10, 1, 4, 7, 9},  {-2, -4, -8, -10, 1, 3, 7, 9},   {-2, -5, -7, -10, 1, 4, 6, 9},
    {-3, -4, -7, -10, 2, 3, 6, 9},  {-1, -2, -3, -10, 0, 1, 2, 9},   {-4, -6, -8, -9, 3, 5, 7, 8},
    {-3, -5, -7, -9, 2, 4, 6, 8}};

using Color = std::array<float, 3>;

/// Eight pixels, by channel.
struct Half {
  Floats channel[3];
};

/// Sixteen pixels, column by column.
struct Block {
  std::array<Color, 16> colors;
  std::array<int, 16> alpha;

  template <typename Indices>
  Half Pick(const Indices& indices) const {
    Half half;
    for (int c = 0; c < 3; ++c) {
      for (int i = 0; i < 8; ++i) half.channel[c][i] = colors[size_t(indices[i])][size_t(c)];
    }
    return half;
  }
};

float Clamp(float v) {
  return std::min(std::max(v, 0.0f), 255.0f);
}

float Sum(const Floats& v) {
  return ((v[0] + v[1]) + (v[2] + v[3])) + ((v[4] + v[5]) + (v[6] + v[7]));
}

/// The nearest of four colours for each pixel.
struct Choice {
  float error = kNever;
  Ints index{};
};

void Choose(const Half& pixels, const std::array<Color, 4>& palette, Choice& choice) {
  Floats best = Floats{} + kNever;
  for (int i = 0; i < 4; ++i) {
    const Color& color = palette[size_t(i)];
    Floats r = pixels.channel[0] - color[0];
    Floats g = pixels.channel[1] - color[1];
    Floats b = pixels.channel[2] - color[2];
    Floats error = r * r + g * g + b * b;
    Ints nearer = error < best;
    best = nearer ? error : best;
    choice.index = nearer ? Ints{} + i : choice.index;
  }
  choice.error = Sum(best);
}

struct Fit {
  Choice choice;
  int table = 0;
  std::array<int, 3> base{};  // as stored
};

// Tries the step tables on one stored base and updates `best` if it beats what earlier bases left
// there. An exact fit ends the search, also for later bases.
void TryBase(const Half& pixels, const std::array<int, 3>& base, bool fine, Fit& best) {
  Color color;
  for (size_t c = 0; c < 3; ++c) {
    // Widens the stored bits by repeating the top ones, so that the range reaches 255: five-bit 31
    // becomes 248 | 7, four-bit 15 becomes 240 | 15.
    color[c] = float(fine ? base[c] << 3 | base[c] >> 2 : base[c] << 4 | base[c]);
  }
  for (int table = 0; table < 8 && best.choice.error > 0; ++table) {
    std::array<Color, 4> palette;
    for (size_t i = 0; i < 4; ++i) {
      for (size_t c = 0; c < 3; ++c) palette[i][c] = Clamp(color[c] + kSteps[table][i]);
    }
    Choice choice;
    Choose(pixels, palette, choice);
    if (choice.error < best.choice.error) best = {choice, table, base};
  }
}

/// The best base near the mean; with `near` only one that can be stored as a difference to it.
Fit FitHalf(const Half& pixels, bool fine, const std::array<int, 3>* near) {
  const int top = fine ? 31 : 15;
  std::array<int, 3> mean;
  for (size_t c = 0; c < 3; ++c) {
    // A mean of 100 gives 100 * 31 / 255 + 0.5 = 12.66, so 12 with five bits, which widens to 99.
    mean[c] = int(Sum(pixels.channel[c]) / 8 * float(top) / 255 + 0.5f);
  }
  Fit best;
  for (int shift : {0, -1, 1}) {
    std::array<int, 3> base;
    bool fits = true;
    for (size_t c = 0; c < 3; ++c) {
      base[c] = std::clamp(mean[c] + shift, 0, top);
      // A signed three-bit difference reaches from -4 to 3. If no shift keeps all channels within
      // it, the returned error is still kNever, which TryHalves checks for.
      if (near) fits &= base[c] - (*near)[c] >= -4 && base[c] - (*near)[c] <= 3;
    }
    if (fits) TryBase(pixels, base, fine, best);
  }
  return best;
}

struct Encoded {
  float error = kNever;
  uint64_t bits = 0;
};

/// The indices' two bits lie in two rows of 16.
uint64_t IndexBits(int pixel, int index) {
  return uint64_t(index & 1) << pixel | uint64_t(index >> 1) << (16 + pixel);
}

// Pixel 0 is the upper left one and pixel 4 its right neighbour, so the first eight numbers are
// the two left columns.
constexpr int kSideBySide[2][8] = {{0, 1, 2, 3, 4, 5, 6, 7}, {8, 9, 10, 11, 12, 13, 14, 15}};
constexpr int kAboveEachOther[2][8] = {{0, 1, 4, 5, 8, 9, 12, 13}, {2, 3, 6, 7, 10, 11, 14, 15}};

void TryHalves(const Block& block, Encoded& best) {
  for (int flip = 0; flip < 2; ++flip) {
    const auto& pixels = flip ? kAboveEachOther : kSideBySide;
    const Half halves[2] = {block.Pick(pixels[0]), block.Pick(pixels[1])};
    for (int fine = 1; fine >= 0; --fine) {
      Fit first = FitHalf(halves[0], fine, nullptr);
      if (first.choice.error >= best.error) continue;
      Fit second = FitHalf(halves[1], fine, fine ? &first.base : nullptr);
      float error = first.choice.error + second.choice.error;
      if (second.choice.error == kNever || error >= best.error) continue;
      uint64_t bits = uint64_t(first.table << 5 | second.table << 2 | fine << 1 | flip) << 32;
      for (size_t c = 0; c < 3; ++c) {
        int a = first.base[c], b = second.base[c];
        // For a = 12 and b = 10 the fine form stores 12 << 3 | 6 = 102, as -2 & 7 is 6, and the
        // coarse one 12 << 4 | 10 = 202. The fine sum is b itself, within 0 to 31, so it can't
        // overflow into another mode.
        bits |= uint64_t(fine ? a << 3 | ((b - a) & 7) : a << 4 | b) << (56 - 8 * c);
      }
      for (int i = 0; i < 8; ++i) {
        bits |= IndexBits(pixels[0][i], first.choice.index[i]);
        bits |= IndexBits(pixels[1][i], second.choice.index[i]);
      }
      best = {error, bits};
    }
  }
}

/// The two colours around which the pixels gather.
std::array<Color, 2> Gather(const Block& block) {
  auto distance = [](const Color& a, const Color& b) {
    float r = a[0] - b[0], g = a[1] - b[1], z = a[2] - b[2];
    return r * r + g * g + z * z;
  };
  // Starts from the first pixel and the one farthest from it, then four times assigns each pixel
  // to its nearer centre and moves both centres to their pixels' mean.
  std::array<Color, 2> centres{block.colors[0], block.colors[0]};
  for (const Color& color : block.colors) {
    if (distance(color, centres[0]) > distance(centres[1], centres[0])) centres[1] = color;
  }
  for (int round = 0; round < 4; ++round) {
    std::array<std::array<float, 4>, 2> sums{};
    for (const Color& color : block.colors) {
      auto& sum = sums[distance(color, centres[1]) < distance(color, centres[0])];
      for (size_t c = 0; c < 3; ++c) sum[c] += color[c];
      ++sum[3];
    }
    for (size_t i = 0; i < 2; ++i) {
      // A centre without pixels stays where it is, as in a block of one colour, where ties send
      // them all to the first. Without the check this would divide by zero.
      for (size_t c = 0; c < 3 && sums[i][3] > 0; ++c) centres[i][c] = sums[i][c] / sums[i][3];
    }
  }
  return centres;
}

/// Fills the bits that the mode leaves free so that the five-bit number at `five` plus the signed
/// three-bit one after it runs over, or doesn't.
uint64_t MakeSum(uint64_t bits, int five, uint64_t free, bool overflows) {
  uint64_t fill = 0;
  do {
    uint64_t now = bits | fill;
    int base = int(now >> five & 31), delta = int(now >> (five - 3) & 7);
    int sum = base + (delta >= 4 ? delta - 8 : delta);
    if ((sum < 0 || sum > 31) == overflows) return now;
    fill = (fill - free) & free;  // the next combination of the free bits
  } while (fill);
  return bits;
}

uint64_t Pack(const std::array<int, 3>& color) {
  return uint64_t(color[0] << 8 | color[1] << 4 | color[2]);
}

uint64_t PackT(const std::array<int, 3>& alone, const std::array<int, 3>& middle, int distance) {
  uint64_t bits = uint64_t(alone[0] >> 2) << 59 | uint64_t(alone[0] & 3) << 56 |
                  uint64_t(alone[1]) << 52 | uint64_t(alone[2]) << 48 | Pack(middle) << 36 |
                  uint64_t(distance >> 1) << 34 | uint64_t(1) << 33 | uint64_t(distance & 1) << 32;
  // One of the fills overflows whatever the colour is. For alone[0] = 5 the fixed bits give 1 + 1
  // = 2; setting bit 58 turns the difference into -3 and the sum into -2.
  return MakeSum(bits, 59, uint64_t(7) << 61 | uint64_t(1) << 58, true);
}

// Stores only the distance's upper two bits; the caller puts the colours in the order that tells
// the third.
uint64_t PackH(const std::array<int, 3>& a, const std::array<int, 3>& b, int distance) {
  uint64_t bits = uint64_t(a[0]) << 59 | uint64_t(a[1] >> 1) << 56 | uint64_t(a[1] & 1) << 52 |
                  uint64_t(a[2] >> 3) << 51 | uint64_t(a[2] & 7) << 47 | Pack(b) << 35 |
                  uint64_t(distance >> 2) << 34 | uint64_t(1) << 33 |
                  uint64_t(distance >> 1 & 1) << 32;
  // The first sum must stay in range, or the block would be read as T, which is checked before H.
  // Bit 63 adds 16 when a small a[0] meets a negative difference.
  bits = MakeSum(bits, 59, uint64_t(1) << 63, false);
  return MakeSum(bits, 51, uint64_t(7) << 53 | uint64_t(1) << 50, true);
}

void TryTwoColors(const Block& block, Encoded& best) {
  const std::array<Color, 2> centres = Gather(block);
  std::array<std::array<int, 3>, 2> stored;
  std::array<Color, 2> colors;
  for (size_t i = 0; i < 2; ++i) {
    for (size_t c = 0; c < 3; ++c) {
      stored[i][c] = std::clamp(int(centres[i][c] / 17 + 0.5f), 0, 15);
      colors[i][c] = float(stored[i][c] * 17);
    }
  }
  const Half halves[2] = {block.Pick(kSideBySide[0]), block.Pick(kSideBySide[1])};
  // `pack` runs only for a palette that wins. The palette's order is the meaning of the stored
  // indices, so it has to match the mode.
  auto attempt = [&](const std::array<Color, 4>& palette, auto pack) {
    Choice choices[2];
    Choose(halves[0], palette, choices[0]);
    if (choices[0].error >= best.error) return;
    Choose(halves[1], palette, choices[1]);
    float error = choices[0].error + choices[1].error;
    if (error >= best.error) return;
    best = {error, pack()};
    for (int i = 0; i < 16; ++i) best.bits |= IndexBits(i, choices[i / 8].index[i % 8]);
  };
  auto add = [](Color color, float step) {
    for (float& c : color) c = Clamp(c + step);
    return color;
  };
  for (int d = 0; d < 8; ++d) {
    const float step = kDistances[d];
    for (size_t i = 0; i < 2; ++i) {
      const Color &alone = colors[i], &middle = colors[1 - i];
      attempt({alone, add(middle, step), middle, add(middle, -step)},
              [&] { return PackT(stored[i], stored[1 - i], d); });
    }
    // The order of the two tells the distance's lowest bit.
    size_t first = (Pack(stored[0]) >= Pack(stored[1])) == bool(d & 1) ? 0 : 1;
    // An even distance needs the first colour to be the smaller number, which two equal colours
    // can't give. An odd one allows equality.
    if (!(d & 1) && stored[0] == stored[1]) continue;
    const Color &a = colors[first], &b = colors[1 - first];
    attempt({add(a, step), add(a, -step), add(b, step), add(b, -step)},
            [&] { return PackH(stored[first], stored[1 - first], d); });
  }
}

void TryGradient(const Block& block, Encoded& best) {
  // The corner's colour, and those four pixels to its right and below.
  int stored[3][3], full[3][3];
  for (size_t c = 0; c < 3; ++c) {
    float mean = 0, across = 0, down = 0;
    for (int i = 0; i < 16; ++i) {
      float v = block.colors[size_t(i)][c];
      mean += v / 16;
      // Fits a plane by least squares: the squared offsets add up to 20 over the block, so this is
      // the slope per pixel. Columns of 0, 10, 20 and 30 give across = 200 / 20 = 10, a mean of 15
      // and a corner of 0.
      across += v * (float(i / 4) - 1.5f) / 20;
      down += v * (float(i % 4) - 1.5f) / 20;
    }
    float corner = mean - 1.5f * (across + down);
    const float wanted[3] = {corner, corner + 4 * across, corner + 4 * down};
    const int top = c == 1 ? 127 : 63;
    for (int i = 0; i < 3; ++i) {
      int v = std::clamp(int(std::lround(wanted[i] * float(top) / 255)), 0, top);
      stored[i][c] = v;
      full[i][c] = c == 1 ? v << 1 | v >> 6 : v << 2 | v >> 4;
    }
  }
  float error = 0;
  for (int i = 0; i < 16; ++i) {
    for (size_t c = 0; c < 3; ++c) {
      int corner = full[0][c];
      int v = ((i / 4) * (full[1][c] - corner) + (i % 4) * (full[2][c] - corner) + 4 * corner + 2);
      float off = float(std::clamp(v >> 2, 0, 255)) - block.colors[size_t(i)][c];
      error += off * off;
    }
  }
  if (error >= best.error) return;
  auto at = [&](int corner, int channel) { return uint64_t(stored[corner][channel]); };
  uint64_t bits = at(0, 0) << 57 | (at(0, 1) >> 6) << 56 | (at(0, 1) & 63) << 49 |
                  (at(0, 2) >> 5) << 48 | (at(0, 2) >> 3 & 3) << 43 | (at(0, 2) & 7) << 39 |
                  (at(1, 0) >> 1) << 34 | uint64_t(1) << 33 | (at(1, 0) & 1) << 32 |
                  at(1, 1) << 25 | at(1, 2) << 19 | at(2, 0) << 13 | at(2, 1) << 6 | at(2, 2);
  // Red and green have to stay in range and blue has to overflow, since the modes are told apart
  // in that order. Each call fills its own free bits, so none undoes another's sum.
  bits = MakeSum(bits, 59, uint64_t(1) << 63, false);
  bits = MakeSum(bits, 51, uint64_t(1) << 55, false);
  bits = MakeSum(bits, 43, uint64_t(7) << 45 | uint64_t(1) << 42, true);
  best = {error, bits};
}

uint64_t EncodeColors(const Block& block) {
  Encoded best;
  TryHalves(block, best);
  // The halves always give a result, so the others run only where it is poor. An error of 48 is
  // one step off in each channel of all 16 pixels.
  if (best.error > kGoodEnough) TryGradient(block, best);
  if (best.error > kGoodEnough) TryTwoColors(block, best);
  return best.bits;
}

uint64_t EncodeAlpha(const std::array<int, 16>& alpha) {
  const auto [low, high] = std::ranges::minmax(alpha);
  if (low == high) {
    constexpr uint64_t kMiddles = 0x924924924924;  // table 13's step of 0, sixteen times
    return uint64_t(low) << 56 | uint64_t(1 << 4 | 13) << 48 | kMiddles;
  }
  int least = std::numeric_limits<int>::max();
  uint64_t bits = 0;
  for (int table = 0; table < 16 && least > 0; ++table) {
    const auto& steps = kAlphaSteps[table];
    const int span = steps[7] - steps[3];
    // Table 0 spans 29, so alphas from 40 to 98 need a factor of (58 + 14) / 29 = 2. Its
    // neighbours are tried too, but never 0 and nothing above 15, the most that four bits hold.
    const int nearest = (high - low + span / 2) / span;
    for (int factor = std::max(1, nearest - 1); factor <= std::min(15, nearest + 1); ++factor) {
      // Centres the steps' range on the alphas': with 40, 98 and factor 2 in table 0 both ends ask
      // for a base of 70, which yields exactly 40 to 98.
      const int base = std::clamp((low - steps[3] * factor + high - steps[7] * factor) / 2, 0, 255);
      int values[8];
      for (int i = 0; i < 8; ++i) values[i] = std::clamp(base + steps[i] * factor, 0, 255);
      int error = 0;
      uint64_t indices = 0;
      for (int i = 0; i < 16 && error < least; ++i) {
        int nearestIndex = 0, distance = 256;
        for (int k = 0; k < 8; ++k) {
          int d = std::abs(values[k] - alpha[size_t(i)]);
          if (d < distance) distance = d, nearestIndex = k;
        }
        error += distance * distance;
        indices |= uint64_t(nearestIndex) << (45 - 3 * i);
      }
      if (error >= least) continue;
      least = error;
      bits = uint64_t(base) << 56 | uint64_t(factor << 4 | table) << 48 | indices;
    }
  }
  return bits;
}

/// Pixels without a colour take the others' mean, which is the easiest to store.
Block MakeBlock(const std::array<uint32_t, 16>& pixels) {
  Block block;
  std::array<int, 3> sum{};
  int count = 0;
  auto channel = [](uint32_t pixel, size_t c) { return int(pixel >> (8 * c) & 255); };
  for (uint32_t pixel : pixels) {
    for (size_t c = 0; c < 3; ++c) sum[c] += channel(pixel, c);
    // Pixels of 0 add nothing to the sums and aren't counted. If the others share one colour,
    // their mean is that colour, and the whole block counts as plain in EncodeEtc2.
    count += pixel != 0;
  }
  for (size_t i = 0; i < 16; ++i) {
    block.alpha[i] = int(pixels[i] >> 24);
    for (size_t c = 0; c < 3; ++c) {
      block.colors[i][c] = float(pixels[i] || !count ? channel(pixels[i], c) : sum[c] / count);
    }
  }
  return block;
}

void Write(uint64_t bits, uint8_t* out) {
  for (int i = 0; i < 8; ++i) out[i] = uint8_t(bits >> (56 - 8 * i));
}

}  // namespace

// `blocks` starts with row `first`, not with the top of the image, and has to hold 16 bytes for
// each block of the rows asked for. The cache belongs to one call.
void EncodeEtc2(const Image& image, int first, int last, std::span<uint8_t> blocks) {
  std::unordered_map<uint32_t, uint64_t> plain;  // most blocks are of one colour
  uint8_t* out = blocks.data();
  for (int y = first; y < last; ++y) {
    for (int x = 0; x < image.width / 4; ++x, out += 16) {
      std::array<uint32_t, 16> pixels;
      for (int i = 0; i < 16; ++i) {
        pixels[size_t(i)] = image.At(4 * x + i / 4, 4 * y + i % 4);
      }
      Block block = MakeBlock(pixels);
      Write(EncodeAlpha(block.alpha), out);
      uint64_t bits = 0;
      // Alpha is stored apart, so the colour alone is the key. Channels are whole numbers here, so
      // comparing and packing them is exact.
      if (std::ranges::count(block.colors, block.colors[0]) == 16) {
        const Color& c = block.colors[0];
        auto [entry, isNew] =
            plain.try_emplace(uint32_t(c[0]) << 16 | uint32_t(c[1]) << 8 | uint32_t(c[2]));
        if (isNew) entry->second = EncodeColors(block);
        bits = entry->second;
      } else {
        bits = EncodeColors(block);
      }
      Write(bits, out + 8);
    }
  }
}

}  // namespace atlas
