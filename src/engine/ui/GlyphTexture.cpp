/*
 * Keeps one alpha texture in step with the glyph atlas of the platform's fonts. Upload copies only
 * the changed areas, except the first time, when the texture has nothing yet and takes the whole
 * atlas.
 */
#include "engine/ui/GlyphTexture.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/text/FontLibrary.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {

namespace {

constexpr int kSize = GlyphAtlas::kSize;

struct GlyphTextureState {
  Texture texture{kSize, kSize, TextureFormat::Alpha8};
  bool hasAll = false;
};

}  // namespace

Texture& GlyphTexture::Get() {
  return State<GlyphTextureState>().texture;
}

void GlyphTexture::Upload() {
  auto& state = State<GlyphTextureState>();
  GlyphAtlas& atlas = Platform::Current().Fonts().Atlas();
  std::vector<GlyphAtlas::Area> changes = atlas.TakeChanges();
  // The atlas outlives a restart, the texture does not.
  if (!state.hasAll) changes = {{0, 0, kSize, kSize}};
  state.hasAll = true;
  std::vector<uint8_t> pixels;
  for (const GlyphAtlas::Area& area : changes) {
    pixels.clear();
    for (int row = 0; row < area.height; ++row) {
      // Atlas rows are kSize bytes apart, but the update gets an area's rows packed without gaps.
      // For an area at x 8, y 2 the first row starts at 2 * kSize + 8.
      const uint8_t* line = atlas.Pixels() + (area.y + row) * kSize + area.x;
      pixels.insert(pixels.end(), line, line + area.width);
    }
    state.texture.Update(area.x, area.y, area.width, area.height, pixels);
  }
}

}  // namespace engine
