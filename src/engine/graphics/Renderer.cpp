/*
 * Draws a DrawList with OpenGL ES: the whole list goes into one vertex and one index buffer, then
 * its views are walked in order and their batches become draw calls. Draw first deletes discarded
 * GPU objects, asks for the list's textures and sends a slice of at most one atlas page, so that a
 * large page is spread over many frames. Textures, framebuffers and programs are made when first
 * needed. BindTarget sets the size and the flip that Place and the shaders rely on, so it runs
 * before them. Colours are blended with premultiplied alpha.
 */
#include "engine/graphics/Renderer.h"

#include <GLES3/gl32.h>

#include <algorithm>
#include <bit>
#include <chrono>
#include <cstddef>
#include <stdexcept>
#include <string>

#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/TextureState.h"

namespace engine {
namespace {

// Counted in calls of Draw, not in time: a page last used in frame 100 is dropped in frame 1900.
constexpr int64_t kIdleFrames = 30 * 60;
// Many GPUs leave it to the processor to unpack them.
constexpr int kRowsAFrame = 128;
constexpr int kMostRowsAFrame = 512;  // when somebody already draws the page

// Render targets are drawn upside down, so that their first row is the top one like any texture's.
constexpr const char* kVertexShader = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 outlineColor;
layout(location = 4) in uvec3 style;
uniform mat4 viewProjection;
uniform float flip;
out vec2 vUv;
out vec4 vColor;
flat out vec4 vOutlineColor;
flat out uvec3 vStyle;
void main() {
  gl_Position = viewProjection * vec4(position, 1.0);
  gl_Position.y *= flip;
  vUv = uv;
  vColor = color;
  vOutlineColor = outlineColor;
  vStyle = style;
}
)";

// SLOTS is the number of textures, DISTANCE tells whether Shade::Distance occurs: software and weak
// GPUs pay for every branch.
constexpr const char* kBatchShader = R"(
in vec2 vUv;
in vec4 vColor;
flat in vec4 vOutlineColor;
flat in uvec3 vStyle;
uniform mediump sampler2D textures[SLOTS];
uniform float alphaCutoff;
out vec4 result;

vec4 Sample() {
  switch (vStyle.x >> 4 & 7u) {
    case 0u: return texture(textures[0], vUv);
#if SLOTS > 1
    case 1u: return texture(textures[1], vUv);
#endif
#if SLOTS > 2
    case 2u: return texture(textures[2], vUv);
    case 3u: return texture(textures[3], vUv);
#endif
#if SLOTS > 4
    case 4u: return texture(textures[4], vUv);
    case 5u: return texture(textures[5], vUv);
    case 6u: return texture(textures[6], vUv);
    case 7u: return texture(textures[7], vUv);
#endif
  }
  return vec4(1.0);
}

void main() {
  vec4 texel = (vStyle.x & 8u) != 0u ? vec4(1.0) : Sample();
  if ((vStyle.x & 128u) != 0u) texel.rgb *= texel.a;
  vec4 color = vec4(vColor.rgb * vColor.a, vColor.a);
  uint shade = vStyle.x & 3u;
  if (shade == 0u) {
    result = texel * color;
  } else if (shade == 1u) {
    result = texel.a * color;
  } else if (shade == 2u) {
    result = vec4(vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114))), texel.a) * color;
  }
#if DISTANCE
  else if ((vStyle.x & 8u) != 0u) {
    float pixel = clamp(length(vec2(dFdx(vUv.x), dFdy(vUv.x))), 1e-5, 1.0);
    result = color * clamp((1.0 - abs(vUv.x)) / pixel, 0.0, 1.0);
  } else {
    float inside = texel.a - 0.5;
    float outline = float(vStyle.y) / 255.0;
    float blur = float(vStyle.z) / 255.0;
    float soft = max(0.5 * length(vec2(dFdx(texel.a), dFdy(texel.a))) + blur, 1e-4);
    result = color * clamp(0.5 + inside / (2.0 * soft), 0.0, 1.0);
    if (outline > 0.0) {
      float cover = clamp(0.5 + (inside + outline) / (2.0 * soft), 0.0, 1.0);
      vec4 rim = vec4(vOutlineColor.rgb * vOutlineColor.a, vOutlineColor.a) * cover;
      result += rim * (1.0 - result.a);
    }
  }
