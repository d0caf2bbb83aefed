#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/world/Drawable.h"
#include "engine/world/Overlay.h"
#include "engine/world/SortingLayers.h"

namespace engine {

struct CanvasPainter;
struct PointerHit;

enum class CanvasMode {
  Overlay,  // over all cameras; a world unit is a pixel there
  Camera,   // fills the camera's view, at `planeDistance` before it
  World,    // stands where its object stands
};

// Draws the interface objects below it, in the order of the tree. The outermost canvas decides
// where they lie. One within it only matters when it overrides the sorting: it is then drawn by its
// own layer and order, as the highlight of a tutorial is.
//
// Touches reach it only with a GraphicRaycaster beside it. It is 1080 x 1920 units large, grown to
// the screen's shape, unless `match` says which side counts.
class Canvas final : public Component, public Drawable, public Overlay {
 public:
  CanvasMode mode = CanvasMode::Overlay;
  SortingLayerId sortingLayer;
  int order = 0;
  bool overrideSorting = false;
  // Main camera when none is set. For modes Camera and World.
  Ref<Camera> worldCamera;
  float planeDistance = 10;
  // The scale fits the reference's width (0), its height (1) or something between, but never leaves
  // it less than its width.
  Vec2 reference{1080, 1920};
  float match = 0.5f;

  // The canvas above this object or on it.
  static Canvas* Of(const SceneObject* object);
  Canvas* Root() const;
  bool IsRoot() const { return Root() == this; }
  // A canvas with a drawing order of its own.
  bool SortsItself() const { return overrideSorting || IsRoot(); }
  // The camera it is seen through; none for an overlay.
  engine::Camera* ViewCamera() const;
  // Pixels for one of its units.
  float ScaleFactor() const;
  // In pixels.
  engine::Rect PixelRect() const;
  // Fits it to the screen as it is now. Happens by itself before drawing and touching.
  void Fit();

  // Adds what a touch at this point meets, back to front.
  void Cast(Vec2 screen, std::vector<PointerHit>& hits);

  void OnEnable() override { Fit(); }
  void OnFrame() override { Fit(); }

  int OverlayOrder() const override;
  void DrawOverlay(DrawList& list) override;
  int SortingLayer() const override { return sortingLayer.id; }
  int SortingOrder() const override { return order; }
  Vec3 SortPoint() const override { return Owner()->Position(); }
  int CullingLayer() const override { return Owner()->Layer(); }
  void Draw(DrawList& list, const engine::Camera& camera) override;
  bool MayBeSeenBy(const engine::Camera& camera) const override;

 private:
  void DrawAll(DrawList& list, const engine::Camera* camera);
  void DrawTree(SceneObject* object, CanvasPainter painter);
  void CastTree(SceneObject* object, Vec2 screen, const engine::Camera* camera, bool blocks,
                std::vector<PointerHit>& hits);
  bool IsOther(const SceneObject* object) const;
};

}  // namespace engine
