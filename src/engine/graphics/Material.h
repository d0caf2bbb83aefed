#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "engine/core/Math.h"
#include "engine/graphics/SpriteFrame.h"

namespace engine {

/// A named bag of shader inputs. It has the properties that it was made with; setting another one,
/// or one of another type, does nothing.
class Material {
 public:
  struct TextureSlot {
    std::shared_ptr<Texture> texture;
    Rect area{0, 0, 1, 1};  // the part of it that counts, from its top left
    Vec2 scale{1, 1};
  };
  using Value = std::variant<float, Color, TextureSlot>;
  using Properties = std::map<std::string, Value, std::less<>>;

  explicit Material(Properties properties) : _properties(std::move(properties)) {}
  /// The full-screen wipe: `_Threshold` goes from 0 (clear) to 1 (covered), in the order given by
  /// the alpha of `_TranTex`, clear first (none: a plain fade); `_Negative` turns that order round.
  /// The cover is `_PatternTex` (none: black), tinted with `_Color` when `_UseColor` is 1.
  static Material Wipe();

  bool HasProperty(std::string_view name) const { return _properties.contains(name); }
  void SetFloat(std::string_view name, float value) { Set(name, value); }
  void SetColor(std::string_view name, Color value) { Set(name, value); }
  /// Keep the texture's scale.
  void SetTexture(std::string_view name, std::shared_ptr<Texture> value);
  void SetTexture(std::string_view name, const SpriteFrame& picture);
  void SetTextureScale(std::string_view name, Vec2 scale);

  /// A missing property reads as 0, white, no texture or scale 1.
  float GetFloat(std::string_view name) const { return Get<float>(name); }
  Color GetColor(std::string_view name) const { return Get<Color>(name); }
  std::shared_ptr<Texture> GetTexture(std::string_view name) const {
    return Get<TextureSlot>(name).texture;
  }
  Rect GetTextureArea(std::string_view name) const { return Get<TextureSlot>(name).area; }
  Vec2 GetTextureScale(std::string_view name) const { return Get<TextureSlot>(name).scale; }

 private:
  template <class T>
  T* Find(std::string_view name) {
    auto it = _properties.find(name);
    return it == _properties.end() ? nullptr : std::get_if<T>(&it->second);
  }
  template <class T>
  void Set(std::string_view name, T value) {
    if (T* p = Find<T>(name)) *p = value;
  }
  template <class T>
  T Get(std::string_view name) const {
    const T* p = const_cast<Material*>(this)->Find<T>(name);
    return p ? *p : T{};
  }

  Properties _properties;
};

}  // namespace engine