#endif
  if (result.a < alphaCutoff) discard;
  if ((vStyle.x & 4u) != 0u) result.a = 0.0;
}
)";

// Covers the target where the alpha of the first texture lies below a moving threshold, with a
// soft edge as wide as border. With threshold 0.5 and border 0.1 the cover is (0.55 - order) /
// 0.1, so an order up to 0.45 is covered fully and one from 0.55 on not at all. The factor 1 +
// border lets threshold 1 cover even an order of 1.
constexpr const char* kWipeShader = R"(
in vec2 vUv;
uniform mediump sampler2D textures[2];
uniform vec4 areas[2];
uniform vec2 scales[2];
uniform bvec2 present;
uniform float threshold;
uniform float border;
uniform bool negative;
uniform vec4 tint;
out vec4 result;
vec2 Place(int i) {
  return areas[i].xy + clamp((vUv - 0.5) * scales[i] + 0.5, 0.0, 1.0) * areas[i].zw;
}
void main() {
  float cover = threshold;
  if (present.x) {
    float order = texture(textures[0], Place(0)).a;
    if (negative) order = 1.0 - order;
    cover = clamp((threshold * (1.0 + border) - order) / border, 0.0, 1.0);
  }
  vec3 pattern = vec3(tint.a);  // without a pattern the tint alone, else black
  if (present.y) pattern = texture(textures[1], Place(1)).rgb;
  result = vec4(pattern * tint.rgb, 1.0) * cover;
}
)";

GLuint Compile(GLenum kind, const std::string& source) {
  GLuint shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint ok = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
  if (!ok) {
    char log[1024] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    throw std::runtime_error(std::string("shader does not compile: ") + log);
  }
  return shader;
}

// Name 0 means not linked yet, which DrawBatch and UseWipe test. A uniform that the shader lacks
// has location -1, and OpenGL ignores values sent there.
struct Program {
  GLuint name = 0;
  GLint viewProjection = -1, flip = -1, alphaCutoff = -1;

  GLint Find(const char* uniform) const { return glGetUniformLocation(name, uniform); }
};

Program Link(const char* fragmentShader, int slots, bool distance) {
  // The version has to be the very first line of the source, so the shader texts leave it out and
  // the defines follow it here.
  std::string head =
      "#version 300 es\nprecision highp float;\nprecision highp int;\n#define SLOTS " +
      std::to_string(slots) + "\n#define DISTANCE " + (distance ? "1" : "0") + "\n";
  GLuint vertex = Compile(GL_VERTEX_SHADER, head + kVertexShader);
  GLuint fragment = Compile(GL_FRAGMENT_SHADER, head + fragmentShader);
  Program program{glCreateProgram()};
  glAttachShader(program.name, vertex);
  glAttachShader(program.name, fragment);
  glLinkProgram(program.name);
  glDeleteShader(vertex);
  glDeleteShader(fragment);
  GLint ok = 0;
  glGetProgramiv(program.name, GL_LINK_STATUS, &ok);
  if (!ok) throw std::runtime_error("shaders do not link");
  program.viewProjection = program.Find("viewProjection");
  program.flip = program.Find("flip");
  program.alphaCutoff = program.Find("alphaCutoff");
  // Uniforms go to the program in use, so this comes before the sampler units. Sampler i reads
  // unit i from now on, which is why DrawBatch binds texture i to unit i.
  glUseProgram(program.name);
  const GLint units[Batch::kMaxTextures] = {0, 1, 2, 3, 4, 5, 6, 7};
  glUniform1iv(program.Find("textures"), slots, units);
  return program;
}

