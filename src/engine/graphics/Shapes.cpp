/*
 * Turns sprites, rectangles, discs and lines into quads and meshes and adds them to a DrawList.
 * Sprites are described along each axis by spans, which pair a part of the picture with a place in
 * the rectangle; DrawPart cuts two of them to the trimmed part that the texture holds and adds one
 * quad. Radial fills clip a polygon instead. Round shapes and untextured lines carry a distance in
 * their uv, which the shader turns into smooth edges. No state outlives a call.
 */
#include "engine/graphics/Shapes.h"

#include <algorithm>
#include <array>
#include <vector>

namespace engine {
namespace {

constexpr int kMaxTiles = 128;     // per axis
constexpr int kCornerSteps = 8;    // points of a quarter circle
constexpr float kMaxMitre = 2.5f;  // sharper joins are bevelled

/// Along one axis: which part of the picture (s) lies where in the rectangle (d).
struct Span {
  float s0, s1, d0, d1;
  bool middle = true;
};

// Room for 128 tiles and a border at both ends. Add does not check, so Divide must not produce
// more.
struct Spans {
  std::array<Span, kMaxTiles + 3> items;
  int count = 0;

  void Add(Span s) { items[count++] = s; }
  const Span* begin() const { return items.data(); }
  const Span* end() const { return items.data() + count; }
};

// A picture of 30 with borders of 10, laid from 0 to 100 at pixelSize 1, gives 0 to 10, 10 to 90
// and 90 to 100 when sliced. Tiled, the stretch between the borders gets 8 tiles of 10.
void Divide(Spans& out, SpriteFit fit, float size, float low, float high, float from, float length,
            float pixelSize) {
  if (fit == SpriteFit::Stretched || length <= 0) {
    out.Add({0, size, from, from + length});
    return;
  }
  float borders = (low + high) * pixelSize;
  // Borders that do not fit shrink together: two of 10 in a length of 10 become 5 each, with
  // nothing between.
  float borderScale = borders > length ? pixelSize * length / borders : pixelSize;
  float begin = from + low * borderScale, end = from + length - high * borderScale;
  float middle = size - low - high;
  if (low > 0) out.Add({0, low, from, begin, false});
  if (fit == SpriteFit::Sliced) {
    if (middle > 0 && end > begin) out.Add({low, size - high, begin, end});
  } else if (middle > 0) {
    // Keeps to kMaxTiles: a gap of 1280 would need 320 tiles of 4, so the step grows to 10 and 128
    // are enough.
    float step = std::max(middle * pixelSize, (end - begin) / kMaxTiles);
    for (int i = 0; i < kMaxTiles; ++i) {
      float d0 = begin + float(i) * step;
      // Rounding can leave a sliver at the end, which must not become a tile.
      if (d0 >= end - step * 1e-3f) break;
      float d1 = std::min(d0 + step, end);
      out.Add({low, low + middle * (d1 - d0) / step, d0, d1});
    }
  }
  if (high > 0) out.Add({size - high, size, end, from + length, false});
}

/// Cuts a span to the part of the picture from `low` to `high`; false when nothing is left.
bool Cut(Span& s, float low, float high) {
  float s0 = std::max(s.s0, low), s1 = std::min(s.s1, high);
  if (s1 <= s0) return false;
  float scale = (s.d1 - s.d0) / (s.s1 - s.s0);
  s = {s0, s1, s.d0 + (s0 - s.s0) * scale, s.d0 + (s1 - s.s0) * scale};
  return true;
}

/// The texture's point under a point of the picture.
Vec2 UvAt(const SpriteFrame& f, Vec2 p) {
  // The picture's y runs up and the texture's down, hence the 1 - y. The trim must not be empty.
  return {f.uv.x + (p.x - f.trim.x) / f.trim.width * f.uv.width,
          f.uv.y + (1 - (p.y - f.trim.y) / f.trim.height) * f.uv.height};
}

void DrawPart(DrawList& list, const SpriteFrame& frame, Span x, Span y, const Mat4& transform,
              const Paint& paint) {
  if (!Cut(x, frame.trim.x, frame.trim.Right()) || !Cut(y, frame.trim.y, frame.trim.Top())) return;
  Vec2 topLeft = UvAt(frame, {x.s0, y.s1}), bottomRight = UvAt(frame, {x.s1, y.s0});
  Vec3 origin = transform.Point({x.d0, y.d0});
  Vec3 right = transform.Direction({x.d1 - x.d0, 0}), up = transform.Direction({0, y.d1 - y.d0});
  list.AddQuad(frame.texture.get(), {origin, origin + right, origin + right + up, origin + up},
               {topLeft.x, topLeft.y, bottomRight.x - topLeft.x, bottomRight.y - topLeft.y}, paint);
}

// Four corners, and at most one more for each cut of a convex polygon: two cuts make 6.
struct Polygon {
  std::array<Vec2, 8> points;
  int count = 0;
};

/// Keeps what lies left of `direction` through the origin.
Polygon KeepLeft(const Polygon& in, Vec2 direction) {
  Polygon out;
  auto side = [&](Vec2 p) { return direction.x * p.y - direction.y * p.x; };
  for (int i = 0; i < in.count; ++i) {
    Vec2 a = in.points[i], b = in.points[(i + 1) % in.count];
    float sa = side(a), sb = side(b);
    if (sa >= 0) out.points[out.count++] = a;
    // Strict signs, so that a corner exactly on the line is not added twice. Sides of 3 and -1
    // cross at 3/4 of the way.
    if ((sa > 0 && sb < 0) || (sa < 0 && sb > 0)) {
      out.points[out.count++] = LerpUnclamped(a, b, sa / (sa - sb));
    }
  }
  return out;
}

void DrawRadial(DrawList& list, const SpriteFrame& frame, Rect rect, const Mat4& transform,
                const Paint& paint, const Fill& fill) {
  // Around the picture's middle, its sides at -0.5 and 0.5.
  Vec2 low{frame.trim.x / frame.size.x - 0.5f, frame.trim.y / frame.size.y - 0.5f};
  Vec2 high{frame.trim.Right() / frame.size.x - 0.5f, frame.trim.Top() / frame.size.y - 0.5f};
  Polygon whole{{low, {high.x, low.y}, high, {low.x, high.y}}, 4};

  float sign = fill.reversed ? -1.0f : 1.0f;
  // Turn 0 at origin 0 points down and the angle grows clockwise, or the other way when reversed:
  // a turn of 0.25 points left.
  auto direction = [&](float turn) {
    float angle = (float(fill.origin) * 0.25f + sign * turn) * 2 * kPi;
    return Vec2{-std::sin(angle), -std::cos(angle)};
  };
  // Keeps what lies past the start and before the end. For 0 to 0.25 from the bottom that is the
  // left half cut to its lower part.
  auto drawWedge = [&](float from, float to) {
    Polygon p = KeepLeft(KeepLeft(whole, direction(from) * -sign), direction(to) * sign);
    if (p.count < 3) return;
    std::array<Vec3, 8> points;
    std::array<Vec2, 8> uvs;
    std::array<uint32_t, 18> indices;
    for (int i = 0; i < p.count; ++i) {
      Vec2 at = p.points[i] + Vec2{0.5f, 0.5f};
      points[i] = transform.Point(Vec2{rect.x, rect.y} + at * rect.Size());
      uvs[i] = UvAt(frame, at * frame.size);
    }
    int indexCount = 0;
    for (int i = 2; i < p.count; ++i) {
      for (int index : {0, i - 1, i}) indices[indexCount++] = uint32_t(index);
    }
    list.AddMesh(frame.texture.get(), {points.data(), size_t(p.count)},
                 {uvs.data(), size_t(p.count)}, {indices.data(), size_t(indexCount)}, paint);
  };
  // Two half-planes can bound a wedge of half a turn at most, so 0.75 is drawn as 0 to 0.5 and 0.5
  // to 0.75.
  drawWedge(0, std::min(fill.amount, 0.5f));
  if (fill.amount > 0.5f) drawWedge(0.5f, fill.amount);
}

}  // namespace

void DrawSprite(DrawList& list, const SpriteFrame& frame, const Mat4& transform, const Paint& paint,
                bool flipX, bool flipY) {
  float unit = 1 / frame.pixelsPerUnit;
  // In units from the pivot: at 100 pixels a unit, a trim from 0 to 60 with the pivot at pixel 50
  // lies at -0.5 to 0.1, flipped at 0.5 to -0.1.
  auto place = [unit](float low, float length, float pivot, bool flip) {
    float d0 = (low - pivot) * unit, d1 = (low + length - pivot) * unit;
    return flip ? Span{low, low + length, -d0, -d1} : Span{low, low + length, d0, d1};
  };
  DrawPart(list, frame, place(frame.trim.x, frame.trim.width, frame.pivot.x * frame.size.x, flipX),
           place(frame.trim.y, frame.trim.height, frame.pivot.y * frame.size.y, flipY), transform,
           paint);
}

void DrawSpriteIn(DrawList& list, const SpriteFrame& frame, Rect rect, const Mat4& transform,
                  const Paint& paint, SpriteFit fit, float pixelSize, bool fillCenter) {
  Spans columns, rows;
  const Border& b = frame.border;
  Divide(columns, fit, frame.size.x, b.left, b.right, rect.x, rect.width, pixelSize);
  Divide(rows, fit, frame.size.y, b.bottom, b.top, rect.y, rect.height, pixelSize);
  for (const Span& y : rows) {
    for (const Span& x : columns) {
      if (fillCenter || !x.middle || !y.middle) DrawPart(list, frame, x, y, transform, paint);
    }
  }
}

void DrawSpriteFilled(DrawList& list, const SpriteFrame& frame, Rect rect, const Mat4& transform,
                      const Paint& paint, const Fill& fill) {
  if (fill.amount >= 1) return DrawSpriteIn(list, frame, rect, transform, paint);
  if (!(fill.amount > 0)) return;
  if (fill.method == FillMethod::Radial) {
    return DrawRadial(list, frame, rect, transform, paint, fill);
  }
  Span x{0, frame.size.x, rect.x, rect.Right()}, y{0, frame.size.y, rect.y, rect.Top()};
  Span& cut = fill.method == FillMethod::Horizontal ? x : y;
  float size = cut.s1, part = size * fill.amount;
  // Cuts picture and rectangle alike, so nothing is squeezed: a quarter of 40 keeps 0 to 10,
  // reversed 30 to 40.
  if (fill.reversed ? Cut(cut, size - part, size) : Cut(cut, 0, part)) {
    DrawPart(list, frame, x, y, transform, paint);
  }
}

void DrawRect(DrawList& list, Rect rect, const Mat4& transform, const Paint& paint) {
  list.AddQuad(nullptr,
               {transform.Point({rect.x, rect.y}), transform.Point({rect.Right(), rect.y}),
                transform.Point({rect.Right(), rect.Top()}), transform.Point({rect.x, rect.Top()})},
               {}, paint);
}

void DrawRoundRect(DrawList& list, Rect rect, float radius, const Mat4& transform,
                   const Paint& paint) {
  constexpr int kRim = 4 * (kCornerSteps + 1);
  std::array<Vec3, kRim + 1> points;
  std::array<Vec2, kRim + 1> uvs;
  std::array<uint32_t, kRim * 3> indices;
  // At 100 x 40 a radius of 30 becomes 20. The inner maximum keeps the upper bound from falling
  // below the lower, which clamp does not allow.
  radius = std::clamp(radius, 0.0f, std::max(0.0f, std::min(rect.width, rect.height) / 2));
  Vec2 half = rect.Size() * 0.5f - Vec2{radius, radius};
  for (int i = 0; i < kRim; ++i) {
    // Corners run counterclockwise from the upper right, each with both ends of its quarter: point
    // 10 is corner 1, step 1, at 101.25 degrees.
    int corner = i / (kCornerSteps + 1), step = i % (kCornerSteps + 1);
    float angle = (float(corner) + float(step) / kCornerSteps) * kPi / 2;
    Vec2 center{corner == 0 || corner == 3 ? half.x : -half.x, corner < 2 ? half.y : -half.y};
    Vec2 rim{std::cos(angle) * radius, std::sin(angle) * radius};
    points[i] = transform.Point(rect.Center() + center + rim);
    // The shader fades the colour out towards uv.x 1, over about one pixel at whatever scale.
    uvs[i] = {1, 0};
    indices[i * 3] = kRim;
    indices[i * 3 + 1] = uint32_t(i);
    indices[i * 3 + 2] = uint32_t((i + 1) % kRim);
  }
  points[kRim] = transform.Point(rect.Center());
  Paint smooth = paint;
  smooth.shade = Shade::Distance;
  list.AddMesh(nullptr, points, uvs, indices, smooth);
}

void DrawDisc(DrawList& list, Vec2 center, float radius, const Mat4& transform,
              const Paint& paint) {
  DrawRoundRect(list, {center.x - radius, center.y - radius, radius * 2, radius * 2}, radius,
                transform, paint);
}

void DrawLine(DrawList& list, std::span<const Vec3> path, const Mat4& transform,
              const LineStyle& style, Texture* texture) {
  std::vector<Vec3> nodes;
  for (Vec3 p : path) {
    // normalOf divides by the length of a segment, so points that coincide in x and y are skipped.
    if (nodes.empty() || Distance(nodes.back().XY(), p.XY()) > 1e-5f) nodes.push_back(p);
  }
  if (style.closed && nodes.size() > 2) {
    if (Distance(nodes.front().XY(), nodes.back().XY()) > 1e-5f) nodes.push_back(nodes.front());
  }
  if (nodes.size() < 2) return;
  bool closed = style.closed && nodes.size() > 3;
  float length = 0;
  for (size_t i = 1; i < nodes.size(); ++i) length += Distance(nodes[i - 1].XY(), nodes[i].XY());

  std::vector<Vec3> points;
  std::vector<Vec2> uvs;
  std::vector<uint32_t> colors, indices;
  auto normalOf = [&](size_t segment) {
    Vec2 d = nodes[segment + 1].XY() - nodes[segment].XY();
    return Vec2{-d.y, d.x} / d.Length();
  };
  auto mixColors = [&](float t) {
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
      float from = float(style.startColor >> shift & 255),
            to = float(style.endColor >> shift & 255);
      mixed |= uint32_t(Lerp(from, to, t) + 0.5f) << shift;
    }
    return mixed;
  };
  // A cross-section: two points, joined to the two before.
  auto addSection = [&](Vec3 center, Vec2 side, float t) {
    float half = Lerp(style.startWidth, style.endWidth, t) / 2;
    uint32_t color = mixColors(t);
    for (float sign : {1.0f, -1.0f}) {
      points.push_back(transform.Point(center + Vec3(side * (half * sign))));
      // With a texture, u runs along the line and v across. Without one, uv.x is 1 and -1 at the
      // edges, for the shader to smooth.
      uvs.push_back(texture ? Vec2{t, sign > 0 ? 0.0f : 1.0f} : Vec2{sign, 0});
      colors.push_back(color);
    }
    uint32_t n = uint32_t(points.size());
    if (n >= 4) indices.insert(indices.end(), {n - 4, n - 3, n - 2, n - 3, n - 1, n - 2});
  };

