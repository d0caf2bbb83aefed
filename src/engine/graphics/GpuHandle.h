#pragma once

#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

enum class GpuKind { Texture, Framebuffer, Renderbuffer };

/// Names whose owners are gone; the renderer that made them deletes them on its own thread.
struct GpuBin {
  std::mutex mutex;
  std::vector<std::pair<GpuKind, unsigned>> names;
};

/// Owns one GPU object. May be destroyed on any thread, before or after the renderer.
class GpuHandle {
 public:
  GpuHandle() = default;
  GpuHandle(GpuKind kind, unsigned name, const std::shared_ptr<GpuBin>& bin)
      : _kind(kind), _name(name), _bin(bin) {}
  GpuHandle(GpuHandle&& o) noexcept { *this = std::move(o); }
  GpuHandle& operator=(GpuHandle&& o) noexcept {
    std::swap(_kind, o._kind);
    std::swap(_name, o._name);
    std::swap(_bin, o._bin);
    return *this;
  }
  ~GpuHandle() {
    if (auto bin = _bin.lock()) {
      std::lock_guard lock(bin->mutex);
      bin->names.emplace_back(_kind, _name);
    }
  }

  unsigned Name() const { return _name; }
  bool BelongsTo(const std::shared_ptr<GpuBin>& bin) const { return _name && _bin.lock() == bin; }

 private:
  GpuKind _kind = GpuKind::Texture;
  unsigned _name = 0;
  std::weak_ptr<GpuBin> _bin;
};

}  // namespace engine