bool IsReady(const std::future<std::vector<uint8_t>>& loading) {
  return loading.valid() && loading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

/// Of both sizes of a page.
size_t BytesOf(const TextureState& page) {
  // ETC2 with alpha packs 4 x 4 pixels into 16 bytes, so one byte a pixel. The smaller level has a
  // quarter of them: 1024 x 1024 takes 1048576 + 262144 = 1310720.
  size_t full = size_t(page.width) * size_t(page.height);
  return full + full / 4;
}

/// To the texture that is bound. The smaller level, 1, lies behind all of the other.
void SendRows(const TextureState& page, int level, int top, int end) {
  // At one byte a pixel, width * top is the byte offset of a row, but only where a block starts:
  // top has to be a multiple of 4. Steps of 128 rows keep to that on both levels, being 64 on the
  // smaller one.
  int width = page.width >> level, height = end - top;
  const uint8_t* data = page.sending.data() + level * page.width * page.height;
  glCompressedTexSubImage2D(GL_TEXTURE_2D, level, 0, top, width, height,
                            GL_COMPRESSED_RGBA8_ETC2_EAC, width * height, data + width * top);
}

struct PixelRect {
  int x, y, width, height;
};

/// Whole pixels of `r` that lie in a target of that size.
PixelRect ToPixels(Rect r, int width, int height) {
  // Rounds each edge by itself instead of the width, so that rectangles sharing an edge neither
  // overlap nor leave a gap: 10.4 to 15.6 gives 10 to 16, and a neighbour from 15.6 on starts at
  // 16. What lies outside the target ends up with size 0.
  auto edge = [](float v, int size) { return int(std::clamp(v + 0.5f, 0.0f, float(size))); };
  int x = edge(r.x, width), y = edge(r.y, height);
  return {x, y, std::max(0, edge(r.Right(), width) - x), std::max(0, edge(r.Top(), height) - y)};
}

}  // namespace

struct Renderer::Gl {
  // Shared with the handles made here. A handle that does not belong to it counts as having no
  // object in this renderer, and the object is made anew.
  std::shared_ptr<GpuBin> bin = std::make_shared<GpuBin>();
  std::array<std::array<Program, 2>, 4> batchPrograms;  // for 1, 2, 4, 8 textures; with Distance
  Program wipe;
  GLuint vertexArray = 0, vertices = 0, indices = 0;
  int screenWidth = 0, screenHeight = 0;
  int cornerX = 0, cornerY = 0;

  // Where the current view draws.
  const View* view = nullptr;
  int width = 0, height = 0;
  // True while a render target is bound: the shaders then mirror y, and rectangles must be
  // mirrored to match.
  bool flipped = false;
  // Counts calls of Draw. The first raises it to 1, so a page's lastUse of 0 can stand for not
  // seen yet.
  int64_t frame = 0;

  Gl();
  ~Gl();
  void EmptyBin();
  void Want(TextureState& page);
  void TendPages();
  void BindPage(TextureState& page);
  void UploadPage(TextureState& page, int rows);
  void ShowPage(TextureState& page);
  void Upload(TextureState& texture);
  void UploadMesh(const DrawList& list);
  void BindTexture(int unit, const Texture* texture);
  void BindTarget(RenderTarget* target);
  void BeginView(const View& view);
  PixelRect Place(Rect pixels) const;
  void DrawBatch(const Batch& batch);
  void UseWipe(const Material& material);
  Image Read(RenderTarget* target, Rect pixels);
};