  float walked = 0;
  size_t last = nodes.size() - 1;
  for (size_t i = 0; i <= last; ++i) {
    if (i > 0) walked += Distance(nodes[i - 1].XY(), nodes[i].XY());
    float t = walked / length;
    bool end = i == 0 || i == last;
    if (end && !closed) {
      addSection(nodes[i], normalOf(i == 0 ? 0 : last - 1), t);
      continue;
    }
    // On a closed line the first and last node are the same point, so both join the last segment
    // to the first.
    Vec2 before = normalOf(i == 0 ? last - 1 : i - 1), after = normalOf(i == last ? 0 : i);
    Vec2 sum = before + after;
    float squared = sum.Dot(sum);
    // The normals have length 1, so the mitre is 2 / |sum| long and has to stay below 2.5. A right
    // angle has squared 2 and gives 1.41; a turn straight back has 0 and is bevelled.
    if (squared * kMaxMitre * kMaxMitre > 4) {
      addSection(nodes[i], sum * (2 / squared), t);
    } else {
      // A bevel ends one segment and starts the next. The first node of a closed line leaves the
      // ending to the last node.
      if (i != 0) addSection(nodes[i], before, t);
      addSection(nodes[i], after, t);
    }
  }
  Paint paint;
  if (!texture) paint.shade = Shade::Distance;
  list.AddMesh(texture, points, uvs, indices, paint, colors);
}

}  // namespace engine