// The attribute pointers remember the vertex buffer bound at this moment, and the vertex array
// keeps them together with the index buffer. UploadMesh can thus refill both without describing
// the layout again.
Renderer::Gl::Gl() {
  glGenVertexArrays(1, &vertexArray);
  glGenBuffers(1, &vertices);
  glGenBuffers(1, &indices);
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
  auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  constexpr GLsizei kStride = sizeof(Vertex);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, kStride, at(offsetof(Vertex, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, kStride, at(offsetof(Vertex, uv)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride, at(offsetof(Vertex, color)));
  glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride,
                        at(offsetof(Vertex, outlineColor)));
  // Passed as integers, because the shader cuts style.x into bit fields: 1 and 2 the shade, 4
  // alpha set to 0, 8 no texture, 16 to 64 the slot, 128 texel multiplied by its alpha. A value of
  // 33 is slot 2 with shade 1, which takes only the texel's alpha.
  glVertexAttribIPointer(4, 3, GL_UNSIGNED_BYTE, kStride, at(offsetof(Vertex, style)));
  for (GLuint i = 0; i < 5; ++i) glEnableVertexAttribArray(i);
  // Rows are packed without padding. With the default of 4, a one-channel patch 5 pixels wide
  // would be read as if its rows were 8 bytes apart.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

Renderer::Gl::~Gl() {
  EmptyBin();
  for (const auto& pair : batchPrograms) {
    for (const Program& program : pair) glDeleteProgram(program.name);
  }
  glDeleteProgram(wipe.name);
  glDeleteVertexArrays(1, &vertexArray);
  glDeleteBuffers(1, &vertices);
  glDeleteBuffers(1, &indices);
}

// The lock spans the loop and the clear, so that a name cannot slip in between and be forgotten
// without being deleted.
void Renderer::Gl::EmptyBin() {
  std::lock_guard lock(bin->mutex);
  for (auto [kind, name] : bin->names) {
    switch (kind) {
      case GpuKind::Texture:
        glDeleteTextures(1, &name);
        break;
      case GpuKind::Framebuffer:
        glDeleteFramebuffers(1, &name);
        break;
      case GpuKind::Renderbuffer:
        glDeleteRenderbuffers(1, &name);
        break;
    }
  }
  bin->names.clear();
}

void Renderer::Gl::Want(TextureState& page) {
  page.lastUse = frame;
  if (!page.gpu.BelongsTo(bin)) page.Drop();
  page.Load();
}

/// Sends a part of a page that was loaded ahead, so that no frame has to send much, and puts away
/// the pages that nobody draws.
void Renderer::Gl::TendPages() {
  bool hasSent = false;
  // Returning true takes the page off the list. What is called from here must not change s_pages
  // itself, which is being walked.
  std::erase_if(TextureState::s_pages, [&](TextureState* page) {
    // New to the list: its idle time starts now, not at frame 0.
    if (page->lastUse == 0) page->lastUse = frame;
    bool underWay = !page->sending.empty() && page->gpu.BelongsTo(bin);
    if (!hasSent && (underWay || IsReady(page->loading))) {
      UploadPage(*page, kRowsAFrame);
      page->lastUse = frame;  // loading may have taken long
      hasSent = true;
    }
    if (page->loading.valid() || frame - page->lastUse < kIdleFrames) return false;
    page->Drop();
    page->lastUse = 0;
    return true;
  });
}

/// With room for all of it, and what is to be sent.
void Renderer::Gl::BindPage(TextureState& page) {
  // The unit behind those of the batches, so that sending a page does not disturb textures already
  // bound for drawing.
  glActiveTexture(GL_TEXTURE0 + Batch::kMaxTextures);
  // Empty means that no sending is under way, so a load must have been started. The call of get
  // waits for it if need be and leaves the future invalid, so the page no longer counts as
  // loading.
  if (page.sending.empty()) {
    page.sending = page.loading.get();
    page.sending.resize(BytesOf(page));  // a broken page is transparent
    page.sentRows = 0;
    GLuint name = 0;
    glGenTextures(1, &name);
    page.gpu = GpuHandle(GpuKind::Texture, name, bin);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexStorage2D(GL_TEXTURE_2D, 2, GL_COMPRESSED_RGBA8_ETC2_EAC, page.width, page.height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  } else {
    glBindTexture(GL_TEXTURE_2D, page.gpu.Name());
  }
}

/// Sends the next rows.
void Renderer::Gl::UploadPage(TextureState& page, int rows) {
  BindPage(page);
  int end = std::min(page.height, page.sentRows + rows);
  SendRows(page, 0, page.sentRows, end);
  // With isHalfSize set, ShowPage has already sent the smaller level completely.
  if (!page.isHalfSize) SendRows(page, 1, page.sentRows / 2, end / 2);
  page.sentRows = end;
  if (end < page.height) return;
  page.sending = {};
  // The full level is complete only now, so a page shown at half size switches to it here and not
  // sooner. BindPage has left the texture bound for this.
  if (std::exchange(page.isHalfSize, false)) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, 0);
  }
}

/// For a page that is drawn now: what is left of it, or at first the smaller level.
void Renderer::Gl::ShowPage(TextureState& page) {
  if (page.isHalfSize) return;
  BindPage(page);
  if (page.height - page.sentRows <= kMostRowsAFrame) return UploadPage(page, page.height);
  // Sends only the rest of the smaller level, and base level 1 keeps the GPU from sampling the
  // unfinished one. Of a fresh page 2048 rows high that is 1024 rows of half the width; sentRows
  // stays at 0, and TendPages sends the full level in 16 steps of 128.
  SendRows(page, 1, page.sentRows / 2, page.height / 2);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, 1);
  page.isHalfSize = true;
}

// Brings a texture on the GPU up to date. Those with load set are pages and go through ShowPage;
// the others are made here and receive their patches. It may change the active unit, so callers
// choose theirs afterwards.
void Renderer::Gl::Upload(TextureState& t) {
  bool exists = t.gpu.BelongsTo(bin);
  if (t.load) {
    Want(t);
    if (!t.gpu.Name() || !t.sending.empty()) ShowPage(t);
    return;
  }
  if (exists && t.patches.empty()) return;
  bool color = t.format == TextureFormat::Rgba8;
  auto send = [&](int x, int y, int width, int height, const uint8_t* pixels) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, color ? GL_RGBA : GL_RED,
                    GL_UNSIGNED_BYTE, pixels);
  };
  glActiveTexture(GL_TEXTURE0 + Batch::kMaxTextures);  // a unit that no batch draws with
  if (exists) {
    glBindTexture(GL_TEXTURE_2D, t.gpu.Name());
  } else {
    GLuint name = 0;
    glGenTextures(1, &name);
    t.gpu = GpuHandle(GpuKind::Texture, name, bin);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexStorage2D(GL_TEXTURE_2D, 1, color ? GL_RGBA8 : GL_R8, t.width, t.height);
    auto set = [](GLenum what, GLint value) { glTexParameteri(GL_TEXTURE_2D, what, value); };
    GLint filter = t.options.smooth ? GL_LINEAR : GL_NEAREST;
    GLint wrap = t.options.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    set(GL_TEXTURE_MAG_FILTER, filter);
    set(GL_TEXTURE_MIN_FILTER, filter);
    set(GL_TEXTURE_WRAP_S, wrap);
    set(GL_TEXTURE_WRAP_T, wrap);
    // One channel is spread to all four, so that the shaders can read texel.a of such a texture
    // too.
    if (!color) {
      set(GL_TEXTURE_SWIZZLE_G, GL_RED);
      set(GL_TEXTURE_SWIZZLE_B, GL_RED);
      set(GL_TEXTURE_SWIZZLE_A, GL_RED);
    }
    // What no patch covers must be transparent, not whatever the memory held.
    bool covered =
        !t.patches.empty() && t.patches[0].width == t.width && t.patches[0].height == t.height;
    if (!covered) {
      std::vector<uint8_t> zeros(size_t(t.width) * size_t(t.height) * (color ? 4 : 1));
      send(0, 0, t.width, t.height, zeros.data());
    }
  }
  for (const auto& p : t.patches) send(p.x, p.y, p.width, p.height, p.pixels.data());
  t.patches = {};
}

// The vertex array brings its index buffer along but not GL_ARRAY_BUFFER, which is therefore bound
// again before it is filled.
void Renderer::Gl::UploadMesh(const DrawList& list) {
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.Vertices().size_bytes()), list.Vertices().data(),
               GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.Indices().size_bytes()),
               list.Indices().data(), GL_STREAM_DRAW);
}

// Upload comes first because it may switch units. Without a texture the unit is emptied.
void Renderer::Gl::BindTexture(int unit, const Texture* texture) {
  if (texture) Upload(texture->State());
  glActiveTexture(GL_TEXTURE0 + GLenum(unit));
  glBindTexture(GL_TEXTURE_2D, texture ? texture->State().gpu.Name() : 0);
}

void Renderer::Gl::BindTarget(RenderTarget* target) {
  flipped = target != nullptr;
  width = target ? target->Width() : screenWidth;
  height = target ? target->Height() : screenHeight;
  if (!target) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return;
  }
  Upload(target->_color->State());
  if (target->_framebuffer.BelongsTo(bin)) {
    glBindFramebuffer(GL_FRAMEBUFFER, target->_framebuffer.Name());
    return;
  }
  GLuint names[2];
  glGenFramebuffers(1, &names[0]);
  glGenRenderbuffers(1, &names[1]);
  target->_framebuffer = GpuHandle(GpuKind::Framebuffer, names[0], bin);
  target->_depthStencil = GpuHandle(GpuKind::Renderbuffer, names[1], bin);
  glBindFramebuffer(GL_FRAMEBUFFER, names[0]);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                         target->_color->State().gpu.Name(), 0);
  glBindRenderbuffer(GL_RENDERBUFFER, names[1]);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, names[1]);
}

/// A rectangle of the target as OpenGL counts it.
PixelRect Renderer::Gl::Place(Rect pixels) const {
  // With a height of 100, a rectangle at y 10 that is 20 high starts at 70 in a render target,
  // which is drawn upside down. In the window it only moves by the corner.
  PixelRect r = ToPixels(pixels, width, height);
  if (flipped) {
    r.y = height - r.y - r.height;
  } else {
    r.x += cornerX;
    r.y += cornerY;
  }
  return r;
}

void Renderer::Gl::BeginView(const View& next) {
  view = &next;
  BindTarget(next.target);
  Rect all{0, 0, float(width), float(height)};
  Rect viewport = next.viewport.width > 0 ? next.viewport : all;
  glViewport(int(viewport.x) + (flipped ? 0 : cornerX),
             flipped ? int(float(height) - viewport.Top()) : int(viewport.y) + cornerY,
             int(viewport.width), int(viewport.height));
  // glClear heeds the scissor rectangle and the colour mask but not the viewport, so both are set
  // first: the last batch may have switched colours off to write a mask. The stencil is left to
  // batches with clearsMask.
  if (next.clear) {
    PixelRect r = Place(viewport);
    glScissor(r.x, r.y, r.width, r.height);
    Color c = *next.clear;
    glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
    glColorMask(1, 1, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
}

void Renderer::Gl::UseWipe(const Material& m) {
  if (!wipe.name) wipe = Link(kWipeShader, 2, false);
  glUseProgram(wipe.name);
  auto transition = m.GetTexture("_TranTex"), pattern = m.GetTexture("_PatternTex");
  BindTexture(0, transition.get());
  BindTexture(1, pattern.get());
  Rect areas[2] = {m.GetTextureArea("_TranTex"), m.GetTextureArea("_PatternTex")};
  // Reads eight floats in a row, so Rect has to stay four floats without gaps. The same goes for
  // Vec2 below.
  glUniform4fv(wipe.Find("areas"), 2, &areas[0].x);
  Vec2 scales[2] = {m.GetTextureScale("_TranTex"), m.GetTextureScale("_PatternTex")};
  glUniform2fv(wipe.Find("scales"), 2, &scales[0].x);
  glUniform2i(wipe.Find("present"), transition != nullptr, pattern != nullptr);
  glUniform1f(wipe.Find("threshold"), Clamp01(m.GetFloat("_Threshold")));
  // The shader divides by border, so it must not be 0.
  glUniform1f(wipe.Find("border"), std::max(m.GetFloat("_FadeBorder"), 1e-3f));
  glUniform1i(wipe.Find("negative"), m.GetFloat("_Negative") > 0.5f);
  bool tinted = m.GetFloat("_UseColor") > 0.5f;
  Color tint = tinted ? m.GetColor("_Color") : Color{};
  glUniform4f(wipe.Find("tint"), tint.r, tint.g, tint.b, tinted ? 1.0f : 0.0f);
  glUniformMatrix4fv(wipe.viewProjection, 1, GL_FALSE, Mat4{}.m.data());
  glUniform1f(wipe.flip, flipped ? -1.0f : 1.0f);
}

void Renderer::Gl::DrawBatch(const Batch& batch) {
  const Batch::State& s = batch.state;
  Rect area = view->viewport.width > 0 ? view->viewport : Rect{0, 0, float(width), float(height)};
  PixelRect r = Place(area);
  if (s.clipped) {
    PixelRect clip = Place(s.clip);
    // The far edges are worked out before r.x and r.y move: a viewport from 0 to 100 and a clip
    // from 50 to 150 leave x 50 and width 50. Without overlap the size is 0 or negative.
    int right = std::min(r.x + r.width, clip.x + clip.width);
    int top = std::min(r.y + r.height, clip.y + clip.height);
    r.x = std::max(r.x, clip.x);
    r.y = std::max(r.y, clip.y);
    r.width = right - r.x;
    r.height = top - r.y;
  }
  if (r.width <= 0 || r.height <= 0) return;
  glScissor(r.x, r.y, r.width, r.height);

  // Also limits the clear below, which resets only the bits of maskWrite inside the scissor
  // rectangle.
  glStencilMask(s.maskWrite);
  if (batch.clearsMask) glClear(GL_STENCIL_BUFFER_BIT);
  if (batch.indexCount == 0) return;
  // The reference serves both the test and the writing. With maskBits 1, maskRef 1 and maskWrite 2
  // it is 3: the test compares only the bit of value 1, and GL_REPLACE writes 3 through the mask
  // 2, which sets the bit of value 2. With maskBits 0 the test passes everywhere.
  glStencilFunc(GL_EQUAL, s.maskRef | s.maskWrite, s.maskBits);
  glStencilOp(GL_KEEP, GL_KEEP, s.writesMask ? GL_REPLACE : GL_KEEP);
  GLboolean seen = !s.writesMask;
  glColorMask(seen, seen, seen, seen);
  // Gives dst * src + dst * (1 - alpha) with a premultiplied source: opaque grey 0.5 over 0.8
  // leaves 0.4, and full transparency changes nothing. The target's alpha is kept.
  if (s.multiply) {
    glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
  } else {
    // For premultiplied colours. Where the shader sets alpha to 0, the same formula adds the
    // colour to what is there.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  }

  if (s.material) {
    UseWipe(*s.material);
  } else {
    // Made when first needed.
    int size = std::bit_width(unsigned(std::max<int>(batch.textureCount, 1) - 1));
    // The count less one, in bits, rounds up to a power of two: 3 textures give size 2 and 4
    // slots, 5 give size 3 and 8 slots. No texture counts as one.
    Program& program = batchPrograms[size_t(size)][batch.usesDistance];
    if (!program.name) program = Link(kBatchShader, 1 << size, batch.usesDistance);
    glUseProgram(program.name);
    for (int i = 0; i < batch.textureCount; ++i) BindTexture(i, batch.textures[size_t(i)]);
    glUniformMatrix4fv(program.viewProjection, 1, GL_FALSE, view->viewProjection.m.data());
    glUniform1f(program.flip, flipped ? -1.0f : 1.0f);
    glUniform1f(program.alphaCutoff, s.alphaCutoff);
  }
  glDrawElements(GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(size_t(batch.firstIndex) * sizeof(uint32_t)));
}

Image Renderer::Gl::Read(RenderTarget* target, Rect pixels) {
  BindTarget(target);
  PixelRect r = Place(pixels);
  Image image(r.width, r.height);
  if (image.pixels.empty()) return image;
  glReadPixels(r.x, r.y, r.width, r.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  size_t row = size_t(image.width) * 4;
  // OpenGL hands out the lowest row first, so the window's rows are swapped, top with bottom, an
  // odd middle row staying put. A render target is stored upside down and needs no swap.
  if (!target) {
    for (int y = 0; y < image.height / 2; ++y) {
      uint8_t* top = image.At(0, y);
      std::swap_ranges(top, top + row, image.At(0, image.height - 1 - y));
    }
  }
  // Colours in a target are premultiplied and are divided by alpha again, with rounding: 64 at
  // alpha 128 gives (16320 + 64) / 128 = 128. The window counts as opaque.
  for (size_t i = 0; i < image.pixels.size(); i += 4) {
    uint8_t* p = &image.pixels[i];
    if (!target) {
      p[3] = 255;
    } else if (p[3] != 0 && p[3] != 255) {
      for (int c = 0; c < 3; ++c) p[c] = uint8_t(std::min(255, (p[c] * 255 + p[3] / 2) / p[3]));
    }
  }
  return image;
}

Renderer::Renderer() : _gl(std::make_unique<Gl>()) {
  ++TextureState::s_renderers;
}
Renderer::~Renderer() {
  --TextureState::s_renderers;
}

void Renderer::SetScreenSize(int width, int height) {
  _gl->screenWidth = width;
  _gl->screenHeight = height;
}

void Renderer::SetScreenCorner(int x, int y) {
  _gl->cornerX = x;
  _gl->cornerY = y;
}

// The scissor test would keep the fill inside the last rectangle, so it stays off until Draw
// switches it on again. The colour's alpha is ignored.
void Renderer::ClearWindow(Color color) {
  _gl->BindTarget(nullptr);
  glDisable(GL_SCISSOR_TEST);
  glColorMask(1, 1, 1, 1);
  glClearColor(color.r, color.g, color.b, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

// Pages are marked as used before TendPages looks for idle ones, and the mesh is uploaded before
// the first batch draws from it.
void Renderer::Draw(const DrawList& list) {
  _gl->EmptyBin();
  ++_gl->frame;
  for (const Batch& batch : list.Batches()) {
    // All at once, before the first is waited for.
    for (int i = 0; i < batch.textureCount; ++i) _gl->Want(batch.textures[size_t(i)]->State());
  }
  _gl->TendPages();
  _gl->UploadMesh(list);
  glEnable(GL_BLEND);
  glEnable(GL_SCISSOR_TEST);
  glEnable(GL_STENCIL_TEST);
  auto batch = list.Batches().begin();
  for (size_t i = 0; i < list.Views().size(); ++i) {
    _gl->BeginView(list.Views()[i]);
    // One iterator runs through all views, so batches must be sorted by view. A view without
    // batches is still begun, for its clear.
    for (; batch != list.Batches().end() && batch->state.view == i; ++batch) {
      _gl->DrawBatch(*batch);
      // Batches without indices are not counted; those clipped away entirely are.
      _stats.drawCalls += batch->indexCount > 0;
    }
  }
  _stats.vertices += int(list.Vertices().size());
}

size_t Renderer::PageBytes() {
  size_t bytes = 0;
  for (const TextureState* page : TextureState::s_pages) {
    if (page->gpu.Name()) bytes += BytesOf(*page);
  }
  return bytes;
}

Image Renderer::ReadScreen(Rect pixels) {
  return _gl->Read(nullptr, pixels);
}
Image Renderer::ReadScreen() {
  return ReadScreen({0, 0, float(_gl->screenWidth), float(_gl->screenHeight)});
}
Image Renderer::Read(RenderTarget& target, Rect pixels) {
  return _gl->Read(&target, pixels);
}
Image Renderer::Read(RenderTarget& target) {
  return Read(target, {0, 0, float(target.Width()), float(target.Height())});
}

}  // namespace engine
